// A run of the chicken race, from the announcement to the brake: on the phone of the one who drives, and on
// all others.
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/Camera.h"
#include "game/minigame/games/ChickenRace/ChickenRace.h"
#include "game/sound/SoundManager.h"

namespace game::chickenrace {
namespace {

constexpr float TRACKING_BRAKE = 0.25f;
constexpr float FADE_TIME = 0.6f;
constexpr float TRACKING_WAIT = 0.75f;  // the car shoots off before the camera follows
constexpr float START_AREA_END = 3000.0f;

// What Accelerate hands to the cars, the lines and the camera for one gear. A duration of 0 still
// gets a frame, because the loop there tests at its end. The third gear's tracking ratio also
// serves the two brake routines.
struct Phase {
    Car::MODE mode;
    float duration, lineDensity, lineSpeed, trackingRatio;
};
constexpr Phase PHASES[] = {
    {Car::MODE::ACCELL_1ST, 0.0f, 0.0f, 0.0f, 0.05f},
    {Car::MODE::ACCELL_2ND, 0.0f, 1.0f, 1.0f, 0.1f},
    {Car::MODE::ACCELL_3RD, 1.5f, 5.0f, 1.5f, 0.3f},
};

constexpr float ENGINE_VOLUME = 4.5f;
constexpr Vec3 ROAD_SHAKE{2.0f, 4.0f, 0.0f};
constexpr float SEMITONES = 14.0f;  // that the engine climbs from the start to the fence

constexpr float LATE_BRAKE_DELAY = 0.6f;
constexpr float RIVAL_WOBBLE = 5.0f;

using ParamType = CommonLabel::ParamType;

}  // namespace

Routine ChickenRace::Play() {
    // Below zero stands for no position yet; FindBrakePos takes a value above zero as known.
    // Without the reset, a position from an earlier run would count for this one.
    _recieveBrakePosZ = -1.0f;
    m_lateTime = 0.0f;
    co_await Announce();
    co_await Accelerate();
    // Accelerate made the needle quick and steady; from here on it is slow and trembles again.
    _speedMeter.interpolationSpeed = SpeedMeter::DEFAULT_INTERPOLATION_SPEED;
    _speedMeter.useNeedleIdling = true;
    if (MeasuresHere())
        co_await BrakeByTap();
    else
        co_await BrakeLikeTheOthers();

    if (m_car->isBraking()) {
        StopSeControll(SeType::CHOROCAR_ENGINE1);
        Sound(SeType::ACTION);
        Sound(SeType::CHOROCAR_BREAK);
    }
    m_streamLine.density = 0.0f;
    _cameraDistance = CAMERA_DISTANCE_BRAKE;
    Play_CameraCommon(TRACKING_BRAKE);
    if (!IsPractice()) {
        // Neither delay is awaited: the state changes to RESULT at once, the music follows after 2
        // s and the map leaves after 4 s.
        ExecDelay(4.0f, Bind(this, [this] { m_miniMap->Hide(); }));
        HideStatusViewer(0.0f);
        ExecDelay(2.0f, Bind(this, [this] { LeaveMusicFor(SeType::ZUZUCURE_WIND, 1.5f); }));
    }
    ChangeState(State::RESULT);
}

// Which run it is, and whose car.
Routine ChickenRace::Announce() {
    SoundManager& sounds = SoundManager::instance();
    if (IsPractice()) {
        co_await AnnounceRun();
        sounds.PlaySe(SeType::CHOROCAR_ENGINE_IDOL);
        _speedMeter.active = true;
        GameObject& guide = *m_machineGuide->gameObject().Parent();
        m_machineGuide->SetParam(ParamType::TEXT,
                                 _isActivePlayer ? "あなた" : activePlayerInfo()->m_userName);
        const Camera& overlay = *GetPanelUI()->Find("UICamera")->GetComponent<Camera>();
        guide.transform().SetPosition(WorldToScreenPoint(*m_view, overlay, m_car->gameObject()));
        // The car's place is first carried over to the overlay camera. The offset is in the
        // guide's local units, so the local position has to be read back before it is added.
        const Vec3 place = guide.transform().LocalPosition() + Vec3(5.0f, 130.0f);
        guide.transform().SetLocalPosition(place);
        guide.SetActive(true);
        for (int32_t i = 0; i < 3; ++i) {
            MyTween* hop = MyTween::Add(&guide, 0.25f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
                               ->Move(place + Vec3(0.0f, 30.0f), &MyTween::EaseQuadOut);
            co_await hop->waitForTweenFinish;
        }
        co_await Seconds(0.3f);
        guide.SetActive(false);
    } else {
        _speedMeter.active = true;
        co_await FadeOut(WHITE, FADE_TIME, EaseType::SineInOut)->waitForTweenFinish;
        co_await Seconds(0.2f);
        sounds.PlaySe(SeType::CHOROCAR_ENGINE_IDOL);
        co_await AnnounceRun();
    }
}

Routine ChickenRace::Accelerate() {
    m_camera.pos = DEFAULT_CAMERA_POS;
    m_camera.trackingRatio = TRACKING_START;
    m_camera.active = true;
    m_miniMap->Show(IsPractice());
    co_await Seconds(0.5f);

    m_course.Signal(true);
    Sound(SeType::CHOROCAR_START2);
    PlayLoopSeControll(SeType::CHOROCAR_ENGINE1, ENGINE_VOLUME);
    m_camera.trackingRatio = 0.0f;
    _cameraDistance = CAMERA_DISTANCE_CAR;
    _speedMeter.useNeedleIdling = false;
    _speedMeter.interpolationSpeed = 0.85f;
    m_rival->speedAdjust = RIVAL_WOBBLE;
    // The rival's braking point lies his braking distance before the end of the course. Such
    // lengths are z times UNIT_M, not plain z.
    m_rival->autoStopLength = Course::LENGTH * UNIT_M - m_rival->brakingDistance();

    _touch = false;
    float lit = 0.0f;  // seconds that the lamps still answer a finger that is too early
    for (const Phase* phase = std::begin(PHASES); phase != std::end(PHASES); ++phase) {
        for (Car* car : {m_car.get(), m_rival.get()}) car->SetAction(phase->mode, phase->duration);
        m_streamLine.density = phase->lineDensity;
        m_streamLine.speedRatio = phase->lineSpeed;
        float elapsed = 0.0f;
        do {
            elapsed += AverageFrame();
            _speedMeter.speed = m_car->speed();
            // The test keeps gears of duration 0 from dividing by zero. In third gear the ratio
            // climbs evenly: 0.75 s of 1.5 s give 0.5.
            _speedMeter.rpmRatio = phase->duration > 0.0f ? elapsed / phase->duration : 0.0f;
            Play_CameraCommon(elapsed < TRACKING_WAIT ? -1.0f : phase->trackingRatio);
            RaisePitch();
            // exchange uses up the tap: during acceleration it lights the lamps for 0.35 s and
            // doesn't brake.
            lit = std::exchange(_touch, false) ? 0.35f : lit - AverageFrame();
            m_car->LightLamps(lit > 0.0f);
            co_await NextFrame();
        } while (elapsed <= phase->duration);
    }
    m_car->LightLamps(false);
}

// The nearer the fence, the higher the engine, a semitone at a time; at full speed the road is felt, too.
void ChickenRace::RaisePitch() {
    if (m_car->mode() == Car::MODE::ACCELL_3RD) m_camera.Shake(ROAD_SHAKE, ROAD_SHAKE);
    // Whole semitones, 12 to an octave, less 5: the pitch starts at 2^(-5/12) = 0.75, is 1 after
    // five steps and reaches 2^(9/12) = 1.68 at the fence. Beyond it the clamp holds it there.
    const float steps = std::floor(std::clamp(m_car->z() / Course::LENGTH, 0.0f, 1.0f) * SEMITONES);
    SetPitchSeControll(SeType::CHOROCAR_ENGINE1, std::exp2((steps - 5.0f) / 12.0f));
    if (m_camera.obj->transform().LocalPosition().z > START_AREA_END) m_course.HideStart();
}

Routine ChickenRace::BrakeByTap() {
    if (debSetResultControllType()) m_car->autoStopLength = GetBrakePosZ(DebPlayData(0.0f));
    // Drops a tap left over from the acceleration, which would otherwise brake at once.
    _touch = false;
    // The loop also ends if the car brakes or stops without a tap; the data are sent in that case
    // too.
    while (m_car->isRunning() && !m_car->isBraking()) {
        if (_touch) {
            m_car->SetAction(Car::MODE::BRAKE);
            break;
        }
        Play_CameraCommon(PHASES[2].trackingRatio);
        RaisePitch();
        co_await NextFrame();
    }
    SendPlayData();
}

void ChickenRace::SendPlayData() {
    // In the same scale as _recieveBrakePosZ. BrakeByTap doesn't wait a frame between the tap and
    // this line, so the position is that of the tap.
    const float brakePos = m_car->z() * UNIT_M;
    // The value first: once the others know where to brake, nothing may be missing.
    SendGamePlayData(_activePlayer_UserId, SetZeroPlayData(ValueOf(brakePos)), false);
    SendRunMessage({ConvertToFixedDecimal(brakePos)});
}

// On phones that look on, and where the computer plays.
Routine ChickenRace::BrakeLikeTheOthers() {
    ReceiveRunMessage();
    while (!FindBrakePos()) {
        Play_CameraCommon(PHASES[2].trackingRatio);
        RaisePitch();
        co_await NextFrame();
    }
    _EndResultWaitSync();
    m_car->autoStopLength = _recieveBrakePosZ;
    if (resultWaitSyncStart) m_car->SetAction(Car::MODE::ACCELL_3RD);  // it has to come back
    while (!m_car->isBraking() && m_car->mode() != Car::MODE::WAIT) {
        Play_CameraCommon(PHASES[2].trackingRatio);
        RaisePitch();
        co_await NextFrame();
    }
}

// Asked once a frame whether the search for the braking point is over. A known position that the
// car hasn't passed ends it at once. If the car is past it, the search goes on until the car is in
// WAIT and the wait for the result has started, and then 0.6 s more, added up in m_lateTime. With
// no position yet, received play data supply one. Otherwise a timeout in WAIT or a substitute ends
// the search.
bool ChickenRace::FindBrakePos() {
    if (_recieveBrakePosZ > 0.0f) {
        if (m_car->z() <= _recieveBrakePosZ * UNIT_CM) return true;
        if (resultWaitSyncStart && (m_lateTime += AverageFrame()) >= LATE_BRAKE_DELAY) return true;
    } else if (IsReceivePlayData()) {
        _recieveBrakePosZ = GetBrakePosZ(ActivePlayerPlayData().m_playData);
        return true;
    }
    if (m_car->mode() == Car::MODE::WAIT) {
        if (!resultWaitSyncStart) _StartResultWaitSync(0.0f);
        if (!IsReceivePlayData() && WaitResultSyncTimeout()) {
            SaveGamePlayDataOver(_activePlayer_UserId, m_playMode());
            return true;
        }
    }
    if (!PlaysSubstitute() || IsReceivePlayData()) return false;
    TakeSubstitute();
    return true;
}

// All phones find the same value.
void ChickenRace::TakeSubstitute() {
    const Drawn drawn = ActiveDrawn();
    // A speedRatio of 1 gives 0, one that is lower by half of maxSpeedRandomRatio gives 1, by all
    // of it 2. std::min then keeps the value passed on from rising above THRESHOLD_OVER.
    const float beyond = (1.0f - drawn.speedRatio) / maxSpeedRandomRatio * 2.0f;  // up to 2 m over the edge
    _recieveBrakePosZ = SubstitutePlay(IsPractice() ? drawn.brakePosPractice : drawn.brakePos,
                                       GetBrakePosZ(std::min(-beyond, THRESHOLD_OVER)));
    SaveGamePlayData(_activePlayer_UserId, ValueOf(_recieveBrakePosZ), m_playMode(), false);
}

}  // namespace game::chickenrace
