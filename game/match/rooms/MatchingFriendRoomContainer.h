// A friend's room in a list: who has made it, and a button that leads in.
#pragma once
#include <string>

#include "game/net/FriendRoomData.h"
#include "game/social/FriendFigure.h"
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/CommonButton3.h"

namespace game {

class MatchingFriendRoomContainer : public BaseScrollContainer {
public:
    static constexpr int32_t SP_BG_WIDTH = 700;
    // The viewer's grid cells are 700 by 125, so rows of this size leave 10 between them.
    static constexpr int32_t SP_BG_HEIGHT = 115;

    int32_t width() const override { return SP_BG_WIDTH; }
    int32_t height() const override { return SP_BG_HEIGHT; }
    void Init(ScrollView* scrollView) override;
    void SetData(std::string roomName, const FriendRoomData& data);

    Order SetDepthLabel(Order depth = 0) override { return m_labelCreateName->SetDepth(depth); }
    Order SetDepthButtonSp(Order depth = 0) override { return m_buttonInRoom->SetDepth(depth); }
    // The figure is placed by sorting order, while the label and button go by depth; the viewer
    // gives every row the same order.
    Order SetSortingOrder(Order order) { return m_kigurumi->SetSortingOrder(order); }
    void SetHitEnable(bool enabled) override;

    // Called with the room's name and settings on a press; the viewer sets it when it creates the
    // row.
    Action<std::string, FriendRoomData> m_onEnter;

private:
    Ref<CommonLabel> m_labelCreateName;
    Ref<CommonButton3::Ver2> m_buttonInRoom;
    Ref<FriendFigure> m_kigurumi;
    std::string m_roomName;
    FriendRoomData m_friendRoomData;
};

}  // namespace game
