/*
 * Gives the player card made-up records and checks which game it names best and worst. For each
 * case the records held by the one UserRecordCommonData are replaced as a whole before the
 * calculation runs for the player's own id, so the cases can share one world.
 */
#include "game/social/BaseTargetUserDialog.h"

#include <gtest/gtest.h>

#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"
#include "tests/harness/World.h"

using namespace game;

// Few plays count less, the earlier record wins a tie, and who never scored is good at nothing.
TEST(PlayerCard, KnowsTheBestAndTheWorstGame) {
    struct Play {
        int32_t game, plays, total;
    };
    struct Case {
        std::vector<Play> plays;
        int32_t best, worst;
    };
    // The score is the total divided by the plays, but by no less than 5: 300 in 3 plays gives 60,
    // not 100, and loses nothing to 500 in 10, which gives 50. Without any score there is no best
    // game, only a worst.
    const Case cases[] = {
        {{{1, 3, 300}, {2, 10, 500}}, 1, 2},  // 60 and 50
        {{{1, 1, 100}, {2, 5, 25}}, 1, 2},    // 20 and 5
        {{{1, 0, 0}}, -1, 1},
        {{{3, 5, 50}, {2, 5, 50}}, 3, 3},
        {{}, -1, -1},
    };
    World world;
    for (const Case& one : cases)
        world.Do([&] {
            UserRecordCommonData::MiniGameRecords records;
            for (const Play& play : one.plays) {
                auto record = std::make_shared<UserRecordCommonData::MiniGameRecordData>(play.game);
                record->m_playNum = play.plays;
                record->m_totalScore = play.total;
                records.Set(play.game, record);
            }
            UserRecordCommonData::instance().DebugSetMiniGameRecordData(records);
            // -1 stands for no game, and the case without plays expects both to stay so.
            int32_t best = -1, worst = -1;
            BaseTargetUserDialog::CalcBattleRecord(UserSaveData::instance().m_id(), best, worst);
            EXPECT_EQ(std::pair(best, worst), std::pair(one.best, one.worst));
        });
}
