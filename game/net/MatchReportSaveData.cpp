/*
 * Keeps match results by room id and saves after each change, so that a result still waiting for
 * its answer outlasts a restart.
 */
#include "game/net/MatchReportSaveData.h"

#include "engine/base/Fields.h"

namespace game {

void MatchReportSaveData::Keep(int32_t roomId, std::string result) {
    m_reports.Set(roomId, std::move(result));
    if (m_reports.Size() > MOST_REPORTS) m_reports.Erase(m_reports.begin()->first);
    Save();
}

void MatchReportSaveData::Take(int32_t roomId, ConnectWebRequestObject::ResponseCode answer) {
    using Code = ConnectWebRequestObject::ResponseCode;
    // ERROR_URL_QUERY ends a report just as SUCCESS does; after other codes it stays stored.
    if (answer != Code::SUCCESS && answer != Code::ERROR_URL_QUERY) return;
    m_reports.Erase(roomId);
    Save();
}

void MatchReportSaveData::OnWrite(ByteWriter& w) { WriteValue(w, m_reports); }

void MatchReportSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (IsReadable(readVersion)) ReadValue(r, m_reports);
}

}  // namespace game
