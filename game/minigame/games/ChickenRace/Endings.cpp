// How a run of the chicken race ends, by grade, and what the rival has to say.
#include <algorithm>

#include "engine/base/Numbers.h"
#include "game/core/Chance.h"
#include "game/core/ConstantTable.h"
#include "game/minigame/games/ChickenRace/ChickenRace.h"
#include "game/sound/SoundManager.h"

namespace game::chickenrace {
namespace {

using ReciteType = PracticeResult::ReciteType;
using Grade = ResultDialog::Type;

constexpr auto RECITE_TXT_PRAC = MakeTable<Grade, std::string_view>({
    {Grade::OVER, "ＯＶＥＲじゃないか！\nカッ飛ばすだけじゃ\nダメだぞ！"},
    {Grade::CRAZY, "ＣＯＯＬだぜ！！\nやるな！"},
    {Grade::NICE, "ＧＯＯＤ！\nまあまあだな！"},
    {Grade::CHICKEN, "ＺＵＺＵＢＥＬＬ！\nまだまだだな！！"},
});
// There is no line for OVER, since Result_Over goes on without calling Comment. In practice
// EndPractice speaks for that grade too, from the table above.
constexpr auto RECITE_TXT_PROD = MakeTable<Grade, std::string_view>({
    {Grade::CRAZY, "俺の\nライトニング\nがッ！！"},
    {Grade::NICE, "俺の\nライトニング\nがッ！！"},
    {Grade::CHICKEN, "ビビったな！"},
});

constexpr float FLIGHT_TIME = 2.0f, FLIGHT_HEIGHT = 600.0f;
constexpr float LAST_METRES = 300.0f;    // of the brake: they take the player's car three seconds
constexpr float BACKS_TURN = 12.0f;      // so much faster than the car the crowd loses its interest
constexpr float STANDS_BEFORE = 10.0f;   // a car comes to rest a little early
constexpr float LAST_METRE_TIME = 0.7f;  // it is still seen so long when the rival flies

constexpr float FLIGHT_SMOKE_INTERVAL = 0.05f;
constexpr Vec3 PIPE_MOUTH{-15.0f, 210.0f};
constexpr float SINK_DEPTH = 150.0f;

}  // namespace

Routine ChickenRace::Result() {
    ShowWatching(false);  // it would stand before the cars
    ChangeState(GradeRun());
    co_return;
}

// ---------------------------------------------------------------------------------------------------------
// By grade

// The player stands close to the fence. The rival wanted to be closer.
Routine ChickenRace::RivalCrashes() {
    // Has to be changed before the rival is set going again, so that its last stretch is run with
    // the longer braking distance.
    m_rival->brakingDistanceMax += 0.1f;
    StartRivalAgain();
    co_await WhileRunning(m_rival, _result_Grade == Grade::CRAZY ? 0.0f : OVER_THE_ROOF);
    m_rival->SetDispShadow(false);
    DeviceVibration();
    // Runs beside this routine. The loop below tests _isCarCrashing straight away, so CarCrash
    // must already have run up to its first wait when StartRoutine returns.
    m_crash = StartRoutine(CarCrash(
        m_rival, m_rival->transform().LocalPosition() + Vec3(0.0f, -100.0f, 100.0f), FLIGHT_TIME, false));
    ExecDelay(LAST_METRE_TIME, Bind(this, [this] { m_lastMetre->Hide(); }));
    // The run that counts is watched until the car has landed. In practice this stops after about
    // a second and another second follows, which together match the two seconds of flight.
    for (float seen = 0.0f; _isCarCrashing && !(IsPractice() && seen > 1.0f); seen += Time::Delta()) {
        Play_CameraCommon(-1.0f);
        if (_result_Grade == Grade::CRAZY) m_car->Tremble();
        co_await NextFrame();
    }
    if (IsPractice()) {
        co_await Seconds(1.0f);
    } else {
        PlayClimax(SeType::ACHIRA_BOMB_3, SeType::CLIMAX_BLAST, 0.3f);
        co_await Seconds(0.3f);
        Explode();
        co_await Comment(ReciteType::CRASH);
    }
    ChangeState(State::RESULT_INFORMATION);
}

// The player stands far from the fence. The rival passes him, and the camera looks over the player's roof.
Routine ChickenRace::Result_Miss() {
    co_await NextFrame();
    // In metres, and set before the rival starts: with the player's car at z = 6000 the rival's
    // stop length becomes 65, five metres further on.
    m_rival->autoStopLength = m_car->z() * UNIT_M + 5.0f;
    StartRivalAgain();
    co_await WhileRunning(m_rival, OVER_THE_ROOF);
    m_lastMetre->Hide();
    if (IsPractice()) {
        co_await Seconds(1.0f);
    } else {
        StartRoutine(m_car->HenSettles());
        co_await Comment(ReciteType::NORMAL);
    }
    ChangeState(State::RESULT_INFORMATION);
}

Routine ChickenRace::Result_Over() {
    co_await WhileRunning(m_car);
    m_lastMetre->Hide();
    m_car->SetDispShadow(false);
    m_camera.active = true;
    DeviceVibration();
    // The aim is the pipe's mouth, not its middle: at the full length of the road (10, -230,
    // 11700) becomes (-5, -20, 11700).
    m_crash = StartRoutine(
        CarCrash(m_car, m_course.pipe().transform().LocalPosition() + PIPE_MOUTH, FLIGHT_TIME, true));
    if (IsPractice()) {
        co_await Seconds(1.0f);
        // One second has passed and one more follows, so the sinking starts when the flight of two
        // seconds ends, while the rival may already be talking. Practice is tested again because
        // the run that counts could have begun by then, and its car must not be sunk.
        ExecDelay(1.0f, Bind(this, [this] {
                      if (IsPractice()) m_crash = StartRoutine(SinkIntoPipe(0.5f));
                  }));
    } else {
        while (_isCarCrashing) {
            // 320 + 150 puts the camera 470 behind the car, the same distance as in
            // DEFAULT_CAMERA_POS.
            m_camera.pos.z = m_car->z() - CAMERA_DISTANCE_CAR - 150.0f;
            co_await NextFrame();
        }
        co_await SinkIntoPipe(1.0f);
        co_await Seconds(0.5f);
    }
    ChangeState(State::RESULT_INFORMATION);
}

// The practice ends with the rival's opinion, the run that counts with the result.
Routine ChickenRace::Result_Information() {
    // This is no coroutine itself: the balloon goes at the moment of the call, and the caller gets
    // the routine of whichever ending applies.
    m_practiceResult->HideBalloon();
    if (!IsPractice()) {
        SoundManager::instance().StopBgm(1.0f);
        return MiniGameBaseTemplete::Result_Information();
    }
    return EndPractice();
}

Routine ChickenRace::EndPractice() {
    m_practiceResult->Recite(ReciteType::NORMAL, std::string(RECITE_TXT_PRAC.Get(_result_Grade, "")));
    co_await Until([this] { return !m_practiceResult->isReciting(); });
    co_await Seconds(1.6f);
    co_await WaitSyncForPractice();
    // StartProduction waits for the end of the fade, so the change to the next run isn't seen.
    co_await FadeIn(Color(), 0.6f, EaseType::SineInOut)->waitForTweenFinish;
    StartProduction();
}

// ---------------------------------------------------------------------------------------------------------
// Parts of them

Routine ChickenRace::WhileRunning(Ref<Car> car, float cameraUp) {
    while (car->isRunning()) {
        // Goes 3% of what is left in each frame: from 130 towards 172 the first step is 1.26, and
        // after 60 frames the camera is at about 165. A car that isn't running ends the loop
        // without a frame.
        m_camera.pos.y = Lerp(m_camera.pos.y, DEFAULT_CAMERA_POS.y + cameraUp, 0.03f);
        Play_CameraCommon(-1.0f);
        FollowLastMetre();
        co_await NextFrame();
    }
}

// While the player's car creeps to its place, the fence is seen from close by.
void ChickenRace::FollowLastMetre() {
    const bool isChicken = _result_Grade == Grade::CHICKEN;
    const float value = PlayedValue();
    // How far the car still has to roll to its final place, in the course's units. With a value of
    // 30 metres and the car at z = 7300, that is 10552.5 - 3000 - 7300 = 252.5.
    const float left = Course::LENGTH - value * UNIT_CM - m_car->z();
    if (m_car->mode() == Car::MODE::STOP) {
        // At rest the figure comes from the result as ConvertToRecord gives it, no longer from the
        // car's place.
        m_lastMetre->Rest(static_cast<float>(ConvertToRecord(value)));
    } else if (m_car->isBraking() && left < LAST_METRES) {
        if (!m_lastMetre->isShown()) m_lastMetre->Show(AvatarOf(activePlayerInfo()), isChicken);
        // The gap shrinks to the final value and is held there from ten units before the stop, so
        // it never shows less than the result.
        m_lastMetre->SetGap(value * UNIT_CM + std::max(left - STANDS_BEFORE, 0.0f));
        // Starts at the car and runs ahead of it: with 252.5 left, the fans up to 47.5 * 12 = 570
        // units beyond the car have turned.
        if (isChicken) m_course.TurnBacks(m_car->z() + (LAST_METRES - left) * BACKS_TURN);
    }
}

// He may have stopped for good while this phone waited for the player's result.
void ChickenRace::StartRivalAgain() {
    if (resultWaitSyncStart) m_rival->SetAction(Car::MODE::ACCELL_3RD);
}

// Throws the car from where it is to targetPos, in a straight line with an arc on top.
// _isCarCrashing holds from the start to the landing, and the endings wait on it.
Routine ChickenRace::CarCrash(Ref<Car> car, Vec3 targetPos, float duration, bool changePipeDepth) {
    _isCarCrashing = true;
    car->SetAction(Car::MODE::WAIT, 0.0f, Car::DEFAULT_TRAIL_TIME, true);
    const Vec3 start = car->transform().LocalPosition();
    const auto puff = [this, car](Vec3 pos, Vec3 move, SmorkTuning tuning) {
        // Replaces only the tuning part of the shared effect. Fields not named by the caller fall
        // back to their defaults, so nothing is left over from the puff before.
        static_cast<SmorkTuning&>(effect_Smork) = tuning;
        effect_Smork.Generate(pos, move, static_cast<int32_t>(car->depth()) + 1);
    };
    for (int32_t i = 0; i < 10; ++i) {
        const Vec3 around(0.0f, Chance().Float(-25.0f, 25.0f), Chance().Float(-25.0f, 25.0f));
        const float up = Chance().Float(0.0f, 5.0f);
        puff(m_world->transform().ToWorld(start + around), {0.0f, up, Chance().Float(-5.0f, 5.0f)},
             {.rotationSpeed = 1.0f});
    }
    m_camera.Shake({0.0f, 10.0f, 10.0f}, Scale(0.5f));
    StopSeControll(SeType::CHOROCAR_ENGINE1);
    // All sounds are stopped before the crash is played, or it would be cut off as well. The
    // rival's crash gets the plain sound here, because RivalCrashes plays its climax after the
    // flight.
    SoundManager::instance().StopSe();
    if (car == m_car && !IsPractice())
        PlayClimax(SeType::CHOROCAR_CRUSH, SeType::CLIMAX_WRECK);
    else
        Sound(SeType::CHOROCAR_CRUSH, 1.4f);

    bool isBehind = false;
    float nextPuff = 0.0f;
    for (float time = 0.0f;; time += Time::Delta()) {
        // Held at 1 and drawn once more before the loop ends, so the car lands exactly on
        // targetPos however long the last frame was.
        const float v = std::min(time / duration, 1.0f);
        m_lookUp = SinDegrees(180.0f * v);
        const float height = FLIGHT_HEIGHT * m_lookUp;
        car->transform().SetLocalPosition(Lerp(start, targetPos, v) + Vec3(0.0f, height));
        Vec3 angles = car->transform().LocalAngles();
        // Runs from 720 to -120 degrees. 720 is two full turns, so the spin begins upright without
        // a jump, and the car ends tilted.
        angles.z = (1.0f - v) * 840.0f - 120.0f;
        car->transform().SetLocalAngles(angles);
        if (time >= nextPuff) {
            nextPuff = time + FLIGHT_SMOKE_INTERVAL;
            puff(car->EffPoint(), {},
                 {.alphaRate = 0.02f, .scaleupRate = 0.015f, .rotationSpeed = 0.0f, .floatingRate = 0.0f});
        }
        // At the top of the arc, and once only, as AddDepth adds up. A car at depth 40 drops to
        // -470, behind the road (-455) and the fence (-453). The pipe's front is then put just
        // over the car, while its inside stays behind at -650; this needs the car's new depth, so
        // it comes second.
        if (!isBehind && v >= 0.5f) {
            isBehind = true;
            car->AddDepth(-Depths::CAR_FALL);
            if (changePipeDepth) m_course.SetPipeDepth(car->TopDepth() + 1);
        }
        if (v >= 1.0f) break;
        co_await NextFrame();
    }
    _isCarCrashing = false;
}

void ChickenRace::Explode() {
    m_camera.Shake({0.0f, 20.0f, 20.0f}, Scale(0.25f));
    Sound(SeType::ACHIRA_FAILED);
    DeviceVibration();
    static_cast<ExplodeTuning&>(effect_Explode) = {.startScale = 0.1f, .peakScale = 8.0f, .fadeTime = 3.0f};
    for (int32_t i = 0; i < 10; ++i) {
        const float aside = Chance().Float(-1.5f, 1.5f);
        // The rival has landed by now and has its lowered depth, so the blasts rise from behind
        // the fence.
        effect_Explode.Generate(m_rival->transform().Position(), {aside, Chance().Float(3.0f, 5.0f)},
                                static_cast<int32_t>(m_rival->depth()));
    }
}

Routine ChickenRace::SinkIntoPipe(float volume) {
    Sound(SeType::CHOROCAR_SUPO, volume);
    co_await Seconds(0.5f);
    Sound(SeType::CHOROCAR_PIPE_IN, volume);
    // Starts from wherever the car is, so the flight must be over: both write its position. The
    // pipe's front, raised by CarCrash, covers the car as it goes down.
    MyTween* sinking =
        MyTween::Add(&m_car->gameObject(), 1.0f)
            ->Move(m_car->transform().LocalPosition() - Vec3(0.0f, SINK_DEPTH), &MyTween::EaseLiner);
    co_await sinking->waitForTweenFinish;
}

// After the run that counts: he says it, and it sinks in for a second.
Routine ChickenRace::Comment(ReciteType type) {
    if (_result_Grade == Grade::CHICKEN) Sound(SeType::SETTAI_NG, 1.6f, 0.8f);
    m_practiceResult->Recite(type, std::string(RECITE_TXT_PROD.Get(_result_Grade, "")));
    co_await Until([this] { return !m_practiceResult->isReciting(); });
    co_await Seconds(1.0f);
}

}  // namespace game::chickenrace
