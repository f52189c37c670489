// The profile questions with their answers, and what the hosts say to both.
#pragma once
#include "game/master/MasterTable.h"
#include "game/master/SerifData.h"

namespace game {

// Keeps the questions by id, and the answers both by their own id and grouped by question, so that
// an answer can be fetched directly or listed with its siblings. Rows come from two server
// responses or from the save, and ExistsData() turns true only once both tables hold something. A
// lookup that names a question gives one of that question's own answers, and null only when it has
// none.
class ServerQuestionMstData : public Record<ServerQuestionMstData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ServerQuestionMstData";
    static constexpr std::string_view SAVE_DATA_VERSION = "3";

    struct QuestionData {
        // The rows refer to questions by these numbers, in "id" and in "question_id", so a changed
        // number would tie answers to another question.
        ENUM(ID, GENDER = 1, AGE = 2, BIRTH_PLACE = 3, FAVORITE_FOOD = 4, FAVORITE_ANIMAL = 5);
        ID m_id = ID::GENDER;
        std::string m_name;
        SerifData m_serifData;

        // The line is put together from two fields of the row, the speaker and the text, so it has
        // a reader of its own instead of a field name.
        void Fields(auto& field) { field.Known("id", m_id)("name", m_name).Own(m_serifData, ReadSerif); }
        static SerifData ReadSerif(const MyJsonObject& row);
    };
    struct AnswerData {
        int32_t m_id = 0;  // unique over all questions
        QuestionData::ID m_questionId = QuestionData::ID::GENDER;
        int32_t m_viewId = 0;
        std::string m_name;
        std::vector<SerifData> m_serifs;

        void Fields(auto& field) {
            field("id", m_id)
                .Known("question_id", m_questionId)("view_id", m_viewId)("name", m_name)
                .Own(m_serifs, ReadSerifs);
        }
        static std::vector<SerifData> ReadSerifs(const MyJsonObject& row);  // "text,speaker,text,speaker"
    };
    using ID = QuestionData::ID;

    bool ExistsData() const { return _exists; }
    Row<QuestionData> GetQuestionData(ID question) const { return m_questionData.Get(question); }
    std::vector<Row<QuestionData>> GetQuestionDataList() const { return ValuesOf(m_questionData); }
    Row<AnswerData> GetAnswerData(int32_t id) const { return m_answerData.Get(id); }
    // Where the question has no such answer, its first one stands for it.
    Row<AnswerData> GetAnswerData(ID question, int32_t id) const;
    Row<AnswerData> GetAnswerDataFromIndex(ID question, int32_t index) const;
    // The default is whichever answer comes first in the question's list; it is null if the list
    // is empty.
    Row<AnswerData> GetAnswerDataQuestionDefault(ID question) const {
        return GetAnswerDataFromIndex(question, 0);
    }
    std::vector<Row<AnswerData>> GetAnsweDataList(ID question) const { return m_answeMap.Get(question); }
    std::vector<std::string> GetAnswerNameList(ID question) const;
    // Runs over the same list as GetAnswerNameList(), so position i in both belongs to the same
    // answer.
    std::vector<int32_t> GetAnswerViewIdList(ID question) const;

    void ReadResponseQuestionData(const MyJsonObject* responseData);  // "mst_question"
    void ReadResponseAnswerData(const MyJsonObject* responseData);    // "mst_question_ans"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    void SetAnswers(const NewRows<AnswerData>& answers);
    // Has to run after every change by a loader: with questions read and answers still to come it
    // leaves the flag false, whichever of the two is read first.
    void SetExists() { _exists = !m_questionData.Empty() && !m_answerData.Empty(); }

    OrderedMap<ID, Row<QuestionData>> m_questionData;
    OrderedMap<int32_t, Row<AnswerData>> m_answerData;
    // Derived from the same rows as m_answerData and replaced together with it in SetAnswers().
    OrderedMap<ID, std::vector<Row<AnswerData>>> m_answeMap;
    bool _exists = false;
};

}  // namespace game
