// Makes the sprites of a mini-game's scene, each in front of the last.
//
//     Pictures pictures{"AtlasFlyMoon"};
//     m_table = pictures.Add(*objects, "table", "table_01", {0, -300});
#pragma once
#include <string>
#include <string_view>

#include "engine/base/Numbers.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

struct Pictures {
    std::string_view atlas;
    Order depth = 1;  // of the next one

    CommonSprite* Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos = {},
                      Pivot pivot = Pivot::CENTER);
    // Of the atlas' "common_solid".
    CommonSprite* Solid(GameObject& parent, std::string name, Color color, int32_t width, int32_t height,
                        Vec3 pos, Pivot pivot);
    CommonSprite* Solid(GameObject& parent, std::string name, Color color, Vec2 size, Vec3 pos, Pivot pivot) {
        return Solid(parent, std::move(name), color, RoundToInt(size.x), RoundToInt(size.y), pos, pivot);
    }
    // The other half of a picture of which only one is drawn.
    CommonSprite* Mirror(const CommonSprite& half, std::string name, Vec3 offset, Vec3 angles = {0, 180, 0});
    // Black, or with an outline white in black.
    CommonLabel* Text(GameObject& parent, std::string name, int32_t size, float outline,
                      std::string_view text);
    // In pictured digits, whose font may have other signs, too.
    CommonLabel* Digits(GameObject& parent, std::string name, std::string_view font, Pivot pivot, Vec3 pos,
                        int32_t spacing = 0);
};

}  // namespace game
