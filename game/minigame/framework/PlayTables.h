// What everybody's plays measured: one table for the practice, one for the plays that count.
#pragma once
#include <cstdint>

#include "engine/base/Bytes.h"
#include "engine/base/OrderedMap.h"
#include "game/Game.h"

namespace game {

ENUM(MiniGamePlayMode, PRACTICE = 0, PRODUCTION = 1);

// Play has `m_userId`, is made from one, and writes and reads itself (WriteData, static ReadData).
template <class Play>
class PlayTables {
public:
    using Table = OrderedMap<int32_t, Play>;

    Table& Of(MiniGamePlayMode mode) { return mode == MiniGamePlayMode::PRACTICE ? practice : production; }
    const Table& Of(MiniGamePlayMode mode) const { return const_cast<PlayTables*>(this)->Of(mode); }

    void Set(MiniGamePlayMode mode, Play play) {  // a newer one replaces the older
        int32_t userId = play.m_userId;
        Of(mode).Set(userId, std::move(play));
    }
    bool Contains(int32_t userId, MiniGamePlayMode mode) const { return Of(mode).Contains(userId); }
    // An empty one when there is none.
    Play Copy(int32_t userId, MiniGamePlayMode mode) const { return Of(mode).Get(userId, Play(userId)); }
    void Clear() {
        practice.Clear();
        production.Clear();
    }

    void Write(ByteWriter& w) const {
        for (const Table* table : {&practice, &production}) {
            w.Int32(static_cast<int32_t>(table->Size()));
            for (const auto& [userId, play] : *table) play.WriteData(w);
        }
    }
    void Read(ByteReader& r) {
        Clear();
        for (Table* table : {&practice, &production})
            for (int32_t left = r.Count(sizeof(int32_t)); left > 0 && r.Ok(); --left) {
                Play play = Play::ReadData(r);
                int32_t userId = play.m_userId;
                table->Set(userId, std::move(play));
            }
    }

    Table practice, production;
};

}  // namespace game
