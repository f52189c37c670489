/*
 * Supplies what an input field is built on: a frame with a label, a record of presses, and the
 * passing of typed parameters into a TextField. CreateParts() has to come first, because the
 * fading, alpha and line methods use the frame and label unchecked. ListenToPresses() fills the
 * two values that CheckPress() reads.
 */
#include "game/ui/BaseInputObject.h"

#include "engine/store/Preferences.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"

namespace game {

void BaseInputObject::CreateParts(int32_t textWidth, int32_t textHeight,
                                  std::span<const CommonLabel::Param> labelInputParam) {
    spBg = CommonSprite::CreatePlate(gameObject(), "UI", "check_box", textWidth + DEFAULT_FRAME_WIDTH,
                                     textHeight + DEFAULT_FRAME_HEIGHT);
    labelInput =
        CommonLabel::Create(gameObject(), CommonLabel::Look{32, textWidth, textHeight}.At({0.0f, -3.0f}));
    labelInput->SetParam(labelInputParam);
}

TouchListener& BaseInputObject::ListenToPresses() {
    TouchListener* listener = TouchListener::Get(gameObject());
    // Added to the listener's handlers rather than replacing them; the listener is returned so
    // that the caller can add its own.
    listener->onPress += Bind(this, [this](GameObject*, bool down) {
        pressFlag = down;
        if (down) pressTime = Time::Game();
    });
    listener->onCancel += Bind(this, [this](GameObject*) { pressFlag = false; });
    return *listener;
}

void BaseInputObject::SetParam(TextField& field, ParamType type, ParamValue val) {
    switch (type) {
        case ParamType::ACTIVE_TEXT_COLOR: field.activeColor = val.As<Color>(); break;
        case ParamType::CHARACTER_LIMIT: field.characterLimit = val.As<int>(); break;
        case ParamType::INPUT_TYPE: field.inputType = val.As<TextField::InputType>(); break;
        case ParamType::KEY_BOARD_TYPE: field.keyboardType = val.As<TextField::KeyboardType>(); break;
        case ParamType::VALIDATION: field.validation = val.As<TextField::Validation>(); break;
        case ParamType::SAVED_AS:
            field.savedAs = val.As<std::string_view>();
            // A stored text replaces the field's value; with nothing stored, the value stays as it
            // is.
            if (std::string saved = Preferences::instance().Get(field.savedAs); !saved.empty())
                field.SetValue(saved);
            break;
        case ParamType::CREATE_COLOR: field.caretColor = val.As<Color>(); break;
        case ParamType::ON_RETURN_KEY: field.returnKey = val.As<TextField::ReturnKey>(); break;
    }
}

void BaseInputObject::SetHitEnable(bool enabled) { UtilZuzubell::SetHitEnable(&gameObject(), enabled); }

bool BaseInputObject::multiLine() const { return labelInput->textLabel->MaxLines() != 1; }
// Zero stands for several lines here, and multiLine() takes every count but 1 as such.
void BaseInputObject::SetMultiLine(bool on) { labelInput->textLabel->SetMaxLines(on ? 0 : 1); }

void BaseInputObject::Fade(float alpha, float time) {
    spBg->Fade(alpha, time);
    labelInput->Fade(alpha, time);
}

void BaseInputObject::SetAlpha(float alpha) {
    spBg->SetAlpha(alpha);
    labelInput->SetAlpha(alpha);
}

void BaseInputObject::ClearMyTween() {
    Util::ClearMyTween(&gameObject());
    spBg->ClearMyTween();
    labelInput->ClearMyTween();
}

bool BaseInputObject::CheckPress() const { return pressFlag || Time::Game() - pressTime < 1.0; }

}  // namespace game
