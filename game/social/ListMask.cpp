/*
 * Makes a sprite mask from the plain sprite of the common atlas and stretches it to the size of
 * the list window.
 */
#include "game/social/ListMask.h"

#include "game/core/Assets.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/ConstantsResource.h"
#include "game/core/Util.h"

namespace game {

SpriteMask* CreateListMask(GameObject& parent, int32_t width, int32_t height) {
    auto sprite =
        Sprite::FromAtlas(Assets::LoadResSpriteAtlas(ConstantsResource::RES_SPRITE_ATLAS_UI_PATH,
                                                     ConstantsResource::RES_SPRITE_ATLAS_UI_COMMON_UI_NAME),
                          ConstantsResource::RES_PATH_SPRITE_COMMON_SOLID);
    auto* mask = Util::CreateObject<SpriteMask>(&parent, "Mask Container");
    mask->gameObject().SetLayer(ConstantsLayerName::L_UISCROLL_ID);
    mask->SetSprite(sprite);
    // With a custom range the mask leaves alone whatever is sorted outside the limits that the
    // owner sets on it.
    mask->SetCustomRange(true);
    // The scale is the wanted size over the sprite's own: 600 wide on a sprite of 4 gives 150.
    // Without a sprite there is nothing to divide by, and the scale stays.
    if (sprite)
        mask->transform().SetLocalScale(
            {static_cast<float>(width) / sprite->size.x, static_cast<float>(height) / sprite->size.y, 1.0f});
    return mask;
}

}  // namespace game
