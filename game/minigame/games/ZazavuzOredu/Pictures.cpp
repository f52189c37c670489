/*
 * Makes the scene's sprites, all from the one atlas, so that callers name only picture, place and
 * depth. PutTiled() and PutHead() both build on Put().
 */
#include "game/minigame/games/ZazavuzOredu/Pictures.h"

#include "engine/widget/UIBasicSprite.h"
#include "game/core/Util.h"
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

TextureWidget* PutHead(GameObject& parent, Vec3 pos, Order depth) {
    constexpr int FACE = 122;
    auto* face = Util::CreateObject<TextureWidget>(&parent, "Head");
    // The face gets no texture here; the caller sets it. The helmet is its child and goes along
    // with it, and takes depth + 1, so the next free depth is depth + 2.
    face->transform().SetLocalPosition(pos);
    face->SetSize(FACE, FACE);
    face->SetDepth(depth);
    Put(face->gameObject(), "Helmet", "samurai_helmet", {0, 7}, depth + 1);
    return face;
}

}  // namespace game::zazavuzoredu
