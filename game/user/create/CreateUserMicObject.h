// The microphone that a stand holds towards the guest.
#pragma once
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class CommonSprite;

class CreateUserMicObject : public Component {
public:
    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one
    void StartAnime();
    void StopAnime();

private:
    Ref<CommonSprite> m_spMicStick, m_spMicSponge;
    Ref<Animator> m_animator;
};

}  // namespace game
