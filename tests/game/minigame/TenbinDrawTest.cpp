// The balance drawing: what stones weigh and are worth, and real ones.
#include <gtest/gtest.h>

#include "game/minigame/games/TenbinDraw/TenbinDraw.h"
#include "game/net/RPCManager.h"
#include "tests/game/minigame/FingerRows.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::tenbindraw;
using Grade = ConstantsType::GameResusltType;

// The record counts missing thousandths of the target: 480 of 500 lacks 20, which is 40. 999 of
// 1000 still counts as nothing missing, while 1500 of 1499, less than a thousandth too much, is
// already -1 and OVER. The factor 2 of the last game doubles the CRAZY rows, 1010 to 2020, and
// leaves the others as they are.
TEST(TenbinDraw, MissingWeightIsPoints) {
    struct {
        int32_t drawn, target, record;
        Grade grade;
        int32_t points, pointsInLastGame;
    } table[] = {
        {500, 500, 0, Grade::CRAZY, 1200, 2400}, {999, 1000, 0, Grade::CRAZY, 1200, 2400},
        {499, 500, 2, Grade::CRAZY, 1200, 2400}, {480, 500, 40, Grade::CRAZY, 1010, 2020},
        {475, 500, 50, Grade::NICE, 799, 799},   {400, 500, 200, Grade::CHICKEN, 250, 250},
        {1, 500, 998, Grade::CHICKEN, 2, 2},     {0, 500, 1000, Grade::TIME_OVER, 0, 0},
        {501, 500, -2, Grade::OVER, 0, 0},       {1500, 1499, -1, Grade::OVER, 0, 0},
    };
    for (const auto& row : table) {
        SCOPED_TRACE(testing::Message() << row.drawn << " of " << row.target);
        EXPECT_EQ(CalcRecord(row.drawn, row.target), row.record);
        // Grade and points start from the row's record, not from CalcRecord's answer, so a mistake
        // there doesn't spread to these checks.
        EXPECT_EQ(CalcResultType(row.record), row.grade);
        EXPECT_EQ(CalcPoint(row.record, 1.0f), row.points);
        EXPECT_EQ(CalcPoint(row.record, 2.0f), row.pointsInLastGame);
    }
}

TEST(TenbinDraw, TheBrushPaintsADiskAndABandThatTheSheetCutsOff) {
    using Point = Canvas::Point;
    // A whole disk has 889 pixels, 33 of them in its middle row. On an edge half of it stays with
    // that row, (889 + 33) / 2 = 461; in a corner a quarter with middle row and column, (889 + 33
    // + 33 + 1) / 4 = 239. Painting a spot twice adds nothing. The weights are hundredths of the
    // pixels, rounded: 461 gives 5.
    struct {
        const char* what;
        std::vector<Point> strokes;
        int32_t pixels, weight;
    } table[] = {
        {"a tap", {{15000, 25000}, Canvas::RELEASE}, 889, 9},
        {"twice the same", {{15000, 25000}, Canvas::RELEASE, {15000, 25000}}, 889, 9},
        {"a corner", {{0, 0}}, 239, 2},
        {"an edge", {{15000, 0}}, 461, 5},
        {"beside it", {{-5000, 25000}, {-90000, 30000}}, 0, 0},
    };
    for (const auto& row : table) {
        SCOPED_TRACE(row.what);
        Canvas canvas;
        canvas.Paint(row.strokes);
        EXPECT_EQ(canvas.CountPixel(), row.pixels);
        EXPECT_EQ(CalcWeight(canvas.CountPixel()), row.weight);
    }
    Canvas canvas;
    // A pixel is 100 units, so the stroke is 200 pixels long: a band about 34 high plus half a
    // disk at either end. Its middle is at height 120, which puts the bottom at 103 and the top
    // near 136.
    canvas.Paint({{5000, 12000}, {25000, 12000}});
    EXPECT_NEAR(canvas.CountPixel(), 200 * 34 + 889, 250);
    EXPECT_EQ(canvas.CalcDrawStoneBottomPos(), 103);
    EXPECT_NEAR(canvas.CalcDrawStoneTopPos(), 136, 1);
}

// A stroke from there would never end.
TEST(TenbinDraw, NoPointIsFartherAwayThanAFingerCanBe) {
    // One step past the limit on both sides, and the two extremes: INT32_MIN has no positive
    // counterpart, so a check by absolute value would overflow there.
    for (const int32_t way : {INT32_MIN, -500001, 500001, INT32_MAX}) {
        EXPECT_FALSE(Canvas::CanBe({way, 0})) << way;
        EXPECT_FALSE(Canvas::CanBe({0, way})) << way;
    }
    EXPECT_TRUE(Canvas::CanBe({-500000, 500000}));
    // RELEASE stands between points in the same list, so it has to pass the same check.
    EXPECT_TRUE(Canvas::CanBe(Canvas::RELEASE));
}

TEST(TenbinDraw, DoodlesWeighWhatTheyShouldAndAreDoneInTime) {
    for (int32_t number = 0; number < Doodle::COUNT; ++number)
        for (int32_t weight : {170, 350, 550, 850}) {
            SCOPED_TRACE(testing::Message() << "doodle " << number << " of " << weight);
            const Doodle doodle(number, weight);
            EXPECT_LT(doodle.Steps().size(), 75u * 6u);  // of 8 seconds
            Canvas canvas;
            canvas.Paint(doodle.Steps());
            // The leeway grows with the weight, in whole numbers: 5 + 6 = 11 for 170, 5 + 34 = 39
            // for 850.
            EXPECT_NEAR(CalcWeight(canvas.CountPixel()), weight, 5 + weight / 25);
        }
}

TEST(TenbinDraw, EverybodySeesHowHeavyAStoneIs) {
    // Read as shares of the target, 0.975 lacks 25 thousandths and 0.88 lacks 120, while 1.1 is
    // too heavy and worth nothing.
    ExpectFingersAreWorth("TenbinDraw", TenbinDrawController::Finger,
                          {{0.975f, Grade::CRAZY, 960, 1200},
                           {0.88f, Grade::NICE, 500, 799},
                           {0.6f, Grade::CHICKEN, 1, 249},
                           {1.1f, Grade::OVER, 0, 0}});
}

// Who is lost before he draws has run away; who is lost while he draws leaves a stone, and everybody weighs
// the same. The computer draws a light one.
TEST(TenbinDraw, WhatSomebodyLeavesBehindIsWeighed) {
    struct {
        int strokes;
        bool isHeardAtOnce;  // before the others' sheets hang
        Grade grade;
    } table[] = {{0, false, Grade::TIME_OVER}, {150, false, Grade::CHICKEN}, {10, true, Grade::CHICKEN}};
    for (const auto& row : table) {
        SCOPED_TRACE(row.strokes);
        GameStage stage(*FindMiniGame("TenbinDraw"), 3, {.computers = 1, .weather = {.jitter = 0.3}});
        stage.world.phone(0).Finger(5, TouchPhase::BEGAN, {10, 300});  // the thumb that holds it
        int drawn = 0;
        const auto finger = [&](int phone) {
            const std::optional<Vec2> at = TenbinDrawController::Finger(0.95f);
            const auto* game = BaseSceneController::GetSceneController<MiniGameTurns>();
            // The count stands last in the condition, so it goes up just for phone 1, with a
            // finger due, in the run that counts. It equals row.strokes a single time, so the
            // connection is cut once: with 0 strokes before the first point is drawn.
            if (phone != 1 || !at || game->IsPractice() || drawn++ != row.strokes) return at;
            if (row.isHeardAtOnce) {
                RPCManager::instance().pcm->Disconnect();
            } else {
                stage.CutRooms(1, true);
            }
            return at;
        };
        ASSERT_TRUE(stage.PlayToEnd({.finger = finger}));
        // Phone 1 was cut off, so the two that stayed are compared.
        EXPECT_EQ(stage.Results(2), stage.Results(0));
        const std::vector<UserGameData> records = stage.Records(0);
        EXPECT_GT(records[0].score, 500) << records[0].record;
        EXPECT_EQ(records[1].resusltType, row.grade) << records[1].record;
        // The three phones have records 0 to 2, and the computer comes after them.
        EXPECT_TRUE(records[3].resusltType == Grade::NICE || records[3].resusltType == Grade::CHICKEN);
        EXPECT_TRUE(records[3].npcFlg);
    }
}
