// Shows a sprite without a panel around it.
#pragma once
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

namespace engine {

class SpriteRenderer : public Renderer {
public:
    void SetSprite(
        std::shared_ptr<const Sprite> sprite);  // the size becomes the sprite's; null shows nothing
    const std::shared_ptr<const Sprite>& GetSprite() const { return m_sprite; }
    void SetColor(Color color);
    Color GetColor() const { return m_color; }
    void SetFill(SpriteFill fill);
    SpriteFill GetFill() const { return m_fill; }
    void SetSize(Vec2 size);  // for sliced and tiled ones; a simple one is always as large as its sprite
    Vec2 Size() const;
    void SetFlip(bool x, bool y);

    void Members(MemberTable& table) const override;
    void AddToHash(StateHash& hash) const override;

protected:
    void Fill(DrawItem& item) override;

private:
    std::shared_ptr<const Sprite> m_sprite;
    Color m_color;
    Vec2 m_size;
    SpriteFill m_fill = SpriteFill::SIMPLE;
    bool m_flipX = false, m_flipY = false, m_stale = true;
    Geometry m_geometry;
};

}  // namespace engine
