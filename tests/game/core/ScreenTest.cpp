/*
 * Checks what ends up in the picture: screen captures written as PNG files, camera effects that
 * change the colour of a pixel, and the scale bounce of a figure. The tests that draw make an
 * offscreen display, skip themselves where there is none, and attach it to the world's phone
 * before the first frame. Changes to objects go through world.Do, and a Draw follows a Step, so
 * that each picture shows the state just reached.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/AssetStore.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/SpriteRenderer.h"
#include "game/backstage/effect/LensFlareRender.h"
#include "game/backstage/effect/PixelOnRenderImage.h"
#include "game/backstage/effect/Tex4BlendOnRenderImage.h"
#include "game/backstage/minigame/AnimationEvent_Common.h"
#include "game/core/CaptureScreen.h"
#include "game/effect/RadialBluarOnRenderImage.h"
#include "game/effect/ReverseRGBOnRenderImage.h"
#include "tests/harness/TempFolder.h"
#include "tests/harness/World.h"

using namespace game;

namespace {

// A red picture behind everything, seen by a camera that effects can be put on.
Camera* MakeRedView() {
    Camera* camera = GameObject::Create("Camera")->AddComponent<Camera>();
    camera->SetClear(Camera::Clear::COLOR, {1.0f, 0.0f, 0.0f, 1.0f});
    return camera;
}

}  // namespace

TEST(CaptureScreen, WritesAPictureOrSaysThatItCouldNot) {
    TempFolder folder;
    PhoneOptions options;
    options.dataFolder = folder;
    options.screen = {75, 133, {}};
    World world(options);
    // No display is attached yet, so there is nothing to take a picture of, and the request has to
    // end in a failure.
    world.Do([] { CaptureScreen::instance().TakeCaptureScreen("a.png"); });
    world.Pass(4.0f);
    world.Do([] { EXPECT_EQ(CaptureScreen::instance().result, CaptureScreen::Result::FAILD_COMMON); });

    auto display = Display::Offscreen(75, 133);
    // The skip comes after the failure half, which is thus tested on machines without graphics
    // too.
    if (!display) GTEST_SKIP() << "no graphics here";
    display->Attach(world.phone());
    world.Do([] {
        MakeRedView();
        CaptureScreen::instance().TakeCaptureScreen();
        // A new request puts the result back to INIT, so the failure from above is not mistaken
        // for its outcome.
        EXPECT_EQ(CaptureScreen::instance().result, CaptureScreen::Result::INIT);
    });
    // The comma makes both calls the body of the loop: every step is followed by a drawn frame
    // that the capture can use.
    for (int i = 0; i < 5; ++i) world.Step(), display->Draw();
    world.Pass(0.5f);
    world.Do([] { EXPECT_EQ(CaptureScreen::instance().result, CaptureScreen::Result::SUCCESS); });
    int pictures = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(std::string(folder))) {
        // The walk covers the whole data folder, so a second copy in another place would be
        // counted and found out.
        if (!file.path().filename().string().starts_with("SS_")) continue;
        ++pictures;
        EXPECT_EQ(file.path().parent_path().filename(), "zuzubell");  // the album, and nowhere else
        EXPECT_EQ(file.path().extension(), ".png");
        std::ifstream in(file.path(), std::ios::binary);
        std::vector<char> bytes{std::istreambuf_iterator<char>(in), {}};
        auto image = DecodePng({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
        ASSERT_TRUE(image);
        EXPECT_EQ(image->width, 75);
        // Full red near a corner shows that the file holds the drawn view and not a blank picture
        // of the right size.
        EXPECT_EQ(image->at(5, 5)[0], 255);
    }
    EXPECT_EQ(pictures, 1);
    display->Detach();
}

TEST(ScreenEffects, ChangeThePicture) {
    PhoneOptions options;
    options.screen = {64, 64, {}};
    World world(options);
    auto display = Display::Offscreen(64, 64);
    if (!display) GTEST_SKIP() << "no graphics here";
    display->Attach(world.phone());
    // Each call moves the world on by one step, so running effects advance with every colour that
    // is asked for.
    auto colorNow = [&] {
        world.Step();
        display->Draw();
        Image image = display->TakePicture();
        const uint8_t* pixel = image.at(32, 32);
        return std::array<int, 3>{pixel[0], pixel[1], pixel[2]};
    };
    const std::array<int, 3> RED{255, 0, 0}, CYAN{0, 255, 255};
    Ref<Camera> camera;
    world.Do([&] { camera = MakeRedView(); });
    EXPECT_EQ(colorNow(), RED);

    Ref<ReverseRGBOnRenderImage> reverse;
    world.Do([&] { reverse = camera->gameObject().AddComponent<ReverseRGBOnRenderImage>(); });
    EXPECT_EQ(colorNow(), RED);  // off until it is asked for
    // The reversal is given 0.1 seconds: the single step in the next colorNow falls inside it, and
    // the Pass of 0.2 outlasts it.
    world.Do([&] { reverse->StartRoutine(reverse->ReverseMoment(0.1f)); });
    EXPECT_EQ(colorNow(), CYAN);
    world.Pass(0.2f);
    EXPECT_EQ(colorNow(), RED);

    world.Do([&] {
        camera->gameObject().AddComponent<PixelOnRenderImage>();
        camera->gameObject().AddComponent<Tex4BlendOnRenderImage>();
        auto* blur = camera->gameObject().AddComponent<RadialBluarOnRenderImage>();
        blur->SetSampleCount(3);
        EXPECT_EQ(blur->SampleCount(), 4);
        // The tween is given 2.0 as its goal, yet the strength reads exactly 1 when it is over.
        blur->GetTweenStrength(0.0f, 2.0f, 0.1f);
    });
    world.Pass(0.5f);
    for (int i = 0; i < 4; ++i) colorNow();
    EXPECT_EQ(colorNow(), RED);  // all in a row leave one colour as it is
    world.Do([&] { EXPECT_EQ(camera->GetComponent<RadialBluarOnRenderImage>()->Strength(), 1.0f); });
    display->Detach();
}

TEST(ScreenEffects, FiguresBounceByTheirClips) {
    World world;
    Ref<AnimationEvent_Common> events;
    world.Do([&] {
        events = GameObject::Create("figure")->AddComponent<AnimationEvent_Common>();
        events->transform().SetLocalScale({2, 2, 1});
        events->scaleBounce_Strength = 0.5f;
        events->scaleBounce_FrameRate = 2.0f;
    });
    float largest = 0.0f;
    for (int i = 0; i < 31; ++i) {
        world.Step();
        largest = std::max(largest, events->transform().LocalScale().x);
    }
    // The peak lies about 0.42 above the resting scale of 2, which is roughly a fifth.
    EXPECT_NEAR(largest, 2.42f, 0.02f);
    // Without strength the scale is exactly 2 again, so the bounce must not build up on the scale
    // of the frame before.
    world.Do([&] { events->scaleBounce_Strength = 0.0f; });
    world.Step();
    EXPECT_EQ(events->transform().LocalScale().x, 2.0f);
}
