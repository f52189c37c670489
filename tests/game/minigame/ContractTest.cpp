// What every mini-game keeps to, whoever is slow, lost or back: everybody gets to the end, with the same
// results.
#include <gtest/gtest.h>

#include "game/minigame/framework/MiniGame.h"
#include "tests/game/minigame/BrakeGame.h"
#include "tests/harness/GameStage.h"

using namespace game;
using Point = GameStage::Point;

namespace {

std::vector<const MiniGame*> AllGames() {
    std::vector<const MiniGame*> games{&BrakeGame::GAME};
    for (const MiniGame* one : MiniGames()) games.push_back(one);
    return games;
}

class MiniGameContract : public testing::TestWithParam<const MiniGame*> {
protected:
    void ExpectSameEnd(GameStage& stage, const GameStage::Script& script) {
        ASSERT_TRUE(stage.PlayToEnd(script));
        std::string results;
        for (int phone = 0; phone < stage.world.PhoneCount(); ++phone) {
            if (!stage.world.IsOn(phone)) continue;
            if (results.empty()) results = stage.Results(phone);
            EXPECT_EQ(stage.Results(phone), results) << "phone " << phone;
        }
        EXPECT_NE(results, "");
        EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
    }
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(All, MiniGameContract, testing::ValuesIn(AllGames()),
                         [](const auto& info) { return std::string(info.param->scene.name); });

TEST_P(MiniGameContract, Alone) {
    GameStage stage(*GetParam(), 1);
    ExpectSameEnd(stage, {.tapEvery = 1.7f});
}

TEST_P(MiniGameContract, FourPhonesAndAComputer) {
    GameStage stage(*GetParam(), 4, {.computers = 1});
    ExpectSameEnd(stage, {.tapEvery = 1.7f});
}

TEST_P(MiniGameContract, NobodyTouchesAnything) {
    GameStage stage(*GetParam(), 2);
    ExpectSameEnd(stage, {});
}
