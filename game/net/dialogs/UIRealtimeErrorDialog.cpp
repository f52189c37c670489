/*
 * Runs one dialog that is either in its reconnect state or in its confirm state, with one button
 * for each. ChangeType leads from one to the other through EndType and StartType, which both work
 * on the state that m_type names at that moment. Show starts a countdown in the reconnect state,
 * and OnFrame presses the button when the time is up.
 */
#include "game/net/dialogs/UIRealtimeErrorDialog.h"

#include "engine/kernel/Time.h"

namespace game {

void UIRealtimeErrorDialog::Init(bool) {
    constexpr float BUTTON_ANGLE = -5.0f;
    CommonDialog2::Init(true);
    SetSize(DIALOG_SIZE_RICONNECT);
    GetLabel(DEFAULT_MSG_LABEL_KEY)
        ->SetParam({{CommonLabel::ParamType::WIDTH, RoundToInt(DIALOG_SIZE_RICONNECT.x - 100.0f)},
                    {CommonLabel::ParamType::HEIGHT, RoundToInt(DIALOG_SIZE_RICONNECT.y - 100.0f)}});

    // Both start inactive because EndType puts away just the button of the current type; the other
    // would otherwise stay visible beside it.
    for (CommonButton2* button :
         {AddTextButton(BUTTON_KEY_RECONNECT, "再接続", BUTTON_POS_RECONNECT, BUTTON_ANGLE),
          AddTextButton(BUTTON_KEY_CONFIRM, "確認", BUTTON_POS_CONFIRM, BUTTON_ANGLE)})
        button->gameObject().SetActive(false);
    SetDepth();
    ChangeType(Type::RECONNECT);
}

// EndType has to run before m_type changes, or it would hide the new type's button. A custom
// message must be set after this call, since the message is replaced here.
void UIRealtimeErrorDialog::ChangeType(Type type) {
    EndType();
    m_type = type;
    StartType();
}

std::string_view UIRealtimeErrorDialog::ButtonKey() const {
    return m_type == Type::RECONNECT ? BUTTON_KEY_RECONNECT : BUTTON_KEY_CONFIRM;
}

void UIRealtimeErrorDialog::StartType() {
    bool returns = m_type == Type::RECONNECT;
    SetSize(returns ? DIALOG_SIZE_RICONNECT : DIALOG_SIZE_CONFIRM);
    GetLabel(DEFAULT_MSG_LABEL_KEY)
        ->transform()
        .SetLocalPosition(returns ? LABEL_MSG_POS_RECONNECT : LABEL_MSG_POS_CONFIRM);
    SetMessage(returns ? LABEL_MSG_RECONNECT : LABEL_MSG_CONFIRM);
    GetButton(ButtonKey())->gameObject().SetActive(true);
}

void UIRealtimeErrorDialog::EndType() {
    SetMessage("");
    GetButton(ButtonKey())->gameObject().SetActive(false);
}

void UIRealtimeErrorDialog::SetOnActionReconnect(Action<> action) {
    GetButton(BUTTON_KEY_RECONNECT)->SetClickAction(std::move(action));
}

void UIRealtimeErrorDialog::SetOnActionConfirm(Action<> action) {
    GetButton(BUTTON_KEY_CONFIRM)->SetClickAction(std::move(action));
}

void UIRealtimeErrorDialog::Show(float time, ViewAnimeType animeType) {
    if (m_type == Type::RECONNECT) {
        m_timeAutoReconnect = 0.0f;
        m_flgAuto = true;
    }
    CommonDialog2::Show(time, animeType);
}

void UIRealtimeErrorDialog::OnFrame() {
    if (m_type != Type::RECONNECT || !m_flgAuto) return;
    m_timeAutoReconnect += Time::Delta();
    if (m_timeAutoReconnect < AUTO_RECONNECT_TIME) return;
    // Disarmed before the click, so that an action which calls Show again starts a fresh countdown
    // that nothing here undoes.
    m_flgAuto = false;
    m_timeAutoReconnect = 0.0f;
    GetButton(BUTTON_KEY_RECONNECT)->OnButtonClick();
}

}  // namespace game
