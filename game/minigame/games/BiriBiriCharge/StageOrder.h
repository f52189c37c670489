#pragma once
#include <cstdint>
#include <string_view>

namespace game::biribiricharge {

inline constexpr std::string_view ATLAS = "AtlasBiriBiriCharge";
inline constexpr std::string_view DIR_PATH_PREFAB = "BiriBiriCharge/Prefabs/";

// From the back to the front: one camera sees all of the stage.
enum StageOrder : int32_t {
    FIELD,
    HIT = 5,
    BOSS = 10,
    SMOKE_BEHIND = 15,
    JET,
    HEROINE = 20,
    PAD,
    SWEAT,
    SMOKE = 25,
    GAUGE = 31,
    GAUGE_THUNDER,
    CAT = 41,
    BOSS_BALLOON,
    AURA = 50,
    LIGHTNING,
    PAD_THUNDER,
    BALLS,
    EXPLOSION,
    SPARKLE,
    ARROWS,
    CASTER_DESK = 60,
    CASTER = 65,
    CASTER_FRONT,
    CASTER_TABLE,
    CASTER_BALLOON = 70,
    TELOPS,
};

}  // namespace game::biribiricharge
