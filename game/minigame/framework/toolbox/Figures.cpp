/*
 * Builds panels and figures with a given drawing order and drives the figures' animators.
 * AddFigure() returns an object even when the prefab can't be had, and the animator functions do
 * nothing on an object without an Animator, so a scene runs on with a figure missing.
 */
#include "game/minigame/framework/toolbox/Figures.h"

#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"

namespace game {

UIPanel* AddPanel(GameObject& parent, std::string name, Order order) {
    auto* panel = Util::CreateObject<UIPanel>(&parent, std::move(name));
    panel->SetOrder(order);
    return panel;
}

GameObject* AddFigure(GameObject& parent, std::string_view folder, std::string_view figure, std::string name,
                      Order order, bool active) {
    const auto source = Assets::LoadResPrefab(folder, figure);
    GameObject* made = source ? source->Instantiate(&parent) : nullptr;
    if (!made) made = Util::CreateGameObject(&parent, "");
    made->SetName(std::move(name));
    made->SetActive(active);
    // Uses the prefab's own SortingGroup if it has one, and overrides its order.
    made->GetOrAddComponent<SortingGroup>()->SetSortingOrder(order);
    return made;
}

void AskFigure(GameObject& figure, std::string_view request, float speed) {
    auto* animator = figure.GetComponent<Animator>();
    if (!animator) return;
    // The speed stays after the request, so asking with the default of 1 also ends a freeze made
    // by SetFigureSpeed().
    animator->SetSpeed(speed);
    animator->SetTrigger(request);
}

void SetFigureSpeed(GameObject& figure, float speed) {
    if (auto* animator = figure.GetComponent<Animator>()) animator->SetSpeed(speed);
}

void Restart(GameObject& effect) {
    // Only a change from hidden to shown starts it anew; an effect that was hidden is simply
    // shown.
    effect.SetActive(false);
    effect.SetActive(true);
}

}  // namespace game
