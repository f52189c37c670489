// What everything that can be seen derives from: sprites, panels of widgets, lines, particles, meshes,
// figures.
//
// A renderer is one item of the draw list and contributes pieces to it. A new kind of renderer
//   - keeps its pictures as Geometry, in the local space of an object, and edits them only when they change;
//   - lists them in Fill(), in drawing order. That is called for the next frame after MarkChanged(): when
//     pieces came, went, changed their order, texture, material, tint or clip. Edited geometry, moved objects
//     and changed materials are noticed without it.
//   - calls the base class from OnEnabled() and OnDisabled(), if it has these.
// What a piece points to must stay until the next Fill(): call MarkChanged() when you free it.
//
//     void UIPanel::Fill(DrawItem& item) {
//         item.panel = true;
//         item.panelDepth = m_depth;
//         item.clip = m_clips ? &m_clip : nullptr;
//         for (UIWidget* widget : m_widgetsByDepth)
//             item.Add(widget->geometry(), widget->transform(), widget->texture(), widget->material());
//     }
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/draw/Material.h"
#include "engine/draw/Order.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/Component.h"

namespace engine {

class Camera;
class Drawing;
class Scene;

// In the order in which they are drawn. Unknown names mean Default.
inline constexpr std::string_view SORTING_LAYERS[] = {"Default", "On Default", "UI", "System", "Fade"};
int FindSortingLayer(std::string_view name);

// What is cut off: everything outside a rectangle with soft edges, or where a texture is clear.
struct DrawClip {
    const Transform* place = nullptr;  // in whose space the rectangle lies
    Vec2 center, size;
    Vec2 softness;                        // how far inwards the edge fades
    std::shared_ptr<const Texture> mask;  // spread over the rectangle
    const DrawClip* outer = nullptr;      // cuts, too
};

// Whether sprite masks are heeded.
enum class MaskInteraction : uint8_t { NONE, VISIBLE_INSIDE, VISIBLE_OUTSIDE };

struct DrawPiece {
    const Geometry* geometry = nullptr;
    const Transform* place = nullptr;          // null: the world
    std::shared_ptr<const Texture> texture;    // null: white
    std::shared_ptr<const Material> material;  // null: plain
    Rgba tint;
    Rgba drawnTint{0, 0, 0, 0};  // from here on the draw list's own
    uint64_t stamp = 0, geometryStamp = 0;
    uint32_t placeVersion = 0, materialVersion = 0;
};

struct DrawItem {
    bool panel = false;  // one that sorts by panelDepth, and is drawn by the cameras of its own UI root only
    Order panelDepth = 0;
    const DrawClip* clip = nullptr;
    bool mask = false;  // not seen itself
    std::vector<DrawPiece> pieces;

    void Add(const Geometry& geometry, const Transform& place, std::shared_ptr<const Texture> texture,
             std::shared_ptr<const Material> material = nullptr, Rgba tint = {}) {
        pieces.push_back({&geometry, &place, std::move(texture), std::move(material), tint});
    }
    // Geometry that is in world coordinates already.
    void AddInWorld(const Geometry& geometry, std::shared_ptr<const Texture> texture,
                    std::shared_ptr<const Material> material = nullptr, Rgba tint = {}) {
        pieces.push_back({&geometry, nullptr, std::move(texture), std::move(material), tint});
    }
};

class Renderer : public Component {
public:
    ~Renderer() override;

    // Sorting layer, then sorting order, decides about everything that a camera draws.
    void SetSortingLayer(std::string_view name) { m_sortingLayer = FindSortingLayer(name); }
    std::string_view SortingLayer() const { return SORTING_LAYERS[m_sortingLayer]; }
    int SortingLayerIndex() const { return m_sortingLayer; }
    virtual Order SetSortingOrder(Order order = 0);  // gives the next free one
    Order SortingOrder() const { return m_sortingOrder; }

    void SetMaterial(std::shared_ptr<Material> material);
    const std::shared_ptr<Material>& GetMaterial() const { return m_material; }
    Material& OwnMaterial();  // a copy that nobody else uses, made at the first call

    void SetMaskInteraction(MaskInteraction interaction) { m_maskInteraction = interaction; }
    MaskInteraction GetMaskInteraction() const { return m_maskInteraction; }

    // Baked light of authored stages.
    int lightmapIndex = -1;
    Vec4 lightmapScaleOffset{1.0f, 1.0f, 0.0f, 0.0f};

    void MarkChanged() { m_changed = true; }
    void Members(MemberTable& table) const override;

protected:
    virtual void Fill(DrawItem& item) = 0;
    // Before every frame that shows it; for what changes by itself.
    virtual void Prepare() {}
    // The first camera that shows it in the picture at hand; null when none does. For Prepare().
    const Camera* Viewer() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Drawing;
    friend class PassMaker;

    std::shared_ptr<Material> m_material;
    bool m_ownsMaterial = false;
    bool m_changed = true;
    bool m_listed = false;
    MaskInteraction m_maskInteraction = MaskInteraction::NONE;
    int m_sortingLayer = 0;
    Order m_sortingOrder = 0;
    uint64_t m_age = 0;
    DrawItem m_item;

    // Of the frame at hand
    size_t m_index = 0;
    int m_group = 0;                     // the nearest sorting group's number; 0: none
    const GameObject* m_root = nullptr;  // its UI root
    const Scene* m_scene = nullptr;
    uint32_t m_surroundings = 0;
    bool m_visible = false, m_solid = false;
};

}  // namespace engine
