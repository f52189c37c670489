// Something that stands where it was put until it is let fall, or, once loose, until something hits it. Where
// it hits hard there is dust and noise.
#pragma once
#include "engine/kernel/Component.h"
#include "game/sound/SoundManager.h"

namespace engine {
class Body;
class BoxShape;
}  // namespace engine

namespace game::zazavuzoredu {

class Piece : public Component {
public:
    // The box counts from the object's pivot. It is air until SetSolid().
    static Piece* Make(GameObject& object, Vec2 size, Vec2 center, SeType se, float mass = 1.0f);

    void SetSize(Vec2 size, Vec2 center);
    void SetSolid(bool solid);
    void Fall();                           // from now on
    void Hold();                           // follows its parent, and is firm
    void SetLoose() { m_isLoose = true; }  // until the next Hold()
    Body& body() const { return *m_body; }

    Action<Vec3, float, SeType> onHit;  // where in the world, and the speed

protected:
    void OnFrame() override { --m_pause; }
    void OnContact(const Contact& contact) override;

private:
    Ref<Body> m_body;
    Ref<BoxShape> m_box;
    SeType m_se = SeType::NONE;
    bool m_isLoose = false;
    int m_pause = 0;  // frames until it may raise dust again
};

}  // namespace game::zazavuzoredu
