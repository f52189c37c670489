// A point of a game that all phones pass together: who has reached it, by the player whose turn it was.
//
//     m_start.Report(activePlayer, ownUserId);  // and send the same to the others
//     co_await m_start.Meet(activePlayer, playerNum, 10.0f);
#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Bytes.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/kernel/Routine.h"
#include "game/Game.h"

namespace game {

class Barrier {
public:
    using Reports = OrderedMap<int32_t, std::shared_ptr<std::vector<int32_t>>>;

    void Report(int32_t activePlayerId, int32_t reporterId);  // each reporter counts once
    // Everybody of so many players has, apart from those who can't play at the moment.
    bool HaveAllReported(int32_t activePlayerId, int32_t playerNum) const;
    // Until they have, or for `timeOut` seconds of real time. The barrier must outlive the wait.
    Wait Meet(int32_t activePlayerId, int32_t playerNum, float timeOut) const;

    const Reports& GetReports() const { return m_reports; }  // the lists are shared
    void Clear() { m_reports.Clear(); }

    void Write(ByteWriter& w) const;
    void Read(ByteReader& r);  // in place of what is there; use it only when the reader is still Ok()

private:
    Reports m_reports;
};

// The points of a mini-game at which its phones meet.
ENUM(SyncCountType, START_GAME = 0, PRACTICE_FINISH = 1, END_GAME = 2);
using BarrierSet = std::array<Barrier, 3>;  // by type

}  // namespace game
