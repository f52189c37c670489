/*
 * Makes sprites and panels under a given parent. Add takes its picture from the game's one atlas.
 * AddPlate goes through Add, then turns the sprite into a sliced one and gives it a size in whole
 * units. AddPanel sets up an empty panel with its own order.
 */
#include "game/minigame/games/VuzOder/Pictures.h"

#include "engine/base/Numbers.h"
#include "engine/widget/UIPanel.h"
#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::vuzoder {

CommonSprite* Add(GameObject& parent, std::string name, std::string_view picture, Order depth, Vec3 pos,
                  Pivot pivot) {
    return Pictures{ATLAS, depth}.Add(parent, std::move(name), picture, pos, pivot);
}

CommonSprite* AddPlate(GameObject& parent, std::string name, std::string_view picture, Order depth, Vec2 size,
                       Vec3 pos, Pivot pivot) {
    CommonSprite* sprite = Add(parent, std::move(name), picture, depth, pos, pivot);
    sprite->SetSpriteType(UIBasicSprite::Type::SLICED);
    sprite->SetImageSize(ToInt(size.x), ToInt(size.y));
    return sprite;
}

UIPanel* AddPanel(GameObject& parent, std::string name, Order order, Vec3 pos) {
    auto* panel = Util::CreateObject<UIPanel>(&parent, std::move(name));
    panel->SetOrder(order);
    panel->transform().SetLocalPosition(pos);
    return panel;
}

}  // namespace game::vuzoder
