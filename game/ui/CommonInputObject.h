// A framed field that takes typed text while it is selected.
#pragma once
#include <initializer_list>
#include <span>
#include <string>

#include "engine/widget/TextField.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class CommonInputObject : public Component {
public:
    enum class ParamType {
        ACTIVE_TEXT_COLOR,  // Color: while it is edited
        CHARACTER_LIMIT,    // int: 0 is none
        INPUT_TYPE,         // TextField::InputType
        KEY_BOARD_TYPE,     // TextField::KeyboardType
        VALIDATION,         // TextField::Validation
        SAVED_AS,           // text: the value's key in the phone's preferences
        CREATE_COLOR,       // Color: of the caret
        ON_RETURN_KEY,      // TextField::ReturnKey
    };
    struct Param {
        ParamType type;
        ParamValue val;
    };
    static constexpr int32_t DEFAULT_INPUT_LIMIT_MAX = 8;
    static constexpr int32_t DEFAULT_FRAME_WIDTH = 8;
    static constexpr int32_t DEFAULT_FRAME_HEIGHT = 8;
    static constexpr Param DEFAULT_INPUT_PARAM[] = {
        {ParamType::ACTIVE_TEXT_COLOR, Color{0.0f, 0.0f, 0.0f}},
        {ParamType::CHARACTER_LIMIT, DEFAULT_INPUT_LIMIT_MAX},
        {ParamType::INPUT_TYPE, TextField::InputType::STANDARD},
        {ParamType::KEY_BOARD_TYPE, TextField::KeyboardType::DEFAULT_},
        {ParamType::VALIDATION, TextField::Validation::NONE},
        {ParamType::CREATE_COLOR, Color{0.0f, 0.0f, 0.0f}},
        {ParamType::ON_RETURN_KEY, TextField::ReturnKey::SUBMIT},
    };
    // What both kinds of field are made of.
    static void SetParam(TextField& field, ParamType type, ParamValue val);
    static CommonSprite* CreateFrame(GameObject* parent, int32_t textWidth, int32_t textHeight);
    static CommonLabel* CreateText(GameObject* parent, int32_t textWidth, int32_t textHeight,
                                   std::span<const CommonLabel::Param> labelInputParam);

    static CommonInputObject* CreateObject(GameObject* parent, bool activeFlg = true);
    void Init(int32_t textWidth, int32_t textHeight, std::span<const CommonLabel::Param> labelInputParam = {},
              Action<const std::string&> onInputFinish = {});

    const std::string& value() const { return uiInput->Value(); }
    void SetValue(std::string text) { uiInput->SetValue(std::move(text)); }
    const std::string& defaultText() const { return uiInput->DefaultText(); }  // shown while it is empty
    void SetDefaultText(std::string text) { uiInput->SetDefaultText(std::move(text)); }
    bool multiLine() const;
    void SetMultiLine(bool on);

    void SetParam(ParamType type, ParamValue val) { SetParam(*uiInput, type, val); }
    void SetTextParam(CommonLabel::ParamType paramType, ParamValue val);  // a TEXT is the field's value, too
    void SetTextParam(std::span<const CommonLabel::Param> param);
    void SetHitAction(Action<const std::string&> onInputFinish);  // without one it can't be tapped
    void SetHitEnable(bool enabled);

    Order SetDepth(Order depth = 0);  // gives the next free one, like those below
    Order SetDepthSp(Order depth = 0);
    Order SetDepthLabel(Order depth = 0);
    void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }
    void Fade(float alpha, float time = 0.3f);
    void SetAlpha(float alpha);
    void SetImageBg(std::string_view spName) { spBg->SetImage(spName); }
    void ClearMyTween();
    bool CheckPress() const;  // now, or less than a second after the last press began

    Action<bool> onSelect;
    Ref<TextField> uiInput;
    Ref<CommonSprite> spBg;

    virtual std::span<const Param> GetDefaultInputParam() const { return DEFAULT_INPUT_PARAM; }
    virtual void SetInputDefaultParam();

protected:
    void OnInputFinish();

    Ref<Widget> m_uIWidget;
    Ref<CommonLabel> labelInput;
    Action<const std::string&> onInputFinish;
    bool pressFlag = false;
    double pressTime = -1.0;  // game time
};

}  // namespace game
