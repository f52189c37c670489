// All boxes and bodies of a phone, and the step that moves them. Games use BoxShape, Body and Hinge.
#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/kernel/Phone.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxShape.h"
#include "engine/physics/Contact.h"

class b2Body;
class b2Contact;
class b2Fixture;
class b2Joint;

namespace engine {

class PhysicsWorld : public Singleton<PhysicsWorld> {
public:
    struct BoxEntry {
        BoxShape* box;
        b2Body* on = nullptr;  // what its corners belong to
        b2Fixture* fixture = nullptr;
        std::array<Vec2, 4> corners = {};
    };

    PhysicsWorld();
    ~PhysicsWorld();
    void OnInit();

    void Add(BoxShape& box);
    void Remove(BoxShape& box);
    void Add(Body& body);
    void Remove(Body& body);
    void Add(Hinge& hinge);
    void Remove(Hinge& hinge);
    const std::vector<BoxEntry>& Boxes() const { return m_boxes; }

private:
    struct Simulation;  // exists while there are bodies
    struct BodyEntry {
        Body* body;
        b2Body* solid = nullptr;
        const GameObject* parent = nullptr;  // where the last step left it
        Vec3 position, angles;
        float mass = 0.0f;
        int depth = 0;  // parents above it
    };
    struct HingeEntry {
        Hinge* hinge;
        b2Joint* joint = nullptr;
    };
    struct Touch {
        Ref<BoxShape> a, b;
        std::vector<Vec3> points;
        Vec3 normal;  // from a to b
        float speed = 0.0f;
        bool isNew = true, touches = false;
    };

    void Step();
    void Place(BodyEntry& entry);  // what the game has changed since the last step
    void Shape(BoxEntry& entry);
    void Weigh(BodyEntry& entry);
    void Pin(HingeEntry& entry);
    void Show(BodyEntry& entry);
    void Begin(b2Contact& contact);
    Touch* Find(b2Contact& contact);
    void Measure(b2Contact& contact, Touch& touch) const;
    void Tell();
    void Free(b2Body* solid);

    std::vector<BoxEntry> m_boxes;
    std::vector<BodyEntry> m_bodies;
    std::vector<HingeEntry> m_hinges;
    std::vector<Touch> m_touches;
    std::unique_ptr<Simulation> m_simulation;
};

}  // namespace engine
