/*
 * Each late frame this bends a chain of parents towards a target by cyclic coordinate descent.
 * From the nearest parent upwards, each joint turns until the object points at the goal, and
 * rounds repeat until it is close or they run out.
 */
#include "engine/figure/Reach.h"

#include "engine/base/Numbers.h"
#include "engine/kernel/Members.h"

namespace engine {
namespace {

constexpr int ROUNDS = 12;
constexpr float CLOSE_ENOUGH = 0.0001f;  // of the way to the farthest joint, squared

}  // namespace

void Reach::OnLateFrame() {
    const GameObject* target = m_target.get();
    if (!target) return;
    const Vec2 goal = target->transform().Position().xy();
    for (int round = 0; round < ROUNDS; ++round) {
        GameObject* joint = gameObject().Parent();
        for (int i = 0; i < m_joints && joint; ++i, joint = joint->Parent()) {
            const Vec2 here = joint->transform().Position().xy();
            // Read anew for each joint, since the turn before has moved the hand.
            const Vec2 to = goal - here, hand = transform().Position().xy() - here;
            const Vec2 off = to - hand;
            // Both sides are squared, so 0.0001 allows a miss of 1 percent: 1 when the goal is 100
            // from this joint.
            if (Dot(off, off) <= CLOSE_ENOUGH * Dot(to, to)) return;
            float turn = static_cast<float>(Atan2(to.y, to.x) - Atan2(hand.y, hand.x)) * 180.0f / PI;
            if (joint->Parent()) {  // mirrored figures turn the other way round
                const Mat4& m = joint->Parent()->transform().WorldMatrix();
                if (m.m[0][0] * m.m[1][1] - m.m[0][1] * m.m[1][0] < 0.0f) turn = -turn;
            }
            Vec3 angles = joint->transform().LocalAngles();
            angles.z += turn;
            joint->transform().SetLocalAngles(angles);
        }
    }
}

void Reach::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("target", &Reach::m_target);
    table.Field("joints", &Reach::m_joints);
}

}  // namespace engine
