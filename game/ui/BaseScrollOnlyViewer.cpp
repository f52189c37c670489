/*
 * Builds a clipped scroll panel with a grid for the rows, and puts a bar and a message label
 * beside it. Init() has to run first, as the other methods use these parts without checking them.
 * Rows then hang below the grid. After adding some, ResetPosition() or ResetPositionWithScroll()
 * places them and brings the bar up to date.
 */
#include "game/ui/BaseScrollOnlyViewer.h"

#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"

namespace game {

void BaseScrollOnlyViewer::Init() {
    const auto* around = gameObject().GetComponentInParents<UIPanel>();
    // Inside a panel of depth 5 the rows get depth 6; with no panel around, they get 0.
    Init(around ? around->Depth() + 1 : 0);
}

void BaseScrollOnlyViewer::Init(Order scrollPanelDepth) {
    m_flgResetPosition = false;
    m_objScroll = Util::CreateGameObject(&gameObject(), "ObjScroll");

    m_panelScroll = Util::CreateObject<UIPanel>(m_objScroll.get(), "PanelScroll");
    SetScrollLayer(ConstantsLayerName::L_UISCROLL_ID);
    m_panelScroll->SetDepth(scrollPanelDepth);
    // Depths only decide between panels that share a sorting layer and order, so both are copied
    // from the panel outside.
    if (const UIPanel* around = m_panelScroll->Outer()) {
        m_panelScroll->SetSortingLayer(around->SortingLayer());
        m_panelScroll->SetSortingOrder(around->SortingOrder());
    }
    Rect clip = PANEL_CLIP_REGION();
    m_panelScroll->SetSoftClip({clip.x, clip.y}, {clip.width, clip.height});
    m_scrollView = m_panelScroll->gameObject().AddComponent<ScrollView>();
    m_grid = m_panelScroll->gameObject().AddComponent<Grid>();
    SetGridSize();

    // The bar and the label hang on m_objScroll and not on the panel, so they are neither clipped
    // nor moved with the rows.
    m_scrollbar = ScrollBar::CreateObject(m_objScroll.get());
    m_scrollbar->Init(ScrollBar::BarType::COMMON);
    // Positions count from the middle: at the default width of 630 the bar sits at 315 - 9 = 306,
    // just inside the right edge.
    m_scrollbar->transform().SetLocalPosition({static_cast<float>(width / 2 - 9), 0.0f});
    m_scrollbar->SetHeight(height);
    m_scrollView->SetBar(m_scrollbar->scrollbar.get());

    m_labelMsg = CommonLabel::Create(*m_objScroll, LABEL_MSG_PARAM);
}

Order BaseScrollOnlyViewer::SetDepth(Order depth) {
    m_baseDepth = depth;
    // The message comes first, then the rows, then the bar. The rows use up depths of the same
    // count although they are drawn in their own panel.
    depth = SetDepthContainerBg(depth);
    depth = SetDepthContainer(depth);
    return SetDepthScrollBar(depth);
}

Order BaseScrollOnlyViewer::SetDepthContainer(Order depth) {
    return SetDepths(depth, m_grid->gameObject().GetComponentsBelow<BaseScrollContainer>(true));
}

void BaseScrollOnlyViewer::SetScrollPanelDepth(Order depth) { m_panelScroll->SetDepth(depth); }

Order BaseScrollOnlyViewer::SetSortingOrder(Order sortingOrder) {
    m_baseSortingOrder = sortingOrder;
    return m_panelScroll->SetSortingOrder(sortingOrder);
}

void BaseScrollOnlyViewer::SetScrollLayer(int32_t layer) { m_panelScroll->gameObject().SetLayer(layer); }

void BaseScrollOnlyViewer::SetGridSize(int32_t w, int32_t h) {
    m_grid->cellWidth = static_cast<float>(w);
    m_grid->cellHeight = static_cast<float>(h);
}

void BaseScrollOnlyViewer::ResetPosition() {
    m_flgResetPosition = true;
    // The rows are placed before the bar is updated, because their extent decides what the bar
    // shows.
    m_grid->Reposition();
    m_scrollView->UpdateBar();
}

void BaseScrollOnlyViewer::ResetPositionWithScroll() {
    ResetPosition();
    m_scrollView->ResetPosition();
}

void BaseScrollOnlyViewer::ShowMessage(std::string_view text) {
    using ParamType = CommonLabel::ParamType;
    // LABEL_MSG_PARAM is a default look, so the message gets its font, outline and size here, and
    // its width from the list.
    m_labelMsg->SetParam({{ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                          {ParamType::SIZE, 32},
                          {ParamType::WIDTH, width},
                          {ParamType::HEIGHT, 80},
                          {ParamType::COLOR, Color()},
                          {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                          {ParamType::EFFECT_OUT_LINE_COLOR, Color{0.0f, 0.0f, 0.0f}},
                          {ParamType::EFFECT_DISTANCE, Vec2{3.0f, 3.0f}},
                          {ParamType::TEXT, text}});
}

Rect BaseScrollOnlyViewer::PANEL_CLIP_REGION() const {
    // With 630 by 540 the clip runs from -315 to 315 across and from -270 to 270 upwards.
    return {0.0f, 0.0f, static_cast<float>(width), static_cast<float>(height)};
}

}  // namespace game
