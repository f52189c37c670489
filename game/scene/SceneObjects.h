// What stands in every scene from the start.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/kernel/GameObject.h"
#include "game/Game.h"

namespace game {

// "UI Root" with its camera, and below it "PanelDefault".
GameObject* MakeUIRoot(GameObject& sceneRoot);

// A whole scene with a screen: its root object carries the controller.
template <class Controller>
Controller* MakeScene(GameObject& sceneRoot) {
    MakeUIRoot(sceneRoot);
    return sceneRoot.AddComponent<Controller>();
}

// One that plays mini-games on top of itself: `m_cam` may be raised over their cameras, since it leaves what
// is there, and it draws the layer of dialogs, too.
void MakeHostCamera(Camera& camera);
template <class Controller>
Controller* MakeHostScene(GameObject& sceneRoot) {
    Camera* camera = MakeUIRoot(sceneRoot)->Find("Camera")->GetComponent<Camera>();
    MakeHostCamera(*camera);
    Controller* controller = sceneRoot.AddComponent<Controller>();
    controller->m_cam = camera;
    return controller;
}

}  // namespace game
