// The challenges: a goal each, with an avatar set or a title word as its reward.
#pragma once
#include "game/master/MasterTable.h"

namespace game {

class ServerCharengeMstData : public Record<ServerCharengeMstData> {
public:
    ENUM(CharengeType, NONE = -1, RANKING_ONLINE = 1, RANKING_AREA = 2, RANKING_PLEASURRE = 3,
         PLAY_ONLINE = 11, PLAY_CHECK_CHICKEN = 12, PLAY_MINIGAME = 13, RESULT_COOL_NUM = 21,
         RESULT_MINIG_COOL_NUM = 22, GET_POINT = 31, GET_CHECK_CHICKEN_MAX_POINT = 38,
         CLEAR_CHALLENGE_NUM = 41);
    ENUM(RewardType, NONE = 0, AVATAR = 1, TWO_NAME = 2);

    static constexpr std::string_view SAVE_DATA_LABEL = "ServerCharengeMstData";
    static constexpr std::string_view SAVE_DATA_VERSION = "3";

    struct Data {
        void Fields(auto& field) {
            field("id", m_id)("view_index", m_viewIndex)("charenge_type", m_charengeType)(
                "param_1", m_param1)("param_2", m_param2)("reword_type", m_rewardType)("reword_id",
                                                                                       m_rewardId);
        }

        int32_t m_id = 0;
        int32_t m_viewIndex = 0;
        CharengeType m_charengeType = CharengeType::NONE;
        int32_t m_param1 = 0;  // the goal
        int32_t m_param2 = 0;  // the mini-game, where the goal is about one
        RewardType m_rewardType = RewardType::NONE;
        int32_t m_rewardId = 0;
    };

    // What is to be done, in the player's words; with and without its line breaks.
    static std::string GetCharengeTypeInfoLine(CharengeType type, int32_t param1, int32_t param2);
    static std::string GetCharengeTypeInfo(CharengeType type, int32_t param1, int32_t param2);

    bool ExistsData() const { return _exists; }
    Row<Data> GetData(int32_t id) const { return m_mstData.Get(id); }
    std::vector<Row<Data>> GetDataList() const { return ValuesOf(m_mstData); }
    OrderedMap<int32_t, Row<Data>> GetDataMap() const { return m_mstData; }

    void ReadResponse(const MyJsonObject* responseData);  // "mst_charenge"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    OrderedMap<int32_t, Row<Data>> m_mstData;
    bool _exists = false;
};

}  // namespace game
