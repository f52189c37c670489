// The voltage charge with fingers that really rub.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/BiriBiriCharge/Rules.h"
#include "game/minigame/games/BiriBiriCharge/BiriBiriCharge.h"
#include "tests/harness/GameStage.h"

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
        EXPECT_NEAR(FinalProgress(row.volt, row.target), row.progress, 0.000011f);
    }
    EXPECT_EQ(TargetVolt(114998), 110000);
    EXPECT_EQ(TargetVolt(89999), 85000);
    EXPECT_EQ(VoltText(95000), "95,000V");
}

// Everybody rubs up to a part of his target; one lays a finger on the sheet and doesn't move.
TEST(BiriBiriCharge, WhoRubsTooMuchGetsNothing) {
    GameStage stage(*FindMiniGame("BiriBiriCharge"), 5, {.weather = {.jitter = 0.3}});
    const float parts[] = {0.0f, 0.6f, 0.92f, 0.99f, 1.03f};
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int phone) {
        return ZuzuCureController::Finger(parts[static_cast<size_t>(phone)]);
    }}));
    const struct {
        Grade grade;
        int32_t lowest, highest;  // points
    } table[] = {
        {Grade::CHICKEN, 0, 1},    {Grade::CHICKEN, 100, 250}, {Grade::NICE, 300, 799},
        {Grade::CRAZY, 800, 1199}, {Grade::OVER, 0, 0},
    };
    const std::vector<UserGameData> records = stage.Records(2);
    ASSERT_EQ(records.size(), std::size(table));
    for (size_t i = 0; i < records.size(); ++i) {
        SCOPED_TRACE(records[i].record);
        EXPECT_EQ(records[i].resusltType, table[i].grade);
        EXPECT_GE(records[i].score, table[i].lowest);
        EXPECT_LE(records[i].score, table[i].highest);
    }
    EXPECT_EQ(records[0].record, "0.0%");
    for (int phone : {0, 1, 3, 4}) EXPECT_EQ(stage.Results(phone), stage.Results(2));
    EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
}
