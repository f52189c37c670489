/*
 * Builds a field for typed text out of a widget, a hit box and a TextField that shows itself in
 * labelInput. The text lives in uiInput, where value() reads it; a submit passes through
 * OnInputFinish to the owner's callback. Init has to run before the other methods, since they use
 * uiInput, labelInput and m_uIWidget without a check.
 */
#include "game/ui/CommonInputObject.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/HitBox.h"
#include "game/core/Util.h"

namespace game {

CommonInputObject* CommonInputObject::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<CommonInputObject>(parent, "CommonInputObject", activeFlg);
}

void CommonInputObject::Init(int32_t textWidth, int32_t textHeight,
                             std::span<const CommonLabel::Param> labelInputParam,
                             Action<const std::string&> onInputFinish_) {
    onInputFinish = std::move(onInputFinish_);
    m_uIWidget = gameObject().AddComponent<Widget>();
    m_uIWidget->SetSize(textWidth, textHeight);
    CreateParts(textWidth, textHeight, labelInputParam);

    auto* box = gameObject().AddComponent<HitBox>();
    box->SetSize({static_cast<float>(textWidth), static_cast<float>(textHeight)});
    uiInput = gameObject().AddComponent<TextField>();
    uiInput->SetLabel(labelInput->textLabel.get());
    uiInput->SetValue({});
    // Both this and GetDefaultInputParam are virtual, so a derived class can bring its own
    // defaults. They are written to uiInput, which therefore has to exist by now.
    SetInputDefaultParam();
    uiInput->onSubmit = Bind(this, &CommonInputObject::OnInputFinish);
    ListenToPresses().onSelect += Bind(this, [this](GameObject*, bool selected) { onSelect(selected); });
    SetDepth(0);
}

// Passwords are typed here, too: the log gets the length alone.
void CommonInputObject::OnInputFinish() {
    LogInfo("OnInputFinish text: " + ToText(Utf16Length(value())) + " characters");
    onInputFinish(value());
}

void CommonInputObject::SetInputDefaultParam() {
    for (const Param& param : GetDefaultInputParam()) SetParam(param.type, param.val);
}

void CommonInputObject::RemoveLineBreaks() {
    std::string text = value();
    // erase_if gives the number of characters it took out, so a text without breaks isn't set
    // again. "ab\r\nc" loses two and becomes "abc".
    if (std::erase_if(text, [](char c) { return c == '\r' || c == '\n'; }) > 0) SetValue(std::move(text));
}

// The field shows its own text: cut to its limit, a password as dots.
void CommonInputObject::SetTextParam(CommonLabel::ParamType paramType, ParamValue val) {
    if (paramType == CommonLabel::ParamType::TEXT) {
        uiInput->SetValue(std::string(val.As<std::string_view>()));
    } else {
        labelInput->SetParam(paramType, val);
    }
}

void CommonInputObject::SetTextParam(std::span<const CommonLabel::Param> param) {
    for (const CommonLabel::Param& each : param) SetTextParam(each.type, each.val);
}

void CommonInputObject::SetHitAction(Action<const std::string&> action) {
    onInputFinish = std::move(action);
    // An empty action turns the taps off, and a later one turns them on again.
    SetHitEnable(static_cast<bool>(onInputFinish));
}

// From 0, the widget gets 0 and the background 1; the label then starts at whatever the background
// gives back as free.
Order CommonInputObject::SetDepth(Order depth) { return SetDepthLabel(SetDepthSp(depth)); }

Order CommonInputObject::SetDepthSp(Order depth) {
    m_uIWidget->SetDepth(depth);
    return spBg->SetDepth(depth + 1);
}

Order CommonInputObject::SetDepthLabel(Order depth) { return labelInput->SetDepth(depth); }

}  // namespace game
