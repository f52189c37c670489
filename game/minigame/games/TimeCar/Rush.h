// What speed looks like through the windscreen: streaks along the road, fire and a red sky for who is too
// fast, and the light that pours in before the lightning strikes.
#pragma once
#include <array>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/games/TimeCar/Road.h"

namespace game::timecar {

class Rush {
public:
    void Build(Stage& stage);
    void Idle(Road& road, float speed, bool isTooFast);  // each step
    void Charge(float share);                            // from 0, when the wire has left the picture, to 1
    void Strike();                                       // on the bonnet
    void Remove();

private:
    struct Streak {
        Ref<Strip> strip;
        float side = 0.0f, height = 0.0f, ahead = 0.0f;
    };
    void Blow(const Road& road, float speed);
    void Burn(const Road& road, float way);

    Ref<GameObject> m_all, m_bolt;
    std::array<Streak, 18> m_streaks;
    std::array<Ref<GameObject>, 16> m_flames;  // two rows
    std::array<Ref<GameObject>, 6> m_sparks;   // down both sides of the windscreen
    Ref<Strip> m_redSky, m_light;
    float m_heat = 0.0f, m_way = 0.0f;
    int32_t m_time = 0;
};

}  // namespace game::timecar
