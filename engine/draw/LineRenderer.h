// A band through points, in the object's coordinates; widths are in world units. Its broad side is turned to
// the first camera that shows it.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"

namespace engine {

class LineRenderer : public Renderer {
public:
    void SetPointCount(int count);
    int PointCount() const { return static_cast<int>(m_points.size()); }
    void SetPoint(int index, Vec3 point);  // outside the count it does nothing
    void SetPoints(std::vector<Vec3> points);
    const std::vector<Vec3>& Points() const { return m_points; }
    void SetWidth(float start, float end);
    void SetWidthFactor(float factor);
    void SetColors(Color start, Color end);
    void SetLoop(bool loop);
    void SetTexture(std::shared_ptr<const Texture> texture);  // spread once over the whole length

    void Members(MemberTable& table) const override;

protected:
    void Prepare() override;
    void Fill(DrawItem& item) override;

private:
    void Change() {
        m_stale = true;
        MarkChanged();
    }

    std::vector<Vec3> m_points;
    std::shared_ptr<const Texture> m_texture;
    Color m_start, m_end;
    float m_startWidth = 1.0f, m_endWidth = 1.0f, m_factor = 1.0f;
    bool m_loop = false, m_stale = true;
    uint32_t m_placeVersion = 0;
    Eye m_eye;
    Geometry m_geometry;
};

}  // namespace engine
