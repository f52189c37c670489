// A framed field that takes typed text while it is selected.
#pragma once
#include <span>
#include <string>

#include "game/ui/BaseInputObject.h"

namespace game {

class CommonInputObject : public BaseInputObject {
public:
    static CommonInputObject* CreateObject(GameObject* parent, bool activeFlg = true);
    void Init(int32_t textWidth, int32_t textHeight, std::span<const CommonLabel::Param> labelInputParam = {},
              Action<const std::string&> onInputFinish = {});

    const std::string& value() const { return uiInput->Value(); }
    void SetValue(std::string text) { uiInput->SetValue(std::move(text)); }
    void RemoveLineBreaks();  // a text that was copied from somewhere may bring some along
    const std::string& defaultText() const { return uiInput->DefaultText(); }  // shown while it is empty
    void SetDefaultText(std::string text) { uiInput->SetDefaultText(std::move(text)); }

    void SetParam(ParamType type, ParamValue val) { BaseInputObject::SetParam(*uiInput, type, val); }
    void SetTextParam(CommonLabel::ParamType paramType, ParamValue val);  // a TEXT is the field's value, too
    void SetTextParam(std::span<const CommonLabel::Param> param);
    void SetHitAction(Action<const std::string&> onInputFinish);  // without one it can't be tapped

    Order SetDepth(Order depth = 0);  // gives the next free one, like those below
    Order SetDepthSp(Order depth = 0);
    Order SetDepthLabel(Order depth = 0);

    Ref<TextField> uiInput;

    virtual std::span<const Param> GetDefaultInputParam() const { return DEFAULT_INPUT_PARAM; }
    virtual void SetInputDefaultParam();

protected:
    void OnInputFinish();

    Ref<Widget> m_uIWidget;
    Action<const std::string&> onInputFinish;
};

}  // namespace game
