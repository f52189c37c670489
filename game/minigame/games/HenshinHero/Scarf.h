// The hero's scarf is a windsock for the finger that holds him: the faster it moves, the higher it flies.
// Blue, it hangs: he won't get there. Gold and straight is the right speed. Beyond it, it burns.
#pragma once
#include "game/minigame/games/HenshinHero/Flight.h"
#include "game/minigame/legacy/Draw.h"

namespace game::henshinhero {

class Scarf {
public:
    void Draw(GameObject& view, Order order);
    void Blow(float speed, Eva worth);  // a step of the finger, and what letting go would be worth
    void Follow(Vec2 neck, float scale);
    void Wave();  // each step
    void Remove() { game::Remove(m_holder); }

private:
    Ref<GameObject> m_holder;
    Ref<Strip> m_cloth;
    Ref<SpriteRenderer> m_tip;  // a star when it is right, a flame when it is too much
    Eva m_worth = Eva::NONE;
    float m_lift = 0.0f, m_goal = 0.0f;  // 0 hangs, 1 is straight
    int32_t m_step = 0;
};

}  // namespace game::henshinhero
