// A page that is a screen of its own, on a plain colour.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"

namespace gallery {

// Opens a scene with one controller on a plain colour. OpenPanel goes a step further and lets a
// plain function fill the controller's panel.
constexpr uint32_t VIOLET = 0x5B1FB8;

template <class Controller>
Controller* OpenScreen(engine::GameObject& root, uint32_t color = VIOLET) {
    auto* controller = game::MakeScene<Controller>(root);
    root.Find("UI Root/Camera")
        ->GetComponent<engine::Camera>()
        ->SetClear(engine::Camera::Clear::COLOR, engine::Color::Rgb(color));
    return controller;
}

// With one panel.
class PanelPage : public game::BaseSceneController {
public:
    void (*build)(engine::GameObject* panel) = nullptr;

protected:
    void OnAwake() override { build(&GetUIPanel()->gameObject()); }
};

template <void (*BUILD)(engine::GameObject* panel), uint32_t COLOR>
void OpenPanel(engine::GameObject& root) {
    // The function is set only after the scene is made, so OnAwake, which calls it unchecked, must
    // not run before OpenScreen has returned.
    OpenScreen<PanelPage>(root, COLOR)->build = BUILD;
}

}  // namespace gallery
