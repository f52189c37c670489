// The plate that slides in at the lower left while it is the player's turn.
#pragma once
#include "game/core/ConstantTable.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class UIPlayStatusViewer : public Component {
public:
    ENUM(State, PLAYER = 0, SPECTATOR = 1);
    static constexpr float SCALE = 1.0f;
    static constexpr int32_t SHOW_POS_X_OFFSET = 336;
    static constexpr int32_t LABEL_TXT2_SIZE = 72;
    static constexpr auto TXT_STATE_RES_NAME = MakeTable<State, std::string_view>({
        {State::PLAYER, "あなたの番"},
        {State::SPECTATOR, "観戦中"},
    });

    static UIPlayStatusViewer* CreateObject(GameObject* parent, bool activeFlg = true);
    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one
    void SetState(State state);
    void Show();
    void Hide(float time);  // slides back in so many seconds

protected:
    void OnFrame() override;  // keeps to the edge of a window that changes its shape

private:
    State m_state = State::PLAYER;
    Ref<GameObject> m_pivotObj;  // slides; at 0 it is outside the left edge
    Ref<CommonSprite> m_spBg, m_spFg;
    Ref<CommonLabel> m_labelText, m_labelText2;
};

}  // namespace game
