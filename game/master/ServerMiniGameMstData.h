// The mini-games: the one list from which every match, every choice of games and the daily check take theirs,
// and what the record panel says after a play.
#pragma once
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"
#include "game/master/MasterTable.h"

namespace game {

class ServerMiniGameMstData : public Record<ServerMiniGameMstData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ServerMiniGameMstData";
    static constexpr std::string_view SAVE_DATA_VERSION = "10";
    static constexpr int32_t COMMON_MINIGAME_ID = 0;  // holds the messages that every game shows
    static constexpr auto RESULT_TYPE_MSG_ID_MAP = MakeTable<ConstantsType::GameResusltType, int32_t>({
        {ConstantsType::GameResusltType::CRAZY, 1},
        {ConstantsType::GameResusltType::NICE, 2},
        {ConstantsType::GameResusltType::CHICKEN, 3},
        {ConstantsType::GameResusltType::OVER, 4},
        {ConstantsType::GameResusltType::TIME_OVER, 5},
    });

    struct Data {
        void Fields(auto& field) {
            field("id", m_id)("name", m_name)("title", m_title)("scene_name", m_sceneName)(
                "view_no", m_viewNo)("open", m_open)("open_online", m_openOnline);
        }

        int32_t m_id = 0;
        std::string m_name;
        std::string m_title;
        std::string m_sceneName;
        int32_t m_viewNo = 0;  // place in the lists to choose from
        bool m_open = false;
        bool m_openOnline = false;  // may be drawn for a match against strangers
    };

    bool ExistsData() const { return _exists; }
    // In the order in which the server lists them, which is the same on every phone.
    std::vector<Row<Data>> GetDataList(bool withNoneOepn = false, bool withCheckOpenOnline = false) const;
    std::vector<Row<Data>> GetDataListSortViewNo(bool withCheckOpenOnline = false) const;
    Row<Data> GetDataFromViewNo(int32_t viewNo) const { return m_viewNoData.Get(viewNo); }
    Row<Data> GetDataFromId(int32_t id, bool withNoneOepn = false) const;
    Row<Data> GetDataFromSceneName(std::string_view sceneName, bool withNoneOepn = false) const;
    int32_t GetDataNum(bool withNoneOepn = false, bool withCheckOpenOnline = false) const;
    // One text: the common message of the grade, then the game's own.
    std::vector<std::string> GetResultMessage(int32_t minigameId, ConstantsType::GameResusltType resultType,
                                              int32_t msgId) const;

    void ReadResponse(const MyJsonObject* responseData);           // "mst_minigame"
    void ReadResponseResultMsg(const MyJsonObject* responseData);  // "mst_result_msg"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    void SetGames(const NewRows<Data>& all);
    void SetExists() { _exists = !m_data.Empty() && !m_resultMsgData.Empty(); }

    OrderedMap<int32_t, Row<Data>> m_data;  // the open games
    OrderedMap<int32_t, Row<Data>> m_noneOpenData;
    OrderedMap<int32_t, Row<Data>> m_viewNoData;
    OrderedMap<int32_t, OrderedMap<int32_t, std::string>> m_resultMsgData;
    bool _exists = false;
};

}  // namespace game
