// The page on which the room's maker says which of his friends may come in.
#pragma once
#include "game/match/rooms/MatchingFriendPlayerContainer.h"
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"
#include "game/match/rooms/SelectionParts.h"

namespace game {

// The name is enough here; the full class is included where its methods are called.
class MatchingFriendPlayerViewer;

// The page is itself the list's listener, handed over in Init.
class MathingFriendSettingRoomMonitor::SelectFriendViewer
    : public Component,
      public MatchingFriendPlayerContainer::OtherUserObject::EventListner {
public:
    static constexpr std::string_view LABEL_SELECT_NUM_FORMAT = "{0}/{1} 匹";
    static constexpr float SCROLL_VIEWER_OFFSET_Y = -120.0f;

    void Init(int32_t height, int32_t addHeight);
    Order SetDepth(Order depth = 0);
    Order SetSortingOrder(Order sortingOrder = 0);
    void SetHitEnable(bool enabled);
    void ResetPositionWithScroll();
    std::vector<int32_t> GetSelectList() const;

    // Adding and removing end alike, because the label is counted afresh and not stepped up or
    // down.
    void AddSelect() override { UpdateNumLabel(); }
    void SubSelect() override { UpdateNumLabel(); }
    void UpdateNumLabel();

private:
    // Null until Init, and nearly every method here goes through it unchecked.
    Ref<MatchingFriendPlayerViewer> m_viewer;
    SelectionParts m_parts;
};

}  // namespace game
