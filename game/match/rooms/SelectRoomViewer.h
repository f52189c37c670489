// The page with the friends' rooms that the player may enter, and the way to one of his own.
#pragma once
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"
#include "game/ui/CommonButton3.h"

namespace game {

class MatchingFriendRoomViewer;

class MathingFriendSettingRoomMonitor::SelectRoomViewer : public Component {
public:
    void Init(int32_t height, int32_t addHeight, Action<> onCreateRoom,
              Action<std::string, FriendRoomData> onEnter);
    Order SetDepth(Order depth = 0);
    Order SetSortingOrder(Order sortingOrder = 0);
    void SetHitEnable(bool enabled);
    void ResetPositionWithScroll();
    void UpdateRoomList();

private:
    Ref<CommonLabel> m_labelMsg, m_labelNonRoom;
    Ref<CommonSprite> m_spScrollBg;
    Ref<MatchingFriendRoomViewer> m_viewer;
    Ref<CommonButton3> m_buttonUpdate, m_buttonCreateRoom;
};

}  // namespace game
