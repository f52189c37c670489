// New players who tap whatever can be tapped, on a bad line and with a phone that dies now and then, always
// get through the first run into the menu.
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "game/App.h"
#include "game/core/ConstantsSceneName.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonInputObject.h"
#include "game/user/create/CreateUserController.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;

namespace {

// The parameter seeds the one Random that picks the names, the taps and the mishaps, so a player
// who fails can be played again by his number.
class FirstRunPlayersTest : public testing::TestWithParam<uint64_t> {
protected:
    // Some buttons end the game: the player starts it again.
    struct Driver : DeviceDriver {
        void Quit() override { hasQuit = true; }
        bool hasQuit = false;
    };

    FirstRunPlayersTest() { served.server.SetSetting("finished_users", "0"); }

    PhoneOptions Options() {
        PhoneOptions options = MakeOptions({.dataFolder = folder});
        for (const SceneEntry& scene : AllScenes())
            if (scene.name == ConstantsSceneName::BOOT || scene.name == ConstantsSceneName::TRANSITION ||
                scene.name == ConstantsSceneName::CREATEUSER ||
                scene.name == ConstantsSceneName::CREATEAVATAR)
                scenes.push_back(scene);
        // An empty scene will do for the menu, as the test looks just at the name of the active
        // scene.
        scenes.push_back({ConstantsSceneName::MENU, [](GameObject&) {}});
        options.scenes = {scenes};
        return options;
    }

    void Begin() {
        served.world.Do([&] {
            // A new driver each time, so that hasQuit is false again after a restart. Otherwise
            // the loop would start the phone again at every tap.
            driver = std::make_shared<Driver>();
            Device::instance().SetDriver(driver);
            game::Begin();
        });
    }
    void StartAgain() {
        served.Kill(0);
        served.Restart(0);
        // The line may have been down when the phone died, and the new start shouldn't have to
        // wait for a lucky draw.
        served.line().SetConnected(true);
        Begin();
    }

    void TypeSomething() {
        // The upper end of Int is left out, so the index below runs from 0 to 3. The empty name is
        // among them.
        constexpr const char* NAMES[] = {"", "ピヨ", "コケコ", "ながすぎるなまえ"};
        served.world.Do([&] {
            for (GameObject* root : Scenes::Roots())
                for (CommonInputObject* field : root->GetComponentsBelow<CommonInputObject>())
                    field->SetValue(NAMES[random.Int(0, std::size(NAMES))]);
        });
    }
    bool IsInMenu() {
        bool arrived = false;
        served.world.Do([&] { arrived = Scenes::Active()->Name() == ConstantsSceneName::MENU; });
        return arrived;
    }

    // The order matters: served is built from Options(), which needs folder and fills scenes, so
    // both have to be declared above it.
    Random random{GetParam()};
    TempFolder folder;
    std::vector<SceneEntry> scenes;
    ServedWorld served{Options()};
    std::shared_ptr<Driver> driver;
};

}  // namespace

TEST_P(FirstRunPlayersTest, EverybodyGetsToTheMenu) {
    Begin();
    int taps = 0;
    for (; !IsInMenu() && taps < 4000; ++taps) {
        // Of 1000 draws 15 cut the line, 70 mend it and one kills the phone, so an outage lasts
        // about 1000 / 70, or 14 taps.
        const int32_t event = random.Int(0, 1000);
        if (event < 15) served.line().SetConnected(false);
        if (event >= 930) served.line().SetConnected(true);
        if (event == 500 || driver->hasQuit) StartAgain();
        if (random.Int(0, 8) == 0) TypeSomething();
        served.world.TapAnywhere(random);
        served.world.Step(random.Int(5, 40));
    }
    ASSERT_LT(taps, 4000);
    served.world.Do([] {
        const UserSaveData& user = UserSaveData::instance();
        EXPECT_FALSE(user._m_name().empty());
        EXPECT_TRUE(user.IsSetFirstQuestion());
        EXPECT_TRUE(AvatarSaveData::instance().ExistAvatarTex());
    });
}

// Range leaves out its end: the seeds are 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Players, FirstRunPlayersTest, testing::Range<uint64_t>(1, 4));
