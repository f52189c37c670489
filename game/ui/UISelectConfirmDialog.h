// A question with two answers. Message, actions and captions can be changed before each show, so that one
// dialog serves many questions.
#pragma once
#include "game/ui/CommonDialog2.h"

namespace game {

class UISelectConfirmDialog : public CommonDialog2 {
public:
    static constexpr int32_t DEFAULT_DIALOG_WIDTH = 700;
    static constexpr int32_t DEFAULT_DIALOG_HEIGHT = 450;
    static constexpr std::string_view LABEL_MSG_DEFAULT = "";

    void Init(bool createDefaultLabelFlg = true) override;
    virtual void Init(std::string_view msg, Action<> onOk = {}, Action<> onCancel = {});
    void Init(const char* msg, Action<> onOk = {}, Action<> onCancel = {}) {  // a literal is no bool
        Init(std::string_view(msg), std::move(onOk), std::move(onCancel));
    }

    std::string Message() const { return GetMessage(); }
    void OnClickOk(Action<> action);  // without one the button can't be tapped
    void OnClickCancel(Action<> action);
    void ButtonTextOk(std::string_view text);
    void ButtonTextCancel(std::string_view text);

protected:
    static constexpr Vec3 BUTTON_POS_OK{160.0f, -160.0f};
    static constexpr Vec3 BUTTON_POS_CANCEL{-140.0f, -180.0f};
    static constexpr Vec3 LABEL_MSG_POS{0.0f, 70.0f};
    static constexpr std::string_view BUTTON_KEY_OK = "ok";
    static constexpr std::string_view BUTTON_KEY_CANCEL = "cancel";

    Ref<CommonLabel> m_labelMsg;
    Ref<CommonButton2> m_buttonOk, m_buttonCancel;
};

}  // namespace game
