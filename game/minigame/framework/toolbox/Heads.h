// A player's face as a head that stands freely in a scene, without the frame or the hood that others put
// round it.
//
//     m_head->SetTexture(HeadOf(AvatarOf(user)));  // PlayerHead() for whoever has his turn
//     m_hand->SetColor(SkinOf(*face));             // of a picture drawn in white
#pragma once
#include <memory>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace engine {
struct Sprite;
class Texture;
}  // namespace engine

namespace game {

// A face that was cut out already stays as it is. A picture that fills its square is seen through an oval
// with an outline of ink.
std::shared_ptr<const Texture> HeadOf(std::shared_ptr<const Texture> face);
Color SkinOf(const Texture& face);
// So many units wide, round its middle.
std::shared_ptr<const Sprite> HeadSprite(std::shared_ptr<const Texture> head, float width);

}  // namespace game
