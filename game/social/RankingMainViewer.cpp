/*
 * Shows one ranking at a time under a season title and a row of tab buttons. Each list's rows are
 * built once by CreateRows, kept in m_containers by the list's key and only switched on and off
 * afterwards. The button for more and the gap are shared by all lists and adapted in
 * ChangeViewList. Hit states, depths and sorting orders go only to the rows of m_activeKey and the
 * shared parts, so they have to be given again after each change.
 */
#include "game/social/RankingMainViewer.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/core/MyTween.h"
#include "game/record/UserSaveData.h"
#include "game/ui/ScrollViewerMargin.h"

namespace game {
namespace {

using Ranking = ServerRankingDataManager;

constexpr std::string_view LABEL_PARAM_TITLE_FORMAT = "{0}月シーズン{1}  {2}～{3}";
constexpr std::string_view LABEL_PARAM_TITLE_SEASON_OFF_FORMAT = "{0}月シーズン{1}  終了";
constexpr auto LABEL_PARAM_TITLE =
    CommonLabel::Look{28, 420, 28, Color::Rgb(0x12366B)}.Outlined(WHITE, 1.5f).Heavy().Italic().Spaced(0);
constexpr float SELECT_BUTTON_DEFAULT_POS_X = 270.0f, SELECT_BUTTON_DEFAULT_OFFSET_X = 180.0f;
constexpr int32_t SELECT_BUTTON_DEFAULT_POS_Y = 378, TITLE_Y = 472;
constexpr float SELECT_BUTTON_SCALE = 0.9f;

// The list sorts by these names; a row's is its place.
constexpr std::string_view TOP_NAME = "-1", MORE_NAME = "99999", BOTTOM_NAME = "100000";

// A season of value 3 from 1 July to 31 July reads "7月シーズン3  7/1～7/31" while it runs and "7月シーズン3
// 終了" in the off-season. The month is that of the start date.
std::string TitleOf(const ServerSeasonMstData::Data* season, DateTime now) {
    if (!season) return "開催されていません";
    auto day = [](DateTime date) { return Format("{0}/{1}", date.Month(), date.Day()); };
    const int32_t month = season->m_startDate.Month();
    return season->IsOffSeason(now) ? Format(LABEL_PARAM_TITLE_SEASON_OFF_FORMAT, month, season->m_seasonVal)
                                    : Format(LABEL_PARAM_TITLE_FORMAT, month, season->m_seasonVal,
                                             day(season->m_startDate), day(season->m_endDate));
}

// The places turn up one after the other, as on a scoreboard.
void TurnUp(GameObject& row, size_t place) {
    // Place 0 starts at once, place 3 after 0.15 seconds, and from place 8 on all start after 0.4
    // seconds, so a list of 100 isn't still turning up seconds later.
    constexpr float TURN_TIME = 0.25f, STEP_TIME = 0.05f;
    constexpr size_t SEEN_AT_ONCE = 8;
    row.SetActive(true);
    // A list may be left and opened again before its rows have turned up; the old tween must not
    // go on working at the same scale.
    Util::ClearMyTween(&row);
    row.transform().SetLocalScale({1.0f, 0.01f, 1.0f});
    MyTween::Add(&row, TURN_TIME, STEP_TIME * static_cast<float>(std::min(place, SEEN_AT_ONCE)))
        ->Scale(Scale(1.0f), &MyTween::EaseBackOut);
}

}  // namespace

RankingSelectButton::PosType RankingList::Tab() const {
    using PosType = RankingSelectButton::PosType;
    // For areas and groups the view type doesn't matter; it only parts friends from all players.
    if (rtype == Ranking::RankingType::AREA) return PosType::AREA;
    if (rtype == Ranking::RankingType::PLEASURE) return PosType::SEPCIAL;
    return vtype == Ranking::RankingViewType::FRIEND ? PosType::FRIEND : PosType::ZENKOKU;
}

void RankingMainViewer::Init(Order scrollPanelDepth, int32_t addHeight, Row<ServerSeasonMstData::Data> season,
                             DateTime now, Actions actions) {
    m_spTitleBg = CommonSprite::Create(gameObject(), "Ranking", "season_board",
                                       {142.0f, static_cast<float>(addHeight / 2 + TITLE_Y)});
    m_labelTitle =
        CommonLabel::Create(m_spTitleBg->gameObject(), LABEL_PARAM_TITLE, TitleOf(season.get(), now));
    m_labelTitle->transform().SetLocalPosition({0.0f, -1.0f});
    m_labelTitle->transform().SetLocalAngles({0.0f, 0.0f, 0.77f});
    m_labelTitle->transform().SetLocalScale({1.0f, 1.15f, 1.0f});

    for (PosType posType : EnumValues<PosType>()) {
        auto* button = CommonButtonBase::CreateObject<RankingSelectButton>(&gameObject());
        button->gameObject().SetName(std::string(EnumName(posType)));
        // Copied for each button; a move would leave all but the first without an action.
        button->Init(posType, actions.onActionTopButton);
        button->SetSwitchButton(posType == PosType::ZENKOKU);
        // The count before the push serves as the column: x is -270, -90, 90 and 270 for the four
        // tabs.
        button->transform().SetLocalPosition(
            {-SELECT_BUTTON_DEFAULT_POS_X +
                 SELECT_BUTTON_DEFAULT_OFFSET_X * static_cast<float>(m_buttonSelects.size()),
             static_cast<float>(addHeight / 2 + SELECT_BUTTON_DEFAULT_POS_Y)});
        button->transform().SetLocalScale(Scale(SELECT_BUTTON_SCALE));
        m_buttonSelects.push_back(button);
    }
    m_viewer = BaseScrollOnlyViewer::CreateObject<ScrollViewer>(&gameObject());
    m_viewer->Init(scrollPanelDepth, addHeight, std::move(actions.onClickMore),
                   std::move(actions.onClickUser));
}

void RankingMainViewer::ChangeViewList(const RankingList& list) {
    // Takes the index for the PosType, so the buttons have to stay in the order of the enum, as
    // Init made them.
    for (size_t i = 0; i < m_buttonSelects.size(); ++i)
        m_buttonSelects[i]->SetSwitchButton(static_cast<PosType>(i) == list.Tab());
    m_viewer->ChangeViewList(list);
}

void RankingMainViewer::SetHitEnable(bool enabled) {
    m_viewer->SetHitEnable(enabled);
    for (const auto& button : m_buttonSelects) button->SetClickActionEnable(enabled);
}

Order RankingMainViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_viewer, m_spTitleBg, m_labelTitle, m_buttonSelects);
}

Order RankingMainViewer::SetSortingOrder(Order order) { return m_viewer->SetSortingOrder(order); }

// --- The list ---

void RankingMainViewer::ScrollViewer::Init(Order scrollPanelDepth, int32_t addHeight, Action<> onClickMore,
                                           Action<int32_t> onClickUser) {
    width = WIDTH;
    height = HEIGHT + addHeight;
    m_onClickUser = std::move(onClickUser);
    Init(scrollPanelDepth);
    m_panelScroll->transform().SetLocalPosition({-22.0f, 0.0f});
    m_scrollbar->transform().SetLocalPosition({WIDTH / 2.0f - 10.0f, -40.0f});
    m_scrollbar->SetHeight(height - 120);
    // By number the order is -1, the places, 99999, 100000; as text 10 would come before 2 and
    // 100000 before 99999.
    m_grid->sortByNumber = true;

    GameObject* parent = &m_scrollView->gameObject();
    m_containerButtonMore = BaseScrollContainer::CreateObject<RankingButtonContainer>(parent, false);
    m_containerButtonMore->Init(m_scrollView.get(), std::move(onClickMore));
    m_containerButtonMore->gameObject().SetName(std::string(MORE_NAME));
    m_containerMiddle = BaseScrollContainer::CreateObject<RankingMiddleContainer>(parent, false);
    m_containerMiddle->Init(m_scrollView.get());
    ScrollViewerMargin margin(this, RankingScrollContainer::WIDTH, RankingScrollContainer::HEIGHT);
    margin.ChangeName(ScrollViewerMargin::MarginPos::TOP, std::string(TOP_NAME));
    margin.ChangeName(ScrollViewerMargin::MarginPos::BOTTOM, std::string(BOTTOM_NAME));
    margin.ApplyGrid(false);
}

void RankingMainViewer::ScrollViewer::ChangeViewList(const RankingList& list) {
    const std::string key = list.Key();
    if (key == m_activeKey) return;
    for (const auto& row : m_containers.Get(m_activeKey)) row->gameObject().SetActive(false);
    m_activeKey = key;
    if (!m_containers.Contains(key)) m_containers.Set(key, CreateRows(list));
    const Rows rows = m_containers.Get(key);
    for (size_t i = 0; i < rows.size(); ++i) TurnUp(rows[i]->gameObject(), i);
    ShowMessage(rows.empty() ? "まだ記録がありません" : "");

    // The player's own place may lie far below the rows that are listed.
    const int32_t count = static_cast<int32_t>(list.rnum);
    const auto own = Ranking::instance().GetPlayerData(key, UserSaveData::instance().m_id());
    // Say the count is 5: place 6 follows directly and needs no gap; place 42 does, and the gap is
    // then named 41 to sort between 5 and 42.
    const bool hasGap = own && own->m_rank > count + 1;
    m_containerMiddle->gameObject().SetActive(hasGap);
    if (hasGap) m_containerMiddle->gameObject().SetName(ToText(own->m_rank - 1));
    // Offered only under a short list that is full: 3 rows where 5 were asked for mean there is
    // nothing more to fetch.
    m_containerButtonMore->gameObject().SetActive(list.rnum == Ranking::GetNumType::GET_5 &&
                                                  rows.size() >= static_cast<size_t>(count));
    // Rows just built have no depth or order yet, so the values last given to the viewer are
    // handed out anew.
    SetDepth(m_baseDepth);
    SetSortingOrder(m_baseSortingOrder);
    ResetPositionWithScroll();
}

RankingMainViewer::ScrollViewer::Rows RankingMainViewer::ScrollViewer::CreateRows(const RankingList& list) {
    Rows rows;
    // The type of the pointer passed in picks the container. The row is stored under its base type
    // but returned as its own, because the Init to call belongs to the derived class.
    auto create = [&]<class Container>(Container*& row) {
        row = BaseScrollContainer::CreateObject<Container>(&m_scrollView->gameObject());
        rows.push_back(row);
        return row;
    };
    if (list.rtype == Ranking::RankingType::PLEASURE) {
        RankingPleasureContainer* row = nullptr;
        for (const auto& group : Ranking::instance().GetPleasureDatas(list.Key()))
            create(row)->Init(m_scrollView.get(), group);
    } else {
        RankingPlayerContainer* row = nullptr;
        for (const auto& player : Ranking::instance().GetPlayerDatas(list.Key()))
            create(row)->Init(m_scrollView.get(), player, m_onClickUser);
    }
    return rows;
}

void RankingMainViewer::ScrollViewer::SetHitEnable(bool enabled) {
    // Rows of hidden lists keep their last state. A list changed while input is locked gets its
    // rows enabled when the routine unlocks it.
    for (const auto& row : m_containers.Get(m_activeKey)) row->SetHitEnable(enabled);
    m_containerButtonMore->SetHitEnable(enabled);
    m_containerMiddle->SetHitEnable(enabled);
}

// What is alike in all rows is drawn together.
Order RankingMainViewer::ScrollViewer::SetDepthContainer(Order depth) {
    using Step = Order (BaseScrollContainer::*)(Order);
    depth = SetDepths(depth, m_containerButtonMore, m_containerMiddle);
    const Rows rows = m_containers.Get(m_activeKey);
    // One pass over all rows per kind of part, each going on where the last ended. The functions
    // are virtual, so each pointer calls the row's own override.
    for (Step step : {&BaseScrollContainer::SetDepthBgSp, &BaseScrollContainer::SetDepthSp,
                      &BaseScrollContainer::SetDepthLabel, &BaseScrollContainer::SetDepthNumlabel})
        for (const auto& row : rows) depth = (row.get()->*step)(depth);
    return depth;
}

// Boards, then figures, then places.
Order RankingMainViewer::ScrollViewer::SetSortingOrder(Order order) {
    const Order figures = BaseScrollOnlyViewer::SetSortingOrder(order);
    for (const auto& row : m_containers.Get(m_activeKey)) row->SetSortingOrder(figures);
    // The rows use two orders, figures and figures + 1 for the places, so the next free one is
    // figures + 2: from 20 it is 22.
    return figures + 2;
}

}  // namespace game
