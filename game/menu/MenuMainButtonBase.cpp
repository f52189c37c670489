/*
 * Chooses the class for a main page button and supplies the behaviour they share: a sprite takes
 * the touch, and an accepted click plays a sound and passes the button's type to the action. Init
 * must follow CreateObject, as it creates that sprite and stores the action.
 */
#include "game/menu/MenuMainButtonBase.h"

#include "game/core/Util.h"
#include "game/menu/MenuMainButtonIcon.h"
#include "game/menu/MenuMainButtonMain.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonSprite.h"

namespace game {

MenuMainButtonBase* MenuMainButtonBase::CreateObject(GameObject* parent, Type type, bool activeFlg) {
    using MainZodadoCheck = MenuMainButtonMain::MenuMainButtonMainZodadoCheck;
    using IconFriend = MenuMainButtonIcon::MenuMainButtonIconFriend;
    // CHIKIN and FRIEND must be tested before the general kinds, or they would become an ordinary
    // MAIN and ICON button.
    if (type == Type::CHIKIN)
        return Util::CreateObject<MainZodadoCheck>(parent, "MenuMainButtonMainZodadoCheck", activeFlg);
    if (type == Type::FRIEND)
        return Util::CreateObject<IconFriend>(parent, "MenuMainButtonIconFriend", activeFlg);
    if (BUTTON_TYPE(type) == ButtonType::MAIN)
        return Util::CreateObject<MenuMainButtonMain>(parent, "MenuMainButtonMain", activeFlg);
    return Util::CreateObject<MenuMainButtonIcon>(parent, "MenuMainButtonIcon", activeFlg);
}

// CreateObject doesn't store the type it was given, so the same one has to be passed again here.
void MenuMainButtonBase::Init(Type type, Action<Type> onAction) {
    m_type = type;
    m_onAction = std::move(onAction);
    m_spButton = CommonSprite::CreateObject(&gameObject());
    Listen(m_spButton->gameObject());
}

void MenuMainButtonBase::SetGray(bool gray) {
    m_spButton->SetColor(gray ? Color{0.5f, 0.5f, 0.5f} : Color(), false);
}

// Waits one frame, so that a button without an entrance of its own can be awaited like the others.
Routine MenuMainButtonBase::Show() { co_await NextFrame(); }

void MenuMainButtonBase::OnButtonClick(GameObject* go) {
    // Drops a click without an object, or on one other than the object currently selected.
    if (!go || m_selectedObj != go) return;
    Sound(SeType::COMMON_DECIDE);
    m_onAction(m_type);
}

}  // namespace game
