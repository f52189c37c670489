// What the flat camera of a stage shows: it can follow somebody smoothly, and shake. Places are the stage's.
#pragma once
#include "game/minigame/legacy/Stage.h"

namespace game {

class StageView {
public:
    static constexpr float NORMAL = Stage::HEIGHT / 2.0f;

    StageView() = default;
    explicit StageView(Stage& stage) : m_stage(&stage) {}

    // What stands in the middle, and half the height that is seen.
    void Look(Vec2 at, float size = NORMAL);              // at once; it stays there
    void Follow(Vec2 at, float size, float part = 0.1f);  // from now on, so much of the way each step
    void Shake(int32_t steps, float width = 1.0f);        // at first so wide a step that is left
    void Step();                                          // to be called each step

    Vec2 At() const { return m_at; }
    float Size() const { return m_size; }
    Vec2 OnScreen(Vec2 place) const { return MIDDLE + (place - m_at) * (NORMAL / m_size); }
    Vec2 FromScreen(Vec2 touch) const { return m_at + (touch - MIDDLE) * (m_size / NORMAL); }

private:
    static constexpr Vec2 MIDDLE{Stage::WIDTH / 2.0f, NORMAL};
    void Place();

    Ref<Stage> m_stage;
    Vec2 m_at = MIDDLE, m_goal = MIDDLE;
    float m_size = NORMAL, m_goalSize = NORMAL, m_part = 0.0f, m_shakeWidth = 1.0f;
    int32_t m_shake = 0;
};

}  // namespace game
