// A framed field for names: a tap opens the device's own keyboard with the text entered last. Where there is
// none, it takes typed text like CommonInputObject.
#pragma once
#include "game/ui/BaseInputObject.h"

namespace game {

class CommonInputObject2 : public BaseInputObject {
public:
    static constexpr int32_t KEYBOARD_LIMIT = 12;

    static CommonInputObject2* CreateObject(GameObject* parent, bool activeFlg = true);
    void Init(int32_t textWidth, int32_t textHeight,
              std::span<const CommonLabel::Param> labelInputParam = {});

    std::string InputText() const;
    const std::string& LabelText() const { return labelInput->GetText(); }
    void ShowKeyBoard();  // nothing while one is open
    void SetOnShowKeyboard(Action<> onShowKeyboard) { m_onShowKeyboard = std::move(onShowKeyboard); }
    void SetOnInputFinish(Action<> onInputFinish);  // in the place of SetLabelInput; without one no taps
    void SetLabelInput();                           // shows what was typed on the device's keyboard

    void SetParam(ParamType type, ParamValue val);
    void SetTextParam(CommonLabel::ParamType paramType, ParamValue val);
    void SetTextParam(std::span<const CommonLabel::Param> param);
    void SetColliderSize(Vec3 size);
    void SetColliderCenter(Vec3 center);

    Order SetDepth(Order depth = 0);  // gives the next free one, like those below
    Order SetDepthSp(Order depth = 0) { return spBg->SetDepth(depth); }
    Order SetDepthLabel(Order depth = 0) { return labelInput->SetDepth(depth); }

protected:
    void OnFrame() override;

private:
    void FinishInput();

    Action<> m_onInputFinish;
    Action<> m_onShowKeyboard;
    bool m_hasKeyboard = false;     // one was opened by this field
    bool m_isOpenKeyboard = false;  // and is still open
    std::string m_keyboardText;
    std::string m_tmpInputText;  // from one opening to the next
    Ref<TextField> uiInput;      // only where the device has no keyboard on its screen
};

}  // namespace game
