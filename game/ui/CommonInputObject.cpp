#include "game/ui/CommonInputObject.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/store/Preferences.h"
#include "engine/widget/HitBox.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/scene/BaseSceneController.h"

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
    spBg = CreateFrame(&gameObject(), textWidth, textHeight);
    labelInput = CreateText(&gameObject(), textWidth, textHeight, labelInputParam);

    auto* box = gameObject().AddComponent<HitBox>();
    box->SetSize({static_cast<float>(textWidth), static_cast<float>(textHeight)});
    uiInput = gameObject().AddComponent<TextField>();
    uiInput->SetLabel(labelInput->textLabel.get());
    uiInput->SetValue({});
    SetInputDefaultParam();
    uiInput->onSubmit = Bind(this, &CommonInputObject::OnInputFinish);
    TouchListener* listener = TouchListener::Get(gameObject());
    listener->onPress += Bind(this, [this](GameObject*, bool down) {
        pressFlag = down;
        if (down) pressTime = Time::Game();
    });
    listener->onCancel += Bind(this, [this](GameObject*) { pressFlag = false; });
    listener->onSelect += Bind(this, [this](GameObject*, bool selected) { onSelect(selected); });
    SetDepth(0);
}

CommonSprite* CommonInputObject::CreateFrame(GameObject* parent, int32_t textWidth, int32_t textHeight) {
    CommonSprite* frame = CommonSprite::CreateObject(parent);
    frame->Init(BaseSceneController::LoadResAtlas("UI"), "check_box");
    frame->SetSpriteType(UIBasicSprite::Type::SLICED);
    frame->SetImageSize(textWidth + DEFAULT_FRAME_WIDTH, textHeight + DEFAULT_FRAME_HEIGHT);
    return frame;
}

CommonLabel* CommonInputObject::CreateText(GameObject* parent, int32_t textWidth, int32_t textHeight,
                                           std::span<const CommonLabel::Param> labelInputParam) {
    CommonLabel* label = CommonLabel::CreateObject(parent);
    label->SetParam({{CommonLabel::ParamType::WIDTH, textWidth},
                     {CommonLabel::ParamType::HEIGHT, textHeight},
                     {CommonLabel::ParamType::POS, Vec3{0.0f, -3.0f}}});
    label->SetParam(labelInputParam);
    return label;
}

// Passwords are typed here, too: the log gets the length alone.
void CommonInputObject::OnInputFinish() {
    LogInfo("OnInputFinish text: " + ToText(Utf16Length(value())) + " characters");
    onInputFinish(value());
}

void CommonInputObject::SetParam(TextField& field, ParamType type, ParamValue val) {
    switch (type) {
        case ParamType::ACTIVE_TEXT_COLOR: field.activeColor = val.As<Color>(); break;
        case ParamType::CHARACTER_LIMIT: field.characterLimit = val.As<int>(); break;
        case ParamType::INPUT_TYPE: field.inputType = val.As<TextField::InputType>(); break;
        case ParamType::KEY_BOARD_TYPE: field.keyboardType = val.As<TextField::KeyboardType>(); break;
        case ParamType::VALIDATION: field.validation = val.As<TextField::Validation>(); break;
        case ParamType::SAVED_AS:
            field.savedAs = val.As<std::string_view>();
            if (std::string saved = Preferences::instance().Get(field.savedAs); !saved.empty())
                field.SetValue(saved);
            break;
        case ParamType::CREATE_COLOR: field.caretColor = val.As<Color>(); break;
        case ParamType::ON_RETURN_KEY: field.returnKey = val.As<TextField::ReturnKey>(); break;
    }
}

void CommonInputObject::SetInputDefaultParam() {
    for (const Param& param : GetDefaultInputParam()) SetParam(param.type, param.val);
}

bool CommonInputObject::multiLine() const { return labelInput->textLabel->MaxLines() != 1; }
void CommonInputObject::SetMultiLine(bool on) { labelInput->textLabel->SetMaxLines(on ? 0 : 1); }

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
    SetHitEnable(static_cast<bool>(onInputFinish));
}

void CommonInputObject::SetHitEnable(bool enabled) { UtilZuzubell::SetHitEnable(&gameObject(), enabled); }

Order CommonInputObject::SetDepth(Order depth) { return SetDepthLabel(SetDepthSp(depth)); }

Order CommonInputObject::SetDepthSp(Order depth) {
    m_uIWidget->SetDepth(depth);
    return spBg->SetDepth(depth + 1);
}

Order CommonInputObject::SetDepthLabel(Order depth) { return labelInput->SetDepth(depth); }

void CommonInputObject::Fade(float alpha, float time) {
    spBg->Fade(alpha, time);
    labelInput->Fade(alpha, time);
}

void CommonInputObject::SetAlpha(float alpha) {
    spBg->SetAlpha(alpha);
    labelInput->SetAlpha(alpha);
}

void CommonInputObject::ClearMyTween() {
    Util::ClearMyTween(&gameObject());
    spBg->ClearMyTween();
    labelInput->ClearMyTween();
}

bool CommonInputObject::CheckPress() const { return pressFlag || Time::Game() - pressTime < 1.0; }

}  // namespace game
