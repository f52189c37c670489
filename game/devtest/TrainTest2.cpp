/*
 * Builds one gate of each kind and a train, then runs the train down a row of such gates and back
 * to the start, over and over. MakeScene makes the templates; OnStarted finds them by name and
 * clones them into a row, so the names in both must agree. OnFrame moves the train and adds its
 * speed to a count of the way, which starts a Quake at each rail joint.
 */
#include "game/devtest/TrainTest2.h"

#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/devtest/ToyShapes.h"

namespace game {
namespace {

constexpr float PIECE = 1000.0f;
constexpr int32_t TUNNELS = 20, HOMES = 5;
// Braking from 25 to 2 by 0.1 a frame takes about 230 frames and 3100 units, so from 22000 the
// train is slow by about 25100, short of END_Z.
constexpr float BRAKING_Z = 22000.0f, END_Z = 25400.0f;
constexpr Color NIGHT{0.08f, 0.06f, 0.14f}, WALL{0.3f, 0.27f, 0.38f}, LAMP{1.0f, 0.9f, 0.5f};
constexpr Color TILES{0.9f, 0.88f, 0.8f}, EDGE{1.0f, 0.8f, 0.2f};
constexpr Color GREEN{0.2f, 0.65f, 0.45f}, CREAM{1.0f, 0.95f, 0.8f}, RED{0.95f, 0.25f, 0.25f};

// A gate to drive through.
GameObject* MakeGate(GameObject& uiRoot, std::string name, Color wall, Color lamp) {
    GameObject* gate = &Util::CreateObject<UIPanel>(&uiRoot, std::move(name))->gameObject();
    for (float side : {-1.0f, 1.0f}) {
        toys::Plate(*gate, "Wall", {side * 900.0f, 0.0f}, 600, 1800, wall);
        toys::Plate(*gate, "Lamp", {side * 640.0f, 250.0f}, 40, 200, lamp, 1);
    }
    toys::Plate(*gate, "Roof", {0.0f, 800.0f}, 1200, 400, wall);
    toys::Plate(*gate, "Floor", {0.0f, -700.0f}, 1200, 400, wall);
    return gate;
}

void Place(GameObject& object, int32_t piece) {
    object.transform().SetLocalPosition({0.0f, 0.0f, PIECE * static_cast<float>(piece)});
    object.GetComponent<UIPanel>()->SetSortingOrder(-1 - piece);  // the farther, the deeper
}

}  // namespace

void TrainTest2::MakeScene(GameObject& root) {
    GameObject* uiRoot = Util::CreateGameObject(&root, "UI Root");
    uiRoot->AddComponent<UIRoot>()->Fit();
    MakeGate(*uiRoot, "Tunnel", WALL, LAMP);
    MakeGate(*uiRoot, "Home", TILES, EDGE);
    GameObject* end = MakeGate(*uiRoot, "Home_End", TILES, EDGE);
    toys::Plate(*end, "Buffer", {0.0f, -100.0f}, 1200, 1400, RED, 2);

    GameObject* train = &Util::CreateObject<UIPanel>(uiRoot, "Train")->gameObject();
    GameObject* body = Util::CreateGameObject(train, "Body");
    toys::Plate(*body, "Back", {0.0f, -230.0f}, 360, 400, GREEN);
    toys::Plate(*body, "Window", {0.0f, -150.0f}, 280, 130, CREAM, 1);
    for (float x : {-130.0f, 130.0f}) toys::Plate(*body, "Light", {x, -360.0f}, 50, 50, RED, 1);
    // The camera hangs on the train and not on its body, so it travels along but doesn't hop.
    auto* camera = Util::CreateObject<Camera>(train, "Camera");
    camera->SetPerspective(60.0f);
    camera->SetPlanes(0.05f, 30.0f);
    camera->SetClear(Camera::Clear::COLOR, NIGHT);
    camera->transform().SetLocalPosition({0.0f, 0.0f, -900.0f});
    root.AddComponent<TrainTest2>();
}

void TrainTest2::OnStarted() {
    GameObject* uiRoot = gameObject().Find("UI Root");
    _obj_Train = uiRoot->Find("Train");
    // The gates get -1 down to -26, so 0 keeps the train in front of them.
    _obj_Train->GetComponent<UIPanel>()->SetSortingOrder(0);
    GameObject* tunnel = uiRoot->Find("Tunnel");
    GameObject* home = uiRoot->Find("Home");
    Place(*tunnel, 0);
    Place(*home, TUNNELS);
    Place(*uiRoot->Find("Home_End"), TUNNELS + HOMES);
    for (int32_t piece = 1; piece < TUNNELS; ++piece) Place(*tunnel->Clone(uiRoot), piece);
    for (int32_t piece = 1; piece < HOMES; ++piece) Place(*home->Clone(uiRoot), TUNNELS + piece);
}

void TrainTest2::OnFrame() {
    Vec3 pos = _obj_Train->transform().LocalPosition();
    if (pos.z < BRAKING_Z) {
        if (_speed < maxSpeed) _speed += 0.1f;
    } else if (_speed > 2.0f) {
        // Braking ends near 2, as a train slowed to nothing would stop before END_Z and never
        // start over.
        _speed -= 0.1f;
    }
    _quakeCount += _speed;
    if (_quakeCount > _quakeCount_Next) {
        // The rest is carried over, so the joints keep their distances: at 1010 the count goes on
        // from 10.
        _quakeCount -= _quakeCount_Next;
        // Gaps of 1000 and 350 take turns, which puts joints at 1000, 1350, 2350 and 2700 of the
        // way.
        _quakeCount_Next = _quakeCount_Next > 350.0f ? 350.0f : 1000.0f;
        StartRoutine(Quake());
    }
    pos.z += _speed;
    if (pos.z >= END_Z) pos.z = 0.0f;
    _obj_Train->transform().SetLocalPosition(pos);
}

Routine TrainTest2::Quake() {
    Ref<GameObject> body = _obj_Train->Find("Body");
    // Where the body is now counts as its rest, so a hop must end before the next begins: 350
    // units at 25 a frame leave 14 frames for its 8 steps.
    const Vec3 pos = body->transform().LocalPosition();
    for (float angle = 20.0f; angle <= 160.0f; angle += 20.0f) {
        body->transform().SetLocalPosition(pos + Vec3{0.0f, 2.5f * std::sin(angle * 3.14159265f / 180.0f)});
        co_await NextFrame();
    }
    body->transform().SetLocalPosition(pos);
}

}  // namespace game
