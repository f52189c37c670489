/*
 * Fills the scroll list with a heading and a row for each challenge in the table. Their order
 * comes from the names of their objects, which the grid sorts as numbers. The margin is added
 * last, when the rows are there, and then applied to the grid.
 */
#include "game/social/CharengeScrollViewer.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/ui/ScrollViewerMargin.h"

namespace game {
namespace {

constexpr auto LABEL_PARAM_MESSAGE = CommonLabel::Look{36, 576, 78, WHITE}.Outlined(BLACK, 3).Heavy();
constexpr float LABEL_MESSAGE_OFFSET_Y = 20.0f;

// The list sorts by these names.
constexpr std::string_view MARGIN_NAME = "-10", HEADING_NAME = "-1";
constexpr int32_t COMPLETE_NAME_ADD = 1000000;

}  // namespace

void CharengeScrollViewer::Init(Order scrollPanelDepth, int32_t addHeight) {
    width = DEFAULT_WIDTH;
    height = DEFAULT_HEIGHT + addHeight;
    Init(scrollPanelDepth);
    m_scrollbar->transform().SetLocalPosition({DEFAULT_WIDTH / 2.0f - 10.0f, 0.0f});
    m_scrollbar->SetHeight(height - 100);
    // Sorted as text, 1000012 would come before 7. As numbers, the margin's -10 and the heading's
    // -1 lead the list.
    m_grid->sortByNumber = true;
    CreateHeading();
    for (const auto& challenge : ServerCharengeMstData::instance().GetDataList()) {
        auto* row =
            CharengeScrollContainer::CreateContainer(challenge->m_rewardType, &m_scrollView->gameObject());
        row->Init(m_scrollView.get(), challenge);
        // Has to follow the row's Init, which sets m_complete. Challenge 12 is named 12 while open
        // and 1000012 once done, so finished rows go to the end, as long as ids stay below
        // 1000000.
        row->gameObject().SetName(ToText(challenge->m_id + (row->m_complete ? COMPLETE_NAME_ADD : 0)));
        m_containers.push_back(row);
    }
    ScrollViewerMargin margin(this, CharengeScrollContainer::SP_BG_WIDTH,
                              CharengeScrollContainer::SP_BG_HEIGHT);
    margin.ChangeName(ScrollViewerMargin::MarginPos::TOP, std::string(MARGIN_NAME));
    margin.ApplyGrid(false);
}

void CharengeScrollViewer::CreateHeading() {
    GameObject* row = Util::CreateGameObject(&m_scrollView->gameObject(), std::string(HEADING_NAME));
    // The box gives the heading an area to touch, so the list can be dragged there as well.
    row->AddComponent<HitBox>()->SetSize({static_cast<float>(CharengeScrollContainer::SP_BG_WIDTH),
                                          static_cast<float>(CharengeScrollContainer::SP_BG_HEIGHT)});
    row->AddComponent<DragScroll>()->SetScrollView(m_scrollView.get());
    m_labelMessage =
        CommonLabel::Create(*row, LABEL_PARAM_MESSAGE, "条件を達成して\nアバターパーツを手に入れよう！");
    m_labelMessage->transform().SetLocalPosition({0.0f, LABEL_MESSAGE_OFFSET_Y});
}

Order CharengeScrollViewer::SetDepthContainerBg(Order depth) {
    return SetDepths(BaseScrollOnlyViewer::SetDepthContainerBg(depth), m_labelMessage);
}

}  // namespace game
