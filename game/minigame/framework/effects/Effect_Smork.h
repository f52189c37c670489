// One puff of smoke that is pushed off, grows, shrinks and destroys itself; for many at a time take
// UIEffect_Smork. Its owner copies it from a hidden sprite widget with the pictures smog_01 to smog_03, and
// steps it or lets it step itself.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"
#include "game/minigame/framework/effects/PuffLife.h"

namespace engine {
class SpriteWidget;
}

namespace game {

class Effect_Smork : public Component {
public:
    void Generate(Vec3 startPos, Vec2 startAccel, GameObject* parent, bool useCoroutine);
    // At `start`'s place as seen from `parent`, moved by `offset`.
    void Generate(const GameObject& start, Vec3 offset, Vec2 startAccel, GameObject* parent);
    void Exec();

    void Members(MemberTable& table) const override;

    float alphaRate = 0.01f;     // of its life, a step
    float scaleupRate = 0.025f;  // a step
    float startScale = 0.1f;
    float rotationSpeed = 10.0f;
    bool active = false;

private:
    Routine RunByItself();

    Ref<SpriteWidget> sprite;
    PuffLife m_life;
};

}  // namespace game
