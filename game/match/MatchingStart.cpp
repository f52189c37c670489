// From the full lobby to the first mini-game: the master's start, and what every phone shows of it.
#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/lobby/MatchingDummyPlayerDataManager.h"
#include "game/match/lobby/MatchingLobbyBaseBg.h"
#include "game/match/lobby/MatchingLobbyLifeViewer.h"
#include "game/net/RPCManager.h"
#include "game/record/ReturnSaveData.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

using Pcm = RealtimeConnectManager;
using Dummies = MatchingDummyPlayerDataManager;

// Takes a match from the start button to its first mini-game. On the master, StartSendGameStart
// closes the room, settles players and games and reports them to the server; the two lists then go
// to the phones as text in GAME_START, or ALL_ERROR_GAME_START tells of the failure.
// GameStartAnime relies on m_playUserIds being filled, stores the data for a return, has a life
// taken and ends in the state SET_GAME. Failures of the server calls are read from
// m_flgConnectError.
constexpr float DUMMY_DELAY = 0.5f, LAST_DUMMY_DELAY = 2.0f;
// UseLife is started and not waited for; this is the time it gets before the screen wipe.
constexpr float USE_LIFE_TIME = 0.6f;

// Works in place with random numbers of this phone. The master's result is sent to the others as
// text, so they need not arrive at the same order themselves.
template <class T>
void Shuffle(std::vector<T>& list) {
    Phone::Current().GameRandom().Shuffle(list);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The master

Routine MatchingBaseController::StartSendGameStart(bool debugFlg) {
    const bool withDummies = m_gameMode == Constants::GameMode::ONLINE && !(DEVELOPMENT && debugFlg);
    SendMatching(RPCKey::GAME_START_READY, "", RealtimeTarget::OTHERS);
    m_viewerMatching->SetStartFlg();
    m_viewerMatching->SetHitEnable(false);

    // Nobody else gets in: the room is full from now on.
    Realtime& client = Realtime::instance();
    if (!client.Room()) co_return;  // the connection's end is being told
    // Read before SetRoomMaxPlayers lowers it, because the dummies fill up to the old size: with 8
    // seats and 5 players the limit becomes 5, and 3 dummies follow.
    const int32_t maxPlayers = client.Room()->maxPlayers;
    if (m_gameMode == Constants::GameMode::ONLINE) client.SetRoomVisible(false);
    client.SetRoomMaxPlayers(static_cast<int32_t>(client.Players().size()));
    Pcm::Table properties;
    Pcm::SetRoomCuustomPropertiesGameStartState(properties, Pcm::GameStartState::START);
    client.SetRoomProperties(properties);
    RPCManager::instance().pcm->ForceUpdate();
    co_await NextFrame();

    m_playUserIds.clear();
    // Read again after the frame's wait, as players may have gone meanwhile. A user id of -1 is
    // left out.
    for (const RealtimePlayerPtr& player : client.Players())
        if (int32_t userId = Pcm::GetPlayerUserId(player); userId != -1) m_playUserIds.push_back(userId);
    if (withDummies) {
        // A random start, then consecutive indexes: with three seats open, a start at 4 gives 4, 5
        // and 6, so no index is used twice in a match.
        int32_t index = Phone::Current().GameRandom().Int(0, Dummies::START_RANGE);
        while (static_cast<int32_t>(m_playUserIds.size()) < maxPlayers)
            m_playUserIds.push_back(Dummies::GetDummyUserId(index++));
    }
    // Done after the dummies are added and before the texts are made, so that the server and the
    // phones receive the final order.
    SortPlayerIdsMiniGamePlayNum();
    ChooseGames();
    const std::string games = GamesText(), players = PlayersText();

    SetLoading("Connecting...");
    co_await ConnectRoomStart(games, players);
    // An empty list of games is treated like a refusal by the server. Both messages go to ALL, so
    // the master gets the same word as the others.
    if (m_flgConnectError || games.empty()) {
        SetLoading("");
        SendMatching(RPCKey::ALL_ERROR_GAME_START, "", RealtimeTarget::ALL);
    } else {
        SendMatching(RPCKey::GAME_START, games + "_" + players, RealtimeTarget::ALL);
    }
}

// Somebody may have started this room before, unheard, and be gone. When none of his players is left either,
// the server takes these for strangers: they need a number of their own.
Routine MatchingBaseController::ConnectRoomStart(std::string games, std::string players) {
    const Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    // Reads pgm->roomId when called, not when defined, so the second attempt sends the number
    // valid by then. The texts are copied into the form and remain for that attempt.
    const auto start = [&] {
        return Connect(ConnectType::ROOM_START,
                       {{"roomid", pgm->roomId}, {"playgame", games}, {"joinuser", players}});
    };
    co_await start();
    // Success and other errors end here; the caller tells them apart by m_flgConnectError.
    if (!m_flgConnectError || m_dialogs->Code() != SceneDialogs::ResponseCode::ERROR_URL_QUERY) co_return;
    co_await Connect(ConnectType::ROOM_CREATE,
                     {{"gametype", Constants::CONNECT_SEND_GAME_TYPE.Get(m_gameMode, 0)}});
    if (m_flgConnectError) co_return;
    // The new number is put into the room's properties, where GameStartAnime on the other phones
    // looks for it.
    Pcm::Table properties;
    Pcm::SetRoomCustomPropertiesRoomId(properties);
    Realtime::instance().SetRoomProperties(properties);
    co_await start();
}

// Those who have played most come first, in two groups that are shuffled: newcomers see how it is done.
void MatchingBaseController::SortPlayerIdsMiniGamePlayNum() {
    if (m_playUserIds.size() < 2) return;
    struct Player {
        int32_t userId, playNum;
    };
    std::vector<Player> players;
    std::vector<int32_t> others;
    for (int32_t userId : m_playUserIds) {
        RealtimePlayerPtr player = RPCManager::instance().pcm->GetRealtimePlayerFromUserId(userId);
        // Dummies have no realtime player, nor does someone who has just left. They go behind the
        // sorted players with a count of -1.
        if (!player) {
            others.push_back(userId);
            continue;
        }
        std::string record;
        Pcm::GetPlayerCustomProperties(player, Pcm::PlayerCustomPropertyKey::PLAYER_GAMEMODE_RECORD, record);
        auto data = UserRecordCommonData::GetGameModeDataFromPlayerPropertie(record);
        // A record that cannot be read counts as 0 games, which makes its owner a newcomer.
        players.push_back({userId, data ? data->m_playNum : 0});
    }
    std::ranges::stable_sort(players, std::greater(), &Player::playNum);
    for (int32_t userId : others) players.push_back({userId, -1});
    const size_t half = players.size() / 2;
    std::vector<int32_t> leading, trailing;
    for (const Player& player : players) {
        // Whoever trails first closes the leading group. Counts of 12, 3, 0, -1 let 12 and 3 lead;
        // with 7, 0, 0, -1 only 7 leads. As -1 is not 0, one dummy leads too in 5, -1, -1, -1.
        bool leads = trailing.empty() && leading.size() < half && player.playNum != 0;
        (leads ? leading : trailing).push_back(player.userId);
    }
    Shuffle(leading);
    Shuffle(trailing);
    m_playUserIds = std::move(leading);
    m_playUserIds.insert(m_playUserIds.end(), trailing.begin(), trailing.end());
}

void MatchingBaseController::ChooseGames() {
    // Games wished for in development go before mode and settings and keep their order.
    if (std::vector<GameRow> wished = DevelopmentGames(); !wished.empty()) {
        m_playMiniGameDataList = std::move(wished);
        return;
    }
    m_playMiniGameDataList.clear();
    if (m_gameMode == Constants::GameMode::ONLINE) return SortGameTypesRandam(m_playGameNum, false);
    // Without a readable setting the match is an ordinary one.
    const RealtimeRoom* room = Realtime::instance().Room();
    auto settings = room ? Pcm::GetRoomCustomPropertiesFriendRoomData(room->properties) : std::nullopt;
    if (settings) {
        // The room's setting replaces m_playGameNum; without settings the earlier number stays.
        m_playGameNum = Constants::GAME_ROUND_LIST[static_cast<size_t>(settings->m_gameRoundListIndex)];
        if (settings->m_gameSelectType == Constants::GameSelectType::SELECT)
            m_playMiniGameDataList = settings->GetMiniGameList();
    }
    // With 3 games picked for a match of 5, those 3 come first in random order and 2 others
    // follow.
    SortGameTypesRandam(m_playGameNum, true);
}

// From the list, or from all open games when it is empty. With `withFill` other games make up for missing
// ones.
void MatchingBaseController::SortGameTypesRandam(int32_t gameNum, bool withFill) {
    const std::vector<GameRow> open =
        ServerMiniGameMstData::instance().GetDataList(false, m_gameMode == Constants::GameMode::ONLINE);
    std::vector<GameRow> chosen = m_playMiniGameDataList.empty() ? open : m_playMiniGameDataList;
    const size_t num = static_cast<size_t>(gameNum);
    // Shuffled before the cut, so chance also decides which games drop out when there are too
    // many.
    Shuffle(chosen);
    if (chosen.size() > num) chosen.resize(num);
    if (withFill && chosen.size() < num) {
        // Open games not yet chosen, compared by id, so that filling up repeats none. When they
        // run out, the list stays shorter than gameNum.
        std::vector<GameRow> rest;
        for (const GameRow& game : open)
            if (std::ranges::none_of(chosen, [&](const GameRow& one) { return one->m_id == game->m_id; }))
                rest.push_back(game);
        Shuffle(rest);
        for (size_t i = 0; i < rest.size() && chosen.size() < num; ++i) chosen.push_back(rest[i]);
    }
    m_playMiniGameDataList = std::move(chosen);
}

// ---------------------------------------------------------------------------------------------------------
// Everybody

Routine MatchingBaseController::GameStartAnime() {
    using Type = ReturnSaveData::ReturnDataType;
    using Key = Pcm::PlayerCustomPropertyKey;
    SetLoading("Connecting...");
    const RealtimeRoom* room = Realtime::instance().Room();
    const int32_t roomId = room ? Pcm::GetRoomCustomProperetiesRoomId(room->properties) : -1;
    if (roomId != -1) RPCManager::instance().pgm->roomId = roomId;  // the master may have needed a new one
    ReturnSaveData::Names names, questions, records, twoNames;
    // A user without a realtime player can still get a name here, but no entry in the other three
    // maps.
    for (int32_t userId : m_playUserIds) {
        if (auto info = UserInfoList::instance().GetUserInfoData(userId)) names.Set(userId, info->m_userName);
        const RealtimePlayerPtr player = RPCManager::instance().pcm->GetRealtimePlayerFromUserId(userId);
        if (!player) continue;
        for (const auto& [key, texts] :
             {std::pair(Key::PLAYER_QUESTION, &questions), std::pair(Key::PLAYER_GAMEMODE_RECORD, &records),
              std::pair(Key::PLAYER_TWO_NAME, &twoNames)}) {
            std::string text;
            Pcm::GetPlayerCustomProperties(player, key, text);
            texts->Set(userId, std::move(text));
        }
    }
    // Stored before the life is taken; if that fails, LeaveStartedMatch clears it again.
    ReturnSaveData::instance().SetReturnData(m_gameMode,
                                             {{Type::LOBBY_NAME, RPCManager::instance().pcm->lobbyName},
                                              {Type::ROOM_NAME, room ? room->name : std::string()},
                                              {Type::ROOM_ID, roomId},
                                              {Type::USER_ID_NAME, names},
                                              {Type::USER_ID_QUESTION, questions},
                                              {Type::USER_ID_RECORD, records},
                                              {Type::USER_ID_TWO_NAME, twoNames}});

    if (m_viewerLife) m_viewerLife->UpdateViewOff();
    // Adds the life that the next call takes. An error here is overwritten by that call, so the
    // check below judges ROOM_USE_LIFE alone.
    if (IsGameWished()) co_await Connect(ConnectType::DEB_LIFE_ADD, {{"num", 1}});
    co_await Connect(ConnectType::ROOM_USE_LIFE, {{"roomid", RPCManager::instance().pgm->roomId}});
    SetLoading("");
    if (m_flgConnectError) co_return LeaveStartedMatch();

    if (!IsGameWished()) co_await ShowVersus();
    ShowMatchScreen();
    ChangeState(MatchState::SET_GAME);
}

// The computer's players take the last seats, and the lobby ends.
Routine MatchingBaseController::ShowVersus() {
    bool hasDummies = false;
    // Loops over a copy, because other code runs during each wait and a change to m_playUserIds
    // would break the iteration.
    for (int32_t userId : std::vector(m_playUserIds)) {
        if (!Dummies::IsDummy(userId)) continue;
        m_viewerMatching->EntoryDummyUser(userId, Dummies::GetDummyUserName(userId),
                                          static_cast<int32_t>(m_playUserIds.size()));
        hasDummies = true;
        co_await Seconds(DUMMY_DELAY);
    }
    // Three dummies take 3 * 0.5 + 2.0 = 3.5 seconds before the versus view; without dummies it
    // follows at once.
    if (hasDummies) co_await Seconds(LAST_DUMMY_DELAY);
    co_await m_viewerMatching->StartViewVs();
    if (m_viewerLife) m_viewerLife->StartRoutine(m_viewerLife->UseLife());
    co_await Seconds(USE_LIFE_TIME);
    co_await ScreenWipeEffect::instance()->Show(false);

    m_viewerMatching->UpdateForce();
}

void MatchingBaseController::LeaveStartedMatch(std::string_view note) {
    DisconnectSilently();  // at once, or they would wait for this phone
    StartRoutine(RemoveMiniGameScene());
    HideWaitTexts();
    // Takes back what GameStartAnime stored, so no data remains for returning to a match that this
    // phone has left.
    ReturnSaveData::instance().Clear(true);
    // Comes last, when the waiting texts are gone and cannot stand beside the error.
    ShowStartError(note);
}

}  // namespace game
