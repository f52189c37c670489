// A page that is a screen with one panel, on a plain colour.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"

namespace gallery {

class PanelPage : public game::BaseSceneController {
public:
    void (*build)(engine::GameObject* panel) = nullptr;

protected:
    void OnAwake() override { build(&GetUIPanel()->gameObject()); }
};

template <void (*BUILD)(engine::GameObject* panel), uint32_t COLOR>
void OpenPanel(engine::GameObject& root) {
    using engine::Camera;
    game::MakeScene<PanelPage>(root)->build = BUILD;
    root.Find("UI Root/Camera")
        ->GetComponent<Camera>()
        ->SetClear(Camera::Clear::COLOR, engine::Color::Rgb(COLOR));
}

}  // namespace gallery
