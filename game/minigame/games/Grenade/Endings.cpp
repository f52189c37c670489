// The sergeant's opinion, or a bang, a second one, soot, and a screen that has seen enough.
#include <algorithm>

#include "engine/figure/Animator.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/games/Grenade/Grenade.h"
#include "game/ui/CommonSprite.h"

namespace game::grenade {
namespace {

using ZadedState = Camp::ZadedState;

}  // namespace

// How near he came to waking it.
std::string_view GrenadeController::FaceOf(Evaluation grade) {
    // ShowInside compares the name with "face_asleep" to choose how fast the face moves, so that
    // name has to stay the same in both places. Grades other than COOL and GOOD get it.
    return grade == Evaluation::COOL   ? "face_startled"
           : grade == Evaluation::GOOD ? "face_stirs"
                                       : "face_asleep";
}

// The grenade comes to the middle and lets everybody see how much of the pin is left.
Routine GrenadeController::CommonAnimation() {
    SoundManager::instance().StopSe();
    Sound(SeType::ACTION);
    // Who has thrown himself down waits whether it's safe.
    ExecDelay(0.5f, Bind(this, [this] { m_camp->ChangeZadedState(ZadedState::LOOK); }));
    // Fear may have left him up to 88 aside. He returns to ZADED_POS, from which the place of his
    // balloon is measured, and sets off at the moment he changes his pose.
    MyTween::Add(m_camp->zaded.get(), 0.4f, 0.5f)->Move(Camp::ZADED_POS, &MyTween::EaseSineInOut);
    // Waited for, because ShowInside moves the same container again, together with the zoom.
    co_await MyTween::Add(m_camp->grenadeContainer.get(), 0.65f, 0.15f)
        ->Move({m_camp->ToMiddle(), 0}, &MyTween::EaseQuadInOut)
        ->waitForTweenFinish;
    co_await Seconds(0.1f);
    m_camp->FadeGrenade(Camp::GRENADE_FADE_ALPHA, 0.35f);
    m_camp->ShowInside(0.35f, FaceOf(m_eval));
    // As long as the fade and the zoom take, so the cut-open fuse stands still before anything
    // else happens.
    co_await Seconds(0.35f);
    ExecDelay(0.5f, Bind(this, [this] { LeaveMusicFor(SeType::ZUZUCURE_WIND, 0.4f); }));
    co_await Seconds(0.7f);
}

Routine GrenadeController::CoolAnimation() {
    co_await CommonAnimation();
    co_await Seconds(0.05f);
    m_camp->ChangeZadedState(ZadedState::CRAZY1);
    Sound(SeType::GIRI2_CUTIN_CHARENGER, 1.0f, 0.3f);
    co_await Seconds(0.6f);
    Sound(SeType::PPAP_COOL, 1.2f, 0.12f);
    // Passing false keeps him in CRAZY1 while he speaks; otherwise the balloon would change him to
    // TALK and then to DEF.
    co_await m_camp->ShowFukidashi("お見事で\nあります!!", 1.5f, false);
    co_await m_camp->HideZadedFukidashi(0.4f);
}

Routine GrenadeController::GoodAnimation() {
    co_await CommonAnimation();
    // The words go by progress and its thresholds, the yawn below by the grade.
    const std::string_view words = progress >= THRESHOLD_GOOD       ? "悪くない評価だ!\nこのxxx野郎が!!"
                                   : progress >= THRESHOLD_ZUZUBELL ? "ビビったのか\nこのxxx野郎!!"
                                                                    : "もう帰っていいぞ\nxxx野郎……";
    Sound(SeType::GIRI2_CUTIN_CHARENGER, 0.95f);
    const bool isBored = m_eval == Evaluation::ZUZUBELL;
    if (isBored) {
        Sound(SeType::SETTAI_NG, 1.8f, 0.1f);
        m_camp->ChangeZadedState(ZadedState::YAWN);
    }
    // When bored he yawns through his own words, so the balloon mustn't change his pose.
    co_await m_camp->ShowFukidashi(std::string(words), 1.2f, !isBored);
    co_await m_camp->HideZadedFukidashi(0.4f);
}

// ---------------------------------------------------------------------------------------------------------
// Out

Routine GrenadeController::OverAnimation() {
    LeaveMusicFor(SeType::ZUZUCURE_WIND, 0.15f);
    co_await FlyApart();
    SoundManager::instance().StopSe();
    Sound(SeType::PPAP_PIN2);
    Sound(SeType::GATTAI_SE09, 1.0f, 1.1f);
    co_await MyTween::Add(m_camp->grenadeContainer.get(), 0.55f, 0.8f)
        ->Move({m_camp->ToMiddle(), 0}, &MyTween::EaseSineInOut)
        ->waitForTweenFinish;
    co_await Seconds(0.15f);
    // Kept in a member so that StopRunning can end it when the turn is broken off, and awaited so
    // that the blast comes after the last beat.
    m_glow = StartRoutine(m_camp->Glow(2.3f));
    co_await m_glow;
    SoundManager::instance().StopSe();
    co_await Exp();
    // Exp has been through all groups by now, so the smoke is running. It gets 2 more seconds, and
    // the puffs already in the air are still moved by OnStep.
    ExecDelay(2.0f, Bind(this, [this] { smokeGenerate.Stop(); }));
    Sound(SeType::PPAP_SMOKE, 1.0f, 0.8f);
    co_await Seconds(3.5f);
    // Not awaited: the cracks appear while the wait below runs, and StopRunning can still reach
    // them through the handle.
    cracking = StartRoutine(Cracking());
    co_await Seconds(1.5f);
}

// Pin and lever.
Routine GrenadeController::FlyApart() {
    Sound(SeType::PPAP_PIN1);
    MyTween::Add(m_camp->pinContainer.get(), 1.0f)
        ->Rotate({0, 0, -35}, &MyTween::EaseBackOut)
        ->Move(m_camp->pin_stick->transform().LocalPosition() + Vec3(250, -1800), &MyTween::EaseSineIn);
    MyTween::Add(&m_camp->safety_pin->gameObject(), 0.9f, 0.5f)
        ->Rotate({0, 0, 720})
        ->Move(screenPos(ScrPos::Right) + Vec3(300, 500), &MyTween::EaseCubicOut);
    // Waits only until the lever sets off; its flight of 0.9 seconds goes on under the next steps.
    co_await Seconds(0.5f);
}

// The grenade first, then the sergeant and the corners of the screen, in any order.
Routine GrenadeController::Exp() {
    // ShowExplosion plays the figures at speed 0.7, so 0.3 seconds of the effect take about 0.43
    // seconds on the clock.
    constexpr float BURST = 0.3f / 0.7f;  // until a cloud hides what is behind it
    const Vec3 places[] = {{0, 0},
                           Camp::ZADED_POS,
                           screenPos(ScrPos::BottomLeft) + Vec3(200, 200),
                           screenPos(ScrPos::TopRight) + Vec3(-100, -200),
                           screenPos(ScrPos::TopLeft) + Vec3(100, -100)};
    std::vector<size_t> left = {1, 2, 3, 4};
    // Five rounds: group 0 first, then a random one taken out of left each time. If index 2 is
    // drawn from {1, 2, 3, 4}, group 3 explodes and {1, 2, 4} remain. With left empty, the round
    // under way is the last one.
    for (size_t group = 0;;) {
        m_camp->ShowExplosion(group, places[group]);
        if (group == 0) ExecDelay(BURST, Bind(this, [this] { m_camp->grenadeContainer->SetActive(false); }));
        if (group == 1) {
            // The cloud has to cover him first, so that nobody sees him change from whole to
            // sooty. His smoke waits just as long.
            ExecDelay(BURST, Bind(this, [this] {
                          m_camp->ChangeZadedState(ZadedState::OVER1);
                          m_camp->Blacken(true);
                      }));
            smokeGenerate = StartRoutine(m_camp->SmokeGenerate(BURST));
        }
        if (left.empty()) {  // the last one is the loudest
            PlayClimax(SeType::ACHIRA_BOMB_3, SeType::CLIMAX_BLAST);
        } else {
            Sound(SeType::ACHIRA_BOMB_3);
        }
        Vibration();
        co_await CameraVibration(0.2f, Chance().Float(0.5f, 1.0f));
        if (left.empty()) co_return;
        const auto next = left.begin() + Chance().Int(0, static_cast<int32_t>(left.size()));
        group = *next;
        left.erase(next);
    }
}

// Only crack 1 uses first, from which it lies 50 to 200 to the right and 450 to 580 higher. Crack
// 2 has a fixed place beside the sergeant.
Vec3 GrenadeController::CrackPos(size_t i, Vec3 first) const {
    switch (i) {
        case 0: return screenPos(ScrPos::Bottom) + Vec3(Chance().Float(-300, -200), Chance().Float(280, 400));
        case 1: return first + Vec3(Chance().Float(50, 200), Chance().Float(450, 580));
        default: return Camp::ZADED_POS + Vec3(-145, 82);
    }
}

// He has just time to fall over.
Routine GrenadeController::Cracking() {
    m_camp->ChangeZadedState(ZadedState::OVER2);
    const Vec3 first = CrackPos(0, {});
    for (size_t i = 0; i < 3; ++i) {
        Sound(SeType::GIRI2_CUTIN_GUILLOTIN, 0.9f);
        Sound(SeType::PPAP_CRACK, 1.05f);
        // The place of crack 0 is random and was drawn before the loop; it is reused here because
        // crack 1 is measured from it.
        m_camp->ShowCrack(i, i == 0 ? first : CrackPos(i, first));
        Vibration();
        co_await CameraVibration(0.1f, 0.6f, 2.0f);
        co_await Seconds(0.25f);
    }
}

}  // namespace game::grenade
