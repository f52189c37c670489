// The older toy car: what a pull is worth, and real ones.
#include <gtest/gtest.h>

#include "game/backstage/Tyorocar/Tyorocar.h"
#include "game/minigame/framework/MiniGame.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::tyorocarolder;
using Grade = ConstantsType::GameResusltType;

// The table gives the distance still missing to the goal, so on a road of 40 parts a pull of 300
// stops 916.7 short and one of 472.5 arrives. PullOf has to undo StopOf, otherwise a stop could
// not be turned back into its pull.
TEST(TyorocarOlder, AShortRoadIsFinishedWithAShortPull) {
    struct {
        int32_t parts;
        float pull, left;  // centimetres
    } table[] = {{40, 472.5f, 0.0f},   {40, 450.0f, 119.6f}, {40, 400.0f, 385.3f},
                 {40, 300.0f, 916.7f}, {59, 694.17f, 0.0f},  {59, 347.08f, 1844.5f}};
    for (const auto& row : table) {
        SCOPED_TRACE(row.pull);
        const Pull road(row.parts);
        EXPECT_NEAR(road.goal - road.StopOf(row.pull), row.left, 0.5f);
        EXPECT_NEAR(road.PullOf(road.StopOf(row.pull)), row.pull, 0.01f);
    }
    // The longest pull must carry past the goal even on a road of 59 parts.
    EXPECT_GT(Pull(59).StopOf(Pull::LONGEST), Pull(59).goal);
}

// The fourth is the computer. The second's line breaks while he pulls, and the computer pulls for him.
TEST(TyorocarOlder, EverybodySeesWhereTheCarsStop) {
    for (const bool isLost : {false, true}) {
        SCOPED_TRACE(isLost);
        GameStage stage(Tyorocar::GAME, 3, {.computers = 1, .weather = {.jitter = 0.4}});
        int pulled = 0;
        const auto finger = [&](int phone) {
            const std::optional<Vec2> at = Tyorocar::Finger(phone == 0 ? 1.0f : phone == 1 ? 4.0f : -3.0f);
            // The counter moves only while phone 1 has a finger position, because && stops before
            // it otherwise. The sixth such call cuts the line, which falls in the middle of the
            // pull.
            if (isLost && phone == 1 && at && pulled++ == 5) stage.CutRooms(1, true);
            return at;
        };
        ASSERT_TRUE(stage.PlayToEnd({.finger = finger}));
        const std::vector<UserGameData> records = stage.Records(0);
        EXPECT_EQ(records[0].resusltType, Grade::CRAZY) << records[0].record;
        EXPECT_EQ(records[0].score, 1200);
        // After the cut the computer pulls for the second player, so his grade is open and only
        // npcFlg tells who played.
        if (!isLost) EXPECT_EQ(records[1].resusltType, Grade::NICE) << records[1].record;
        EXPECT_EQ(records[1].npcFlg, isLost);
        EXPECT_EQ(records[2].resusltType, Grade::OVER) << records[2].record;
        EXPECT_TRUE(records[3].resusltType == Grade::NICE || records[3].resusltType == Grade::CHICKEN);
        // Phone 1 is left out because it may have lost its room.
        EXPECT_EQ(stage.Results(2), stage.Results(0));
        EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
    }
}

TEST(TyorocarOlder, NoCarStopsBeforeTheStart) {
    GameStage stage(Tyorocar::GAME, 2, {.forced = Grade::CHICKEN});  // by miles
    EXPECT_TRUE(stage.PlayToEnd({.longest = 150.0f}));
}
