// Where a call meets the player: asking him to try again, and the ends without a way back.
#include "game/master/ServerData.h"
#include "game/master/ServerNewsData.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/net/dialogs/ForceUpdateAppDialog.h"
#include "game/net/dialogs/MaintenanceDialog.h"
#include "game/net/dialogs/NewsDialog.h"
#include "game/net/dialogs/SystemDialogs.h"
#include "game/ui/DialogParts.h"

namespace game {

namespace {

constexpr float SLIDE_TIME = 0.3f;

// Accepts null, because the system dialogs can't be made at every moment; then simply nothing is
// shown.
void Show(BaseCommonDialog* dialog) {
    if (dialog) dialog->Show(SLIDE_TIME, BaseCommonDialog::ViewAnimeType::LEFT_IN_OUT_EASE_BACK);
}

void Hide(BaseCommonDialog& dialog) {
    dialog.Hide(SLIDE_TIME, BaseCommonDialog::ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
}

}  // namespace

// Null detaches the current dialog. Otherwise the dialog is set up for retrying, and its two
// buttons are bound to this request.
void ConnectWebRequestObject::SetConnectErrorDialog(ConnectErrorDialog* dialog) {
    m_connectErrorDialog = dialog;
    if (!dialog) return;
    dialog->SetActionType(ConnectErrorDialog::ActionType::CAN_RETRY);
    // The buttons hold their own reference, so they hide the dialog they belong to even if
    // m_connectErrorDialog has been set to another since.
    const Ref<ConnectErrorDialog> held = dialog;
    dialog->SetClickActionOnRetry(Bind(this, [this, held] {
        StartRoutine(StartConnect(1.0f));
        Hide(*held);
    }));
    dialog->SetClickActionOnQuit(Bind(this, [held] {
        Hide(*held);
        QuitApplication();
    }));
}

// Needs a dialog from SetConnectErrorDialog. Only a time-out has a message of its own; all other
// codes share the general one.
void ConnectWebRequestObject::AskForRetry(ResponseCode code) {
    m_connectErrorDialog->SetMessage(code == ResponseCode::ERROR_TIME_OUT ? "タイムアウトしました"
                                                                          : "通信エラーが発生しました");
    Show(m_connectErrorDialog.get());
}

// Tells whether the call has ended in a way that trying again can't mend, and shows the matching
// dialog. The first match wins: during maintenance a banned player sees the maintenance notice.
// The result is true even when no dialog could be made, so the caller's decision doesn't hang on
// the display.
bool ConnectWebRequestObject::EndsForGood() {
    const ServerData& server = ServerData::instance();
    if (server.maintenanceType != ServerData::MaintenanceType::NONE) {
        if (MaintenanceDialog* dialog = MaintenanceDialog::instance()) {
            dialog->SetInfo(server.maintenanceType, server.maintenanceBody, server.maintenanceStart,
                            server.maintenanceEnd);
            Show(dialog);
        }
        return true;
    }
    if (server.forceVerUp) {
        Show(ForceUpdateAppDialog::instance());
        return true;
    }
    if (m_banFlag) {
        if (NewsDialog::BanDialog* dialog = NewsDialog::BanDialog::CreateSystemBanDialog()) {
            // The ban is dressed up as a news entry made on the spot, with the current server time
            // as its date, so the news dialog can show it unchanged.
            dialog->SetData(
                std::make_shared<ServerNewsData::Data>(-1, ServerData::Now(), "アカウント停止", m_errorMsg));
            Show(dialog);
        }
        return true;
    }
    if (m_appEndFlag) {
        // Separate from m_connectErrorDialog, whose buttons are set up for a retry. The QUIT
        // layout offers only quitting and support.
        if (auto* dialog = MakeSystemDialog<ConnectErrorDialog>("SystemConnectErrorDialg")) {
            dialog->SetActionType(ConnectErrorDialog::ActionType::QUIT);
            dialog->SetMessage(m_errorMsg);
            dialog->SetClickActionOnQuit(Bind([] { QuitApplication(); }));
            Show(dialog);
        }
        return true;
    }
    return false;
}

}  // namespace game
