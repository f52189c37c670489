// The options: sound, vibration and advertisements, which act at once; the profile; the account's code; pages
// and mail. Development builds add a block of rows for developers (OptionDebug.cpp).
//
// Each row, once tapped, keeps the list from being touched until what it opened has closed again.
#pragma once
#include <string>
#include <vector>

#include "game/options/OptionRows.h"
#include "game/social/SocialSceneController.h"

namespace game {

namespace Inherit {
class ConfirmDialog;
}
class CommonDebugInfoDialog;
class OptionScrollViewer;
class ProfileMode;

class OptionController : public SocialSceneController {
public:
    using OptionId = game::OptionId;
    class OptionMonitor;

    // What the rows report.
    void OnActionSwitch(OptionId id, bool on);
    void OnActionSelect(OptionId id, int32_t index);
    void OnActionExec(OptionId id);

    void SetHitEnableButton(bool enabled);  // all rows, and the way back

protected:
    void OnAwake() override;

private:
    void CreateRows();
    void AddRow(const OptionRow& row, int32_t index, int32_t value);
    void CreateDialogs();
    void SetOrders();
    Routine View();
    void LeaveToMenu();

    Routine ShowMainViewer(Action<> onEndAction, bool reverse);
    Routine HideMainViewer(Action<> onEndAction, bool reverse);

    Routine Tell(std::string msg);  // until the player has tapped it; then the list can be touched again

    // --- The account's code ---

    void OpenInherit();
    Routine CloseInherit();

    void CreateProfile();
    void OpenProfile();

    // --- For developers: OptionDebug.cpp ---

    void CreateDebRows(int32_t index);
    void CreateDebDialogs();
    bool ExecDebug(OptionId id);  // false when it has no action
    void SwitchDebug(OptionId id, bool on);
    Routine Request(size_t number);  // of the table
    Routine GoToTitle();
    Routine ClearAndQuit(size_t number);  // of the table
    void ShowInfo();                      // what the dialog has been filled with
    void ShowSystemInfo();
    void ShowDontSendData();
    Routine StartScreenCapture();
    bool ExecAd(OptionId id);

    bool m_flgHitEnable = false;
    Ref<OptionMonitor> m_monitor;
    Ref<OptionScrollViewer> m_scrollViewerMain;
    Ref<Inherit::ConfirmDialog> m_dialogInheritConfirm;
    Ref<CommonDebugInfoDialog> m_dialogDebugInfo;
    Ref<ProfileMode> m_profile;
};

}  // namespace game
