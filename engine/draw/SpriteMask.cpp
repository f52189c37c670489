/*
 * Builds the quads of a mask's shape and decides which renderers the shape acts on. SetSprite
 * makes the quads once, placed around the pivot, and Fill only hands them on. What the range
 * leaves open is read from the mask's own layer and order at the moment of asking, so it follows
 * later changes of these.
 */
#include "engine/draw/SpriteMask.h"

#include "engine/base/Changes.h"
#include "engine/kernel/Members.h"

namespace engine {

SpriteMask::SpriteMask() { SetMaterial(std::make_shared<Material>("Mask/Shape")); }

void SpriteMask::SetSprite(std::shared_ptr<const Sprite> sprite) {
    if (!Changes(m_sprite, std::move(sprite))) return;
    m_geometry.Clear();
    if (m_sprite) {
        const Vec2 size = m_sprite->size, pivot = m_sprite->pivot;
        AddSprite(m_geometry, *m_sprite, SpriteFill::SIMPLE, {-pivot.x, -pivot.y, size.x, size.y}, {});
    }
    MarkChanged();
}

void SpriteMask::SetAlphaCutoff(float alpha) {
    m_cutoff = alpha;
    OwnMaterial().SetFloat("_Cutoff", alpha);
}

// Giving an order also switches the range on. The result is the next order up: 5 gives 6.
Order SpriteMask::SetBackOrder(Order order) {
    m_back = order;
    m_hasRange = true;
    return order + 1;
}

Order SpriteMask::SetFrontOrder(Order order) {
    m_front = order;
    m_hasRange = m_hasFront = true;
    return order + 1;
}

bool SpriteMask::ActsOn(int sortingLayer, Order order) const {
    if (!m_hasRange) return true;
    // Layers are compared first, orders only within the same layer. From layer 1, order 5 to layer
    // 2, order 0, a renderer in layer 1 with order 100 is inside, one in layer 2 with order 1 is
    // not.
    return std::pair(sortingLayer, order) >= std::pair(BackLayer(), m_back) &&
           std::pair(sortingLayer, order) <= std::pair(FrontLayer(), FrontOrder());
}

void SpriteMask::Fill(DrawItem& item) {
    item.mask = true;
    if (m_sprite) item.Add(m_geometry, transform(), m_sprite->texture, GetMaterial());
}

void SpriteMask::Members(MemberTable& table) const {
    Renderer::Members(table);
    table.Property("sprite", &SpriteMask::GetSprite, &SpriteMask::SetSprite);
    table.Property("alphaCutoff", &SpriteMask::AlphaCutoff, &SpriteMask::SetAlphaCutoff);
    table.Property("backOrder", +[](const SpriteMask& m) { return m.m_back; }, &SpriteMask::SetBackOrder);
    table.Property("frontOrder", &SpriteMask::FrontOrder, &SpriteMask::SetFrontOrder);
    table.Property(
        "backLayer", +[](const SpriteMask& m) { return SORTING_LAYERS[m.BackLayer()]; },
        &SpriteMask::SetBackLayer);
    table.Property(
        "frontLayer", +[](const SpriteMask& m) { return SORTING_LAYERS[m.FrontLayer()]; },
        &SpriteMask::SetFrontLayer);
    table.Field("customRange", &SpriteMask::m_hasRange);
}

}  // namespace engine
