#include "game/minigame/framework/viewers/ViewerParts.h"

#include "game/core/Constants.h"
#include "game/scene/BaseSceneController.h"

namespace game {

std::shared_ptr<const Sprite> FindSprite(std::string_view atlas, std::string_view sprite) {
    return Sprite::FromAtlas(
        BaseSceneController::LoadResSpriteAtlas(Constants::RES_SPRITE_ATLAS_UI_PATH, atlas), sprite);
}

SpriteRenderer* CreateRenderer(GameObject* parent, std::string name, std::string_view atlas,
                               std::string_view sprite) {
    auto* renderer = Util::CreateObject<SpriteRenderer>(parent, std::move(name));
    renderer->SetSprite(FindSprite(atlas, sprite));
    return renderer;
}

CommonSprite* CreateBackdrop(GameObject& parent, std::string_view atlas, int32_t overhang) {
    CommonSprite* backdrop = CommonSprite::Create(parent, atlas, "common_solid");
    backdrop->SetSpriteType(UIBasicSprite::Type::SLICED);
    backdrop->SetImageSize(BaseSceneController::ViewWidth() + overhang,
                           BaseSceneController::ViewHeight() + overhang);
    backdrop->SetColor({0.0f, 0.0f, 0.0f, 0.0f});
    return backdrop;
}

}  // namespace game
