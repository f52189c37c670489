// The wipe outlives those who start it.
#include <gtest/gtest.h>

#include "game/ui/CommonSprite.h"
#include "tests/game/scene/SceneWorld.h"

using namespace engine;
using namespace game;
using WipeType = ScreenWipeEffect::WipeType;

// For every type the wipe is started by an object that is destroyed while it runs, once to cover
// and once to uncover. A scene change lies between the two, so the wipe must also keep its covered
// state from one scene to the next.
TEST(ScreenWipe, EndsWithoutItsCallerAndTheNextSceneUncoversIt) {
    for (WipeType type : EnumValues<WipeType>()) {
        SCOPED_TRACE(std::string(EnumName(type)));
        SceneWorld world("Game");
        // Takes a function that makes the routine, so the same steps serve for Show() and Hide().
        auto startAndVanish = [&](auto make) {
            world.Do([&] {
                GameObject* caller = GameObject::Create("Caller");
                auto* component = caller->AddComponent<Widget>();
                component->StartRoutine(make(ScreenWipeEffect::instance()));
            });
            world.Step(10);
            world.Do([] {
                // Makes sure that the caller vanishes in the middle of the movement; after the end
                // the test would show nothing.
                EXPECT_TRUE(ScreenWipeEffect::instance()->m_animeFlg());
                Scenes::FindObject("Caller")->Destroy();
            });
            world.Pass(1.5f);
        };
        startAndVanish([&](ScreenWipeEffect* wipe) { return wipe->Show(type, false); });
        world.Do([] {
            EXPECT_TRUE(ScreenWipeEffect::instance()->m_showFlg());
            EXPECT_FALSE(ScreenWipeEffect::instance()->m_animeFlg());
        });
        ASSERT_TRUE(world.GoTo("Host"));
        startAndVanish([](ScreenWipeEffect* wipe) { return wipe->Hide(); });
        world.Do([] {
            EXPECT_FALSE(ScreenWipeEffect::instance()->m_showFlg());
            EXPECT_FALSE(ScreenWipeEffect::instance()->m_animeFlg());
        });
    }
}

TEST(ScreenWipe, RefusesWhatDoesNotFitAndTellsWhenItTakesLong) {
    SceneWorld world("Game");
    auto run = [&](auto make) {
        world.Do([&] {
            auto* wipe = ScreenWipeEffect::instance();
            SceneWorld::Current()->StartRoutine(make(wipe));
        });
    };
    auto expect = [&](const char* what, bool covered, bool loading) {
        world.Do([&] {
            auto* wipe = ScreenWipeEffect::instance();
            EXPECT_EQ(wipe->m_showFlg(), covered) << what;
            EXPECT_EQ(wipe->gameObject().Find("Loading")->IsActive(), loading) << what;
        });
    };
    // Nothing is covered yet, so Hide() must not start any movement.
    run([](auto* wipe) { return wipe->Hide(); });
    world.Do([] { EXPECT_FALSE(ScreenWipeEffect::instance()->m_animeFlg()); });
    run([](auto* wipe) { return wipe->Show(WipeType::ROCKET_DOWN, false); });
    world.Step(5);
    // Five steps into the covering this comes too early: it is dropped, not kept for later, and
    // the screen is still covered a second afterwards.
    run([](auto* wipe) { return wipe->Hide(); });
    world.Pass(1.0f);
    expect("hidden too early", true, false);
    run([](auto* wipe) { return wipe->Show(WipeType::CHICKEN_LINE_HUE, false); });
    // A second Show() over a covered screen changes nothing. The type kept is ROCKET although
    // ROCKET_DOWN was asked for.
    world.Do([] { EXPECT_EQ(ScreenWipeEffect::instance()->m_wt(), WipeType::ROCKET); });
    // With the second from before, the cover has now been up for more than 2 seconds in all, and
    // the loading sign appears.
    world.Pass(1.1f);
    expect("after 2 s", true, true);
    run([](auto* wipe) { return wipe->Hide(); });
    // The loading sign goes as soon as the uncovering starts, but the screen counts as covered
    // until the movement is over.
    world.Pass(0.2f);
    expect("uncovering", true, false);
    world.Pass(0.8f);
    expect("clear", false, false);
}

TEST(ScreenWipe, CoversAWindowThatGrows) {
    for (WipeType type : {WipeType::CHICKEN_LINE_HUE, WipeType::ROCKET}) {
        SceneWorld world("Game");
        world.Do([&] {
            auto* wipe = ScreenWipeEffect::instance();
            wipe->StartRoutine(wipe->Show(type, false));
        });
        world.Pass(2.0f);
        // The window grows only after the wipe has come to rest, so its pieces must be fitted
        // again without a new Show(). At 2000 x 1334 the view reaches from -1000 to 1000.
        world.Do([] { Phone::Current().Resize({.width = 2000, .height = 1334}); });
        world.Step(2);
        world.Do([&] {
            float left = 0.0f, right = 0.0f;
            const GameObject* root =
                ScreenWipeEffect::instance()->gameObject().Find("Root" + std::string(EnumName(type)));
            // Finds the outermost edges of the pieces; each reaches half its width to both sides
            // of its position.
            for (const CommonSprite* fill : root->GetComponentsBelow<CommonSprite>()) {
                const float x = fill->transform().LocalPosition().x;
                const float half = static_cast<float>(fill->width()) * 0.5f;
                left = std::min(left, x - half);
                right = std::max(right, x + half);
            }
            EXPECT_LE(left, -1000.0f) << EnumName(type);
            EXPECT_GE(right, 1000.0f) << EnumName(type);
        });
    }
}
