/*
 * Lays out a room's settings as four tilted sheets above a scrolling list of game tiles, with a
 * question below that depends on who is looking. The sheets hold the choices as list indices:
 * SetRoomData turns the room's values into them, and GetRoomData turns them back. The tile list
 * creates its tiles once, in Init, and SetData then just picks, places and hides them. Init
 * therefore has to come before any other call.
 */
#include "game/match/rooms/ConfirmRoomSettingViewer.h"

#include <algorithm>

#include "engine/widget/UIPanel.h"
#include "game/core/ConstantTable.h"
#include "game/core/Constants.h"
#include "game/match/rooms/SelectModeViewer.h"

namespace game {
namespace {

using LabelParam = CommonLabel::ParamType;

constexpr float SHEET_TILT = -2.0f;
constexpr ConstantTable<MathingFriendSettingRoomMonitor::MsgType, std::string_view, 3> LABEL_PARAM_MSG_TEXT{{{
    {MathingFriendSettingRoomMonitor::MsgType::JOIN, "この設定の部屋に入室しますか？"},
    {MathingFriendSettingRoomMonitor::MsgType::CREATE, "この設定で部屋を作成しますか？"},
    {MathingFriendSettingRoomMonitor::MsgType::INFO, ""},
}}};
constexpr auto LABEL_PARAM_MSG = CommonLabel::Look{32, 700, 32, WHITE}.Outlined(BLACK, 2).Spaced(0);

}  // namespace

using ConfirmRoomSettingViewer = MathingFriendSettingRoomMonitor::ConfirmRoomSettingViewer;

void ConfirmRoomSettingViewer::Init(int32_t height, int32_t addHeight) {
    // Four gaps use up half of addHeight. With height 1000 and addHeight 80, top is 500 and gap
    // 10, so the sheets stand at 330, 230, 130 and 30.
    const int32_t top = height / 2, gap = addHeight / 8;
    m_spTitle =
        CommonSprite::Create(gameObject(), "UI", "heyanosettei", {0.0f, static_cast<float>(top - 60)});
    // The selections given to the sheets here last until SetRoomData replaces them.
    m_sheetRoundSelect = CreateSheet("RoundNum", SELECT_MODE_SHEET_TITLE_ROUND,
                                     SelectModeViewer::RoundTexts(), 2, 0, top - gap - 160);
    m_sheetGameSelect = CreateSheet("Game", SELECT_MODE_SHEET_TITLE_GAME, SelectModeViewer::GameSelectTexts(),
                                    1, 1, top - 2 * gap - 250);
    m_sheetJoinNumSelect = CreateSheet("JoinNum", SELECT_MODE_SHEET_TITLE_PLAYER_NUM,
                                       SelectModeViewer::JoinNumTexts(), 8, 2, top - 3 * gap - 340);
    m_sheetTorimakiSelect = CreateSheet("Torimaki", SELECT_MODE_SHEET_TITLE_TORIMAKI,
                                        SelectModeViewer::TorimakiTexts(), 0, 3, top - 4 * gap - 430);

    m_viewer = Util::CreateObject<MiniGameViewer>(&gameObject(), "Viewer");
    // The list gets the other half of addHeight and moves down by half its own growth. For 80 it
    // becomes 460 high and stands at -225.
    m_viewer->Init(0, addHeight / 2);
    m_viewer->transform().SetLocalPosition({0.0f, static_cast<float>(-(addHeight / 4 + 205))});

    m_labelMsg = CommonLabel::Create(gameObject(), LABEL_PARAM_MSG);
    m_labelMsg->transform().SetLocalPosition({0.0f, static_cast<float>(-(top - 45))});
    SetMessageType(MsgType::CREATE);
}

ListSheet* ConfirmRoomSettingViewer::CreateSheet(std::string name, std::string_view title,
                                                 std::vector<std::string> texts, int32_t index, int32_t place,
                                                 int32_t y) {
    auto* sheet = Util::CreateObject<ListSheet>(&gameObject(), std::move(name));
    sheet->Init(title, std::move(texts), index, place);
    sheet->ViewOnly();
    sheet->transform().SetLocalPosition({0.0f, static_cast<float>(y)});
    sheet->transform().SetLocalAngles({0.0f, 0.0f, SHEET_TILT});
    return sheet;
}

Order ConfirmRoomSettingViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spTitle, m_viewer, m_sheetRoundSelect, m_sheetGameSelect, m_sheetJoinNumSelect,
                     m_sheetTorimakiSelect, m_labelMsg);
}

Order ConfirmRoomSettingViewer::SetSortingOrder(Order sortingOrder) {
    // Takes two orders, one for the scroll panel and one for what lies on it. From 10 it uses 10
    // and 11 and returns 12.
    m_viewer->SetScrollPanelDepth(sortingOrder);
    m_viewer->SetSortingOrder(sortingOrder + 1);
    return sortingOrder + 2;
}

void ConfirmRoomSettingViewer::SetHitEnable(bool enabled) { m_viewer->SetRowsHitEnable(enabled); }
void ConfirmRoomSettingViewer::ResetPositionWithScroll() { m_viewer->ResetPositionWithScroll(); }

// --- The settings ---

void ConfirmRoomSettingViewer::SetRoomData(const FriendRoomData& data, MsgType type) {
    constexpr auto& NUMS = Constants::REALTIME_MATCHING_FRIEND_NUM_LIST;
    m_sheetRoundSelect->SetSelectIndex(data.m_gameRoundListIndex);
    m_sheetGameSelect->SetSelectIndex(static_cast<int32_t>(data.m_gameSelectType));
    // The sheet wants a position, not the number of players itself. The number has to be in the
    // list, because GetRoomData uses the position directly as an index into it.
    m_sheetJoinNumSelect->SetSelectIndex(
        static_cast<int32_t>(std::ranges::find(NUMS, data.m_joiunMaxNum) - NUMS.begin()));
    m_sheetTorimakiSelect->SetSelectIndex(data.m_torimakiIndex);
    // The tile list needs the number of rounds, so the index is looked up first; it must be valid
    // for GAME_ROUND_LIST.
    m_viewer->SetData(data.m_minigameIds,
                      Constants::GAME_ROUND_LIST[static_cast<size_t>(data.m_gameRoundListIndex)]);
    SetMessageType(type);
}

FriendRoomData ConfirmRoomSettingViewer::GetRoomData() const {
    FriendRoomData data;
    data.m_gameRoundListIndex = m_sheetRoundSelect->GetSelectIndex();
    data.m_gameSelectType = static_cast<Constants::GameSelectType>(m_sheetGameSelect->GetSelectIndex());
    data.m_minigameIds = m_viewer->GetData();
    data.m_joiunMaxNum = Constants::REALTIME_MATCHING_FRIEND_NUM_LIST[static_cast<size_t>(
        m_sheetJoinNumSelect->GetSelectIndex())];
    data.m_torimakiIndex = m_sheetTorimakiSelect->GetSelectIndex();
    return data;
}

void ConfirmRoomSettingViewer::SetMessageType(MsgType type) {
    // A type that the table lacks gives an empty text, just as INFO does.
    m_labelMsg->SetParam(LabelParam::TEXT, LABEL_PARAM_MSG_TEXT.Get(type, ""));
}

int32_t ConfirmRoomSettingViewer::GetRoomSettingRoundIndex() const {
    return m_sheetRoundSelect->GetSelectIndex();
}

// --- The games ---

void ConfirmRoomSettingViewer::MiniGameViewer::Init(Order scrollPanelDepth, int32_t addHeight) {
    InitList(scrollPanelDepth, HEIGHT + addHeight);
    for (const auto& game : ServerMiniGameMstData::instance().GetDataListSortViewNo())
        AddTile(game->m_id)->SetData(game);
    for (int32_t round = 1; round <= Constants::GAME_ROUND_LIST.back(); ++round)
        AddTile(-round)->SetDataViewOnly(nullptr, false);
    int32_t index = 0;
    for (const auto& [key, tile] : m_gameViewObjects) Place(*tile, index++);
    MatchingGameTileViewer::SetHitEnable(false);
    SetDepth(0);
}

void ConfirmRoomSettingViewer::MiniGameViewer::SetData(const std::vector<int32_t>& ids, int32_t rounds) {
    // More games than rounds means that not all of them can be played, and each chosen tile is
    // told so.
    const bool overRandam = static_cast<int32_t>(ids.size()) > rounds;
    int32_t placed = 0;
    for (const auto& [key, tile] : m_gameViewObjects) {
        if (key > 0 ? std::ranges::count(ids, key) > 0 : placed < rounds) {
            if (key > 0) tile->SetDataViewOnly(tile->m_mstData, overRandam);
            Place(*tile, placed++);
        } else {
            tile->gameObject().SetActive(false);
        }
    }
    // Rounds up, so that a partly filled row counts as a whole one. If a row held 4, 5 tiles would
    // give (5 + 3) / 4 = 2, and no tiles would give 0.
    HideRows(static_cast<size_t>((placed + MatchingSelectGameScrollContainer::GAME_VIEW_OBJ_MAX - 1) /
                                 MatchingSelectGameScrollContainer::GAME_VIEW_OBJ_MAX));
    ResetPositionWithScroll();
}

}  // namespace game
