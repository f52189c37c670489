/*
 * Follows one finger by its id, from the step in which it goes down inside an area until it is
 * lifted. Takes binds the id, and Holds then feeds the reader with that finger alone, so the
 * others never reach the TouchState.
 */
#include "game/minigame/legacy/OneFinger.h"

#include "engine/kernel/Touch.h"
#include "game/minigame/legacy/Stage.h"

namespace game {
bool OneFinger::Takes(const GameObject& scene, Rect area) {
    for (const engine::Touch& finger : Touches::All()) {
        if (finger.phase != TouchPhase::BEGAN) continue;
        const Vec2 at = Stage::FromPixels(scene, finger.position);
        if (!TouchState{.at = at}.touchArea(area)) continue;
        m_id = finger.id;
        // A new reader, so that nothing of the last hold counts for this one.
        m_reader = {};
        m_reader.Refresh({{at}});
        return true;
    }
    return false;
}

bool OneFinger::Holds(const GameObject& scene) {
    for (const engine::Touch& finger : Touches::All()) {
        if (finger.id != m_id || finger.phase == TouchPhase::ENDED || finger.phase == TouchPhase::CANCELLED)
            continue;
        m_reader.Refresh({{Stage::FromPixels(scene, finger.position)}});
        return true;
    }
    // The reader must see a step without a finger to notice the letting go. The id is forgotten
    // afterwards, and an empty one equals no finger's id.
    m_reader.Refresh({});
    m_id.reset();
    return false;
}

}  // namespace game
