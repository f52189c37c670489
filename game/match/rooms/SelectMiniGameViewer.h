// The page on which the room's maker chooses its mini-games. He may choose more than there are rounds: chance
// then decides.
#pragma once
#include "game/core/Constants.h"
#include "game/match/rooms/MatchingSelectGameScrollContainer.h"
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"
#include "game/match/rooms/SelectionParts.h"

namespace game {

// A declaration suffices, as the inline methods below reach the list through
// GetSelectMiniGameList, which is defined in the .cpp.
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
    // Builds the whole list of ids to count it, so the number always agrees with the tiles.
    int32_t GetSelectNum() const { return static_cast<int32_t>(GetSelectMiniGameList().size()); }
    // Goes below zero when more are chosen than asked for: 5 wanted and 7 chosen gives -2.
    int32_t GetUnSelectNum() const { return m_selectMax - GetSelectNum(); }
    bool IsSelectComplete() const { return m_selectMax == GetSelectNum(); }

    // False at the maximum and also beyond it.
    bool CanSelect() override { return GetSelectNum() < m_selectMax; }
    void AddSelect() override { UpdateNumLabel(); }
    void SubSelect() override { UpdateNumLabel(); }

private:
    void UpdateNumLabel();
    void SelectSaved();

    Ref<MatchingSelectGameScrollViewer> m_viewer;
    SelectionParts m_parts;
    // The last entry of the round list holds until SetSelectMax is called; the label written in
    // Init already uses it.
    int32_t m_selectMax = Constants::GAME_ROUND_LIST.back();
};

}  // namespace game
