/*
 * Builds a clipped scroll panel with a grid for the rows and, one depth higher, a panel for the
 * frame, scrollbar and tabs. Init comes first; each AddTab then numbers its tab and lays all tabs
 * out anew, and SetActiveTab picks one. The drawing order depends on the active tab, so a change
 * runs SetDepth again from baseDepth, the last depth given.
 */
#include "game/backstage/ui/BaseScrollViewer.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"

namespace game {

// A subclass that wants another size has to set width and height before this runs, as the clip
// region, the plates and the bar's length are worked out from them here.
void BaseScrollViewer::Init(Order scrollPanelDepth) {
    objScroll = Util::CreateGameObject(&gameObject(), "ObjScroll");
    panelScroll = Util::CreateObject<UIPanel>(objScroll.get(), "PanelScroll");
    panelScroll->SetDepth(scrollPanelDepth);
    Rect clip = PANEL_CLIP_REGION();
    panelScroll->SetSoftClip({clip.x, clip.y}, {clip.width, clip.height});
    panelFrame = Util::CreateObject<UIPanel>(objScroll.get(), "PanelScrollFrame");
    panelFrame->SetDepth(scrollPanelDepth + 1);
    scrollView = panelScroll->gameObject().AddComponent<ScrollView>();
    grid = panelScroll->gameObject().AddComponent<Grid>();
    // Virtual, so a subclass can choose its own cells; the grid has to exist by now.
    SetGridSize();

    auto plate = [&](GameObject& parent, std::string_view name, int32_t w, int32_t h, Vec3 pos) {
        return CommonSprite::CreatePlate(parent, "UI", name, w, h, pos);
    };
    spBg = plate(*objScroll, "common_red_base", width - 8, height - 8, {0.0f, 0.0f, 2.0f});
    scrollbar = ScrollBar::CreateObject(&panelFrame->gameObject());
    scrollbar->Init(ScrollBar::BarType::COMMON);
    scrollbar->transform().SetLocalPosition({285.0f, 0.0f});
    scrollbar->SetHeight(height - 30);
    scrollView->SetBar(scrollbar->scrollbar.get());
    spFrame = plate(panelFrame->gameObject(), "common_frame_deco", width, height, {});
    spFrameTab = plate(panelFrame->gameObject(), "common_tab_frame", width, height + 4, {0.0f, -1.0f});

    labelMsg = CommonLabel::Create(*objScroll, LABEL_MSG_PARAM);
}

void BaseScrollViewer::SetGridSize() {
    grid->cellWidth = 630.0f;
    grid->cellHeight = 100.0f;
}

// Each step starts at the depth the one before gave back, so the rows lie over the background and
// under the frame.
Order BaseScrollViewer::SetDepth(Order depth) {
    baseDepth = depth;
    depth = SetDepthContainerBg(depth);
    depth = SetDepthContainer(depth);
    return SetDepthFrame(depth);
}

Order BaseScrollViewer::SetDepthContainerBg(Order depth) { return labelMsg->SetDepth(spBg->SetDepth(depth)); }

Order BaseScrollViewer::SetDepthFrame(Order depth) {
    depth = scrollbar->SetDepth(depth);
    BaseScrollTab* active = nullptr;
    // Runs from the last tab to the first, so among the inactive ones a tab covers the edge of its
    // right neighbour where they overlap.
    for (auto tab = tabs.rbegin(); tab != tabs.rend(); ++tab) {
        if ((*tab)->activeFlg) {
            active = tab->get();
        } else {
            depth = (*tab)->SetDepth(depth);
        }
    }
    return SetDepths(depth, spFrame, spFrameTab, active);
}

void BaseScrollViewer::AddTab(std::string_view spTabTitleName, Action<int32_t> onClick) {
    BaseScrollTab* tab = BaseScrollTab::CreateBaseObject(&panelFrame->gameObject());
    // The number of tabs so far is the new index, so this must come before push_back; the first
    // tab gets 0.
    tab->Init(static_cast<int32_t>(tabs.size()), std::move(onClick));
    tab->SetSpTabTitleName(spTabTitleName);
    tabs.push_back(tab);
    SetTabWidth(tabWidth);
}

void BaseScrollViewer::SetTabWidth(int32_t newWidth) {
    auto n = static_cast<int32_t>(tabs.size());
    // Keeps the division below from dividing by zero; the width asked for is then dropped.
    if (n == 0) return;
    int32_t overlaps = (n - 1) * tabOnPutWidth;
    // Six tabs of 132 overlap by 200 in all and would take 592 of 560, so each gets 93 + 33 = 126,
    // which makes 556. Both divisions round down, so the result stays within the limit.
    if (n * newWidth - overlaps > tabMaxWidth) newWidth = tabMaxWidth / n + overlaps / n;
    tabWidth = newWidth;
    // The centre of the first tab, half a tab to the right of the base. A list 640 high lifts the
    // tabs by 50 to keep them on its top edge.
    Vec3 place =
        TAB_BASE_POS + Vec3{static_cast<float>(tabWidth / 2), static_cast<float>((height - 540) / 2)};
    for (const Ref<BaseScrollTab>& tab : tabs) {
        // The hit box loses the overlap, which leaves it as wide as the step to the next tab: 132
        // - 40 = 92.
        tab->SetWidth(tabWidth, -tabOnPutWidth);
        tab->transform().SetLocalPosition(place);
        place.x += static_cast<float>(tabWidth - tabOnPutWidth);
    }
}

void BaseScrollViewer::SetActiveTab(int32_t index) {
    // An index that no tab has leaves all of them inactive.
    for (const Ref<BaseScrollTab>& tab : tabs) tab->SetActibeTab(tab->index == index);
    indexActiveTab = index;
    SetDepth(baseDepth);
}

void BaseScrollViewer::ResetPosition() { grid->Reposition(); }

// The rows are placed first, so that the scroll is reset against their new layout.
void BaseScrollViewer::ResetPositionWithScroll() {
    ResetPosition();
    scrollView->ResetPosition();
}

// The default size of 630 x 540 leaves 616 x 520 for the rows.
Rect BaseScrollViewer::PANEL_CLIP_REGION() const {
    return {0.0f, 0.0f, static_cast<float>(width - FRAME_WIDTH), static_cast<float>(height - FRAME_HEIGHT)};
}

}  // namespace game
