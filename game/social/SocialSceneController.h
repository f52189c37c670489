// What the screens of friends, rankings and challenges have in common: a television before the night sky,
// dialogs with the screen dimmed behind them, one request at a time, and the way back to the menu.
//
//     const int32_t addHeight = CreateScreen();
//     m_monitor = CreateMonitor<FriendMonitor>(addHeight + 1000);
//     ...
//     co_await ShowScreen();
//
//     co_await Send(ConnectType::FRIEND_APPLY, {{"targetid", userId}});
//     if (m_connector->errorFlg) co_await Tell("エラーが発生しました。");
#pragma once
#include <string>

#include "engine/widget/UIPanel.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/UISceneFrameMonitor.h"
#include "game/ui/CommonDialog2.h"
#include "game/ui/LoadingObject2.h"

namespace game {

class SocialSceneController : public BaseSceneController {
protected:
    using ConnectType = ConnectWebRequestObject::ConnectType;
    using ResponseCode = ConnectWebRequestObject::ResponseCode;

    static constexpr float DIALOG_TIME = 0.3f;
    static constexpr float DIM_ALPHA = 0.5f;

    // --- Building ---

    int32_t CreateScreen();  // gives what the screen is higher than the smallest one, without the banner
    template <class Monitor>
    Monitor* CreateMonitor(int32_t height) {
        auto* monitor = Util::CreateObject<Monitor>(&m_panelDefault->gameObject(), "Monitor");
        SetMonitor(*monitor, height);
        return monitor;
    }
    // Dialogs lie on PanelSystem, those that answer them over them on PanelMessage.
    template <class Dialog>
    Dialog* CreateDialog(std::string name) {
        return Util::CreateObject<Dialog>(&m_panelSystem->gameObject(), std::move(name), false);
    }
    Order SetSystemDepth(Order depth);   // back button, dimmer, loading sign
    Order SetMessageDepth(Order depth);  // what lies over all dialogs

    // --- Coming and leaving ---

    Routine ShowScreen();  // the picture comes, then the way back
    void ShowBackButton(float delay);
    void LeaveForMenu();  // from here on nothing can be touched

    // --- Dialogs and requests. While a routine waits for one, the screen below has its touches off. ---

    void Dim(float alpha, float time = DIALOG_TIME);
    Routine Send(ConnectType type, ConnectForm fields = {}, bool showsLoading = true);
    Routine Tell(std::string msg);  // until the player has tapped it
    Routine Ask(std::string msg);   // until m_accepted tells "はい" or "いいえ"

    Ref<UIPanel> m_panelDefault, m_panelSystem, m_panelMessage;
    Ref<CommonSceneBg2> m_commonBg;
    Ref<MenuCommonBackButton> m_buttonBack;
    Ref<CommonSprite> m_spDialogFade, m_spDialogFade2;  // the second one dims an open dialog
    Ref<LoadingObject2> m_loading2;
    Ref<CommonDialog2::WithButton> m_dialogMsg;
    Ref<ConnectWebRequestObject> m_connector;
    bool m_accepted = false;

private:
    void SetMonitor(UISceneFrameMonitor& monitor, int32_t height);
    UIPanel* CreateSystemPanel(std::string name, Order order);
    CommonSprite* CreateDimmer(UIPanel& panel, std::string name);
    Routine LoadSceneNext(std::string nextSceneName);

    bool m_hasBanner = false;
    bool m_answered = false;  // the message dialog
};

}  // namespace game
