// One rule of a room: its name, and a value that two arrows step through. After the last comes the first.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/ui/CommonButtonBase.h"

namespace game {

class ListSheet : public Component {
public:
    class ArrowButton;
    using Texts = std::vector<std::string>;

    // `selectIndex` is the row's place on its page: neighbours lean to different sides.
    virtual void Init(std::string_view title, Texts vals, int32_t index, int32_t selectIndex);
    virtual Order SetDepth(Order depth = 0);  // gives the next free one
    virtual void SetHitEnable(bool enabled);
    virtual int32_t GetSelectIndex() const { return m_index; }
    virtual void SetSelectIndex(int32_t index);
    virtual void ViewOnly();  // without arrows
    virtual void MoveListIndex(int32_t step);
    virtual void SetListVal();

protected:
    static constexpr std::string_view SP_ARROW_NAME_1 = "cursor_1";
    static constexpr std::string_view SP_ARROW_NAME_2 = "cursor_2";

private:
    ArrowButton* CreateArrow(float x, int32_t step);

    Ref<CommonSprite> m_spValueBg;
    Ref<CommonLabel> m_labelTitle, m_labelValue;
    Ref<ArrowButton> m_buttonArrowL, m_buttonArrowR;
    int32_t m_index = 0;
    Texts m_vals;
};

class ListSheet::ArrowButton : public CommonButtonBase {
public:
    using CommonButtonBase::Init;
    void Init() override;
    void OnButtonRelease(GameObject* go) override;  // springs back; no release action is called
};

// With an explanation below.
class ListMsgSheet : public ListSheet {
public:
    using ListSheet::Init;
    void Init(std::string_view title, std::string_view msg, Texts vals, int32_t index, int32_t selectIndex);
    Order SetDepth(Order depth = 0) override;
    void ChangeMsg(std::string_view msg);

private:
    Ref<CommonLabel> m_labelMsg;
};

}  // namespace game
