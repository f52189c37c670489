// Pictures drawn without a window. They need EGL with OpenGL ES 3, which a software driver has, too.
#include <gtest/gtest.h>

#include <atomic>

#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Log.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "engine/widget/Widget.h"
#include "tests/harness/World.h"

using namespace engine;

namespace {

constexpr int SIZE = 64;

// Gives each test a world and an offscreen display of 64 x 64, with a camera that clears to blue.
// Half the picture's height is 32 units, so one unit is one pixel and the origin lies at pixel
// (32, 32). Without a display the test is skipped before any object is made.
class DrawPicture : public testing::Test {
protected:
    void SetUp() override {
        std::string problem;
        m_display = Display::Offscreen(SIZE, SIZE, &problem);
        if (!m_display) GTEST_SKIP() << "no pictures here: " << problem;
        m_display->Attach(m_world.phone());
        m_world.Do([&] {
            m_camera = GameObject::Create("camera")->AddComponent<Camera>();
            m_camera->SetOrthographic(SIZE / 2);
            m_camera->SetClear(Camera::Clear::COLOR, {0, 0, 1, 1});
        });
    }
    // The display goes first, while the world whose phone it is attached to still exists.
    void TearDown() override { m_display.reset(); }

    // A square of 32 around a point that counts from the centre.
    SpriteRenderer* AddSquare(Color color, Vec2 at = {}, Order order = 0) {
        auto* square = GameObject::Create("square")->AddComponent<SpriteRenderer>();
        square->SetSprite(Sprite::FromTexture(Texture::Create(32, 32, {255, 255, 255})));
        square->SetColor(color);
        square->SetSortingOrder(order);
        square->transform().SetLocalPosition(at);
        return square;
    }
    // From the lower left corner.
    Rgba At(int x, int y) {
        // Each look at a pixel draws a new frame, so changes made just before are seen, and counts
        // kept for a frame refer to this one.
        m_display->Draw();
        const Image picture = m_display->TakePicture();
        // The picture's rows count from the top, so y = 0 is read from row 63.
        const uint8_t* p = picture.at(x, SIZE - 1 - y);
        return {p[0], p[1], p[2]};
    }

    World m_world{{.screen = {.width = SIZE, .height = SIZE}}};
    std::unique_ptr<Display> m_display;
    Camera* m_camera = nullptr;
};

// Allows each colour channel to be off by 2, as halves like 127.5 may be rounded either way. Alpha
// is not compared.
void ExpectNear(Rgba a, Rgba b, const char* what) {
    const int worst = std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
    EXPECT_LE(worst, 2) << what << ": " << int{a.r} << " " << int{a.g} << " " << int{a.b};
}

}  // namespace

TEST_F(DrawPicture, APictureIsFetchedOnceWhetherItIsShownOrPrefetchedFirst) {
    for (const bool isShownFirst : {true, false}) {
        std::atomic<int> fetched = 0;
        GameObject* object = nullptr;
        m_world.Do([&] {
            SpriteRenderer* square = AddSquare({1, 1, 1});
            object = &square->gameObject();
            // The function counts into a variable of this turn of the loop, so it must have run
            // before the turn ends. The counter is atomic, so it is right whichever thread does
            // the fetching.
            const std::shared_ptr<Texture> texture = Texture::Later(32, 32, [&] {
                ++fetched;
                return Image(32, 32);
            });
            object->SetActive(isShownFirst);
            square->SetSprite(Sprite::FromTexture(texture));
            Drawing::instance().Prefetch(texture);
        });
        for (int i = 0; i < 3; ++i) m_display->Draw();
        // For the object that was hidden at first, this is the moment it is shown. The picture
        // must then come from the earlier prefetch and not from a second fetch.
        m_world.Do([&] { object->SetActive(true); });
        for (int i = 0; i < 3; ++i) m_display->Draw();
        EXPECT_EQ(fetched, 1) << isShownFirst;
        m_world.Do([&] { object->Destroy(); });
        m_world.Pass(0.1f);
    }
}

TEST_F(DrawPicture, LooksBlendAsPlainNumbers) {
    struct Case {
        const char* look;
        Color color;
        Rgba expected;  // over blue
    };
    // The background is (0, 0, 255). Half covering red leaves half of each, (128, 0, 128), while
    // adding the same red keeps the whole blue, (128, 0, 255). Multiplying by a blue of 0.5 gives
    // 128, and with alpha 0 it leaves the background alone. An unknown name draws as a plain look.
    const Case cases[] = {
        {"UI/Default", {1, 0, 0, 0.5f}, {128, 0, 128}},
        {"Custom/TransparentNega", {1, 0, 0, 1}, {0, 255, 255}},
        {"Mobile/Particles/Additive", {1, 0, 0, 0.5f}, {128, 0, 255}},
        {"Mobile/Particles/Multiply", {1, 0, 0.5f, 1}, {0, 0, 128}},
        {"Mobile/Particles/Multiply", {0, 0, 0, 0}, {0, 0, 255}},               // changes nothing
        {"Legacy Shaders/Particles/Alpha Blended", {1, 0, 0, 1}, {255, 0, 0}},  // twice a half
        {"no such look", {1, 0, 0, 1}, {255, 0, 0}},
    };
    for (const Case& c : cases) {
        SpriteRenderer* square = nullptr;
        m_world.Do([&] {
            square = AddSquare(c.color);
            square->SetMaterial(Material::Create(c.look));
        });
        ExpectNear(At(32, 32), c.expected, c.look);
        m_world.Do([&] { square->gameObject().DestroyNow(); });
    }
}

TEST_F(DrawPicture, AMaterialsMaskLiesOverItsTexture) {
    m_world.Do([&] {
        std::shared_ptr<Texture> half = Texture::Create(2, 1);
        // Without smoothing the mask has a hard edge in the middle of the square, at x = 32, with
        // the sampled points 24 and 40 on either side.
        half->SetSmooth(false);
        half->SetPixel(1, 0, {0, 0, 0, 255});
        SpriteRenderer* square = AddSquare({1, 0, 0, 1});
        square->SetMaterial(Material::Create("Custom/TransparentColor"));
        square->GetMaterial()->SetTexture("_MaskTex", half);
    });
    ExpectNear(At(24, 32), {0, 0, 255}, "clear half");
    ExpectNear(At(40, 32), {255, 0, 0}, "the other");
}

TEST_F(DrawPicture, MasksShowTheirUnionAndOutsideTheRest) {
    m_world.Do([&] {
        for (Vec2 at : {Vec2{-24, 0}, Vec2{24, 0}}) {
            auto* mask = GameObject::Create("mask")->AddComponent<SpriteMask>();
            // An alpha of 80 is about 0.314, so it still counts as part of the shape. The two
            // masks cover the columns 0 to 16 and 48 to 64.
            mask->SetSprite(Sprite::FromTexture(Texture::Create(16, 16, {0, 0, 0, 80})));  // just above 0.3
            mask->transform().SetLocalPosition(at);
        }
        for (bool inside : {true, false}) {
            SpriteRenderer* square = AddSquare(inside ? Color{1, 0, 0, 1} : Color{0, 1, 0, 1});
            // Twice 32 pixels fills the whole picture, so both squares lie everywhere and only the
            // masks decide which one is seen.
            square->transform().SetLocalScale({2, 2, 0});
            square->SetMaskInteraction(inside ? MaskInteraction::VISIBLE_INSIDE
                                              : MaskInteraction::VISIBLE_OUTSIDE);
        }
    });
    ExpectNear(At(8, 32), {255, 0, 0}, "first mask");
    ExpectNear(At(56, 32), {255, 0, 0}, "second mask");
    ExpectNear(At(32, 32), {0, 255, 0}, "between them");
}

TEST_F(DrawPicture, PanelsAreClippedByAllAroundThem) {
    UIPanel* panels[3];
    ColorWidget* widget = nullptr;
    std::shared_ptr<Texture> half = Texture::Create(2, 1);
    half->SetSmooth(false);
    half->SetPixel(1, 0, {0, 0, 0, 255});
    m_world.Do([&] {
        GameObject* parent = nullptr;
        for (UIPanel*& panel : panels) {
            // Each panel becomes the child of the one before and the widget goes into the
            // innermost, so all three clips act on it.
            panel = GameObject::Create("panel", parent)->AddComponent<UIPanel>();
            parent = &panel->gameObject();
        }
        widget = GameObject::Create("widget", parent)->AddComponent<ColorWidget>();
        widget->SetSize(200, 200);
        widget->SetColor({1, 0, 0, 1});
        // Around the centre, 40 x 64 leaves the columns 12 to 52 and 64 x 40 leaves the rows 12 to
        // 52. The turned texture keeps the rows above 32. So (32, 40) passes all three, while (10,
        // 40) fails the first and (32, 54) the second.
        panels[0]->SetSoftClip({0, 0}, {40, 64}, {});
        panels[1]->SetSoftClip({0, 0}, {64, 40}, {});
        panels[2]->SetTextureClip(half, {0, 0}, {64, 64});
        panels[2]->transform().SetLocalAngles({0, 0, 90});  // its right half is above now
    });
    m_world.Step();
    ExpectNear(At(32, 40), {255, 0, 0}, "inside all");
    ExpectNear(At(32, 24), {0, 0, 255}, "where the texture is clear");
    ExpectNear(At(10, 40), {0, 0, 255}, "outside the outermost");
    ExpectNear(At(32, 54), {0, 0, 255}, "outside the middle one");
    m_world.Do([&] { panels[0]->SetNoClip(); });
    ExpectNear(At(10, 40), {255, 0, 0}, "the outermost clips no more");
    // An area with next to no height hides everything; it must not be taken for a panel that
    // doesn't clip.
    m_world.Do([&] { panels[1]->SetSoftClip({0, 0}, {64, 0.0001f}, {}); });
    ExpectNear(At(32, 40), {0, 0, 255}, "closed");
    // The widget goes along with its panel, so only the texture clip is left, and (10, 54) lies in
    // its opaque half.
    m_world.Do([&] { panels[2]->gameObject().SetParent(nullptr, Keep::WORLD); });
    ExpectNear(At(10, 54), {255, 0, 0}, "taken out of them");
}

TEST_F(DrawPicture, TargetsAreReadBackWithoutAFrame) {
    m_world.Do([&] {
        // The target is 8 pixels high, so one unit is a pixel again. The square's lower left
        // corner lies at pixel (8, 4), which puts (12, 6) inside it, (3, 6) to its left and (12,
        // 1) below.
        m_camera->SetOrthographic(4);
        m_camera->SetClear(Camera::Clear::COLOR, {0, 0, 0, 0});
        AddSquare({1, 0.5f, 0, 0.5f})->transform().SetLocalPosition({16, 16, 0});  // its corner is the centre
    });
    for (int samples : {1, 4}) {
        std::shared_ptr<Texture> target = Texture::CreateTarget(16, 8, {.samples = samples});
        m_world.Do([&] { m_camera->SetTarget(target); });
        m_world.Step();  // no frame is shown
        m_world.Do([&] {
            // Drawing into a target does not change the pixels that GetPixel returns; they stay
            // empty until ReadBack fetches them.
            EXPECT_EQ(target->GetPixel(12, 6), Rgba(0, 0, 0, 0));
            EXPECT_TRUE(Drawing::instance().ReadBack(*target));
            const Rgba drawn = target->GetPixel(12, 6);
            ExpectNear(drawn, {255, 128, 0}, "colour without its alpha");
            // ExpectNear ignores alpha, so it is checked apart. The colour before it must be the
            // full (255, 128, 0) and not the half that blending over nothing leaves.
            EXPECT_NEAR(drawn.a, 128, 1);
            EXPECT_EQ(target->GetPixel(3, 6), Rgba(0, 0, 0, 0));
            EXPECT_EQ(target->GetPixel(12, 1), Rgba(0, 0, 0, 0));
        });
    }
}

// Three cameras follow a colour through three steps: one draws in the first step only, one in all, one films
// what the second drew in the second step.
TEST_F(DrawPicture, ALateFrameShowsTargetsAsTheirLastStepsLeftThem) {
    constexpr Color COLORS[] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {1, 1, 0, 1}};
    Camera* cameras[3];
    std::shared_ptr<Texture> targets[3];
    m_world.Do([&] {
        for (int i = 0; i < 3; ++i) {
            cameras[i] = GameObject::Create("filming")->AddComponent<Camera>();
            cameras[i]->SetOrthographic(8);
            // The depths -5, -4 and -3 make the second camera draw before the third, which
            // therefore films the colour of the same step.
            cameras[i]->SetDepth(static_cast<float>(i - 5));
            // With no layers a camera leaves just its clear colour in the target. The third sees
            // layer 1 only, where the filmed square lies, and the main camera sees only layer 0.
            cameras[i]->SetLayers(i == 2 ? 2 : 0);
            cameras[i]->SetTarget(targets[i] = Texture::CreateTarget(16, 16));
            SpriteRenderer* shown = AddSquare({}, {static_cast<float>(i * 20 - 20), 0});
            shown->SetSprite(Sprite::FromTexture(targets[i]));
        }
        SpriteRenderer* filmed = AddSquare({});
        filmed->SetSprite(Sprite::FromTexture(targets[1]));
        filmed->gameObject().SetLayer(1);
        m_camera->SetLayers(1);
    });
    for (int step = 0; step < 3; ++step) {
        m_world.Do([&] {
            for (Camera* camera : cameras) camera->SetClear(Camera::Clear::COLOR, COLORS[step]);
            cameras[0]->SetEnabled(step == 0);
            cameras[2]->SetEnabled(step == 1);
        });
        // No frame is drawn between the steps, so the first look at a pixel below has to make up
        // for what all three steps left to draw.
        m_world.Step();
    }
    ExpectNear(At(12, 32), {255, 0, 0}, "the first step");
    ExpectNear(At(32, 32), {255, 255, 0}, "the last one");
    ExpectNear(At(52, 32), {0, 255, 0}, "the second, filmed from another target");
}

// A hook gets the camera's picture as its source and draws the changed one to its destination. A
// component without a hook, like Nothing, must not break the chain, and two negatives in a row
// must give back the blue.
TEST_F(DrawPicture, ImageHooksAndScreenshots) {
    class Negative : public Component {
        void OnImage(ImagePass& pass) override {
            pass.Draw(pass.source, pass.destination, Material::Create("Zuzubell/ReverseRGB"));
        }
    };
    class Nothing : public Component {};
    std::shared_ptr<Screenshot> shot;
    m_world.Do([&] {
        m_camera->gameObject().AddComponent<Nothing>();
        m_camera->gameObject().AddComponent<Negative>();
        shot = Drawing::instance().TakeScreenshot();
    });
    ExpectNear(At(5, 5), {255, 255, 0}, "negative of blue");
    // The screenshot was asked for before any frame, and the one drawn for the check above
    // completes it, hook included.
    ASSERT_TRUE(shot->IsOver());
    EXPECT_EQ(shot->image.at(5, 5)[0], 255);
    m_world.Do([&] { m_camera->gameObject().AddComponent<Negative>(); });
    ExpectNear(At(5, 5), {0, 0, 255}, "negative of the negative");
}

// An unknown name, an empty text, bytes that are no text and an error directive must each lead to
// plain drawing. A working negative would turn the red into (0, 255, 255), so red shows that the
// replacement was used.
TEST_F(DrawPicture, ADamagedShaderFileDrawsAsPlain) {
    std::string warnings;
    for (const char* text : {"vec4 Draw() { return nonsense; }", "", "\xff\xfe}}}", "#error no\n"}) {
        m_display->ReplaceShader("negative", text);
        m_world.Do([&] {
            LogListeners() = Bind([&](const LogMessage& message) { warnings += message.text; });
            AddSquare({1, 0, 0, 1})->SetMaterial(Material::Create("Custom/TransparentNega"));
        });
        // Drops what was logged so far, so that the warning naming the shader must come from the
        // drawing itself.
        warnings.clear();
        ExpectNear(At(32, 32), {255, 0, 0}, text);
        EXPECT_NE(warnings.find("negative"), std::string::npos) << text;
    }
}

TEST_F(DrawPicture, OnlyChangedPixelsOfATextureAreCopied) {
    std::shared_ptr<Texture> paper = Texture::Create(32, 32, {255, 0, 0});
    m_world.Do([&] { AddSquare({})->SetSprite(Sprite::FromTexture(paper)); });
    ExpectNear(At(32, 32), {255, 0, 0}, "first");
    // The square starts at (16, 16), so paper pixel (i, i) is seen at (16 + i, 16 + i). The
    // untouched point (47, 17) is paper pixel (31, 1), just beside the last stroke.
    for (int i = 0; i < 32; ++i) paper->SetPixel(i, i, {0, 255, 0});
    ExpectNear(At(16, 16), {0, 255, 0}, "first of many strokes");
    ExpectNear(At(47, 47), {0, 255, 0}, "last of many strokes");
    ExpectNear(At(47, 17), {255, 0, 0}, "untouched");
    // The first look after the strokes copied them, so the frame of the third one has nothing left
    // to copy.
    EXPECT_EQ(m_display->Statistics().uploads, 0);
    paper->SetPixel(31, 0, {0, 0, 255});
    EXPECT_EQ(paper->Changes().size(), 1u) << "old strokes are copied again";
    ExpectNear(At(47, 16), {0, 0, 255}, "a later stroke");
}

// Two displays with worlds of their own take turns with one shared texture. Neither may disturb
// the other's drawing, and each must get every change of the texture, even one the other has
// already copied.
TEST(DrawScreens, PhonesDrawInTurns) {
    struct Seen {
        World world{{.screen = {.width = 8, .height = 8}}};
        std::unique_ptr<Display> display = Display::Offscreen(8, 8);
    };
    Seen seen[2];
    if (!seen[0].display || !seen[1].display) GTEST_SKIP() << "no pictures here";
    const std::shared_ptr<Texture> shared = Texture::Create(8, 8, {255, 255, 255});  // an asset of both
    for (int i = 0; i < 2; ++i) {
        seen[i].display->Attach(seen[i].world.phone());
        seen[i].world.Do([&] {
            GameObject::Create("camera")->AddComponent<Camera>();
            auto* sprite = GameObject::Create("sprite")->AddComponent<SpriteRenderer>();
            sprite->SetSprite(Sprite::FromTexture(shared));
            sprite->SetColor(i ? Color{1, 0, 0, 1} : Color{0, 1, 0, 1});
        });
    }
    for (int turn = 0; turn < 3; ++turn) {
        for (Seen& s : seen) s.world.Step(), s.display->Draw();
        // The first phone's sprite is green and the second's red, so channel 1 or 0 is the one
        // that must be full.
        for (int i = 0; i < 2; ++i) EXPECT_EQ(seen[i].display->TakePicture().at(4, 4)[i ? 0 : 1], 255);
    }
    // What one has copied is still news to the other.
    for (int x : {4, 5})
        for (int y : {4, 5}) shared->SetPixel(x, y, {0, 0, 0});
    // Only the first display copies the black block here. The next pixel then changes for both,
    // and the second display must still receive the block along with it.
    seen[0].display->Draw();
    shared->SetPixel(0, 0, {0, 0, 0});
    for (Seen& s : seen) s.display->Draw();
    // The untouched camera shows 2 units, so only the middle 2 x 2 pixels of the texture fill the
    // picture. Its upper right corner shows pixel (4, 4), blended with neighbours that are black
    // as well.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(seen[i].display->TakePicture().at(7, 0)[i ? 0 : 1], 0) << i;
}

TEST(DrawScreens, TwoScenesInOnePlaceAreDrawnOnceOnEveryShape) {
    for (Screen screen : {Screen{750, 1334}, Screen{1125, 2436}, Screen{1600, 2560}, Screen{1536, 2048}}) {
        std::string problem;
        std::unique_ptr<Display> display = Display::Offscreen(screen.width, screen.height, &problem);
        if (!display) GTEST_SKIP() << "no pictures here: " << problem;
        World world{{.screen = screen}};
        display->Attach(world.phone());
        world.Do([&] {
            // Both have half-clear widgets of 700 x 1300 and 100 x 100 on the same layer.
            for (int scene = 0; scene < 2; ++scene) {
                GameObject* panel = World::MakePanel();
                Camera* camera = panel->Parent()->Find("Camera")->GetComponent<Camera>();
                camera->SetDepth(static_cast<float>(scene));
                // The second camera clears only the depth, or it would wipe out what the first
                // scene has drawn.
                camera->SetClear(scene ? Camera::Clear::DEPTH : Camera::Clear::COLOR);
                auto* widget = GameObject::Create("Widget", panel)->AddComponent<ColorWidget>();
                widget->SetColor(scene ? Color{0, 1, 0, 0.5f} : Color{1, 0, 0, 0.5f});
                widget->SetSize(scene ? 100 : 700, scene ? 100 : 1300);
            }
        });
        world.Step();
        display->Draw();
        const Image picture = display->TakePicture();
        auto at = [&](float x, float y) {  // design pixels from the centre
            // The smaller ratio is the one at which the whole design fits. At 1536 x 2048 these
            // are 2.05 and 1.54, so the height decides; at 1125 x 2436 it is the width with 1.5.
            const float scale =
                std::min(static_cast<float>(screen.width) / 750, static_cast<float>(screen.height) / 1334);
            const uint8_t* p = picture.at(screen.width / 2 + static_cast<int>(x * scale),
                                          screen.height / 2 + static_cast<int>(y * scale));
            return Rgba(p[0], p[1], p[2]);
        };
        const std::string shape = std::to_string(screen.width) + " x " + std::to_string(screen.height);
        // Half red over black is 128, and half green over that leaves (64, 128, 0). Near the
        // corner there is only red, and 128 proves a single drawing, as a second would give about
        // 191. The point at 360 lies outside the widget's half width of 350.
        ExpectNear(at(0, 0), {64, 128, 0}, shape.c_str());
        ExpectNear(at(340, 640), {128, 0, 0}, shape.c_str());
        ExpectNear(at(360, 0), {0, 0, 0}, shape.c_str());
    }
}
