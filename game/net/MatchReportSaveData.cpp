#include "game/net/MatchReportSaveData.h"

namespace game {

void MatchReportSaveData::Keep(int32_t roomId, std::string result) {
    m_reports.Set(roomId, std::move(result));
    if (m_reports.Size() > MOST_REPORTS) m_reports.Erase(m_reports.begin()->first);
    Save();
}

void MatchReportSaveData::Take(int32_t roomId, ConnectWebRequestObject::ResponseCode answer) {
    using Code = ConnectWebRequestObject::ResponseCode;
    if (answer != Code::SUCCESS && answer != Code::ERROR_URL_QUERY) return;
    m_reports.Erase(roomId);
    Save();
}

void MatchReportSaveData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_reports.Size()));
    for (const auto& [roomId, result] : m_reports) w.Int32(roomId), w.Text(result);
}

void MatchReportSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_reports.Clear();
    for (int32_t left = r.Count(5); left > 0 && r.Ok(); --left) {
        const int32_t roomId = r.Int32();
        m_reports.Set(roomId, r.Text());
    }
}

}  // namespace game
