/*
 * Collects, for each active player, the users who have reported, and lets a routine wait until
 * enough of them have. Report fills the lists, HaveAllReported compares them with the players
 * still able to play, and Meet repeats that comparison until it holds or the time runs out. Write
 * and Read carry all the lists as bytes.
 */
#include "game/net/Barrier.h"

#include <algorithm>

#include "engine/kernel/Time.h"
#include "game/record/UserInfoData.h"

namespace game {

void Barrier::Report(int32_t activePlayerId, int32_t reporterId) {
    auto& reporters = m_reports[activePlayerId];
    if (!reporters) reporters = std::make_shared<std::vector<int32_t>>();
    if (std::ranges::count(*reporters, reporterId) == 0) reporters->push_back(reporterId);
}

bool Barrier::HaveAllReported(int32_t activePlayerId, int32_t playerNum) const {
    // Absent users drop out on both sides: with 4 players and 1 absent, 3 reports from the others
    // suffice, and one from the absent user isn't counted.
    std::vector<int32_t> absent = UserInfoList::instance().GetCantPlayingUserIdList(false);
    int32_t reports = 0;
    if (auto reporters = m_reports.Get(activePlayerId))
        for (int32_t userId : *reporters) reports += std::ranges::count(absent, userId) == 0;
    return reports >= playerNum - static_cast<int32_t>(absent.size());
}

Wait Barrier::Meet(int32_t activePlayerId, int32_t playerNum, float timeOut) const {
    return Until([=, this, start = Time::Real()] {
        return HaveAllReported(activePlayerId, playerNum) ||
               Time::Real() - start > static_cast<double>(timeOut);
    });
}

void Barrier::Write(ByteWriter& w) const {
    w.Int32(static_cast<int32_t>(m_reports.Size()));
    for (const auto& [activePlayerId, reporters] : m_reports) {
        w.Int32(activePlayerId);
        w.Int32(static_cast<int32_t>(reporters->size()));
        for (int32_t userId : *reporters) w.Int32(userId);
    }
}

void Barrier::Read(ByteReader& r) {
    m_reports.Clear();
    // An entry without reports leaves no list behind, as only Report creates one.
    for (int32_t left = r.Count(2 * sizeof(int32_t)); left > 0 && r.Ok(); --left) {
        int32_t activePlayerId = r.Int32();
        for (int32_t reports = r.Count(sizeof(int32_t)); reports > 0 && r.Ok(); --reports)
            Report(activePlayerId, r.Int32());
    }
}

}  // namespace game
