// What matches show over their lobby and their games.
#include "engine/base/Text.h"
#include "engine/net/Realtime.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsType.h"
#include "game/core/MyJsonObject.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/match/MatchingDebugSelectGameDialog.h"
#include "game/match/WaitSyncScreenViewer.h"
#include "game/match/lobby/MatchingDummyPlayerDataManager.h"
#include "game/match/lobby/MatchingLobbyBaseBg.h"
#include "game/match/lobby/MatchingLobbyEggsObject.h"
#include "game/net/RealtimeConnectManager.h"
#include "game/scene/SceneObjects.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

// The pieces join into one JSON list, so the comma between two pieces stands at the end of the
// first. Game 9 is the one with open 0.
constexpr std::string_view GAMES =
    R"([{"id":1,"title":"がけっぷちレース","open":1,"view_no":1},{"id":2,"title":"ぴったり停車","open":1,"view_no":2},)"
    R"({"id":4,"title":"スパイ宙づり","open":1,"view_no":4},{"id":5,"title":"いちばん乗りペンギン","open":1,"view_no":5},)"
    R"({"id":6,"title":"殿がお休みです","open":1,"view_no":6},{"id":8,"title":"月まで風船","open":1,"view_no":8},)"
    R"({"id":9,"title":"つくえ爆走カー","open":0,"view_no":9}])";

// "match/wait": the hostess comes after three seconds. "match/debug": the developers' choice of games.
class MatchStage : public BaseSceneController {
protected:
    void OnAwake() override {
        UIPanel* panel = GetUIPanel();
        // Any subject but debug gives the waiting screen.
        if (Phone::Current().Setting("subject", "wait") == "debug") {
            MyJsonObject games{std::string(GAMES)};
            ServerMiniGameMstData::instance().ReadResponse(&games);
            auto* dialog = CommonDialog::CreateObject<MatchingDebugSelectGameDialog>(&panel->gameObject());
            dialog->Init(panel->Depth() + 1, {}, {});
            dialog->m_viewer->SetSortingOrder(panel->SortingOrder() + 1);
            dialog->Show();
        } else {
            using Viewer = MatchingBaseController::WaitSyncScreenViewer;
            auto* viewer = Util::CreateObject<Viewer>(&panel->gameObject(), "WaitSyncScreenViewer", false);
            viewer->Init();
            // Comes after Init, so that what Init has built under the viewer can take on the
            // panel's layer as well.
            Util::SetLayer(&viewer->gameObject(), panel->gameObject().Layer());
            viewer->SetSortingOrder(panel->SortingOrder() + 1);
            viewer->Show();
        }
    }
};

// "lobby/ONLINE", "lobby/PASSWORD", "lobby/FRIEND": this phone's player comes, then one computer player a
// second until all seats are taken. "lobby/FRIEND/4" has four seats; "lobby/ONLINE/4/vs" ends with the start.
class LobbyStage : public BaseSceneController {
protected:
    void OnAwake() override {
        const std::vector<std::string> words = Split(Phone::Current().Setting("subject", "ONLINE"), "/");
        // lobby/FRIEND/4 splits into a mode and a seat count. An unknown mode falls back to ONLINE
        // and an unreadable count to the mode's own number, 4 or 10; a third word starts the match
        // whatever it says.
        m_mode = EnumParse<ConstantsType::GameMode>(words[0]).value_or(ConstantsType::GameMode::ONLINE);
        m_seats = m_mode == ConstantsType::GameMode::ONLINE ? 4 : 10;
        if (words.size() > 1) m_seats = ParseInt(words[1]).value_or(m_seats);
        m_isStarting = words.size() > 2;
        StartRoutine(Play());
    }

private:
    // The same number goes into the room's properties and to the viewer, so both speak of one
    // player.
    static constexpr int32_t USER_ID = 1;
    static constexpr std::string_view TITLES =
        R"([{"id":1,"view_id":1,"param":1,"text":"泣く子も笑う"},{"id":2,"view_id":2,"param":2,"text":"小心者"}])";

    void OpenRoom() const {
        using Connect = RealtimeConnectManager;
        MyJsonObject titles{std::string(TITLES)};
        ServerTwoNameMstData::instance().ReadResponseData(&titles);
        Realtime& room = Realtime::instance();
        // Offline mode comes first, ahead of the seats and the player's properties, so that these
        // are set on a room without a server.
        room.SetOfflineMode(true);
        room.SetRoomMaxPlayers(m_seats);
        RealtimeProperties player = Connect::CreatePlayerCustomProperties(m_mode);
        player.Set(Connect::GetPCPK(Connect::PlayerCustomPropertyKey::PLAYER_ID), USER_ID);
        room.SetLocalProperties(player);
    }

    Routine Play() {
        OpenRoom();
        UIPanel* panel = GetUIPanel();
        MatchingLobbyBaseBg* bg = MatchingLobbyBaseBg::CreateObject(&panel->gameObject(), m_mode);
        bg->Init();
        bg->SetDepth(0);
        // The background gives back an order and the viewer takes it over, so the two stay in line
        // however many orders the background uses.
        const Order order = bg->SetSortingOrder(panel->SortingOrder() + 1);
        bg->Show();
        auto* viewer = MatchingViewer::CreateObject(&panel->gameObject(), true);
        viewer->Init(m_mode);
        viewer->SetDepth(1000);
        viewer->SetSortingOrder(order);
        // Setting the panel to the layer it already has is for the sake of the background and the
        // viewer, which were hung below it just now.
        Util::SetLayer(&panel->gameObject(), panel->gameObject().Layer());
        viewer->SetState(MatchingViewer::State::WAIT_MATCHING, 0.5f);

        viewer->EntoryDummyUser(USER_ID, "ビビリ野郎", m_seats);
        // Looked up once by its path; it may be null, so the loop asks before using it.
        GameObject* nest = viewer->gameObject().Find("Panel MatchingViewer/MatchingLobbyEggsObject");
        // Seat 0 is this phone's player, so four seats bring three computer players, after one,
        // two and three seconds.
        for (int32_t seat = 1; seat < m_seats; ++seat) {
            co_await Seconds(1.0f);
            const int32_t userId = MatchingDummyPlayerDataManager::GetDummyUserId(seat);
            viewer->EntoryDummyUser(userId, MatchingDummyPlayerDataManager::GetDummyUserName(userId),
                                    m_seats);
            if (nest) nest->GetComponent<MatchingLobbyEggsObject>()->CanStartGame(true);
        }
        if (!m_isStarting) co_return;
        // With four seats this wait ends five seconds after the first player came. The flag is set
        // before the view of the start is awaited.
        co_await Seconds(2.0f);
        viewer->SetStartFlg();
        co_await viewer->StartViewVs();
    }

    ConstantsType::GameMode m_mode = ConstantsType::GameMode::ONLINE;
    int32_t m_seats = 4;
    bool m_isStarting = false;
};

// The slash at the end leaves room for the subject that the stage reads in OnAwake. A lambda that
// captures nothing converts to a plain function, as a SceneEntry needs.
constexpr SceneEntry PAGES[] = {{"match/", [](GameObject& root) { OpenScreen<MatchStage>(root, 0); }},
                                {"lobby/", [](GameObject& root) { MakeScene<LobbyStage>(root); }}};

}  // namespace

std::span<const SceneEntry> MatchPages() { return PAGES; }

}  // namespace gallery
