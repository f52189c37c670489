// Draws the widgets below it, by depth, as one item among everything else that has a sorting order. It may
// cut them off at a rectangle with soft edges or where a texture is clear; panels inside it are cut, too.
#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Renderer.h"

namespace engine {

class UIRoot;
class Widget;

class UIPanel : public Renderer {
public:
    // Sorting order and depth alike: what is drawn over others is touched before them. Gives the next free
    // one.
    Order SetOrder(Order order);
    // Among panels of equal sorting order, and for touches, which go by depth alone.
    virtual Order SetDepth(Order first = 0);  // gives the next free one
    Order Depth() const { return m_depth; }
    void SetAlpha(float alpha);
    float Alpha() const { return m_alpha; }
    float FinalAlpha();  // with those of the panels around it

    void SetNoClip();
    void SetSoftClip(Vec2 center, Vec2 size, Vec2 softness = {});
    void SetTextureClip(std::shared_ptr<const Texture> mask, Vec2 center, Vec2 size);
    bool IsClipping() const { return m_clips; }
    Vec2 ClipCenter() const { return m_clip.center; }
    Vec2 ClipSize() const { return m_clip.size; }
    Vec2 ClipSoftness() const { return m_clip.softness; }
    // Inside this panel's clip and those around it. A point in the world.
    bool Shows(Vec3 point);

    UIPanel* Outer();  // the nearest panel above it that is switched on
    UIRoot* Root();

    void Members(MemberTable& table) const override;

protected:
    void Fill(DrawItem& item) override;
    void Prepare() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Widget;
    friend class WidgetSystem;

    bool IsOutside(const Widget& widget, const Mat4& toPanel) const;

    Order m_depth = 0;
    float m_alpha = 1.0f;
    bool m_clips = false;
    bool m_unsorted = false;
    DrawClip m_clip;
    std::vector<Widget*> m_widgets;  // in drawing order; kept by the widget system
};

}  // namespace engine
