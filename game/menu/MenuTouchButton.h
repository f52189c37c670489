// How the menu's own buttons follow a finger: one that has left them once can come back, but no longer
// clicks; one that only wavers on them does.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class MenuTouchButton : public Component {
protected:
    void Listen(GameObject& body);  // from now on its touches come here

    virtual void OnButtonClick(GameObject* go) = 0;  // counts only for m_selectedObj
    virtual void OnButtonPress(GameObject* go, bool state);
    virtual void OnButtonRelease(GameObject* go) = 0;  // springs back
    virtual void OnButtonDragOut(GameObject* go);
    virtual void OnButtonDragOver(GameObject* go);
    virtual void OnButtonCancel(GameObject* go);  // switched off under the finger

    bool isButtonPressed = false;
    bool isButtonDragOut = false;   // the finger has left it
    bool isButtonDragOver = false;  // the finger moved and is on it
    bool isButtonDragged = false;   // the finger moved on it
    Ref<GameObject> m_selectedObj;  // what the finger pressed

private:
    void ResetButtonParam();
};

}  // namespace game
