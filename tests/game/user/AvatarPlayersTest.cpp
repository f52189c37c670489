// Players who tap whatever can be tapped in the avatar editor, on a bad line, always get back to the menu.
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "game/core/ConstantsSceneName.h"
#include "game/scene/TransitionController.h"
#include "tests/game/social/SocialWorld.h"

using namespace game;

namespace {

// Sends random taps into the editor while the connection comes and goes, entering again whenever a
// visit ends. The parameter seeds the random numbers, which decide the taps, the pauses and the
// state of the line.
class AvatarPlayersTest : public testing::TestWithParam<uint64_t> {
protected:
    bool IsEditing() {
        bool isEditing = false;
        world.Do([&] { isEditing = Scenes::Active()->Name() == ConstantsSceneName::CREATEAVATAR; });
        return isEditing;
    }

    Random random{GetParam()};
    SocialWorld served;
    World& world = served.world;
};

}  // namespace

TEST_P(AvatarPlayersTest, EverybodyGetsBackToTheMenu) {
    int visits = 0, taps = 0;
    // After 1200 taps the loop still goes on until the editor has been left, so it can't end in
    // the middle of a visit.
    for (int sinceEntering = 0; taps < 1200 || IsEditing(); ++taps, ++sinceEntering) {
        if (!IsEditing()) {
            ++visits;
            sinceEntering = 0;
            world.Do([] { *TransitionController::m_prevScene = ConstantsSceneName::MENU; });
            served.Enter(ConstantsSceneName::CREATEAVATAR);
        }
        // Without this limit, an editor with no way out would keep the loop running forever.
        ASSERT_LT(sinceEntering, 3000) << "stuck in visit " << visits;
        const int32_t event = random.Int(0, 100);
        // Values from 3 to 87 leave the line as it is. It is restored about four times as often as
        // it is cut.
        if (event < 3) served.line().SetConnected(false);
        if (event >= 88) served.line().SetConnected(true);
        world.TapAnywhere(random);
        world.Step(random.Int(0, 40));
    }
    EXPECT_TRUE(world.WaitForScene(ConstantsSceneName::MENU));
}

// The end of the range is excluded, so the seeds are 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Players, AvatarPlayersTest, testing::Range<uint64_t>(1, 4));
