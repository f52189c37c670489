// The menu's two pages: what a finger does to their buttons, how they follow the music, how they show lives.
#include <gtest/gtest.h>

#include <cmath>

#include "engine/figure/Animator.h"
#include "engine/widget/HitBox.h"
#include "game/backstage/menu/MenuMainLifeViewer.h"
#include "game/master/ServerData.h"
#include "game/menu/MenuMainGalaxyObject.h"
#include "game/menu/MenuMainViewer.h"
#include "game/menu/MenuOnlineStarViewer.h"
#include "game/menu/MenuOnlineViewer.h"
#include "game/record/UserLifeData.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"
#include "tests/game/scene/SceneWorld.h"

using namespace engine;
using namespace game;

namespace {

// The time of the last life is set back by secondsAgo, so a test can start in the middle of the
// wait: 120 seconds ago leaves 13:00 of the fifteen minutes. It uses the game's own objects and is
// therefore called inside Do.
void SetLives(int32_t current, int32_t max, int32_t secondsAgo = 0) {
    UserLifeData& lives = UserLifeData::instance();
    lives.m_current = current;
    lives.m_max = max;
    lives.m_lifeTime = ServerData::Now();
    lives.m_lifeTime.ticks -= secondsAgo * DateTime::SECOND;
}

// A world for a single page without the rest of the menu. It starts with five lives of five, so no
// life is due and no film is offered unless a test changes that.
struct MenuWorld : SceneWorld {
    explicit MenuWorld(Screen screen = {}) : SceneWorld("Game", screen) {
        Do([] {
            SetLives(5, 5);
            ServerData::instance().life_limit = 5;
        });
    }
    // Builds the page but doesn't show it; a test that touches it calls Show next. The arguments
    // are moved into Init, so each Open needs callbacks of its own.
    template <class Page, class... Arguments>
    Page* Open(Arguments... arguments) {
        Page* page = nullptr;
        Do([&] {
            page = Util::CreateObject<Page>(Current()->panel(), "Page");
            page->Init(std::move(arguments)...);
            page->SetSortingOrder(1);
        });
        return page;
    }
    // Shown, landed, and ready to be touched.
    template <class Page>
    void Show(Page* page) {
        Do([&] { page->StartRoutine(page->Show()); });
        Pass(1.2f);
        // Touches are allowed only after the landing, because a button that still moves would not
        // be where the test has measured it.
        Do([&] { page->SetHitEnable(true); });
    }
    // The offset is in the object's own units, so a place on a button stays the same part of it
    // whatever its position and scale.
    Vec2 ScreenPoint(GameObject& object, Vec3 local) {
        Vec3 point;
        Do([&] {
            point = Scenes::FindObject("UI Root/Camera")
                        ->GetComponent<Camera>()
                        ->WorldToScreen(object.transform().ToWorld(local));
        });
        return {point.x, point.y};
    }
    // One finger from place to place; it rests a moment at each.
    void Trace(const std::vector<Vec2>& places, int stepsBetween = 3) {
        // The finger goes down at the first place and up at the last. With a single place there is
        // no move at all, which makes it a plain tap.
        phone().Finger(0, TouchPhase::BEGAN, places.front());
        Step(2);
        for (std::size_t i = 1; i < places.size(); ++i) {
            // Runs up to and including stepsBetween, so the share goes 1/3, 2/3, 1 for three steps
            // and the finger arrives exactly. More steps make the same way slower.
            for (int step = 1; step <= stepsBetween; ++step) {
                phone().Finger(0, TouchPhase::MOVED,
                               Lerp(places[i - 1], places[i],
                                    static_cast<float>(step) / static_cast<float>(stepsBetween)));
                Step();
            }
            Step(2);
        }
        phone().Finger(0, TouchPhase::ENDED, places.back());
        Step(2);
    }
};

// Moves are measured from the starting point, not from the move before: {0, 0} brings the finger
// back. Leaving by 330 loses the click for good, even if the finger returns, while a flick of 120
// along the button keeps it at either speed.
struct TraceCase {
    const char* name;
    std::vector<Vec2> moves;  // from the button's middle
    int steps;
    int clicks;
};
// 120 in 0.15 s and in 0.25 s along the button, which is longer than that.
const TraceCase TRACES[] = {
    {"tap", {}, 1, 1},
    {"wobble", {{8, 6}, {-10, -5}, {0, 0}}, 3, 1},
    {"leave", {{0, 330}}, 6, 0},
    {"leave and return", {{0, 330}, {0, 0}}, 6, 0},
    {"quick flick", {{120, 0}}, 9, 1},
    {"slow flick", {{120, 0}}, 15, 1},
};

}  // namespace

TEST(MenuPages, AButtonClicksUnlessTheFingerLeftIt) {
    MenuWorld world;
    std::vector<MenuMainButtonBase::Type> clicks;
    auto* page = world.Open<MenuMainViewer>(Action<MenuMainButtonBase::Type>(
        Bind([&clicks](MenuMainButtonBase::Type type) { clicks.push_back(type); })));
    world.Show(page);
    GameObject* button = page->gameObject().FindBelow("MenuMainButtonMain");
    GameObject* body = &button->GetComponentsBelow<HitBox>().front()->gameObject();
    // 350 left of the body's origin, so that 120 to the right is still on the button.
    const Vec2 middle = world.ScreenPoint(*body, {-350, 0});
    for (const TraceCase& c : TRACES) {
        clicks.clear();
        std::vector<Vec2> places{middle};
        for (Vec2 move : c.moves) places.push_back(middle + move);
        world.Trace(places, c.steps);
        // The wanted list holds as many ONLINE entries as clicks are due: none for 0, one for 1. A
        // second click or one of another type would fail as well.
        EXPECT_EQ(clicks, std::vector(static_cast<std::size_t>(c.clicks), MenuMainButtonBase::Type::ONLINE))
            << c.name;
        world.Pass(0.3f);
        EXPECT_EQ(body->transform().LocalScale(), Vec3(1, 1, 1)) << c.name;  // it sprang back
    }
    clicks.clear();
    world.Do([&] { page->SetHitEnable(false); });
    // The same plain tap that gave a click in the first case must do nothing while touches are
    // off.
    world.Trace({middle});
    EXPECT_TRUE(clicks.empty());
}

TEST(MenuPages, ButtonsStayInAWindowThatChangesItsShape) {
    MenuWorld world({.width = 1600, .height = 1000});
    auto* page = world.Open<MenuMainViewer>(Action<MenuMainButtonBase::Type>());
    world.Show(page);
    // The window starts wide, turns narrow and goes wide again, so the buttons have to follow in
    // both directions.
    for (Screen shape : {Screen{750, 1334}, Screen{1600, 1000}}) {
        world.Do([&] { Phone::Current().Resize(shape); });
        world.Step(2);
        for (const char* name : {"MenuMainButtonMain", "MenuMainButtonIconFriend"}) {
            HitBox* box = page->gameObject().FindBelow(name)->GetComponentsBelow<HitBox>().front();
            // Measured at the middle of the box that takes the touches, which need not be the
            // object's origin. Only the width is checked.
            const Vec2 middle = world.ScreenPoint(box->gameObject(), {box->Center().x, box->Center().y});
            EXPECT_GT(middle.x, 0.0f) << name << " at " << shape.width;
            EXPECT_LT(middle.x, static_cast<float>(shape.width)) << name << " at " << shape.width;
        }
    }
}

TEST(MenuPages, TheEarthRestsWhileAButtonIsHeld) {
    MenuWorld world;
    std::vector<MenuOnlineButton::Type> clicks;
    int backs = 0;
    auto* page = world.Open<MenuOnlineViewer>(
        Action<MenuOnlineButton::Type>(Bind([&](MenuOnlineButton::Type type) { clicks.push_back(type); })),
        Action<>(Bind([&] { ++backs; })));
    world.Show(page);
    GameObject* body =
        &page->gameObject().FindBelow("MenuOnlineButton")->GetComponentsBelow<HitBox>().front()->gameObject();
    auto* earth = page->gameObject().FindBelow("Earth")->GetComponent<Animator>();
    const Vec2 middle = world.ScreenPoint(*body, {-350, 0});
    for (const TraceCase& c : TRACES) {
        clicks.clear();
        std::vector<Vec2> places{middle};
        for (Vec2 move : c.moves) places.push_back(middle + move);
        world.Trace(places, c.steps);
        EXPECT_EQ(clicks, std::vector(static_cast<std::size_t>(c.clicks), MenuOnlineButton::Type::ONLINE))
            << c.name;
        // The earth must turn again after every trace, also after those that end without a click.
        EXPECT_EQ(earth->Speed(), 1.0f) << c.name;
    }
    world.phone().Finger(0, TouchPhase::BEGAN, middle);
    world.Step(2);
    EXPECT_EQ(earth->Speed(), 0.0f);
    // The finger is still down here. Turning touches off has to let go of the button by itself, or
    // the earth would stand still until the finger was lifted.
    world.Do([&] { page->SetHitEnable(false); });  // another finger chose something
    world.Step(2);
    EXPECT_EQ(earth->Speed(), 1.0f);
    world.phone().Finger(0, TouchPhase::ENDED, middle);
    world.Step(2);
    // Needed for the back button, which has to take the tap below.
    world.Do([&] { page->SetHitEnable(true); });
    EXPECT_TRUE(world.Tap("MenuCommonBackButton"));
    EXPECT_EQ(backs, 1);
}

TEST(MenuPages, TheTelevisionDancesToTheMusic) {
    MenuWorld world;
    auto* page = world.Open<MenuMainViewer>(Action<MenuMainButtonBase::Type>());
    auto* line =
        page->gameObject().FindBelow("Wave Line")->GetComponent<MenuMainMonitorObject::MonitorLineRenderer>();
    auto* speaker = page->gameObject().FindBelow("Speaker")->GetComponent<Animator>();
    // The place in the music, not the time since the test began; it starts again from zero when
    // the tune comes round.
    auto position = [&] {
        float seconds = 0.0f;
        world.Do([&] { seconds = SoundManager::instance().GetTimeRateBgm(false); });
        return seconds;
    };
    // Pulses of the line, and turns of the loudspeakers, each with its place in the music.
    std::vector<float> pulses, turns;
    // Listens step by step, 60 to the second, and writes down when something happened. The lists
    // are emptied at each call, so a call reports its own stretch only.
    auto listen = [&](float seconds) {
        pulses.clear();
        turns.clear();
        bool wasTurning = false;
        for (int i = 0; i < static_cast<int>(seconds * 60.0f); ++i) {
            // What the wave would have left after one step of mere decay. A pulse is a jump of
            // more than 90 away from that, so the fading itself is not counted.
            float expected = line->m_wavePow * -MenuMainMonitorObject::MonitorLineRenderer::WAVE_DECAY;
            world.Step();
            if (std::abs(line->m_wavePow - expected) > 90.0f) pulses.push_back(position());
            bool isTurning = speaker->CurrentState().name.starts_with("speaker_rotation");
            // Only the beginning of a turn counts. The animation stays in that state for many
            // steps, and each would otherwise be a turn of its own.
            if (isTurning && !wasTurning) turns.push_back(position());
            wasTurning = isTurning;
        }
    };
    // The numbers are compared first, because wanted is read with the index of heard. The
    // tolerance of 0.034 s is about two steps.
    auto expect = [](const std::vector<float>& heard, std::initializer_list<float> wanted, const char* what) {
        ASSERT_EQ(heard.size(), wanted.size()) << what;
        for (std::size_t i = 0; i < heard.size(); ++i)
            EXPECT_NEAR(heard[i], wanted.begin()[i], 0.034f) << what;
    };
    world.Do([] { SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU); });
    world.Step();
    world.Do([&] { page->StartRoutine(page->Show()); });
    // One full round of the tune. The pulses repeat after eight seconds: 0.7 comes again as 8.7
    // and 3.2 as 11.2.
    listen(16.0f);
    expect(pulses,
           {0.7f, 1.7f, 2.7f, 3.2f, 3.6f, 4.7f, 5.7f, 6.7f, 7.7f, 8.7f, 9.7f, 10.7f, 11.2f, 11.6f, 12.7f,
            13.7f, 14.7f, 15.7f},
           "first round");
    // Each turn falls on a pulse, but only three in eight seconds do: 1.7, 3.2 and 5.7, then the
    // same plus 8.
    expect(turns, {1.7f, 3.2f, 5.7f, 9.7f, 11.2f, 13.7f}, "first round");
    listen(5.0f);
    expect(pulses, {0.7f, 1.7f, 2.7f, 3.2f, 3.6f, 4.7f}, "second round");
    // The player comes back at 5.0 s.
    world.Do([&] { page->Hide(); });
    // The page was hidden and shown again within the tune. The next pulse must come at 5.7 and not
    // 0.7 s after the return, so the dance follows the music and not the page's own time.
    world.Do([&] { page->StartRoutine(page->Show()); });
    listen(2.0f);
    expect(pulses, {5.7f, 6.7f}, "after a return");
    EXPECT_NEAR(turns.back(), 5.7f, 0.034f);
    // Silence holds the dance where it is.
    world.Do([] { SoundManager::instance().StopBgm(); });
    // Nothing may pulse in two seconds of silence, though at most one second lies between pulses
    // while the music plays.
    listen(2.0f);
    EXPECT_TRUE(pulses.empty());
}

// Three lives of five, 120 seconds into the wait, give three full hearts, two empty ones and 15:00
// - 2:00 = 13:00. Seven of five fill all the hearts, show the rest as "+2" and stop the clock at
// 00:00.
TEST(MenuPages, HeartsTellTheLives) {
    struct {
        int32_t current, max, secondsAgo;
        int full, empty;
        const char* time;
        const char* over;
    } cases[] = {{3, 5, 120, 3, 2, "13:00", ""},
                 {7, 5, 0, 5, 0, "00:00", "+2"},
                 {5, 5, 0, 5, 0, "00:00", ""},
                 {4, 9, 0, 4, 1, "15:00", ""}};  // there are only five pictures
    for (const auto& c : cases) {
        // A new world for each case, so no hearts or labels are left from the one before. The
        // lives are set after its constructor, which has put them at five.
        MenuWorld world;
        world.Do([&] { SetLives(c.current, c.max, c.secondsAgo); });
        auto* monitor = world.Open<MenuMainMonitorObject>();
        world.Step();
        world.Do([&] {
            int full = 0, empty = 0;
            for (GameObject* heart : monitor->gameObject().FindBelow("Hearts")->Children()) {
                // The comparison adds 1 or 0. A heart with any other picture is in neither sum.
                full += heart->GetComponent<CommonSprite>()->GetSpName() == "life_heart";
                empty += heart->GetComponent<CommonSprite>()->GetSpName() == "life_heartEmpty";
            }
            EXPECT_EQ(full, c.full) << c.current;
            EXPECT_EQ(empty, c.empty) << c.current;
            GameObject* panel = monitor->gameObject().FindBelow("Panel Life");
            EXPECT_EQ(panel->GetComponentsBelow<CommonNumberLabel>().front()->GetStringValue(), c.time);
            std::string over;
            // Only an active label with a plus counts. If there is none, over stays empty, which
            // is what the cases without surplus lives want.
            for (CommonLabel* label : panel->GetComponentsBelow<CommonLabel>())
                if (label->gameObject().IsActive() && label->GetText().starts_with("+"))
                    over = label->GetText();
            EXPECT_EQ(over, c.over) << c.current;
        });
    }
}

TEST(MenuPages, LivesComeBackWhileThePageIsLookedAt) {
    MenuWorld world;
    // A life takes 900 seconds and 890 are over, so ten are left: at 9 s there are still three
    // hearts, at 11 s there are four.
    world.Do([] { SetLives(3, 5, 890); });
    auto* monitor = world.Open<MenuMainMonitorObject>();
    auto full = [&] {
        int count = 0;
        for (GameObject* heart : monitor->gameObject().FindBelow("Hearts")->Children())
            count += heart->GetComponent<CommonSprite>()->GetSpName() == "life_heart";
        return count;
    };
    world.Pass(9.0f);
    EXPECT_EQ(full(), 3);
    world.Pass(2.0f);
    EXPECT_EQ(full(), 4);
    // The number drops without the page being told; one step must be enough for the hearts to show
    // it.
    world.Do([] { SetLives(1, 5); });  // a match was begun
    world.Step();
    EXPECT_EQ(full(), 1);
}

TEST(MenuPages, AFilmIsOfferedBelowTheLimitOnly) {
    MenuWorld world;
    auto* page = world.Open<MenuMainViewer>(Action<MenuMainButtonBase::Type>());
    // Exactly one active film button counts as an offer; none or two would both give false.
    auto offered = [&] {
        int icons = 0;
        for (auto* button : page->gameObject().GetComponentsBelow<MenuMainButtonBase>())
            icons += button->m_type == MenuMainButtonBase::Type::AD_MOVIE && button->gameObject().IsActive();
        return icons == 1;
    };
    world.Show(page);
    EXPECT_FALSE(offered());
    world.Do([&] {
        SetLives(4, 5);
        // The page is told of the new number of lives here, and the offer is checked right after
        // it without another step.
        page->UpdateLifeViewer();
    });
    EXPECT_TRUE(offered());
}
