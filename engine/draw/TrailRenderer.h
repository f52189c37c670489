// A band along the way that the object has gone during the last seconds. Its broad side is turned to the
// first camera that shows it.
#pragma once
#include <deque>

#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"

namespace engine {

class TrailRenderer : public Renderer {
public:
    void SetTime(float seconds) { m_time = seconds; }
    void SetWidth(float start, float end);  // world units, at the object and at the far end
    void SetColors(Color start, Color end);
    void SetMinDistance(float distance) { m_minDistance = distance; }  // between two points of the trail
    void SetTexture(std::shared_ptr<const Texture> texture);
    void Clear();

    void Members(MemberTable& table) const override;

protected:
    void OnEnabled() override;
    void OnLateFrame() override;
    void Prepare() override;
    void Fill(DrawItem& item) override;

private:
    struct Mark {
        Vec3 position;
        double time;
    };
    std::deque<Mark> m_marks;  // the newest first
    std::shared_ptr<const Texture> m_texture;
    Color m_start, m_end{1.0f, 1.0f, 1.0f, 0.0f};
    float m_time = 1.0f, m_startWidth = 1.0f, m_endWidth = 0.0f, m_minDistance = 0.1f;
    bool m_emitting = true, m_stale = true;
    Eye m_eye;
    Geometry m_geometry;
};

}  // namespace engine
