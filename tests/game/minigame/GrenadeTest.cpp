// The grenade with real pulls.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/Grenade/Grenade.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::grenade;
using Grade = ConstantsType::GameResusltType;

TEST(Grenade, EveryPinComesOutAtItsOwnEnd) {
    for (int32_t index = 0; index < Pin::LENGTHS; ++index) {
        const Pin pin{index, {-307, 192}};
        EXPECT_NEAR(pin.StartPosProgress(), static_cast<float>(Pin::LENGTHS - 1 - index) * 0.0323f, 0.0001f);
        EXPECT_EQ(pin.CalcProgress(pin.EndX()), 1.0f);
        for (float progress : {0.3f, 0.9f, 1.0f})
            EXPECT_NEAR(pin.CalcProgress(pin.GetPinPosFromProg(progress).x), progress, 0.0001f);
        EXPECT_EQ(pin.GetPinPosFromProg(1.02f).x, pin.EndX());
        EXPECT_EQ(pin.GetPinPosFromProg(0.0f).x, pin.start.x);
    }
}

// The fifth never lets go.
TEST(Grenade, TheFurtherThePinTheMoreItIsWorth) {
    struct Row {
        float until;
        Grade grade;
        int32_t points;
    };
    constexpr Row TABLE[] = {{0.5f, Grade::CHICKEN, 143},
                             {0.9f, Grade::NICE, 583},
                             {0.98f, Grade::CRAZY, 1069},
                             {0.9985f, Grade::CRAZY, 1200},
                             {1.1f, Grade::OVER, 0}};
    GameStage stage(*FindMiniGame("Grenade"), 5, {.weather = {.jitter = 0.3}});
    GameStage::Script script;
    script.finger = [&](int phone) { return GrenadeController::Finger(TABLE[phone].until); };
    ASSERT_TRUE(stage.PlayToEnd(script));
    const std::vector<UserGameData> records = stage.Records(2);
    ASSERT_EQ(records.size(), std::size(TABLE));
    for (size_t i = 0; i < records.size(); ++i) {
        SCOPED_TRACE(TABLE[i].until);
        EXPECT_EQ(records[i].resusltType, TABLE[i].grade);
        EXPECT_NEAR(records[i].score, TABLE[i].points, 8);
    }
    for (int phone : {0, 1, 3, 4}) EXPECT_EQ(stage.Results(phone), stage.Results(2));
    EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
}
