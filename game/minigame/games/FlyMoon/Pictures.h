// Makes the sprites of the moon balloon's scene, each in front of the last.
#pragma once
#include <string>
#include <string_view>

#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::flymoon {

inline constexpr std::string_view ATLAS = "AtlasFlyMoon";

struct Pictures {
    Order depth = 1;  // of the next one

    CommonSprite* Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos = {},
                      Pivot pivot = Pivot::CENTER);
    CommonSprite* Solid(GameObject& parent, std::string name, Color color, int32_t width, int32_t height,
                        Vec3 pos, Pivot pivot);
    // The other half of a picture of which only one is drawn.
    CommonSprite* Mirror(const CommonSprite& half, std::string name, Vec3 offset, Vec3 angles = {0, 180, 0});
    CommonLabel* Text(GameObject& parent, std::string name, int32_t size, float outline,
                      std::string_view text);
};

}  // namespace game::flymoon
