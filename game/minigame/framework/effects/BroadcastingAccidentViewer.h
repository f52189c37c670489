// "We apologise for this interruption": what the show cuts to when somebody has gone terribly over. The hosts
// bow in a meadow until the caption has faded in, and then look up.
//
//     m_accident = Util::CreateObject<BroadcastingAccidentViewer>(&panel, "Accident", false);
//     m_accident->Init();
//     order = m_accident->SetDepth(order);
//     m_accident->gameObject().SetActive(true);
//     co_await m_accident->ShowTelop();   // 2.5 s
//     co_await m_accident->HideTelop();   // 0.3 s
//     m_accident->Refleash();             // as at first, for the next turn
#pragma once
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonSprite;

class BroadcastingAccidentViewer : public Component {
public:
    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one

    Routine ShowTelop();
    Routine HideTelop();
    void SetTelopEnd();  // as after both
    void Refleash();

    bool m_flgAnime = false;  // ShowTelop or HideTelop runs

private:
    void ShowPose(bool lookUp);
    void ClearTelop();

    std::vector<Ref<CommonSprite>> m_parts;  // in drawing order
    Ref<CommonSprite> m_spFaildCharaL, m_spFaildCharaR, m_spFaildTelop;
};

}  // namespace game
