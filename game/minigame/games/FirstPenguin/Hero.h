// The hero of both worlds: a penguin's costume, out of which the player looks.
#pragma once
#include <memory>

#include "engine/draw/Order.h"
#include "game/Game.h"

namespace engine {
class GameObject;
class Texture;
}  // namespace engine

namespace game::firstpenguin {

GameObject* AddHero(GameObject& parent, std::string name, Order order);
void SetFace(GameObject& hero, const std::shared_ptr<const Texture>& head);

}  // namespace game::firstpenguin
