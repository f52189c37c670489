/*
 * Checks the kernel's promises: when hooks run, what references and copies point to, how routines
 * wait and end, how scenes replace each other, and that a phone's run can be repeated exactly.
 * Most tests let their components write words with Note and compare them with Taken, which empties
 * the log, so a check covers what came since the one before. Calls inside Do act on the world's
 * phone. First starts, waiting routines, scene changes and the removal of destroyed objects come
 * with Step.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Numbers.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Phone.h"
#include "tests/harness/World.h"

using namespace engine;

namespace {

// Everything that the components of a test did, in order.
constexpr PerPhone<std::string> LOG;

// The space after each word is part of the log, so expected texts end with one too.
void Note(std::string_view text) { *LOG += std::string(text) + " "; }

std::string Taken() { return std::exchange(*LOG, ""); }

// Writes down its hooks and offers routines that wait, stop or fail in different ways. The tag in
// front of each word tells the actors of a test apart.
class Actor : public Component {
public:
    std::string tag;
    bool hidesItself = false;
    Ref<GameObject> other;
    Action<> onFrame;

    // Clone carries over what is listed here. onFrame and handle are not in the table.
    void Members(MemberTable& table) const override {
        Component::Members(table);
        table.Field("tag", &Actor::tag);
        table.Field("other", &Actor::other);
    }
    Routine Count(int steps) {
        for (int i = 1; i <= steps; ++i) {
            Note(tag + std::to_string(i));
            co_await NextFrame();
        }
        Note(tag + "end");
    }
    Routine Hide() {
        Note("hide");
        gameObject().SetActive(false);
        Note("hidden");  // the step at hand runs on to its next wait
        co_await NextFrame();
        Note("never");
    }
    // Awaiting a routine directly makes it part of this one, so "parent" follows in the same step
    // as the end of Count.
    Routine Parent() {
        co_await Count(2);
        Note("parent");
    }
    Routine StoppedFromBelow() {
        co_await StopMe();
        Note("never");
    }
    Routine StopMe() {
        // The wait is needed: a routine runs at once up to its first wait, and the handle is
        // assigned only after StartRoutine has returned.
        co_await NextFrame();
        // The handle belongs to the outer routine. Stopping it ends this one as well, though the
        // code here still runs to its next wait.
        handle.Stop();
        Note("stopped");
        co_await NextFrame();
        Note("never");
    }
    // Takes a handle, not a routine: the other one runs on its own, and this one merely waits
    // until it is over, by its end or by a stop.
    Routine WaitFor(RoutineHandle routine) {
        co_await routine;
        Note("waited");
    }
    Routine Sleep(float seconds) {
        int64_t from = Time::StepCount();
        co_await Seconds(seconds);
        Note(std::to_string(Time::StepCount() - from));
    }
    Routine Throw() {
        // Puts the throw into a later step, so that it must find its way to the awaiting routine
        // from there and not from the first call.
        co_await NextFrame();
        throw std::runtime_error("thrown");
    }
    Routine WaitForThrow() {
        try {
            co_await Throw();
        } catch (const std::exception& failure) {
            Note(failure.what());
        }
    }
    RoutineHandle handle;

private:
    void OnCreated() override { Note(tag + "created"); }
    void OnEnabled() override { Note(tag + "enabled"); }
    void OnStarted() override { Note(tag + "started"); }
    void OnFrame() override { onFrame(); }
    // Tells a component that was switched off or destroyed alone from one whose object went
    // inactive.
    void OnDisabled() override { Note(tag + (gameObject().IsActive() ? "disabled(active)" : "disabled")); }
    void OnDestroyed() override { Note(tag + "destroyed"); }
};

// The shared pointers are kept as parameters of the routines, so held.use_count() shows whether a
// routine's memory is still there. The 100 seconds are far longer than the few steps of the tests.
struct Holder : Component {
    Routine Wait(std::shared_ptr<int> value) { co_await Seconds(100.0f); }
    Routine WaitForIt(std::shared_ptr<int> value) { co_await StartRoutine(Wait(value)); }
};

Actor* Make(const char* name, GameObject* parent = nullptr, bool active = true) {
    GameObject* object = GameObject::Create(name, parent);
    // Set before the component is added. On an active object the first hooks run inside
    // AddComponent, before the tag is there, which is why tests throw those words away with Taken.
    object->SetActive(active);
    Actor* actor = object->AddComponent<Actor>();
    actor->tag = name;
    return actor;
}

}  // namespace

TEST(Objects, HooksFollowActivation) {
    World world;
    world.Do([] {
        Actor* a = Make("a", nullptr, false);
        EXPECT_EQ(Taken(), "");
        // Itself active, but below an inactive parent, so its hooks wait as well.
        Actor* b = Make("b", &a->gameObject());
        EXPECT_EQ(Taken(), "");
        a->gameObject().SetActive(true);
        EXPECT_EQ(Taken(), "acreated aenabled bcreated benabled ");
        b->SetEnabled(false);
        EXPECT_EQ(Taken(), "bdisabled(active) ");
    });
    world.Step();
    world.Do([] {
        // Only a starts, since b was switched off before its first step came.
        EXPECT_EQ(Taken(), "astarted ");
        GameObject* a = Scenes::FindObject("a");
        a->Find("b")->GetComponent<Actor>()->SetEnabled(true);
        a->SetActive(false);
        EXPECT_EQ(Taken(), "benabled adisabled bdisabled ");
        a->SetActive(true);
        Taken();
        a->Destroy();
        // A destroyed object can't be found any more, but its hooks and its removal wait for the
        // step.
        EXPECT_EQ(Scenes::FindObject("a"), nullptr);
        EXPECT_EQ(a->Find("b")->Name(), "b");  // still readable
        EXPECT_FALSE(a->Find("b")->IsShown());
        EXPECT_EQ(Taken(), "");
    });
    world.Step();
    // b was switched on after the last step and still gets its start, although it is about to go.
    // Then the whole tree is disabled before the first part of it is destroyed, parents ahead of
    // children.
    world.Do([] { EXPECT_EQ(Taken(), "bstarted adisabled bdisabled adestroyed bdestroyed "); });
}

TEST(Objects, AChildMovedOutOfADestroyedParentLivesOn) {
    World world;
    Ref<GameObject> parent, child;
    world.Do([&] {
        parent = GameObject::Create("parent");
        parent->transform().SetLocalPosition({100, 0, 0});
        parent->transform().SetLocalScale({2, 2, 0});
        child = GameObject::Create("child", parent.get());
        child->transform().SetLocalPosition({10, 5, 0});
        // Until the next step the parent is still there, with a place and a scale that the child's
        // world position can be worked out from.
        parent->Destroy();
        child->SetParent(nullptr, Keep::WORLD);
        // 100 + 2 x 10 is 120 and 2 x 5 is 10. The parent's z scale of 0 must not flatten the
        // child for good, so its own 1 stays.
        EXPECT_EQ(child->transform().Position(), Vec3(120, 10, 0));
        EXPECT_EQ(child->transform().LocalScale(), Vec3(2, 2, 1));
    });
    world.Step();
    world.Do([&] {
        EXPECT_EQ(parent, nullptr);
        // A Ref to a removed object compares equal to null, and using it throws instead of reading
        // freed memory.
        EXPECT_THROW(parent->Name(), std::logic_error);
        EXPECT_EQ(child->Name(), "child");
    });
}

TEST(Objects, WhatLastHooksMakeGoesWithTheirObject) {
    // Adds children to its object while that is being taken down, in both last hooks, and even
    // moves a guest in. None may be left behind without a parent or outlive it.
    struct Heir : Component {
        Ref<GameObject>* made = nullptr;
        void OnDisabled() override { made[0] = GameObject::Create("early", &gameObject()); }
        void OnDestroyed() override {
            made[1] = GameObject::Create("late", &gameObject());
            made[2]->SetParent(&gameObject(), Keep::LOCAL);
        }
    };
    World world;
    Ref<GameObject> made[3];
    world.Do([&] {
        made[2] = GameObject::Create("guest");
        auto* heir = GameObject::Create("heir")->AddComponent<Heir>();
        heir->made = made;
        heir->gameObject().Destroy();
    });
    world.Step(2);
    for (const Ref<GameObject>& object : made) EXPECT_EQ(object, nullptr);
}

TEST(Objects, CopiesPointToCopies) {
    World world;
    world.Do([] {
        Actor* a = Make("a");
        Actor* b = Make("b", &a->gameObject());
        GameObject* outside = GameObject::Create("outside");
        // One reference points into the copied tree and one out of it. The first has to follow to
        // the copy's own child, the second stays with the same object.
        a->other = &b->gameObject();
        b->other = outside;
        GameObject* copy = a->gameObject().Clone();
        EXPECT_EQ(copy->GetComponent<Actor>()->tag, "a");
        EXPECT_EQ(copy->GetComponent<Actor>()->other, copy->Child(0));
        EXPECT_EQ(copy->Child(0)->GetComponent<Actor>()->other, outside);
        EXPECT_TRUE(copy->Child(0)->IsActive());
    });
}

TEST(Routines, RunAtOnceAndEndWithTheirObject) {
    World world;
    Ref<Actor> a;
    world.Do([&] {
        a = Make("a");
        Taken();
        a->StartRoutine(a->Parent());
        EXPECT_EQ(Taken(), "a1 ");
    });
    world.Step(3);
    // OnStarted comes ahead of routines that go on in the same step.
    world.Do([&] { EXPECT_EQ(Taken(), "astarted a2 aend parent "); });
    world.Do([&] {
        a->StartRoutine(a->Count(100));
        a->StartRoutine(a->Hide());
        EXPECT_EQ(Taken(), "a1 hide adisabled hidden ");
        // An inactive object runs no routine: nothing is noted, and the handle is of one that
        // isn't running.
        EXPECT_FALSE(a->StartRoutine(a->Count(1)).IsRunning());
        a->gameObject().SetActive(true);
    });
    world.Step(3);
    // Neither Count nor Hide goes on after the object is back; going inactive ended them for good.
    world.Do([&] { EXPECT_EQ(Taken(), "aenabled "); });
}

TEST(Routines, StopFromBelowEndsTheWholeChainAndWakesWaiters) {
    World world;
    Ref<Actor> a;
    world.Do([&] {
        a = Make("a");
        Taken();
        a->handle = a->StartRoutine(a->StoppedFromBelow());
        a->StartRoutine(a->WaitFor(a->handle));
        a->StartRoutine(a->WaitForThrow());
    });
    world.Step();
    world.Do([&] { EXPECT_EQ(Taken(), "astarted stopped thrown "); });
    world.Step();
    // The waiter wakes one step after the routine was stopped, so a stop must wake it just as an
    // ordinary end does.
    world.Do([&] { EXPECT_EQ(Taken(), "waited "); });
}

TEST(Routines, EndWhenTheirComponentGoesWhoeverOwnsThem) {
    World world;
    Ref<Actor> owner;
    world.Do([&] {
        owner = Make("owner");
        Actor* host = Make("host");
        Taken();
        // The routine is host's code but is started by owner. It has to end with host, or its next
        // step would use a component that is gone.
        owner->handle = owner->StartRoutine(host->Count(100));
        // A component is taken down at once, without waiting for the step as a destroyed object
        // does. Its object stays active, hence "disabled(active)".
        host->Destroy();
    });
    world.Step(2);
    world.Do([&] {
        EXPECT_EQ(Taken(), "host1 hostdisabled(active) hostdestroyed ownerstarted ");
        EXPECT_FALSE(owner->handle.IsRunning());
    });
}

// A routine that waits for another and that other one hold each other.
TEST(Routines, NothingIsLeftOfThemWhenThePhoneEnds) {
    auto held = std::make_shared<int>(1);
    {
        World world;
        world.Do([&] {
            auto* holder = Make("a")->gameObject().AddComponent<Holder>();
            holder->StartRoutine(holder->WaitForIt(held));
        });
        world.Step();
        // Shows that the routines do hold the value; otherwise the check after the world's end
        // would prove nothing.
        EXPECT_GT(held.use_count(), 1);
    }
    EXPECT_EQ(held.use_count(), 1);
}

// Components that live as long as the phone stop and start theirs again all the time.
TEST(Routines, NothingIsLeftOfStoppedOnes) {
    auto held = std::make_shared<int>(1);
    World world;
    Ref<Holder> holder;
    RoutineHandle handle;
    world.Do([&] {
        holder = Make("a")->gameObject().AddComponent<Holder>();
        handle = holder->StartRoutine(holder->Wait(held));
        handle.Stop();
    });
    world.Step();
    EXPECT_EQ(held.use_count(), 1);
    // Watches the stopped routine without keeping it alive. Assigning the new handle drops the
    // last one to it, and then nobody else may hold it.
    const std::weak_ptr<RoutineTask> stopped = handle.task();
    world.Do([&] { handle = holder->StartRoutine(holder->Wait(held)); });
    EXPECT_TRUE(stopped.expired());
}

TEST(Routines, SecondsCountSteps) {
    World world;
    Ref<Actor> a;
    world.Do([&] { a = Make("a"); });
    // Times are rounded up to whole steps: 0.51 s is 30.6 steps and takes 31, and even 0 s takes
    // one. At half speed 0.5 s lasts 60 steps. The 16 s would show rounding errors if they added
    // up over 960 steps.
    struct {
        float seconds, scale;
        const char* steps;
    } cases[] = {{0.0f, 1, "1 "},   {0.1f, 1, "6 "},     {1.0f, 1, "60 "},
                 {0.51f, 1, "31 "}, {0.5f, 0.5f, "60 "}, {16.0f, 1, "960 "}};
    for (auto& c : cases) {
        world.Do([&] {
            Time::SetScale(c.scale);
            Taken();
            a->StartRoutine(a->Sleep(c.seconds));
        });
        // More than the longest case needs, so no sleeper runs on into the next one.
        world.Step(1000);
        world.Do([&] {
            std::string log = Taken();
            // The first case also brings the actor's start, whose word with its space is 9
            // characters long.
            if (log.starts_with("astarted ")) log = log.substr(9);
            EXPECT_EQ(log, c.steps) << c.seconds;
        });
    }
}

TEST(Actions, MayChangeWhileTheyRun) {
    World world;
    world.Do([] {
        Actor* a = Make("a");
        Actor* b = Make("b");
        Taken();
        a->onFrame = Bind([] { Note("1"); });
        // Empties the list in the middle of its own run. The entries after it are still called
        // this time, and the second call below finds none.
        a->onFrame += Bind(a, [a] { a->onFrame.Clear(); });
        a->onFrame += Bind(b, [] { Note("b"); });
        a->onFrame += Bind(a, [b] { b->Destroy(); });
        // Bound to b, which the entry before has destroyed, so it is skipped.
        a->onFrame += Bind(b, [] { Note("never"); });
        // An inactive owner doesn't silence its entries, as the "b" in the log shows; a destroyed
        // one does.
        b->gameObject().SetActive(false);
        Taken();
        a->onFrame();
        a->onFrame();
        EXPECT_EQ(Taken(), "1 b bdestroyed ");
    });
}

TEST(Phones, AModuleThatFailsStopsNoOther) {
    World world;
    int reached = 0;
    world.Do([&] {
        Phone::Current().On(Phase::NETWORK) += Bind([] { throw std::runtime_error("broken"); });
        // Comes after the broken one in the same phase and must still be reached.
        Phone::Current().On(Phase::NETWORK) += Bind([&] { ++reached; });
    });
    world.Step();
    EXPECT_EQ(reached, 1);
}

TEST(Phones, DontInfluenceEachOther) {
    auto run = [](uint64_t seed) {
        World world({.seed = seed});
        world.Do([] {
            for (int i = 0; i < 20; ++i) {
                Actor* actor = Make("x");
                actor->onFrame = Bind(actor, [actor] {
                    Random& dice = Phone::Current().GameRandom();
                    actor->transform().SetLocalPosition({dice.Float(0, 9), dice.Float(0, 9), 0});
                    // Copies and removals make the number of objects depend on the dice too, so
                    // one draw out of turn soon changes the whole state.
                    if (dice.Int(0, 200) == 0) actor->gameObject().Clone();
                    if (dice.Int(0, 190) == 0) actor->gameObject().Destroy();
                });
            }
        });
        world.Step(10'000);
        return world.phone().StateHashNow();
    };
    // Each seed runs once alone and once beside the other on its own thread. Anything the two
    // phones shared would change a hash.
    uint64_t alone1 = run(1), alone2 = run(2), together1 = 0, together2 = 0;
    std::thread first([&] { together1 = run(1); }), second([&] { together2 = run(2); });
    first.join();
    second.join();
    EXPECT_EQ(alone1, together1);
    EXPECT_EQ(alone2, together2);
    // Without this the two equalities could also come from a hash that never changes.
    EXPECT_NE(alone1, alone2);
}

TEST(Phones, OnlyAStallDropsSteps) {
    const auto clock = std::make_shared<SteppedClock>();
    Phone phone({.clock = clock});
    // Moves the clock by hand and counts the steps that CatchUp makes for it.
    const auto steps = [&](int frames, double seconds) {
        int made = 0;
        for (int i = 0; i < frames; ++i) clock->Pass(seconds), made += phone.CatchUp();
        return made;
    };
    steps(60, 1.0 / 60.0);
    // Five seconds would be 300 steps. A single gap like this is dropped, and the next line shows
    // that nothing of it is made up for later.
    EXPECT_LE(steps(1, 5.0), 4);
    EXPECT_NEAR(steps(60, 1.0 / 60.0), 60, 1);
    steps(20, 0.2);  // a display without a graphics chip
    // 50 x 0.2 s are 10 s, so 600 steps. Each frame needs 12, far more than the 4 allowed after a
    // stall, so steady slowness has to be told from a single gap. The 20 frames before give it
    // time to settle.
    EXPECT_NEAR(steps(50, 0.2), 600, 1);
    const auto uneven = [&](int times) {  // something else is busy five times a second
        int made = 0;
        // Three short frames and a long one make 0.2 s, so 50 rounds are again 600 steps.
        for (int i = 0; i < times; ++i) made += steps(3, 1.0 / 60.0) + steps(1, 0.15);
        return made;
    };
    uneven(20);
    EXPECT_NEAR(uneven(50), 600, 2);
}

TEST(Phones, AReplayedRunGivesTheSameStates) {
    auto run = [](std::shared_ptr<Journal> journal) {
        // The replay is given another seed on purpose: the recorded one has to come from the
        // journal.
        World world({.seed = journal->IsReplaying() ? 99u : 0u, .journal = journal});
        world.Do([] {
            Actor* actor = Make("finger");
            actor->onFrame = Bind(actor, [actor] {
                if (Touches::WentDown()) actor->gameObject().Clone();
                // rand() would give other numbers the second time, so equal hashes need the answer
                // that was recorded.
                std::string news = Phone::Current().FromOutside("news", [] {
                    return Time::StepCount() % 7 == 0 ? std::to_string(std::rand()) : std::string();
                });
                if (!news.empty()) actor->gameObject().SetName(news);
                Vec2 at = Touches::Position();
                actor->transform().SetLocalPosition({at.x, at.y, Phone::Current().GameRandom().Float()});
            });
        });
        std::vector<uint64_t> hashes;
        for (int i = 0; i < 300; ++i) {
            // A replay gets no fingers from here; its touches have to come out of the journal.
            // Down and up fall into the same step, and WentDown must still see the touch.
            if (!journal->IsReplaying()) {
                if (i % 10 == 3) world.phone().Finger(0, TouchPhase::BEGAN, {static_cast<float>(i), 5});
                if (i % 10 == 3) world.phone().Finger(0, TouchPhase::ENDED, {static_cast<float>(i), 9});
            }
            world.Step();
            hashes.push_back(world.phone().StateHashNow());
        }
        return hashes;
    };
    auto recorded = std::make_shared<Journal>();
    std::vector<uint64_t> first = run(recorded);
    // Goes through the saved form, so what Save leaves out would be missing from the replay.
    std::optional<Journal> replay = Journal::Parse(recorded->Save());
    ASSERT_TRUE(replay);
    EXPECT_EQ(run(std::make_shared<Journal>(*replay)), first);
    // A journal that was cut short is refused instead of being replayed in part.
    EXPECT_FALSE(Journal::Parse(recorded->Save().substr(0, 500)));
}

// The number is part of the test: every build, optimised or not, must reach it.
TEST(Phones, EveryBuildReachesTheSameState) {
    World world({.seed = 7});
    world.Do([] {
        GameObject* root = GameObject::Create("root");
        for (int i = 0; i < 30; ++i) {
            Actor* actor = Make("x", root);
            // Each step feeds turned, scaled and reparented places back into the next, so a
            // difference in the last bit of one float grows until the hash shows it.
            actor->onFrame = Bind(actor, [actor, root, i] {
                Random& dice = Phone::Current().GameRandom();
                auto time = static_cast<float>(Time::Game());
                Transform& place = actor->transform();
                place.SetLocalAngles({0.0f, 0.0f, time * 37.3f + static_cast<float>(i)});
                place.SetLocalPosition(place.LocalPosition() * 0.97f + place.Up() * dice.Float(-3.0f, 5.0f));
                place.SetLocalScale(place.LocalScale() * (1.0f + 0.01f * SinDegrees(time * 90.0f)));
                if (dice.Int(0, 50) == 0)
                    actor->gameObject().SetParent(root->Child(dice.Int(0, 30)), Keep::WORLD);
            });
        }
    });
    world.Step(600);
    // A deliberate change to the dice, the maths or what the hash covers moves this number as
    // well.
    EXPECT_EQ(world.phone().StateHashNow(), 14257166657911643002u);
}

TEST(Scenes, LoadReplacesAllButPersistentObjects) {
    static constexpr SceneEntry SCENES[] = {{"First", [](GameObject& root) { Make("a", &root); }},
                                            {"Second", [](GameObject& root) {
                                                 Make("b", &root);
                                                 // A scene is built under an inactive root, so the
                                                 // hooks of its parts wait until it is complete.
                                                 EXPECT_FALSE(root.IsActive());
                                             }}};
    World world({.scenes = {SCENES}});
    world.Do([] { Scenes::Load("First"); });
    world.Step();
    Ref<GameObject> kept;
    std::shared_ptr<Operation> onTop;
    world.Do([&] {
        EXPECT_EQ(Scenes::Active()->Name(), "First");
        kept = GameObject::Create("kept");
        Scenes::MakePersistent(*kept);
        onTop = Scenes::LoadOnTop("Second");
        // There is no such scene. The caller still gets an operation, one that is over at once,
        // and what is loaded stays.
        EXPECT_TRUE(Scenes::Load("Third")->IsOver());
        EXPECT_FALSE(onTop->IsOver());
    });
    world.Step();
    world.Do([&] {
        EXPECT_TRUE(onTop->IsOver());
        // A scene loaded on top doesn't become the active one.
        EXPECT_EQ(Scenes::Active()->Name(), "First");
        EXPECT_EQ(Scenes::All().size(), 2u);
        EXPECT_NE(Scenes::FindObject("Second/b"), nullptr);
        Scenes::Load("Second");
    });
    world.Step();
    world.Do([&] {
        // Second was on top already; loading it anew replaces both scenes and leaves one.
        EXPECT_EQ(Scenes::All().size(), 1u);
        EXPECT_EQ(Scenes::FindObject("a"), nullptr);
        EXPECT_TRUE(kept);
    });
}
