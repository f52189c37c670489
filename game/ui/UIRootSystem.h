// The layer of widgets that outlasts every scene and lies above them: wipes, touch ripples, and the dialogs
// that concern the whole game.
#pragma once
#include <string_view>

#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/Game.h"

namespace engine {
class Camera;
class UIPanel;
class UIRoot;
}  // namespace engine

namespace game {

class UIRootSystem : public Component {
public:
    static UIRootSystem* instance();  // made at first use; null while the phone ends

    GameObject* PanelTransform() const;  // parent of everything here; its child "Camera" draws the layer
    std::string_view SortingLayer() const;
    static void SetLayerSystem(GameObject* object, int32_t layer);  // and all below it

private:
    void Init();
    static constexpr PerPhone<Ref<UIRootSystem>> s_instance;
    Ref<UIRoot> m_uiRoot;
    Ref<UIPanel> m_uiPanel;
    Ref<Camera> m_camera;
};

}  // namespace game
