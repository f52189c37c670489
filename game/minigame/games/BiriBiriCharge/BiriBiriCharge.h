// The voltage charge. ZuzuCure, heroine of the Saturday morning, needs static electricity to strike down
// evil: rub the plastic sheet on her hair for ten seconds, up to the target voltage and not one volt further.
#pragma once
#include <vector>

#include "engine/kernel/Stopwatch.h"
#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/effects/FlyMoonSmoke.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/BiriBiriCharge/Balloon.h"
#include "game/minigame/games/BiriBiriCharge/Caster.h"
#include "game/minigame/games/BiriBiriCharge/ElecBallPool.h"
#include "game/minigame/games/BiriBiriCharge/Flock.h"
#include "game/minigame/games/BiriBiriCharge/Gauge.h"
#include "game/minigame/games/BiriBiriCharge/Landscape.h"

namespace engine {
class TextureWidget;
}

namespace game {
class Arrow;
class FingerMotionController;
}  // namespace game

namespace game::biribiricharge {

// Black puffs in bursts, one from each point.
struct Smoke {
    Vec3 points[4];
    bool isInFront;                                // of the heroine
    float fade, growth, scale, spin, lift, drift;  // lift and drift are forces
    float puffTime, burstTime, laterBurstTime;     // seconds; the last one is reached at the end
};

class ZuzuCureController : public CommonMinigTempleteY {
public:
    // Of somebody who rubs until he has this part of his target, and then holds still.
    static std::optional<Vec2> Finger(float until);

    static constexpr float THRESHOLD_COOL_PERFECT = 1.0f, THRESHOLD_COOL = 0.965f, THRESHOLD_GOOD = 0.88f;
    static constexpr float DISCONNECT_THRESHOLD_LOWER = 0.83f, DISCONNECT_THRESHOLD_UPPER = 0.91f;
    static constexpr int32_t RECORD_MAX = 1000;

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
    Routine ViewResult() override;
    void OverrideRecord(int32_t playerIndex, float progress_) override;
    std::string PlayingData() const override { return ToText(ConvertToFixedDecimal(playerArmAngleZ)); }

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

    void OnStep() override;

private:
    ENUM(ZuzucureState, WAIT = 0, INTRODUCTION = 1, RUB = 2, RAISE_ARM = 3, ATTACK = 4, ATTACK_LOOP = 5,
         COOL = 6, ZUZUBELL = 7, OVER = 8);
    ENUM(BossState, WAIT = 0, GOOD = 1, GOOD_EXIT = 2, BIRIBIRI = 3);

    // --- The stage ---

    void BuildHeroine(GameObject& stage);
    void BuildThunder(GameObject& stage);
    void BuildTelops(GameObject& stage);
    void BuildTimer();
    void ResetScene();
    void PlaceHeroine(bool isThere);
    void ChangeZuzucureState(ZuzucureState state, float speed = 1.0f);
    void ChangeBossState(BossState state);
    void FreezeHeroine(std::string_view state, float part);  // one moment of it

    // --- The set-up of a turn ---

    Routine Appear();
    Routine CallTarget();
    void SetRubMotion();

    // --- The play ---

    int32_t TargetVolt(int32_t playerIndex) const;
    int32_t TargetVolt() const { return TargetVolt(playNumIdx()); }
    int32_t CalVoltFromProg(float part) const;
    bool IsVoltZero() const { return CalVoltFromProg(progress) == 0; }
    float FingerX() const;
    float CalcProgress();  // with what was rubbed in this step
    float StepsLeft() const;
    void ShowPlay();
    void ShowCharge();
    void BeginCharge();
    void SetCharging(bool on);
    void MoveArms();
    void ThunderChargeAnim();
    void RaiseHair(float part);
    void FrightenBoss(float part);
    bool RubsInVain(bool isRising);
    void ShowHints(bool on);
    void SwitchArrow();
    void EndPlay();
    Routine ShowCat();

    // --- The result ---

    Routine CommonAnimation();
    Routine HideCat();
    Routine ThunderAttackAnim();
    Routine ZuzubellAnim1();
    Routine ZuzubellAnim2();
    Routine BossEndures(float smokeTime);
    void SetStopCoroutine();
    Routine BossSays(std::string text, float standing, Vec3 offset = {});
    void HideThunder();
    void ShowPlayer(bool on, bool withWig = false);
    void GrowAfro();
    void BeginFever(bool on);
    void Explode(Vec3 pos, float scale);
    Routine WaitForHeroine();
    Routine EndTelop();
    Routine TelopContinueAnim(bool isShowQuestion);

    // --- Smoke ---

    Routine SmokeBlackGenerate(Smoke smoke, float time);  // 0: until it is stopped
    void SmokeSandGenerate();
    void Puff(Color color, Vec3 pos, Vec2 force, bool isInFront);

    Ref<Landscape> m_landscape;
    Ref<Flock> m_flock;
    Ref<Gauge> m_gauge;
    Ref<Caster> m_caster;
    Ref<ElecBallPool> m_balls;
    Ref<Balloon> m_heroineBalloon, m_bossBalloon, m_telopBalloon;

    Ref<GameObject> zuzucure_body, zuzucure_arms, zuzucure_sweat, boss, cat;
    Ref<GameObject> m_discoLights, m_mirrorBall;
    Ref<TextureWidget> m_face;  // his own, below the heroine's hair
    Ref<CommonSprite> m_wig;    // which the afro doesn't need
    Ref<GameObject> thunderContainer, effect_thunder_aura, effect_thunder_attack, effect_thunder_pad;
    Ref<GameObject> effect_thunder_hit, effect_jet, effect_heart, effect_explosion, effect_kirari;
    Ref<CommonSprite> telop_end, telop_continue[4];
    Ref<CommonLabel> timeLabal, timer_num;
    Ref<GameObject> timerObj, arrowsObj;
    Ref<Arrow> arrow[2];
    Ref<FingerMotionController> m_fingerMotion;
    Ref<FlyMoonSmoke> m_puff[2];  // patterns: behind the heroine, and before her
    std::vector<Ref<FlyMoonSmoke>> _smoke[2];

    Grip m_grip;
    Stopwatch playWatch;
    float totalDragAmount = 0.0f;  // design pixels
    float prevDragPosX = -1.0f;    // below 0 before the first grab
    int32_t prevVolt = 0;          // shown now
    int32_t m_vainSteps = 0;       // of a finger that rubs and charges nothing
    int32_t tmpShowCatVolt = 0;    // when the cat gets in the way; 0 until it has come
    float playerArmAngleZ = 0.0f, m_armStep = 0.0f;
    bool m_hasCharged = false, m_isCharging = false, m_isHinting = false;
    ZuzucureState zuzucureState = ZuzucureState::WAIT;
    BossState bossState = BossState::WAIT;
    RoutineHandle showCat, smokeGenerate, bossVibration, fukidashiVibration;
};

}  // namespace game::biribiricharge
