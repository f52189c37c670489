// How matches have ended of which the server hasn't heard yet. Their rankings wait for it.
//
//     reports.Keep(roomId, "1001_1_840,1002_2_790");
//     ... ROOM_END ...
//     reports.Take(roomId, connector.responseCode);  // whatever that is
#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/core/BaseSaveData.h"
#include "game/net/ConnectWebRequestObject.h"

namespace game {

class MatchReportSaveData : public Record<MatchReportSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "MatchReportSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "1";
    static constexpr size_t MOST_REPORTS = 20;  // the oldest is forgotten

    void Keep(int32_t roomId, std::string result);
    // Forgets the report once the server has it, or never wants it.
    void Take(int32_t roomId, ConnectWebRequestObject::ResponseCode answer);

    using Reports = OrderedMap<int32_t, std::string>;  // by the server's number of the room, the oldest first
    const Reports& GetReports() const { return m_reports; }

    void OnSetDefault() override { m_reports.Clear(); }
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    Reports m_reports;
};

}  // namespace game
