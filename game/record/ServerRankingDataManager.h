// The rankings fetched during a visit of the rankings screen, each under what was asked for.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/master/MasterTable.h"

namespace game {

// Keeps one answer per combination of type, category, view and number of rows. Screens read
// through a Key, and ClearData drops everything at once.
class ServerRankingDataManager : public Singleton<ServerRankingDataManager> {
public:
    // The numbers of these four enums become part of the key text, so changing one changes the
    // keys.
    ENUM(RankingType, ONLINE = 4, AREA = 41,
         PLEASURE = 42);  // the last ranks groups of the season's question
    ENUM(RankingCategory, MAX_SCORE = 1, SCORE = 11);
    ENUM(RankingViewType, ALL = 1, FRIEND = 2);
    ENUM(GetNumType, GET_5 = 5, GET_100 = 100);

    // One row of a player ranking, used for listed players and for the player himself.
    struct PlayerData {
        // The player's own row.
        static std::shared_ptr<PlayerData> CreateMyData(int32_t rank, int32_t score, int32_t areaId,
                                                        int32_t twoNameLeft, int32_t twoNameRight);

        int32_t m_userId = 0;
        std::string m_userName;
        int32_t m_rank = 0;
        int32_t m_score = 0;
        // -1 stands for no value, here and in the two fields below; it is also what the reader
        // puts in when the answer lacks the field.
        int32_t m_areaId = -1;
        int32_t m_twoNameLeft = -1;
        int32_t m_twoNameRight = -1;
        ConstantsType::IconState m_iconState{};
        ConstantsType::NameState m_userNameState{};
        ConstantsType::FriendState m_friendState = ConstantsType::FriendState::NONE;
        ConstantsType::BlockState m_blockState = ConstantsType::BlockState::NONE;
    };
    struct PleasureData {
        int32_t m_answerId = 0;
        int32_t m_rank = 0;
        int32_t m_score = 0;
        int32_t m_num = 0;  // players of the group
    };

    // What every ranking answer carries: the player's own result and when and over how many users
    // it was worked out. The virtual destructor and reader let the manager hold both kinds through
    // this type.
    struct BaseRankData {
        virtual ~BaseRankData() = default;
        virtual void ReadResponceData(const MyJsonObject& responseData);

        int32_t m_selfRank = -1;
        int32_t m_selfScore = 0;
        DateTime m_execDate;
        int32_t m_execUserNum = 0;
        int32_t m_areaId = -1;
        int32_t m_twoNameLeft = -1;
        int32_t m_twoNameRight = -1;
    };
    // A ranking with one row per player, keyed by user id.
    struct NormalRankData : BaseRankData {
        void ReadResponceData(const MyJsonObject& responseData) override;
        std::vector<Row<PlayerData>> GetDatas(bool withMySelf) const;  // he comes last when he isn't listed
        Row<PlayerData> GetData(int32_t userId) const;

        // Null until ReadResponceData has run; GetDatas and GetData both use it without a check.
        Row<PlayerData> m_playerDataMySelf;
        OrderedMap<int32_t, Row<PlayerData>> m_playerDatas;
    };
    // A ranking with one row per answer, keyed by answer id. The player's own result stays in the
    // base fields, with no row of its own.
    struct EventRankData : BaseRankData {
        void ReadResponceData(const MyJsonObject& responseData) override;
        std::vector<Row<PleasureData>> GetDatas() const { return ValuesOf(m_pleasureDatas); }

        OrderedMap<int32_t, Row<PleasureData>> m_pleasureDatas;
    };

    static ServerRankingDataManager& instanse() { return instance(); }
    static std::string GetKey(RankingType rtype, RankingCategory stype, RankingViewType vtype,
                              GetNumType rnum);

    void ReadResponseData(const MyJsonObject* responseData, RankingType rtype, RankingCategory stype,
                          RankingViewType vtype, GetNumType rnum);  // "ranking"

    // What was asked for: "4_11_1_5", or the four values.
    struct Key : std::string {
        // Not explicit, so the getters accept a plain text as well as a Key.
        Key(const std::string& key) : std::string(key) {}
        Key(const char* key) : std::string(key) {}
        Key(RankingType rtype, RankingCategory stype, RankingViewType vtype, GetNumType rnum)
            : std::string(GetKey(rtype, stype, vtype, rnum)) {}
    };
    Row<BaseRankData> GetRankData(const Key& key) const { return m_rankData.Get(key); }
    bool HasRankDatas(const Key& key) const { return m_rankData.Contains(key); }
    std::vector<Row<PlayerData>> GetPlayerDatas(const Key& key) const;
    std::vector<Row<PleasureData>> GetPleasureDatas(const Key& key) const;
    Row<PlayerData> GetPlayerData(const Key& key, int32_t userId) const;
    // Rows are shared pointers, so those still held elsewhere outlive the clearing.
    void ClearData() { m_rankData.Clear(); }

private:
    OrderedMap<std::string, Row<BaseRankData>> m_rankData;
};

}  // namespace game
