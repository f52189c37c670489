// The page with the four rules of a room: how many games, who chooses them, how many players, and whether
// onlookers may tease. It begins with the rules of last time.
#pragma once
#include "game/core/ConstantsType.h"
#include "game/match/rooms/ListSheet.h"
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"

namespace game {

class MathingFriendSettingRoomMonitor::SelectModeViewer : public Component {
public:
    static constexpr std::string_view SHEET_MSG_RAUND =
        "ラウンド数によって終了時に表示される\n広告数が増える場合があります";
    static constexpr std::string_view SHEET_MSG_TORIMAKI =
        "観戦者のとき、画面タップでトリマキを\n出してプレイヤーの邪魔ができます";

    // The texts of each rule's values.
    static ListSheet::Texts RoundTexts();
    static ListSheet::Texts GameSelectTexts();
    static ListSheet::Texts JoinNumTexts();
    static ListSheet::Texts TorimakiTexts();

    void Init(int32_t height);
    Order SetDepth(Order depth = 0);
    Order SetSortingOrder(Order sortingOrder = 0) { return sortingOrder; }
    void SetHitEnable(bool enabled);

    int32_t GetRoundSelectIndex() const { return m_sheetRoundSelect->GetSelectIndex(); }
    ConstantsType::GameSelectType GetGameSelectType() const;
    int32_t GetSelectJoinMaxNum() const;
    int32_t GetSelectTorimakiIndex() const { return m_sheetTorimakiSelect->GetSelectIndex(); }
    void SaveSelectModeData();

private:
    Ref<CommonSprite> m_spTitle;
    Ref<ListMsgSheet> m_sheetRoundSelect;
    Ref<ListSheet> m_sheetGameSelect, m_sheetJoinNumSelect;
    Ref<ListMsgSheet> m_sheetTorimakiSelect;
};

}  // namespace game
