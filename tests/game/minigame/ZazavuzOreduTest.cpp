// The samurai carpenter with real cuts.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/ZazavuzOredu/Lift.h"
#include "game/minigame/games/ZazavuzOredu/ZazavuzOredu.h"
#include "tests/game/minigame/FingerRows.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using zazavuzoredu::ZazavuzOredu;
using Grade = ConstantsType::GameResusltType;

// Everybody cuts so much before his ordered length, in parts of the pillar.
TEST(ZazavuzOredu, TheNearerTheBetterUntilItIsTooLong) {
    ExpectFingersAreWorth("ZazavuzOredu", ZazavuzOredu::Finger,
                          {{0.13f, Grade::CHICKEN, 220, 249},
                           {0.06f, Grade::NICE, 500, 799},
                           {0.012f, Grade::CRAZY, 960, 1200},
                           {-0.05f, Grade::OVER, 0, 0}});
}

// Past the order it is funniest: nothing may lie over the lift while it still rises.
TEST(ZazavuzOredu, OnlookersSeeTheLiftRiseToItsEnd) {
    constexpr float END = zazavuzoredu::Lift::PILLAR_HEIGHT * 0.5f;
    GameStage stage(*FindMiniGame("ZazavuzOredu"), 2);
    int rising = 0, hidden = 0;
    stage.world.onStep = [&, others = stage.world.onStep] {
        others();
        stage.world.Do(
            [&] {
                auto* game = BaseSceneController::GetSceneController<ZazavuzOredu>();
                if (!game || game->m_state() != ZazavuzOredu::State::PLAY) return;
                const GameObject* lift = game->gameObject().FindBelow("Lift");
                if (!lift || lift->transform().LocalPosition().y > END - 1.0f) return;
                ++rising;
                hidden += game->resultWaitInSync();
            },
            1);
    };
    ASSERT_TRUE(stage.PlayToEnd({.finger = [](int) { return std::optional<Vec2>(); }}));
    EXPECT_GT(rising, 100);
    EXPECT_EQ(hidden, 0);
}
