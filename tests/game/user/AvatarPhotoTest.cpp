// Photos in the avatar editor: only the one that the player has accepted is ever kept, and a quick second tap
// on a dialog doesn't reach what lies behind it.
#include <gtest/gtest.h>

#include <fstream>

#include "engine/draw/Display.h"
#include "game/core/ConstantsSceneName.h"
#include "game/record/AvatarSaveData.h"
#include "game/scene/TransitionController.h"
#include "game/user/avatar/CreateAvatarPictureDialogs.h"
#include "game/user/avatar/CreateAvatarSettingAvatar.h"
#include "tests/game/social/SocialWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;
namespace fs = std::filesystem;

namespace {

// Runs the editor for one player whose phone has two single-coloured camera pictures, so one pixel
// later tells which camera a kept photo came from. OpenCamera leads from the menu past the
// camera's warning, and the tests then tap through the dialogs by name and compare what is stored
// or worn with what the player accepted.
class AvatarPhotoTest : public testing::Test {
protected:
    // Two cameras, of which one sees nothing but red and the other nothing but blue.
    PhoneOptions WithCameras() {
        fs::create_directories(std::string(folder));
        PhoneOptions options;
        options.screen = {150, 267, {}};  // quickly drawn
        for (const auto& [name, color] :
             {std::pair{"red.png", Rgba(255, 0, 0)}, {"blue.png", Rgba(0, 0, 255)}}) {
            const std::string path = folder + "/" + name;
            const std::vector<uint8_t> png = EncodePng(Texture::Create(640, 480, color)->ToImage());
            std::ofstream(path, std::ios::binary)
                .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
            std::string& pictures = options.settings["camera.pictures"];
            // A comma goes only between paths: the first pass leaves the red path alone, the
            // second makes it red path, comma, blue path.
            pictures += (pictures.empty() ? "" : ",") + path;
        }
        return options;
    }

    void Tap(std::string_view name) { EXPECT_TRUE(served.Tap(name)) << name; }
    void TapTwice(std::string_view name) {
        GameObject* object = served.world.Find(name);
        ASSERT_TRUE(object) << name;
        Vec3 at;
        served.world.Do([&] { at = object->transform().ToWorld({}); });
        // On a screen of 150 by 267 the middle is (75, 133.5) and one world unit is half the
        // height, so (0.5, -0.5) becomes (141.75, 66.75). The place is looked up once, before the
        // first tap, so the second lands there even if the object has gone.
        for (int i = 0; i < 2; ++i) served.world.Tap({75 + at.x * 133.5f, 133.5f + at.y * 133.5f});
        served.world.Pass(1.5f);
    }
    void OpenCamera() {
        served.world.Do([] { *TransitionController::m_prevScene = ConstantsSceneName::MENU; });
        served.Enter(ConstantsSceneName::CREATEAVATAR);
        Tap("SelectButton cam");
        Tap("Dialog CapWarning/ButtonOk");
    }

    // Has to stay above the world, whose construction calls WithCameras and writes into this
    // folder.
    TempFolder folder;
    SocialWorld served{1, WithCameras()};
};

}  // namespace

TEST_F(AvatarPhotoTest, ADeclinedPhotoIsNotKept) {
    auto display = Display::Offscreen(150, 267);
    if (!display) GTEST_SKIP() << "no graphics here";
    display->Attach(served.world.phone());
    OpenCamera();
    const auto tapWhileDrawn = [&](std::string_view name) {
        // Draws on every step only while the photo is taken. The hook refers to the local display,
        // so it must not outlive this test.
        served.world.onStep = [&] { display->Draw(); };
        EXPECT_TRUE(served.world.Tap(name)) << name;
        served.world.Step(2);
        served.world.onStep = {};
        served.world.Pass(1.0f);
    };
    tapWhileDrawn("RootCapture/CommonScreenTap");
    GameObject* dialog = served.world.Find("Dialog CapConfirm");
    ASSERT_TRUE(dialog);
    served.world.Do([&] {  // as with a face in it
        dialog->GetComponent<CreateAvatarCaptureConfirmDialog>()->SetTexture({}, true);
    });
    Tap("Dialog CapConfirm/ok");
    Tap("SelectFirstRandomConfirmDialog/no");

    Tap("modeCamButton");
    Tap("changeCamButton");
    tapWhileDrawn("RootCapture/CommonScreenTap");
    // Here "confirm" turns the photo down, while "ok" accepted the red one above. The blue photo
    // from the other camera should therefore leave no trace.
    Tap("Dialog CapConfirm/confirm");
    Tap("modeAvaButton");
    Tap("decisionButton");
    Tap("ComplateConfirmDialog/ok");
    served.world.Pass(3.0f);
    served.world.Do([] {
        const auto photo = AvatarSaveData::instance().GetCaptureTex();
        ASSERT_TRUE(photo);
        EXPECT_EQ(photo->GetPixel(256, 256), Rgba(255, 0, 0));
    });
}

TEST_F(AvatarPhotoTest, ASecondTapStaysInTheDialog) {
    OpenCamera();
    Tap("RootCapture/CommonScreenTap");
    // The first tap closes the dialog. If the second reached the camera behind it, a new photo
    // would bring the dialog back.
    TapTwice("Dialog CapConfirm/confirm");
    EXPECT_FALSE(served.world.Find("Dialog CapConfirm")) << "took another photo";

    Tap("modeAvaButton");
    Tap("SelectFirstRandomConfirmDialog/no");
    GameObject* editor = served.world.Find("CreateAvatarSettingAvatar");
    ASSERT_TRUE(editor);
    // Flattens the worn sets into one list of ids, so that a change in any slot makes two lists
    // differ.
    const auto worn = [&] {
        AvatarSaveData::PartsInfo parts;
        served.world.Do(
            [&] { parts = editor->GetComponent<CreateAvatarSettingAvatar>()->GetAvatarPartsSaveData(); });
        std::vector<int32_t> sets;
        for (const auto& [genre, slots] : parts)
            for (const auto& slot : slots) sets.push_back(slot.m_setId);
        return sets;
    };
    const std::vector<int32_t> before = worn();
    Tap("randomButton");
    TapTwice("CreateAvatarSelectConfirmDialog/cancel");
    EXPECT_EQ(worn(), before);
    Tap("decisionButton");
    TapTwice("ComplateConfirmDialog/cancel");
    EXPECT_EQ(worn(), before);
}
