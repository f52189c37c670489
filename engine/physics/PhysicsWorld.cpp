/*
 * Mirrors boxes, bodies and hinges into a Box2D world, steps it and writes the result back to the
 * transforms. The lists hold what is registered, and their entries keep pointers into the solver
 * that must be cleared whenever the solver's object goes. A step places the bodies, fits the
 * boxes, sets masses and speeds, pins hinges, simulates, shows the result and last tells the
 * touches, each stage using what the one before has set up. The simulation itself is made for the
 * first body and dropped when none is left.
 */
#include "engine/physics/PhysicsWorld.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/PhoneState.h"

namespace engine {
namespace {

// The solver is made for things of one to ten units; a world unit is half a screen. A power of two loses no
// digits.
constexpr float UNITS = 8.0f;
constexpr float FRICTION = 0.6f;
constexpr float SAME_CORNER = 0.004f;  // solver units: rounding, not a change of size
constexpr float TO_DEGREES = 180.0f / PI;
constexpr int SPEED_PASSES = 8, PLACE_PASSES = 3;

// The solver is flat, so z is lost here and Show takes it from the transform again. A length of
// 0.5 becomes 4.
b2Vec2 ToSolver(Vec3 v) { return {v.x * UNITS, v.y * UNITS}; }
Vec3 ToWorld(b2Vec2 v) { return {v.x / UNITS, v.y / UNITS}; }

// Seen from behind, anticlockwise is clockwise.
float TurnSign(const Transform& transform) { return transform.Forward().z < 0.0f ? -1.0f : 1.0f; }

}  // namespace

struct PhysicsWorld::Simulation : b2ContactListener {
    explicit Simulation(PhysicsWorld& owner) : owner(owner), world({0.0f, -Body::GRAVITY * UNITS}) {
        world.SetAllowSleeping(false);  // boxes are moved and switched under whoever rests on them
        world.SetContactListener(this);
        b2BodyDef definition;
        ground = world.CreateBody(&definition);
    }
    // Box2D calls this in the middle of its step, when its world must not be altered, so the touch
    // is just noted and the hooks wait for Tell.
    void BeginContact(b2Contact* contact) override { owner.Begin(*contact); }

    PhysicsWorld& owner;
    b2World world;
    b2Body* ground;  // has all boxes that belong to no body
};

PhysicsWorld::PhysicsWorld() = default;
PhysicsWorld::~PhysicsWorld() = default;

void PhysicsWorld::OnInit() { Phone::Current().On(Phase::PHYSICS) += Bind(this, &PhysicsWorld::Step); }

void PhysicsWorld::Add(BoxShape& box) { m_boxes.push_back({&box}); }

void PhysicsWorld::Remove(BoxShape& box) {
    auto entry = std::ranges::find(m_boxes, &box, &BoxEntry::box);
    if (entry == m_boxes.end()) return;
    // The fixture has to go while the entry still knows which solver body carries it.
    if (entry->fixture) entry->on->DestroyFixture(entry->fixture);
    m_boxes.erase(entry);
}

void PhysicsWorld::Add(Body& body) { m_bodies.push_back({&body}); }

void PhysicsWorld::Remove(Body& body) {
    auto entry = std::ranges::find(m_bodies, &body, &BodyEntry::body);
    if (entry == m_bodies.end()) return;
    if (entry->solid) Free(entry->solid);
    m_bodies.erase(entry);
}

// Destroying a solver body also destroys its fixtures and joints, so the entries that point to
// them are cleared first; otherwise a later Remove would destroy them again. The joints are read
// here, which needs them still alive. The body is always B, as Pin passes the ground first.
void PhysicsWorld::Free(b2Body* solid) {
    for (BoxEntry& box : m_boxes)
        if (box.on == solid) box.on = nullptr, box.fixture = nullptr;
    for (HingeEntry& hinge : m_hinges)
        if (hinge.joint && hinge.joint->GetBodyB() == solid) hinge.joint = nullptr;
    m_simulation->world.DestroyBody(solid);
}

void PhysicsWorld::Add(Hinge& hinge) { m_hinges.push_back({&hinge}); }

void PhysicsWorld::Remove(Hinge& hinge) {
    auto entry = std::ranges::find(m_hinges, &hinge, &HingeEntry::hinge);
    if (entry == m_hinges.end()) return;
    if (entry->joint) m_simulation->world.DestroyJoint(entry->joint);
    m_hinges.erase(entry);
}

void PhysicsWorld::Step() {
    const float time = Time::Delta();
    // Without time nothing changes, not even the touches. Without bodies one more step is needed
    // as long as a simulation is left to clear away.
    if (time <= 0.0f || (m_bodies.empty() && !m_simulation)) return;
    // A touch that neither begins nor is found again in this step keeps both flags false, and Tell
    // takes that for its end.
    for (Touch& touch : m_touches) touch.isNew = touch.touches = false;
    if (m_bodies.empty()) {
        // Free has already cleared the joints and the boxes on bodies; boxes on the ground still
        // point into the world that goes now.
        for (BoxEntry& box : m_boxes) box.on = nullptr, box.fixture = nullptr;
        m_simulation = nullptr;  // the next game's bodies fall as on a fresh phone
        // With both flags false, whatever still touched is told its end.
        Tell();
        return;
    }

    if (!m_simulation) m_simulation = std::make_unique<Simulation>(*this);
    for (BodyEntry& entry : m_bodies) {
        // Counts the object itself too: a body on a root object gets 1, one on its child 2.
        entry.depth = 0;
        for (const GameObject* object = &entry.body->gameObject(); object; object = object->Parent())
            ++entry.depth;
    }
    std::ranges::stable_sort(m_bodies, {}, &BodyEntry::depth);  // who is moved takes along what is below
    // Place makes the solver bodies that Shape, Weigh and Pin rely on. Shape comes before Weigh
    // because a new fixture makes Box2D work out the mass anew.
    for (BodyEntry& entry : m_bodies) Place(entry);
    for (BoxEntry& entry : m_boxes) Shape(entry);
    for (BodyEntry& entry : m_bodies) Weigh(entry);
    for (HingeEntry& entry : m_hinges) Pin(entry);
    m_simulation->world.Step(time, SPEED_PASSES, PLACE_PASSES);
    // Parents first: writing a parent's transform carries its children along, and each child is
    // then set to its own place in the world.
    for (BodyEntry& entry : m_bodies) Show(entry);

    for (b2Contact* contact = m_simulation->world.GetContactList(); contact; contact = contact->GetNext()) {
        Touch* touch = contact->IsTouching() ? Find(*contact) : nullptr;
        if (!touch) continue;
        touch->touches = true;
        // A new touch keeps what Begin measured, since by now the solver has changed the speeds of
        // the impact.
        if (!touch->isNew) Measure(*contact, *touch);
    }
    Tell();
}

void PhysicsWorld::Place(BodyEntry& entry) {
    Body& body = *entry.body;
    const Transform& transform = body.transform();
    const bool isNew = !entry.solid;
    const b2BodyType type = body.m_held ? b2_kinematicBody : b2_dynamicBody;
    if (isNew) {
        b2BodyDef definition;
        definition.type = type;
        entry.solid = m_simulation->world.CreateBody(&definition);
    } else if (entry.solid->GetType() != type) {
        entry.solid->SetType(type);
        // Changing the type resets the mass in Box2D; 0 differs from the body's mass, so Weigh
        // sets it again.
        entry.mass = 0.0f;
    }
    // These are local values, so a parent that has moved doesn't count as a change: the solver's
    // place stands and Show puts the object back there. The comparison can be exact because Show
    // stores what it reads back from the transform.
    const bool isWhereLeft = entry.parent == body.gameObject().Parent() &&
                             entry.position == transform.LocalPosition() &&
                             entry.angles == transform.LocalAngles();
    if (isNew || body.m_held || !isWhereLeft) {
        // Degrees to radians: 90 gives about 1.57, and -1.57 for an object seen from behind.
        const float angle = transform.Angles().z * TurnSign(transform) / TO_DEGREES;
        entry.solid->SetTransform(ToSolver(transform.Position()), angle);
    }
}

// Finds the nearest registered body on the object or above it, else the ground, and expresses the
// box's corners in that body's frame. The fixture is rebuilt only if the carrier or a corner has
// changed, since a new fixture means new contacts.
void PhysicsWorld::Shape(BoxEntry& entry) {
    const BoxShape& box = *entry.box;
    b2Body* on = m_simulation->ground;
    BodyEntry* owner = nullptr;
    for (const GameObject* object = &box.gameObject(); object && !owner; object = object->Parent()) {
        const Body* body = object->GetComponent<Body>();
        if (!body) continue;
        auto found = std::ranges::find(m_bodies, body, &BodyEntry::body);
        if (found != m_bodies.end()) owner = &*found;
    }
    if (owner) on = owner->solid;

    // As the object stands, not the solver's body: a parent may have carried it off since the last step.
    b2Transform place = on->GetTransform();
    if (owner) {
        const Transform& frame = owner->body->transform();
        place.Set(ToSolver(frame.Position()), frame.Angles().z * TurnSign(frame) / TO_DEGREES);
    }
    std::array<b2Vec2, 4> corners;
    bool isSame = entry.fixture && entry.on == on;
    for (int i = 0; i < 4; ++i) {
        // Goes round anticlockwise from the lower left. A box of size 2 by 1 about the origin,
        // unscaled and unturned, gives (-1, -0.5), (1, -0.5), (1, 0.5), (-1, 0.5), which is 16 by
        // 8 in solver units. Width and height below rely on neighbours in this order.
        const Vec3 corner{i == 0 || i == 3 ? -0.5f : 0.5f, i < 2 ? -0.5f : 0.5f};
        const Vec3 world = box.transform().ToWorld(box.center + corner * Vec3{box.size.x, box.size.y});
        corners[i] = b2MulT(place, ToSolver(world));
        isSame = isSame && std::abs(corners[i].x - entry.corners[i].x) < SAME_CORNER &&
                 std::abs(corners[i].y - entry.corners[i].y) < SAME_CORNER;
    }
    // Without a fixture isSame is false, so a box that was folded up is tried again each step.
    if (isSame) return;

    if (entry.fixture) entry.on->DestroyFixture(entry.fixture);
    entry.fixture = nullptr;
    entry.on = on;
    // Creating a fixture recalculates the mass from the density; this makes Weigh put the body's
    // own mass back.
    if (owner) owner->mass = 0.0f;
    for (int i = 0; i < 4; ++i) entry.corners[i] = {corners[i].x, corners[i].y};
    const float width = (corners[1] - corners[0]).Length(), height = (corners[2] - corners[1]).Length();
    // Written as a negation so that sizes that are not numbers are turned away too.
    if (!(std::min(width, height) > 4.0f * b2_linearSlop)) return;  // a box that is folded up
    b2PolygonShape shape;
    shape.Set(corners.data(), 4);
    b2FixtureDef definition;
    definition.shape = &shape;
    definition.density = 1.0f;
    definition.friction = FRICTION;
    // BoxOf gets the box back from this pointer.
    definition.userData.pointer = reinterpret_cast<uintptr_t>(entry.box);
    entry.fixture = on->CreateFixture(&definition);
}

// Density 1 gives a mass equal to the area, and the inertia is scaled by the same ratio as the
// mass. A 16 by 8 box weighs 128; for a body of mass 2 both are multiplied by 1/64. Without boxes
// the inertia is 0, and the ratio stays 0 instead of dividing by a mass of 0.
void PhysicsWorld::Weigh(BodyEntry& entry) {
    Body& body = *entry.body;
    if (entry.mass != body.mass) {
        entry.mass = body.mass;
        entry.solid->ResetMassData();
        b2MassData data;
        entry.solid->GetMassData(&data);
        const float more = data.I > 0.0f ? body.mass / data.mass : 0.0f;
        data.mass = body.mass;
        data.I *= more;
        entry.solid->SetMassData(&data);
    }
    entry.solid->SetLinearDamping(body.drag);
    entry.solid->SetAngularDamping(body.spinDrag);
    entry.solid->SetGravityScale(body.gravityScale);
    // Between steps the body's own speed and spin count, so what a game has set reaches the solver
    // here and Show fetches the outcome.
    entry.solid->SetLinearVelocity(ToSolver(body.m_speed));
    entry.solid->SetAngularVelocity(body.m_spin / TO_DEGREES);
}

void PhysicsWorld::Pin(HingeEntry& entry) {
    const Hinge& hinge = *entry.hinge;
    // A joint is made once and then left alone. If its body isn't registered yet, the next step
    // tries again.
    if (entry.joint || !hinge.m_body) return;
    auto body = std::ranges::find(m_bodies, hinge.m_body.get(), &BodyEntry::body);
    if (body == m_bodies.end()) return;
    b2RevoluteJointDef definition;
    // Initialize takes a point in the world and works out both local anchors from where the bodies
    // stand now, so Place must have run.
    definition.Initialize(m_simulation->ground, body->solid, ToSolver(hinge.m_at));
    definition.enableMotor = hinge.m_torque != 0.0f;
    definition.motorSpeed = hinge.m_motorSpeed / TO_DEGREES;
    // Torque grows with the square of length while mass isn't scaled: 2 becomes 2 * 8 * 8 = 128.
    definition.maxMotorTorque = hinge.m_torque * UNITS * UNITS;
    entry.joint = m_simulation->world.CreateJoint(&definition);
}

void PhysicsWorld::Show(BodyEntry& entry) {
    Body& body = *entry.body;
    Transform& transform = body.transform();
    // A held body is led by its transform, so nothing of the solver's result is written to it.
    if (!body.m_held) {
        const Vec3 angles = transform.Angles();
        const Vec3 place = ToWorld(entry.solid->GetPosition());
        transform.SetPosition({place.x, place.y, transform.Position().z});
        transform.SetAngles({angles.x, angles.y, entry.solid->GetAngle() * TO_DEGREES * TurnSign(transform)});
        body.m_speed = ToWorld(entry.solid->GetLinearVelocity());
        body.m_spin = entry.solid->GetAngularVelocity() * TO_DEGREES;
    }
    // Stored after the writing, for held bodies too; Place compares with these to notice what the
    // game has moved.
    entry.parent = body.gameObject().Parent();
    entry.position = transform.LocalPosition();
    entry.angles = transform.LocalAngles();
}

namespace {

BoxShape* BoxOf(b2Fixture& fixture) { return reinterpret_cast<BoxShape*>(fixture.GetUserData().pointer); }

// Includes the part that comes from the body's spin, which differs from point to point.
Vec3 SpeedAt(const b2Body& body, b2Vec2 point) {
    return ToWorld(body.GetLinearVelocityFromWorldPoint(point));
}

}  // namespace

PhysicsWorld::Touch* PhysicsWorld::Find(b2Contact& contact) {
    const BoxShape* a = BoxOf(*contact.GetFixtureA());
    const BoxShape* b = BoxOf(*contact.GetFixtureB());
    // Both orders count, since the solver may name the same two boxes the other way round when it
    // makes their contact anew.
    for (Touch& touch : m_touches)
        if ((touch.a == a && touch.b == b) || (touch.a == b && touch.b == a)) return &touch;
    return nullptr;
}

// Called before the two push each other away, so their speeds are those of the impact.
void PhysicsWorld::Begin(b2Contact& contact) {
    if (Find(contact)) return;  // one of the boxes has changed its size
    Touch touch{BoxOf(*contact.GetFixtureA()), BoxOf(*contact.GetFixtureB())};
    Measure(contact, touch);
    m_touches.push_back(std::move(touch));
}

void PhysicsWorld::Measure(b2Contact& contact, Touch& touch) const {
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    const bool isSwapped = touch.a != BoxOf(*contact.GetFixtureA());
    // Box2D's normal points from fixture A to B; it is turned when the touch holds the two in the
    // other order.
    touch.normal = Vec3(manifold.normal.x, manifold.normal.y) * (isSwapped ? -1.0f : 1.0f);
    touch.points.clear();
    touch.speed = 0.0f;
    for (int i = 0; i < contact.GetManifold()->pointCount; ++i) {
        const b2Vec2 point = manifold.points[i];
        touch.points.push_back(ToWorld(point));
        const Vec3 against = SpeedAt(*contact.GetFixtureB()->GetBody(), point) -
                             SpeedAt(*contact.GetFixtureA()->GetBody(), point);
        // The fastest point counts, with its whole relative speed, so sliding along adds to it as
        // well.
        touch.speed = std::max(touch.speed, Length(against));
    }
}

// Hooks may switch, move and destroy anything.
void PhysicsWorld::Tell() {
    // A copy, because touches that ended leave the list on the next line and still have to be
    // told. One that begins and parts within the same step is told BEGIN now and END in the next.
    const std::vector<Touch> touches = m_touches;
    std::erase_if(m_touches, [](const Touch& touch) { return !touch.isNew && !touch.touches; });
    auto tell = [](const Ref<BoxShape>& to, const Ref<BoxShape>& other, const Touch& touch, float sign) {
        // Asked for each side anew, since the hook of the first may have destroyed a box.
        if (!to || !other) return;
        Contact contact{touch.isNew     ? Contact::Phase::BEGIN
                        : touch.touches ? Contact::Phase::STAY
                                        : Contact::Phase::END,
                        other->gameObject()};
        if (contact.phase != Contact::Phase::END) {
            contact.points = touch.points;
            contact.normal = touch.normal * sign;
            contact.speed = touch.speed;
        }
        GameObject& own = to->gameObject();
        const Body* body = own.GetComponentInParents<Body>();
        HookCaller::Touch(own, contact);
        // A box on a child object reports to that object and to the one with the body; if they are
        // the same, it is told once.
        if (body && &body->gameObject() != &own) HookCaller::Touch(body->gameObject(), contact);
    };
    for (const Touch& touch : touches) {
        // The normal runs from a to b, but each side is told the way from the other to itself.
        // With b on top of a it is (0, 1): a hears (0, -1) and b hears (0, 1).
        tell(touch.a, touch.b, touch, -1.0f);
        tell(touch.b, touch.a, touch, 1.0f);
    }
}

}  // namespace engine
