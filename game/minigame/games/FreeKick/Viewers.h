// What opens a turn: the player's face on a striker's shoulders, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::freekick {

class FreeKickStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    static constexpr Vec3 SP_SKIN_POS{-30, -146, 0};
    static constexpr std::string_view TXT_CUTIN = "ここで決めるぜ!\nイナズマシュート!";

    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> skin1, skin2;  // body and hair
};

class FreeKickPlayOperationMonitor : public MiniGamePictureMonitor {
public:
    void Init() override;

protected:
    Facts GetFacts() const override;
    void OnFrame() override;
};

}  // namespace game::freekick
