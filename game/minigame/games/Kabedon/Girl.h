// A schoolgirl, dressed by her look from parts that all share.
#pragma once
#include "game/minigame/games/Kabedon/Rules.h"
#include "game/minigame/legacy/Draw.h"

namespace game::kabedon {

class Girl : public Component {
public:
    static Girl* Create(GameObject& view, const Look& look, Order order);

    void Place(float x, float way);  // on the screen, and how far she has come: her legs follow it
    float X() const { return m_x; }
    void Feel(std::string_view face);  // "odo", "love", "over": her eyes and mouth

    void SetPrint();  // a hand was here

private:
    Ref<SpriteRenderer> m_eyes, m_mouth;
    std::array<Ref<SpriteRenderer>, 2> m_legs, m_arms;
    float m_x = 0.0f;
};

}  // namespace game::kabedon
