/*
 * Draws one sprite with its fill, size and flip, and builds the quads as late as it can. Setters
 * that change the shape raise m_stale, and Fill rebuilds m_geometry only when it finds that flag,
 * so several changes before a draw cost one rebuild. The colour isn't part of the quads: it is
 * passed beside them, and changing it rebuilds nothing.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/base/Changes.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Members.h"

namespace engine {

void SpriteRenderer::SetSprite(std::shared_ptr<const Sprite> sprite) {
    if (!Changes(m_sprite, std::move(sprite))) return;
    // Overwrites an earlier SetSize, so a different size has to be set after the sprite. Null
    // leaves the old size.
    if (m_sprite) m_size = m_sprite->size;
    m_stale = true;
    MarkChanged();
}

void SpriteRenderer::SetColor(Color color) {
    if (Changes(m_color, color)) MarkChanged();
}

void SpriteRenderer::SetFill(SpriteFill fill) {
    if (!Changes(m_fill, fill)) return;
    m_stale = true;
    MarkChanged();
}

void SpriteRenderer::SetSize(Vec2 size) {
    if (!Changes(m_size, size)) return;
    m_stale = true;
    MarkChanged();
}

Vec2 SpriteRenderer::Size() const {
    return m_fill == SpriteFill::SIMPLE && m_sprite ? m_sprite->size : m_size;
}

void SpriteRenderer::SetFlip(bool x, bool y) {
    if (x == m_flipX && y == m_flipY) return;
    m_flipX = x, m_flipY = y;
    m_stale = true;
    MarkChanged();
}

void SpriteRenderer::Fill(DrawItem& item) {
    if (!m_sprite) return;
    if (m_stale) {
        m_stale = false;
        m_geometry.Clear();
        // A sprite 100 wide with its pivot at 25, drawn 200 wide, gets its pivot at 50 and reaches
        // from -50 to 150. A side of 0 can't be divided by and takes pivot 0.
        const Vec2 size = Size();
        // The pivot keeps its part of the size.
        const Vec2 pivot{m_sprite->size.x > 0.0f ? m_sprite->pivot.x / m_sprite->size.x * size.x : 0.0f,
                         m_sprite->size.y > 0.0f ? m_sprite->pivot.y / m_sprite->size.y * size.y : 0.0f};
        AddSprite(m_geometry, *m_sprite, m_fill, {-pivot.x, -pivot.y, size.x, size.y}, {});
        // The pivot lies at the origin here, so a change of sign mirrors around it. As this comes
        // after AddSprite, unequal slice borders change sides too.
        if (m_flipX || m_flipY) {
            for (Vertex& v : m_geometry.Edit()) {
                if (m_flipX) v.position.x = -v.position.x;
                if (m_flipY) v.position.y = -v.position.y;
            }
        }
    }
    item.Add(m_geometry, transform(), m_sprite->texture, GetMaterial(), Rgba(m_color));
}

void SpriteRenderer::Members(MemberTable& table) const {
    Renderer::Members(table);
    table.Property("sprite", &SpriteRenderer::GetSprite, &SpriteRenderer::SetSprite);
    table.Property("fill", &SpriteRenderer::GetFill, &SpriteRenderer::SetFill);
    table.Property("size", &SpriteRenderer::Size, &SpriteRenderer::SetSize);
    table.Property("color", &SpriteRenderer::GetColor, &SpriteRenderer::SetColor);
    table.Property(
        "alpha", +[](const SpriteRenderer& s) { return s.m_color.a; },
        +[](SpriteRenderer& s, float alpha) { s.SetColor({s.m_color.r, s.m_color.g, s.m_color.b, alpha}); });
    table.Property(
        "flipX", +[](const SpriteRenderer& s) { return s.m_flipX; },
        +[](SpriteRenderer& s, bool on) { s.SetFlip(on, s.m_flipY); });
    table.Property(
        "flipY", +[](const SpriteRenderer& s) { return s.m_flipY; },
        +[](SpriteRenderer& s, bool on) { s.SetFlip(s.m_flipX, on); });
}

// Size, fill and flip don't count towards the hash.
void SpriteRenderer::AddToHash(StateHash& hash) const {
    hash.Add(&m_color, sizeof m_color);
    if (m_sprite) hash.Add(m_sprite->name);
}

}  // namespace engine
