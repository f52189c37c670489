/*
 * Decides which challenges the player has met by holding his progress against each challenge's
 * target. GetNewComplateChallengeIds drops the kept counters, leaves out what the server has
 * recorded (m_getData) or the player was told (m_newData), and hands the rest to
 * CheckNewComplateChallenge, which gets its value from Progress. Counters worked out on the way
 * stay until CalcValueInit, so later questions about progress see the same numbers. Only m_newData
 * goes into the save, and ReadResponse brings it in line with the server's list.
 */
#include "game/record/UserCharangeInfoSaveData.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "game/core/ConstantsType.h"
#include "game/core/MyJsonObject.h"
#include "game/core/ReplyLog.h"
#include "game/master/ServerData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"

namespace game {

namespace {

using Type = ServerCharengeMstData::CharengeType;
using GameMode = ConstantsType::GameMode;
using Result = ConstantsType::GameResusltType;

// Just these four results have a counter here; the others count as 0.
int32_t CountOf(const UserRecordCommonData::BaseRecordData& record, Result result) {
    switch (result) {
        case Result::CRAZY: return record.m_coolNum;
        case Result::NICE: return record.m_goodNum;
        case Result::CHICKEN: return record.m_zuzubellNum;
        case Result::TIME_OVER: return record.m_timeoutNum;
        default: return 0;
    }
}

// Null when the player's id has no records; the callers take that as 0.
std::shared_ptr<UserRecordCommonData::MiniGameRecordData> OwnRecord(int32_t minigameId) {
    auto records = UserRecordCommonData::instance().GetMiniGameRecord(UserSaveData::instance().m_id());
    return records ? records->Get(minigameId) : nullptr;
}

// Computed once, then taken from the cache.
template <class Key, class Compute>
int32_t Once(OrderedMap<Key, int32_t>& cache, Key key, Compute compute) {
    // A counted 0 is kept as well, so a missing record isn't looked up again before CalcValueInit.
    if (const int32_t* known = cache.Find(key)) return *known;
    int32_t value = compute();
    cache.Set(key, value);
    return value;
}

}  // namespace

void UserCharangeInfoSaveData::OnWrite(ByteWriter& w) { WriteValue(w, m_newData); }

// A version that IsReadable refuses leaves m_newData as it was; otherwise the saved list takes its
// place.
void UserCharangeInfoSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    std::vector<int32_t> saved;
    ReadValue(r, saved);
    m_newData.clear();
    for (int32_t id : saved) AddNewData(id);  // each once
}

void UserCharangeInfoSaveData::AddNewData(int32_t charengeId) {
    if (std::find(m_newData.begin(), m_newData.end(), charengeId) == m_newData.end())
        m_newData.push_back(charengeId);
}

void UserCharangeInfoSaveData::AddNewData(const std::vector<int32_t>& charengeIds) {
    m_newData.insert(m_newData.end(), charengeIds.begin(), charengeIds.end());
}

void UserCharangeInfoSaveData::RemoveNewData(int32_t charengeId) {
    auto found = std::find(m_newData.begin(), m_newData.end(), charengeId);
    if (found != m_newData.end()) m_newData.erase(found);
}

UserCharangeInfoSaveData::GetData UserCharangeInfoSaveData::GetData::ReadResponse(
    const MyJsonObject& responseData) {
    // A missing or unreadable date becomes the server's present time, a missing id becomes 0.
    return {responseData.GetFieldInt("challenge_id", 0),
            DateTime::Parse(responseData.GetFieldString("get_date")).value_or(ServerData::Now())};
}

void UserCharangeInfoSaveData::ReadResponse(const MyJsonObject& responseData) {
    // Rows are gathered apart and replace the old list only at the end. An id that the reply
    // leaves out is therefore no longer rewarded, and an exception while reading leaves the list
    // and the flag as they were.
    OrderedMap<int32_t, GetData> received;
    EachRow(&responseData, [&](const MyJsonObject& row) {
        LogReply("UserCharangeInfoSaveData ReadResponse", row);
        GetData data = GetData::ReadResponse(row);
        received.Set(data.m_charengeId, data);
    });
    m_flglResponse = true;
    // Has to come before the clean-up below, which looks the ids up in the new list. If 3 and 8
    // were told and the server lists 3 alone, 8 leaves m_newData and the change is saved.
    m_getData = std::move(received);
    // What the server has not recorded is offered once more.
    if (std::erase_if(m_newData, [&](int32_t id) { return !m_getData.Contains(id); }) > 0) Save();
}

// Without this call the counters keep the values of their first use, even when more games have
// been played since.
void UserCharangeInfoSaveData::CalcValueInit() {
    m_calcGameModePlayNum.Clear();
    m_calcMiniGamePlayNum.Clear();
    m_calcResultNum.Clear();
    m_calcResultNumMinig.Clear();
    m_calcTotalPoint = NONE_CALC_VAL;
    m_calcChallengeClearNum = NONE_CALC_VAL;
}

std::vector<int32_t> UserCharangeInfoSaveData::GetNewComplateChallengeIds(bool excludeAcquired) {
    // A copy, because ids are struck from it, while CalcChallengeClearNum still needs the whole
    // table.
    OrderedMap<int32_t, Row<ServerCharengeMstData::Data>> open =
        ServerCharengeMstData::instance().GetDataMap();
    CalcValueInit();
    // Passing false has an effect only where DEVELOPMENT is set; elsewhere rewarded and told
    // challenges are left out regardless.
    if (excludeAcquired || !DEVELOPMENT) {
        for (const auto& [id, data] : m_getData) open.Erase(id);
        for (int32_t id : m_newData) open.Erase(id);
    }
    std::vector<int32_t> met;
    for (const auto& [id, data] : open)
        if (CheckNewComplateChallenge(data.get())) met.push_back(id);
    return met;
}

// Counts have to reach the target, places have to be at or below it. With a target of 10, place 3
// is met and 11 isn't; -1 means no place yet and isn't met either, though it is below 10.
bool UserCharangeInfoSaveData::CheckNewComplateChallenge(const ServerCharengeMstData::Data* data) {
    if (!data) return false;
    int32_t value = Progress(*data);
    bool met = value >= data->m_param1;
    switch (data->m_charengeType) {
        // Progress gives 0 for this type, which would otherwise meet a target of 0.
        case Type::NONE: met = false; break;
        case Type::RANKING_ONLINE:
        case Type::RANKING_AREA:
        case Type::RANKING_PLEASURRE: met = value != -1 && value <= data->m_param1; break;
        case Type::GET_CHECK_CHICKEN_MAX_POINT:
            // Without a record the best score reads as 0, so the record itself is required too, or
            // a target of 0 would be met unplayed.
            met = met && UserRecordCommonData::instance().GetGameModeRecordData(GameMode::CHIKIN);
            break;
        default: break;
    }
    m_cache.Set(data->m_id, met);
    return met;
}

// An id that the table doesn't have gives 0.
int32_t UserCharangeInfoSaveData::GetUserProgressValue(int32_t charengeId) {
    Row<ServerCharengeMstData::Data> data = ServerCharengeMstData::instance().GetData(charengeId);
    return data ? Progress(*data) : 0;
}

// Places and the best score of CHIKIN are read at the moment of the call; the other types go
// through the kept counters. For the two types about a single mini-game, m_param2 is its id.
int32_t UserCharangeInfoSaveData::Progress(const ServerCharengeMstData::Data& data) {
    switch (data.m_charengeType) {
        case Type::RANKING_ONLINE:
        case Type::RANKING_AREA:
        case Type::RANKING_PLEASURRE: return ClacChallengeRanking(data.m_charengeType);
        case Type::PLAY_ONLINE: return CalcChallengePlayModeNum(GameMode::ONLINE);
        case Type::PLAY_CHECK_CHICKEN: return CalcChallengePlayModeNum(GameMode::CHIKIN);
        case Type::PLAY_MINIGAME: return CalcChallengePlayMiniGameNum(data.m_param2);
        case Type::RESULT_COOL_NUM: return CalcChallengeResultType(Result::CRAZY);
        case Type::RESULT_MINIG_COOL_NUM: return CalcChallengeResultType(data.m_param2, Result::CRAZY);
        case Type::GET_POINT: return CalcChallengePoint();
        case Type::GET_CHECK_CHICKEN_MAX_POINT: {
            auto record = UserRecordCommonData::instance().GetGameModeRecordData(GameMode::CHIKIN);
            return record ? record->m_maxScore : 0;
        }
        case Type::CLEAR_CHALLENGE_NUM: return CalcChallengeClearNum();
        case Type::NONE: return 0;
    }
    return 0;
}

int32_t UserCharangeInfoSaveData::ClacChallengeRanking(Type type) const {
    std::shared_ptr<UserDataManager::UserData> profile = UserSaveData::instance().GetUserData();
    return type == Type::RANKING_ONLINE ? profile->m_rankAllRank
           : type == Type::RANKING_AREA ? profile->m_rankAreaRank
                                        : profile->m_rankAnswerRank;
}

int32_t UserCharangeInfoSaveData::CalcChallengePlayModeNum(GameMode gameMode) {
    return Once(m_calcGameModePlayNum, gameMode, [&] {
        auto record = UserRecordCommonData::instance().GetGameModeRecordData(gameMode);
        return record ? record->m_playNum : 0;
    });
}

int32_t UserCharangeInfoSaveData::CalcChallengePlayMiniGameNum(int32_t minigameId) {
    return Once(m_calcMiniGamePlayNum, minigameId, [&] {
        auto record = OwnRecord(minigameId);
        return record ? record->m_playNum : 0;
    });
}

// Adds up the records of the game modes; a mode without a record adds nothing.
int32_t UserCharangeInfoSaveData::CalcChallengeResultType(Result resultType) {
    return Once(m_calcResultNum, resultType, [&] {
        int32_t sum = 0;
        for (GameMode mode : EnumValues<GameMode>())
            if (auto record = UserRecordCommonData::instance().GetGameModeRecordData(mode))
                sum += CountOf(*record, resultType);
        return sum;
    });
}

int32_t UserCharangeInfoSaveData::CalcChallengeResultType(int32_t minigameId, Result resultType) {
    // Kept by mini-game first and by result second, so that the count of one mini-game can't
    // answer for another.
    return Once(m_calcResultNumMinig[minigameId], resultType, [&] {
        auto record = OwnRecord(minigameId);
        return record ? CountOf(*record, resultType) : 0;
    });
}

int32_t UserCharangeInfoSaveData::CalcChallengePoint() {
    // NONE_CALC_VAL means not counted yet, while 0 is a finished count. The total is set to 0
    // before adding, or the sum would start at -1.
    if (m_calcTotalPoint == NONE_CALC_VAL) {
        m_calcTotalPoint = 0;
        for (GameMode mode : EnumValues<GameMode>())
            if (auto record = UserRecordCommonData::instance().GetGameModeRecordData(mode))
                m_calcTotalPoint += record->m_totalScore;
    }
    return m_calcTotalPoint;
}

int32_t UserCharangeInfoSaveData::CalcChallengeClearNum() {
    if (m_calcChallengeClearNum == NONE_CALC_VAL) {
        int32_t count = 0;
        // Goes through the whole table, so rewarded and told challenges count too as long as they
        // are met. Those of this very type are left out: checking one would lead back here before
        // the count is stored, without end. With five challenges, one of this type and three of
        // the others met, the count is 3.
        for (const auto& data : ServerCharengeMstData::instance().GetDataList())
            if (data->m_charengeType != Type::CLEAR_CHALLENGE_NUM && CheckNewComplateChallenge(data.get()))
                ++count;
        m_calcChallengeClearNum = count;
    }
    return m_calcChallengeClearNum;
}

}  // namespace game
