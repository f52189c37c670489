// The list of challenges, and how far the player is with each.
#pragma once
#include "game/social/SocialSceneController.h"

namespace game {

class CharengeScrollViewer;

class CharengeController : public SocialSceneController {
public:
    class CharengeMonitor;

protected:
    void OnAwake() override;

private:
    Routine View();

    Ref<CharengeMonitor> m_monitor;
    Ref<CharengeScrollViewer> m_scrollViewer;
};

}  // namespace game
