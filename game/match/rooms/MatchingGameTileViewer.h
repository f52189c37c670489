// A framed list of mini-game tiles, three to a row. Scenes use what derives from it.
#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/match/rooms/MatchingSelectGameScrollContainer.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

class MatchingGameTileViewer : public BaseScrollOnlyViewer {
public:
    using GameViewObject = MatchingSelectGameScrollContainer::GameViewObject;

    Order SetDepth(Order depth = 0) override;
    Order SetDepthContainer(Order depth = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(680, 210); }
    void SetHitEnable(bool enabled);      // whether tiles can be chosen
    void SetRowsHitEnable(bool enabled);  // whether the list can be dragged

protected:
    static constexpr int32_t WIDTH = 710;

    void InitList(Order scrollPanelDepth, int32_t listHeight);
    GameViewObject* AddTile(int32_t key);
    void Place(GameViewObject& tile, int32_t index);  // three to a row; rows are made and shown as needed
    void HideRows(size_t first);

    std::vector<Ref<MatchingSelectGameScrollContainer>> m_containers;
    OrderedMap<int32_t, Ref<GameViewObject>>
        m_gameViewObjects;  // by mini-game, in the order of their numbers

private:
    Ref<CommonSprite> m_spBg;
};

}  // namespace game
