// Smaller while it is pressed.
#pragma once
#include "engine/widget/TouchEvents.h"

namespace engine {

class PressScale : public TouchListener {
public:
    // Factors on the scale at rest, axis by axis, not a scale of their own.
    Vec3 pressed{0.85f, 0.85f, 0.85f};
    float duration = 0.01f;  // seconds
    void SetTarget(GameObject* target) { m_target = target; }
    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Ref<GameObject> m_target;
    // The running change goes from m_from to m_to; m_normal is the scale at rest.
    Vec3 m_from{1.0f, 1.0f, 1.0f}, m_to{1.0f, 1.0f, 1.0f}, m_normal{1.0f, 1.0f, 1.0f};
    // Seconds since the change began; below zero none runs.
    float m_time = -1.0f;
    bool m_down = false;
};

}  // namespace engine
