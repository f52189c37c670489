// The bear's whiskers. A pirate bear sits in a barrel that hangs from two ropes; for a moment one sees how
// deep. Then drag the sword up into it, as near to him as you dare, and let go. Who touches him sends him
// flying.
#pragma once
#include <optional>
#include <vector>

#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/effects/FlyMoonSmoke.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/VezuHige/Balloon.h"
#include "game/minigame/games/VezuHige/Beach.h"

namespace game::vezuhige {

class VezuHigeController : public CommonMinigTempleteY {
public:
    // Of somebody who drags the sword up to this progress and lets go.
    static std::optional<Vec2> Finger(float until);

    static constexpr int32_t MAX_RECORD_UPPER = 1000;  // of progress 0, in tenths of a centimetre
    // A progress of five decimals: 0.97500 is still CRAZY, 0.90000 not yet NICE.
    static constexpr float THRESHOLD_COOL_PERFECT = 1.0f, THRESHOLD_COOL = 0.97499996f,
                           THRESHOLD_GOOD = 0.90000004f;
    static constexpr float ZERO_RECORD_THRESHOLD = 0.998f;
    static constexpr float PLAY_THRETHOLD = 0.02f;  // letting go earlier ends nothing
    static constexpr float DISCONNECT_THRESHOLD_LOWER = 0.85f, DISCONNECT_THRESHOLD_UPPER = 0.93f;

protected:
    void SetStateInit() override;
    void InitObj() override;
    void InitUI() override;
    void SetShareData() override;
    void GetShareData() override;
    void ResetParam() override;

    Routine StartSetAnime() override;
    Routine StartGame() override;
    Routine CoolAnimation() override;
    Routine GoodAnimation() override;
    Routine ZuzubellAnimation() override;
    Routine OverAnimation() override;
    void OverrideRecord(int32_t playerIndex, float progress_) override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

    void OnStep() override;

private:
    Thrust ThrustOf(int32_t playerIndex) const;
    Routine Threaten();  // the bear's words before the first turn
    Routine SwordAnim();
    Routine Glint();

    void BeginThrust();
    float Drag();  // the progress to which he has dragged the sword
    bool HasEnded();

    void Look(float size, Vec3 at, float time = 0.45f);  // 1 is the whole scene
    void LookAtPoint();
    Routine CommonAnimation(std::string text, int32_t chars, float tail);
    Routine ThrowTreasure();
    Routine SmokeGenerate();
    void StopTrembling();

    Ref<Beach> m_beach;
    Ref<Balloon> m_balloon;
    Thrust m_thrust;  // of the turn at hand
    Grip m_grip;
    RoutineHandle m_look;
    bool _isEnabledRelease = false;
    RoutineHandle _playSeZodado, smokeGenerate;
    std::vector<Ref<FlyMoonSmoke>> _smoke;
};

}  // namespace game::vezuhige
