// What a phone that comes back into a running game has to know. Written by the room's master:
//
//     Util::Serialize([&](ByteWriter& w) { MakeRecord().Write(w); /* the game's own */ });
//
// and read whole before any of it is applied, since it comes from another phone:
//
//     ReEntryRecord<Play> record(5);
//     if (!Util::Desirialize(text, [&](ByteReader& r) { record.Read(r); /* the game's own */ })) return;
#pragma once
#include <vector>

#include "engine/base/Fields.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/PlayTables.h"
#include "game/net/Barrier.h"

namespace game {

using PlayerFlags = OrderedMap<int32_t, bool>;

// Fails for a number that is no point.
ConstantsType::ReConnectingPoint ReadPoint(ByteReader& r);

template <class Play>
struct ReEntryRecord {
    explicit ReEntryRecord(size_t flagTables) : flags(flagTables) {}

    int32_t activeIndex = 0;  // whose turn it is
    ConstantsType::ReConnectingPoint point = ConstantsType::ReConnectingPoint::NONE;
    PlayTables<Play> plays;
    std::vector<PlayerFlags> flags;
    BarrierSet barriers;

    void Write(ByteWriter& w) const {
        w.Int32(activeIndex);
        w.Int32(static_cast<int32_t>(point));
        plays.Write(w);
        for (const PlayerFlags& table : flags) WriteValue(w, table);
        for (const Barrier& barrier : barriers) barrier.Write(w);
    }
    void Read(ByteReader& r) {
        activeIndex = r.Int32();
        point = ReadPoint(r);
        plays.Read(r);
        for (PlayerFlags& table : flags) ReadValue(r, table);
        for (Barrier& barrier : barriers) barrier.Read(r);
    }
};

}  // namespace game
