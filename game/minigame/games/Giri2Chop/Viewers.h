// What opens a turn: the player as a contestant, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace engine {
class SpriteMask;
}

namespace game {
class Kigurumi;
}

namespace game::giri2chop {

class Giri2ChopStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetSortingOrder(Order order = 0) override;
    void SetAvatar(std::shared_ptr<const Texture> avatar) override;

private:
    Ref<Kigurumi> m_kigurumi;
};

class Giri2ChopPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::giri2chop
