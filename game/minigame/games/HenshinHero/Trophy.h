// The monster's head pops off like a cork, comes down beside the tower, and the hero lands on it.
#pragma once
#include <memory>

#include "game/minigame/legacy/Actor.h"
#include "game/minigame/legacy/Draw.h"

namespace game::henshinhero {

// From the boots up, with the player's face.
GameObject* DrawHero(GameObject& parent, std::shared_ptr<const Texture> face, Order order);

class Trophy : public Actor {
public:
    void Init(Vec2 neck, std::shared_ptr<const Texture> face);  // the player's
    void Run() override;

private:
    Ref<GameObject> m_head, m_hero;
    Vec2 m_from;
    std::shared_ptr<const Texture> m_face;
    int32_t m_step = 0;
};

}  // namespace game::henshinhero
