// For balls, puffs and sparks that come and go: one that is switched off is taken again, before a new one is
// made. Whoever takes it switches it on.
//
//     Ball& ball = TakeFree(m_balls, [this] { return m_pattern->Clone(m_field.get())->GetComponent<Ball>();
//     });
#pragma once
#include <algorithm>
#include <concepts>
#include <vector>

#include "engine/kernel/GameObject.h"
#include "game/Game.h"

namespace game {

template <class T>
T& TakeFree(std::vector<Ref<T>>& all, auto make) {
    std::erase(all, nullptr);
    const auto free = std::ranges::find_if(all, [](const Ref<T>& one) {
        if constexpr (std::same_as<T, GameObject>) {
            return !one->ActiveSelf();
        } else {
            return !one->gameObject().ActiveSelf();
        }
    });
    return free == all.end() ? *all.emplace_back(make()) : **free;
}

}  // namespace game
