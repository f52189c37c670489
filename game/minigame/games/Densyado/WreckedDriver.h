// Who comes out of a wrecked train: the player himself, in a uniform that doesn't stay whole.
#pragma once
#include <memory>

#include "engine/draw/SpriteRenderer.h"
#include "game/Game.h"

namespace engine {
class Texture;
}

namespace game::densyado {

class RavazuDu_Passenger;

class WreckedDriver : public Component {
public:
    static WreckedDriver* Dress(RavazuDu_Passenger& passenger, std::shared_ptr<const Texture> head);

    void LoseCap() { StartRoutine(Drop(m_cap, 105.0f, 260.0f)); }
    void LoseMoustache() { StartRoutine(Drop(m_moustache, -88.0f, 60.0f)); }
    void LoseTrousers();

private:
    SpriteRenderer* Wear(std::shared_ptr<const Sprite> sprite, std::string_view name, Vec2 at);
    Routine Drop(Ref<SpriteRenderer> thing, float aside, float rise);

    Ref<SpriteRenderer> m_cap, m_moustache, m_trousers;
    int m_worn = 0, m_queue = 0;  // his own, among render queues
};

}  // namespace game::densyado
