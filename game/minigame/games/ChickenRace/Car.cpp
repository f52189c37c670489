/*
 * Builds the two cars of the race from a table of looks, then drives, brakes and draws them. A
 * mode set through SetAction decides what Exec does in a frame: Accelerate eases the speed and
 * moves the car, Brake lets the way left run out and then sets STOP by itself. Beside Brake runs
 * the routine StopAction, which squashes the body, swaps its picture and sets _skid, and from then
 * on Brake makes smoke and rubber. Build has to come first, since the rest works on the widgets it
 * puts up, and PosReset brings the car back to STANDBY for a new turn.
 */
#include "game/minigame/games/ChickenRace/Car.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/TrailRenderer.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/games/ChickenRace/ChickenRace.h"

namespace game::chickenrace {
namespace {

// Lamps as places on the road; the body's middle is the car's own place.
struct Look {
    std::string_view name, bodyA, bodyB;
    float x;
    Order depth;
    // Build takes x off these to get places on the body: the left lamp of the first car is at 14.2
    // - 55 = -40.8.
    Vec3 lampsA[2], lampsB[2];  // left, right
    Vec3 lampScaleB;
    Color lampColorB;
    // Both lists are counted sideways from the car's own place. They may have no more entries than
    // _tireMarks, which is four.
    std::array<float, 2> skidPos_Accel;
    std::array<float, 4> skidPos_Brake;
};
constexpr Look LOOKS[] = {
    {"Car",
     "car1_a",
     "car1_b",
     55.0f,
     Depths::PLAYER_CAR,
     {{14.2f, 43.6f}, {93.5f, 37.4f}},
     {{84.9f, 40.9f, -30.0f}, {129.5f, 51.7f, -10.0f}},
     {1.8f, 1.2f},
     {0.8784314f, 0.2431372f, 0.2745422f, 0.8705882f},
     {-20.0f, 40.0f},
     {-25.0f, -5.0f, 10.0f, 40.0f}},
    {"Car2P",
     "car2_a",
     "car2_b",
     -100.0f,
     Depths::RIVAL_CAR,
     {{-129.8f, 43.3f}, {-67.8f, 39.6f}},
     {{-157.0f, 50.4f, -30.0f}, {-153.8f, 38.1f, -10.0f}},
     {1.2f, 0.5f},
     {1.0f, 1.0f, 1.0f, 0.25f},
     {0.0f, 60.0f},
     {5.0f, 35.0f, 50.0f, 75.0f}},
};
constexpr Vec3 LAMP_SCALE_A{1.2f, 0.5f};
constexpr float LAMP_TURNS_B[] = {-30.0f, -45.0f};
constexpr std::string_view SIDES[] = {"L", "R"};

constexpr std::string_view HIGHLIGHTS[] = {"car_highlight_01", "car_highlight_02", "car_highlight_03"};
constexpr std::string_view WHEELS[] = {"car_wheel_01", "car_wheel_02", ""};
// Summed speed for one picture of the wheel. The sum grows by the speed at each call, so at 100
// km/h a picture stays for two calls.
constexpr float TIRE_FRAME = 200.0f;

constexpr float TRAIL_WIDTH = 7.0f, TRAIL_SWING = 0.25f;
// 1 km/h is about 27.8 cm a second, so 180 km/h are 5000.
constexpr float CM_PER_KMH = 100000.0f / 3600.0f;  // a second
constexpr Vec3 ROOF{44.0f, 97.0f};                 // of the body in a skid
constexpr float SPIN_UNTIL = 0.75f;                // of an acceleration
constexpr float SMOKE_STEP = 50.0f;

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

Car* Car::Create(GameObject& game, int32_t index, ChickenRace& parent) {
    Car* car = Util::CreateObject<Car>(&game, std::string(LOOKS[index].name));
    car->Build(index, parent);
    return car;
}

void Car::Build(int32_t index, ChickenRace& parent) {
    _index = index;
    _parentClass = &parent;
    const Look& look = LOOKS[index];
    transform().SetLocalPosition({look.x, 0.0f});
    // PosReset puts the car back here, so it is taken before anything moves the car.
    _defaultPos = transform().LocalPosition();
    Order depth = look.depth;

    const auto lamp = [&](GameObject& on, size_t side, Vec3 place, Vec3 scale, Vec3 angles) {
        SpriteWidget* sprite = Put(on, "TailLamp" + std::string(SIDES[side]), "taillamp",
                                   place - Vec3(look.x, 0.0f), look.depth + 5, Pivot::CENTER, angles);
        sprite->SetMaterial(Assets::LoadResMaterial("Materials/", "taillamp"));
        sprite->transform().SetLocalScale(scale);
        return sprite;
    };
    // Two shadows and two bodies use up look.depth to look.depth + 3, so the wheel at + 4 is the
    // first thing above them, followed by lamps and highlight, egg and hen.
    for (GraphicType type : EnumValues<GraphicType>()) {
        const bool isB = type == GraphicType::BRAKE;
        Body& body = _bodies[static_cast<size_t>(type)];
        const std::string letter = isB ? "B" : "A";
        body.shadow = Put(gameObject(), "Shadow_" + letter, isB ? "car_shadow_b" : "car_shadow_a",
                          {0.0f, 1.0f, -8.0f}, depth++, Pivot::CENTER, Course::FLAT);
        body.sprite =
            Put(gameObject(), "Body_" + letter, isB ? look.bodyB : look.bodyA, {}, depth++, Pivot::BOTTOM);
        body.object = &body.sprite->gameObject();
        for (size_t side = 0; side < 2; ++side)
            body.lamps[side] =
                isB ? lamp(*body.object, side, look.lampsB[side], look.lampScaleB, {0.0f, LAMP_TURNS_B[side]})
                    : lamp(*body.object, side, look.lampsA[side], LAMP_SCALE_A, {});
    }
    // Children of a body are shown, hidden and squashed with it. So the wheel goes when the car
    // turns, and hen and egg can be seen only on the body in a skid.
    GameObject& bodyA = *_bodies[0].object;
    _wheel = Put(bodyA, "Wheel", WHEELS[0], {}, look.depth + 4, Pivot::BOTTOM);
    _tireHighLight = Put(bodyA, "Tire_HighLight", HIGHLIGHTS[0], {}, look.depth + 5, Pivot::BOTTOM);
    m_egg = Put(*_bodies[1].object, "Egg", "egg", {}, look.depth + 6, Pivot::BOTTOM);
    m_hen = Put(*_bodies[1].object, "Hen", "hen", ROOF, look.depth + 7, Pivot::BOTTOM);
    _effPoint = Util::CreateGameObject(&gameObject(), "EffPoint");
    _effPoint->transform().SetLocalPosition({0.0f, 60.0f});

    const float pixel = transform().LossyScale().x;  // trails are as wide as the world has it
    for (size_t side = 0; side < 2; ++side) {
        // These two hang on the car itself and not on a body, so that their trails live on when
        // the bodies are swapped. Exec leads them after the lamps of the body shown.
        _trailLamps[side] = lamp(gameObject(), side, look.lampsA[side], LAMP_SCALE_A, {});
        TrailRenderer* trail = _trailLamps[side]->gameObject().AddComponent<TrailRenderer>();
        trail->SetSortingOrder(1);
        trail->SetWidth(TRAIL_WIDTH * pixel, 0.0f);
        trail->SetColors(Color::Rgb(0xFF3B6B, 0.8f), Color::Rgb(0xFF3B6B, 0.0f));
        trail->SetMinDistance(20.0f * pixel);
        _trails[side] = trail;
    }
    // Children of the car's parent, so the rubber stays on the road while the car drives on.
    for (TireMarkEffectStat& mark : _tireMarks)
        mark.sprite = Put(*gameObject().Parent(), "TireMark", "tiremark", {}, Depths::TIRE_MARK,
                          Pivot::BOTTOM, Course::FLAT);
    // Has to come after all the car's widgets are made: one added later would be missed by
    // PosReset, AddDepth and TopDepth. The flag takes in hidden ones too. The tyre marks aren't
    // below the car and keep their depth.
    for (Widget* widget : gameObject().GetComponentsBelow<Widget>(true))
        _defaultDepths.emplace_back(widget, widget->Depth());
}

void Car::PosReset() {
    gameObject().SetActive(true);
    // A routine still at work from the last turn would otherwise swap the body after the reset.
    EndStopAction();
    transform().SetLocalPosition(_defaultPos);
    transform().SetLocalAngles({});
    for (auto& [widget, depth] : _defaultDepths) widget->SetDepth(depth);
    SetDispShadow(true);
    m_hen->gameObject().SetActive(false);
    m_egg->gameObject().SetActive(false);
    _speed = 0.0f;
    for (TireMarkEffectStat& mark : _tireMarks) {
        // Height 0 wipes the rubber off the road, and an inactive mark gets a new starting place
        // at the next skid.
        mark.sprite->SetHeight(0);
        mark.active = false;
    }
    // Forced, because the car may be in STANDBY already, and SetAction would then leave picture,
    // lamps and timers as they are.
    SetAction(MODE::STANDBY, 0.0f, DEFAULT_TRAIL_TIME, true);
}

// ---------------------------------------------------------------------------------------------------------
// Modes

void Car::SetAction(MODE actionMode, float duration, float trailTime, bool forceChange) {
    // Asking for the current mode again changes nothing, so its time and its starting speed run
    // on.
    if (_mode == actionMode && !forceChange) return;
    // The next acceleration eases from the speed the car has now, so changing gear makes no jump.
    _speed_Base = _speed;
    _mode = actionMode;
    _actionDuration = duration;
    _actionTime = 0.0f;
    _effCounter = 0;
    _firstBrakeFrame = true;
    _skid = false;
    _beforeCarPos = transform().LocalPosition();
    _isRunning = actionMode != MODE::STANDBY && actionMode != MODE::STOP && actionMode != MODE::WAIT;
    switch (actionMode) {
        case MODE::STANDBY: return CarGraphicChange(GraphicType::DEF, true, 0.0f);
        // StopAction swaps the picture after its first two squashes, 0.05 + 0.1 seconds into
        // braking.
        case MODE::BRAKE: return;  // the body turns a little later
        case MODE::STOP: return CarGraphicChange(GraphicType::BRAKE, true, trailTime);
        default: return CarGraphicChange(GraphicType::DEF, false, trailTime);
    }
}

void Car::Exec() {
    switch (_mode) {
        case MODE::STANDBY:
            MoveBodies(Chance().Float(-1.0f, 1.0f));
            // The counter goes 0 to 3 and the lamps change at 0 and 2 only: two frames lit, two
            // frames dark.
            _tailLampCou = (_tailLampCou + 1) % 4;
            if (_tailLampCou % 2 == 0)
                for (const auto& lamp : _trailLamps) lamp->SetAlpha(_tailLampCou == 0 ? 0.5f : 0.0f);
            break;
        case MODE::BRAKE: Brake(); break;
        case MODE::STOP: {
            Vec3 angles = transform().LocalAngles();
            // Brings the angle to -180 to 180 so that it shrinks towards upright the short way:
            // 359 becomes -1 and then -0.75, where 359 * 0.75 would throw the car round to 269.
            if (angles.z > 180.0f) angles.z -= 360.0f;
            angles.z *= 0.75f;
            transform().SetLocalAngles(angles);
            break;
        }
        case MODE::WAIT: break;
        default: Accelerate();
    }
    // Tested after the mode's own step, so it sees this frame's place. WAIT is left out, or the
    // car would enter it anew in each frame. The routine is ended as well, since it could still
    // turn the body of a car that has left the road.
    if (_mode != MODE::WAIT && z() > Course::LENGTH) {
        SetAction(MODE::WAIT);
        if (speedMeterActive) _parentClass->speedMeter().Reset();
        EndStopAction();
    }
    // Softly, so that the trails swing when the body turns.
    const Body& body = _bodies[static_cast<size_t>(_graphic)];
    // The picture's lamp is brought into the car's coordinates, and the trail lamp goes a quarter
    // of the way there in a frame. After four frames about 0.32 of the distance is left.
    for (size_t side = 0; side < 2; ++side) {
        Transform& lamp = _trailLamps[side]->transform();
        const Vec3 place = transform().ToLocal(body.lamps[side]->transform().Position());
        lamp.SetLocalPosition(Lerp(lamp.LocalPosition(), place, TRAIL_SWING));
    }
}

void Car::Accelerate() {
    // Part of the acceleration done, held at 1 afterwards. A duration of 0 counts as done at once,
    // which also avoids dividing by it.
    const float t = _actionDuration > 0.0f ? std::min(_actionTime / _actionDuration, 1.0f) : 1.0f;
    const float delta = _parentClass->AverageFrame();
    const float target = maxSpeeds[static_cast<size_t>(_mode) - static_cast<size_t>(MODE::ACCELL_1ST)];
    // Worked out afresh from the starting speed each time, so the wobble added below doesn't pile
    // up from frame to frame.
    _speed = MyTween::EaseCircOut(_speed_Base, target, t);
    _actionTime += delta;
    // The wobble is a cosine with a period of two seconds: +speedAdjust at 0, -speedAdjust after
    // one. Taking off 2 keeps the phase and the counter small.
    _speed_AdjustCou += delta;
    if (_speed_AdjustCou > 2.0f) _speed_AdjustCou -= 2.0f;
    _speed += static_cast<float>(Cos(static_cast<double>(_speed_AdjustCou * PI))) * speedAdjust;

    // Shakes up to 10 high when the acceleration starts and up to 5 when it is done.
    MoveBodies(((1.0f - t) * 5.0f + 5.0f) * Chance().Float(0.0f, 1.0f));
    if (t < SPIN_UNTIL) AccelerationSmoke();
    Skid(t < SPIN_UNTIL);
    TurnWheels();

    Vec3 place = transform().LocalPosition();
    place.z += _speed * CM_PER_KMH * delta * ChickenRace::adjustRunningSpeed;
    // The car is set back exactly onto the mark, so where it comes to stand doesn't depend on how
    // far the last frame carried it past.
    if (autoStopLength > 0.0f && place.z > autoStopLength * ChickenRace::UNIT_CM) {
        SetAction(MODE::BRAKE);
        place.z = autoStopLength * ChickenRace::UNIT_CM;
    }
    transform().SetLocalPosition(place);
    // Noted in each frame of acceleration, so that it holds the right place whenever BRAKE is set,
    // from here or from outside.
    _brakingPos = place;
}

// Goes by the top speed of the third gear, not by the speed at the moment. With 20 m at 180 km/h,
// a car that reaches 171 needs 20 * 171 / 180 = 19 m.
float Car::brakingDistance() const { return brakingDistanceMax * maxSpeeds.back() / maxSpeed; }

void Car::Brake() {
    // _speed stays at what it was when braking began; only the step shrinks.
    const float way = brakingDistance() * ChickenRace::UNIT_CM;
    const float target = _brakingPos.z + way;
    const float left = target - z();
    if (speedMeterActive) {
        SpeedMeter& meter = _parentClass->speedMeter();
        meter.useNeedleIdling = false;
        // The needle falls with the way left: 180 km/h shows as 90 when half of the way is gone.
        meter.speed = left / way * _speed;
        meter.rpmRatio = left / way;
    }
    // In cm a second, so the car slows as the way left shrinks, and it goes no faster than when
    // braking began. With a power of 0.999 and 10 m left that is 999 + 2.5. It falls below
    // STOP_MOVE_DISTANCE about 9.5 cm before the target, and there the car stands.
    float step = std::min(brakingPower * left + 2.5f, _speed * CM_PER_KMH);
    Vec3 place = transform().LocalPosition();
    place.z += step * _parentClass->AverageFrame();
    transform().SetLocalPosition(place);
    // A long frame may carry it past the target; a step of 0 ends the braking in the same frame.
    if (place.z > target) step = 0.0f;
    if (_firstBrakeFrame) {
        _firstBrakeFrame = false;
        // The handle is kept so that EndStopAction can break the routine off.
        _stopAction = StartRoutine(StopAction());
        _beforeCarPos = place;
    }
    if (_skid) {
        BrakingSmoke();
        MoveBodies(step * Chance().Float(0.0f, 1.0f) * 0.01f);
        Skid(true);
    }
    ++_effCounter;
    if (step >= STOP_MOVE_DISTANCE) return;
    // Before the mode changes: Skid picks its wheels by _mode, and under STOP it would end two of
    // the four marks.
    Skid(false);
    SetAction(MODE::STOP);
    if (speedMeterActive) _parentClass->speedMeter().Reset();
}

// The car ducks, jumps, and lands across the road.
Routine Car::StopAction() {
    SetTrails(true, DEFAULT_TRAIL_TIME);
    // Looks up the body shown at each call: the first two squashes act on the one from behind, the
    // last two on the one in a skid.
    const auto squash = [this](Vec3 scale, float time) {
        return MyTween::Add(_bodies[static_cast<size_t>(_graphic)].object.get(), time)
            ->Scale(scale, &MyTween::EaseCubicInOut)
            ->waitForTweenFinish;
    };
    co_await squash({1.2f, 0.8f, 1.0f}, 0.05f);
    co_await squash({0.8f, 1.2f, 1.0f}, 0.1f);
    CarGraphicChange(GraphicType::BRAKE, true, DEFAULT_TRAIL_TIME);
    co_await squash({1.2f, 0.8f, 1.0f}, 0.1f);
    co_await squash({1.0f, 1.0f, 1.0f}, 0.05f);
    MoveBodies(0.0f);
    // Brake reads this from its next frame on and starts smoke, rubber and shaking, which would
    // disturb the jump before.
    _skid = true;
}

void Car::EndStopAction() {
    // Both bodies are put right, because the squashing passes from one to the other and a tween
    // broken off leaves its scale half-way.
    _stopAction.Stop();
    for (const Body& body : _bodies) {
        Util::ClearMyTween(body.object.get());
        body.object->transform().SetLocalScale(Scale(1.0f));
    }
}

// ---------------------------------------------------------------------------------------------------------
// Pictures

void Car::CarGraphicChange(GraphicType type, bool tailLamp, float trailTime) {
    _graphic = type;
    for (GraphicType one : EnumValues<GraphicType>()) {
        const Body& body = _bodies[static_cast<size_t>(one)];
        body.object->SetActive(one == type);
        body.shadow->gameObject().SetActive(one == type);
        // Here the lamps of the body from behind go out whatever tailLamp says; LightLamps can
        // light them until the next change of picture.
        for (const auto& lamp : body.lamps)
            lamp->gameObject().SetActive(tailLamp && one == GraphicType::BRAKE);
    }
    // Build leaves the colour alone, so the lamps of the skidding body get theirs here.
    for (const auto& lamp : _bodies[1].lamps) lamp->SetColor(LOOKS[_index].lampColorB);
    SetTrails(tailLamp, trailTime);
}

void Car::LightLamps(bool on) {
    for (const auto& lamp : _bodies[0].lamps) lamp->gameObject().SetActive(on);
}

void Car::SetTrails(bool shown, float time) {
    for (size_t side = 0; side < 2; ++side) {
        _trailLamps[side]->gameObject().SetActive(shown);
        // Undoes the flicker of STANDBY, which may have left the lamps at 0.
        _trailLamps[side]->SetAlpha(0.5f);
        _trails[side]->SetTime(time);
    }
}

void Car::MoveBodies(float up) {
    // Both are moved, so a swap of pictures doesn't show as a jump.
    for (const Body& body : _bodies) body.object->transform().SetLocalPosition({0.0f, up});
}

void Car::TurnWheels() {
    _tireAnimeCounter += _speed;
    if (_tireAnimeCounter > TIRE_FRAME * 3.0f) _tireAnimeCounter -= TIRE_FRAME * 3.0f;
    // The clamp is needed: a counter of exactly 600 isn't wrapped above, and 600 / 200 would give
    // a fourth picture.
    const auto frame =
        static_cast<size_t>(std::clamp(ToInt(static_cast<double>(_tireAnimeCounter / TIRE_FRAME)), 0, 2));
    _tireHighLight->SetSpriteName(std::string(HIGHLIGHTS[frame]));
    _wheel->SetSpriteName(std::string(WHEELS[frame]));
}

void Car::Tremble() {
    // In STOP Exec takes a quarter off the tilt in each frame, so with one call a frame it stays
    // within 1.5 / 0.25 = 6 degrees.
    if (_mode != MODE::STOP) return;
    const Vec3 angles = transform().LocalAngles();
    transform().SetLocalAngles({angles.x, angles.y, angles.z + Chance().Float(-1.5f, 1.5f)});
}

// Flies her in from 70 to the left and 190 above, falling fast at first and softly at the end,
// with four beats of the wings. The car should be in STOP, which shows the body she sits on.
// PosReset hides hen and egg again.
Routine Car::HenSettles() {
    constexpr float FLIGHT = 0.6f, HEIGHT = 190.0f, SITS = 0.7f, ROLL = 0.7f;
    GameObject& hen = m_hen->gameObject();
    hen.SetActive(true);
    for (float part = 0.0f; part < 1.0f; part += Time::Delta() / FLIGHT) {
        const float flutter = SinDegrees(part * 1440.0f), rest = 1.0f - part;
        hen.transform().SetLocalPosition(ROOF + Vec3(-70.0f * rest, HEIGHT * rest * rest));
        hen.transform().SetLocalScale({1.0f + 0.15f * flutter, 1.0f - 0.15f * flutter, 1.0f});
        co_await NextFrame();
    }
    // The loop ends without a frame at part 1, so her seat is set exactly.
    hen.transform().SetLocalPosition(ROOF);
    Sound(SeType::DENSHA_JUMP, 0.8f);
    for (float time = 0.0f; time < SITS; time += Time::Delta()) {  // she makes herself comfortable
        // Without its sign the full sine wave gives two presses.
        const float press = std::abs(SinDegrees(time / SITS * 360.0f));
        hen.transform().SetLocalScale({1.0f + 0.12f * press, 1.0f - 0.2f * press, 1.0f});
        co_await NextFrame();
    }
    GameObject& egg = m_egg->gameObject();
    egg.SetActive(true);
    Sound(SeType::FLYMOON_PIKU);
    for (float part = 0.0f; part < 1.0f; part += Time::Delta() / ROLL) {  // down the roof, behind her
        // It moves from 22 to 38 left of her, hops 26 high on the way and turns once.
        egg.transform().SetLocalPosition(ROOF +
                                         Vec3(-22.0f - 16.0f * part, 26.0f * SinDegrees(180.0f * part)));
        egg.transform().SetLocalAngles({0.0f, 0.0f, 360.0f * part});
        hen.transform().SetLocalScale({1.0f, 1.0f + 0.12f * SinDegrees(180.0f * part), 1.0f});
        co_await NextFrame();
    }
}

void Car::SetDispShadow(bool on) {
    // Done by alpha, because CarGraphicChange switches the shadow objects on and off and would
    // undo a hidden one.
    for (const Body& body : _bodies) body.shadow->SetAlpha(on ? SHADOW_ALPHA : 0.0f);
}

Order Car::depth() const { return _bodies[static_cast<size_t>(_graphic)].sprite->Depth(); }

void Car::AddDepth(Order add) {
    // Adds to the present depth, so calls sum up until PosReset restores the first values.
    for (auto& [widget, depth] : _defaultDepths) widget->SetDepth(widget->Depth() + add);
}

Order Car::TopDepth() const {
    Order top = depth();
    // Hidden widgets count too, the hen among them, so what is put above this stays above when she
    // appears.
    for (const auto& [widget, first] : _defaultDepths) top = std::max(top, widget->Depth());
    return top;
}

Vec3 Car::EffPoint() const { return _effPoint->transform().Position(); }

// ---------------------------------------------------------------------------------------------------------
// Rubber and smoke

void Car::Skid(bool active) {
    const Look& look = LOOKS[_index];
    const Vec3 place = transform().LocalPosition();
    const std::span<const float> offsets = _mode == MODE::BRAKE ? std::span<const float>(look.skidPos_Brake)
                                                                : std::span<const float>(look.skidPos_Accel);
    for (size_t i = 0; i < offsets.size(); ++i) {
        TireMarkEffectStat& mark = _tireMarks[i];
        // The start is fixed when a skid begins and the height then grows with the way: 1000 cm
        // on, the mark is 1000 + 20 - 70 = 950 long. When the skid ends it stays as it is. Braking
        // uses the same sprites as accelerating, so it takes the old marks away.
        if (active && !mark.active)
            mark.sprite->transform().SetLocalPosition({place.x + offsets[i], 0.0f, place.z - 20.0f});
        mark.active = active;
        if (active)
            mark.sprite->SetHeight(RoundToInt(
                static_cast<double>(std::abs(place.z - mark.sprite->transform().LocalPosition().z - 70.0f))));
    }
}

void Car::AccelerationSmoke() {
    const Vec3 place = transform().LocalPosition();
    const float gone = std::abs(place.z - _beforeCarPos.z);
    // Smokes at the third call or after more than 50 cm, whichever comes first.
    if (++_effCounter < 3 && gone <= SMOKE_STEP) return;
    const std::array<float, 2>& wheels = LOOKS[_index].skidPos_Accel;
    // A fast frame is filled with more puffs: after 120 cm steps is 2, which makes three pairs,
    // set 0, 50 and 150 along z and each one lower than the last.
    const int32_t steps = RoundToInt(static_cast<double>(gone / SMOKE_STEP));
    for (int32_t k = 0; k <= steps; ++k) {
        const float n = static_cast<float>(k + 1);
        const Vec3 behind{-10.0f * n, -20.0f * n, SMOKE_STEP * static_cast<float>(k) * n * 0.5f};
        const float spin = Chance().Float(-10.0f, 10.0f);
        for (size_t i = 0; i < 2; ++i)
            Puff(place + Vec3(wheels[i], 0.0f) + behind, {i == 0 ? -2.0f : 2.0f, 1.0f, -2.5f}, spin);
    }
    _effCounter = 0;
    _beforeCarPos = place;
}

void Car::BrakingSmoke() {
    const Vec3 place = transform().LocalPosition();
    const float gone = std::abs(place.z - _beforeCarPos.z);
    if (++_effCounter <= 10 && gone <= SMOKE_STEP) return;
    const int32_t steps = RoundToInt(static_cast<double>(gone / SMOKE_STEP));
    for (int32_t k = 0; k <= steps; ++k) {
        // The gaps widen towards the back: 50, 100 and 200 cm behind the car for k = 0, 1 and 2,
        // with a puff at each of four wheels.
        const float behind = SMOKE_STEP * (1.0f + static_cast<float>(k) * static_cast<float>(k + 1) * 0.5f);
        for (float wheel : LOOKS[_index].skidPos_Brake)
            Puff(place + Vec3(wheel, 0.0f, -behind), {Chance().Float(-2.0f, 2.0f), 0.0f, -5.0f},
                 Chance().Float(-10.0f, 10.0f));
    }
    _effCounter = 0;
    _beforeCarPos = place;
}

void Car::Puff(Vec3 pos, Vec3 move, float rotationSpeed) {
    UIEffect_Smork& smoke = _parentClass->smoke();
    // The emitter belongs to the game and both cars use it, so its settings are written anew
    // before each puff.
    static_cast<SmorkTuning&>(smoke) = {.startScale = 0.25f,
                                        .startAlpha = 0.75f,
                                        .alphaRate = 0.015f,
                                        .scaleupRate = 0.025f,
                                        .rotationSpeed = rotationSpeed,
                                        .floatingRate = 0.02f,
                                        .slowdownRate = 0.01f};
    // pos is in the coordinates of the car's parent, like the car's own place. One above the body
    // shown, so the smoke covers it.
    smoke.Generate(gameObject().Parent()->transform().ToWorld(pos), move, static_cast<int32_t>(depth()) + 1);
}

}  // namespace game::chickenrace
