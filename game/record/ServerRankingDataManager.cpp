/*
 * Turns a ranking answer into a typed object and files it under a text key made from the four
 * values of the request. ReadResponseData picks the kind from the ranking type, lets it read the
 * answer and stores it. The getters look up the key and cast to the kind they need, so an unknown
 * key and a ranking of the other kind both come back empty or null. The player's own row is built
 * apart from the list, from the self fields and the local user record.
 */
#include "game/record/ServerRankingDataManager.h"

#include "engine/base/Text.h"
#include "game/core/ConstantsType.h"
#include "game/record/UserSaveData.h"

namespace game {

using Rankings = ServerRankingDataManager;
using PlayerData = Rankings::PlayerData;

// Id, name and the icon and name states come from the local user record, the rest from the answer.
// Friend and block state stay NONE.
std::shared_ptr<PlayerData> PlayerData::CreateMyData(int32_t rank, int32_t score, int32_t areaId,
                                                     int32_t twoNameLeft, int32_t twoNameRight) {
    const UserSaveData& user = UserSaveData::instance();
    auto data = std::make_shared<PlayerData>();
    data->m_userId = user.m_id();
    data->m_userName = user._m_name();
    data->m_rank = rank;
    data->m_score = score;
    data->m_areaId = areaId;
    data->m_twoNameLeft = twoNameLeft;
    data->m_twoNameRight = twoNameRight;
    data->m_iconState = user.m_iconState;
    data->m_userNameState = user.m_nameState();
    return data;
}

void Rankings::BaseRankData::ReadResponceData(const MyJsonObject& responseData) {
    // -1 means that the player has no rank; GetDatas leaves his own row out then.
    m_selfRank = responseData.GetFieldInt("self_rank", -1);
    m_selfScore = responseData.GetFieldInt("self_score");
    m_execDate = ReadDate(responseData, "exec_date");
    m_execUserNum = responseData.GetFieldInt("exec_usernum");
    m_areaId = responseData.GetFieldInt("area", -1);
    m_twoNameLeft = responseData.GetFieldInt("twoname_1", -1);
    m_twoNameRight = responseData.GetFieldInt("twoname_2", -1);
}

void Rankings::NormalRankData::ReadResponceData(const MyJsonObject& responseData) {
    BaseRankData::ReadResponceData(responseData);
    // Needs the base fields, so the base class has to read the answer first.
    m_playerDataMySelf =
        PlayerData::CreateMyData(m_selfRank, m_selfScore, m_areaId, m_twoNameLeft, m_twoNameRight);
    EachRow(responseData["list"], [&](const MyJsonObject& row) {
        auto data = std::make_shared<PlayerData>();
        data->m_userId = row.GetFieldInt("user_id");
        data->m_userName = row.GetFieldString("user_name");
        data->m_rank = row.GetFieldInt("rank");
        data->m_score = row.GetFieldInt("score");
        data->m_areaId = row.GetFieldInt("area", -1);
        data->m_twoNameLeft = row.GetFieldInt("twoname_1", -1);
        data->m_twoNameRight = row.GetFieldInt("twoname_2", -1);
        data->m_iconState = EnumOr(row.GetFieldInt("icon_status"), ConstantsType::IconState{});
        data->m_userNameState = EnumOr(row.GetFieldInt("name_status"), ConstantsType::NameState{});
        data->m_friendState = EnumOr(row.GetFieldInt("friend_status"), ConstantsType::FriendState::NONE);
        data->m_blockState = EnumOr(row.GetFieldInt("block_status"), ConstantsType::BlockState::NONE);
        // The user id as key lets GetData find a row directly and GetDatas see whether the player
        // is listed.
        AddUnique(m_playerDatas, data->m_userId, Row<PlayerData>(data));
    });
}

std::vector<Row<PlayerData>> Rankings::NormalRankData::GetDatas(bool withMySelf) const {
    std::vector<Row<PlayerData>> datas = ValuesOf(m_playerDatas);
    const bool listed = m_playerDatas.Contains(m_playerDataMySelf->m_userId);
    // Adds the player's own row when he has a rank but isn't in the list: ranked 250th with 100
    // rows listed, he becomes row 101. If he is listed, nothing is added, so he doesn't show
    // twice. The own row must exist, so ReadResponceData has to run before this.
    if (withMySelf && !listed && m_playerDataMySelf->m_rank != -1) datas.push_back(m_playerDataMySelf);
    return datas;
}

Row<PlayerData> Rankings::NormalRankData::GetData(int32_t userId) const {
    // For the player's own id this gives the row built from the self fields, even when the list
    // has one for him too.
    return userId == m_playerDataMySelf->m_userId ? m_playerDataMySelf : m_playerDatas.Get(userId);
}

void Rankings::EventRankData::ReadResponceData(const MyJsonObject& responseData) {
    BaseRankData::ReadResponceData(responseData);
    EachRow(responseData["list"], [&](const MyJsonObject& row) {
        const int32_t answerId = row.GetFieldInt("answer");
        AddUnique(m_pleasureDatas, answerId,
                  Row<PleasureData>(std::make_shared<PleasureData>(PleasureData{
                      answerId, row.GetFieldInt("rank"), row.GetFieldInt("score"), row.GetFieldInt("num")})));
    });
}

// The enum numbers joined in this fixed order: AREA, MAX_SCORE, FRIEND and GET_100 give
// "41_1_2_100".
std::string Rankings::GetKey(RankingType rtype, RankingCategory stype, RankingViewType vtype,
                             GetNumType rnum) {
    return Format("{0}_{1}_{2}_{3}", static_cast<int32_t>(rtype), static_cast<int32_t>(stype),
                  static_cast<int32_t>(vtype), static_cast<int32_t>(rnum));
}

void Rankings::ReadResponseData(const MyJsonObject* responseData, RankingType rtype, RankingCategory stype,
                                RankingViewType vtype, GetNumType rnum) {
    // Without an answer, a ranking stored earlier under the same key stays.
    if (!responseData) return;
    std::shared_ptr<BaseRankData> data;
    // The kind chosen here decides which getters find the ranking later: GetPleasureDatas for this
    // one, GetPlayerDatas and GetPlayerData for the other.
    if (rtype == RankingType::PLEASURE) {
        data = std::make_shared<EventRankData>();
    } else {
        data = std::make_shared<NormalRankData>();
    }
    // Each answer fills a new object instead of the stored one, so rows handed out earlier don't
    // change under their holders.
    data->ReadResponceData(*responseData);
    m_rankData.Set(GetKey(rtype, stype, vtype, rnum), std::move(data));
}

std::vector<Row<PlayerData>> Rankings::GetPlayerDatas(const Key& key) const {
    // The cast also gives null for a PLEASURE ranking, which has no player rows, and the list is
    // empty then.
    const auto data = std::dynamic_pointer_cast<const NormalRankData>(GetRankData(key));
    return data ? data->GetDatas(true) : std::vector<Row<PlayerData>>();
}

std::vector<Row<Rankings::PleasureData>> Rankings::GetPleasureDatas(const Key& key) const {
    const auto data = std::dynamic_pointer_cast<const EventRankData>(GetRankData(key));
    return data ? data->GetDatas() : std::vector<Row<PleasureData>>();
}

Row<PlayerData> Rankings::GetPlayerData(const Key& key, int32_t userId) const {
    const auto data = std::dynamic_pointer_cast<const NormalRankData>(GetRankData(key));
    return data ? data->GetData(userId) : nullptr;
}

}  // namespace game
