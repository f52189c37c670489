// The lobby's life counter: lives come back before the player's eyes, and a match takes one at once.
#include <gtest/gtest.h>

#include "game/record/UserLifeData.h"
#include "game/match/lobby/MatchingLobbyLifeViewer.h"
#include "game/master/ServerData.h"
#include "game/ui/CommonNumberLabel.h"
#include "tests/game/scene/SceneWorld.h"

using namespace engine;
using namespace game;

TEST(MatchingLobbyLife, FollowsTheLivesUntilAMatchBegins) {
    SceneWorld world("Game");
    // Sets the lives directly, with a full count of five and the waiting time begun so many
    // seconds ago.
    auto setLives = [&](int32_t current, int32_t secondsAgo) {
        UserLifeData& lives = UserLifeData::instance();
        lives.m_current = current;
        lives.m_max = 5;
        lives.m_lifeTime = ServerData::Now();
        lives.m_lifeTime.ticks -= secondsAgo * DateTime::SECOND;
    };
    MatchingLobbyLifeViewer* counter = nullptr;
    world.Do([&] {
        // Just short of the next life: after 899 seconds three are shown, and a second and a half
        // later the fourth has come.
        setLives(3, 899);
        counter = Util::CreateObject<MatchingLobbyLifeViewer>(SceneWorld::Current()->panel(), "Life");
        counter->Init();
    });
    auto shown = [&] {
        return counter->gameObject().GetComponentsBelow<CommonNumberLabel>().front()->GetValue();
    };
    world.Step();
    EXPECT_EQ(shown(), 3);
    world.Pass(1.5f);
    EXPECT_EQ(shown(), 4);

    world.Do([&] {
        // With updating off, the counter must keep showing 4 although the record already says 3.
        // UseLife then takes the life away visibly.
        counter->UpdateViewOff();
        setLives(3, 0);  // the server was quicker
    });
    world.Pass(0.5f);
    EXPECT_EQ(shown(), 4);
    RoutineHandle use;
    world.Do([&] { use = counter->StartRoutine(counter->UseLife()); });
    // The number falls at the start of the animation, not at its end.
    world.Step(2);
    EXPECT_EQ(shown(), 3);
    world.Pass(MatchingLobbyLifeViewer::USE_ANIME_TIME);
    EXPECT_FALSE(use.IsRunning());

    world.Do([&] {
        // More than the full count of five, and shown uncut once updating is on again.
        setLives(7, 0);  // a gift
        counter->UpdateViewTime();
    });
    world.Step();
    EXPECT_EQ(shown(), 7);
}
