// Makes the sprites of the sky dive's scene, each in front of the last.
#pragma once
#include <string>
#include <string_view>

#include "engine/widget/UIPanel.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::skydiving {

inline constexpr std::string_view ATLAS = "AtlasSkyDiving";

struct Pictures {
    Order depth = 1;  // of the next one

    CommonSprite* Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos = {},
                      Pivot pivot = Pivot::CENTER);
    CommonSprite* Solid(GameObject& parent, std::string name, Color color, Vec2 size, Vec3 pos, Pivot pivot);
};

UIPanel* AddPanel(GameObject& parent, std::string name, Order order);
// An empty object when it is missing.
GameObject* AddFigure(GameObject& parent, std::string_view folder, std::string name, std::string_view figure,
                      Order order);
void Ask(GameObject& figure, std::string_view request);

}  // namespace game::skydiving
