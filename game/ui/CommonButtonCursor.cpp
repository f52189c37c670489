#include "game/ui/CommonButtonCursor.h"

#include "engine/widget/PressScale.h"

namespace game {

void CommonButtonCursor::Init() {
    CommonButtonBase::Init();
    m_waitHitContinueSeconds = 0.05f;
    SetBgImage("cursor_1");
    m_spBg->gameObject().AddComponent<PressScale>();  // to 0.85 in 0.01 s
}

// A release action has no part in this button.
void CommonButtonCursor::OnButtonRelease(GameObject* go) {
    MyTween::Add(&m_spBg->gameObject(), 0.03f)->Scale({1.0f, 1.0f, 1.0f}, &MyTween::EaseSineInOut);
}

}  // namespace game
