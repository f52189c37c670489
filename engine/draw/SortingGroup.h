// Makes everything below its object one item: the parts sort among themselves only. Groups may lie inside
// groups; panels take no notice of them.
#pragma once
#include "engine/draw/Renderer.h"

namespace engine {

class SortingGroup : public Component {
public:
    ~SortingGroup() override;
    void SetSortingLayer(std::string_view name) { m_sortingLayer = FindSortingLayer(name); }
    std::string_view SortingLayer() const { return SORTING_LAYERS[m_sortingLayer]; }
    Order SetSortingOrder(Order order = 0) {
        m_sortingOrder = order;
        return order + 1;
    }
    Order SortingOrder() const { return m_sortingOrder; }
    void Members(MemberTable& table) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Drawing;
    friend class PassMaker;

    int m_sortingLayer = 0;
    Order m_sortingOrder = 0;
    uint64_t m_age = 0;
};

}  // namespace engine
