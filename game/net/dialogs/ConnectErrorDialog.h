// Tells that talking to the server, downloading or loading failed, and offers what fits: try again, quit, ask
// for help, or clear what was downloaded.
#pragma once
#include "game/ui/CommonDialog2.h"

namespace game {

class ConnectErrorDialog : public CommonDialog2 {
public:
    ENUM(ActionType, CAN_RETRY = 0, QUIT = 1, ONLY_QUIT = 2, RESOURSE_DL = 3);

    void Init(bool createDefaultLabelFlg = true) override;  // it always has one
    void SetActionType(ActionType actionType);
    void SetClickActionOnRetry(Action<> action) { m_onRetry = std::move(action); }
    void SetClickActionOnQuit(Action<> action) { m_onQuit = std::move(action); }  // without one the game ends
    void SetClickActionOnResReDl(Action<> action) { m_onResReDl = std::move(action); }

    void OnClickButtonRetry();
    void OnClickButtonQuit();
    void OnClickButtonSupport();
    void OnClickButtonResReDl();

private:
    void SetObjPos();

    static constexpr int32_t DIALOG_WIDTH = 680;
    static constexpr int32_t DIALOG_HEIGHT = 420;
    static constexpr std::string_view ERROR_MSG_DEFAULT = "通信エラーが発生しました。";

    Ref<CommonButton2> m_buttonRetry, m_buttonQuit, m_buttonSupport, m_buttonClearCache;
    ActionType m_actionType = ActionType::CAN_RETRY;
    Action<> m_onRetry, m_onQuit, m_onResReDl;
};

}  // namespace game
