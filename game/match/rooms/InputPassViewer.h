// The page with the password on which friends have agreed.
#pragma once
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"
#include "game/ui/CommonButton3.h"
#include "game/ui/CommonInputObject.h"

namespace game {

class MathingFriendSettingRoomMonitor::InputPassViewer : public Component {
public:
    void Init(Action<> onSearch);
    Order SetDepth(Order depth = 0) {
        // Each part starts at the depth the one before it left free, so the button ends up on top
        // and the next free depth is returned.
        return SetDepths(depth, m_spTitle, m_inputPass, m_labelMsg, m_buttonSearch);
    }
    // Nothing here takes a sorting order, so the given one goes back as still free.
    Order SetSortingOrder(Order sortingOrder = 0) { return sortingOrder; }
    void SetHitEnable(bool enabled);
    std::string GetInputPassword() const { return m_inputPass->value(); }

private:
    Ref<CommonSprite> m_spTitle;
    Ref<CommonLabel> m_labelMsg;
    Ref<CommonInputObject> m_inputPass;
    Ref<CommonButton3> m_buttonSearch;
};

}  // namespace game
