/*
 * Plays one of several looping hand motions on a figure made from a shared template. CreateObject
 * loads the template once and attaches this component to each copy. SetOperationType picks the
 * animator state by table and RePlay starts it from its beginning, which also happens whenever the
 * object is enabled. OnFrame can hurry a part of each loop.
 */
#include "game/minigame/framework/viewers/FingerMotionController.h"

#include <cmath>

#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "game/core/ConstantTable.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

using OperationType = FingerMotionController::OperationType;
constexpr std::string_view ORIGIN_PATH = "Common/Finger/";
constexpr std::string_view ORIGIN_FILE = "icon_yubi";
constexpr auto ANIME_STATE_NAME = MakeTable<OperationType, std::string_view>({
    {OperationType::TAP, "icon_yubi_tap_2"},
    {OperationType::FLICK, "icon_yubi_flick_1"},
    {OperationType::PRESS, "icon_yubi_press"},
    {OperationType::DRAG, "icon_yubi_drag"},
    {OperationType::PINCH_IN, "icon_yubi_pinch_in"},
    {OperationType::SWIPE, "icon_yubi_swipe"},
    {OperationType::DRAW, "icon_yubi_draw"},
});
constexpr int32_t BASE = static_cast<int32_t>(FingerMotionController::AnimeLayer::BASE);

}  // namespace

FingerMotionController* FingerMotionController::CreateObject(GameObject* parent) {
    // A failed load leaves the holder empty, so the next call tries again and this one returns
    // null.
    if (!*m_origin) *m_origin = BaseSceneController::LoadResPrefab(ORIGIN_PATH, ORIGIN_FILE);
    return *m_origin ? (*m_origin)->Instantiate(parent)->AddComponent<FingerMotionController>() : nullptr;
}

Animator* FingerMotionController::GetAnimator() {
    if (!m_animator) m_animator = GetComponent<Animator>();
    return m_animator.get();
}

void FingerMotionController::Speed(float speed) { GetAnimator()->SetSpeed(speed); }

void FingerMotionController::SetHaste(const MonitorFacts::Haste& haste) { m_haste = haste; }

void FingerMotionController::OnFrame() {
    // At a haste of 1 the speed set through Speed stays untouched; at any other it is overwritten
    // in each frame.
    if (m_haste.speed == 1.0f) return;
    // Drops the whole loops: with haste from 0.2 to 0.5, a progress of 3.3 gives 0.3 and is
    // hurried, while 3.7 gives 0.7 and runs at 1.
    const float part = std::fmod(GetLoopProgress(), 1.0f);
    Speed(part >= m_haste.from && part <= m_haste.to ? m_haste.speed : 1.0f);
}

void FingerMotionController::SetOperationType(OperationType opType, bool flgEqualCheck) {
    // A type without a state is ignored, and the motion at hand goes on. This also keeps
    // m_operationType valid for the lookup in RePlay.
    if ((flgEqualCheck && opType == m_operationType) || !ANIME_STATE_NAME.Contains(opType)) return;
    m_operationType = opType;
    RePlay();
}

// The explicit start time of 0 makes the motion begin anew even if the same state is playing.
void FingerMotionController::RePlay() { GetAnimator()->Play(ANIME_STATE_NAME[m_operationType], BASE, 0.0f); }

float FingerMotionController::GetLoopProgress() { return GetAnimator()->CurrentState(BASE).normalizedTime; }

Order FingerMotionController::SetBaseSortingOrder(Order baseSortingOrder) {
    return LiftParts(gameObject(), baseSortingOrder);
}

void FingerMotionController::MaskMode(bool inside) {
    for (SpriteRenderer* part : gameObject().GetComponentsBelow<SpriteRenderer>(true))
        part->SetMaskInteraction(inside ? MaskInteraction::VISIBLE_INSIDE : MaskInteraction::VISIBLE_OUTSIDE);
}

void FingerMotionController::OnEnabled() { RePlay(); }

}  // namespace game
