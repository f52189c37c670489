// The list of recent opponents.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/record/BattlePlayerSaveData.h"
#include "tests/harness/World.h"

using namespace game;

namespace {

// Reads the list front to back, so one comparison covers order, length and duplicates at once. The
// oldest opponent comes first and the latest last.
std::vector<int32_t> Ids() {
    std::vector<int32_t> ids;
    for (const auto& player : BattlePlayerSaveData::instance().GetMostBattlePlayerIdDataList())
        ids.push_back(player.m_id);
    return ids;
}

}  // namespace

TEST(BattlePlayer, TheNewestOpponentsStayAndNobodyTwice) {
    World world;
    world.Do([] {
        BattlePlayerSaveData& record = BattlePlayerSaveData::instance();
        // Zero and negative ids are skipped, so -3 and 0 leave no entry.
        record.AddMostBattlePlayer(ConstantsType::GameMode::ONLINE, {5, -3, 0, 6, 7}, false);
        EXPECT_EQ(Ids(), (std::vector<int32_t>{5, 6, 7}));
        // Somebody already in the list moves to its end and takes the new game mode.
        record.AddMostBattlePlayer(ConstantsType::GameMode::FRIEND, 5, false);
        EXPECT_EQ(Ids(), (std::vector<int32_t>{6, 7, 5}));
        EXPECT_EQ(record.GetMostBattlePlayerIdDataList().back().m_gameMode, ConstantsType::GameMode::FRIEND);

        // These 17 join the three already there, which makes exactly 20.
        for (int32_t id = 101; id <= 117; ++id)
            record.AddMostBattlePlayer(ConstantsType::GameMode::ONLINE, id, false);
        ASSERT_EQ(Ids().size(), 20u);
        record.AddMostBattlePlayer(ConstantsType::GameMode::ONLINE, 6, false);  // moves
        EXPECT_EQ(Ids().size(), 20u);
        EXPECT_EQ(Ids().front(), 7);
        // Moving 6 has left 7 in front, so the 21st opponent pushes out 7 and 5 becomes the
        // oldest.
        record.AddMostBattlePlayer(ConstantsType::GameMode::ONLINE, 118, false);  // the oldest goes
        EXPECT_EQ(Ids().size(), 20u);
        EXPECT_EQ(Ids().front(), 5);

        record.SetShowTorimakiListFlg(false, true);
        std::vector<int32_t> before = Ids();
        // Empties only the memory and puts the flag back to true. Load must bring back both from
        // storage.
        record.Clear();
        EXPECT_TRUE(record.GetShowTorimakiListFlg());
        record.Load();
        EXPECT_EQ(Ids(), before);
        EXPECT_FALSE(record.GetShowTorimakiListFlg());
    });
}
