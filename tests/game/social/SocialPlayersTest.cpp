// Players who tap whatever can be tapped, at any moment and on a bad line, always get back to the menu.
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "game/core/ConstantsSceneName.h"
#include "tests/game/social/SocialWorld.h"

using namespace game;

namespace {

// The parameters are the scene to play in and the seed for the taps, so a failing run can be
// repeated by its name.
class SocialPlayersTest : public testing::TestWithParam<std::tuple<std::string_view, uint64_t>> {
protected:
    std::string Scene() {
        std::string name;
        world.Do([&] { name = Scenes::Active()->Name(); });
        return name;
    }

    Random random{std::get<1>(GetParam())};
    SocialWorld served;
    World& world = served.world;
};

}  // namespace

TEST_P(SocialPlayersTest, EverybodyGetsBackToTheMenu) {
    const std::string scene(std::get<0>(GetParam()));
    const int me = served.UserId(0);
    for (int i = 0; i < 400; ++i) {
        if (Scene() != scene) {
            // Each time the scene has been left, every third user asks the player again, so that
            // there are requests to tap on although earlier taps may have answered them.
            served.Data().Run(
                "INSERT OR REPLACE INTO relations SELECT ?, id, 6, 0 FROM users WHERE id % 3 = 0", me);
            served.Enter(scene);
        }
        // One number decides the event: 0 to 3 cut the line, 88 and above bring it back, and 50
        // types a code. Breaks are thus rarer than repairs, but they last over several taps.
        const int32_t event = random.Int(0, 100);
        if (event < 4) served.line().SetConnected(false);
        if (event >= 88) served.line().SetConnected(true);
        if (event == 50) world.Type("100000001");
        world.TapAnywhere(random);
        world.Step(random.Int(0, 40));
    }
    // Whatever is open now: a player who answers everything finds the way back.
    served.line().SetConnected(true);
    constexpr std::string_view ANSWERS[] = {
        "ButtonOk", "MessageDialog", "ButtonHold", "ButtonClose",
        "close",    "Back",          "no",         "MenuCommonBackButton"};
    // The first round waits long enough for calls begun on the bad line to fail and show their
    // message. Names that aren't on the screen are simply missed, and the loop ends once the scene
    // has changed.
    for (int i = 0; i < 40 && Scene() == scene; ++i) {
        world.Pass(i == 0 ? 25.0f : 1.0f);  // calls may still fail
        for (std::string_view answer : ANSWERS) world.Tap(answer);
    }
    EXPECT_TRUE(world.WaitForScene(ConstantsSceneName::MENU));
}

// The range excludes its end, so seeds 1 to 4 run in each of the three scenes, twelve runs in all.
INSTANTIATE_TEST_SUITE_P(Bad, SocialPlayersTest,
                         testing::Combine(testing::Values(ConstantsSceneName::FRIEND,
                                                          ConstantsSceneName::RANKING,
                                                          ConstantsSceneName::CHARENGE),
                                          testing::Range<uint64_t>(1, 5)));
