// Shows one part of an avatar set on a picture of the whole set: a face's button, a reward.
#pragma once
#include "game/master/ServerAvatarMstData.h"
#include "game/ui/CommonSprite.h"

namespace game {

// Gives the sprite its picture, place and side. The parts of a set share `edge`, a square's side, in whole
// pixels; nothing is enlarged. A part that doesn't exist switches the sprite off.
// The table's places are meant for a square of 110; `scale` 0 fits them to this one.
void ShowAvatarPartIcon(CommonSprite& sprite, const ServerAvatarMstData::AvatarSetData& set, int32_t index,
                        int32_t edge, float scale = 0.0f);

}  // namespace game
