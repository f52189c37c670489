/*
 * Puts the viewers that surround a mini-game's turns through their showing and hiding, and checks
 * how long their routines run, how records are worded, where banner and plate come to rest, how a
 * balloon types, and how a figure is dragged out of the list. One world holds a plain scene in
 * which a test creates the viewers it needs; the other loads a sample match with an open room and
 * a list, and reads the messages the match has sent. Both change objects inside Do and then let
 * time run by steps, so a check after Do sees the state before the next step. The banner's place
 * outlives the banner itself, which two tests rely on.
 */
#include <gtest/gtest.h>

#include "engine/widget/TouchEvents.h"
#include "game/backstage/minigame/CommonPlayOperationMonitorY.h"
#include "game/backstage/minigame/CommonStartCutinViewerY.h"
#include "game/minigame/framework/viewers/MiniGamePlayInfoListViewer.h"
#include "game/minigame/framework/viewers/MiniGamePlayerRecordViewer.h"
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"
#include "game/minigame/framework/viewers/MiniGameStartPlayerInfoViewer.h"
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/PracticePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/minigame/framework/viewers/Torimaki.h"
#include "game/minigame/framework/viewers/UIPlayStatusViewer.h"
#include "game/minigame/framework/viewers/UISpectatorStatusViewer.h"
#include "game/minigame/framework/viewers/UIStartPlayMiniGameInfoViewer2.h"
#include "game/record/BattlePlayerSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/Kigurumi.h"
#include "tests/game/scene/SceneWorld.h"
#include "tools/gallery/SampleMatch.h"

using namespace game;

namespace {

// Hosts the routines under test, so that the viewer which a routine shows or hides isn't the one
// that runs it.
struct Runner : Component {};

struct ViewerWorld : SceneWorld {
    Runner* runner = nullptr;
    ViewerWorld() : SceneWorld("Game") {
        // The runner has to be there before Length is called, which starts its routine on it.
        Do([&] { runner = Util::CreateObject<Runner>(Current()->panel(), "Runner"); });
    }
    template <class T>
    T* Create() {
        // One viewer has an Init with two arguments, the others have one without. The choice must
        // be made with if constexpr, as an ordinary if would have to compile both calls for each
        // type.
        T* viewer = nullptr;
        Do([&] {
            viewer = Util::CreateObject<T>(Current()->panel(), "Viewer", false);
            if constexpr (std::is_same_v<T, UIStartPlayMiniGameInfoViewer2>) {
                viewer->Init(false, 0);
            } else {
                viewer->Init();
            }
        });
        return viewer;
    }
    // Seconds from the start of a routine to its end.
    float Length(const std::function<Routine()>& make) {
        // The routine is made inside Do, so whatever a row sets first is in place when it starts.
        // Steps count as sixtieths of a second: a routine that ends after 39 steps took 0.65. One
        // that doesn't end is given up after 1200 steps, and the 20 seconds returned then fail the
        // comparison instead of hanging the test.
        RoutineHandle handle;
        Do([&] { handle = runner->StartRoutine(make()); });
        int steps = 0;
        for (; handle.IsRunning() && steps < 1200; ++steps) Step();
        return static_cast<float>(steps) / 60.0f;
    }
};

}  // namespace

TEST(Viewers, KeepTheirTimes) {
    ViewerWorld world;
    auto* cutin = world.Create<MiniGameStartCutinViewer>();
    MiniGameStartCutinViewer* talking = world.Create<CommonStartCutinViewerY>();
    auto* board = world.Create<MiniGameStartPlayerInfoViewer>();
    BasePlayingInfoViewer* production = world.Create<PerformancePlayingInfoViewer>();
    BasePlayingInfoViewer* practice = world.Create<PracticePlayingInfoViewer>();
    auto* between = world.Create<UIStartPlayMiniGameInfoViewer2>();
    MiniGamePlayOperationMonitor* monitor = world.Create<CommonPlayOperationMonitorY>();
    struct Row {
        const char* name;
        std::function<Routine()> make;
        float seconds;
    };
    // The rows of a round lean on their order: what goes must have been shown by a row before it.
    // The tolerance of 0.061 lets a length be three steps off (0.05), but not four (0.067).
    for (int round = 0; round < 2; ++round) {  // the second showing is like the first
        for (const Row& row : std::initializer_list<Row>{
                 {"cut-in", [&] { return cutin->ShowCutin(); }, 0.64f},
                 {"whose turn",
                  [&] {
                      cutin->SetInfo(true, "", false);
                      return cutin->ShowUserInfo();
                  },
                  0.4f},
                 {"whose turn, with a practice",
                  [&] {
                      // The last argument announces a practice, and ShowUserInfo takes 0.7 instead
                      // of 0.4 for it.
                      cutin->SetInfo(false, "ズズ", true);
                      return cutin->ShowUserInfo();
                  },
                  0.7f},
                 {"cut-in goes", [&] { return cutin->Hide(); }, 0.55f},
                 {"cut-in with words", [&] { return talking->ShowCutin(); }, 0.94f},
                 {"cut-in with words goes", [&] { return talking->Hide(); }, 0.55f},
                 {"own board",
                  [&] {
                      board->SetInfo(true, "", false);
                      return board->Show();
                  },
                  1.2f},
                 {"own board goes", [&] { return board->Hide(); }, 0.2f},
                 {"challenger's board",
                  [&] {
                      // The practice set here also counts for the next row: this board takes 0.41
                      // to go, where the own board took 0.2.
                      board->SetInfo(false, "ズズ", true);
                      return board->Show();
                  },
                  1.1f},
                 {"challenger's board with a practice goes", [&] { return board->Hide(); }, 0.41f},
                 {"counted run", [&] { return production->Show(); }, 1.85f},
                 {"counted run goes", [&] { return production->Hide(); }, 0.2f},
                 {"practice", [&] { return practice->Show(); }, 1.5f},
                 {"between games", [&] { return between->Show(); }, 2.6f},
                 {"how to play", [&] { return monitor->Show(); }, 0.2f},
                 {"one loop of the hand", [&] { return monitor->WaitLoopCnt(1.0f); }, 1.8f},
                 {"how to play goes", [&] { return monitor->Hide(); }, 0.1f},
             })
            EXPECT_NEAR(world.Length(row.make), row.seconds, 0.061f) << row.name << ", round " << round;
        // No row hides this viewer. Left showing, it would enter the second round in another state
        // than the first, and would fail the check for inactive viewers below.
        world.Do([&] { between->Hide(); });
    }
    // The practice viewer isn't among them, as nothing has hidden it.
    for (Component* viewer : std::initializer_list<Component*>{cutin, board, production, between, monitor})
        EXPECT_FALSE(viewer->gameObject().IsActive());
}

TEST(Viewers, ReadRecordsInEveryForm) {
    using Record = MiniGamePlayerRecordViewer;
    using Type = Record::ValueType;
    ViewerWorld world;
    auto* record = world.Create<Record>();
    struct Row {
        int32_t value;
        Type type;
        std::string_view text, remaining;
    };
    // The type says what a whole number counts: 1234 is 123.4cm in tenths, but 12:34 in hundredths
    // of a second, and 754 seconds are 12 minutes and 34. A percentage stops at 100, so 1500
    // doesn't read 150%. KEISOKUFUNOU ignores the value and takes no prefix in the remaining form
    // either.
    for (const Row& row : {Row{1234, Type::CENTI_METER_F1, "123.4cm", "のこり123.4cm"},
                           Row{-5, Type::METER_F2, "-0.05m", "のこり-0.05m"},
                           Row{999, Type::PERCENT_F1, "99.9%", "のこり99.9%"},
                           Row{1500, Type::PERCENT_F1, "100%", "のこり100%"},
                           Row{754, Type::TIME_MM_SS, "12:34", "のこり12:34"},
                           Row{1234, Type::TIME_SS_1_100, "12:34", "のこり12:34"},
                           Row{80, Type::KIRO_METER_H, "80kmh", "のこり80kmh"},
                           Row{0, Type::KEISOKUFUNOU, "計測不能", "計測不能"}}) {
        world.Do([&] { record->SetParam(row.value, row.type, 30, Record::AddTextType::NOKORI); });
        EXPECT_EQ(record->StrRecord(), row.text);
        EXPECT_EQ(record->StrRecordNokori(), row.remaining);
    }
    // A result screen that closes early leaves nobody waiting.
    world.Do([&] { world.runner->StartRoutine(record->Show()); });
    world.Pass(0.3f);
    // Shows that Hide really comes in the middle of the animation; otherwise the check after it
    // would prove nothing.
    EXPECT_TRUE(record->m_isAnime);
    world.Do([&] { record->Hide(); });
    EXPECT_FALSE(record->m_isAnime);
}

TEST(Viewers, BannerStaysWhereItWasDragged) {
    ViewerWorld world;
    auto* banner = world.Create<UISpectatorStatusViewer>();
    auto place = [&] { return banner->transform().LocalPosition(); };
    world.Do([&] { banner->Show(); });
    world.Pass(0.1f);
    // The finger starts in the middle of a 750 by 1334 picture and goes 1333 up. Local places
    // count from the middle, so the upper edge is at 667, and the banner has to stop short of it,
    // though it follows the finger sideways.
    world.Drag({375, 667}, {405, 2000}, 20);  // far beyond the upper edge
    const Vec3 left = place();
    EXPECT_GT(left.x, 20.0f);
    EXPECT_GT(left.y, 500.0f);
    EXPECT_LT(left.y, 667.0f);
    world.Do([&] { banner->Hide(); });
    world.Pass(0.3f);
    EXPECT_FALSE(banner->gameObject().IsActive());
    // A new object has to open at exactly the place where the old one was left, so the place can't
    // be kept in the viewer itself.
    banner = world.Create<UISpectatorStatusViewer>();  // the next mini-game's
    world.Do([&] { banner->Show(); });
    EXPECT_EQ(place(), left);
    world.Do([&] {
        // The reset needs no viewer, being static; the next Show then has to open in the middle
        // again.
        UISpectatorStatusViewer::ViewPosReset();
        banner->Show();
    });
    EXPECT_EQ(place(), Vec3());
}

TEST(Viewers, BannerLeavesThePictureOnceItWasRead) {
    ViewerWorld world;
    auto* banner = world.Create<UISpectatorStatusViewer>();
    // At rest the banner is small and near the lower left corner: the lower edge of a picture 1334
    // high is at -667.
    const auto expectRest = [&] {
        EXPECT_LT(banner->transform().LocalPosition().x, -200.0f);
        EXPECT_LT(banner->transform().LocalPosition().y, -550.0f);
        EXPECT_LT(banner->transform().LocalScale().x, 1.0f);
    };
    world.Do([&] { banner->Show(); });
    // Two seconds in, it still stands in the middle to be read; after six more it must have gone
    // to its corner.
    world.Pass(2.0f);
    EXPECT_EQ(banner->transform().LocalPosition(), Vec3());
    world.Pass(6.0f);
    expectRest();
    world.Do([&] { banner->Hide(); });
    world.Pass(0.3f);
    // No time passes between this Show and the check, so the new banner has to start in the corner
    // and not travel there again.
    banner = world.Create<UISpectatorStatusViewer>();  // the next mini-game's
    world.Do([&] { banner->Show(); });
    expectRest();
}

TEST(Viewers, PlateOfTheOwnTurnKeepsToItsCornerInEveryWindow) {
    ViewerWorld world;
    auto* plate = world.Create<UIPlayStatusViewer>();
    // Measures from the lower left corner of the view, because places count from the middle and
    // would change with the window's size. In a view 750 wide, a local x of -300 is 75 from the
    // corner. The first sprite below the plate stands for the whole, so there must be one.
    const auto fromCorner = [&] {
        Vec3 place;
        world.Do([&] {
            const auto* board = plate->gameObject().GetComponentsBelow<CommonSprite>().front();
            place =
                plate->gameObject().Parent()->transform().ToLocal(board->transform().Position()) +
                Vec3(static_cast<float>(ViewArea::ViewWidth()), static_cast<float>(ViewArea::ViewHeight())) *
                    0.5f;
        });
        return place;
    };
    world.Do([&] { plate->Show(); });
    world.Pass(1.0f);
    const Vec3 rest = fromCorner();
    // One window is wider in proportion than 750 by 1334, the other is narrower.
    for (const Screen& window :
         {Screen{.width = 1000, .height = 1000}, Screen{.width = 375, .height = 833}}) {
        world.Do([&] {
            Phone::Current().Resize(window);
            plate->Show();
        });
        world.Pass(0.3f);  // it slides
        // Changes the size while the plate is still sliding. A slide that kept the goal it
        // reckoned for the old window would end in the wrong place.
        world.Do([] { Phone::Current().Resize({.width = 750, .height = 1334}); });
        world.Pass(1.0f);
        EXPECT_NEAR(fromCorner().x, rest.x, 1.0f);
        EXPECT_NEAR(fromCorner().y, rest.y, 1.0f);
        // Now the plate is at rest, and has to follow the new size without another Show.
        world.Do([&] { Phone::Current().Resize(window); });
        world.Pass(0.1f);
        EXPECT_NEAR(fromCorner().x, rest.x, 1.0f);
        EXPECT_NEAR(fromCorner().y, rest.y, 1.0f);
    }
}

namespace {

using MatchStage = gallery::SampleMatch<StageController>;
constexpr SceneEntry MATCH_SCENES[] = {{"Match", [](GameObject& root) { MakeScene<MatchStage>(root); }}};

struct TeasingWorld : World {
    MatchStage* match = nullptr;
    MiniGamePlayInfoListViewer* list = nullptr;

    // Load is followed by a step before the match's controller is fetched, and the room is open
    // before the list is made. This phone's user has id 2, which is index 1 in the list, while
    // index 0 is playing: so he is an onlooker, and what he sends carries index 1.
    explicit TeasingWorld(int32_t teasing) : World(Options()) {
        Do([&] { Scenes::Load("Match"); });
        Step();
        Do([&] {
            match = BaseSceneController::GetSceneController<MatchStage>();
            match->OpenRoom(teasing);
        });
        Step(3);
        Do([&] {
            UserSaveData::instance().ReadResponse(MyJsonObject(R"({"id": 2})"));
            list = Util::CreateObject<MiniGamePlayInfoListViewer>(match->panel(), "List", false);
            list->Init();
            list->SetSortingOrder(10);
            list->SetUserIds({1, 2, 3});
            list->SetStatePlaying(0);
            list->Show();
        });
        Step();
    }
    // Static, because the base class needs the options before this object's own members exist. The
    // match scene is added to those of SceneWorld, and Load finds it by its name.
    static PhoneOptions Options() {
        PhoneOptions options = SceneWorld::Options({}, nullptr);
        options.scenes.push_back(MATCH_SCENES);
        return options;
    }
    // Figures out of their rows.
    size_t Away() { return list->gameObject().Find("Root Torimaki")->GetComponentsBelow<Kigurumi>().size(); }
    // Counts since the world began, as nothing here empties the sent messages.
    int Count(int32_t key) {
        int count = 0;
        for (const auto& message : match->sent) count += message.key == key;
        return count;
    }
};

}  // namespace

TEST(TalkBalloon, TypesRoundItsMiddleAndShowsNoHalfColourCode) {
    ViewerWorld world;
    GameObject* balloon = nullptr;
    CommonLabel* label = nullptr;
    TalkBalloon* talk = nullptr;
    world.Do([&] {
        balloon = Util::CreateGameObject(world.Current()->panel(), "Balloon");
        label = CommonLabel::Create(*balloon, {});
        talk = balloon->AddComponent<TalkBalloon>();
        talk->Init(*balloon, *label, {.lineDown = 20});
    });
    std::string seen;
    // A colour code appears together with the letter before it, so no step shows a piece of one.
    // The label stands at 120 while one line is out and goes down by lineDown, 20, to 100 as soon
    // as the line break is typed.
    world.Do([&] { talk->StartRoutine(talk->Say("あ[E61A1A]か[-]\nい", 0.5f, {5, 100})); });
    for (int step = 0; step < 40; ++step) {
        world.Step();
        const std::string now =
            label->GetText() + " " + std::to_string(static_cast<int>(label->transform().LocalPosition().y));
        // Notes a state once, when it differs from the last one noted, and skips the empty label.
        // This way the order of the states counts, not how many steps each lasts.
        if (!label->GetText().empty() && !seen.ends_with(now + "|")) seen += now + "|";
    }
    EXPECT_EQ(seen, "あ[E61A1A] 120|あ[E61A1A]か[-] 120|あ[E61A1A]か[-]\n 100|あ[E61A1A]か[-]\nい 100|");
    EXPECT_EQ(balloon->transform().LocalScale(), Vec3(1, 1, 1));
    // After the first 40 steps the balloon is still at full size; these 40 must see it closed and
    // its text cleared.
    for (int step = 0; step < 40; ++step) world.Step();
    EXPECT_EQ(balloon->transform().LocalScale(), Vec3());
    EXPECT_EQ(label->GetText(), "");
}

TEST(Teasing, AFigureIsWavedForTwoSecondsAndComesBack) {
    TeasingWorld world(2);
    const Vec2 finger{600, 400};
    // 200 steps are more than three seconds, so the release has to come from the time limit while
    // the finger is still down. The drags are thinned out: 12 to 15 in two seconds is one in 8 to
    // 10 steps.
    world.Drag(finger, {300, 500}, 200);  // longer than allowed
    EXPECT_EQ(world.Count(MatchStage::START), 1);
    EXPECT_EQ(world.Count(MatchStage::RELEASE), 1);
    EXPECT_GE(world.Count(MatchStage::DRAG), 12);
    EXPECT_LE(world.Count(MatchStage::DRAG), 15);
    for (const auto& message : world.match->sent) EXPECT_EQ(message.index, 1);
    // The release carries its own height, not the finger's: 500 on the glass would be -167 from
    // the middle.
    EXPECT_EQ(world.match->sent.back().pos.y, 767.0f);
    EXPECT_TRUE(world.StepUntil([&] { return world.Away() == 0; }));
}

TEST(Teasing, AThumbMayRestOnTheGlass) {
    TeasingWorld world(2);
    // The thumb goes down while the list is hidden, so the list finds it already there when it is
    // shown, and must neither take it for a drag nor let it block the finger that follows.
    world.Do([&] { world.list->Hide(); });
    world.phone().Finger(5, TouchPhase::BEGAN, {20, 300});
    world.Step(3);
    world.Do([&] { world.list->Show(); });
    world.Step(3);
    EXPECT_TRUE(world.match->sent.empty());
    world.Drag({600, 400}, {300, 500}, 60);
    ASSERT_GE(world.Count(MatchStage::DRAG), 5);
    // Messages count from the middle of the picture: 600 on the glass is 600 - 375 = 225, and the
    // end at 300 is -75.
    EXPECT_NEAR(world.match->sent.front().pos.x, 225.0f, 1.0f);
    EXPECT_EQ(world.match->sent.back().key, MatchStage::RELEASE);  // with the thumb still there
    EXPECT_NEAR(world.match->sent.back().pos.x, -75.0f, 10.0f);
}

TEST(Teasing, HappensOnlyWhereAndToWhomItMay) {
    {
        TeasingWorld off(0);
        off.Drag({600, 400}, {300, 500}, 30);
        EXPECT_TRUE(off.match->sent.empty());
    }
    TeasingWorld world(1);
    // Three users give the indices 0 to 2. The numbers just outside and the extremes of the type
    // must take no figure out.
    for (int32_t index : {-1, 3, INT32_MAX, INT32_MIN})
        world.Do([&] { world.match->Receive({MatchStage::START, index, {}}); });
    EXPECT_EQ(world.Away(), 0u);
    world.Do([&] { world.match->Receive({MatchStage::START, 2, {10, 20}}); });
    EXPECT_EQ(world.Away(), 1u);
    world.Do([&] { world.match->Receive({MatchStage::RELEASE, 2, {10, 767}}); });
    EXPECT_TRUE(world.StepUntil([&] { return world.Away() == 0; }));
    // This START gets no RELEASE, yet the figure has to find its way back by itself.
    world.Do([&] { world.match->Receive({MatchStage::START, 2, {10, 20}}); });
    EXPECT_TRUE(world.StepUntil([&] { return world.Away() == 0; }, 6.0f));  // its owner's line is dead
    world.Do([&] {
        world.list->Hide();  // his phone plays on, but it is neither his turn nor does he watch
        world.match->Receive({MatchStage::START, 2, {10, 20}});
    });
    EXPECT_EQ(world.Away(), 0u);
}
