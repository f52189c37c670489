// The sky dive with real pulls at the cord.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/SkyDiving/SkyDiving.h"
#include "tests/game/minigame/FingerRows.h"

using namespace engine;
using namespace game;
using Grade = ConstantsType::GameResusltType;

// The first one taps all the time, but the cat isn't there before six seconds; the last one never does.
TEST(SkyDiving, WhoPullsLaterLandsBetter) {
    const std::vector<UserGameData> records =
        ExpectFingersAreWorth("SkyDiving", skydiving::SkyDivingController::Finger,
                              {{0.0f, Grade::CHICKEN},
                               {0.6f, Grade::CHICKEN},
                               {0.86f, Grade::NICE},
                               {0.95f, Grade::CRAZY},
                               {2.0f, Grade::OVER, 0, 0}});
    for (size_t i = 1; i < 4; ++i) EXPECT_GT(records.at(i).score, records.at(i - 1).score);
}
