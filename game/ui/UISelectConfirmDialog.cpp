/*
 * Sets up a dialog with a message and two buttons on top of CommonDialog2. Init() lays it out, and
 * the setters then swap actions and captions on the existing buttons. Before Init() there are no
 * buttons, and these setters do nothing.
 */
#include "game/ui/UISelectConfirmDialog.h"

namespace game {

// The flag is not read: the other Init() passes true to the base in either case, because it
// fetches the default label right afterwards.
void UISelectConfirmDialog::Init(bool createDefaultLabelFlg) { Init(LABEL_MSG_DEFAULT, {}, {}); }

void UISelectConfirmDialog::Init(std::string_view msg, Action<> onOk, Action<> onCancel) {
    CommonDialog2::Init(true);
    SetSize(DEFAULT_DIALOG_WIDTH, DEFAULT_DIALOG_HEIGHT, false);
    m_labelMsg = GetLabel(DEFAULT_MSG_LABEL_KEY);
    m_labelMsg->SetParam({{CommonLabel::ParamType::POS, LABEL_MSG_POS}, {CommonLabel::ParamType::TEXT, msg}});

    m_buttonOk = AddTextButton(BUTTON_KEY_OK, "決定", BUTTON_POS_OK, TILT_RIGHT, std::move(onOk));
    m_buttonCancel =
        AddTextButton(BUTTON_KEY_CANCEL, "キャンセル", BUTTON_POS_CANCEL, TILT_LEFT, std::move(onCancel));
    SetDepth();
}

void UISelectConfirmDialog::OnClickOk(Action<> action) {
    if (m_buttonOk) m_buttonOk->SetClickAction(std::move(action));
}
void UISelectConfirmDialog::OnClickCancel(Action<> action) {
    if (m_buttonCancel) m_buttonCancel->SetClickAction(std::move(action));
}
void UISelectConfirmDialog::ButtonTextOk(std::string_view text) {
    if (m_buttonOk) m_buttonOk->SetText(text, 32, 0.0f, 0.0f);
}
void UISelectConfirmDialog::ButtonTextCancel(std::string_view text) {
    if (m_buttonCancel) m_buttonCancel->SetText(text, 32, 0.0f, 0.0f);
}

}  // namespace game
