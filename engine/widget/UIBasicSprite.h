// A widget that shows a picture: simple, with whole borders, in tiles or filled up to a part. Each corner of
// a simple or sliced one can be moved by factors of its own, which makes slanted, cut and trapezoid plates of
// plain pictures.
#pragma once
#include <string>

#include "engine/draw/Sprite.h"
#include "engine/widget/Widget.h"

namespace engine {

class UIBasicSprite : public Widget {
public:
    enum class Type { SIMPLE, SLICED, TILED, FILLED, ADVANCED };
    enum class Flip { NOTHING, HORIZONTALLY, VERTICALLY, BOTH };
    // Radial ones turn clockwise: 90 round the lower left corner from the left edge, 180 round the middle of
    // the lower edge from the left, 360 round the middle from the top.
    enum class FillDirection { HORIZONTAL, VERTICAL, RADIAL_90, RADIAL_180, RADIAL_360 };
    enum class AdvancedType { INVISIBLE, SLICED, TILED };

    void SetType(Type type);
    Type GetType() const { return m_type; }
    void SetFlip(Flip flip);
    Flip GetFlip() const { return m_flip; }
    void SetFillDirection(FillDirection direction);
    FillDirection GetFillDirection() const { return m_fillDirection; }
    void SetFillAmount(float amount);  // 0..1
    float FillAmount() const { return m_fillAmount; }
    void SetInvert(bool invert);  // filled from the other end
    bool IsInverted() const { return m_invert; }
    void SetGradient(bool apply);
    void SetGradientColors(Color top, Color bottom);
    bool HasGradient() const { return m_gradient; }
    Color GradientTop() const { return m_gradientTop; }
    Color GradientBottom() const { return m_gradientBottom; }

    // Factors of the corners' coordinates, which count from the pivot: left-bottom, left-top, right-top,
    // right-bottom.
#define CORNER(name, index)                         \
    float name() const { return m_corners[index]; } \
    void Set_##name(float factor) { SetCorner(index, factor); }
    CORNER(vertexAdjust_lb_x, 0)
    CORNER(vertexAdjust_lb_y, 1)
    CORNER(vertexAdjust_lt_x, 2)
    CORNER(vertexAdjust_lt_y, 3)
    CORNER(vertexAdjust_rt_x, 4)
    CORNER(vertexAdjust_rt_y, 5)
    CORNER(vertexAdjust_rb_x, 6)
    CORNER(vertexAdjust_rb_y, 7)
#undef CORNER
    bool vertexWithUV = false;  // a simple picture is cropped by the factors, not squeezed

    // What the parts of an advanced sprite are made of. Changing them doesn't mark the widget.
    AdvancedType centerType = AdvancedType::SLICED;
    AdvancedType leftType = AdvancedType::SLICED;
    AdvancedType rightType = AdvancedType::SLICED;
    AdvancedType bottomType = AdvancedType::SLICED;
    AdvancedType topType = AdvancedType::SLICED;

    void SetMaterial(std::shared_ptr<const Material> material);  // null: that of the picture
    void Members(MemberTable& table) const override;

protected:
    virtual const Sprite* DrawnSprite() const = 0;  // null shows nothing
    void FillGeometry(Geometry& geometry) override;
    std::shared_ptr<const Texture> DrawnTexture() const override;
    std::shared_ptr<const Material> DrawnMaterial() const override { return m_material; }

private:
    void SetCorner(int index, float factor);
    Rect Flipped(Rect uv) const;
    void FillSimple(Geometry& geometry, const Sprite& sprite) const;
    void FillSliced(Geometry& geometry, const Sprite& sprite, bool advanced) const;
    void FillTiles(Geometry& geometry, const Sprite& sprite, Rect place, Rect uv, Vec2 tile) const;
    void FillPart(Geometry& geometry, const Sprite& sprite) const;
    Rgba GradientAt(float part) const;  // 0 is the lower edge
    Rect DrawnRect(const Sprite& sprite, bool wholeBorders) const;

    Type m_type = Type::SIMPLE;
    Flip m_flip = Flip::NOTHING;
    FillDirection m_fillDirection = FillDirection::RADIAL_360;
    float m_fillAmount = 1.0f;
    bool m_invert = false;
    bool m_gradient = false;
    Color m_gradientTop{1.0f, 1.0f, 1.0f, 1.0f};
    Color m_gradientBottom{0.7f, 0.7f, 0.7f, 1.0f};
    float m_corners[8] = {1, 1, 1, 1, 1, 1, 1, 1};
    std::shared_ptr<const Material> m_material;
};

// A picture from an atlas, by name.
class SpriteWidget : public UIBasicSprite {
public:
    void SetAtlas(std::shared_ptr<const Atlas> atlas);  // null shows nothing
    const std::shared_ptr<const Atlas>& GetAtlas() const { return m_atlas; }
    void SetSpriteName(std::string name);  // an unknown one shows nothing
    const std::string& SpriteName() const { return m_name; }
    // The size of the picture in the atlas and scale 1. Tiled ones and sliced ones with a border keep their
    // size.
    void MakePixelPerfect();

    void Members(MemberTable& table) const override;

protected:
    const Sprite* DrawnSprite() const override { return m_sprite.get(); }
    std::shared_ptr<const Material> DrawnMaterial() const override;

private:
    void Look();
    std::shared_ptr<const Atlas> m_atlas;
    std::string m_name;
    std::shared_ptr<const Sprite> m_sprite;
};

// A texture of its own, or a part of one.
class TextureWidget : public UIBasicSprite {
public:
    void SetTexture(std::shared_ptr<const Texture> texture);  // the size stays
    const std::shared_ptr<const Texture>& GetTexture() const { return m_texture; }
    void SetUvRect(Rect uv);  // in parts of the texture
    void MakePixelPerfect();  // the texture's own size

    void Members(MemberTable& table) const override;

protected:
    const Sprite* DrawnSprite() const override { return m_texture ? &m_sprite : nullptr; }

private:
    void Describe();
    std::shared_ptr<const Texture> m_texture;
    Rect m_uv{0.0f, 0.0f, 1.0f, 1.0f};
    Sprite m_sprite;
};

}  // namespace engine
