#include "game/master/ServerQuestionMstData.h"

#include "engine/base/Text.h"

namespace game {

namespace {

using ID = ServerQuestionMstData::ID;
using AnswerData = ServerQuestionMstData::AnswerData;

ID ToQuestion(int32_t number) {
    const std::optional<ID> id = EnumFrom<ID>(number);
    if (!id) throw JsonFormatError("no such question: " + std::to_string(number));
    return *id;
}

SerifData::Who ToSpeaker(int32_t number) { return EnumOr(number, SerifData::Who::UNKNOWN); }

std::string ToLines(std::string_view text) { return Replace(Replace(text, "\\r", "\r"), "\\n", "\n"); }

// "text,speaker,text,speaker"
std::vector<SerifData> ParseSerifs(std::string_view text) {
    const std::vector<std::string> pieces = Split(text, ",");
    if (pieces.size() % 2 != 0) throw JsonFormatError("a line without its speaker: " + std::string(text));
    std::vector<SerifData> serifs;
    for (std::size_t i = 0; i < pieces.size(); i += 2) {
        serifs.emplace_back(ToSpeaker(ReadNumber(pieces[i + 1])), ToLines(pieces[i]));
    }
    return serifs;
}

}  // namespace

Row<AnswerData> ServerQuestionMstData::GetAnswerData(ID question, int32_t id) const {
    const Row<AnswerData> data = GetAnswerData(id);
    return data && data->m_questionId == question ? data : GetAnswerDataQuestionDefault(question);
}

Row<AnswerData> ServerQuestionMstData::GetAnswerDataFromIndex(ID question, int32_t index) const {
    const std::vector<Row<AnswerData>> answers = GetAnsweDataList(question);
    if (answers.empty()) return nullptr;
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

void ServerQuestionMstData::AddAnswer(Row<AnswerData> data) {
    AddUnique(m_answerData, data->m_id, data);
    m_answeMap[data->m_questionId].push_back(data);
}

void ServerQuestionMstData::ReadResponseQuestionData(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_questionData.Clear();
    EachRow(responseData, [&](const MyJsonObject& row) {
        const ID id = ToQuestion(row.GetFieldInt("id"));
        AddUnique(m_questionData, id,
                  Row<QuestionData>(std::make_shared<QuestionData>(QuestionData{
                      id, row.GetFieldString("name"),
                      SerifData(ToSpeaker(row.GetFieldInt("msg_type")), ReadLines(row, "msg"))})));
    });
    SetExists();
}

void ServerQuestionMstData::ReadResponseAnswerData(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_answerData.Clear();
    m_answeMap.Clear();
    EachRow(responseData, [&](const MyJsonObject& row) {
        AddAnswer(std::make_shared<AnswerData>(AnswerData{
            row.GetFieldInt("id"), ToQuestion(row.GetFieldInt("question_id")), row.GetFieldInt("view_id"),
            row.GetFieldString("name"), ParseSerifs(row.GetFieldString("res_msgs"))}));
    });
    SetExists();
}

void ServerQuestionMstData::OnInit() {
    label = SAVE_DATA_LABEL;
    version = SAVE_DATA_VERSION;
    OnSetDefault();
}

void ServerQuestionMstData::OnSetDefault() {
    m_questionData.Clear();
    m_answerData.Clear();
    m_answeMap.Clear();
    _exists = false;
}

void ServerQuestionMstData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_questionData.Size()));
    for (const auto& [id, data] : m_questionData) {
        w.Int32(static_cast<int32_t>(data->m_id));
        w.Text(data->m_name);
        data->m_serifData.OnWrite(w);
    }
    w.Int32(static_cast<int32_t>(m_answerData.Size()));
    for (const auto& [id, data] : m_answerData) {
        w.Int32(data->m_id);
        w.Int32(static_cast<int32_t>(data->m_questionId));
        w.Int32(data->m_viewId);
        w.Text(data->m_name);
        w.Int32(static_cast<int32_t>(data->m_serifs.size()));
        for (const SerifData& serif : data->m_serifs) serif.OnWrite(w);
    }
}

void ServerQuestionMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    for (int32_t left = r.Count(10); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<QuestionData>();
        data->m_id = ToQuestion(r.Int32());
        data->m_name = r.Text();
        data->m_serifData.OnRead(r);
        AddUnique(m_questionData, data->m_id, Row<QuestionData>(data));
    }
    for (int32_t left = r.Count(17); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<AnswerData>();
        data->m_id = r.Int32();
        data->m_questionId = ToQuestion(r.Int32());
        data->m_viewId = r.Int32();
        data->m_name = r.Text();
        for (int32_t serifs = r.Count(5); serifs > 0 && r.Ok(); --serifs)
            data->m_serifs.emplace_back().OnRead(r);
        AddAnswer(std::move(data));
    }
    SetExists();
}

}  // namespace game
