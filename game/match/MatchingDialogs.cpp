// The matching scenes' dialogs: messages, connection errors, and the waits that mini-games show.
#include "engine/kernel/Log.h"
#include "game/core/Constants.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/WaitSyncScreenViewer.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/ui/DialogParts.h"

namespace game {
namespace {

constexpr float DIALOG_TIME = 0.3f, HIDE_TIME = 0.1f;
constexpr float DEFAULT_FADE_TIME = 0.2f;

}  // namespace

std::string MatchingBaseController::ForDevelopers(std::string_view msg, std::string_view note) {
    std::string text(msg);
    // Only a development build with a non-empty note adds the second line; otherwise the player
    // reads msg alone.
    if (DEVELOPMENT && !note.empty()) text += "\n" + std::string(note);
    return text;
}

// --- Messages ---

void MatchingBaseController::Tell(std::string msg, Vec2 size, Action<> next, bool withFade, float delay) {
    // The size changes at once, while the text and the click action wait in ShowMsgDialog() until
    // the delay is over.
    m_dialogs->m_message->SetSize(size);
    // The click hides the dialog with the same withFade that it was shown with, so a fade laid on
    // by showing is taken off again. The next step runs after that.
    Action<> onClick =
        Bind(this, [this, next = std::move(next), withFade] { StartRoutine(HideMsgDialog(next, withFade)); });
    StartRoutine(ShowMsgDialog(std::move(msg), std::move(onClick), withFade, delay));
}

Routine MatchingBaseController::ShowMsgDialog(std::string msg, Action<> onClick, bool withFade, float delay) {
    // Nothing is touched before the delay ends, so a routine stopped during it has shown neither
    // fade nor dialog.
    if (delay > 0.0f) co_await Seconds(delay);
    if (withFade) FadeSystem(Constants::FADE_SP_ALPHA, DIALOG_TIME);
    m_dialogs->m_message->SetMessage(msg);
    m_dialogs->m_message->SetClickAction(std::move(onClick));
    m_dialogs->m_message->Show(false, DIALOG_TIME);
}

Routine MatchingBaseController::HideMsgDialog(Action<> onHideEnd, bool withFade) {
    if (withFade) FadeSystem(0.0f, HIDE_TIME);
    m_dialogs->m_message->Hide(HIDE_TIME);
    // The callback has to wait until the hide time is over, since it may bring up the next dialog.
    co_await Seconds(HIDE_TIME);
    onHideEnd();
}

// --- Connection errors ---

void MatchingBaseController::SetErrorDialog(ConnectErrorDialog::ActionType type, bool quitsApp) {
    m_dialogConnectError->SetActionType(type);
    // The dialog is reused, so handlers added for an earlier error must not run for this one.
    m_dialogConnectError->onShowEnd.Clear();
    static_cast<CommonButton2*>(m_dialogConnectError->GetButton("quit"))
        ->SetText(quitsApp ? "アプリ終了" : "終了", 32, 0, 0);
    if (quitsApp) return m_dialogConnectError->SetClickActionOnQuit(Bind([] { QuitApplication(); }));
    m_dialogConnectError->SetClickActionOnQuit(Bind(this, [this] {
        m_dialogConnectError->Hide(DIALOG_TIME);
        ChangeState(MatchState::TO_MENU);
    }));
}

Routine MatchingBaseController::ShowConnectErrorDialog(std::string msg, float time) {
    m_dialogConnectError->SetMessage(msg);
    // This overload is a plain function: the message is set at the call itself, and the routine of
    // the other overload is handed on.
    return ShowConnectErrorDialog(time);
}

Routine MatchingBaseController::ShowConnectErrorDialog(float time) {
    // The wipe is not awaited, so a screen that was covered opens while the dialog comes up.
    StartRoutine(ScreenWipeEffect::instance()->Hide());
    m_dialogConnectError->Show(time);
    co_await Seconds(time);
}

void MatchingBaseController::ShowError(std::string_view note, std::string_view msg) {
    SetLoading("");
    // A version mismatch outranks whatever text the caller chose.
    if (m_result == Result::ERROR_OTHER_VERSION) msg = ERROR_DIALOG_MESSAGE_OTHER_VERSION;
    StartRoutine(ShowConnectErrorDialog(ForDevelopers(msg, note)));
}

void MatchingBaseController::ShowStartError(std::string_view note) {
    SetErrorDialog(ConnectErrorDialog::ActionType::QUIT);
    FadeSystem(Constants::FADE_SP_ALPHA, DIALOG_TIME);
    StartRoutine(ShowConnectErrorDialog(ForDevelopers(ERROR_DILAOG_MESSAGE_ERROR_GAME_START, note)));
}

// --- What mini-games show while they wait ---

void MatchingBaseController::OnShowWaitDialog() {
    // Set before the delayed dialog appears, so that OnHideWaitDialog() can also end a wait that
    // is still in its delay.
    m_flgWaitDialog = true;
    m_dialogs->m_message->SetSize(MSG_SIZE);
    m_showWaitDialog.Stop();
    // A wait that ends within the 0.2 seconds is stopped before its dialog comes up.
    m_showWaitDialog = StartRoutine(ShowMsgDialog("データの同期中です", {}, true, 0.2f));
    SetLoading("Waiting...");
}

// Games end every wait to be on the safe side, also when none was shown.
void MatchingBaseController::OnHideWaitDialog() {
    if (!std::exchange(m_flgWaitDialog, false)) return;
    m_showWaitDialog.Stop();
    StartRoutine(HideMsgDialog({}, true));
    SetLoading("");
}

void MatchingBaseController::OnShowWaitScreen() {
    // The viewer's active state serves as the flag, so a repeated call doesn't start the fade
    // again.
    if (m_viewerWaitSyncScreen->gameObject().IsActive()) return;
    m_spDefaultFade->Fade(1.0f, DEFAULT_FADE_TIME);
    m_viewerWaitSyncScreen->Show();
}

void MatchingBaseController::OnHideWaitScreen() {
    if (!m_viewerWaitSyncScreen->gameObject().IsActive()) return;
    m_spDefaultFade->Fade(0.0f, DEFAULT_FADE_TIME);
    m_viewerWaitSyncScreen->Hide();
}

}  // namespace game
