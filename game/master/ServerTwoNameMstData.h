// The words of the players' titles: a left word and a right word make one.
#pragma once
#include "game/master/MasterTable.h"

namespace game {

class ServerTwoNameMstData : public Record<ServerTwoNameMstData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ServerTwoNameMstData";
    static constexpr std::string_view SAVE_DATA_VERSION = "4";

    struct Data {
        ENUM(Type, LEFT = 1, RIGHT = 2);
        ENUM(GType, FREE = 1, CHARENGE = 2, GACHA = 3);
        ENUM(Rare, BRONZE = 1, SIRVER = 2, GOLD = 3);

        int32_t m_id = 0;
        int32_t m_viewId = 0;  // place in the title editor
        Type m_type = Type::LEFT;
        std::string m_text;
        GType m_getType = GType::FREE;
        int32_t m_getTypeParam = 0;
        Rare m_rare = Rare::BRONZE;

        void Fields(auto& field) {
            field("id", m_id)("view_id", m_viewId)
                .Known("param", m_type)("text", m_text)("t_get_type", m_getType)("get_param", m_getTypeParam)(
                    "rare", m_rare);
        }
    };

    // The pairs offered to a new player.
    static int32_t GetInitSelectTwoName(int32_t userId, int32_t index, Data::Type side);

    bool ExistsData() const { return _exists; }
    Row<Data> GetData(int32_t id) const { return m_data.Get(id); }
    Row<Data> GetData(Data::Type side, int32_t id) const;  // a stranger gives the side's first free word
    std::vector<Row<Data>> GetDataList() const { return ValuesOf(m_data); }
    std::vector<Row<Data>> GetDataList(Data::Type side) const;
    std::vector<Row<Data>> GetDataList(Data::GType getType) const;
    std::vector<Row<Data>> GetDataList(Data::Type side, Data::GType getType) const;
    std::vector<int32_t> GetDataGachaList() const;
    std::string GetTwoNameString(int32_t leftId, int32_t rightId, bool withNewLine) const;

    void ReadResponseData(const MyJsonObject* responseData);  // "mst_twoname"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    OrderedMap<int32_t, Row<Data>> m_data;
    bool _exists = false;
};

}  // namespace game
