// What a tilt leads to: tourists who pose as if they held the tower, some who kick it, a beam of light that
// changes its mind, or the collapse.
#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/CommonAnimationEventY.h"
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"
#include "game/minigame/games/NanameTower/AngleNavigator.h"
#include "game/minigame/games/NanameTower/Crowd.h"
#include "game/minigame/games/NanameTower/Hostess.h"
#include "game/minigame/games/NanameTower/NanameTower.h"
#include "game/minigame/games/NanameTower/Scenery.h"
#include "game/minigame/games/NanameTower/Tower.h"

namespace game::nanametower {
namespace {

using ListState = Crowd::ChibiListState;
using ZadedState = Hostess::ZadedState;

// The camera's place in the CRAZY ending is mixed between these two by the tower's angle; see
// MoveToCrazyCamera().
constexpr Vec3 CRAZY_CAMERA_POS_MIN{105, -240}, CRAZY_CAMERA_POS_MAX{288, -240};
constexpr float CRAZY_ANGLE_MIN = 25.5f, CRAZY_ANGLE_MAX = 50.0f, ZOOM_CAMERA_SIZE = 1.2f;
constexpr Vec3 FALL_CAMERA_POS{340, -60};
constexpr float FALL_CAMERA_SIZE = 1.6f;
constexpr float GOOD_ANGLE_MIN = 22.0f;
// The full shift of the kickers, which KickOffset() scales by the tower's angle.
constexpr Vec3 CHIBI_KICK_OFFSET{-95, 0};
constexpr float KICK_TIME1 = 13.0f / 60.0f, KICK_TOTAL_TIME = 46.0f / 60.0f;
constexpr Color RED_FILL_COLOR = Color::Rgb(0xF81818);

// `text` is a view, so it must point at words that outlive the verdict. Here they are literals;
// SayVerdict() copies them into a string for the hostess.
struct Verdict {
    std::string_view text;
    float waitTime;
    ZadedState gesture;
};
Verdict VerdictOf(CommonMinigTempleteY::Evaluation eval) {
    using Evaluation = CommonMinigTempleteY::Evaluation;
    if (eval == Evaluation::COOL)
        return {"[000000]素晴らしい！\n下界の者も\n喜んでおるぞ！[-]", 1.9f, ZadedState::COOL};
    if (eval == Evaluation::GOOD)
        return {"[000000]まぁ、それなりの\nシャトーには\nなっとるな[-]", 1.9f, ZadedState::TALK1};
    if (eval == Evaluation::ZUZUBELL) return {"[000000]ビビりすぎ\nじゃろう…[-]", 1.4f, ZadedState::TALK1};
    // Whatever is none of the three grades above ends here, OVER among them.
    return {"[000000]このバカチンが！\n貴様は\n地獄行きじゃ！！[-]", 1.8f, ZadedState::OVER};
}

}  // namespace

// How far the tower leans, and how far it should.
Routine NanameTowerController::CommonAnimation() {
    // Older sounds stop first; the other way round, ACTION would be cut off as well.
    SoundManager::instance().StopSe();
    Sound(SeType::ACTION);
    m_crowd->HideGayaEffect();
    // Tremble() has no end of its own, so the handle is kept and stopped once both answers have
    // been shown.
    RoutineHandle tremble = StartRoutine(Tremble());
    co_await Seconds(0.3f);
    co_await m_navigator->Answer(currentTowerAngle, false, progress > PROGRESS_MAX);
    co_await Seconds(0.1f);
    co_await m_navigator->Answer(static_cast<float>(CurrentTarget().Tilt()), true);
    tremble.Stop();
    // The last frame of the trembling may have left the shaft up to half a degree off. This puts
    // it back on the exact angle from which the endings go on.
    m_tower->Lean(currentTowerAngle);
}

// While one reads that, it creaks, faster and faster.
Routine NanameTowerController::Tremble() {
    // It runs until its caller stops it. `creak` is the time at which the next sound is due; the
    // first comes at once.
    for (float time = 0.0f, creak = 0.0f;; time += Time::Delta()) {
        // The swing grows from 0.15 degrees to 0.5, reached after 3.5 seconds, at about seven
        // swings a second. It goes to the tower alone, so that currentTowerAngle keeps the true
        // value.
        m_tower->Lean(currentTowerAngle + std::min(0.15f + 0.1f * time, 0.5f) * SinDegrees(time * 2600.0f));
        if (time >= creak) {
            Sound(SeType::ZUJULI_PULL, 0.8f);
            // The gap shrinks from 0.8 seconds to 0.2: a creak at 2 seconds is followed by the
            // next after 0.8 - 0.34 = 0.46 seconds.
            creak += std::max(0.8f - 0.17f * time, 0.2f);
        }
        co_await NextFrame();
    }
}

// m_eval must hold the grade by now. The balloon is still open when ShowFukidashiZaded() returns;
// HideZaded() closes it and sends her off.
Routine NanameTowerController::SayVerdict() {
    const Verdict verdict = VerdictOf(m_eval);
    co_await m_hostess->ShowZaded();
    co_await m_hostess->ShowFukidashiZaded(std::string(verdict.text), verdict.waitTime, verdict.gesture);
    co_await m_hostess->HideZaded();
    co_await Seconds(0.15f);
}

// ---------------------------------------------------------------------------------------------------------
// CRAZY: everybody holds the tower up

Routine NanameTowerController::MoveToCrazyCamera(float time, float delay) {
    co_await Seconds(delay);
    // The further the tower leans, the further right the camera goes: 25.5 degrees give 0, 50 give
    // 1, and 37.75 give 0.5, which is x = 196.5.
    const float part = (currentTowerAngle - CRAZY_ANGLE_MIN) / (CRAZY_ANGLE_MAX - CRAZY_ANGLE_MIN);
    co_await MoveCamera(Lerp(CRAZY_CAMERA_POS_MIN, CRAZY_CAMERA_POS_MAX, part), ZOOM_CAMERA_SIZE, time);
}

// The place is tweened on its own while the size is driven here; both take `time` and the same
// easing, so waiting for the size covers the move too.
Routine NanameTowerController::MoveCamera(Vec3 pos, float size, float time) {
    MyTween::Add(&mainCamera->gameObject(), time)->Move(pos, &MyTween::EaseSineInOut);
    // Read once before the start, since the size changes with each step and must not serve as its
    // own starting point.
    const float start = mainCamera->Size();
    co_await Progress(time, Bind(this, [this, start, size](float gone) {
                          mainCamera->SetOrthographic(MyTween::EaseSineInOut(start, size, gone));
                      }));
}

Routine NanameTowerController::TakePhotos() {
    constexpr Vec3 CAMERAS[] = {{-155, -530}, {160, -854}, {40, -500}, {-366, -568}};
    for (Vec3 camera : CAMERAS) {
        m_flash->transform().SetLocalPosition(camera);
        m_flash->Fade(1.0f, 0.0f, 0.35f);
        Sound(SeType::GIRISIEN_SE04);
        co_await Seconds(0.8f);
    }
}

Routine NanameTowerController::CoolAnimation() {
    co_await CommonAnimation();
    Sound(SeType::KDON_SE02);
    m_scenery->ShowLadders();
    co_await Seconds(0.05f);
    // Both delays count from here and run beside the walk: the ladders go after 1 second, the
    // clouds after 1.25, just as the camera below arrives (0.75 + 0.5).
    ExecDelay(1.0f, Bind(this, [this] { m_scenery->HideLadders(0.3f); }));
    ExecDelay(1.25f, Bind(this, [this] { m_scenery->HideCloudTween(1.8f, *mainCamera); }));
    RoutineHandle walk =
        StartRoutine(m_crowd->ChangeChibiStateWalk(ListState::COOL, 0.3f, 0.2f, mainCamera.get(), true));
    co_await MoveToCrazyCamera(0.5f, 0.75f);
    // The camera may be there before the last tourist, so applause and words wait until all have
    // arrived.
    co_await walk;

    // This sound was set to loop in StartGame(), so it goes on until the stop at the end of this
    // ending.
    PlaySeControll(APPLAUSE);
    Sound(SeType::GIRI2_CRAZY_APPLAUSE_1);
    m_crowd->SetGayaEffect(ListState::COOL);
    co_await Seconds(0.1f);
    m_crowd->ShowFukidashiChibiRamdom();
    StartRoutine(TakePhotos());
    co_await Seconds(3.0f);
    // The balloons keep popping up behind the verdict, but without their sound.
    m_crowd->SilenceFukidashiChibi();
    co_await SayVerdict();
    StopSeControll(APPLAUSE);
}

// ---------------------------------------------------------------------------------------------------------
// NICE: some read, some sleep, and three help with their feet

// They follow the shaft.
Vec3 NanameTowerController::KickOffset() const {
    // No shift at 22 degrees, then about 3.7 units to the left for each further degree: 32.2
    // degrees give 10.2 / 25.5 = 0.4, so 38 units.
    return CHIBI_KICK_OFFSET * ((currentTowerAngle - GOOD_ANGLE_MIN) / CRAZY_ANGLE_MIN);
}

Routine NanameTowerController::GoodAnimation() {
    co_await CommonAnimation();
    Sound(SeType::KDON_SE02);
    m_scenery->ShowLadders();
    co_await Seconds(0.05f);
    // Waited for to the end, unlike in CoolAnimation(): the kicks must not be heard before the
    // kickers stand at the shaft.
    co_await m_crowd->ChangeChibiStateWalk(ListState::GOOD, 0.3f, 0.2f, mainCamera.get(), false,
                                           KickOffset());
    // Both run on beside the words and the verdict, so their handles are kept to stop them at the
    // end.
    RoutineHandle kicks[] = {
        StartRoutine(PlaySe(SeType::DEATHP_KICK, 0, 0.9f, KICK_TOTAL_TIME, KICK_TIME1)),
        StartRoutine(PlaySe(SeType::DEATHP_KICK, 0, 0.9f, KICK_TOTAL_TIME)),
    };
    Sound(SeType::BIYO_SE03, 1.25f);
    co_await Seconds(0.1f);
    // The balloon gets the same shift as the kickers, and so stays with them at whatever angle the
    // tower has.
    co_await m_crowd->ShowFukidashiChibi(0, 0.0f, SeType::COMMON_TALK, KickOffset());
    co_await Seconds(1.2f);
    co_await SayVerdict();
    for (RoutineHandle& kick : kicks) kick.Stop();
}

// ---------------------------------------------------------------------------------------------------------
// CHICKEN: heaven opens a little, sees it, closes again, and pours

Routine NanameTowerController::ZuzubellAnimation() {
    co_await CommonAnimation();
    Sound(SeType::GIRISIEN_SE05);
    m_scenery->ShowFarLadder();
    co_await Seconds(1.9f);
    // The rain waits until the ladders are rolled up; the tourists change at once after that, each
    // at a moment of his own.
    co_await m_scenery->RollUpLadders(0.4f);
    m_scenery->StartRain();
    m_crowd->ChangeChibiState(ListState::INTRO, Crowd::From::RANDOM);
    Sound(SeType::SETTAI_NG, 1.35f, 1.25f);
    co_await Seconds(1.4f);
    co_await SayVerdict();
}

// ---------------------------------------------------------------------------------------------------------
// OVER: it falls

void NanameTowerController::CollapseTower(float redTime) {
    // The fall starts from currentTowerAngle, so that must be set before, by the play or by
    // ShowTowerAngle().
    m_tower->Collapse(currentTowerAngle);
    for (const Pictures::Red& red : red_fill) {
        GameObject& object = red.sprite->gameObject();
        // The name decides here: an object whose name begins like this is faded in rather than
        // tinted, so renaming it changes how it behaves.
        const bool isVeil = object.Name().starts_with("RED_SOLID");
        const Color base = red.sprite->GetColor();
        // The red is multiplied by the sprite's own red channel, taken as its brightness, so that
        // dark pictures stay dark: 0.5 gives about (0.49, 0.05, 0.05). `part` then says how much
        // of that is mixed in.
        const Color full = RED_FILL_COLOR * Color{base.r, base.r, base.r, base.a};
        const Color reddened = Lerp(base, full, red.part);
        if (isVeil) {
            MyTween::Add(&object, redTime)->FadeUIWidget(1.0f, &MyTween::EaseSineOut);
        } else if (object.IsActive()) {
            MyTween::Add(&object, redTime)->ColorUIWidget(reddened, &MyTween::EaseSineOut);
        } else {  // what comes later is red already
            red.sprite->SetColor(reddened);
        }
    }
    m_scenery->StartLightning();
}

// Called by the tower through onFirstHit, as set up in InitObj(). It starts all that follows the
// impact, also when a returning phone lets the tower collapse again.
void NanameTowerController::OnFirstHit(float speed) {
    constexpr float BLOCK = 0.2f;  // a block's width in world units: the speed counts in these
    // Ten times the speed, capped at 1: a speed of 0.05 gives 0.5, and 0.1 or more gives 1.
    Sound(SeType::SAMURAI_PUT_FLOOR, std::min(2.0f * speed / BLOCK, 1.0f));
    PlayClimax(SeType::ACHIRA_BOMB_3, SeType::CLIMAX_WRECK);
    StartRoutine(DropDome());
    Sound(SeType::GIRISIEN_SE06, 2.0f, 0.1f);
    Sound(SeType::ZUZUTO_SE10, 1.0f, 2.0f);
    m_crowd->ChangeChibiState(ListState::OVER, Crowd::From::RANDOM);
    m_crowd->ShowFukidashiChibiRamdom();
}

// Its top bounces out of the dust until it lies before us; the bell rings once more.
Routine NanameTowerController::DropDome() {
    // Where a hop ends, and how high, how long, how large and how far turned. The angles keep
    // falling, so that it rolls in one direction through all hops.
    struct Hop {
        Vec3 to;
        float height, time, scale, angle;
    };
    constexpr Hop HOPS[] = {{{560, -560}, 520, 0.6f, 1.5f, -250.0f},
                            {{450, -790}, 200, 0.4f, 1.85f, -345.0f},
                            {{420, -820}, 50, 0.25f, 1.9f, -376.0f}};
    GameObject* dome = &m_dome->gameObject();
    dome->SetActive(true);
    // The start of the first hop; its height and time are not used.
    Hop from{{720, -300}, 0, 0, 0.7f, -90.0f};
    for (const Hop& hop : HOPS) {
        for (float time = 0.0f; time < hop.time; time += Time::Delta()) {
            const float part = time / hop.time;
            // A straight line plus an arc that is 0 at both ends and `height` in the middle. Half
            // way through the first hop that is y = -430 + 520 = 90.
            dome->transform().SetLocalPosition(Lerp(from.to, hop.to, part) +
                                               Vec3(0, hop.height * 4 * part * (1 - part)));
            dome->transform().SetLocalScale(Scale(std::lerp(from.scale, hop.scale, part)));
            dome->transform().SetLocalAngles({0, 0, std::lerp(from.angle, hop.angle, part)});
            co_await NextFrame();
        }
        // The second landing rings the bell. The comparison is by address, so the loop must go
        // through HOPS by reference.
        Sound(&hop == &HOPS[1] ? SeType::CHANBA_BELL : SeType::SAMURAI_PUT_FLOOR, 0.6f);
        // The next hop starts from the exact target, not from the last frame drawn, so that frame
        // times leave no error to add up.
        from = hop;
    }
}

Routine NanameTowerController::OverAnimation() {
    constexpr float LONGEST_FLIGHT = 3.0f;
    co_await CommonAnimation();
    co_await MoveCamera(FALL_CAMERA_POS, FALL_CAMERA_SIZE, 0.35f);  // room for the ruins
    CollapseTower(0.3f);
    // Normally the first hit ends the wait; the limit keeps the game from hanging if none is
    // reported.
    for (float time = 0.0f; !m_tower->HasHitGround() && time < LONGEST_FLIGHT; time += Time::Delta())
        co_await NextFrame();
    co_await Seconds(4.3f);
    m_crowd->SilenceFukidashiChibi();
    co_await SayVerdict();
}

// ---------------------------------------------------------------------------------------------------------
// The result, and the last picture for a phone that comes back now

Routine NanameTowerController::ViewResult() {
    constexpr float LONGEST_COMPLAINT = 5.0f;
    co_await NextFrame();
    // TimeupAnimation() runs on its own and may still be talking. The result waits until it clears
    // its flag, but no longer than five seconds.
    for (float time = 0.0f; isRunningTimeupAnimation && time < LONGEST_COMPLAINT; time += Time::Delta())
        co_await NextFrame();
    *CommonAnimationEventY::isPlay = false;
    co_await CommonMinigTempleteY::ViewResult();
}

// No coroutine itself: the three lines run at the call, before the routine that it returns is
// awaited.
Routine NanameTowerController::ReconnectingViewCutin() {
    m_crowd->SetSpeedChibi(1.0f);
    m_hostess->Reset(false);
    SetNaviPanelPos(true, 0.0f);
    return ReturnToCutin(SoundManager::BgmType::ZUZUJU);
}

Routine NanameTowerController::ReconnectingPlayProduction() {
    m_crowd->SetSpeedChibi(1.0f);
    m_hostess->Reset(false);
    SetNaviPanelPos(true, 0.0f);
    return ReturnToPlay(SoundManager::BgmType::ZUZUJU);
}

// Builds the last picture from the stored progress, with the same steps as the endings but shorter
// times, and without the verdict.
Routine NanameTowerController::ReconnectingViewResult() {
    m_crowd->SetSpeedChibi(1.0f);
    m_hostess->Reset(false);
    progress = ActivePlayerPlayData2(PlayMode::PRODUCTION).m_progress;
    m_eval = CalcEvaluation(progress);
    // This comes before the branches because it sets currentTowerAngle, from which the collapse,
    // the kickers' shift and the CRAZY camera are worked out.
    ShowTowerAngle(CurrentTarget().CalcTowerAngle(progress));
    if (m_eval == Evaluation::OVER) {
        co_await MoveCamera(FALL_CAMERA_POS, FALL_CAMERA_SIZE, 0.1f);
        CollapseTower(0.1f);
    } else if (m_eval == Evaluation::COOL) {
        m_scenery->HideCloudTween(0.1f, *mainCamera);
        StartRoutine(MoveToCrazyCamera(0.1f, 0.0f));
        co_await m_crowd->ChangeChibiStateWalk(ListState::COOL, 0.05f, 0.01f, mainCamera.get(), true);
        m_crowd->SetGayaEffect(ListState::COOL);
        m_crowd->ShowFukidashiChibiRamdom();
    } else if (m_eval == Evaluation::GOOD) {
        m_scenery->ShowLadders();
        co_await m_crowd->ChangeChibiStateWalk(ListState::GOOD, 0.05f, 0.01f, mainCamera.get(), false,
                                               KickOffset());
        co_await m_crowd->ShowFukidashiChibi(0, 0.0f, SeType::COMMON_TALK, KickOffset());
    }
    co_await FadeOutForReconnecting();
}

}  // namespace game::nanametower
