// The voltage so far, below it the target. Sparks that reach one of its two hearts make it flash.
#pragma once
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::biribiricharge {

class Gauge : public Component {
public:
    static Gauge* Create(GameObject& parent, float top);
    void Reset(int32_t target);
    void Show(bool atOnce);
    void Hide();  // upwards
    void SetVoltLabel(int32_t volt);
    Routine Reveal(int32_t volt);   // digit by digit, the first one last
    void SetCharged(bool charged);  // its mark glows in and out
    void OnSpark(bool right);

private:
    void Build(float top);

    Ref<CommonSprite> gauge, gauge_thunder, side[2];  // the left heart first
    Ref<CommonLabel> voltLabal, targetVoltNum;
    Ref<GameObject> effect_thunder_gauge;
    float m_top = 667.0f;
};

}  // namespace game::biribiricharge
