// The bullet dodge with fingers that drag.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/Zovazudov/Zovazudov.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::zovazudov;
using Grade = ConstantsType::GameResusltType;

namespace {

// Everybody leaves such a gap between the bullet and his crown, in parts of the way.
auto Bend(std::vector<float> gaps) {
    return [gaps](int phone) { return Zovazudov::Finger(gaps[static_cast<size_t>(phone)]); };
}

}  // namespace

TEST(Zovazudov, TheNarrowerTheBetterUntilItHits) {
    GameStage stage(*FindMiniGame("Zovazudov"), 4, {.weather = {.jitter = 0.5}});
    ASSERT_TRUE(stage.PlayToEnd({.finger = Bend({0.09f, 0.05f, 0.014f, -0.04f})}));
    struct Row {
        Grade grade;
        int32_t lowest, highest;  // points
    } table[] = {
        {Grade::CHICKEN, 200, 249}, {Grade::NICE, 500, 799}, {Grade::CRAZY, 960, 1200}, {Grade::OVER, 0, 0}};
    const std::vector<UserGameData> records = stage.Records(1);
    ASSERT_EQ(records.size(), std::size(table));
    for (size_t i = 0; i < records.size(); ++i) {
        SCOPED_TRACE(records[i].record);
        EXPECT_EQ(records[i].resusltType, table[i].grade);
        EXPECT_GE(records[i].score, table[i].lowest);
        EXPECT_LE(records[i].score, table[i].highest);
    }
    for (int phone : {0, 2, 3}) EXPECT_EQ(stage.Results(phone), stage.Results(1));
    EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
}

// However he stands and whatever he shoots with: who stands upright is hit, who bends double is not.
TEST(Zovazudov, EveryBulletCanBeDodged) {
    for (float crouch = 0.5f; crouch <= 1.0f; crouch += 0.05f)
        for (float scale : BULLET_SCALE_RATE) {
            const Stance stance{.arm = (crouch - 0.5f) * 1.8f - 0.05f, .crouch = crouch};
            const float ratio = (TargetHeight(stance, scale) - LOWEST) / TRAVEL;
            EXPECT_GT(ratio, 0.1f) << crouch << " " << scale;
            EXPECT_LT(ratio, 0.9f) << crouch << " " << scale;
        }
}
