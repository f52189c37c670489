/*
 * Lists the rooms that the player may enter, in rows that are kept and reused. OnFrame runs
 * Update, which reads the connection's room list when m_flgUpdateRoom is set and the list has
 * changed. UpdateContainer then filters the rooms, fills rows from the front and hides the rest.
 * m_onEnter has to be set before the first row is made, since a row gets it at creation.
 */
#include "game/match/rooms/MatchingFriendRoomViewer.h"

#include <algorithm>

#include "engine/widget/UIPanel.h"
#include "game/master/ServerData.h"
#include "game/net/RPCManager.h"
#include "game/record/UserSaveData.h"
#include "game/social/ListMask.h"

namespace game {

using Pcm = RealtimeConnectManager;

int32_t MatchingFriendRoomViewer::VIEW_CONTAINER_MAX() { return ServerData::instance().friendMaxNum; }

void MatchingFriendRoomViewer::Init(Order scrollPanelDepth, int32_t addHeight) {
    width = WIDTH;
    height = HEIGHT + addHeight;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_panelScroll->transform().SetLocalPosition({-5.0f, 0.0f});
    m_smContainer = CreateListMask(*m_objScroll, width, height);
    m_flgUpdateRoom = true;
    SetDepth(0);
}

// --- What it shows ---

void MatchingFriendRoomViewer::ForceUpdate() {
    m_flgUpdateRoom = true;
    Update();
}

void MatchingFriendRoomViewer::Update() {
    // The request is used up even if nothing has changed; a change that comes later waits in
    // flgUpdateRoomList until the next request.
    if (!std::exchange(m_flgUpdateRoom, false)) return;
    Pcm& pcm = *RPCManager::instance().pcm;
    if (std::exchange(pcm.flgUpdateRoomList, false)) UpdateContainer(pcm.RoomInfoList());
}

void MatchingFriendRoomViewer::UpdateContainer(const std::vector<RealtimeRoomInfo>& rooms) {
    const int32_t self = UserSaveData::instance().m_id();
    const auto most = static_cast<size_t>(VIEW_CONTAINER_MAX());
    size_t shown = 0;
    for (const RealtimeRoomInfo& room : rooms) {
        if (shown == most) break;
        if (std::ranges::count(Pcm::GetRoomCustomPropertiesPermissonUserId(room.properties), self) == 0)
            continue;
        auto settings = Pcm::GetRoomCustomPropertiesFriendRoomData(room.properties);
        // Left out are rooms without settings, full ones (4 of 4 players, say) and those whose
        // game has begun.
        if (!settings || room.playerCount >= room.maxPlayers ||
            Pcm::GetRoomCustomPropertiesGameStartState(room.properties) == Pcm::GameStartState::START)
            continue;
        // Skipped rooms take no row, so the shown ones have no gaps between them.
        CreateContainers(shown + 1);
        m_containers[shown]->gameObject().SetActive(true);
        m_containers[shown++]->SetData(room.name, *settings);
    }
    for (size_t i = shown; i < m_containers.size(); ++i) m_containers[i]->gameObject().SetActive(false);
    ResetPositionWithScroll();
}

void MatchingFriendRoomViewer::CreateContainers(size_t count) {
    if (count <= m_containers.size()) return;
    while (m_containers.size() < count) {
        m_containers.push_back(AddRow<MatchingFriendRoomContainer>());
        m_containers.back()->m_onEnter = m_onEnter;
    }
    // New rows need a place in the picture too, so depths and orders are dealt out again from the
    // last base values.
    SetDepth(m_baseDepth);
    SetSortingOrder(m_baseSortingOrder);
}

int32_t MatchingFriendRoomViewer::GetActiveContainerNum() const {
    return static_cast<int32_t>(
        std::ranges::count_if(m_containers, [](const auto& row) { return row->gameObject().ActiveSelf(); }));
}

// --- Places in the picture ---

Order MatchingFriendRoomViewer::SetSortingOrder(Order sortingOrder) {
    // The figures lie between the mask's back and front: if the back part returns 5, every figure
    // gets 5 and the front starts from 6.
    const Order figures = m_smContainer->SetBackOrder(BaseScrollOnlyViewer::SetSortingOrder(sortingOrder));
    for (const auto& row : m_containers) row->SetSortingOrder(figures);  // they never meet
    return m_smContainer->SetFrontOrder(figures + 1);
}

void MatchingFriendRoomViewer::SetHitEnable(bool enabled) {
    for (const auto& row : m_containers) row->SetHitEnable(enabled);
}

}  // namespace game
