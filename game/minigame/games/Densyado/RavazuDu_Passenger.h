// Somebody who gets off: a clip moves him, pictures let him walk, his shadow stays on the ground.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/SpriteRenderer.h"
#include "game/Game.h"

namespace engine {
class ClipPlayer;
}

namespace game::densyado {

class RavazuDu_Passenger : public Component {
public:
    ENUM(ANIME_TYPE, PERFECT = 0, SUCCESS = 1, MISS = 2, OVER = 3);
    ENUM(CHAR_TYPE, DASH = 0, MEN = 1, WOMEN = 2, AFRO = 3);

    static constexpr float HEIGHT = 0.5f;  // everybody's

    // Stands in the door, whose threshold is `place`; the kind of exit decides who it is. Away from the train
    // is towards negative x of `train`, its nose towards positive z.
    static RavazuDu_Passenger* Create(GameObject& train, Vec3 place, ANIME_TYPE type);
    void Play();
    bool IsPlaying() const;
    bool autoDestroy = true;  // once he has gone his way

protected:
    void OnLateFrame() override;

private:
    static constexpr float FRAME_RATE = 10.0f;  // pictures a second

    Ref<SpriteRenderer> m_picture, _obj_Shadow;
    Ref<ClipPlayer> _anime;
    std::vector<std::shared_ptr<const Sprite>> m_pictures;
    double _animation_BeforeTime = 0.0;
    size_t _animation_Count = 0;
    Vec3 m_start;
    int _defaultQueue = 0;
    float m_ground = 0.0f;  // of the shadow, in the world
};

}  // namespace game::densyado
