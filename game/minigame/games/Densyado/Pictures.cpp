/*
 * Turns names in an atlas into sprites and stands them in the scene with their place, angles,
 * order and scale.
 */
#include "game/minigame/games/Densyado/Pictures.h"

#include "game/core/Assets.h"
#include "game/core/Util.h"

namespace game::densyado {

std::shared_ptr<const Sprite> FindSprite(std::string_view atlas, std::string_view name) {
    return Sprite::FromAtlas(Assets::LoadResAtlas(atlas), name);
}

SpriteRenderer* Stand(GameObject& parent, std::string_view name, std::shared_ptr<const Sprite> sprite,
                      Vec3 at, Vec3 angles, Order order, float scale) {
    auto* picture = Util::CreateObject<SpriteRenderer>(&parent, std::string(name));
    // The layer decides which camera sees the picture, so it is taken from the parent: what stands
    // in the side view stays there.
    picture->gameObject().SetLayer(parent.Layer());
    picture->SetSprite(std::move(sprite));
    picture->SetSortingOrder(order);
    picture->transform().SetLocalPosition(at);
    picture->transform().SetLocalAngles(angles);
    picture->transform().SetLocalScale(Scale(scale));
    return picture;
}

}  // namespace game::densyado
