// A framed wall of players, four to a row, that scrolls. Screens derive from it, make the boxes below the
// scroll view, and say which there are:
//
//     InitWall(scrollPanelDepth, LOOK, addHeight);
//     ...
//     SetActiveObject();  // whenever boxes come, go, are switched on or off
#pragma once
#include <vector>

#include "game/social/UserBox.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace engine {
class SpriteMask;
}

namespace game {

class UserWall : public BaseScrollOnlyViewer {
public:
    struct Look {
        int32_t width, height;            // of what is seen of the rows, on the smallest screen
        int32_t frameWidth, frameHeight;  // around it
        int32_t barHeight;
        float barX, rowsX, firstColumn;
        int32_t rowWidth, rowHeight;
    };

    void SetActiveObject();  // places the boxes that are switched on; the wall goes back to its start

    Order SetDepth(Order depth = 0) override;
    Order SetDepthContainer(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(m_look.rowWidth, m_look.rowHeight); }
    void SetHitEnable(bool enabled);
    void Renumber();  // when boxes have been made since

protected:
    void InitWall(Order scrollPanelDepth, const Look& look, int32_t addHeight);
    virtual std::vector<UserBox*> Boxes() const = 0;  // in their order on the wall

private:
    Look m_look{};
    Ref<CommonSprite> m_spBg;
    Ref<SpriteMask> m_smContainer;
    std::vector<Ref<BaseScrollContainer>> m_containers;  // the rows; none is ever taken away
    Order m_depth = 0, m_order = 0;
};

}  // namespace game
