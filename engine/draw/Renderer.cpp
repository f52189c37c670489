/*
 * Holds what visible components share: sorting, material and the listing with Drawing while
 * enabled. A new material marks the renderer as changed.
 */
#include "engine/draw/Renderer.h"

#include "engine/base/Changes.h"
#include "engine/draw/Drawing.h"
#include "engine/kernel/Members.h"

namespace engine {

int FindSortingLayer(std::string_view name) {
    for (int i = 0; i < static_cast<int>(std::size(SORTING_LAYERS)); ++i)
        if (SORTING_LAYERS[i] == name) return i;
    return 0;
}

Renderer::~Renderer() = default;

Order Renderer::SetSortingOrder(Order order) {
    m_sortingOrder = order;
    return order + 1;
}

void Renderer::SetMaterial(std::shared_ptr<Material> material) {
    // Setting the same material again changes nothing, so a copy of its own stays its own.
    if (!Changes(m_material, std::move(material))) return;
    m_ownsMaterial = false;
    MarkChanged();
}

Material& Renderer::OwnMaterial() {
    if (!m_ownsMaterial) {
        SetMaterial(m_material ? m_material->Copy() : std::make_shared<Material>());
        // Must come after SetMaterial(), which clears the flag. Later calls then return the same
        // copy until another material is set.
        m_ownsMaterial = true;
    }
    return *m_material;
}

const Camera* Renderer::Viewer() const { return Drawing::instance().ViewerOf(*this); }

void Renderer::OnEnabled() {
    if (!m_listed) Drawing::instance().Add(*this);
}

void Renderer::OnDisabled() {
    if (!m_listed) return;
    // Drawing may be gone already, and then there is no list to leave.
    if (Drawing* drawing = Drawing::instanceOrNull()) drawing->Remove(*this);
}

void Renderer::Members(MemberTable& table) const {
    Component::Members(table);
    table.Property("sortingOrder", &Renderer::SortingOrder, &Renderer::SetSortingOrder);
    table.Property("sortingLayer", &Renderer::SortingLayer, &Renderer::SetSortingLayer);
    table.Property("maskInteraction", &Renderer::GetMaskInteraction, &Renderer::SetMaskInteraction);
    // Goes through the setter, so a material set by name marks the renderer as changed, too.
    table.Property("material", &Renderer::GetMaterial, &Renderer::SetMaterial);
    table.Field("lightmapIndex", &Renderer::lightmapIndex);
    table.Field("lightmapScaleOffset", &Renderer::lightmapScaleOffset);
}

}  // namespace engine
