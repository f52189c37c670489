// The layer of widgets that outlasts every scene and lies above them: wipes, touch ripples, and the dialogs
// that concern the whole game.
#pragma once
#include <string>
#include <string_view>

#include "game/core/PersistentComponent.h"
#include "game/core/Util.h"

namespace engine {
class Camera;
class UIPanel;
class UIRoot;
}  // namespace engine

namespace game {

class UIRootSystem : public PersistentComponent<UIRootSystem> {
public:
    static constexpr std::string_view OBJECT_NAME = "UIRoot System";
    static UIRootSystem* instance() { return instanceOrNull(); }  // null while the phone ends

    GameObject* PanelTransform() const;  // parent of everything here; its child "Camera" draws the layer
    std::string_view SortingLayer() const;
    static void SetLayerSystem(GameObject* object, int32_t layer);  // and all below it

private:
    void OnMade() override;

    Ref<UIRoot> m_uiRoot;
    Ref<UIPanel> m_uiPanel;
    Ref<Camera> m_camera;
};

// Something of which a phone has one, on that layer.
template <class T>
class SystemComponent : public PersistentComponent<T> {
public:
    static T* instance() { return PersistentComponent<T>::instanceOrNull(); }  // null while the phone ends

protected:
    friend PersistentComponent<T>;
    static GameObject* MakeObject() {
        return Util::CreateGameObject(UIRootSystem::instance()->PanelTransform(),
                                      std::string(T::OBJECT_NAME));
    }
};

}  // namespace game
