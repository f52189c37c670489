#include "game/minigame/framework/MiniGame.h"

#include <algorithm>

namespace game {

const MiniGame* FindMiniGame(std::string_view name) {
    for (const MiniGame* one : MiniGames())
        if (one->scene.name == name) return one;
    return nullptr;
}

void PlayingFinger::Move(Phone& phone, const std::function<std::optional<Vec2>()>& finger) {
    constexpr Vec2 DESIGN{750.0f, 1334.0f};
    std::optional<Vec2> at;
    phone.Do([&] { at = finger(); });
    if (at) {
        const Screen& screen = phone.GetScreen();
        const Vec2 size{static_cast<float>(screen.width), static_cast<float>(screen.height)};
        at = size * 0.5f + (*at - DESIGN * 0.5f) * std::min(size.x / DESIGN.x, size.y / DESIGN.y);
    }
    if (at && !m_at) phone.Finger(0, TouchPhase::BEGAN, *at);
    if (at && m_at && *at != *m_at) phone.Finger(0, TouchPhase::MOVED, *at);
    if (!at && m_at) phone.Finger(0, TouchPhase::ENDED, *m_at);
    m_at = at;
}

}  // namespace game
