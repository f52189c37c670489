/*
 * Fills the question and answer tables from server rows or from the save, and serves lookups that
 * fall back to a question's first answer. Answers are held twice, by id and grouped by question,
 * and SetAnswers() replaces both from the same rows so that they agree. The two responses are read
 * by separate calls, so each loader ends with SetExists(), which looks at both tables again.
 */
#include "game/master/ServerQuestionMstData.h"

#include "engine/base/Text.h"

namespace game {

namespace {

using ID = ServerQuestionMstData::ID;
using AnswerData = ServerQuestionMstData::AnswerData;

SerifData::Who ToSpeaker(int32_t number) { return EnumOr(number, SerifData::Who::UNKNOWN); }

}  // namespace

SerifData ServerQuestionMstData::QuestionData::ReadSerif(const MyJsonObject& row) {
    return SerifData(ToSpeaker(row.GetFieldInt("msg_type")), ReadLines(row, "msg"));
}

std::vector<SerifData> AnswerData::ReadSerifs(const MyJsonObject& row) {
    const std::string text = row.GetFieldString("res_msgs");
    const std::vector<std::string> pieces = Split(text, ",");
    // The texts and speakers alternate, and this check keeps pieces[i + 1] below in range.
    // "a,1,b,2" gives line a by speaker 1 and line b by speaker 2, while "a,1,b" has three pieces
    // and throws. A comma inside a text would shift the pairs.
    if (pieces.size() % 2 != 0) throw JsonFormatError("a line without its speaker: " + text);
    std::vector<SerifData> serifs;
    for (std::size_t i = 0; i < pieces.size(); i += 2)
        serifs.emplace_back(ToSpeaker(ReadNumber(pieces[i + 1])), ToLines(pieces[i]));
    return serifs;
}

Row<AnswerData> ServerQuestionMstData::GetAnswerData(ID question, int32_t id) const {
    const Row<AnswerData> data = GetAnswerData(id);
    // An id can be found and still belong to another question; such a row is turned down just like
    // an id that is not found.
    return data && data->m_questionId == question ? data : GetAnswerDataQuestionDefault(question);
}

Row<AnswerData> ServerQuestionMstData::GetAnswerDataFromIndex(ID question, int32_t index) const {
    const std::vector<Row<AnswerData>> answers = GetAnsweDataList(question);
    if (answers.empty()) return nullptr;
    // With three answers, index 2 gives the third one, while 3 and -1 both give the first.
    const bool exists = index >= 0 && static_cast<std::size_t>(index) < answers.size();
    return answers[exists ? static_cast<std::size_t>(index) : 0];
}

std::vector<std::string> ServerQuestionMstData::GetAnswerNameList(ID question) const {
    std::vector<std::string> names;
    for (const Row<AnswerData>& data : GetAnsweDataList(question)) names.push_back(data->m_name);
    return names;
}

std::vector<int32_t> ServerQuestionMstData::GetAnswerViewIdList(ID question) const {
    std::vector<int32_t> ids;
    for (const Row<AnswerData>& data : GetAnsweDataList(question)) ids.push_back(data->m_viewId);
    return ids;
}

void ServerQuestionMstData::SetAnswers(const NewRows<AnswerData>& answers) {
    m_answerData = UniqueBy(&AnswerData::m_id, answers);
    m_answeMap = GroupBy(&AnswerData::m_questionId, answers);
}

void ServerQuestionMstData::ReadResponseQuestionData(const MyJsonObject* responseData) {
    // Without a response the questions loaded earlier stay as they are, and so does the flag.
    if (!responseData) return;
    m_questionData = UniqueBy(&QuestionData::m_id, ReadRows<QuestionData>(responseData));
    SetExists();
}

void ServerQuestionMstData::ReadResponseAnswerData(const MyJsonObject* responseData) {
    if (!responseData) return;
    SetAnswers(ReadRows<AnswerData>(responseData));
    SetExists();
}

void ServerQuestionMstData::OnSetDefault() {
    m_questionData.Clear();
    m_answerData.Clear();
    m_answeMap.Clear();
    _exists = false;
}

void ServerQuestionMstData::OnWrite(ByteWriter& w) {
    WriteRows(w, m_questionData);
    // The grouping by question is not written, since OnRead() rebuilds it from the answers. The
    // order, questions before answers, has to match the reading there.
    WriteRows(w, m_answerData);
}

void ServerQuestionMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_questionData = UniqueBy(&QuestionData::m_id, LoadRows<QuestionData>(r));
    SetAnswers(LoadRows<AnswerData>(r));
    SetExists();
}

}  // namespace game
