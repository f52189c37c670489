// A whole number in pictured digits: points, times, dates.
#pragma once
#include <array>
#include <string>
#include <string_view>

#include "game/ui/CommonLabel.h"

namespace game {

class CommonNumberLabel : public Component {
public:
    ENUM(ValueType, INT = 0, INT_D2 = 1, INT_ADD = 2, FLOAT_1 = 3, FLOAT_2 = 4, TIME_h_mm = 5, TIME_mm_ss = 6,
         TIME_HH_mm_ss = 7, TIME_ss_1_100 = 8, DATE = 9);
    ENUM(FontType, TITLE = 0, RECORD = 1, RECORD_2 = 2, COMMON = 3, CLOCK = 4, LIFE_TIME = 5, MONITOR_NUM = 6,
         RANK_G = 7, RANK_W = 8, RANK_2_G = 9, RANK_2_B = 10, RANK_2_Y = 11, RANK_SUBORDINATE = 12,
         CALENDER_POINT = 13, CALENDER_DAY = 14, MINIGAME_CNT = 15, SELECT_MINIGAME_VIEW_ID = 16);
    static constexpr std::array<std::string_view, 17> FONT_TYPE_NAME{
        "title_time_number_27x33",
        "nm1_72x116",
        "num_78x91",
        "common_number",
        "clock_number_56x73",
        "num_life_time_36x46",
        "num_monitor_42x54",
        "num_48x58_g",
        "num_48x58_w",
        "num_52x61_gold",
        "num_52x61_blue",
        "num_52x61_yellow",
        "num_74x88",
        "num_26x33",
        "num_19x28",
        "num_minigame_title_155x180",
        "num_27x32",
    };
    static constexpr int32_t NONE_SET_MAX_WIDTH = 0;

    static CommonNumberLabel* CreateObject(GameObject* parent, bool activeFlg = true);
    void Init(Pivot pivot, int32_t val, FontType fontType = FontType::RECORD,
              ValueType valueType = ValueType::INT);
    void SetPivot(Pivot pivot);  // its point of the digits lies on the object's own place
    void SetValue(int32_t val);
    int32_t GetValue() const;  // as it is shown; the time types lose a negative value's sign behind the colon
    void SetValueType(ValueType valueType);  // shows the same value in another way
    ValueType GetValueType() const { return valueType; }
    std::string GetStringValue() const { return m_labelNumber ? m_labelNumber->GetText() : std::string(); }
    int32_t GetNumLength() const;
    int32_t GetSize() const { return m_labelNumber->textLabel->FontSize(); }

    void SetColor(Color color);
    void SetOutLineOn(Color color, float x, float y);
    void SetOutLineOff();
    void SetAlpha(float alpha) { m_labelNumber->textLabel->SetAlpha(alpha); }  // a fade runs on
    MyTween* Fade(float endAlpha, float time);
    MyTween* Fade(float startAlpha, float endAlpha, float time);
    MyTween* Fade(float startAlpha, float endAlpha, float time, float delay, MyTween::Easing easing,
                  MyTween::Loop loop);
    void SetFontType(FontType fontType);  // the size follows at the next SetValue
    void SetSpacingX(int32_t x);
    void SetSpacingY(int32_t y);
    Order SetDepth(Order depth = 0);  // gives the next free one
    void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }
    void ClearMyTween();

    static std::string ToText(int32_t val, ValueType valueType);

    int32_t maxWidth = NONE_SET_MAX_WIDTH;  // longer numbers shrink
    void Members(MemberTable& table) const override;

private:
    Ref<CommonLabel> m_labelNumber;
    std::shared_ptr<const BitmapFont> m_font;
    ValueType valueType = ValueType::INT;
};

}  // namespace game
