// The samurai carpenter with real cuts.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/ZazavuzOredu/ZazavuzOredu.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using zazavuzoredu::ZazavuzOredu;
using Grade = ConstantsType::GameResusltType;

namespace {

// Everybody cuts so much before his ordered length, in parts of the pillar.
auto Cut(std::vector<float> before) {
    return [before](int phone) { return ZazavuzOredu::Finger(before[static_cast<size_t>(phone)]); };
}

}  // namespace

TEST(ZazavuzOredu, TheNearerTheBetterUntilItIsTooLong) {
    GameStage stage(*FindMiniGame("ZazavuzOredu"), 4, {.weather = {.jitter = 0.5}});
    ASSERT_TRUE(stage.PlayToEnd({.finger = Cut({0.13f, 0.06f, 0.012f, -0.05f})}));
    struct Row {
        Grade grade;
        int32_t lowest, highest;  // points
    } table[] = {
        {Grade::CHICKEN, 220, 249}, {Grade::NICE, 500, 799}, {Grade::CRAZY, 960, 1200}, {Grade::OVER, 0, 0}};
    const std::vector<UserGameData> records = stage.Records(1);
    ASSERT_EQ(records.size(), std::size(table));
    for (size_t i = 0; i < records.size(); ++i) {
        SCOPED_TRACE(records[i].record);
        EXPECT_EQ(records[i].resusltType, table[i].grade);
        EXPECT_GE(records[i].score, table[i].lowest);
        EXPECT_LE(records[i].score, table[i].highest);
    }
    for (int phone : {0, 2, 3}) EXPECT_EQ(stage.Results(phone), stage.Results(1));
    EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
}
