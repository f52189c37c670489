// The guillotine with real taps.
#include <gtest/gtest.h>

#include "game/minigame/games/Giri2Chop/Giri2Chop.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::giri2chop;

// The record is what is left above the neck, and below 0 it is OVER. Within a grade the points
// fall evenly and are cut to whole ones: 200 lies 100/199 of the way from 100 to 299, so it is
// worth 799 - 299 * 100 / 199 = 648.
TEST(Giri2Chop, WhatIsLeftOverTheNeckIsPoints) {
    struct Row {
        int32_t record;
        GameResusltType type;
        int32_t point;
    } table[] = {
        {-64, GameResusltType::OVER, 0},      {-1, GameResusltType::OVER, 0},
        {0, GameResusltType::CRAZY, 1200},    {10, GameResusltType::CRAZY, 1136},
        {19, GameResusltType::CRAZY, 1080},   {20, GameResusltType::CRAZY, 1080},
        {99, GameResusltType::CRAZY, 960},    {100, GameResusltType::NICE, 799},
        {200, GameResusltType::NICE, 648},    {299, GameResusltType::NICE, 500},
        {300, GameResusltType::CHICKEN, 249}, {600, GameResusltType::CHICKEN, 125},
        {1700, GameResusltType::CHICKEN, 1},
    };
    for (const Row& row : table) {
        SCOPED_TRACE(row.record);
        EXPECT_EQ(CalcResultType(row.record), row.type);
        EXPECT_EQ(CalcPoint(row.record), row.point);
    }
    // The blade gets faster: the first 0.6 of the time takes only 315 units, the last 0.02 takes
    // 158. It ends at -64, so whoever never taps is over.
    const std::pair<float, int32_t> fall[] = {{0.0f, 1984}, {0.6f, 1669}, {0.8f, 855}, {0.9f, 548},
                                              {0.95f, 295}, {0.98f, 94},  {1.0f, -64}};
    for (auto [part, record] : fall) EXPECT_EQ(GetRecord(CalcDropBladePosY(part)), record) << part;
}

// Two or three seconds: the fifth beat after four lamps is the best grade, even for a hand that is 10 ms off.
TEST(Giri2Chop, WhoeverClapsAlongWithTheLampsStopsItAboveTheNeck) {
    // The drop times are kept in tenths of a second.
    for (float duration : {DROP_TIME_MIN / 10.0f, DROP_TIME_MAX / 10.0f}) {
        const float beat = LampPart(1) - LampPart(0);
        for (float late : {-0.01f, 0.0f, 0.01f}) {
            // The clap is carried on from the lamps by one more beat. Lamps are given in parts of
            // the fall, so the 10 ms must be divided by its length: in two seconds they are 0.005
            // of it.
            const float part = LampPart(LAMPS - 2) + beat + late / duration;
            EXPECT_EQ(CalcResultType(GetRecord(CalcDropBladePosY(part))), GameResusltType::CRAZY)
                << duration << " s, " << late;
        }
    }
}

// A hundred units are gone in four steps, so each taps a little early.
TEST(Giri2Chop, EverybodySeesWhereTheBladeStopped) {
    // These are the records at which the fingers aim, not those they get: 110 would be NICE, but
    // the blade stops lower and it becomes CRAZY. The blade never gets down to -1000, so the last
    // player doesn't tap in time.
    const int32_t taps[] = {110, 330, 900, -1000};
    GameStage stage(*FindMiniGame("Giri2Chop"), 4, {.weather = {.jitter = 0.5}});
    ASSERT_TRUE(stage.PlayToEnd(
        {.finger = [&](int phone) { return Giri2ChopController::Finger(taps[static_cast<size_t>(phone)]); },
         .lost = 0,
         .lostAt = {3, GameStage::Point::VIEW_CUTIN}}));
    const std::vector<UserGameData> records = stage.Records(3);
    const GameResusltType grades[] = {GameResusltType::CRAZY, GameResusltType::NICE, GameResusltType::CHICKEN,
                                      GameResusltType::OVER};
    ASSERT_EQ(records.size(), std::size(grades));
    for (size_t i = 0; i < records.size(); ++i)
        EXPECT_EQ(records[i].resusltType, grades[i]) << records[i].record;
    // Phone 0 was lost on the way and is not compared, yet its player's grade must still be among
    // the records above.
    for (int phone : {1, 2}) EXPECT_EQ(stage.Results(phone), stage.Results(3));
    EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
}
