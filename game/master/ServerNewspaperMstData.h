// The texts of the sports paper that reports a match: eight kinds of rows, each row written for a situation
// (a first win, a close race, a tie). Here is which situation a match makes, a row drawn for it, and the
// names and numbers put into its text.
#pragma once
#include <memory>
#include <optional>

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

    class Fields;

    // One row. What its kind adds stands in Visit(), in the order of "param" and of the saved body.
    struct Data {
        ENUM(Type, NO1_COPY = 1, NO1_HEADING = 2, NO1_TEXT = 3, NO2_3_HEADING = 4, NO2_3_TEXT = 5,
             BIRI_COPY = 6, BIRI_HEADING = 7, BIRI_TEXT = 8);
        static constexpr char SEPARATOR_CHAR = ',';

        virtual ~Data() = default;
        // Null for a type that doesn't exist.
        static std::shared_ptr<Data> GetData(int32_t id, int32_t type, int32_t typeId,
                                             std::string_view param);
        static std::string IndentConvert(std::string_view text);  // backslash and "n" into a line break

        void Parse(const std::vector<std::string>& fields);
        void OnWrite(ByteWriter& w) const;
        void OnRead(ByteReader& r);

        int32_t m_id = 0;
        Type m_type = Type::NO1_COPY;
        int32_t m_typeId = 0;

    protected:
        friend class ServerNewspaperMstData;
        static std::shared_ptr<Data> Make(int32_t id, int32_t type, int32_t typeId);
        virtual void Visit(Fields& fields) = 0;
    };
    struct No1CopyData : Data {
        No1CopyType m_copyType{};
        std::string m_text;
        void Visit(Fields& fields) override;
    };
    struct No1HeadingData : Data {
        No1HeadingType m_headingType{};
        std::string m_text1, m_text2;
        void Visit(Fields& fields) override;
    };
    struct No1TextData : Data {
        No1HeadingType m_headingType{};
        TextType m_textType{};
        std::string m_text;
        void Visit(Fields& fields) override;
    };
    struct No2_3HeadingData : Data {
        No2_3HeadingType m_headingType{};
        std::string m_text;
        void Visit(Fields& fields) override;
    };
    struct No2_3TextData : Data {
        No2_3TextType m_textType{};
        std::string m_text;
        void Visit(Fields& fields) override;
    };
    struct BiriCopyData : Data {
        BiriCopyType m_copyType{};
        std::string m_text1, m_text2;
        void Visit(Fields& fields) override;
    };
    struct BiriHeadingData : Data {
        std::string m_text;
        void Visit(Fields& fields) override;
    };
    struct BiriTextData : Data {
        BiriCopyType m_copyType{};
        TextType m_textType{};
        std::string m_text;
        void Visit(Fields& fields) override;
    };

    bool ExistsData() const { return _exists; }

    // What a match was like. `dif1_2` is the winner's lead; `prevPlay` and `prevRank` are from the match
    // before.
    static No1CopyType GetNo1CopyType(bool all1st, bool lastRev, int32_t dif1_2);
    static No1HeadingType GetNo1HeadingType(bool firstTime, int32_t conWin, DateTime prevPlay,
                                            int32_t prevRank);
    static No2_3HeadingType GetNo2_3HeadingType(bool none2_3);
    static BiriCopyType GetBiriCopyType(bool firstTime, int32_t conLose, DateTime prevPlay, int32_t prevRank);

    // One of the fitting rows, drawn with the dice that all phones share; null only without any master data.
    Row<No1CopyData> GetNo1CopyData(No1CopyType type) const;
    Row<No1HeadingData> GetNo1HeadingData(No1HeadingType type) const;
    Row<No1TextData> GetNo1TextData(No1HeadingType headingType, TextType textType) const;
    Row<No2_3HeadingData> GetNo2_3HeadingData(No2_3HeadingType type) const;
    Row<No2_3TextData> GetNo2_3TextData(No2_3TextType type) const;
    Row<BiriCopyData> GetBiriCopyData(BiriCopyType type) const;
    Row<BiriHeadingData> GetBiriHeadingData() const;
    Row<BiriHeadingData> GetBiriHeadingData(int32_t typeId) const;
    Row<BiriTextData> GetBiriTextData(BiriCopyType copyType, TextType textType) const;

    std::vector<Row<No1CopyData>> GetNo1CopyDataList() const { return ValuesOf(m_no1CopyDatas); }
    std::vector<Row<No1HeadingData>> GetNo1HeadingDataList() const { return ValuesOf(m_no1HeadingDatas); }
    std::vector<Row<No1TextData>> GetNo1TextDataList() const { return ValuesOf(m_no1TextDatas); }
    std::vector<Row<No2_3HeadingData>> GetNo2_3HeadingDataList() const {
        return ValuesOf(m_no2_3HeadingDatas);
    }
    std::vector<Row<No2_3TextData>> GetNo2_3TextDataList() const { return ValuesOf(m_no2_3TextDatas); }
    std::vector<Row<BiriCopyData>> GetBiriCopyDataList() const { return ValuesOf(m_biriCopyDatas); }
    std::vector<Row<BiriHeadingData>> GetBiriHeadingDataList() const { return ValuesOf(m_biriHeadingDatas); }
    std::vector<Row<BiriTextData>> GetBiriTextDataList() const { return ValuesOf(m_biriTextDatas); }

    // A player as the texts name one. Answers are by question.
    struct Player {
        std::string name;
        OrderedMap<ServerQuestionMstData::ID, int32_t> answers;
    };
    struct Numbers {
        int32_t dif1_2, dif1_w;                // the winner's lead on the second and on the last place
        int32_t hs_index_1, ls_index_1;        // the winner's best and worst game, from 0
        int32_t hs_index_biri, ls_index_biri;  // the last place's
    };
    static std::string ConvertMacro(std::string text, const Player& first,
                                    const std::optional<Player>& second, const std::optional<Player>& third,
                                    const Player& last, const Numbers& numbers);
    // The same for the players of a mini-game; second and third place may be null.
    template <class UserInfoData>
    static std::string ConvertMacro(std::string text, const UserInfoData* userInfo1,
                                    const UserInfoData* userInfo2, const UserInfoData* userInfo3,
                                    const UserInfoData* userInfoBiri, int32_t dif1_2, int32_t dif1_w,
                                    int32_t hs_index_1, int32_t ls_index_1, int32_t hs_index_biri,
                                    int32_t ls_index_biri) {
        const auto player = [](const UserInfoData& info) {
            Player result{info.m_userName, {}};
            for (const auto& [question, answer] : info.m_questionData) {
                result.answers.Set(static_cast<ServerQuestionMstData::ID>(question),
                                   static_cast<int32_t>(answer));
            }
            return result;
        };
        const auto maybe = [&](const UserInfoData* info) {
            return info ? std::optional<Player>(player(*info)) : std::nullopt;
        };
        return ConvertMacro(std::move(text), player(*userInfo1), maybe(userInfo2), maybe(userInfo3),
                            player(*userInfoBiri),
                            {dif1_2, dif1_w, hs_index_1, ls_index_1, hs_index_biri, ls_index_biri});
    }
    static std::string ConvertGenderForNewsPaper(std::string_view answerName);
    static std::string ConvertDefaultForNewsPaper(ServerQuestionMstData::ID question,
                                                  std::string_view answerName);

    void ReadResponseData(const MyJsonObject* responseData);  // "mst_newspaper"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    template <class T>
    using Rows = OrderedMap<int32_t, Row<T>>;

    void Add(const std::shared_ptr<Data>& data);
    void SetExists();
    template <class Self, class Visit>
    static void EachKind(Self& self, Visit visit);

    Rows<No1CopyData> m_no1CopyDatas;
    Rows<No1HeadingData> m_no1HeadingDatas;
    Rows<No1TextData> m_no1TextDatas;
    Rows<No2_3HeadingData> m_no2_3HeadingDatas;
    Rows<No2_3TextData> m_no2_3TextDatas;
    Rows<BiriCopyData> m_biriCopyDatas;
    Rows<BiriHeadingData> m_biriHeadingDatas;
    Rows<BiriTextData> m_biriTextDatas;
    bool _exists = false;
};

}  // namespace game
