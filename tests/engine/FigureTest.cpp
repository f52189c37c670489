/*
 * Builds figures from JSON templates and checks the parts, sprites and sorting they get, how their
 * animator passes from state to state, and how templates build on one another. Most tests begin
 * with a Stage, which puts the bear on a Shelf and makes one of it in a World. Work on objects
 * runs inside Do, while World::Step moves time on, so a test asks, steps and then looks. Step
 * counts follow from sixty steps a second: 30 steps are half a second, which takes the idle clip's
 * 10 units to 5.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/asset/Atlas.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ClipPlayer.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/figure/Reach.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Resources.h"
#include "tests/harness/World.h"

using namespace engine;

namespace {

// Values under "move" are offsets from where the part rests, not places: body rests at y 100, so
// idle's last key, 10, shows it at 110. "active" and "sprite" are taken as they are. The two
// layers run side by side, the second dimming the head while the first moves it. A rule's "at"
// counts clip lengths: 2 leaves the wave after 2 x 0.5 s.
constexpr std::string_view BEAR = R"({
    "atlas": "Host", "group": 3,
    "children": [
        {"name": "body", "sprite": "body", "at": [0, 100], "order": 2, "children": [
            {"name": "head", "sprite": "head_1", "at": [0, 50], "angle": 10, "order": 4},
            {"name": "arm", "active": false, "at": [40, 0]}]}
    ],
    "clips": {
        "idle": {"length": 1, "loop": true, "move": {"body.at": [[0, 0, 0, "linear"], [1, 0, 10]]}},
        "wave": {"length": 0.5, "move": {
            "head.angle": [[0, 0, "linear"], [0.5, 50]], "arm.active": true,
            "head.sprite": [[0, "head_1"], [0.25, "head_2"]]},
            "events": [[0, 7], [0.25, 8]]},
        "blink": {"length": 1, "loop": true, "move": {"head.alpha": 0.5}}
    },
    "layers": [
        {"states": {"idle": {"next": [{"to": "wave", "when": "Greet"}]},
                    "wave": {"tag": "LAST", "next": [{"to": "idle", "at": 2}]}}},
        {"states": ["blink"]}
    ]
})";

// Templates by path, and an atlas without pixels.
struct Shelf : ResourceStore {
    // std::less<> lets find() take a string_view as it is, without making a std::string first.
    std::map<std::string, std::shared_ptr<const ObjectTemplate>, std::less<>> templates;
    std::shared_ptr<const Atlas> atlas =
        Atlas::Parse("Host",
                     "page p.png 64 64\n"
                     "sprite body 0 0 0 20 20 10 10 0 0 10 10 0 0 0 0 5 5\n"
                     "sprite head_1 0 0 0 20 20 10 10 0 0 10 10 0 0 0 0 5 5\n"
                     "sprite head_2 0 0 0 20 20 10 10 0 0 10 10 0 0 0 0 5 5\n",
                     nullptr);

    // The pointer that goes back has lost its type, so the type is compared before a path is
    // looked up. Anything not on the shelf gives null, and so does an atlas other than Host.
    std::shared_ptr<const void> Load(std::type_index type, std::string_view path) override {
        if (type == typeid(Atlas) && path == "Atlas/Host") return atlas;
        if (type != typeid(ObjectTemplate)) return nullptr;
        const auto found = templates.find(path);
        return found == templates.end() ? nullptr : found->second;
    }
    // A file named by "from" is looked up during parsing, so it has to be added before the ones
    // that begin with it. A name that isn't there yet comes back as null. Templates named by
    // children are a different matter: they may be missing here and fail at Instantiate.
    void Add(const std::string& path, std::string_view text) {
        std::vector<std::string> problems;
        templates[path] = ObjectTemplate::Parse(
            path, text, &problems, [this](std::string_view from) { return templates[std::string(from)]; });
        EXPECT_TRUE(templates[path]) << path << ": " << (problems.empty() ? "" : problems[0]);
    }
};

// Keeps the ids of clip events in the order in which they arrive.
class Listener : public Component {
public:
    std::vector<int> heard;
    void OnEventAction(int32_t id) { heard.push_back(id); }
    // OnEventAction overrides nothing, so this entry is what lets the animator reach it by name.
    void Members(MemberTable& table) const override {
        table.Operation("OnEventAction", &Listener::OnEventAction);
    }
};

// The order of the members matters: the world is given the shelf while it is being built, so the
// shelf must stand before it.
struct Stage {
    std::shared_ptr<Shelf> shelf = std::make_shared<Shelf>();
    World world{{.resources = shelf}};
    GameObject* bear = nullptr;
    Animator* animator = nullptr;

    Stage() {
        shelf->Add("bear", BEAR);
        // Objects are made inside Do, when the world's phone is the current one. The two pointers
        // are plain ones and hold only as long as a test leaves the bear alive.
        world.Do([&] {
            bear = Resources::Load<ObjectTemplate>("bear")->Instantiate(nullptr);
            animator = bear->GetComponent<Animator>();
        });
    }
    void Do(const std::function<void()>& work) { world.Do(work); }
    // FindBelow searches at any depth by bare name, where Find follows a path such as "body/head".
    // The name must exist, since the result is used without a check.
    GameObject& Part(std::string_view name) { return *bear->FindBelow(name); }
};

}  // namespace

TEST(Figure, IsBuiltAsWritten) {
    Stage stage;
    stage.Do([&] {
        // The file gives its root no name, so the root is called after the template's path.
        EXPECT_EQ(stage.bear->Name(), "bear");
        EXPECT_EQ(stage.bear->GetComponent<SortingGroup>()->SortingOrder(), 3);
        const auto* head = stage.bear->Find("body/head")->GetComponent<SpriteRenderer>();
        EXPECT_EQ(head->SortingOrder(), 4);
        EXPECT_EQ(head->GetSprite()->name, "head_1");
        // The wave would switch the arm on, but the figure begins in idle, so the file's own
        // "active": false holds.
        EXPECT_FALSE(stage.Part("arm").ActiveSelf());
        EXPECT_FLOAT_EQ(head->GetColor().a, 0.5f);  // the first states show at once
    });
}

TEST(Figure, ComponentsNamedInItsFileLive) {
    Stage stage;
    stage.shelf->Add("comet", R"({"components": [{"type": "TrailRenderer", "time": 0.4}]})");
    GameObject *comet = nullptr, *copy = nullptr;
    stage.Do([&] {
        // The bear's sprites would add vertices of their own, and the count below could no longer
        // show that the trail drew something.
        stage.bear->Destroy();
        GameObject::Create("camera")->AddComponent<Camera>();
        comet = Resources::Load<ObjectTemplate>("comet")->Instantiate(nullptr);
        copy = comet->Clone();
    });
    // A trail needs movement to have a shape, so each object is moved one unit per step before the
    // draw list is looked at.
    for (GameObject* one : {comet, copy}) {
        for (int step = 0; step < 5; ++step) {
            stage.Do([&] { one->transform().SetLocalPosition({static_cast<float>(step), 0.0f}); });
            stage.world.Step();
        }
        stage.Do([&] {
            EXPECT_GT(Drawing::instance().MakeList().vertexCount, 0u) << (one == copy ? "copy" : "original");
            // Switched off so that the original's trail can't stand in for the copy's in the next
            // round.
            one->SetActive(false);
        });
    }
}

TEST(Figure, StatesFollowCodeAndTheirOwnRules) {
    Stage stage;
    stage.world.Step(30);
    stage.Do([&] {
        // Half of idle's one second adds 5 to the resting 100. The tolerance of 0.2 leaves room
        // for one step more or less, which is 10 / 60, about 0.17.
        EXPECT_NEAR(stage.Part("body").transform().LocalPosition().y, 105.0f, 0.2f);
        stage.animator->Play("wave");
        // Play only leaves a request; the state changes with the next step.
        EXPECT_EQ(stage.animator->CurrentState().name, "idle");
    });
    stage.world.Step();
    stage.Do([&] {
        const Animator::StateInfo now = stage.animator->CurrentState();
        EXPECT_EQ(now.name, "wave");
        EXPECT_EQ(now.tag, "LAST");
        // The step that brings a state in shows it at its beginning and doesn't move it on yet.
        EXPECT_FLOAT_EQ(now.normalizedTime, 0.0f);
        EXPECT_FLOAT_EQ(now.length, 0.5f);
        // What only the last state moved is back at rest, and code's from now on.
        EXPECT_FLOAT_EQ(stage.Part("body").transform().LocalPosition().y, 100.0f);
        // Nothing in the wave or the blink moves the body, so this place has to survive the steps
        // that follow.
        stage.Part("body").transform().SetLocalPosition({7.0f, 7.0f});
        EXPECT_TRUE(stage.Part("arm").IsActive());
    });
    // 15 steps are 0.25 s, half of the wave. The head's angle is then 25 above its rest, and the
    // sprite's second key has just been reached.
    stage.world.Step(15);
    stage.Do([&] {
        EXPECT_NEAR(stage.Part("head").transform().LocalAngles().z, 35.0f, 0.1f);  // 10 at rest
        EXPECT_EQ(stage.Part("head").GetComponent<SpriteRenderer>()->GetSprite()->name, "head_2");
        EXPECT_FLOAT_EQ(stage.Part("body").transform().LocalPosition().x, 7.0f);
    });
    stage.world.Step(30);  // the clip is over; its time goes on
    // 15 + 30 steps are 0.75 s, and 0.75 / 0.5 gives 1.5.
    stage.Do([&] { EXPECT_NEAR(stage.animator->CurrentState().normalizedTime, 1.5f, 0.01f); });
    // The way back to idle opens at two lengths, which is 60 steps. With these 16 the wave has had
    // 61.
    stage.world.Step(16);
    stage.Do([&] { EXPECT_EQ(stage.animator->CurrentState().name, "idle"); });

    // A request is used up by the change that it causes, and can be made again.
    for (int round = 0; round < 2; ++round) {
        stage.Do([&] { stage.animator->SetBool("Greet"); });
        // Idle's rule sees Greet and starts the wave, which also takes the request back.
        stage.world.Step(2);
        stage.Do([&] {
            EXPECT_EQ(stage.animator->CurrentState().name, "wave");
            EXPECT_FALSE(stage.animator->GetBool("Greet"));
            stage.animator->Play("idle");
        });
        // Idle would turn to the wave again within these steps if Greet were still set.
        stage.world.Step(5);
        stage.Do([&] { EXPECT_EQ(stage.animator->CurrentState().name, "idle"); });
    }
}

TEST(Figure, EventsComeOnceEach) {
    Stage stage;
    Listener* listener = nullptr;
    stage.Do([&] {
        listener = stage.bear->AddComponent<Listener>();
        stage.animator->Play("wave");
    });
    // 40 steps run past the wave's end at 30 but not to its change at 60, so a clip that goes on
    // after its end must not send its events again. The event at time 0 counts too, although the
    // state begins right on it.
    stage.world.Step(40);
    EXPECT_EQ(listener->heard, (std::vector<int>{7, 8}));
}

TEST(Figure, HidingStartsOverAndSwitchingOffFreezes) {
    Stage stage;
    stage.Do([&] { stage.animator->Play("wave"); });
    // The first of the ten steps brings the wave in and nine move it on: 9 / 60 is 0.15 s, or 0.3
    // of its length. The ten steps after switching off add nothing.
    stage.world.Step(10);
    stage.Do([&] { stage.animator->SetEnabled(false); });
    stage.world.Step(10);
    stage.Do([&] {
        EXPECT_EQ(stage.animator->CurrentState().name, "wave");
        EXPECT_NEAR(stage.animator->CurrentState().normalizedTime, 0.3f, 0.01f);
        stage.animator->SetEnabled(true);
        EXPECT_EQ(stage.animator->CurrentState().name, "wave");
        // Hiding the object is more than switching off its animator: the first state comes back at
        // once, and the parts it doesn't move return to rest, without waiting for a step.
        stage.bear->SetActive(false);
        stage.bear->SetActive(true);
        EXPECT_EQ(stage.animator->CurrentState().name, "idle");
        EXPECT_FALSE(stage.Part("arm").ActiveSelf());
        EXPECT_NEAR(stage.Part("head").transform().LocalAngles().z, 10.0f, 0.01f);
        // Asked for while hidden: shown with the next evaluation.
        stage.bear->SetActive(false);
        // The request outlives the start-over that showing the figure brings. It asks for layer 0
        // and the middle of the clip, and the step that shows it leaves the time at exactly 0.5.
        stage.animator->Play("wave", 0, 0.5f);
        stage.bear->SetActive(true);
    });
    stage.world.Step();
    stage.Do([&] {
        EXPECT_EQ(stage.animator->CurrentState().name, "wave");
        EXPECT_FLOAT_EQ(stage.animator->CurrentState().normalizedTime, 0.5f);
    });
}

TEST(Figure, ClonesPlayOnTheirOwn) {
    Stage stage;
    GameObject* copy = nullptr;
    stage.Do([&] {
        copy = stage.bear->Clone();
        // Only the copy is asked to wave. The arms tell the two figures apart, as the bear's stays
        // hidden in idle.
        copy->GetComponent<Animator>()->Play("wave");
    });
    stage.world.Step(10);
    stage.Do([&] {
        EXPECT_EQ(copy->GetComponent<Animator>()->CurrentState().name, "wave");
        EXPECT_TRUE(copy->FindBelow("arm")->IsActive());
        EXPECT_FALSE(stage.Part("arm").IsActive());
        // Made in mid-motion, its parts still rest where the figure's do.
        GameObject* late = copy->Clone();
        // Nine steps of movement, 0.15 s at 100 degrees a second, put 15 on top of the resting 10.
        // If the late copy took this 25 for its rest, it would stand at 25 instead of 10.
        EXPECT_NEAR(copy->FindBelow("head")->transform().LocalAngles().z, 25.0f, 0.1f);
        EXPECT_NEAR(late->FindBelow("head")->transform().LocalAngles().z, 10.0f, 0.1f);
        EXPECT_FALSE(late->FindBelow("arm")->IsActive());
    });
}

// Unlike a request such as Greet, a number keeps its value, so its rule goes on being true. It
// must not start the state afresh in each step.
TEST(Figure, ANumberStartsItsStateOnce) {
    Stage stage;
    stage.shelf->Add("lamp", R"({
        "clips": {"off": {"length": 1}, "on": {"length": 1}},
        "layers": [{"states": ["off", "on"], "any": [{"to": "on", "when": "Count=2"}]}]})");
    Animator* lamp = nullptr;
    stage.Do([&] {
        lamp = Resources::Load<ObjectTemplate>("lamp")->Instantiate(nullptr)->GetComponent<Animator>();
        lamp->SetInteger("Count", 2);
    });
    // One step brings "on" in and 30 move it to half of its second. A state that kept restarting
    // would still be near 0.
    stage.world.Step(31);
    stage.Do([&] {
        EXPECT_EQ(lamp->CurrentState().name, "on");
        EXPECT_NEAR(lamp->CurrentState().normalizedTime, 0.5f, 0.01f);
    });
}

TEST(Figure, TemplatesAreMadeOfOthers) {
    Stage stage;
    stage.shelf->Add("pair", R"({"children": [
        {"template": "bear", "name": "left", "at": [-50, 0]},
        {"template": "bear", "name": "right", "scale": [-1, 1], "group": 9}]})");
    // Part "a" could be built, but a template comes whole or not at all, so the missing one makes
    // Instantiate give null.
    stage.shelf->Add("broken", R"({"children": [{"name": "a"}, {"template": "nobody"}]})");
    // Parses, because children are looked up later. Instantiate has to notice that the template
    // contains itself instead of going down for ever.
    stage.shelf->Add("endless", R"({"children": [{"template": "endless"}]})");
    stage.Do([&] {
        GameObject* pair = Resources::Load<ObjectTemplate>("pair")->Instantiate(nullptr);
        // A failed ASSERT leaves this lambda only; the steps after it still run.
        ASSERT_TRUE(pair);
        EXPECT_EQ(pair->Find("right")->GetComponent<SortingGroup>()->SortingOrder(), 9);
        EXPECT_TRUE(pair->Find("left/body/head"));
        pair->Find("left")->GetComponent<Animator>()->Play("wave");
        EXPECT_FALSE(Resources::Load<ObjectTemplate>("broken")->Instantiate(nullptr));
        EXPECT_FALSE(Resources::Load<ObjectTemplate>("endless")->Instantiate(nullptr));
    });
    stage.world.Step(2);
}

// The root of a used template can be changed from outside. What the outer file writes wins, and
// what it leaves out stays as the template has it.
TEST(Figure, KeysBesideATemplateHoldOverItsRoot) {
    Stage stage;
    stage.shelf->Add("plate", R"({"atlas": "Host", "sprite": "body", "color": "#FF0000", "flip": "x",
        "order": 7, "active": false, "at": [3, 3], "children": [{"name": "bolt", "at": [1, 1]}]})");
    // Most values of "own" are what a part would have anyway: white, no flip, order 0, active, at
    // the origin. They must still win over the plate's, so a key that is written with its default
    // can't be treated like one left out.
    stage.shelf->Add("wall", R"({"atlas": "Host", "children": [
        {"template": "plate", "name": "plain"},
        {"template": "plate", "name": "own", "color": "#FFFFFF", "flip": "", "order": 0, "active": true,
         "at": [0, 0], "fill": "tiled", "size": [40, 50],
         "window": {"sprite": "head_1", "back": 1, "front": 2},
         "children": [{"name": "bolt", "at": [2, 2]}, {"name": "nut"}]}]})");
    stage.Do([&] {
        GameObject* wall = Resources::Load<ObjectTemplate>("wall")->Instantiate(nullptr);
        auto* plain = wall->Find("plain")->GetComponent<SpriteRenderer>();
        EXPECT_EQ(plain->GetColor(), Color(1.0f, 0.0f, 0.0f));
        EXPECT_EQ(plain->SortingOrder(), 7);
        EXPECT_FALSE(plain->gameObject().ActiveSelf());
        GameObject* own = wall->Find("own");
        auto* sprite = own->GetComponent<SpriteRenderer>();
        EXPECT_EQ(sprite->GetSprite()->name, "body");
        EXPECT_EQ(sprite->GetColor(), Color());
        EXPECT_EQ(sprite->SortingOrder(), 0);
        EXPECT_EQ(sprite->Size(), Vec2(40.0f, 50.0f));
        EXPECT_EQ(own->transform().LocalPosition(), Vec3());
        EXPECT_TRUE(own->ActiveSelf());
        EXPECT_TRUE(own->GetComponent<SpriteMask>());
        // Read by name from the member table. std::get throws if the member holds something other
        // than a bool.
        EXPECT_EQ(std::get<bool>(MemberTable::Of(*sprite).Find("flipX")->get(*sprite)), false);
        // Two and not three: the outer "bolt" changes the plate's bolt, and "nut" is new.
        EXPECT_EQ(own->ChildCount(), 2);
        EXPECT_EQ(own->Find("bolt")->transform().LocalPosition(), Vec3(2.0f, 2.0f, 0.0f));
    });
}

TEST(Figure, OneBeginsWithAnother) {
    Stage stage;
    // The head is listed at the top but is found by name below the body and changed there; "ship"
    // is unknown to the bear and becomes a new part. The shelf has no atlas "Ship", so sprite
    // names taken over from the bear can be found only through the bear's own atlas.
    stage.shelf->Add("pirate", R"({"from": "bear", "atlas": "Ship",
        "children": [{"name": "head", "at": [0, 70], "children": [{"name": "hat", "at": [0, 9]}]},
                     {"name": "ship"}],
        "clips": {"idle": {"length": 1, "move": {"hat.at": [3, 0]}}}})");
    // A chain of two: the captain begins with the pirate, which begins with the bear. "bow"
    // borrows the wave's keys, and its one layer replaces both of the bear's.
    stage.shelf->Add("captain", R"({"from": "pirate", "clips": {"bow": {"like": "wave", "length": 0.5}},
        "layers": [{"states": ["bow"]}]})");
    GameObject *pirate = nullptr, *captain = nullptr;
    stage.Do([&] {
        pirate = Resources::Load<ObjectTemplate>("pirate")->Instantiate(nullptr);
        captain = Resources::Load<ObjectTemplate>("captain")->Instantiate(nullptr);
        GameObject* head = pirate->Find("body/head");
        ASSERT_TRUE(head && head->Find("hat") && pirate->Find("ship"));
        EXPECT_EQ(pirate->Name(), "pirate");
        EXPECT_EQ(head->transform().LocalPosition(), Vec3(0, 70, 0));
        // Angle and order were left out in the pirate's file, so the bear's 10 and 4 remain.
        EXPECT_FLOAT_EQ(head->transform().LocalAngles().z, 10.0f);
        EXPECT_EQ(head->GetComponent<SpriteRenderer>()->SortingOrder(), 4);
        EXPECT_EQ(head->Find("hat")->transform().LocalPosition(), Vec3(3, 9, 0));  // its own clip plays
        EXPECT_EQ(pirate->GetComponent<Animator>()->LayerCount(), 2);
        EXPECT_EQ(captain->GetComponent<Animator>()->LayerCount(), 1);
    });
    // 20 steps are a third of a second, past the key at 0.25 that changes the sprite.
    stage.world.Step(20);
    stage.Do([&] {  // a clip that was taken over still shows the other file's sprites
        EXPECT_EQ(captain->Find("body/head")->GetComponent<SpriteRenderer>()->GetSprite()->name, "head_2");
    });
}

// The two pieces of the arm are 50 long each, so it reaches up to 100. The goal at (60, 50) is
// about 78 away and can be met by bending both joints.
TEST(Figure, AHandReachesForItsTarget) {
    Stage stage;
    stage.shelf->Add("arm", R"({"children": [{"name": "goal", "at": [60, 50]},
        {"name": "upper", "children": [{"name": "lower", "at": [50, 0], "angle": 20, "children": [
            {"name": "hand", "at": [50, 0], "reach": {"for": "goal", "joints": 2}}]}]}]})");
    GameObject* arm = nullptr;
    stage.Do([&] { arm = Resources::Load<ObjectTemplate>("arm")->Instantiate(nullptr); });
    stage.world.Step(3);
    stage.Do([&] {
        const Vec2 off =
            (arm->FindBelow("hand")->transform().Position() - arm->Find("goal")->transform().Position()).xy();
        EXPECT_LT(Length(off), 1.5f);
    });
}

// Problems are compared word for word, with the line where one was noticed. Keys whose times run
// backwards, as 1 before 0, are refused as well. In ".at" the part's name is empty, which means
// the root itself.
TEST(Figure, DamagedFilesAreRefusedWithTheirLine) {
    const struct {
        const char* text;
        const char* problem;
    } CASES[] = {
        {"{", "line 1: a key in quotes belongs here"},
        {"[]", "line 1: a part is written in { }"},
        {"{\n\"sprit\": \"a\"}", "line 2: a part has no \"sprit\""},
        {"{\n\"from\": \"nobody\"}", "line 2: there is no figure \"nobody\""},
        {"{\"sprite\": \"a\"}", "line 1: \"a\": the file names no \"atlas\""},
        {"{\"at\": [1]}", "line 1: a list of numbers belongs here"},
        {"{\"clips\": {\"a\": {\"move\": {\"x.at\": [0, 1]}}}}", "clip \"a\": there is no part \"x\""},
        {"{\"clips\": {\"a\": {\"move\": {\".at\": [[1, 0, 0], [0, 0, 0]]}}}}",
         "line 1: \".at\" can't be read"},
        {"{\"clips\": {\"a\": {\"like\": \"a\"}}}", "line 1: there is no clip \"a\", or it is like itself"},
        {"{\"clips\": {\"a\": {}}, \"layers\": [{\"states\": [\"b\"]}]}", "line 1: there is no clip \"b\""},
        {"{\"clips\": {\"a\": {}}, \"layers\": [{\"states\": {\"a\": {\"next\": [{\"to\": \"b\", \"at\": "
         "1}]}}}]}",
         "line 1: there is no state \"b\""},
    };
    for (const auto& damaged : CASES) {
        std::vector<std::string> problems;
        EXPECT_FALSE(ObjectTemplate::Parse("x", damaged.text, &problems)) << damaged.text;
        // Stops the test here, since problems[0] must not be read from an empty list.
        ASSERT_FALSE(problems.empty()) << damaged.text;
        EXPECT_EQ(problems[0], damaged.problem);
    }
}

TEST(Clips, PlayOnceAndTellWhenTheyAreOver) {
    Stage stage;
    ClipPlayer* player = nullptr;
    stage.Do([&] {
        player = GameObject::Create("box")->AddComponent<ClipPlayer>();
        // The clip gives no length, so its last key at 0.5 s ends it. It lifts the object by 9 and
        // lets it down to its rest.
        player->Add(AnimationClip::Parse("drop", R"({"move": {".at": [[0, 0, 9, "linear"], [0.5, 0, 0]]}})"));
        EXPECT_FALSE(player->Play("rise"));
        EXPECT_TRUE(player->Play("drop"));
        // A ClipPlayer shows the first key within Play, where an Animator waits for the next step.
        EXPECT_FLOAT_EQ(player->transform().LocalPosition().y, 9.0f);
    });
    stage.world.Step(29);
    stage.Do([&] { EXPECT_TRUE(player->IsPlaying("drop")); });
    stage.world.Step(2);
    stage.Do([&] {
        EXPECT_FALSE(player->IsPlaying());
        EXPECT_FLOAT_EQ(player->transform().LocalPosition().y, 0.0f);
        // It plays where code has put the object, and again from there.
        player->transform().SetLocalPosition({100, 50, 0});
        // 50 + 9 is 59. The second Play meets the object already lifted, and would show 68 if it
        // took that for its rest.
        for (int i = 0; i < 2; ++i) {
            player->Play("drop");
            EXPECT_EQ(player->transform().LocalPosition(), Vec3(100, 59, 0));
        }
        // Copied while lifted to 59, yet the copy also has to know that its rest is at 50.
        GameObject* copy = player->gameObject().Clone();
        copy->GetComponent<ClipPlayer>()->Play("drop");
        EXPECT_EQ(copy->transform().LocalPosition(), Vec3(100, 59, 0));
    });
}
