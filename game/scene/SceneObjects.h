// What stands in every scene from the start.
#pragma once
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

}  // namespace game
