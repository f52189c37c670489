/*
 * Creates the sprites, panels and figures of the scene under a given parent, with a running depth
 * that stacks the sprites of one Pictures.
 */
#include "game/minigame/games/SkyDiving/Pictures.h"

#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"

namespace game::skydiving {

CommonSprite* Pictures::Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos,
                            Pivot pivot) {
    CommonSprite* sprite = CommonSprite::Create(parent, ATLAS, picture, pos);
    sprite->gameObject().SetName(std::move(name));
    sprite->SetPivot(pivot);
    // SetDepth returns the depth for the next sprite. Without keeping it, all sprites of one
    // Pictures would share the first depth.
    depth = sprite->SetDepth(depth);
    return sprite;
}

CommonSprite* Pictures::Solid(GameObject& parent, std::string name, Color color, Vec2 size, Vec3 pos,
                              Pivot pivot) {
    // A plain picture from the atlas, stretched to the size and tinted, stands for a surface of
    // one colour.
    CommonSprite* sprite = Add(parent, std::move(name), "common_solid", pos, pivot);
    sprite->SetImageSize(size);
    sprite->SetColor(color);
    return sprite;
}

UIPanel* AddPanel(GameObject& parent, std::string name, Order order) {
    auto* panel = Util::CreateObject<UIPanel>(&parent, std::move(name));
    panel->SetOrder(order);
    return panel;
}

GameObject* AddFigure(GameObject& parent, std::string_view folder, std::string name, std::string_view figure,
                      Order order) {
    const auto source = Assets::LoadResPrefab(folder, figure);
    GameObject* made = source ? source->Instantiate(&parent) : nullptr;
    // Covers both a prefab that fails to load and one that yields no object, so callers get an
    // object in either case. Ask then finds no Animator on it and does nothing.
    if (!made) made = Util::CreateGameObject(&parent, "");
    made->SetName(std::move(name));
    made->GetOrAddComponent<SortingGroup>()->SetSortingOrder(order);
    return made;
}

void Ask(GameObject& figure, std::string_view request) {
    if (auto* animator = figure.GetComponent<Animator>()) animator->SetTrigger(request);
}

}  // namespace game::skydiving
