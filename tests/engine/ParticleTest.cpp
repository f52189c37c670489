/*
 * Runs particle systems in a World and checks how many particles live at given moments, where
 * their vertices lie, and that seeking can be repeated. Add supplies a system with short, round
 * settings, which each test then changes before time passes. Counts follow from rate times time,
 * limited by lifetime and by a maximum, while the places are read from the vertices of a finished
 * draw list.
 */
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/ParticleSystem.h"
#include "tests/harness/World.h"

using namespace engine;

namespace {

ParticleSystem* Add(GameObject* parent = nullptr) {
    GameObject* object = GameObject::Create("particles", parent);
    // Inactive while it is being set up, so that the system first becomes active with these
    // settings in place.
    object->SetActive(false);
    auto* system = object->AddComponent<ParticleSystem>();
    system->settings.rate = 60;
    system->settings.lifetime = 0.5f;
    system->settings.duration = 1;
    system->settings.loop = false;
    object->SetActive(true);
    return system;
}

}  // namespace

TEST(Particles, LiveTheirTimeAndEnd) {
    World world;
    ParticleSystem *system = nullptr, *child = nullptr;
    world.Do([&] {
        system = Add();
        child = Add(&system->gameObject());
        child->settings.rate = 0;
        child->settings.bursts = {{0.25f, 300}};
        child->settings.lifetime = 2;
    });
    world.Pass(0.2f);
    // 60 a second for 0.2 s makes 12. At 0.9 s those older than the lifetime of 0.5 s are gone,
    // which leaves 60 * 0.5 = 30.
    EXPECT_NEAR(system->Count(), 12, 1);
    EXPECT_EQ(child->Count(), 0);
    world.Pass(0.7f);
    EXPECT_NEAR(system->Count(), 30, 1);
    EXPECT_EQ(child->Count(), 160);  // the maximum
    world.Pass(0.7f);
    world.Do([&] {
        // Now at 1.6 s: the last particle was born by 1.0 and died by 1.5. The child's burst from
        // 0.25 s lives until 2.25 s, and a parent counts as alive as long as that.
        EXPECT_EQ(system->Count(), 0);
        EXPECT_FALSE(system->IsPlaying());
        EXPECT_TRUE(system->IsAlive());  // below it, something flies
    });
    world.Pass(1.0f);
    world.Do([&] {
        EXPECT_FALSE(system->IsAlive());
        system->Play();
        EXPECT_TRUE(child->IsPlaying());
        system->Stop();
        EXPECT_FALSE(child->IsPlaying());
    });
}

TEST(Particles, AStarsRaysFollowTheWayOfTheirSparks) {
    World world;
    world.Do([&] {
        ParticleSystem* system = Add();
        ParticleSettings& s = system->settings;
        s.rate = 0, s.bursts = {{0.0f, 4}}, s.shape = ParticleSettings::Shape::POINT;
        s.even = true, s.speed = 60, s.size = 2, s.lifetime = 10, s.trail = 0.5f;
        GameObject::Create("camera")->AddComponent<Camera>();
        system->Seek(1.0f);
        Vec3 sum;
        float nearest = 1e9f, farthest = 0.0f;
        for (const auto& vertex : Drawing::instance().MakeList().vertices) {
            sum += vertex.position;
            nearest = std::min(nearest, Length(vertex.position)),
            farthest = std::max(farthest, Length(vertex.position));
        }
        // Evenly spread rays cancel out when their vertices are added; an uneven spread would
        // leave a remainder.
        EXPECT_LT(Length(sum), 0.1f);  // two and two opposite each other
        // After one second at speed 60 the tips are 60 away. A trail of 0.5 s reaches back 30 from
        // there. The tolerance of 3 leaves room for the size of the particles.
        EXPECT_NEAR(farthest, 60.0f, 3.0f);
        EXPECT_NEAR(farthest - nearest, 30.0f, 3.0f);
    });
}

TEST(Particles, SeekAlwaysShowsTheSame) {
    World world;
    world.Do([&] {
        ParticleSystem* system = Add();
        GameObject::Create("camera")->AddComponent<Camera>();
        auto place = [&](float seconds) {
            system->Seek(seconds);
            return Drawing::instance().MakeList().vertices[0].position;
        };
        const Vec3 early = place(0.2f), late = place(0.4f);
        EXPECT_NE(early, late);
        // Going back from 0.4 to 0.2 has to give the identical position, so nothing of the later
        // moment may linger in the system.
        EXPECT_EQ(place(0.2f), early);
        place(1e30f);  // ends, too
    });
}
