/*
 * Tries the tools that mini-games share in a small scene with a camera and one box. A test changes
 * the scene inside world.Do, lets time run with Pass or Step so that routines and tweens advance,
 * and then looks at what became of the box. Fingers come in through the simulated phone and reach
 * the tools by way of the camera. Callbacks hold references to locals of the test, so enough time
 * has to pass before those end.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/widget/HitBox.h"
#include "game/minigame/framework/toolbox/AverageDeltaTime.h"
#include "game/minigame/framework/toolbox/ExCamera.h"
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "tests/game/scene/SceneWorld.h"

using namespace game;

namespace {

// Component and toolbox in one, so that it can be its own ToolOwner and start the routines itself.
// The using-declaration opens mainCamera to the tests, which set it by hand.
class Tools : public Component, public MiniGameToolbox {
public:
    using MiniGameToolbox::mainCamera;

protected:
    Component& ToolOwner() override { return *this; }
    int32_t ToolMinigameId() const override { return 1; }
    bool ToolIsActivePlayer() const override { return true; }
};

struct ToolWorld : SceneWorld {
    Tools* tools = nullptr;
    GameObject* box = nullptr;

    explicit ToolWorld(Screen screen = {}) : SceneWorld("Host", screen) {
        Do([&] {
            GameObject* root = Util::CreateGameObject(nullptr, "Field");
            tools = root->AddComponent<Tools>();
            tools->mainCamera = Util::CreateObject<Camera>(root, "Camera");
            // Half the height of a screen of 1334 pixels, which makes one unit one pixel. The
            // finger tests reckon with that.
            tools->mainCamera->SetOrthographic(667.0f);
            box = Util::CreateGameObject(root, "Box");
            // Around (20, 30) this covers -30 to 70 across and 0 to 60 upwards.
            box->AddComponent<HitBox>()->SetSize({100.0f, 60.0f, 0.0f});
            box->transform().SetLocalPosition({20.0f, 30.0f, 5.0f});
        });
    }
};

}  // namespace

TEST(Toolbox, ATreeIsPutBackWhateverAMovedPartHangsOn) {
    ToolWorld world;
    GameObject *hand = nullptr, *sword = nullptr, *sheath = nullptr;
    GameObjectRewinder* rewinder = nullptr;
    world.Do([&] {
        hand = Util::CreateGameObject(world.box, "Hand");
        sheath = Util::CreateGameObject(world.box, "Sheath");
        sword = Util::CreateGameObject(sheath, "Sword");
        sword->transform().SetLocalPosition({3.0f, 4.0f});
        sword->AddComponent<ColorWidget>()->SetSize(8, 90);
        MyTween::Add(hand, 0.2f, 0.0f, MyTween::Loop::PING_PONG_LOOP)->Scale({1.1f, 1.1f, 1.0f});  // for ever
        rewinder = world.box->AddComponent<GameObjectRewinder>()->SetupAllChildObject();
        // The restore point has to come after the tree is built and before anything below disturbs
        // it.
        rewinder->MakeRestorePoint(true);

        sword->SetParent(hand, Keep::WORLD);
        sword->GetComponent<ColorWidget>()->SetSize(8, 20);
        sword->GetComponent<ColorWidget>()->SetAlpha(0.0f);
        // This tween would run for a second and is still under way at the restore. The second Pass
        // shows that it no longer drags the sword off.
        MyTween::Move(sword, {500.0f, 0.0f}, 1.0f);
        sheath->SetActive(false);
    });
    world.Pass(0.3f);
    world.Do([&] { rewinder->Restore(true); });
    world.Pass(0.3f);
    EXPECT_EQ(sword->Parent(), sheath);
    EXPECT_TRUE(sword->IsActive());
    EXPECT_EQ(sword->transform().LocalPosition(), Vec3(3.0f, 4.0f));
    EXPECT_EQ(sword->GetComponent<ColorWidget>()->Height(), 90);
    EXPECT_EQ(sword->GetComponent<ColorWidget>()->Alpha(), 1.0f);
    // The endless tween was there before the restore point, so the restore must leave it running.
    EXPECT_TRUE(hand->GetComponent<MyTween>()->IsPlaying());
}

TEST(Toolbox, ShakesEndWhereTheyBegan) {
    ToolWorld world;
    const Vec3 place = world.box->transform().LocalPosition();
    world.Do([&] {
        world.tools->StartRoutine(Tools::ObjVibration(world.box, {0.0f, 1.0f}, 0.3f, 1.0f, 0.0f));
        // StartRoutine runs the first piece at once: the box has moved before any step.
        EXPECT_LT(world.box->transform().LocalPosition().y, place.y);  // first against the direction
    });
    world.Pass(0.5f);
    // Compared exactly: a shake that merely added its swings up and down could leave a rounding
    // error behind.
    EXPECT_EQ(world.box->transform().LocalPosition(), place);
    world.Do([&] { world.tools->StartRoutine(Tools::ShakeInPlace(world.box, 0.3f, 1.0f, 2.0f, 7.0f)); });
    EXPECT_NE(world.box->transform().LocalPosition(), place);
    world.Pass(0.5f);
    EXPECT_EQ(world.box->transform().LocalPosition(), place);
    EXPECT_EQ(world.box->transform().LocalAngles(), Vec3());
}

TEST(Toolbox, ProgressBeginsAtNothingAndEndsWithAll) {
    ToolWorld world;
    // No duration, one shorter than a frame, and an ordinary one. Without any duration the first
    // value is already 1; a very short one must still report 0 before it.
    for (float duration : {0.0f, 0.001f, 0.5f}) {
        std::vector<float> seen;
        world.Do([&] {
            world.tools->StartRoutine(
                Tools::Progress(duration, Bind([&](float part) { seen.push_back(part); })));
        });
        world.Pass(1.0f);
        ASSERT_FALSE(seen.empty());
        EXPECT_EQ(seen.front(), duration > 0.0f ? 0.0f : 1.0f);
        EXPECT_EQ(seen.back(), 1.0f);
        EXPECT_TRUE(std::is_sorted(seen.begin(), seen.end()));
    }
}

TEST(Toolbox, BalloonsComeAndGo) {
    ToolWorld world;
    int called = 0;
    // The balloon lasts a second: after 0.8 it has its full size to within a hundredth, after 2.3
    // it has shrunk to nothing. The result tells whether the box is still switched on.
    const auto pop = [&](auto control) {
        world.Do([&] { control(world.box, 1.0f, Bind([&] { ++called; })); });
        world.Pass(0.8f);
        EXPECT_LT(Length(world.box->transform().LocalScale() - Scale(1.0f)), 0.01f);
        world.Pass(1.5f);
        EXPECT_EQ(world.box->transform().LocalScale(), Vec3());
        return world.box->ActiveSelf();
    };
    // This one leaves the box active, the next switches it off, so the order matters: both use the
    // same box.
    EXPECT_TRUE(pop(&Tools::Common_BalloonControl));
    EXPECT_FALSE(pop(&Tools::Common_FukidashiControl));
    EXPECT_EQ(called, 2);
}

// A bow that is drawn and let go within one step.
TEST(Toolbox, ASoundThatIsStoppedAtOnceStaysSilent) {
    ToolWorld world;
    world.Do([&] {
        world.tools->PlayLoopSeControll(SoundManager::SeType::JONES_DRAWING);
        EXPECT_TRUE(world.tools->IsPlaySeControll(SoundManager::SeType::JONES_DRAWING));
        world.tools->StopSeControll(SoundManager::SeType::JONES_DRAWING);
    });
    world.Pass(0.1);
    world.Do([&] { EXPECT_FALSE(world.tools->IsPlaySeControll(SoundManager::SeType::JONES_DRAWING)); });
}

TEST(Toolbox, ThrownThingsLandOnTheirTarget) {
    ToolWorld world;
    // With the same x as the start there is no way across, so a curve reckoned per unit of x would
    // divide by zero.
    for (Vec3 target : {Vec3{300.0f, -40.0f, 2.0f}, Vec3{20.0f, 90.0f}}) {  // the second one straight above
        world.Do([&] {
            world.box->transform().SetLocalPosition({20.0f, 30.0f});
            world.tools->StartRoutine(Tools::ParabolicMove(world.box, target, 60.0f, 0.5f));
        });
        world.Pass(0.25f);
        // Halfway in time. The straight line to the first target would be at (30 - 40) / 2 = -5
        // here, so a height above 31 proves the arc.
        EXPECT_GT(world.box->transform().LocalPosition().y, 31.0f);
        world.Pass(0.5f);
        EXPECT_EQ(world.box->transform().LocalPosition(), target);
    }
}

TEST(Toolbox, FingersAreSeenByTheMainCamera) {
    ToolWorld world;
    // Counts the steps in which the box is tapped while a finger stays down for three. A tap
    // belongs to the moment of touching, so a hit gives 1, not 3.
    const auto taps = [&](Vec2 at) {
        int seen = 0;
        world.phone().Finger(1, TouchPhase::BEGAN, at);
        for (int step = 0; step < 3; ++step) {
            world.Step();
            world.Do([&] { seen += world.tools->IsTapObj(*world.box); });
        }
        world.Do([&] { EXPECT_TRUE(world.tools->isTouching() && !world.tools->isTouchUp()); });
        world.phone().Finger(1, TouchPhase::ENDED, at);
        world.Step();
        return seen;
    };
    // The middle of the screen is 0, 0; one pixel is one unit.
    EXPECT_EQ(taps({375.0f + 65.0f, 667.0f + 55.0f}), 1);
    // 75 lies just beyond the box's right side at 70, whereas the 65 above is within it.
    EXPECT_EQ(taps({375.0f + 75.0f, 667.0f + 30.0f}), 0);
    world.Step(2);
    world.Do([&] { EXPECT_TRUE(world.tools->isTouchUp()); });  // without any finger, too
}

// Who was there too early holds nothing, and is told so. The thing ends where it stood, also when it is taken
// in the middle of a shake, however far that has just swung it.
class ShakenThing : public testing::TestWithParam<int> {};
// How many steps the early finger stays, so that the shake is broken off at different points of
// its swing.
INSTANTIATE_TEST_SUITE_P(Toolbox, ShakenThing, testing::Values(4, 7, 10, 13));

TEST_P(ShakenThing, ShakesUnderAFingerThatDoesntHoldItAndEndsWhereItStood) {
    constexpr Vec2 ON_IT{375.0f + 20.0f, 667.0f + 30.0f};
    ToolWorld world;
    const Vec3 place = world.box->transform().LocalPosition();
    Grip grip;
    bool isHeld = false, hasMoved = false;
    const auto steps = [&](int count) {
        for (int step = 0; step < count; ++step) {
            world.Step();
            // isHeld keeps the latest answer, while hasMoved remembers any shift since the start.
            world.Do([&] { isHeld = grip.Await(); });
            hasMoved = hasMoved || world.box->transform().LocalPosition() != place;
        }
    };
    world.Do([&] { grip = Grip(*world.box, *world.tools->mainCamera); });
    steps(3);
    EXPECT_FALSE(hasMoved);
    world.phone().Finger(1, TouchPhase::BEGAN, ON_IT);
    // The finger comes down while nobody calls Await, so it is already there when the asking goes
    // on: that is the finger that is too early.
    world.Step(2);
    steps(GetParam());
    EXPECT_TRUE(hasMoved);
    EXPECT_FALSE(isHeld);
    world.phone().Finger(1, TouchPhase::ENDED, ON_IT);
    steps(2);
    // Lifting and touching anew is what counts, and a single step is enough for the grip to take
    // hold, with the box back at its place.
    world.phone().Finger(1, TouchPhase::BEGAN, ON_IT);
    steps(1);
    EXPECT_TRUE(isHeld);
    EXPECT_EQ(world.box->transform().LocalPosition(), place);
}

TEST(Toolbox, NarrowScreensSeeAsMuchFromSideToSide) {
    const auto view = [](Screen screen) {
        ToolWorld world(screen);
        float degrees = 0.0f;
        world.Do([&] {
            degrees = Tools::CalFieldOfView(60.0f);
            Tools::CalScreenPos();
            EXPECT_NEAR(Tools::screenPos(Tools::ScrPos::TopRight).x, 375.0f, 1.0f);
            EXPECT_NEAR(Tools::screenRatio(), 750.0f / static_cast<float>(screen.width), 0.001f);
        });
        // Half the width that is seen at distance 1: the tangent of half the vertical angle times
        // width over height. The narrower screen therefore needs the larger angle for the same
        // result.
        return std::tan(degrees * 0.5f * PI / 180.0f) * static_cast<float>(screen.width) /
               static_cast<float>(screen.height);
    };
    EXPECT_NEAR(view({.width = 750, .height = 1334}), view({.width = 1080, .height = 2400}), 0.001f);
}

TEST(Toolbox, TheCameraFollowsWithinItsLimits) {
    ToolWorld world;
    world.Do([&] {
        ExCamera camera(world.box);
        const auto x = [&] { return world.box->transform().LocalPosition().x; };
        // Set by hand, because all the Exec calls happen within one Do and no frame passes between
        // them.
        camera.averageDeltaTime = 1.0f / 60.0f;
        camera.SetLimitPos(ExCamera::Axis::X, ExCamera::Limit::Lower, 0.0f);
        camera.SetLimitPos(ExCamera::Axis::X, ExCamera::Limit::Upper, 100.0f);
        camera.SetPos({50.0f, 0.0f});
        camera.Exec();
        EXPECT_EQ(x(), 50.0f);
        camera.pos.x = 500.0f;
        camera.Exec();
        // One Exec covers a twentieth of the way that is left: 50 + 450 * 0.05 = 72.5. The next
        // ones soon pass 100, where the upper limit holds x.
        EXPECT_NEAR(x(), 50.0f + 450.0f * 0.05f, 0.01f);
        for (int i = 0; i < 60; ++i) camera.Exec();
        EXPECT_EQ(x(), 100.0f);
        camera.Shake({10.0f, 10.0f}, {1.0f, 1.0f});
        for (int i = 0; i < 11; ++i) camera.Exec();
        // The shake is added to a camera that stands at its limit, and x must still be 100
        // afterwards.
        EXPECT_EQ(x(), 100.0f);
    });
}

TEST(Toolbox, EveryBlendModeHasItsLook) {
    // Goes through the enum itself, so a new mode without a shader fails here.
    for (Tools::BlendMode blend : Tools::GetEnumVals<Tools::BlendMode>())
        EXPECT_TRUE(Tools::FindShader(blend));
}

TEST(Toolbox, MeasuresTextsByTheirLongestLine) {
    struct Row {
        std::string_view text;
        int32_t lines;
        float width, characters;
    };
    // A wide character counts 1 and a Latin letter 0.5: four wide ones make 4.0 against 3.0 for
    // six letters. With false, each character counts 1 and the six letters win. The empty text
    // still has one line.
    for (const Row& row :
         {Row{"", 1, 0.0f, 0.0f}, Row{"チキン度\nabcdef", 2, 4.0f, 6.0f}, Row{"あ\n\nいa", 3, 1.5f, 2.0f}}) {
        EXPECT_EQ(Tools::GetLine(row.text), row.lines) << row.text;
        EXPECT_EQ(Tools::GetStrLength(row.text), row.width) << row.text;
        EXPECT_EQ(Tools::GetStrLength(row.text, false), row.characters) << row.text;
    }
}
