// Rings of torn air: they spread and fade, at the pace of the film.
#pragma once
#include <vector>

#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::zovazudov {

class Sonicboom : public Component {
public:
    static Sonicboom* Create(GameObject& parent, Pictures& pictures);
    void Generate(Vec3 pos);     // in the parent's space
    void Exec(float timeScale);  // once a frame
    void Reset();

private:
    struct Ring {
        Ref<CommonSprite> sprite;
        float ratio;  // of its life; 1 and more: idle
    };
    Pictures m_pictures;  // all rings lie at one depth
    std::vector<Ring> m_rings;
};

}  // namespace game::zovazudov
