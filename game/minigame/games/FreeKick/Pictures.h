// Makes the sprites of the free kick's scene.
#pragma once
#include <string>
#include <string_view>

#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::freekick {

inline constexpr std::string_view ATLAS = "AtlasFreeKick";

CommonSprite* AddPicture(GameObject& parent, std::string name, std::string_view picture, Order depth,
                         Vec3 pos = {}, Pivot pivot = Pivot::CENTER);
CommonSprite* AddSolid(GameObject& parent, std::string name, Color color, Order depth, Vec2 size, Vec3 pos,
                       Pivot pivot);
CommonLabel* AddText(GameObject& parent, std::string name, int32_t size, Order depth, Vec2 box, Pivot pivot,
                     Color color);
// On the lawn, below a panel that lies on it.
CommonSprite* AddShadow(GameObject& lawn, std::string name, Vec2 size);

}  // namespace game::freekick
