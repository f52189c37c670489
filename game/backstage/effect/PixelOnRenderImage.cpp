/*
 * Holds the number of coarse pixels across and down, and hands both to the shader through
 * SetShaderParam. At the start both take the view's size, which replaces counts set earlier.
 */
#include "game/backstage/effect/PixelOnRenderImage.h"

#include "engine/kernel/Members.h"
#include "game/core/UtilZuzubell.h"

namespace game {

void PixelOnRenderImage::SetPixelX(float count) {
    if (count > 0.0f) m_pixelX = count;
}

void PixelOnRenderImage::SetPixelY(float count) {
    if (count > 0.0f) m_pixelY = count;
}

// The tween finds the counts by the property names given in Members, so the two must match. Values
// go through the setters, so one of 0 or less leaves the last count standing.
void PixelOnRenderImage::AddTween(float x, float y, float delay, MyTween::Easing easing) {
    MyTween* tween = GetComponent<MyTween>();
    if (!tween) return;
    if (!easing) easing = &MyTween::EaseLiner;
    tween->Tween(this, "PixelX", x, delay, easing);
    tween->Tween(this, "PixelY", y, delay, easing);
}

void PixelOnRenderImage::Members(MemberTable& table) const {
    BaseOnRenderImage::Members(table);
    table.Property("PixelX", &PixelOnRenderImage::PixelX, &PixelOnRenderImage::SetPixelX);
    table.Property("PixelY", &PixelOnRenderImage::PixelY, &PixelOnRenderImage::SetPixelY);
}

void PixelOnRenderImage::OnStarted() {
    Vec2 view = UtilZuzubell::ViewSize();
    SetPixelX(view.x);
    SetPixelY(view.y);
}

void PixelOnRenderImage::SetShaderParam() {
    _material->SetFloat("_PixelNumberX", m_pixelX);
    _material->SetFloat("_PixelNumberY", m_pixelY);
}

}  // namespace game
