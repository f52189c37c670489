#include "game/minigame/framework/effects/GameResultParticleBase.h"

#include <algorithm>
#include <utility>

#include "engine/draw/Renderer.h"
#include "engine/draw/SortingGroup.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"

namespace game {

namespace {

using Grade = ConstantsType::GameResusltType;
using Se = SoundManager::SeType;

constexpr auto GRADE_SE = MakeTable<Grade, Se>({
    {Grade::CRAZY, Se::RESULT_SE_COOL},
    {Grade::NICE, Se::RESULT_SE_GOOD},
    {Grade::CHICKEN, Se::RESULT_SE_ZUZUBELL},
    {Grade::OVER, Se::RESULT_SE_OVER},
    {Grade::TIME_OVER, Se::RESULT_SE_TIMEOVER},
});

}  // namespace

void GameResultParticleBase::OnCreated() { m_onAction = Bind(this, &GameResultParticleBase::PlayGradeSe); }

void GameResultParticleBase::PlayGradeSe(int32_t resultType) {
    const Grade grade = static_cast<Grade>(resultType);
    const Se se = std::exchange(m_otherSeType, Se::NONE);
    if (se != Se::NONE) {
        SoundManager::instance().PlaySe(se);
    } else if (GRADE_SE.Contains(grade)) {
        SoundManager::instance().PlaySe(GRADE_SE[grade]);
    }
}

Order GameResultParticleBase::SetBaseSortingOrder(Order baseSortingOrder) {
    if (auto* group = GetComponent<SortingGroup>()) return group->SetSortingOrder(baseSortingOrder);
    Order largest = 0;
    for (Renderer* part : gameObject().GetComponentsBelow<Renderer>(true)) {
        part->SetSortingOrder(part->SortingOrder() + baseSortingOrder);
        largest = std::max(largest, part->SortingOrder());
    }
    return largest + 1;
}

}  // namespace game
