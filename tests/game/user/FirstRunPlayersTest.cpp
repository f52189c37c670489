// New players who tap whatever can be tapped, on a bad line and with a phone that dies now and then, always
// get through the first run into the menu.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/Digest.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/widget/HitBox.h"
#include "game/App.h"
#include "game/core/ConstantsSceneName.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonInputObject.h"
#include "game/user/create/CreateUserController.h"
#include "tests/harness/ServedWorld.h"

using namespace game;
namespace fs = std::filesystem;

namespace {

class FirstRunPlayersTest : public testing::TestWithParam<uint64_t> {
protected:
    // Some buttons end the game: the player starts it again.
    struct Driver : DeviceDriver {
        void Quit() override { hasQuit = true; }
        bool hasQuit = false;
    };

    FirstRunPlayersTest() { served.server.SetSetting("finished_users", "0"); }
    ~FirstRunPlayersTest() override { fs::remove_all(folder); }

    PhoneOptions Options() {
        PhoneOptions options = MakeOptions({.dataFolder = folder});
        for (const SceneEntry& scene : AllScenes())
            if (scene.name == ConstantsSceneName::BOOT || scene.name == ConstantsSceneName::TRANSITION ||
                scene.name == ConstantsSceneName::CREATEUSER ||
                scene.name == ConstantsSceneName::CREATEAVATAR)
                scenes.push_back(scene);
        scenes.push_back({ConstantsSceneName::MENU, [](GameObject&) {}});
        options.scenes = {scenes};
        return options;
    }

    void Begin() {
        served.world.Do([&] {
            driver = std::make_shared<Driver>();
            Device::instance().SetDriver(driver);
            game::Begin();
        });
    }
    void StartAgain() {
        served.Kill(0);
        served.Restart(0);
        served.line().SetConnected(true);
        Begin();
    }

    void TapAnywhere() {
        std::vector<Vec3> places;
        served.world.Do([&] {
            for (GameObject* root : Scenes::Roots()) {
                for (HitBox* box : root->GetComponentsBelow<HitBox>())
                    if (box->IsActiveAndEnabled())
                        places.push_back(box->transform().ToWorld(
                            box->Center() + Vec3{box->Size().x * random.Float(-0.5f, 0.5f),
                                                 box->Size().y * random.Float(-0.5f, 0.5f)}));
                constexpr const char* NAMES[] = {"", "ピヨ", "コケコ", "ながすぎるなまえ"};
                if (random.Int(0, 8) == 0)
                    for (CommonInputObject* field : root->GetComponentsBelow<CommonInputObject>())
                        field->SetValue(NAMES[random.Int(0, std::size(NAMES))]);
            }
        });
        if (places.empty()) return;
        const Vec3 at = places[static_cast<std::size_t>(random.Int(0, static_cast<int32_t>(places.size())))];
        served.world.Tap({375 + at.x * 667, 667 + at.y * 667});
    }
    bool IsInMenu() {
        bool arrived = false;
        served.world.Do([&] { arrived = Scenes::Active()->Name() == ConstantsSceneName::MENU; });
        return arrived;
    }

    Random random{GetParam()};
    std::string folder = (fs::temp_directory_path() / ("zuzubell-" + ToHex(RandomBytes(8)))).string();
    std::vector<SceneEntry> scenes;
    ServedWorld served{Options()};
    std::shared_ptr<Driver> driver;
};

}  // namespace

TEST_P(FirstRunPlayersTest, EverybodyGetsToTheMenu) {
    Begin();
    int taps = 0;
    for (; !IsInMenu() && taps < 4000; ++taps) {
        const int32_t event = random.Int(0, 1000);
        if (event < 15) served.line().SetConnected(false);
        if (event >= 930) served.line().SetConnected(true);
        if (event == 500 || driver->hasQuit) StartAgain();
        TapAnywhere();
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

INSTANTIATE_TEST_SUITE_P(Players, FirstRunPlayersTest, testing::Range<uint64_t>(1, 4));
