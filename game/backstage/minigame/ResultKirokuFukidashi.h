// A record's speech balloon inside an object template: it fades in whenever it is shown, and bobs.
#pragma once
#include "engine/kernel/Component.h"
#include "engine/kernel/Transform.h"
#include "game/Game.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class ResultKirokuFukidashi : public Component {
public:
    float pow = 5.0f;     // units up and down
    int32_t addDeg = 25;  // of its wave, a step

    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPhysicsStep() override;

private:
    Ref<SpriteRenderer> m_sprenderer;
    Vec3 m_initPos;
    int32_t deg = 0;
};

}  // namespace game
