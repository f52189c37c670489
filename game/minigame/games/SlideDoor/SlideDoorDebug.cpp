/*
 * Toggles a panel of three sliders over the values of friction whenever four fingers have touched
 * the screen.
 */
#include "game/minigame/games/SlideDoor/SlideDoorDebug.h"

#include "engine/widget/DebugGui.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"

namespace game::slidedoor {

void SlideDoorDebug::OnFrame() {
    if (!MiniGameToolbox::HaveTouched(4)) return;
    isDebugOn = !isDebugOn;
    // Bound at the first toggle only; a second binding would draw the sliders twice in a frame.
    if (!m_isDrawn) DebugGui::instance().onDraw += Bind(this, &SlideDoorDebug::OnGui);
    m_isDrawn = true;
}

void SlideDoorDebug::OnGui() {
    if (!isDebugOn) return;
    DebugGui::Space(140.0f);
    DebugGui::Slider("減速（一定値）", friction.minus, 0.0f, 1.0f);
    DebugGui::Slider("減速（割合）", friction.ratio, 0.9f, 0.99f);
    DebugGui::Slider("フリック速度倍率", friction.flickSpeed, 0.3f, 1.5f);
}

}  // namespace game::slidedoor
