// The seats of a room of friends: up to ten players jump out of the school and float over its yard. The
// button below them tells the room's settings.
#pragma once
#include "game/match/lobby/PlayerInfoListner.h"

namespace game {

class MatchingInfoButton;

class MatchingLobbyFriendObject : public MatchingViewer::PlayerInfoListner {
public:
    void Init();
    void SetEntorPosition(Vec3 pos);  // where all of them come from
    Order SetDepth(Order depth = 0) override;
    void SetActive(bool active) override;  // as many seats as the room has
    void SetHitEnable(bool enabled) override;

    Action<> m_onInfo;

private:
    class PlayerInfo;
    void OnLateFrame() override;
    void OnActionInfo() { m_onInfo(); }

    Ref<MatchingInfoButton> m_buttonInfo;
};

}  // namespace game
