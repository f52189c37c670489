// The balloon at the upper right that marks a practice; a counted run shows none.
#pragma once
#include "game/core/ConstantTable.h"
#include "game/ui/CommonSprite.h"

namespace game {

class UIPracticeViewer : public Component {
public:
    ENUM(State, PRACTICE = 0, PRODUCTION = 1);
    static constexpr float SCALE = 0.6f;
    static constexpr auto SP_BG_NAME = MakeTable<State, std::string_view>({
        {State::PRACTICE, "fukidasi_rensyu"},
        {State::PRODUCTION, "fukidasi_honban"},
    });
    static constexpr auto SP_TXT_NAME = MakeTable<State, std::string_view>({
        {State::PRACTICE, "txt_rensyu"},
        {State::PRODUCTION, "txt_honban"},
    });

    static UIPracticeViewer* CreateObject(GameObject* parent, bool activeFlg = true);
    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one
    void SetState(State state);
    void Show();
    void Hide(bool immediate = false);

    Vec3 showPosOffset;  // from its usual place

protected:
    void OnFrame() override;

private:
    State m_state = State::PRACTICE;
    Ref<GameObject> m_pivotObj;
    Ref<CommonSprite> m_spBg, m_spTxt;
};

}  // namespace game
