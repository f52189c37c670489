/*
 * Plays a game of nerve in which a man jumps before an oncoming truck as late as he dares. Build
 * sets up the scene, Odem tells the opening, and TurnGame starts the count of steps from which Run
 * places the truck. Once the jump is known, Run grades it and hands over to HeJumps or HeStays,
 * whose endings finish with closeGame. Outside the counted play the truck is moved by DriveTruck,
 * called from Idle, according to m_driving; the routines steer it by setting that state and wait
 * for m_drive or m_driving to change.
 */
#include "game/minigame/games/DeathPropose/DeathPropose.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/BroadcastingAccidentViewer.h"
#include "game/minigame/framework/effects/PuffLife.h"
#include "game/minigame/legacy/Motion.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::deathpropose {
namespace {

constexpr std::string_view ATLAS = "AtlasDeathPropose/";
constexpr int32_t FARTHEST = 270000, STORY_START = 220000;
constexpr float SIDE = -220.0f;  // the camera's place when it looks at the couple
constexpr float ROAD_X = 375.0f, HORIZON = 430.0f;
constexpr Vec3 WOMAN{-155, 827}, MAN{12, 797};

constexpr Order SKY = 0, FIELD = 20, ROAD = 22, ASPHALT = 23, PLANT = 24;
// The far truck, at 15, lies between the strip at the horizon (SKY + 10) and the field (20), so
// the field hides its lower part. Nearer it is at 70, behind cat, man and woman, and past the line
// at 90, before them.
constexpr Order BEHIND_FIELD = 15, BEHIND_MAN = 70, BEFORE_MAN = 90, CAT = 75, MAN_ORDER = 84,
                WOMAN_ORDER = 85;
// Added to a figure's order when it steps onto the road: the man gets 84 + 15 = 99 and so stays in
// front of the truck even when that has reached BEFORE_MAN, 90.
constexpr Order STEP_FORWARD = 15, IMPACT = 110, BALLOON = 120;
constexpr Order ACCIDENT = 20;
constexpr int32_t RUN_UP = 20, FOOT_OUT = 12;  // steps until she is there, and until her kick arrives

struct Plant {
    Vec2 at;
    float scale;
    std::string_view picture;
};
constexpr Plant PLANTS[] = {  // from the road's upper end
    {{-320, 90}, 0.88f, "tree"},  {{-830, 120}, 1.0f, "tree"},     {{300, 160}, 1.25f, "tree"},
    {{-545, 320}, 1.62f, "tree"}, {{547, 550}, 1.0f, "tree_near"}, {{-880, 560}, 0.92f, "tree_near"},
    {{280, 60}, 0.5f, "bush"},    {{-350, 210}, 0.7f, "bush"},     {{410, 355}, 0.9f, "bush"},
    {{-560, 650}, 1.0f, "bush"}};

std::string Picture(std::string_view name) { return std::string(ATLAS) + std::string(name); }
void SetOrder(GameObject& figure, Order order) {
    figure.GetComponent<SortingGroup>()->SetSortingOrder(order);
}

struct Seen {
    float scale, y;
    Order order;
};
// How a distance on the road looks: far away only its roof rises behind the field.
Seen See(float distance) {
    const float way = std::min(distance, FARTHEST / 100.0f);
    // Almost at the camera 113 / way would grow without bound, and at 0 divide by zero; a fixed
    // place far down the picture stands in for it. HeFlies hides the man below the same distance.
    if (way < 8.0f) return {1.0f, 3000.0f, BEFORE_MAN};
    if (way > 900.0f) {
        const float scale = 40.0f / (way - 592.0f);
        return {scale, scale * 234.0f / 0.15f + 306.0f, BEHIND_FIELD};
    }
    if (way > 753.0f) return {0.15f, way + HORIZON - 753.0f, BEHIND_FIELD};
    const float scale = 113.0f / way;
    return {scale, (scale - 0.15f) * 640.0f / 0.85f + HORIZON, way < LINE / 100.0f ? BEFORE_MAN : BEHIND_MAN};
}

constexpr CutinFacts CUTIN{
    .atlas = "AtlasDeathPropose",
    .at = {20, 109},
    .width = 700,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {0, 40}, .scale = 320 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {1, 60}}},
    .bubble = {.words = "ボクの愛の前では\nあのトラックも\n止まります！",
               .wordsSize = 32,
               .at = {-130, 140},
               .size = {422, 298}}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasDeathPropose",
                               .pictures = {"op_death01", "op_death02"},
                               .text = "トラックが止まるギリギリで\nタップでとびだせ！",
                               .fingerPos = {110, 50},
                               .changes = {{0.0f, 0, 0.0f}, {0.4f, 1, 0.0f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void DeathPropose::Init() {
    CreateViewers(CUTIN, MONITOR);
    SetRecord(ValueType::METER_F2, true);
    // Made once here and kept hidden; Build refreshes and hides it again, and HeFlies is the
    // ending that turns it on.
    m_accident = Util::CreateObject<BroadcastingAccidentViewer>(&m_panelUI->gameObject(), "Accident", false);
    m_accident->Init();
    m_accident->SetDepth(ACCIDENT);
    m_accident->gameObject().SetActive(false);
}

std::vector<DeathPropose::FirstData> DeathPropose::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    // Drawn once, outside the loop, so that the players of a game all meet a truck of the same
    // speed. Only the second number differs from player to player, and it always contains the
    // braking way for that speed.
    const int32_t speed = random.Int(SLOWEST, FASTEST + 1);
    std::vector<FirstData> data;
    for (int32_t i = 0; i < players; ++i)
        data.push_back({speed, 190 + BrakingWay(speed) + random.Int(0, 90)});
    return data;
}

// The order matters: BuildScenery makes the clouds and hills that PlaceCamera moves, and the truck
// with its smoke must exist before StopShaking and PlaceTruck touch them. PlaceTruck also reads
// m_drive, which is therefore set just before.
void DeathPropose::Build() {
    m_isComing = m_isWaiting = false;
    m_driving = Drive::STANDS;
    m_time = 0;
    m_accident->Refleash();
    m_accident->gameObject().SetActive(false);
    BuildScenery();
    for (Vec2 skid : m_skids) DrawSkid(skid, 0.5f);  // of the player before him

    GameObject& view = m_stage->game();
    m_truck = makeModel(view, "DeathPropose/truck", {.at = {ROAD_X, 1089}, .order = BEHIND_MAN});
    m_roof = m_truck->FindBelow("roof");
    for (size_t i = 0; i < m_lights.size(); ++i) {
        const std::string side = i == 0 ? "l" : "r";
        m_lights[i] = m_truck->FindBelow("light_" + side)->GetComponent<SpriteRenderer>();
        m_smoke[i] = m_truck->FindBelow("smoke_" + side)->GetComponent<SpriteRenderer>();
    }
    StopShaking();
    m_drive = {STORY_START, 0};
    PlaceTruck();
    // With a story to come the truck is shown at once, but without its roof; otherwise it stays
    // hidden. OdemEnd switches both on, whichever way the turn began.
    m_truck->SetActive(hitorime());
    m_roof->SetActive(!hitorime());
    m_woman = makeModel(view, "DeathPropose/woman", {.at = WOMAN, .order = WOMAN_ORDER});
    m_man = makeModel(view, "DeathPropose/man", {.at = MAN, .order = MAN_ORDER});
    WearFace(*m_man, "head");
    PlaceCamera(SIDE);
}

void DeathPropose::BuildScenery() {
    GameObject& view = m_stage->game();
    const Color sky[] = {Color::Rgb(0x3FA9F5), Color::Rgb(0xBDEBFF), Color::Rgb(0xFFF3D6)};
    makeGrad(view, sky, false,
             {.at = {75, HORIZON}, .pivot = Pivot::BOTTOM, .size = {2200, 1000}, .order = SKY});
    m_clouds = makeGameObject(view, "clouds");
    for (int32_t i = 0; i < 5; ++i)
        drawZoomImage(*m_clouds, Picture("cloud"),
                      {.at = {-250.0f + 310.0f * static_cast<float>(i), i % 2 == 0 ? 150.0f : 40.0f},
                       .scale = i % 2 == 0 ? Vec2{0.8f, 0.8f} : Vec2{1.1f, 1.1f},
                       .order = SKY + 1});
    m_hills = makeGameObject(view, "hills");
    for (int32_t i = 0; i < 4; ++i)
        drawZoomImage(*m_hills, Picture("hills"),
                      {.at = {-425.0f + 500.0f * static_cast<float>(i), HORIZON - 88},
                       .pivot = Pivot::BOTTOM,
                       .order = SKY + 2});

    const Color horizon[] = {Color::Rgb(0x3E9A4C), Color::Rgb(0x4FB45C)};
    const Color field[] = {Color::Rgb(0x6FCB62), Color::Rgb(0x4BAA4E)};
    const Color edge[] = {Color::Rgb(0xFFF7E8), Color::Rgb(0xFFF7E8)};
    const Color asphalt[] = {Color::Rgb(0x8B86A0), Color::Rgb(0xB5AFC6)};
    makeGrad(view, horizon, false,
             {.at = {75, HORIZON + 1}, .pivot = Pivot::BOTTOM, .size = {2200, 95}, .order = SKY + 10});
    makeGrad(view, field, false,
             {.at = {75, HORIZON}, .pivot = Pivot::TOP, .size = {2200, 1400}, .order = FIELD});
    // Draws a strip that is width wide at its top and bottom wide at its lower end, centred on
    // ROAD_X, which gives the road its perspective. The asphalt goes from 70 to 1020 over a length
    // of 1260, and DrawSkid relies on that slope.
    const auto road = [&](std::span<const Color> colors, float top, float width, float bottom, float length,
                          Order order) {
        panGrad(
            *makeGrad(view, colors, false,
                      {.at = {ROAD_X, top}, .pivot = Pivot::TOP, .size = {width, length}, .order = order}),
            bottom);
    };
    road(edge, HORIZON, 86, 1120, 1260, ROAD);
    road(asphalt, HORIZON, 70, 1020, 1260, ASPHALT);
    // Each dash is 1.75 times as long as the one before, and the gap after it is 0.6 of its
    // length: they start at 442, 467.6 and 512.4 with lengths 16, 28 and 49. The width grows with
    // the distance below the horizon, so the dashes seem to lie flat on the road.
    float top = HORIZON + 12;
    for (int32_t i = 0; i < 6; ++i) {  // the line in its middle
        const float length = 16.0f * std::pow(1.75f, static_cast<float>(i));
        const auto width = [](float y) { return 2 + (y - HORIZON) * 0.03f; };
        road(edge, top, width(top), width(top + length), length, ASPHALT + 1);
        top += length * 1.6f;
    }
    // A plant further down the picture gets a higher order and covers those behind it. The lowest,
    // at 650, gets 24 + 1 + 32 = 57, still below the near truck's 70; a plant placed much lower
    // could cover the truck.
    for (const Plant& plant : PLANTS)
        drawZoomImage(view, Picture(plant.picture),
                      {.at = {ROAD_X + plant.at.x, HORIZON + plant.at.y},
                       .pivot = plant.picture == "bush" ? Pivot::CENTER : Pivot::BOTTOM,
                       .scale = {plant.scale, plant.scale},
                       .order = PLANT + 1 + static_cast<Order>(plant.at.y / 20)});
}

// The clouds follow the camera by 0.8 of its way and the hills by 0.6, so on the screen they shift
// by only 0.2 and 0.4 of it. At SIDE, -220, that is 44 and 88 units, against 220 for the road.
void DeathPropose::PlaceCamera(float x, float y) {
    m_stage->setCamera({x, y});
    setObjectPos(*m_clouds, {x * 0.8f, 0});  // what is far stays behind
    setObjectPos(*m_hills, {x * 0.6f, 0});
}

// Derives height, size and order from m_drive.distance, and so has to be called after each change
// of it that should be seen. It leaves x alone, because BrakeTruck jolts the truck sideways and
// StopShaking puts it back.
void DeathPropose::PlaceTruck() {
    const Seen seen = See(static_cast<float>(m_drive.distance) / 100.0f);
    setObjectPos(*m_truck, {objectPos(*m_truck).x, seen.y});
    m_truck->transform().SetLocalScale({seen.scale, seen.scale, 1});
    SetOrder(*m_truck, seen.order);
}

// Brakes for one step without moving the truck along the road; that is left to Roll in DriveTruck.
// While it still moves it shakes 4 units to either side of ROAD_X, changing every two steps of
// m_time. At speed 0 it returns through StopShaking, so that no smoke or sideways shift is left on
// a standing truck.
void DeathPropose::BrakeTruck(int32_t by) {
    m_drive.Brake(by);
    if (m_drive.speed == 0) return StopShaking();
    Skid();
    const bool isOdd = m_time % 4 < 2;
    setObjectPos(*m_truck, {isOdd ? 379.0f : 371.0f, objectPos(*m_truck).y});
    for (const auto& smoke : m_smoke) {
        smoke->gameObject().SetActive(true);
        smoke->transform().SetLocalScale(isOdd ? Vec3{1, 1, 1} : Vec3{1.15f, 1.3f, 1});
    }
    Act(*m_truck, "brake");
}

// m_skid is the height at which the last piece of the trail ended, and 0 means that no trail has
// begun. The first call of a braking only notes the height and drops the older trail. Later ones
// wait until 4 units have gathered: with m_skid at 600, a truck at 602 adds nothing, and at 605
// the piece from 600 to 605 is drawn. m_skids outlives the scene, so that Build can draw the trail
// again.
void DeathPropose::Skid() {
    constexpr float SHORTEST = 4.0f;
    const float from = m_skid, y = See(static_cast<float>(m_drive.distance) / 100.0f).y;
    if (from > 0.0f && y - from < SHORTEST) return;
    m_skid = y;
    if (from <= 0.0f) return m_skids.clear();
    m_skids.push_back({from, y});
    DrawSkid(m_skids.back(), 0.75f);
}

void DeathPropose::DrawSkid(Vec2 fromTo, float alpha) {
    constexpr float ASIDE = 0.12f, WIDTH = 0.045f;  // of the road's width there
    // The asphalt's width at this height, from the strip in BuildScenery: (1020 - 70) / 1260 is
    // about 0.754. At y = 1070 the road is about 553 wide, which puts the tracks some 66 units to
    // each side. If the road's shape changes, this has to follow.
    const float road = 70.0f + 0.754f * (fromTo.y - HORIZON);
    for (const float side : {-ASIDE, ASIDE})
        drawZoomMono(m_stage->game(), {.at = {ROAD_X + side * road, fromTo.y},
                                       .pivot = Pivot::BOTTOM,
                                       .size = {WIDTH * road, fromTo.y - fromTo.x + 1.0f},
                                       .color = Color::Rgb(0x2B1740, alpha),
                                       .order = ASPHALT + 2});
}

void DeathPropose::StopShaking() {
    // Marks the trail as ended, so the next braking begins a new one instead of drawing a long
    // piece from where this one stopped.
    m_skid = 0.0f;
    setObjectPos(*m_truck, {ROAD_X, objectPos(*m_truck).y});
    for (const auto& smoke : m_smoke) smoke->gameObject().SetActive(false);
}

void DeathPropose::Act(GameObject& figure, std::string_view clip) {
    auto* animator = figure.GetComponent<Animator>();
    animator->SetEnabled(true);
    animator->Play(clip);
}

void DeathPropose::WearFace(GameObject& figure, std::string_view head) {
    constexpr float SIZE = 180.0f;
    constexpr Order BEFORE_HEAD = 4;
    if (GameObject* skull = figure.FindBelow(head))
        drawFace(*skull, PlayerHead(), {.at = {0, -80}, .size = {SIZE, SIZE}, .order = BEFORE_HEAD});
}

void DeathPropose::Idle() {
    // Counted before DriveTruck, since BrakeTruck takes the rhythm of its shaking from it; the
    // lights and the blinking mark use the same counter.
    ++m_time;
    // A tap while the truck is still far off only makes her hold him back. It needs the player's
    // own turn, and a second tap does nothing while the first scene runs.
    if (m_isWaiting && m_turn.isOwn && isTouchDown() && !m_hold.IsRunning())
        m_hold = StartRoutine(SheHoldsHim());
    const float pulse = m_time % 4 < 2 ? 1.0f : 1.1f;
    for (const auto& light : m_lights) light->transform().SetLocalScale({pulse, pulse, 1});
    if (m_mark) m_mark->SetActive(m_time % 40 < 30);
    DriveTruck();
}

// In the same order as the rules, so that it stops where they say.
void DeathPropose::DriveTruck() {
    if (m_driving == Drive::STANDS) return;
    if (m_driving == Drive::BRAKES) {
        BrakeTruck();
        if (m_drive.speed == 0) {
            m_driving = Drive::STANDS;
            return;
        }
        if (m_drive.IsOverLine()) m_driving = Drive::HAS_HIT;
    } else if (m_driving == Drive::LEAVES) {
        // Below 400, which is 4 units, See already puts the truck far outside the picture, so it
        // can stop there unseen.
        if (m_drive.distance < 400) m_driving = Drive::STANDS;
        m_drive.speed += 10;
    } else if (m_driving == Drive::HAS_HIT) {
        BrakeTruck(m_drive.distance < 13000 ? m_drive.speed : HARD_BRAKE);
    } else if (m_driving == Drive::SEES_HIM) {
        // One step is rolled at full speed before the brakes take hold in the next.
        m_driving = Drive::BRAKES;
    }
    m_drive.Roll();
    // Holds the truck exactly at START until the state changes. Story and Odem wait for distance
    // == START, and without the cap a step could jump over that value and leave them waiting.
    if (m_driving == Drive::TO_START) m_drive.distance = std::max(m_drive.distance, START);
    PlaceTruck();
}

// ---------------------------------------------------------------------------------------------------------
// The opening

void DeathPropose::Say(std::string text, Vec2 at, float scale, int32_t steps, int32_t size, bool isFlipped) {
    m_fuki.migAllFuki(m_stage->ui(), std::move(text),
                      {.at = at,
                       .steps = steps,
                       .scale = scale,
                       .size = size,
                       .offset = {0, 180 - 180 * scale},  // its middle
                       .isTyped = true,
                       .isFlipped = isFlipped,
                       .isWide = true,
                       .order = BALLOON});
}

// Text, clip and speaker are taken by value because the routine goes on after its caller's
// expressions are gone. The speaker is tested again after the wait, as the figure may have been
// removed while the balloon was open.
Routine DeathPropose::SayAs(Ref<GameObject> speaker, std::string text, Vec2 at, float scale, int32_t steps,
                            std::string clip) {
    Say(std::move(text), at, scale, steps, 42, true);
    Act(*speaker, clip);
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    if (speaker) Act(*speaker, "stand");
}

Routine DeathPropose::PopUp(std::string icon, Vec2 at, float size, int32_t steps) {
    Ref<SpriteRenderer> mark =
        drawZoomImage(m_stage->ui(), Picture(icon), {.at = Vec3(at), .order = BALLOON});
    for (int32_t step = 1; step <= steps + 10; ++step) {
        const auto rest = static_cast<float>(std::max(10 - step, 0));
        // Grows from nothing during the first 5 steps, swings over to about 1.48 times its size at
        // steps 7 and 8, and rests at exactly size from step 10 on. The loop's extra 10 steps are
        // this entrance, so the icon then stays for the given number of steps.
        const float scale = size * (1 + 0.5f * std::sin(rest * PI / 5)) * std::min(1.0f, (10 - rest) / 5);
        mark->transform().SetLocalScale({scale, scale, 1});
        co_await NextFrame();
    }
    mark->gameObject().Destroy();
}

// A cat shows him how trucks are stopped.
Routine DeathPropose::Story() {
    m_drive = {STORY_START, Speed() * 10};
    m_driving = Drive::TO_START;
    Ref<GameObject> cat = makeModel(m_stage->game(), "DeathPropose/cat",
                                    {.at = {-330, 800}, .scale = {0.7f, 0.7f}, .order = CAT});
    cat->SetActive(false);
    co_await Seconds(10 / 60.0f);
    Sound(SeType::DEATHP_SE07, 1.0f, 80 / 60.0f);
    co_await SayAs(m_woman, "　あなたの 私への\n愛を証明してくれる？", {286, 627}, 1.0f, 90);
    // DriveTruck brings the truck to START meanwhile, and its cap makes this equality come true.
    co_await Until([this] { return m_drive.distance == START; });
    m_driving = Drive::ON;
    cat->SetActive(true);
    float x = -25;
    for (; x < 285; x += 7) {
        setObjectPos(*cat, {x, 800});
        co_await NextFrame();
    }
    Sound(SeType::DEATHP_KIKIKI);
    DeviceVibration();
    StartRoutine(PopUp("icon_surprise", {ROAD_X - SIDE + 90, objectPos(*m_truck).y - 200}, 0.6f, 20));
    // Goes on until both the cat is at 375 and the truck stands, whichever takes longer. m_driving
    // stays ON, so DriveTruck only rolls the truck while this loop brakes it; with BRAKES it would
    // be braked twice a step.
    while (x < 375 || m_drive.speed > 0) {
        BrakeTruck();
        x = std::min(x + 7, 375.0f);
        if (x >= 375) Act(*cat, "sit");
        setObjectPos(*cat, {x, 800});
        co_await NextFrame();
    }
    Act(*cat, "look");
    for (int32_t step = 1; step <= 160; ++step) {
        if (step == 20) Act(*cat, "walk");
        // The cat's stride grows by 2 each step: 3 units at step 21, 5 at step 22. From 375 it
        // passes 2000 at step 60, where the cap below holds it, out of the picture, until the loop
        // ends.
        if (step > 20) x += 2 * static_cast<float>(step) - 39;
        if (step == 60) {
            StartRoutine(PopUp("icon_idea", {240, 535}, 1, 60));
            Sound(SeType::DEATHP_PICO);
            Act(*m_man, "idea");
        }
        if (step == 70) Sound(SeType::DEATHP_SE08), Act(*m_truck, "drive");
        if (step == 90) m_driving = Drive::LEAVES;
        setObjectPos(*cat, {std::min(x, 2000.0f), 800});
        co_await NextFrame();
    }
    cat->Destroy();
    Act(*m_man, "stand");
}

Routine DeathPropose::Odem() {
    if (hitorime()) co_await Story();
    co_await waitCutin();
    // Puts up the truck and the caution also when there was no story. It sets the distance to
    // START, so FARTHEST has to be written after it, and the truck then drives the whole way in
    // while TO_START is still on.
    OdemEnd();
    m_isWaiting = true;
    m_drive.distance = FARTHEST;
    PlaceTruck();
    co_await Seconds(50 / 60.0f);
    ShowWatching(false);  // they have read it, and now look at the road
    ShowCaption(true);
    Sound(SeType::DEATHP_SE07, 1.0f, 110 / 60.0f);
    co_await Until([this] { return m_drive.distance == START; });
    ShowCaption(false);
}

void DeathPropose::OdemEnd() {
    m_truck->SetActive(true);
    m_roof->SetActive(true);
    Act(*m_truck, "drive");
    m_drive = {START, Speed() * 10};
    m_driving = Drive::TO_START;
    PlaceTruck();
    ShowCaution();
}

void DeathPropose::ShowCaution() {
    // OdemEnd runs both at the end of the opening and from TurnGame, so the caution may already be
    // there; a second one would cover it.
    if (m_caution) return;
    m_caution = makeGameObject(m_stage->ui(), "caution", {375, 1117});
    mountText(*m_caution, "※出演者は特殊な訓練を受けています。\n危険なので絶対にマネをしないでください。",
              {.size = 34,
               .box = {720, 128},
               .color = {1, 1, 1},
               .outlineColor = Color::Rgb(0x2B1740),
               .order = 90});
}

void DeathPropose::ShowCaption(bool isOn) {
    // Destroys the old caption before a new one is made, so two can't lie over each other. The
    // blinking mark hangs below the caption and goes with it, which is why Idle tests m_mark
    // before using it.
    if (m_caption) m_caption->Destroy();
    if (!isOn) return;
    m_caption = makeGameObject(m_stage->ui(), "caption", {ROAD_X - SIDE, 190});
    mountText(*m_caption, "トラック",
              {.size = 60, .box = {512, 128}, .color = Color::Rgb(0xFF4040), .order = BALLOON});
    m_mark = &drawZoomImage(*m_caption, Picture("mark"), {.at = {0, 85}, .order = BALLOON})->gameObject();
}

// ---------------------------------------------------------------------------------------------------------
// The play

void DeathPropose::TurnGame() {
    // Repeats the end of the opening, so that the truck stands at START even for someone who
    // didn't see it through. It sets m_driving to TO_START, so STANDS must come after it, or
    // DriveTruck would move the truck as well as Run.
    OdemEnd();
    m_isWaiting = false;
    ShowWatching(false);        // also for who comes back
    m_driving = Drive::STANDS;  // the steps of the play move it
    m_step = 0;
    m_isComing = true;
}

// The truck's place is worked out anew from m_step each time and not summed up, so Run may hold
// the count or turn it back and the truck still fits. It ends the count when the jump's step is
// reached, or, for a negative value, when the truck is over the line.
void DeathPropose::Run() {
    if (!m_isComing) return;
    ++m_step;
    const bool isTooLate = TruckAt(Speed(), m_step).IsOverLine();
    // A tap is sent as the number of the step in which it fell, and only while the truck is still
    // short of the line.
    if (MeasuresHere() && touch().hasDropped && !isTooLate) sndParam({static_cast<float>(m_step), 0, 0});
    if (!IsPlayed(isTooLate)) {
        // Undoes the increment, so the truck stays at the last step before the line until the play
        // is known.
        if (isTooLate) --m_step;  // waits for what his phone tells
    } else {
        const auto jump = static_cast<int32_t>(ghostat()[0]);
        if (jump < 0 ? isTooLate : m_step == jump) {
            m_isComing = false;
        } else if (jump >= 0 && m_step > jump) {
            // With a jump at step 200 that becomes known at step 240, the count goes back to 170
            // and reaches 200 again after 30 steps. For a jump at step 20 it goes back to 0, not
            // below.
            m_step = std::max(jump - 30, 0);  // his play came late: once more, from shortly before it
        }
    }
    m_drive = TruckAt(Speed(), m_step);
    PlaceTruck();
    if (m_isComing) return;
    m_score = Grade();
    // Must be set before HeJumps starts: during the count m_driving is STANDS, which HeJumps would
    // take for a truck that has already stopped. If he didn't jump, ON lets the truck roll past
    // without braking.
    m_driving = m_score.inEva == Eva::TIME ? Drive::ON : Drive::SEES_HIM;
    HidePlates(0.0f, false);
    LeaveMusicFor(SeType::ZUZUCURE_WIND);
    Perform(m_score.inEva == Eva::TIME ? HeStays() : HeJumps());
}

Score DeathPropose::createScore() { return ScoreOf(Speed(), ToInt(ghostat()[0])); }

// Builds a play that earns the wished grade, counted from the last step at which a jump still goes
// well: 8 steps early is NICE, 25 early is CHICKEN, 8 late is OVER. The remaining grades get -2,
// which Run reads as no jump. For NONE the picked distance is multiplied by 100, as StepAt works
// in hundredths.
DeathPropose::Values DeathPropose::ValuesFor(GameResusltType grade) const {
    const int32_t last = LastStep(Speed());
    const auto at = [](int32_t step) { return Values{static_cast<float>(step), 0, 0}; };
    switch (grade) {
        case GameResusltType::NONE: return at(StepAt(Speed(), picNPCData(190, 560) * 100));
        case GameResusltType::CRAZY: return at(last);
        case GameResusltType::NICE: return at(last - 8);
        case GameResusltType::CHICKEN: return at(last - 25);
        case GameResusltType::OVER: return at(last + 8);
        default: return at(-2);
    }
}

// Brings a received play into the range Run can deal with: whole steps from 1 up to just before
// the line. So 12.7 becomes 12 and 0.5 becomes 1, while any negative number becomes -2, the one
// value for no jump.
DeathPropose::Values DeathPropose::Kept(Values received) const {
    if (received[0] < 0) return {-2, 0, 0};
    const auto last = static_cast<float>(StepAt(Speed(), LINE - 1) - 1);
    return {std::floor(std::clamp(received[0], 1.0f, last)), 0, 0};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

Routine DeathPropose::SheHoldsHim() {
    Act(*m_man, "dare");
    Act(*m_woman, "hold");
    Sound(SeType::DEATHP_SE09, 0.5f);
    co_await Seconds(0.66f);
    for (const Ref<GameObject>& one : {m_man, m_woman}) Act(*one, "stand");
}

Routine DeathPropose::HeJumps() {
    // Stops her holding him, whose last line would otherwise set him back to "stand" in the middle
    // of the jump.
    m_hold.Stop();
    Sound(SeType::ACTION);
    Sound(SeType::DEATHP_KIKIKI);
    SetOrder(*m_man, MAN_ORDER + STEP_FORWARD);
    Act(*m_man, "jump");
    for (int32_t step = 1;; ++step) {
        co_await NextFrame();
        if (step <= 20) {
            const auto rest = static_cast<float>(20 - step);
            // He goes from x = 12 to the middle of the road in 20 steps, 100 units up at step 10
            // and back at his old height at step 20. The camera goes along at 11 units a step; 20
            // * 11 = 220 is just SIDE, so it leaves its old place without a jerk.
            setObjectPos(*m_man,
                         {ROAD_X + (MAN.x - ROAD_X) * rest / 20, MAN.y - 100 * std::sin(rest * PI / 20)});
            PlaceCamera(-11 * rest);
        }
        if (step == 10) DeviceVibration();
        if (step == 20) Act(*m_man, "brave");
        // DriveTruck decides the outcome: STANDS if the brakes were enough, HAS_HIT if the truck
        // went over the line first.
        if (m_driving == Drive::STANDS || m_driving == Drive::HAS_HIT) break;
    }
    Perform(m_driving == Drive::STANDS ? TruckStops() : HeFlies());
}

// It breathes out past his ears, and if it is close enough, its bumper taps the seat of his trousers.
Routine DeathPropose::Steam() {
    constexpr float GROWTH = 0.035f, DRIFT = 9.0f;
    constexpr int32_t STEPS = 34;
    // Size, drift and starting height are multiplied by the truck's scale, so a truck that stopped
    // further away breathes out smaller clouds. The order below is one less than that of the man
    // on the road, which puts the steam behind him and before the truck.
    const float scale = m_truck->transform().LocalScale().x;
    const Vec3 grille = objectPos(*m_truck) - Vec3{0, 330 * scale};
    std::array<Ref<SpriteRenderer>, 2> puffs;
    for (auto& puff : puffs)
        puff = drawZoomImage(m_stage->game(), Picture("smoke"),
                             {.at = grille, .order = MAN_ORDER + STEP_FORWARD - 1});
    PuffLife life;
    life.Begin(0.25f);
    for (int32_t step = 0; step < STEPS; ++step) {
        life.Step(GROWTH, 1.0f / static_cast<float>(STEPS));
        for (size_t i = 0; i < puffs.size(); ++i) {
            const float side = i == 0 ? -1.0f : 1.0f;
            const float size = life.Size() * scale;
            puffs[i]->transform().SetLocalScale({side * size, size, 1});
            setObjectPos(puffs[i]->gameObject(),
                         grille + Vec3{side * scale * (70 + DRIFT * static_cast<float>(step)),
                                       -scale * static_cast<float>(step)});
        }
        co_await NextFrame();
    }
    for (auto& puff : puffs) Remove(puff);
}

Routine DeathPropose::TruckStops() {
    SoundManager::instance().StopSe(0.3f);
    Sound(SeType::DEATHP_SE11);
    StartRoutine(Steam());
    Act(*m_man, m_score.inEva == Eva::CRAZY ? "tapped" : "blown");
    co_await Seconds(0.5f);
    // Takes the camera from the road back to SIDE, where the woman is in view, before she speaks.
    for (int32_t step = 1; step <= 30; ++step) {
        PlaceCamera(SIDE * static_cast<float>(step) / 30);
        co_await NextFrame();
    }
    m_caution->Destroy();
    if (m_score.inEva == Eva::CRAZY) {
        co_await CrazyScene();
    } else if (m_score.inEva == Eva::NICE) {
        Act(*m_man, "droop");
        co_await SayAs(m_woman, "んー、まあまあ？", {295, 667}, 0.95f, 180, "measure");
    } else {
        co_await SayAs(m_woman, "ビビッタわね！", {295, 667}, 0.95f, 80);
        SetOrder(*m_woman, WOMAN_ORDER + STEP_FORWARD);
        StartRoutine(SheComes());
        // She needs 20 steps to reach him and her foot 12 to arrive, so the kick begins after 8
        // and lands just as she gets there.
        co_await Steps(RUN_UP - FOOT_OUT);
        co_await SheKicks();
    }
    closeGame();
}

Routine DeathPropose::CrazyScene() {
    Say("僕は、\n死にません！", {455, 640}, 1.05f, 90, 54, false);
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    Act(*m_woman, "love");
    SetOrder(*m_woman, WOMAN_ORDER + STEP_FORWARD);
    // She walks to x = 265 in 60 steps; counting the rest downwards makes her arrive exactly there
    // in the last one.
    for (int32_t rest = 59; rest >= 0; --rest) {
        setObjectPos(*m_woman, {265 - 6.75f * static_cast<float>(rest), WOMAN.y});
        co_await NextFrame();
    }
    Sound(SeType::ACHIRA_HEROINE);
    // One model of the two embracing replaces both figures. It comes without the player's face,
    // which is why WearFace is called again, this time for "man_head". From here on m_man and
    // m_woman must not be used.
    m_man->Destroy();
    m_woman->Destroy();
    WearFace(*makeModel(m_stage->game(), "DeathPropose/hug",
                        {.at = {315, WOMAN.y}, .order = WOMAN_ORDER + STEP_FORWARD}),
             "man_head");
    co_await Seconds(0.5f);
    makeModel(m_stage->game(), "Legacy/effect_heart_1_2",
              {.at = {335, 660}, .scale = {2, 2}, .order = WOMAN_ORDER + STEP_FORWARD + 1});
    co_await Seconds(1.5f);
}

Routine DeathPropose::SheComes() {
    const float from = objectPos(*m_woman).x;
    for (int32_t step = 1; step <= RUN_UP; ++step) {
        setObjectPos(*m_woman, {Lerp(215.0f, from, Brake(step, 0, RUN_UP)), WOMAN.y});
        PlaceCamera(-11 * static_cast<float>(RUN_UP - step));
        co_await NextFrame();
    }
}

// Up he goes, and comes down when nobody counts on it.
Routine DeathPropose::SheKicks() {
    Act(*m_woman, "kick");
    co_await Steps(FOOT_OUT);
    Sound(SeType::DEATHP_KICK);
    Act(*m_man, "knocked");
    DeviceVibration();
    co_await Steps(2);
    // Two steps after the hit he is frozen for 12 steps in the pose he has then, and the clip goes
    // on from there.
    m_man->GetComponent<Animator>()->SetEnabled(false);  // the blow is felt
    Sound(SeType::DEATHP_KICK);
    Sound(SeType::DEATHP_SE09);
    co_await Steps(12);
    m_man->GetComponent<Animator>()->SetEnabled(true);
    co_await Steps(70);
    Sound(SeType::ACHIRA_KO);
    m_caption = makeModel(m_stage->ui(), "Legacy/ko", {.at = {375, 430}, .order = BALLOON});
    co_await Steps(60);
    Sound(SeType::DEATHP_SE10);
    co_await Steps(116);
    m_caption->Destroy();
}

// Towards you, along the road, larger and larger.
Routine DeathPropose::HeFlies() {
    const Vec3 place = objectPos(*m_man);
    float distance = static_cast<float>(m_drive.distance) / 100.0f;
    float speed = static_cast<float>(m_drive.speed) / 100.0f;
    const Seen first = See(distance);
    DeviceVibration();
    SoundManager::instance().StopSe(0.3f);
    PlayClimax(SeType::DEATHP_REKI, SeType::CLIMAX_SLAM);
    Act(*m_man, "hit");
    SetOrder(*m_man, IMPACT + 1);
    Ref<SpriteRenderer> flash = makeShadow(m_stage->ui(), {1, 1, 1, 0.85f}, BALLOON);
    m_driving = Drive::STANDS;  // the blow is felt
    co_await Seconds(4 / 60.0f);
    // Has to follow the short standstill: HAS_HIT is what makes DriveTruck brake, and the loop
    // below doesn't end before the truck's speed is 0.
    m_driving = Drive::HAS_HIT;
    Remove(flash);
    Ref<SpriteRenderer> impact =
        drawZoomImage(m_stage->game(), Picture("impact"), {.at = place, .order = IMPACT});
    for (int32_t step = 1; distance >= 2 || m_drive.speed > 0; ++step) {
        if (step < 10) impact->transform().SetLocalScale({1, step % 4 < 2 ? 1.0f : -1.0f, 1});
        if (step == 10) impact->gameObject().Destroy();
        // Shakes the picture on odd steps only, by almost 100 units at step 1 and under 8 at step
        // 19.
        PlaceCamera(0, step < 20 && step % 2 == 1 ? -100 * std::cos(static_cast<float>(step) * PI / 40) : 0);
        distance -= speed;
        speed += 0.1f;
        const Seen seen = See(distance);
        const float scale = seen.scale / first.scale;
        if (distance < 8) {
            m_man->SetActive(false);
        } else {
            // An arc laid over the perspective: 300 units up at step 15 and nothing left of it
            // from step 30 on.
            const float lift = 300 * std::sin(std::min(static_cast<float>(step), 30.0f) * PI / 30);
            m_man->transform().SetLocalScale({scale, scale, 1});
            m_man->transform().SetLocalAngles({0, 0, 20.0f * static_cast<float>(step)});
            setObjectPos(*m_man, {ROAD_X, seen.y + (place.y - first.y) * scale - lift});
        }
        co_await NextFrame();
    }
    m_driving = Drive::STANDS;
    StopShaking();
    PlaceCamera(0);
    StartRoutine(HitsTheLens());
    StartRoutine(Drop("man_shoe", {300, 1035}, 0.0f, 520));
    StartRoutine(Drop("flowers", {455, 1050}, 0.15f, -250));
    co_await Seconds(39 / 60.0f);
    m_caution->Destroy();
    m_accident->gameObject().SetActive(true);
    co_await Seconds(40 / 60.0f);
    SoundManager::instance().PlayJingle(SoundManager::JingleType::GIRI2_FAILD);
    StartRoutine(m_accident->ShowTelop());
    co_await Seconds(180 / 60.0f);
    StartRoutine(Words());
    Sound(SeType::DEATHP_SINIMA, 1.0f, 15 / 60.0f);
    co_await Seconds(100 / 60.0f);
    co_await m_accident->HideTelop();
    co_await Seconds(0.7f);
    closeGame();
}

// That is where the camera stands. He sticks to it for a moment, and slides off.
Routine DeathPropose::HitsTheLens() {
    constexpr int32_t STICKS = 22, STEPS = 50;
    constexpr float SIZE = 3.0f, PRESSED = 0.25f;
    m_man->SetActive(true);
    m_man->transform().SetLocalAngles({0, 0, -8});
    Act(*m_man, "hit");
    Sound(SeType::ZUJULI_NG_WALL);
    for (int32_t step = 0; step <= STEPS; ++step) {
        // He is pressed flat at first, 3.75 wide and 2.25 high, and gets back to 3 by 3 at step 8.
        // After step 22 he slides ever faster, since the way grows with the square of the steps: 2
        // units after one step, 1568 after 28.
        const float pressed = PRESSED * std::max(1 - static_cast<float>(step) / 8, 0.0f);
        m_man->transform().SetLocalScale({SIZE * (1 + pressed), SIZE * (1 - pressed), 1});
        const auto slides = static_cast<float>(std::max(step - STICKS, 0));
        setObjectPos(*m_man, {ROAD_X, 960 + 2 * slides * slides});
        co_await NextFrame();
    }
    m_man->SetActive(false);
}

// What is left of him comes down before the truck, and bounces once.
Routine DeathPropose::Drop(std::string picture, Vec2 at, float after, float turn) {
    constexpr float FALL = 12, BOUNCE = 14;
    co_await Seconds(after);
    Ref<SpriteRenderer> thing = drawZoomImage(m_stage->game(), Picture(picture),
                                              {.at = {at.x, -200}, .pivot = Pivot::CENTER, .order = IMPACT});
    // A float counter is exact for these small whole numbers, so step == FALL is met once, at the
    // landing. The thing falls from 1200 above its place, still 900 above it at step 6, and lands
    // at step 12. The bounce is 90 high at step 19, and at step 26 the turn has come down to 0, so
    // it lies straight.
    for (float step = 1; step <= FALL + BOUNCE; ++step) {
        const float fall = std::min(step / FALL, 1.0f), jump = std::max(step - FALL, 0.0f) / BOUNCE;
        setObjectPos(thing->gameObject(), {at.x, at.y - 1200 * (1 - fall * fall) - 90 * std::sin(jump * PI)});
        thing->transform().SetLocalAngles({0, 0, turn * (1 - step / (FALL + BOUNCE))});
        if (step == FALL) Sound(SeType::DEATHP_SE09, 0.5f);
        co_await NextFrame();
    }
}

Routine DeathPropose::Words() {
    Ref<GameObject> column = makeGameObject(m_panelUI->gameObject(), "words");
    mountText(*column, "ぼくはしにましぇん",
              {.size = 96,
               .box = {144, 1024},
               .color = {1, 1, 1},
               .outlineColor = Color::Rgb(0xF635EB),
               .outline = 4,
               .order = ACCIDENT + 80,
               .vertical = true});
    GameObject* text = column->FindBelow("text");
    for (const float side : {-1.0f, 1.0f}) {
        CommonSprite* streak = CommonSprite::Create(*text, "AtlasDeathPropose", "streak",
                                                    {side * 95, side < 0 ? 40.0f : -40.0f});
        streak->transform().SetLocalAngles({0, 0, side * -4});
        Util::SetLayer(&streak->gameObject(), text->Layer());
    }
    float y = 1934, speed = 45;
    // The speed drops by 0.9 a step and is used up after 50, so the words rise 1147.5 units and
    // then stand still for the other half of the loop.
    for (int32_t step = 0; step < 100; ++step) {
        y -= speed;
        speed = std::max(speed - 0.9f, 0.0f);
        setObjectPos(*column, {0, y - 667});
        co_await NextFrame();
    }
    column->Destroy();
}

Routine DeathPropose::HeStays() {
    SoundManager::instance().StopSe(0.3f);
    // The truck rolls on under ON until it is 1 unit away, where See has long put it out of the
    // picture; only then is it stopped and the quarrel begins.
    co_await Until([this] { return m_drive.distance <= 100; });
    m_driving = Drive::STANDS;
    co_await Seconds(80 / 60.0f);
    m_caution->Destroy();
    co_await SayAs(m_woman, "……言い訳は？", {255, 627}, 0.9f, 120);
    co_await SayAs(m_man, "びびった", {335, 657}, 0.8f, 120);
    co_await Steps(23);
    co_await SheKicks();
    closeGame();
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> DeathPropose::Finger() {
    // Gives a touch only on the phone that measures this turn and only while the truck is coming.
    // It begins 3 steps before the last good one and answers with the same point until the jump
    // ends the count; before that it returns nothing.
    auto* game = GetSceneController<DeathPropose>();
    if (!game || !game->MeasuresHere() || !game->m_isComing) return {};
    if (game->m_step < LastStep(game->Speed()) - 3) return {};
    return Vec2{375, 667};
}

}  // namespace game::deathpropose

namespace game {
// A const at namespace scope would be visible in its own file only; extern lets other code link to
// it. constinit has it filled in before any code runs, so nothing can find it half made at
// start-up.
extern constinit const MiniGame DeathProposeGame{
    .scene = {"DeathPropose", MakeMiniGame<deathpropose::DeathPropose>},
    .finger = &deathpropose::DeathPropose::Finger};
}  // namespace game
