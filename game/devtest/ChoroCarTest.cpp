/*
 * Builds a road, a car, two smoke sprites, cameras and a debug label, then plays with the car in
 * an endless routine. MakeScene names the objects and OnStarted finds them again by those paths,
 * so both must change together. OnFrame turns the touch into _isPulled and _touchPos and eases the
 * camera towards _cameraTargetPos. Play() waits on the first two, moves the car and sets that
 * target.
 */
#include "game/devtest/ChoroCarTest.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Touch.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/UtilZuzubell.h"
#include "game/devtest/ToyShapes.h"
#include "game/minigame/framework/effects/Effect_Smork.h"

namespace game {
namespace {

constexpr float CAR_X = 100.0f;
constexpr float PIECE = 300.0f;
constexpr float ROAD_END = 30000.0f, COAST_END = 31500.0f;
constexpr Color SKY{0.55f, 0.8f, 1.0f};
constexpr Color GRASS{0.45f, 0.75f, 0.35f}, ASPHALT{0.35f, 0.35f, 0.42f}, LINE{1.0f, 0.95f, 0.6f};
constexpr Color RED{0.95f, 0.25f, 0.25f}, GLASS{0.75f, 0.9f, 1.0f}, TYRE{0.15f, 0.13f, 0.2f};

void MakeRoad(GameObject& course) {
    GameObject* road = Util::CreateGameObject(&course, "Road");
    toys::Cube(*road, "Grass", {0.0f, -30.0f}, {2400.0f, 20.0f, PIECE}, GRASS);
    toys::Cube(*road, "Asphalt", {CAR_X, -22.0f}, {420.0f, 20.0f, PIECE}, ASPHALT);
    // Half as long as the piece, so that the pieces in a row leave gaps and make a dashed line. It
    // lies 2 higher than the asphalt, which is equally thick, and so shows on top.
    toys::Cube(*road, "Line", {CAR_X, -20.0f}, {16.0f, 20.0f, PIECE / 2.0f}, LINE);
    // Piece 0 is the road itself; the clones stand around it from -900 to 600.
    for (int32_t piece = -3; piece < 3; ++piece)
        if (piece != 0)
            road->Clone(&course)->transform().SetLocalPosition(
                {0.0f, 0.0f, PIECE * static_cast<float>(piece)});
}

void MakeCar(GameObject& game) {
    GameObject* car = Util::CreateGameObject(&game, "Car");
    toys::Cube(*car, "Body", {0.0f, 40.0f}, {110.0f, 40.0f, 190.0f}, RED);
    toys::Cube(*car, "Cabin", {0.0f, 75.0f, -15.0f}, {90.0f, 35.0f, 95.0f}, GLASS);
    for (float x : {-52.0f, 52.0f})
        for (float z : {-60.0f, 60.0f}) toys::Cube(*car, "Tyre", {x, 18.0f, z}, {24.0f, 36.0f, 44.0f}, TYRE);
}

void MakeSmoke(GameObject& game, std::string name) {
    auto* smoke = Util::CreateObject<SpriteWidget>(&game, std::move(name), false);
    smoke->SetAtlas(Assets::LoadResAtlas("MiniGameEffect"));
    smoke->SetSize(200, 200);
    smoke->gameObject().AddComponent<Effect_Smork>();
}

}  // namespace

void ChoroCarTest::MakeScene(GameObject& root) {
    GameObject* uiRoot = Util::CreateGameObject(&root, "UI Root");
    uiRoot->AddComponent<UIRoot>()->Fit();

    GameObject* game = &Util::CreateObject<UIPanel>(uiRoot, "Game")->gameObject();
    MakeRoad(*Util::CreateGameObject(game, "Course"));
    MakeCar(*game);
    MakeSmoke(*game, "SmorkL");
    MakeSmoke(*game, "SmorkR");

    toys::Sun(root);
    GameObject* dolly = Util::CreateGameObject(uiRoot, "Camera");
    auto* eye = Util::CreateObject<Camera>(dolly, "Eye");
    eye->SetPerspective(60.0f);
    eye->SetPlanes(0.05f, 20.0f);
    eye->SetClear(Camera::Clear::COLOR, SKY);
    eye->SetLayers(UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEFAULT_ID));
    // In the dolly's space the middle of the picture meets the ground at -900 + 900 / tan(42°),
    // about 100 ahead of the dolly. Only the dolly moves later, so this view of the road stays the
    // same.
    eye->transform().SetLocalPosition({CAR_X, 900.0f, -900.0f});
    eye->transform().SetLocalAngles({42.0f, 0.0f, 0.0f});
    eye->gameObject().SetTag("MainCamera");

    GameObject* ui = Util::CreateGameObject(uiRoot, "UI");
    UtilZuzubell::CreateCamera(ui, 1.0f, "UICamera",
                               UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_UI_ID));
    GameObject* panel = &Util::CreateObject<UIPanel>(ui, "Panel")->gameObject();
    panel->SetLayer(ConstantsLayerName::L_UI_ID);
    auto* label = CommonLabel::CreateObject(panel);
    label->gameObject().SetName("Label");
    label->SetParam({{CommonLabel::ParamType::WIDTH, 700},
                     {CommonLabel::ParamType::HEIGHT, 160},
                     {CommonLabel::ParamType::POS, Vec3{0.0f, 560.0f}}});
    label->SetLayer(ConstantsLayerName::L_UI_ID);
    // Comes last, since OnStarted looks up what is built above and uses it unchecked.
    root.AddComponent<ChoroCarTest>();
}

void ChoroCarTest::OnStarted() {
    _obj_Car = gameObject().Find("UI Root/Game/Car");
    _obj_Camera = gameObject().Find("UI Root/Camera");
    _mainCamera = _obj_Camera->GetComponentsBelow<Camera>().front();
    _debugText = gameObject().Find("UI Root/UI/Panel/Label")->GetComponent<CommonLabel>();
    GameObject* road = gameObject().Find("UI Root/Game/Course/Road");
    // Lays the rest of the road, from 3 * 300 = 900 to 99 * 300 = 29700. The clones go beside the
    // road and not into it, so no copy contains earlier ones.
    for (int32_t piece = 3; piece < COURSE_RANGE; ++piece)
        road->Clone(road->Parent())
            ->transform()
            .SetLocalPosition({0.0f, 0.0f, PIECE * static_cast<float>(piece)});
    StartRoutine(Play());
}

void ChoroCarTest::OnFrame() {
    _isPulled = false;
    if (!Touches::All().empty()) {
        const Touch& touch = Touches::All().front();
        _touchPos = touch.position;
        _isPulled = touch.phase == TouchPhase::MOVED;
    }
    // The car may coast to 31500, but the camera stops following at the end of the road.
    _cameraTargetPos.z = std::clamp(_cameraTargetPos.z, 0.0f, ROAD_END);
    Vec3 camera = _obj_Camera->transform().LocalPosition();
    // Closes a fixed share of the gap per frame: at a ratio of 0.15 and a gap of 100 it moves 15.
    // The extra 0.001 keeps it creeping on when that share becomes tiny.
    camera.z += (_cameraTargetPos.z - camera.z) * _cameraSlowdownRatio + 0.001f;
    _obj_Camera->transform().SetLocalPosition(camera);
    _debugText->SetParam(CommonLabel::ParamType::TEXT,
                         "TouchPos:(" + ToText(_touchPos.x) + "," + ToText(_touchPos.y) +
                             ",0)\nEnergy:" + ToText(_energy) + "\nSpeed:" + ToText(_speed) + "\n");
}

// Only pulling back counts.
Vec3 ChoroCarTest::PulledTo(Vec2 touch) const {
    // Follows the ray to height 0: from height 9 with a direction whose y is -0.5 it goes 18
    // lengths. A level ray would divide by zero, so the camera has to look down. The hit is in
    // world space and is brought into that of the car's parent, where the car is placed.
    const Ray ray = _mainCamera->ScreenToRay(touch);
    const Vec3 ground = ray.origin - ray.direction * (ray.origin.y / ray.direction.y);
    return {CAR_X, 0.0f, std::min(_obj_Car->Parent()->transform().ToLocal(ground).z, 0.0f)};
}

// Clones the named sprite and leaves the original standing as the pattern for later puffs. The
// offset is from the car's place.
void ChoroCarTest::Puff(std::string_view name, Vec3 offset) {
    GameObject* smoke = gameObject().Find("UI Root/Game/" + std::string(name));
    smoke->Clone(smoke->Parent())
        ->GetComponent<Effect_Smork>()
        ->Generate(_obj_Car->transform().LocalPosition() + offset, {}, smoke->Parent(), true);
}

Routine ChoroCarTest::Play() {
    while (true) {
        Transform& car = _obj_Car->transform();
        car.SetLocalPosition({CAR_X, 0.0f});
        // The car jumps back at once, while the camera glides home at the ratio left by the last
        // round.
        _cameraTargetPos = {};
        _energy = _speed = 0.0f;
        co_await Until([this] { return _isPulled; });
        for (; _isPulled; co_await NextFrame()) {
            car.SetLocalPosition(PulledTo(_touchPos));
            // Energy counts the frames of thrust. Pulled back 200, the car gets 100 frames,
            // reaches a speed of 100 * 0.1 = 10, and then coasts for about 1000 frames at 0.01
            // less in each. A pull that ends at 0 skips both loops and goes straight to the look
            // at the road's end.
            _energy = -car.LocalPosition().z * _chargeRatio;
        }

        _cameraSlowdownRatio = 0.15f;
        for (; _energy > 0.0f; co_await NextFrame()) {
            _energy -= 1.0f;
            _speed += _accellarate;
            const float hop = Chance().Float(0.0f, 1.0f);
            const Vec3 pos = car.LocalPosition();
            // The hops shrink with the energy. In the last frame that is 0 or less, so the car
            // lands at height 0 and coasts on the ground.
            car.SetLocalPosition({pos.x, std::max(hop * _energy * 0.25f, 0.0f), pos.z + _speed});
            _cameraTargetPos.z = pos.z + _speed;
            Puff("SmorkL", {-50.0f, 0.0f, -50.0f});
            Puff("SmorkR", {50.0f, 0.0f, -50.0f});
        }
        for (; _speed > 0.0f && car.LocalPosition().z <= COAST_END; co_await NextFrame()) {
            _speed -= _brakingPower;
            car.SetLocalPosition(car.LocalPosition() + Vec3{0.0f, 0.0f, _speed});
            _cameraTargetPos.z = car.LocalPosition().z;
        }

        // A look at the end of the road, and back.
        co_await Seconds(0.5f);
        _cameraTargetPos = {0.0f, 0.0f, ROAD_END};
        _cameraSlowdownRatio = 0.05f;
        // Easing only nears its target, so being within 0.1 counts as arrived.
        co_await Until(
            [this] { return _cameraTargetPos.z - _obj_Camera->transform().LocalPosition().z <= 0.1f; });
        co_await Seconds(0.5f);
    }
}

}  // namespace game
