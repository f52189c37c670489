/*
 * Builds a dialog from a scroll viewer for the text, two plates, a title label and a close button,
 * which the owner can then refill and show again. The Init that takes a depth must come first,
 * since the other methods work on the parts it creates. The title is set on a label here, while
 * the text is passed on to the scroll viewer.
 */
#include "game/backstage/shop/ShopHelpDialog.h"

#include "game/backstage/shop/ShopHelpDialogScrollViewer.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr Color SP_TITLE_BG_COLOR{1.0f, 0.5568628f, 0.6862745f, 1.0f};
constexpr Vec3 TITLE_POS{0.0f, 287.0f};
constexpr Vec3 TEXT_POS{0.0f, -50.0f};
constexpr Vec3 BUTTON_DEFAULT_POS{0.0f, -387.0f};
constexpr float SLANT = 0.95f;
constexpr auto LABEL_PARAM_TITLE = CommonLabel::Look{56, 596, 56, WHITE}.Heavy().Spaced(0);

}  // namespace

void ShopHelpDialog::Init(Order scrollPanelDepth, Action<> onClick) {
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    m_scrollViewer = Util::CreateObject<ShopHelpDialogScrollViewer>(&gameObject(), "HelpText");
    m_scrollViewer->Init(scrollPanelDepth);
    m_scrollViewer->transform().SetLocalPosition(TEXT_POS);

    // Shares TEXT_POS with the viewer: at 606 x 545 the plate reaches 5 beyond the viewer's 596 x
    // 525 on either side and 10 above and below.
    m_spScrollBg = CommonSprite::CreatePlate(gameObject(), "UI", "dialog_s", 606, 545, TEXT_POS);
    m_spScrollBg->SetAlpha(0.8f);
    AddSprite("scroll_bg", m_spScrollBg.get());
    m_spTitleBg = CommonSprite::CreatePlate(gameObject(), "UI", "common_solid", 596, 100, TITLE_POS);
    m_spTitleBg->SetColor(SP_TITLE_BG_COLOR);
    m_spTitleBg->SetVertexAdjust({SLANT, 1.0f}, {1.0f, 1.0f}, {SLANT, 1.0f}, {1.0f, 1.0f});
    AddSprite("title_bg", m_spTitleBg.get());
    m_labelTitle = CommonLabel::Create(gameObject(), LABEL_PARAM_TITLE);
    m_labelTitle->SetParam(ParamType::POS, TITLE_POS + Vec3{0.0f, -5.0f});
    AddLabel("title", m_labelTitle.get());

    m_buttonClose = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&gameObject());
    m_buttonClose->Init();
    m_buttonClose->SetSize(200, 72);
    m_buttonClose->SetText("閉じる", 32, 0, 0);
    m_buttonClose->transform().SetLocalPosition(BUTTON_DEFAULT_POS);
    AddButton("close", m_buttonClose.get());
    // An empty onClick is ignored there, so it may be left out here and set later.
    SetClickActionButton(std::move(onClick));
    SetDepth(0);
    SetSortingOrder(0);
}

void ShopHelpDialog::SetData(std::string_view titleTxt, std::string_view text) {
    m_labelTitle->SetParam(ParamType::TEXT, titleTxt);
    m_scrollViewer->SetHelpText(text);
}

void ShopHelpDialog::SetClickActionButton(Action<> onClick) {
    if (onClick) m_buttonClose->SetClickAction(std::move(onClick));
}

// The scroll goes back to its start at each showing, so a text left half read does not open in the
// middle.
void ShopHelpDialog::Show(float time, ViewAnimeType animeType) {
    CommonDialog2::Show(time, animeType);
    m_scrollViewer->ResetPositionWithScroll();
}

// The panel's depth and the sorting order take the same number; the result is that of the second
// call.
Order ShopHelpDialog::SetSortingOrder(Order order) {
    m_scrollViewer->SetScrollPanelDepth(order);
    return m_scrollViewer->SetSortingOrder(order);
}

}  // namespace game
