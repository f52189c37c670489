// What framed text fields have in common: the frame, the text in it, and when they were last pressed.
#pragma once
#include <span>
#include <string>

#include "engine/widget/TextField.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class BaseInputObject : public Component {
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
    void SetHitEnable(bool enabled);
    bool multiLine() const;
    void SetMultiLine(bool on);

    void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }
    void Fade(float alpha, float time = 0.3f);
    void SetAlpha(float alpha);
    void SetImageBg(std::string_view spName) { spBg->SetImage(spName); }
    void ClearMyTween();
    bool CheckPress() const;  // now, or less than a second after the last press began

    Action<bool> onSelect;
    Ref<CommonSprite> spBg;
    Ref<CommonLabel> labelInput;

protected:
    void CreateParts(int32_t textWidth, int32_t textHeight,
                     std::span<const CommonLabel::Param> labelInputParam);
    TouchListener& ListenToPresses();  // the object has its hit box by then
    static void SetParam(TextField& field, ParamType type, ParamValue val);

    bool pressFlag = false;
    double pressTime = -1.0;  // game time
};

}  // namespace game
