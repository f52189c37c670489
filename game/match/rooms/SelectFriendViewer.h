// The page on which the room's maker says which of his friends may come in.
#pragma once
#include "game/match/rooms/MatchingFriendPlayerContainer.h"
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"

namespace game {

class CommonButton3;
class MatchingFriendPlayerViewer;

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

    // Friends report their state also when it stays what it was.
    void AddSelect() override;
    void SubSelect() override;
    void UpdateNumLabel();

private:
    Ref<MatchingFriendPlayerViewer> m_viewer;
    Ref<CommonSprite> m_spTitle, m_spSelectBg;
    Ref<CommonLabel> m_labelSelectNum, m_labelMsg;
    Ref<CommonButton3> m_buttonAllSelect, m_buttonAllDeselect;
    int32_t m_selectMax = 1;
    int32_t m_selectNum = 0;
};

}  // namespace game
