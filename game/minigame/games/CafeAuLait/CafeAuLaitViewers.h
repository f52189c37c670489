// What opens a turn: the player's face on a clerk, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::cafeaulait {

class CafeAuLaitStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    static constexpr Vec3 SP_SKIN_POS{40, -120};
    static constexpr std::string_view TXT_CUTIN = "かしこまりました";

    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> skin1, skin2;  // the body, and the hair over the face
};

class CafeAuLaitPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::cafeaulait
