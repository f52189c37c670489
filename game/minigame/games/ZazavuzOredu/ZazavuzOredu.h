// The samurai carpenter. A foreman orders a pillar just so long, and his only saw is a samurai on a lift: one
// tap, and he cuts. Too short, and the roof comes down crooked; too long, and the house comes down.
//
// What is graded is the ordered length less the cut one, in parts of the raw pillar. The lift doesn't stop at
// the limit: only the cut tells.
#pragma once
#include <optional>

#include "game/minigame/framework/MiniGameBaseTemplete.h"
#include "game/minigame/framework/effects/SmorkManager.h"

namespace game {
class GameObjectRewinder;
}  // namespace game

namespace game::zazavuzoredu {

class Crane;
class House;
class Landscape;
class Lift;

class ZazavuzOredu : public MiniGameBaseTemplete {
public:
    // Of somebody who cuts so much before the ordered length.
    static std::optional<Vec2> Finger(float before);

    static constexpr float CUT_STRAT_RATIO = 0.325f, CUT_MAX_RATIO = 1.0f;  // where the lift begins and ends
    static constexpr float PERFECTCOOL_RATIO = 0.003f;                      // so little counts as nothing
    static constexpr float TARGET_LOWER = 0.5f, TARGET_UPPER = 0.9f;

protected:
    void OnStep() override;
    void SetStateInit() override;
    void ResetParam() override;
    void SetShareData() override;
    float SetZeroPlayData(float playdata) override;

    Routine Briefing() override;
    Routine Play() override;
    Routine Result() override;
    Routine Result_Success() override;
    Routine Result_Over() override;
    Routine Result_Information() override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    void BuildWorld();
    void BuildSignal();
    float TargetRatio() const { return ActivePlayerValue(0, TARGET_LOWER, TARGET_UPPER); }
    void SetCutSize(float ratio);

    Routine StartSignal();
    Routine Climb();
    Routine CameraTo(Vec3 pos, float time, MyTween::Easing easing);
    Routine CameraZoom(float size, float time, float delay);
    Routine CameraShake();

    void HangPillar();               // from the clamp
    Routine PutPillar(float speed);  // into the house; the crane drives away
    void StartFamily();
    void StartApology(float delay);

    Ref<GameObjectRewinder> m_rewinder;
    Ref<GameObject> m_world, m_signal;
    std::vector<Ref<CommonSprite>> m_signalChars;
    Ref<Landscape> m_landscape;
    Ref<House> m_house;
    Ref<Lift> m_lift;
    Ref<Crane> m_crane;
    Ref<GameObject> m_smokeField;
    SmorkManager _smork;
    float _cutSizeRatio = CUT_STRAT_RATIO;
    bool m_isLoud = true;  // what falls makes a noise
    RoutineHandle m_zoom;
};

}  // namespace game::zazavuzoredu
