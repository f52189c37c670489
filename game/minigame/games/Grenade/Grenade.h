// The grenade. A sergeant shows a recruit how long the pin is, and pushes it in. Now pull it out as far as
// you dare, and let go before it is.
#pragma once
#include <optional>

#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/Grenade/Camp.h"

namespace game::grenade {

class GrenadeController : public CommonMinigTempleteY {
public:
    // Of somebody who pulls until the pin has come so far.
    static std::optional<Vec2> Finger(float until);

    static constexpr int32_t MAX_RECORD = 1000;  // hundredths of a centimetre, of progress 0
    static constexpr float THRESHOLD_COOL = 0.965f, THRESHOLD_GOOD = 0.875f;
    static constexpr float THRESHOLD_ZUZUBELL = 0.525f;     // no grade: below it there are no words left
    static constexpr float ZERO_RECORD_THRESHOLD = 0.998f;  // as good as the very end
    static constexpr float DISCONNECT_THRESHOLD_LOWER = 0.825f, DISCONNECT_THRESHOLD_UPPER = 0.915f;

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
    Routine ZuzubellAnimation() override { return GoodAnimation(); }
    Routine OverAnimation() override;
    void OverrideRecord(int32_t playerIndex, float progress_) override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

    void OnStep() override;

private:
    static constexpr float PLAY_THRETHOLD = 0.02f;  // who has pulled less can take the ring again

    Pin PinOf(int32_t playerIndex) const;
    Routine SetPinAnim();
    void StopRunning();
    bool AwaitGrab();
    float Drag();
    bool HasEnded(float value);
    void HideWords();

    Routine CommonAnimation();
    static std::string_view FaceOf(Evaluation grade);
    Routine FlyApart();
    Routine Exp();
    Routine Cracking();
    Vec3 CrackPos(size_t i, Vec3 first) const;

    Ref<Camp> m_camp;
    Grip m_grip;
    bool _isEnabledRelease = false;
    std::optional<float> m_ringOffset;  // from the finger that took it beside the ring
    RoutineHandle showFukidashi, smokeGenerate, cracking, m_glow;
};

}  // namespace game::grenade
