// Tells the player that talking to the server, loading or downloading has failed, and offers the ways out
// that fit: another try, quitting, the support desk, or loading everything anew. What a button does is the
// caller's.
#pragma once
#include "game/ui/CommonDialog2.h"

namespace game {

class ConnectErrorDialog : public CommonDialog2 {
public:
    ENUM(ActionType, CAN_RETRY = 0, QUIT = 1, ONLY_QUIT = 2, RESOURSE_DL = 3);

    static constexpr int32_t DIALOG_WIDTH = 680;
    static constexpr int32_t DIALOG_HEIGHT = 420;
    static constexpr std::string_view ERROR_MSG_DEFAULT = "通信エラーが発生しました。";

    void Init(bool createDefaultLabelFlg = true) override;
    void SetActionType(ActionType type);  // which buttons there are, and where
    void SetObjPos();
    void SetClickActionOnRetry(Action<> action) { m_onRetry = std::move(action); }
    void SetClickActionOnQuit(Action<> action) { m_onQuit = std::move(action); }  // without one the game ends
    void SetClickActionOnResReDl(Action<> action) { m_onResReDl = std::move(action); }

    void OnClickButtonRetry() { m_onRetry(); }
    void OnClickButtonQuit();
    void OnClickButtonSupport();
    void OnClickButtonResReDl() { m_onResReDl(); }

private:
    Ref<CommonLabel> m_labelMsg;
    Ref<CommonButton2> m_buttonRetry, m_buttonQuit, m_buttonSupport, m_buttonClearCache;
    ActionType m_actionType = ActionType::CAN_RETRY;
    Action<> m_onRetry, m_onQuit, m_onResReDl;
};

}  // namespace game
