// Shows or hides renderers by the shape of a sprite: those that heed masks and whose sorting order lies
// between the mask's back and front order, both included. Where several masks act, their union counts.
#pragma once
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

namespace engine {

class SpriteMask : public Renderer {
public:
    SpriteMask();
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    const std::shared_ptr<const Sprite>& GetSprite() const { return m_sprite; }
    void SetAlphaCutoff(float alpha);  // pixels below it don't belong to the shape; 0.3 at first
    float AlphaCutoff() const { return m_cutoff; }

    // Without a range a mask acts on every order. One that is given only a back order ends at its own.
    Order SetBackOrder(Order order);
    Order SetFrontOrder(Order order);
    void SetBackLayer(std::string_view name) { m_backLayer = FindSortingLayer(name); }
    void SetFrontLayer(std::string_view name) { m_frontLayer = FindSortingLayer(name); }
    void SetCustomRange(bool on) { m_hasRange = on; }
    bool ActsOn(int sortingLayer, Order order) const;

    void Members(MemberTable& table) const override;

protected:
    void Fill(DrawItem& item) override;

private:
    friend class Drawing;
    friend class PassMaker;
    int BackLayer() const { return m_backLayer >= 0 ? m_backLayer : SortingLayerIndex(); }
    int FrontLayer() const { return m_frontLayer >= 0 ? m_frontLayer : SortingLayerIndex(); }
    Order FrontOrder() const { return m_hasFront ? m_front : SortingOrder(); }

    std::shared_ptr<const Sprite> m_sprite;
    Geometry m_geometry;
    float m_cutoff = 0.3f;
    bool m_hasRange = false, m_hasFront = false;
    Order m_back = 0, m_front = 0;
    int m_backLayer = -1, m_frontLayer = -1;  // -1: the mask's own
};

}  // namespace engine
