/*
 * Acts as a second finger with the id 1 by sending touches to the phone. It compares the wanted
 * place with the last one and sends a beginning, a move or an end, or nothing if all is as before.
 */
#include "game/minigame/legacy/SecondFinger.h"

#include <algorithm>

#include "engine/kernel/Phone.h"
#include "game/minigame/legacy/Stage.h"

namespace game {

void SecondFinger::Move(std::optional<Vec2> at) {
    constexpr int ID = 1;
    Phone& phone = Phone::Current();
    if (at) {
        const Screen& screen = phone.GetScreen();
        const Vec2 size{static_cast<float>(screen.width), static_cast<float>(screen.height)};
        const Vec2 design{Stage::WIDTH, Stage::HEIGHT};
        // From the design to pixels: the middles coincide, and the smaller ratio keeps the whole
        // design on the screen.
        at = size * 0.5f + (*at - design * 0.5f) * std::min(size.x / design.x, size.y / design.y);
    }
    if (at && !m_at) phone.Finger(ID, TouchPhase::BEGAN, *at);
    if (at && m_at && *at != *m_at) phone.Finger(ID, TouchPhase::MOVED, *at);
    // There is no new place when it is lifted, so the end is told at the last one.
    if (!at && m_at) phone.Finger(ID, TouchPhase::ENDED, *m_at);
    m_at = at;
}

}  // namespace game
