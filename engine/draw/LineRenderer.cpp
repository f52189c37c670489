/*
 * Builds a band through points that is turned to its viewer. Setters that affect the shape mark it
 * stale; Prepare() rebuilds the geometry in world space if the shape, the object's place or the
 * eye has changed, and Fill() hands it over with texture and material. Prepare() has to run before
 * Fill(), or the item gets the previous band.
 */
#include "engine/draw/LineRenderer.h"

#include <algorithm>

#include "engine/draw/Band.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Members.h"

namespace engine {

void LineRenderer::SetPointCount(int count) {
    m_points.resize(static_cast<size_t>(std::clamp(count, 0, 65536)));
    m_stale = true;
}

void LineRenderer::SetPoint(int index, Vec3 point) {
    // An equal point returns early, which spares a rebuild.
    if (index < 0 || index >= PointCount() || m_points[static_cast<size_t>(index)] == point) return;
    m_points[static_cast<size_t>(index)] = point;
    m_stale = true;
}

void LineRenderer::SetPoints(std::vector<Vec3> points) {
    m_points = std::move(points);
    m_stale = true;
}

void LineRenderer::SetWidth(float start, float end) {
    m_startWidth = start, m_endWidth = end;
    m_stale = true;
}

void LineRenderer::SetWidthFactor(float factor) {
    m_factor = factor;
    m_stale = true;
}

void LineRenderer::SetColors(Color start, Color end) {
    m_start = start, m_end = end;
    m_stale = true;
}

void LineRenderer::SetLoop(bool loop) {
    m_loop = loop;
    m_stale = true;
}

void LineRenderer::SetTexture(std::shared_ptr<const Texture> texture) {
    m_texture = std::move(texture);
    // The texture plays no part in the band's shape, so nothing becomes stale.
    MarkChanged();
}

void LineRenderer::Prepare() {
    // The points go with the object, but not their width.
    const uint32_t place = transform().Version();
    const Camera* viewer = Viewer();
    // Without a viewer the last eye stays, so its absence alone causes no rebuild.
    const Eye eye = viewer ? viewer->GetEye() : m_eye;
    if (!m_stale && place == m_placeVersion && eye == m_eye) return;
    m_stale = false;
    m_eye = eye;
    m_placeVersion = place;
    std::vector<BandPoint> band;
    const size_t count = m_points.size();
    for (size_t i = 0; i < count; ++i) {
        // t goes by index, not by length: with 5 points, widths 1 to 3 and factor 2, the second
        // point has t 0.25 and width 3. A lone point gets t 0, which avoids dividing by zero.
        const float t = count > 1 ? static_cast<float>(i) / static_cast<float>(count - 1) : 0.0f;
        band.push_back({transform().ToWorld(m_points[i]), Lerp(m_startWidth, m_endWidth, t) * m_factor,
                        Lerp(m_start, m_end, t)});
    }
    m_geometry.Clear();
    AddBand(m_geometry, band, m_loop, m_eye);
}

void LineRenderer::Fill(DrawItem& item) { item.AddInWorld(m_geometry, m_texture, GetMaterial()); }

void LineRenderer::Members(MemberTable& table) const {
    Renderer::Members(table);
    // Values written through the table bypass the setters, so Change() marks both the shape and
    // the renderer.
    table.Field("points", &LineRenderer::m_points, &LineRenderer::Change);
    table.Field("loop", &LineRenderer::m_loop, &LineRenderer::Change);
    table.Field("startWidth", &LineRenderer::m_startWidth, &LineRenderer::Change);
    table.Field("endWidth", &LineRenderer::m_endWidth, &LineRenderer::Change);
    table.Field("widthFactor", &LineRenderer::m_factor, &LineRenderer::Change);
    table.Field("startColor", &LineRenderer::m_start, &LineRenderer::Change);
    table.Field("endColor", &LineRenderer::m_end, &LineRenderer::Change);
    table.Field("texture", &LineRenderer::m_texture, &LineRenderer::Change);
}

}  // namespace engine
