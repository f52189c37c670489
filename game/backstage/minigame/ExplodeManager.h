// Big explosions with fire and black smoke, among sprites and meshes; those on panels are UIEffect_Explode's.
// The owner steps them; one that is over is destroyed, or kept for the next when `reuse` is on.
#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
class ObjectTemplate;
}  // namespace engine

namespace game {

class ExplodeManager {
public:
    void Init();
    // A place and angles in the world, a scale beside its neighbours.
    void Generate(GameObject& parent, Vec3 pos, Vec3 scale, Vec3 rotate, Order sortingOrder);
    void Exec();

    bool reuse = false;

    class Explode : public Component {
    public:
        void Generate(Order sortingOrder);
        void Exec();

        bool active = false;

    private:
        Ref<Animator> _animator;
        Order m_order = 0;  // what its pictures have had added
    };

private:
    std::shared_ptr<const ObjectTemplate> _resource;
    std::vector<Ref<Explode>> _explodes;
};

}  // namespace game
