/*
 * Holds the seats that both lobby screens share, passes each change on to the seat at an index and
 * turns the seating into a map and back; CreatePanel must run before CreateSeats and
 * SetSortingOrder, which both use its panel.
 */
#include "game/match/lobby/PlayerInfoListner.h"

namespace game {

using Seats = MatchingViewer::PlayerInfoListner;

void Seats::CreatePanel() {
    m_panelOnKigurumi = Util::CreateObject<UIPanel>(&gameObject(), "Panel On Kigurumi");
    m_panelOnKigurumi->gameObject().SetLayer(gameObject().Layer());
}

MatchingLobbySeat* Seats::At(int32_t index) const {
    const bool exists = index >= 0 && index < static_cast<int32_t>(m_playerInfos.size());
    return exists ? m_playerInfos[static_cast<size_t>(index)].get() : nullptr;
}

void Seats::EntryUser(int32_t index, int32_t userId, const std::string& nickName) {
    if (MatchingLobbySeat* seat = At(index)) seat->EntryUser(userId, nickName);
}

void Seats::LeaveUser(int32_t index) {
    if (MatchingLobbySeat* seat = At(index)) seat->LeaveUser();
}

void Seats::Clear() {
    for (const auto& seat : m_playerInfos) seat->LeaveUser();
}

MatchingViewer::SeatMap Seats::GetIndexMapFromUserId() const {
    SeatMap map;
    for (int32_t i = 0; i < static_cast<int32_t>(m_playerInfos.size()); ++i)
        if (IsEntory(i)) map.Set(At(i)->UserId(), i);
    return map;
}

// A user leaves his old seat before he gets the new one, so nobody sits twice: if 7 sits on 0 and
// the map says 2, seat 0 becomes NOBODY and seat 2 gets 7.
void Seats::SetIndexMapFromUserId(const SeatMap& map) {
    for (const auto& [userId, index] : map) {
        MatchingLobbySeat* seat = At(index);
        // Skipped before anything is cleared, so an index without a seat leaves the user where he
        // sits.
        if (!seat) continue;
        for (const auto& other : m_playerInfos)
            if (other->UserId() == userId) other->SetUser(MatchingLobbySeat::NOBODY);
        seat->SetUser(userId);
    }
}

Order Seats::SetSortingOrder(Order sortingOrder) {
    for (const auto& seat : m_playerInfos) sortingOrder = seat->SetSortingOrder(sortingOrder);
    return m_panelOnKigurumi->SetOrder(sortingOrder);
}

}  // namespace game
