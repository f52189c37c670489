// Where the duellists stand and the camera looks.
#pragma once
#include "engine/base/Vector.h"
#include "game/Game.h"
#include "game/sound/SoundTable.h"

namespace game::zovazudov {

inline constexpr auto BGM_TYPE = SoundTable::BgmType::GIRIGIRI;

inline constexpr Vec3 PLAYER_POS{250, -190}, OPPONENT_POS{-250, -190};
inline constexpr float LEAP = 320.0f;
inline constexpr float GUN_LENGTH = 130.0f;

inline constexpr Vec3 CAMERA_POS{0, 180, -1200};
inline constexpr float BASE_FOV = 62.0f, VIEW_LEAP = 92.0f, VIEW_PLAY = 44.0f, VIEW_NEAR = 34.0f,
                       VIEW_JUDGES = 46.0f;
inline constexpr Vec3 JUDGES_POS{-2, 300};
inline constexpr float PIXELS_A_UNIT = 1.3758f;                     // while he bends, on the design screen
inline constexpr float ANCHOR_START = 610.0f, ANCHOR_END = 930.0f;  // the camera's, upright and bent double

}  // namespace game::zovazudov
