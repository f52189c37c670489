// Makes the sprites of the spy's world.
#pragma once
#include <string>
#include <string_view>

#include "game/core/Util.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class UIPanel;
}

namespace game::vuzoder {

// Add looks here for each picture, and so does AddPlate, which calls it.
inline constexpr std::string_view ATLAS = "AtlasVuzOder";

CommonSprite* Add(GameObject& parent, std::string name, std::string_view picture, Order depth, Vec3 pos = {},
                  Pivot pivot = Pivot::CENTER);
// Stretched, with whole borders.
CommonSprite* AddPlate(GameObject& parent, std::string name, std::string_view picture, Order depth, Vec2 size,
                       Vec3 pos = {}, Pivot pivot = Pivot::CENTER);
UIPanel* AddPanel(GameObject& parent, std::string name, Order order, Vec3 pos = {});

// Both work in the parent's space, so places of two parts can be compared or added when their
// parents share an origin, scale and angle.
inline Vec3 Place(const Component& part) { return part.transform().LocalPosition(); }
inline void MoveTo(Component& part, Vec3 pos) { part.transform().SetLocalPosition(pos); }

}  // namespace game::vuzoder
