// How a run of the older toy car ends, by grade, and what the rival thinks of it.
#include "engine/base/Numbers.h"
#include "engine/kernel/Time.h"
#include "game/backstage/Tyorocar/Tyorocar.h"
#include "game/core/Chance.h"

namespace game::tyorocarolder {
namespace {

using chickenrace::Depths;
using enum ResultDialog::Type;
using State = MiniGameBaseTemplete::State;

constexpr Vec3 PIPE_MOUTH{-15.0f, 210.0f};

}  // namespace

// GradeRun picks the next state, and a time-out then replaces only the grade. The state therefore
// stays as graded, while the texts chosen later speak of the time-out.
Routine Tyorocar::Result() {
    const State next = GradeRun();
    if (debTimeout()) _result_Grade = TIMEOUT;
    if (!IsPractice()) LeaveMusicFor(SeType::ZUZUCURE_WIND, 1.5f);
    // After a practice only a car that has fallen is worth a look.
    ChangeState(IsPractice() && next != State::RESULT_OVER ? State::RESULT_INFORMATION : next);
    co_return;
}

// The rival first finishes his own run, then his car is thrown 300 down and 300 ahead and blows
// up. Each Recite holds the routine until the words are out, so the state can't change in the
// middle of them.
Routine Tyorocar::Result_Perfect() {
    while (StepRival()) co_await NextFrame();
    DeviceVibration();
    co_await CarCrash(m_rival, m_rival->transform().LocalPosition() + Vec3(0.0f, -300.0f, 300.0f));
    m_camera.Shake({0.0f, 20.0f, 20.0f}, Scale(0.25f));
    Sound(SeType::ACHIRA_BOMB_3);
    Sound(SeType::ACHIRA_FAILED);
    DeviceVibration();
    // Only the ExplodeTuning part of the effect is assigned; what else it holds stays.
    static_cast<ExplodeTuning&>(effect_Explode) = {.startScale = 0.1f, .peakScale = 8.0f, .fadeTime = 3.0f};
    for (int32_t i = 0; i < 10; ++i) {
        const float aside = Chance().Float(-1.5f, 1.5f);
        effect_Explode.Generate(m_rival->transform().Position(), {aside, Chance().Float(3.0f, 5.0f)}, -2);
    }
    co_await Recite(chickenrace::PracticeResult::ReciteType::CRASH, "俺の\nライトニング\nがッ！！");
    co_await Seconds(1.0f);
    ChangeState(State::RESULT_INFORMATION);
}

Routine Tyorocar::Result_Success() {
    while (StepRival()) co_await NextFrame();
    co_await Recite(chickenrace::PracticeResult::ReciteType::NORMAL,
                    _result_Grade == CHICKEN ? "ビビった\nようだな！" : "なかなかやるな！");
    ChangeState(State::RESULT_INFORMATION);
}

Routine Tyorocar::Result_Over() {
    const Vec3 pipe = m_course.pipe().transform().LocalPosition() + PIPE_MOUTH;
    DeviceVibration();
    m_camera.active = true;
    // The camera is set 350 short of the pipe and 160 up before the car flies, so that the whole
    // fall is seen from one place.
    m_camera.pos = BehindCar(pipe.z - 350.0f) + Vec3(0.0f, 160.0f);
    co_await CarCrash(m_car, pipe);
    Sound(SeType::SETTAI_VS_2);
    co_await Seconds(0.5f);
    Sound(SeType::CHOROCAR_PIPE_IN);
    // The sinking takes 1 second and the wait after it 1.5, so the car is gone for half a second
    // before the state changes.
    MyTween::Add(m_car.get(), 1.0f)->Move(pipe - Vec3(0.0f, 150.0f), &MyTween::EaseLiner);
    co_await Seconds(1.5f);
    ChangeState(State::RESULT_INFORMATION);
}

// Throws a car to `target` in an arc of two seconds: a straight line plus half a sine wave.
// Halfway, the sine is 1 and the car is 500 above the middle of that line; at both ends the
// addition is 0.
Routine Tyorocar::CarCrash(Ref<GameObject> car, Vec3 target) {
    constexpr float TIME = 2.0f, HEIGHT = 500.0f;
    m_camera.Shake({0.0f, 10.0f, 10.0f}, Scale(0.5f));
    Sound(SeType::CHOROCAR_CRUSH);
    const Vec3 start = car->transform().LocalPosition();
    int32_t step = 0;
    for (float t = 0.0f; t < TIME; t += Time::Delta()) {
        const float part = t / TIME;
        car->transform().SetLocalPosition(Lerp(start, target, part) +
                                          Vec3(0.0f, HEIGHT * SinDegrees(180.0f * part)));
        // It starts at 720 degrees, two whole turns, so an upright car doesn't jump; halfway it is
        // at 300, and it ends near -120.
        car->transform().SetLocalAngles({0.0f, 0.0f, (1.0f - part) * 840.0f - 120.0f});
        // A puff in the first frame and in every sixth after it.
        if (step++ % 6 == 0) Puff(*car, {});
        if (part > 0.5f) SetDepth(*car, Depths::PIPE_INSIDE + 1);  // behind the edge over which it falls
        co_await NextFrame();
    }
    // The loop ends before `part` reaches 1, so the exact place is set here.
    car->transform().SetLocalPosition(target);
}

Routine Tyorocar::Recite(chickenrace::PracticeResult::ReciteType type, std::string text) {
    practiceResult->Recite(type, std::move(text));
    co_await Until([this] { return !practiceResult->isReciting(); });
}

// A real race goes on to the common result screen. A practice stays on the road instead: the
// camera shows the goal where that tells something, the grade is spoken, and the camera returns
// for the next pull.
Routine Tyorocar::Result_Information() {
    m_miniMap->Hide();
    if (!IsPractice()) {
        practiceResult->HideBalloon();
        co_await MiniGameBaseTemplete::Result_Information();
        co_return;
    }
    if (_result_Grade != OVER && _result_Grade != TIMEOUT) {  // how much was missing
        m_camera.active = false;
        MyTween::Add(m_camera.obj.get(), 2.0f)
            ->Move(BehindCar(m_pull.goal - 150.0f), &MyTween::EaseCubicInOut);
        // As long as the tween, so that the words begin when the camera has arrived.
        co_await Seconds(2.0f);
    }
    const char* text = _result_Grade == CHICKEN   ? "ＣＨＩＣＫＥＮだぞ？\nしっかりしてくれよ！"
                       : _result_Grade == NICE    ? "ＮＩＣＥ\nってとこだな。"
                       : _result_Grade == CRAZY   ? "ＣＲＡＺＹだ！\nやるな！"
                       : _result_Grade == TIMEOUT ? "どうした？\n寝落ちか？"
                                                  : "ＯＶＥＲじゃないか！\nカッ飛ばすだけじゃ\nダメだぞ！";
    co_await Recite(chickenrace::PracticeResult::ReciteType::NORMAL, text);
    co_await Seconds(0.5f);
    m_camera.active = false;
    MyTween::Add(m_camera.obj.get(), 1.0f)->Move(PULL_CAMERA, &MyTween::EaseCircInOut);
    // FinishPractice has to wait until the camera is back at PULL_CAMERA, which takes this one
    // second.
    co_await Seconds(1.0f);
    co_await FinishPractice();
}

}  // namespace game::tyorocarolder
