/*
 * Keeps local position, angles and scale, and works out the world matrix when somebody asks for
 * it. A change marks the object and everything below it; the next read goes up through the
 * parents, refreshes what is marked and raises the version. The translation is carried along in
 * double precision beside the matrix. World setters and Place go the other way and turn a place in
 * the world into local values.
 */
#include "engine/kernel/Transform.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Changes.h"
#include "engine/base/Numbers.h"
#include "engine/kernel/GameObject.h"

namespace engine {
namespace {

constexpr float TO_DEGREES = 180.0f / PI;

// The result lies in [0, 360): -90 becomes 270. A tiny negative angle plus 360 rounds to 360
// itself, which the last line turns into 0.
float Turned(float degrees) {
    float turned = std::fmod(degrees, 360.0f);
    if (turned < 0.0f) turned += 360.0f;
    return turned >= 360.0f ? 0.0f : turned;
}

// The written triple of a rotation whose columns are unit vectors.
Vec3 AnglesOf(const Mat4& r) {
    float sinX = -r.m[2][1];
    // With x near 90 degrees up or down (from about 89.7), y and z turn about the same axis and
    // can't be told apart, so z is set to 0 and y takes the whole turn. This also catches a sine
    // that rounding pushed beyond 1, which would make the root below NaN.
    if (std::abs(sinX) > 0.99999f) {
        return {sinX > 0.0f ? 90.0f : -90.0f, static_cast<float>(Atan2(-r.m[0][2], r.m[0][0])) * TO_DEGREES,
                0.0f};
    }
    float cosX = std::sqrt(1.0f - sinX * sinX);
    return {static_cast<float>(Atan2(sinX, cosX)) * TO_DEGREES,
            static_cast<float>(Atan2(r.m[2][0], r.m[2][2])) * TO_DEGREES,
            static_cast<float>(Atan2(r.m[0][1], r.m[1][1])) * TO_DEGREES};
}

}  // namespace

Vec3 Transform::LocalAngles() const { return {Turned(m_angles.x), Turned(m_angles.y), Turned(m_angles.z)}; }

void Transform::SetLocalPosition(Vec3 position) {
    if (Changes(m_position, position)) MarkMoved();
}

void Transform::SetLocalAngles(Vec3 degrees) {
    if (Changes(m_angles, degrees)) MarkMoved();
}

void Transform::SetLocalScale(Vec3 scale) {
    if (Changes(m_scale, scale)) MarkMoved();
}

void Transform::MarkMoved() {
    // This holds because WorldMatrix refreshes the parents before it clears an object's own mark,
    // so nothing unmarked stands below something marked.
    if (m_moved) return;  // then all below are marked, too
    m_moved = true;
    for (GameObject* child : m_owner.Children()) child->transform().MarkMoved();
}

const Mat4& Transform::WorldMatrix() const {
    if (m_moved) {
        m_world = Mat4::Transform(m_position, m_angles, m_scale);
        const double local[3] = {m_position.x, m_position.y, m_position.z};
        if (GameObject* parent = m_owner.Parent()) {
            const Transform& above = parent->transform();
            // This call must come before above.m_place is read, since it is what brings that up to
            // date.
            const Mat4& world = above.WorldMatrix();
            m_world = world * m_world;
            for (int row = 0; row < 3; ++row) {
                // The sum is made in double because floats near 100000 are 1/128 apart, and each
                // level of parents would add its own rounding.
                m_place[row] = above.m_place[row] + local[0] * static_cast<double>(world.m[0][row]) +
                               local[1] * static_cast<double>(world.m[1][row]) +
                               local[2] * static_cast<double>(world.m[2][row]);
                m_world.m[3][row] = static_cast<float>(m_place[row]);
            }
        } else {
            std::copy_n(local, 3, m_place);
        }
        m_moved = false;
        // Counts refreshes, not writes: several changes between two reads raise it once.
        ++m_version;
    }
    return m_world;
}

Vec3 Transform::PositionFrom(Vec3 origin) const {
    // Called for its side effect, which is to refresh m_place. The difference is rounded to float
    // only after subtracting: 100000.001 - 100000 gives about 0.001, where a float position would
    // already have lost it.
    WorldMatrix();
    return {static_cast<float>(m_place[0] - static_cast<double>(origin.x)),
            static_cast<float>(m_place[1] - static_cast<double>(origin.y)),
            static_cast<float>(m_place[2] - static_cast<double>(origin.z))};
}

uint32_t Transform::Version() const {
    WorldMatrix();
    return m_version;
}

Vec3 Transform::Position() const { return WorldMatrix().Translation(); }

Vec3 Transform::Angles() const {
    bool parentsTurned = false;
    for (GameObject* parent = m_owner.Parent(); parent; parent = parent->Parent())
        parentsTurned = parentsTurned || parent->transform().m_angles != Vec3();
    // Without turned parents the written angles come back as they are, not as another triple for
    // the same rotation. Otherwise only rotations are multiplied, so mirrored or flattened scales
    // can't disturb the result.
    if (!parentsTurned) return LocalAngles();
    Mat4 turn = Mat4::Rotation(m_angles);
    for (GameObject* parent = m_owner.Parent(); parent; parent = parent->Parent())
        turn = Mat4::Rotation(parent->transform().m_angles) * turn;
    Vec3 angles = AnglesOf(turn);
    return {Turned(angles.x), Turned(angles.y), Turned(angles.z)};
}

// Multiplies axis by axis and ignores rotation. Below a parent scaled (2, 1, 1), a child turned 90
// degrees about z still reports 2 on x, though its y axis is the one stretched.
Vec3 Transform::LossyScale() const {
    Vec3 scale = m_scale;
    for (GameObject* parent = m_owner.Parent(); parent; parent = parent->Parent())
        scale = scale * parent->transform().m_scale;
    return scale;
}

void Transform::SetPosition(Vec3 position) {
    GameObject* parent = m_owner.Parent();
    SetLocalPosition(parent ? parent->transform().ToLocal(position) : position);
}

void Transform::SetAngles(Vec3 degrees) {
    Mat4 parents;
    bool turned = false;
    for (GameObject* parent = m_owner.Parent(); parent; parent = parent->Parent()) {
        if (parent->transform().m_angles == Vec3()) continue;
        // Each further parent goes on the left, so the outermost turn is applied last. The inverse
        // then takes all of them out of the wanted rotation: 120 about y below a parent at 30
        // leaves 90.
        parents = Mat4::Rotation(parent->transform().m_angles) * parents;
        turned = true;
    }
    SetLocalAngles(turned ? AnglesOf(parents.Inverse() * Mat4::Rotation(degrees)) : degrees);
}

Vec3 Transform::ToLocal(Vec3 worldPoint) const { return WorldMatrix().Inverse().Point(worldPoint); }

Vec3 Transform::Forward() const { return Normalized(WorldMatrix().Direction({0.0f, 0.0f, 1.0f})); }
Vec3 Transform::Right() const { return Normalized(WorldMatrix().Direction({1.0f, 0.0f, 0.0f})); }
Vec3 Transform::Up() const { return Normalized(WorldMatrix().Direction({0.0f, 1.0f, 0.0f})); }

// Splits the local matrix into position, angles and scale. Many triples give the same picture, so
// the old values decide between them and are kept where they still fit.
void Transform::Place(const Mat4& world) {
    GameObject* parent = m_owner.Parent();
    Mat4 local = parent ? parent->transform().WorldMatrix().Inverse() * world : world;
    m_position = local.Translation();
    Vec3 axes[3];
    float length[3];
    // Signs of the scale stay where they were as far as the picture allows it.
    float sign[3] = {m_scale.x < 0.0f ? -1.0f : 1.0f, m_scale.y < 0.0f ? -1.0f : 1.0f,
                     m_scale.z < 0.0f ? -1.0f : 1.0f};
    for (int i = 0; i < 3; ++i) {
        axes[i] = {local.m[i][0], local.m[i][1], local.m[i][2]};
        length[i] = Length(axes[i]);
    }
    // Below a flattened z nothing tells depth any more; the object keeps its own.
    bool flat = length[2] == 0.0f && length[0] > 0.0f && length[1] > 0.0f;
    if (flat) {
        // The missing axis is rebuilt at right angles to the other two, pointing so that the
        // handedness test below finds the old signs in order. Its length of 1 is only for the
        // division; the old z scale is kept at the end.
        axes[2] = Normalized(Cross(axes[0], axes[1])) * (sign[0] * sign[1] * sign[2]);
        length[2] = 1.0f;
    }
    bool whole = length[0] > 0.0f && length[1] > 0.0f && length[2] > 0.0f;
    // With another axis collapsed no rotation can be read from the matrix, so the old angles stay.
    if (whole) {
        float handedness = Dot(Cross(axes[0], axes[1]), axes[2]) * sign[0] * sign[1] * sign[2];
        // A rotation can't mirror. If the matrix is mirrored and the old signs are not, or the
        // other way round, x takes the flip: (1, 1, 1) becomes (-1, 1, 1).
        if (handedness < 0.0f) sign[0] = -sign[0];
        Mat4 turn;
        for (int i = 0; i < 3; ++i) {
            Vec3 unit = axes[i] * (sign[i] / length[i]);
            turn.m[i][0] = unit.x, turn.m[i][1] = unit.y, turn.m[i][2] = unit.z;
        }
        Vec3 angles = AnglesOf(turn);
        // Values that only rounding moved are kept as they were written.
        auto near = [](float a, float b) { return std::abs(std::remainder(a - b, 360.0f)) < 0.01f; };
        // Compared round the circle, so 359.995 and 0 count as equal. The triple is replaced as a
        // whole, since its angles belong together.
        if (!near(angles.x, m_angles.x) || !near(angles.y, m_angles.y) || !near(angles.z, m_angles.z))
            m_angles = angles;
    }
    auto scaled = [&](int i, float old) {
        float now = length[i] * sign[i];
        // An old 2 survives a new 2.00001. An old 0 has no tolerance and gives way to any other
        // value.
        return std::abs(now - old) <= std::abs(old) * 1e-5f ? old : now;
    };
    m_scale = {scaled(0, m_scale.x), scaled(1, m_scale.y), flat ? m_scale.z : scaled(2, m_scale.z)};
    // Cleared first because MarkMoved returns at once on an object that is already marked.
    m_moved = false;
    MarkMoved();
}

}  // namespace engine
