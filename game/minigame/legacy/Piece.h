// Something that flies by itself: a shard, an apple, a hat. It falls, spins, and ends outside of the picture.
//
//     makeAct<Piece>(m_stage->game(), "hat")
//         ->Init("AtlasToriGolf/hat", {.at = {375, 600}, .order = 79}, {{-7, -13}, 0.75f, 7});
#pragma once
#include <optional>
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/legacy/Actor.h"
#include "game/minigame/legacy/Draw.h"

namespace game {

class Piece : public Actor {
public:
    struct Way {  // of a step
        Vec2 speed;
        float gravity = 0.0f;
        float spin = 0.0f;  // degrees to the left
    };
    // After so many `steps` it has faded away, wherever it is.
    void Init(std::string_view picture, const Drawn& how, const Way& way, int32_t steps = 0);
    void Push(const Way& way) { m_way = way; }
    void BounceAt(float y) { m_floorY = y; }  // once
    void PopUp(float size);                   // from nothing
    void Run() override;

private:
    Ref<SpriteRenderer> m_picture;
    Vec3 m_at;
    Way m_way;
    std::optional<float> m_floorY;
    float m_angle = 0.0f, m_scale = 1.0f, m_goalScale = 1.0f;
    int32_t m_left = 0;  // steps, if they are counted
};

}  // namespace game
