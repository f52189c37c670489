// A month of checks, a cell a day: the animal that the player was on that day, and his points. Today's cell
// glows, and bounces until its check is done. Arrows turn back up to eleven months.
#pragma once
#include <array>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonButtonCursor;
class CommonLabel;
class CommonSprite;

class CheckChickenCalendarViewer : public Component {
public:
    static constexpr int32_t ROW_MAX = 7;     // days of a week
    static constexpr int32_t COLUMN_MAX = 6;  // weeks that a month may touch
    class ContainerDay;
    class RecordButton;

    void Init(DateTime today);        // the day of the check, which may have begun before midnight
    Order SetDepth(Order depth = 0);  // gives the next free one

    DateTime GetSelectDate() const { return m_today.AddMonths(-m_selectMonthIndex); }
    void ChangeSelectMonth(int32_t move);  // 1 is a month further back
    void SetDateTime();                    // shows the chosen month
    void UpdateData();                     // reads the days anew
    // Off, the arrows change the month's name only, and whoever hears m_onChangeMonth.
    void SetCalendarUpdateEnabled(bool enabled) { m_calendarUpdateEnabled = enabled; }

    void SetSelectAction(const Action<DateTime>& action);  // a day was tapped
    void SetRecordAction(Action<DateTime> action);         // the month's record is wanted
    Action<DateTime> m_onChangeMonth;

    void SetHitEnable(bool enabled);     // of the days
    void SetButtonEnable(bool enabled);  // of arrows and record

    // The month's name with its arrows can be lifted over a dialog; null puts it back.
    void SetDateBgSpParent(GameObject* parent);
    Order SetDateDepth(Order depth);

private:
    void CreateHeader();
    void CreateGrid();
    void FillGrid(DateTime shown);
    void MarkToday(const ContainerDay& cell);
    void HideMark();

    DateTime m_today;
    Ref<CommonSprite> m_spDateBg;
    Ref<CommonLabel> m_labelDate;
    Ref<GameObject> m_objRootContainer;
    std::vector<Ref<ContainerDay>> m_container;  // a week after the other
    std::vector<Ref<CommonSprite>> m_lines, m_dayOfWeekTags;
    Ref<CommonSprite> m_spTodayEffect, m_spTodayIcon;
    Ref<CommonButtonCursor> m_buttonArrowL, m_buttonArrowR;
    Ref<RecordButton> m_buttonRecord;
    int32_t m_selectMonthIndex = 0;  // months back
    bool m_calendarUpdateEnabled = true;
    bool m_buttonEnable = true;
};

}  // namespace game
