// A mini-game of nothing but numbers on the second template: the first tap opens a tap, the second closes it
// just before the glass runs over. With a practice, and a substitute for everybody who is away.
#pragma once
#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/MiniGame.h"

class FillGame : public game::CommonMinigTempleteY {
public:
    static const game::MiniGame GAME;
    static constexpr float FILL_TIME = 3.0f;

protected:
    void SetStateInit() override;
    void SetShareData() override;
    void GetShareData() override;
    engine::Routine StartSetAnime() override;
    engine::Routine StartGame() override;
    engine::Routine CoolAnimation() override { return Ending(); }
    engine::Routine GoodAnimation() override { return Ending(); }
    engine::Routine ZuzubellAnimation() override { return Ending(); }
    engine::Routine OverAnimation() override { return Ending(); }
    engine::Routine ReconnectingViewCutin() override { return FadeOutForReconnecting(); }
    engine::Routine ReconnectingPlayProduction() override { return FadeOutForReconnecting(); }
    engine::Routine ReconnectingViewResult() override { return FadeOutForReconnecting(); }

private:
    engine::Routine Ending();
};
