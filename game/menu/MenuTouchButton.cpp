/*
 * Turns the touch events of one object into clicks, presses and releases for the button classes
 * built on it. A press stores the object and clears the flags, drags update them, and letting go
 * reads them to decide on the click before clearing them again.
 */
#include "game/menu/MenuTouchButton.h"

#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/ui/CommonButtonBase.h"

namespace game {

void MenuTouchButton::Listen(GameObject& body) {
    TouchListener* listener = TouchListener::Get(body);
    listener->onClick = Bind(this, &MenuTouchButton::OnButtonClick);
    listener->onPress = Bind(this, &MenuTouchButton::OnButtonPress);
    listener->onDragOver = Bind(this, &MenuTouchButton::OnButtonDragOver);
    listener->onDragOut = Bind(this, &MenuTouchButton::OnButtonDragOut);
    listener->onCancel = Bind(this, &MenuTouchButton::OnButtonCancel);
    if (EventCamera* camera = EventCamera::First()) camera->isCallOnDragOut = false;
}

void MenuTouchButton::OnButtonPress(GameObject* go, bool state) {
    if (state) {
        // A second press while one is running leaves m_selectedObj and the flags alone.
        if (isButtonPressed) return;
        ResetButtonParam();
        isButtonPressed = true;
        m_selectedObj = go;
        return;
    }
    // What the click does may free the button.
    Ref<MenuTouchButton> self(this);
    // A touch that never moved clicks, and so does one that moved and is still on the button. One
    // that moved and then left doesn't.
    if (!isButtonDragged || isButtonDragOver) OnButtonClick(go);
    if (!self) return;
    OnButtonRelease(go);
    ResetButtonParam();
}

void MenuTouchButton::OnButtonDragOut(GameObject* go) {
    // ResetButtonParam empties m_selectedObj, so drags that arrive after the end of a touch stop
    // here.
    if (!go || m_selectedObj != go) return;
    isButtonDragOut = true;
    isButtonDragOver = false;
    OnButtonRelease(go);
}

void MenuTouchButton::OnButtonDragOver(GameObject* go) {
    if (!go || m_selectedObj != go) return;
    if (isButtonDragOut) {
        if (!CommonButtonBase::buttonReturnActionEnabled) return;
        // The touch is still marked as pressed, so the version here returns at once; the call is
        // for overrides, which can react to the finger's return.
        OnButtonPress(go, true);
    }
    isButtonDragOut = false;
    isButtonDragOver = isButtonDragged = true;
}

void MenuTouchButton::OnButtonCancel(GameObject* go) {
    OnButtonRelease(go);
    ResetButtonParam();
}

void MenuTouchButton::ResetButtonParam() {
    isButtonPressed = isButtonDragOut = isButtonDragOver = isButtonDragged = false;
    m_selectedObj = nullptr;
}

}  // namespace game
