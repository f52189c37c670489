// Numbers a screen's parts in drawing order and gives the next free depth. Parts are pointers or lists of
// them; what isn't there takes no number.
//
//     Order SetDepth(Order first) override { return SetDepths(first, m_spBg, m_spStars, m_labelTitle); }
#pragma once
#include <type_traits>

#include "engine/draw/Order.h"
#include "game/Game.h"

namespace game {

Order SetDepths(Order first, const auto&... parts) {
    auto number = [&first](const auto& part) {
        if (!part) return;
        if constexpr (std::is_void_v<decltype(part->SetDepth(first))>) {
            part->SetDepth(first++);
        } else {
            first = part->SetDepth(first);
        }
    };
    auto each = [&number](const auto& part) {
        if constexpr (requires { part.begin(); }) {
            for (const auto& one : part) number(one);
        } else {
            number(part);
        }
    };
    (each(parts), ...);
    return first;
}

}  // namespace game
