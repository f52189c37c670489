// A mini-game of nothing but numbers on the first template: a car comes nearer, and a tap stops it. With a
// practice run, all states, and a substitute for everybody who is away. What a game draws lies in its world;
// a flat one may lie below GetPanelUI().
#pragma once
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/MiniGameBaseTemplete.h"

class BrakeGame : public game::MiniGameBaseTemplete {
public:
    static const game::MiniGame GAME;
    static std::optional<engine::Vec2> Finger();  // of somebody who plays it well

    static constexpr float START = 10.0f, SPEED = 4.0f;  // metres, metres a second
    static constexpr float PLAY_TIME = 2.4f;             // then it is a time-out

protected:
    void SetStateInit() override;
    engine::Routine Briefing() override;
    engine::Routine Play() override;
    engine::Routine Timeout() override;
    engine::Routine Result() override;
    engine::Routine Result_Perfect() override { return Ending(); }
    engine::Routine Result_Success() override { return Ending(); }
    engine::Routine Result_Miss() override { return Ending(); }
    engine::Routine Result_Over() override { return Ending(); }
    void SetShareData() override;

private:
    engine::Routine Ending();

    float m_left = START;  // metres, of the run at hand
};
