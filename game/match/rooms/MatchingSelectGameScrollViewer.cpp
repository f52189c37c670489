/*
 * Fills a scrolling list with one tile for each mini-game and answers which of them are chosen.
 * Init must come first, as it makes the tiles; after that the selection lives in their m_flgSelect
 * alone, so taps and calls from code end up in the same place.
 */
#include "game/match/rooms/MatchingSelectGameScrollViewer.h"

namespace game {

void MatchingSelectGameScrollViewer::Init(int32_t addHeight, GameViewObject::EventListner* listner) {
    InitList(0, HEIGHT + addHeight);
    int32_t index = 0;
    for (const auto& game : ServerMiniGameMstData::instance().GetDataListSortViewNo()) {
        GameViewObject* tile = AddTile(game->m_id);
        tile->SetData(game);
        tile->SetListner(listner);
        // The index counts from 0 in view-number order, while AddTile gets the game's id, by which
        // SetSelect looks tiles up.
        Place(*tile, index++);
    }
    SetDepth(0);
}

void MatchingSelectGameScrollViewer::SetSelect(int32_t minigameId, bool select) {
    if (const auto* tile = m_gameViewObjects.Find(minigameId)) (*tile)->SetSelect(select, false);
}

void MatchingSelectGameScrollViewer::SelectAll(bool select) {
    // Tiles already in the wanted state are skipped, so the listener hears of real changes: with 2
    // of 5 chosen, selecting all gives 3 AddSelect calls. No sound is played.
    for (const auto& [id, tile] : m_gameViewObjects)
        if (tile->m_flgSelect != select) tile->SetSelect(select, false);
}

// The ids come in the order of m_gameViewObjects, not in the order of choosing.
std::vector<int32_t> MatchingSelectGameScrollViewer::GetSelectMiniGameList() const {
    std::vector<int32_t> ids;
    for (const auto& [id, tile] : m_gameViewObjects)
        if (tile->m_flgSelect) ids.push_back(id);
    return ids;
}

}  // namespace game
