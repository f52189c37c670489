// Takes taps anywhere in a large area, at most one every half second, and may show a message.
#pragma once
#include <string_view>

#include "game/ui/CommonLabel.h"

namespace game {

class UIScreenTapObject : public Component {
public:
    static constexpr float HIT_WAIT_SECONDS = 0.5f;
    static constexpr auto LABEL_PARAM_DEFAULT_MSG = CommonLabel::Look{32, 750, 35, WHITE}.Outlined(BLACK, 3);

    static UIScreenTapObject* CreateObject(GameObject* parent, bool activeFlg = true);
    virtual void Init(Action<> onClick, int32_t hitWidth, int32_t hitHeight, std::string_view msg = {});

    void SetClickAction(Action<> onClick) { m_onClick = std::move(onClick); }
    void SetHitSize(int32_t width, int32_t height);
    void SetHitSize(Vec3 size);
    void SetHitEnable(bool enabled);
    Order SetDepth(Order depth = 0);  // gives the next free one

    virtual void SetMsg(std::string_view msg);
    virtual void SetMsgPos(Vec3 pos);
    virtual void SetMsgLabelParam(std::span<const CommonLabel::Param> param);
    virtual void SetMsgLabelParam(CommonLabel::ParamType key, ParamValue value);
    CommonLabel* GetMsgLabel() const { return m_labelMsg.get(); }

    virtual void OnClickAction(GameObject* go);
    float m_waitHitContinueSeconds = HIT_WAIT_SECONDS;

private:
    Ref<Widget> m_uiWidget;  // shows nothing; its depth decides which area gets a touch
    Ref<CommonLabel> m_labelMsg;
    Action<> m_onClick;
    double m_prevTapTime = -1e9;  // real time: a wall clock that is set back would block taps
};

}  // namespace game
