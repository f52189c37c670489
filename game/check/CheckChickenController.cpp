/*
 * Runs the screen of the daily check as a chain of states, from building it through calendar,
 * games and result to the menu. ChangeState starts the routine of a state, and taps come back
 * through the callbacks that InitScreen, InitDialogs and InitGameHost bind. m_today is fixed when
 * the screen is built, and the server's present day is compared with it before a day is started or
 * repeated. Paths that turn a page, ask or tell something keep the monitor's touches off
 * meanwhile, and have to switch them on again unless they leave the view.
 */
#include "game/check/CheckChickenController.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/net/Realtime.h"
#include "engine/widget/UIPanel.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/check/CheckChickenCalendarViewer.h"
#include "game/check/CheckChickenDialogs.h"
#include "game/check/CheckChickenFrameMonitor.h"
#include "game/core/CaptureScreen.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/ConstantsSceneName.h"
#include "game/master/ServerData.h"
#include "game/minigame/framework/viewers/UIStartPlayMiniGameInfoViewer2.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/record/UserInfoData.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/SceneDialogs.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using ViewAnimeType = BaseCommonDialog::ViewAnimeType;

constexpr float CAMERA_DEPTH = 1000.0f;  // over the mini-game's
// The gap leaves room for the monitor and the game info at PANEL_DEFAULT_ORDER + 1, still below
// the dialogs.
constexpr Order PANEL_DEFAULT_ORDER = 1000, PANEL_SYSTEM_ORDER = 2000;
constexpr int32_t LAYER_UI = ConstantsLayerName::L_UI_ID, LAYER_DIALOG = ConstantsLayerName::L_DIALOG_ID;
// Serves both as the length of the animations and as the wait after them, so the two stay in step.
constexpr float PAGE_TIME = 0.3f;
constexpr int32_t MSG_HEIGHT = 360;
constexpr float JINGLE_TIME = 1.5f;

// The record covers the whole calendar and comes from the side on which its button is.
ViewAnimeType ComesFrom(BaseCommonDialog& dialog) {
    return dynamic_cast<CheckChickenRecordDialog*>(&dialog) ? ViewAnimeType::RIGHT_IN_OUT_EASE_BACK
                                                            : ViewAnimeType::LEFT_IN_OUT_EASE_BACK;
}

}  // namespace

void CheckChickenController::OnAwake() { ChangeState(State::INIT); }

// The state is set before its routine starts, so GetState() already gives the new one inside it.
// SetStateInit, StartViewToday and StartRetry call this as their last step, so that two states
// don't work on the screen together.
void CheckChickenController::ChangeState(State nextState) {
    m_state = nextState;
    switch (nextState) {
        case State::INIT: StartRoutine(SetStateInit()); break;
        case State::VIEW_TODAY: StartRoutine(StartViewToday()); break;
        case State::VIEW_CALENDAR: StartRoutine(StartViewCalendar()); break;
        case State::SET_GAME: StartRoutine(StartGameScene()); break;
        case State::START_GAME: break;
        case State::END_MINI_GAME: StartRoutine(StartFinishMiniGame()); break;
        case State::TO_MENU: StartRoutine(StartToMenu()); break;
    }
}

// ---------------------------------------------------------------------------------------------------------
// Building

Routine CheckChickenController::SetStateInit() {
    // StartToMenu takes back these three settings. StartNewDay doesn't, since the scene loaded
    // anew sets them again.
    Device::instance().KeepAwake(true);
    AdManagerZuzubell::instance().SetVisibleBunner(false);
    Realtime::instance().SetOfflineMode(true);
    // Stays the same for the whole visit, so games that run past midnight still count for the day
    // on which they began.
    m_today = ServerData::Now();
    // Needed before either view, because IsComplete measures a day by the length of this list.
    m_playMiniGameDataList = ChooseCheckGames(m_today, ServerUserCheckZodadoData::instance().IsFirstTime());
    InitScreen();
    InitDialogs();
    InitGameHost();
    // Needs the objects of both screen and dialogs, so it comes after they are built.
    SetDepthAndOrder();
    co_await NextFrame();
    // Takes the wish and leaves CALENDER behind, so that TODAY or GACHA holds for one visit only.
    const InitType type = std::exchange(*initType, InitType::CALENDER);
    ChangeState(type == InitType::CALENDER ? State::VIEW_CALENDAR : State::VIEW_TODAY);
}

void CheckChickenController::InitScreen() {
    m_cam->SetDepth(CAMERA_DEPTH);
    GameObject* parent = &GetUIPanel()->gameObject();
    m_bg = Util::CreateObject<CommonSceneBg2>(parent, "CommonSceneBg");
    // Half the height and 2 more downwards: a height of 1000 gives -502.
    m_bg->Init({0.0f, static_cast<float>(-(height() / 2 + 2))});

    m_monitor = Util::CreateObject<CheckChickenFrameMonitor>(parent, "Monintor");
    m_monitor->Init(m_today);
    m_monitor->m_viewerCalendar->SetSelectAction(Bind(this, &CheckChickenController::SelectActionCalendar));
    m_monitor->m_viewerCalendar->SetRecordAction(
        Bind(this, [this](DateTime month) { StartRoutine(ShowRecordDialog(month)); }));
    // m_dialogRecord is created later, in InitDialogs. The callback looks at the member only when
    // the month changes, and keeps the record on the calendar's month even while it is closed.
    m_monitor->m_viewerCalendar->m_onChangeMonth =
        Bind(this, [this](DateTime month) { m_dialogRecord->SetDate(month); });
    // The flag makes StartToMenu show an interstitial. The back button and the connection error
    // call OnClickButtonToMenu directly and leave it as it is.
    m_monitor->m_onActionMenu = Bind(this, [this] {
        m_flgShowInterstitial = true;
        OnClickButtonToMenu();
    });
    m_monitor->m_onActionToDayCheck = Bind(this, &CheckChickenController::ShowStartGameConfirmDialog);
    m_monitor->m_onActionRetry = Bind(this, &CheckChickenController::ShowRetryConfirmDialog);
    m_monitor->m_onActionShare = Bind(this, [this] { StartRoutine(StartShare()); });
    Util::SetLayer(&m_monitor->gameObject(), LAYER_UI);

    m_viewerMiniGameInfo =
        Util::CreateObject<UIStartPlayMiniGameInfoViewer2>(parent, "UIStartPlayMiniGameInfoViewer", false);
    m_viewerMiniGameInfo->Init(true, 0);
    Util::SetLayer(&m_viewerMiniGameInfo->gameObject(), LAYER_UI);
}

void CheckChickenController::InitDialogs() {
    // Dialogs get a panel of their own, which SetDepthAndOrder puts above the one with calendar
    // and result.
    UIPanel* panel = CreateUIPanel(Constants::PANEL_NAME_SYSTEM);
    AddUIPanel(panel);
    GameObject* parent = &panel->gameObject();
    parent->SetLayer(LAYER_DIALOG);
    m_dialogs = SceneDialogs::Create(*panel);

    // ShowDialog switches the touches off, so a dialog that is declined has to end with this.
    auto enable = Bind(this, [this] { m_monitor->SetHitEnable(true); });
    // Keeps a reference to the member, not its present value: the callback is made before create()
    // fills the member, and reads it at the tap.
    auto hide = [this](auto& dialog, const Action<>& then) {
        return Bind(this, [this, &dialog, then] { StartRoutine(HideDialog(dialog.get(), then)); });
    };
    auto create = [&]<class Dialog>(Ref<Dialog>& dialog, std::string name, auto... arguments) {
        dialog = Util::CreateObject<Dialog>(parent, std::move(name), false);
        dialog->Init(std::move(arguments)...);
        dialog->SetLayer(LAYER_DIALOG);
    };
    create(m_dialogStartGameConfirm, "Dialog GameStart",
           hide(m_dialogStartGameConfirm, Bind(this, &CheckChickenController::StartDay)),
           hide(m_dialogStartGameConfirm, enable));
    create(m_dialogRecord, "Dialog Record", Bind(this, [this] { StartRoutine(HideRecordDialog()); }));
    // The day is checked at the tap, since midnight may pass while the question is open: then a
    // new day starts and the old result isn't deleted.
    create(m_dialogRetryConfirm, "Retry Confirm Dialog",
           Bind(this, [this] { StartRoutine(IsDayOver() ? StartNewDay() : StartRetry()); }),
           hide(m_dialogRetryConfirm, enable));
    // This dialog isn't created here but only moved, under the message panel, with its local
    // position kept.
    m_dialogConnectError->gameObject().SetParent(&m_dialogs->m_panelMessage->gameObject(), Keep::LOCAL);
    m_dialogConnectError->SetLayer(LAYER_DIALOG);
}

void CheckChickenController::InitGameHost() {
    m_host.m_onDownloadFailed = Bind(this, [this] {
        SetLoading("");
        // Without the day's downloads there is nothing to go on with, so the only way out is the
        // menu.
        m_dialogConnectError->SetActionType(ConnectErrorDialog::ActionType::ONLY_QUIT);
        m_dialogConnectError->SetMessage("読み込みに失敗しました。\nメニューに戻ります。");
        m_dialogConnectError->SetClickActionOnQuit(Bind(this, [this] {
            m_dialogConnectError->Hide(0.1f);
            OnClickButtonToMenu();
        }));
        StartRoutine(ShowDialog(m_dialogConnectError.get()));
    });
    m_host.m_onLoadFailed = Bind(this, [this] {
        SetLoading("");
        StartRoutine(ShowDialog(m_dialogConnectError.get()));
    });
    m_host.m_onCacheCleared = Bind(this, [this] {
        StartRoutine(m_dialogs->TellAndQuit("キャッシュをクリアしました。\nアプリを再起動してください。"));
    });
}

// Also called by HideRecordDialog, to bring the lifted header of the calendar back to its normal
// depth; it must therefore bear being repeated.
void CheckChickenController::SetDepthAndOrder() {
    UIPanel* panel = GetUIPanel();
    panel->SetOrder(PANEL_DEFAULT_ORDER);
    SetDepths(0, m_bg, m_monitor, m_viewerMiniGameInfo);
    m_monitor->SetSortingOrder(PANEL_DEFAULT_ORDER + 1);
    m_viewerMiniGameInfo->SetPanelDepth(PANEL_DEFAULT_ORDER + 1);
    m_viewerMiniGameInfo->SetSortingOrder(PANEL_DEFAULT_ORDER + 1);

    GetUIPanel(Constants::PANEL_NAME_SYSTEM)->SetOrder(PANEL_SYSTEM_ORDER);
    // Keeps the first free depth above the record. If that is 40, the lifted header starts at 40
    // and the retry dialog at 50.
    m_overRecordDialog = SetDepths(0, m_dialogs, m_dialogStartGameConfirm, m_dialogRecord);
    // The month's name with its arrows has its place here.
    SetDepths(m_overRecordDialog + 10, m_dialogRetryConfirm, m_dialogConnectError);
    m_dialogs->SetSortingOrder(PANEL_SYSTEM_ORDER + 1);
}

// ---------------------------------------------------------------------------------------------------------
// The two views

bool CheckChickenController::IsComplete(const std::shared_ptr<Day>& day) const {
    // No data means not complete. With five games an index of 5 is complete and 4 is not. An empty
    // list would make every existing day complete, so StartViewToday tests for that first.
    return day && day->GetGameIndex() >= static_cast<int32_t>(m_playMiniGameDataList.size());
}

// Both the way into the games and the result page: while games are left it hands over to SET_GAME,
// otherwise it shows today's animal.
Routine CheckChickenController::StartViewToday() {
    m_monitor->SetHitEnable(false);
    m_monitor->HideButtonBack();
    m_monitor->HideButtonToDayCheck();
    if (m_playMiniGameDataList.empty()) co_return OnClickButtonToMenu();
    const std::shared_ptr<Day> day = GetDay();
    if (!IsComplete(day)) {
        // Goes on where the day stopped: an index of 2 starts the third game, and no data yet
        // starts the first.
        m_playGameIndex = day ? day->GetGameIndex() : 0;
        co_return ChangeState(State::SET_GAME);
    }
    if (!day->m_flgCalcZodadoPoint) day->SetZodadoPoint();  // the app was closed in the last game

    m_monitor->gameObject().SetActive(true);
    m_monitor->HideCarender(0.0f);
    m_monitor->SetDateSelect(m_today);
    // The page is prepared while the wipe still covers it, and only then uncovered.
    co_await ScreenWipeEffect::instance()->Hide();
    // Clears the flag while reading it, so the jingle sounds once for a finished day and not at
    // each later view. The menu music waits until the jingle is through.
    if (std::exchange(m_flgRecordAnime, false)) {
        SoundManager& sound = SoundManager::instance();
        sound.PlayJingle(SoundManager::JingleType::RESULT_NEWS);
        StartRoutine(sound.PlayBgmDelay(SoundManager::BgmType::MENU, 0.3f, JINGLE_TIME));
    }
    m_monitor->ShowSelect(PAGE_TIME);
    m_monitor->ShowButtonMenu();
    m_monitor->ShowButtonRetry(true);
    m_monitor->ShowButtonShare(true);
    m_monitor->SetHitEnable(true);
}

Routine CheckChickenController::StartViewCalendar() {
    m_monitor->gameObject().SetActive(true);
    m_monitor->HideSelect(PAGE_TIME);
    m_monitor->ShowCarender(PAGE_TIME);
    co_await ScreenWipeEffect::instance()->Hide();
    // Set here and again in LeaveDay, because ViewDay points the same button back to the calendar.
    m_monitor->m_onActionBack = Bind(this, &CheckChickenController::OnClickButtonToMenu);
    m_monitor->ShowButtonBack();
    if (!IsComplete(GetDay())) m_monitor->ShowButtonToDayCheck();
    m_monitor->SetHitEnable(true);
}

void CheckChickenController::SelectActionCalendar(DateTime date) {
    // Off at once, so that a second tap can't start another routine. ViewDay and Tell switch the
    // touches on at their end, the start dialog when it is declined.
    m_monitor->SetHitEnable(false);
    // A day that was begun but not finished has data too, and is shown.
    if (ServerUserCheckZodadoData::instance().GetData(date)) {
        StartRoutine(ViewDay(date));
    } else if (date.Date() == ServerData::Today()) {
        // The comparison is with the server's day, not m_today: past midnight the new day's cell
        // leads here, and StartDay then loads the scene anew.
        ShowStartGameConfirmDialog();
    } else {
        StartRoutine(Tell("プレイデータがありません。"));
    }
}

Routine CheckChickenController::ViewDay(DateTime date) {
    const bool isToday = date.Date() == ServerData::Today();
    m_monitor->HideCarender(PAGE_TIME);
    m_monitor->SetDateSelect(date);
    m_monitor->ShowSelect(PAGE_TIME);
    m_monitor->HideButtonToDayCheck();
    m_monitor->HideButtonBack();
    co_await Seconds(PAGE_TIME);
    // Only today can be played again; older days can just be looked at and shared.
    if (isToday) m_monitor->ShowButtonRetry(false);
    m_monitor->ShowButtonShare(false);
    m_monitor->m_onActionBack = Bind(this, [this] { StartRoutine(LeaveDay()); });
    m_monitor->ShowButtonBack();
    m_monitor->SetHitEnable(true);
}

// Undoes ViewDay in reverse. The retry button is hidden even when an older day never showed it.
Routine CheckChickenController::LeaveDay() {
    m_monitor->SetHitEnable(false);
    m_monitor->HideButtonBack();
    m_monitor->HideButtonShare();
    m_monitor->HideButtonRetry();
    m_monitor->HideSelect(PAGE_TIME, true);
    m_monitor->ShowCarender(PAGE_TIME, true);
    co_await Seconds(PAGE_TIME);
    m_monitor->m_onActionBack = Bind(this, &CheckChickenController::OnClickButtonToMenu);
    m_monitor->ShowButtonBack();
    if (!IsComplete(GetDay())) m_monitor->ShowButtonToDayCheck();
    m_monitor->SetHitEnable(true);
}

// In the same day the running screen goes on; after midnight date, games and calendar have to be
// built anew.
void CheckChickenController::StartDay() {
    if (!IsDayOver()) return ChangeState(State::VIEW_TODAY);
    StartRoutine(StartNewDay());
}

Routine CheckChickenController::StartNewDay() {
    // The screen is covered before the scene changes. StartNewDay sets TODAY so that SetStateInit
    // goes straight to the games instead of the calendar.
    co_await ScreenWipeEffect::instance()->Show(false);
    *initType = InitType::TODAY;
    LoadScene(std::string(ConstantsSceneName::CHECKCHICKEN));
}

void CheckChickenController::OnClickButtonToMenu() {
    // The touches stay off for good here, so leaving can't be asked for twice.
    m_monitor->SetHitEnable(false);
    ChangeState(State::TO_MENU);
}

Routine CheckChickenController::StartToMenu() {
    co_await ScreenWipeEffect::instance()->Show(true);
    Realtime::instance().SetOfflineMode(false);
    UserInfoList::instance().ClearUserInfoData();
    Device::instance().KeepAwake(false);
    // Waits for the interstitials behind the wipe; the banner returns and the menu loads after
    // them.
    if (m_flgShowInterstitial)
        co_await AdManagerZuzubell::ShowInterstitials(ServerData::instance().interstitialDisplayNum);
    AdManagerZuzubell::instance().SetVisibleBunner(true);
    LoadScene(std::string(ConstantsSceneName::MENU));
}

// ---------------------------------------------------------------------------------------------------------
// Dialogs

void CheckChickenController::SetLoading(std::string_view text) {
    m_dialogs->m_loading2->SetLoading(text, m_viewerMiniGameInfo->gameObject().IsActive());
}

// Ends when the dialog has come in, not when it is answered; the touches stay off until the
// answer's callback. The Ref is taken by value, so the routine holds its own across the wait.
Routine CheckChickenController::ShowDialog(Ref<BaseCommonDialog> dialog) {
    m_monitor->SetHitEnable(false);
    m_dialogs->Dim();
    dialog->Show(PAGE_TIME, ComesFrom(*dialog));
    co_await Seconds(PAGE_TIME);
}

// Doesn't switch the touches on itself: that is left to onHidden or to the caller, since some
// answers lead away from the view.
Routine CheckChickenController::HideDialog(Ref<BaseCommonDialog> dialog, Action<> onHidden) {
    m_dialogs->Dim(0.0f);
    dialog->Hide(PAGE_TIME, ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
    co_await Seconds(PAGE_TIME);
    onHidden();
}

// The text is taken by value because the routine outlives the caller's expression. Returns once
// the message is done, with the touches on.
Routine CheckChickenController::Tell(std::string text, int32_t width) {
    m_monitor->SetHitEnable(false);
    co_await m_dialogs->Tell(std::move(text), {static_cast<float>(width), MSG_HEIGHT});
    m_monitor->SetHitEnable(true);
}

void CheckChickenController::ShowStartGameConfirmDialog() {
    // Asks for the present moment and not m_today, so after midnight the new day is offered. The
    // data is null when that day hasn't begun.
    m_dialogStartGameConfirm->SetData(ServerUserCheckZodadoData::instance().GetData(ServerData::Now()));
    StartRoutine(ShowDialog(m_dialogStartGameConfirm.get()));
}

// The month's name and its arrows stay at hand, above the dialog. The days below follow when it closes.
Routine CheckChickenController::ShowRecordDialog(DateTime date) {
    CheckChickenCalendarViewer& calendar = *m_monitor->m_viewerCalendar;
    m_dialogRecord->SetDate(date);
    // From here on the arrows change only the name and, through m_onChangeMonth, the record.
    calendar.SetCalendarUpdateEnabled(false);
    calendar.SetDateBgSpParent(&GetUIPanel(Constants::PANEL_NAME_SYSTEM)->gameObject());
    // Comes after the move to the system panel, as the depth is counted among the dialogs there.
    calendar.SetDateDepth(m_overRecordDialog);
    co_await ShowDialog(m_dialogRecord.get());
    // Has to follow ShowDialog, which switches the monitor's touches off; the arrows above the
    // dialog are still needed.
    calendar.SetButtonEnable(true);
}

Routine CheckChickenController::HideRecordDialog() {
    CheckChickenCalendarViewer& calendar = *m_monitor->m_viewerCalendar;
    // Fills the grid with the month chosen meanwhile, before the dialog slides away and uncovers
    // it.
    calendar.SetCalendarUpdateEnabled(true);
    calendar.SetDateTime();
    co_await HideDialog(m_dialogRecord.get(), {});
    // The header goes back only when the dialog is gone, or it would drop behind it during the
    // animation.
    calendar.SetDateBgSpParent(nullptr);
    SetDepthAndOrder();
    m_monitor->SetHitEnable(true);
}

// ---------------------------------------------------------------------------------------------------------
// Once more, and showing it around

bool CheckChickenController::IsDayOver() const { return m_today.Date() != ServerData::Today(); }

void CheckChickenController::ShowRetryConfirmDialog() {
    if (IsDayOver()) return ShowStartGameConfirmDialog();  // yesterday's result stays
    StartRoutine(ShowDialog(m_dialogRetryConfirm.get()));
}

// The server's day is deleted first and the local one only afterwards, so a failed request leaves
// the result as it was.
Routine CheckChickenController::StartRetry() {
    using Code = SceneDialogs::ResponseCode;
    // Hides the dialog without HideDialog, so the veil stays over the page until the request is
    // through.
    m_dialogRetryConfirm->Hide(PAGE_TIME);
    co_await m_dialogs->Send(SceneDialogs::ConnectType::DAILY_DELETE,
                             {{"date", m_today.Format(Constants::SERVER_TIME_FORMAT)}});
    // A day that the server doesn't have, since it was never sent or is deleted already, is as good as
    // deleted.
    const Code code = m_dialogs->Code();
    if (m_dialogs->HasFailed() && code != Code::ERROR_NONE_TARGET_DAILY &&
        code != Code::ERROR_ALREADY_DELETE_DAILY) {
        co_await Tell("通信エラーが発生しました。");
        // Asks again through the same check as before, so a day that ended meanwhile leads to the
        // start dialog.
        co_return ShowRetryConfirmDialog();
    }
    ServerUserCheckZodadoData::instance().DeleteData(m_today);
    ServerUserCheckZodadoData::instance().Save();
    // The cells would otherwise go on showing the deleted day.
    m_monitor->m_viewerCalendar->UpdateData();
    m_dialogs->Dim(0.0f);
    co_await Seconds(PAGE_TIME);
    co_await ScreenWipeEffect::instance()->Show(false);
    // Takes no time, since the wipe already covers the page.
    m_monitor->HideSelect(0.0f);
    m_playGameIndex = 0;
    ChangeState(State::SET_GAME);
}

Routine CheckChickenController::StartShare() {
    using Result = CaptureScreen::Result;
    m_monitor->SetHitEnable(false);
    CaptureScreen& capture = CaptureScreen::instance();
    capture.TakeCaptureScreen(std::string(CAPTUAR_FILE_NAME), false);
    // The capture is finished over several frames; the routine looks at its result until it is no
    // longer INIT.
    co_await Until([&capture] { return capture.result != Result::INIT; });
    if (capture.result == Result::SUCCESS) {
        Device::instance().ShareFile(CaptureScreen::SavePath() + std::string(CAPTUAR_FILE_NAME));
        // Only success needs this line; in the other cases Tell switches the touches on after its
        // message.
        co_return m_monitor->SetHitEnable(true);
    }
    co_await Tell(capture.result == Result::FAILD_PERMISSION
                      ? "権限が許可されていないため、\n共有することができませんでした。"
                      : "エラーが発生したため、\n共有することができませんでした。",
                  650);
}

}  // namespace game
