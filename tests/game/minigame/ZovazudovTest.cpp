// The bullet dodge with fingers that drag.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/Zovazudov/Fighter.h"
#include "game/minigame/games/Zovazudov/Zovazudov.h"
#include "tests/game/minigame/FingerRows.h"
#include "tests/game/scene/SceneWorld.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::zovazudov;
using Grade = ConstantsType::GameResusltType;

// Everybody leaves such a gap between the bullet and his crown, in parts of the way.
TEST(Zovazudov, TheNarrowerTheBetterUntilItHits) {
    ExpectFingersAreWorth("Zovazudov", Zovazudov::Finger,
                          {{0.09f, Grade::CHICKEN, 200, 249},
                           {0.05f, Grade::NICE, 500, 799},
                           {0.014f, Grade::CRAZY, 960, 1200},
                           {-0.04f, Grade::OVER, 0, 0}});
}

// Who lays his finger down before he may bend needn't lift it first, and no thumb that rests takes his place.
TEST(Zovazudov, AnEarlyFingerBendsHim) {
    GameStage stage(*FindMiniGame("Zovazudov"), 1);
    int steps = 0;
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int) -> std::optional<Vec2> {
        ++steps;
        if (steps == 21 * 60) stage.world.phone(0).Finger(5, TouchPhase::BEGAN, {20, 300});
        if (steps < 22 * 60) return {};  // the bullet is on its way
        return Zovazudov::Finger(0.014f).value_or(Vec2{375, 950});
    }}));
    EXPECT_EQ(stage.Records(0)[0].resusltType, Grade::CRAZY);
}

// However he stands and whatever he shoots with: who stands upright is hit, who bends double is not.
TEST(Zovazudov, EveryBulletCanBeDodged) {
    for (float crouch = 0.5f; crouch <= 1.0f; crouch += 0.05f)
        for (float scale : BULLET_SCALE_RATE) {
            const Stance stance{.arm = (crouch - 0.5f) * 1.8f - 0.05f, .crouch = crouch};
            const float ratio = (TargetHeight(stance, scale) - LOWEST) / TRAVEL;
            EXPECT_GT(ratio, 0.1f) << crouch << " " << scale;
            EXPECT_LT(ratio, 0.9f) << crouch << " " << scale;
        }
}

// Fear alone bends nobody, neither in his first turn nor after one in which he lay low.
TEST(Zovazudov, WhoHasNotBentStandsUpright) {
    SceneWorld world("Game");
    world.Do([&] {
        Pictures pictures{ATLAS};
        Fighter* fighter = Fighter::Create(*world.Current()->panel(), "Player", "player", pictures);
        for (int turn = 0; turn < 2; ++turn) {
            fighter->KeepBalance(0.5f);
            EXPECT_EQ(fighter->Joint(Fighter::Leg_LU).transform().LocalAngles().z, 0.0f) << turn;
            fighter->Dodge(LOWEST);
            fighter->JointReset();
        }
    });
}
