// The toy car: what a pull is worth, and real ones.
#include <gtest/gtest.h>

#include "game/minigame/games/Tyorocar/Tyorocar.h"
#include "tests/game/minigame/FingerRows.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::tyorocar;
using Grade = ConstantsType::GameResusltType;

TEST(Tyorocar, PullsAreWorthWhatTheCourseMakesOfThem) {
    struct {
        int32_t desks, padList, pads;
        float nice, crazy, over;  // pulls from which on it is so
    } table[] = {{5, 0, 1, 237.3f, 286.2f, 309.1f},
                 {6, 0, 2, 306.1f, 354.1f, 376.7f},
                 {8, 2, 1, 401.3f, 449.2f, 471.7f},
                 {8, 1, 2, 409.4f, 456.3f, 478.4f}};
    for (const auto& row : table) {
        const Course course(row.desks, row.padList);
        SCOPED_TRACE(std::to_string(row.desks) + " desks, " + std::to_string(row.pads) + " pads");
        EXPECT_EQ(course.pads, row.pads);
        const auto pull = [&course](float progress) {
            return course.ChargeOf(progress) * Course::CHARGE_RATE_MAX;
        };
        // Threshold gives a progress, not a pull, so it goes through ChargeOf and CHARGE_RATE_MAX
        // before it is held against the table. With 5 desks a pull is nice from 237.3, crazy from
        // 286.2 and over from 309.1, where progress is 1.
        EXPECT_NEAR(pull(course.Threshold(Course::DIFFERENCE_GOOD)), row.nice, 0.5f);
        EXPECT_NEAR(pull(course.Threshold(Course::DIFFERENCE_COOL)), row.crazy, 0.5f);
        EXPECT_NEAR(pull(1.0f), row.over, 0.5f);
        // ProgressOf has to undo ChargeOf, also away from the thresholds.
        for (float charge : {0.1f, 0.3f, 0.5f, 0.9f})
            EXPECT_NEAR(course.ChargeOf(course.ProgressOf(charge)), charge, 1e-4f);
    }
}

TEST(Tyorocar, WhoPullsFartherDaresMore) {
    ExpectFingersAreWorth(
        "Tyorocar", TTyorocarController::Finger,
        {{0.7f, Grade::CHICKEN, 1, 249}, {0.95f, Grade::NICE, 500, 799}, {1.3f, Grade::OVER, 0, 0}});
}

// Who touches the car here and there hasn't pulled it: it stays where it is until the time is over, and then
// comes as far as the weakest pull.
TEST(Tyorocar, ASecondTouchElsewhereDoesNotPull) {
    GameStage stage(*FindMiniGame("Tyorocar"), 2);
    std::optional<Vec2> car;
    int touched = 0;
    const auto finger = [&](int phone) -> std::optional<Vec2> {
        const std::optional<Vec2> at = TTyorocarController::Finger(0.95f);
        const auto* game = BaseSceneController::GetSceneController<MiniGameTurns>();
        // Phone 1 and the practice play the plain 0.95 pull. For phone 0 the script waits for the
        // first point that Finger offers and then runs by its own count.
        if (phone == 1 || !game || game->IsPractice() || (!at && touched == 0)) return at;
        if (touched++ == 0) car = at;
        // Calls 1 to 9 touch 109 down to 101 right of the car, 10 to 20 lift the finger, 21 to 29
        // touch 110 left of it, and later ones lift it again.
        if (touched < 10) return *car + Vec2(110.0f - static_cast<float>(touched), 0.0f);
        if (touched > 20 && touched < 30) return *car - Vec2(110.0f, 0.0f);
        return {};
    };
    ASSERT_TRUE(stage.PlayToEnd({.finger = finger}));
    const std::vector<UserGameData> records = stage.Records(1);
    // Without this the low grade could come from a script that never got to its second touch.
    EXPECT_GT(touched, 30);
    EXPECT_EQ(records[0].resusltType, Grade::CHICKEN) << records[0].record;
    EXPECT_LT(records[0].score, 150);
    EXPECT_EQ(records[1].resusltType, Grade::NICE) << records[1].record;
    EXPECT_EQ(stage.Results(0), stage.Results(1));
}
