// The bear's whiskers with a finger that really drags.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/VezuHige/VezuHige.h"
#include "tests/game/minigame/FingerRows.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::vezuhige;
using Grade = ConstantsType::GameResusltType;

namespace {

constexpr Vec2 BARREL{187.0f, 399.5f}, SWORD{94.5f, 525.0f};

auto Drag(std::vector<float> parts) {
    return [parts](int phone) { return VezuHigeController::Finger(parts[static_cast<size_t>(phone)]); };
}

}  // namespace

// Whatever is drawn for a player, the point at the bear is 1, and there is something to dare.
TEST(VezuHige, EverySwordCanReachTheBear) {
    for (float sword : {1.0f, 1.07f, 1.13f})
        for (float barrel : {1.0f, 1.07f, 1.145f})
            for (float raise : {0.0f, 0.5f, 1.0f}) {
                const Thrust thrust(BARREL, SWORD, {sword, barrel, raise});
                const float point = thrust.HeightOf(1.0f) + thrust.sword.y * 0.5f;
                EXPECT_NEAR(point, thrust.hanging + thrust.BearY() - Thrust::ZADED_HALF_H, 0.01f);
                EXPECT_NEAR(thrust.length, 490.0f, 1.0f);
                EXPECT_GE(thrust.MinPosProgress(), 0.0f);
                EXPECT_LT(thrust.MinPosProgress(), 0.35f);
                EXPECT_NEAR(thrust.HeightOf(thrust.CalcProgress(-100.0f)), -100.0f, 0.01f);
            }
}

TEST(VezuHige, TheNearerTheBetterUntilHeFlies) {
    ExpectFingersAreWorth("VezuHige", VezuHigeController::Finger,
                          {{0.6f, Grade::CHICKEN, 100, 249},
                           {0.94f, Grade::NICE, 500, 799},
                           {0.98f, Grade::CRAZY, 960, 1199},
                           {0.9995f, Grade::CRAZY, 1200, 1200},
                           {1.05f, Grade::OVER, 0, 0}});
}

// He takes the sword and doesn't dare: when the time is over that counts, and is worth a single point, also
// once the results of all are reckoned again with another barrel on the stage.
TEST(VezuHige, WhoOnlyHoldsTheSwordGetsAPoint) {
    GameStage stage(*FindMiniGame("VezuHige"), 2);
    ASSERT_TRUE(stage.PlayToEnd({.finger = [](int phone) -> std::optional<Vec2> {
        std::optional<Vec2> finger = VezuHigeController::Finger(phone == 0 ? 2.0f : 0.94f);
        if (phone == 0 && finger) return Vec2{375.0f, 237.0f};
        return finger;
    }}));
    for (int phone : {0, 1}) {
        EXPECT_EQ(stage.Records(phone)[0].resusltType, Grade::CHICKEN);
        EXPECT_EQ(stage.Records(phone)[0].score, 1);
        EXPECT_EQ(stage.Records(phone)[1].resusltType, Grade::NICE);
    }
}

// A phone that is away during somebody's play, and back at any later moment, knows what all have got.
TEST(VezuHige, WhoComesBackKnowsAllResults) {
    using Point = GameStage::Point;
    for (Point point : {Point::VIEW_CUTIN, Point::PLAY_PRODUCTION, Point::VIEW_RESULT}) {
        SCOPED_TRACE(std::string(EnumName(point)));
        GameStage stage(*FindMiniGame("VezuHige"), 3);
        ASSERT_TRUE(stage.PlayToEnd({.finger = Drag({0.6f, 0.94f, 0.98f}),
                                     .lost = 1,
                                     .lostAt = {0, Point::VIEW_CUTIN},
                                     .returnsAt = {1, point}}));
        EXPECT_EQ(stage.Records(0)[2].resusltType, Grade::CRAZY);
        EXPECT_EQ(stage.Results(2), stage.Results(0));
        if (!stage.IsWaiting(1)) EXPECT_EQ(stage.Results(1), stage.Results(0));
        EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
    }
}
