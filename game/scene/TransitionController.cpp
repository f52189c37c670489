/*
 * MoveScene notes where to go and loads the scene in between, whose controller then clears up and
 * loads the noted scene. The notes are kept per phone, not in the controller, because they must
 * outlast the change of scene.
 */
#include "game/scene/TransitionController.h"

#include "engine/draw/Camera.h"
#include "engine/kernel/Resources.h"
#include "engine/kernel/Scene.h"
#include "game/core/ConstantsSceneName.h"
#include "game/net/IconDataManager.h"

namespace game {

void TransitionController::MoveScene(std::string nextScene, bool viewInterstitial, bool viewAdMovie) {
    *m_prevScene = Scenes::Active()->Name();
    *m_nextScene = std::move(nextScene);
    *m_viewInterstitial = viewInterstitial;
    *m_viewAdMovie = viewAdMovie;
    Scenes::Load(ConstantsSceneName::TRANSITION);
}

void TransitionController::OnAwake() {
    if (m_cam) m_cam->SetClear(Camera::Clear::COLOR, m_clearColor);
    RemoveSceneController(this);
}

void TransitionController::OnStarted() { StartRoutine(GoOn()); }

Routine TransitionController::GoOn() {
    IconDataManager::instance().ClearTargetUserIds();
    IconDataManager::instance().m_delayIconGet = 0.5f;
    Resources::ReleaseUnused();
    co_await NextFrame();
    // An empty name means that nobody called MoveScene with a target, and this scene stays.
    if (!m_nextScene->empty()) Scenes::Load(*m_nextScene);
}

}  // namespace game
