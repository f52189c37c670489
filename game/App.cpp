/*
 * Tells the engine what the game consists of and starts it. MakeOptions() completes the caller's
 * options with scenes, components, resources and a server, and Begin() loads the first scene by
 * its name. The table links each name to the function that fills the scene's root object.
 * SetServer() splits one address into the settings for the web server and for the rooms.
 */
#include "game/App.h"

#include <algorithm>

#include "engine/AssetStore.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/net/Ports.h"
#include "game/GameComponents.h"
#include "game/boot/BootController.h"
#include "game/check/CheckChickenController.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/Util.h"
#include "game/devtest/DevelopmentScenes.h"
#include "game/match/MatchingOnlineController.h"
#include "game/match/rooms/MatchingFriendController.h"
#include "game/match/rooms/MatchingPasswordController.h"
#include "game/menu/MenuController.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/options/OptionController.h"
#include "game/scene/SceneObjects.h"
#include "game/scene/TellAddress.h"
#include "game/scene/TransitionController.h"
#include "game/social/CharengeController.h"
#include "game/social/FriendController.h"
#include "game/social/RankingController.h"
#include "game/ui/CommonSprite.h"
#include "game/user/avatar/CreateAvatarScene.h"
#include "game/user/create/CreateUserController.h"

namespace game {
namespace {

void MakeTransition(GameObject& root) {
    Camera* camera = Util::CreateObject<Camera>(&root, "Camera");
    root.AddComponent<TransitionController>()->m_cam = camera;
}

void MakeBoot(GameObject& root) {
    auto* boot = MakeScene<BootController>(root);
    // Both paths below must exist once MakeScene() is done, as what Find() gives is used at once.
    boot->m_cam = root.Find("UI Root/Camera")->GetComponent<Camera>();
    boot->m_cam->SetClear(Camera::Clear::COLOR, Color{1, 1, 1});
    boot->m_spOrvane = CommonSprite::Create(*root.Find("UI Root/PanelDefault"), "Boot", "orvane_large");
}

// The lambdas round MakeScene() drop the controller it returns, so that these entries take a root
// and give nothing back, as MakeBoot does.
constexpr SceneEntry SCENES[] = {
    {ConstantsSceneName::BOOT, MakeBoot},
    {ConstantsSceneName::TRANSITION, MakeTransition},
    {ConstantsSceneName::CREATEAVATAR, [](GameObject& root) { MakeCreateAvatar(root); }},
    {ConstantsSceneName::MATCHINGONLINE,
     [](GameObject& root) { MakeHostScene<MatchingOnlineController>(root); }},
    {ConstantsSceneName::MATCHINGPASSWORD,
     [](GameObject& root) { MakeHostScene<MatchingPasswordController>(root); }},
    {ConstantsSceneName::MATCHINGFRIEND,
     [](GameObject& root) { MakeHostScene<MatchingFriendController>(root); }},
    {ConstantsSceneName::CHECKCHICKEN, [](GameObject& root) { MakeHostScene<CheckChickenController>(root); }},
    {ConstantsSceneName::CREATEUSER, &CreateUserController::MakeScene},
    {ConstantsSceneName::OPTION, [](GameObject& root) { MakeScene<OptionController>(root); }},
    {ConstantsSceneName::MENU, [](GameObject& root) { MakeScene<MenuController>(root); }},
    {ConstantsSceneName::FRIEND, [](GameObject& root) { MakeScene<FriendController>(root); }},
    {ConstantsSceneName::RANKING, [](GameObject& root) { MakeScene<RankingController>(root); }},
    {ConstantsSceneName::CHARENGE, [](GameObject& root) { MakeScene<CharengeController>(root); }},
};

}  // namespace

// The span points into the constant table, which lasts as long as the program.
std::span<const SceneEntry> AllScenes() { return SCENES; }

void SetServer(PhoneOptions& options, std::string_view server) {
    std::string address(server);
    if (address.find("://") == std::string::npos) address = "http://" + address;
    // For "box:9000/x" the scheme was put in front, so start is 7 and end 15, which leaves
    // "box:9000". Without a path find() gives npos, and end is the whole length.
    std::size_t start = address.find("://") + 3, end = std::min(address.find('/', start), address.size());
    std::string host = address.substr(start, end - start);
    int32_t port = WEB_PORT;
    std::size_t colon = host.rfind(':');
    if (colon != std::string::npos) {
        port = ParseInt(std::string_view(host).substr(colon + 1)).value_or(port);
        host.resize(colon);
    } else {
        // Makes the port explicit in front of the path: "box/x" becomes "box:", the port and "/x".
        address.insert(end, ":" + std::to_string(port));
    }
    options.settings["server"] = address;
    options.settings["rooms.host"] = host;
    // Derived from the web port, so one address sets both.
    options.settings["rooms.port"] = std::to_string(RoomPort(port));
}

PhoneOptions MakeOptions(PhoneOptions options) {
    // A server set by the caller wins; otherwise it is the same machine.
    if (!options.settings.contains("server")) SetServer(options, "127.0.0.1");
    options.scenes.push_back(AllScenes());
    // Other builds leave these scenes out, though DevelopmentScenes() must be declared there too,
    // as this isn't a template.
    if constexpr (DEVELOPMENT) options.scenes.push_back(DevelopmentScenes());
    options.components.push_back(GameComponents());
    for (const MiniGame* one : MiniGames()) {
        // A span of one that points into the mini game itself, which must therefore outlive the
        // options.
        options.scenes.push_back({&one->scene, 1});
        options.components.push_back(one->components);
    }
    if (!options.resources) options.resources = std::make_shared<AssetStore>(AssetStore::PackFolder());
    return options;
}

void Begin() {
    Device::instance().onNotOpened = Bind(&TellAddress);
    std::string first(ConstantsSceneName::BOOT);
    // The "scene" setting picks another first scene in development; elsewhere it isn't read here.
    if constexpr (DEVELOPMENT) first = Phone::Current().Setting("scene", first);
    Scenes::Load(first);
}

}  // namespace game
