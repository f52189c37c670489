/*
 * Starts explosions from one prefab and steps them until their animation has played through. Init
 * loads the prefab and has to come before Generate, which does nothing without it. Generate takes
 * an Explode from the list or adds a copy, places it and starts it; Exec then has to be called
 * regularly, since that is where the end is noticed.
 */
#include "game/backstage/minigame/ExplodeManager.h"

#include <utility>

#include "engine/draw/Renderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/TakeFree.h"
#include "game/scene/BaseSceneController.h"

namespace game {

namespace {

constexpr std::string_view PARTS[] = {"emit_smoke_black", "fire_bom", "fire_bom (1)", "fire_bom (2)"};

}  // namespace

void ExplodeManager::Init() {
    _resource = BaseSceneController::LoadResPrefab("Prefabs/Common/Effect/Explode/", "effect_bomb");
    _explodes.clear();
}

void ExplodeManager::Generate(GameObject& parent, Vec3 pos, Vec3 scale, Vec3 rotate, Order sortingOrder) {
    if (!_resource) return;
    Explode& explode = TakeFree(_explodes, [&] {
        GameObject* copy = _resource->Instantiate(&parent);
        copy->SetActive(false);
        return copy->AddComponent<Explode>();
    });
    // The parent comes first: the position that follows is in the world and would be shifted by a
    // later change of parent that keeps local values.
    explode.gameObject().SetParent(&parent, Keep::LOCAL);
    explode.transform().SetPosition(pos);
    explode.transform().SetLocalScale(scale);
    explode.transform().SetAngles(rotate);
    Util::SetLayer(&explode.gameObject(), parent.Layer());
    explode.Generate(sortingOrder);
}

void ExplodeManager::Exec() {
    for (const Ref<Explode>& explode : _explodes) {
        // The reference is empty when the object has gone in the meantime, for instance along with
        // its parent.
        if (!explode) continue;
        explode->Exec();
        if (!reuse && !explode->active) explode->gameObject().Destroy();
    }
    // A second pass, because erasing inside the loop above would upset its iteration.
    if (!reuse) std::erase_if(_explodes, [](const auto& explode) { return !explode || !explode->active; });
}

void ExplodeManager::Explode::Generate(Order sortingOrder) {
    // Only the difference to the last order is added, so a reused copy does not pile them up:
    // first 100 adds 100, then 30 adds -70, and each picture stands at its own order plus 30.
    const Order more = sortingOrder - std::exchange(m_order, sortingOrder);
    for (std::string_view name : PARTS) {
        GameObject* part = gameObject().FindBelow(name);
        if (auto* picture = part ? part->GetComponent<Renderer>() : nullptr)
            picture->SetSortingOrder(picture->SortingOrder() + more);
    }
    _animator = GetComponent<Animator>();
    active = true;
    gameObject().SetActive(true);
}

void ExplodeManager::Explode::Exec() {
    // Without an animator the explosion is over at its first step; otherwise it lasts until the
    // state on layer 0 has played once, at a normalizedTime of 1.
    if (!active || (_animator && _animator->CurrentState(0).normalizedTime < 1.0f)) return;
    active = false;
    gameObject().SetActive(false);
}

}  // namespace game
