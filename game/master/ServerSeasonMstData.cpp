/*
 * Keeps the seasons in a map by type and, within that, by season id, with questions and answers in
 * maps beside it. Rows from the server and rows from the save pass through the same SetSeasons()
 * and SetAnswers(), so the season numbers and the grouping of answers are worked out anew on each
 * load and never saved. SetExists() follows each load, because three separate responses together
 * make the data complete.
 */
#include "game/master/ServerSeasonMstData.h"

#include "engine/base/Text.h"
#include "game/master/ServerData.h"

namespace game {

namespace {

// The season map is keyed by plain numbers, so it can also hold types that EventType does not
// name.
constexpr int32_t RANKING = static_cast<int32_t>(ServerSeasonMstData::EventType::RANKING);

}  // namespace

bool ServerSeasonMstData::Data::IsOffSeason() const { return IsOffSeason(ServerData::Now()); }

bool ServerSeasonMstData::Data::IsOffSeason(DateTime target) const {
    // The end date still belongs to the running season and the off date to the closed one. With an
    // end on day 10 and an off date on day 15, both at the same hour, the end moment gives false,
    // any later one up to the off date gives true, and after that it is false again.
    return m_endDate < target && target <= m_offDate;
}

std::string ServerSeasonMstData::Data::ToString() const {
    return Format("seasonId:{0} type:{1}\nstart:{2}\nend:{3}\noff:{4}\n", m_seasonId, m_type,
                  m_startDate.Format(), m_endDate.Format(), m_offDate.Format()) +
           Format("param 1:{0} 2:{1} 3:{2} 4:{3} 5:{4}\ntitle:{5}\nbody:{6}", m_param1, m_param2, m_param3,
                  m_param4, m_param5, m_title, m_body);
}

Row<ServerSeasonMstData::Data> ServerSeasonMstData::GetRankingData(DateTime target) const {
    if (const auto* seasons = m_mstData.Find(RANKING)) {
        for (const auto& [id, data] : *seasons) {
            // The range reaches to the off date and not just to the end date, so a closed season
            // is still found while its results are shown. If two ranges overlap, the first in map
            // order wins.
            if (data->m_startDate <= target && target <= data->m_offDate) return data;
        }
    }
    return nullptr;
}

Row<ServerSeasonMstData::Data> ServerSeasonMstData::GetRankingDataNow() const {
    return GetRankingData(ServerData::Now());
}

Row<ServerSeasonMstData::Data> ServerSeasonMstData::GetData(EventType type, int32_t seasonId) const {
    const auto* seasons = m_mstData.Find(static_cast<int32_t>(type));
    return seasons ? seasons->Get(seasonId) : nullptr;
}

Row<ServerSeasonMstData::Data> ServerSeasonMstData::GetData(int32_t seasonId) const {
    for (const auto& [type, seasons] : m_mstData) {
        // The caller knows no type, so each type is searched and the first one that has the id
        // wins.
        if (const Row<Data> data = seasons.Get(seasonId)) return data;
    }
    return nullptr;
}

OrderedMap<int32_t, Row<ServerSeasonMstData::Data>> ServerSeasonMstData::GetDataAll() const {
    OrderedMap<int32_t, Row<Data>> all;
    for (const auto& [type, seasons] : m_mstData) {
        // The types are merged under the season id alone, so seasons of two types with the same id
        // would share one key.
        for (const auto& [id, data] : seasons) all.Set(id, data);
    }
    return all;
}

// Seasons that follow one another and start in the same month are numbered 1, 2, 3.
void ServerSeasonMstData::SetSeasons(const NewRows<Data>& seasons) {
    // Grouping comes before numbering, so that seasons of one type follow one another even if the
    // input mixes types. The rows are held in writable form because m_seasonVal is still to be
    // set.
    OrderedMap<int32_t, OrderedMap<int32_t, std::shared_ptr<Data>>> byType;
    for (const std::shared_ptr<Data>& data : seasons) byType[data->m_type].Set(data->m_seasonId, data);
    m_mstData.Clear();
    int32_t month = 0;
    int32_t number = 0;
    for (const auto& [type, ofType] : byType) {
        for (const auto& [id, data] : ofType) {
            // Starts in May, May and June give 1, 2 and 1. The initial month 0 matches no real
            // month, so the first season gets 1. The number must be worked out before month is
            // overwritten, or each season would be compared with itself.
            number = data->m_startDate.Month() == month ? number + 1 : 1;
            month = data->m_startDate.Month();
            data->m_seasonVal = number;
            m_mstData[type].Set(id, data);
        }
    }
}

void ServerSeasonMstData::SetAnswers(const NewRows<AnswerData>& answers) {
    m_mstAnswerData = By(&AnswerData::m_id, answers);
    m_mstAnswerDataParamMap = GroupBy(&AnswerData::m_param, answers);
}

void ServerSeasonMstData::SetExists() {
    // A type gets its key only together with a season, so having the key means at least one
    // ranking season. Seasons of other types alone do not count.
    _exists = m_mstData.Contains(RANKING) && !m_mstQuestionData.Empty() && !m_mstAnswerData.Empty();
}

void ServerSeasonMstData::ReadResponse(const MyJsonObject* responseData) {
    if (!responseData) return;
    SetSeasons(ReadRows<Data>(responseData));
    SetExists();
}

void ServerSeasonMstData::ReadResponseQuestionData(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_mstQuestionData = By(&QuestionData::m_id, ReadRows<QuestionData>(responseData));
    SetExists();
}

void ServerSeasonMstData::ReadResponseAnswerData(const MyJsonObject* responseData) {
    if (!responseData) return;
    SetAnswers(ReadRows<AnswerData>(responseData));
    SetExists();
}

void ServerSeasonMstData::OnSetDefault() {
    m_mstData.Clear();
    m_mstQuestionData.Clear();
    m_mstAnswerData.Clear();
    m_mstAnswerDataParamMap.Clear();
    _exists = false;
}

void ServerSeasonMstData::OnWrite(ByteWriter& w) {
    // The count tells OnRead() how many row lists follow. The type keys are not written, as each
    // season carries its type in its own fields.
    w.Int32(static_cast<int32_t>(m_mstData.Size()));
    for (const auto& [type, seasons] : m_mstData) WriteRows(w, seasons);
    WriteRows(w, m_mstQuestionData);
    WriteRows(w, m_mstAnswerData);
}

void ServerSeasonMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    NewRows<Data> seasons;
    for (int32_t types = r.Count(4); types > 0 && r.Ok(); --types)
        for (const auto& season : LoadRows<Data>(r)) seasons.push_back(season);
    SetSeasons(seasons);
    m_mstQuestionData = By(&QuestionData::m_id, LoadRows<QuestionData>(r));
    SetAnswers(LoadRows<AnswerData>(r));
    SetExists();
}

}  // namespace game
