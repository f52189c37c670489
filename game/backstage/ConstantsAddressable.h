// Assets that are served by label instead of by pack: none.
#pragma once
#include <array>
#include <string_view>

#include "game/Game.h"
#include "game/core/ConstantTable.h"

namespace game {

struct ConstantsAddressable {
    static constexpr std::array<std::string_view, 0> LABELS{};
    static constexpr ConstantTable<std::string_view, std::string_view, 0> LABELS_WITH_SUB_ASSET{};
};

}  // namespace game
