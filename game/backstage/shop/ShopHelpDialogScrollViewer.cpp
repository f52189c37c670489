/*
 * Holds one help text in a scroll view, on a widget whose height follows the text. Init builds the
 * parts, and each new text is measured again before the scroll returns to its start.
 */
#include "game/backstage/shop/ShopHelpDialogScrollViewer.h"

#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

// The height grows with the text, which ResizeHitBox relies on when it measures the label.
constexpr auto LABEL_PARAM_TEXT = CommonLabel::Look{32, 576, 35}
                                      .Outlined(WHITE, 2)
                                      .Bold()
                                      .Overflowing(Overflow::RESIZE_HEIGHT)
                                      .Pinned(Pivot::TOP_LEFT)
                                      .At({-305.0f, 0.0f});

}  // namespace

void ShopHelpDialogScrollViewer::Init(Order scrollPanelDepth) {
    width = DEFAULT_WIDTH;
    height = DEFAULT_HEIGHT;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_scrollbar->SetBarType(ScrollBar::BarType::DIALOG);
    m_scrollbar->SetWidthFg(24);
    // With a width of 596 this is 254 to the right of the centre.
    m_scrollbar->transform().SetLocalPosition({static_cast<float>(width / 2 - 44), 0.0f});

    m_widget = Util::CreateObject<Widget>(&m_panelScroll->gameObject(), "Widget");
    m_widget->SetWidth(width);
    m_widget->gameObject().AddComponent<HitBox>();
    m_widget->gameObject().AddComponent<DragScroll>()->SetScrollView(m_scrollView.get());
    m_helpText = CommonLabel::Create(m_widget->gameObject(), LABEL_PARAM_TEXT);
    ResizeHitBox();
}

// The order matters: the height can be read only once the text is set, and the scroll should be
// reset against the new size, not the former text's.
void ShopHelpDialogScrollViewer::SetHelpText(std::string_view txt) {
    m_helpText->SetParam(ParamType::TEXT, txt);
    ResizeHitBox();
    ResetPositionWithScroll();
}

void ShopHelpDialogScrollViewer::ResizeHitBox() {
    const int32_t textHeight = m_helpText->textLabel->Height();
    m_widget->SetHeight(textHeight);
    // The label is pinned at its top left corner, so a text of 576 x 700 goes to (-288, 350) to
    // lie centred on the widget. This replaces the place given in LABEL_PARAM_TEXT.
    m_helpText->transform().SetLocalPosition(
        {-static_cast<float>(m_helpText->textLabel->Width()) / 2.0f, static_cast<float>(textHeight) / 2.0f});
    m_widget->GetComponent<HitBox>()->SetSize(
        {static_cast<float>(m_helpText->textLabel->Width()), static_cast<float>(textHeight)});
}

}  // namespace game
