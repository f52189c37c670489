/*
 * Ends a world while a persistent object is still alive in it, and checks that the object's
 * OnDestroyed finds neither of the two singletons in existence.
 */
#include "game/core/PersistentComponent.h"

#include <gtest/gtest.h>

#include "game/ads/AdManagerZuzubell.h"
#include "game/net/RPCManager.h"
#include "tests/harness/World.h"

using namespace game;

namespace {

struct AsksAtTheEnd : Component {
    bool* madeSomething = nullptr;
    void OnDestroyed() override {
        *madeSomething = AdManagerZuzubell::instanceOrNull() || RPCManager::instanceOrNull();
    }
};

}  // namespace

TEST(PersistentComponents, APhoneThatEndsMakesNone) {
    // Starts as true, so the test also fails if OnDestroyed never runs.
    bool madeSomething = true;
    {
        World world;
        world.Do([&] {
            GameObject* object = GameObject::Create("Last");
            Scenes::MakePersistent(*object);
            object->AddComponent<AsksAtTheEnd>()->madeSomething = &madeSomething;
        });
        world.Step();
    }
    EXPECT_FALSE(madeSomething);
}
