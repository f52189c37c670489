/*
 * Translates the mini-games' sound numbers into the base's by the names they share.
 */
#include "game/backstage/minigame/CommonAnimeEvent.h"

#include "engine/kernel/Members.h"

namespace game {

void CommonAnimeEvent::PlaySe(int32_t se) {
    const auto type = EnumFrom<SeType>(se);
    if (!type) return;
    // 4 is BOM here but ATFIELD in the base, where BOM is 6.
    if (const auto same = EnumParse<AnimationEvent_Common::SeType>(EnumName(*type)))
        AnimationEvent_Common::PlaySe(*same);
}

void CommonAnimeEvent::Members(MemberTable& table) const {
    AnimationEvent_Common::Members(table);
    table.Operation("PlaySe", &CommonAnimeEvent::PlaySe);
}

}  // namespace game
