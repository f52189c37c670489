/*
 * Builds and drives a month grid of day cells, with the month's name, two arrows and a record
 * button. Init creates the objects once; after that m_selectMonthIndex, the months back from
 * m_today, decides what is shown. An arrow goes through ChangeSelectMonth to SetDateTime, which
 * writes the name, sets the arrows and lets FillGrid hand new dates to the same cells; then
 * m_onChangeMonth is told. FillGrid also places the single glow and the single icon that mark
 * today. Init has to run first, since the rest works on the objects it creates.
 */
#include "game/check/CheckChickenCalendarViewer.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/check/CheckCalendarDay.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/ui/CommonButtonCursor.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using Cell = CheckChickenCalendarViewer;

constexpr Vec3 DATE_SP_BG_POS{-150, 350};
constexpr Vec3 RECORD_POS{200, 350};
constexpr Vec3 ROOT_CONTAINER_POS{0, -120};
constexpr float WEEK_Y = 250.0f;
// The index is the column, so the first name must belong to the day for which WeekDay() gives 0.
constexpr std::string_view SP_DAY_OF_WEEK_NAME[] = {"week_1", "week_2", "week_3", "week_4",
                                                    "week_5", "week_6", "week_7"};
constexpr std::string_view SP_BUTTON_ENABLE = "cursor_1", SP_BUTTON_DISABLE = "cursor_2";

// The alpha of 0 is the hidden state: HideMark puts it back, and MarkToday fades up from there.
constexpr Color SP_TODAY_EFFECT_COLOR{0.3685272f, 1.0f, 0.0f, 0.0f};
constexpr float SP_TODAY_EFFECT_ALPHA_MAX = 0.5f, SP_TODAY_EFFECT_SCALE_MIN = 0.4f;
constexpr float SP_TODAY_ICON_TWEEN_DURATION = 0.4f;
constexpr float SP_TODAY_ICON_SCALE_MIN = 0.225f, SP_TODAY_ICON_SCALE_MAX = 0.275f;
constexpr Vec3 TODAY_ICON_OFFSET{20, -50};

constexpr auto LABEL_PARAM_DATE =
    CommonLabel::Look{32, 256, 32}.Outlined(WHITE, 3).Heavy().Spaced(0).At({0, -3});

// The middle column lies at 0: ROW_MAX / 2 is 3 in whole numbers, so column 0 is three widths to
// the left and column 6 three to the right.
float CellX(int32_t column) {
    return static_cast<float>(column - Cell::ROW_MAX / 2) * static_cast<float>(Cell::ContainerDay::WIDTH);
}

}  // namespace

// Opens the month's record: a round badge.
class CheckChickenCalendarViewer::RecordButton : public CommonButtonBase {
public:
    using CommonButtonBase::Init;
    void Init() override {
        CommonButtonBase::Init();
        SetBgImage("avatar_board_circle");
        m_spIcon = CommonSprite::Create(gameObject(), "Button", "icon_senseki", {0, 10});
        m_spText = CommonSprite::Create(gameObject(), "Button", "seiseki", {-4, -30});
        SetPressAction(Bind(this, [this] {
            m_spBg->transform().SetLocalScale(Scale(1.15f));
            m_spIcon->transform().SetLocalScale(Scale(1.1f));
        }));
    }
    // The base takes its depths first, so that icon and text lie above the badge.
    Order SetDepth(Order depth = 0) override {
        return SetDepths(CommonButtonBase::SetDepth(depth), m_spIcon, m_spText);
    }
    // Only the two parts that a press enlarges shrink back; the text never changes its size.
    void OnButtonRelease(GameObject*) override {
        for (const Ref<CommonSprite>& part : {m_spBg, m_spIcon})
            MyTween::Add(&part->gameObject(), 0.2f)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
    }

private:
    Ref<CommonSprite> m_spIcon, m_spText;
};

// --- Building ---

void CheckChickenCalendarViewer::Init(DateTime today) {
    // Has to be set before SetDateTime below, which counts the shown month from it.
    m_today = today;
    CreateHeader();
    for (int32_t day = 0; day < ROW_MAX; ++day)
        m_dayOfWeekTags.push_back(CommonSprite::Create(gameObject(), "AtlasMenuChicken",
                                                       SP_DAY_OF_WEEK_NAME[day], {CellX(day), WEEK_Y}));
    CreateGrid();
    // Comes after header, tags and grid, since it goes through all of them.
    SetDepth(0);
    SetDateTime();
}

void CheckChickenCalendarViewer::CreateHeader() {
    m_spDateBg = CommonSprite::Create(gameObject(), "UI", "settei_base_1", DATE_SP_BG_POS);
    m_spDateBg->gameObject().SetName("spDateBg");
    m_labelDate = CommonLabel::Create(m_spDateBg->gameObject(), LABEL_PARAM_DATE);
    // Places a button beside the name, 10 units clear of its edge: with a name plate 300 wide and
    // a button 60 wide, x is 360 / 2 + 10 = 190. The button is a child of the plate and moves with
    // it.
    auto arrow = [this](std::string name, int32_t move, float side) {
        auto* button = Util::CreateObject<CommonButtonCursor>(&m_spDateBg->gameObject(), std::move(name));
        button->Init();
        const int32_t x = (m_spDateBg->width() + button->m_spBg->width()) / 2 + 10;
        button->transform().SetLocalPosition({side * static_cast<float>(x), 0.0f});
        button->SetClickAction(Bind(this, [this, move] { ChangeSelectMonth(move); }));
        return button;
    };
    // Left is the past: a move of 1 raises the months back, and -1 on the right lowers them.
    m_buttonArrowL = arrow("Arrow L", 1, -1.0f);
    m_buttonArrowR = arrow("Arrow R", -1, 1.0f);
    m_buttonArrowR->m_spBg->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_buttonRecord = Util::CreateObject<RecordButton>(&gameObject(), "Button Record");
    m_buttonRecord->Init();
    m_buttonRecord->transform().SetLocalPosition(RECORD_POS);
}

void CheckChickenCalendarViewer::CreateGrid() {
    constexpr float HEIGHT = ContainerDay::HEIGHT;
    m_objRootContainer = Util::CreateGameObject(&gameObject(), "Root Container");
    m_objRootContainer->transform().SetLocalPosition(ROOT_CONTAINER_POS);
    // Cells run row by row from the top left, the order on which FillGrid relies. Cell 9 is in
    // column 2 of row 1, so it stands one width left of the middle and 1.5 heights above it.
    for (int32_t i = 0; i < ROW_MAX * COLUMN_MAX; ++i) {
        auto* cell = Util::CreateObject<ContainerDay>(m_objRootContainer.get(), "Day");
        cell->Init();
        cell->transform().SetLocalPosition(
            {CellX(i % ROW_MAX), (2.5f - static_cast<float>(i / ROW_MAX)) * HEIGHT});
        m_container.push_back(cell);
    }
    // Glow and icon share the cells' parent, so MarkToday can use a cell's local position for them
    // as it is.
    m_spTodayEffect = CommonSprite::CreatePlate(*m_objRootContainer, "MyEffect", "common_solid",
                                                ContainerDay::WIDTH, ContainerDay::HEIGHT);
    m_spTodayEffect->SetColor(SP_TODAY_EFFECT_COLOR);
    m_spTodayIcon = CommonSprite::Create(*m_objRootContainer, "Button", "kyounocheck_base");
    // With the pivot at its foot the icon stretches upwards when it bounces.
    m_spTodayIcon->SetPivot(Pivot::BOTTOM);

    auto line = [this](int32_t width, int32_t height, Vec3 pos) {
        m_lines.push_back(
            CommonSprite::CreatePlate(*m_objRootContainer, "UI", "common_solid", width, height, pos));
    };
    // One line on the upper edge of each week, from 3 heights down to -2; the lower edge of the
    // last week gets none.
    for (int32_t i = 0; i < COLUMN_MAX; ++i) line(660, 6, {0, (3.0f - static_cast<float>(i)) * HEIGHT});
    // Upright lines lie halfway between neighbouring columns, hence one fewer than there are
    // columns.
    for (int32_t i = 0; i < ROW_MAX - 1; ++i) line(6, 625, {(CellX(i) + CellX(i + 1)) * 0.5f, 0});
}

// The cells are gone through twice, so that lines and glow come between their pictures and their
// numbers. The icon of today is topmost.
Order CheckChickenCalendarViewer::SetDepth(Order depth) {
    depth = SetDepths(depth, m_spDateBg, m_dayOfWeekTags);
    for (const auto& cell : m_container) depth = cell->SetDepthSp(depth);
    depth = SetDepths(depth, m_lines, m_spTodayEffect, m_buttonArrowL, m_buttonArrowR, m_buttonRecord,
                      m_labelDate);
    for (const auto& cell : m_container) depth = cell->SetDepthNumabel(depth);
    return m_spTodayIcon->SetDepth(depth);
}

// Label and arrows are children of the plate and go along, while the record button stays.
// Keep::WORLD holds the header at its place on the screen under the new parent.
void CheckChickenCalendarViewer::SetDateBgSpParent(GameObject* parent) {
    GameObject& header = m_spDateBg->gameObject();
    header.SetParent(parent ? parent : &gameObject(), Keep::WORLD);
}

Order CheckChickenCalendarViewer::SetDateDepth(Order depth) {
    return SetDepths(depth, m_spDateBg, m_buttonArrowL, m_buttonArrowR, m_labelDate);
}

// --- Months ---

void CheckChickenCalendarViewer::ChangeSelectMonth(int32_t move) {
    // Index 0 is the month of m_today. A step beyond either end leaves the index as it is, but the
    // month is still shown and reported again.
    m_selectMonthIndex =
        std::clamp(m_selectMonthIndex + move, 0, Constants::CHECK_CHICKEN_CALENDAR_VIEW_MONTH - 1);
    SetDateTime();
    m_onChangeMonth(GetSelectDate());
}

void CheckChickenCalendarViewer::SetDateTime() {
    const DateTime shown = GetSelectDate();
    m_labelDate->SetParam(ParamType::TEXT, ToText(shown.Year()) + "年" + ToText(shown.Month()) + "月");
    // Passes the remembered state back in, because the arrows depend on the index, which may just
    // have changed.
    SetButtonEnable(m_buttonEnable);
    if (m_calendarUpdateEnabled) FillGrid(shown);
}

// Weeks that hold no day of the month stay empty.
void CheckChickenCalendarViewer::FillGrid(DateTime shown) {
    // The mark goes first, since the new month may not contain today and nothing else would take
    // it off its old cell.
    HideMark();
    // From the 17th this goes back 16 days, to the 1st.
    const DateTime first = shown.Date().AddDays(1 - shown.Day());
    const int32_t before = first.WeekDay(), days = first.DaysInMonth();
    for (int32_t i = 0; i < ROW_MAX * COLUMN_MAX; ++i) {
        ContainerDay& cell = *m_container[static_cast<size_t>(i)];
        // i / ROW_MAX * ROW_MAX is the first cell of the week. With 3 cells before the 1st and 30
        // days the month ends before cell 33: the week from cell 28 is filled to its end, the one
        // from 35 stays empty.
        if (i / ROW_MAX * ROW_MAX >= before + days) {
            cell.SetDateTimeNone();
            continue;
        }
        // Cells outside the month get its neighbours' days: with 3 cells before the 1st, cell 0 is
        // three days earlier.
        const DateTime date = first.AddDays(i - before);
        cell.SetDateTime(date, first);
        // m_today may carry a time of day, so only its date is compared.
        if (date == m_today.Date()) MarkToday(cell);
    }
}

// Stops the endless tweens before it resets the values, which they would otherwise go on changing.
// The scale and alpha set here are also those from which the next glow starts.
void CheckChickenCalendarViewer::HideMark() {
    Util::ClearMyTween(&m_spTodayEffect->gameObject());
    m_spTodayEffect->transform().SetLocalScale(Scale(SP_TODAY_EFFECT_SCALE_MIN));
    m_spTodayEffect->SetAlpha(SP_TODAY_EFFECT_COLOR.a);
    Util::ClearMyTween(&m_spTodayIcon->gameObject());
    m_spTodayIcon->gameObject().SetActive(false);
}

void CheckChickenCalendarViewer::MarkToday(const ContainerDay& cell) {
    if (m_selectMonthIndex != 0) return;  // a day of the next month, seen from the last one
    const Vec3 pos = cell.transform().LocalPosition();
    m_spTodayEffect->transform().SetLocalPosition(pos);
    MyTween* glow = MyTween::Add(&m_spTodayEffect->gameObject(), 1.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    glow->FadeUIWidget(SP_TODAY_EFFECT_ALPHA_MAX, &MyTween::EaseSineInOut)->Scale(Scale(1.0f));
    glow->SetPingPongDelay(0.1f);
    glow->SetLoopDelay(0.2f);
    // Once today has data the glow stays, but the icon remains hidden as HideMark left it.
    if (ServerUserCheckZodadoData::instance().ExistData(m_today)) return;

    const Vec3 iconPos = pos + TODAY_ICON_OFFSET;
    m_spTodayIcon->gameObject().SetActive(true);
    m_spTodayIcon->transform().SetLocalPosition(iconPos);
    // Starts wide and low; the tween makes it narrow and tall while lifting it by 10, then runs
    // back.
    m_spTodayIcon->transform().SetLocalScale({SP_TODAY_ICON_SCALE_MAX, SP_TODAY_ICON_SCALE_MIN, 1.0f});
    MyTween* bounce = MyTween::Add(&m_spTodayIcon->gameObject(), SP_TODAY_ICON_TWEEN_DURATION, 0.0f,
                                   MyTween::Loop::PING_PONG_LOOP);
    bounce->Scale({SP_TODAY_ICON_SCALE_MIN, SP_TODAY_ICON_SCALE_MAX, 1.0f}, &MyTween::EaseSineInOut)
        ->Move(iconPos + Vec3{0, 10}, &MyTween::EaseSineInOut);
    bounce->SetPingPongDelay(0.0f);
    bounce->SetLoopDelay(0.2f);
}

// Touches the cells alone; the month's name and the mark of today are renewed by SetDateTime.
void CheckChickenCalendarViewer::UpdateData() {
    for (const auto& cell : m_container) cell->UpdateData();
}

// --- Touches ---

void CheckChickenCalendarViewer::SetSelectAction(const Action<DateTime>& action) {
    // The cells are made once in Init and reused for each month, so one call after Init is enough.
    for (const auto& cell : m_container) cell->m_onSelectDay = action;
}

void CheckChickenCalendarViewer::SetRecordAction(Action<DateTime> action) {
    // The month is asked for at the click, so the action gets the one chosen by then.
    m_buttonRecord->SetClickAction(Bind(this, [this, action] { action(GetSelectDate()); }));
}

void CheckChickenCalendarViewer::SetHitEnable(bool enabled) {
    for (const auto& cell : m_container) cell->SetHitEnable(enabled);
}

void CheckChickenCalendarViewer::SetButtonEnable(bool enabled) {
    m_buttonEnable = enabled;
    const bool hasLater = m_selectMonthIndex > 0,
               hasEarlier = m_selectMonthIndex < Constants::CHECK_CHICKEN_CALENDAR_VIEW_MONTH - 1;
    // The picture tells only whether there is a month to go to; an arrow switched off by enabled
    // alone keeps its look.
    m_buttonArrowL->SetBgImage(hasEarlier ? SP_BUTTON_ENABLE : SP_BUTTON_DISABLE);
    m_buttonArrowR->SetBgImage(hasLater ? SP_BUTTON_ENABLE : SP_BUTTON_DISABLE);
    m_buttonArrowL->SetClickActionEnable(enabled && hasEarlier);
    m_buttonArrowR->SetClickActionEnable(enabled && hasLater);
    m_buttonRecord->SetClickActionEnable(enabled);
}

}  // namespace game
