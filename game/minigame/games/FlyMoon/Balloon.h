// The balloon with all that hangs on it: its mouth, the astronaut on its crown, his hook, and what is left
// when it bursts.
#pragma once
#include <memory>
#include <vector>

#include "game/minigame/framework/effects/FlyMoonSmoke.h"
#include "game/minigame/games/FlyMoon/Hook.h"

namespace game::flymoon {

class Balloon : public Component {
public:
    static constexpr float BALLOON_SIZE_VALUE_MIN = 0.9f, BALLOON_SIZE_VALUE_MAX = 1.5f;
    static constexpr float BALLOON_MIN_SCALE_RATE = 0.18f, BALLOON_MAX_SCALE_RATE = 1.0f;
    static constexpr float BALLOON_INIT_SIZE_RATE = 0.7f;
    static constexpr int32_t FIXED_FRAME_SIZE = 14;

    static Balloon* Create(GameObject& parent, Pictures& pictures, Order astronautPanel, Order behindTable);
    void Reset();

    // --- Its size ---

    void SetBalloonSize(float sizeValue, bool isFirstPlay);  // this player's: 0.9 to 1.5
    // Balloon, outlines, mouth and astronaut stay together at every scale.
    void SetBalloonScale(float scaleRate, bool keepMouthScale = false);
    void SetBalloonScale01(float ratio);  // 0 is small, 1 as large as it gets
    void ShowBalloon(bool show);
    void ScaleDown(float time, float rate);  // it shrinks while it flies away
    void StopScaleDown() { m_scaleDown.Stop(); }
    Vec3 BalloonPos() const { return balloon->transform().LocalPosition(); }

    // --- It bursts ---

    void CommonBalloonAnim();                             // and the line to remember stays
    void Burst(float flashTime, MyTween::Easing easing);  // bang, flash and shreds
    void BalloonFragmentGenerate();
    void ShowBorder(bool show) { bstBorderObj->SetAlpha(show ? 1.0f : 0.0f); }

    // --- The astronaut ---

    void ShowAstronaut();  // small balloon, and he stands at the tower's door
    Routine EmbarkAnim(float wait, float time, bool playSe);
    void CenterAstronaut();  // he turns round his middle from now on
    void SetAstronaut(std::string_view picture) { astronaut->SetImage(picture); }
    void SetFace(std::shared_ptr<const Texture> face);  // behind his visor
    void MoveAstronaut(Vec3 offset);

    // --- It swings while it swells ---

    void StartSwing();
    void StopSwing(float progress);  // at the next time upright, with a last little swing
    void HaltSwing();                // at once

    // --- Smoke and shreds ---

    void SmokeGenerate(float progress);                   // small puffs, until StopSmoke()
    void SmokeGenerate2(float progress, float interval);  // take-off
    void StopSmoke() { smokeGenerate.Stop(); }
    void StepPuffs();  // once a frame
    void ShowDeathMark();

    Ref<GameObject> balloonMouthObj, balloonObj, astrPivotObj, deathMarkObj;
    Ref<CommonSprite> balloon, balloonFrame, balloon_txt, balloonMouth, balloonMouthFrame;
    Ref<CommonSprite> astronaut, asteroid;
    Ref<engine::UIPanel> astrPanel;
    Ref<Hook> hook;
    Ref<CommonLabel> thisSizeTxt;

private:
    void BuildBurst(Pictures& pictures);
    Routine BalloonScaleDown(float time, float rate);
    Routine StartSwingV();
    Routine StartSwingH(Ref<GameObject> node, float delay);
    Routine SettleSwing(Ref<GameObject> node, float progress);
    Routine AstrJump(Vec3 target, float jumpHeight, float time);
    Routine PuffSmall(float progress);
    Routine PuffStrong(float progress, float interval);
    void Emit(Vec3 pos, Vec2 force);
    void FitFace();

    Ref<TextureWidget> m_face;        // his
    Ref<CommonSprite> m_balloonFace;  // it feels what is coming
    Ref<Widget> bangObj, bstBorderObj;
    Ref<CommonSprite> bang[4], burst_border[4];
    Ref<FlyMoonSmoke> balloonFragment, smoke;
    std::vector<Ref<FlyMoonSmoke>> _smoke, _balloonFragment;
    RoutineHandle smokeGenerate, m_scaleDown;
    std::vector<RoutineHandle> startSwing, stopSwing;

    Vec2 balloonInitSize;
    float m_sizeValue = BALLOON_SIZE_VALUE_MIN;
    float balloonTxtSizeRate = 1.0f;
    Vec3 balloonPosMemory;  // where it bursts
    Vec3 embarkPos;         // the astronaut's seat
};

}  // namespace game::flymoon
