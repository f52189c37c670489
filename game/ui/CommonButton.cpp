/*
 * Shows a sliced plate whose image changes with the button's state, with a pictured or a typed
 * text on it. Init() builds the parts and then sizes and orders them, while Listen() connects the
 * press to the image change. The plate's image is set both directly and through ImageStates, so
 * the two have to agree.
 */
#include "game/ui/CommonButton.h"

#include "engine/kernel/Members.h"

namespace game {

void CommonButton::Init() {
    CommonButtonBase::Init();
    SetBgImage(SP_NAME_BG);
    m_spBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_uiButton = m_spBg->gameObject().AddComponent<ImageStates>();
    m_uiButton->SetTarget(m_spBg->GetSprite());
    m_uiButton->normalSprite = SP_NAME_BG;
    m_uiButton->pressedSprite = SP_NAME_EFFECT;
    m_spText = CommonSprite::Create(gameObject(), "Button", "");
    m_spAdds = {m_spText};
    SetSize(DEFAULT_WIDTH, DEFAULT_HEIGHT);
    SetDepth(0);
}

void CommonButton::Listen() {
    CommonButtonBase::Listen();
    if (m_spText) m_spAdds = {m_spText};
    SetPressAction(Bind(this, [this] { m_spBg->SetImage(SP_NAME_EFFECT); }));
}

void CommonButton::Members(MemberTable& table) const {
    CommonButtonBase::Members(table);
    table.Field("m_uiButton", &CommonButton::m_uiButton);
    table.Field("m_spText", &CommonButton::m_spText);
}

void CommonButton::SetSize(int32_t width, int32_t height) {
    m_spBg->SetImageSize(width, height);
    SetColliderSize();
}

void CommonButton::SetText(TextIndex textIndex) { ShowTextImage(*m_spText, textIndex); }

void CommonButton::SetText(std::string_view text, int32_t size, float x, float y) {
    CommonButtonBase::SetText(text, size, x, y);
    FitText();
    // Runs the order anew from the plate's present depth, so the label finds its place among the
    // parts.
    SetDepth(m_spBg->GetDepth());
}

void CommonButton::SetGray(bool grayFlg, bool withColor) {
    std::string_view name = grayFlg ? SP_NAME_BG_GRAY : SP_NAME_BG;
    // Changed together with the plate's image, or the return to the normal state would bring the
    // old colour back.
    m_uiButton->normalSprite = name;
    m_spBg->SetImage(name);
    if (withColor) CommonButtonBase::SetGray(grayFlg);
}

}  // namespace game
