/*
 * Lets a toy train run through a tunnel to a platform, stop, and begin again from the start.
 * MakeScene builds the track, the cameras, the desk and the board, and adds the component last;
 * OnStarted then finds what it needs by name and lines up the tunnel. OnFrame drives everything
 * from the train's z: speeding up, braking, the side view and the board's text. Two hoppers shake
 * the train and the desk on the way.
 */
#include "game/devtest/TrainTest.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/UtilZuzubell.h"
#include "game/devtest/ToyShapes.h"
#include "game/scene/SceneObjects.h"
#include "game/ui/CommonLabel.h"

namespace game {
namespace {

constexpr float PIECE = 5.0f;
constexpr float BRAKING_Z = -20.0f, SIDE_VIEW_Z = -5.0f, BOARD_Z = -90.0f;
constexpr Color SKY{0.55f, 0.8f, 1.0f}, GROUND{0.5f, 0.7f, 0.4f}, RAIL{0.6f, 0.6f, 0.65f};
constexpr Color WALL{0.45f, 0.4f, 0.5f}, LAMP{1.0f, 0.9f, 0.5f}, PLATFORM{0.85f, 0.82f, 0.75f};
constexpr Color GREEN{0.2f, 0.65f, 0.45f}, CREAM{1.0f, 0.95f, 0.8f}, DARK{0.13f, 0.1f, 0.2f};

Camera* MakeCamera(GameObject& parent, std::string name, float depth, Vec3 pos, float turn) {
    auto* camera = Util::CreateObject<Camera>(&parent, std::move(name));
    camera->SetPerspective(60.0f);
    camera->SetDepth(depth);
    camera->SetClear(Camera::Clear::COLOR, SKY);
    camera->SetLayers(1);
    camera->transform().SetLocalPosition(pos);
    camera->transform().SetLocalAngles({0.0f, turn, 0.0f});
    return camera;
}

}  // namespace

void TrainTest::MakeScene(GameObject& root) {
    GameObject* ui = MakeUIRoot(root);
    Camera* uiCamera = ui->Find("Camera")->GetComponent<Camera>();
    uiCamera->SetDepth(10.0f);
    // Clears depth alone, so the desk and the board are drawn over the train's picture instead of
    // wiping it; depth 10 puts this camera after the other two.
    uiCamera->SetClear(Camera::Clear::DEPTH);
    uiCamera->SetLayers(UtilZuzubell::CreateCameraMask(ui->Layer()));
    toys::Sun(root);

    toys::Cube(root, "Ground", {0.0f, -0.6f, -45.0f}, {60.0f, 1.0f, 170.0f}, GROUND);
    for (float x : {-0.8f, 0.8f}) toys::Cube(root, "Rail", {x, -0.05f, -45.0f}, {0.12f, 0.1f, 170.0f}, RAIL);
    toys::Cube(root, "Platform", {3.2f, 0.2f, 2.0f}, {3.0f, 1.0f, 16.0f}, PLATFORM);

    GameObject* tunnel = Util::CreateGameObject(&root, "Tunnel");
    // Each piece is 0.15 shorter than its spacing, which leaves a gap between pieces.
    for (float x : {-2.2f, 2.2f}) toys::Cube(*tunnel, "Wall", {x, 1.8f}, {0.4f, 4.6f, PIECE - 0.15f}, WALL);
    toys::Cube(*tunnel, "Roof", {0.0f, 4.2f}, {4.8f, 0.4f, PIECE - 0.15f}, WALL);
    toys::Cube(*tunnel, "Lamp", {-1.9f, 3.0f}, {0.2f, 0.2f, 1.0f}, LAMP);

    GameObject* train = Util::CreateGameObject(&root, "Train");
    toys::Cube(*train, "Body", {0.0f, 1.6f}, {2.4f, 2.4f, 8.0f}, GREEN);
    toys::Cube(*train, "Windows", {0.0f, 2.0f}, {2.5f, 0.8f, 7.0f}, CREAM);
    for (float z : {-2.8f, 2.8f}) toys::Cube(*train, "Bogie", {0.0f, 0.3f, z}, {2.0f, 0.6f, 1.6f}, DARK);
    MakeCamera(*train, "FrontCamera", 0.0f, {0.0f, 2.0f, 4.4f}, 0.0f);
    MakeCamera(root, "SideCamera", 1.0f, {-12.0f, 2.5f, 0.0f}, 90.0f)->gameObject().SetActive(false);

    auto* console = Util::CreateObject<UIPanel>(ui, "Console");
    console->transform().SetLocalPosition({0.0f, -540.0f});
    toys::Plate(console->gameObject(), "Desk", {}, 1200, 320, DARK);
    for (int32_t i = -2; i <= 2; ++i)
        toys::Plate(console->gameObject(), "Meter", {static_cast<float>(i) * 130.0f, 60.0f}, 90, 90,
                    i % 2 ? CREAM : GREEN, 1);

    auto* board = Util::CreateObject<UIPanel>(ui, "LedBoard", false);
    board->SetSortingOrder(1);
    board->transform().SetLocalPosition({-340.0f, 480.0f});
    board->SetSoftClip({340.0f, 0.0f}, {680.0f, 90.0f});
    toys::Plate(board->gameObject(), "Back", {340.0f, 0.0f}, 680, 90, DARK);
    auto* text = CommonLabel::CreateObject(&board->gameObject());
    text->gameObject().SetName("Text");
    text->SetParam({{CommonLabel::ParamType::PIVOT, Pivot::LEFT},
                    {CommonLabel::ParamType::SIZE, 60},
                    {CommonLabel::ParamType::WIDTH, 4500},
                    {CommonLabel::ParamType::HEIGHT, 80},
                    {CommonLabel::ParamType::DEPTH, 1},
                    {CommonLabel::ParamType::COLOR, Color{1.0f, 0.6f, 0.15f}},
                    {CommonLabel::ParamType::TEXT,
                     "つぎは　ずずべる、ずずべる　　　おでぐちは　みぎがわです　　　"
                     "度胸のない方は　つぎの駅まで　おまちください　　　ドアに　ご注意ください"}});
    Util::SetLayer(&console->gameObject(), ui->Layer());
    Util::SetLayer(&board->gameObject(), ui->Layer());
    root.AddComponent<TrainTest>();
}

void TrainTest::ObjHopper::Init(GameObject* obj) {
    _obj = obj;
    _defaultPos = obj->transform().LocalPosition();
}

// Moves by the speed first, then lowers the speed by drag, and never sinks below the resting
// height. From rest with speed 2.5 and drag 1.75 the height goes 2.5, 3.25, 2.25, 0.
void TrainTest::ObjHopper::Exec() {
    Vec3 pos = _obj->transform().LocalPosition();
    pos.y = std::max(pos.y + _moveVect.y, _defaultPos.y);
    _obj->transform().SetLocalPosition(pos);
    _moveVect.y -= drag;
}

// After each pass the stretch to the next one switches between 5 and 1. The overshoot is kept: way
// 4.9 plus 0.3 passes 5 and leaves 0.2, so the next hop comes after a little over 0.8 more.
bool TrainTest::HopCount::Pass(float speed) {
    way += speed;
    if (way <= next) return false;
    way -= next;
    next = next > 1.0f ? 1.0f : 5.0f;
    return true;
}

void TrainTest::OnStarted() {
    _obj_Train = gameObject().Find("Train");
    _obj_SideCamera = gameObject().Find("SideCamera");
    GameObject* tunnel = gameObject().Find("Tunnel");
    tunnel->transform().SetLocalPosition({0.0f, 0.0f, -2.0f * PIECE});
    for (int32_t piece = 3; piece <= 22; ++piece)
        tunnel->Clone(&gameObject())
            ->transform()
            .SetLocalPosition({0.0f, 0.0f, -PIECE * static_cast<float>(piece)});
    // Must come before Init, which takes the height found here as the floor of the hops.
    _obj_Train->transform().SetLocalPosition(_train_StartPos);
    _hopper_Train.drag = 0.005f;
    _hopper_Train.Init(_obj_Train.get());
    _hopper_Console.drag = 1.75f;
    _hopper_Console.Init(gameObject().Find("UI Root/Console"));
}

void TrainTest::OnFrame() {
    Vec3 pos = _obj_Train->transform().LocalPosition();
    if (pos.z >= BRAKING_Z) {
        // The floor of exactly 0 matters, as the test for a halt below compares with 0.0f. Braking
        // from 0.1 a frame takes about 400 frames and 20 units.
        _speed = std::max(_speed - 0.00025f, 0.0f);
    } else if (_speed < maxSpeed) {
        _speed += 0.0005f;
    }
    _obj_SideCamera->SetActive(pos.z > SIDE_VIEW_Z);
    // The speed was raised above in this same frame, so a train standing short of BRAKING_Z isn't
    // taken for a halted one and can leave again.
    if (_speed == 0.0f) {
        pos = _train_StartPos;
        _showLedBord = false;
    } else {
        pos.z += _speed;
    }
    _obj_Train->transform().SetLocalPosition(pos);
    if (_hopCount_Train.Pass(_speed)) _hopper_Train.AddMoment({0.0f, 0.01f});
    if (_hopCount_Console.Pass(_speed)) _hopper_Console.AddMoment({0.0f, 2.5f});
    _hopper_Train.Exec();
    _hopper_Console.Exec();
    // The flag lets one board routine start per run; the halt above clears it for the next.
    if (pos.z < BOARD_Z || _showLedBord) return;
    _showLedBord = true;
    StartRoutine(RunLedBoard());
}

Routine TrainTest::RunLedBoard() {
    Ref<GameObject> board = gameObject().Find("UI Root/LedBoard");
    Transform& text = board->Find("Text")->transform();
    Vec3 pos{0.0f, -100.0f};
    const auto move = [&](Vec3 step) { text.SetLocalPosition(pos += step); };
    // Puts the text back before the board shows, as the last run left it at the top left.
    move({});
    board->SetActive(true);
    co_await Seconds(0.5f);
    // At y -100 the text, 80 high, lies below the clip, which ends at -45; 20 steps of 5 lift it
    // to the middle.
    for (; pos.y < 0.0f; co_await NextFrame()) move({0.0f, 5.0f});
    co_await Seconds(0.5f);
    // 4500 is the label's width: 450 steps carry its right end to the board's left edge. A wider
    // label needs a farther goal here.
    for (; pos.x > -4500.0f; co_await NextFrame()) move({-10.0f, 0.0f});
    co_await Seconds(0.5f);
    for (; pos.y < 100.0f; co_await NextFrame()) move({0.0f, 5.0f});
    co_await Seconds(0.5f);
    board->SetActive(false);
}

}  // namespace game
