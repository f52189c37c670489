// What opens a turn: the player as a recruit, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::grenade {

class GrenadeStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    static constexpr Vec3 SP_SKIN_POS{-30, -120, 0};
    static constexpr std::string_view TXT_CUTIN = "サー!\nイエッサー!";

    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> skin1, skin2, skin3;  // body, helmet, saluting arm
};

class GrenadePlayOperationMonitor : public MiniGamePictureMonitor {
public:
    void Init() override;

protected:
    Facts GetFacts() const override;
};

}  // namespace game::grenade
