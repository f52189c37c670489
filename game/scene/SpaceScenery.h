// The night sky of monitors and of the shop: the earth with its shine, twinkling stars, planets on their
// ways.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"
#include "game/core/MyTween.h"

namespace game {

struct SpaceScenery {
    using SpaceAtlas = std::shared_ptr<const Atlas>;

    static SpriteRenderer* CreateRenderer(GameObject* parent, std::string name, const SpaceAtlas& atlas,
                                          std::string_view sprite, MaskInteraction interaction,
                                          float scale = 1.0f);
    // Between where it is and the end of the tween that the caller appends, for ever.
    static MyTween* Swing(GameObject& object, float time, float restTime);

    struct Earth {
        Ref<SpriteRenderer> globe, outLine, bg;  // the last two lie below the first one's object
        Ref<SpriteRenderer> bgEffect;            // so does its shine, which is drawn behind the stars

        Order SetSortingOrder(Order order);  // of all but the shine
    };
    static Earth CreateEarth(GameObject* parent, const SpaceAtlas& space, MaskInteraction interaction);
    // Scattered over the whole view, or over a field.
    struct Field {
        int32_t width, height, columns, rows;
    };
    static std::vector<Ref<SpriteRenderer>> CreateMobStars(GameObject* parent, const SpaceAtlas& space,
                                                           MaskInteraction interaction);
    static std::vector<Ref<SpriteRenderer>> CreateMobStars(GameObject* parent, const SpaceAtlas& space,
                                                           MaskInteraction interaction, const Field& field);

    struct Planet {
        std::string_view name, sprite;
        float duration;  // seconds a turn
        float radius;
    };
    static constexpr Planet PLANETS[] = {{"Star1", "battle_bg_planet01", 115, 725},
                                         {"Star2", "battle_bg_planet02", 95, 650},
                                         {"Star3", "battle_bg_planet03", 75, 575},
                                         {"Star4", "battle_bg_planet04", 65, 500}};
};

}  // namespace game
