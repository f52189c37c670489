// The first penguin. A hero slides down a ramp to a lady who called for help, and jumps as late as he dares:
// over the lip he falls into the sea. Each turn begins with a practice slide.
#pragma once
#include <optional>

#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/games/FirstPenguin/RampView.h"
#include "game/minigame/games/FirstPenguin/SideView.h"

namespace game::firstpenguin {

class FirstPenguinController : public CommonMinigTempleteY {
public:
    // Of somebody who taps when he has come so far.
    static std::optional<Vec2> Finger(float at);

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
    Routine ReconnectingViewProduction() override;
    Routine ReconnectingViewResult() override;

    void OnLateStep() override;

private:
    void ResetScene();
    Routine Play3D();
    void PassArch(int32_t left);
    bool IsDecided() const;  // on the phone whose player slides

    // --- The endings ---

    Routine PracticeAnimation();
    Routine CommonAnimation();  // the jump out of the ramp's picture, up to the landing
    Routine SwitchToSideView();
    Vec3 LandingPoint() const;
    void PlacePenguin(Vec3 start, Vec3 end, float height, float part);
    void FollowPenguin();
    Routine Talk(SpeechPlate balloon, Vec3 pos, float size, float openTime, float standing);
    Routine Squash(Ref<GameObject> object, float amount);
    void TakeOff();
    void Land();
    void SeekWhale(int32_t frame);

    Ref<RampView> m_ramp;
    Ref<SideView> m_side;
    SpeechPlate fukidashiEval3d;
    Ref<CommonSprite> m_white;
    float m_slidden = 0.0f;  // part of the slope
    bool isChaseCam = false, isReconnectedPlay = false;
};

}  // namespace game::firstpenguin
