/*
 * Draws a sprite as a grid of quads that follows other objects of its figure. Prepare looks up the
 * bones while it has none, compares the sprite and the transform versions with those of its last
 * run, and calls Bend only on a difference. Bend rebuilds m_bent, which Fill hands to the draw
 * item.
 */
#include "engine/figure/SkinnedSprite.h"

#include "engine/kernel/GameObject.h"
#include "engine/kernel/Members.h"

namespace engine {

void SkinnedSprite::SetSkin(std::shared_ptr<const SkinShape> skin) {
    m_skin = std::move(skin);
    m_bones.clear();
    // A null m_shown differs from whatever sprite Prepare finds next, which forces new points for
    // the new skin.
    m_shown = nullptr;
    MarkChanged();
}

void SkinnedSprite::FindBones() {
    m_bones.clear();
    for (const SkinBone& bone : m_skin->bones) {
        GameObject* found = nullptr;
        for (GameObject* parent = gameObject().Parent(); parent && !found; parent = parent->Parent())
            found = parent->FindBelow(bone.name);
        // A bone that isn't found still takes its slot, so that m_bones[i] stays the partner of
        // m_skin->bones[i].
        m_bones.emplace_back(found);
    }
    // Slot 0 is for this object itself, slot i for bone i - 1: 3 bones need 4 slots.
    m_versions.assign(m_bones.size() + 1, 0);
}

void SkinnedSprite::Prepare() {
    if (!m_skin || !GetSprite()) return;
    if (m_bones.empty()) FindBones();
    bool hasMoved = m_shown != GetSprite();
    for (size_t i = 0; i <= m_bones.size(); ++i) {
        const GameObject* object = i == 0 ? &gameObject() : m_bones[i - 1].get();
        const uint32_t version = object ? object->transform().Version() : 0;
        hasMoved |= m_versions[i] != version;
        // There is no early exit: a version left unstored here would cause another Bend next time.
        m_versions[i] = version;
    }
    if (hasMoved) Bend();
}

void SkinnedSprite::Bend() {
    const Sprite& sprite = *GetSprite();
    const Rect drawn{sprite.drawn.x - sprite.pivot.x, sprite.drawn.y - sprite.pivot.y, sprite.drawn.width,
                     sprite.drawn.height};
    if (m_shown != GetSprite()) m_points = m_skin->MakePoints(drawn);
    m_shown = GetSprite();
    const Mat4 toSprite = transform().WorldMatrix().Inverse();
    m_now.clear();
    // A missing bone counts as unmoved: it gets its rest matrix.
    for (size_t i = 0; i < m_bones.size(); ++i)
        m_now.push_back(m_bones[i] ? toSprite * m_bones[i]->transform().WorldMatrix()
                                   : m_skin->bones[i].rest);
    m_skin->Bend(m_points, m_now, m_places);

    m_bent.Clear();
    const auto corner = [&](size_t index) {
        const Vec2 share = m_points[index].share;
        return Vertex{m_places[index],
                      {sprite.uv.x + share.x * sprite.uv.width, sprite.uv.y + share.y * sprite.uv.height},
                      {}};
    };
    const size_t width = static_cast<size_t>(m_skin->columns) + 1;
    for (size_t row = 0; row < static_cast<size_t>(m_skin->rows); ++row) {
        for (size_t column = 0; column + 1 < width; ++column) {
            // With 2 columns width is 3, so row 1, column 1 gives first = 4 and the corners 4, 5,
            // 8, 7.
            const size_t first = row * width + column;
            m_bent.AddQuad(corner(first), corner(first + 1), corner(first + width + 1),
                           corner(first + width));
        }
    }
}

void SkinnedSprite::Fill(DrawItem& item) {
    if (!m_skin) return SpriteRenderer::Fill(item);
    if (!GetSprite()) return;
    item.Add(m_bent, transform(), GetSprite()->texture, GetMaterial(), Rgba(GetColor()));
}

void SkinnedSprite::Members(MemberTable& table) const {
    SpriteRenderer::Members(table);
    table.Property("skin", &SkinnedSprite::Skin, &SkinnedSprite::SetSkin);
}

}  // namespace engine
