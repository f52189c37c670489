// Where the car arrives: today, the far future, or a town in the desert a long time ago.
#pragma once
#include <array>
#include <vector>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Score.h"
#include "game/minigame/legacy/Stage.h"

namespace game::timecar {

class Era {
public:
    void Build(Stage& stage, Eva grade);
    void Idle();            // each step
    void Glide(float way);  // the car rolls on by so much
    bool IsBuilt() const { return static_cast<bool>(m_all); }

    void StartPlane();         // today
    void CloseIn(float rest);  // long ago: the town's two sides come nearer, from 1 to 0

private:
    void BuildToday(Stage& stage);
    void BuildFuture(Stage& stage);
    void BuildPast(Stage& stage);

    struct Mover {
        Ref<GameObject> picture;
        Vec2 at;
        float speed = 0.0f, phase = 0.0f, angle = 0.0f;
    };

    Ref<GameObject> m_all, m_street, m_left, m_right, m_plane, m_tumbleweed;
    std::vector<Mover> m_drifting, m_swaying, m_hopping;
    float m_way = 0.0f, m_edge = 0.0f;
    int32_t m_time = 0;
    bool m_isPlaneFlying = false;
};

}  // namespace game::timecar
