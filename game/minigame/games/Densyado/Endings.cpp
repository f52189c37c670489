// How a run of the train stop ends: the long braking, what the driver says, and who gets off.
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Numbers.h"
#include "game/core/ConstantTable.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/games/Densyado/Densyado.h"
#include "game/minigame/games/Densyado/Pictures.h"
#include "game/sound/SoundManager.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::densyado {
namespace {

using Grade = ResultDialog::Type;

constexpr ConstantTable<Grade, std::string_view, 4> COMMENTS{{{
    {Grade::CRAZY, "COOLで\nございま～す"},
    {Grade::NICE, "GOODで\nございま～す"},
    {Grade::CHICKEN, "ZUZUBELLで\nございま～す"},
    {Grade::OVER, "OVERで\nございま～す"},
}}};

// Slowing by a share of what is left would never end; this step ends it. At 60 frames a second it
// takes over when 0.0022 * 60 / 0.72 = 0.18 units are left and covers them in about 83 frames.
constexpr float SHORTEST_STEP = 0.0022f;  // that a braking train still makes in a frame
constexpr float SINK = 1.5f;
constexpr float BALLOON_SCALE = 0.5f;

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Braking

Routine RavazuDu::Result() {
    // Grading comes first, since the braking and the driver's words both depend on _result_Grade.
    // The next state waits until the train stands.
    const State next = GradeRun();
    ShowWatching(false);
    co_await Brake(PlayedValue());
    // A chicken gets his comment only if the side view is on, where the balloon has its place
    // beside the driver.
    if (IsPractice() && _result_Grade != Grade::OVER &&
        (_result_Grade != Grade::CHICKEN || _flg_SideCameraDisp))
        co_await ShowDriverComment();
    ChangeState(next);
}

// It slows down by a part of what is left, so that the last metre takes longest.
Routine RavazuDu::Brake(float value) {
    // Tiny averages aren't used. At 0.005 s the cap on a step is still 0.005 * 6.2 = 0.03, above
    // SHORTEST_STEP, as std::clamp demands.
    const auto frame = [this] {
        return _averageDeltaTime.average > 0.005f ? _averageDeltaTime.average : Time::STEP;
    };
    const float stop = GetAdjustPos(value);
    // The way is measured to where the train is shown at rest, not to the value. At ratio 1,
    // braked at 16.0, the value is 1.0, the stop 1.70 and rest 14.3; 0.72 of that, 10.3 a second,
    // exceeds the full speed of 7.8, which therefore holds until rest falls below 10.8.
    float rest = ConvertToFixedDecimal(_goalDistance) - stop, place = stop + rest;
    const float longest = frame() * rest * _brakingPower;
    float blank = 1.0f;
    Camera& view = m_train->camera();
    const float usualView = view.FieldOfView();
    m_concentrationLine->gameObject().SetActive(true);
    Sound(SeType::ACTION);
    m_train->RunningSound(Train::RUNNINGSOUND_TYPE::BRAKING);
    _console->Grip();
    if (_result_Grade == Grade::CHICKEN && stop >= SIDE_ACTIVE_TRAIN_POS) StartRoutine(BoreEverybody());
    while (rest > 0.0f) {
        const float seconds = frame();
        const float step = std::clamp(rest * _brakingPower * seconds, SHORTEST_STEP, seconds * _maxSpeed_mps);
        rest -= step;
        place = stop + rest;
        _speed = step / seconds;
        m_train->sink = SINK;
        // After an overrun stop is negative, say -0.3: the train reaches the mark with 0.3 still
        // in rest, and clearing rest ends the loop there.
        if (place < 0.0f) place = rest = _speed = 0.0f;  // the line ends here
        PlaceTrain(place);
        // The faster, the narrower: a step of 0.13 aims 13 below the usual view, and each frame
        // makes up a tenth of the difference.
        view.SetPerspective(Lerp(view.FieldOfView(), usualView - step * 100.0f, 0.1f));
        // Heads for nearly 0 at the longest step and for 1 at rest, so the clear middle grows as
        // the train slows. longest is above 0 whenever the loop runs.
        blank = Lerp(blank, std::exp2(-10.0f * step / longest), 0.25f);
        m_concentrationLine->SetCenterBlank(blank);
        TrainCommonExec(place, true, false);
        // The gap shown counts down to the true value, though the train rests at stop.
        m_lastMetre->SetGap((value + rest) * UNIT_CM);
        co_await NextFrame();
    }
    _speed = m_train->sink = 0.0f;
    m_concentrationLine->gameObject().SetActive(false);
    TrainCommonExec(place, true, false);
    EndLastMetre(value);
}

// From his window, beside the stop mark that everybody wants to see.
Routine RavazuDu::ShowDriverComment() {
    m_train->RunningSound(Train::RUNNINGSOUND_TYPE::NONE, 0.6f);
    co_await Seconds(0.8f);
    GameObject& balloon = m_driverFukidashi->gameObject();
    m_driverFukidashi->m_labelMsg->SetParam(
        CommonLabel::ParamType::TEXT,
        std::string(COMMENTS.Get(_result_Grade, COMMENTS.Get(Grade::OVER, ""))));
    const Camera& screen = *gameObject().Find("UI Root/Camera")->GetComponent<Camera>();
    const Vec3 driver =
        CalInverseTransformPoint(balloon, WorldToScreenPoint(*m_sideCamera, screen, m_train->driver()));
    balloon.transform().SetLocalPosition({driver.x + 130.0f, static_cast<float>(height()) * 0.5f - 240.0f});
    Sound(SeType::COMMON_TALK_2);
    co_await MyTween::Add(&balloon, 0.3f)
        ->Scale(Scale(BALLOON_SCALE), &MyTween::EaseSineInOut)
        ->waitForTweenFinish;
}

// ---------------------------------------------------------------------------------------------------------
// By grade

Routine RavazuDu::SideCameraToDoor(float time) {
    _sideCameraManager->Move(m_train->door().transform().Position().z, time);
    _sideCameraManager->LookClosely(time);
    co_await Until([this] { return !_sideCameraManager->isAction(); });
}

// The doors open, unless the train stands so far away that nobody sees them.
Routine RavazuDu::Arrive(Train::RESULT_TYPE type) {
    m_train->RunningSound(Train::RUNNINGSOUND_TYPE::NONE, 1.0f);
    if (IsPractice()) {
        co_await Seconds(1.3f);
    } else {
        LeaveMusicFor(SeType::GIRISIEN_SE01, 1.0f, 0.35f);  // the platform
        const bool isPerfect = type == Train::RESULT_TYPE::PERFECT;
        // Only a chicken can fail this, as NICE rests at 1.95 at most. His limit of 7.0 on the
        // screen is a value of about 6.5, some 29 m.
        if (m_train->pos.z < SIDE_ACTIVE_TRAIN_POS) {
            co_await Seconds(isPerfect ? 0.5f : 0.3f);
            co_await SideCameraToDoor(2.0f);
            m_train->DoorOpen(type);
            _console->OpenDoors();
        }
        co_await Seconds(isPerfect ? 3.5f : 2.5f);
        if (isPerfect) SoundManager::instance().StopSe();
    }
    ChangeState(State::RESULT_INFORMATION);
}

// ---------------------------------------------------------------------------------------------------------
// There is room enough before this train, and time enough

Routine RavazuDu::BoreEverybody() {
    // Speed is 0.72 of the rest a second, so the three moments come about 1.9, 0.47 and 0.24 units
    // before the stop. Brake() leaves _speed at 0, so none of them waits forever.
    co_await Until([this] { return _speed < 1.4f; });
    StartRoutine(SnailOvertakes());
    if (IsPractice()) co_return;
    co_await Until([this] { return _speed < 0.34f; });
    StartRoutine(PassengerYawns());
    co_await Until([this] { return _speed < 0.17f; });
    co_await ChickComes();
}

// `ahead` of the driver's eyes.
void RavazuDu::PlaceAhead(SpriteRenderer& somebody, float side, float height, float ahead) {
    // z is the distance to the mark, so `ahead` is subtracted. The train's place is read at each
    // call: a figure keeps its distance from a moving train only if it is placed every frame.
    somebody.transform().SetLocalPosition({side, height, m_train->pos.z - Train::TO_EYES - ahead});
}

// Along the platform's edge, and it doesn't even hurry.
Routine RavazuDu::SnailOvertakes() {
    constexpr float FROM = 1.9f, UNTIL = 9.0f, TIME = 5.0f, SIZE = 0.5f;
    Ref<SpriteRenderer> snail = m_snail;
    snail->gameObject().SetActive(true);
    for (float part = 0.0f; part < 1.0f; part += Time::Delta() / TIME) {
        // Seven crawls in five seconds, each shifting and stretching it together. part to the
        // power of 1.5 lets it start slowly: halfway in time it is about 4.4 ahead, not 5.45.
        const float crawl = SinDegrees(part * 360.0f * 7.0f);
        PlaceAhead(*snail, 0.68f, Station::PLATFORM_HEIGHT + 0.27f,
                   Lerp(FROM, UNTIL, part * std::sqrt(part)) + 0.05f * crawl);
        snail->transform().SetLocalScale({PIXEL * SIZE * (1.0f + 0.1f * crawl), PIXEL * SIZE, 1.0f});
        co_await NextFrame();
    }
    snail->gameObject().SetActive(false);
}

// Somebody has come to the front to see why it takes so long.
Routine RavazuDu::PassengerYawns() {
    constexpr float STAYS = 2.4f, OPENS = 0.7f, SHUTS = 1.8f, RISE = 330.0f;
    Ref<SpriteRenderer> guest = m_yawner;
    const Vec3 hidden = _console->gameObject().Parent()->transform().LocalPosition() + Vec3(-215.0f, -60.0f);
    guest->gameObject().SetActive(true);
    bool hasYawned = false;
    for (float time = 0.0f; time < STAYS; time += Time::Delta()) {
        // Up in the first 0.35 s and down in the last; in between, the smaller of the two times is
        // longer than that, and the clamp holds it at 1.
        const float up = std::clamp(std::min(time, STAYS - time) / 0.35f, 0.0f, 1.0f);
        const bool yawns = time > OPENS && time < SHUTS;
        // The mouth is open for many frames, but the sound belongs to the first.
        if (yawns && !std::exchange(hasYawned, true)) Sound(SeType::DENSHA_VO01, 1.2f);
        guest->SetSprite(FindSprite(ATLAS, yawns ? "yawner_wide" : "yawner"));
        const float stretch = yawns ? 0.08f * SinDegrees(180.0f * (time - OPENS) / (SHUTS - OPENS)) : 0.0f;
        guest->transform().SetLocalPosition(hidden + Vec3(0.0f, MyTween::EaseBackOut(0.0f, RISE, up)));
        guest->transform().SetLocalScale({1.0f - stretch * 0.5f, 1.0f + stretch, 1.0f});
        co_await NextFrame();
    }
    guest->gameObject().SetActive(false);
}

// From the end of the line, hop by hop, up to the windscreen: is anybody driving?
Routine RavazuDu::ChickComes() {
    constexpr int32_t HOPS = 9;
    constexpr float FAR = 9.0f, NEAR = 2.05f, GROUND = 0.27f, AT_WINDOW = 0.79f, HOP = 0.2f, HOP_TIME = 0.22f;
    Ref<SpriteRenderer> chick = m_chick;
    chick->gameObject().SetActive(true);
    for (int32_t i = 0; i < HOPS; ++i) {
        Sound(SeType::DENSHA_JUMP, 0.3f + 0.08f * static_cast<float>(i));
        const bool isLast = i == HOPS - 1;
        for (float part = 0.0f; part < 1.0f; part += Time::Delta() / HOP_TIME) {
            // Nine hops share the way from 9.0 to 2.05, some 0.77 each; only the last one also
            // climbs, from the ground to the window.
            const float way = (static_cast<float>(i) + part) / static_cast<float>(HOPS);
            const float height = Lerp(GROUND, isLast ? AT_WINDOW : GROUND, part);
            PlaceAhead(*chick, 0.0f, height + HOP * SinDegrees(180.0f * part), Lerp(FAR, NEAR, way));
            chick->transform().SetLocalAngles({0.0f, 180.0f, i % 2 == 0 ? 7.0f : -7.0f});
            co_await NextFrame();
        }
    }
    // This has no end of its own: it goes on until the chick's object is switched off.
    for (float time = 0.0f; chick->gameObject().ActiveSelf(); time += Time::Delta()) {  // it knocks
        // The sine takes 0.4 s for a round and only its upper half counts, so the 0.4 s let
        // through in each second hold one knock.
        const float knock =
            std::max(SinDegrees(time * 900.0f), 0.0f) * (std::fmod(time, 1.0f) < 0.4f ? 1.0f : 0.0f);
        PlaceAhead(*chick, 0.0f, AT_WINDOW, NEAR - 0.12f * knock);
        chick->transform().SetLocalAngles({0.0f, 180.0f, 6.0f * SinDegrees(time * 200.0f)});
        co_await NextFrame();
    }
}

Routine RavazuDu::Result_Over() {
    m_train->RunningSound(Train::RUNNINGSOUND_TYPE::NONE);
    if (!IsPractice()) PlayClimax(SeType::CHOROCAR_CRUSH, SeType::CLIMAX_WRECK);
    m_train->Crash(!IsPractice());
    _sideCameraManager->Shake(0.5f, 3.0f);
    if (IsPractice()) {
        co_await Seconds(2.6f);
    } else {
        LeaveMusicFor(SeType::V3_SE02, 0.0f, 0.4f);  // what is left of the train
        _console->Break();
        co_await Seconds(0.8f);
        // No check of the distance as in Arrive(): after an overrun the train stands at the mark,
        // well within the side view.
        co_await SideCameraToDoor(1.5f);
        m_train->DoorOpen(Train::RESULT_TYPE::OVER);
        _sideCameraManager->Shake(0.5f, 2.0f);
        co_await Seconds(6.5f);
    }
    ChangeState(State::RESULT_INFORMATION);
}

Routine RavazuDu::Result_Information() {
    if (IsPractice()) return EndPractice();
    _brakeTextPosZ = SEND_OVER_POS_Z;
    return MiniGameBaseTemplete::Result_Information();
}

Routine RavazuDu::EndPractice() {
    co_await WaitSyncForPractice();
    co_await FadeIn(Color(), 0.6f, EaseType::SineInOut)->waitForTweenFinish;
    StartProduction();
}

}  // namespace game::densyado
