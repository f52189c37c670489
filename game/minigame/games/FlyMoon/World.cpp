/*
 * Builds the scenery of the whole flight, from the meadow up through three bands of sky to the
 * moon, and moves what lives in it. Build goes from the ground upward, because each layer takes
 * its place from what was measured below: the sea from the lawn, the sky from the sea, the clouds
 * from the sky. Clouds and stars then run in endless routines, while the cow, the bird, the dust
 * and the earth move when they are called. Reset brings back clouds, cow, bird and dust for a new
 * turn; moon and earth are left to ShowMoon. SkyTarget and GalaxyTarget turn a result into a
 * height within the bands.
 */
#include "game/minigame/games/FlyMoon/World.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/sound/SoundManager.h"

namespace game::flymoon {
namespace {

constexpr float BOTTOM_Y = -World::PANEL_GAME_SIZE_Y * 0.5f;
constexpr float LEFT_X = -World::PANEL_GAME_SIZE_X * 0.5f;
constexpr Color MEADOW{0.52156866f, 0.85490197f, 0.003921569f};
constexpr Color SEA{0.003921569f, 0.8784314f, 0.81960785f};
constexpr int32_t LAWN_NUM = 8, GRASS_NUM = 50, SEA_NUM = 27, MEADOW_HEIGHT = 1080;
constexpr float CLOUD_EDGE = 900.0f, CLOUD_STEP = 0.18f, STAR_STEP = 0.55f;

struct StarRow {
    Vec3 pos;
    int flip;  // 1 horizontally, 2 vertically, 3 both
};
// Read with the index of star, so it needs at least as many rows as that array has places. The
// rows at 99999 are far out of sight.
constexpr StarRow STARS[] = {
    {{-396, 2068}, 0}, {{373, 2248}, 0}, {{180, 2484}, 3},  {{-127, 2312}, 2},   {{2843, 2843}, 0},
    {{455, 2952}, 0},  {{-97, 3081}, 1}, {{254, 3318}, 0},  {{-263, 3983}, 3},   {{292, 3958}, 0},
    {{57, 4200}, 0},   {{339, 4277}, 1}, {{-310, 4320}, 0}, {{-433, 4536}, 0},   {{-218, 4518}, 3},
    {{-357, 3547}, 0}, {{438, 3602}, 0}, {{-440, 3355}, 0}, {{-330, 2871}, 0},   {{0, 2700}, 0},
    {{108, 3840}, 0},  {{233, 2896}, 2}, {{-47, 3534}, 3},  {{99999, 99999}, 0}, {{99999, 99999}, 0},
};

struct Galaxy {
    Vec3 pos;
    float angle, scale;
};
constexpr Galaxy GALAXIES[] = {{{0, 3560}, 24, 1.7f}, {{0, 4960}, -28, 1.8f}};
struct Drifter {
    std::string_view picture;
    Vec3 pos, way;
    float angle, scale;
};
constexpr Drifter DRIFTERS[] = {{"satellite", {250, 3900}, {-90, 60}, 20, 0.9f},
                                {"satellite", {-280, 3420}, {60, 90}, -40, 0.7f},
                                {"satellite", {270, 5190}, {-50, 40}, 170, 0.55f},
                                {"cow_03", {-190, 4980}, {70, 50}, 150, 0.55f}};

// The index is the kind of a cloud. It also sets its depth, so a later picture lies in front of an
// earlier one.
constexpr std::string_view CLOUDS[] = {"cloud_02", "cloud_01", "cloud_03", "cloud_04"};
constexpr int RIGHTWARD_KIND = 3;

// The last clouds stand round the launch site in every game.
struct FixedCloud {
    int kind;
    Vec3 pos;     // from the lower edge of the sky
    float speed;  // a step; below 0 to the left
    bool mirrored;
};
constexpr FixedCloud FIXED_CLOUDS[] = {
    {0, {-500, 80}, 0.9f, true},
    {0, {500, 250}, -1.1f, false},
    {2, {-150, 200}, -0.6f, false},
    {3, {220, 190}, 0.7f, false},
};

// They graze round the launch site and look up. From the middle of the lawn's upper edge.
struct Cow {
    std::string_view picture;
    Vec3 pos;
    float scale;
    bool mirrored;
};
constexpr Cow COWS[] = {
    {"cow_01", {330, -70}, 0.3f, true},    {"cow_01", {-60, -96}, 0.34f, false},
    {"cow_01", {-150, -190}, 0.5f, false}, {"cow_01", {176, -216}, 0.56f, true},
    {"cow_01", {470, -200}, 0.56f, true},  {"cow_02", {276, -540}, 0.9f, true},
};
constexpr Vec3 LAUNCH_PAD{0, -362};

UIPanel* Panel(GameObject& parent, std::string name, Order depth) {
    auto* panel = Util::CreateObject<UIPanel>(&parent, std::move(name));
    panel->SetDepth(depth);
    return panel;
}

}  // namespace

// The depths 2 to 5 put the bands of sky at the back, stars and clouds before them, then the
// ground, and the places of the game in front.
void World::Build(UIPanel& main, Pictures& pictures) {
    main.SetSoftClip({}, {static_cast<float>(PANEL_GAME_SIZE_X), static_cast<float>(PANEL_GAME_SIZE_Y)});
    UIPanel* bg = Panel(main.gameObject(), "PanelBG", 2);
    UIPanel* sky = Panel(bg->gameObject(), "PanelSky", 3);
    UIPanel* ground = Panel(bg->gameObject(), "PanelGround", 4);
    panelObj = Panel(main.gameObject(), "PanelObj", 5);
    BuildGround(ground->gameObject(), pictures);
    BuildSky(bg->gameObject(), sky->gameObject(), pictures);
    BuildClouds(sky->gameObject(), pictures);
    BuildPlaces(pictures);
}

void World::BuildGround(GameObject& ground, Pictures& pictures) {
    GameObject* lawns = Util::CreateGameObject(&ground, "Lawns");
    const Order behindLawns = pictures.depth;
    // Keeps 54 depths free for the sea, two for each of its 27 strips. The sea is made last, as it
    // needs the lawn's place, but must lie behind the lawn.
    pictures.depth += 2 * SEA_NUM;
    Vec3 lawnPos;
    int32_t lawnHeight = 0;
    for (int32_t i = 0; i < LAWN_NUM; ++i) {
        std::string name = "lawn" + std::to_string(2 * i + 1);
        CommonSprite* strip = pictures.Add(*lawns, name, "lawn_01", {}, Pivot::BOTTOM_LEFT);
        // Neighbours overlap by 2 units against gaps: strips 200 wide would stand 198 apart. The
        // plain meadow below each one is lapped by 2 as well.
        Vec3 pos(LEFT_X + static_cast<float>((strip->width() - 2) * i), BOTTOM_Y);
        strip->transform().SetLocalPosition(pos + Vec3(0, MEADOW_HEIGHT - 2));
        pictures.Solid(*lawns, "lawn" + std::to_string(2 * i + 2), MEADOW, strip->width(), MEADOW_HEIGHT, pos,
                       Pivot::BOTTOM_LEFT);
        if (i == 0) lawnPos = strip->transform().LocalPosition(), lawnHeight = strip->height();
    }

    GameObject* grasses = Util::CreateGameObject(&ground, "Grasses");
    // Mirrored, a neighbour meets the middle picture with the same edge, so the join does not
    // show.
    for (int side : {0, -1, 1}) {  // wide windows see its neighbours, which are mirrored
        CommonSprite* meadow =
            pictures.Add(*grasses, "meadow", "meadow_01", {0, BOTTOM_Y + MEADOW_HEIGHT}, Pivot::TOP);
        if (side == 0) continue;
        meadow->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
        meadow->transform().SetLocalPosition(meadow->transform().LocalPosition() +
                                             Vec3(static_cast<float>(side * (meadow->width() - 1)), 0));
    }
    // Even ones are grass, odd ones flowers. They keep between 26 and 96 percent of the meadow's
    // height, about 281 to 1037 units above its lower edge.
    for (int32_t i = 0; i < GRASS_NUM; ++i)
        pictures.Add(*grasses, "grass" + std::to_string(i + 1), i % 2 == 0 ? "grass_01" : "flower_01",
                     {Chance().Float(-616, 616), BOTTOM_Y + Chance().Float(0.26f, 0.96f) * MEADOW_HEIGHT});

    const Vec3 edge(0, BOTTOM_Y + MEADOW_HEIGHT);
    pictures.Add(*grasses, "pad", "launch_pad_01", edge + LAUNCH_PAD);
    for (const Cow& one : COWS) {
        CommonSprite* cow = pictures.Add(*grasses, "cow", one.picture, edge + one.pos, Pivot::BOTTOM);
        cow->SetFlip(one.mirrored ? UIBasicSprite::Flip::HORIZONTALLY : UIBasicSprite::Flip::NOTHING);
        Graze(*cow, one.scale);
        // The one cow that ScareCow can move. Its place and scale are kept, so that Reset can
        // bring it back; without this entry in COWS, ScareCow would have no cow to work on.
        if (one.picture == "cow_02") m_cow = cow, m_cowPos = edge + one.pos, m_cowScale = one.scale;
    }

    GameObject* seas = Util::CreateGameObject(&ground, "Seas");
    // Goes back to the depths kept free above, and remembers where the next sprite has to go on.
    const Order next = std::exchange(pictures.depth, behindLawns);
    for (int32_t i = 0; i < SEA_NUM; ++i) {
        CommonSprite* strip =
            pictures.Add(*seas, "sea" + std::to_string(2 * i + 1), "sea_01", {}, Pivot::BOTTOM_LEFT);
        float width = static_cast<float>(strip->width()), height = static_cast<float>(strip->height());
        // The sea starts 30 units below the lawn's upper edge, so the uneven edge of the grass has
        // water behind it.
        Vec3 pos =
            lawnPos + Vec3((width - 1.5f) * static_cast<float>(i), static_cast<float>(lawnHeight - 30));
        strip->transform().SetLocalPosition(pos + Vec3(0, height - 2));
        pictures.Solid(*seas, "sea" + std::to_string(2 * i + 2), SEA, strip->width(), strip->height(), pos,
                       Pivot::BOTTOM_LEFT);
        if (i == 0) m_seaPos = strip->transform().LocalPosition(), m_seaHeight = strip->height();
    }
    pictures.depth = next;
}

void World::BuildSky(GameObject& bg, GameObject& sky, Pictures& pictures) {
    // What is left between the top of the sea and the upper edge of the game. The three parts add
    // up to 1: a space of 4000 gives bands of 1200, 1000 and 1800.
    const int32_t space = PANEL_GAME_SIZE_Y / 2 - ToInt(m_seaPos.y) - m_seaHeight;
    struct Row {
        // A reference, so the loop fills the members themselves and not copies.
        Band& band;
        std::string name;
        std::string_view picture;
        float part;
    };
    Vec3 pos(0, m_seaPos.y + static_cast<float>(m_seaHeight - 2));
    for (const Row& row : {Row{bg_sky, "bg_sky", "sky_gradation_01", 0.3f},
                           Row{bg_gravity, "bg_gravity", "sky_gradation_02", 0.25f},
                           Row{bg_galaxy, "bg_galaxy", "sky_gradation_03", 0.45f}}) {
        row.band.picture = pictures.Add(bg, row.name, row.picture, pos, Pivot::BOTTOM);
        row.band.picture->SetImageSize(PANEL_GAME_SIZE_X, ToInt(static_cast<float>(space) * row.part));
        row.band.startPos = pos;
        // The next band starts 2 units below the top of this one, against a gap between them.
        pos.y += static_cast<float>(row.band.picture->height() - 2);
    }

    BuildSpace(sky, pictures);
    GameObject* stars = Util::CreateGameObject(&sky, "Stars");
    for (size_t i = 0; i < star.size(); ++i) {
        star[i] = pictures.Add(*stars, "star" + std::to_string(i + 1), "star_01", STARS[i].pos);
        star[i]->SetFlip(static_cast<UIBasicSprite::Flip>(STARS[i].flip));
    }
    StartRoutine(StarFlick());
}

// What one sees out there: the milky way, a satellite, and a cow that has got further than most.
void World::BuildSpace(GameObject& sky, Pictures& pictures) {
    m_space = Util::CreateGameObject(&sky, "Space");
    for (const Galaxy& one : GALAXIES) {
        CommonSprite* galaxy = pictures.Add(*m_space, "galaxy", "milky_way", one.pos);
        galaxy->transform().SetLocalAngles({0, 0, one.angle});
        galaxy->transform().SetLocalScale(Scale(one.scale));
    }
    for (const Drifter& one : DRIFTERS) {
        CommonSprite* drifter = pictures.Add(*m_space, "drifter", one.picture, one.pos);
        drifter->transform().SetLocalScale(Scale(one.scale));
        drifter->transform().SetLocalAngles({0, 0, one.angle});
        // Back and forth for ever, 7 seconds each way, turning by 70 degrees as it goes.
        MyTween::Add(&drifter->gameObject(), 7.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Move(one.pos + one.way, &MyTween::EaseSineInOut)
            ->Rotate({0, 0, one.angle + 70}, &MyTween::EaseSineInOut);
    }
}

Routine World::StarFlick() {
    std::array<size_t, 5> dim{};
    while (true) {
        co_await Seconds(STAR_STEP);
        // The last five are lit again before new ones are drawn, or they would stay dim. In the
        // first round this is star 0 five times, which does no harm. The same star may be drawn
        // twice, and then fewer than five are dim.
        for (size_t i : dim) star[i]->SetAlpha(1.0f);
        for (size_t& i : dim) i = static_cast<size_t>(Chance().Int(0, static_cast<int32_t>(star.size())));
        for (size_t i : dim) star[i]->SetAlpha(0.3f);
    }
}

void World::BuildClouds(GameObject& sky, Pictures& pictures) {
    GameObject* clouds = Util::CreateGameObject(&sky, "Clouds");
    pictures.depth += 10;
    const Order first = pictures.depth;
    const float width = static_cast<float>(bg_sky.picture->width());
    const float height = static_cast<float>(bg_sky.picture->height() + bg_gravity.picture->height());
    // The fixed clouds take the last places of the array and the free ones those before. Reset
    // counts in the same way, so both must change together.
    constexpr size_t FREE = std::tuple_size_v<decltype(cloud)> - std::size(FIXED_CLOUDS);
    for (size_t i = 0; i < cloud.size(); ++i) {
        const FixedCloud* fixed = i < FREE ? nullptr : &FIXED_CLOUDS[i - FREE];
        int kind = fixed ? fixed->kind : Chance().Int(0, std::size(CLOUDS));
        // Free clouds keep to the middle: with a sky 1000 wide, x lies between -350 and 350. In
        // height they spread from 10 to 90 percent of the two lower bands together.
        Vec3 pos =
            fixed ? fixed->pos
                  : Vec3(0.35f * width * Chance().Float(-1.0f, 1.0f), height * Chance().Float(0.1f, 0.9f));
        pictures.depth = first + kind;
        cloud[i].startPos = bg_sky.startPos + pos;
        cloud[i].picture = pictures.Add(*clouds, "cloud" + std::to_string(i + 1),
                                        CLOUDS[static_cast<size_t>(kind)], cloud[i].startPos);
        if (fixed && fixed->mirrored) cloud[i].picture->transform().SetLocalAngles({0, 180, 0});
        if (fixed) {
            cloud[i].speed = fixed->speed;
        } else {
            CommonSprite& picture = *cloud[i].picture;
            float size = Chance().Float(0.9f, 1.1f);
            picture.SetImageSize(
                Vec2{static_cast<float>(picture.width()), static_cast<float>(picture.height())} * size);
            // Only the sign matters here, as the way it drifts. Reset, called below, works out the
            // real speed.
            cloud[i].speed = kind == RIGHTWARD_KIND ? 1.0f : -1.0f;
        }
    }
    pictures.depth = first + static_cast<Order>(std::size(CLOUDS));
    Reset();
}

// Also called at the end of BuildClouds, before the bird and the dust are made; hence the tests
// for null. It can be called in the middle of a flight or a leap.
void World::Reset() {
    for (size_t i = 0; i < cloud.size(); ++i) {
        cloud[i].picture->transform().SetLocalPosition(cloud[i].startPos);
        // A new pace in the old direction. A random number of 0.5 gives 2.5 times 0.6, so 1.5
        // units a step, or -1.5 for a cloud that goes left. The fixed clouds keep theirs.
        if (i < cloud.size() - std::size(FIXED_CLOUDS))
            cloud[i].speed = (3.0f * Chance().Float() + 1.0f) * (cloud[i].speed < 0.0f ? -0.6f : 0.6f);
    }
    // Stopped before the bird is hidden, as the routine never ends by itself.
    m_flight.Stop();
    // A cow that has not leapt is left grazing; one that has gets its place back and a new grazing
    // tween.
    if (m_cow && m_cow->transform().LocalPosition() != m_cowPos) {
        m_cow->transform().SetLocalPosition(m_cowPos);
        Graze(*m_cow, m_cowScale);
    }
    if (m_bird) m_bird->gameObject().SetActive(false);
    for (const Ref<CommonSprite>& puff : m_dust) {
        if (!puff) continue;
        Util::ClearMyTween(&puff->gameObject());
        puff->gameObject().SetActive(false);
    }
    // Two of these loops at once would move the clouds twice as fast.
    cloudMove.Stop();
    cloudMove = StartRoutine(CloudMove());
}

Routine World::CloudMove() {
    while (true) {
        co_await Seconds(CLOUD_STEP);
        for (Cloud& one : cloud) {
            Vec3 pos = one.picture->transform().LocalPosition();
            // A cloud that has left on one side comes in on the other: at -901 with a speed of
            // -1.1 it is set to 900 and goes on to 898.9.
            if (one.speed < 0.0f && pos.x < -CLOUD_EDGE) pos.x = CLOUD_EDGE;
            if (one.speed > 0.0f && pos.x > CLOUD_EDGE) pos.x = -CLOUD_EDGE;
            one.picture->transform().SetLocalPosition(pos + Vec3(one.speed, 0));
        }
    }
}

void World::BuildPlaces(Pictures& pictures) {
    GameObject& obj = panelObj->gameObject();
    pictures.depth += 10;
    towerObj = Util::CreateGameObject(&obj, "tower");
    CommonSprite* tower = pictures.Add(*towerObj, "tower01", "controltower_01", {}, Pivot::BOTTOM_LEFT);
    pictures.Mirror(*tower, "tower02", {1, 0});
    pictures.Add(*towerObj, "tower_ent", "controltower_entrance_01", {-35.5f, 1}, Pivot::TOP);

    airPipeObj = Util::CreateGameObject(&obj, "airPipe");
    Vec3 pos;
    for (int32_t i = 0; i < 42; ++i) {  // past the edge of wide windows
        CommonSprite* piece = pictures.Add(*airPipeObj, "air_pipe" + std::to_string(i + 1),
                                           i == 0   ? "air_pipe_nozzle_01"
                                           : i == 3 ? "air_pipe_handle_01"
                                                    : "air_pipe_01",
                                           pos, Pivot::LEFT);
        // Counted before the nozzle and the handle are lifted, so their shift of 24 and 20 does
        // not carry over to the pieces behind them.
        pos.x += static_cast<float>(piece->width() - 1);
        if (i == 0) piece->transform().SetLocalPosition({0, 24});
        if (i == 3) piece->transform().SetLocalPosition(piece->transform().LocalPosition() + Vec3(0, 20));
    }

    zaded = pictures.Add(obj, "zaded", "dot_zaded_01");
    zaded->gameObject().SetActive(false);
    m_bird = pictures.Add(obj, "bird", "bird_01");
    m_bird->gameObject().SetActive(false);
    for (size_t i = 0; i < m_dust.size(); ++i) {
        m_dust[i] = pictures.Add(obj, "dust", "smog_0" + std::to_string(i % 3 + 1));
        m_dust[i]->gameObject().SetActive(false);
    }

    moonObj = Util::CreateGameObject(&obj, "moon");
    // Keeps one depth free behind the moon. The earth can only be made afterwards, as EarthPos
    // starts from the moon's place, and is then put into this gap.
    const Order behindMoon = pictures.depth++;
    moon = pictures.Add(*moonObj, "moon01", "moon_01", {}, Pivot::BOTTOM);
    // Turned by half a circle, the upper half of the moon serves as the lower one, lapped by one
    // unit.
    pictures.Mirror(*moon, "moon02", {0, 1}, {0, 0, 180});
    moonObj->transform().SetLocalScale(Scale(1.1f));
    moonObj->transform().SetLocalPosition(
        {0, PANEL_GAME_SIZE_Y / 2 - static_cast<float>(moon->height()) - 100});
    landingPosObj = Util::CreateGameObject(&obj, "MoonLandingPos");
    landingPosObj->transform().SetLocalPosition(landingPos());
    earth = pictures.Add(obj, "earth", "earth_01", EarthPos());
    earth->SetFlip(UIBasicSprite::Flip::BOTH);  // it is seen upright from the moon, upside down
    earth->SetDepth(behindMoon);
    ShowMoon(false);

    tableObj = Util::CreateGameObject(&obj, "table");
    ++pictures.depth;
    table = pictures.Add(*tableObj, "table01", "table_01", {}, Pivot::LEFT);
    // Ends at the table's left edge and reaches to the left. SetInitPos stretches it to the width
    // of the game.
    m_tableRest = pictures.Add(*tableObj, "table02", "table_02", {}, Pivot::RIGHT);
    const float tableEnd = static_cast<float>(table->width() - 1);
    pictures.Add(*tableObj, "table03", "table_02", {tableEnd, 0}, Pivot::LEFT)
        ->SetImageSize(2 * table->width(), table->height());  // in wide windows
    button = pictures.Add(obj, "button", "button_off");
}

// Places what stands near the camera's first position. `bottom` shifts only the table and the
// button; pipe and tower do not depend on it.
void World::SetInitPos(Vec3 bottom) {
    m_tableRest->SetImageSize(PANEL_GAME_SIZE_X, m_tableRest->height());
    tableObj->transform().SetLocalPosition(CAMERA_INIT_POS + bottom + Vec3(120, 0));
    button->transform().SetLocalPosition(CAMERA_INIT_POS + bottom + Vec3(0, 170));
    airPipeObj->transform().SetLocalPosition(CAMERA_INIT_POS + Vec3(-30, -260));
    towerObj->transform().SetLocalPosition(CAMERA_INIT_POS + Vec3(-400, 0));
}

Vec3 World::landingPos() const {
    // Needs the moon in its place. With a half 400 high this is 300 below the centre; the moon is
    // scaled by 1.1, its rim is at 440, so the spot lies well inside the disc.
    return moonObj->transform().LocalPosition() + Vec3(0, 100 - static_cast<float>(moon->height()));
}

Vec3 World::EarthPos() const { return moonObj->transform().LocalPosition() + Vec3(172, -700); }

void World::ShowMoon(bool show) {
    moonObj->SetActive(show);
    // LeaveEarthBehind uses the same sprite, so its tween, place and size are undone before the
    // earth is shown beside the moon or hidden.
    Util::ClearMyTween(&earth->gameObject());
    earth->transform().SetLocalPosition(EarthPos());
    earth->transform().SetLocalScale(Scale(1.0f));
    earth->gameObject().SetActive(show);
}

// The earth rises from below for 0.9 seconds, then sinks back to 0.7 of its size for another 5.1.
// The places are taken from `camera` as it was at the call, so it does not follow a camera that
// moves on.
void World::LeaveEarthBehind(Vec3 camera) {
    GameObject& planet = earth->gameObject();
    planet.SetActive(true);
    planet.transform().SetLocalPosition(camera + Vec3(-210, -1300));
    planet.transform().SetLocalScale(Scale(4.0f));
    const Ref<GameObject> rising = &planet;
    MyTween::Add(&planet, 0.9f)->Move(camera + Vec3(-210, -600), &MyTween::EaseSineOut)->OnFinish =
        Bind(this, [rising, camera] {
            MyTween::Add(rising.get(), 5.1f)
                ->Scale(Scale(0.7f), &MyTween::EaseSineInOut)
                ->Move(camera + Vec3(-230, -330), &MyTween::EaseSineInOut);
        });
}

// Breathing: a cow of scale 0.9 swells to 0.927 in width and sinks to 0.855 in height, and back.
// Time and delay are drawn anew for each, so the herd does not move in step.
void World::Graze(CommonSprite& cow, float scale) {
    cow.transform().SetLocalScale(Scale(scale));
    MyTween::Add(&cow.gameObject(), Chance().Float(0.5f, 0.8f), Chance().Float(0.0f, 0.5f),
                 MyTween::Loop::PING_PONG_LOOP)
        ->Scale({scale * 1.03f, scale * 0.95f, 1.0f}, &MyTween::EaseSineInOut);
}

void World::ScareCow() {
    // Starts from where the cow is now, so a second call without a Reset carries it further on.
    const Vec3 from = m_cow->transform().LocalPosition(), to = from + Vec3(96, -26);
    MyTween::Add(&m_cow->gameObject(), 0.45f)->MoveBezier(to, from + Vec3(50, 190), &MyTween::EaseSineOut);
    Sound(SeType::FLYMOON_COW, 1.0f, 0.35f);
}

void World::FlyBeside(Vec3 camera) {
    m_flight.Stop();
    m_flight = StartRoutine(FlapWings(camera));
}

Routine World::FlapWings(Vec3 camera) {
    constexpr Vec3 FROM{700, -380}, TO{-150, -90};
    constexpr float TIME = 2.4f, FLAP = 0.14f;
    m_bird->gameObject().SetActive(true);
    // After 2.4 seconds the way stays at 1: the bird keeps its place beside the camera and goes on
    // flapping until Reset or another FlyBeside stops it.
    for (float time = 0.0f;; time += Time::Delta()) {
        const float way = MyTween::EaseSineOut(0.0f, 1.0f, std::min(time / TIME, 1.0f));
        // Changes every 0.14 seconds: at 0.2 the quotient is 1.4, cut to 1, which is odd, so the
        // second picture is shown, 14 units higher.
        const bool isDown = ToInt(static_cast<double>(time / FLAP)) % 2 == 1;
        m_bird->SetImage(isDown ? "bird_02" : "bird_01");
        m_bird->transform().SetLocalPosition(camera + Lerp(FROM, TO, way) + Vec3(0, isDown ? 14 : 0));
        co_await NextFrame();
    }
}

void World::RaiseDust(Vec3 ground) {
    for (size_t i = 0; i < m_dust.size(); ++i) {
        // Counts from the middle. Five puffs would get -2 to 2: the outermost drift 300 units
        // aside and end 110 above the ground, the middle one goes straight up to 230.
        const float aside = static_cast<float>(i) - static_cast<float>(m_dust.size() - 1) * 0.5f;
        GameObject& puff = m_dust[i]->gameObject();
        puff.SetActive(true);
        m_dust[i]->SetAlpha(1.0f);
        puff.transform().SetLocalPosition(ground + Vec3(60 * aside, -100));
        puff.transform().SetLocalScale(Scale(1.5f));
        const Ref<GameObject> settling = &puff;
        MyTween::Add(&puff, 1.0f)
            ->Move(ground + Vec3(150 * aside, 230 - 60 * std::abs(aside)), &MyTween::EaseCircOut)
            ->Scale(Scale(4.0f), &MyTween::EaseCircOut)
            ->OnFinish =
            Bind(this, [settling] { MyTween::Add(settling.get(), 0.5f)->Scale({}, &MyTween::EaseSineIn); });
    }
}

// From 40 percent up the first band at progress 0 to 32 percent up the second at the threshold. A
// progress of 0.264 with a threshold of 0.528 lies halfway. Nothing is clamped, so more progress
// goes higher, and the threshold must not be 0.
Vec3 World::SkyTarget(float progress, float threshold) const {
    Vec3 low = bg_sky.startPos + Vec3(0, 0.4f * static_cast<float>(bg_sky.picture->height()));
    Vec3 high = bg_gravity.startPos + Vec3(0, 0.32f * static_cast<float>(bg_gravity.picture->height()));
    return low + (high - low) * (progress / threshold);
}

Vec3 World::GalaxyTarget(float part) const {
    const float height = static_cast<float>(bg_galaxy.picture->height());
    // A part of 0 is 48 percent up the band and a part of 1 is 65: in a band of 1800 that makes
    // 864 and 1170.
    return bg_galaxy.startPos + Vec3(0, (0.48f + 0.17f * part) * height);
}

}  // namespace game::flymoon
