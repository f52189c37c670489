/*
 * Puts single screen parts into a small scene and checks how they lay themselves out and react to
 * time and touch. PartsScreen builds that scene with the packed assets; a test gets its part
 * inside Do, then lets time pass or taps, and reads the part's state. SetDepth and SetSortingOrder
 * take the first layer a part may use and return the next free one, so the expected numbers also
 * tell how many layers it takes up.
 */
#include <gtest/gtest.h>

#include "engine/AssetStore.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Util.h"
#include "game/ui/LoadingObject2.h"
#include "game/ui/TouchRipple.h"
#include "game/ui/UIFukidashiObject.h"
#include "game/ui/UIScreenTapObject.h"
#include "game/ui/UIUneUneShadow.h"
#include "tests/harness/World.h"

using namespace engine;
using namespace game;

namespace {

struct PartsScreen {
    World world{{.resources = std::make_shared<AssetStore>(AssetStore::PackFolder())}};
    GameObject* panel = nullptr;

    PartsScreen() {
        world.Do([&] {
            auto* root = Util::CreateObject<UIRoot>(nullptr, "UI Root");
            Util::CreateObject<Camera>(&root->gameObject(), "Camera")
                ->gameObject()
                .AddComponent<EventCamera>();
            panel = &Util::CreateObject<UIPanel>(&root->gameObject(), "Panel")->gameObject();
        });
    }
};

}  // namespace

TEST(Balloon, IsSkewedByItsFactors) {
    PartsScreen screen;
    screen.world.Do([&] {
        auto* balloon = Util::CreateObject<UIFukidashiObject>(screen.panel, "Balloon");
        balloon->Init(true);
        auto at = [&](const char* path) {
            return balloon->gameObject().Find(path)->transform().LocalPosition();
        };
        struct Row {
            const char* path;
            Vec3 place;
        };
        balloon->TestVertPos(0);
        balloon->TestVertPos(2);
        for (const Row& row :
             {Row{"Root White/vertTL", {-150, 104}}, Row{"Root White/vertTR", {142.5f, 80}},
              Row{"Root White/vertBL", {-141, -80}}, Row{"Root White/vertBR", {150, -68}},
              Row{"Root White/edgeTL", {-137, 94.4f}}, Row{"Root White/edgeBR", {135.3f, -60}},
              Row{"Root Shadow/vertTL", {-165, 123.5f}}, Row{"Root Shadow/vertBR", {165, -80.75f}},
              Row{"Root White/arrow", {0, -69}}, Row{"Root Shadow/arrow", {20, -69}}})
            EXPECT_LT(Length(at(row.path) - row.place), 0.01f) << row.path;
        // The arrow sits 11 above the lower edge. Before, that is -80 + 11 = -69; a height of 189
        // halves to a whole 94, which gives -94 + 11 = -83.
        balloon->SetSize(300, 189);
        EXPECT_EQ(at("Root White/arrow"), Vec3(0, -83));
        balloon->FlipArrow(UIBasicSprite::Flip::HORIZONTALLY);
        // The shadow's arrow was 20 to the right of the white one; flipped, it lies 20 to the
        // left, so x is 5 - 20 = -15.
        balloon->SetArrowParam({5, 6}, 0);
        EXPECT_EQ(at("Root Shadow/arrow"), Vec3(-15, 6));
        EXPECT_EQ(balloon->SetDepth(5), 24);
        EXPECT_EQ(balloon->m_labelMsg->textLabel->Depth(), 23);
    });
}

TEST(Loading, TypesItsNewestTextOnly) {
    PartsScreen screen;
    LoadingObject2* loading = nullptr;
    auto text = [&] { return loading->gameObject().GetComponentsBelow<CommonLabel>(true)[0]->GetText(); };
    screen.world.Do([&] {
        loading = Util::CreateObject<LoadingObject2>(screen.panel, "Loading", false);
        loading->Init();
        EXPECT_EQ(loading->SetDepth(10), 12);
        EXPECT_EQ(loading->SetSortingOrder(2010), 2014);
        EXPECT_EQ(loading->GetComponent<SortingGroup>()->SortingOrder(), 2011);
        loading->ShowText("ignored while hidden");
        loading->Hide();
        loading->Show();
        loading->ShowText(LoadingObject2::TEXT_CONNECTING);
    });
    screen.world.Pass(0.55f);
    EXPECT_TRUE(text().starts_with("Conn")) << text();
    EXPECT_LT(text().size(), 13u);
    // Comes in the middle of the first text. If the typing of that one went on beside the new, its
    // letters would break the starts_with check in one of the 300 steps. These last 5 s, long
    // enough to see the whole text and then its first letter again.
    screen.world.Do([&] { loading->ShowText(LoadingObject2::TEXT_WAITING); });
    bool wasWhole = false, beganAnew = false;
    for (int i = 0; i < 300; ++i) {
        screen.world.Step();
        ASSERT_TRUE(LoadingObject2::TEXT_WAITING.starts_with(text())) << text();
        wasWhole |= text() == LoadingObject2::TEXT_WAITING;
        beganAnew |= wasWhole && text().size() == 1;
    }
    EXPECT_TRUE(beganAnew);
    screen.world.Do([&] { loading->Hide(); });  // in the middle of a word
    screen.world.Pass(2.0f);
    screen.world.Do([&] { loading->Show(); });
    screen.world.Pass(2.0f);
    // Hide has ended the typing, and Show doesn't take it up again.
    EXPECT_EQ(text(), "");
}

TEST(Hosts, RestartOnlyWhatChanges) {
    PartsScreen screen;
    CharacterZovuve* bear = nullptr;
    using State = CharacterZovuve::AnimeState;
    screen.world.Do([&] { bear = CharacterZovuve::CreateObject(screen.panel); });
    ASSERT_TRUE(bear);
    auto* animator = bear->GetComponent<Animator>();
    struct Row {
        State from, to;
        bool check;
        const char* restarted;  // body, eyes, mouth
    };
    // With check set, only layers whose clip differs begin again: IDLE_1 and IDLE_3_TALK share the
    // eyes, hence "b-m". Without it even the same state restarts the three of them.
    for (const Row& row :
         {Row{State::IDLE_3, State::IDLE_3_TALK, true, "--m"},
          Row{State::IDLE_1, State::IDLE_3_TALK, true, "b-m"}, Row{State::LOL, State::LOL, true, "---"},
          Row{State::LOL, State::LOL, false, "bem"}}) {
        screen.world.Do([&] { bear->SetAnimeState(row.from, false); });
        screen.world.Pass(0.5f);
        // Half a second has passed since the first state was set, but only one step, about 0.017
        // s, will follow this change. So a layer whose time in seconds, normalizedTime * length,
        // is below 0.1 was restarted, and the others ran on.
        screen.world.Do([&] { bear->SetAnimeState(row.to, row.check); });
        screen.world.Step();
        std::string restarted;
        for (int layer = 0; layer < 3; ++layer) {
            const auto info = animator->CurrentState(layer);
            restarted += info.normalizedTime * info.length < 0.1f ? "bem"[layer] : '-';
            EXPECT_EQ(
                info.name,
                ZovuveFacts::ANIME_STATE_NAMES[static_cast<size_t>(row.to)][static_cast<size_t>(layer)]);
        }
        EXPECT_EQ(restarted, row.restarted);
    }
    // Hidden it forgets nothing.
    screen.world.Do([&] {
        // An inactive bear reports IDLE_1 instead of DANCE, yet the state itself is kept and plays
        // again when the object returns.
        bear->SetAnimeState(State::DANCE, false);
        bear->gameObject().SetActive(false);
        EXPECT_EQ(bear->GetAnimeState(), State::IDLE_1);
        bear->gameObject().SetActive(true);
        EXPECT_EQ(bear->GetAnimeState(), State::DANCE);
    });
    screen.world.Step();
    EXPECT_EQ(animator->CurrentState(0).name, "ui_zovuve_dance");
}

TEST(ScreenTap, CountsOnceInHalfASecondWhateverTheClockSays) {
    PartsScreen screen;
    int taps = 0;
    screen.world.Do([&] {
        auto* area = UIScreenTapObject::CreateObject(screen.panel);
        area->Init(Bind([&] { ++taps; }), 750, 1334);
        EXPECT_EQ(area->SetDepth(40), 42);
    });
    auto tapAfter = [&](float seconds) {
        screen.world.Pass(seconds);
        screen.world.Tap({100, 100});
        return taps;
    };
    EXPECT_EQ(tapAfter(0.1f), 1);
    // The wait runs from the last tap that counted. This one comes 0.3 s after it and is refused;
    // the next, 0.6 s after the first, counts, which it wouldn't if the refused tap had begun a
    // new wait.
    EXPECT_EQ(tapAfter(0.3f), 1);
    EXPECT_EQ(tapAfter(0.3f), 2);
    // Measured on the wall clock, the time since the last tap would now be negative and the next
    // tap would be refused.
    screen.world.clock().SetWall(0);  // the player sets his clock back
    EXPECT_EQ(tapAfter(0.6f), 3);
}

TEST(Ripple, ANewTouchTakesOver) {
    PartsScreen screen;
    TouchRipple* ripple = nullptr;
    screen.world.Do([&] {
        ripple = TouchRipple::instance();
        EXPECT_EQ(ripple->SetDepth(0), 20);
    });
    GameObject* ripples = ripple->gameObject().Find("Ripples");
    screen.world.Tap({100, 100});
    EXPECT_FALSE(ripples->ActiveSelf());
    screen.world.Do([&] { ripple->active = true; });
    screen.world.Tap({100, 100});
    const Vec3 first = ripples->transform().Position();
    // The one Ripples object serves both touches, so the second tap has to carry it to the new
    // place while it stays in view.
    screen.world.Tap({700, 1300});
    EXPECT_GT(Length(ripples->transform().Position() - first), 1.0f);
    EXPECT_TRUE(ripple->isViewing);
    screen.world.Pass(0.3f);
    EXPECT_FALSE(ripple->isViewing);
    const Vec3 star = ripples->Find("star1")->transform().LocalPosition();
    EXPECT_GE(Length(star), 56.5f);
    EXPECT_LE(Length(star), 67.5f);
}

TEST(WavyShadow, GrowsIn) {
    PartsScreen screen;
    screen.world.Do([&] {
        auto* shadow = Util::CreateObject<UIUneUneShadow>(screen.panel, "Shadow");
        shadow->Init();
        EXPECT_EQ(shadow->SetDepth(3), 17);
        shadow->Show(0.3f, 1.0f);
        // With a duration of 0 the scale is there at once, before any step. The tween of 0.3 s
        // must be gone by then; left running, it would carry the scale on to 1.
        shadow->Show(0.0f, 0.8f);  // takes the place of the running one
        EXPECT_EQ(shadow->transform().LocalScale().x, 0.8f);
        EXPECT_FALSE(shadow->GetComponent<MyTween>()->IsPlaying());
    });
    screen.world.Pass(0.5f);
}
