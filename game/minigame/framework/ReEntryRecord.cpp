/*
 * Reads a reconnecting point; an unknown number fails the reader and yields NONE, so callers must
 * check it.
 */
#include "game/minigame/framework/ReEntryRecord.h"
#include "game/core/ConstantsType.h"

namespace game {

ConstantsType::ReConnectingPoint ReadPoint(ByteReader& r) {
    auto point = EnumFrom<ConstantsType::ReConnectingPoint>(r.Int32());
    if (!point) r.Fail();
    return point.value_or(ConstantsType::ReConnectingPoint::NONE);
}

}  // namespace game
