// The texts of the sports paper that reports a match: eight kinds of rows, each row written for a situation
// (a first win, a close race, a tie). Here is which situation a match makes, a row drawn for it, and the
// names and numbers put into its text.
#pragma once
#include <memory>
#include <optional>
#include <tuple>

#include "engine/base/Random.h"
#include "game/master/MasterTable.h"
#include "game/master/ServerQuestionMstData.h"

namespace game {

class ServerNewspaperMstData : public Record<ServerNewspaperMstData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ServerNewspaperMstData";
    static constexpr std::string_view SAVE_DATA_VERSION = "1";
    static constexpr int32_t BIRI_HEADING_SAME_RATE_ID = 999;  // the last place's headline for ties

    // SAME_RATE rows are for ties; the results screen asks for them itself.
    ENUM(No1CopyType, ALL_1 = 1, GREAT = 2, NEAR = 3, REVERSE = 4, SAME_RATE = 81, OTHER = 99);
    ENUM(No1HeadingType, FIRST_TIME = 1, CON_WIN = 2, PREV_2_3 = 3, PREV_UNDER_4 = 4, ONE_WEEK_OVER = 5,
         SAME_RATE = 81);
    ENUM(TextType, BEGIN = 1, CENTER = 2, END = 3);
    ENUM(No2_3HeadingType, NORMAL = 1, NONE_2_3 = 2, SAME_RATE = 81);
    ENUM(No2_3TextType, NO2 = 1, NO3 = 2, NONE_3 = 3, NONE_2_3 = 4, SAME_RATE = 81);
    ENUM(BiriCopyType, FFIRST_TIME = 1, CON_LOSE = 2, PREV_2_3 = 3, PREV_1 = 4, ONE_WEEK_OVER = 5,
         SAME_RATE = 81, OTHER = 99);

    // A row, with what its kind adds. A reply has these in one text, "param", in the same order.
    struct Data {
        ENUM(Type, NO1_COPY = 1, NO1_HEADING = 2, NO1_TEXT = 3, NO2_3_HEADING = 4, NO2_3_TEXT = 5,
             BIRI_COPY = 6, BIRI_HEADING = 7, BIRI_TEXT = 8);
        static constexpr std::string_view PARAM{};
        static constexpr std::string_view SEPARATOR = ",";

        auto& Head(auto& field) { return field("id", m_id)("type", m_type)("type_id", m_typeId); }

        int32_t m_id = 0;
        Type m_type{};
        int32_t m_typeId = 0;
    };
    struct No1CopyData : Data {
        static constexpr Type TYPE = Type::NO1_COPY;
        No1CopyType m_copyType{};
        std::string m_text;
        void Fields(auto& field) { Head(field)(PARAM, m_copyType)(PARAM, m_text); }
    };
    struct No1HeadingData : Data {
        static constexpr Type TYPE = Type::NO1_HEADING;
        No1HeadingType m_headingType{};
        std::string m_text1, m_text2;
        void Fields(auto& field) { Head(field)(PARAM, m_headingType)(PARAM, m_text1)(PARAM, m_text2); }
    };
    struct No1TextData : Data {
        static constexpr Type TYPE = Type::NO1_TEXT;
        No1HeadingType m_headingType{};
        TextType m_textType{};
        std::string m_text;
        void Fields(auto& field) {
            Head(field)(PARAM, m_headingType)(PARAM, m_textType).Lines(PARAM, m_text);
        }
    };
    struct No2_3HeadingData : Data {
        static constexpr Type TYPE = Type::NO2_3_HEADING;
        No2_3HeadingType m_headingType{};
        std::string m_text;
        void Fields(auto& field) { Head(field)(PARAM, m_headingType)(PARAM, m_text); }
    };
    struct No2_3TextData : Data {
        static constexpr Type TYPE = Type::NO2_3_TEXT;
        No2_3TextType m_textType{};
        std::string m_text;
        void Fields(auto& field) { Head(field)(PARAM, m_textType).Lines(PARAM, m_text); }
    };
    struct BiriCopyData : Data {
        static constexpr Type TYPE = Type::BIRI_COPY;
        BiriCopyType m_copyType{};
        std::string m_text1, m_text2;
        void Fields(auto& field) { Head(field)(PARAM, m_copyType)(PARAM, m_text1)(PARAM, m_text2); }
    };
    struct BiriHeadingData : Data {
        static constexpr Type TYPE = Type::BIRI_HEADING;
        std::string m_text;
        void Fields(auto& field) { Head(field)(PARAM, m_text); }
    };
    struct BiriTextData : Data {
        static constexpr Type TYPE = Type::BIRI_TEXT;
        BiriCopyType m_copyType{};
        TextType m_textType{};
        std::string m_text;
        void Fields(auto& field) { Head(field)(PARAM, m_copyType)(PARAM, m_textType).Lines(PARAM, m_text); }
    };

    bool ExistsData() const { return _exists; }

    // What a match was like. `dif1_2` is the winner's lead; `prevPlay` and `prevRank` are from the match
    // before.
    static No1CopyType GetNo1CopyType(bool all1st, bool lastRev, int32_t dif1_2);
    static No1HeadingType GetNo1HeadingType(bool firstTime, int32_t conWin, DateTime prevPlay,
                                            int32_t prevRank);
    static No2_3HeadingType GetNo2_3HeadingType(bool none2_3);
    static BiriCopyType GetBiriCopyType(bool firstTime, int32_t conLose, DateTime prevPlay, int32_t prevRank);

    // One of the fitting rows; null only without any master data. Each takes one draw: with the same dice
    // every phone gets the same.
    Row<No1CopyData> GetNo1CopyData(No1CopyType type, Random& dice) const;
    Row<No1HeadingData> GetNo1HeadingData(No1HeadingType type, Random& dice) const;
    Row<No1TextData> GetNo1TextData(No1HeadingType headingType, TextType textType, Random& dice) const;
    Row<No2_3HeadingData> GetNo2_3HeadingData(No2_3HeadingType type, Random& dice) const;
    Row<No2_3TextData> GetNo2_3TextData(No2_3TextType type, Random& dice) const;
    Row<BiriCopyData> GetBiriCopyData(BiriCopyType type, Random& dice) const;
    Row<BiriHeadingData> GetBiriHeadingData(Random& dice) const;
    Row<BiriHeadingData> GetBiriHeadingData(int32_t typeId, Random& dice) const;  // draws when it is missing
    Row<BiriTextData> GetBiriTextData(BiriCopyType copyType, TextType textType, Random& dice) const;

    std::vector<Row<No1CopyData>> GetNo1CopyDataList() const { return List<No1CopyData>(); }
    std::vector<Row<No1HeadingData>> GetNo1HeadingDataList() const { return List<No1HeadingData>(); }
    std::vector<Row<No1TextData>> GetNo1TextDataList() const { return List<No1TextData>(); }
    std::vector<Row<No2_3HeadingData>> GetNo2_3HeadingDataList() const { return List<No2_3HeadingData>(); }
    std::vector<Row<No2_3TextData>> GetNo2_3TextDataList() const { return List<No2_3TextData>(); }
    std::vector<Row<BiriCopyData>> GetBiriCopyDataList() const { return List<BiriCopyData>(); }
    std::vector<Row<BiriHeadingData>> GetBiriHeadingDataList() const { return List<BiriHeadingData>(); }
    std::vector<Row<BiriTextData>> GetBiriTextDataList() const { return List<BiriTextData>(); }

    // What the texts tell of a match.
    struct Player {
        std::string name;
        OrderedMap<ServerQuestionMstData::ID, int32_t> answers;
    };
    struct Numbers {
        int32_t dif1_2 = 0, dif1_w = 0;          // the winner's lead on the second and on the last place
        int32_t hs_index_1 = 0, ls_index_1 = 0;  // the winner's best and worst game, from 0
        int32_t hs_index_biri = 0, ls_index_biri = 0;  // the last place's
    };
    struct Facts {
        Player first;
        std::optional<Player> second, third;
        Player last;
        Numbers numbers;
    };
    static std::string ConvertMacro(std::string text, const Facts& facts);
    static std::string ConvertGenderForNewsPaper(std::string_view answerName);
    static std::string ConvertDefaultForNewsPaper(ServerQuestionMstData::ID question,
                                                  std::string_view answerName);

    void ReadResponseData(const MyJsonObject* responseData);  // "mst_newspaper"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    template <class T>
    using Rows = OrderedMap<int32_t, Row<T>>;  // by their place within the kind
    using Tables =
        std::tuple<Rows<No1CopyData>, Rows<No1HeadingData>, Rows<No1TextData>, Rows<No2_3HeadingData>,
                   Rows<No2_3TextData>, Rows<BiriCopyData>, Rows<BiriHeadingData>, Rows<BiriTextData>>;

    template <class T>
    std::vector<Row<T>> List() const {
        return ValuesOf(std::get<Rows<T>>(m_tables));
    }
    template <class T>
    Row<T> Draw(Random& dice, std::string_view complaint, auto fits) const;
    void SetTables(Tables tables);

    Tables m_tables;
    bool _exists = false;
};

}  // namespace game
