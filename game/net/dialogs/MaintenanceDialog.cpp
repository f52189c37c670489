/*
 * Shows the server's maintenance text with two buttons, one that quits the game and one that opens
 * the support mail. The shared instance is made on demand; SetInfo fills in the text before it is
 * shown.
 */
#include "game/net/dialogs/MaintenanceDialog.h"

#include "game/net/dialogs/SystemDialogs.h"
#include "game/ui/DialogParts.h"

namespace game {

MaintenanceDialog* MaintenanceDialog::instance() {
    if (!*s_instance) *s_instance = MakeSystemDialog<MaintenanceDialog>("MaintenanceDialog");
    return s_instance->get();
}

void MaintenanceDialog::Init(bool createDefaultLabelFlg) {
    CommonDialog2::Init(createDefaultLabelFlg);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    GetLabel(DEFAULT_MSG_LABEL_KEY)
        ->SetParam({{CommonLabel::ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BOLD},
                    {CommonLabel::ParamType::POS, Vec3()}});
    m_buttonQuitApp =
        AddTextButton("quit", "アプリ終了", {-180.0f, -370.0f}, TILT_LEFT, Bind([] { QuitApplication(); }));
    m_buttonSupport = AddTextButton("support", "お問い合わせ", {180.0f, -340.0f}, TILT_RIGHT,
                                    Bind([] { OpenSupportMail(); }));
}

// Only the text is displayed. The type and both times have no effect here, so the player learns
// the hours only if the text names them.
void MaintenanceDialog::SetInfo(ServerData::MaintenanceType, std::string_view text, DateTime, DateTime) {
    SetMessage(text);
}

}  // namespace game
