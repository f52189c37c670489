// A phone with the game's assets and a few small scenes: "Room" and "Hall" are full of what screens share,
// "Host" can have "Game" on top of it.
#pragma once
#include "engine/AssetStore.h"
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/Widget.h"
#include "game/App.h"
#include "game/backstage/scene/MenuCommonTitleObjectPrev.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/SceneObjects.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/scene/UISceneFrameMonitor.h"
#include "game/sound/SoundManager.h"
#include "tests/harness/World.h"

namespace game {

// The plain controller of "Host" and "Game" and the base of the others. Current() asks for this
// type, so the controller of a new test scene has to derive from it too.
class StageController : public BaseSceneController {
public:
    Ref<Camera> m_cam;
    GameObject* panel() { return &GetUIPanel()->gameObject(); }
};

class RoomController : public StageController {
protected:
    // Starts things that go on after this call, such as the moving background, the flying button
    // and a sound, so that leaving the scene has to end them.
    void OnAwake() override {
        auto* background = Util::CreateObject<CommonSceneBg2>(panel(), "Bg");
        background->Init({0, -400});
        background->StartAnime();
        auto* monitor = Util::CreateObject<UISceneFrameMonitor>(panel(), "Monitor");
        monitor->Init();
        auto* back = CommonButtonBase::CreateObject<MenuCommonBackButton>(panel());
        back->Init();
        back->Show(ViewWidth(), MenuCommonButton::DEFAULT_SHOW_TIME, 0.0f);
        SoundManager::instance().PlaySe(SoundManager::SeType::COMMON_DECIDE);
    }
};

class HallController : public RoomController {
protected:
    void OnAwake() override {
        // The Hall holds all that the Room holds, and adds a title with a running routine and a
        // second sound.
        RoomController::OnAwake();
        auto* title = Util::CreateObject<MenuCommonTitleObjectPrev>(panel(), "Title");
        title->Init(MenuCommonTitleObjectPrev::Type::CHIKEN_BATTLE);
        StartRoutine(title->ShowTitle());
        SoundManager::instance().PlaySe(SoundManager::SeType::TV_NOISE);
    }
};

// Load() and GoTo() look scenes up by these names, so a new scene needs a row here. "Host" and
// "Game" share a controller and differ in how they are built: only the host is made to carry
// another scene.
inline constexpr SceneEntry TEST_SCENES[] = {
    {"Room", [](GameObject& root) { MakeScene<RoomController>(root); }},
    {"Hall", [](GameObject& root) { MakeScene<HallController>(root); }},
    {"Host", [](GameObject& root) { MakeHostScene<StageController>(root); }},
    {"Game", [](GameObject& root) { MakeScene<StageController>(root); }},
};

struct SceneWorld : World {
    explicit SceneWorld(std::string_view scene, Screen screen = {},
                        std::shared_ptr<ResourceStore> resources = nullptr)
        : World(Options(screen, std::move(resources))) {
        // The first scene is loaded inside Do() like all work on the game, and one step follows,
        // so a test finds its controller ready.
        Do([&] { Scenes::Load(scene); });
        Step();
    }
    // Static because it runs before the World base is built, when no member may be used yet.
    // Without a store of the caller's own the assets come from the pack folder.
    static PhoneOptions Options(Screen screen, std::shared_ptr<ResourceStore> resources) {
        PhoneOptions options;
        options.screen = screen;
        options.resources =
            resources ? std::move(resources) : std::make_shared<AssetStore>(AssetStore::PackFolder());
        options.scenes.push_back(TEST_SCENES);
        return MakeOptions(std::move(options));
    }
    // The newest controller; call it inside Do().
    static StageController* Current() { return BaseSceneController::GetSceneController<StageController>(); }
    bool GoTo(std::string_view scene) {
        Do([&] { Current()->LoadScene(std::string(scene)); });
        // The load is only asked for above, so this steps on until the scene is active and has a
        // controller. The result is false if that doesn't happen, so callers should assert it.
        return StepUntil([&] { return Scenes::Active()->Name() == scene && Current(); });
    }
};

}  // namespace game
