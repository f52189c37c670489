// The light on a button behind which something new waits.
#pragma once
#include "game/ui/CommonSprite.h"

namespace game {

// Goes out, and then on and off for ever if it is wanted.
inline void BlinkButtonLight(CommonSprite* light, bool isOn) {
    if (!light) return;
    light->ClearMyTween();
    light->SetAlpha(0.0f);
    if (!isOn) return;
    MyTween* blink = MyTween::Add(&light->gameObject(), 1.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    blink->FadeUIWidget(0.0f, 1.0f, &MyTween::EaseSineInOut);
    blink->SetLoopDelay(0.1f);
    blink->SetPingPongDelay(0.2f);
}

}  // namespace game
