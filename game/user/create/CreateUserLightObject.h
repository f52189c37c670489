// One of the three lights on the truss. Its beam cuts a hole into the dark that lies over the stage.
#pragma once
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
class SpriteMask;
}  // namespace engine

namespace game {

class CommonSprite;

class CreateUserLightObject : public Component {
public:
    ENUM(PosType, LEFT = 0, CENTER = 1, RIGHT = 2);
    ENUM(AnimeTrigger, TRANS_ROTATION = 0, LIGHT_SWITCH_1 = 1, LIGHT_SWITCH_2 = 2);

    void Init(PosType posType);
    Order SetDepthSp(Order depth = 0);     // of the lamp; each gives the next free one
    Order SetDepthAddSp(Order depth = 0);  // of its beam
    void SetMaskRange(Order min, Order max);

    void StartAnime();
    void StopAnime();
    void SetAnimeTrigger(AnimeTrigger aniTrigger);
    Routine StartAnimeLightOffOn(float offTime);

private:
    void SetLit(bool lit);

    Ref<CommonSprite> m_spLight;
    Ref<CommonSprite> m_spLightEffectL, m_spLightEffectR;  // the edges of the beam
    Ref<SpriteMask> m_sprmLightMaskC, m_sprmLightMaskC2;   // the beam, and the lamp's mouth
    Ref<SpriteMask> m_hostsMask;                           // only in the middle
    Ref<Animator> m_animator;
};

}  // namespace game
