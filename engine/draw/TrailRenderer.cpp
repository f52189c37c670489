/*
 * Records where the object has been and draws a band through these places. OnLateFrame adds and
 * drops marks, Prepare turns them into quads facing the viewer, and Fill hands these on. Width and
 * colour follow from a mark's age, so the band has to be rebuilt even while the object stands
 * still.
 */
#include "engine/draw/TrailRenderer.h"

#include "engine/draw/Band.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Time.h"

namespace engine {

void TrailRenderer::SetWidth(float start, float end) { m_startWidth = start, m_endWidth = end; }
void TrailRenderer::SetColors(Color start, Color end) { m_start = start, m_end = end; }

void TrailRenderer::SetTexture(std::shared_ptr<const Texture> texture) {
    m_texture = std::move(texture);
    MarkChanged();
}

void TrailRenderer::Clear() {
    m_marks.clear();
    m_stale = true;
}

void TrailRenderer::OnEnabled() {
    Renderer::OnEnabled();
    // Otherwise the band would stretch from where the object was switched off to where it is now.
    Clear();
}

void TrailRenderer::OnLateFrame() {
    const double now = Time::Game();
    if (m_emitting) {
        const Vec3 here = transform().Position();
        // Measured from the newest mark: at 0.03 a frame and a distance of 0.1, every fourth frame
        // leaves one.
        if (m_marks.empty() || Length(here - m_marks.front().position) >= m_minDistance)
            m_marks.push_front({here, now});
    }
    while (!m_marks.empty() && now - m_marks.back().time > static_cast<double>(m_time)) m_marks.pop_back();
    m_stale = true;
}

void TrailRenderer::Prepare() {
    // With no marks but old quads left it goes on, so that these are cleared.
    if (m_marks.empty() && m_geometry.IsEmpty()) return;
    const Camera* viewer = Viewer();
    const Eye eye = viewer ? viewer->GetEye() : m_eye;
    if (!m_stale && eye == m_eye) return;
    m_stale = false;
    m_eye = eye;
    const double now = Time::Game();
    std::vector<BandPoint> band;
    auto add = [&](Vec3 position, double since) {
        // With a time of 2, a mark 0.5 old has age 0.25; widths 1 and 0 give 0.75 there. A time of
        // 0 puts everything at the far end.
        const float age = m_time > 0.0f ? static_cast<float>(now - since) / m_time : 1.0f;
        band.push_back({position, Lerp(m_startWidth, m_endWidth, age), Lerp(m_start, m_end, age)});
    };
    const Vec3 here = transform().Position();
    // Joins the band to the object between two marks. This point isn't stored, and is left out
    // where it would coincide with the newest mark.
    if (m_emitting && !m_marks.empty() && here != m_marks.front().position) add(here, now);
    for (const Mark& mark : m_marks) add(mark.position, mark.time);
    m_geometry.Clear();
    AddBand(m_geometry, band, false, m_eye);
}

void TrailRenderer::Fill(DrawItem& item) { item.AddInWorld(m_geometry, m_texture, GetMaterial()); }

void TrailRenderer::Members(MemberTable& table) const {
    Renderer::Members(table);
    table.Field("time", &TrailRenderer::m_time);
    table.Field("startWidth", &TrailRenderer::m_startWidth);
    table.Field("endWidth", &TrailRenderer::m_endWidth);
    table.Field("startColor", &TrailRenderer::m_start);
    table.Field("endColor", &TrailRenderer::m_end);
    table.Field("minDistance", &TrailRenderer::m_minDistance);
    table.Field("emitting", &TrailRenderer::m_emitting);
    // Only the texture needs a call on change; the other values are read at the next rebuild.
    table.Field("texture", &TrailRenderer::m_texture, &TrailRenderer::MarkChanged);
}

}  // namespace engine
