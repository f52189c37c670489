// Turns the joints above its object so that the object comes to lie on another part: a hand that holds on to
// something.
#pragma once
#include <string>

#include "engine/kernel/Component.h"

namespace engine {

class Reach : public Component {
public:
    // `joints` parents of this object turn. The target may move at any time; null lets go.
    void SetTarget(GameObject* target) { m_target = target; }
    GameObject* Target() const { return m_target.get(); }
    void SetJoints(int joints) { m_joints = joints; }

    void Members(MemberTable& table) const override;

protected:
    void OnLateFrame() override;

private:
    Ref<GameObject> m_target;
    int m_joints = 2;
};

}  // namespace engine
