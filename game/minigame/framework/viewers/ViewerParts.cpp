/*
 * Helpers the viewers share for making and arranging their parts. CreateRenderer() goes through
 * FindSprite(), which loads the atlas by name and picks the sprite from it; the backdrop and the
 * name label come from their own classes' Create(). None of them keeps state between calls.
 */
#include "game/minigame/framework/viewers/ViewerParts.h"

#include <algorithm>

#include "game/core/ConstantsResource.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

constexpr auto LABEL_USER_NAME_PARAM =
    CommonLabel::Look{38, 228, 38}.Outlined(WHITE, 4).Heavy().Spaced(0).At({-1, -13});

}  // namespace

std::shared_ptr<const Sprite> FindSprite(std::string_view atlas, std::string_view sprite) {
    return Sprite::FromAtlas(
        BaseSceneController::LoadResSpriteAtlas(ConstantsResource::RES_SPRITE_ATLAS_UI_PATH, atlas), sprite);
}

SpriteRenderer* CreateRenderer(GameObject* parent, std::string name, std::string_view atlas,
                               std::string_view sprite) {
    auto* renderer = Util::CreateObject<SpriteRenderer>(parent, std::move(name));
    renderer->SetSprite(FindSprite(atlas, sprite));
    return renderer;
}

// With alpha 0 it stays unseen until a caller raises the alpha.
CommonSprite* CreateBackdrop(GameObject& parent, std::string_view atlas) {
    CommonSprite* backdrop = CommonSprite::Create(parent, atlas, "common_solid");
    backdrop->SetSpriteType(UIBasicSprite::Type::SLICED);
    backdrop->SetImageSize(ViewArea::COVER_SIZE, ViewArea::COVER_SIZE);
    backdrop->SetColor({0.0f, 0.0f, 0.0f, 0.0f});
    return backdrop;
}

// Equal additions keep the parts' order among themselves. Parts at 3 and 5 lifted by 10 end at 13
// and 15, and 16 comes back; a figure without parts gives 1.
Order LiftParts(GameObject& figure, Order by) {
    Order highest = 0;
    for (Renderer* part : figure.GetComponentsBelow<Renderer>(true)) {
        part->SetSortingOrder(part->SortingOrder() + by);
        highest = std::max(highest, part->SortingOrder());
    }
    return highest + 1;
}

CommonLabel* CreateNameOnBoard(GameObject& board) {
    CommonLabel* name = CommonLabel::Create(board, LABEL_USER_NAME_PARAM);
    name->textLabel->SetMarkUp(false);  // a name shows its brackets
    Tilt(*name, BOARD_SLANT);
    return name;
}

}  // namespace game
