/*
 * Builds a page of four lists, one per room rule, and translates between the row a list reports
 * and the value or stored setting behind it. Init seeds the sheets with the rows saved last time;
 * from then on the sheets hold the choice, and the getters and SaveSelectModeData ask them afresh.
 * Init must therefore run before the other non-static methods.
 */
#include "game/match/rooms/SelectModeViewer.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/core/Constants.h"
#include "game/record/FriendBattleSettingSaveData.h"

namespace game {
namespace {

using SaveType = FriendBattleSettingSaveData::SaveType;

template <class List>
ListSheet::Texts ToTexts(const List& list) {
    return {list.begin(), list.end()};
}

}  // namespace

using SelectModeViewer = MathingFriendSettingRoomMonitor::SelectModeViewer;

ListSheet::Texts SelectModeViewer::RoundTexts() { return ToTexts(Constants::GAME_ROUND_LIST_STR); }
ListSheet::Texts SelectModeViewer::GameSelectTexts() { return ToTexts(Constants::GAME_SELECT_TYPE_LIST_STR); }
ListSheet::Texts SelectModeViewer::TorimakiTexts() {
    return ToTexts(Constants::GAME_SELECT_TORIMAKI_MODE_STR);
}
// Keeps the order of the number list, so the row picked is also the index that GetSelectJoinMaxNum
// looks up. An entry of 4 reads "4人".
ListSheet::Texts SelectModeViewer::JoinNumTexts() {
    ListSheet::Texts texts;
    for (int32_t num : Constants::REALTIME_MATCHING_FRIEND_NUM_LIST) texts.push_back(ToText(num) + "人");
    return texts;
}

void SelectModeViewer::Init(int32_t height) {
    m_spTitle = CommonSprite::Create(gameObject(), "UI", "taisensettei",
                                     {0.0f, static_cast<float>(height / 2 - 100)});
    const FriendBattleSettingSaveData& saved = FriendBattleSettingSaveData::instance();
    // Stores the new sheet in the member passed in and returns a plain pointer, so that the Init
    // of that sheet type, with or without a message, can follow at once.
    auto place = [&]<class Sheet>(Ref<Sheet>& sheet, std::string name, float y) {
        sheet = Util::CreateObject<Sheet>(&gameObject(), std::move(name));
        sheet->transform().SetLocalPosition({0.0f, y});
        return sheet.get();
    };
    place(m_sheetRoundSelect, "RoundNum", 240.0f)
        ->Init(SELECT_MODE_SHEET_TITLE_ROUND, SHEET_MSG_RAUND, RoundTexts(),
               saved.GetIndex(SaveType::MODE_SELECT_GAME_ROUND_LIST_INDEX), 0);
    place(m_sheetGameSelect, "Game", 40.0f)
        ->Init(SELECT_MODE_SHEET_TITLE_GAME, GameSelectTexts(),
               saved.GetIndex(SaveType::MODE_SELECT_GAME_SELECT_TYPE_INDEX), 1);
    place(m_sheetJoinNumSelect, "JoinNum", -160.0f)
        ->Init(SELECT_MODE_SHEET_TITLE_PLAYER_NUM, JoinNumTexts(),
               saved.GetIndex(SaveType::MODE_SELECT_PHTON_MATCHING_FRIEND_NUM_LIST_INDEX), 2);
    place(m_sheetTorimakiSelect, "Torimaki", -360.0f)
        ->Init(SELECT_MODE_SHEET_TITLE_TORIMAKI, SHEET_MSG_TORIMAKI, TorimakiTexts(),
               saved.GetIndex(SaveType::MODE_SELECT_TORIMAKI), 3);
}

Order SelectModeViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spTitle, m_sheetRoundSelect, m_sheetGameSelect, m_sheetJoinNumSelect,
                     m_sheetTorimakiSelect);
}

void SelectModeViewer::SetHitEnable(bool enabled) {
    // A braced list in a range-for needs one element type, so the ListMsgSheet pointers are cast
    // to ListSheet by hand.
    for (ListSheet* sheet :
         {static_cast<ListSheet*>(m_sheetRoundSelect.get()), m_sheetGameSelect.get(),
          m_sheetJoinNumSelect.get(), static_cast<ListSheet*>(m_sheetTorimakiSelect.get())})
        sheet->SetHitEnable(enabled);
}

// The row index is read as the enum's number, so the texts must stand in the enum's order. An
// index without an enumerator gives RANDOM.
Constants::GameSelectType SelectModeViewer::GetGameSelectType() const {
    return EnumFrom<Constants::GameSelectType>(m_sheetGameSelect->GetSelectIndex())
        .value_or(Constants::GameSelectType::RANDOM);
}

int32_t SelectModeViewer::GetSelectJoinMaxNum() const {
    constexpr auto& NUMS = Constants::REALTIME_MATCHING_FRIEND_NUM_LIST;
    // With three numbers in the list, an index of -1 gives the first and 5 the third. The list
    // must not be empty, as clamp needs an upper bound of at least 0.
    return NUMS[static_cast<size_t>(
        std::clamp(m_sheetJoinNumSelect->GetSelectIndex(), 0, static_cast<int32_t>(NUMS.size()) - 1))];
}

// Stores row indices under the keys that Init reads, so reordering a list changes what an older
// save means. Save comes once, after the four have been set.
void SelectModeViewer::SaveSelectModeData() {
    FriendBattleSettingSaveData& saved = FriendBattleSettingSaveData::instance();
    saved.SetParam(SaveType::MODE_SELECT_GAME_ROUND_LIST_INDEX, m_sheetRoundSelect->GetSelectIndex(), false);
    saved.SetParam(SaveType::MODE_SELECT_GAME_SELECT_TYPE_INDEX, m_sheetGameSelect->GetSelectIndex(), false);
    saved.SetParam(SaveType::MODE_SELECT_PHTON_MATCHING_FRIEND_NUM_LIST_INDEX,
                   m_sheetJoinNumSelect->GetSelectIndex(), false);
    saved.SetParam(SaveType::MODE_SELECT_TORIMAKI, m_sheetTorimakiSelect->GetSelectIndex(), false);
    saved.Save();
}

}  // namespace game
