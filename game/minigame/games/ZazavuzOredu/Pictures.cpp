#include "game/minigame/games/ZazavuzOredu/Pictures.h"

#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::zazavuzoredu {

CommonSprite* Put(GameObject& parent, std::string name, std::string_view picture, Vec3 pos, Order depth,
                  Pivot pivot) {
    return Pictures{ATLAS, depth}.Add(parent, std::move(name), picture, pos, pivot);
}

CommonSprite* PutTiled(GameObject& parent, std::string name, std::string_view picture, Vec2 size, Vec3 pos,
                       Order depth, Pivot pivot) {
    CommonSprite* sprite = Put(parent, std::move(name), picture, pos, depth, pivot);
    sprite->SetSpriteType(UIBasicSprite::Type::TILED);
    sprite->SetImageSize(size);
    return sprite;
}

}  // namespace game::zazavuzoredu
