/*
 * Counts finished matches per game mode and per mini-game, and carries those counts between the
 * binary save data, the JSON the server exchanges and a short text for other players.
 * AddRecordData takes in a match, adding to one mode record and to the records of the mini-games
 * played in it. ReadResponse goes the other way and replaces both of the player's maps by a
 * backup, while for another user it stores mini-game records in a separate map. The eight counts
 * both kinds of record share go through COUNTS, whose order fixes the save layout and the JSON
 * keys alike. Each writer here has a reader that must take the same fields in the same order.
 */
#include "game/record/UserRecordCommonData.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"
#include "game/master/ServerData.h"
#include "game/record/UserRecordFriendData.h"
#include "game/record/UserSaveData.h"

namespace game {

namespace {

using GameMode = Constants::GameMode;
using Result = Constants::GameResusltType;
using BaseRecordData = UserRecordCommonData::BaseRecordData;

struct ModeKey {
    GameMode mode;
    std::string_view key;
};
// The modes that get a default record, are sent to the server and are looked for in its reply. A
// mode left out of this table would take part in none of the three.
constexpr ModeKey MODES[] = {
    {GameMode::ONLINE, UserRecordCommonData::JSON_KEY_ONLINE},
    {GameMode::PASSWORD, UserRecordCommonData::JSON_KEY_PASSWORD},
    {GameMode::FRIEND, UserRecordCommonData::JSON_KEY_FRIEND},
    {GameMode::CHIKIN, UserRecordCommonData::JSON_KEY_CHICKEN},
};

// Both kinds of record end with these, in this order.
constexpr int32_t BaseRecordData::*COUNTS[] = {
    &BaseRecordData::m_maxScore,    &BaseRecordData::m_totalScore, &BaseRecordData::m_firstTimeScore,
    &BaseRecordData::m_playNum,     &BaseRecordData::m_coolNum,    &BaseRecordData::m_goodNum,
    &BaseRecordData::m_zuzubellNum, &BaseRecordData::m_timeoutNum,
};

// JSON keys are the enum's numbers as text, so JsonKey::MAX_SCORE of a mode record becomes "8".
// Renumbering the enum would make stored backups unreadable.
std::string Key(UserRecordCommonData::GameModeRecordData::JsonKey key) {
    return ToText(static_cast<int32_t>(key));
}

}  // namespace

// Scores 50 and then 80 on a fresh record give a maximum of 80, a total of 130, a first score of
// 50 and two plays, hence an average of 65. The maximum starts at 0, so a negative score never
// shows in it.
void BaseRecordData::AddScore(int32_t score) {
    m_maxScore = std::max(m_maxScore, score);
    m_totalScore += score;
    // Has to come before the increment: a play count of 0 is the sign that this is the first
    // score.
    if (m_playNum == 0) m_firstTimeScore = score;
    ++m_playNum;
}

// A result of another type is counted nowhere, so the four counts need not add up to the number of
// results.
void BaseRecordData::AddResult(Result resultType) {
    if (resultType == Result::CRAZY) ++m_coolNum;
    if (resultType == Result::NICE) ++m_goodNum;
    if (resultType == Result::CHICKEN) ++m_zuzubellNum;
    if (resultType == Result::TIME_OVER) ++m_timeoutNum;
}

// Eight Int32 in the order of COUNTS. Moving, adding or removing an entry there changes the save
// format of both record kinds.
void BaseRecordData::WriteCounts(ByteWriter& w) const {
    for (auto count : COUNTS) w.Int32(this->*count);
}

void BaseRecordData::ReadCounts(ByteReader& r) {
    for (auto count : COUNTS) this->*count = r.Int32();
}

// The key rises by one with each count: a mode record starts at 8 and ends at 15, a mini-game
// record runs from 2 to 9. The JsonKey enums must therefore list the counts in the same order as
// COUNTS.
void BaseRecordData::WriteCounts(MyJsonObject& json, int32_t firstKey) const {
    for (auto count : COUNTS) json.AddField(ToText(firstKey++), this->*count);
}

// A count missing from the JSON becomes 0 and doesn't keep its former value.
void BaseRecordData::ReadCounts(const MyJsonObject& json, int32_t firstKey) {
    for (auto count : COUNTS) this->*count = json.GetFieldInt(ToText(firstKey++), 0);
}

// Takes in one match: the score is added once, but the results of all its rounds are counted. The
// result counts of a mode can therefore exceed its m_playNum.
void UserRecordCommonData::GameModeRecordData::AddData(
    int32_t totalScore, int32_t totalRank, int32_t playerNum,
    const OrderedMap<int32_t, std::vector<UserGameData>>& dicUserGameData) {
    // First place wins over last, so rank 1 of 1 is first and not last. With four players, rank 4
    // is last, and ranks 2 and 3 are neither and end both streaks.
    bool isFirst = totalRank == 1, isLast = !isFirst && totalRank == playerNum;
    // Once set, these two flags stay set whatever later matches bring; the streaks below start
    // again from 0.
    m_first_1 |= isFirst;
    m_first_w |= isLast;
    m_conWin = isFirst ? m_conWin + 1 : 0;
    m_conLose = isLast ? m_conLose + 1 : 0;
    m_prevRank = totalRank;
    m_prevPlay = ServerData::Now();
    AddScore(totalScore);
    for (const auto& [minigameId, results] : dicUserGameData)
        for (const UserGameData& result : results) AddResult(result.resusltType);
}

// One record is 64 bytes: six Int32, one Int64 and the eight counts, 24 + 8 + 32. OnRead and the
// number given to Count when the list is read depend on this layout.
void UserRecordCommonData::GameModeRecordData::OnWrite(ByteWriter& w) const {
    w.Int32(static_cast<int32_t>(m_gameMode));
    w.Int32(m_first_1);
    w.Int32(m_first_w);
    w.Int32(m_conWin);
    w.Int32(m_conLose);
    w.Int32(m_prevRank);
    w.Int64(m_prevPlay.ticks);
    WriteCounts(w);
}

void UserRecordCommonData::GameModeRecordData::OnRead(ByteReader& r) {
    auto mode = EnumFrom<GameMode>(r.Int32());
    // A number that is no GameMode fails the reader before any field of this record is changed.
    if (!mode) return r.Fail();
    m_gameMode = *mode;
    m_first_1 = r.Int32() != 0;
    m_first_w = r.Int32() != 0;
    m_conWin = r.Int32();
    m_conLose = r.Int32();
    m_prevRank = r.Int32();
    m_prevPlay.ticks = r.Int64();
    ReadCounts(r);
}

MyJsonObject UserRecordCommonData::GameModeRecordData::GetJsonData() const {
    MyJsonObject json;
    json.AddField(Key(JsonKey::GAMEMODE), static_cast<int32_t>(m_gameMode));
    json.AddField(Key(JsonKey::FIRST_1), static_cast<int32_t>(m_first_1));
    json.AddField(Key(JsonKey::FIRST_W), static_cast<int32_t>(m_first_w));
    json.AddField(Key(JsonKey::CON_WIN), m_conWin);
    json.AddField(Key(JsonKey::CON_LOSE), m_conLose);
    json.AddField(Key(JsonKey::PREV_RANK), m_prevRank);
    json.AddField(Key(JsonKey::PREV_PLAY_DATE), m_prevPlay.Format(Constants::SERVER_TIME_FORMAT));
    WriteCounts(json, static_cast<int32_t>(JsonKey::MAX_SCORE));
    return json;
}

void UserRecordCommonData::GameModeRecordData::SetJsonData(const MyJsonObject& data) {
    // A number that is no GameMode leaves the mode given at construction.
    m_gameMode = EnumFrom<GameMode>(data.GetFieldInt(Key(JsonKey::GAMEMODE), 0)).value_or(m_gameMode);
    m_first_1 = data.GetFieldInt(Key(JsonKey::FIRST_1), 0) != 0;
    m_first_w = data.GetFieldInt(Key(JsonKey::FIRST_W), 0) != 0;
    m_conWin = data.GetFieldInt(Key(JsonKey::CON_WIN), 0);
    m_conLose = data.GetFieldInt(Key(JsonKey::CON_LOSE), 0);
    m_prevRank = data.GetFieldInt(Key(JsonKey::PREV_RANK), 0);
    // A date that can't be parsed becomes a default DateTime, and the rest of the record is still
    // read.
    m_prevPlay = DateTime::Parse(data.GetFieldString(Key(JsonKey::PREV_PLAY_DATE))).value_or(DateTime());
    ReadCounts(data, static_cast<int32_t>(JsonKey::MAX_SCORE));
}

// Carries the flags, plays, streaks and last match, but neither scores, result counts nor the
// mode. GetFromPlayerPropertie must read these seven values in exactly this order and width; the
// flags are Bool here, though Int32 in the save data.
std::string UserRecordCommonData::GameModeRecordData::Get2PlayerPropertie() const {
    return Util::Serialize([&](ByteWriter& w) {
        w.Bool(m_first_1);
        w.Bool(m_first_w);
        w.Int32(m_playNum);
        w.Int32(m_conWin);
        w.Int32(m_conLose);
        w.Int32(m_prevRank);
        w.Int64(m_prevPlay.ticks);
    });
}

// What the text doesn't carry keeps its default, so the record shows ONLINE as its mode and 0 for
// scores and result counts, whatever the sender played.
std::shared_ptr<UserRecordCommonData::GameModeRecordData>
UserRecordCommonData::GameModeRecordData::GetFromPlayerPropertie(std::string_view data) {
    auto record = std::make_shared<GameModeRecordData>();
    bool read = Util::Desirialize(data, [&](ByteReader& r) {
        record->m_first_1 = r.Bool();
        record->m_first_w = r.Bool();
        record->m_playNum = r.Int32();
        record->m_conWin = r.Int32();
        record->m_conLose = r.Int32();
        record->m_prevRank = r.Int32();
        record->m_prevPlay.ticks = r.Int64();
    });
    if (read) return record;
    // An empty text is normal, since GetGameModeData2PlayerPropertie gives one for a mode without
    // a record; it leads to a fresh record with no warning.
    if (!data.empty()) LogWarning("a player's record can't be read");
    // A new record, because the one above may have been filled in part before the reading failed.
    return std::make_shared<GameModeRecordData>();
}

void UserRecordCommonData::MiniGameRecordData::AddData(const UserGameData& result) {
    AddScore(result.score);
    AddResult(result.resusltType);
}

// The id and eight counts, nine Int32 or 36 bytes, which is the number OnRead of the whole record
// gives to Count.
void UserRecordCommonData::MiniGameRecordData::OnWrite(ByteWriter& w) const {
    w.Int32(m_minigameId);
    WriteCounts(w);
}

void UserRecordCommonData::MiniGameRecordData::OnRead(ByteReader& r) {
    m_minigameId = r.Int32();
    ReadCounts(r);
}

MyJsonObject UserRecordCommonData::MiniGameRecordData::GetJsonData() const {
    MyJsonObject json;
    // The "1" is the number of JsonKey::MINI_GAME_ID, and SetJsonData reads the same key.
    json.AddField("1", m_minigameId);
    WriteCounts(json, static_cast<int32_t>(JsonKey::MAX_SCORE));
    return json;
}

void UserRecordCommonData::MiniGameRecordData::SetJsonData(const MyJsonObject& data) {
    m_minigameId = data.GetFieldInt("1", 0);
    ReadCounts(data, static_cast<int32_t>(JsonKey::MAX_SCORE));
}

// Gives each mode in MODES an empty record, so that AddRecordData finds one to add to. Mini-game
// records are made later, with their first result.
void UserRecordCommonData::OnSetDefault() {
    m_gameModeRecordData.Clear();
    for (const ModeKey& mode : MODES)
        m_gameModeRecordData.Set(mode.mode, std::make_shared<GameModeRecordData>(mode.mode));
    m_minigameRecordData.Clear();
    m_flgUpdate = true;
}

// Layout: the update flag, the mode records behind their count, the mini-game records behind
// theirs, and a last count. The records of other users aren't written; they live in memory until
// the program ends.
void UserRecordCommonData::OnWrite(ByteWriter& w) {
    w.Bool(m_flgUpdate);
    w.Int32(static_cast<int32_t>(m_gameModeRecordData.Size()));
    for (const auto& [mode, record] : m_gameModeRecordData) record->OnWrite(w);
    w.Int32(static_cast<int32_t>(m_minigameRecordData.Size()));
    for (const auto& [id, record] : m_minigameRecordData) record->OnWrite(w);
    w.Int32(0);  // reserved: further values by key
}

void UserRecordCommonData::OnRead(ByteReader& r, const std::string& readVersion) {
    // Data of a version that can't be read leaves the present records as they are.
    if (!IsReadable(readVersion)) return;
    m_flgUpdate = r.Bool();
    m_gameModeRecordData.Clear();
    for (int32_t left = r.Count(64); left > 0; --left) {
        auto record = std::make_shared<GameModeRecordData>();
        record->OnRead(r);
        // The key comes out of the record itself, so it can be set only after OnRead has filled
        // m_gameMode. The mini-games below work the same way with their id.
        m_gameModeRecordData.Set(record->m_gameMode, record);
    }
    m_minigameRecordData.Clear();
    for (int32_t left = r.Count(36); left > 0; --left) {
        auto record = std::make_shared<MiniGameRecordData>();
        record->OnRead(r);
        m_minigameRecordData.Set(record->m_minigameId, record);
    }
    // OnWrite puts a 0 here, so the loop has work only with data that holds more; those values are
    // read and dropped.
    for (int32_t left = r.Count(4); left > 0; --left) r.Int32();
}

// For the player the result always holds a map, empty before the first mini-game. For another
// user, no value means that ReadResponse has stored nothing under that id.
std::optional<UserRecordCommonData::MiniGameRecords> UserRecordCommonData::GetMiniGameRecord(
    int32_t targetUserId) const {
    if (targetUserId == UserSaveData::instance().m_id()) return m_minigameRecordData;
    const MiniGameRecords* records = m_otherMiniGameRecordData.Find(targetUserId);
    return records ? std::optional(*records) : std::nullopt;
}

// Adds up rounds over all mini-games, not matches: a match with five results raises this by 5, but
// the mode's m_playNum by 1.
int32_t UserRecordCommonData::GetTotalPyayNumMiniGame() const {
    int32_t sum = 0;
    for (const auto& [id, record] : m_minigameRecordData) sum += record->m_playNum;
    return sum;
}

int32_t UserRecordCommonData::GetTotalCoolNumMiniGame() const {
    int32_t sum = 0;
    for (const auto& [id, record] : m_minigameRecordData) sum += record->m_coolNum;
    return sum;
}

void UserRecordCommonData::AddRecordData(
    GameMode gameMode, int32_t totalScore, int32_t totalRank, int32_t playerNum,
    const OrderedMap<int32_t, std::vector<UserGameData>>& dicUserGameData) {
    std::shared_ptr<GameModeRecordData> record = GetGameModeRecordData(gameMode);
    // Without a record for the mode the whole match is dropped, its mini-game results included.
    if (!record) return;
    record->AddData(totalScore, totalRank, playerNum, dicUserGameData);
    for (const auto& [minigameId, results] : dicUserGameData) {
        // Skipped before the lookup below, which would otherwise leave an entry for a mini-game
        // that has no result.
        if (results.empty()) continue;
        // A reference to the place in the map, so that the record made on the next line is stored
        // there too.
        std::shared_ptr<MiniGameRecordData>& minigame = m_minigameRecordData[minigameId];
        if (!minigame) minigame = std::make_shared<MiniGameRecordData>(minigameId);
        for (const UserGameData& result : results) minigame->AddData(result);
    }
    m_flgUpdate = true;
}

std::string UserRecordCommonData::GetGameModeData2PlayerPropertie(GameMode gameMode) const {
    std::shared_ptr<GameModeRecordData> record = GetGameModeRecordData(gameMode);
    return record ? record->Get2PlayerPropertie() : std::string();
}

// The modes stand under their own keys, the mini-games in one object keyed by id, and the friends'
// records beside them. Empty mini-game and friend lists are left out, and ReadResponse copes with
// either missing.
MyJsonObject UserRecordCommonData::GetSendJsonData() const {
    MyJsonObject json;
    for (const ModeKey& mode : MODES)
        if (auto record = GetGameModeRecordData(mode.mode)) json.AddField(mode.key, record->GetJsonData());
    if (!m_minigameRecordData.Empty()) {
        MyJsonObject minigames;
        for (const auto& [id, record] : m_minigameRecordData)
            minigames.AddField(ToText(id), record->GetJsonData());
        json.AddField(JSON_KEY_MINIGAME, std::move(minigames));
    }
    UserRecordFriendData& friends = UserRecordFriendData::instance();
    if (friends.ExistData()) json.AddField(JSON_KEY_FRIEND_PLAYER, friends.GetSendJsonData());
    return json;
}

// The keys serve just to walk the list; each record is stored under the id in its own data.
UserRecordCommonData::MiniGameRecords UserRecordCommonData::ReadResponceMiniGameRecord(
    const MyJsonObject& minigameDataList) {
    MiniGameRecords records;
    for (const std::string& key : minigameDataList.keys) {
        auto record = std::make_shared<MiniGameRecordData>();
        record->SetJsonData(*minigameDataList[key]);
        records.Set(record->m_minigameId, record);
    }
    return records;
}

// For another user just the "mg" part is used, and a reply without it keeps what was stored
// before. For the player the reply replaces everything: a missing mode becomes an empty record,
// and a missing "mg" empties the mini-game map.
void UserRecordCommonData::ReadResponse(int32_t userId, const MyJsonObject& responseData) {
    const MyJsonObject* minigames = responseData[JSON_KEY_MINIGAME];
    MiniGameRecords minigameRecords = minigames ? ReadResponceMiniGameRecord(*minigames) : MiniGameRecords();
    // Depends on UserSaveData already holding the player's id; otherwise the player's own backup
    // would be filed as another user's.
    if (userId != UserSaveData::instance().m_id()) {
        if (minigames) m_otherMiniGameRecordData.Set(userId, std::move(minigameRecords));
        return;
    }

    OrderedMap<GameMode, std::shared_ptr<GameModeRecordData>> modes;
    for (const ModeKey& mode : MODES) {
        auto record = std::make_shared<GameModeRecordData>(mode.mode);
        if (const MyJsonObject* data = responseData[mode.key]) record->SetJsonData(*data);
        // The data may name another mode or none. Setting it again keeps m_gameMode equal to the
        // map key, which OnRead relies on when it rebuilds the map from saved records.
        record->m_gameMode = mode.mode;
        modes.Set(mode.mode, record);
    }
    // Done while the new maps are still local: if a JsonFormatError comes out of this step, the
    // player's mode and mini-game records are still the old ones.
    if (const MyJsonObject* friends = responseData[JSON_KEY_FRIEND_PLAYER]) {
        UserRecordFriendData::instance().ReadResponse(*friends);
        UserRecordFriendData::instance().Save();
    }
    m_gameModeRecordData = std::move(modes);
    m_minigameRecordData = std::move(minigameRecords);
    Save();
}

void UserRecordCommonData::ReadSaveDataField(int32_t userId, const MyJsonObject& savedata) {
    // The inner JSON still has its quotes escaped, as in {\"ol\":{}}; without the backslashes it
    // is {"ol":{}} and can be parsed.
    MyJsonObject records(Replace(savedata.str, "\\", ""));
    try {
        // Anything but an object takes the same way out as a format error: a warning, and no
        // change to the records.
        if (records.type != MyJsonObject::Type::OBJECT) throw JsonFormatError("no object");
        ReadResponse(userId, records);
    } catch (const JsonFormatError& error) {
        LogWarning(std::string("a user's play records can't be read: ") + error.what());
    }
}

// Stores the record under its own m_gameMode and marks it for the server. Outside development
// builds it does nothing.
void UserRecordCommonData::DebugSetGameModeRecordData(std::shared_ptr<GameModeRecordData> data) {
    if constexpr (!DEVELOPMENT) return;
    if (!data) return;
    m_gameModeRecordData.Set(data->m_gameMode, data);
    m_flgUpdate = true;
    Save();
}

void UserRecordCommonData::DebugSetMiniGameRecordData(MiniGameRecords data) {
    if constexpr (!DEVELOPMENT) return;
    m_minigameRecordData = std::move(data);
    m_flgUpdate = true;
    Save();
}

}  // namespace game
