/*
 * Gathers a panel's widgets into one draw item in two steps that share m_widgets and what each
 * widget keeps of its last picture. Prepare() brings the list, its order, the clip around it, the
 * alphas and the geometries up to date and marks the panel where its item would differ. Fill()
 * then just lists what is left to see, so it relies on Prepare() having run. Clips and alphas of
 * panels further out come in by walking Outer().
 */
#include "engine/widget/UIPanel.h"

#include <algorithm>
#include <cmath>

#include "engine/kernel/Members.h"
#include "engine/widget/UIRoot.h"
#include "engine/widget/Widget.h"
#include "engine/widget/WidgetSystem.h"

namespace engine {

Order UIPanel::SetDepth(Order first) {
    if (first != m_depth) MarkChanged();
    m_depth = first;
    return first + 1;
}

Order UIPanel::SetOrder(Order order) {
    SetDepth(order);
    return SetSortingOrder(order);
}

void UIPanel::SetAlpha(float alpha) { m_alpha = alpha; }

void UIPanel::SetNoClip() {
    m_clips = false;
    MarkChanged();
}

void UIPanel::SetSoftClip(Vec2 center, Vec2 size, Vec2 softness) {
    // First, because SetTextureClip() clears the softness.
    SetTextureClip(nullptr, center, size);
    m_clip.softness = softness;
}

void UIPanel::SetTextureClip(std::shared_ptr<const Texture> mask, Vec2 center, Vec2 size) {
    // A new centre or size alone doesn't mark the panel: Fill() hands out the address of m_clip,
    // not a copy.
    if (!m_clips || mask != m_clip.mask) MarkChanged();
    m_clips = true;
    m_clip.center = center;
    m_clip.size = size;
    m_clip.softness = {};
    m_clip.mask = std::move(mask);
}

bool UIPanel::Shows(Vec3 point) {
    // Edges count as inside, and neither mask nor softness is asked: a clip 100 wide round 0 takes
    // x from -50 to 50.
    if (m_clips) {
        Vec3 local = transform().ToLocal(point);
        Vec2 half = m_clip.size * 0.5f;
        if (local.x < m_clip.center.x - half.x || local.x > m_clip.center.x + half.x ||
            local.y < m_clip.center.y - half.y || local.y > m_clip.center.y + half.y)
            return false;
    }
    UIPanel* outer = Outer();
    return !outer || outer->Shows(point);
}

UIPanel* UIPanel::Outer() {
    GameObject* parent = gameObject().Parent();
    UIPanel* outer = parent ? parent->GetComponentInParents<UIPanel>() : nullptr;
    // A panel that is switched off is stepped over, so its clip and alpha don't count for those
    // inside.
    return outer && !outer->IsEnabled() ? outer->Outer() : outer;
}

UIRoot* UIPanel::Root() { return gameObject().GetComponentInParents<UIRoot>(); }

float UIPanel::FinalAlpha() {
    UIPanel* outer = Outer();
    return outer ? m_alpha * outer->FinalAlpha() : m_alpha;
}

void UIPanel::Prepare() {
    WidgetSystem& system = WidgetSystem::instance();
    system.Refresh();
    if (m_unsorted) {
        m_unsorted = false;
        // Equal depths go by age, which no two widgets share, so the order stays the same from
        // sort to sort.
        std::sort(m_widgets.begin(), m_widgets.end(), [](const Widget* a, const Widget* b) {
            return a->m_depth != b->m_depth ? a->m_depth < b->m_depth : a->m_age < b->m_age;
        });
        MarkChanged();
    }
    float panelAlpha = m_alpha;
    const DrawClip* around = nullptr;
    for (UIPanel* outer = Outer(); outer; outer = outer->Outer()) {
        panelAlpha *= outer->m_alpha;
        // Just the nearest clip is linked here; those beyond it hang on its own outer link.
        if (outer->m_clips && !around) around = &outer->m_clip;
    }
    if (around != m_clip.outer) {
        m_clip.outer = around;
        MarkChanged();
    }
    Mat4 toPanel = m_clips ? transform().WorldMatrix().Inverse() : Mat4();
    for (Widget* widget : m_widgets) {
        bool outside = m_clips && IsOutside(*widget, toPanel);
        if (outside != widget->m_outside) {
            widget->m_outside = outside;
            MarkChanged();
        }
        if (outside) continue;  // it can wait until it comes in
        float alpha = widget->m_color.a * panelAlpha;
        for (const Widget* above = widget->m_above; above; above = above->m_above) alpha *= above->m_color.a;
        // SetAlpha() marks nothing, so a fade is found here: 0.5 in a panel of 0.5 gives 0.25. The
        // start value of -1 makes the first pass differ.
        if (alpha != widget->m_drawnAlpha) {
            widget->m_drawnAlpha = alpha;
            MarkChanged();
        }
        if (!widget->m_changed) continue;
        // Cleared before filling, so that a MarkChanged() from within FillGeometry() holds for the
        // next pass.
        widget->m_changed = false;
        bool wasEmpty = widget->m_geometry.IsEmpty();
        widget->m_geometry.Clear();
        widget->FillGeometry(widget->m_geometry);
        ++system.rebuilt;
        // Fill() leaves out empty widgets, so the item changes when one becomes empty or stops
        // being so.
        if (widget->m_geometry.IsEmpty() != wasEmpty) MarkChanged();
    }
}

// So far from the clip that nothing of it can be seen, shadows and moved corners included.
bool UIPanel::IsOutside(const Widget& widget, const Mat4& toPanel) const {
    const Mat4& world = widget.transform().WorldMatrix();
    Rect rect = widget.LocalRect();
    Vec3 center = toPanel.Point(world.Point({rect.x + rect.width * 0.5f, rect.y + rect.height * 0.5f, 0.0f}));
    // Width and height added up are at least twice the distance from centre to corner, whatever
    // the rotation. A widget of 100 x 40 at the panel's scale reaches 190, so a clip 400 wide
    // drops it once the centres are more than 390 apart.
    float reach = Length(toPanel.Direction(world.Direction({rect.width, 0.0f, 0.0f}))) +
                  Length(toPanel.Direction(world.Direction({0.0f, rect.height, 0.0f}))) + 50.0f;
    return std::abs(center.x - m_clip.center.x) > m_clip.size.x * 0.5f + reach ||
           std::abs(center.y - m_clip.center.y) > m_clip.size.y * 0.5f + reach;
}

void UIPanel::Fill(DrawItem& item) {
    item.panel = true;
    item.panelDepth = m_depth;
    // Without a clip of its own the panel passes on the nearest one around it.
    item.clip = m_clips ? &m_clip : m_clip.outer;
    for (Widget* widget : m_widgets) {
        if (widget->m_outside || widget->m_geometry.IsEmpty() || widget->m_drawnAlpha <= 0.0f) continue;
        Color color = widget->DrawnTint();
        color.a = widget->m_drawnAlpha;
        item.Add(widget->m_geometry, widget->transform(), widget->DrawnTexture(), widget->DrawnMaterial(),
                 Rgba(color));
    }
}

void UIPanel::OnEnabled() {
    m_clip.place = &transform();
    Renderer::OnEnabled();
    WidgetSystem::instance().Add(*this);
}

void UIPanel::OnDisabled() {
    Renderer::OnDisabled();
    if (WidgetSystem* system = WidgetSystem::instanceOrNull()) system->Remove(*this);
}

void UIPanel::Members(MemberTable& table) const {
    Renderer::Members(table);
    table.Field("depth", &UIPanel::m_depth, &UIPanel::MarkChanged);
    table.Property("alpha", &UIPanel::Alpha, &UIPanel::SetAlpha);
    table.Field("clips", &UIPanel::m_clips, &UIPanel::MarkChanged);
    table.Field("clipCenter", &UIPanel::m_clip, &DrawClip::center);
    table.Field("clipSize", &UIPanel::m_clip, &DrawClip::size);
    table.Field("clipSoftness", &UIPanel::m_clip, &DrawClip::softness);
    table.Field("clipMask", &UIPanel::m_clip, &DrawClip::mask);
}

}  // namespace engine
