/*
 * Builds the rolled row of desks with its figures and plays the car's trips and the senior's
 * scenes on it. Build comes first, since it fills the references that the other methods use
 * without a check. SetCourse keeps the Course, lays out desks, pads, goal line, bucket and figures
 * by it, and so undoes what WakeSenpai and BreakDesk moved. Reset restores what is shown but not
 * where desks and figures stand, so a turn after such an ending needs both. The scenes are
 * routines made of tweens and frame loops, and they share one ring of puffs.
 */
#include "game/minigame/games/Tyorocar/Classroom.h"

#include <cmath>

#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Time.h"
#include "engine/widget/HitBox.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/PuffLife.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/framework/viewers/ViewerParts.h"

namespace game::tyorocar {
namespace {

// Clockwise, hence the minus. Children inherit it, so a child of something rolled that got it as
// well would be turned by 60 degrees.
constexpr Vec3 ROLL{0, 0, -Classroom::DESK_ANGLE};
constexpr Vec3 FRONT_EDGE{70, -121};   // of the desks, from the row's line
// Added to the nose's position it gives the picture's: a nose at 2470 puts the car at 2380.
constexpr Vec3 CAR_NOSE{-90, 0};       // the car is measured at its nose
constexpr Vec3 HAND_OFFSET{-315, 30};  // behind the car
constexpr float HIDDEN_X = 1100.0f, CAR_TIME = 0.38f;
constexpr Vec3 SENPAI_OFFSET{210, 40}, BUBBLE_OFFSET{-150, 300};
constexpr Vec3 TOUCH_SIZE{640, 520};  // a finger is thicker than the car
constexpr size_t PUFFS = 24;
// Higher orders cover lower ones. The desks count down from ROW in threes, to -41 for the eighth,
// and so stay above the floor's things at -99 and -98.
constexpr Order FLOOR = -100, ROW = -20, LINES = -10, THINGS = 1;
constexpr Vec3 RULER{-120, -110, 0};            // beside the lane, from where the car starts
constexpr Vec3 NOSE{-150, 200}, EYE{-79, 237};  // of the sleeper, on the screen

// What lies about on the floor, before the row and behind it.
struct FloorRow {
    std::string_view picture;
    Vec2 at;
};
// One stretch of floor, which Build repeats. Each thing keeps at least 560 away from the row's
// line, and each x stays below FLOOR_LENGTH, so that one round doesn't reach into the next.
constexpr FloorRow FLOOR_THINGS[] = {
    {"floor_satchel", {150, -640}}, {"floor_chair", {250, 760}},   {"floor_shoes", {480, -900}},
    {"floor_chalk", {640, 600}},    {"floor_chair", {900, -680}},  {"floor_broom", {1000, 860}},
    {"floor_chalk", {1260, -960}},  {"floor_shoes", {1400, 620}},  {"floor_broom", {1650, -660}},
    {"floor_chair", {1800, 900}},   {"floor_shoes", {2080, -980}}, {"floor_satchel", {2180, 640}},
    {"floor_chair", {2480, -760}},  {"floor_chalk", {2560, 880}},  {"floor_chalk", {2800, -560}}};
constexpr float FLOOR_LENGTH = 3000.0f;  // then it begins anew
constexpr float TIDY = 500.0f;           // before the end of the row
constexpr Vec3 BLACKBOARD{-310, 560};    // on the screen, at the end of the row
constexpr float WATER = 96.0f;           // above the bucket's middle
constexpr Color CLEAR{1, 1, 1, 0};

// For Scale tweens. The life is set up anew from part on each call, its first value running from
// 0.4 to 1 and its second from 1 to 0, so nothing has to be kept between frames.
float EasePuff(float from, float to, float part) {
    PuffLife life;
    life.Begin(0.4f + 0.6f * part, 1.0f - part);
    return from + (to - from) * life.Size();
}
// Up fast, down slowly.
float EaseSplash(float from, float to, float part) {
    // The root puts the peak at a quarter of the time: part 0.25 gives 90 degrees and thus the
    // full size. Part 1 gives 180 degrees, so the tween ends where it began and not at its target.
    return from + (to - from) * SinDegrees(180.0f * std::sqrt(part));
}

// What is so far away on the screen, whatever the row's slope.
constexpr Vec3 OnScreen(float right, float up) {
    // Turns the offset by -30 degrees, as ROLL does: 100 to the right becomes (86.6, -50), 100 up
    // becomes (50, 86.6). Offsets simply add up, so they can be chained.
    constexpr float COS = 0.8660254f, SIN = 0.5f;
    return {right * COS + up * SIN, up * COS - right * SIN};
}

// On a desk: how far along it, and how deep
struct StationeryRow {
    std::string_view picture;
    float along, depth;
};
constexpr StationeryRow STATIONERY[] = {
    {"pencil_01", 980, 500}, {"eraser_01", 420, 510}, {"ruler_01", 900, 40},    {"pencil_01", 300, 40},
    {"ruler_01", 520, 490},  {"eraser_01", 1180, 60}, {"eraser_01", 1000, 520}, {"pencil_01", 620, 30}};

}  // namespace

// The position and the roll are both relative to the parent. Under a parent that is itself rolled,
// the caller has to set the angles again afterwards.
SpriteRenderer* Classroom::AddUpright(GameObject& parent, std::string name, std::string_view picture,
                                      Order order, Vec3 pos) {
    SpriteRenderer* sprite = CreateRenderer(&parent, std::move(name), ATLAS, picture);
    sprite->SetSortingOrder(order);
    sprite->transform().SetLocalPosition(pos);
    sprite->transform().SetLocalAngles(ROLL);
    return sprite;
}

GameObject& Classroom::Car() const { return m_car->gameObject(); }

void Classroom::Build() {
    SpriteRenderer* floor = AddUpright(gameObject(), "Floor", "floor_01", FLOOR, {7000, -400});
    floor->SetFill(SpriteFill::TILED);
    floor->SetSize({32000, 28000});

    // Goes by the longest row, 8 * 1408 = 11264 without pads, which makes four rounds of the list.
    // SetCourse then hides what lies too near the end of the actual row.
    for (float start = 0; start < Course::DESKS_MAX * Course::DESK_LENGTH; start += FLOOR_LENGTH)
        for (const FloorRow& row : FLOOR_THINGS)
            m_litter.push_back(
                AddUpright(gameObject(), "litter", row.picture, FLOOR + 1, Vec3(row.at) + Vec3(start, 0)));

    m_blackboard = AddUpright(gameObject(), "Blackboard", "blackboard", FLOOR + 1);

    // The farther desk is behind the nearer one.
    for (int32_t i = 0; i < Course::DESKS_MAX; ++i) {
        // Steps of 3 leave room for a desk's stationery at order + 1, still under the nearer desk:
        // the second desk has -23, its things -22, the first desk -20.
        const Order order = ROW - 3 * i;
        SpriteRenderer* desk =
            AddUpright(gameObject(), "courseParts" + std::to_string(i + 1), "desk_01", order);
        coursePartsObj.push_back(desk);
        for (size_t k = 0; k < 2; ++k) {
            // Two things to a desk, so the list of eight is used up after four desks, and the
            // fifth looks like the first again.
            const StationeryRow& thing = STATIONERY[(static_cast<size_t>(i) * 2 + k) % std::size(STATIONERY)];
            // From the desk's own axes to its picture, where they run at 30 and 150 degrees: 980
            // along and 500 deep gives about (416, 740). With the desk's roll added, "along" runs
            // exactly along x.
            const Vec3 pos(0.8660254f * (thing.along - thing.depth), 0.5f * (thing.along + thing.depth));
            // The desk's roll is inherited, so the thing's own angles go back to zero.
            AddUpright(desk->gameObject(), "stationery", thing.picture, order + 1, pos)
                ->transform()
                .SetLocalAngles({});
        }
    }
    for (int32_t i = 0; i < 2; ++i)
        deskPadObj.push_back(
            AddUpright(gameObject(), "Pad" + std::to_string(i + 1), "deskpad_01", LINES - 1));
    // At x 2670 on the front edge. Followed along the desks' depth, that point meets the lane at
    // about 2510, 40 past START_X, where the car's nose waits.
    startLine = AddUpright(gameObject(), "StartLine", "line_01", LINES, FRONT_EDGE + Vec3(2600, 0));
    // One remembers by it how far the practice's pull went.
    AddUpright(gameObject(), "Ruler", "ruler_pull", LINES, Vec3(START_X, LANE_Y) + RULER)
        ->transform()
        .SetLocalAngles({});
    goalLine = AddUpright(gameObject(), "GoalLine", "line_goal", LINES);
    bucketObj = AddUpright(gameObject(), "Bucket", "bucket_01", THINGS);
    // Asleep or awake he sits behind the row, hence FLOOR + 1. Angry he stands in front of it,
    // above car and puffs.
    for (auto [face, name] :
         {std::pair(SenpaiFace::NORMAL, "senpai_normal"), std::pair(SenpaiFace::SLEEPING, "senpai_sleep"),
          std::pair(SenpaiFace::ANGER, "senpai_anger_01")})
        senpaiObj.Set(
            face, AddUpright(gameObject(), name, name, face == SenpaiFace::ANGER ? THINGS + 4 : FLOOR + 1));
    m_otherCar = AddUpright(gameObject(), "OtherCar", "mini_yellow_01", THINGS + 1);
    m_otherCar->SetColor(Color::Rgb(0x73E6FF));  // the yellow one in green
    m_trace = AddUpright(gameObject(), "Trace", "mini_yellow_01", THINGS);
    m_trace->SetColor({1, 1, 1, 0.4f});
    m_dunkedCar = AddUpright(gameObject(), "DunkedCar", "car_dunked", THINGS + 1);
    m_splash = AddUpright(gameObject(), "Splash", "splash", THINGS + 2);
    m_hit = CreateRenderer(&gameObject(), "Hit", ATLAS, "hit");
    m_hit->SetSortingOrder(THINGS + 5);
    m_eye = AddUpright(gameObject(), "Eye", "senpai_eye", FLOOR + 2);
    snot_bubble = AddUpright(gameObject(), "snot_bubble", "snotbubble", THINGS);
    pullPlayerObj = AddUpright(gameObject(), "pull_player", "hand_01", THINGS + 1);
    SpriteRenderer* sleeve =
        AddUpright(pullPlayerObj->gameObject(), "sleeve", "sleeve_player_01", THINGS, {-110, -46});
    // Relative to the hand, which is upright on the screen. There the lane climbs at 30 degrees,
    // so the sleeve runs back nearly along it.
    sleeve->transform().SetLocalAngles({0, 0, 32.7f});
    sleeve->transform().SetLocalScale({18, 1, 1});  // out of the widest picture
    m_car = AddUpright(gameObject(), "Car", "mini_yellow_01", THINGS + 2);
    m_car->gameObject().AddComponent<HitBox>()->SetSize(TOUCH_SIZE);
    // All puffs are made beforehand and stay active. An idle one is merely transparent.
    for (size_t i = 0; i < PUFFS; ++i) {
        m_puffs.push_back(AddUpright(gameObject(), "puff", "smog_01", THINGS + 3));
        m_puffs.back()->SetColor(CLEAR);
    }
}

// Can be called again for every course: whatever an earlier ending moved, turned or left in a
// tween is set anew here. Desks and pads beyond the course's number are hidden, not removed.
void Classroom::SetCourse(const Course& course) {
    m_course = course;
    for (size_t i = 0; i < coursePartsObj.size(); ++i) {
        SpriteRenderer& desk = *coursePartsObj[i];
        // A desk may still be falling from BreakDesk, and that tween would carry it away from its
        // new place.
        Util::ClearMyTween(&desk.gameObject());
        desk.gameObject().SetActive(static_cast<int32_t>(i) < course.desks);
        desk.transform().SetLocalPosition(FRONT_EDGE + Vec3(course.DeskStart(static_cast<int32_t>(i)), 0));
        desk.transform().SetLocalAngles(ROLL);
    }
    for (size_t i = 0; i < deskPadObj.size(); ++i) {
        SpriteRenderer& pad = *deskPadObj[i];
        Util::ClearMyTween(&pad.gameObject());
        pad.transform().SetLocalAngles(ROLL);
        pad.gameObject().SetActive(static_cast<int32_t>(i) < course.pads);
        pad.transform().SetLocalPosition(FRONT_EDGE + Vec3(course.PadStart(static_cast<int32_t>(i)), 0));
    }
    goalLine->transform().SetLocalPosition(FRONT_EDGE + Vec3(course.GoalLine(), 0));
    // Counted from the last camera position, so bucket and blackboard appear at the same spot of
    // the screen however long the row is.
    bucketObj->transform().SetLocalPosition(EndCameraPos() + OnScreen(360, -640));
    m_blackboard->transform().SetLocalPosition(EndCameraPos() + OnScreen(BLACKBOARD.x, BLACKBOARD.y));
    // The dunked car and the splash share this point, so the crown rises around the car.
    const Vec3 water = bucketObj->transform().LocalPosition() + OnScreen(0, WATER);
    m_dunkedCar->transform().SetLocalPosition(water);
    m_splash->transform().SetLocalPosition(water);
    // The end of the row is tidy: there is the bucket, and there he sits.
    for (const Ref<SpriteRenderer>& thing : m_litter)
        thing->gameObject().SetActive(thing->transform().LocalPosition().x < course.End() - TIDY);
    // All three faces get the same seat. The angry one is moved to his landing place only when he
    // comes.
    const Vec3 seat = Vec3(course.End(), 0) + SENPAI_OFFSET;
    for (const auto& [face, figure] : senpaiObj) {
        Util::ClearMyTween(&figure->gameObject());
        figure->transform().SetLocalPosition(seat);
        figure->transform().SetLocalAngles(ROLL);
        figure->transform().SetLocalScale(Scale(1.0f));
    }
    snot_bubble->transform().SetLocalPosition(seat + BUBBLE_OFFSET);
    m_eye->transform().SetLocalPosition(seat + OnScreen(EYE.x, EYE.y));
}

// Leaves the pale trace alone, as it has to outlast the practice. RemoveTrace takes it away.
void Classroom::Reset() {
    ShowGoal(true);
    HideCar();
    SwitchSenpai(SenpaiFace::SLEEPING);
    for (const Ref<SpriteRenderer>& thing : {m_dunkedCar, m_splash, m_hit, m_otherCar}) {
        Util::ClearMyTween(&thing->gameObject());
        thing->gameObject().SetActive(false);
    }
    for (const Ref<SpriteRenderer>& puff : m_puffs) {
        Util::ClearMyTween(&puff->gameObject());
        puff->SetColor(CLEAR);
    }
}

// x is where the nose is. The height lifts only the car, straight up on the screen, while the hand
// stays at the lane.
void Classroom::PlaceCar(float x, float height) {
    m_car->transform().SetLocalPosition(Vec3(x, LANE_Y) + CAR_NOSE + OnScreen(0, height));
    pullPlayerObj->transform().SetLocalPosition(Vec3(x, LANE_Y) + HAND_OFFSET);
}

// The same sum as in PlaceCar without height, so the trace lies exactly where the car stood for
// this x.
void Classroom::LeaveTrace(float x) {
    m_trace->gameObject().SetActive(true);
    m_trace->transform().SetLocalPosition(Vec3(x, LANE_Y) + CAR_NOSE);
}

void Classroom::RemoveTrace() { m_trace->gameObject().SetActive(false); }

void Classroom::ShowHand(bool on) { pullPlayerObj->gameObject().SetActive(on); }

// Also undoes Fall, which leaves the car inactive, turned, shrunk to 0.55 and without its hand.
void Classroom::HideCar() {
    Util::ClearMyTween(&m_car->gameObject());
    m_car->gameObject().SetActive(true);
    m_car->SetColor(Color());
    m_car->transform().SetLocalAngles(ROLL);
    m_car->transform().SetLocalScale(Scale(1.0f));
    ShowHand(true);
    PlaceCar(HIDDEN_X);
}

Routine Classroom::CarComesIn() {
    // Begins with one frame's time already passed, so the car moves at once. The last step is left
    // to the line after the loop, which puts the nose exactly on START_X whatever the frame rate.
    for (float passed = Time::Delta(); passed < CAR_TIME; passed += Time::Delta()) {
        PlaceCar(MyTween::EaseQuadOut(HIDDEN_X, START_X, passed / CAR_TIME));
        co_await NextFrame();
    }
    PlaceCar(START_X);
}

void Classroom::Puff(float speed) {
    Random& dice = Chance();
    Puff(speed, m_car->transform().LocalPosition() + Vec3(-190, dice.Float(-50, 20)));
}

void Classroom::Puff(float speed, Vec3 from) {
    Random& dice = Chance();
    // The ring hands out the oldest puff. With more than 24 in a row a puff still in the air is
    // taken over, which is why its tween is cleared first.
    SpriteRenderer& puff = *m_puffs[m_nextPuff++ % m_puffs.size()];
    Util::ClearMyTween(&puff.gameObject());
    puff.transform().SetLocalPosition(from);
    puff.transform().SetLocalScale({});
    puff.SetColor(Color());
    // The speed sets the drift: 1 gives 150 to the left, 0 still gives 60, and -2 gives 120 to the
    // right. Negative speeds serve to spread a cloud to both sides.
    MyTween::Add(&puff.gameObject(), 0.6f)
        ->Move(from + Vec3(-60.0f - 90.0f * speed, dice.Float(20, 90)), &MyTween::EaseSineOut)
        ->Scale(Scale(dice.Float(1.4f, 2.4f)), &EasePuff);
}

void Classroom::ShowGoal(bool on) { goalLine->gameObject().SetActive(on); }

// Shows one face and hides the others, but moves none. Eye and bubble start afresh: BurstBubble
// leaves the bubble large and faded, so colour and scale are set again before it swells between
// 0.35 and 1.
void Classroom::SwitchSenpai(SenpaiFace face) {
    for (const auto& [one, figure] : senpaiObj) figure->gameObject().SetActive(one == face);
    m_eye->gameObject().SetActive(false);
    Util::ClearMyTween(&snot_bubble->gameObject());
    snot_bubble->gameObject().SetActive(face == SenpaiFace::SLEEPING);
    snot_bubble->SetColor(Color());
    snot_bubble->transform().SetLocalScale(Scale(0.35f));
    if (face == SenpaiFace::SLEEPING)
        MyTween::Add(&snot_bubble->gameObject(), 1.3f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Scale(Scale(1.0f), &MyTween::EaseSineInOut);
}

// Counts down to the next change of the eyes: closed for 0.1 s, open for 0.1 to 1.3 s. Only the
// NORMAL figure's picture changes, whether it is shown or not.
void Classroom::OnFrame() {
    m_blinkTime -= Time::Delta();
    if (m_blinkTime > 0.0f) return;
    m_hasEyesClosed = !m_hasEyesClosed;
    m_blinkTime = m_hasEyesClosed ? 0.1f : Chance().Float(0.1f, 1.3f);
    senpaiObj[SenpaiFace::NORMAL]->SetSprite(
        FindSprite(ATLAS, m_hasEyesClosed ? "senpai_blink" : "senpai_normal"));
}

// The bubble stays active, only faded out. SwitchSenpai brings it back.
void Classroom::BurstBubble() {
    Sound(SeType::TSUPPARI_SE02);
    Util::ClearMyTween(&snot_bubble->gameObject());
    MyTween::Add(&snot_bubble->gameObject(), 0.12f)->Scale(Scale(1.7f), &MyTween::EaseExpoOut)->Fade(0.0f);
}

void Classroom::Hit(Vec3 place) {
    Sound(SeType::CHANBA_DON);
    m_hit->gameObject().SetActive(true);
    m_hit->transform().SetLocalPosition(place);
    m_hit->transform().SetLocalScale({});
    MyTween::Add(&m_hit->gameObject(), 0.8f)->Scale(Scale(1.2f), &EasePuff);
}

// The closing SwitchSenpai hides the eye again and starts a new bubble.
Routine Classroom::StirSenpai() {
    BurstBubble();
    m_eye->gameObject().SetActive(true);
    co_await Seconds(0.9f);
    SwitchSenpai(SenpaiFace::SLEEPING);
}

Routine Classroom::WakeSenpai() {
    constexpr float HIT_TIME = 0.15f, BLOW_TIME = 0.65f, FLIGHT_TIME = 0.8f;
    BurstBubble();
    // The sleeping figure itself is thrown out of the picture and stays there, hidden, until
    // SetCourse seats it again.
    GameObject* sleeper = &senpaiObj[SenpaiFace::SLEEPING]->gameObject();
    Hit(sleeper->transform().LocalPosition() + OnScreen(NOSE.x, NOSE.y));
    co_await Seconds(HIT_TIME);  // one sees what hit him
    MyTween::Add(sleeper, BLOW_TIME)
        ->Move(sleeper->transform().LocalPosition() + OnScreen(700, 1900), &MyTween::EaseQuadOut)
        ->Rotate(Vec3(0, 0, 50), &MyTween::EaseQuadOut);
    co_await Seconds(BLOW_TIME - 0.3f);
    // Even puffs drift 105 to the left, odd ones 75 to the right, so the cloud opens both ways.
    for (int32_t i = 0; i < 8; ++i)  // there he went
        Puff(i % 2 == 0 ? 0.5f : -1.5f,
             EndCameraPos() + OnScreen(430.0f + 20.0f * static_cast<float>(i % 3), 880));
    co_await Seconds(0.5f);
    SwitchSenpai(SenpaiFace::ANGER);
    GameObject* angry = &senpaiObj[SenpaiFace::ANGER]->gameObject();
    angry->transform().SetLocalPosition(EndCameraPos() + OnScreen(1100, 1900));
    // The easing gathers speed up to the end, so he comes down hard and doesn't settle.
    MyTween::Add(angry, FLIGHT_TIME)->Move(LandingPos(), &MyTween::EaseCubicIn);
    co_await Seconds(FLIGHT_TIME);
    for (int32_t i = 0; i < 10; ++i) Puff(i % 2 == 0 ? 1.0f : -2.0f, LandingPos());
}

// The end of WakeSenpai without the flight. SetCourse would put him back on his seat, so it has to
// come before this.
void Classroom::ShowAngrySenpai() {
    SwitchSenpai(SenpaiFace::ANGER);
    senpaiObj[SenpaiFace::ANGER]->transform().SetLocalPosition(LandingPos());
}

void Classroom::BreakDesk() {
    constexpr float TIME = 0.6f;
    ShowGoal(false);
    // Targets count from where the thing is now, so a second break without SetCourse in between
    // would sink it deeper. The angles are absolute: -54 degrees for the desk, -60 for the pads.
    const auto drop = [](SpriteRenderer& thing, float depth, float angle) {
        MyTween::Add(&thing.gameObject(), TIME)
            ->Move(thing.transform().LocalPosition() + OnScreen(0, -depth), &MyTween::EaseQuadIn)
            ->Rotate(ROLL - Vec3(0, 0, angle), &MyTween::EaseQuadIn);
    };
    // The Course constructor keeps desks between 5 and DESKS_MAX, so the index exists. A hidden
    // pad falls along unseen.
    drop(*coursePartsObj[static_cast<size_t>(m_course.desks - 1)], 1900, 24);
    for (const Ref<SpriteRenderer>& pad : deskPadObj) drop(*pad, 2400, 30);
}

// The anchor for the end of the row. Five desks and one pad end at 8035, which gives (7945, 160).
Vec3 Classroom::EndCameraPos() const { return {m_course.End() - 90.0f, START_CAMERA_POS.y + 60.0f}; }

Vec3 Classroom::LandingPos() const { return EndCameraPos() + OnScreen(0, -560); }
Vec3 Classroom::SenpaiPos() const { return LandingPos() + OnScreen(0, 330); }

// A crown of water, and only its rear looks out.
void Classroom::Dunk() {
    Sound(SeType::PENGUIN_SPLASH, 0.8f);
    m_splash->gameObject().SetActive(true);
    m_splash->transform().SetLocalScale({1.1f, 0.2f, 1});
    // EaseSplash brings the crown back to its flat first size, so it has to be hidden or it would
    // remain as a strip on the water.
    MyTween::Add(&m_splash->gameObject(), 0.7f)->Scale({1.6f, 1.7f, 1}, &EaseSplash)->OnFinish +=
        Bind(this, [this] { m_splash->gameObject().SetActive(false); });
    m_dunkedCar->gameObject().SetActive(true);
    m_dunkedCar->transform().SetLocalScale({1, 0.3f, 1});
    MyTween::Add(&m_dunkedCar->gameObject(), 0.6f)->Scale(Scale(1), &MyTween::EaseBackOut);
}

// Starts from wherever the car is and aims 110 above the bucket's middle, so SetCourse must have
// placed the bucket. The frame loop moves the car itself, and the caller must not place it
// meanwhile.
Routine Classroom::Fall() {
    constexpr float TIME = 1.5f, SPIN = -720.0f;
    ShowHand(false);
    Sound(SeType::CHOROCAR_CRUSH, 1.5f);
    const Vec3 from = m_car->transform().LocalPosition(),
               to = bucketObj->transform().LocalPosition() + OnScreen(0, 110);
    for (float passed = Time::Delta(); passed < TIME; passed += Time::Delta()) {
        // A straight line plus an arch that is 620 high halfway and zero at both ends.
        const float part = passed / TIME, rise = 620.0f * SinDegrees(part * 180.0f);
        m_car->transform().SetLocalPosition(from + (to - from) * part + OnScreen(0, rise));
        m_car->transform().SetLocalAngles(ROLL + Vec3(0, 0, SPIN * part));
        m_car->transform().SetLocalScale(Scale(1.0f - 0.45f * part));
        // True during the first thirtieth of every tenth of a second, so the puffs come in short
        // bursts, one per frame.
        if (static_cast<int>(passed * 30.0f) % 3 == 0) Puff(0.0f, m_car->transform().LocalPosition());
        co_await NextFrame();
    }
    m_car->gameObject().SetActive(false);
    Dunk();
}

// Drives from 1000 behind the given x to 60 past the row's end in 0.8 s, at an even pace and on a
// lane farther back than the player's. It returns once the car tips over, while the tween still
// carries it down, so the gang can gasp in time.
Routine Classroom::AnotherTries(float beside) {
    constexpr float BEHIND = 1000.0f, LANE = 275.0f, TIME = 0.8f, FALL_TIME = 0.7f;
    GameObject* car = &m_otherCar->gameObject();
    const float end = m_course.End() + 60.0f;
    const auto place = [&](float x, Vec3 aside, float turn) {
        car->transform().SetLocalPosition(Vec3(x, LANE) + aside);
        car->transform().SetLocalAngles(ROLL - Vec3(0, 0, turn));
    };
    place(beside - BEHIND, {}, 0.0f);
    car->SetActive(true);
    Sound(SeType::CHOROCAR_START, 0.8f);
    for (float time = 0.0f; time < TIME; time += Time::Delta()) {
        // The random lift of up to 12 is drawn anew for each frame and makes the car rattle.
        place(Lerp(beside - BEHIND, end, time / TIME), OnScreen(0, Chance().Float(0, 12)), 0.0f);
        if (static_cast<int>(time * 60.0f) % 4 == 0)
            Puff(1.0f, car->transform().LocalPosition() + Vec3(-190, 0));
        co_await NextFrame();
    }
    Sound(SeType::CHOROCAR_CRUSH, 0.7f, FALL_TIME * 0.6f);
    Sound(SeType::PENGUIN_SPLASH, 0.6f, FALL_TIME);
    MyTween::Add(car, FALL_TIME)
        ->Move(car->transform().LocalPosition() + OnScreen(420, -900), &MyTween::EaseQuadIn)
        ->Rotate(ROLL - Vec3(0, 0, 200));
}

}  // namespace game::tyorocar
