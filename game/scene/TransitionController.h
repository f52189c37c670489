// The nearly empty scene between two others, in which nothing of the old one is left.
#pragma once
#include <string>

#include "game/scene/BaseSceneController.h"

namespace engine {
class Camera;
}

namespace game {

class TransitionController : public BaseSceneController {
public:
    static void MoveScene(std::string nextScene, bool viewInterstitial, bool viewAdMovie);

    static constexpr PerPhone<std::string> m_prevScene;  // the scene that was left last
    static constexpr Color m_clearColor{1.0f, 1.0f, 1.0f, 1.0f};
    Ref<Camera> m_cam;

protected:
    void OnAwake() override;
    void OnStarted() override;

private:
    Routine GoOn();
    static constexpr PerPhone<std::string> m_nextScene;
    static constexpr PerPhone<bool> m_viewInterstitial;
    static constexpr PerPhone<bool> m_viewAdMovie;
};

}  // namespace game
