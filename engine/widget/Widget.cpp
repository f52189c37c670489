/*
 * Keeps the size, pivot, colour and depth of a rectangle and turns changes of them into marks.
 * m_changed asks for a new geometry, while MarkListed() and m_unsorted concern the panel that
 * draws it. Nothing is drawn or sorted here; the panel works the marks off when it prepares its
 * picture. The links to the panel and to the widget above are set by the widget system, so they
 * are as fresh as its last Refresh().
 */
#include "engine/widget/Widget.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Changes.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Members.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/WidgetSystem.h"

namespace engine {

Vec2 PivotPoint(Pivot pivot) {
    int index = static_cast<int>(pivot);
    // Rests on the order of Pivot, three to a row from the top: RIGHT is 5, so column 2 and row 1
    // give (1, 0.5).
    return {static_cast<float>(index % 3) * 0.5f, 1.0f - static_cast<float>(index / 3) * 0.5f};
}

void Widget::SetSize(int width, int height) {
    width = std::max(width, 0), height = std::max(height, 0);
    if (width == m_width && height == m_height) return;
    m_width = width, m_height = height;
    m_changed = true;
    if (m_autoHitBox) SetAutoHitBox(true);
    // Last, so that an override finds the size and the hit box done.
    OnResized();
}

Rect Widget::LocalRect() const {
    Vec2 point = PivotPoint(m_pivot);
    auto width = static_cast<float>(m_width), height = static_cast<float>(m_height);
    return {-point.x * width, -point.y * height, width, height};
}

Vec2 Widget::CornerOf(Pivot pivot) const {
    Rect rect = LocalRect();
    Vec2 point = PivotPoint(pivot);
    return {rect.x + point.x * rect.width, rect.y + point.y * rect.height};
}

void Widget::SetPivot(Pivot pivot) {
    if (pivot == m_pivot) return;
    // Taken while the old pivot still holds. From CENTER to TOP_LEFT a widget of 100 x 40 gets the
    // corner (-50, 20), which scale and rotation then turn into a move in the parent's space.
    Vec2 corner = CornerOf(pivot);
    Vec3 scale = transform().LocalScale();
    Vec3 moved =
        Mat4::Rotation(transform().LocalAngles()).Point({corner.x * scale.x, corner.y * scale.y, 0.0f});
    Vec3 position = transform().LocalPosition() + moved;
    m_pivot = pivot;
    m_changed = true;
    transform().SetLocalPosition(
        {std::nearbyint(position.x), std::nearbyint(position.y), std::nearbyint(position.z)});
    if (m_autoHitBox) SetAutoHitBox(true);
}

void Widget::SetDepth(Order depth) {
    if (!Changes(m_depth, depth)) return;
    // Without a panel there is nothing to sort; Refresh() marks the one it joins later.
    if (!m_panel) return;
    m_panel->m_unsorted = true;
    m_panel->MarkChanged();
}

void Widget::SetColor(Color color) {
    // A new alpha alone needs no mark, as the panel compares it in Prepare().
    if (color.r != m_color.r || color.g != m_color.g || color.b != m_color.b) {
        m_changed = true;
        MarkListed();  // the tint
    }
    m_color = color;
}

void Widget::SetAlpha(float alpha) { m_color.a = alpha; }

float Widget::FinalAlpha() const {
    WidgetSystem::instance().Refresh();
    float alpha = m_color.a;
    for (const Widget* above = m_above; above; above = above->m_above) alpha *= above->m_color.a;
    return m_panel ? alpha * m_panel->FinalAlpha() : alpha;
}

void Widget::SetAutoHitBox(bool on) {
    m_autoHitBox = on;
    // Called with true again it fits the box anew, which SetSize() and SetPivot() make use of.
    if (!on) return;
    if (HitBox* box = GetComponent<HitBox>()) {
        Rect rect = LocalRect();
        box->SetSize({rect.width, rect.height, 0.0f});
        box->SetCenter({rect.x + rect.width * 0.5f, rect.y + rect.height * 0.5f, 0.0f});
    }
}

UIPanel* Widget::Panel() const {
    for (GameObject* object = &gameObject(); object; object = object->Parent())
        if (UIPanel* panel = object->GetComponent<UIPanel>()) return panel;
    return nullptr;
}

Widget* Widget::Above() const {
    GameObject* parent = gameObject().Parent();
    return parent ? parent->GetComponentInParents<Widget>() : nullptr;
}

void Widget::MarkListed() {
    if (m_panel) m_panel->MarkChanged();
}

void Widget::OnEnabled() { WidgetSystem::instance().Add(*this); }

void Widget::OnDisabled() {
    if (WidgetSystem* system = WidgetSystem::instanceOrNull()) system->Remove(*this);
}

void Widget::Members(MemberTable& table) const {
    Component::Members(table);
    table.Property("pivot", &Widget::GetPivot, &Widget::SetPivot);
    table.Property("width", &Widget::Width, &Widget::SetWidth);
    table.Property("height", &Widget::Height, &Widget::SetHeight);
    table.Property("color", &Widget::GetColor, &Widget::SetColor);
    table.Property("alpha", &Widget::Alpha, &Widget::SetAlpha);
    table.Property("autoHitBox", &Widget::HasAutoHitBox, &Widget::SetAutoHitBox);
    table.Property("depth", &Widget::Depth, &Widget::SetDepth);
}

void Widget::AddToHash(StateHash& hash) const {
    for (float value : {m_color.r, m_color.g, m_color.b, m_color.a}) hash.Add(value);
    hash.Add(int64_t{m_width});
    hash.Add(int64_t{m_height});
}

void ColorWidget::FillGeometry(Geometry& geometry) {
    // Without an area the geometry stays empty, and the panel leaves the widget out.
    if (Width() > 0 && Height() > 0) geometry.AddQuad(LocalRect(), {0.0f, 0.0f, 1.0f, 1.0f});
}

}  // namespace engine
