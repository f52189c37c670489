#include "game/minigame/framework/ReEntryRecord.h"
#include "game/core/ConstantsType.h"

namespace game {

void WriteFlags(ByteWriter& w, const PlayerFlags& flags) {
    w.Int32(static_cast<int32_t>(flags.Size()));
    for (const auto& [userId, flag] : flags) {
        w.Int32(userId);
        w.Bool(flag);
    }
}

void ReadFlags(ByteReader& r, PlayerFlags& flags) {
    flags.Clear();
    for (int32_t left = r.Count(sizeof(int32_t) + 1); left > 0 && r.Ok(); --left) {
        int32_t userId = r.Int32();
        flags.Set(userId, r.Bool());
    }
}

ConstantsType::ReConnectingPoint ReadPoint(ByteReader& r) {
    auto point = EnumFrom<ConstantsType::ReConnectingPoint>(r.Int32());
    if (!point) r.Fail();
    return point.value_or(ConstantsType::ReConnectingPoint::NONE);
}

}  // namespace game
