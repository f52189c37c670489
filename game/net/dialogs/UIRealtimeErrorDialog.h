// Tells that the connection to the other players was lost. It either offers to come back, and does so by
// itself after three seconds, or leads back to the menu.
//
//     dialog->ChangeType(UIRealtimeErrorDialog::Type::RECONNECT);
//     dialog->SetOnActionReconnect(Bind(this, &Scene::Return));
//     dialog->Show();
#pragma once
#include "game/ui/CommonDialog2.h"

namespace game {

class UIRealtimeErrorDialog : public CommonDialog2 {
public:
    ENUM(Type, RECONNECT = 0, CONFIRM = 1);
    static constexpr float AUTO_RECONNECT_TIME = 3.0f;
    static constexpr std::string_view BUTTON_KEY_RECONNECT = "reconnect";
    static constexpr std::string_view BUTTON_KEY_CONFIRM = "confirm";

    void Init(bool createDefaultLabelFlg = true) override;  // always makes the label
    void ChangeType(Type type);                             // restores the type's own message
    void SetOnActionReconnect(Action<> action);
    void SetOnActionConfirm(Action<> action);
    void SetCustomMsg(std::string_view msg) { SetMessage(msg); }
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override;

    bool m_flgAuto = false;  // the button will be pressed by itself

private:
    static constexpr Vec2 DIALOG_SIZE_RICONNECT{600.0f, 350.0f};
    static constexpr Vec2 DIALOG_SIZE_CONFIRM{600.0f, 350.0f};
    static constexpr Vec3 BUTTON_POS_RECONNECT{0.0f, -130.0f};
    static constexpr Vec3 BUTTON_POS_CONFIRM{0.0f, -130.0f};
    static constexpr std::string_view LABEL_MSG_RECONNECT = "通信が切断されました。\n再接続してください。";
    static constexpr std::string_view LABEL_MSG_CONFIRM = "通信が切断されました。\nメニューに戻ります。";
    static constexpr Vec3 LABEL_MSG_POS_RECONNECT{0.0f, 50.0f};
    static constexpr Vec3 LABEL_MSG_POS_CONFIRM{0.0f, 10.0f};

    void StartType();
    void EndType();
    std::string_view ButtonKey() const;
    void OnFrame() override;

    Type m_type = Type::RECONNECT;
    float m_timeAutoReconnect = 0.0f;  // since it was shown
};

}  // namespace game
