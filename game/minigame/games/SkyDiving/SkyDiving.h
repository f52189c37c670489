// The sky dive. The recruit falls towards the enemy's island; the later he
// pulls the cord, the braver. Past the red skull on his altimeter it is too
// late. And a cat has its paws on the dial.
#pragma once
#include "engine/kernel/Stopwatch.h"
#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/games/SkyDiving/Arms.h"
#include "game/minigame/games/SkyDiving/Landing.h"
#include "game/minigame/games/SkyDiving/Sky.h"

namespace game {
class ConcentrationLineObject;
}

namespace game::skydiving {

class SkyDivingController : public CommonMinigTempleteY {
public:
    // Of somebody who taps when he has come so far.
    static std::optional<Vec2> Finger(float at);

    static constexpr int32_t MAX_RECORD = 500;
    static constexpr float THRESHOLD_COOL_PERFECT = 1.0f, THRESHOLD_COOL = 0.91f, THRESHOLD_GOOD = 0.83f;
    static constexpr float DISCONNECT_THRESHOLD_LOWER = 0.78f, DISCONNECT_THRESHOLD_UPPER = 0.87f;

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

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    void ResetScene();
    Routine Brief();
    Routine Jump();
    void BeginFall();  // what he hears and sees from now on
    void ShowFall();   // the moment at which the stopwatch is
    void ShowMoment(float time);
    void CatStick();
    Routine LeaveSky();  // until the picture changes to the landing
    void Brake();
    void ShowDirection();  // the landing's picture
    Routine Land();
    bool IsToBase() const { return m_eval == Evaluation::COOL || m_eval == Evaluation::OVER; }

    Ref<Sky> m_sky;
    Ref<Arms> m_arms;
    Ref<Landing> m_landing;
    Ref<ConcentrationLineObject> concentrationLine;
    Stopwatch sw;
    float borderTime = 10.0f;  // seconds until the skull
    float m_opened = 0.0f;     // when the cord could be pulled; 0: not yet
    bool m_isFalling = false;
    RoutineHandle _playSeCloth;
};

}  // namespace game::skydiving
