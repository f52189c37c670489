// A finger holds a thing: a sword to push, a car to pull back, a sheet to rub. It grabs by going down on the
// thing's HitBox and holds, wherever it goes, until it leaves the glass or is taken away. Other fingers don't
// matter.
//
//     m_grip = Grip(m_sword->gameObject(), *mainCamera);   // when the scene is built
//     m_grip.Reset();                                      // every run
//     co_await AwaitPlayer([this] { return m_grip.Await(); });
//     ...
//     m_grip.Step(isOperable());  // from then on every step, the one of the grab included
//     const float y = START_Y + m_grip.Moved(*m_sword->gameObject().Parent()).y;
#pragma once
#include <optional>

#include "engine/base/Vector.h"
#include "engine/kernel/Ref.h"
#include "game/Game.h"

namespace engine {
class Camera;
class GameObject;
struct Touch;
}  // namespace engine

namespace game {

class Grip {
public:
    Grip() = default;
    Grip(GameObject& thing, const Camera& camera);

    void Reset();
    // Once a step or oftener; true while he holds it. When he may not act nothing changes, and the finger
    // counts as resting where it was.
    bool Step(bool mayAct);
    // The same for who may act and hasn't begun. A finger that was down too early, or is beside the thing,
    // does nothing; the thing shakes, so that he lets go and takes it.
    bool Await();
    bool IsTouched() const { return Grab() != nullptr; }  // a finger goes down on it in this step
    bool IsHeld() const { return m_isHeld; }
    bool HasHeld() const { return m_hasHeld; }  // since Reset()

    // Where the finger is, or was when it let go, as a child of `in` would stand, in the thing's distance
    // from the viewer.
    Vec3 Finger(const GameObject& in) const { return PlaceIn(in, m_finger); }
    // How far that is from where the first grab since Reset() began. Later ones go on from there.
    Vec3 Moved(const GameObject& in) const { return PlaceIn(in, m_finger) - PlaceIn(in, m_start); }
    // Pixels that the finger went in the last step in which it held.
    Vec2 LastStep() const { return m_lastStep; }

private:
    const Touch* Grab() const;
    Vec3 PlaceIn(const GameObject& in, Vec2 screenPoint) const;

    Ref<GameObject> m_thing;
    Ref<const Camera> m_camera;
    int m_touchId = 0;
    bool m_isHeld = false, m_hasHeld = false;
    std::optional<Vec3> m_shakesAt;      // where it stands otherwise
    Vec2 m_start, m_finger, m_lastStep;  // screen pixels
};

}  // namespace game
