/*
 * Shows the jump from the aircraft and the fall towards the island, through a perspective camera
 * that it is given. Build stacks sky, sea, clouds and cabin; Reset puts the camera back in the
 * cabin. IntroJumpAnim then runs to the door, drops the camera below the sky and ends in
 * FallFreely, which can also be called alone to skip there. From then on the camera stands still
 * and ShowIsland feigns the approach by scaling the island. OnFrame moves the clouds, with m_rush
 * both as clock and as switch for those that fly past.
 */
#include "game/minigame/games/SkyDiving/Sky.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/SkyDiving/Names.h"
#include "game/sound/SoundManager.h"

namespace game::skydiving {
namespace {

constexpr Vec3 CAMERA_INIT_POS(0, 0, -2000);
constexpr Vec3 ZADED_POS(220, -250, -150), FUKIDASHI_POS(200, -60, -150);
constexpr float ISLAND_MIN_SCALE = 0.01f, ISLAND_ALPHA = 50.0f / 255.0f;
constexpr float RUSH_TIME = 4.0f;
constexpr Vec3 SUN_POS(330, 330);
constexpr int BANKS = 26, GLINTS = 26;
// Relative to the camera, because the aircraft hangs on it.
constexpr Vec3 AIRCRAFT_ABOVE(0, 1250, 2150), AIRCRAFT_NEAR(0, 500, 2150),
    AIRCRAFT_FAR(190, 640, 2150);  // before his eyes
constexpr Color SEA = Color::Rgb(0x174598), HIGH_SKY = Color::Rgb(0x68C1FF), FLOOR = Color::Rgb(0x8EAFCF);

}  // namespace

void Sky::Build(Camera& camera, float fieldOfView, Vec2 screen) {
    m_camera = &camera;
    m_screen = screen;
    camera.SetPerspective(fieldOfView);
    camera.SetPlanes(0.01f, 100.0f);

    panelSky = AddPanel(gameObject(), "PanelSky", 0);
    panelSky->transform().SetLocalPosition({0, 0, 2000});
    GameObject& sky = panelSky->gameObject();
    Pictures pictures{ATLAS};
    const float height = 6.0f * screen.y;
    // With a screen height of 720, height is 4320 and the lower end of sky02 lies at -6318. Its
    // upper end is then at -1998, 2 units above the lower edge of sky01, so no seam shows.
    const Vec3 bottom(0, -2000.0f - height + 2.0f);
    // Twelve screens high and centred below sky02's end, the sea also reaches up behind it. So it
    // is there when FallFreely makes sky02 transparent.
    pictures.Solid(sky, "sea", SEA, screen * 12.0f, bottom - Vec3(0, 0.3f * height), Pivot::CENTER);
    m_waves = pictures.Add(sky, "waves", "sea_waves");
    m_waves->SetSpriteType(UIBasicSprite::Type::TILED);
    m_waves->SetImageSize(2880, 3840);
    Random& dice = Chance();
    for (int i = 0; i < GLINTS; ++i)
        m_glints.push_back(pictures.Add(m_waves->gameObject(), "glint", "glint",
                                        {dice.Float(-560, 560), dice.Float(-800, 800)}));
    island = pictures.Add(sky, "island", "island");
    pictures.Solid(sky, "sky01", HIGH_SKY, screen * 4.0f, {0, -2000}, Pivot::BOTTOM);
    sky02 = pictures.Add(sky, "sky02", "sky02", bottom, Pivot::BOTTOM);
    sky02->SetImageSize(Vec2(4.0f * screen.x, height));
    // Must come after sky02 is placed, since BuildHeights reads its position.
    BuildHeights();
    BuildClouds();
    BuildCabin();
}

// What rushes past between the door and the sea.
void Sky::BuildHeights() {
    Random& dice = Chance();
    Pictures pictures{ATLAS};
    GameObject& banks = AddPanel(panelSky->gameObject(), "Banks", 1)->gameObject();
    pictures.Add(banks, "sun", "sun", SUN_POS);
    const float depth = -sky02->transform().LocalPosition().y;
    for (int i = 0; i < BANKS; ++i) {
        // One bank in each of 26 equal bands, at a random height within its band: the fall passes
        // them at irregular distances but without long gaps. They alternate between left and
        // right.
        const float part = (static_cast<float>(i) + dice.Float(0.2f, 0.8f)) / static_cast<float>(BANKS);
        const float side = i % 2 ? 1.0f : -1.0f;
        CommonSprite* bank = pictures.Add(
            banks, "bank", "cloud01",
            {side * dice.Float(120, 520), -700.0f - part * (depth - 1200.0f), dice.Float(-900, 200)});
        bank->transform().SetLocalScale(Scale(dice.Float(2.2f, 3.6f)));
    }
    // As a child of the camera it keeps its place before the viewer while the camera moves; its
    // own tweens make it fly off.
    m_aircraft = &AddPanel(m_camera->gameObject(), "Aircraft", 2)->gameObject();
    pictures.Add(*m_aircraft, "aircraft", "aircraft");
}

void Sky::BuildClouds() {
    Random& dice = Chance();
    m_cloudsOutside = &AddPanel(panelSky->gameObject(), "Clouds1", 1)->gameObject();
    m_cloudsBelow = &AddPanel(panelSky->gameObject(), "Clouds4", 1)->gameObject();
    Pictures pictures{ATLAS};
    for (int i = 0; i < 24; ++i) {
        const Vec3 start(dice.Float(-1500, 1500), dice.Float(-900, 1100), dice.Float(0, 1500));
        CommonSprite* cloud = pictures.Add(*m_cloudsOutside, "cloud", i % 2 ? "cloud02" : "cloud01", start);
        cloud->transform().SetLocalScale(Scale(1.4f + 0.5f * dice.Float()));
        // OnFrame moves these from where they are and ignores the start, whereas the rushing ones
        // below are computed from theirs.
        m_drifting.push_back({cloud, start});
    }
    // In a ring round his way down, so that he always falls through.
    for (int i = 0; i < 32; ++i) {
        // Steps of 2.4 radians, about 137.5 degrees, spread neighbours widely round the ring. The
        // distance of at least 350 keeps the middle open.
        const float angle = static_cast<float>(i) * 2.4f, way = dice.Float(350, 1100);
        const Vec3 start(way * std::cos(angle), way * std::sin(angle), dice.Float(100, 850));
        // This gives three geese, at 7, 19 and 31.
        CommonSprite* cloud = pictures.Add(*m_cloudsBelow, "cloud", i % 12 == 7 ? "goose" : "cloud01", start);
        cloud->transform().SetLocalScale(Vec3(i % 2 ? 1.3f : -1.3f, 1.3f, 1));
        m_rushing.push_back({cloud, start});
    }
}

void Sky::BuildCabin() {
    panelCabin = AddPanel(gameObject(), "PanelCabin", 2);
    GameObject* cabin = Util::CreateGameObject(&panelCabin->gameObject(), "Cabin");
    Pictures pictures{ATLAS};
    CommonSprite* wall = nullptr;
    // The parts overlap a little so that no light shows between them. With a door 200 wide and a
    // wall 302 wide, the right door covers -0.5 to 199.5, the first wall 195 to 497 and the second
    // 495 to 797.
    for (const float side : {1.0f, -1.0f}) {
        CommonSprite* door = pictures.Add(*cabin, side > 0.0f ? "door_right" : "door_left", "door");
        const float half = 0.5f * static_cast<float>(door->width());
        door->transform().SetLocalPosition({side * (half - 0.5f), 0});
        // The right door is the left one mirrored.
        door->transform().SetLocalScale({-side, 1, 1});
        for (int i = 0; i < 4; ++i) {
            wall = pictures.Add(*cabin, "wall", "wall");
            const float width = static_cast<float>(wall->width()) - 2.0f;
            wall->transform().SetLocalPosition(
                {side * (2.0f * half + (static_cast<float>(i) + 0.5f) * width - 4.0f), 0});
        }
    }
    // The last wall made gives the height for ceiling and floor.
    const float top = 0.5f * static_cast<float>(wall->height());
    CommonSprite* ceiling = pictures.Add(*cabin, "ceiling", "ceiling", {0, top - 62.0f}, Pivot::BOTTOM);
    ceiling->SetImageSize(2900, 1000);

    // It lies flat, from the door to behind the viewer.
    constexpr int32_t FLOOR_WIDTH = 3200;
    GameObject* floor = Util::CreateGameObject(cabin, "Floor");
    // Laid flat, its 2400 units run from z = -2370 to 30. The camera starts at -2000, so the floor
    // goes on behind it, and in front it ends just beyond the doors at 0.
    floor->transform().SetLocalPosition({0, 1.0f - top, 30.0f - 1200.0f});
    floor->transform().SetLocalAngles({90, 0, 0});
    pictures.Solid(*floor, "floor_base", FLOOR, {FLOOR_WIDTH, 2400}, {}, Pivot::CENTER);
    CommonSprite* tiles = pictures.Add(*floor, "floor_tile", "floor_tile");
    tiles->SetSpriteType(UIBasicSprite::Type::TILED);
    tiles->SetImageSize(FLOOR_WIDTH, 2400);
    pictures.Add(*floor, "floor_filter", "floor_filter")->SetImageSize(FLOOR_WIDTH, 2400);

    zaded = AddFigure(*cabin, "Grenade/Prefabs/", "ch_zaded", "Zaded", 3);
    zaded->transform().SetLocalScale(Scale(0.9f));
    GameObject* balloon = Util::CreateGameObject(
        &AddPanel(panelCabin->gameObject(), "PanelZadedFront", 15)->gameObject(), "FukidashiObj");
    balloon->transform().SetLocalPosition(FUKIDASHI_POS);
    Pictures front{ATLAS};
    front.Add(*balloon, "fukidashi", "fukidashi2", {95, 0}, Pivot::BOTTOM_RIGHT);
    CommonLabel* label =
        CommonLabel::Create(*balloon, CommonLabel::Look{32, 1000, 600}.Heavy().Spaced(8).Pinned(Pivot::LEFT));
    label->SetDepth(front.depth);
    m_talk = balloon->AddComponent<TalkBalloon>();
    m_talk->Init(*balloon, *label, {.textSize = 44, .lineDown = 26, .lineChars = 20, .voiceEvery = 0.04f});
    m_talk->onTalk += Bind(this, [this] { AskFigure(*zaded, "talk"); });
    m_talk->onSilent += Bind(this, [this] { AskFigure(*zaded, "default"); });

    // The engine hums in the floor, the wind lifts the whole machine.
    cabin->transform().SetLocalAngles({0, 0, 0.1f});
    MyTween::Add(cabin, 0.03f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Move({0, 3}, &MyTween::EaseLiner)
        ->Rotate({0, 0, -0.1f}, &MyTween::EaseSineOut);
    // The slow sway is on the panel and the quick shake on the cabin inside it, so the two add up
    // and do not contend for one position. The balloon hangs on the panel and sways without
    // shaking, which keeps its text readable.
    MyTween::Add(&panelCabin->gameObject(), 1.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Move({0, 16}, &MyTween::EaseSineInOut);
}

// Undoes what FallFreely has switched off and stops whatever the intro or RiseAgain left running.
// The cabin's shaking and swaying are not touched and go on from Build.
void Sky::Reset() {
    Util::ClearMyTween(&m_camera->gameObject());
    m_camera->transform().SetLocalPosition(CAMERA_INIT_POS);
    Util::ClearMyTween(m_aircraft.get());
    m_aircraft->SetActive(false);
    panelCabin->gameObject().SetActive(true);
    m_cloudsOutside->SetActive(true);
    m_cloudsBelow->SetActive(false);
    sky02->SetAlpha(1.0f);
    Util::ClearMyTween(&island->gameObject());
    island->transform().SetLocalScale(Scale(ISLAND_MIN_SCALE));
    Util::ClearMyTween(zaded.get());
    zaded->transform().SetLocalPosition(ZADED_POS);
    AskFigure(*zaded, "default");
    m_talk->Reset();
    m_rush = 0.0f;
}

Routine Sky::CloseTalk() { co_await m_talk->Close(); }

Routine Sky::Say(std::string text, float standing, bool close) {
    co_await m_talk->Say(std::move(text), standing, {-620, 186}, close);
}

// Straight below the lower end of the sky, where only sea and island are.
Vec3 Sky::FallPos() const {
    // With a screen height of 720 this is 260 units below sky02's end, at y = -6578.
    const Vec3 bottom = sky02->transform().LocalPosition();
    return {0, bottom.y - (0.5f * m_screen.y - 100.0f), -150};
}

void Sky::PlaceIsland(Vec3 camera) {
    // The same coordinates count from panelSky here, which itself lies at z = 2000. So island and
    // waves come to lie straight ahead of the camera's final position.
    m_waves->transform().SetLocalPosition(camera);
    island->SetAlpha(ISLAND_ALPHA);
    island->transform().SetLocalPosition(camera);
    island->transform().SetLocalAngles({0, 0, -40});
}

Routine Sky::IntroJumpAnim() {
    SoundManager& sound = SoundManager::instance();
    GameObject* camera = &m_camera->gameObject();
    const Ref<GameObject> eye = camera;
    MyTween::Add(zaded.get(), 0.35f, 0.1f)->Move(ZADED_POS + Vec3(240, 0), &MyTween::EaseSineInOut);
    co_await Seconds(0.5f);
    // Delay and run together take 1.6 s, as long as the six footsteps of 0.2667 s below, so the
    // last step ends at the door.
    MyTween::Add(eye.get(), 1.55f, 0.05f)->Move({0, 0, -150}, &MyTween::EaseLiner);
    for (int step = 0; step < 6; ++step) {
        sound.PlaySe(SeType::DIVING_FOOTSTEPS);
        co_await Seconds(0.2667f);
    }
    panelCabin->gameObject().SetActive(false);
    m_aircraft->SetActive(true);
    m_aircraft->transform().SetLocalPosition(AIRCRAFT_ABOVE);
    m_aircraft->transform().SetLocalScale(Scale(2.6f));
    const Ref<GameObject> aircraft = m_aircraft;
    MyTween::Add(aircraft.get(), 0.3f)->Move(AIRCRAFT_NEAR, &MyTween::EaseSineOut)->OnFinish =
        Bind(this, [aircraft] {
            MyTween::Add(aircraft.get(), 1.7f)
                ->Move(AIRCRAFT_FAR, &MyTween::EaseSineOut)
                ->Scale(Scale(0.12f), &MyTween::EaseQuadOut);
        });
    MyTween::Add(eye.get(), 0.5f)->Move({0, 80, -150}, &MyTween::EaseSineOut);
    co_await Seconds(0.5f);
    sound.PlaySe(SeType::DIVING_WIND, 1.2f);
    const Vec3 fall = FallPos();
    // Placed before the camera sets off, so that the island is already there when it arrives.
    PlaceIsland(fall);
    MyTween::Add(eye.get(), 1.9f)->Move(fall, &MyTween::EaseSineInOut);
    co_await Seconds(1.2f);
    // The ring of clouds is moved to the height where the fall will end. It starts 0.7 s before
    // the camera gets there, so the clouds are already in motion.
    m_cloudsBelow->transform().SetLocalPosition({0, fall.y});
    m_cloudsBelow->SetActive(true);
    // Any value above 0 starts the rush in OnFrame; exactly 0 means that it is off.
    m_rush = 0.001f;
    co_await Seconds(0.7f);
    FallFreely();
}

// Sets the end state whatever came before, by stopping the camera's tween and placing it at once.
// The rushing clouds are left alone, so after the intro they fly on past this point.
void Sky::FallFreely() {
    panelCabin->gameObject().SetActive(false);
    m_aircraft->SetActive(false);
    m_cloudsOutside->SetActive(false);
    sky02->SetAlpha(0.0f);
    const Vec3 fall = FallPos();
    Util::ClearMyTween(&m_camera->gameObject());
    m_camera->transform().SetLocalPosition(fall);
    PlaceIsland(fall);
}

void Sky::OnFrame() {
    if (m_cloudsOutside->ActiveSelf())
        for (const Cloud& cloud : m_drifting) {
            Vec3 pos = cloud.picture->transform().LocalPosition();
            // The depth z runs from 0 to 1500, so the nearest clouds go 1.45 units per frame and
            // the farthest 0.45.
            pos.x -= 1.45f - pos.z / 1500.0f;
            if (pos.x < -3000.0f) pos.x = 3000.0f;
            cloud.picture->transform().SetLocalPosition(pos);
        }
    m_age += Time::Delta();
    for (size_t i = 0; i < m_glints.size(); ++i) {
        const float shine =
            m_cloudsOutside->ActiveSelf() ? 0.0f : std::sin(m_age * 3.0f + static_cast<float>(i) * 1.7f);
        m_glints[i]->transform().SetLocalScale(Scale(std::max(0.0f, shine) * 0.7f));
    }
    if (m_rush <= 0.0f) return;
    m_rush += Time::Delta();
    const float part = m_rush / RUSH_TIME;
    // Depth runs from the start to -2500, which with panelSky's 2000 is -500, behind the camera at
    // -150: the clouds pass the viewer. The limit of 1 holds them there if a frame overshoots the
    // 4 seconds.
    for (const Cloud& cloud : m_rushing)
        cloud.picture->transform().SetLocalPosition(
            {cloud.start.x, cloud.start.y,
             MyTween::EaseSineIn(cloud.start.z, -2500.0f, std::min(1.0f, part))});
    if (part < 1.0f) return;
    m_rush = 0.0f;
    m_cloudsBelow->SetActive(false);
}

void Sky::ShowIsland(float part, float largest, float angle) {
    // Values outside 0 to 1 are held at the ends.
    const float way = std::clamp(part, 0.0f, 1.0f);
    // Fully opaque from the middle of the way on.
    island->SetAlpha(ISLAND_ALPHA + (1.0f - ISLAND_ALPHA) * std::min(1.0f, way * 2.0f));
    // Steady at first and faster and faster: he must see it come.
    const float scale = 0.12f + (largest - 0.12f) * (0.25f * way + 0.75f * way * way * way);
    // With largest 1.12 the scale is 0.12 at the start, about 0.34 half way and 1.12 at the end.
    island->transform().SetLocalScale(Scale(scale));
    m_waves->transform().SetLocalScale(Scale(0.7f + 0.6f * way * way));
    // Starts from the -40 degrees that PlaceIsland sets, so nothing jumps, and ends at the wanted
    // angle after a further full turn.
    island->transform().SetLocalAngles({0, 0, MyTween::EaseQuadIn(-40.0f, angle + 360.0f, way)});
}

void Sky::RiseAgain(float time) {
    // Starts from whatever size ShowIsland last gave and adds a tenth. Both write the island's
    // scale, so ShowIsland should not be called while this runs.
    const Vec3 scale = island->transform().LocalScale();
    island->SetAlpha(1.0f);
    MyTween::Add(&island->gameObject(), time)->Scale(scale * 1.1f, &MyTween::EaseLiner);
}

}  // namespace game::skydiving
