// One mini-game, played by phones in a room. Each has a small host that does what a match does: hands over
// the players and the master's values, tells who is away, and lets those who come back in.
//
//     GameStage stage(ChickenRaceGame, 4);
//     ASSERT_TRUE(stage.PlayToEnd({.tapEvery = 1.5f}));
//     EXPECT_EQ(stage.Results(1), stage.Results(0));
#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/kernel/Journal.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/record/UserGameData.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

class StageHost;

class GameStage : private TempFolder, public ServedWorld {  // its folder, which the phones need first
public:
    using Point = game::ConstantsType::ReConnectingPoint;

    struct Options {
        int computers = 0;  // players without a phone, after the others
        uint64_t seed = 1;
        engine::Screen screen;  // of all phones
        engine::RealtimeMemoryNet::Weather weather;
        game::ConstantsType::GameResusltType forced = game::ConstantsType::GameResusltType::NONE;
        std::shared_ptr<engine::Journal> journal;  // of the first phone; replayed only when it is alone
    };
    GameStage(const game::MiniGame& game, int phones, Options options);
    GameStage(const game::MiniGame& game, int phones) : GameStage(game, phones, Options()) {}

    // When the game reports this point in somebody's turn.
    struct Moment {
        int turn = -1;
        Point point = Point::NONE;
        friend bool operator==(const Moment&, const Moment&) = default;
    };
    struct Script {
        // Seconds between taps into the middle of every screen; 0: nobody touches it. Games that tell how
        // they are played are played so instead.
        float tapEvery = 0.0f;
        std::function<std::optional<engine::Vec2>(int phone)> finger;  // of one's own, as in MiniGame.h
        int lost = -1;                                                 // this phone dies,
        Moment lostAt;                                                 // then,
        Moment returnsAt;                                              // and is let in again then, if ever
        float longest = 600.0f;
    };
    // Fails when somebody's game doesn't end, and says where each phone is. Who waits in vain for his moment
    // has no records.
    testing::AssertionResult PlayToEnd(const Script& script);
    testing::AssertionResult PlayToEnd() { return PlayToEnd(Script()); }

    // A line a player, in turn order. Out of time and over the limit read the same: who was slow knows it
    // better than the others.
    std::string Results(int phone);
    std::vector<game::UserGameData> Records(int phone);
    bool IsOver(int phone);
    bool IsWaiting(int phone);  // for a moment that hasn't come
    // What the game has left on this phone after its end: objects, sounds, another pace. Nothing, mostly.
    std::string Leftovers(int phone);
    std::vector<uint64_t> hashes;  // with a journal: what the first phone has shown, ten times a second
    bool HasCome(Moment moment);   // as the master sees it

    std::vector<std::string> errors;  // of any phone
    int missedTurns = 0;              // that a phone still showed when the others had left them

private:
    void Enter(int phone, bool returns);
    bool PlayOn(const Script& script, float tapEvery, const std::function<void(int, bool)>& begin);
    static StageHost* Host();  // the current phone's
    std::string Place(int phone);  // the turn that it shows, and how far that has come
    int Master();

    const game::MiniGame& m_game;
    int m_phones;
    Options m_options;
    std::vector<int32_t> m_userIds;
};
