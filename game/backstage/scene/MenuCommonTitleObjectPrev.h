// A framed title that comes out of black under a burst of television noise. While it is shown, a faint
// shimmer comes and goes.
#pragma once
#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonSprite;

class MenuCommonTitleObjectPrev : public Component {
public:
    ENUM(Type, CHIKEN_BATTLE = 0);

    void Init(Type type);
    Order SetDepth(Order depth = 0);  // gives the next free one
    Routine ShowTitle();
    Routine HideTitle();
    void Hide();  // at once

    // Two grey copies of the title sway against each other by `offset`. With `setSpan` the time to the next
    // change counts from now.
    void StartEffectTv(float offset, float alpha, bool setSpan);
    void EndEffectTv();

protected:
    void OnFrame() override;

private:
    void RestartSpan();

    Ref<CommonSprite> m_spFrame, m_spBlackBg, m_spTitle, m_spTitleNoise1, m_spTitleNoise2, m_spBlackFront;
    bool m_flgShow = false;       // the shimmer comes and goes
    bool m_flgEffectEnd = false;  // it is off
    double m_sw = 0.0;            // when the time began to count, in real seconds
    float m_timeDeltaEffect = 0.0f;
    float m_timeSpanEffect = 0.0f;
};

}  // namespace game
