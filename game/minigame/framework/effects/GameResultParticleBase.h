// The animated word and figure with which a grade bursts in. The screens that show results make one a grade
// from ConstantsResource::RES_PATH_GAME_RESULT and RES_FILE_NAME_GAME_RESULT, hidden; switched on, it plays
// from the start. Its animation says when the grade's sound comes.
//
//     GameObject* shown = BaseSceneController::LoadResPrefab(path, file)->Instantiate(&gameObject());
//     shown->SetActive(false);
//     auto* effect = shown->GetComponent<GameResultParticleBase>();
//     effect->SetParticleScale(BaseSceneController::UIRootScale().x);
//     order = effect->SetBaseSortingOrder(order);
#pragma once
#include "engine/draw/Order.h"
#include "game/core/CommonAnimationEventListner.h"
#include "game/sound/SoundManager.h"

namespace game {

class GameResultParticleBase : public CommonAnimationEventListner {
public:
    virtual Order SetBaseSortingOrder(Order baseSortingOrder);  // gives the next free one
    virtual void SetParticleScale(float scale) {}               // of the screen, for those who need it

    // Takes the place of the grade's sound, once.
    SeType m_otherSeType = SeType::NONE;

protected:
    void OnCreated() override;

private:
    void PlayGradeSe(int32_t resultType);
};

}  // namespace game
