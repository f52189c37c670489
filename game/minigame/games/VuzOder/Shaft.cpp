/*
 * Shows the drop from above: a perspective camera looks down a square shaft at the spy on his
 * rope. The spy's z is his height negated, and SetHeight is the one place that moves him, the
 * rope, both shadows and the wall lights together. Drop, LowerTo, DropStop3D and Reset all go
 * through it, so the picture fits the height at each step. The twitch is separate: it turns spy
 * and rope over time in OnFrame and leaves the height alone.
 */
#include "game/minigame/games/VuzOder/Shaft.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/sound/SoundManager.h"

namespace game::vuzoder {
namespace {

constexpr int32_t FLOOR_SIZE = 300, WALL_HEIGHT = 3294;
constexpr Vec3 CAMERA_POS{80, -130, -3350}, CAMERA_ANGLE{0, 0, -5};
constexpr float CAMERA_DEPTH = -10.0f, FIELD_OF_VIEW = 60.0f, NEAR_PLANE = 0.001f, FAR_PLANE = 1000.0f;
constexpr float VANISHING_X = -0.6f, VANISHING_Y = 0.4f;  // the floor lies in the lower right corner

constexpr float SPY_SCALE = 0.2f;
constexpr Vec3 ROPE_FROM_SPY{0, 10, 0};
constexpr float SHADOW_FROM = 2408.0f;  // so high he begins to throw one
constexpr float SHADOW_ALPHA = 0.5f, SHADOW_WAY = 40.0f;
constexpr float JOLT = 30.0f, TWITCH_TIME = 0.4f;

constexpr int32_t RINGS = 10;
constexpr Color DARK{0.6f, 0.6f, 0.74f}, RED{1.0f, 0.23f, 0.42f}, RED_EDGE{1.0f, 0.72f, 0.78f, 1.0f};
constexpr float RED_ALPHA = 0.36f, RED_PULSE = 0.34f;
constexpr float EDGE_DISTANCE = 335.0f;  // so near to the camera the walls leave the screen
constexpr float EDGE_WIDTH = 0.016f;     // of the red light's bright edge, a unit of distance

struct Orders {
    static constexpr Order BACK = -50, WALL = -10, FLOOR = 0, SHADOW = 29, SEGMENT = 30, WALL_SHADOW = 31,
                           LIGHT = 32;
    static constexpr Order THINGS = 50, SPY = 100, ROPE = 200;
};

// Each begins below the floor, and its segments run up towards the camera.
struct WallRow {
    Vec3 angles, pos;
};
// Wall planes are pulled in by 2 units, to 148. Each row starts at z = 150, so 150 along the wall,
// again HALF, is the floor's level; shadow and lights begin there.
constexpr float IN_PLANE = FLOOR_SIZE / 2.0f - 2.0f, HALF = FLOOR_SIZE / 2.0f;
constexpr WallRow WALLS[] = {
    {{-90, 0, 0}, {0, IN_PLANE, HALF}},
    {{0, -90, 90}, {IN_PLANE, 0, HALF}},
    {{90, 0, 180}, {0, -IN_PLANE, HALF}},
    {{0, 90, 270}, {-IN_PLANE, 0, HALF}},
};

}  // namespace

Shaft* Shaft::Create(GameObject& parent) {
    UIPanel* panel = AddPanel(parent, "Panel3D", 0);
    auto* shaft = panel->gameObject().AddComponent<Shaft>();
    GameObject& root = panel->gameObject();

    Camera* camera = Util::CreateObject<Camera>(&root, "Camera_3D");
    shaft->camera_3D = camera;
    camera->SetDepth(CAMERA_DEPTH);
    camera->SetPerspective(MiniGameToolbox::CalFieldOfView(FIELD_OF_VIEW));
    camera->SetPlanes(NEAR_PLANE, FAR_PLANE);
    camera->SetClear(Camera::Clear::COLOR);
    camera->SetLayers(1u << ConstantsLayerName::L_3D_CAMERA_ID);
    camera->SetProjectionElement(0, 2, VANISHING_X);
    camera->SetProjectionElement(1, 2, VANISHING_Y);
    camera->transform().SetLocalPosition(CAMERA_POS);
    camera->transform().SetLocalAngles(CAMERA_ANGLE);

    shaft->BuildFloor(root);
    shaft->BuildWalls(root);
    shaft->spy3d_shadow = shaft->BuildSpy(root, "Spy3D_Shadow", Orders::SHADOW, {0, 0, 0, SHADOW_ALPHA});
    shaft->spy3d_shadow_side =
        shaft->BuildSpy(root, "Spy3D_Shadow_Side", Orders::SHADOW, {0, 0, 0, SHADOW_ALPHA});
    shaft->spy3d = shaft->BuildSpy(root, "Spy3D", Orders::SPY, {});
    // The rope is as long as the way from the floor to the camera. Hung by its top and turned by
    // 90 degrees it runs towards the camera, and reaches it from height 0 upwards.
    shaft->rope3d =
        AddPlate(root, "rope3D", "common_solid", Orders::ROPE, {8, -CAMERA_POS.z}, {}, Pivot::TOP);
    shaft->rope3d->SetColor(Color::Rgb(0xFFF7E8));
    shaft->rope3d->transform().SetLocalAngles({90, 0, 0});
    shaft->rope3d->transform().SetLocalScale({0.4f, 1, 1});
    // The camera draws this one layer, so it is set when all the objects are there.
    Util::SetLayer(&root, ConstantsLayerName::L_3D_CAMERA_ID);
    shaft->Reset(ROOF);
    return shaft;
}

void Shaft::BuildFloor(GameObject& shaft) {
    AddPlate(shaft, "3DBack", "common_solid", Orders::BACK, {12000, 12000})->SetColor({0, 0, 0});
    floor3d = AddPlate(shaft, "floor", "common_solid", Orders::FLOOR, {FLOOR_SIZE, FLOOR_SIZE});
    floor3d->SetColor(Color::Rgb(0xFFF7E8));
    for (const auto& [name, picture, pos, angle] :
         std::initializer_list<std::tuple<const char*, const char*, Vec3, float>>{
             {"monitor3D", "mini_monitor_01", {-200, 25}, 0.0f},
             {"server3D", "mini_server_01", {-125, 0}, 0.0f},
             {"keyboard3D", "mini_keyboard_01", {-30, 0}, 95.0f}}) {
        CommonSprite* thing = Add(shaft, name, picture, Orders::THINGS, pos);
        thing->transform().SetLocalAngles({0, 0, angle});
    }
}

void Shaft::BuildWalls(GameObject& shaft) {
    constexpr int32_t SEGMENTS = WALL_HEIGHT / FLOOR_SIZE;
    constexpr Vec2 SIZE{FLOOR_SIZE, FLOOR_SIZE};
    for (const WallRow& row : WALLS) {
        CommonSprite* wall = AddPlate(shaft, "wall", "panel_illusion_01", Orders::WALL, SIZE, row.pos);
        wall->transform().SetLocalAngles(row.angles);
        // SEGMENTS is 3294 / 300 = 10, so k runs from 1 to 12 and the rings from 0, next to the
        // floor, to 11. The first picture serves k = 1 to 6, the second 7 and 8, the third the
        // rest.
        for (int32_t k = 1; k <= SEGMENTS + 2; ++k) {
            const char* picture = k < SEGMENTS - 3   ? "panel_illusion_03"
                                  : k < SEGMENTS - 1 ? "panel_illusion_04"
                                                     : "panel_illusion_01";
            m_segments.push_back(
                {AddPlate(wall->gameObject(), "wall", picture, Orders::SEGMENT, SIZE,
                          {0, static_cast<float>(k * FLOOR_SIZE - (k + 2))}),  // they overlap by one unit
                 k - 1});
        }
        CommonSprite* shadow = Add(wall->gameObject(), "shadow", "wall_shadow_01", Orders::WALL_SHADOW,
                                   {0, HALF}, Pivot::BOTTOM);
        shadow->SetImageSize(FLOOR_SIZE, shadow->height());
        for (auto [lights, color] : {std::pair{&m_redLights, RED}, {&m_redEdges, RED_EDGE}}) {
            lights->push_back(AddPlate(wall->gameObject(), "light", "common_solid", Orders::LIGHT, SIZE,
                                       {0, HALF}, Pivot::BOTTOM));
            lights->back()->SetColor(color);
        }
    }
}

// He hangs flat, face down: body and arms above, legs below his belt.
GameObject* Shaft::BuildSpy(GameObject& shaft, std::string name, Order depth, Color color) {
    GameObject* spy = Util::CreateGameObject(&shaft, std::move(name));
    // Both halves meet at the origin, 2 units over each other, so scaling or turning the whole
    // works from the belt. The shadows are the same figure in half-transparent black.
    Add(*spy, "UpperBody", "spy_wholebody_01", depth, {}, Pivot::BOTTOM)->SetColor(color);
    Add(*spy, "LowerBody", "spy_wholebody_02", depth, {0, 2}, Pivot::TOP)->SetColor(color);
    return spy;
}

void Shaft::Show(bool on) { gameObject().SetActive(on); }

void Shaft::Reset(float height) {
    // Part 1 is the twitch at rest. The spy's scale is set before SetHeight because ShadowAnime
    // reads it, and the shadows start at nothing because ShadowAnime leaves them alone while he is
    // too high.
    SwingTwitch(1.0f);
    spy3d->transform().SetLocalScale(Scale(SPY_SCALE));
    spy3d_shadow->transform().SetLocalScale({});
    spy3d_shadow_side->transform().SetLocalScale({});
    SetHeight(height);
}

void Shaft::SetHeight(float height) {
    spy3d->transform().SetLocalPosition({0, 0, -height});
    MoveTo(*rope3d, Vec3{0, 0, -height} + ROPE_FROM_SPY);
    ShadowAnime();
    Light();
}

void Shaft::Drop(float way) {
    const float height = Height();
    // A step that would pass the floor stops at exactly 0 once: from 20 with a way of 50 he comes
    // to 0, and the next such step takes him to -50.
    SetHeight(height > 0.0f && height < way ? 0.0f : height - way);
}

int32_t Shaft::RingsPassed() const {
    // One ring for each 300 units of the way: after 650 it is 2. The tenth is passed at LAST_RING,
    // and the clamp holds the count from 0 to 10 above and below that stretch.
    const float way = static_cast<float>(RINGS * FLOOR_SIZE) + LAST_RING - Height();
    return std::clamp(static_cast<int32_t>(way) / FLOOR_SIZE, 0, RINGS);
}

// He has the brake in his hand already; it doesn't grip yet.
void Shaft::Twitch() {
    // A twitch under way may start again, but one that has not yet had its first frame is left
    // alone, so the sound isn't doubled.
    if (m_twitch <= 0.0f) return;  // in this very step
    m_twitch = 0.0f;
    Sound(SeType::ZUJULI_PULL);
}

void Shaft::OnFrame() {
    if (m_twitch < 1.0f) SwingTwitch(std::min(m_twitch + Time::Delta() / TWITCH_TIME, 1.0f));
}

void Shaft::SwingTwitch(float part) {
    m_twitch = part;
    // Three swings that die away. A twelfth of the way in, the sine is 1 and the rest 0.917, which
    // turns him by 11 degrees. It is 0 at both ends, so it starts and stops without a jump.
    const float swing = (1.0f - m_twitch) * std::sin(m_twitch * 6.0f * PI);
    spy3d->transform().SetLocalAngles({0, 0, 12.0f * swing});
    rope3d->transform().SetLocalAngles({90, 0, 2.5f * swing});
}

// On the screen, not on the wall, the red light's edge moves evenly. It flares up with each ring.
void Shaft::Light() {
    const int32_t dark = RINGS - RingsPassed();
    // With three rings passed dark is 7: rings 0 to 6 stay dark and the ones above are lit. Rings
    // 10 and 11 are never dark.
    for (const Segment& segment : m_segments) segment.wall->SetColor(segment.ring < dark ? DARK : Color{});
    const float done = std::clamp(1.0f - Height() / static_cast<float>(RINGS * FLOOR_SIZE), 0.0f, 1.0f);
    // The place on the screen goes with one over the distance, so that is what is blended. Halfway
    // the distance is about 609, not the middle of 3350 and 335, and the light reaches about 2741
    // up from the floor.
    const float distance = 1.0f / std::lerp(-1.0f / CAMERA_POS.z, 1.0f / EDGE_DISTANCE, done);
    const float reach = -CAMERA_POS.z - distance;
    const float rest = std::max(Height() - LAST_RING, 0.0f) / static_cast<float>(FLOOR_SIZE);
    // The fraction falls from 1 to 0 between two rings and jumps back when the next is passed;
    // halfway the alpha is 0.36 + 0.34 * 0.25 = 0.445. From LAST_RING down it stays 1, so the
    // light stays at its brightest.
    const float flare = rest > 0.0f ? rest - std::floor(rest) : 1.0f;
    for (const Ref<CommonSprite>& light : m_redLights) {
        light->SetImageSize(FLOOR_SIZE, ToInt(reach));
        light->SetAlpha(RED_ALPHA + RED_PULSE * flare * flare);
    }
    for (const Ref<CommonSprite>& edge : m_redEdges) {
        // Width shrinks with the distance, from about 54 to 5, so the edge looks equally thick on
        // the screen.
        edge->SetImageSize(FLOOR_SIZE, ToInt(distance * EDGE_WIDTH));
        MoveTo(*edge, {0, HALF + reach});
    }
}

// One shadow grows under him, the other slides in from the side.
void Shaft::ShadowAnime() {
    // 0 at height 2408, 1 at the floor, more below it. At 1204 it is 0.5: the shadow under him has
    // 0.71 of his scale, the side one 1.71 and stands 30 aside. At the floor both have his size
    // and lie together.
    const float near = 1.0f - Height() / SHADOW_FROM;
    if (near < 0.0f) return;
    const float turn = std::min(near, 1.0f) * 1.5707964f, scale = spy3d->transform().LocalScale().x;
    spy3d_shadow->transform().SetLocalScale(Scale(scale * std::sin(turn)));
    spy3d_shadow_side->transform().SetLocalScale(Scale(scale * (std::cos(turn) + 1.0f)));
    spy3d_shadow_side->transform().SetLocalPosition({SHADOW_WAY * (1.0f - near * near), 0, 0});
    for (CommonSprite* part : spy3d_shadow->GetComponentsBelow<CommonSprite>())
        part->SetAlpha(std::sin(turn) * SHADOW_ALPHA);
    for (CommonSprite* part : spy3d_shadow_side->GetComponentsBelow<CommonSprite>())
        part->SetAlpha(std::min(near * near, 1.0f) * SHADOW_ALPHA);
}

Routine Shaft::LowerTo(float height, float time) {
    const float from = Height();
    for (float passed = 0.0f; passed < time; passed += Time::Delta()) {
        SetHeight(MyTween::EaseSineOut(from, height, passed / time));
        co_await NextFrame();
    }
    // The loop ends a little before or at the full time, so the goal is set exactly. With a time
    // of 0 this line alone runs and nothing is divided by it.
    SetHeight(height);
}

Routine Shaft::DropStop3D() {
    // He falls 30 units past the stop, hangs there for a moment and is pulled back. SetHeight is
    // used and not Drop, so near the floor the jolt may go below 0: from 10 down to -20.
    const float stop = Height();
    for (float passed = 0.0f; passed < 0.1f; passed += Time::Delta()) {
        SetHeight(stop - JOLT * passed / 0.1f);
        co_await NextFrame();
    }
    SetHeight(stop - JOLT);
    co_await Seconds(0.05f);
    for (float passed = 0.0f; passed < 0.5f; passed += Time::Delta()) {
        // In half a second the sine goes from 0 to 1, so the pull is quick at first and soft at
        // the end; after 0.25 s he is still about 9 units too low.
        SetHeight(stop - JOLT * (1.0f - std::sin(3.1415927f * passed)));
        co_await NextFrame();
    }
    SetHeight(stop);
}

}  // namespace game::vuzoder
