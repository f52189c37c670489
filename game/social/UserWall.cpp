/*
 * Arranges the boxes that a subclass supplies into rows of a masked, scrolling list inside a
 * frame. InitWall() sets up the frame, bar and mask, and SetActiveObject() then deals the boxes
 * that are switched on into rows, making a row when one is lacking. The last depth and sorting
 * order are remembered, so that Renumber() can give them to boxes made later.
 */
#include "game/social/UserWall.h"

#include "engine/widget/UIPanel.h"
#include "game/social/ListMask.h"

namespace game {
namespace {

// The row itself can't be seen.
class WallRow : public BaseScrollContainer {
public:
    int32_t width() const override { return m_width; }
    int32_t height() const override { return m_height; }
    using BaseScrollContainer::Init;
    void Init(ScrollView* scrollView, const UserWall::Look& look) {
        // Set before the base's Init(), so that whatever asks for the row's size from then on gets
        // the look's and not 0.
        m_width = look.rowWidth, m_height = look.rowHeight;
        BaseScrollContainer::Init(scrollView);
        m_spBg->SetImage("");
    }

private:
    int32_t m_width = 0, m_height = 0;
};

}  // namespace

void UserWall::InitWall(Order scrollPanelDepth, const Look& look, int32_t addHeight) {
    m_look = look;
    // addHeight goes alike to the view, the bar, the frame and the mask, so they keep fitting
    // together on a taller screen.
    width = look.width;
    height = look.height + addHeight;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_panelScroll->transform().SetLocalPosition({look.rowsX, 0.0f});
    m_scrollbar->transform().SetLocalPosition({look.barX, 0.0f});
    m_scrollbar->SetHeight(look.barHeight + addHeight);
    m_spBg = CommonSprite::CreatePlate(*m_objScroll, "UI", "friend_window_base", look.frameWidth,
                                       look.frameHeight + addHeight);
    m_smContainer = CreateListMask(*m_objScroll, width, height);
}

void UserWall::SetActiveObject() {
    constexpr float COLUMN_WIDTH = 168.0f;
    size_t count = 0;
    for (UserBox* box : Boxes()) {
        if (!box->gameObject().ActiveSelf()) continue;
        const size_t row = count / UserBox::VIEW_NUM, column = count % UserBox::VIEW_NUM;
        ++count;
        // The count grows by one, so a row is at most one past the end and a single new one is
        // enough.
        if (row == m_containers.size()) {
            auto* container = Util::CreateObject<WallRow>(&m_scrollView->gameObject(), "container");
            container->Init(m_scrollView.get(), m_look);
            m_containers.push_back(container);
        }
        m_containers[row]->gameObject().SetActive(true);
        box->gameObject().SetParent(&m_containers[row]->gameObject(), Keep::LOCAL);
        // The third box of a row has column 2 and stands 336 to the right of firstColumn.
        box->transform().SetLocalPosition(
            {m_look.firstColumn + COLUMN_WIDTH * static_cast<float>(column), 0.0f});
    }
    // Rounded up: six boxes give (6 + 3) / 4 = 2 rows, none give 0. Rows beyond that are switched
    // off and wait to be used again.
    const size_t rows = (count + UserBox::VIEW_NUM - 1) / UserBox::VIEW_NUM;
    for (size_t row = rows; row < m_containers.size(); ++row)
        m_containers[row]->gameObject().SetActive(false);
    ResetPositionWithScroll();
}

void UserWall::SetHitEnable(bool enabled) {
    for (const auto& row : m_containers) row->SetHitEnable(enabled);
    for (UserBox* box : Boxes()) box->SetHitEnable(enabled);
}

void UserWall::Renumber() {
    SetDepth(m_depth);
    SetSortingOrder(m_order);
}

Order UserWall::SetDepth(Order depth) {
    // The depth as it came in, before the frame takes its share; otherwise each Renumber() would
    // move the wall further up.
    m_depth = depth;
    return BaseScrollOnlyViewer::SetDepth(m_spBg->SetDepth(depth));
}

// What is alike in all of them is drawn together.
Order UserWall::SetDepthContainer(Order depth) {
    depth = SetDepths(depth, m_containers);
    const std::vector<UserBox*> boxes = Boxes();
    // With two boxes and a depth of 10 here, the widgets get 10 and 11, and the sprites of both
    // follow from 12.
    for (UserBox* box : boxes) depth = box->SetDepthWidget(depth);
    for (UserBox* box : boxes) depth = box->SetDepthSp(depth);
    for (UserBox* box : boxes) depth = box->SetDepthLabel(depth);
    return depth;
}

// The names lie over the figures, and what shines over the names. Boxes never meet, so all have the same.
Order UserWall::SetSortingOrder(Order sortingOrder) {
    m_order = sortingOrder;
    const Order figures = m_smContainer->SetBackOrder(sortingOrder);
    // If figures is 20, the boxes share 20 to 22 and the scroll panel with the names starts at 23.
    const Order front = BaseScrollOnlyViewer::SetSortingOrder(figures + UserBox::SORTING_ORDERS);
    for (UserBox* box : Boxes()) {
        box->SetSortingOrder(figures);
        box->SetSortingOrderScrollPanelFront(front);
    }
    return m_smContainer->SetFrontOrder(front);
}

}  // namespace game
