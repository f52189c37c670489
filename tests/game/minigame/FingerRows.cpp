/*
 * Plays one whole game with a phone for each row and compares the records with the rows, first as
 * one phone sees them and then across all phones.
 */
#include "tests/game/minigame/FingerRows.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "game/minigame/framework/MiniGame.h"
#include "tests/harness/GameStage.h"

std::vector<game::UserGameData> ExpectFingersAreWorth(
    std::string_view game, const std::function<std::optional<engine::Vec2>(float until)>& finger,
    const std::vector<FingerRow>& rows) {
    const int phones = static_cast<int>(rows.size());
    GameStage stage(*game::FindMiniGame(game), phones, {.weather = {.jitter = 0.5}});
    // The phone's number picks its row, so rows and records must keep the same order.
    const auto play = [&](int phone) { return finger(rows[static_cast<size_t>(phone)].until); };
    EXPECT_TRUE(stage.PlayToEnd({.finger = play}));
    // A middle phone serves as the reference: of four, number 2.
    const int onlooker = phones / 2;
    std::vector<game::UserGameData> records = stage.Records(onlooker);
    EXPECT_EQ(records.size(), rows.size());
    // The smaller size keeps a missing record from being read out of range after the count has
    // failed.
    for (size_t i = 0; i < std::min(records.size(), rows.size()); ++i) {
        SCOPED_TRACE(records[i].record);
        EXPECT_EQ(records[i].resusltType, rows[i].grade);
        EXPECT_GE(records[i].score, rows[i].lowest);
        EXPECT_LE(records[i].score, rows[i].highest);
        EXPECT_FALSE(records[i].npcFlg);
    }
    for (int phone = 0; phone < phones; ++phone) EXPECT_EQ(stage.Results(phone), stage.Results(onlooker));
    EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
    return records;
}
