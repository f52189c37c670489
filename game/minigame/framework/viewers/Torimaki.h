// A player's figure in the list of players. An onlooker's own can be picked up anywhere on the screen and
// waved for two seconds; let go, it flies off the top and comes back to its row. The others' figures do what
// their phones tell.
#pragma once
#include <memory>

#include "engine/kernel/Action.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/viewers/MiniGamePlayInfoListViewer.h"

namespace engine {
class Texture;
}

namespace game {

class MiniGamePlayInfoListViewer::Torimaki : public Component {
public:
    ENUM(State, INFO = 0,  // in its row
         PLAYER = 1,       // in its row, and its player plays
         DRAG = 2,         // follows a finger, here or elsewhere
         RELEASE = 3);     // flies off the top
    static constexpr float INIT_WAIT_AVATAR_TIME = 1.0f;
    static constexpr float CAN_DRAGING_TIME = 2.0f;
    static constexpr int32_t DRAG_SEND_CNT = 15;
    static constexpr float DRAG_SEND_RATE = CAN_DRAGING_TIME / DRAG_SEND_CNT;
    static constexpr float CAN_DRAG_START_TIME = 1.0f;  // after letting go
    static constexpr float KIGURUMI_SCALE = 0.2f;
    static constexpr float KIGURUMI_ROT = 5.5f;
    static constexpr float MAGNITUDE_MAX = 50.0f;  // a frame
    static constexpr float MAGNITUDE_MIN = 0.2f;   // has arrived
    static constexpr float ACCEL_RATE_MAX = 1.0f;

    void Init(int32_t userId, PlayerInfo* playerInfo, bool canControll, int32_t torimakiScaleIndex);
    Order SetSortingOrder(Order sortingOrder = 0);  // gives the next free one
    void ChangeState(State state);
    State GetState() const { return m_state; }
    void Show();  // with the list
    void Hide();
    void SetStatePlaying();
    void SetStateResult(ConstantsType::GameResusltType resultType) { StopPlaying(); }
    void SetStateDontPlaying() { StopPlaying(); }
    void SetHitEnable(bool enabled);

    void ReceiveJammingStart(Vec3 pos);
    void ReceiveJammingDrag(Vec3 pos);
    void ReceiveJammingRelease(Vec3 pos);

    Action<Vec3> m_onSendJammingStart, m_onSendJammingDrag, m_onSendJammingRelease;

protected:
    void OnFrame() override;
    void OnEnabled() override;

private:
    bool CanInput() const { return m_canControll && !m_playing && m_isShow; }
    double StateTime() const;
    void UpdateAvatar();
    void UpdateDrag();
    void UpdateRelease();
    void UpdateMove();
    void WaitForFinger();
    void DragStart(Vec3 pos);
    void Release();
    void Detach(Vec3 pos);  // out of its row, onto the screen
    void MoveTo(Vec3 pos);
    void StartWiggle();
    void StopPlaying();
    Routine Wiggle();

    Ref<Kigurumi> m_kigurumi;
    Ref<PlayerInfo> m_playerInfo;
    int32_t m_userId = -1;
    State m_state = State::INFO;
    double m_stateSince = 0.0;  // real seconds
    RoutineHandle m_wiggle;
    bool m_playing = false;
    bool m_isShow = false;
    bool m_canControll = false;
    bool m_canInput = false;
    int m_finger = 0;  // that drags it
    float m_sendTime = 0.0f;
    int32_t m_torimakiScaleIndex = 1;

    bool m_waitsForAvatar = false;
    double m_nextAvatarTime = 0.0;  // real seconds

    bool m_flgMoveUpdate = false;
    Vec3 m_posMoveTarget;
    float m_acceleRate = 0.0f;
};

}  // namespace game
