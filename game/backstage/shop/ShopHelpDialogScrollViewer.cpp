#include "game/backstage/shop/ShopHelpDialogScrollViewer.h"

#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr CommonLabel::Param LABEL_PARAM_TEXT[] = {
    {ParamType::PIVOT, Pivot::TOP_LEFT},
    {ParamType::POS, Vec3{-305.0f, 0.0f}},
    {ParamType::SIZE, 32},
    {ParamType::WIDTH, 576},
    {ParamType::OVER_FLOW, Overflow::RESIZE_HEIGHT},
    {ParamType::COLOR, Color{0.0f, 0.0f, 0.0f}},
    {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
    {ParamType::EFFECT_OUT_LINE_COLOR, Color{1.0f, 1.0f, 1.0f}},
    {ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}},
    {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BOLD},
};

}  // namespace

void ShopHelpDialogScrollViewer::Init(Order scrollPanelDepth) {
    width = DEFAULT_WIDTH;
    height = DEFAULT_HEIGHT;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_scrollbar->SetBarType(ScrollBar::BarType::DIALOG);
    m_scrollbar->SetWidthFg(24);
    m_scrollbar->transform().SetLocalPosition({static_cast<float>(width / 2 - 44), 0.0f});

    m_widget = Util::CreateObject<Widget>(&m_panelScroll->gameObject(), "Widget");
    m_widget->SetWidth(width);
    m_widget->gameObject().AddComponent<HitBox>();
    m_widget->gameObject().AddComponent<DragScroll>()->SetScrollView(m_scrollView.get());
    m_helpText = CommonLabel::Create(m_widget->gameObject(), LABEL_PARAM_TEXT);
    ResizeHitBox();
}

void ShopHelpDialogScrollViewer::SetHelpText(std::string_view txt) {
    m_helpText->SetParam(ParamType::TEXT, txt);
    ResizeHitBox();
    ResetPositionWithScroll();
}

void ShopHelpDialogScrollViewer::ResizeHitBox() {
    const int32_t textHeight = m_helpText->textLabel->Height();
    m_widget->SetHeight(textHeight);
    m_helpText->transform().SetLocalPosition(
        {-static_cast<float>(m_helpText->textLabel->Width()) / 2.0f, static_cast<float>(textHeight) / 2.0f});
    m_widget->GetComponent<HitBox>()->SetSize(
        {static_cast<float>(m_helpText->textLabel->Width()), static_cast<float>(textHeight)});
}

}  // namespace game
