// Numbers a screen's parts in drawing order and gives the next free depth. Parts are pointers, or lists and
// maps of them; what isn't there takes no number.
//
//     Order SetDepth(Order first) override { return SetDepths(first, m_spBg, m_spStars, m_labelTitle); }
#pragma once
#include <iterator>
#include <type_traits>

#include "engine/draw/Order.h"
#include "game/Game.h"

namespace game {

Order SetDepths(Order first, const auto&... parts) {
    auto number = [&first](const auto& part, const auto& self) -> void {
        if constexpr (requires { std::begin(part); }) {
            for (const auto& one : part) self(one, self);
        } else if constexpr (requires { part.second; }) {
            self(part.second, self);
        } else if (!part) {
            return;
        } else if constexpr (std::is_void_v<decltype(part->SetDepth(first))>) {
            part->SetDepth(first++);
        } else {
            first = part->SetDepth(first);
        }
    };
    (number(parts, number), ...);
    return first;
}

}  // namespace game
