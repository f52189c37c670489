// The voltage charge with fingers that really rub.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/BiriBiriCharge/BiriBiriCharge.h"
#include "game/minigame/games/BiriBiriCharge/Rules.h"
#include "tests/game/minigame/FingerRows.h"

using namespace engine;
using namespace game;
using namespace game::biribiricharge;
using Grade = ConstantsType::GameResusltType;

TEST(BiriBiriCharge, WholeVoltsCount) {
    const struct {
        int32_t volt, target;
        float progress;
    } table[] = {
        {0, 100000, 0.0f},       {40, 100000, 0.0004f},  {87999, 100000, 0.87999f},
        {96500, 100000, 0.965f}, {100000, 100000, 1.0f}, {100001, 100000, 1.00001f},
        {85000, 85000, 1.0f},    {110000, 110000, 1.0f},
    };
    for (const auto& row : table) {
        SCOPED_TRACE(row.volt);
        // At a target of 100000 one volt is 0.00001, so a result may be one volt off but not two.
        EXPECT_NEAR(FinalProgress(row.volt, row.target), row.progress, 0.000011f);
    }
    // Both values come down to the multiple of 5000 below them, even when the next one is just a
    // volt or two away.
    EXPECT_EQ(TargetVolt(114998), 110000);
    EXPECT_EQ(TargetVolt(89999), 85000);
    EXPECT_EQ(VoltText(95000), "95,000V");
}

// Everybody rubs up to a part of his target; one lays a finger on the sheet and doesn't move.
TEST(BiriBiriCharge, WhoRubsTooMuchGetsNothing) {
    // A row holds the part of the target at which the finger stops, the grade, and the least and
    // most points. A range is needed because real rubbing doesn't end on an exact volt.
    const std::vector<UserGameData> records =
        ExpectFingersAreWorth("BiriBiriCharge", ZuzuCureController::Finger,
                              {{0.0f, Grade::CHICKEN, 0, 1},
                               {0.6f, Grade::CHICKEN, 100, 250},
                               {0.92f, Grade::NICE, 300, 799},
                               {0.99f, Grade::CRAZY, 800, 1199},
                               {1.03f, Grade::OVER, 0, 0}});
    // The first record belongs to the finger that rests at 0.0.
    EXPECT_EQ(records.at(0).record, "0.0%");
}
