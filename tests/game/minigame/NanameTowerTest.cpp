// The leaning tower with real pulls.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/NanameTower/NanameTower.h"
#include "tests/game/minigame/FingerRows.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using nanametower::NanameTowerController;
using nanametower::Target;
using Grade = ConstantsType::GameResusltType;

namespace {

// Everybody pulls the tower so far, in parts of his target.
auto Pull(std::vector<float> parts) {
    // The parts are copied into the lambda, which is still called after Hold's counterpart here
    // has returned; a reference to them would dangle.
    return [parts](int phone) { return NanameTowerController::Finger(parts[static_cast<size_t>(phone)]); };
}

}  // namespace

// A target falls at 90 degrees less its ground angle: 28 for the lowest and 50 for the highest.
// CRAZY begins 2.5 degrees before that and NICE 6 degrees before, hence 25.5 and 22 for the one,
// 47.5 and 44 for the other. An unknown target such as 99 gets the tilt of the lowest.
TEST(NanameTower, BordersLieAtWholeTenthsOfADegree) {
    const Target lowest(0), highest(18), none(99);
    EXPECT_EQ(lowest.GroundAngle(), 62);
    EXPECT_EQ(highest.GroundAngle(), 40);
    EXPECT_EQ(none.Tilt(), 28);
    struct Row {
        Target target;
        float tilt;
        bool isCool, isGood;
    } table[] = {
        {lowest, 25.5f, true, true},   {lowest, 25.45f, false, true},   {lowest, 22.0f, false, true},
        {lowest, 21.9f, false, false}, {highest, 47.5f, true, true},    {highest, 47.4f, false, true},
        {highest, 44.0f, false, true}, {highest, 43.95f, false, false},
    };
    for (const Row& row : table) {
        // The progress is rounded before it is compared. Without that, a tilt right on a border
        // could miss it by the error of a float.
        const float progress = CommonMinigTempleteY::ConvertToFixedDecimal(row.target.CalcProgress(row.tilt));
        EXPECT_EQ(progress >= row.target.GetThreshold(nanametower::DIFFERENCE_COOL), row.isCool) << row.tilt;
        EXPECT_EQ(progress >= row.target.GetThreshold(nanametower::DIFFERENCE_GOOD), row.isGood) << row.tilt;
    }
    // However far the finger goes, the tower's angle stops at its maximum.
    EXPECT_EQ(lowest.CalcTowerAngle(70000.0f), nanametower::TOWER_ANGLE_MAX);
}

TEST(NanameTower, WhoDaresMoreScoresMoreUntilItFalls) {
    ExpectFingersAreWorth("NanameTower", NanameTowerController::Finger,
                          {{0.3f, Grade::CHICKEN, 50, 110},
                           {0.7f, Grade::CHICKEN, 170, 249},
                           {0.89f, Grade::NICE, 500, 799},
                           {0.97f, Grade::CRAZY, 960, 1200},
                           {1.1f, Grade::OVER, 0, 0}});
}

TEST(NanameTower, WhoComesBackKnowsAllResults) {
    using Point = GameStage::Point;
    // Phone 1 is away from the first cut-in on and returns at different points of turn 2, so it
    // must learn the earlier results from the others.
    for (Point point : {Point::VIEW_CUTIN, Point::PLAY_PRODUCTION, Point::VIEW_RESULT}) {
        SCOPED_TRACE(std::string(EnumName(point)));
        GameStage stage(*FindMiniGame("NanameTower"), 3);
        ASSERT_TRUE(stage.PlayToEnd({.finger = Pull({0.6f, 0.89f, 1.1f}),
                                     .lost = 1,
                                     .lostAt = {0, Point::VIEW_CUTIN},
                                     .returnsAt = {2, point}}));
        EXPECT_EQ(stage.Records(0)[2].resusltType, Grade::OVER);
        EXPECT_EQ(stage.Results(2), stage.Results(0));
        // A phone that is still waiting has no full results yet, so it is compared only once it
        // has joined in again.
        if (!stage.IsWaiting(1)) EXPECT_EQ(stage.Results(1), stage.Results(0));
        EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
    }
}

// The first player touches the tower, is told again what to do, and pulls later. The second pulls half the
// way and holds on until the time is over.
TEST(NanameTower, ATouchIsNoPullAndTheTimeEndsAPullWhereItIs) {
    GameStage stage(*FindMiniGame("NanameTower"), 2);
    int touched = 0;
    bool isTold = false;
    std::optional<Vec2> first, last;
    // Phone 1 repeats its last place when the script would let go, so only the time can end its
    // pull. Phone 0 first rests on one spot for 19 calls, then is off the screen until call 40,
    // and only after that makes its real pull.
    const auto finger = [&](int phone) -> std::optional<Vec2> {
        const std::optional<Vec2> at = NanameTowerController::Finger(phone == 0 ? 0.89f : 0.5f);
        if (phone == 1) {
            if (at) last = at;
            return last;
        }
        if (!at || touched == 40) return at;
        if (touched++ == 0) first = at;
        // By now the finger has been away for a while, so the speech bubble should have unfolded
        // to nearly its full height.
        if (touched == 40) {
            GameObject& scene =
                BaseSceneController::GetSceneController<NanameTowerController>()->gameObject();
            isTold = scene.FindBelow("FukidashiTelop")->transform().LocalScale().y > 0.9f;
        }
        return touched < 20 ? first : std::nullopt;
    };
    ASSERT_TRUE(stage.PlayToEnd({.finger = finger}));
    EXPECT_TRUE(isTold);
    const std::vector<UserGameData> records = stage.Records(1);
    // The touch did not use up the first player's turn: his later pull is graded as usual.
    EXPECT_EQ(records[0].resusltType, Grade::NICE) << records[0].record;
    EXPECT_EQ(records[1].resusltType, Grade::CHICKEN) << records[1].record;
    // The second player's pull counts as far as it had come, instead of being worth nothing
    // because the time was up.
    EXPECT_GT(records[1].score, 100);
    EXPECT_EQ(stage.Results(0), stage.Results(1));
}
