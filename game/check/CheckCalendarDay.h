// One cell of the calendar.
#pragma once
#include "game/check/CheckChickenCalendarViewer.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class HitBox;
}

namespace game {

class CheckChickenCalendarViewer::ContainerDay : public Component {
public:
    static constexpr int32_t WIDTH = 95;  // from one to the next
    static constexpr int32_t HEIGHT = 105;

    void Init();
    Order SetDepthSp(Order depth);  // the plates of all cells lie under what stands on any of them
    Order SetDepthNumabel(Order depth);

    void SetDateTime(DateTime dateTime, DateTime month);  // days of other months are grey
    void SetDateTimeNone();
    bool HasDate() const { return m_dateTime != DateTime(); }
    void UpdateData();
    void SetHitEnable(bool enabled);

    Action<DateTime> m_onSelectDay;

private:
    void SetData();

    Ref<CommonSprite> m_spBg, m_spAnimalIcon, m_spScorePt;
    Ref<CommonNumberLabel> m_numlabelDay, m_numlabelScore;
    Ref<HitBox> m_collider;
    DateTime m_dateTime;  // 0: an empty cell
};

}  // namespace game
