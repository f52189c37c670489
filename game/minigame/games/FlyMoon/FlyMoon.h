// The moon balloon. A bored mechanic pumps a party balloon until it bursts: remember that size. Then hold the
// button, and let go just before. The nearer, the higher the astronaut on its crown flies.
#pragma once
#include <string_view>
#include <vector>

#include "engine/kernel/Stopwatch.h"
#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/FlyMoon/Balloon.h"
#include "game/minigame/games/FlyMoon/Mechanic.h"
#include "game/minigame/games/FlyMoon/World.h"

namespace engine {
class Animator;
}

namespace game::flymoon {

class FlyMoonController : public CommonMinigTempleteY {
public:
    // Of somebody who holds the button until the balloon has come so far.
    static std::optional<Vec2> Finger(float until);

    static constexpr int32_t MAX_RECORD = 500;  // of progress 0
    static constexpr float THRESHOLD_COOL_PERFECT = 1.0f, THRESHOLD_COOL = 0.97f, THRESHOLD_GOOD = 0.88f;
    static constexpr float THRESHOLD_ZUZUBELL = 0.528f;  // no grade: from here on he reaches space
    static constexpr float DISCONNECT_THRESHOLD_LOWER = 0.83f, DISCONNECT_THRESHOLD_UPPER = 0.91f;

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
    void OnLateStep() override;

private:
    // --- The set-up of a turn ---

    void BuildImpact();
    void ResetScene();
    void SetButton(bool pressed);
    void ShowArrow();
    Routine Explain();
    Routine Demonstrate();
    Routine MemorizeBalloonAnim();
    Routine ShowBalloonSizeAnim();

    // --- The play ---

    float CalProgress() const;
    float TargetTime() const;   // milliseconds until the active player's balloon bursts
    float BalloonSize() const;  // and how large it is then

    // --- The flights ---

    Routine CommonAnimation(float riseTime);
    Routine ArriveAtMoon();
    Routine CameraAnimation();
    Vec3 RiseTarget() const;
    Routine ZuzubellAnim1(float time);
    Routine ZuzubellAnim2(float time);
    Routine ClaimTheGround();
    Routine Salute();
    Routine AsteroidCollision(float delay);
    Routine AstrRotate();
    Routine AstrAnimation(Evaluation grade, bool playSound);
    void StartAstrAnimation(bool playSound);
    void ShowZaded();
    Routine MoveIn(float size, Vec3 offset);  // the camera, until the astronaut is large
    void HitMoon(const GameObject& place, Vec3 offset, float scale, float speed);
    float ImpactLength() const;
    Vec3 CameraPos() const;
    Vec3 FallTarget() const;
    void ReconnectingResultCommon();
    void ShowThinking(Vec3 pos, float alpha);

    Ref<World> m_world;
    Ref<Balloon> m_balloon;
    Ref<Mechanic> m_mechanic;
    Ref<GameObject> arrowObj;
    Ref<CommonLabel> stopThinkingTxt;
    Ref<Camera> cameraParticle;
    Ref<GameObject> effect_collision;

    Stopwatch balloonWatch;
    Grip m_grip;  // on the button
    float startBalloonScaleRate = Balloon::BALLOON_MIN_SCALE_RATE;
    bool isCameraTracking = false;
    Vec3 tmpCameraCenter;  // the camera's place, from the balloon
    bool isPlaySeAstr = false;
    RoutineHandle cameraAnimation, astrAni, astrRotate, asteroidCollision, _playSeFlag;
};

}  // namespace game::flymoon
