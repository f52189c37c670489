// The mini-games, each without a match around it. "game/ChickenRace" plays one turn after the other;
// "game/ChickenRace/CRAZY" ends every play with this grade, whatever was done; with "/watch" a computer
// player has his turn first, and this phone looks on.
#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/net/Realtime.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsType.h"
#include "game/core/MyJsonObject.h"
#include "game/devtest/DevelopmentScenes.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/net/RPCManager.h"
#include "game/record/UserSaveData.h"
#include "tools/gallery/Faces.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Tables.h"

using namespace game;

namespace gallery {
namespace {

constexpr int32_t OWN_ID = 1, COMPUTER_ID = -2;

// Hands over what a host does, and begins anew when the game is over.
class SoloHost : public Component {
public:
    std::string_view m_scene;
    ConstantsType::GameResusltType m_grade = ConstantsType::GameResusltType::NONE;
    bool m_watch = false;

protected:
    void OnStarted() override { StartRoutine(Play()); }

private:
    Routine Play() {
        RealtimeConnectManager& pcm = *RPCManager::instance().pcm;
        if (!Realtime::instance().IsInRoom()) {  // one of its own, without a network
            UserSaveData::instance().ReadResponseRestore(MyJsonObject("{\"user_id\":1}"));
            Realtime::instance().SetOfflineMode(true);
            co_await pcm.ConnectLobby("solo", {});
            co_await pcm.CreateRoom("solo", {}, {});
        }
        ReadTables();
        auto row = ServerMiniGameMstData::instance().GetDataFromSceneName(m_scene, true);

        Ref<BaseGameSceneController> game = BaseSceneController::GetGameSceneController();
        BaseGameSceneController::ClearUserInfoData();
        BaseGameSceneController::AddUserInfoData(std::make_shared<UserInfoData>(
            OWN_ID, "あなた", MakePortrait(&game->GetUIPanel()->gameObject())));
        auto computer = std::make_shared<UserInfoData>(COMPUTER_ID, "コンピューター", nullptr);
        computer->SetDisconnect(UserInfoData::DisconnectState::BEFORE_TIME);
        if (m_watch) BaseGameSceneController::AddUserInfoData(computer);

        game->SetMiniGameId(row ? row->m_id : 1);
        game->m_debResultControllType = m_grade;
        game->OnSetUser(m_watch ? std::vector{COMPUTER_ID, OWN_ID} : std::vector{OWN_ID});
        game->m_onFinishGame = Bind([] { Scenes::Load("game/"); });
        game->m_onSendReconnectiongData = Bind([] {});  // it keeps its point only for a host who cares
        game->CreateInitShareData();
        co_await Until([game] { return game->OnStartGame(); });
    }
};

void Game(GameObject& root) {
    std::vector<std::string> words = Split(Phone::Current().Setting("subject"), "/");
    const MiniGame* one = FindMiniGame(words[0]);
    const std::span<const SceneEntry> others = DevelopmentScenes();
    const auto other = std::ranges::find(others, words[0], &SceneEntry::name);
    if (!one && other == others.end()) return LogWarning("there is no mini-game \"" + words[0] + "\"");
    const SceneEntry& scene = one ? one->scene : *other;
    scene.build(root);
    SoloHost* host = root.AddComponent<SoloHost>();
    host->m_scene = scene.name;
    for (size_t i = 1; i < words.size(); ++i) {
        host->m_watch |= words[i] == "watch";
        host->m_grade = EnumParse<ConstantsType::GameResusltType>(words[i]).value_or(host->m_grade);
    }
}

constexpr SceneEntry PAGES[] = {{"game/", Game}};

}  // namespace

std::span<const SceneEntry> GamePages() { return PAGES; }

}  // namespace gallery
