#include "game/minigame/framework/effects/GameResultParticleBase.h"

#include <utility>

#include "engine/draw/SortingGroup.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/viewers/ViewerParts.h"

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
    auto* group = GetComponent<SortingGroup>();
    return group ? group->SetSortingOrder(baseSortingOrder) : LiftParts(gameObject(), baseSortingOrder);
}

}  // namespace game
