// Players who tap whatever can be tapped, at any moment and on a bad line, never get stuck in the menu.
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "game/App.h"
#include "game/core/ConstantsSceneName.h"
#include "game/master/ServerData.h"
#include "game/menu/MenuController.h"
#include "game/record/UserRecordCommonData.h"
#include "services/base/Database.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;

namespace {

// Plays the menu on a phone against a real served world, once for each seed. The parameter seeds
// random, which draws the taps, the pauses, the losses of the line and the server's doings alike.
class MenuPlayersTest : public testing::TestWithParam<uint64_t> {
protected:
    // The menu is all there is, so that nobody leaves it.
    PhoneOptions Options() {
        PhoneOptions options = MakeOptions({.dataFolder = folder + "/phone"});
        // Each call appends to the scenes member, so Options() may run just once for a fixture; a
        // second call would list these three scenes twice.
        for (const SceneEntry& scene : AllScenes())
            if (scene.name == ConstantsSceneName::BOOT || scene.name == ConstantsSceneName::TRANSITION ||
                scene.name == ConstantsSceneName::MENU)
                scenes.push_back(scene);
        options.scenes = {scenes};
        return options;
    }

    MenuController::State Page() {
        // INIT is also the answer when no MenuController is found, and with several of them the
        // last one counts.
        auto state = MenuController::State::INIT;
        served.world.Do([&] {
            for (GameObject* root : Scenes::Roots())
                for (MenuController* menu : root->GetComponentsBelow<MenuController>())
                    state = menu->GetState();
        });
        return state;
    }
    void SendSomething() {
        services::Database db(folder + "/server/server.sqlite");
        // Until a user with a device is stored, the id falls back to 0.
        const int64_t user = db.Number("SELECT id FROM users WHERE device IS NOT NULL").value_or(0);
        constexpr std::string_view WHAT[] = {
            "INSERT INTO notices VALUES (NULL, NULL, 0, 'all', '')",
            "INSERT INTO notices VALUES (NULL, ?1, 0, 'one', '')",
            "INSERT INTO warnings VALUES (NULL, ?1, 'warning')",
            "INSERT INTO gifts VALUES (NULL, ?1, 0, 'a life', '1=1')",
            "UPDATE users SET lives = 0 WHERE id = ?1",
        };
        db.Run(std::string(WHAT[random.Int(0, std::size(WHAT))]), user);
        // Raised after the write, so that whoever acts on the flag finds the change already
        // stored.
        served.world.Do([] { UserRecordCommonData::instance().m_flgUpdate = true; });
    }

    // The order of these members matters: served is built last, because Options() reads folder and
    // fills scenes.
    Random random{GetParam()};
    TempFolder folder;
    std::vector<SceneEntry> scenes;
    ServedWorld served{Options(), folder + "/server"};
};

}  // namespace

TEST_P(MenuPlayersTest, NobodyGetsStuck) {
    World& world = served.world;
    world.Do([] { game::Begin(); });
    ASSERT_TRUE(served.WaitForTitle());
    world.Do([] {
        ServerData::instance().flgReviewOff = false;
        auto played = std::make_shared<UserRecordCommonData::MiniGameRecordData>(1);
        played->m_playNum = 12;
        played->m_coolNum = 5;
        UserRecordCommonData::MiniGameRecords games;
        games.Set(1, played);
        UserRecordCommonData::instance().DebugSetMiniGameRecordData(std::move(games));
    });
    served.TapTitle();
    ASSERT_TRUE(world.WaitForScene(ConstantsSceneName::MENU));

    for (int round = 0; round < 5; ++round) {
        for (int i = 0; i < 60; ++i) {
            // One draw decides about the line and the server: below 3 the line goes, from 90 on it
            // returns, so it comes back about three times as often as it is lost. Over 300 draws,
            // 50 and 51 come up about three times each.
            const int32_t event = random.Int(0, 100);
            if (event < 3) served.line().SetConnected(false);
            if (event >= 90) served.line().SetConnected(true);
            if (event == 50) SendSomething();
            if (event == 51) world.clock().SetWall(world.clock().WallTicks() + 11 * DateTime::MINUTE);
            world.TapAnywhere(random);
            // A draw of 0 lets the next tap follow without a step between them.
            world.Step(random.Int(0, 40));
        }
        // On a good line again, the other page can be reached.
        served.line().SetConnected(true);
        // The random taps may have ended on any page, so the way out is measured from here: at
        // most 600 taps, half a second apart, which is five minutes of play.
        const MenuController::State before = Page();
        int taps = 0;
        for (; Page() == before && taps < 600; ++taps) {
            world.TapAnywhere(random);
            world.Pass(0.5f);
        }
        ASSERT_LT(taps, 600) << "stuck in round " << round << " on " << EnumName(before);
    }
}

// The end of the range is left out, so the seeds are 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Players, MenuPlayersTest, testing::Range<uint64_t>(1, 4));
