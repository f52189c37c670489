/*
 * Shows a whole number as formatted text in a child CommonLabel drawn with a bitmap font. The
 * number itself is not stored: SetValue writes the text through ToText, and GetValue parses it
 * back by the rules of the current value type, so the two must stay matched. Init makes the child
 * label and has to run before the calls that style, fill or fade it.
 */
#include "game/ui/CommonNumberLabel.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/kernel/Members.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"

namespace game {

using ParamType = CommonLabel::ParamType;

CommonNumberLabel* CommonNumberLabel::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<CommonNumberLabel>(parent, "CommonNumberLabel", activeFlg);
}

// The value type and the font must be known before SetValue, which formats by the one and measures
// by the other.
void CommonNumberLabel::Init(Pivot pivot, int32_t val, FontType fontType, ValueType valueType_) {
    valueType = valueType_;
    m_labelNumber = CommonLabel::CreateObject(&gameObject());
    SetFontType(fontType);
    if (m_font) m_labelNumber->SetParam(ParamType::SIZE, RoundToInt(m_font->height));
    m_labelNumber->SetParam(ParamType::SPACING_Y, 0);
    m_labelNumber->SetParam(ParamType::COLOR, Color());  // the digits as they are painted
    SetPivot(pivot);
    SetValue(val);
    m_labelNumber->SetDepth(0);
}

void CommonNumberLabel::SetPivot(Pivot pivot) {
    m_labelNumber->SetParam({{ParamType::PIVOT, pivot}, {ParamType::POS, Vec3()}});
}

// The leading part of a time is not capped: 1500 as TIME_h_mm becomes 25:00. INT, or a type
// outside the list, leaves the switch and ends as the plain number.
std::string CommonNumberLabel::ToText(int32_t val, ValueType valueType) {
    switch (valueType) {
        case ValueType::INT: break;
        case ValueType::INT_D2: return Format("{0:00}", val);
        case ValueType::INT_ADD: return "+" + engine::ToText(val);
        case ValueType::FLOAT_1: return Format("{0:0.0}", static_cast<float>(val) * 0.1f);
        case ValueType::FLOAT_2: return Format("{0:0.00}", static_cast<float>(val) * 0.01f);
        case ValueType::TIME_h_mm: return Format("{0}:{1:00}", val / 60, val % 60);
        case ValueType::TIME_mm_ss: return Format("{0:00}:{1:00}", val / 60, val % 60);
        case ValueType::TIME_HH_mm_ss:
            return Format("{0:00}:{1:00}:{2:00}", val / 3600, val % 3600 / 60, val % 60);
        case ValueType::TIME_ss_1_100: return Format("{0:00}:{1:00}", val / 100, val % 100);
        case ValueType::DATE: return Format("{0:00}/{1:00}", val / 100, val % 100);
    }
    return engine::ToText(val);
}

void CommonNumberLabel::SetValue(int32_t val) {
    m_labelNumber->SetParam(ParamType::TEXT, ToText(val, valueType));
    if (!m_font) return;
    // Each UTF-16 unit takes one font size of width, colons and signs included: 02:05 at size 30
    // asks for 150, and a maxWidth of 120 limits it to 120.
    int32_t width = RoundToInt(m_font->size) * GetNumLength();
    if (maxWidth > 0 && maxWidth < width) width = maxWidth;
    m_labelNumber->SetParam({{ParamType::WIDTH, width}, {ParamType::HEIGHT, RoundToInt(m_font->height)}});
}

int32_t CommonNumberLabel::GetValue() const {
    std::string text = GetStringValue();
    // Parts between signs, each worth so much.
    auto sum = [&](std::string_view separator, std::initializer_list<int32_t> worth) {
        // Parts meet their worth from the left: 01:02:05 gives 1 * 3600 + 2 * 60 + 5 = 3725. A
        // part that is no number counts as 0.
        std::vector<std::string> parts = Split(text, separator);
        int32_t value = 0;
        size_t place = 0;
        for (int32_t each : worth)
            if (place < parts.size()) value += ParseInt(parts[place++]).value_or(0) * each;
        return value;
    };
    // Rounding is needed because 0.29 * 100 falls just short of 29 in binary, and a plain cast
    // would give 28.
    auto real = [&](double factor) { return RoundToInt(ParseDouble(text).value_or(0.0) * factor); };
    switch (valueType) {
        // ToText puts a plus before the number whatever its sign, so one character is dropped
        // before parsing.
        case ValueType::INT_ADD: return text.empty() ? 0 : ParseInt(text.substr(1)).value_or(0);
        case ValueType::FLOAT_1: return real(10.0);
        case ValueType::FLOAT_2: return real(100.0);
        case ValueType::TIME_h_mm:
        case ValueType::TIME_mm_ss: return sum(":", {60, 1});
        case ValueType::TIME_HH_mm_ss: return sum(":", {3600, 60, 1});
        case ValueType::TIME_ss_1_100: return sum(":", {100, 1});
        case ValueType::DATE: return sum("/", {100, 1});
        default: return ParseInt(text).value_or(0);
    }
}

void CommonNumberLabel::SetValueType(ValueType type) {
    if (type == valueType) return;
    // The text still follows the old type, so it is read before the type changes: 02:05 as
    // TIME_mm_ss is 125, which FLOAT_1 then shows as 12.5.
    int32_t value = GetValue();
    valueType = type;
    SetValue(value);
}

int32_t CommonNumberLabel::GetNumLength() const { return Utf16Length(GetStringValue()); }

void CommonNumberLabel::SetColor(Color color) { m_labelNumber->SetParam(ParamType::COLOR, color); }

void CommonNumberLabel::SetOutLineOn(Color color, float x, float y) {
    m_labelNumber->SetParam({{ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                             {ParamType::EFFECT_OUT_LINE_COLOR, color},
                             {ParamType::EFFECT_DISTANCE, Vec2{x, y}}});
}

void CommonNumberLabel::SetOutLineOff() {
    m_labelNumber->SetParam(ParamType::EFFECT_STYLE, CommonLabel::Effect::NONE);
}

MyTween* CommonNumberLabel::Fade(float endAlpha, float time) { return m_labelNumber->Fade(endAlpha, time); }

MyTween* CommonNumberLabel::Fade(float startAlpha, float endAlpha, float time) {
    return Fade(startAlpha, endAlpha, time, 0.0f, {}, MyTween::Loop::ONCE);
}

MyTween* CommonNumberLabel::Fade(float startAlpha, float endAlpha, float time, float delay,
                                 MyTween::Easing easing, MyTween::Loop loop) {
    // The start alpha is set at once, so the digits already have it while the delay runs.
    SetAlpha(startAlpha);
    return m_labelNumber->Fade(endAlpha, time, delay, std::move(easing), loop);
}

void CommonNumberLabel::SetFontType(FontType fontType) {
    // A negative number turns into a huge size_t, so the one comparison catches both ends of the
    // range. Without a font the label stays off until a later call finds one.
    auto place = static_cast<size_t>(fontType);
    m_font = place < FONT_TYPE_NAME.size() ? Assets::LoadResFont(FONT_TYPE_NAME[place]) : nullptr;
    m_labelNumber->textLabel->SetBitmapFont(m_font);
    m_labelNumber->textLabel->SetEnabled(m_font != nullptr);  // without its digits it shows nothing
}

void CommonNumberLabel::SetSpacingX(int32_t x) { m_labelNumber->SetParam(ParamType::SPACING_X, x); }
void CommonNumberLabel::SetSpacingY(int32_t y) { m_labelNumber->SetParam(ParamType::SPACING_Y, y); }
Order CommonNumberLabel::SetDepth(Order depth) { return m_labelNumber->SetDepth(depth); }

void CommonNumberLabel::ClearMyTween() {
    // Fades are started through the child label, so clearing this object alone would not be
    // enough.
    Util::ClearMyTween(&gameObject());
    m_labelNumber->ClearMyTween();
}

void CommonNumberLabel::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("m_labelNumber", &CommonNumberLabel::m_labelNumber);
    table.Field("m_font", &CommonNumberLabel::m_font);
    table.Field("valueType", &CommonNumberLabel::valueType);
    table.Field("maxWidth", &CommonNumberLabel::maxWidth);
}

}  // namespace game
