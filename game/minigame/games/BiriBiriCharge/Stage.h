// Where things stand on the stage, and what lies over what.
#pragma once
#include <cstdint>
#include <string_view>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace game::biribiricharge {

inline constexpr std::string_view ATLAS = "AtlasBiriBiriCharge";
inline constexpr std::string_view DIR_PATH_PREFAB = "BiriBiriCharge/Prefabs/";

inline constexpr Vec3 ZUZUCURE_SHOW_POS(-50, -400);  // the heroine's hips
inline constexpr Vec3 ZUZUCURE_ARMS_POS = ZUZUCURE_SHOW_POS + Vec3(0, 150);
inline constexpr Vec3 BOSS_INIT_POS(230, 320);
inline constexpr Vec3 FUKIDASHI_ZUZUCURE_POS(0, 250), FUKIDASHI_BOSS_POS(-80, 510);
inline constexpr float SPARK_VOLUME = 1.35f;
inline constexpr float ARMS_STEP = 3.5f;  // degrees, where nobody's finger leads them

// From the back to the front: one camera sees all of the stage.
enum StageOrder : int32_t {
    FIELD,
    DISCO_LIGHTS,
    SHEEP_ORDER,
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
    MIRROR_BALL,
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
