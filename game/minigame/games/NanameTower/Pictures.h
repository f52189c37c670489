// What the pictures of the leaning tower's scene have in common.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::nanametower {

inline constexpr std::string_view ATLAS = "AtlasNanameTower";
inline constexpr int32_t FIELD_WIDTH = 4000;  // of sky and meadow: beyond every screen
inline constexpr Vec3 GROUND_POS{0, -50};     // the horizon

struct Pictures : game::Pictures {
    Pictures() : game::Pictures{ATLAS} {}

    struct Red {
        Ref<CommonSprite> sprite;
        float part;  // how red
    };
    std::vector<Red> red_fill;  // what turns red when the tower falls

    CommonSprite* Gradient(GameObject& parent, std::string name, Color top, Color bottom, int32_t height,
                           Vec3 pos, Pivot pivot);
    // Repeated to this width, at its own height.
    CommonSprite* Tiled(GameObject& parent, std::string name, std::string_view picture, int32_t width,
                        Vec3 pos, Pivot pivot);
    CommonLabel* ColoredText(GameObject& parent, std::string name, int32_t size, Pivot pivot, Color color,
                             Color outline = {}, float outlineWidth = 0.0f);
    CommonSprite* Redden(CommonSprite* sprite, float part = 1.0f) {
        red_fill.push_back({sprite, part});
        return sprite;
    }
};

}  // namespace game::nanametower
