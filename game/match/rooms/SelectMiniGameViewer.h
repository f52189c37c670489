// The page on which the room's maker chooses its mini-games. He may choose more than there are rounds: chance
// then decides.
#pragma once
#include "game/core/Constants.h"
#include "game/match/rooms/MatchingSelectGameScrollContainer.h"
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"

namespace game {

class CommonButton3;
class MatchingSelectGameScrollViewer;

class MathingFriendSettingRoomMonitor::SelectMiniGameViewer
    : public Component,
      public MatchingSelectGameScrollContainer::GameViewObject::EventListner {
public:
    static constexpr std::string_view LABEL_SELECT_NUM_FORMAT = "{0}/{1} コ";
    static constexpr float SCROLL_VIEWER_OFFSET_Y = -170.0f;

    void Init(int32_t height, int32_t addHeight);
    Order SetDepth(Order depth = 0);
    Order SetSortingOrder(Order sortingOrder = 0);
    void SetHitEnable(bool enabled);
    void ResetPositionWithScroll();

    void SetSelectMax(int32_t count);  // how many are to be chosen
    std::vector<int32_t> GetSelectMiniGameList() const;
    void SelectAll();
    void UnSelectAll();
    void SaveSelectMiniGame();
    int32_t GetSelectNum() const { return static_cast<int32_t>(GetSelectMiniGameList().size()); }
    int32_t GetUnSelectNum() const { return m_selectMax - m_selectNum; }
    bool IsSelectComplete() const { return m_selectMax == m_selectNum; }

    bool CanSelect() override { return m_selectNum < m_selectMax; }
    void AddSelect() override { ChangeSelectNum(1); }
    void SubSelect() override { ChangeSelectNum(-1); }

private:
    void ChangeSelectNum(int32_t change);
    void SelectSaved();

    Ref<MatchingSelectGameScrollViewer> m_viewer;
    Ref<CommonSprite> m_spTitle, m_spSelectBg;
    Ref<CommonLabel> m_labelSelectNum, m_labelMsg;
    Ref<CommonButton3> m_buttonAllDeselect, m_buttonAllSelect;
    int32_t m_selectMax = Constants::GAME_ROUND_LIST.back();
    int32_t m_selectNum = 0;
};

}  // namespace game
