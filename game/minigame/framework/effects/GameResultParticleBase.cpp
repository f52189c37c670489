/*
 * Plays a grade's sound when the animation calls for it, and puts the effect into the drawing
 * order. OnCreated hooks PlayGradeSe to the animation's action, whose number is read as the grade.
 */
#include "game/minigame/framework/effects/GameResultParticleBase.h"

#include <utility>

#include "engine/draw/SortingGroup.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/viewers/ViewerParts.h"

namespace game {

namespace {

using Grade = ConstantsType::GameResusltType;

constexpr auto GRADE_SE = MakeTable<Grade, SeType>({
    {Grade::CRAZY, SeType::RESULT_SE_COOL},
    {Grade::NICE, SeType::RESULT_SE_GOOD},
    {Grade::CHICKEN, SeType::RESULT_SE_ZUZUBELL},
    {Grade::OVER, SeType::RESULT_SE_OVER},
    {Grade::TIME_OVER, SeType::RESULT_SE_TIMEOVER},
});

}  // namespace

void GameResultParticleBase::OnCreated() { m_onAction = Bind(this, &GameResultParticleBase::PlayGradeSe); }

void GameResultParticleBase::PlayGradeSe(int32_t resultType) {
    const Grade grade = static_cast<Grade>(resultType);
    // Taking the other sound also clears it, so the next call plays the grade's own again. A grade
    // that isn't in the table stays silent.
    const SeType se = std::exchange(m_otherSeType, SeType::NONE);
    if (se != SeType::NONE) {
        Sound(se);
    } else if (GRADE_SE.Contains(grade)) {
        Sound(GRADE_SE[grade]);
    }
}

Order GameResultParticleBase::SetBaseSortingOrder(Order baseSortingOrder) {
    auto* group = GetComponent<SortingGroup>();
    // A sorting group takes the whole effect along with one order; without one, the parts are
    // lifted instead.
    return group ? group->SetSortingOrder(baseSortingOrder) : LiftParts(gameObject(), baseSortingOrder);
}

}  // namespace game
