/*
 * Keeps game tiles in a scrolling list of rows. AddTile makes a tile and files it under its key;
 * Place puts it into a row and column, creating rows as needed; HideRows switches off the rows
 * that are left over. Tiles and rows are kept and can be used again. InitList has to come first,
 * as it sets up the scroll view and plate that the other methods use.
 */
#include "game/match/rooms/MatchingGameTileViewer.h"

#include "engine/base/Text.h"

namespace game {

void MatchingGameTileViewer::InitList(Order scrollPanelDepth, int32_t listHeight) {
    constexpr int32_t FRAME = 50;
    width = WIDTH;
    height = listHeight;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_scrollbar->transform().SetLocalPosition({static_cast<float>((width - 20) / 2), 0.0f});
    m_scrollView->transform().SetLocalPosition({-10.0f, 0.0f});
    m_spBg =
        CommonSprite::CreatePlate(*m_objScroll, "UI", "friend_window_base", width + FRAME, height + FRAME);
}

MatchingGameTileViewer::GameViewObject* MatchingGameTileViewer::AddTile(int32_t key) {
    auto* tile = Util::CreateObject<GameViewObject>(&gameObject(), "game_" + ToText(key));
    tile->Init();
    m_gameViewObjects.Set(key, tile);
    return tile;
}

// The index counts from 0, row by row, and must not be negative. Columns 0, 1 and 2 lie at x =
// -230, 0 and 230.
void MatchingGameTileViewer::Place(GameViewObject& tile, int32_t index) {
    using Container = MatchingSelectGameScrollContainer;
    constexpr float COLUMN_WIDTH = 230.0f;
    const auto row = static_cast<size_t>(index / Container::GAME_VIEW_OBJ_MAX);
    const int32_t column = index % Container::GAME_VIEW_OBJ_MAX;
    while (m_containers.size() <= row) {
        auto* container = Util::CreateObject<Container>(&m_scrollView->gameObject(), "Container");
        container->Init(m_scrollView.get());
        m_containers.push_back(container);
    }
    // HideRows may have switched this row off.
    m_containers[row]->gameObject().SetActive(true);
    tile.gameObject().SetParent(&m_containers[row]->gameObject(), Keep::LOCAL);
    tile.transform().SetLocalPosition({COLUMN_WIDTH * static_cast<float>(column - 1), 0.0f});
    tile.gameObject().SetActive(true);
}

void MatchingGameTileViewer::HideRows(size_t first) {
    // The tiles stay children of their row and vanish with it, until Place moves them.
    for (size_t row = first; row < m_containers.size(); ++row)
        m_containers[row]->gameObject().SetActive(false);
}

void MatchingGameTileViewer::SetHitEnable(bool enabled) {
    for (const auto& [key, tile] : m_gameViewObjects) tile->SetHitEnable(enabled);
}

void MatchingGameTileViewer::SetRowsHitEnable(bool enabled) {
    for (const auto& row : m_containers) row->SetHitEnable(enabled);
}

Order MatchingGameTileViewer::SetDepth(Order depth) {
    // The plate takes the first depth, so the scrolling content lies over it.
    return BaseScrollOnlyViewer::SetDepth(m_spBg->SetDepth(depth));
}

// What is alike in all tiles is drawn together.
Order MatchingGameTileViewer::SetDepthContainer(Order depth) {
    using Step = Order (GameViewObject::*)(Order);
    depth = SetDepths(depth, m_containers);
    // Goes by kind first and by tile second: with two tiles, both backgrounds get their depths
    // before both thumbnails, and so on up to the labels.
    for (Step step :
         {&GameViewObject::SetDepthBg, &GameViewObject::SetDepthThumbnail, &GameViewObject::SetDepthEffect,
          &GameViewObject::SetDepthNumlabel, &GameViewObject::SetDepthLabel})
        for (const auto& [key, tile] : m_gameViewObjects) depth = (tile.get()->*step)(depth);
    return depth;
}

}  // namespace game
