// A mini-game of nothing but numbers on the template of the older games: the finger pulls something down, and
// where it lets go counts. The others see it on its way. With a practice run.
#pragma once
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/legacy/Videz1Controller.h"

class DragGame : public game::Videz1Controller {
public:
    static const game::MiniGame GAME;
    static constexpr int32_t LINE = 1000;  // from the upper edge

    static game::Score ScoreOf(int32_t left);
    int32_t glimpses = 0;     // steps in which another phone's finger was seen before it let go
    float m_nonsense = 0.0f;  // sent along with every play

protected:
    int32_t selectGame() const override { return 15; }
    game::SoundManager::BgmType bgm() const override { return game::SoundManager::BgmType::MINUT; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;
    void Build() override { m_steps = 0; }
    engine::Routine Odem() override { return waitCutin(); }
    void TurnGame() override { m_steps = 0; }
    void Run() override;
    float TurnDelay() const override { return 10.0f / 60.0f; }
    game::Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    bool IsFinal(const Values& values) const override { return values[2] > 0.0f; }

private:
    static std::optional<engine::Vec2> Finger();

    int32_t m_steps = 0;
};
