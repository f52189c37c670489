/*
 * Runs tweens in a simulated world and checks what they leave behind: the order of the callbacks,
 * the step in which they end and the values they write. Do runs a function inside the world and is
 * through when it returns, while Step lets time go on, so a test sets up in Do, steps and then
 * compares. Callbacks and Note write into one string, which makes their order part of the
 * comparison. The last two tests need no steps, as they call the tween infos and curves directly.
 */
#include "game/core/MyTween.h"

#include <gtest/gtest.h>

#include "engine/widget/UIBasicSprite.h"
#include "game/core/TweenInfos.h"
#include "tests/harness/World.h"

using namespace engine;
using namespace game;

namespace {

// Notes the time of every step and the callbacks between them.
struct Note : MyTween::TweenInfo {
    explicit Note(std::string* log) : log(log) {}
    // Writes progress as a rounded percentage: 0.375 gives 37.5 + 0.5, cut to 38. Without the
    // half, a float just below a whole number would lose one.
    void Update(float v) override { *log += std::to_string(static_cast<int>(v * 100.0f + 0.5f)) + " "; }
    std::string* log;
};

MyTween* Listen(MyTween* tween, std::string* log) {
    tween->OnStart = Bind([log] { *log += "start "; });
    tween->OnFinish = Bind([log] { *log += "finish "; });
    tween->OnLoop = Bind([log] { *log += "loop "; });
    tween->OnPingPong = Bind([log] { *log += "turn "; });
    return tween->Tween(std::make_unique<Note>(log));
}

Routine After(Wait wait, std::function<void()> then) {
    co_await wait;
    then();
}

}  // namespace

TEST(MyTween, ClockAndCallbacks) {
    constexpr float S = 1.0f / 60.0f;  // one step
    struct Case {
        const char* name;
        MyTween::Loop loop;
        float duration, delay, loopDelay, pingPongDelay;
        const char* log;
    } cases[] = {
        {"once", MyTween::Loop::ONCE, 2 * S, 0, 0, 0, "start 50 100 finish "},
        {"no time at all", MyTween::Loop::ONCE, 0, 0, 0, 0, "start 100 finish "},
        // The step that ends a delay makes none, and what it overshot is taken off.
        {"delayed", MyTween::Loop::ONCE, 4 * S, 1.5f * S, 0, 0, ". . start 13 38 63 88 100 finish "},
        {"loop", MyTween::Loop::LOOP, 2 * S, 0, 1.5f * S, 0, "start 50 100 loop . . 25 75 100 loop "},
        {"there and back", MyTween::Loop::PING_PONG_ONCE, 2 * S, 0, 0, 0.5f * S,
         "start 50 100 turn . 25 0 finish "},
        {"for ever", MyTween::Loop::PING_PONG_LOOP, 1 * S, 0, 0, 0,
         "start 100 turn 0 loop 100 turn 0 loop 100 turn "},
    };
    for (const Case& c : cases) {
        World world;
        std::string log;
        Ref<MyTween> tween;
        world.Do([&] {
            tween = Listen(MyTween::Add(GameObject::Create("x"), c.duration, c.delay, c.loop), &log);
            tween->SetLoopDelay(c.loopDelay);
            tween->SetPingPongDelay(c.pingPongDelay);
        });
        // Stops once the log is as long as expected, since the endless cases never finish by
        // themselves; 20 steps bound a tween that stays silent. A step that wrote nothing becomes
        // a dot, so waiting is compared as well. A delay of 1.5 steps gives two dots, then 1 - 0.5
        // steps of 4, or 13 percent.
        for (int i = 0; i < 20 && log.size() < std::string_view(c.log).size(); ++i) {
            std::size_t before = log.size();
            world.Step();
            if (log.size() == before) log += ". ";
        }
        EXPECT_EQ(log, c.log) << c.name;
    }
}

// What a routine does after a wait must find the tween that began with it at its end.
TEST(MyTween, EndsJustBeforeAWaitOfTheSameLength) {
    World world;
    struct Length {
        float duration, delay;
        int steps;
    };
    for (const Length& c :
         {Length{0.3f, 0, 18}, Length{1, 0, 60}, Length{3, 0, 180}, Length{0.5f, 0.1f, 36}}) {
        for (bool fromATweensEnd : {false, true}) {
            std::string log;
            int64_t began = 0, ended = 0;
            auto both = [&] {
                auto* host = GameObject::Create("x")->AddComponent<MyTween>();
                host->StartRoutine(After(Seconds(c.duration + c.delay), [&] { log += "wait "; }));
                MyTween::Add(&host->gameObject(), c.duration, c.delay)->Move({1, 0, 0})->OnFinish =
                    Bind([&] { ended = Time::StepCount(), log += "tween "; });
                // From a tween's end the new one first moves in the next step, from a routine
                // still in the same one. For 18 steps begun in step 10 the end falls on 28 or 27,
                // and ended - began + 1 is 18 both times.
                began = Time::StepCount() + (fromATweensEnd ? 1 : 0);
            };
            world.Do([&] {
                if (fromATweensEnd) {
                    MyTween::Add(GameObject::Create("y"), 0)->Move({1, 0, 0})->OnFinish = Bind(both);
                } else {
                    GameObject::Create("z")->AddComponent<MyTween>()->StartRoutine(After(NextFrame(), both));
                }
            });
            world.Step(c.steps + 5);
            EXPECT_EQ(log, "tween wait ") << c.duration;
            EXPECT_EQ(ended - began + 1, c.steps) << c.duration;
        }
    }
}

// A follower is sent to its leader's place in every step of the leader's way.
TEST(MyTween, MovesThoughAnotherAsksForItAnewInEachStep) {
    World world;
    Ref<GameObject> follower;
    world.Do([&] {
        follower = GameObject::Create("follower");
        // Each step of the leader replaces the follower's tween of 0.2 s, or 12 steps. If a new
        // one began without moving, the follower would stay at 0; a first step of 1/12 of the rest
        // each time takes it to about 93 in 30 steps.
        MyTween::Add(GameObject::Create("leader"), 1.0f)->Move({100, 0, 0})->OnUpdate =
            Bind([&] { MyTween::Add(follower.get(), 0.2f)->Move({100, 0, 0}, &MyTween::EaseLiner); });
    });
    world.Step(30);
    EXPECT_GT(follower->transform().LocalPosition().x, 50.0f);
}

TEST(MyTween, RestartKeepsCallbacksAndClearDropsThem) {
    World world;
    std::string log;
    world.Do([&] {
        GameObject* object = GameObject::Create("x");
        MyTween* tween = Listen(MyTween::Add(object, 1.0f), &log);
        // Takes the place of the one second tween but keeps its callbacks, hence one start and one
        // finish. The run begun inside OnFinish adds only its 100: were the callbacks still there,
        // each finish would start another run.
        MyTween::Add(object, 0.0f)->Tween(std::make_unique<Note>(&log));
        // What starts the same tween again in its finish must not disturb it.
        tween->OnFinish +=
            Bind([object, &log] { MyTween::Add(object, 0.0f)->Tween(std::make_unique<Note>(&log)); });
    });
    world.Step(3);
    EXPECT_EQ(log, "start 100 finish 100 ");
    log.clear();
    world.Do([&] {
        MyTween* tween = Listen(MyTween::Add(Scenes::FindObject("x"), 1.0f), &log);
        tween->Stop();
        tween->Stop();
        EXPECT_EQ(log, "finish ");
        // Add gives back the component already on the object, so Clear through the older pointer
        // drops these callbacks too, without a finish.
        Listen(MyTween::Add(Scenes::FindObject("x"), 1.0f), &log);
        tween->Clear();
        EXPECT_TRUE(tween->waitForTweenFinish->IsOver());
    });
    world.Step(3);
    EXPECT_EQ(log, "finish ");
}

TEST(MyTween, ValuesOfEachKind) {
    World world;
    world.Do([] {
        GameObject* object = GameObject::Create("x");
        auto at = [&](float v, auto make) {
            object->transform().SetLocalPosition({});
            make();
            return v;
        };
        TweenInfoMove move;
        move.Init(object, {100, 0, 0}, &MyTween::EaseExpoOut);
        move.Update(0.5f);
        EXPECT_FLOAT_EQ(object->transform().LocalPosition().x, 96.875f);
        move.Update(1.0f);
        EXPECT_FLOAT_EQ(object->transform().LocalPosition().x, 99.90234f);
        at(0, [] {});
        TweenInfoMoveBezier curve;
        curve.Init(object, {100, 0, 0}, {50, 100, 0}, &MyTween::EaseQuadIn);
        // Only the last of the three blends is eased: halfway along the two legs lie (25, 50) and
        // (75, 50), and the quad's 0.25 between them gives (37.5, 50).
        curve.Update(0.5f);
        EXPECT_EQ(object->transform().LocalPosition(), Vec3(37.5f, 50, 0));
        object->transform().SetLocalAngles({0, 0, 30});
        TweenInfoRotate turn;
        turn.Init(object, {}, &MyTween::EaseLiner);
        turn.Update(0.5f);
        turn.Update(1.0f);
        EXPECT_EQ(object->transform().LocalAngles(), Vec3(0, 0, 15));

        SpriteWidget* widget = object->AddComponent<SpriteWidget>();
        widget->SetAlpha(0.5f);
        TweenInfoColorUIWidget red;
        red.Init(widget, {1, 0, 0, 0}, &MyTween::EaseLiner);
        red.Update(1.0f);
        EXPECT_EQ(widget->GetColor(), Color(1, 0, 0, 0.5f));
        TweenInfoCommon width;
        width.Init(widget, "width", 103.0f, &MyTween::EaseLiner);
        width.Update(0.5f);
        EXPECT_EQ(widget->Width(), 101);
        // The property is looked up by its name at run time, so the misspelt one compiles and has
        // to throw. The 0.7 given to Add must outlast the failed call, whose own last argument is
        // 0.2.
        try {
            MyTween::Add(object, 1.0f, 0.7f)->Tween(widget, "widht", 3, 0.2f);
            FAIL();
        } catch (const std::exception& failure) {
            EXPECT_STREQ(failure.what(), "MyTween Error: widht not found type:SpriteWidget");
            EXPECT_EQ(object->GetComponent<MyTween>()->Delay(), 0.7f);
        }
    });
}

TEST(MyTween, Curves) {
    struct {
        MyTween::EaseType type;
        float v, value;
    } cases[] = {
        {MyTween::EaseType::CubicOut, 0.5f, 0.875f},       {MyTween::EaseType::Liner, 1.5f, 1.0f},
        {MyTween::EaseType::BackOut, 1.0f, 1.0f},          {MyTween::EaseType::BackOut, 0.6f, 1.0993568f},
        {MyTween::EaseType::ExpoIn, 0.0f, 1.0f / 1024.0f}, {MyTween::EaseType::BounceOut, 0.95f, 0.984531f},
        {MyTween::EaseType::SineInOut, 0.5f, 0.5f},        {MyTween::EaseType::CircInOut, 0.75f, 0.9330127f},
        {MyTween::EaseType::QuadInOut, 0.75f, 0.875f}};
    // Some values lie off the plain path: BackOut passes its end on the way (1.099 at 0.6), ExpoIn
    // begins at 2^-10 instead of 0, and Liner holds at 1 for v = 1.5.
    for (auto& c : cases)
        EXPECT_NEAR(MyTween::EaseOf(c.type)(0.0f, 1.0f, c.v), c.value, 1e-5f) << EnumName(c.type);
}
