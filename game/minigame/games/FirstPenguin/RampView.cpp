/*
 * Builds the slope, the ramp and the sea behind it as flat pictures in depth, and shows the hero
 * sliding through them under a camera of its own. Build creates things roughly from back to front,
 * because a running counter gives later ones a higher sorting order. Reset then prepares a slide,
 * DropIn or PlaceAtStart makes the hero visible, and ShowSlide places him, the camera and what
 * changes with the distance for a given Slide. TakeOff, JumpToIce and FallOff show how it ends.
 * Once a frame OnLateFrame moves the fans and lamps and tilts the upright pictures towards the
 * camera.
 */
#include "game/minigame/games/FirstPenguin/RampView.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Time.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/minigame/games/FirstPenguin/Hero.h"
#include "game/minigame/games/FirstPenguin/Names.h"

namespace game::firstpenguin {
namespace {

constexpr std::string_view ATLAS_3D = "penguin3d";
constexpr Color SKY = Color::Rgb(0x4FB4F5);
constexpr float IN_FRONT = 15.0f, BEHIND = 4.0f;  // camera depths
constexpr Vec3 CAMERA_3D_OFFSET{0, 120, -400}, CAMERA_TILT{10, 0, 0};
constexpr float PENGUIN_SIZE = 0.45f;
constexpr Vec3 GOAL_3D_POS{-8, 0, 2120}, GIRL_3D_POS{0, 0, 2300};
// Added to the end of the slope: he ends 1000 below it and 500 further on.
constexpr Vec3 FALL{0, -1000, 500};

// From the start of the slide to its end
struct Growth {
    Vec3 posStart, posEnd;
    float sizeStart, sizeEnd;
    // Blends linearly from start to end. For FUKIDASHI at part 0.5 the place is (56, 241.5, 2300)
    // and the size 4.85. The sizes shrink as he comes nearer, against the growth that perspective
    // brings.
    void Show(Component& thing, float part) const {
        thing.transform().SetLocalPosition(posStart + (posEnd - posStart) * part);
        thing.transform().SetLocalScale(Scale(sizeStart + (sizeEnd - sizeStart) * part));
    }
};
constexpr Growth FUKIDASHI{{80, 365, 2300}, {32, 118, 2300}, 8.0f, 1.7f};
constexpr Growth JUMPARROW{{-110, 308, -1038}, {-110, 308, -1038}, 6.0f, 0.5f};
constexpr float GIRL_3D_SIZE_START = 0.9f, GIRL_3D_SIZE_END = 0.396f;

struct CloudRow {
    Vec3 pos;
    float width, height, alpha;
};
constexpr CloudRow CLOUDS[] = {{{-1736, 3310, -1000}, 10, 5, 0.35f}, {{2040, 2600, -900}, 9, 9, 0.35f},
                               {{2007, 1957, -800}, 3, 3, 0.9f},     {{-1984, 1616, -700}, 6, 6, 0.4f},
                               {{2327, 1074, -500}, 5, 5, 0.95f},    {{-1284, 870, -400}, 3, 3, 0.95f},
                               {{2273, 794, -200}, 7, 7, 0.5f},      {{-2899, 549, -100}, 6, 6, 0.55f}};
struct PlaceRow {
    Vec3 pos;
    float scale;
};
constexpr PlaceRow MOUNTAINS[] = {
    {{-3150, -2}, 4}, {{-1855, -2}, 3}, {{-730, -2}, 3}, {{2180, -2}, 4.5f}, {{3360, -2}, 4.5f}};
constexpr PlaceRow ICEBERGS[] = {{{-2149, 0, 2186}, 1.5f}, {{882, 0, 2558}, 0.9f}, {{2837, 0, 1245}, 1.9f}};
constexpr Vec3 DRIFT_ICE[] = {{-1370, 0, 2453}, {-1672, 0, 2143}, {-2335, 0, 1786}, {-1186, 0, 1326},
                              {1885, 0, 2192},  {1565, 0, 2506},  {2615, 0, 1950},  {1291, 0, 1734}};

// Of the ramp's curve, across the lane: height and depth in the ramp's own frame
constexpr Vec2 RAMP[] = {{684, 380}, {415, 456}, {140, 495}, {-140, 495}, {-415, 456}, {-684, 380}};
// Half the width: the strips run from -75 to 75, which matches the white plane of 150 in
// BuildSlope.
constexpr float LANE = 75.0f;
constexpr Vec3 RAMP_POS{0, 830, -1350};
constexpr float RAMP_ANGLE = 105.0f, ARCH_SIZE = 0.85f;

// Where he is on its last piece
Vec2 RampAt(float progress) {
    const auto depthOf = [](Vec2 edge) {
        // The depth of a point of the curve after the ramp's turn about the x axis. It must use
        // the same angle and position as BuildRamp. RAMP[1] comes to about -1067 and RAMP[0] to
        // about -788.
        return edge.x * SinDegrees(RAMP_ANGLE) + edge.y * CosDegrees(RAMP_ANGLE) + RAMP_POS.z;
    };
    // Progress counts from where a tap begins to matter: 0 is that part of the slope and 1 its
    // end.
    const float ratio = PROGRESS_ENABLE_TAP_THRESHOLD + progress * (1.0f - PROGRESS_ENABLE_TAP_THRESHOLD);
    const float depth = SLOPE_START.z + ratio * (SLOPE_END.z - SLOPE_START.z);
    // Nothing is clamped: a depth outside the two edges gives a point on the line extended beyond
    // them.
    return RAMP[1] +
           (RAMP[0] - RAMP[1]) * ((depth - depthOf(RAMP[1])) / (depthOf(RAMP[0]) - depthOf(RAMP[1])));
}

}  // namespace

SpriteRenderer* RampView::Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos,
                              Vec3 scale) {
    SpriteRenderer* sprite = CreateRenderer(&parent, std::move(name), ATLAS_3D, picture);
    sprite->transform().SetLocalPosition(pos);
    sprite->transform().SetLocalScale(scale);
    // The order that comes back is the one for the next picture, so whatever is added later covers
    // what was added before. Moving a call in the Build methods therefore changes what hides what.
    sortingOrder3d = sprite->SetSortingOrder(sortingOrder3d);
    return sprite;
}

SpriteRenderer* RampView::AddPlane(GameObject& parent, std::string name, std::string_view picture, Vec3 pos,
                                   Vec2 size) {
    SpriteRenderer* sprite = Add(parent, std::move(name), picture, pos, Scale(1.0f));
    // The size is set on the sprite and not by scale, so that the object itself stays at scale 1.
    sprite->SetFill(SpriteFill::SLICED);
    sprite->SetSize(size);
    return sprite;
}

void RampView::Build(float fieldOfView) {
    // The frame of the slope. The camera, the hero, the icicles, the fans and the arches hang in
    // it, so their z runs along the slope. The scenery beyond stays in the frame of this object.
    m_slope = Util::CreateGameObject(&gameObject(), "penguinBoy");
    m_slope->transform().SetLocalPosition(SLOPE_POS);
    m_slope->transform().SetLocalAngles(SLOPE_ANGLES);
    cubeCamera = Util::CreateObject<Camera>(m_slope.get(), "Camera");
    cubeCamera->SetClear(Camera::Clear::COLOR, SKY);
    cubeCamera->SetPerspective(fieldOfView);
    cubeCamera->SetPlanes(1.0f, 15000.0f);
    // This camera draws one layer. The call at the end of Build puts the children on it, and so
    // must come after the last of them is created.
    cubeCamera->SetLayers(static_cast<uint32_t>(MiniGameToolbox::CalCameraMask(LAYER)));
    cubeCamera->SetProjectionElement(1, 2, 0.6f);  // he slides in the lower part of the picture
    cubeCamera->transform().SetLocalAngles(CAMERA_TILT);

    BuildBackground();
    sortingOrder3d += 10;
    penguin_girl3D = AddFigure(gameObject(), DIR_PATH, "penguin_girl", "penguin_girl", sortingOrder3d++);
    penguin_girl3D->transform().SetLocalPosition(GIRL_3D_POS);
    GameObject* cry = Util::CreateGameObject(&gameObject(), "Fukidashi");
    // The pulse runs on the parent, while ShowSlide scales the picture below it. The two scales
    // multiply and do not overwrite each other, and Reset can clear the picture's fade without
    // ending the pulse.
    MyTween::Add(cry, 0.12f, 0.0f, MyTween::Loop::PING_PONG_LOOP)->Scale(Scale(0.92f), &MyTween::EaseLiner);
    fukidashiHelp3d = Add(*cry, "Fukidashi", "fukidashi_help", {}, Scale(1.0f));
    BuildSlope();
    jumpArrow = Add(gameObject(), "Sp JumpArrow", "jump_arrow", {}, Scale(1.0f));
    sortingOrder3d += 10;
    BuildPenguin();
    for (Component* thing :
         {static_cast<Component*>(fukidashiHelp3d.get()), static_cast<Component*>(jumpArrow.get())})
        billboardList.push_back(&thing->gameObject());
    billboardList.push_back(penguin_girl3D);
    MiniGameToolbox::SetLayerChildren(gameObject(), LAYER);
}

void RampView::BuildBackground() {
    GameObject* sky = Util::CreateGameObject(&gameObject(), "sky");
    sky->transform().SetLocalPosition({0, -10, 3000});
    for (std::string_view picture : {"sky_under", "sky_top"})
        AddPlane(*sky, std::string(picture), picture, {}, {40000, 4000});
    // The mountains hang below the sky and so tilt with it; they need no entry of their own.
    billboardList.push_back(sky);

    int32_t number = 0;
    for (const CloudRow& row : CLOUDS) {
        SpriteRenderer* cloud = Add(gameObject(), "cloud" + std::to_string(++number), "cloud",
                                    row.pos + Vec3(0, 50, 3600), {row.width, row.height, 1});
        cloud->SetColor({1, 1, 1, row.alpha});
        billboardList.push_back(&cloud->gameObject());
    }
    for (const PlaceRow& row : MOUNTAINS) {
        SpriteRenderer* mountain = Add(*sky, "mountain", "mountain", row.pos, Scale(row.scale));
        // The lift grows with the size: a scale of 4 with y -2 gives 398.
        mountain->transform().SetLocalPosition(row.pos + Vec3(0, 100.0f * row.scale));
    }
    AddPlane(gameObject(), "sea", "sea", {}, {40000, 6000})->transform().SetLocalAngles({90, 0, 0});
    BuildSea();
    Add(gameObject(), "iceberg", "iceberg_gole", GOAL_3D_POS, {5, 15, 1})
        ->transform()
        .SetLocalAngles({90, 0, 0});
    // The counter is set back to this value after the ice, so the floes use up no orders and what
    // follows counts on from here.
    const Order shared = sortingOrder3d;
    for (const PlaceRow& row : ICEBERGS) {
        SpriteRenderer* berg =
            Add(gameObject(), "iceberg", "iceberg01", row.pos + Vec3(0, 60), Scale(row.scale));
        billboardList.push_back(&berg->gameObject());
    }
    for (const Vec3& pos : DRIFT_ICE) {
        const bool first = Chance().Bool();
        billboardList.push_back(
            &Add(gameObject(), "drift_ice", first ? "iceberg02" : "iceberg03", pos, Scale(1.0f))
                 ->gameObject());
    }
    sortingOrder3d = shared;
}

// Foam, and somebody large who waits for those who fall.
void RampView::BuildSea() {
    constexpr Vec3 FLAT{90, 0, 0};
    // It has no place yet: ShowSlide moves it along with the slide.
    m_whale = Add(gameObject(), "whale", "whale_shadow", {}, Scale(2.0f));
    m_whale->transform().SetLocalAngles(FLAT);
    for (int32_t i = 0; i < 40; ++i) {
        // Rows of foam from z -500 to 2035, one unit above the sea so that they do not lie in its
        // plane.
        const Vec3 pos(Chance().Float(-1600.0f, 1600.0f), 1, -500.0f + 65.0f * static_cast<float>(i));
        Add(gameObject(), "foam", "foam", pos, Scale(Chance().Float(0.5f, 1.2f)))
            ->transform()
            .SetLocalAngles(FLAT);
    }
}

void RampView::BuildSlope() {
    GameObject* snow = Util::CreateGameObject(&gameObject(), "SlopeObj");
    snow->transform().SetLocalPosition(SLOPE_POS);
    snow->transform().SetLocalAngles({130, 0, 0});
    AddPlane(*snow, "GrandGray", "common_solid", {}, {3000, 8000})->SetColor(Color::Rgb(0xD5EEFF));
    AddPlane(*snow, "GrandWhite", "common_solid", {}, {150, 8000});
    BuildRamp(gameObject());

    // Two on each side of every row; the inner ones stand half a row further down.
    Random& dice = Chance();
    // Counts down so that the far rows are added first and the near ones cover them. n = 23 is row
    // 5, slot 3: an outer icicle on the left at 1500. n = 22 is an inner one of the same row, half
    // its length of 1100 further on, at 2050.
    for (int32_t n = 23; n >= 0; --n) {
        const int32_t row = n / 4, slot = n % 4;
        const bool isInner = slot == 1 || slot == 2;
        const float length = 600.0f * (1.0f + static_cast<float>(row) / 6.0f);
        const float x = (isInner ? 130.0f : 190.0f) * dice.Float(1.0f, 1.2f) * (slot < 2 ? 1.0f : -1.0f);
        const float along = -4000.0f + length * static_cast<float>(row) + (isInner ? length * 0.5f : 0.0f);
        SpriteRenderer* ice =
            Add(*m_slope, "ice_side", "icicle", {x, 50, along}, Scale(dice.Float(0.5f, 0.55f)));
        // The camera has the same tilt in the same frame, so the picture faces it squarely
        // wherever he is, and needs no place in billboardList.
        ice->transform().SetLocalAngles(CAMERA_TILT);
    }
    BuildFans();
    BuildArches();
}

void RampView::BuildFans() {
    constexpr std::string_view PICTURES[] = {"fan1", "fan2", "fan3"};
    for (int32_t i = 0; i < 22; ++i) {  // the farthest first
        const float side = i % 2 == 0 ? 1.0f : -1.0f;
        // Alternating sides, from 2200 down to -3260.
        const Vec3 place(side * Chance().Float(98.0f, 112.0f), 0, 2200.0f - 260.0f * static_cast<float>(i));
        GameObject* fan = Util::CreateGameObject(m_slope.get(), "fan");
        fan->transform().SetLocalPosition(place);
        fan->transform().SetLocalAngles(CAMERA_TILT);
        // The picture stands above its parent's origin. MoveFans scales the parent, so a fan
        // stretches and ducks from the snow and not from its middle.
        Add(*fan, "picture", PICTURES[i % 3], {0, 24}, Scale(0.3f));
        m_fans.push_back(fan);
    }
}

void RampView::BuildArches() {
    // A trial slide finds where the arches belong. It starts in the middle of the range that
    // Play3D draws from, so a real slide passes them at most about half that range early or late.
    Slide slide(Slide::LATEST_START * 0.5f);
    int32_t toJump = slide.StepsToJump();
    Vec3 places[ARCHES];
    // The same test and count as in Play3D, where a step and a decrement also go together. The
    // trial must be at least ARCHES * BEAT steps long, or the places of the first arches would not
    // be filled.
    for (; toJump >= BEAT; --toJump, slide.Step())
        if (toJump % BEAT == 0 && toJump <= ARCHES * BEAT) places[toJump / BEAT - 1] = slide.place;
    for (int32_t left = 1; left <= ARCHES; ++left) {
        Ref<SpriteRenderer>& arch = m_arches[left - 1];
        // Arch 1, the last he passes, is added first and so lies behind the others. They have no
        // size until Reset gives them ARCH_SIZE.
        arch = Add(*m_slope, "arch", "arch" + std::to_string(left), places[left - 1] - Vec3(0, 26), {});
        arch->transform().SetLocalAngles(CAMERA_TILT);
    }
    m_archOrder = m_arches[0]->SortingOrder();
}

// From here on it is nearer than he is.
void RampView::PassArch(int32_t left) {
    SpriteRenderer& arch = *m_arches[left - 1];
    // The arches were built before him and so lie behind him; this order brings one in front of
    // the hero once he is through. Reset puts it back.
    arch.SetSortingOrder(penguinSortingOrder + 50);
    MyTween::Add(&arch.gameObject(), 0.06f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale(Scale(ARCH_SIZE * 1.12f), &MyTween::EaseSineOut);
}

void RampView::MoveFans() {
    constexpr float SCARED = 190.0f;
    const float hero = penguinBoyMove3d->transform().LocalPosition().z;
    const auto time = static_cast<float>(Time::Game());
    for (size_t i = 0; i < m_fans.size(); ++i) {
        Transform& fan = m_fans[i]->transform();
        // A fan ducks while it is between 90 behind him and 290 ahead, since the middle of the
        // range is moved 100 forward.
        const bool ducks = std::abs(fan.LocalPosition().z - hero - 100.0f) < SCARED;
        // The index shifts the phase, so that the fans do not hop in step.
        const float jump = std::abs(std::sin(time * 7.0f + static_cast<float>(i)));
        fan.SetLocalScale(ducks ? Vec3(1.15f, 0.5f, 1) : Vec3(1, 1.0f + 0.25f * jump, 1));
    }
    for (int lamp : {0, 1}) {
        // One lamp is lit while the other is dim, and they change places five times a second.
        const bool isOn = (ToInt(time * 5.0f) + lamp) % 2 == 0;
        m_lamps[lamp]->SetColor(isOn ? Color{1, 1, 1} : Color{0.55f, 0.4f, 0.5f});
    }
}

// The lane bends up to the lip. Its last piece is yellow where a jump is nice, and red where it is crazy.
void RampView::BuildRamp(GameObject& parent) {
    GameObject* ramp = Util::CreateGameObject(&parent, "Ramp");
    ramp->transform().SetLocalPosition(RAMP_POS);
    ramp->transform().SetLocalAngles({RAMP_ANGLE, 0, 0});
    rampMesh = Util::CreateObject<MeshRenderer>(ramp, "jump_ramp");
    auto mesh = std::make_shared<Mesh>();
    const auto strip = [&mesh](Vec2 from, Vec2 to, float width, Color color) {
        // Taken before the corners are added, as the triangles count from it. The corners go in as
        // from-left, from-right, to-left, to-right, and the six numbers make two triangles of
        // them.
        const int first = static_cast<int>(mesh->vertices.size());
        for (const Vec2& edge : {from, to})
            for (float x : {-width, width})
                mesh->vertices.push_back({x, edge.x, edge.y}), mesh->colors.push_back(color);
        for (int corner : {2, 0, 3, 3, 0, 1}) mesh->triangles.push_back(first + corner);
    };
    constexpr Color INK = Color::Rgb(0x2B1740), WALL = Color::Rgb(0x5FB4EE);
    constexpr Color ICE[] = {Color::Rgb(0xF4FCFF), Color::Rgb(0xD2F0FF)};
    constexpr int PARTS = 3;  // of a piece
    constexpr float WALL_WIDTH = 9.0f, INK_WIDTH = 5.0f;
    // Runs from the foot of the curve up to the lip and cuts each piece into PARTS strips.
    const auto paint = [&](float width, auto colorOf) {
        for (size_t i = std::size(RAMP) - 1; i > 0; --i)
            for (int part = 0; part < PARTS; ++part) {
                const Vec2 way = (RAMP[i - 1] - RAMP[i]) / static_cast<float>(PARTS);
                const Vec2 from = RAMP[i] + way * static_cast<float>(part);
                strip(from, from + way, width, colorOf(part + static_cast<int>(i)));
            }
    };
    // Three coats in one plane, each narrower than the one before: 80, 75 and 66 to either side.
    // What stays uncovered makes an outline of 5 and a wall of 9, so the order of the calls
    // matters.
    paint(LANE + INK_WIDTH, [&](int) { return INK; });
    paint(LANE, [&](int) { return WALL; });
    // The stripes go on alternating across the pieces because PARTS is odd: piece 5 gives the
    // numbers 5, 6, 7 and piece 4 then gives 4, 5, 6. An even number would put two equal stripes
    // side by side.
    paint(LANE - WALL_WIDTH, [&](int number) { return ICE[number % 2]; });
    const Vec2 nice = RampAt(THRESHOLD_GOOD), crazy = RampAt(THRESHOLD_COOL);
    // The colours follow the thresholds used for grading, so a change of those moves the marks as
    // well. They come after the ice, to cover it.
    strip(nice, crazy, LANE, Color::Rgb(0xFFC21F));
    strip(crazy, RAMP[0], LANE, Color::Rgb(0xFF3B6B));
    for (Vec2 border : {nice, crazy}) strip(border, border + (RAMP[0] - RAMP[1]) * 0.02f, LANE, INK);
    mesh->Changed();
    rampMesh->SetMesh(mesh);
    // Kept for FallOff, which swaps this order with the hero's, and for Reset, which restores it.
    rampSortingOrder = sortingOrder3d;
    sortingOrder3d = rampMesh->SetSortingOrder(sortingOrder3d);
    for (int side : {0, 1}) {
        const Vec3 lip = SLOPE_END + Vec3(side == 0 ? -LANE - 14.0f : LANE + 14.0f, 20, -40);
        m_lamps[side] = Add(parent, "lamp", "lamp", lip, Scale(0.35f));
        billboardList.push_back(&m_lamps[side]->gameObject());
    }
}

void RampView::BuildPenguin() {
    // This object carries the place and the squashing, and the figure below it keeps its own size
    // and tilt. So tweens of the scale can return to 1 whatever PENGUIN_SIZE is.
    penguinBoyMove3d = Util::CreateGameObject(m_slope.get(), "move");
    for (auto [jump, side] : {std::pair(&effect_jumpR, 1.0f), std::pair(&effect_jumpL, -1.0f)}) {
        *jump = Add(*penguinBoyMove3d, "effect", "effect_surprized", {46.0f * side, 40, 0}, Scale(0.35f));
        (*jump)->transform().SetLocalAngles({10, 0, -50.0f * side});
        (*jump)->SetColor({1, 1, 1, 0});
    }
    penguinSortingOrder = sortingOrder3d++;
    penguinBoyAnim3d = AddHero(*penguinBoyMove3d, "animation", penguinSortingOrder);
    penguinBoyAnim3d->transform().SetLocalScale(Scale(PENGUIN_SIZE));
    penguinBoyAnim3d->transform().SetLocalAngles(CAMERA_TILT);
    // Through the group the whole figure changes its order at once, which FallOff relies on.
    penguinSortingGroup = penguinBoyAnim3d->GetComponent<SortingGroup>();
    m_smoke = AddFigure(*penguinBoyMove3d, DIR_PATH, "effect_snowsmoke_2", "somkeSliding",
                        penguinSortingOrder - 1, false);
    m_smoke->transform().SetLocalPosition({0, -24, 0});
    snowSmokeJumping3d = AddFigure(*penguinBoyMove3d, DIR_PATH, "effect_smoke_jumping", "smokeJumping",
                                   sortingOrder3d++, false);
}

// Undoes whatever a slide and its ending have changed. The tweens go first, or a fade or squash
// still running would spoil the values set below.
void RampView::Reset(bool showsHelp) {
    SetInFront(!showsHelp);
    for (Component* one :
         {static_cast<Component*>(effect_jumpR.get()), static_cast<Component*>(effect_jumpL.get()),
          static_cast<Component*>(fukidashiHelp3d.get()), static_cast<Component*>(jumpArrow.get())})
        Util::ClearMyTween(&one->gameObject());
    Util::ClearMyTween(penguinBoyMove3d.get());
    for (const Ref<SpriteRenderer>& one : {effect_jumpR, effect_jumpL, jumpArrow})
        one->SetColor({1, 1, 1, 0});
    fukidashiHelp3d->SetColor({1, 1, 1, showsHelp ? 1.0f : 0.0f});
    ShowSmoke(false);
    snowSmokeJumping3d->SetActive(false);
    // Together with the hero's order below, this takes back the swap made by FallOff.
    rampMesh->SetSortingOrder(rampSortingOrder);
    for (const Ref<SpriteRenderer>& arch : m_arches) {
        Util::ClearMyTween(&arch->gameObject());
        arch->transform().SetLocalScale(Scale(ARCH_SIZE));
        arch->SetSortingOrder(m_archOrder);
    }
    penguinSortingGroup->SetSortingOrder(penguinSortingOrder);
    AskFigure(*penguinBoyAnim3d, "def");
    AskFigure(*penguin_girl3D, "help");
    penguinBoyMove3d->transform().SetLocalScale(Scale(1.0f));
    ShowSlide(Slide());
    // He stays invisible until DropIn or PlaceAtStart fades him in.
    FadePenguin(0.0f, 0.0f);
}

void RampView::SetInFront(bool front) { cubeCamera->SetDepth(front ? IN_FRONT : BEHIND); }

// He falls 80 onto the start of the slope, is squashed, stretches and settles. The waits are at
// least as long as the tweens before them, so that no two change his scale at once. In all it
// takes about 0.75 seconds.
Routine RampView::DropIn(float alpha) {
    const Vec3 rest = Slide().place;
    Transform& mover = penguinBoyMove3d->transform();
    mover.SetLocalPosition(rest + Vec3(0, 80));
    AskFigure(*penguinBoyAnim3d, "glide_3d");
    FadePenguin(alpha, 0.1f);
    co_await MyTween::Add(penguinBoyMove3d.get(), 0.25f)
        ->Move(rest, &MyTween::EaseQuadIn)
        ->waitForTweenFinish;
    MyTween::Add(penguinBoyMove3d.get(), 0.1f)->Scale({1.1f, 0.85f, 1}, &MyTween::EaseSineOut);
    co_await Seconds(0.1f);
    MyTween::Add(penguinBoyMove3d.get(), 0.2f)->Scale({0.9f, 1.1f, 1}, &MyTween::EaseCircIn);
    co_await Seconds(0.2f);
    MyTween::Add(penguinBoyMove3d.get(), 0.1f)->Scale(Scale(1.0f), &MyTween::EaseSineIn);
    co_await Seconds(0.2f);
}

void RampView::PlaceAtStart(float alpha) {
    // Ends in the same state as DropIn, but without taking time.
    ShowSlide(Slide());
    AskFigure(*penguinBoyAnim3d, "glide_3d");
    FadePenguin(alpha, 0.0f);
}

void RampView::ShowSlide(const Slide& slide) {
    penguinBoyMove3d->transform().SetLocalPosition(slide.place + slide.hop);
    // The hop is left out here, so that the camera glides evenly and the hop shows as his own
    // movement.
    cubeCamera->transform().SetLocalPosition(slide.place + CAMERA_3D_OFFSET);
    const float part = slide.SlopeRatio();
    // The whale crosses from x -1500 to 200; halfway down it is at -650.
    m_whale->transform().SetLocalPosition({-1500.0f + 1700.0f * part, 0, 300});
    FUKIDASHI.Show(*fukidashiHelp3d, part);
    JUMPARROW.Show(*jumpArrow, part);
    penguin_girl3D->transform().SetLocalScale(
        Scale(GIRL_3D_SIZE_START + (GIRL_3D_SIZE_END - GIRL_3D_SIZE_START) * part));
}

void RampView::Flap() {
    // Full size first, so that a tap during an earlier flap does not start from a half-squashed
    // shape. The flap touches just the scale, as ShowSlide sets the place in the same frames.
    penguinBoyMove3d->transform().SetLocalScale(Scale(1.0f));
    MyTween::Add(penguinBoyMove3d.get(), 0.1f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale({1.25f, 0.85f, 1}, &MyTween::EaseSineOut);
}

void RampView::ShowSmoke(bool on) { m_smoke->SetActive(on); }

void RampView::PointAtTheLip() {
    MyTween* blink = MyTween::Add(&jumpArrow->gameObject(), 1.0f, 0.0f, MyTween::Loop::PING_PONG_ONCE);
    blink->FadeIn(&MyTween::EaseSineInOut);
    blink->SetPingPongDelay(1.2f);
}

void RampView::FadeHelp(float alpha, float time) {
    MyTween::Add(&fukidashiHelp3d->gameObject(), time)->Fade(alpha, &MyTween::EaseLiner);
}

void RampView::FadePenguin(float alpha, float time) {
    // His scarf, too, which only flies while he slides.
    for (SpriteRenderer* part : penguinBoyAnim3d->GetComponentsBelow<SpriteRenderer>(true)) {
        // An older fade would go on changing the alpha that is set here.
        Util::ClearMyTween(&part->gameObject());
        // Hidden parts get the alpha at once, so that they match when they appear. With 0.5 and
        // 0.1 seconds the visible parts fade to 0.5, while a hidden scarf has it immediately.
        if (time > 0.0f && part->gameObject().IsActive()) {
            MyTween::Add(&part->gameObject(), time)->Fade(alpha, &MyTween::EaseLiner);
        } else {
            part->SetColor({1, 1, 1, alpha});
        }
    }
}

void RampView::TakeOff() {
    ShowSmoke(false);
    Restart(*snowSmokeJumping3d);
    for (const Ref<SpriteRenderer>& flash : {effect_jumpR, effect_jumpL}) {
        flash->SetColor({1, 1, 1, 1});
        MyTween::Add(&flash->gameObject(), 0.15f, 0.15f)->FadeOut(&MyTween::EaseLiner);
    }
    AskFigure(*penguinBoyAnim3d, "glide_squat");
}

// The goal is given in the frame of this object, but he moves in that of the slope, so it is
// converted first.
Routine RampView::JumpToIce(float height, float time) { return Jump(ToSlope(GOAL_3D_POS), height, time); }

Routine RampView::FallOff(float height, float time) {
    ShowSmoke(false);
    // The ramp takes his order and he takes the ramp's, so that he drops out of sight behind it.
    rampMesh->SetSortingOrder(penguinSortingOrder);
    penguinSortingGroup->SetSortingOrder(rampSortingOrder);
    return Jump(ToSlope(SLOPE_END + FALL), height, time);
}

Routine RampView::Jump(Vec3 target, float height, float time) {
    const Vec3 start = penguinBoyMove3d->transform().LocalPosition();
    // The first pass already counts a frame's time, so he moves at once.
    for (float passed = Time::Delta(); passed < time; passed += Time::Delta()) {
        const float part = passed / time;
        // The way is quick at first and slows down, while the height is a full arc. At half the
        // time he has covered about 0.71 of the way and is at the top; at the end the arc is back
        // at 0.
        penguinBoyMove3d->transform().SetLocalPosition(start + (target - start) * SinDegrees(part * 90.0f) +
                                                       Vec3(0, height * SinDegrees(part * 180.0f)));
        co_await NextFrame();
    }
    // The loop stops before the time is full, so the exact target is set here. With a time of 0 he
    // goes straight to it.
    penguinBoyMove3d->transform().SetLocalPosition(target);
}

void RampView::OnLateFrame() {
    MoveFans();
    const Vec3 eye = cubeCamera->transform().Position();
    for (const Ref<GameObject>& one : billboardList) {
        // The tilt is worked out anew for the camera's present place, about the x axis alone. A
        // thing 300 below the eye and 300 ahead gets 45 degrees. The angles are replaced as a
        // whole, so anything in the list loses a turn about y or z.
        const Vec3 way = one->transform().Position() - eye;
        const double angle = Atan2(static_cast<double>(-way.y), static_cast<double>(way.z));
        one->transform().SetLocalAngles({static_cast<float>(angle) * 180.0f / PI, 0, 0});
    }
}

}  // namespace game::firstpenguin
