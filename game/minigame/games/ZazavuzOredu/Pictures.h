// Sprites of the samurai carpenter's scene, and what lies over what in it.
#pragma once
#include <string>
#include <string_view>

#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::zazavuzoredu {

inline constexpr std::string_view ATLAS = "AtlasZazavuzOredu";

enum Depths : Order {
    SKY = 0,
    GROUND = 30,
    WALL = 40,
    ROOM = 50,
    FAMILY = 60,
    PILLARS = 70,
    ROOF = 80,
    LIFT = 100,
    CRANE = 120,
    KEPT_PILLAR = 122,  // in the clamp's hands
    HANDS = 124,
    GRASS = 140,
    WORDS = 150,
};

CommonSprite* Put(GameObject& parent, std::string name, std::string_view picture, Vec3 pos, Order depth,
                  Pivot pivot = Pivot::CENTER);
// Repeated to this size.
CommonSprite* PutTiled(GameObject& parent, std::string name, std::string_view picture, Vec2 size, Vec3 pos,
                       Order depth, Pivot pivot = Pivot::CENTER);

// The samurai's head, with the player's own face below the helmet; takes what HeadOf() gives.
TextureWidget* PutHead(GameObject& parent, Vec3 pos, Order depth);

}  // namespace game::zazavuzoredu
