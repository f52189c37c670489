/*
 * Builds a caption, a number field and a search button, and gives the typed text to the owner's
 * action. Nothing is searched here; the owner does that with the string he receives.
 */
#include "game/social/SearchInputViewer.h"

#include "game/record/UserDataManager.h"

namespace game {

void SearchInputViewer::Init(Action<std::string> onSearch) {
    m_spCaption = CommonSprite::Create(gameObject(), "UI", "user_kensaku", {0.0f, 50.0f});

    m_input = CommonInputObject::CreateObject(&gameObject());
    m_input->Init(300, 60);
    m_input->SetImageBg("user_id_board");
    m_input->spBg->SetSpriteType(UIBasicSprite::Type::SIMPLE);
    m_input->spBg->MakePixelPerfect();
    // The field's limit is the length of a friend code, but a shorter or empty text can still be
    // sent.
    m_input->SetParam(CommonInputObject::ParamType::CHARACTER_LIMIT, UserDataManager::FRIEND_CODE_LENGTH);
    m_input->SetParam(CommonInputObject::ParamType::KEY_BOARD_TYPE, TextField::KeyboardType::NUMBER_PAD);
    m_input->transform().SetLocalPosition({-90.0f, -40.0f});

    m_buttonSearch = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&gameObject());
    m_buttonSearch->gameObject().SetName("Button Search Id");
    m_buttonSearch->Init();
    m_buttonSearch->SetText("IDで検索", 32, 0.0f, 0.0f);
    // The text is read at the click, not when the button is made, so the latest input goes out.
    m_buttonSearch->SetClickAction(
        Bind(this, [this, onSearch = std::move(onSearch)] { onSearch(m_input->value()); }));
    m_buttonSearch->transform().SetLocalPosition({215.0f, -40.0f});
    m_buttonSearch->transform().SetLocalScale(Scale(0.8f));
    SetDepth(0);
}

void SearchInputViewer::SetHitEnable(bool enabled) {
    m_input->SetHitEnable(enabled);
    m_buttonSearch->SetClickActionEnable(enabled);
}

}  // namespace game
