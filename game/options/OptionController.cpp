/*
 * Builds the options screen from a table of rows and carries out what they report. Switches and
 * levels are saved and take effect at once, while buttons open a dialog, the profile, a page or a
 * mail. m_flgHitEnable is the lock that the routines share: it is closed before something slides
 * or opens, and opened again by the routine that brings the list back. A new path away from the
 * list therefore needs a matching way back that opens the lock.
 */
#include "game/options/OptionController.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/core/Constants.h"
#include "game/options/InheritDialogs.h"
#include "game/options/OptionScrollViewer.h"
#include "game/record/OptionSaveData.h"
#include "game/scene/CommonDebugInfoDialog.h"
#include "game/social/TitleMonitor.h"
#include "game/sound/SoundManager.h"
#include "game/sound/VibrationManager.h"
#include "game/ui/DialogParts.h"
#include "game/ui/ScrollViewerMargin.h"
#include "game/ui/SetDepths.h"
#include "game/ui/SlideList.h"
#include "game/user/profile/ProfileMode.h"

namespace game {
namespace {

using SaveType = OptionSaveData::SaveType;

constexpr float SHOW_TIME = 0.3f;
constexpr float HIDE_TIME = 0.1f;
constexpr float VEIL = 0.3f;
constexpr Vec2 MSG_SIZE{500.0f, 300.0f};

// The place in this table gives the index passed to CreateRow, while the id decides where a value
// is saved. Rows can thus be moved here without mixing up saved settings.
constexpr OptionRow ROWS[] = {
    {OptionId::SOUND, OptionRow::SWITCH, "サウンド", "ON", "OFF"},
    {OptionId::BGM, OptionRow::LEVEL, "BGM"},
    {OptionId::SE, OptionRow::LEVEL, "SE"},
    {OptionId::VIBRATION, OptionRow::SWITCH, "振動", "ON", "OFF"},
    {OptionId::AD_VIEW, OptionRow::SWITCH, "広告", "表示", "非表示"},
    {OptionId::PROFILE, OptionRow::BUTTON, "プロフィール"},
    {OptionId::INHERIT, OptionRow::BUTTON, "お客様コード"},
    {OptionId::NEWS, OptionRow::BUTTON, "おしらせ"},
    {OptionId::HELP, OptionRow::BUTTON, "ヘルプ"},
    {OptionId::SUPPORT, OptionRow::BUTTON, "お問い合わせ"},
};

// The first five options are saved under the numbers of their rows.
constexpr SaveType SaveTypeOf(OptionId id) { return static_cast<SaveType>(id); }

// A switch's bool arrives as 1 or 0. The id is cast without a check, so this is meant for the
// options that have a save number.
void Save(OptionId id, int32_t value) { OptionSaveData::instance().SetParam(SaveTypeOf(id), value, true); }

}  // namespace

class OptionController::OptionMonitor : public TitleMonitor {
    const Title& GetTitle() const override {
        // Static because the function returns a reference, which would otherwise point to a local
        // that is gone.
        static constexpr Title TITLE{"option", {}, 1.0f, 150};
        return TITLE;
    }
};

// --- Building ---

void OptionController::OnAwake() {
    // Comes first, since the monitor and the list are both made taller by the height it returns.
    // SetOrders comes after all the creating because it goes through the finished objects. The
    // lock is then closed until View has brought the screen in.
    const int32_t addHeight = CreateScreen();
    m_monitor = CreateMonitor<OptionMonitor>(OptionScrollViewer::DEFAULT_HEIGHT + addHeight);
    m_scrollViewerMain =
        Util::CreateObject<OptionScrollViewer>(&m_monitor->PanelOnSpace()->gameObject(), "OptionList");
    m_scrollViewerMain->Init(m_panelDefault->Depth() + 1, addHeight);
    CreateDialogs();
    CreateRows();
    SetOrders();
    SetHitEnableButton(false);
    StartRoutine(View());
}

void OptionController::CreateRows() {
    int32_t index = 0;
    for (const OptionRow& row : ROWS) {
        // Where nothing is saved under the number, the row begins with 0.
        const int32_t value = OptionSaveData::instance().GetParam(SaveTypeOf(row.id)).value_or(0);
        AddRow(row, index++, value);
    }
    // Its own sound would come after the silence.
    static_cast<OptionScrollSwitchContainer*>(m_scrollViewerMain->GetContainer(OptionId::SOUND))
        ->SetButtonSeType(SeType::NONE);
    // The index has counted on through the table, so with its ten rows the developers' block
    // begins at 10.
    if constexpr (DEVELOPMENT) CreateDebRows(index);
    ScrollViewerMargin(m_scrollViewerMain.get(), OptionScrollBaseContainer::SP_BG_WIDTH,
                       OptionScrollBaseContainer::SP_BG_HEIGHT);
    m_scrollViewerMain->ResetPositionWithScroll();
}

// All kinds of row get the same three handlers; which of them is called depends on what the row
// reports.
void OptionController::AddRow(const OptionRow& row, int32_t index, int32_t value) {
    OptionScrollBaseContainer* container = CreateRow(*m_scrollViewerMain, row, index, value);
    container->m_onExec = Bind(this, &OptionController::OnActionExec);
    container->m_onSwitch = Bind(this, &OptionController::OnActionSwitch);
    container->m_onSelect = Bind(this, &OptionController::OnActionSelect);
    m_scrollViewerMain->AddContainer(row.id, container);
}

void OptionController::CreateDialogs() {
    m_buttonBack->SetClickAction(Bind(this, &OptionController::LeaveToMenu));
    m_dialogs->m_veil = VEIL;
    m_dialogInheritConfirm = CreateDialog<Inherit::ConfirmDialog>("InheritDialog");
    m_dialogInheritConfirm->Init(
        Bind(this, [this] { StartRoutine(CloseInherit()); }), Bind([] { Inherit::MailCodes(); }),
        Bind(this, [this] { StartRoutine(Inherit::PhotographCodes(m_dialogInheritConfirm, m_dialogs)); }));
    // Needs the monitor and the back button, which the profile shares with this screen.
    CreateProfile();
    if constexpr (DEVELOPMENT) CreateDebDialogs();
}

void OptionController::SetOrders() {
    const Order depth = SetDepths(0, m_commonBg, m_monitor, m_profile, m_scrollViewerMain);
    SetDepths(m_profile->SetDepthDialog(SetSystemDepth(depth)), m_dialogInheritConfirm, m_dialogDebugInfo);

    // Each call takes the order to begin at and returns the one for the next, so the sequence of
    // calls is the sequence of layers. The list comes after the monitor's space and before its
    // frame. The profile and the dialogs start anew above PANEL_DEPTH_SYSTEM.
    Order order = m_commonBg->SetSortingOrder(m_panelDefault->Depth() + 1);
    order = m_monitor->SetSortingOrderSpace(order);
    order = m_profile->SetMonitorSortingOrder(m_monitor->SetSortingOrderOnSpace(order));
    m_scrollViewerMain->SetScrollPanelDepth(order);
    order = m_scrollViewerMain->SetSortingOrder(order);
    m_monitor->SetSortingOrderFrame(order);
    order = m_profile->SetSortingOrder(Constants::PANEL_DEPTH_SYSTEM + 1);
    order = m_dialogs->SetSortingOrder(order);
    // The dialog is made in development builds and is null otherwise.
    if (m_dialogDebugInfo) m_dialogDebugInfo->SetSortingOrder(order);
}

// --- Coming and going ---

Routine OptionController::View() {
    co_await ShowScreen();
    SetHitEnableButton(true);
    ShowBackButton(0.2f);
}

// The lock is closed and not opened again here, so a second tap can't start leaving twice.
void OptionController::LeaveToMenu() {
    if (!m_flgHitEnable) return;
    SetHitEnableButton(false);
    LeaveForMenu();
}

// The flag is kept beside the buttons' own state because handlers check it too, for a tap that
// arrives when another has already closed the lock.
void OptionController::SetHitEnableButton(bool enabled) {
    m_flgHitEnable = enabled;
    m_buttonBack->SetClickActionEnable(enabled);
    m_scrollViewerMain->SetClickActionEnable(enabled);
}

Routine OptionController::ShowMainViewer(Action<> onEndAction, bool reverse) {
    SetHitEnableButton(false);
    co_await SlideIn(m_scrollViewerMain, reverse);
    // The profile was given the same back button, so the action that leads to the menu is set
    // again whenever the list returns.
    m_buttonBack->SetClickAction(Bind(this, &OptionController::LeaveToMenu));
    SetHitEnableButton(true);
    ShowBackButton(0.0f);
    onEndAction();
}

// Leaves the lock closed when it ends. What onEndAction opens must lead to ShowMainViewer in the
// end, or the list stays dead.
Routine OptionController::HideMainViewer(Action<> onEndAction, bool reverse) {
    SetHitEnableButton(false);
    m_buttonBack->Hide(ViewWidth());
    co_await SlideOut(m_scrollViewerMain, reverse);
    onEndAction();
}

// --- Messages ---

Routine OptionController::Tell(std::string msg) {
    SetHitEnableButton(false);
    co_await m_dialogs->Tell(std::move(msg), MSG_SIZE);
    SetHitEnableButton(true);
}

// --- Rows ---

void OptionController::OnActionSwitch(OptionId id, bool on) {
    switch (id) {
        case OptionId::SOUND: {
            Save(id, on);
            SoundManager& sound = SoundManager::instance();
            if (on) {
                sound.PlayBgm(SoundManager::BgmType::MENU);
                // The row's own click sound is turned off in CreateRows, so switching on plays one
                // here, and switching off stays silent.
                sound.PlaySe(SeType::COMMON_DECIDE);
            } else {
                sound.StopBgm();
                sound.StopSe();
            }
            break;
        }
        case OptionId::VIBRATION:
            Save(id, on);
            // Switching on lets the player feel it at once; switching off is just saved.
            if (on) VibrationManager::Vibration();
            break;
        case OptionId::AD_VIEW:
            Save(id, on);
            AdManagerZuzubell::instance().SetVisibleBunner(on);
            break;
        default:
            if constexpr (DEVELOPMENT) SwitchDebug(id, on);
    }
}

void OptionController::OnActionSelect(OptionId id, int32_t index) {
    // Keeps the saved number a valid index of VOLUME_PARAMS: -1 becomes 0, and an index equal to
    // the table's size becomes the last one.
    index = std::clamp(index, 0, static_cast<int32_t>(SoundManager::VOLUME_PARAMS.size()) - 1);
    if (id == OptionId::BGM) {
        Save(id, index);
        // Takes no level, so the new one is saved before the call.
        SoundManager::instance().SetVolumeBGM();
    } else if (id == OptionId::SE) {
        Save(id, index);
        SoundManager::instance().SetVolumeSE();
    }
}

void OptionController::OnActionExec(OptionId id) {
    if (!m_flgHitEnable) return;  // two fingers, two rows
    switch (id) {
        case OptionId::PROFILE: return OpenProfile();
        case OptionId::INHERIT: return OpenInherit();
        case OptionId::NEWS: Device::instance().OpenUrl(Constants::CONNECT_URL_NEWS()); return;
        case OptionId::HELP: Device::instance().OpenUrl(Constants::CONNECT_URL_HELP()); return;
        case OptionId::SUPPORT: return OpenSupportMail();
        default: break;
    }
    // In a release build a developer's id is ignored without a word. In a development build
    // ExecDebug gets the id first, and the message appears when it returns false.
    if (!DEVELOPMENT && id >= OptionId::DEB_FIRST_ID) return;
    if (!DEVELOPMENT || !ExecDebug(id)) StartRoutine(Tell("未実装"));
}

// --- The account's code ---

void OptionController::OpenInherit() {
    // Stays locked while the codes are shown; CloseInherit opens the lock.
    SetHitEnableButton(false);
    m_dialogs->Dim();
    m_dialogInheritConfirm->UpdateInfo();  // the name may have changed
    m_dialogInheritConfirm->Show(SHOW_TIME);
}

Routine OptionController::CloseInherit() {
    m_dialogs->Dim(0.0f, HIDE_TIME);
    m_dialogInheritConfirm->Hide(HIDE_TIME);
    // Waits as long as the dialog takes to hide, so that the list can't be tapped while the dialog
    // is still leaving.
    co_await Seconds(HIDE_TIME);
    SetHitEnableButton(true);
}

// --- The profile ---

void OptionController::CreateProfile() {
    m_profile = Util::CreateObject<ProfileMode>(&m_panelDefault->gameObject(), "Profile");
    m_profile->Init(
        {m_dialogs, m_monitor->PanelOnSpace(), m_buttonBack, m_hasBanner ? Constants::VIEW_AD_HEIGHT : 0});
}

// The list slides out first, then the profile appears and receives comeBack, which slides the list
// in from the other way. comeBack is captured by copy because it is used long after this function
// has returned.
void OptionController::OpenProfile() {
    auto comeBack = Bind(this, [this] { StartRoutine(ShowMainViewer({}, true)); });
    StartRoutine(HideMainViewer(Bind(this, [this, comeBack] { m_profile->OnShowProfile(comeBack); }), false));
}

}  // namespace game
