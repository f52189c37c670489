// A mini-game of nothing but numbers with states, messages and records of its own: something falls, and a tap
// stops it. With a practice run.
#pragma once
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/OwnTurns.h"

struct StopPlay {
    using GameResusltType = game::ConstantsType::GameResusltType;

    explicit StopPlay(int32_t userId = -1) : m_userId(userId) {}
    StopPlay(int32_t userId, int32_t left);
    std::string GetSendData() const;
    bool ReadSendData(const game::MessageFields& fields);  // false for what can't be
    void WriteData(engine::ByteWriter& w) const;
    static StopPlay ReadData(engine::ByteReader& r);

    int32_t m_userId;
    int32_t m_left = -1;  // below 0: not stopped
    bool m_npcFlg = false;
    GameResusltType m_gameResType = GameResusltType::NONE;
};

class StopGame : public game::OwnTurns<StopPlay> {
public:
    static const game::MiniGame GAME;
    static constexpr int32_t START = 3000, SPEED = 1000;  // units, units a second

    StopGame() : OwnTurns({.readyGame = 1, .practiceFinish = 3, .record = 2, .practiceRecord = 4}) {}

protected:
    void Init() override;
    void SetShareData() override;
    void ResetForProduction() override {}
    engine::Routine ReconnectingViewCutin() override { return FadeOutForReconnecting(); }
    engine::Routine ReconnectingPlayProduction() override { return FadeOutForReconnecting(); }
    engine::Routine ReconnectingViewResult() override { return FadeOutForReconnecting(); }

private:
    engine::Routine SetStateStartSetAnime() override;
    engine::Routine StartGame() override;
    engine::Routine ViewResult() override;
    game::Verdict VerdictOf(const StopPlay& play) const override;
};
