// What is left of the comet, and who sees it coming: things that fly and shout by themselves.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/legacy/Actor.h"

namespace game::spaceship {

constexpr Vec2 EARTH{725, 517};

// One of twelve: some pass before the Earth and fall on its far side.
class Fragment : public Actor {
public:
    void Init(int32_t index, Vec2 comet, int32_t* hits);
    void Run() override;

private:
    int32_t* m_hits = nullptr;  // the game's, which outlives its actors
    Ref<GameObject> m_rock, m_fire;
    Vec2 m_from, m_way, m_at;
    float m_spin = 0.0f, m_angle = 0.0f;
    bool m_isFar = false;
    int32_t m_wait = 0, m_step = 0, m_steps = 0;
};

// One of two: flung away at first, it comes back.
class Half : public Actor {
public:
    void Init(int32_t index, Vec2 comet, float scale, int32_t* hits);
    void Run() override;
    bool HasHit() const { return m_phase == Phase::DOWN && m_step == 1; }  // in this step
    Vec2 At() const { return m_at; }

private:
    enum class Phase { AWAY, BACK, DOWN };
    void Look();
    int32_t* m_hits = nullptr;
    Ref<GameObject> m_rock, m_fire, m_pupils;
    Phase m_phase = Phase::AWAY;
    Vec2 m_at, m_from, m_way;
    int32_t m_index = 0, m_step = 0, m_steps = 0;
    float m_scale = 1.0f;
};

// The ship leaves for the enemy's headquarters, slowly at first.
class Departure : public Actor {
public:
    void Init(GameObject& ship);
    void Run() override;
    bool IsFar() const;

private:
    Ref<GameObject> m_ship, m_flame;
    Vec2 m_at;
    float m_speed = 0.0f, m_scale = 1.0f;
    int32_t m_step = 0;
};

// Somebody on the Earth shouts; the words stand on its rim.
class Shout : public Actor {
public:
    void Init(std::string_view sprite, Vec2 at, float angle, int32_t delay);
    void Run() override;

private:
    Ref<GameObject> m_words;
    int32_t m_step = 0;
};

}  // namespace game::spaceship
