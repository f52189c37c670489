// The base of every scene's controller: its screen's root, panels and fade layer, changes to other scenes,
// the size of the visible area, and the loaders through which everything that a screen shows is fetched by
// name.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "engine/kernel/Scene.h"
#include "game/Game.h"

namespace engine {
class Atlas;
class Material;
class ObjectTemplate;

class Texture;
class UIPanel;
class UIRoot;
struct BitmapFont;
struct Sprite;
struct StateMachine;
}  // namespace engine

namespace game {

class BaseGameSceneController;
class CommonSprite;
class ConnectErrorDialog;

class BaseSceneController : public Component {
public:
    // --- The scene's own screen ---

    int32_t width() const;  // of the visible area in design pixels; at least 750
    int32_t height() const;
    Vec3 top() const { return {0.0f, static_cast<float>(height()) * 0.5f, 0.0f}; }
    Vec3 bottom() const { return {0.0f, static_cast<float>(height()) * -0.5f, 0.0f}; }

    void AddUIPanel(UIPanel* panel);  // under its object's name; a second one of a name is renamed
    void RemoveUIPanel(UIPanel* panel);
    void RemoveUIPanel(std::string_view panelName);
    UIPanel* GetUIPanel(std::string_view panelName);
    bool ExistUIPanel(std::string_view panelName) const;
    UIPanel* CreateUIPanel(std::string name, GameObject* parent = nullptr);  // below the UI root when null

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

    static int32_t ViewWidth();
    static int32_t ViewHeight();
    // `adjust` 0 is the safe area alone, 1 the whole view.
    static int32_t ViewWidthSafeArea(float adjust);
    static int32_t ViewHeightSafeArea(float adjust);
    static float SafeAreaOffsetX();
    static float SafeAreaOffsetY();
    static float SafeAreaTopHeight(float adjust);
    static float SafeAreaBottomHeight(float adjust);
    static float SafeAreaRightWidth(float adjust);
    static float SafeAreaLeftWidth(float adjust);
    static Vec3 UIRootScale();

    // --- Assets: downloaded packs first, then what is built in. Null when there is none; an empty file name
    // stands for
    //     the asset's. Kept until the next scene change. ---

    static std::shared_ptr<const Atlas> LoadResAtlas(std::string_view assetName,
                                                     std::string_view fileName = {});
    static std::shared_ptr<const Texture> LoadResAtlasTex(std::string_view assetName,
                                                          std::string_view fileName = {});
    static std::shared_ptr<const Texture> LoadResTex2d(std::string_view dirPath, std::string_view assetName,
                                                       std::string_view fileName = {},
                                                       std::string_view unitStr = ".png");
    static std::shared_ptr<const ObjectTemplate> LoadResPrefab(std::string_view dirPath,
                                                               std::string_view assetName,
                                                               std::string_view fileName = {});
    static std::shared_ptr<const Material> LoadResMaterial(std::string_view dirPath,
                                                           std::string_view assetName,
                                                           std::string_view fileName = {});
    using Sprites = std::vector<std::shared_ptr<const Sprite>>;
    static Sprites LoadResSprites(std::string_view dirPath, std::string_view assetName,
                                  std::string_view fileName = {}, std::string_view unitStr = ".png");
    static std::shared_ptr<const Sprite> LoadResSprite(std::string_view dirPath, std::string_view assetName,
                                                       std::string_view spName,
                                                       std::string_view fileName = {},
                                                       std::string_view unitStr = ".png");
    static std::shared_ptr<const StateMachine> LoadResAnimetor(std::string_view dirPath,
                                                               std::string_view assetName,
                                                               std::string_view fileName = {});
    static std::shared_ptr<const Atlas> LoadResSpriteAtlas(std::string_view dirPath,
                                                           std::string_view assetName,
                                                           std::string_view fileName = {});
    static std::shared_ptr<const BitmapFont> LoadResFont(std::string_view fileName);

    static void AddCacheAtlas(std::shared_ptr<const Atlas> atlas);
    static void ClearCacheAtlas();
    static void ClearCacheAtlasTexture2d();
    static void ClearCachePrefabs();
    static void ClearCacheMaterials();
    static void ClearCacheSprites();
    static void ClearCacheAnimators();
    static void CleanCacheSpriteAtlas();
    static void ClearChacheAll();

    Ref<UIRoot> m_uiRoot;
    Ref<ConnectErrorDialog> m_dialogConnectError;
    Ref<CommonSprite> m_spFade;

protected:
    virtual void OnAwake() {}  // each scene builds its screen here
    virtual void _OnDestroy() {}

    void OnCreated() final;
    void OnDestroyed() final;

private:
    void CreateFade();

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
