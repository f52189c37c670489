// Every open mini-game, to choose any number of them.
#pragma once
#include "game/match/rooms/MatchingGameTileViewer.h"

namespace game {

class MatchingSelectGameScrollViewer : public MatchingGameTileViewer {
public:
    static constexpr int32_t HEIGHT = 580;

    using BaseScrollOnlyViewer::Init;
    void Init(int32_t addHeight, GameViewObject::EventListner* listner);

    void SetSelect(int32_t minigameId, bool select);  // an unknown game is left out
    void DeselectAll() { SelectAll(false); }
    void SelectAll() { SelectAll(true); }
    std::vector<int32_t> GetSelectMiniGameList() const;

private:
    void SelectAll(bool select);
};

}  // namespace game
