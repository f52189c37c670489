// Which challenges the player has met, how far he is with the others, and which of them he has been told
// about.
#pragma once
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "game/core/BaseSaveData.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerCharengeMstData.h"

namespace game {

class MyJsonObject;

class UserCharangeInfoSaveData : public Record<UserCharangeInfoSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "UserCharangeInfoSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "1";
    static constexpr int32_t NONE_CALC_VAL = -1;

    struct GetData {
        static GetData ReadResponse(const MyJsonObject& responseData);
        int32_t m_charengeId = 0;
        DateTime m_getDate;
    };

    void ReadResponse(const MyJsonObject& responseData);  // "user_challenge"; saves when it changes anything

    // Met, and neither rewarded nor told yet; in the order of the table. Counts everything anew.
    std::vector<int32_t> GetNewComplateChallengeIds(bool excludeAcquired);
    bool CheckNewComplateChallenge(const ServerCharengeMstData::Data* data);
    // As of the last count; best places are always of now.
    int32_t GetUserProgressValue(int32_t charengeId);

    void AddNewData(int32_t charengeId);  // once
    void AddNewData(const std::vector<int32_t>& charengeIds);
    void RemoveNewData(int32_t charengeId);
    void ClearCache() { m_cache.Clear(); }
    void CalcValueInit();

    void OnSetDefault() override { m_newData.clear(); }
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

    bool m_flglResponse = false;  // the server's list has been read

private:
    int32_t Progress(const ServerCharengeMstData::Data& data);
    int32_t ClacChallengeRanking(ServerCharengeMstData::CharengeType type) const;
    int32_t CalcChallengePlayModeNum(ConstantsType::GameMode gameMode);
    int32_t CalcChallengePlayMiniGameNum(int32_t minigameId);
    int32_t CalcChallengeResultType(ConstantsType::GameResusltType resultType);
    int32_t CalcChallengeResultType(int32_t minigameId, ConstantsType::GameResusltType resultType);
    int32_t CalcChallengePoint();
    int32_t CalcChallengeClearNum();

    OrderedMap<int32_t, GetData> m_getData;  // rewarded, as the server says
    std::vector<int32_t> m_newData;          // told on this phone
    OrderedMap<int32_t, bool> m_cache;       // the last check of each
    OrderedMap<ConstantsType::GameMode, int32_t> m_calcGameModePlayNum;
    OrderedMap<int32_t, int32_t> m_calcMiniGamePlayNum;
    OrderedMap<ConstantsType::GameResusltType, int32_t> m_calcResultNum;
    OrderedMap<int32_t, OrderedMap<ConstantsType::GameResusltType, int32_t>> m_calcResultNumMinig;
    int32_t m_calcTotalPoint = NONE_CALC_VAL;
    int32_t m_calcChallengeClearNum = NONE_CALC_VAL;
};

}  // namespace game
