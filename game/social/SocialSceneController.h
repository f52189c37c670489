// What the screens of friends, rankings, challenges and options have in common: a television before the night
// sky, dialogs with the screen dimmed behind them, one request at a time, and the way back to the menu.
//
//     const int32_t addHeight = CreateScreen();
//     m_monitor = CreateMonitor<FriendMonitor>(addHeight + 1000);
//     ...
//     co_await ShowScreen();
//
//     co_await m_dialogs->Tell("エラーが発生しました。");
#pragma once
#include <string>

#include "engine/widget/UIPanel.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/SceneDialogs.h"
#include "game/scene/UISceneFrameMonitor.h"

namespace game {

class SocialSceneController : public BaseSceneController {
protected:
    using ConnectType = SceneDialogs::ConnectType;
    using ResponseCode = SceneDialogs::ResponseCode;

    // --- Building ---

    int32_t CreateScreen();  // gives what the screen is higher than the smallest one, without the banner
    template <class Monitor>
    Monitor* CreateMonitor(int32_t height) {
        auto* monitor = Util::CreateObject<Monitor>(&m_panelDefault->gameObject(), "Monitor");
        SetMonitor(*monitor, height);
        return monitor;
    }
    template <class Dialog>
    Dialog* CreateDialog(std::string name) {
        return Util::CreateObject<Dialog>(&m_panelSystem->gameObject(), std::move(name), false);
    }
    Order SetSystemDepth(Order depth);  // back button and veil, below the dialogs

    // --- Coming and leaving ---

    Routine ShowScreen();  // the picture comes, then the way back
    void ShowBackButton(float delay);
    void LeaveForMenu();  // from here on nothing can be touched

    Ref<UIPanel> m_panelDefault, m_panelSystem;
    Ref<CommonSceneBg2> m_commonBg;
    Ref<MenuCommonBackButton> m_buttonBack;
    Ref<SceneDialogs> m_dialogs;
    bool m_hasBanner = false;  // of advertisements, at the top

private:
    void SetMonitor(UISceneFrameMonitor& monitor, int32_t height);
    Routine LoadSceneNext(std::string nextSceneName);
};

}  // namespace game
