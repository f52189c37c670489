// Makes the sprites, texts and figures of the voltage charge's scene. Sprites of a panel lie over those made
// before them.
#pragma once
#include <string>
#include <string_view>

#include "engine/widget/UIPanel.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::biribiricharge {

inline constexpr std::string_view ATLAS = "AtlasBiriBiriCharge";

// From the back to the front: one camera sees all of the stage.
enum StageOrder : int32_t {
    FIELD,
    HIT = 5,
    BOSS = 10,
    SMOKE_BEHIND = 15,
    JET,
    HEROINE = 20,
    PAD,
    SWEAT,
    SMOKE = 25,
    GAUGE = 31,
    GAUGE_THUNDER,
    CAT = 41,
    BOSS_BALLOON,
    AURA = 50,
    LIGHTNING,
    PAD_THUNDER,
    BALLS,
    EXPLOSION,
    SPARKLE,
    ARROWS,
    CASTER_DESK = 60,
    CASTER = 65,
    CASTER_FRONT,
    CASTER_TABLE,
    CASTER_BALLOON = 70,
    TELOPS,
};

struct Pictures {
    Order depth = 1;  // of the next one

    CommonSprite* Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos = {},
                      Pivot pivot = Pivot::CENTER);
    CommonSprite* Solid(GameObject& parent, std::string name, Color color, Vec2 size, Vec3 pos, Pivot pivot);
    CommonLabel* Text(GameObject& parent, std::string name, Color color, Pivot pivot = Pivot::LEFT);
    CommonLabel* Digits(GameObject& parent, std::string name, std::string_view font, Pivot pivot, Vec3 pos,
                        Vec3 scale, int32_t spacing);
};

UIPanel* AddPanel(GameObject& parent, std::string name, Order order);
// Animated, or with particles. An empty object when it is missing.
GameObject* AddFigure(GameObject& parent, std::string name, std::string_view figure, Order order,
                      bool active = true);
// What a figure does from now on; without an animator nothing happens.
void Ask(GameObject& figure, std::string_view request, float speed = 1.0f);
void SetSpeed(GameObject& figure, float speed);

}  // namespace game::biribiricharge
