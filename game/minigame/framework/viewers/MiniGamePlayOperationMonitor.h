// The how-to-play monitor, a television that explains a game before its first turn: a hand acts out the input
// over pictures of the game, a balloon tells the goal, and after one loop a small 2, 1 runs down.
// MiniGamePictureMonitor makes it from a game's facts.
//
//     m_monitor->Init();
//     order = m_monitor->SetSortingOrder(order);
//     m_monitor->SetDepth(0);
//     co_await m_monitor->Show();
//     co_await m_monitor->WaitLoopCnt(1.0f);
//     m_monitor->StartCountDown();
//     co_await Until([this] { return m_monitor->GetCountDownTime() < 1; });
//     co_await m_monitor->Hide();
#pragma once
#include "game/scene/MenuMonitorObject.h"

namespace engine {
class SpriteMask;
}

namespace game {

class CommonNumberLabel;
class FingerMotionController;
class UIFukidashiObject;

class MiniGamePlayOperationMonitor : public MenuMonitorObject {
public:
    static constexpr float OBJECT_ROT = 4.0f;
    static constexpr int32_t TEXT_SIZE = 40;
    static constexpr int32_t CNT_TIME = 2;
    static constexpr float CNT_SCALE = 0.42f;

    void Init() override;
    Order SetDepthBg(Order depth = 0) override;  // each gives the next free one
    Order SetDepthFrame(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0) override;

    virtual Routine Show();
    virtual Routine WaitLoopCnt(float loopCnt);  // until the hand has done its motion so many times
    virtual Routine Hide();

    void StartCountDown();
    int32_t GetCountDownTime() const;  // CNT_TIME before the count-down

    Ref<FingerMotionController> m_fingerMotion;

protected:
    void OnFrame() override;  // of a subclass: this one first

    Ref<GameObject> m_rootMonitor;
    Ref<CommonSprite> m_spFaed;
    Ref<SpriteMask> m_smMonitor;
    Ref<CommonNumberLabel> m_numlablCntDown;
    Ref<UIFukidashiObject> m_fukidashi;
    float m_time = CNT_TIME;
};

}  // namespace game
