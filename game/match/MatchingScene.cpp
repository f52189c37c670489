// The matching scenes' screen, and who is in the room.
#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Time.h"
#include "engine/net/Realtime.h"
#include "engine/widget/UIPanel.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/master/ServerData.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/WaitSyncScreenViewer.h"
#include "game/match/lobby/MatchingDummyPlayerDataManager.h"
#include "game/match/lobby/MatchingLobbyBaseBg.h"
#include "game/match/lobby/MatchingLobbyLifeViewer.h"
#include "game/minigame/framework/viewers/UISpectatorStatusViewer.h"
#include "game/minigame/framework/viewers/UIStartPlayMiniGameInfoViewer2.h"
#include "game/net/IconDataManager.h"
#include "game/net/RPCManager.h"
#include "game/net/ResumeConnector.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/net/dialogs/UIRealtimeErrorDialog.h"
#include "game/options/shop/AdMovieDialog.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/SoundManager.h"
#include "game/ui/DialogParts.h"

namespace game {
namespace {

using Pcm = RealtimeConnectManager;
using LabelParam = CommonLabel::ParamType;

// Builds the matching scene's screen on three stacked panels and answers what happens in the room.
// Init makes the panels first, because InitLobby, InitOnDefault and InitSystem each look one up
// and fill it; Refresh brings the result back to its in-room look. StartMatchState turns the
// current match state into a running routine, while the room callbacks mark who is away, which
// IsEverybody weighs together with what the players have reported. Requests to the game server
// pass one by one through Connect, which leaves their outcome in m_flgConnectError.
constexpr float CAMERA_DEPTH = 1000.0f;  // over the mini-game's
// The panels stack by these values: the lobby at 1000, title and mini-game info at 1200, dialogs
// at 1500. Keep this order when changing one, or an error dialog could end up beneath the title.
constexpr Order PNALE_DEFAULT_DEPTH = 1000;
constexpr Order PANLE_ON_DEFAULT_DEPTH = 1200;
constexpr Order PNALE_SYSTEM_DEPTH = 1500;
constexpr int32_t LAYER_UI = ConstantsLayerName::L_UI_ID;
constexpr int32_t LAYER_SYSTEM = ConstantsLayerName::L_DIALOG_ID;

constexpr auto LABEL_PARAM_RECONNECT_MSG = CommonLabel::Look{32, 750, 105, WHITE}
                                               .Outlined(BLACK, 2, CommonLabel::Effect::OUTLINE)
                                               .Heavy()
                                               .Pinned(Pivot::TOP)
                                               .At({0.0f, -300.0f});

struct TitleRow {
    ConstantsType::GameMode mode;
    std::string_view atlas, sprite;
};
// A mode without a row here gets neither title nor life display, which is why m_spTitle and
// m_viewerLife are tested for null elsewhere.
constexpr TitleRow TITLES[] = {
    {ConstantsType::GameMode::ONLINE, "LobbyOnline", "title_zenkoku"},
    {ConstantsType::GameMode::PASSWORD, "LobbyPassword", "title_aikotobabattle"},
    {ConstantsType::GameMode::FRIEND, "LobbyFriend", "title_friendbattle"},
};

}  // namespace

void MatchingBaseController::OnAwake() {
    ResumeConnector::instance()->SetConnectingFlg(false);
    IconDataManager::instance().m_delayIconGet = 0.0f;
    Realtime::instance().SetOfflineMode(false);
    PlayMenuMusic(0.3f);
    LogListeners() += Bind(this, &MatchingBaseController::HandleLog);
}

// Paired with OnDisabled, so that a disabled scene no longer receives room callbacks such as
// OnPlayerLeftRoom.
void MatchingBaseController::OnEnabled() { Realtime::instance().AddListener(*this); }
void MatchingBaseController::OnDisabled() { Realtime::instance().RemoveListener(*this); }

void MatchingBaseController::OnFrame() {
    if (m_spTitle) PlaceTitle();
    UpdateOnline();
}

// ---------------------------------------------------------------------------------------------------------
// Building

Routine MatchingBaseController::Init() {
    AdManagerZuzubell::instance().SetVisibleBunner(false);
    // A negative number from the server counts as 0.
    m_cntShowInterstitial = std::max(ServerData::instance().interstitialDisplayNum, 0);
    UISpectatorStatusViewer::ViewPosReset();
    InitGameHost();
    m_cam->SetDepth(CAMERA_DEPTH);

    // The play record travels in this player's room properties; the master reads it back in
    // SortPlayerIdsMiniGamePlayNum to order the players.
    Pcm::Table player = Pcm::CreatePlayerCustomProperties(m_gameMode);
    player.Set(Pcm::GetPCPK(Pcm::PlayerCustomPropertyKey::PLAYER_GAMEMODE_RECORD),
               UserRecordCommonData::instance().GetGameModeData2PlayerPropertie(m_gameMode));
    Realtime::instance().SetLocalProperties(player);
    Realtime::instance().SetNickname(UserSaveData::instance().m_name());
    // Drops the number of an earlier room. InitJoinRoom sets the real one, and GameStartAnime may
    // replace it.
    RPCManager::instance().pgm->roomId = RealtimeGameManager::NONE_SET_ROOM_ID;

    // Reuses a panel that already exists under this name and makes it otherwise. Layer and order
    // are set either way, so both end up alike.
    auto panel = [&](std::string_view name, int32_t layer, Order depth) {
        UIPanel* one = GetUIPanel(name);
        if (!one) AddUIPanel(one = CreateUIPanel(std::string(name)));
        one->gameObject().SetLayer(layer);
        one->SetOrder(depth);
    };
    panel("PanelDefault", LAYER_UI, PNALE_DEFAULT_DEPTH);
    panel(PANEL_NAME_ON_DEFAULT, LAYER_UI, PANLE_ON_DEFAULT_DEPTH);
    panel(Constants::PANEL_NAME_SYSTEM, LAYER_SYSTEM, PNALE_SYSTEM_DEPTH);

    // These three use their panels without a null test, so they must come after the panels are
    // made.
    InitLobby();
    InitOnDefault();
    InitSystem();
    if (DEVELOPMENT) InitDevelopment();
    m_playGameIndex = 0;
    m_playMiniGameDataList.clear();
    co_await NextFrame();
}

// The lobby is a cover with alpha 0, the background and the matching viewer. Results of SetDepth
// and SetSortingOrder are handed on to the next piece, so anything inserted between them has to
// pass its own result on too.
void MatchingBaseController::InitLobby() {
    UIPanel* panel = GetUIPanel();
    GameObject* parent = &panel->gameObject();
    m_spDefaultFade = CreateCover(*parent, Color{0.0f, 0.0f, 0.0f, 0.0f});
    Order depth = m_spDefaultFade->SetDepth(1);

    m_lobbyBg = MatchingLobbyBaseBg::CreateObject(parent, m_gameMode);
    m_lobbyBg->Init();
    Util::SetLayer(&m_lobbyBg->gameObject(), LAYER_UI);
    m_lobbyBg->SetDepth(depth);
    Order order = m_lobbyBg->SetSortingOrder(panel->SortingOrder() + 1);
    m_lobbyBg->Show();

    m_viewerMatching = MatchingViewer::CreateObject(parent, true);
    m_viewerMatching->Init(m_gameMode);
    // The viewer judges whether a start is allowed and passes its verdict to OnStart, which acts
    // on it without checking again.
    m_viewerMatching->m_onStart = Bind(this, &MatchingBaseController::OnStart);
    m_viewerMatching->m_onLeave = Bind(this, &MatchingBaseController::OnLeave);
    m_viewerMatching->SetDepth(PNALE_DEFAULT_DEPTH);
    m_viewerMatching->SetSortingOrder(order);
    Util::SetLayer(&m_viewerMatching->gameObject(), LAYER_UI);
}

// The title with the lives, and what is shown between two games.
void MatchingBaseController::InitOnDefault() {
    UIPanel* panel = GetUIPanel(PANEL_NAME_ON_DEFAULT);
    // Carried on through title and life display to the mini-game info; when no title row matches,
    // it stays 0.
    Order depth = 0;
    for (const TitleRow& row : TITLES) {
        if (row.mode != m_gameMode) continue;
        m_spTitle = CommonSprite::Create(panel->gameObject(), row.atlas, row.sprite);
        m_spTitle->gameObject().SetName("Title");
        depth = m_spTitle->SetDepth(depth);
        PlaceTitle();
        // As a child of the title, the life display moves and disappears with it and needs no
        // placing of its own.
        m_viewerLife = Util::CreateObject<MatchingLobbyLifeViewer>(&m_spTitle->gameObject(), "Life");
        m_viewerLife->Init();
        m_viewerLife->transform().SetLocalPosition({332.0f, -53.0f});
        m_viewerLife->transform().SetLocalScale({0.85f, 0.85f, 1.0f});  // up to the screen's edge
        depth = m_viewerLife->SetDepth(depth);
        m_viewerLife->UpdateViewTime();
        m_spTitle->gameObject().SetActive(false);
    }

    m_viewerMiniGameInfo = Util::CreateObject<UIStartPlayMiniGameInfoViewer2>(
        &panel->gameObject(), "UIStartPlayMiniGameInfoViewer", false);
    m_viewerMiniGameInfo->Init(false, 0);
    m_viewerMiniGameInfo->SetDepth(depth);
    m_viewerMiniGameInfo->SetPanelDepth(panel->Depth() + 1);
    m_viewerMiniGameInfo->SetSortingOrder(panel->SortingOrder() + 1);
    Util::SetLayer(&m_viewerMiniGameInfo->gameObject(), LAYER_UI);
}

// At the upper edge, also of a window that has changed its shape.
void MatchingBaseController::PlaceTitle() {
    const int32_t height = ViewHeightSafeArea(0.0f);
    // exchange stores the new height and hands back the old one, so OnFrame can call this each
    // frame at little cost. Without the early return the tween would be restarted each time and
    // get nowhere.
    if (std::exchange(m_titleHeight, height) == height) return;
    // A tween still running from the old place would fight the new position, so it goes first and
    // a new one starts after the move.
    Util::ClearMyTween(&m_spTitle->gameObject());
    // Measured down from the upper edge, with the origin in the middle: a height of 1136 gives 568
    // - 217 = 351.
    m_spTitle->transform().SetLocalPosition({-35.0f, static_cast<float>(height / 2 - 217)});
    UtilZuzubell::SetMoveTweenTitle(&m_spTitle->gameObject(), {2.5f, 10.0f});
}

void MatchingBaseController::InitSystem() {
    UIPanel* panel = GetUIPanel(Constants::PANEL_NAME_SYSTEM);
    GameObject* parent = &panel->gameObject();
    m_dialogs = SceneDialogs::Create(*panel);
    // A password or a name shows its brackets.
    m_dialogs->m_message->GetLabel(BaseCommonDialog::DEFAULT_MSG_LABEL_KEY)->textLabel->SetMarkUp(false);
    // From here the depth is passed from block to block, so moving a block also changes its place
    // in the stack.
    Order depth = m_dialogs->SetDepth();

    m_viewerWaitSyncScreen = Util::CreateObject<WaitSyncScreenViewer>(parent, "WaitSyncScreenViewer", false);
    m_viewerWaitSyncScreen->Init();
    Util::SetLayer(&m_viewerWaitSyncScreen->gameObject(), LAYER_SYSTEM);
    depth = m_viewerWaitSyncScreen->SetDepth(depth);
    // The inner call runs first: the dialogs take the sorting order that the wait screen hands
    // back, and so come after it.
    m_dialogs->SetSortingOrder(m_viewerWaitSyncScreen->SetSortingOrder(panel->SortingOrder() + 1));

    m_labelReconnectMsg = CommonLabel::CreateObject(parent);
    m_labelReconnectMsg->gameObject().SetName("ReconnectMsg");
    m_labelReconnectMsg->SetLook(LABEL_PARAM_RECONNECT_MSG);
    depth = m_labelReconnectMsg->SetDepth(depth);

    m_targetUserDialog = Util::CreateObject<MatchingResultTargetUserDialog>(parent, "Dialog User", false);
    m_targetUserDialog->Init();
    m_targetUserDialog->SetLayer(LAYER_SYSTEM);
    depth = m_targetUserDialog->SetDepth(depth);
    m_targetUserDialog->SetSortingOrder(panel->SortingOrder() + 1);

    m_dialogAdMovie = Util::CreateObject<AdMovieDialog>(parent, "AdMovieDialog", false);
    m_dialogAdMovie->Init();
    m_dialogAdMovie->SetLayer(LAYER_SYSTEM);
    depth = m_dialogAdMovie->SetDepth(depth);

    // These two lead out of the match, whatever is being said.
    parent = &m_dialogs->m_panelMessage->gameObject();
    m_dialogRealtimeError = Util::CreateObject<UIRealtimeErrorDialog>(parent, "Dialog RealtimeError", false);
    m_dialogRealtimeError->Init();
    m_dialogRealtimeError->SetLayer(LAYER_SYSTEM);
    depth = m_dialogRealtimeError->SetDepth(depth);

    // Not created here, so this dialog must exist before InitSystem runs. It is moved under the
    // message panel with its local transform kept, and takes the last depth of the chain.
    m_dialogConnectError->gameObject().SetParent(parent, Keep::LOCAL);
    m_dialogConnectError->SetLayer(LAYER_SYSTEM);
    m_dialogConnectError->SetDepth(depth);
    SetErrorDialog(ConnectErrorDialog::ActionType::QUIT);
    // Ties a disconnect to the connect error, so that the realtime connection does not outlast a
    // match that cannot go on.
    m_dialogConnectError->onShowEnd = Bind([] { RPCManager::instance().pcm->Disconnect(); });
}

Routine MatchingBaseController::EndInit() { co_await ScreenWipeEffect::instance()->Hide(); }

// Clears what a finished game may have left on the screen: the rematch flag, mini-game info,
// title, loading text and system fade.
void MatchingBaseController::Refresh() {
    m_viewerMatching->m_reMatching = false;
    m_viewerMatching->SetState(MatchingViewer::State::IN_ROOM, 0.5f);
    m_viewerMiniGameInfo->Hide();
    if (m_spTitle) m_spTitle->gameObject().SetActive(false);
    SetLoading("");
    FadeSystem(0.0f, 0.0f);
}

// The loading display is also told whether the mini-game info is active at this moment, so show or
// hide that viewer before calling. An empty text takes the message away.
void MatchingBaseController::SetLoading(std::string_view text) {
    m_dialogs->m_loading2->SetLoading(text, m_viewerMiniGameInfo->gameObject().IsActive());
}

void MatchingBaseController::SetReconnectMsg(std::string_view text) {
    m_labelReconnectMsg->SetParam(LabelParam::TEXT, std::string(text));
}

void MatchingBaseController::HideWaitTexts() {
    SetLoading("");
    SetReconnectMsg("");
}

void MatchingBaseController::FadeSystem(float alpha, float time) { m_dialogs->Dim(alpha, time); }

void MatchingBaseController::PlayMenuMusic(float fadeTime) {
    SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, fadeTime);
}

// ---------------------------------------------------------------------------------------------------------
// States

void MatchingBaseController::StartMatchState() {
    // Without a state nothing starts. The routines below are started and not waited for, so this
    // returns while they are still running.
    if (!m_matchState) return;
    switch (*m_matchState) {
        case MatchState::SET_GAME: StartRoutine(StartGameScene()); break;
        case MatchState::END_MINI_GAME: StartRoutine(StartFinishMiniGame()); break;
        case MatchState::END_GAME: StartRoutine(StartEndGame()); break;
        case MatchState::VIEW_RESULT: StartRoutine(StartViewResult()); break;
        case MatchState::TO_MENU: StartRoutine(StartToMenu()); break;
        case MatchState::TO_REMATCH: StartRoutine(StartToRematch()); break;
        case MatchState::RECONNECT: StartRoutine(StartReconnect()); break;
        case MatchState::WAIT_RE_MINIGAME:
            // Waiting to get back into a game is limited by the server's maximum time, so a phone
            // cannot hang in this state for good.
            StartTimeOutAppQuit(ServerData::instance().realtimeReconnectWaitTimeMax);
            break;
        case MatchState::WAIT_MATCHING:
        case MatchState::START_GAME: break;
    }
}

// An empty m_matchState equals neither state, so the answer then rests on IsEndMiniGame.
// OnPlayerEnteredRoom uses this to tell an arrival during a game from one in the lobby.
bool MatchingBaseController::IsPlaingGame() const {
    return m_matchState == MatchState::SET_GAME || m_matchState == MatchState::START_GAME || IsEndMiniGame();
}

// ---------------------------------------------------------------------------------------------------------
// The lobby's buttons

void MatchingBaseController::OnStart(MatchingViewer::StartGameResType result, bool debugFlg) {
    using Result = MatchingViewer::StartGameResType;
    // The buttons go dead before anything is decided. After a success they stay so, as the start
    // is under way; after a refusal the message's callback wakes them again.
    m_viewerMatching->SetHitEnable(false);
    if (result == Result::SUCCESS) {
        // The count-down and a button may ask in the same moment.
        if (!std::exchange(m_flgSendStart, true)) StartRoutine(StartSendGameStart(debugFlg));
        return;
    }
    // Each result other than SUCCESS and NONE_MASTER is told as too few challengers.
    Tell(result == Result::NONE_MASTER ? "マスター以外は\n開始できません"
                                       : "挑戦者が不足しているため\n開始出来ません",
         MSG_SIZE, Bind(this, [this] { m_viewerMatching->SetHitEnable(true); }), false);
}

void MatchingBaseController::OnLeave() {
    m_viewerMatching->SetHitEnable(false);
    // Set before the state changes, so that whatever runs on the change already finds it.
    m_flgBackScene = true;
    ChangeState(MatchState::TO_MENU);
}

// ---------------------------------------------------------------------------------------------------------
// The game server

// One call at a time: a second one would take the first one's answer.
Routine MatchingBaseController::Connect(ConnectType type, ConnectForm fields, bool manualRetry,
                                        int32_t retryCnt, float timeOut) {
    // Waits for the request in progress, then starts its own and waits for that. m_flgConnectError
    // belongs to the latest request: read it right after the co_await and before connecting again.
    co_await Until([this] { return !m_call.IsRunning(); });
    m_call = StartRoutine(Call(type, std::move(fields), manualRetry, retryCnt, timeOut));
    co_await m_call;
}

Routine MatchingBaseController::Call(ConnectType type, ConnectForm fields, bool manualRetry, int32_t retryCnt,
                                     float timeOut) {
    // One whose routine was stopped is still on its way.
    const Ref<ConnectWebRequestObject> connector = m_dialogs->m_connector;
    // NONE means that there is no request to wait for; otherwise the last one has to be done
    // before the connector is used again.
    co_await Until([=] { return connector->connectType == ConnectType::NONE || connector->isDone; });
    co_await connector->Send(type, std::move(fields), manualRetry, retryCnt, timeOut);
    // Written after a success too, so the error of an earlier request does not linger.
    m_flgConnectError = connector->errorFlg;
    if (m_flgConnectError)
        LogInfo("ConnectType:" + std::string(EnumName(type)) +
                " ResposeCode:" + std::string(EnumName(m_dialogs->Code())));
}

// ---------------------------------------------------------------------------------------------------------
// The room

Action<MatchingBaseController::Result> MatchingBaseController::TakeResult() {
    // Should a request end without its callback being called, the caller reads ERROR_COMMON and
    // not the result of the request before. Take a new callback for each request.
    m_result = Result::ERROR_COMMON;
    return Bind(this, [this](Result result) { m_result = result; });
}

// Answers 0 while there is no viewer, so a 0 alone does not prove that a seat was found.
int32_t MatchingBaseController::GetPlayerIndexFromUserId(int32_t userId) const {
    return m_viewerMatching ? m_viewerMatching->GetIndexFromUserId(userId) : 0;
}
// Needs the viewer, unlike the method above. When the viewer has no map the caller gets an empty
// one and need not test for it.
MatchingViewer::SeatMap MatchingBaseController::Seats() const {
    return m_viewerMatching->GetIndexMapFromUserId().value_or(MatchingViewer::SeatMap());
}
std::shared_ptr<const Texture> MatchingBaseController::GetDunnyAvatar(int32_t userId) const {
    return MatchingDummyPlayerDataManager::GetDunnyAvatar(userId);
}

bool MatchingBaseController::IsInRoom() const {
    return Realtime::instance().Lobby() && Realtime::instance().IsInRoom();
}

// Asks for the icons of those already in the room and takes over the room's number. Players who
// come later are added by OnPlayerEnteredRoom.
void MatchingBaseController::InitJoinRoom() {
    const RealtimeRoom* room = Realtime::instance().Room();
    for (const RealtimePlayerPtr& player : Realtime::instance().Players())
        if (!player->isLocal)
            IconDataManager::instance().AddConeectTargetUserId(Pcm::GetPlayerUserId(player));
    // A missing room gets the same -1 as a missing number. Both end in the error dialog and leave
    // pgm->roomId as it was.
    int32_t roomId = room ? Pcm::GetRoomCustomProperetiesRoomId(room->properties) : -1;
    if (roomId == -1) {
        StartRoutine(
            ShowConnectErrorDialog(ForDevelopers(ERROR_DIALOG_MESSAGE_COMMON, "RoomIdの取得に失敗")));
        return;
    }
    RPCManager::instance().pgm->roomId = roomId;
}

std::vector<int32_t> MatchingBaseController::AwayPlayers() const {
    std::vector<int32_t> away;
    std::ranges::copy_if(m_playUserIds, std::back_inserter(away),
                         [](int32_t userId) { return UserInfoList::instance().IsAway(userId); });
    return away;
}

// A player without an entry and one whose entry is still empty both count as not reported. The
// comparison is exact: someone who has reported another state does not count, even if it is a
// later one.
bool MatchingBaseController::HasReported(int32_t userId, MatchState state) const {
    const std::optional<MatchState>* reported = m_playerMatchingStateData.Find(userId);
    return reported && *reported == state;
}

// Players who are away count as ready, or one who left would hold up the others. If two of three
// have reported END_MINI_GAME and the third is away, the answer is true. An empty m_playUserIds
// also gives true.
bool MatchingBaseController::IsEverybody(MatchState state) const {
    return std::ranges::all_of(m_playUserIds, [&](int32_t userId) {
        return HasReported(userId, state) || UserInfoList::instance().IsAway(userId);
    });
}

// Finds those who are still marked as away but have reported that they wait to rejoin; a new
// master sends them their data before the next mini-game.
bool MatchingBaseController::CheckExistWaitReMiniGame() const {
    return std::ranges::any_of(
        AwayPlayers(), [&](int32_t userId) { return HasReported(userId, MatchState::WAIT_RE_MINIGAME); });
}

void MatchingBaseController::OnPlayerEnteredRoom(const RealtimePlayerPtr& player) {
    int32_t userId = Pcm::GetPlayerUserId(player);
    IconDataManager::instance().AddConeectTargetUserId(userId);
    // An arrival during a game cannot simply join in, so he is marked as waiting. In the lobby no
    // mark is needed.
    if (IsPlaingGame())
        UserInfoList::instance().SetDissconectUserInfoData(userId,
                                                           UserInfoData::DisconnectState::RE_MATCH_WAIT);
}

void MatchingBaseController::OnPlayerLeftRoom(const RealtimePlayerPtr& player) {
    int32_t userId = Pcm::GetPlayerUserId(player);
    // Has to come before EndWaitWithoutPlayers: AwayPlayers and IsEverybody go by this mark, and
    // without it he would still be waited for.
    UserInfoList::instance().SetDissconectUserInfoData(userId, UserInfoData::DisconnectState::THIS_TIME);
    m_waitSince = Time::Real();  // the next one for whom everybody waits has his own time
    EndWaitWithoutPlayers();
}

// The old master may have left something undone. Doing it twice does no harm.
void MatchingBaseController::OnMasterClientSwitched(const RealtimePlayerPtr&) {
    if (m_viewerMatching) m_viewerMatching->OnUpdateMasterClient();
    // The viewer is updated on each phone, but what follows is for the new master alone, or
    // several phones would send the same messages.
    if (!Realtime::instance().IsMaster()) return;
    if (IsEndMiniGame() && m_flgWaitFinishMiniGame) {
        // Data for rejoining goes out before the next mini-game is announced, so that those who
        // wait have it by then.
        if (CheckExistWaitReMiniGame()) SendReconnectData2NextMiniGame();
        SendNextMiniGame();
    }
    // No result message yet means that the old master may have gone before the server was asked,
    // so the new one asks.
    if (IsEndGame() && !HasViewResultMessage()) StartRoutine(ConnectGameResult());
}

}  // namespace game
