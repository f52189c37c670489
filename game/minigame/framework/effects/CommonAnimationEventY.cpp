/*
 * Turns the events of animation clips into sounds, found by the names registered in Members.
 */
#include "game/minigame/framework/effects/CommonAnimationEventY.h"

#include "engine/kernel/Members.h"
#include "game/core/Chance.h"
#include "game/sound/SoundManager.h"

namespace game {

void CommonAnimationEventY::PlaySe(int32_t se) {
    const auto type = EnumFrom<SeType>(se);
    // Silent while the switch is off, and for a number that is no SeType, since clips pass plain
    // integers.
    if (!*isPlay || !type) return;
    using Se = SoundManager::SeType;
    SoundManager::instance().PlaySe(*type == SeType::KICK ? Se::DEATHP_KICK : Se::GIRISIEN_SE04);
}

void CommonAnimationEventY::PlaySeRandom(int32_t se) {
    // The draw comes first; an event that passes it still has to pass the checks in PlaySe.
    if (Chance().Float() <= 0.3f) PlaySe(se);
}

void CommonAnimationEventY::Members(MemberTable& table) const {
    Component::Members(table);
    table.Operation("PlaySe", &CommonAnimationEventY::PlaySe);
    table.Operation("PlaySeRandom", &CommonAnimationEventY::PlaySeRandom);
}

}  // namespace game
