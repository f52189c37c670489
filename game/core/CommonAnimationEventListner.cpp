/*
 * Enters OnEventAction in the member table by name, after the entries of Component.
 */
#include "game/core/CommonAnimationEventListner.h"

#include "engine/kernel/Members.h"

namespace game {

void CommonAnimationEventListner::Members(MemberTable& table) const {
    Component::Members(table);
    table.Operation("OnEventAction", &CommonAnimationEventListner::OnEventAction);
}

}  // namespace game
