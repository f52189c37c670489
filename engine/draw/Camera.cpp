/*
 * Turns a camera's place and settings into matrices and converts points between world, viewport
 * and screen. View and Projection are worked out anew on each call; WorldToViewport applies them
 * and ViewportToWorld undoes them, while the screen methods add the viewport's part of the target
 * on top. In all of these, a point's z is its distance ahead of the camera in world units. A
 * Camera is listed in Drawing while it is enabled, a ViewRoot from construction to destruction.
 */
#include "engine/draw/Camera.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Drawing.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Phone.h"

namespace engine {

void Camera::SetClear(Clear clear, Color background) { m_clear = clear, m_background = background; }

void Camera::SetOrthographic(float size) {
    m_orthographic = true;
    m_size = size;
}

// Coming from an orthographic view with planes -10 and 100, they become 0.3 and 1000; a near plane
// above zero leaves both as they are.
void Camera::SetPerspective(float fieldOfView) {
    // Planes that only suit an orthographic view would show nothing.
    if (m_orthographic && m_near <= 0.0f) m_near = 0.3f, m_far = std::max(m_far, 1000.0f);
    m_orthographic = false;
    m_fieldOfView = fieldOfView;
}

void Camera::SetPlanes(float nearPlane, float farPlane) { m_near = nearPlane, m_far = farPlane; }

Vec2 Camera::TargetSize() const {
    if (m_target) return {static_cast<float>(m_target->Width()), static_cast<float>(m_target->Height())};
    const Screen& screen = Phone::Current().GetScreen();
    return {static_cast<float>(screen.width), static_cast<float>(screen.height)};
}

float Camera::Aspect() const {
    // A set aspect wins. Otherwise it is that of the viewport's share: half the width of 1920 by
    // 1080 gives 960 / 1080, about 0.89. An empty viewport counts as square.
    if (m_aspect > 0.0f) return m_aspect;
    const Vec2 size = TargetSize();
    const float height = size.y * m_viewport.height;
    return height > 0.0f && m_viewport.width > 0.0f ? size.x * m_viewport.width / height : 1.0f;
}

void Camera::SetProjectionElement(int row, int column, float value) {
    if (row < 0 || row > 3 || column < 0 || column > 3) return;
    // An element has at most one entry, so a later value replaces the earlier one.
    for (Override& old : m_overrides) {
        if (old.row != row || old.column != column) continue;
        old.value = value;
        return;
    }
    m_overrides.push_back({row, column, value});
}

Mat4 Camera::Projection() const {
    const float aspect = Aspect();
    // Equal planes would leave no depth range to divide by.
    const float depth = m_far != m_near ? m_far : m_near + 1.0f;
    Mat4 projection;
    if (m_orthographic) {
        const float size = m_size != 0.0f ? m_size : 1e-6f;
        projection = Mat4::Orthographic(size * aspect, size, m_near, depth);
    } else {
        // Perspective needs a near plane above zero and a far one beyond it, whatever has been
        // set.
        const float nearPlane = std::max(m_near, 1e-4f);
        projection = Mat4::Perspective(std::clamp(m_fieldOfView, 0.01f, 179.0f), aspect, nearPlane,
                                       std::max(depth, nearPlane * 1.001f));
    }
    // Elements are stored by column, then row. Negating column 2 flips z, so overrides are given
    // as for a camera that has negative z ahead, while View counts it positive.
    for (const Override& element : m_overrides)
        projection.m[element.column][element.row] = element.column == 2 ? -element.value : element.value;
    return projection;
}

Mat4 Camera::View() const {
    // A camera is never stretched by the objects above it.
    const Mat4& world = transform().WorldMatrix();
    Vec3 forward = Normalized(world.Direction({0.0f, 0.0f, 1.0f}));
    Vec3 up = Normalized(world.Direction({0.0f, 1.0f, 0.0f}));
    // An object flattened along z has no forward direction left, but its x and y axes still yield
    // one. If that fails too, the world's axes serve.
    if (forward == Vec3()) forward = Normalized(Cross(world.Direction({1.0f, 0.0f, 0.0f}), up));
    if (forward == Vec3() || up == Vec3()) forward = {0.0f, 0.0f, 1.0f}, up = {0.0f, 1.0f, 0.0f};
    const Vec3 right = Normalized(Cross(up, forward));
    // Taken again from the other two, so that all three stand at right angles even if a parent
    // skews them.
    up = Cross(forward, right);
    const Vec3 from = world.Translation();
    Mat4 view;
    const Vec3 rows[3] = {right, up, forward};
    for (int row = 0; row < 3; ++row) {
        view.m[0][row] = rows[row].x, view.m[1][row] = rows[row].y, view.m[2][row] = rows[row].z;
        // Moves the camera to the origin: standing at z -10 and looking along z, it sees the
        // world's origin at depth 10.
        view.m[3][row] = -Dot(rows[row], from);
    }
    return view;
}

// Through the camera's own space, where even far from the origin nothing is lost.
Vec3 Camera::WorldToViewport(Vec3 point) const {
    const Mat4 view = View();
    const Vec3 seen = view.Direction(point - transform().Position());
    const Vec4 clip = Projection().Multiply({seen.x, seen.y, seen.z, 1.0f});
    // A point in the camera's own plane has w 0 in perspective; the tiny value avoids dividing by
    // it.
    const float w = clip.w != 0.0f ? clip.w : 1e-6f;
    return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, seen.z};
}

Vec3 Camera::ViewportToWorld(Vec3 point) const {
    const Mat4 projection = Projection();
    // Undoes WorldToViewport for a known depth. w is taken from that depth alone, then the shares
    // of depth and offset are removed from x and y, which leaves two equations for the two
    // unknowns.
    const float w = projection.m[2][3] * point.z + projection.m[3][3];
    const float x = (point.x * 2.0f - 1.0f) * w - projection.m[3][0] - projection.m[2][0] * point.z;
    const float y = (point.y * 2.0f - 1.0f) * w - projection.m[3][1] - projection.m[2][1] * point.z;
    // x = m00 * seen.x + m10 * seen.y, and y alike
    const float a = projection.m[0][0], b = projection.m[1][0], c = projection.m[0][1],
                d = projection.m[1][1];
    const float determinant = a * d - b * c;
    // Overrides can make the two equations unsolvable; the camera's own position is the answer
    // then.
    if (determinant == 0.0f) return transform().Position();
    const Vec3 seen((x * d - b * y) / determinant, (a * y - x * c) / determinant, point.z);
    const Eye eye = GetEye();
    return transform().Position() + eye.right * seen.x + eye.up * seen.y + eye.forward * seen.z;
}

Whereabouts Whereabouts::Of(const GameObject& object) {
    const ViewRoot* root = object.GetComponentInParents<ViewRoot>();
    return {root ? &root->gameObject() : nullptr, object.scene()};
}

Eye Camera::GetEye() const {
    // The rows of the view matrix are the camera's axes in the world. An orthographic eye is given
    // no position, since it looks in the same direction everywhere.
    const Mat4 view = View();
    return {{view.m[0][0], view.m[1][0], view.m[2][0]},
            {view.m[0][1], view.m[1][1], view.m[2][1]},
            {view.m[0][2], view.m[1][2], view.m[2][2]},
            !m_orthographic,
            m_orthographic ? Vec3() : transform().Position()};
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
    const Vec3 part = WorldToViewport(point);
    const Vec2 size = TargetSize();
    // With a viewport from 0.5 and 0.5 wide on 1000 pixels, the middle lies at (0.5 + 0.5 * 0.5) *
    // 1000 = 750.
    return {(m_viewport.x + part.x * m_viewport.width) * size.x,
            (m_viewport.y + part.y * m_viewport.height) * size.y, part.z};
}

Vec3 Camera::ScreenToWorld(Vec3 point) const {
    const Vec2 size = TargetSize();
    const float width = m_viewport.width * size.x, height = m_viewport.height * size.y;
    if (width <= 0.0f || height <= 0.0f) return transform().Position();
    return ViewportToWorld(
        {(point.x - m_viewport.x * size.x) / width, (point.y - m_viewport.y * size.y) / height, point.z});
}

Ray Camera::ScreenToRay(Vec2 point) const {
    const float nearPlane = m_orthographic ? m_near : std::max(m_near, 1e-4f);
    const Vec3 from = ScreenToWorld({point, nearPlane});
    // Two points at different depths give the direction for both kinds of view. The gap grows with
    // the near plane, so that rounding doesn't swallow it: 0.3 goes with 1.3, and -500 with 0.
    const Vec3 to = ScreenToWorld({point, nearPlane + std::max(1.0f, std::abs(nearPlane))});
    return {from, Normalized(to - from)};
}

std::vector<Camera*> Camera::All() { return Drawing::instance().Cameras(); }

Camera* Camera::FindTagged(std::string_view tag) {
    for (Camera* camera : Drawing::instance().Cameras())
        if (camera->gameObject().Tag() == tag) return camera;
    return nullptr;
}

void Camera::CopyFrom(const Camera& other) {
    // Each setting is copied by name, so a new one has to be added here too. The transform and the
    // enabled state are left alone.
    m_depth = other.m_depth, m_size = other.m_size, m_fieldOfView = other.m_fieldOfView;
    m_near = other.m_near, m_far = other.m_far, m_aspect = other.m_aspect;
    m_orthographic = other.m_orthographic;
    m_clear = other.m_clear, m_background = other.m_background, m_layers = other.m_layers;
    m_viewport = other.m_viewport, m_overrides = other.m_overrides, m_target = other.m_target;
}

void Camera::OnEnabled() { Drawing::instance().Add(*this); }

void Camera::OnDisabled() {
    // Drawing may be gone already, and then there is no list to leave.
    if (Drawing* drawing = Drawing::instanceOrNull()) drawing->Remove(*this);
}

void Camera::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("depth", &Camera::m_depth);
    table.Field("size", &Camera::m_size);
    // A second name for the same field as "size"; setting one changes the other.
    table.Field("orthographicSize", &Camera::m_size);
    table.Field("fieldOfView", &Camera::m_fieldOfView);
    table.Field("near", &Camera::m_near);
    table.Field("far", &Camera::m_far);
    table.Field("aspect", &Camera::m_aspect);
    table.Field("orthographic", &Camera::m_orthographic);
    table.Field("clear", &Camera::m_clear);
    table.Field("background", &Camera::m_background);
    table.Field("layers", &Camera::m_layers);
    table.Field("viewport", &Camera::m_viewport);
    table.Field("target", &Camera::m_target);
}

ViewRoot::ViewRoot() { Drawing::instance().Add(*this); }

ViewRoot::~ViewRoot() {
    if (Drawing* drawing = Drawing::instanceOrNull()) drawing->Remove(*this);
}

}  // namespace engine
