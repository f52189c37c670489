/*
 * Builds the scenery of one road from sprites and changes parts of it while a run goes on. Build
 * hangs everything but the sky and its backdrop below a new "Course" object and keeps references
 * to what moves or changes later: road pieces, fans, signal, fence and pipe. Nothing is sorted by
 * distance, so a sprite's depth has to be chosen together with its place. The camera needs its
 * angles before Build, because the pipe copies them once. Reset restores the signal, the crowd's
 * faces and the pipe's depth, but leaves an end moved by SetEnd where it is.
 */
#include "game/minigame/games/ChickenRace/Course.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/Material.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/ui/CommonLabel.h"

namespace game::chickenrace {
namespace {

constexpr float ROAD_HALF_WIDTH = 150.0f;  // as the picture "road_half" has it
constexpr float TREE_NEAR = 235.0f, TREE_FAR = 325.0f, BUSH = -215.0f;

constexpr int32_t AUDIENCE_BEYOND = 4;  // a fan a piece of road
constexpr Vec3 AUDIENCE_START{-330.0f, 0.0f, -452.0f};
constexpr float AUDIENCE_STEP = 105.5f;
// Front and back of one person share an index. Course::Fan keeps it as `who`, so TurnBacks and
// Reset swap pictures without changing the person.
constexpr struct {
    std::string_view front, back;
} AUDIENCE[] = {{"audience_01", "audience_back_01"},
                {"audience_02", "audience_back_02"},
                {"audience_03", "audience_back_03"},
                {"audience_04", "audience_back_04"},
                {"audience_05", "audience_back_05"}};

constexpr float PIPE_BEHIND = 1200.0f;
// What tells from afar where the road ends; places count from the fence.
constexpr float BEACON = 200.0f, BEACON_SCALE = 2.0f, BEACON_LAMP = 360.0f;
constexpr float BOARDS = -190.0f, RED_KERB = 2000.0f;
constexpr int32_t BOARD_METRES[] = {50, 30, 10};

constexpr Vec3 SIGNAL_POS{Course::MIDDLE, 0.0f, 420.0f};

using ParamType = CommonLabel::ParamType;
constexpr auto SIGNAL_PARAM =
    CommonLabel::Look{72, 320, 90, WHITE}.Outlined(Color::Rgb(0x2B1740), 4).Heavy().At({0.0f, 255.0f});

}  // namespace

// Splits the drawing between two cameras by layer: the one of "UI Root" keeps the default layer,
// the new one gets whatever else it drew before. The child "Camera" and its Camera component must
// exist, as neither is checked.
Camera* SetView(GameObject& uiRoot, GameObject& overlays, Vec3 pos, Vec3 angles, float fieldOfView) {
    constexpr float NEAR_PLANE = 12.0f, FAR_PLANE = 40000.0f, OVERLAYS_DEPTH = 1.0f;
    GameObject& rig = *uiRoot.Find("Camera");
    rig.SetLayer(ConstantsLayerName::L_DEFAULT_ID);
    rig.transform().SetLocalPosition(pos);
    rig.transform().SetLocalAngles(angles);
    Camera* view = rig.GetComponent<Camera>();
    // Read before SetLayers narrows the mask; afterwards the layers meant for the overlay camera
    // could no longer be told.
    const uint32_t all = view->Layers();
    const float unit = uiRoot.transform().LossyScale().x;
    view->SetLayers(UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEFAULT_ID));
    view->SetPerspective(MiniGameToolbox::CalFieldOfView(fieldOfView));
    // The planes are given in the course's units, but the root is scaled, so both are converted.
    // At a scale of 0.01 the near plane of 12 becomes 0.12 and the far one 400.
    view->SetPlanes(NEAR_PLANE * unit, FAR_PLANE * unit);
    view->SetClear(Camera::Clear::SKY);
    UtilZuzubell::CreateCamera(&overlays, OVERLAYS_DEPTH, "UICamera", all & ~view->Layers());
    return view;
}

// The new sprite takes over its parent's layer, and so is drawn by the same camera. The picture is
// chosen before MakePixelPerfect, which takes the size from it.
SpriteWidget* Put(GameObject& parent, std::string_view name, std::string_view sprite, Vec3 pos, Order depth,
                  Pivot pivot, Vec3 angles) {
    auto* widget = Util::CreateObject<SpriteWidget>(&parent, std::string(name));
    widget->gameObject().SetLayer(parent.Layer());
    widget->SetAtlas(Assets::LoadResAtlas(Course::ATLAS));
    widget->SetSpriteName(std::string(sprite));
    widget->MakePixelPerfect();
    widget->SetPivot(pivot);
    widget->SetDepth(depth);
    widget->transform().SetLocalPosition(pos);
    widget->transform().SetLocalAngles(angles);
    return widget;
}

void Course::Build(GameObject& game, GameObject& rig, int32_t pieces, int32_t before) {
    // Comes first: the backdrop hangs below the rig, the billboards turn to it, and the pipe takes
    // its angles. The lists of pieces, fans and billboards are only appended to, so Build is for
    // one call per Course.
    m_rig = &rig;
    GameObject& course = *Util::CreateGameObject(&game, "Course");
    BuildSky();
    BuildStart(course);
    BuildRoad(course, pieces, before);
    BuildAudience(course, pieces);
    BuildEnd(course);
}

void Course::BuildSky() {
    // A copy, so that exposure and tint don't change the loaded material for others who use it.
    std::shared_ptr<Material> sky = Assets::LoadResMaterial("Materials/", "sky_chickenrace")->Copy();
    sky->SetFloat("_Exposure", 0.55f);
    sky->SetColor({0.9575472f, 0.9864151f, 1.0f});
    Drawing::instance().SetSky(sky);
    // Far behind everything, and always in the same place of the picture.
    auto* behind = Util::CreateObject<UIPanel>(m_rig.get(), "Bg");
    behind->SetSortingOrder(-1);
    Put(behind->gameObject(), "Planet", "bg_planet", {-2300.0f, 6900.0f, 12000.0f}, 0)
        ->transform()
        .SetLocalScale(Scale(5.0f));
}

void Course::BuildStart(GameObject& course) {
    // The whole signal hangs below this object, so HideStart can switch it off and Reset can bring
    // it back in one step.
    m_startArea = Util::CreateGameObject(&course, "StartArea");
    GameObject& signal = *Util::CreateGameObject(m_startArea.get(), "Signal");
    signal.transform().SetLocalPosition(SIGNAL_POS);
    Put(signal, "Back", "signal_back", {}, Depths::SIGNAL, Pivot::BOTTOM);
    m_signalLight = Put(signal, "Light", "cutin_bg_or", {0.0f, 255.0f}, Depths::SIGNAL + 1);
    m_signalLabel = CommonLabel::Create(signal, SIGNAL_PARAM);
    m_signalLabel->SetDepth(Depths::SIGNAL + 2);
}

// One picture is half the road, another the ground beside it; their mirrored copies are the other side.
void Course::BuildRoad(GameObject& course, int32_t pieces, int32_t before) {
    GameObject& roads = *Util::CreateGameObject(&course, "Roads");
    const auto put = [&](GameObject& road, std::string_view name, std::string_view sprite, float x,
                         bool right) {
        SpriteWidget* half =
            Put(road, name, sprite, {x, 0.0f}, Depths::GROUND, right ? Pivot::LEFT : Pivot::RIGHT, FLAT);
        if (right) half->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    };
    // Both ends are included: with the defaults that is -5 to 100. Piece 100 is centred at 10500
    // and reaches half a length further, to 10552.5, which is just LENGTH, where the fence stands.
    for (int32_t n = -before; n <= pieces; ++n) {
        GameObject& road = *Util::CreateGameObject(&roads, "Road" + std::to_string(n));
        m_pieces.push_back(&road);
        road.transform().SetLocalPosition({0.0f, 0.0f, PARTS_LENGTH * static_cast<float>(n)});
        // The ground is pushed one unit under the road's edge, and the two halves of the road
        // overlap by half a unit in the middle, so that no gap shows between the pictures.
        put(road, "Ground_L", "ground", MIDDLE - ROAD_HALF_WIDTH + 1.0f, false);
        put(road, "Ground_R", "ground", MIDDLE + ROAD_HALF_WIDTH - 1.0f, true);
        put(road, "Road_L", "road_half", MIDDLE + 0.25f, false);
        put(road, "Road_R", "road_half", MIDDLE - 0.25f, true);
        // Piece 0 has depth 1 and piece 100 has -99. Pieces before the start are held at 1, or
        // they would climb towards the signal's upper layers and the cars.
        const Order depth = Depths::TREES - std::max(n, 0);  // nearer ones in front
        if (n % 3 == 0) Put(road, "Tree_L", "tree_l", {BUSH, 0.0f}, depth, Pivot::BOTTOM);
        if (n % 2 == 0)
            TurnToCamera(*Put(road, "Tree_R", "tree_r", {n % 4 == 0 ? TREE_FAR : TREE_NEAR, 0.0f}, depth,
                              Pivot::BOTTOM));
    }
}

void Course::BuildAudience(GameObject& course, int32_t pieces) {
    Random& dice = Chance();
    GameObject& audiences = *Util::CreateGameObject(&course, "Audiences");
    for (int32_t n = 0; n < pieces + AUDIENCE_BEYOND; ++n) {
        const auto who = static_cast<size_t>(dice.Int(0, static_cast<int32_t>(std::size(AUDIENCE))));
        const Vec3 place =
            AUDIENCE_START + Vec3(dice.Float(-45.0f, 35.0f), 0.0f, AUDIENCE_STEP * static_cast<float>(n));
        // With 100 pieces the last fan is number 103 and has depth -443, still above the fence at
        // -453. A much longer road would use up that room.
        SpriteWidget* fan = Put(audiences, "Audience" + std::to_string(n), AUDIENCE[who].front, place,
                                Depths::AUDIENCE - n, Pivot::BOTTOM);
        TurnToCamera(*fan);
        m_audience.push_back({fan, who});
        // Random durations and delays keep the fans from hopping in step. The movement is upwards
        // only, so their z stays fixed and TurnBacks and ShowFrom can compare it at any moment.
        MyTween::Add(&fan->gameObject(), dice.Float(0.2f, 0.35f), dice.Float(0.0f, 0.2f),
                     MyTween::Loop::PING_PONG_LOOP)
            ->Move(place + Vec3(0.0f, dice.Float(8.0f, 16.0f)), &MyTween::EaseQuadInOut);
    }
}

void Course::BuildEnd(GameObject& course) {
    m_fence = Put(course, "Fence", "fence", {MIDDLE, 0.0f, LENGTH}, Depths::FENCE, Pivot::BOTTOM);
    Put(m_fence->gameObject(), "stop", "stop_signboard_01", {}, Depths::FENCE + 1, Pivot::BOTTOM);

    // What follows hangs below the fence and counts its z backwards from there, so SetEnd moves it
    // along by moving the fence alone.
    GameObject& end = m_fence->gameObject();
    for (const float side : {-1.0f, 1.0f}) {
        // This gives -98, one above a tree on the last piece of road, so the beacons aren't hidden
        // by it.
        const Order depth = Depths::TREES - RANGE + 1;
        SpriteWidget* beacon = Put(end, "Beacon", "beacon", {side * BEACON, 0.0f}, depth, Pivot::BOTTOM);
        beacon->transform().SetLocalScale(Scale(BEACON_SCALE));
        SpriteWidget* light =
            Put(beacon->gameObject(), "Light", "beacon_light", {0.0f, BEACON_LAMP}, depth + 1);
        MyTween::Add(&light->gameObject(), 0.4f, 0.0f, MyTween::Loop::PING_PONG_LOOP)  // it turns
            ->Scale({0.1f, 1.0f, 1.0f}, &MyTween::EaseSineInOut);
        for (float z = PARTS_LENGTH * 0.5f; z < RED_KERB; z += PARTS_LENGTH)
            Put(end, "Kerb", "kerb", {side * (ROAD_HALF_WIDTH - 8.0f), 0.0f, -z}, Depths::TIRE_MARK,
                Pivot::CENTER, FLAT);
    }
    for (const int32_t metres : BOARD_METRES) {
        const float way = static_cast<float>(metres) * 100.0f;
        // Finds the piece the board stands on, to draw it just over that piece's trees. For 50
        // metres: (10552.5 - 5000) / 105 gives piece 52 and depth -50, where a tree of that piece
        // has -51.
        const auto piece = static_cast<int32_t>((LENGTH - way) / PARTS_LENGTH);
        Put(end, "Metres", "metres_" + std::to_string(metres), {BOARDS, 0.0f, -way},
            Depths::TREES - piece + 1, Pivot::BOTTOM);
    }

    // Not below the fence, so SetEnd has to move it separately. It gets the camera's angles to
    // face it squarely.
    m_pipe = Put(course, "Pipe", "pipe_front", {10.0f, -230.0f, RANGE * PARTS_LENGTH + PIPE_BEHIND},
                 Depths::PIPE, Pivot::CENTER, m_rig->transform().LocalAngles());
    Put(m_pipe->gameObject(), "Inside", "pipe_inside", {}, Depths::PIPE_INSIDE);
    Put(m_pipe->gameObject(), "Sign", "pipe_sign", {0.0f, 330.0f}, Depths::PIPE_INSIDE - 1);
}

void Course::ShowFrom(float z) {
    constexpr float SEEN = 6500.0f;
    for (const Ref<GameObject>& piece : m_pieces) {
        const float at = piece->transform().LocalPosition().z;
        // The centre of a piece decides. From z = 1000 the pieces 10 (at 1050) to 71 (at 7455) are
        // shown, unless the road ends earlier.
        piece->SetActive(at < m_end && at > z && at < z + SEEN);
    }
    for (const Fan& fan : m_audience) {
        const float at = fan.picture->transform().LocalPosition().z;
        fan.picture->gameObject().SetActive(at < m_end + PIPE_BEHIND && at > z && at < z + SEEN);
    }
}

void Course::SetEnd(float fence) {
    // Only remembered here: pieces beyond the new end stay visible until the next ShowFrom.
    m_end = fence;
    m_fence->transform().SetLocalPosition({MIDDLE, 0.0f, fence});
    Vec3 pipe = m_pipe->transform().LocalPosition();
    // Gives the same place as BuildEnd for the full road: 10552.5 + 1200 - 52.5 = 11700.
    pipe.z = fence + PIPE_BEHIND - PARTS_LENGTH * 0.5f;
    m_pipe->transform().SetLocalPosition(pipe);
}

void Course::TurnToCamera(SpriteWidget& sprite) {
    m_billboards.emplace_back().Init(&sprite.gameObject(), m_rig.get(), {});
    m_billboards.back().lookDir = Billboard::LookDir::Horizontal;
}

void Course::Reset() {
    m_startArea->SetActive(true);
    SetPipeDepth(Depths::PIPE);
    Signal(false);
    for (const Fan& fan : m_audience) fan.picture->SetSpriteName(std::string(AUDIENCE[fan.who].front));
}

void Course::Signal(bool go, std::string_view text) {
    m_signalLabel->SetParam(ParamType::TEXT, std::string(go ? text : "READY"));
    m_signalLight->SetSpriteName(go ? "cutin_bg_gr" : "cutin_bg_or");
}

void Course::TurnBacks(float until) {
    for (const Fan& fan : m_audience)
        if (fan.picture->transform().LocalPosition().z < until)
            fan.picture->SetSpriteName(std::string(AUDIENCE[fan.who].back));
}

void Course::Exec() const {
    for (const CommonBillboardY2& one : m_billboards) one.Exec();
}

}  // namespace game::chickenrace
