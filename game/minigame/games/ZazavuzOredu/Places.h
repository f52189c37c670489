// Where things of the samurai carpenter's scene stand, and where camera and crane go.
#pragma once
#include "game/minigame/games/ZazavuzOredu/House.h"
#include "game/minigame/games/ZazavuzOredu/Lift.h"

namespace game::zazavuzoredu {

inline constexpr Vec3 PLAY_FIELD{1560, 0};  // the raw pillar's middle
inline constexpr Vec3 LIFT_FOOT{-210, -470};

inline constexpr Vec3 CAM_START{520, 0}, CAM_BRIEFING1{0, 20}, CAM_BRIEFING2{150, 0}, CAM_PLAY{1480, 0},
    CAM_PERFECT{80, 60};
inline constexpr Vec3 BALLOON_POS{9, 66}, FOREMAN_POS{20, -105};  // of what he says

// From the raw pillar to the gap in the house.
inline constexpr Vec3 WAY_TO_HOUSE =
    Vec3(House::PILLAR_X, House::FLOOR_Y) - PLAY_FIELD + Vec3(0, Lift::PILLAR_HEIGHT * 0.5f);
inline constexpr Vec3 CLAMP_WAITING{-250, 60}, CLAMP_AT_PILLAR{-400, 0}, CLAMP_LIFTED{-250, 100},
    CLAMP_CARRYING{-200, 100}, CLAMP_IN_HOUSE{-450, 100};
inline constexpr Vec3 CRANE_AWAY{2700, -330}, CRANE_AT_PILLAR = PLAY_FIELD + Vec3(400, -330);
inline constexpr Vec3 CRANE_AT_HOUSE = CRANE_AT_PILLAR + WAY_TO_HOUSE + Vec3(50, -100);
inline constexpr Vec3 CRANE_GONE{1700, -350};

}  // namespace game::zazavuzoredu
