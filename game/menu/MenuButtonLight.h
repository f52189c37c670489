// A button of the menu behind which something new may wait: a light on it then goes on and off.
#pragma once
#include "game/ui/CommonSprite.h"

namespace game {

template <class Button>
class MenuButtonLight : public Button {
public:
    Order SetDepth(Order depth = 0) override { return m_spEffect->SetDepth(Button::SetDepth(depth)); }

protected:
    virtual bool HasNews() const = 0;  // looked up whenever the button appears
    void OnEnabled() override { Blink(HasNews()); }
    void OnDisabled() override { Blink(false); }

    Ref<CommonSprite> m_spEffect;

private:
    void Blink(bool isOn) {
        if (!m_spEffect) return;
        m_spEffect->ClearMyTween();
        m_spEffect->SetAlpha(0.0f);
        if (!isOn) return;
        MyTween* blink = MyTween::Add(&m_spEffect->gameObject(), 1.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
        blink->FadeUIWidget(0.0f, 1.0f, &MyTween::EaseSineInOut);
        blink->SetLoopDelay(0.1f);
        blink->SetPingPongDelay(0.2f);
    }
};

}  // namespace game
