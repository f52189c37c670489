// Three defenders shoulder to shoulder. One of them may get the ball in his face: he falls, and his soul
// rises.
#pragma once
#include <array>

#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class BoxShape;
}

namespace game {
class CommonSprite;
}

namespace game::freekick {

class Wall : public Component {
public:
    static constexpr size_t COUNT = 3;  // from the right end to the left one

    static Wall* Create(GameObject& panel, GameObject& shadows);
    void Reset();
    void SetCollides(bool on);
    BoxShape& Collider(size_t i) { return *m_men[i].collider; }
    Vec3 MiddlePos() const;  // his feet
    static float FaceHeight();

    // The one whom a ball would meet that rolls from here; the middle one when it passes them all.
    size_t FindHit(Vec3 from, Vec3 direction) const;
    void Crash(size_t hit);
    void Fall();     // the one who was hit, in half a second
    void LookAfter();  // a ball that flies past them
    Routine Stare();   // at who kicked it; then something comes down from the stand
    void FadeOut();  // the camera comes past them
    void SetAlpha(float alpha);

private:
    struct Man {
        Ref<GameObject> object;
        Ref<CommonSprite> body, shadow;
        Ref<BoxShape> collider;
    };
    void LieDown();
    void SetBody(size_t i, std::string_view picture, float scale);

    std::array<Man, COUNT> m_men;
    Ref<CommonSprite> m_soul, m_sausage;
    size_t m_hit = 1;
};

}  // namespace game::freekick
