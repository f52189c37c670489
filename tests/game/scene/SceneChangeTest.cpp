// Scenes come and go: what is left of them, what lies over what, and what they know about the screen.
#include <gtest/gtest.h>

#include <map>
#include <mutex>

#include "engine/draw/Display.h"
#include "engine/draw/Sprite.h"
#include "engine/kernel/Log.h"
#include "game/scene/TransitionController.h"
#include "tests/game/scene/SceneWorld.h"

using namespace engine;
using namespace game;

namespace {

// Knows which of the assets that it gave away are still held.
class WatchedStore : public ResourceStore {
public:
    // Notes only a weak pointer, so the watching itself keeps nothing alive. The address is the
    // key: an asset loaded twice counts once, and a new asset at the address of a dead one takes
    // over its entry. A failed load is passed on but not noted.
    std::shared_ptr<const void> Load(std::type_index type, std::string_view path) override {
        auto asset = m_store.Load(type, path);
        if (asset) m_given[asset.get()] = asset;
        return asset;
    }
    void ReleaseUnused() override { m_store.ReleaseUnused(); }
    // Entries whose asset has died are dropped first, so the size left is the number of assets
    // that somebody still holds.
    std::size_t Held() {
        std::erase_if(m_given, [](const auto& entry) { return entry.second.expired(); });
        return m_given.size();
    }

private:
    AssetStore m_store{AssetStore::PackFolder()};
    std::map<const void*, std::weak_ptr<const void>> m_given;
};

// Counts the object itself and everything below it, so an object without children gives 1.
int CountObjects(const GameObject& object) {
    int count = 1;
    for (const GameObject* child : object.Children()) count += CountObjects(*child);
    return count;
}

}  // namespace

// The world starts in the Room; odd changes lead to the Hall and even ones back. Both censuses,
// after changes 10 and 100, are therefore taken in the Room and can be compared number by number.
// Anything that a change leaves behind would be there ninety changes more often in the second one.
TEST(SceneChange, AHundredLeaveNothingBehind) {
    auto store = std::make_shared<WatchedStore>();
    SceneWorld world("Room", {}, store);
    struct Census {
        int objects = 0;
        std::size_t assets = 0;
    } early, late;
    std::weak_ptr<const Texture> texture;
    Ref<StageController> old;
    for (int change = 1; change <= 100; ++change) {
        const bool toHall = change % 2 == 1;
        // Taken before the change, while the leaving controller is still the current one. After
        // the change this reference must have become empty, which shows that the controller is
        // gone.
        world.Do([&] { old = SceneWorld::Current(); });
        ASSERT_TRUE(world.GoTo(toHall ? "Hall" : "Room")) << change;
        // The checks come twenty steps after the arrival, not in the same frame.
        world.Step(20);
        world.Do([&] {
            EXPECT_FALSE(old);
            EXPECT_EQ(*TransitionController::m_prevScene, toHall ? "Room" : "Hall");
            EXPECT_EQ(BaseSceneController::controllerCount(), 1);
            // The Hall leaves a weak pointer to its texture, and the next change, back to the
            // Room, expects it to be dead. The atlas itself is a local of this block, so the test
            // doesn't hold it across the change.
            if (toHall) {
                auto atlas = BaseSceneController::LoadResAtlas("AtlasMenuOnline");  // only the hall has it
                texture = AtlasTexture(atlas, 0);
            } else {
                EXPECT_TRUE(texture.expired()) << "change " << change;
            }
            // Leaves only the lambda, not the loop: the other changes are checked too but not
            // counted.
            if (change != 10 && change != 100) return;
            Census& census = change == 10 ? early : late;
            for (const GameObject* root : Scenes::Roots()) census.objects += CountObjects(*root);
            census.assets = store->Held();
        });
    }
    EXPECT_EQ(early.objects, late.objects);
    EXPECT_EQ(early.assets, late.assets);
    // Two empty censuses would also be equal, so this makes sure that there was something to
    // count.
    EXPECT_GT(late.objects, 100);
}

// The screen is covered by a wipe before the unknown scene is asked for, as it would be in a real
// change. Afterwards the player must still be in the Room with the wipe gone, or he would be left
// behind a covered screen.
TEST(SceneChange, APlayerStaysWhereAnUnknownSceneIsAskedFor) {
    int warnings = 0;  // outlives the phone, which writes its log to the end
    SceneWorld world("Room");
    RoutineHandle others[2];
    world.Do([&] {
        LogListeners() +=
            Bind([&](const LogMessage& message) { warnings += message.type == LogType::WARNING; });
        auto* wipe = ScreenWipeEffect::instance();
        // The routine belongs to the wipe and not to the scene's controller.
        wipe->StartRoutine(wipe->Show(ScreenWipeEffect::WipeType::ROCKET_UP, false));
    });
    world.Pass(1.0f);
    world.Do([&] {
        ASSERT_TRUE(ScreenWipeEffect::instance()->m_showFlg());
        auto atlas = BaseSceneController::LoadResAtlas("UI");
        // The atlas is asked for before and after the failed change: the same one must come back,
        // so a refused scene must not cost the present one its assets.
        SceneWorld::Current()->LoadScene("Nowhere");
        EXPECT_EQ(BaseSceneController::LoadResAtlas("UI"), atlas);
        StageController* room = SceneWorld::Current();
        others[0] = room->StartRoutine(room->AddScene("Nowhere"));
        others[1] = room->StartRoutine(room->RemoveScene("Nowhere"));
    });
    world.Pass(1.0f);
    world.Do([&] {
        // Three requests name the unknown scene, but two warnings are expected. The added and the
        // removed scene must also end their routines, since a caller waiting for them would
        // otherwise hang.
        EXPECT_EQ(warnings, 2);
        for (const RoutineHandle& routine : others) EXPECT_FALSE(routine.IsRunning());
        EXPECT_EQ(Scenes::Active()->Name(), "Room");
        EXPECT_TRUE(SceneWorld::Current());
        EXPECT_FALSE(ScreenWipeEffect::instance()->m_showFlg());
    });
}

// A running game, the host's dialog over it, the wipe over both, the fade over all; each drawn once.
TEST(SceneChange, TwoScenesLieOverEachOtherInOrderOnEveryShape) {
    for (Screen screen : {Screen{750, 1334}, Screen{1125, 2436, {0, 102, 0, 132}}, Screen{1600, 2560},
                          Screen{1536, 2048, {60, 40, 60, 40}}}) {
        std::string problem;
        auto display = Display::Offscreen(screen.width, screen.height, &problem);
        // Skipping returns from the whole test, so a machine that can't draw offscreen tries no
        // further shape.
        if (!display) GTEST_SKIP() << "no pictures here: " << problem;
        SceneWorld world("Host", screen);
        display->Attach(world.phone());
        SCOPED_TRACE(std::to_string(screen.width) + " x " + std::to_string(screen.height));

        auto add = [](GameObject* panel, Color color, int width, int height) {
            auto* widget = Util::CreateObject<ColorWidget>(panel, "Widget");
            widget->SetColor(color);
            widget->SetSize(width, height);
        };
        Image picture;
        // Moves the world on, draws it and keeps the picture that expect() reads. Call it after
        // every change, or the old picture is checked again.
        auto shoot = [&] {
            world.Step();
            display->Draw();
            picture = display->TakePicture();
        };
        // The place is counted in pixels of the picture from its middle, not in units of the
        // layout. Each colour channel may be off by 2, which leaves room for rounding in the
        // blending.
        auto expect = [&](const char* what, Vec2 place, Rgba color) {
            const uint8_t* p = picture.at(screen.width / 2 + static_cast<int>(place.x),
                                          screen.height / 2 + static_cast<int>(place.y));
            const int off =
                std::max({std::abs(p[0] - color.r), std::abs(p[1] - color.g), std::abs(p[2] - color.b)});
            EXPECT_LE(off, 2) << what << ": " << int{p[0]} << " " << int{p[1]} << " " << int{p[2]};
        };

        StageController* host = nullptr;
        world.Do([&] {
            host = SceneWorld::Current();
            host->m_cam->SetDepth(1000.0f);
            UIPanel* dialogs = host->CreateUIPanel("PanelSystem");
            dialogs->gameObject().SetLayer(ConstantsLayerName::L_DIALOG_ID);
            dialogs->SetDepth(1500);
            dialogs->SetSortingOrder(1500);
            add(&dialogs->gameObject(), {1, 0, 0, 0.5f}, 200, 200);
            // The scene arrives over several steps, so the test has to wait for the second
            // controller before it looks for "Game".
            host->StartRoutine(host->AddScene("Game"));
        });
        ASSERT_TRUE(world.StepUntil([] { return BaseSceneController::controllerCount() == 2; }));
        world.Do([&] {
            Scene* game = Scenes::Find("Game");
            add(game->Roots().front()->Find("UI Root/PanelDefault"), {0, 1, 0, 0.5f}, 740, 1300);
        });
        shoot();
        // Four pixels in from the picture's corner; with its negative it checks two opposite
        // corners, also outside the safe area.
        const Vec2 corner{static_cast<float>(screen.width) * 0.5f - 4.0f,
                          static_cast<float>(screen.height) * 0.5f - 4.0f};
        // Half green over black gives 0, 128, 0, and half red over that gives 128, 64, 0. With the
        // layers the other way round red and green would change places.
        expect("dialog over the game", {}, {128, 64, 0});
        // Must lie beside the dialog but on the game's panel. On 1600 x 2560 a unit is about 1.92
        // pixels, so the dialog ends 192 pixels from the middle and 200 is just outside.
        expect("the game", {-200, 0}, {0, 128, 0});

        world.Do([&] {
            auto* wipe = ScreenWipeEffect::instance();
            host->StartRoutine(wipe->Show(ScreenWipeEffect::WipeType::CHICKEN_ROT_BRIGHT, true));
        });
        world.Pass(1.5f);
        shoot();
        for (Vec2 place : {Vec2{}, corner, -corner}) expect("wipe", place, {16, 31, 66});
        world.Do([&] { host->SetFadeAlpha(0.5f); });
        shoot();
        // Half white over the wipe's 16, 31, 66: (16 + 255) / 2 = 135.5, read as 136, and likewise
        // 143 and 161.
        for (Vec2 place : {Vec2{}, corner, -corner}) expect("fade", place, {136, 143, 161});
    }
}

// The view is at least 750 x 1334 units, and the side with room to spare grows. 1125 x 2436 has
// 1.5 pixels to a unit, so it is 1624 high; its insets of 102 and 132 take 156 units and leave
// 1468. 1600 x 2560 gives a width of 833.75, expected as 834, while 1536 x 2048 gives 1000.5,
// expected as 1000: a fraction is not simply cut off, nor a half always rounded up.
TEST(SceneChange, ScenesKnowTheVisibleAndTheSafeArea) {
    struct {
        Screen screen;
        int width, height;
        int safeWidth, safeHeight;
        float top, right;  // of the safe area, from the centre
    } cases[] = {
        {{750, 1334}, 750, 1334, 750, 1334, 667.0f, 375.0f},
        {{1125, 2436, {0, 102, 0, 132}}, 750, 1624, 750, 1468, 700.0f, 375.0f},
        {{1600, 2560}, 834, 1334, 834, 1334, 667.0f, 417.0f},
        {{1536, 2048, {48, 0, 48, 0}}, 1000, 1334, 938, 1334, 667.0f, 453.375f},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.screen.width) + " x " + std::to_string(c.screen.height));
        SceneWorld world("Game", c.screen);
        world.Do([&] {
            using Base = BaseSceneController;
            EXPECT_EQ(Base::ViewWidth(), c.width);
            EXPECT_EQ(Base::ViewHeight(), c.height);
            EXPECT_EQ(Base::ViewWidthSafeArea(0), c.safeWidth);
            EXPECT_EQ(Base::ViewHeightSafeArea(0), c.safeHeight);
            // With 1 as argument the insets are left out of account and the whole height comes
            // back.
            EXPECT_EQ(Base::ViewHeightSafeArea(1), c.height);
            EXPECT_FLOAT_EQ(Base::SafeAreaTopHeight(0), c.top);
            EXPECT_FLOAT_EQ(Base::SafeAreaRightWidth(0), c.right);
        });
    }
}

// Three panels ask for the same name: the first keeps it, the next ones get "_1" and "_2".
// Removing the first must therefore free just "Panel".
TEST(SceneChange, PanelsAreFoundByNamesOfTheirOwn) {
    SceneWorld world("Game");
    world.Do([] {
        StageController* screen = SceneWorld::Current();
        UIPanel* panels[3];
        // A reference to the pointer, so that the loop fills the array.
        for (UIPanel*& panel : panels) {
            panel = screen->CreateUIPanel("Panel");
            screen->AddUIPanel(panel);
        }
        EXPECT_EQ(panels[2]->gameObject().Name(), "Panel_2");
        EXPECT_EQ(screen->GetUIPanel("Panel_1"), panels[1]);
        EXPECT_FALSE(screen->ExistUIPanel("PanelFade"));
        // Asking has a side effect: a panel that exists but was not yet known is noted, so the
        // same question to ExistUIPanel() is answered differently before and after this line.
        EXPECT_TRUE(screen->GetUIPanel("PanelFade"));  // looked for and noted
        EXPECT_TRUE(screen->ExistUIPanel("PanelFade"));
        screen->RemoveUIPanel(panels[0]);
        EXPECT_FALSE(screen->ExistUIPanel("Panel"));
        EXPECT_FALSE(screen->GetUIPanel("Nothing"));
    });
}
