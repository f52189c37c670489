// The bullet arrives, at the pace of a snail. Either it passes and three judges hold up their cards, or it
// doesn't.
#include <cmath>

#include "engine/draw/Camera.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/BroadcastingAccidentViewer.h"
#include "game/minigame/games/Zovazudov/Arena.h"
#include "game/minigame/games/Zovazudov/Places.h"
#include "game/minigame/games/Zovazudov/Zovazudov.h"

namespace game::zovazudov {
namespace {

using enum ResultDialog::Type;

// Half widths along the flight, for finding where the bullet's tip meets him. The bullet's one is
// multiplied by its scale.
constexpr float BULLET_HALF = 42.0f, HEAD_HALF = 52.0f, BODY_HALF = 42.0f;
constexpr float JUDGE_INTERVAL = 0.35f;

struct Verdict {
    float baseScore, deffScore;
    SeType seZaded1, seZaded2;
};
// What is neither CRAZY nor NICE gets the lowest verdict. OVER has no cards: both ways to the
// judges are closed to it.
constexpr Verdict VerdictOf(ResultDialog::Type grade) {
    if (grade == CRAZY) return {10.0f, 0.0f, SeType::ZUJULI_OK_CAT, SeType::GIRI2_CRAZY_APPLAUSE_1};
    if (grade == NICE) return {9.0f, 2.5f, SeType::ZUJULI_OK, SeType::GIRI2_NORMAL_APPLAUSE};
    return {1.5f, 1.0f, SeType::CHANBA_BELL, SeType::NONE};
}

}  // namespace

void Zovazudov::SetRain(float dropScale, float fallSpeed) {
    for (const auto& rain : _rains) {
        rain->timeScaleRateForDropScale = dropScale;
        rain->timeScaleRateForFallSpeed = fallSpeed;
    }
}

// ---------------------------------------------------------------------------------------------------------
// It comes

Routine Zovazudov::Result() {
    // The grade is settled first, and what is seen is fitted to it. The loops here don't move the
    // bullet, they watch it; each has a longest time, so the round goes on even if the bullet
    // doesn't arrive.
    constexpr float APPROACH_LONGEST = 15.0f, PASS_LONGEST = 6.0f, BEFORE_HEAD = 80.0f, MARGIN = 60.0f;
    constexpr float BEFORE_FACE = 45.0f;
    const State next = GradeRun();
    const bool isHit = next == State::RESULT_OVER;
    const float bulletHalf = BULLET_HALF * BulletScale();
    const Vec3 head = m_player->HeadPlace();
    // For a hit the slow motion begins with the bullet's tip 45 before his face: at scale 1 that
    // is 45 + 52 + 42 = 139 before the middle of his head, at scale 2 it is 181. For a pass it is
    // 80 at each scale.
    const float slowFrom = head.x - (isHit ? BEFORE_FACE + HEAD_HALF + bulletHalf : BEFORE_HEAD);
    // The handle is kept, because the fade may still be waiting or running when the arm has to be
    // made solid again.
    _changeArmAlpha = StartRoutine(FadeArm());

    Transform& bullet = m_bullet->transform();
    // The left edge of the screen at the bullet's own depth, in the world's coordinates. It
    // depends on the shape of the screen, so it is worked out and not fixed. The bullet starts 60
    // beyond it and keeps its height.
    const float distance = mainCamera->WorldToScreen(bullet.Position()).z;
    const float edge = m_world->transform().ToLocal(mainCamera->ScreenToWorld({0, 0, distance})).x;
    bullet.SetLocalPosition({edge - MARGIN, bullet.LocalPosition().y});
    for (float time = 0.0f; bullet.LocalPosition().x <= slowFrom && time < APPROACH_LONGEST;
         time += Time::Delta())
        co_await NextFrame();
    co_await SlowDown(head.x);

    // What it strikes, if it does.
    const bool strikesHead = bullet.LocalPosition().y > m_player->PlaceOf(Fighter::Head).y;
    // The bullet stops when its tip touches: half its length before the near side of the head or
    // of the body. At scale 1 a blow to the head ends 52 + 42 = 94 before the head's middle. If it
    // passes, it is followed until it is level with the head.
    const float front = strikesHead ? head.x - HEAD_HALF : m_player->PlaceOf(Fighter::Body).x - BODY_HALF;
    const float end = isHit ? front - bulletHalf : head.x;
    if (!isHit) m_bullet->SetImage("bullet_amazed");
    for (float time = 0.0f; bullet.LocalPosition().x <= end && time < PASS_LONGEST; time += Time::Delta())
        co_await NextFrame();

    if (isHit) {
        _timeScale = 1.0f;
        _bulletMoveingScale = 5.0f;
        SetRain(1.0f, 1.0f);
        // Stopped before the alpha is set, or the fade would make the arm translucent again in the
        // next frame.
        _changeArmAlpha.Stop();
        m_player->SetArmAlpha(1.0f);
        // The burst sits at the bullet's tip and then hangs on the struck joint, keeping its place
        // in the world, so it goes along when he is thrown back. Result_Over() makes it visible.
        m_burst->transform().SetLocalPosition(bullet.LocalPosition() + Vec3(bulletHalf, 0));
        m_burst->gameObject().SetParent(&m_player->Joint(strikesHead ? Fighter::Head : Fighter::Body),
                                        Keep::WORLD);
        m_strikesHead = strikesHead;
    } else {
        // Not awaited: the time gathers speed while the next state has already begun.
        StartRoutine(SpeedUp());
        Sound(SeType::MATRIX_SE03);
        SoundManager::instance().SetPitchBgmControll(BGM_TYPE, 1.0f, 0.6f);
        StopSeControll(SeType::MATRIX_SE02, 0.5f);
    }
    ChangeState(next);
}

// The clock drops to a thousandth at once while the bullet's own factor goes up to 80; camera and
// rain follow over 0.4 seconds. Result() waits for it before it looks at the bullet again.
Routine Zovazudov::SlowDown(float headX) {
    _bulletMoveingScale = 80.0f;
    _timeScale = 0.001f;
    const Vec3 start = mainCamera->transform().LocalPosition();
    // Nearer to the head than to the feet: with his feet at 0 and his head at -100 the camera goes
    // to -62.
    const float end = Lerp(m_player->transform().LocalPosition().x, headX, 0.62f);
    const float view = mainCamera->FieldOfView(), endView = CalFieldOfView(VIEW_NEAR);
    const float fall = _rains[0]->timeScaleRateForFallSpeed;
    co_await Progress(
        0.4f, Bind(this, [=, this](float part) {
            const auto ease = &MyTween::EaseSineInOut;
            mainCamera->transform().SetLocalPosition({ease(start.x, end, part), start.y, start.z});
            mainCamera->SetPerspective(ease(view, endView, part));
            // The drops' length is read back and written unchanged, for SetRain() sets both
            // factors.
            SetRain(_rains[0]->timeScaleRateForDropScale, ease(fall, 0.5f, part));
        }));
}

// The present values are read at the call, so it starts smoothly from whatever SlowDown() left. It
// ends at 1 and 5, the values a hit sets at once.
Routine Zovazudov::SpeedUp() {
    const float time = _timeScale, speed = _bulletMoveingScale;
    const float drop = _rains[0]->timeScaleRateForDropScale, fall = _rains[0]->timeScaleRateForFallSpeed;
    return Progress(0.5f, Bind(this, [=, this](float part) {
                        const auto ease = &MyTween::EaseCubicIn;
                        _timeScale = ease(time, 1.0f, part);
                        _bulletMoveingScale = ease(speed, 5.0f, part);
                        SetRain(ease(drop, 1.0f, part), ease(fall, 1.0f, part));
                    }));
}

// The arm that hides the bullet becomes translucent.
Routine Zovazudov::FadeArm() {
    constexpr float TIME = 0.2f, ALPHA = 0.4f, BEFORE = 50.0f;
    const float arm = m_player->PlaceOf(Fighter::Arm_R).x, hand = m_player->HandPlace().x;
    const float angle = m_player->ArmAngle();
    // With the arm outside these angles nothing is faded and the routine ends at once.
    if (angle < -85.0f || angle > -10.0f) co_return;
    // Whichever of arm and hand the bullet reaches first counts, and the fade starts 50 before it.
    const float from = std::min(arm, hand) - BEFORE;
    while (m_bullet->transform().LocalPosition().x <= from) co_await NextFrame();
    co_await Progress(TIME,
                      Bind(this, [this](float part) { m_player->SetArmAlpha(Lerp(1.0f, ALPHA, part)); }));
}

// ---------------------------------------------------------------------------------------------------------
// It has passed

Routine Zovazudov::Result_Perfect() {
    constexpr float TIME = 0.85f;
    // Flutters for 3 seconds beside all that follows; the turn to the judges doesn't wait for it.
    if (_result_Grade == CRAZY) StartRoutine(LoseHeadband());
    co_await Seconds(1.0f);
    m_isBending = false;
    for (const auto& drop : m_sweat) drop->gameObject().SetActive(false);
    // The fade may not be over, so it is stopped before the arm gets its full alpha.
    _changeArmAlpha.Stop();
    m_player->SetArmAlpha(1.0f);
    m_player->Look(0.0f);
    m_player->SetShorn(_result_Grade == CRAZY);
    Sound(SeType::MINUT_VS_1B);
    Sound(SeType::MATRIX_SE04, 2.5f);
    SoundManager::instance().StopBGMControll(BGM_TYPE, 2.5f);
    const Vec3 camera = mainCamera->transform().LocalPosition();
    StartRoutine(ChangeCameraFOV(TIME, VIEW_NEAR,
                                 Vec3(m_player->transform().LocalPosition().x - 5.0f, camera.y + 5.0f),
                                 &MyTween::EaseSineInOut));
    // The share of time isn't used: ChangePose() is called in each frame for as long as the camera
    // takes.
    co_await Progress(TIME, Bind(this, [this](float) { m_player->ChangePose(Fighter::FINISH); }));
    co_await Seconds(0.1f);
    co_await ChangeCameraFOV(1.0f, VIEW_JUDGES, JUDGES_POS, &MyTween::EaseQuadInOut);
    CreateSeControll(SeType::MINUT_ROLL);
    PlaySeControll(SeType::MINUT_ROLL);
    co_await Seconds(0.6f);

    const Verdict verdict = VerdictOf(_result_Grade);
    // Before the judges start, since the first reads his score a quarter of a second later.
    WriteCards();
    Sound(SeType::MATRIX_SE05);
    // Each judge needs 0.5 seconds but the next begins after 0.35, so they overlap. The cards go
    // up at 0.25, 0.6 and 0.95, and the drum is delayed by the same quarter.
    for (const auto& judge : m_arena->judges) {
        judge->StartRoutine(judge->Judge());
        Sound(SeType::PENGUIN_DRUM, 0.8f, 0.25f);  // when his card is up
        co_await Seconds(JUDGE_INTERVAL);
    }
    // Switched off for the other grades. For CRAZY it comes 0.75 seconds before ShowCrazy(), which
    // switches it on once more.
    m_particles->SetActive(_result_Grade == CRAZY);
    co_await Seconds(0.4f);
    StopSeControll(SeType::MINUT_ROLL, 0.1f);
    Sound(verdict.seZaded1);
    Sound(verdict.seZaded2);
    m_arena->Signal(_result_Grade == CHICKEN ? 1 : 0);
    if (_result_Grade == CRAZY) {
        // The referee's flag is done 0.4 seconds after Signal(), and the moon lands at 0.35 + 0.4
        // = 0.75, so the two don't fight over his scale.
        co_await Seconds(0.35f);
        ShowCrazy();
        StartRoutine(m_arena->DropMoon());
    }
    // Longer than the 0.9 seconds of DropMoon(), so the moon has come to rest before the
    // information appears.
    co_await Seconds(1.5f);
    ChangeState(State::RESULT_INFORMATION);
}

// So near was it. The end flutters through the picture until he has noticed nothing.
Routine Zovazudov::LoseHeadband() {
    constexpr float TIME = 3.0f, RISE = 1.2f;
    // Taken once at the start: the band flies from where his head was and doesn't follow him as he
    // rises.
    const Vec3 head = m_player->HeadPlace();
    m_headband->gameObject().SetActive(true);
    co_await Progress(
        TIME, Bind(this, [this, head](float part) {
            const float time = part * TIME;
            // It climbs for 1.2 seconds, more and more slowly, to 330 above the head and drifts
            // 290 to the left, then sinks by 110 a second. After 3 seconds it has lost 198 and is
            // 132 above where it began. The sines sway it about this path.
            const float rise = std::sin(std::min(time / RISE, 1.0f) * 1.5707964f);
            const float down = 110.0f * std::max(time - RISE, 0.0f);
            m_headband->transform().SetLocalPosition(
                head + Vec3(50.0f - 290.0f * rise + 60.0f * std::sin(time * 4.0f), 330.0f * rise - down));
            m_headband->transform().SetLocalAngles({0, 0, 50.0f * std::sin(time * 5.0f)});
        }));
    m_headband->gameObject().SetActive(false);
}

void Zovazudov::WriteCards() {
    const Verdict verdict = VerdictOf(_result_Grade);
    for (const auto& judge : m_arena->judges)
        judge->score = verdict.baseScore - Chance().Float() * verdict.deffScore;
}

void Zovazudov::ShowCrazy() {
    m_particles->SetActive(true);
    // No new drops; those in the air still fall out of the picture.
    for (const auto& rain : _rains) rain->active = false;
    m_arena->Cheer();
}

// ---------------------------------------------------------------------------------------------------------
// It hasn't

Routine Zovazudov::Result_Over() {
    m_isBending = false;
    for (const auto& drop : m_sweat) drop->gameObject().SetActive(false);
    DeviceVibration();
    StartRoutine(MiniGameToolbox::ObjVibration(&mainCamera->gameObject(), 0.2f, 1.0f, 1.0f, false));
    // In the same 0.2 seconds the roof vanishes behind the coloured screen and his own brightness
    // goes to 0, so he stands out against it.
    StartRoutine(Progress(0.2f, Bind(this, [this](float part) {
                              m_arena->Darken(part);
                              m_player->ChangeBrightness(1.0f - part);
                          })));
    StopSeControll(SeType::MATRIX_SE02, 0.1f);
    SoundManager::instance().StopBGMControll(BGM_TYPE, 0.1f);
    PlayClimax(SeType::MATRIX_SE06, SeType::CLIMAX_SLAM);
    m_burst->gameObject().SetActive(true);
    // Result() has noted where it struck, and the burst already hangs on that joint.
    const Fighter::Pose& pose = m_strikesHead ? Fighter::HIT_UPPER : Fighter::HIT_LOWER;
    co_await Progress(0.5f, Bind(this, [this, &pose](float) { m_player->ChangePose(pose); }));
    co_await Seconds(0.4f);
    // Switched on before the jingle and the telop; both telop routines are awaited, so the
    // information doesn't come up over them.
    m_faildAccident->gameObject().SetActive(true);
    SoundManager::instance().PlayJingle(SoundManager::JingleType::GIRI2_FAILD);
    co_await m_faildAccident->ShowTelop();
    co_await m_faildAccident->HideTelop();
    co_await Seconds(0.2f);
    ChangeState(State::RESULT_INFORMATION);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine Zovazudov::ReconnectingViewResult() {
    // First of all, for everything below asks for the grade.
    GetResult(PlayedValue());
    if (_result_Grade == OVER) {
        // On before the screen is uncovered, so the scene isn't seen without it.
        m_faildAccident->gameObject().SetActive(true);
        co_await FadeOutForReconnecting();
        SoundManager::instance().PlayJingle(SoundManager::JingleType::GIRI2_FAILD);
        co_await m_faildAccident->ShowTelop();
        co_await m_faildAccident->HideTelop();
        co_await Seconds(0.2f);
        co_return;
    }
    // There was no leap this time, but this puts both where it would have ended.
    Land();
    // Set at once where the camera's move to the judges ends, with the depth it has from
    // CAMERA_POS.
    mainCamera->transform().SetLocalPosition({JUDGES_POS.x, JUDGES_POS.y, CAMERA_POS.z});
    mainCamera->SetPerspective(CalFieldOfView(VIEW_JUDGES));
    if (_result_Grade == CRAZY) ShowCrazy();
    m_arena->Signal(_result_Grade == CHICKEN ? 1 : 0);
    WriteCards();
    // All three together, without the interval or the drum. The wait is as long as Judge(), so the
    // cards are up when the picture is shown.
    for (const auto& judge : m_arena->judges) judge->StartRoutine(judge->Judge());
    co_await Seconds(0.5f);
    co_await FadeOutForReconnecting();
}

}  // namespace game::zovazudov
