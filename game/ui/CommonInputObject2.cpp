/*
 * Takes a short text in one of two ways. With a screen keyboard, a press opens it, and OnFrame
 * calls FinishInput once it is gone; without one, Init adds a TextField, and losing the selection
 * calls FinishInput. Either way the text ends up in m_tmpInputText, from which the next input
 * starts. Later methods tell the two ways apart by whether uiInput is set.
 */
#include "game/ui/CommonInputObject2.h"

#include "engine/kernel/Phone.h"
#include "engine/widget/HitBox.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"

namespace game {
namespace {

KeyboardDriver& Device() { return Keyboard::instance().Driver(); }

}  // namespace

CommonInputObject2* CommonInputObject2::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<CommonInputObject2>(parent, "CommonInputObject", activeFlg);
}

void CommonInputObject2::Init(int32_t textWidth, int32_t textHeight,
                              std::span<const CommonLabel::Param> labelInputParam) {
    // Only a default: once SetOnInputFinish has replaced it, the owner has to call SetLabelInput
    // itself if the label is to show the keyboard's text.
    m_onInputFinish = Bind(this, &CommonInputObject2::SetLabelInput);
    CreateParts(textWidth, textHeight, labelInputParam);
    // Comes before SetColliderSize, which looks the hit box up on the object.
    gameObject().AddComponent<HitBox>();
    SetColliderSize({700.0f, 100.0f, 0.0f});  // a finger finds it, however short the text
    if (!Device().HasScreenKeyboard()) {
        uiInput = gameObject().AddComponent<TextField>();
        uiInput->SetLabel(labelInput->textLabel.get());
        uiInput->SetValue({});
        for (const Param& param : DEFAULT_INPUT_PARAM) SetParam(param.type, param.val);
        SetParam(ParamType::CHARACTER_LIMIT, KEYBOARD_LIMIT);
    }
    TouchListener& listener = ListenToPresses();
    listener.onPress += Bind(this, &CommonInputObject2::ShowKeyBoard);
    listener.onSelect += Bind(this, [this](GameObject*, bool selected) {
        // onSelect may destroy this field, so the Ref is asked before any member is touched again.
        Ref<CommonInputObject2> self(this);
        onSelect(selected);
        if (!self || !uiInput) return;
        if (selected) {
            uiInput->SetValue(m_tmpInputText);
        } else {
            FinishInput();
        }
    });
    SetDepth(0);
}

std::string CommonInputObject2::InputText() const {
    if (uiInput) return uiInput->Value();
    // While the keyboard is open its text is read live; afterwards the copy from FinishInput
    // counts.
    return m_isOpenKeyboard ? Device().Text() : m_keyboardText;
}

void CommonInputObject2::ShowKeyBoard() {
    if (!Device().HasScreenKeyboard() || Device().IsVisible()) return;
    Device().Open(m_tmpInputText, KEYBOARD_LIMIT);
    m_hasKeyboard = m_isOpenKeyboard = true;
    m_onShowKeyboard();
}

void CommonInputObject2::OnFrame() {
    // The flag is set only in the field that opened the keyboard, so other fields don't finish
    // along with it.
    if (m_isOpenKeyboard && !Device().IsVisible()) FinishInput();
}

void CommonInputObject2::FinishInput() {
    // Read before the flag falls: with m_isOpenKeyboard false, InputText would give the text of
    // the time before. The callback comes after both, so that it finds the new text.
    m_tmpInputText = m_keyboardText = InputText();
    m_isOpenKeyboard = false;
    m_onInputFinish();
}

void CommonInputObject2::SetLabelInput() {
    // Stays false where a TextField does the work, and until the first opening, so the label keeps
    // its text then.
    if (!m_hasKeyboard) return;
    m_tmpInputText = InputText();
    labelInput->SetParam(CommonLabel::ParamType::TEXT, m_tmpInputText);
}

void CommonInputObject2::SetOnInputFinish(Action<> onInputFinish) {
    m_onInputFinish = std::move(onInputFinish);
    SetHitEnable(static_cast<bool>(m_onInputFinish));
}

void CommonInputObject2::SetParam(ParamType type, ParamValue val) {
    // Without a TextField the parameter is dropped.
    if (uiInput) BaseInputObject::SetParam(*uiInput, type, val);
}

void CommonInputObject2::SetTextParam(CommonLabel::ParamType paramType, ParamValue val) {
    labelInput->SetParam(paramType, val);
}

void CommonInputObject2::SetTextParam(std::span<const CommonLabel::Param> param) {
    labelInput->SetParam(param);
}

void CommonInputObject2::SetColliderSize(Vec3 size) { GetComponent<HitBox>()->SetSize(size); }
void CommonInputObject2::SetColliderCenter(Vec3 center) { GetComponent<HitBox>()->SetCenter(center); }

Order CommonInputObject2::SetDepth(Order depth) { return SetDepthLabel(SetDepthSp(depth)); }

}  // namespace game
