/*
 * Lets boxes fall, swing, collide and be hit by rays on a Phone that is stepped by hand, and
 * compares the outcome with school physics. MakeBox builds the objects, Pass runs the steps, and a
 * Witness on an object records its contacts for the checks afterwards. Bodies are either free or
 * held, and several tests switch between the two. Work on the objects happens inside phone.Do.
 * Most results allow a small tolerance, but the collapse has to agree to the last bit.
 */
#include <cmath>
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/kernel/PerPhone.h"
#include "engine/kernel/Phone.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxShape.h"
#include "engine/physics/Contact.h"

using namespace engine;

namespace {

// In steps: one second of simulated time.
constexpr float SECOND = 60;

// Writes down what its object touches.
class Witness : public Component {
public:
    bool isLoose = false;  // falls when it is touched
    std::string log;
    float hardest = 0.0f;

protected:
    // BEGIN and END each add a name to the log, so a body that bounced would show up as repeated
    // entries. The speed is taken in any phase. A loose witness frees its body from inside the
    // callback and therefore needs a Body on the same object.
    void OnContact(const Contact& contact) override {
        if (contact.phase == Contact::Phase::BEGIN) log += "+" + contact.other.Name();
        if (contact.phase == Contact::Phase::END) log += "-" + contact.other.Name();
        hardest = std::max(hardest, contact.speed);
        if (isLoose) GetComponent<Body>()->SetHeld(false);
    }
};

GameObject& MakeBox(std::string name, Vec3 at, Vec3 size, GameObject* parent = nullptr) {
    GameObject* object = GameObject::Create(std::move(name), parent);
    object->transform().SetLocalPosition(at);
    object->AddComponent<BoxShape>()->size = size;
    return *object;
}

void Pass(Phone& phone, float steps) {
    // The count is cut to a whole number: SECOND * 0.2f runs 12 steps.
    for (int i = 0; i < static_cast<int>(steps); ++i) phone.Step();
}

}  // namespace

TEST(Physics, ABoxFallsLandsRestsAndIsToldSo) {
    Phone phone({.seed = 1});
    phone.Do([&] {
        MakeBox("floor", {0, -1}, {10, 1});
        // Below a root that is scaled like a screen of widgets.
        GameObject* root = GameObject::Create("root");
        root->transform().SetLocalScale(Scale(0.01f));
        // In world units the box is 0.4 high and starts at 2.0, its underside at 1.8. The floor's
        // top is at -0.5, which makes a fall of 2.3.
        GameObject& box = MakeBox("box", {0, 200}, {40, 40}, root);
        Body* body = box.AddComponent<Body>();
        Witness* witness = box.AddComponent<Witness>();
        phone.Step();
        Pass(phone, SECOND * 3);
        EXPECT_EQ(witness->log, "+floor");
        // The speed after a free fall is sqrt(2 * g * height).
        EXPECT_NEAR(witness->hardest, std::sqrt(2.0f * Body::GRAVITY * 2.3f), 0.3f);
        // Resting on -0.5, the centre is at -0.3 in the world, which is -30 under the root's scale
        // of 0.01.
        EXPECT_NEAR(box.transform().LocalPosition().y, -30.0f, 0.5f);
        body->Push({0.0f, 5.0f});
        Pass(phone, SECOND * 0.2f);
        EXPECT_EQ(witness->log, "+floor-floor");
    });
}

TEST(Physics, AHeldBodyFollowsItsParentAndAFreeOneDoesNot) {
    Phone phone({.seed = 1});
    phone.Do([&] {
        GameObject* parent = GameObject::Create("parent");
        GameObject& box = MakeBox("box", {1, 0}, {1, 1}, parent);
        Body* body = box.AddComponent<Body>();
        // Without gravity, any movement seen here comes from the parent or from being placed.
        body->gravityScale = 0.0f;
        body->SetHeld(true);
        Pass(phone, 3);
        parent->transform().SetLocalAngles({0, 0, 90});
        Pass(phone, 3);
        // The parent's quarter turn carries the held box from (1, 0) to (0, 1).
        EXPECT_NEAR(box.transform().Position().y, 1.0f, 1e-4f);

        body->SetHeld(false);
        Pass(phone, 3);
        parent->transform().SetLocalPosition({5, 5});
        Pass(phone, 3);
        // Once free, it stays at (0, 1) although its parent has gone to (5, 5).
        EXPECT_NEAR(box.transform().Position().x, 0.0f, 1e-4f);
        EXPECT_NEAR(box.transform().Position().y, 1.0f, 1e-4f);
        box.transform().SetPosition({3, 3});  // the game moves it
        Pass(phone, 3);
        EXPECT_NEAR(box.transform().Position().x, 3.0f, 1e-4f);
    });
}

// A pile that is knocked over ends in the same places on every phone, also after other games have run there.
TEST(Physics, EveryPhoneSeesTheSameCollapse) {
    auto collapse = [](Phone& phone) {
        uint64_t end = 0;
        phone.Do([&] {
            GameObject* scene = GameObject::Create("scene");
            MakeBox("floor", {0, -0.5f}, {20, 1}, scene);
            for (int i = 0; i < 7; ++i) {
                GameObject& block =
                    MakeBox("block", {0, 0.1f + 0.2f * static_cast<float>(i)}, {0.5f, 0.2f}, scene);
                // The blocks lie flush on each other from y = 0 upwards. Higher ones are pushed
                // harder, from 2 at the bottom to 8 at the top, so the pile shears apart and many
                // contacts matter.
                block.AddComponent<Body>()->Push({2.0f + static_cast<float>(i), 1.0f});
            }
            Pass(phone, SECOND * 2);
            for (GameObject* block : scene->Children())
                for (float value : {block->transform().Position().x, block->transform().Angles().z})
                    end = end * 31 + std::bit_cast<uint32_t>(value);
            // Cleared away before the same phone runs it again, so that the second pile meets no
            // remains.
            scene->DestroyNow();
            Pass(phone, 2);
        });
        return end;
    };
    // Different seeds, because the result must not depend on them.
    Phone one({.seed = 1}), other({.seed = 2});
    const uint64_t first = collapse(one);
    EXPECT_EQ(collapse(other), first);
    EXPECT_EQ(collapse(one), first);
}

// A weight on a rod, drawn aside by 100 degrees: what it hits in the middle is let go and flies off.
TEST(Physics, AHingedBodySwingsLikeAPendulumAndKnocksAwayWhatIsThere) {
    Phone phone({.seed = 1});
    phone.Do([&] {
        GameObject* rod = GameObject::Create("rod");
        GameObject& weight = MakeBox("weight", {0, -1.3f}, {0.2f, 0.2f}, rod);
        rod->transform().SetLocalAngles({0, 0, 100});
        Body* body = rod->AddComponent<Body>();
        body->spinDrag = 0.0f;
        rod->AddComponent<Hinge>()->Init(*body, {});
        // Brings the angle into -180 to 180, so 350 becomes -10 and a change of sign marks the
        // passage through the lowest point.
        const auto angle = [&] { return std::remainder(rod->transform().LocalAngles().z, 360.0f); };
        std::vector<float> passes;
        float before = angle();
        for (int step = 1; step <= 240; ++step) {
            phone.Step();
            if (before * angle() < 0.0f) passes.push_back(static_cast<float>(step) / SECOND);
            before = angle();
        }
        ASSERT_EQ(passes.size(), 3u);
        const float quarter = 0.706f;  // of the period: a pendulum's of this length and this angle
        // The lowest point is passed after one, three and five quarters of the period: about 0.71,
        // 2.12 and 3.53 s. The next would come at 4.94 s, after the 4 s of the loop, hence three
        // passes.
        for (int i = 0; i < 3; ++i) EXPECT_NEAR(passes[i], quarter * static_cast<float>(2 * i + 1), 0.15f);
        // However it swings, the weight must stay at the rod's length from the hinge.
        EXPECT_NEAR(Length(weight.transform().Position()), 1.3f, 0.01f);

        GameObject& thing = MakeBox("thing", {0, -1.3f}, {0.2f, 0.2f});
        // Held, so it waits at the lowest point instead of falling; the witness lets go of it at
        // the first touch.
        thing.AddComponent<Body>()->SetHeld(true);
        Witness* witness = thing.AddComponent<Witness>();
        witness->isLoose = true;
        Pass(phone, SECOND * 2);
        EXPECT_GT(witness->hardest, 3.0f);
        EXPECT_GT(std::abs(thing.transform().Position().x), 1.0f);
    });
}

TEST(Physics, ARayFindsTheFirstBoxThatIsSwitchedOn) {
    Phone phone({.seed = 1});
    phone.Do([&] {
        GameObject& near = MakeBox("near", {0, 0, 5}, {2, 2, 2});
        near.transform().SetLocalAngles({0, 45, 0});
        MakeBox("far", {0, 0, 10}, {2, 2, 2});
        const Ray ray{{0, 0.5f, 0}, {0, 0, 1}};
        std::optional<RayHit> hit = CastRay(ray, 100.0f);
        ASSERT_TRUE(hit);
        EXPECT_EQ(hit->box->gameObject().Name(), "near");
        // Turned by 45 degrees, the box points an edge at the ray. Half its diagonal is sqrt(2),
        // so the hit comes at about 3.59, and a ray of length 3 falls short.
        EXPECT_NEAR(hit->distance, 5.0f - std::sqrt(2.0f), 1e-4f);
        EXPECT_FALSE(CastRay(ray, 3.0f));
        near.SetActive(false);
        hit = CastRay(ray, 100.0f);
        ASSERT_TRUE(hit);
        // With the near box switched off, the front face of the far one is at 10 - 1.
        EXPECT_NEAR(hit->distance, 9.0f, 1e-4f);
        EXPECT_EQ(hit->normal, Vec3(0, 0, -1));
        EXPECT_FALSE(CastRay({{0, 5, 0}, {0, 0, 1}}, 100.0f));

        // The far box spans -1 to 1 in x and y. A point at y = 3 is 2 above its top. One at x =
        // 0.8 is inside, nearest to the face at x = 1: the distance turns negative, -0.2, and the
        // normal still points outwards.
        const BoxShape::Surface above = hit->box->Nearest({0, 3, 10}),
                                inside = hit->box->Nearest({0.8f, 0, 10});
        EXPECT_EQ(above.normal, Vec3(0, 1, 0));
        EXPECT_NEAR(above.distance, 2.0f, 1e-5f);
        EXPECT_EQ(inside.normal, Vec3(1, 0, 0));
        EXPECT_NEAR(inside.distance, -0.2f, 1e-5f);
    });
}
