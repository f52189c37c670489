// How well the claws of one half fit the other one.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/games/GattaiRobo/Rules.h"
#include "tests/harness/GameStage.h"

using namespace game;

// The record is the gap beyond 40 in tenths, rounded down: 44.9375 gives 49 and is still CRAZY, 45
// gives 50 and is NICE. Close to 40 it is forgiving, as 39.125 and 40.25 both count as 0. The gaps
// are sums of halves, quarters and so on, which a float holds exactly, so rounding can't blur the
// borders.
TEST(GattaiRobo, TheTighterTheClawsTheBraver) {
    struct Row {
        float gap;
        int32_t left;
        Eva grade;
        int32_t points;
    };
    const Row table[] = {
        {39.0f, -1, Eva::OVER, 0},      {39.125f, 0, Eva::CRAZY, 1200},  {40.25f, 0, Eva::CRAZY, 1200},
        {40.5f, 5, Eva::CRAZY, 1133},   {44.9375f, 49, Eva::CRAZY, 960}, {45.0f, 50, Eva::NICE, 799},
        {49.9375f, 99, Eva::NICE, 500}, {50.0f, 100, Eva::CHICKEN, 249}, {96.0f, 560, Eva::CHICKEN, 20}};
    for (const Row& row : table) {
        const Score score = gattairobo::ScoreOf(row.gap, gattairobo::THINNEST);
        EXPECT_EQ(score.inRecord, row.left) << row.gap;
        EXPECT_EQ(score.inEva, row.grade) << row.gap;
        EXPECT_EQ(score.inScore, row.points) << row.gap;
    }
    // A gap of 74 would be a poor fit on the thinnest post, but on the thickest it is a perfect
    // one.
    EXPECT_EQ(gattairobo::ScoreOf(74, gattairobo::THICKEST).inRecord, 0);  // it is the post that counts
}

// Two fingers come ten steps closer and hold on until the bomb has burnt down. One of them leaves meanwhile,
// or not, and comes back elsewhere.
TEST(GattaiRobo, WhatIsPinchedWhenTheTimeIsUpCountsAndALiftedFingerChangesNothing) {
    constexpr int START = 1500, CLOSER = 10;
    std::vector<std::string> results;
    for (const bool lifts : {false, true}) {
        GameStage stage(*FindMiniGame("GattaiRobo"), 1);
        PlayingFinger second{1};
        int step = 0;
        GameStage::Script script;
        script.finger = [&](int) -> std::optional<Vec2> {
            const int held = ++step - START;
            if (held < 0) return {};
            // The fingers start 800 apart and end 760 apart, since each comes closer by 2 for ten
            // calls.
            const float half = 400.0f - 2.0f * static_cast<float>(std::min(held, CLOSER));
            const bool isAway = lifts && held > 40 && held < 60;
            // The first finger moves while the second is away. When that one returns, they are 610
            // apart instead of 760, which would change the result if the game measured the new
            // distance instead of going on from the old one.
            const float moved = lifts && held > 50 ? 150.0f : 0.0f;
            // The script returns only one finger, so the second is moved by hand; an empty place
            // lifts it.
            second.Move(isAway ? std::nullopt : std::optional(Vec2{375, 667 - half}));
            return Vec2{375, 667 + half - moved};
        };
        ASSERT_TRUE(stage.PlayToEnd(script));
        const UserGameData record = stage.Records(0).at(0);
        EXPECT_NE(record.resusltType, ConstantsType::GameResusltType::TIME_OVER);
        EXPECT_GT(record.score, 0);
        results.push_back(stage.Results(0));
    }
    // Both rounds must end with the same text, whether the finger was lifted or not.
    EXPECT_EQ(results[0], results[1]);
}
