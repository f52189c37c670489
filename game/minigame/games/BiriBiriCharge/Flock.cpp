/*
 * Places three sheep figures under the stage and passes requests on to the whole flock. Create
 * fills the array that the other methods walk and dereference without a null check, so it has to
 * come first.
 */
#include "game/minigame/games/BiriBiriCharge/Flock.h"

#include "engine/figure/Animator.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"

namespace game::biribiricharge {
namespace {

constexpr struct {
    Vec3 at;
    Vec3 scale;  // mirrored ones look to the right
} SHEEP[] = {{{-262, 96}, {-0.62f, 0.62f, 1}}, {{286, -70}, {0.82f, 0.82f, 1}}, {{-286, -330}, {-1, 1, 1}}};

}  // namespace

Flock* Flock::Create(GameObject& stage) {
    auto* flock = Util::CreateObject<Flock>(&stage, "Flock");
    // SHEEP sets the number of rounds and m_sheep has room for three, so both have to grow
    // together.
    for (size_t i = 0; i < std::size(SHEEP); ++i) {
        GameObject* sheep = AddFigure(flock->gameObject(), DIR_PATH_PREFAB, "26_sheep", "sheep", SHEEP_ORDER);
        sheep->transform().SetLocalPosition(SHEEP[i].at);
        sheep->transform().SetLocalScale(SHEEP[i].scale);
        flock->m_sheep[i] = sheep;
    }
    return flock;
}

void Flock::Reset() {
    for (const Ref<GameObject>& sheep : m_sheep) Restart(*sheep);
    SetCharge(0.0f);
}

void Flock::SetCharge(float part) {
    // The charge is the weight of animator layer 1, and a figure without an Animator is skipped.
    for (const Ref<GameObject>& sheep : m_sheep)
        if (auto* animator = sheep->GetComponent<Animator>()) animator->SetLayerWeight(1, part);
}

void Flock::Ask(std::string_view request) {
    for (const Ref<GameObject>& sheep : m_sheep) AskFigure(*sheep, request);
}

}  // namespace game::biribiricharge
