// What the phones of a match tell each other. Whatever comes in is looked at in each frame until it fits;
// what came too late, or from somebody who has no say in it, is dropped.
#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/lobby/MatchingDummyPlayerDataManager.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/net/IconDataManager.h"
#include "game/net/RPCManager.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/record/ReturnSaveData.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/LoadingObject2.h"

namespace game {
namespace {

using Pcm = RealtimeConnectManager;
using Numbers = std::vector<int32_t>;
using DisconnectState = UserInfoData::DisconnectState;

constexpr int32_t CHANNEL = RealtimeGameManager::RPC_DATA_KEY_MATCHING;
// The texts are nested: "_" separates the fields of a message, GAME_SEP the games in a field,
// RESULT_SEP the players of a game, and commas the values of a player. A new field must not
// contain the separators of the levels above it.
constexpr std::string_view RESULT_SEP = ":", GAME_SEP = ";";
constexpr float DISCONNECT_TIMER = 15.0f;  // from the master's ready message to his start

std::optional<Numbers> ParseNumbers(std::string_view text) {
    Numbers numbers;
    for (const std::string& piece : Split(text, ",")) {
        std::optional<int32_t> number = ParseInt(piece);
        // One bad piece makes the whole list unreadable: "3,x,5" gives nothing, not 3 and 5, so a
        // caller can't work with half a list.
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    return numbers;
}

// A field that is missing can't be read either.
std::optional<int32_t> NumberAt(const std::vector<std::string>& fields, size_t index) {
    return index < fields.size() ? ParseInt(fields[index]) : std::nullopt;
}
std::optional<Numbers> NumbersAt(const std::vector<std::string>& fields, size_t index) {
    return index < fields.size() ? ParseNumbers(fields[index]) : std::nullopt;
}

// Strangers are left out. Nothing when a line can't be read. Each ends with a comma; a record alone may have
// a colon in it ("02:58").
std::optional<GameResults> ParseResults(std::string_view text, const Numbers& players) {
    GameResults results;
    // No text means no results yet, which is valid and differs from a text that can't be read.
    if (text.empty()) return results;
    // ResultsText() joins lines that end with a comma by a colon, so "A," and "B," travel as
    // "A,:B,". Splitting at ",:" gives "A" and "B,", and only the last line keeps its comma.
    // Splitting at ":" alone would cut a record such as "02:58" in two.
    for (const std::string& line : Split(text, "," + std::string(RESULT_SEP))) {
        std::optional<UserGameData> result = UserGameData::SetSendVale(line);
        if (!result) return std::nullopt;
        if (std::ranges::count(players, result->userId) > 0) results.Set(result->userId, *result);
    }
    return results;
}

std::string JoinTexts(const auto& list, std::string_view separator, auto toText) {
    std::vector<std::string> texts;
    for (const auto& one : list) texts.push_back(toText(one));
    return Join(texts, separator);
}

std::shared_ptr<const Texture> FaceOf(int32_t userId) {
    IconDataManager& icons = IconDataManager::instance();
    std::shared_ptr<const Texture> face = icons.GetTexture(userId);
    // UpdateIcons() recognises this icon later and replaces it when the face has come.
    return face ? face : icons.LoadingIcon();
}

std::shared_ptr<UserInfoData> MakePlayer(int32_t userId, std::string name, std::string_view question,
                                         std::string_view record, std::string_view twoName) {
    return std::make_shared<UserInfoData>(userId, std::move(name), FaceOf(userId),
                                          UserSaveData::GetQuestionDataFromPlayerPropertie(question),
                                          UserRecordCommonData::GetGameModeDataFromPlayerPropertie(record),
                                          UserSaveData::GetTwoNameDataFromPlayerPropertie(twoName));
}

// As the player himself tells it; null when he isn't in the room.
std::shared_ptr<UserInfoData> ReadPlayer(int32_t userId) {
    using Key = Pcm::PlayerCustomPropertyKey;
    const RealtimePlayerPtr player = RPCManager::instance().pcm->GetRealtimePlayerFromUserId(userId);
    if (!player) return nullptr;
    std::string question, record, twoName;
    Pcm::GetPlayerCustomProperties(player, Key::PLAYER_QUESTION, question);
    Pcm::GetPlayerCustomProperties(player, Key::PLAYER_GAMEMODE_RECORD, record);
    Pcm::GetPlayerCustomProperties(player, Key::PLAYER_TWO_NAME, twoName);
    return MakePlayer(userId, player->nickname, question, record, twoName);
}

// As he told it when the match began: this phone has been started again since, and he has left.
std::shared_ptr<UserInfoData> RememberPlayer(int32_t userId) {
    using Type = ReturnSaveData::ReturnDataType;
    // A value that was not saved comes back as otherwise, which is empty unless the caller gives a
    // default, as is done for the name.
    const auto told = [userId](Type type, std::string_view otherwise = {}) {
        return ReturnSaveData::instance().GetNames(type).Get(userId, std::string(otherwise));
    };
    return MakePlayer(userId, told(Type::USER_ID_NAME, Constants::DEFAULT_OTHER_USER_NAME),
                      told(Type::USER_ID_QUESTION), told(Type::USER_ID_RECORD), told(Type::USER_ID_TWO_NAME));
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Sending and taking

void MatchingBaseController::SendMatching(RPCKey key, const std::string& val, RealtimeTarget target) {
    RPCManager::instance().pgm->SendRPCData(
        CHANNEL, std::make_shared<RPCData>(static_cast<int32_t>(key), val), target);
}

std::string MatchingBaseController::GamesText() const {
    return JoinTexts(m_playMiniGameDataList, ",", [](const GameRow& game) { return ToText(game->m_id); });
}
std::string MatchingBaseController::PlayersText() const {
    return JoinTexts(m_playUserIds, ",", [](int32_t userId) { return ToText(userId); });
}
std::string MatchingBaseController::ResultsText(const GameResults& results) {
    return JoinTexts(results, RESULT_SEP, [](const auto& result) { return result.second.GetSendVal(); });
}

void MatchingBaseController::UpdateOnline() {
    Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    // A message that gets WAIT stays in the list for the next frame but doesn't block those behind
    // it. Messages can therefore be taken in another order than they came, and each Take method
    // has to check the state and the index itself.
    for (const RPCDataPtr& data : pgm->GetRPCDataList(CHANNEL, false))
        if (Take(*data) == Verdict::DONE) pgm->RemoveRPCData(CHANNEL, data);
}

MatchingBaseController::Verdict MatchingBaseController::Take(const RPCData& data) {
    std::optional<RPCKey> key = EnumFrom<RPCKey>(data.key);
    // A key this phone doesn't know is dropped; it would otherwise stay in the list for good.
    if (!key) return Verdict::DONE;
    const Fields fields = Split(data.val, "_");
    // The keys of this first switch may come from any player, and their methods check the sender
    // themselves. What gets past it must come from the master or from this phone.
    switch (*key) {
        case RPCKey::UPDATE_MATCHING_STATE: return TakeState(data, fields);
        case RPCKey::MINIGAME_JAMMING_START:
        case RPCKey::MINIGAME_JAMMING_DRAG:
        case RPCKey::MINIGAME_JAMMING_RELEASE: TakeJamming(*key, data, fields); return Verdict::DONE;
        default: break;
    }
    if (!data.isFromMaster && !data.isOwn) {
        LogWarning("a player who isn't the room's master has sent " + std::string(EnumName(*key)));
        return Verdict::DONE;
    }
    switch (*key) {
        case RPCKey::GAME_START_READY:
            m_viewerMatching->SetStartFlg();
            m_viewerMatching->SetHitEnable(false);
            SetLoading("Connecting...");
            // The timer runs until GAME_START or ALL_ERROR_GAME_START stops it, so a master who
            // falls silent after his ready message doesn't leave this phone waiting.
            StartDisconnectTimer(DISCONNECT_TIMER);
            return Verdict::DONE;
        case RPCKey::GAME_START: return TakeGameStart(fields);
        case RPCKey::SET_NEXT_GAME: return TakeNextGame(data, fields);
        case RPCKey::SEND_INIT_SHARE_DATA:
            // A game that this phone is only coming back to has its data already.
            if (!m_host.game || m_rematching) return Verdict::WAIT;
            // The game gets the whole text and not the fields, because how it is divided is the
            // game's own affair.
            m_host.game->SetInitShareSendData(data.val);
            return Verdict::DONE;
        case RPCKey::GO_TO_VIEW_RESULT: return TakeViewResult(fields);
        case RPCKey::RECONNECT_DATA: return TakeReconnectData(data, fields);
        case RPCKey::ALL_ERROR_GAME_START:
            // The start has failed for everybody: the timer must not fire as well, and the saved
            // way back into this match is cleared before the error is shown.
            StopDisconnectTimer();
            m_flgError = true;
            ReturnSaveData::instance().Clear(true);
            SetLoading("");
            ShowStartError();
            return Verdict::DONE;
        case RPCKey::ALL_WAIT_RECONNECT_END: return TakeWaitReconnectEnd();
        case RPCKey::REMOVE_GAME_SCENE: return TakeRemoveScene(fields);
        default: return Verdict::DONE;
    }
}

// ---------------------------------------------------------------------------------------------------------
// The start

MatchingBaseController::Verdict MatchingBaseController::TakeGameStart(const Fields& fields) {
    // The start has arrived, even if it can't be used yet, so the timer ends before the state is
    // checked. While the answer is WAIT, this runs again in each frame.
    StopDisconnectTimer();
    if (!IsWaitMatching()) return Verdict::WAIT;
    // A second start message during the animation would otherwise read the lists anew under it.
    if (m_gameStart.IsRunning()) return Verdict::DONE;
    const std::optional<Numbers> games = NumbersAt(fields, 0), players = NumbersAt(fields, 1);
    if (!games || !players) {
        LogWarning("the start of the match can't be read");
        return Verdict::DONE;
    }
    ReadGameDataGameTypes(*games);
    // AwayPlayers() is evaluated before the call, and so before the method clears the list of
    // players.
    ReadGameDataUserIds(*players, AwayPlayers());
    if (std::ranges::count(m_playUserIds, UserSaveData::instance().m_id()) > 0 &&
        !m_playMiniGameDataList.empty()) {
        m_gameStart = StartRoutine(GameStartAnime());
    } else {
        // This phone's player isn't among those chosen, or none of the games is known here, so
        // there is nothing to play.
        LeaveStartedMatch("[dev log]NPC Start");
    }
    return Verdict::DONE;
}

void MatchingBaseController::ReadGameDataGameTypes(const std::vector<int32_t>& gameIds) {
    // Ids that the game table doesn't know are left out. If none is known the list stays empty,
    // and TakeGameStart() then leaves the match.
    m_playMiniGameDataList.clear();
    for (int32_t id : gameIds)
        if (GameRow game = ServerMiniGameMstData::instance().GetDataFromId(id, DEVELOPMENT))
            m_playMiniGameDataList.push_back(std::move(game));
}

void MatchingBaseController::ReadGameDataUserIds(const std::vector<int32_t>& userIds,
                                                 const std::vector<int32_t>& wereAway) {
    using Dummies = MatchingDummyPlayerDataManager;
    m_playUserIds = userIds;
    UserInfoList& list = UserInfoList::instance();
    // Copied before the list is cleared: for a player who has left the room, this is the first
    // place where his name and face are looked up.
    const auto known = list.GetUserInfoData();
    list.ClearUserInfoData();
    for (int32_t userId : userIds) {
        std::shared_ptr<UserInfoData> info;
        if (Dummies::IsDummy(userId)) {
            // Dummies have no entry in the room, so they must be told apart before the room is
            // asked; they would otherwise count as having left.
            info = Dummies::GetDummyUserInfoData(userId);
        } else if ((info = ReadPlayer(userId))) {
            // Being in the room is not enough to play: who was away before stays marked until
            // TakeState() hears that he plays again.
            if (std::ranges::count(wereAway, userId) > 0) info->SetDisconnect(DisconnectState::RE_MATCH_WAIT);
        } else {
            // He isn't in the room any more. What this phone knew of him is used first, and the
            // saved names only if it knew nothing.
            info = known.Get(userId);
            if (!info) info = RememberPlayer(userId);
            // All phones read this list at the same time, while a returning one may have missed his leaving.
            info->SetDisconnect(DisconnectState::BEFORE_TIME);
        }
        list.AddUserInfoData(std::move(info));
    }
}

// ---------------------------------------------------------------------------------------------------------
// From game to game

MatchingBaseController::Verdict MatchingBaseController::TakeNextGame(const RPCData& data,
                                                                     const Fields& fields) {
    // While the last game is being put away, its number is still the old one.
    if (m_host.game || !(IsEndMiniGame() || IsWaitReMiniGame()) ||
        (IsEndMiniGame() && !m_flgWaitFinishMiniGame))
        return Verdict::WAIT;
    // From here on the match is between two games on this phone, so the index in the message can
    // be compared with its own.
    const std::optional<int32_t> index = NumberAt(fields, 0);
    const std::optional<Numbers> players = NumbersAt(fields, 1);
    // The results are only read when the players could be, because they are filtered by that list.
    const auto results = players && fields.size() > 2 ? ParseResults(fields[2], *players) : std::nullopt;
    if (!index || !results) {
        LogWarning("the next game can't be read");
        return Verdict::DONE;
    }
    // The message is ahead of this phone, so it is kept until the index here has caught up.
    if (*index > m_playGameIndex) return Verdict::WAIT;
    // An older index is a message that came too late. The other two conditions protect the write
    // to index - 1 below: it needs at least one finished game and a slot for its results.
    if (*index < m_playGameIndex || *index < 1 || m_playUserGameData.size() < static_cast<size_t>(*index))
        return Verdict::DONE;

    DropShareData(data);
    ReadGameDataUserIds(*players, AwayPlayers());
    // The master's results replace those ranked on this phone, so that all phones add up the same
    // totals.
    m_playUserGameData[static_cast<size_t>(*index - 1)] = *results;
    // The permission is used up; the next SET_NEXT_GAME has to wait until StartFinishMiniGame()
    // has run again.
    m_flgWaitFinishMiniGame = false;
    // A phone that was waiting to come back is now in the match again, so it must not quit for
    // lateness any more.
    if (IsWaitReMiniGame()) {
        StopTimeOutAppQuit();
        ShowMatchScreen();
    }
    // With three games, the indices 1 and 2 lead to another game, and 3 ends the match.
    if (static_cast<size_t>(*index) < m_playMiniGameDataList.size()) {
        ChangeState(MatchState::SET_GAME);
    } else {
        ChangeState(MatchState::END_GAME);
    }
    return Verdict::DONE;
}

// The shared values don't say for which game they are; those that came before this message are of an old one.
void MatchingBaseController::DropShareData(const RPCData& before) {
    Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    for (const RPCDataPtr& data : pgm->GetRPCDataList(CHANNEL, false)) {
        // The list is walked from the front up to the message itself, which is recognised by its
        // address. The argument must therefore be the object in the list and not a copy; otherwise
        // later values would be dropped too.
        if (data.get() == &before) return;
        if (data->key == static_cast<int32_t>(RPCKey::SEND_INIT_SHARE_DATA))
            pgm->RemoveRPCData(CHANNEL, data);
    }
}

MatchingBaseController::Verdict MatchingBaseController::TakeState(const RPCData& data, const Fields& fields) {
    const std::optional<int32_t> userId = NumberAt(fields, 0), state = NumberAt(fields, 1);
    // A player may only tell his own state: with messages from others, the sender must be the user
    // named in the text.
    if (!userId || !state || (!data.isOwn && data.senderUserId != *userId)) {
        LogWarning("a player's state that can't be right was dropped");
        return Verdict::DONE;
    }
    // Who has left since is away, and nobody would end the wait for him.
    if (!data.isOwn && !RPCManager::instance().pcm->GetRealtimePlayerFromUserId(*userId))
        return Verdict::DONE;
    const std::optional<MatchState> now = MatchStateOf(*state);
    m_playerMatchingStateData.Set(*userId, now);
    const bool plays =
        now == MatchState::SET_GAME || now == MatchState::START_GAME || now == MatchState::END_GAME;
    if (plays) {
        // These three states show that he is taking part, so an earlier mark of absence is
        // removed. Other states leave the mark as it is, apart from the one below.
        UserInfoList::instance().SetDissconectUserInfoData(*userId, DisconnectState::NONE);
    } else if (now == MatchState::WAIT_RE_MINIGAME && !data.isOwn) {
        // Marks the others only; this phone's own waiting is not an absence it has to show to
        // itself.
        UserInfoList::instance().SetDissconectUserInfoData(*userId, DisconnectState::RE_MATCH_WAIT);
    }
    return Verdict::DONE;
}

MatchingBaseController::Verdict MatchingBaseController::TakeRemoveScene(const Fields& fields) {
    const std::optional<int32_t> index = NumberAt(fields, 0);
    const std::string scene = fields.size() > 1 ? fields[1] : std::string();
    // An index below the own one belongs to a game that has been put away here already.
    if (!index || *index < m_playGameIndex || scene.empty()) return Verdict::DONE;
    // The message is for a later game, or the scene isn't the one open here yet, so it is looked
    // at again.
    if (*index > m_playGameIndex || scene != m_host.sceneName) return Verdict::WAIT;
    if (IsEndMiniGame()) {
        // StartFinishMiniGame() still has to read the results out of the game; closing it now
        // would lose them.
        if (!m_canRemoveController) return Verdict::WAIT;
        // Once the game has gone, the loop in StartFinishMiniGame() ends by itself and goes on to
        // the next game.
        StartRoutine(RemoveMiniGameScene());
        return Verdict::DONE;
    }
    // Neither playing nor coming back into the game, for instance still loading it: the message
    // waits until one of the states above is reached.
    if (!IsPlaingGame() && !m_rematching) return Verdict::WAIT;
    // The master waits for everybody whom he knows to play, so this phone came back too late for this game.
    StopRoutines();
    // Started after the other routines have been stopped, as it would otherwise be stopped with
    // them.
    StartRoutine(SkipGame());
    return Verdict::DONE;
}

MatchingBaseController::Verdict MatchingBaseController::TakeViewResult(const Fields& fields) {
    const std::optional<int32_t> roomId = NumberAt(fields, 0);
    const int32_t own = RPCManager::instance().pgm->roomId;
    if (!roomId) return Verdict::DONE;
    // Without a room id of its own this phone can't tell yet whether the message is meant for it.
    if (own == RealtimeGameManager::NONE_SET_ROOM_ID) return Verdict::WAIT;
    if (*roomId != own) return Verdict::DONE;
    // The results must not open before this phone is in END_GAME, where the viewer gets its data.
    if (!IsEndGame()) return Verdict::WAIT;
    ChangeState(MatchState::VIEW_RESULT);
    return Verdict::DONE;
}

bool MatchingBaseController::HasViewResultMessage() const {
    Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    // Only looks and leaves the message in the list, where TakeViewResult() takes it later. The
    // text must be exactly this room's id, and the message must come from the master.
    return std::ranges::any_of(pgm->GetRPCDataList(CHANNEL, false), [&](const RPCDataPtr& data) {
        return data->key == static_cast<int32_t>(RPCKey::GO_TO_VIEW_RESULT) && data->isFromMaster &&
               data->val == ToText(pgm->roomId);
    });
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

// games_players_index_results_seats_type_[common_own_]: see SendReconnectDataCoomon().
MatchingBaseController::Verdict MatchingBaseController::TakeReconnectData(const RPCData& data,
                                                                          const Fields& fields) {
    // While the phone is still reconnecting, the message is kept for the moment it starts to wait.
    // In other states it is meant for somebody else.
    if (!IsWaitReMiniGame()) return IsReconeccting() ? Verdict::WAIT : Verdict::DONE;
    // The first answer is being used already; a second one would overwrite the match under the
    // running routine.
    if (m_rematching) return Verdict::DONE;
    if (!ReadReconnectData(fields)) {
        LogWarning("what this phone missed can't be read");
        return Verdict::DONE;
    }
    // Done only after the message could be read, so a broken one doesn't cost the shared values.
    DropShareData(data);
    StopTimeOutAppQuit();
    ShowMatchScreen();
    // Between two games there is nothing to join: the phone stays in its waiting state until
    // TakeNextGame() leads it on.
    if (fields[5] != ToText(static_cast<int32_t>(ReconnectType::PLAYING_MINIGAME))) return Verdict::DONE;
    // Set before the routine starts, because Take() holds back shared values and TakeRemoveScene()
    // allows skipping the game while it is set.
    m_rematching = true;
    // Fields 6 and 7 are there, since ReadReconnectData() refuses this type with fewer than eight
    // fields.
    StartRoutine(SetReconnectGameInfo(fields[6], fields[7]));
    return Verdict::DONE;
}

// Everything is parsed and checked before the first member is written, so a result of false leaves
// the match here as it was.
bool MatchingBaseController::ReadReconnectData(const Fields& fields) {
    if (fields.size() < 6) return false;
    std::optional<Numbers> games = ParseNumbers(fields[0]), players = ParseNumbers(fields[1]);
    std::optional<int32_t> index = ParseInt(fields[2]), typeNumber = ParseInt(fields[5]);
    // An empty field is a valid answer meaning no seats, while a bad number in it spoils the
    // message.
    std::optional<Numbers> seats = fields[4].empty() ? Numbers() : ParseNumbers(fields[4]);
    std::optional<ReconnectType> type = typeNumber ? EnumFrom<ReconnectType>(*typeNumber) : std::nullopt;
    if (!games || !players || !index || !seats || !type) return false;
    bool isPlaying = type == ReconnectType::PLAYING_MINIGAME;
    int32_t gameNum = static_cast<int32_t>(games->size());
    // With three games, the index may be 0 to 2 while one is being played and 0 to 3 between
    // games, where 3 means that the last one is over.
    if (*index < 0 || *index >= gameNum + (isPlaying ? 0 : 1) || (isPlaying && fields.size() < 8))
        return false;
    std::vector<GameResults> results;
    if (!fields[3].empty())
        for (const std::string& game : Split(fields[3], GAME_SEP)) {
            std::optional<GameResults> one = ParseResults(game, *players);
            if (!one) return false;
            results.push_back(std::move(*one));
        }

    m_playGameIndex = *index;
    m_playUserGameData = std::move(results);
    // Leaves one entry for each finished game: surplus ones are cut and missing ones are empty.
    // TakeNextGame() needs the slot at index - 1 to exist.
    m_playUserGameData.resize(static_cast<size_t>(*index));
    MatchingViewer::SeatMap seatMap;
    // The seats are a flat list of pairs: "7,0,9,1" puts 7 at 0 and 9 at 1. A number left over at
    // the end has no partner and is ignored.
    for (size_t i = 0; i + 1 < seats->size(); i += 2) seatMap.Set((*seats)[i], (*seats)[i + 1]);
    // Without seats in the message, the viewer keeps the map it has.
    if (!seatMap.Empty()) m_viewerMatching->SetIndexMapFromUserId(seatMap);
    ReadGameDataGameTypes(*games);
    // Who is away is seen anew: this phone has heard nothing for a while.
    std::vector<int32_t> waiting;
    for (const auto& [userId, state] : m_playerMatchingStateData)
        if (state == MatchState::WAIT_RE_MINIGAME && userId != UserSaveData::instance().m_id())
            waiting.push_back(userId);
    // Passes on those who say that they are waiting, in place of AwayPlayers(), whose marks may be
    // out of date here.
    ReadGameDataUserIds(*players, waiting);
    return true;
}

std::string MatchingBaseController::SendReconnectDataCoomon() const {
    auto seat = [](const auto& one) { return ToText(one.first) + "," + ToText(one.second); };
    // ReadReconnectData() reads these five by position, so the order has to change in both places.
    // The type and, during a game, two more fields must be added behind them before the text can
    // be read.
    return Join({GamesText(), PlayersText(), ToText(m_playGameIndex),
                 JoinTexts(m_playUserGameData, GAME_SEP, &ResultsText), JoinTexts(Seats(), ",", seat)},
                "_");
}

MatchingBaseController::Verdict MatchingBaseController::TakeWaitReconnectEnd() {
    // Kept while this phone is joining a game or isn't waiting yet, so that it ends the return
    // only when it really waits.
    if (!IsWaitReMiniGame() || m_rematching) return Verdict::WAIT;
    EndReturn(ConnectErrorDialog::ActionType::QUIT, "[ALL_WAIT_RECONNECT_END]");
    return Verdict::DONE;
}

// ---------------------------------------------------------------------------------------------------------
// Onlookers who tease

void MatchingBaseController::EntoryJammingListner(JammingListner* listner) {
    // Entering twice has no effect, so one message reaches a listener once. The list doesn't own
    // its listeners: each must be removed before it is destroyed.
    if (std::ranges::count(m_listnerJammings, listner) == 0) m_listnerJammings.push_back(listner);
}
void MatchingBaseController::RemoveJammingListner(JammingListner* listner) {
    std::erase(m_listnerJammings, listner);
}

void MatchingBaseController::SendJammingDragStart(int32_t playerIndex, Vec3 pos) {
    SendJamming(playerIndex, pos, RPCKey::MINIGAME_JAMMING_START);
}
void MatchingBaseController::SendJammingUpdateDrag(int32_t playerIndex, Vec3 pos) {
    SendJamming(playerIndex, pos, RPCKey::MINIGAME_JAMMING_DRAG);
}
void MatchingBaseController::SendJammingDragRelease(int32_t playerIndex, Vec3 pos) {
    SendJamming(playerIndex, pos, RPCKey::MINIGAME_JAMMING_RELEASE);
}
void MatchingBaseController::SendJamming(int32_t playerIndex, Vec3 pos, RPCKey key) {
    // Sent as whole numbers and without z, so index 1 at (12.6, -3.2) becomes "1_13_-3". Only the
    // others get it, as the sender's own screen isn't served by this message.
    SendMatching(key, ToText(playerIndex) + "_" + ToText(RoundToInt(pos.x)) + "_" + ToText(RoundToInt(pos.y)),
                 RealtimeTarget::OTHERS);
}

void MatchingBaseController::TakeJamming(RPCKey key, const RPCData& data, const Fields& fields) {
    const std::optional<int32_t> index = NumberAt(fields, 0), x = NumberAt(fields, 1),
                                 y = NumberAt(fields, 2);
    // A gesture that doesn't fit the moment is dropped and not kept, because Take() answers DONE
    // for it in every case; played later, it would tease at the wrong time.
    if (!IsPlaingGame() || !m_host.game || !index || !x || !y) return;
    // A figure obeys its owner alone.
    const std::vector<int32_t> players = m_host.game->GetUserIds();
    // The index counts in the game's own list of players and comes from another phone, so its
    // range is checked before it is used to look up the owner.
    if (*index < 0 || *index >= std::ssize(players) ||
        players[static_cast<size_t>(*index)] != data.senderUserId)
        return;
    const Vec3 pos{static_cast<float>(*x), static_cast<float>(*y)};
    // Goes through a copy, since a listener may enter or remove listeners while it is being
    // called. The check against the real list keeps a pointer that was removed meanwhile from
    // being used.
    for (JammingListner* listner : std::vector(m_listnerJammings)) {
        if (std::ranges::count(m_listnerJammings, listner) == 0) continue;  // gone since
        if (key == RPCKey::MINIGAME_JAMMING_START) listner->ReceiveJammingStart(*index, pos);
        if (key == RPCKey::MINIGAME_JAMMING_DRAG) listner->ReceiveJammingDrag(*index, pos);
        if (key == RPCKey::MINIGAME_JAMMING_RELEASE) listner->ReceiveJammingRelease(*index, pos);
    }
}

}  // namespace game
