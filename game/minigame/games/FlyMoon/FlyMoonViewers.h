// What opens a turn: the player's face in an astronaut's helmet, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::flymoon {

inline constexpr std::string_view ATLAS = "AtlasFlyMoon";

class FlyMoonStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    static constexpr Vec3 SP_SKIN_POS{20, -120};
    static constexpr std::string_view TXT_CUTIN = "人類にとって\n大きい一歩を\n踏んできます!";

    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> skin1_R, skin1_L;  // behind the face
    Ref<CommonSprite> skin2_R, skin2_L, skin3, skin4, skin5;
};

class FlyMoonPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::flymoon
