// What the thunder does: to the villain, to his stiff shoulder, to nobody, or to the heroine's hair.
#include "engine/figure/Animator.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/games/BiriBiriCharge/BiriBiriCharge.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"

namespace game::biribiricharge {
namespace {

using Type = Balloon::FukidashiType;

constexpr Color SMOKE_COLOR_SAND = Color::Rgb(0xE6C896), SMOKE_COLOR_BLACK = Color::Rgb(0x75698C);
constexpr Vec3 THUNDER_AURA_INIT_POS(-50, -400), THUNDER_ATTACK_INIT_POS(-50, 110),
    THUNDER_PAD_INIT_POS(-50, -20);
constexpr Vec3 EFFECT_EXP_BOSS_POS(250, 300), EFFECT_EXP_ZUZUCURE_POS(-60, -300);
constexpr float EFFECT_EXP_BOSS_SCALE = 1.0f, EFFECT_EXP_ZUZUCURE_SCALE = 3.0f;

// Both burst times are the same, so this smoke keeps one pace, while the two below slow down.
constexpr Smoke BOSS_IS_GONE{.points = {{110, 230}, {180, 140}, {250, 210}, {320, 160}},
                             .isInFront = false,
                             .fade = 0.0075f,
                             .growth = 0.009f,
                             .scale = 0.6f,
                             .spin = 1,
                             .lift = 15,
                             .drift = 3,
                             .puffTime = 0.01f,
                             .burstTime = 0.1f,
                             .laterBurstTime = 0.1f};
constexpr Smoke BOSS_SMOKES{.points = {{64, 365}, {136, 200}, {335, 190}, {209, 420}},
                            .isInFront = true,
                            .fade = 0.009f,
                            .growth = 0.005f,
                            .scale = 0.34f,
                            .spin = 2,
                            .lift = 8,
                            .drift = 0.5f,
                            .puffTime = 0.02f,
                            .burstTime = 0.14f,
                            .laterBurstTime = 0.35f};
constexpr Smoke HEROINE_SMOKES{.points = {{-171, -59}, {45, -10}, {-230, -558}, {163, -538}},
                               .isInFront = true,
                               .fade = 0.014f,
                               .growth = 0.005f,
                               .scale = 0.26f,
                               .spin = 1,
                               .lift = 10,
                               .drift = 1,
                               .puffTime = 0.01f,
                               .burstTime = 0.2f,
                               .laterBurstTime = 0.3f};

Vec3 PlaceOf(const GameObject& object) { return object.transform().LocalPosition(); }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// What all endings share

void ZuzuCureController::HideThunder() {
    // The tweens go first, or a move still running would overwrite the places and scales set
    // below. ThunderAttackAnim leaves the container shrunk and shifted, the aura without width and
    // the bolts moved down, so everything has to return to its start here before the thunder can
    // be used again.
    Util::ClearMyTween(thunderContainer.get());
    Util::ClearMyTween(effect_thunder_aura.get());
    RaiseHair(0.0f);
    thunderContainer->transform().SetLocalPosition({});
    thunderContainer->transform().SetLocalScale({1, 1, 1});
    effect_thunder_aura->transform().SetLocalScale({1, 1, 1});
    effect_thunder_aura->transform().SetLocalPosition(THUNDER_AURA_INIT_POS);
    effect_thunder_attack->transform().SetLocalPosition(THUNDER_ATTACK_INIT_POS);
    effect_thunder_pad->transform().SetLocalPosition(THUNDER_PAD_INIT_POS);
    for (const Ref<GameObject>& effect : {thunderContainer, effect_thunder_aura, effect_thunder_attack,
                                          effect_thunder_pad, effect_thunder_hit, effect_jet})
        effect->SetActive(false);
}

// Ends the shaking that began with the hit. The routines are stopped before the places are set, so
// that they can't move the villain or his balloon again afterwards.
void ZuzuCureController::SetStopCoroutine() {
    bossVibration.Stop();
    fukidashiVibration.Stop();
    boss->transform().SetLocalPosition(BOSS_INIT_POS);
    boss->transform().SetLocalAngles({});
    m_bossBalloon->transform().SetLocalPosition(FUKIDASHI_BOSS_POS);
    m_bossBalloon->transform().SetLocalAngles({});
}

Routine ZuzuCureController::BossSays(std::string text, float standing, Vec3 offset) {
    co_await m_bossBalloon->ShowFukidashi(Type::NORMAL, std::move(text), standing, 0.25f, offset);
}

// The routine that brings the cat is stopped first, so that it can't go on while the cat is
// leaving. If the cat isn't on the stage, this returns without any delay.
Routine ZuzuCureController::HideCat() {
    showCat.Stop();
    if (!cat->ActiveSelf()) co_return;
    MyTween::Add(cat.get(), 0.4f)->Move(PlaceOf(*cat) + Vec3(0, 600), &MyTween::EaseSineInOut);
    co_await Seconds(0.4f);
    StopSeControll(SeType::MINUT_CAT_2);
    cat->SetActive(false);
}

// Call it after the new state has been asked for: it waits for the animation that plays two frames
// later. Without an animator only those two frames pass.
Routine ZuzuCureController::WaitForHeroine() {
    co_await NextFrame();  // a state that was just asked for begins after the routines
    co_await NextFrame();
    auto* animator = zuzucure_body->GetComponent<Animator>();
    if (animator) co_await WaitFinishAnimator(animator);
}

void ZuzuCureController::Explode(Vec3 pos, float scale) {
    effect_explosion->transform().SetLocalPosition(pos);
    effect_explosion->transform().SetLocalScale(Scale(scale));
    effect_explosion->SetActive(true);
    PlayClimax(SeType::ACHIRA_BOMB_3, SeType::CLIMAX_BLAST);
}

// From the last voltage to the thunder.
Routine ZuzuCureController::CommonAnimation() {
    // The first test matters: the cat's voltage is 0 until it has come, and any voltage would pass
    // the second one. If the cat came at 4000 and she reached 5000, the gauge is revealed, the
    // villain gulps and the scene takes a second longer.
    const bool hasCatDisturbed = tmpShowCatVolt > 0 && prevVolt >= tmpShowCatVolt;
    if (progress > 0.0f) {
        for (const Ref<GameObject>& effect :
             {thunderContainer, effect_thunder_attack, effect_thunder_pad, effect_jet})
            effect->SetActive(true);
        SetVolumeSeControll(SeType::ZUZUCURE_SPARK, SPARK_VOLUME);  // until she throws it
    }
    MyTween::Add(timerObj.get(), 0.3f)->Move(PlaceOf(*timerObj) + Vec3(750, 0), &MyTween::EaseSineOut);
    // Runs beside this routine and hides the timer just as its slide of 0.3 seconds ends.
    ExecDelay(0.3f, Bind(this, [this] { timerObj->SetActive(false); }));
    zuzucure_sweat->SetActive(false);
    timeLabal->SetParam(CommonLabel::ParamType::TEXT, "8:53");
    // Not awaited, so the voltage is revealed while the cat is still on its way out.
    if (hasCatDisturbed) StartRoutine(m_gauge->Reveal(CalVoltFromProg(progress)));
    co_await HideCat();
    co_await Seconds(1.0f);
    if (hasCatDisturbed) {
        AskFigure(*boss, "gulp");
        co_await Seconds(1.0f);
    }
    m_gauge->Hide();
    co_await Seconds(0.4f);
    m_gauge->gameObject().SetActive(false);
    m_gauge->SetCharged(false);
    StartRoutine(m_heroineBalloon->ShowFukidashi(Type::TOGE, "くらえ！\nビビっとサンダー！", 1.0f));
    fukidashiVibration = StartRoutine(ObjVibration(m_heroineBalloon->transform(), 1.5f, 0.35f, 0.6f));
    ChangeZuzucureState(ZuzucureState::ATTACK_LOOP);
    zuzucure_arms->SetActive(false);

    // Three ways from here. After too much charge nothing is thrown, and OverAnimation goes on
    // with the explosion. At zero volts she freezes in her pose and her balloon goes away without
    // a strike. Otherwise she throws the thunder, and the camera glides to the villain and back.
    if (m_eval == Evaluation::OVER) {
        co_await Seconds(1.6f);
        LeaveMusicFor(SeType::ZUZUCURE_WIND, 0.1f);
    } else if (IsVoltZero()) {
        SetFigureSpeed(*zuzucure_body, 0.0f);
        co_await Seconds(1.85f);
        m_heroineBalloon->HideFukidashi();
        co_await Seconds(1.0f);
        LeaveMusicFor(SeType::ZUZUCURE_WIND, 0.1f);
    } else {
        Sound(SeType::ZUZUCURE_FIRING, 1.0f, 0.28f);
        co_await Seconds(0.2f);
        ChangeZuzucureState(ZuzucureState::ATTACK);
        // 23 frames at 60 per second, about 0.38 seconds into her attack; the spark she held falls
        // silent as the thunder leaves.
        co_await Seconds(23.0f / 60.0f);
        StopSeControll(SeType::ZUZUCURE_SPARK);
        co_await ThunderAttackAnim();
        co_await Seconds(0.5f);
        co_await GlideCamera(mainCamera, BOSS_INIT_POS + Vec3(-95, 65), 0.6f, 0.15f);
        co_await Seconds(0.75f);
        co_await GlideCamera(mainCamera, {}, 1.0f, 0.2f);
    }
    m_landscape->ChangeSky(false, false);
    // He now waits out of sight at the upper place, ready for the comments of the ending that
    // called this.
    m_caster->Reset(Caster::Place::HIGH);
    StopSeControll(SeType::ZUZUCURE_SPARK);
}

// Up into the sky, and down on the villain.
Routine ZuzuCureController::ThunderAttackAnim() {
    // Shared by the rise and the aura, so that the aura has narrowed to nothing just when the
    // thunder is at the top.
    constexpr float RISE_TIME = 0.55f;
    MyTween::Add(thunderContainer.get(), RISE_TIME)->Move({0, 1800}, &MyTween::EaseSineInOut);
    effect_thunder_aura->SetActive(true);
    MyTween::Add(effect_thunder_aura.get(), RISE_TIME)->Scale({0, 1, 1}, &MyTween::EaseSineInOut);
    co_await Seconds(RISE_TIME);
    AskFigure(*boss, "gulp");
    Sound(SeType::ZUZUCURE_HIT, 1.0f, 0.1f);
    co_await Seconds(0.7f);
    m_heroineBalloon->HideFukidashi();
    effect_jet->SetActive(false);
    LeaveMusicFor(SeType::ZUZUCURE_WIND, 1.5f);
    effect_thunder_aura->SetActive(false);
    thunderContainer->transform().SetLocalScale(Scale(0.7f));
    // Only x changes while the thunder is up at 1800; the way down starts there and ends at 500.
    thunderContainer->transform().SetLocalPosition({300, PlaceOf(*thunderContainer).y});
    // The shift is added to where the bolts are: the attack goes from (-50, 110) to (-90, -370).
    // It would add up from one strike to the next if HideThunder didn't put them back in between.
    for (const Ref<GameObject>& bolt : {effect_thunder_attack, effect_thunder_pad})  // onto the villain
        bolt->transform().SetLocalPosition(PlaceOf(*bolt) + Vec3(-40, -480));
    MyTween::Add(thunderContainer.get(), 0.3f)->Move({300, 500}, &MyTween::EaseSineInOut);
    // The fall takes 0.3 seconds, so the thunder rests for 0.12 before the villain feels it.
    co_await Seconds(0.42f);
    FrightenBoss(0.0f);
    ChangeBossState(BossState::BIRIBIRI);
    PlaySeControll(SeType::ZUZUCURE_SPARK, SPARK_VOLUME);
    // The handle is kept, as is the one for his balloon below, so that SetStopCoroutine can end
    // the shaking when the ending goes on.
    bossVibration = StartRoutine(ObjVibration(boss->transform(), 0.3f, 10.0f));
    SmokeSandGenerate();
    StartRoutine(m_bossBalloon->ShowFukidashi(Type::TOGE, "ぐぁぁぁぁ！", 1.0f));
    fukidashiVibration = StartRoutine(ObjVibration(m_bossBalloon->transform(), 0.4f, 10.0f));
    StartRoutine(CameraVibration(0.5f, 1.2f));
    Vibration();
    effect_thunder_hit->SetActive(true);
    effect_thunder_attack->SetActive(false);
    effect_thunder_pad->SetActive(false);
}

// ---------------------------------------------------------------------------------------------------------
// Telops

Routine ZuzuCureController::EndTelop() {
    GameObject& telop = telop_end->gameObject();
    // Read before the telop is moved, because it is where the flight has to end. With a width of
    // 200 it starts 800 to the right at eight times its size, and it is back in place after 0.08
    // seconds. TelopContinueAnim also lines up its pieces by this place.
    const Vec3 place = PlaceOf(telop);
    telop.SetActive(true);
    telop.transform().SetLocalPosition(place + Vec3(4.0f * static_cast<float>(telop_end->width()), 0));
    telop.transform().SetLocalScale(Scale(8.0f));
    MyTween::Add(&telop, 0.08f)
        ->Move(place, &MyTween::EaseCubicIn)
        ->Scale({1, 1, 1}, &MyTween::EaseCubicIn)
        ->FadeUIWidget(0.1f, 1.0f, &MyTween::EaseCubicIn);
    co_await Seconds(0.08f);
    Sound(SeType::MINUT_VS_2, 0.9f);  // the explosion before it is louder
    co_await ObjVibration(telop_end->transform(), 0.2f, 0.18f);
    co_await Seconds(0.52f);
}

// "To be continued", or, after the worst, a question mark, too. It ends at the right edge either way.
Routine ZuzuCureController::TelopContinueAnim(bool isShowQuestion) {
    // The pieces are laid from right to left, each one its width further left. Say all are 100
    // wide and the end is at 300: with the question mark they stand at 0, 100, 200 and 300.
    // Without it the start moves to 400, where the hidden mark goes, and the other three stand at
    // 100, 200 and 300.
    const float shift = isShowQuestion ? 0.0f : static_cast<float>(telop_continue[3]->width());
    Vec3 pos = PlaceOf(telop_end->gameObject()) + Vec3(shift, 0);
    // Counts from 3 down to 0; the test comes before the decrement, so the unsigned index is never
    // used after it wraps.
    for (size_t i = std::size(telop_continue); i-- > 0;) {
        telop_continue[i]->transform().SetLocalPosition(pos);
        pos.x -= static_cast<float>(telop_continue[i]->width());
        telop_continue[i]->gameObject().SetActive(isShowQuestion || i < 3);
    }
    Sound(SeType::ZUZUCURE_TYPING);
    co_await Seconds(isShowQuestion ? 1.05f : 0.8f);
}

// ---------------------------------------------------------------------------------------------------------
// CRAZY: evil is blown away

Routine ZuzuCureController::CoolAnimation() {
    co_await CommonAnimation();
    co_await Seconds(0.6f);
    // The shaking has to end before his balloon flies off below, or both would move it at once.
    SetStopCoroutine();
    Explode(EFFECT_EXP_BOSS_POS, EFFECT_EXP_BOSS_SCALE);
    // A time of 0 makes the smoke go on until the handle is stopped, about 0.8 seconds later. It
    // covers the moment when the villain is taken off the stage.
    smokeGenerate = StartRoutine(SmokeBlackGenerate(BOSS_IS_GONE, 0.0f));
    co_await Seconds(0.2f);
    MyTween::Add(&m_bossBalloon->gameObject(), 0.32f)
        ->Move(FUKIDASHI_BOSS_POS + Vec3(-650, 650), &MyTween::EaseQuadInOut)
        ->Rotate({0, 0, 270}, &MyTween::EaseQuadInOut);
    m_landscape->bossShadow->Fade(0.0f, 0.1f);
    co_await Seconds(0.25f);
    boss->SetActive(false);
    m_flock->Ask("cheer");
    HideThunder();
    co_await Seconds(0.35f);
    smokeGenerate.Stop();
    co_await Seconds(0.6f);
    ChangeZuzucureState(ZuzucureState::COOL);
    Sound(SeType::ZUZUCURE_SHUZA);
    // 131 frames at 60 per second, about 2.18 seconds into her pose. Then the player's face and
    // the wig appear, and WaitForHeroine waits for the rest of the animation.
    co_await Seconds(131.0f / 60.0f);
    ShowPlayer(true, true);
    effect_heart->SetActive(true);
    effect_kirari->SetActive(true);
    Sound(SeType::GIRI2_KIRAN);
    co_await WaitForHeroine();
    co_await Seconds(0.85f);
    co_await m_caster->ShowZadedComment("悪の総統ワルイーノは滅んだ\nありがとう！\nズズキュア！！", 1.55f,
                                        0.9f);
    co_await m_caster->HideZadedComment();
    co_await Seconds(0.25f);
    co_await EndTelop();
}

// He smokes, and stands.
Routine ZuzuCureController::BossEndures(float smokeTime) {
    // The smoke runs beside the scene and ends by itself, because both callers give a time above
    // 0. The shaking is stopped and the thunder hidden before he changes his state, so he stands
    // still at his own place. The whole takes two seconds before he can speak.
    smokeGenerate = StartRoutine(SmokeBlackGenerate(BOSS_SMOKES, smokeTime));
    SetStopCoroutine();
    HideThunder();
    m_bossBalloon->HideFukidashi();
    ChangeBossState(BossState::GOOD);
    co_await Seconds(1.3f);
    AskFigure(*zuzucure_body, "stare");
    co_await Seconds(0.7f);
}

// ---------------------------------------------------------------------------------------------------------
// NICE: he has had enough for today

Routine ZuzuCureController::GoodAnimation() {
    co_await CommonAnimation();
    co_await Seconds(0.4f);
    co_await BossEndures(1.0f);
    co_await BossSays("ビビっときた", 1.0f, {-8, 0});
    co_await BossSays("……今日は\nこれくらいに\nしといてやる", 1.3f, {-8, 0});
    ChangeBossState(BossState::GOOD_EXIT);
    // 44 frames at 60 per second, about 0.73 seconds into his exit. The shadow and the sound are
    // both timed to it, and both run beside the waits below, which last 1.15 seconds together and
    // so reach past it.
    constexpr float GONE = 44.0f / 60.0f;
    ExecDelay(GONE, Bind(this, [this] { m_landscape->bossShadow->Fade(0.0f, 0.2f); }));
    Sound(SeType::TV_ON, 1.0f, GONE);
    co_await Seconds(0.3f);
    m_bossBalloon->HideFukidashi(0.2f, &MyTween::EaseSineOut);
    co_await Seconds(0.85f);
    co_await m_caster->ShowZadedComment("今の力では\nワルイーノを倒せない！\nズズキュアの戦いは続く！", 1.65f,
                                        0.9f);
    co_await m_caster->HideZadedComment();
    co_await Seconds(0.2f);
    co_await TelopContinueAnim(false);
}

// ---------------------------------------------------------------------------------------------------------
// CHICKEN: nothing, or a cure

Routine ZuzuCureController::ZuzubellAnimation() {
    co_await CommonAnimation();
    // The same test as in CommonAnimation, so the cure follows just when the thunder has struck,
    // and the puzzled villain when nothing was thrown.
    if (IsVoltZero()) {
        co_await ZuzubellAnim1();
    } else {
        co_await ZuzubellAnim2();
    }
    co_await Seconds(0.2f);
    co_await TelopContinueAnim(false);
}

Routine ZuzuCureController::ZuzubellAnim1() {
    HideThunder();
    co_await BossSays("あれ？", 1.25f);
    m_bossBalloon->HideFukidashi(0.2f, &MyTween::EaseSineOut);
    co_await Seconds(0.4f);
    // She has stood at speed 0 since CommonAnimation; this asks for the new state at the default
    // speed of 1, and WaitForHeroine then follows it to its end.
    ChangeZuzucureState(ZuzucureState::ZUZUBELL);
    Sound(SeType::KDON_SE06, 1.3f);
    co_await WaitForHeroine();
    co_await Seconds(0.2f);
    co_await m_caster->ShowZadedComment(
        "どうしたズズキュア！\n下敷きをこすらなければ\nタダの派手な格好の女の子だぞ！", 1.3f, 0.95f);
    co_await m_caster->HideZadedComment();
}

Routine ZuzuCureController::ZuzubellAnim2() {
    co_await Seconds(0.2f);
    co_await BossEndures(0.8f);
    // Back from the smoking pose before he wonders about his shoulder. Here the explanation comes
    // before her reaction, the other way round than at zero volts.
    ChangeBossState(BossState::WAIT);
    m_flock->Ask("cheer");
    co_await BossSays("あれ？\n肩こりが治ったぞ", 1.3f, {-4, 0});
    m_bossBalloon->HideFukidashi(0.2f, &MyTween::EaseSineOut);
    co_await Seconds(0.3f);
    co_await m_caster->ShowZadedComment("説明しよう！\n微弱な電気は血行を良くして\n肩こりを改善するのだ！",
                                        1.75f, 0.9f);
    co_await m_caster->HideZadedComment();
    co_await Seconds(0.2f);
    ChangeZuzucureState(ZuzucureState::ZUZUBELL);
    Sound(SeType::KDON_SE06, 1.3f);
    co_await WaitForHeroine();
}

// ---------------------------------------------------------------------------------------------------------
// OVER: a new hairstyle

Routine ZuzuCureController::OverAnimation() {
    co_await CommonAnimation();
    Explode(EFFECT_EXP_ZUZUCURE_POS, EFFECT_EXP_ZUZUCURE_SCALE);
    StartRoutine(CameraVibration(0.5f, 1.2f));
    Vibration();
    FrightenBoss(0.0f);
    m_flock->Ask("singed");
    co_await Seconds(0.5f);
    // The flight lasts longer than the wait of 0.22 seconds, so the balloon is still on its way
    // when the smoke and the new hair appear.
    MyTween::Add(&m_heroineBalloon->gameObject(), 0.35f)
        ->Move(FUKIDASHI_ZUZUCURE_POS + Vec3(900, 400), &MyTween::EaseQuadInOut)
        ->Rotate({0, 0, -270}, &MyTween::EaseQuadInOut);
    co_await Seconds(0.22f);
    // No strike has used up the thunder in this ending, so it is still with her until here.
    HideThunder();
    smokeGenerate = StartRoutine(SmokeBlackGenerate(HEROINE_SMOKES, 0.0f));
    Sound(SeType::PPAP_SMOKE);
    // Held at 0.625 of the animation while the commentator speaks. The speed goes back to 1 after
    // his last words, and WaitForHeroine then waits for the remaining part.
    FreezeHeroine("over", 80.0f / 128.0f);
    GrowAfro();
    co_await Seconds(2.38f);
    co_await m_caster->ShowZadedComment("新しいヘアスタイルを\n手に入れたズズキュア", 0.55f, 0.82f, {-8, 0});
    BeginFever(true);
    co_await m_caster->ShowZadedComment("次回、ズズキュアサタデー\nナイトフィーバーに\nご期待ください", 1.2f,
                                        0.82f, {-8, 0});
    co_await m_caster->HideZadedComment();
    smokeGenerate.Stop();
    SetFigureSpeed(*zuzucure_body, 1.0f);
    Sound(SeType::ZUZUCURE_COUGH);
    // One stretch up to 1.045 and back, together with the cough.
    MyTween::Add(zuzucure_body.get(), 0.125f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale({1, 1.045f, 1}, &MyTween::EaseSineInOut);
    co_await WaitForHeroine();
    AskFigure(*zuzucure_body, "fever");
    co_await Seconds(0.1f);
    co_await TelopContinueAnim(true);
}

// It pops out of the smoke, round the player's own face.
void ZuzuCureController::GrowAfro() {
    // Without the wig, since the afro takes its place. If the figure has no afro, the face and the
    // sound are all there is. The easing grows the hair from 0.3 to a little beyond full size
    // before it settles at 1.
    ShowPlayer(true);
    Sound(SeType::DIVING_PARACHUTE);
    GameObject* afro = zuzucure_body->FindBelow("afro");
    if (!afro) return;
    afro->transform().SetLocalScale(Scale(0.3f));
    MyTween::Add(afro, 0.4f)->Scale({1, 1, 1}, &MyTween::EaseBackOut);
}

// The next episode has begun already.
void ZuzuCureController::BeginFever(bool on) {
    m_discoLights->SetActive(on);
    m_mirrorBall->SetActive(on);
    // Turning it off only takes away the lights and the mirror ball; the sky, the flock, the
    // villain and the music have to be set back elsewhere.
    if (!on) return;
    m_landscape->ChangeSky(true, false);
    m_flock->Ask("fever");
    AskFigure(*boss, "fever");
    StopNoise();
    SoundManager::instance().PlayBgm(SoundManager::BgmType::KABEDON, 0.2f, 0.9f);
}

// ---------------------------------------------------------------------------------------------------------
// Smoke

void ZuzuCureController::Puff(Color color, Vec3 pos, Vec2 force, bool isInFront) {
    // Each layer has its own pattern and its own list of puffs. A puff copies its settings from
    // the pattern at this moment, so the caller has to set the pattern first.
    const size_t layer = isInFront ? 1 : 0;
    FlyMoonSmoke* puff = FlyMoonSmoke::Next(_smoke[layer], *m_puff[layer]);
    puff->SetParameter(m_puff[layer]->alphaRate, m_puff[layer]->scaleupRate, m_puff[layer]->startScale,
                       m_puff[layer]->rotationSpeed, m_puff[layer]->gravityScale);
    puff->SetColor(color);
    puff->SmokeGenerate(pos, force, m_puff[layer]->gameObject().Parent());
}

void ZuzuCureController::SmokeSandGenerate() {
    Random& dice = Chance();
    const Vec3 feet = BOSS_INIT_POS + Vec3(-25, -150);
    // Three pairs of puffs, in the middle and at both sides. With a spread of 100 they rise at 20,
    // -20, 120, 80, -80 and -120 from his feet. The dice are thrown once for all six, so the whole
    // cloud drifts the same way, with an upward force between 16.5 and 22.
    const float side = dice.Float(-1, 1), spread = 90.0f + 25.0f * dice.Float();
    const Vec2 force(side * (0.75f + 0.25f * dice.Float()), 22.0f * (0.75f + 0.25f * dice.Float()));
    m_puff[0]->SetParameter(0.015f, 0.008f, 0.5f, 1.0f, 0.0f);
    for (const float x : {20.0f, -20.0f, spread + 20, spread - 20, -spread + 20, -spread - 20})
        Puff(SMOKE_COLOR_SAND, feet + Vec3(x, 0), force, false);
}

// In bursts from each of the points, slower and slower.
Routine ZuzuCureController::SmokeBlackGenerate(Smoke smoke, float time) {
    const double start = Time::Game();
    // Without a time limit the slowing down still takes 1.5 seconds, and then the pace stays at
    // the last burst time. The heroine's smoke waits 0.2 seconds at first, 0.25 after 0.75
    // seconds, and 0.3 from 1.5 on.
    const float whole = time > 0.0f ? time : 1.5f;
    for (float part = 0.0f; part < 1.0f || time <= 0.0f;) {
        // Set anew for each burst, because the sand uses the pattern behind the heroine, too, with
        // other values.
        m_puff[smoke.isInFront ? 1 : 0]->SetParameter(smoke.fade, smoke.growth, smoke.scale, smoke.spin,
                                                      0.0001f);
        const Vec2 force(Chance().Float(-smoke.drift, smoke.drift), smoke.lift);
        for (const Vec3 point : smoke.points) {
            Puff(SMOKE_COLOR_BLACK, point, force, smoke.isInFront);
            co_await Seconds(smoke.puffTime);
        }
        // Measured on the game's clock from the start, so the pauses between the puffs count as
        // well. With a limit the loop ends after the burst that reaches 1 and its pause.
        part = std::min(1.0f, static_cast<float>(Time::Game() - start) / whole);
        co_await Seconds(smoke.burstTime + (smoke.laterBurstTime - smoke.burstTime) * part);
    }
}

// ---------------------------------------------------------------------------------------------------------
// The result, and coming back to it

Routine ZuzuCureController::ViewResult() {
    constexpr int32_t NOTHING_CHARGED = 6;  // of the game's own messages
    // Chosen before the shared routine runs, since that one does the rest of the result.
    if (IsVoltZero()) m_resultDialog->messageId = NOTHING_CHARGED;
    co_await CommonMinigTempleteY::ViewResult();
}

// In thousandths of the target. Full points are for the last volt alone, and any charge is worth one.
void ZuzuCureController::OverrideRecord(int32_t playerIndex, float progress_) {
    // Written as a negation so that a progress that is not a number is turned away, too: it fails
    // both comparisons.
    if (!(progress_ >= 0.0f && progress_ <= PROGRESS_MAX)) return;
    int32_t record = m_resultDialog->GetRecord(1.0f - progress_);
    // The grading may give full points before the record is full. A record of 999 then loses one
    // point, and 1000 keeps them all.
    if (record < RECORD_MAX && m_resultDialog->CalcPoint(progress_) == ProgressGrading::POINT_MAX)
        m_resultDialog->OverridePoint(ProgressGrading::POINT_MAX - 1, true);
    // A tiny charge can come out as a record of 0; it is raised to 1, while a progress of exactly
    // 0 stays at 0.
    if (record == 0 && progress_ > 0.0f) record = 1;
    m_resultDialog->OverrideRecord(record, false);
}

// The speed is 0 before the state is played, so the figure stays at the given part, where 0 is the
// start and 0.999 almost the end. It doesn't move again until its speed is set back, as
// OverAnimation does.
void ZuzuCureController::FreezeHeroine(std::string_view state, float part) {
    auto* animator = zuzucure_body->GetComponent<Animator>();
    if (!animator) return;
    animator->SetSpeed(0.0f);
    animator->Play(state, 0, part);
}

// She is put in her place at once instead of making her entrance. The rubbing motion is set only
// after the shared return has finished, and the same goes for coming back to the play below.
Routine ZuzuCureController::ReconnectingViewCutin() {
    PlaceHeroine(true);
    co_await ReturnToCutin(SoundManager::BgmType::V3);
    SetRubMotion();
}

Routine ZuzuCureController::ReconnectingPlayProduction() {
    PlaceHeroine(true);
    m_landscape->ChangeSky(true, true);
    co_await ReturnToPlay(SoundManager::BgmType::V3);
    SetRubMotion();
    co_await NextFrame();
}

Routine ZuzuCureController::ReconnectingViewResult() {
    PlaceHeroine(true);
    // The progress has to be restored first, because the grade is worked out from it; without play
    // data it counts as 0. From the grade the last picture of the ending is set up without playing
    // it.
    progress = ContainPlayData() ? ActivePlayerPlayData().m_progress : 0.0f;
    const Evaluation grade = CalcEvaluation(progress);
    const bool isGone = grade == Evaluation::COOL || grade == Evaluation::GOOD;
    boss->SetActive(!isGone);
    m_landscape->bossShadow->gameObject().SetActive(true);
    // The shadow's object stays active and is only made transparent, which is how the fade in the
    // endings leaves it.
    if (isGone) m_landscape->bossShadow->SetAlpha(0.0f);
    // In this ending she stays in her attack and the player's face isn't shown. The other grades
    // show the last moment of their own animation: the face appears after COOL and OVER, and the
    // wig only after COOL.
    if (grade == Evaluation::GOOD) {
        FreezeHeroine("attack_loop", 0.0f);
    } else {
        FreezeHeroine(grade == Evaluation::COOL       ? "cool"
                      : grade == Evaluation::ZUZUBELL ? "zuzubell"
                                                      : "over",
                      0.999f);
        ShowPlayer(grade == Evaluation::OVER || grade == Evaluation::COOL, grade == Evaluation::COOL);
    }
    co_await FadeOutForReconnecting();
    co_await NextFrame();
}

}  // namespace game::biribiricharge
