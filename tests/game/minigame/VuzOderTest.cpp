// The spy drop with real taps.
#include <gtest/gtest.h>

#include "game/minigame/games/VuzOder/VuzOder.h"
#include "tests/game/minigame/FingerRows.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::vuzoder;

namespace {

// Everybody taps when his spy is so low; below 0 not at all.
auto TapAt(std::vector<float> heights) {
    // The lambda keeps its own copy of the heights, since it is called long after TapAt has
    // returned. There must be a height for each phone that plays.
    return [heights](int phone) { return VuzOderController::Finger(heights[static_cast<size_t>(phone)]); };
}

}  // namespace

TEST(VuzOder, CentimetresOverTheFloorArePoints) {
    struct Row {
        int32_t record;
        Result result;
        int32_t point, pointInLastGame, shown;
    } table[] = {
        {-1, Result::OVER, 0, 0, -3000},           {0, Result::PERFECT_COOL, 1200, 2400, 0},
        {21, Result::PERFECT_COOL, 1200, 2400, 0}, {22, Result::COOL, 1198, 2397, 46},
        {97, Result::COOL, 963, 1926, 203},        {98, Result::GOOD, 799, 799, 205},
        {150, Result::GOOD, 681, 681, 441},        {229, Result::GOOD, 501, 501, 798},
        {230, Result::ZUZUBELL, 249, 249, 801},    {643, Result::ZUZUBELL, 213, 213, 1618},
        {2099, Result::ZUZUBELL, 82, 82, 4498},
    };
    // Result and points are reckoned from the converted distance, not from the record. The rows
    // sit at the borders: 21 and 22, 97 and 98, 229 and 230. The last factor raises the two cool
    // results and leaves the others alone, and it comes before the fraction is dropped, which is
    // why 1198 becomes 2397 and not 2396.
    for (const Row& row : table) {
        SCOPED_TRACE(row.record);
        const float dist = ConvertResult3Dto2D(static_cast<float>(row.record));
        EXPECT_EQ(ResultOf(dist), row.result);
        EXPECT_EQ(ScoreCalc(row.result, dist, 1.0f), row.point);
        EXPECT_EQ(ScoreCalc(row.result, dist, 2.0f), row.pointInLastGame);
        // The shown distances are whole numbers, so half a unit is allowed for rounding.
        EXPECT_NEAR(dist, static_cast<float>(row.shown), 0.51f);
    }
}

TEST(VuzOder, EverybodySeesWhoStoppedWhere) {
    ExpectFingersAreWorth("VuzOder", VuzOderController::Finger,
                          {{Shaft::LAST_RING, GameResusltType::CRAZY},
                           {200.0f, GameResusltType::NICE},
                           {900.0f, GameResusltType::CHICKEN},
                           {-1.0f, GameResusltType::OVER}});
}

// Whoever is lost on the way down hits the floor; who was lost before it is played by the computer.
TEST(VuzOder, WhoIsLostOnTheWayDownHitsTheFloor) {
    GameStage stage(*FindMiniGame("VuzOder"), 4);
    // Phone 1 has no tap of its own, and is lost at the cut-in with no return set.
    ASSERT_TRUE(stage.PlayToEnd({.finger = TapAt({60.0f, -1.0f, 60.0f, 60.0f}),
                                 .lost = 1,
                                 .lostAt = {1, GameStage::Point::VIEW_CUTIN}}));
    EXPECT_EQ(stage.Records(0)[1].resusltType, GameResusltType::OVER);
    // Phone 1 is left out of the comparison because it doesn't come back.
    for (int phone : {2, 3}) EXPECT_EQ(stage.Results(phone), stage.Results(0));
}
