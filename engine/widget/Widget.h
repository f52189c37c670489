// A rectangle on a panel: what sprites, texts and plain areas have in common. It belongs to the nearest panel
// above it and is drawn there, in the order of the depths. Sizes are whole design pixels.
#pragma once
#include <memory>

#include "engine/draw/Geometry.h"
#include "engine/draw/Material.h"
#include "engine/draw/Order.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/Component.h"

namespace engine {

class UIPanel;
class UIRoot;

enum class Pivot { TOP_LEFT, TOP, TOP_RIGHT, LEFT, CENTER, RIGHT, BOTTOM_LEFT, BOTTOM, BOTTOM_RIGHT };
Vec2 PivotPoint(Pivot pivot);  // in parts of the size from the lower left corner

class Widget : public Component {
public:
    int Width() const { return m_width; }
    int Height() const { return m_height; }
    void SetWidth(int width) { SetSize(width, m_height); }
    void SetHeight(int height) { SetSize(m_width, height); }
    void SetSize(int width, int height);  // negative ones count as 0

    // The rectangle stays where it is and the object moves to the new point, rounded to whole units.
    void SetPivot(Pivot pivot);
    Pivot GetPivot() const { return m_pivot; }
    Rect LocalRect() const;  // round the pivot, which is the object's own place

    void SetDepth(Order depth);
    Order Depth() const { return m_depth; }
    void SetColor(Color color);  // its alpha, too
    Color GetColor() const { return m_color; }
    void SetAlpha(float alpha);
    float Alpha() const { return m_color.a; }
    // Own alpha times that of the widgets and the panel above it.
    float FinalAlpha() const;

    // Keeps a hit box of the same object as large as the widget.
    void SetAutoHitBox(bool on);
    bool HasAutoHitBox() const { return m_autoHitBox; }

    UIPanel* Panel() const;                       // null outside one
    UIPanel* DrawnBy() const { return m_panel; }  // the same, from the first picture on that shows it
    Widget* Above() const;                        // the nearest widget among the parents
    Vec2 CornerOf(Pivot pivot) const;             // in the object's own space

    void Members(MemberTable& table) const override;
    void AddToHash(StateHash& hash) const override;

protected:
    // What is drawn, in white unless it has colours of its own; asked again after MarkChanged().
    virtual void FillGeometry(Geometry& geometry) {}
    virtual std::shared_ptr<const Texture> DrawnTexture() const { return nullptr; }
    virtual std::shared_ptr<const Material> DrawnMaterial() const { return nullptr; }
    virtual Color DrawnTint() const { return m_color; }  // laid over the picture; its alpha doesn't count
    virtual void OnResized() {}

    void MarkChanged() { m_changed = true; }  // the picture
    void MarkListed();                        // texture, material or place in the order

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class UIPanel;
    friend class WidgetSystem;

    int m_width = 100;
    int m_height = 100;
    Pivot m_pivot = Pivot::CENTER;
    Order m_depth = 0;
    Color m_color;
    bool m_autoHitBox = false;
    bool m_changed = true;
    bool m_listed = false;
    bool m_outside = false;  // of its panel's clip
    uint64_t m_age = 0;
    Geometry m_geometry;
    UIPanel* m_panel = nullptr;  // kept by the widget system
    Widget* m_above = nullptr;
    float m_drawnAlpha = -1.0f;
};

// Filled with its colour.
class ColorWidget : public Widget {
protected:
    void FillGeometry(Geometry& geometry) override;
};

}  // namespace engine
