/*
 * Creates the game's sprites, labels, panels and figures as named children of a given object, and
 * drives the figures' animators. Add, Text and Digits share one running depth: each widget is
 * given the current value, and what SetDepth returns is kept for the next. The order of calls
 * therefore matters for how widgets are layered. Panels and figures take an explicit Order
 * instead.
 */
#include "game/minigame/games/BiriBiriCharge/Pictures.h"

#include "engine/base/Numbers.h"
#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"

namespace game::biribiricharge {

using ParamType = CommonLabel::ParamType;

CommonSprite* Pictures::Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos,
                            Pivot pivot) {
    CommonSprite* sprite = CommonSprite::Create(parent, ATLAS, picture, pos);
    sprite->gameObject().SetName(std::move(name));
    sprite->SetPivot(pivot);
    depth = sprite->SetDepth(depth);
    return sprite;
}

// Stretches one plain picture to the size and tints it. Going through Add gives it the pivot and a
// place in the running depth like any other sprite.
CommonSprite* Pictures::Solid(GameObject& parent, std::string name, Color color, Vec2 size, Vec3 pos,
                              Pivot pivot) {
    CommonSprite* sprite = Add(parent, std::move(name), "common_solid", pos, pivot);
    sprite->SetImageSize(size);
    sprite->SetColor(color);
    return sprite;
}

// The label is returned without a text, which the caller has to set. The box of 1000 by 1000 gives
// the pivot something to align to.
CommonLabel* Pictures::Text(GameObject& parent, std::string name, Color color, Pivot pivot) {
    CommonLabel* label = CommonLabel::Create(parent, {{ParamType::PIVOT, pivot},
                                                      {ParamType::SIZE, 36},
                                                      {ParamType::WIDTH, 1000},
                                                      {ParamType::HEIGHT, 1000},
                                                      {ParamType::COLOR, color},
                                                      {ParamType::SPACING_Y, 8}});
    label->gameObject().SetName(std::move(name));
    depth = label->SetDepth(depth);
    return label;
}

CommonLabel* Pictures::Digits(GameObject& parent, std::string name, std::string_view font, Pivot pivot,
                              Vec3 pos, Vec3 scale, int32_t spacing) {
    // The font may be null. The label is still made then, with 80 in place of the font's height.
    const std::shared_ptr<const BitmapFont> digits = Assets::LoadResFont(font);
    CommonLabel* label =
        CommonLabel::Create(parent, {{ParamType::PIVOT, pivot},
                                     {ParamType::POS, pos},
                                     {ParamType::SIZE, digits ? RoundToInt(digits->height) : 80},
                                     {ParamType::WIDTH, 690},
                                     {ParamType::HEIGHT, 300},
                                     {ParamType::COLOR, Color()},
                                     {ParamType::SPACING_X, spacing}});
    label->gameObject().SetName(std::move(name));
    label->textLabel->SetBitmapFont(digits);
    // The size comes from the font's own rounded height, so callers resize digits through the
    // scale and not through the label's size.
    label->transform().SetLocalScale(scale);
    depth = label->SetDepth(depth);
    return label;
}

UIPanel* AddPanel(GameObject& parent, std::string name, Order order) {
    auto* panel = Util::CreateObject<UIPanel>(&parent, std::move(name));
    panel->SetOrder(order);
    return panel;
}

// Makes a figure from its prefab, or an empty object if the prefab can't be loaded or
// instantiated, so a missing figure doesn't stop the stage from being built. Name, active state
// and sorting are applied in both cases.
GameObject* AddFigure(GameObject& parent, std::string name, std::string_view figure, Order order,
                      bool active) {
    const auto source = Assets::LoadResPrefab("BiriBiriCharge/Prefabs/", "prefab_biribiricharge", figure);
    GameObject* made = source ? source->Instantiate(&parent) : nullptr;
    if (!made) made = Util::CreateGameObject(&parent, "");
    made->SetName(std::move(name));
    made->SetActive(active);
    // A prefab may bring its own sorting group, which is then reused instead of adding a second
    // one.
    made->GetOrAddComponent<SortingGroup>()->SetSortingOrder(order);
    return made;
}

void Ask(GameObject& figure, std::string_view request, float speed) {
    auto* animator = figure.GetComponent<Animator>();
    if (!animator) return;
    animator->SetSpeed(speed);
    animator->SetTrigger(request);
}

void SetSpeed(GameObject& figure, float speed) {
    if (auto* animator = figure.GetComponent<Animator>()) animator->SetSpeed(speed);
}

}  // namespace game::biribiricharge
