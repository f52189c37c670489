// The hand that shows how a game is played: it taps, flicks, presses, drags, pinches, swipes or draws.
//
//     m_fingerMotion = FingerMotionController::CreateObject(&gameObject());  // null without its figure
//     m_fingerMotion->MaskMode(true);
//     m_fingerMotion->SetOperationType(Constants::GameOperationType::FLICK, true);
#pragma once
#include <memory>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/viewers/ViewerFacts.h"

namespace engine {
class Animator;
class ObjectTemplate;
}  // namespace engine

namespace game {

class FingerMotionController : public Component {
public:
    ENUM(AnimeLayer, BASE = 0);
    using OperationType = ConstantsType::GameOperationType;

    static FingerMotionController* CreateObject(GameObject* parent);

    void Speed(float speed);                          // 0 freezes it
    void SetHaste(const MonitorFacts::Haste& haste);  // from now on, in every loop
    // With `flgEqualCheck`, a motion that is shown already runs on. There is none for PINCH_OUT.
    void SetOperationType(OperationType opType, bool flgEqualCheck);
    OperationType GetOperationType() const { return m_operationType; }
    void RePlay();
    float GetLoopProgress();  // whole loops since the motion began, and the part of the one at hand

    // Lifts every part by as much; again at each call. Gives the next free one.
    Order SetBaseSortingOrder(Order baseSortingOrder);
    void MaskMode(bool inside);  // seen only inside sprite masks, or only outside

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    Animator* GetAnimator();

    static constexpr PerPhone<std::shared_ptr<const ObjectTemplate>> m_origin;
    Ref<Animator> m_animator;
    OperationType m_operationType = OperationType::TAP;
    MonitorFacts::Haste m_haste;
};

}  // namespace game
