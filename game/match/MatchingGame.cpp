// One mini-game of a match: its scene is added, gets its players, and is put away when everybody has
// finished.
#include <algorithm>

#include "engine/AssetStore.h"
#include "engine/base/Text.h"
#include "engine/kernel/Time.h"
#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/lobby/MatchingLobbyBaseBg.h"
#include "game/minigame/framework/viewers/UIStartPlayMiniGameInfoViewer2.h"
#include "game/net/IconDataManager.h"
#include "game/net/RPCManager.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/record/UserInfoData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonDialog2.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/DialogParts.h"

namespace game {
namespace {

constexpr float LOADING_TIME = 1.0f;  // at least, after the announcement
constexpr Order RESULT_ORDER = 1201;

bool IsMaster() { return Realtime::instance().IsMaster(); }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Its assets

void MatchingBaseController::InitGameHost() {
    // A failed download offers nothing but ending the app, so the dialog is set up for that first.
    m_host.m_onDownloadFailed = Bind(this, [this] {
        SetErrorDialog(ConnectErrorDialog::ActionType::ONLY_QUIT, true);
        StartRoutine(ShowConnectErrorDialog("読み込みに失敗しました。\nアプリを再起動してください。"));
    });
    m_host.m_onLoadFailed = Bind(this, [this] {
        SetLoading("");
        // The dialog keeps the text and the buttons it was last given, because neither is set
        // here.
        StartRoutine(ShowConnectErrorDialog());
    });
    m_host.m_onCacheCleared = Bind(this, [this] {
        StartRoutine(m_dialogs->TellAndQuit("キャッシュをクリアしました。\nアプリを再起動してください。"));
    });
}

// ---------------------------------------------------------------------------------------------------------
// Its start

Routine MatchingBaseController::StartGameScene() {
    if (m_dialogs->m_message->showFlg) m_dialogs->m_message->Hide();
    co_await ScreenWipeEffect::instance()->Show(false);
    // The packs load while the announcement is on the screen and are awaited only after it, so the
    // player waits for whichever takes longer and not for the sum.
    RoutineHandle packs = StartRoutine(m_host.LoadPacks(CurrentGame()->m_id));
    co_await AnnounceGame();

    SetLoading("Loading...");
    // The clock starts after the announcement and covers both the packs and the opening of the
    // scene. If those take 0.4 seconds, the wait further down lasts another 0.6; if they take
    // longer than LOADING_TIME, it ends at once.
    const double loadingSince = Time::Game();
    co_await packs;
    if (m_host.hasFailed) {
        HideWaitTexts();                 // the player has been told
        co_return DisconnectSilently();  // the others play on without this phone
    }
    co_await SetGameInfo();
    co_await Until([=] { return Time::Game() - loadingSince >= LOADING_TIME; });
    // Open() has left no game behind, so there is nothing to start and the match can't go on here.
    if (!m_host.game) co_return FailSync();
    // Has to come before StartTogether(), which waits until everybody is in START_GAME, this phone
    // included.
    ChangeState(MatchState::START_GAME);
    SetGameCallbacks();
    co_await StartTogether();
}

// Who plays first; the game is loaded meanwhile.
Routine MatchingBaseController::AnnounceGame() {
    SetGameInfoViewer();
    ScreenWipeEffect* wipe = ScreenWipeEffect::instance();
    // The wipe opens on its own while the announcement comes up behind it.
    wipe->StartRoutine(wipe->Hide());
    // A wished game skips the announcement and its pause. The viewer has been filled in all the
    // same.
    if (IsGameWished()) co_return;
    co_await m_viewerMiniGameInfo->Show();
    co_await Seconds(1.0f);
}

// When everybody has the game, and then its shared values. Neither wait is endless.
Routine MatchingBaseController::StartTogether() {
    // Measured in real time from m_waitSince, which is set again between the two waits. A slow
    // first wait therefore takes nothing from the time of the second.
    auto isTooLate = [this] { return Time::Real() - m_waitSince > START_GAME_SCENE_TIME_OUT; };
    m_waitSince = Time::Real();
    while (!IsEverybody(MatchState::START_GAME)) {
        if (isTooLate()) co_return FailSync();
        co_await Seconds(0.1f);
    }
    m_waitSince = Time::Real();
    bool hasSent = false;
    // The list is filled when Take() hands the SEND_INIT_SHARE_DATA message to the game. The wait
    // also ends when the game itself has gone.
    while (m_host.game && !m_host.game->m_initShareDataList) {
        if (isTooLate()) co_return FailSync();
        // Asked in each frame, because a phone can become the master during the wait and must send
        // then. hasSent keeps it to one message per phone.
        if (IsMaster() && !std::exchange(hasSent, true)) SendShareData();
        co_await NextFrame();
    }
    co_await UncoverGame();
}

Routine MatchingBaseController::UncoverGame() {
    SoundManager::instance().StopBgm(0.2f);
    co_await Seconds(0.3f);
    // OnStartGame() is called again in each frame until it returns true, so a game has to put up
    // with repeated calls. A game that has gone ends the wait.
    co_await Until([this] { return !m_host.game || m_host.game->OnStartGame(); });
    SetLoading("");
    // The announcement and the lobby background are hidden only when the fade has fully covered
    // the screen and the extra delay is over; then the fade opens on the game.
    FadeSystem(1.0f, Constants::MATCHING_2_MINIGAME_FADE_TIME);
    co_await Seconds(Constants::MATCHING_2_MINIGAME_FADE_TIME + Constants::MATCHING_2_MINIGAME_FADE_DELAY);
    m_viewerMiniGameInfo->Hide();
    m_lobbyBg->Hide();
    FadeSystem(0.0f, Constants::MATCHING_2_MINIGAME_FADE_TIME);
}

const MatchingBaseController::GameRow& MatchingBaseController::CurrentGame() const {
    // at() throws when the index is outside the list. After the last game the index equals the
    // size of the list, so this must not be called then.
    return m_playMiniGameDataList.at(static_cast<size_t>(m_playGameIndex));
}
bool MatchingBaseController::IsLastGame() const {
    // Of three games, index 2 is the last, since 2 + 1 >= 3. An empty list also counts as being at
    // its last game.
    return m_playGameIndex + 1 >= static_cast<int32_t>(m_playMiniGameDataList.size());
}

// Announces the game and who plays first.
void MatchingBaseController::SetGameInfoViewer() {
    // Without players the id is -1, which no user entry is expected to match, so the default name
    // and the loading icon are shown.
    const int32_t first = m_playUserIds.empty() ? -1 : m_playUserIds.front();
    std::string name = Constants::DEFAULT_USER_NAME(first, true);
    std::shared_ptr<const Texture> avatar;
    if (auto info = UserInfoList::instance().GetUserInfoData(first)) {
        name = info->m_userName;
        avatar = info->m_texAvatar;
    }
    // Covers both a player who isn't in the list and one whose face hasn't come yet.
    if (!avatar) avatar = IconDataManager::instance().LoadingIcon();
    m_viewerMiniGameInfo->SetInfo(first, m_viewerMatching->GetIndexFromUserId(first), m_gameMode, avatar,
                                  name, m_playGameIndex, static_cast<int32_t>(m_playMiniGameDataList.size()),
                                  CurrentGame()->m_id, IsLastGame());
}

Routine MatchingBaseController::SetGameInfo() {
    // TakeRemoveScene() must not close the new game before its results have been ranked, so the
    // permission given at the end of the last game is taken back first.
    m_canRemoveController = false;
    co_await m_host.Open(CurrentGame()->m_sceneName, CurrentGame()->m_id);
    if (!m_host.game) co_return;
    // Faces that came during loading are put in before the game gets its players.
    UpdateIcons();
    // The last game is played at double rate.
    m_host.game->m_crazyScoreRate = IsLastGame() ? 2.0f : 1.0f;
    m_host.game->OnSetUser(m_playUserIds);
    if (DEVELOPMENT) m_host.game->m_debResultControllType = DevelopmentGrade(CurrentGame()->m_id);
}

void MatchingBaseController::SetGameCallbacks() {
    if (!m_host.game) return;
    BaseGameSceneController& game = *m_host.game;
    game.m_onSendReconnectiongData = Bind(this, &MatchingBaseController::OnSendReconnecting);
    game.m_onFinishGame = Bind(this, [this] { ChangeState(MatchState::END_MINI_GAME); });
    game.m_onShowWaitDialog = Bind(this, &MatchingBaseController::OnShowWaitDialog);
    game.m_onHideWaitDialog = Bind(this, &MatchingBaseController::OnHideWaitDialog);
    game.m_onShowWaitScreen = Bind(this, &MatchingBaseController::OnShowWaitScreen);
    game.m_onHideWaitScreen = Bind(this, &MatchingBaseController::OnHideWaitScreen);
}

void MatchingBaseController::SendShareData() {
    // The values are turned into text and cleared again at once. The master is among the
    // receivers, so his game too gets them from the message, and all phones start from the same
    // text.
    m_host.game->CreateInitShareData();
    std::string text = m_host.game->GetInitShareSendData();
    m_host.game->ClearInitShareData();
    SendMatching(RPCKey::SEND_INIT_SHARE_DATA, text, RealtimeTarget::ALL);
}

// ---------------------------------------------------------------------------------------------------------
// Its end

Routine MatchingBaseController::StartFinishMiniGame() {
    // Read while m_playGameIndex still points at the game that has just ended; it is raised
    // further down.
    const bool isLast = IsLastGame();
    if (isLast) {
        // After the last game a fade covers the change and the result viewer takes over; between
        // games it is the wipe and the lobby background.
        FadeSystem(1.0f, Constants::MATCHING_2_MINIGAME_FADE_TIME);
        co_await Seconds(Constants::MATCHING_2_MINIGAME_FADE_TIME * 2.0f);
        FadeSystem(0.0f, Constants::MATCHING_2_MINIGAME_FADE_TIME);
        CreateResultViewer();
        co_await NextFrame();
    } else {
        co_await ScreenWipeEffect::instance()->Show(false);
        m_lobbyBg->Show();
    }
    // The results are read from the game itself, so they must be ranked before its scene may go.
    // Only then does the flag below let TakeRemoveScene() close it.
    RankResults();
    m_canRemoveController = true;

    // However long the others play: who leaves the room counts as finished.
    bool hasReported = false;  // a new master does it again, since his results count from now on
    // The loop ends when the game has gone: the master closes it himself below, and the other
    // phones close it when REMOVE_GAME_SCENE arrives.
    while (m_host.game) {
        // The flag is set before the request is awaited, so the report goes out once from this
        // phone, however often the loop runs.
        if (IsMaster() && !std::exchange(hasReported, true)) co_await SendResults();
        if (IsMaster() && IsEverybody(MatchState::END_MINI_GAME)) {
            // Index and scene name let the receiver tell this game from an earlier or a later one.
            SendMatching(RPCKey::REMOVE_GAME_SCENE, ToText(m_playGameIndex) + "_" + m_host.sceneName,
                         RealtimeTarget::OTHERS);
            co_await RemoveMiniGameScene();
        }
        co_await NextFrame();
    }
    SoundManager::instance().ClearControllAudioBgm();
    if (isLast) {
        SoundManager::instance().StopBgm();
    } else {
        PlayMenuMusic(0.3f);
    }
    // The game that opened these waits is gone and can't end them any more. Both calls do nothing
    // when no wait is shown.
    OnHideWaitDialog();
    OnHideWaitScreen();

    // Asked before the index moves on and before the absent players are marked below.
    bool isAwaited = CheckExistWaitReMiniGame();
    // From here on the finished game is at index - 1, which SendNextMiniGame() and TakeNextGame()
    // count on.
    ++m_playGameIndex;
    // From now on they count as away from before the next game.
    for (int32_t userId : AwayPlayers())
        if (m_playerMatchingStateData.Contains(userId) && !HasReported(userId, MatchState::WAIT_RE_MINIGAME))
            UserInfoList::instance().SetDissconectUserInfoData(userId,
                                                               UserInfoData::DisconnectState::BEFORE_TIME);
    if (IsMaster()) {
        // Sent ahead of the next game's message, which a returning phone can only use once it has
        // the index and the players of the match.
        if (isAwaited) SendReconnectData2NextMiniGame();
        SendNextMiniGame();
    }
    // Set last: until then TakeNextGame() holds SET_NEXT_GAME back, because the index and the
    // results here aren't ready for it.
    m_flgWaitFinishMiniGame = true;
}

void MatchingBaseController::CreateResultViewer() {
    m_viewerResult = MatchingResultViewer::CreateObject(&GetUIPanel()->gameObject(), false);
    m_viewerResult->Init(m_gameMode, m_playUserIds, Seats());
    m_viewerResult->m_onShowUserInfo = Bind(this, [this](int32_t userId, Action<> onClose) {
        StartRoutine(ShowUserInfoDialog(userId, std::move(onClose)));
    });
    m_viewerResult->m_onShortOfLife = Bind(this, [this](const Action<>& onClose) {
        // The shop opens after the message has been clicked away, and the viewer's onClose is
        // handed to the shop and not to the message.
        Tell("ライフが不足しています。", MSG_SIZE, Bind(this, [this, onClose] { ShowShop(onClose); }));
    });
    m_viewerResult->SetDepth(RESULT_ORDER);
    m_shopOrder = m_viewerResult->SetSortingOrder(RESULT_ORDER);
    m_viewerResult->Show();
}

// Equal scores share a place; the closer play is listed first, and its player begins the next game.
void MatchingBaseController::RankResults() {
    std::vector<UserGameData> results;
    // Without a game the ranking stays empty, but it still takes its place in the list below.
    if (m_host.game)
        for (const auto& [userId, result] : m_host.game->GetUserGameDatas()) results.push_back(*result);
    // A higher score comes first, and among equal scores the smaller scoreDetail. Players equal in
    // both stay in the order in which the game lists them.
    std::ranges::stable_sort(results, [](const UserGameData& a, const UserGameData& b) {
        return a.score != b.score ? a.score > b.score : a.scoreDetail < b.scoreDetail;
    });
    GameResults ranking;
    for (size_t i = 0; i < results.size(); ++i) {
        // Only the score decides about a shared place. Scores of 50, 50 and 30 give the ranks 1, 1
        // and 3: the third takes his position in the list, not the next free number.
        bool isShared = i > 0 && results[i].score == results[i - 1].score;
        results[i].rank = isShared ? results[i - 1].rank : static_cast<int32_t>(i) + 1;
        ranking.Set(results[i].userId, results[i]);
    }
    // Cuts off what is already there for this game or later ones, and fills up with empty results
    // for games this phone has missed. The new ranking thus lands exactly at m_playGameIndex.
    m_playUserGameData.resize(static_cast<size_t>(m_playGameIndex));
    m_playUserGameData.push_back(std::move(ranking));
}

Routine MatchingBaseController::SendResults() {
    std::vector<std::string> entries;
    // The last entry is this game's, since RankResults() has just added it. One player becomes
    // "user_rank_score", for example "7_1_50".
    for (const auto& [userId, result] : m_playUserGameData.back())
        entries.push_back(ToText(userId) + "_" + ToText(result.rank) + "_" + ToText(result.score));
    return Connect(ConnectType::ROOM_DETAIL, {{"roomid", RPCManager::instance().pgm->roomId},
                                              {"gameid", CurrentGame()->m_id},
                                              {"gameno", m_playGameIndex},
                                              {"result", Join(entries, ",")}});
}

Routine MatchingBaseController::RemoveMiniGameScene() {
    // The wait screen is taken down before the game that asked for it is closed.
    OnHideWaitScreen();
    co_await m_host.Close();
}

// ---------------------------------------------------------------------------------------------------------
// The next one

void MatchingBaseController::SendNextMiniGame() {
    // Sorted first, because PlayersText() sends the order of m_playUserIds and that order decides
    // who begins. The index has been raised already, so index - 1 is the game just finished.
    SortPlayerIdsPrevGameWinner();
    const GameResults& last = m_playUserGameData.at(static_cast<size_t>(m_playGameIndex - 1));
    // TakeNextGame() reads these fields by position. The master receives his own message and goes
    // on through it like the others, also after the last game, when the index equals the number of
    // games.
    SendMatching(RPCKey::SET_NEXT_GAME,
                 Join({ToText(m_playGameIndex), PlayersText(), ResultsText(last)}, "_"), RealtimeTarget::ALL);
}

// The winner of the last game begins.
void MatchingBaseController::SortPlayerIdsPrevGameWinner() {
    if (m_playUserIds.size() < 2) return;
    // Before the first game there is no winner, so another order is used.
    if (m_playGameIndex < 1) return SortPlayerIdsMiniGamePlayNum();
    // Relies on Keys() giving the ids in the order in which RankResults() set them, winner first.
    m_playUserIds = m_playUserGameData.at(static_cast<size_t>(m_playGameIndex - 1)).Keys();
}

}  // namespace game
