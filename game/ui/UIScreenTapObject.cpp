/*
 * Turns taps on a hit box into calls of one action and ignores those that follow too closely.
 * Init() must run before the setters, since it makes the widget, label and hit box they reach for.
 * The message setters all end in SetMsgLabelParam() with one key and value, which hands them to
 * the label.
 */
#include "game/ui/UIScreenTapObject.h"

#include "engine/kernel/Time.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"

namespace game {

UIScreenTapObject* UIScreenTapObject::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<UIScreenTapObject>(parent, "CommonScreenTap", activeFlg);
}

void UIScreenTapObject::Init(Action<> onClick, int32_t hitWidth, int32_t hitHeight, std::string_view msg) {
    m_onClick = std::move(onClick);
    m_uiWidget = gameObject().AddComponent<Widget>();
    m_labelMsg = CommonLabel::Create(gameObject(), LABEL_PARAM_DEFAULT_MSG, msg);
    gameObject().AddComponent<HitBox>();
    TouchListener::Get(gameObject())->onClick = Bind(this, &UIScreenTapObject::OnClickAction);
    SetHitSize(hitWidth, hitHeight);
    SetDepth();
}

void UIScreenTapObject::SetHitSize(int32_t width, int32_t height) {
    SetHitSize({static_cast<float>(width), static_cast<float>(height)});
}
void UIScreenTapObject::SetHitSize(Vec3 size) { GetComponent<HitBox>()->SetSize(size); }
void UIScreenTapObject::SetHitEnable(bool enabled) { UtilZuzubell::SetHitEnable(&gameObject(), enabled); }

Order UIScreenTapObject::SetDepth(Order depth) {
    // The label takes its depths first and the widget the next free one, so the touch area lies
    // above its own text.
    depth = m_labelMsg->SetDepth(depth);
    m_uiWidget->SetDepth(depth);
    return depth + 1;
}

void UIScreenTapObject::SetMsg(std::string_view msg) { SetMsgLabelParam(CommonLabel::ParamType::TEXT, msg); }
void UIScreenTapObject::SetMsgPos(Vec3 pos) { SetMsgLabelParam(CommonLabel::ParamType::POS, pos); }
void UIScreenTapObject::SetMsgLabelParam(std::span<const CommonLabel::Param> param) {
    for (const auto& [key, value] : param) SetMsgLabelParam(key, value);
}
void UIScreenTapObject::SetMsgLabelParam(CommonLabel::ParamType key, ParamValue value) {
    m_labelMsg->SetParam(key, value);
}

void UIScreenTapObject::OnClickAction(GameObject* go) {
    const double now = Time::Real();
    // With a wait of 0.5, a tap taken at 10.0 blocks others until 10.5, and the tolerance admits
    // one that rounding puts a hair earlier. A refused tap leaves m_prevTapTime alone, so
    // hammering does not prolong the wait.
    if (now + 1e-6 < m_prevTapTime + m_waitHitContinueSeconds) return;  // both are sums of steps
    m_prevTapTime = now;
    m_onClick();
}

}  // namespace game
