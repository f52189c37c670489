// The goalkeeper: waits on his line, dives or steps where the shot comes, and catches it or doesn't.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class BoxShape;
}

namespace game {
class CommonSprite;
}

namespace game::freekick {

class Keeper : public Component {
public:
    enum class State { DEF, REGRET, GUARD_MIDDLE, GUARD, CATCH };

    static Keeper* Create(GameObject& panel, GameObject& shadows);
    void Reset();
    void SwitchKeeperImage(State state);
    BoxShape& Collider() { return *m_collider; }

    // Towards a shot that is in the air for `flightTime` more seconds.
    void Dive(float progress, float flightTime);
    void ReachTarget() { transform().SetLocalPosition(m_target); }
    void Land() { m_landing = StartRoutine(KeeperBoundAnim()); }  // when the dive is over, with a slide
    void StepBack();                                              // from a ball that he holds standing
    void Regret();                                                // turned to the goal behind him
    void ShowEffectCatch(bool standing);
    void Cuddle(bool standing);  // the ball that he has caught

protected:
    void OnFrame() override;

private:
    Routine Stretch(float delay);
    Routine KeeperBoundAnim();
    bool IsMirrored() const { return transform().LocalAngles().y == 180.0f; }

    Ref<CommonSprite> m_body, m_handR, m_handL, m_handJump, m_shadow;
    Ref<CommonSprite> m_sparkle, m_sparks[4];
    Ref<CommonSprite> m_dummy, m_hearts[3];
    Ref<BoxShape> m_collider;
    State m_state = State::DEF;
    Vec3 m_target;
    RoutineHandle m_landing, m_diving;
};

}  // namespace game::freekick
