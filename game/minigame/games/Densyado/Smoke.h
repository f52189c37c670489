// Puffs of smoke and explosions in the train's world. Each lives by itself and frees itself.
#pragma once
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/Game.h"
#include "game/minigame/framework/effects/PuffLife.h"

namespace game::densyado {

// Drifts, turns, grows and shrinks away. A dark one brightens first.
class RavazuDu_Smork : public Component {
public:
    struct Look {
        Color StartColor;
        float ScaleUpRate;  // a frame
    };
    static constexpr Look WHITE{{1.0f, 1.0f, 1.0f, 1.0f}, 0.005f};
    static constexpr Look DARK{{0.1f, 0.1f, 0.1f, 1.0f}, 0.001f};

    // A place in the world, and what it moves in a frame.
    static void Generate(GameObject& parent, Vec3 place, Vec3 moment, Look look);

protected:
    void OnFrame() override;

private:
    Ref<SpriteRenderer> m_picture;
    Vec3 _moment;
    float _rotate = 0.0f, m_scaleUpRate = 0.0f;
    PuffLife m_life;
};

// A burst that turns into smoke while both drift up.
class RavazuDu_Explode : public Component {
public:
    // A local place; of two, the one of higher priority is drawn over the other.
    static void Genarate(GameObject& parent, Vec3 place, int32_t priority);

private:
    Routine Drift(Vec3 moment);
};

}  // namespace game::densyado
