// Hands on the numbered events of a figure's clips.
#pragma once
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonAnimationEventListner : public Component {
public:
    void OnEventAction(int32_t id) { m_onAction(id); }
    Action<int32_t> m_onAction;

    void Members(MemberTable& table) const override;
};

}  // namespace game
