/*
 * Runs the screen and the connection work for rooms that players set up themselves. Pages are
 * shown and hidden by routines that block input while they move and then hand control to the
 * actions they were given. CreateRoom, JoinRoom and Rematch take the phone through the lobby into
 * a room and end in EnterRoom, in a refusal that leads back to the first page, or in an error. The
 * routines beneath them report through m_result, which has to be read before the next await,
 * because that may overwrite it.
 */
#include "game/match/rooms/MatchingPrivateController.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Time.h"
#include "engine/net/Realtime.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/master/ServerData.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/net/RPCManager.h"
#include "game/record/UserSaveData.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/ui/CommonDialog2.h"

namespace game {
namespace {

using Pcm = RealtimeConnectManager;

constexpr float MESSAGE_DELAY = 0.3f;
constexpr float LOBBY_RETRY_SECONDS = 3.0f;
// The old room may still be there: somebody reads the last result, or his phone has died.
constexpr double REMATCH_WAIT_MAX = 15.0;

Ref<Pcm> Connection() { return RPCManager::instance().pcm; }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The screen

void MatchingPrivateController::CreateMonitor() {
    m_viewerMatching->m_onInfo = Bind(this, &MatchingPrivateController::ShowRoomInfo);
    m_viewerMatching->m_onHideInfo = Bind(this, [this] { m_monitor->gameObject().SetActive(false); });

    UIPanel* panel = GetUIPanel(PANEL_NAME_ON_DEFAULT);
    m_bg = Util::CreateObject<CommonSceneBg2>(&panel->gameObject(), "CommonBg");
    // With a view height of 1200 the background sits at y = -500.
    m_bg->Init({0.0f, static_cast<float>(-(ViewHeight() / 2 - 100))});
    Util::SetLayer(&m_bg->gameObject(), ConstantsLayerName::L_UI_ID);
    m_monitor = Util::CreateObject<Monitor>(&panel->gameObject(), "Monitor");
    m_monitor->gameObject().SetLayer(ConstantsLayerName::L_UI_ID);
    m_monitor->Init(m_gameMode == ConstantsType::GameMode::FRIEND);
    // The background goes one above the panel, and what its call returns is passed to the monitor.
    // The depths are chained in the same way.
    m_monitor->SetSortingOrder(m_bg->SetSortingOrder(panel->SortingOrder() + 1));
    m_monitor->SetDepth(m_bg->SetDepth(1));
    // Input stays off until ShowingPage has brought up the first page.
    m_monitor->SetHitEnable(false);
    // Runs beside the pages from here on, and idles until one of them is open.
    StartRoutine(KeepLobby());
}

void MatchingPrivateController::ShowMonitor() {
    m_bg->gameObject().SetActive(true);
    m_monitor->gameObject().SetActive(true);
}

void MatchingPrivateController::HideMonitor() {
    m_bg->gameObject().SetActive(false);
    m_monitor->gameObject().SetActive(false);
}

// Over the lobby, until its player has read it or the match begins.
void MatchingPrivateController::ShowRoomInfo() {
    m_monitor->SetConfirmMessageType(Monitor::MsgType::INFO);
    m_monitor->m_onActionBack = Bind(this, [this] {
        m_viewerMatching->SetHitEnable(true);
        m_monitor->gameObject().SetActive(false);
    });
    m_viewerMatching->SetHitEnable(false);
    // The background isn't brought back with it; it stays hidden as StartMatching left it.
    m_monitor->gameObject().SetActive(true);
    m_monitor->ShowConfirmRoomSetting(0.0f);
    m_monitor->ShowButtonBack();
}

// ---------------------------------------------------------------------------------------------------------
// Pages

void MatchingPrivateController::ShowPage(Page page, Action<> onOk, Action<> onBack) {
    StartRoutine(ShowingPage(page, std::move(onOk), std::move(onBack)));
}

// The page and the actions are taken by value, since the routine goes on after ShowPage has
// returned.
Routine MatchingPrivateController::ShowingPage(Page page, Action<> onOk, Action<> onBack) {
    m_monitor->SetHitEnable(false);
    (m_monitor.get()->*page.show)(PAGE_SHOW_TIME);
    co_await Seconds(PAGE_SHOW_TIME);
    // The actions are tested before they are moved away below. An empty one is stored as well,
    // which clears the handler of the page before.
    if (onOk) m_monitor->ShowButtonOk();
    if (onBack) m_monitor->ShowButtonBack();
    m_monitor->m_onActionOk = std::move(onOk);
    m_monitor->m_onActionBack = std::move(onBack);
    m_monitor->SetHitEnable(true);
}

void MatchingPrivateController::HidePage(Page page, Action<> next) {
    StartRoutine(HidingPage(page, std::move(next)));
}

Routine MatchingPrivateController::HidingPage(Page page, Action<> next) {
    // Input is not turned on again here; the next page does that when it has appeared.
    m_monitor->SetHitEnable(false);
    (m_monitor.get()->*page.hide)(page.hideTime);
    m_monitor->HideButtonOk();
    m_monitor->HideButtonBack();
    // The wait keeps the next state from opening its page over this one: 0.3 s for the password
    // page, 0.1 s for the others.
    co_await Seconds(page.hideTime);
    next();
}

void MatchingPrivateController::ShowPageMessage(std::string msg, Vec2 size) {
    m_monitor->SetHitEnable(false);
    Tell(std::move(msg), size, Bind(this, [this] { m_monitor->SetHitEnable(true); }));
}

void MatchingPrivateController::LeaveForMenu() {
    m_flgBackScene = true;
    ChangeState(MatchState::TO_MENU);
}

// ---------------------------------------------------------------------------------------------------------
// Settings

int32_t MatchingPrivateController::RoundNum() const {
    // The monitor holds a position in the list, not the number of rounds itself, and it must lie
    // within the list.
    return Constants::GAME_ROUND_LIST[static_cast<size_t>(m_monitor->GetRoundSelectIndex())];
}

int32_t MatchingPrivateController::GamesToPick() const {
    const auto open = ServerMiniGameMstData::instance().GetDataList();
    // With 5 rounds and 3 open games this gives 3; asking for 5 would make AcceptMiniGames
    // impossible to satisfy.
    return std::min(RoundNum(), static_cast<int32_t>(open.size()));
}

FriendRoomData MatchingPrivateController::GetFriendRoomData() {
    // A call does more than read the choices: it also sets how many games this phone will play.
    m_playGameNum = RoundNum();
    FriendRoomData data;
    data.m_createUserId = UserSaveData::instance().m_id();
    data.m_gameRoundListIndex = m_monitor->GetRoundSelectIndex();
    data.m_gameSelectType = m_monitor->GetGameSelectType();
    // The list stays empty unless the games are picked by hand.
    if (IsGameSelect()) data.m_minigameIds = m_monitor->GetSelectMiniGameList();
    data.m_joiunMaxNum = m_monitor->GetSelectJoinMaxNum();
    data.m_torimakiIndex = m_monitor->GetSelectTorimakiIndex();
    return data;
}

void MatchingPrivateController::AcceptMode() {
    // The limit has to be in place before the mini-game page opens, which is the next one in this
    // mode.
    if (IsGameSelect()) m_monitor->SetSelectMaxMiniGame(GamesToPick());
    m_monitor->SaveSelectModeData();
}

bool MatchingPrivateController::AcceptMiniGames() {
    m_monitor->SaveSelectMiniGameList();
    // The choice is saved even when it is too small. With 5 to pick and 3 chosen, missing is 2 and
    // the message asks for two more; at 0 the page may be left.
    const int32_t missing = GamesToPick() - m_monitor->GetSelectNumMiniGame();
    if (missing <= 0) return true;
    ShowPageMessage(Format("選択数が不足しています。\nあと{0}ゲーム選択してください。", missing), {650, 400});
    return false;
}

// ---------------------------------------------------------------------------------------------------------
// The lobby

Routine MatchingPrivateController::ConnectLobby() {
    // Calls left from an earlier connection are dropped before the new one can deliver its own.
    RPCManager::instance().pgm->ClearRPCData();
    RPCManager::instance().pgm->ClearRpcBuffer();
    m_viewerMatching->SetState(MatchingViewer::State::IN_ROOM, 0.5f);
    SetLoading("Matching...");
    co_await ReturnToLobby();
    SetLoading("");
    if (m_result != Result::SUCCESS) {
        ShowError(EnumName(m_result));
    } else if (*RematchingFlg) {
        // TO_REMATCH set the flag before the scene change. Rematch clears it, so a later pass
        // through here leads to the first page.
        ChangeStateRematching();
    } else {
        ChangeStateFirstPage();
    }
}

Routine MatchingPrivateController::ReturnToLobby() {
    // KeepLobby and a player's action can ask at the same time. The second caller waits for the
    // routine already running, so there is a single connection attempt and both read its result.
    if (!m_enterLobby.IsRunning()) m_enterLobby = StartRoutine(EnterLobby());
    co_await m_enterLobby;
}

Routine MatchingPrivateController::EnterLobby() {
    // A request under way is waited out, because the state is not settled until then and a second
    // request would cross it.
    co_await Until([] {
        const Pcm::State state = Connection()->state;
        return state != Pcm::State::REQUEST_DISCONNECT && state != Pcm::State::REQUEST_CONNECT_LOBBY;
    });
    // Set before the early return, as m_result may still hold an older failure.
    m_result = Result::SUCCESS;
    if (Connection()->state == Pcm::State::IN_LOBBY) co_return;
    co_await Connection()->ConnectLobby(std::string(Constants::LOBBY_NAME.Get(m_gameMode, "")), TakeResult());
    Connection()->flgUpdateRoomList = true;  // perhaps to none
}

Routine MatchingPrivateController::KeepLobby() {
    while (true) {
        // A connection lost while no page is open is left alone here. After a success the loop
        // waits for the next loss; after a failure it pauses 3 seconds and tests again, so it
        // stops trying once the pages are left.
        co_await Until([this] { return IsSelecting() && Connection()->state == Pcm::State::DISCONNECT; });
        co_await ReturnToLobby();
        if (m_result != Result::SUCCESS) co_await Seconds(LOBBY_RETRY_SECONDS);
    }
}

std::optional<RealtimeRoomInfo> MatchingPrivateController::SearchRoom(std::string_view name) const {
    // This is the list as the connection holds it now. A room missing from it may exist all the
    // same, which is why JoinRoom and Rematch go on to try the join.
    for (RealtimeRoomInfo& room : Connection()->RoomInfoList())
        if (room.name == name) return std::move(room);
    return std::nullopt;
}

bool MatchingPrivateController::IsStarted(const RealtimeProperties& room) {
    return Pcm::GetRoomCustomPropertiesGameStartState(room) == Pcm::GameStartState::START;
}

// ---------------------------------------------------------------------------------------------------------
// The ways into a room

void MatchingPrivateController::StartMatching() {
    HideMonitor();
    m_viewerMatching->SetState(MatchingViewer::State::IN_ROOM, 0.5f);
    SetLoading("Matching...");
}

Routine MatchingPrivateController::Join(std::string name) {
    co_await ReturnToLobby();
    if (m_result != Result::SUCCESS) co_return;
    co_await Connection()->JoinRoom(std::move(name), TakeResult());
}

Routine MatchingPrivateController::Make(std::string name, FriendRoomData settings,
                                        std::vector<int32_t> permitionUserIds) {
    // Cleared so that HasRoomId tells afterwards whether this very request brought a number.
    RPCManager::instance().pgm->roomId = RealtimeGameManager::NONE_SET_ROOM_ID;
    co_await Connect(ConnectType::ROOM_CREATE,
                     {{"gametype", Constants::CONNECT_SEND_GAME_TYPE.Get(m_gameMode, 0)}}, true, 1);
    // Stands as the result if no number came. Callers tell that case apart with HasRoomId.
    m_result = Result::ERROR_COMMON;
    if (!HasRoomId()) co_return;
    Pcm::Table properties = Pcm::CreateRoomCustomProperties();
    Pcm::SetRoomCustomPropertiesRoomId(properties);
    Pcm::SetRoomCustomPropertiesFriendRoomData(properties, settings);
    if (!permitionUserIds.empty()) Pcm::SetRoomCustomPropertiesPermitionUserId(properties, permitionUserIds);
    // The request for the number takes time in which the lobby may have been lost, and a room is
    // made from there.
    co_await ReturnToLobby();
    if (m_result != Result::SUCCESS) co_return;
    co_await Connection()->CreateRoom(
        std::move(name), Pcm::CreateRoomOption(properties, static_cast<uint8_t>(settings.m_joiunMaxNum)),
        TakeResult());
}

bool MatchingPrivateController::HasRoomId() const {
    return RPCManager::instance().pgm->roomId != RealtimeGameManager::NONE_SET_ROOM_ID;
}

bool MatchingPrivateController::IsInStartedRoom() const {
    const RealtimeRoom* room = Realtime::instance().Room();
    return room && IsStarted(room->properties);
}

Routine MatchingPrivateController::CreateRoom(std::string name, std::vector<int32_t> permitionUserIds) {
    StartMatching();
    co_await Make(std::move(name), GetFriendRoomData(), std::move(permitionUserIds));
    SetLoading("");
    if (m_result == Result::SUCCESS) {
        EnterRoom();
    } else if (!HasRoomId()) {
        // Tested before the particular errors, since without a number m_result holds nothing but
        // the ERROR_COMMON that Make put there.
        ShowError("[Error Create RoomId]");
    } else if (m_result == Result::ERROR_EXISTS_ROOM) {
        ShowRefusal("入力された合言葉の部屋が\n既に存在するため\n作成できませんでした。", {600, 400}, false,
                    0.0f);
    } else if (m_result == Result::ERROR_MAX_CCU_REACHED) {
        ShowError(EnumName(m_result), "現在サーバが混み合っているため\n接続できませんでした。");
    } else {
        ShowError(EnumName(m_result));
    }
}

Routine MatchingPrivateController::JoinRoom(std::string name, bool checkSettings) {
    StartMatching();
    // The result is not looked at here: Join asks for the lobby again, and its result decides
    // below.
    co_await ReturnToLobby();
    // The reference is used after further awaits, so an override must return something that
    // outlives this routine.
    const ErrorTexts& texts = GetErrorTexts();
    // A listed room can be refused without joining it. An unlisted one skips both checks, and
    // settings that can't be read skip the comparison.
    if (auto room = SearchRoom(name)) {
        auto settings = Pcm::GetRoomCustomPropertiesFriendRoomData(room->properties);
        if (IsStarted(room->properties))
            co_return ShowRefusal(texts.roomStarted, {640, 400}, true, MESSAGE_DELAY);
        if (checkSettings && settings && !settings->IsEqual(m_monitor->GetRoomData(), false))
            co_return ShowRefusal(texts.roomChanged, {640, 400}, true, MESSAGE_DELAY);
    }
    co_await Join(std::move(name));
    // The match may have begun between the look at the list and the join, so the joined room is
    // asked once more.
    if (m_result == Result::SUCCESS && IsInStartedRoom()) {
        // A seat of somebody who has lost his way: it is kept for him.
        Connection()->Disconnect();
        ShowRefusal(texts.roomStarted, {640, 400}, true, MESSAGE_DELAY);
    } else if (m_result == Result::SUCCESS) {
        EnterRoom();
    } else if (m_result == Result::ERROR_DOES_NOT_EXIST) {
        ShowRefusal(texts.roomDoesNotExist, {600, 400}, true, 0.0f);
    } else if (m_result == Result::ERROR_ROOM_NUM_MAX) {
        ShowRefusal(texts.roomFull, {600, 400}, true, MESSAGE_DELAY);
    } else {
        ShowError(EnumName(m_result));
    }
}

Routine MatchingPrivateController::Rematch() {
    *RematchingFlg = false;
    // Both flags are used up here, so that a refusal leads to the first page and not into another
    // rematch.
    const bool isReturn = std::exchange(*ReturningFlg, false);
    StartMatching();
    // A phone that lost its room goes back to that very room; otherwise the scene decides the
    // name.
    const std::string name = isReturn ? *RematchingRoomName : GetRematchRoomName();
    const FriendRoomData settings = *RematchingRoomData;
    const double giveUpAt = Time::Real() + REMATCH_WAIT_MAX;
    // At least one try is made. If it starts at 100.0 seconds, further ones may begin as long as
    // the clock is below 115.0.
    do {
        if (auto room = SearchRoom(name)) {
            auto theirs = Pcm::GetRoomCustomPropertiesFriendRoomData(room->properties);
            if (isReturn && IsStarted(room->properties))
                co_return ShowRefusal(GetErrorTexts().roomStarted, {640, 400}, true, MESSAGE_DELAY);
            // The friends of one who was away may have made the room themselves.
            if (!isReturn && (!theirs || !theirs->IsEqual(settings, true)))
                co_return ShowRefusal(GetErrorTexts().rematchTaken, {640, 500}, false, 0.0f);
        }
        co_await Join(name);
        if (m_result == Result::ERROR_DOES_NOT_EXIST) {
            co_await Make(name, settings, *RematchingPermitionUserIds);
            // The result is ERROR_COMMON now, which would count as worth another try further down;
            // without a number the loop ends at once.
            if (!HasRoomId()) break;
        }
        if (m_result == Result::SUCCESS && !IsInStartedRoom()) co_return EnterRoom();
        // The old match's room goes with its last player. Or somebody was quicker to make the new one.
        if (m_result == Result::SUCCESS) {
            co_await Connection()->DisconnectCoroutine({});
        } else if (m_result != Result::ERROR_COMMON && m_result != Result::ERROR_ROOM_NUM_MAX) {
            break;
        }
        co_await Seconds(1.0f);
        // This replaces the result of the failed try, so the loop condition asks whether the phone
        // still has the lobby.
        co_await ReturnToLobby();
    } while (m_result == Result::SUCCESS && Time::Real() < giveUpAt);
    // Success at this point means that the time ran out, because both breaks leave a failure
    // behind.
    if (isReturn && m_result == Result::SUCCESS)
        co_return ShowRefusal(GetErrorTexts().roomFull, {600, 400}, true, MESSAGE_DELAY);
    ShowError(HasRoomId() ? EnumName(m_result) : "[Error Create RoomId]");
}

void MatchingPrivateController::EnterRoom() {
    SetLoading("");
    // Has to come first, as the next line reads the settings that it stores.
    if (!RememberRoom()) return ShowError("RoomData Error");
    m_playMiniGameDataList = RematchingRoomData->GetMiniGameList();
    InitJoinRoom();
    ChangeState(MatchState::WAIT_MATCHING);
}

bool MatchingPrivateController::RememberRoom() {
    const RealtimeRoom* room = Realtime::instance().Room();
    // Taken from the room itself and not from this phone's pages, so those who joined remember the
    // same as the one who made it. Without a room or readable settings nothing stored is changed.
    auto settings = room ? Pcm::GetRoomCustomPropertiesFriendRoomData(room->properties) : std::nullopt;
    if (!settings) return false;
    *RematchingRoomName = room->name;
    *RematchingPermitionUserIds = Pcm::GetRoomCustomPropertiesPermissonUserId(room->properties);
    *RematchingRoomData = *settings;
    // This is what ShowRoomInfo displays later.
    m_monitor->SetRoomData(*settings, Monitor::MsgType::INFO);
    return true;
}

void MatchingPrivateController::SetStateWaitMatching() {
    if (m_spTitle) m_spTitle->gameObject().SetActive(true);
    m_viewerMatching->SetState(MatchingViewer::State::WAIT_MATCHING, 0.5f);
}

// Longer matches show more of them.
void MatchingPrivateController::SetInterstitials() {
    if (!m_monitor) return;
    m_monitor->SetHitEnable(false);
    const int32_t num = ServerData::instance().interstitialDisplayNum;
    // With 2 from the server and round index 1 the count is 3. With 0 from the server it is 0,
    // however long the match.
    m_cntShowInterstitial = num >= 1 ? num + m_monitor->GetRoomSettingRoundIndex() : 0;
}

// ---------------------------------------------------------------------------------------------------------
// Refusals

void MatchingPrivateController::ShowRefusal(std::string_view msg, Vec2 size, bool withFade, float delay) {
    SetLoading("");
    Tell(std::string(msg), size, Bind(this, &MatchingPrivateController::ShowFirstPage), withFade, delay);
}

void MatchingPrivateController::ShowFirstPage() {
    ShowMonitor();
    // A refusal can follow a disconnect, as when JoinRoom leaves a started room. Then the IN_LOBBY
    // state connects again and moves on to the first page by itself.
    if (Connection()->state == Pcm::State::IN_LOBBY) {
        ChangeStateFirstPage();
    } else {
        ChangeStateInLobby();
    }
}

}  // namespace game
