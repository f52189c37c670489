// The egg clock at the bottom of the online lobby. Only the room master's runs; the others' show what it
// streams, about once a second, and go on from there when the master is lost.
#pragma once
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "engine/net/RealtimeClient.h"
#include "game/Game.h"

namespace game {

class CommonNumberLabel;
class CommonSprite;
class UIUneUneShadow;

class MatchingLobbySynchroTimer : public Component, public RealtimeObserved {
public:
    static constexpr int32_t COUNT_DOWN_INIT = 30;
    static constexpr int32_t COUNT_DOWN_FULL_PLAYER = 6;

    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one

    void RefreshTime(bool full, bool withUpdateStart);  // back to the beginning
    void StartTime(bool full);                          // the same, and it runs
    void StopTime() { m_flgUpdate = false; }
    void SetFullPlayer();  // nobody is missing any more
    bool CanStart() const { return m_time <= 0.0f; }
    float Time() const { return m_time; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    std::string_view StreamName() const override { return "MatchingLobbySynchroTimer"; }
    void OnRealtimeStream(RealtimeStream& stream) override;

    float m_time = COUNT_DOWN_INIT;
    int32_t m_prevSendTime = 0;  // whole seconds
    bool m_isHeard = false;      // the master's value has come since the last reset
    bool m_flgUpdate = false;
    Ref<UIUneUneShadow> m_shadow;
    Ref<CommonSprite> m_spTime;
    Ref<CommonNumberLabel> m_numlabelTimer;
};

}  // namespace game
