// The seasons of the rankings, and the question that splits all players of a season into groups.
#pragma once
#include "game/master/MasterTable.h"

namespace game {

class ServerSeasonMstData : public Record<ServerSeasonMstData> {
public:
    ENUM(EventType, RANKING = 0);

    static constexpr std::string_view SAVE_DATA_LABEL = "ServerSeasonMstData";
    static constexpr std::string_view SAVE_DATA_VERSION = "8";

    struct Data {
        void Fields(auto& field) {
            field("season_id", m_seasonId)("start_date", m_startDate)("end_date", m_endDate)(
                "off_date", m_offDate)("type", m_type)("param_1", m_param1)("param_2", m_param2)(
                "param_3", m_param3)("param_4", m_param4)("param_5", m_param5)("title", m_title)("body",
                                                                                                 m_body);
        }
        bool IsOffSeason() const;                 // now
        bool IsOffSeason(DateTime target) const;  // closed, its results still shown
        std::string ToString() const;

        int32_t m_seasonId = 0;
        DateTime m_startDate;
        DateTime m_endDate;  // the last moment of the running season
        DateTime m_offDate;  // the last moment of the closed one
        int32_t m_type = 0;
        int32_t m_seasonVal = 1;  // its number among those that start in the same month
        int32_t m_param1 = 0;     // its question
        int32_t m_param2 = 0;
        int32_t m_param3 = 0;
        int32_t m_param4 = 0;
        int32_t m_param5 = 0;
        std::string m_title;
        std::string m_body;
    };
    struct QuestionData {
        void Fields(auto& field) { field("id", m_id)("title", m_title); }

        int32_t m_id = 0;
        std::string m_title;
    };
    struct AnswerData {
        void Fields(auto& field) {
            field("id", m_id)("type", m_type)("param", m_param)("answer_id", m_answerId)("answer_name",
                                                                                         m_answerName);
        }

        int32_t m_id = 0;
        int32_t m_type = 0;
        int32_t m_param = 0;     // its question
        int32_t m_answerId = 0;  // picks its icon
        std::string m_answerName;
    };

    bool ExistsData() const { return _exists; }
    Row<Data> GetRankingData(DateTime target) const;  // the season of that moment
    Row<Data> GetRankingDataNow() const;
    Row<Data> GetData(EventType type, int32_t seasonId) const;
    Row<Data> GetData(int32_t seasonId) const;
    OrderedMap<int32_t, Row<Data>> GetDataAll() const;
    Row<QuestionData> GetQuestionData(int32_t id) const { return m_mstQuestionData.Get(id); }
    bool ExistQuestionData(int32_t id) const { return m_mstQuestionData.Contains(id); }
    Row<AnswerData> GetAnswerData(int32_t id) const { return m_mstAnswerData.Get(id); }
    std::vector<Row<AnswerData>> GetAnswerDataListFromParam(int32_t questionId) const {
        return m_mstAnswerDataParamMap.Get(questionId);
    }

    void ReadResponse(const MyJsonObject* responseData);              // "mst_seasons"
    void ReadResponseQuestionData(const MyJsonObject* responseData);  // "mst_seasons_question"
    void ReadResponseAnswerData(const MyJsonObject* responseData);    // "mst_seasons_answer"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    void SetSeasons(const NewRows<Data>& seasons);
    void SetAnswers(const NewRows<AnswerData>& answers);
    void SetExists();

    OrderedMap<int32_t, OrderedMap<int32_t, Row<Data>>> m_mstData;  // by type, then by season
    OrderedMap<int32_t, Row<QuestionData>> m_mstQuestionData;
    OrderedMap<int32_t, Row<AnswerData>> m_mstAnswerData;
    OrderedMap<int32_t, std::vector<Row<AnswerData>>> m_mstAnswerDataParamMap;
    bool _exists = false;
};

}  // namespace game
