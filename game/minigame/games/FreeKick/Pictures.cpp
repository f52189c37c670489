/*
 * Wraps the making of sprites and labels, so that callers get them named, sorted and placed in one
 * call. AddSolid and AddShadow both go through AddPicture and then set size and colour over what
 * it made; AddText does the like for labels. Nothing is kept here: the caller holds on to the
 * returned object if it wants to move it.
 */
#include "game/minigame/games/FreeKick/Pictures.h"

namespace game::freekick {

CommonSprite* AddPicture(GameObject& parent, std::string name, std::string_view picture, Order depth,
                         Vec3 pos, Pivot pivot) {
    CommonSprite* sprite = CommonSprite::Create(parent, ATLAS, picture, pos);
    sprite->gameObject().SetName(std::move(name));
    sprite->SetPivot(pivot, false);
    sprite->transform().SetLocalPosition(pos);
    sprite->SetDepth(depth);
    return sprite;
}

CommonSprite* AddSolid(GameObject& parent, std::string name, Color color, Order depth, Vec2 size, Vec3 pos,
                       Pivot pivot) {
    CommonSprite* sprite = AddPicture(parent, std::move(name), "common_solid", depth, pos, pivot);
    sprite->SetImageSize(size);
    sprite->SetColor(color);
    return sprite;
}

CommonLabel* AddText(GameObject& parent, std::string name, int32_t size, Order depth, Vec2 box, Pivot pivot,
                     Color color) {
    CommonLabel* label = CommonLabel::Create(
        parent,
        CommonLabel::Look{size, static_cast<int>(box.x), static_cast<int>(box.y), color}.Spaced(8).Pinned(
            pivot));
    label->SetDepth(depth);
    label->gameObject().SetName(std::move(name));
    return label;
}

CommonSprite* AddShadow(GameObject& lawn, std::string name, Vec2 size) {
    CommonSprite* shadow = AddPicture(lawn, std::move(name), "circle", 0);
    shadow->SetImageSize(size);
    // Black with no alpha, so a new shadow stays unseen until its owner sets one, as
    // Keeper::OnFrame does.
    shadow->SetColor({0, 0, 0, 0});
    return shadow;
}

}  // namespace game::freekick
