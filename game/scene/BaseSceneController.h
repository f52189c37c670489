// The base of every scene's controller: its screen's root, panels and fade layer, and changes to other
// scenes. Its screen's size comes from ViewArea, what it shows from Assets.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "engine/kernel/Scene.h"
#include "game/Game.h"
#include "game/core/Assets.h"
#include "game/core/ViewArea.h"

namespace engine {
class UIPanel;
}

namespace game {

class BaseGameSceneController;
class CommonSprite;
class ConnectErrorDialog;

class BaseSceneController : public Component, public ViewArea, public Assets {
public:
    // --- The scene's own screen ---

    void AddUIPanel(UIPanel* panel);  // under its object's name; a second one of a name is renamed
    void RemoveUIPanel(UIPanel* panel);
    void RemoveUIPanel(std::string_view panelName);
    UIPanel* GetUIPanel();  // the one that every scene has
    UIPanel* GetUIPanel(std::string_view panelName);
    bool ExistUIPanel(std::string_view panelName) const;
    UIPanel* CreateUIPanel(std::string_view name,
                           GameObject* parent = nullptr);  // below the UI root when null

    // The layer over everything else of the scene, white unless a scene recolours it.
    void Fade(float alphaStart, float alphaEnd, float time);
    void Fade(float alphaEnd, float time);
    void SetFadeAlpha(float alpha);

    // --- Other scenes ---

    // An unknown scene is a warning, and the player stays where he is.
    virtual void LoadScene(std::string nextScene, bool viewInterstitial = false, bool viewAdMovie = false);
    virtual Routine AddScene(std::string addSceneName);
    virtual Routine RemoveScene(std::string removeSceneName);
    virtual Routine RemoveScene(Ref<Scene> removeScene);
    virtual void DebugInit() {}

    // --- Controllers at work: the first one decides about the size of every scene on top of it ---

    static int32_t controllerCount();
    template <class T>
    static T* GetSceneController();
    static BaseGameSceneController* GetGameSceneController();
    static void RemoveSceneController(BaseSceneController* controller);
    static void ClearSceneController();

    Ref<ConnectErrorDialog> m_dialogConnectError;
    Ref<CommonSprite> m_spFade;

protected:
    virtual void OnAwake() {}  // each scene builds its screen here
    virtual void _OnDestroy() {}

    void OnCreated() final;
    void OnDestroyed() final;

private:
    void CreateFade();
    static void AddSceneController(BaseSceneController* controller);

    static constexpr PerPhone<std::vector<Ref<BaseSceneController>>> s_controllers;
    OrderedMap<std::string, Ref<UIPanel>> m_uiPaanels;
};

template <class T>
T* BaseSceneController::GetSceneController() {
    for (const Ref<BaseSceneController>& controller : *s_controllers)
        if (T* found = dynamic_cast<T*>(controller.get())) return found;
    return nullptr;
}

}  // namespace game
