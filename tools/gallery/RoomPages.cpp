// The pages on which players set up rooms of their own: "rooms/mode", "rooms/games", and so on, with a number
// of entries behind them: "rooms/friends/40".
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsType.h"
#include "game/core/MyJsonObject.h"
#include "game/match/rooms/MatchingFriendController.h"
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"
#include "game/net/RPCManager.h"
#include "game/record/FriendDataManager.h"
#include "game/record/UserSaveData.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/SceneObjects.h"
#include "services/game/master/MasterTables.h"
#include "tools/gallery/Pages.h"

using namespace game;

namespace gallery {
namespace {

using Monitor = MathingFriendSettingRoomMonitor;
using Pcm = RealtimeConnectManager;

// Fills the game's stores with invented games, friends and rooms, then opens the room monitor on
// the page that the subject names. RoomStage does this in a fixed order: data first, then
// background and monitor, then the room's settings, and last the page itself. The data goes in
// through the same ReadResponse and OnRoomListUpdate calls that take server data, so the helpers
// build JSON or room properties instead of setting fields. Friends and rooms share the ids from
// 101 on, which ties a room to the friend who made it.
constexpr std::string_view NAMES[] = {"カナ", "ゆうと", "はるちゃん", "ビビリ王", "みさき", "タロウ"};

// Starts over after the sixth name, so number 6 is called like number 0 and any count of friends
// gets names.
std::string NameOf(int32_t number) {
    return std::string(NAMES[static_cast<size_t>(number) % std::size(NAMES)]);
}

// Takes the first open games up to count, or fewer if not so many are open. view_no runs from 1
// without gaps, since it counts the rows kept and not the games looked at.
void KnowGames(int32_t count) {
    std::vector<std::string> rows;
    for (const services::MiniGameRow& game : services::MiniGameRows())
        if (game.open && std::ssize(rows) < count)
            rows.push_back(Format(R"({"id":{0},"title":"{1}","open":1,"view_no":{2}})", game.id, game.title,
                                  std::ssize(rows) + 1));
    MyJsonObject games("[" + Join(rows, ",") + "]");
    ServerMiniGameMstData::instance().ReadResponse(&games);
}

// The id and friend_id of a row are the same number: two friends are 101 and 102. The comma goes
// before every row but the first, and a count of 0 leaves an empty array.
void KnowFriends(int32_t count) {
    std::string rows;
    for (int32_t i = 0; i < count; ++i)
        rows += Format(
            R"({0}{"id":{1},"name":"{2}","name_status":10,"name_ver":1,"friend_id":{1},"status":10,"block":0})",
            i ? "," : "", 101 + i, NameOf(i));
    FriendDataManager::instance().ReadResponse(MyJsonObject("[" + rows + "]"));
}

void ShowRooms(int32_t count) {
    std::vector<RealtimeRoomInfo> rooms;
    for (int32_t i = 0; i < count; ++i) {
        FriendRoomData settings;
        // The same numbers as in KnowFriends(), which must be called with at least this count for
        // each room to have a known owner.
        settings.m_createUserId = 101 + i;
        settings.m_joiunMaxNum = 4;
        RealtimeRoomInfo room{.name = "room" + ToText(i), .playerCount = 1, .maxPlayers = 4};
        Pcm::SetRoomCustomPropertiesFriendRoomData(room.properties, settings);
        // The player of this phone is put on the room's list of permitted users.
        Pcm::SetRoomCustomPropertiesPermitionUserId(room.properties, {UserSaveData::instance().m_id()});
        rooms.push_back(room);
    }
    // Goes through the listener's interface, as a list from the realtime service would.
    static_cast<RealtimeListener&>(*RPCManager::instance().pcm).OnRoomListUpdate(rooms);
}

class RoomStage : public BaseSceneController {
protected:
    void OnAwake() override {
        const std::vector<std::string> words = Split(Phone::Current().Setting("subject", "mode"), "/");
        const std::string page = words[0];
        // "friends/40" splits into "friends" and 40; without a number, or with text in its place,
        // the count is 5.
        const int32_t count = words.size() > 1 ? ParseInt(words[1]).value_or(5) : 5;
        // Only the pages about games let the number change the games; elsewhere it counts friends
        // and rooms, and there are five games.
        KnowGames(page == "games" || page == "confirm" ? count : 5);
        KnowFriends(count);
        if (page == "rooms") ShowRooms(count);

        gameObject().Find("UI Root/Camera")->GetComponent<Camera>()->SetClear(Camera::Clear::COLOR);
        GameObject* panel = &GetUIPanel()->gameObject();
        auto* background = Util::CreateObject<CommonSceneBg2>(panel, "CommonBg");
        background->Init({0.0f, static_cast<float>(-(ViewHeight() / 2 - 100))});
        auto* monitor = Util::CreateObject<Monitor>(panel, "Monitor");
        monitor->gameObject().SetLayer(panel->Layer());
        monitor->Init(true);
        // The background takes its orders and depths from 1 on, and what its setters return is
        // where the monitor begins.
        monitor->SetSortingOrder(background->SetSortingOrder(1));
        monitor->SetDepth(background->SetDepth(1));

        FriendRoomData settings;
        settings.m_gameRoundListIndex = 2;
        settings.m_gameSelectType = ConstantsType::GameSelectType::SELECT;
        settings.m_joiunMaxNum = 4;
        // Asks the monitor for its own choice of games, so it has to be initialised by now.
        settings.m_minigameIds = monitor->GetSelectMiniGameList();
        monitor->SetRoomData(settings, Monitor::MsgType::JOIN);
        monitor->UpdateRoomList();

        struct PageRow {
            std::string_view name;
            void (Monitor::*show)(float);
            bool hasOk;
        };
        constexpr PageRow PAGES[] = {
            {"password", &Monitor::ShowInputPassword, false},
            {"rooms", &Monitor::ShowSelectRoom, false},
            {"mode", &Monitor::ShowSelectMode, true},
            {"friends", &Monitor::ShowSelectFriend, true},
            {"games", &Monitor::ShowSelectMiniGame, true},
            {"confirm", &Monitor::ShowConfirmRoomSetting, true},
        };
        // A page name that isn't in the table shows neither a page nor a button. Pages on which
        // something is set also get the OK button.
        for (const PageRow& row : PAGES) {
            if (row.name != page) continue;
            (monitor->*row.show)(0.0f);
            if (row.hasOk) monitor->ShowButtonOk();
            monitor->ShowButtonBack();
        }
    }
};

constexpr SceneEntry PAGES[] = {{"rooms/", [](GameObject& root) { MakeScene<RoomStage>(root); }}};

}  // namespace

std::span<const SceneEntry> RoomPages() { return PAGES; }

}  // namespace gallery
