// The sky dive with real pulls at the cord.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/SkyDiving/SkyDiving.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using Grade = ConstantsType::GameResusltType;

// The first one taps all the time, but the cat isn't there before six seconds; the last one never does.
TEST(SkyDiving, WhoPullsLaterLandsBetter) {
    GameStage stage(*FindMiniGame("SkyDiving"), 5, {.weather = {.jitter = 0.3}});
    const float parts[] = {0.0f, 0.6f, 0.86f, 0.95f, 2.0f};
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int phone) {
        return skydiving::SkyDivingController::Finger(parts[static_cast<size_t>(phone)]);
    }}));
    const Grade grades[] = {Grade::CHICKEN, Grade::CHICKEN, Grade::NICE, Grade::CRAZY, Grade::OVER};
    const std::vector<UserGameData> records = stage.Records(2);
    ASSERT_EQ(records.size(), std::size(grades));
    for (size_t i = 0; i < records.size(); ++i) {
        SCOPED_TRACE(records[i].record);
        EXPECT_EQ(records[i].resusltType, grades[i]);
        if (i > 0 && i < 4) EXPECT_GT(records[i].score, records[i - 1].score);
    }
    for (int phone : {0, 1, 3, 4}) EXPECT_EQ(stage.Results(phone), stage.Results(2));
    EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
}
