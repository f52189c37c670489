#include "game/match/lobby/MatchingViewer.h"

#include <array>

#include "engine/net/Realtime.h"
#include "game/core/Util.h"
#include "game/net/RPCManager.h"

namespace game {
namespace {

using SeatMap = MatchingViewer::SeatMap;
using Connect = RealtimeConnectManager;

constexpr int32_t SEATS = Constants::REALTIME_MATCHING_FRIEND_MAX;
constexpr int32_t NOBODY = -1;

// Who sits where, without a picture.
class SeatList : public MatchingViewer::PlayerInfoListner {
public:
    SeatList() { m_users.fill(NOBODY); }
    bool IsEntory(int32_t index) const override { return IsSeat(index) && At(index) != NOBODY; }
    bool Contains(int32_t index, int32_t userId) const override {
        return IsSeat(index) && At(index) == userId;
    }
    void EntryUser(int32_t index, int32_t userId, const std::string&) override {
        if (IsSeat(index)) m_users[static_cast<size_t>(index)] = userId;
    }
    void LeaveUser(int32_t index) override { EntryUser(index, NOBODY, {}); }
    SeatMap GetIndexMapFromUserId() const override {
        SeatMap map;
        for (int32_t i = 0; i < SEATS; ++i)
            if (IsEntory(i) && !map.Contains(At(i))) map.Set(At(i), i);
        return map;
    }
    void SetIndexMapFromUserId(const SeatMap& map) override {
        m_users.fill(NOBODY);
        for (const auto& [userId, index] : map) EntryUser(index, userId, {});
    }
    Order SetSortingOrder(Order sortingOrder) override { return sortingOrder; }
    Order SetDepth(Order depth) override { return depth; }
    void SetActive(bool) override {}
    void SetHitEnable(bool) override {}
    void OnUpdateMasterClient() override {}

private:
    static bool IsSeat(int32_t index) { return index >= 0 && index < SEATS; }
    int32_t At(int32_t index) const { return m_users[static_cast<size_t>(index)]; }
    std::array<int32_t, SEATS> m_users;
};

}  // namespace

MatchingViewer* MatchingViewer::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<MatchingViewer>(parent, "MatchingViewer", activeFlg);
}

void MatchingViewer::Init(Constants::GameMode gameMode) {
    m_gameMode = gameMode;
    m_listnerPlayerInfo = std::make_shared<SeatList>();
    SetState(State::NONE, 0.5f);
}

Order MatchingViewer::SetDepth(Order depth) { return m_listnerPlayerInfo->SetDepth(depth); }

Order MatchingViewer::SetSortingOrder(Order sortingOrder) {
    return m_listnerPlayerInfo->SetSortingOrder(sortingOrder + 1) + 1;
}

void MatchingViewer::OnEnabled() { Realtime::instance().AddListener(*this); }
void MatchingViewer::OnDisabled() { Realtime::instance().RemoveListener(*this); }

// --- States ---

void MatchingViewer::SetState(State state, float) {
    gameObject().SetActive(true);
    m_state = state;
    if (state != State::INIT) m_flgUpdate = state == State::WAIT_MATCHING;
    m_listnerPlayerInfo->SetActive(state == State::WAIT_MATCHING);
}

void MatchingViewer::SetHitEnable(bool enabled) { m_listnerPlayerInfo->SetHitEnable(enabled); }

void MatchingViewer::OnUpdateMasterClient() {
    if (m_state == State::WAIT_MATCHING && Realtime::instance().IsMaster())
        m_listnerPlayerInfo->OnUpdateMasterClient();
}

// --- The start ---

void MatchingViewer::StartGame(bool debugFlg) {
    m_flgUpdate = true;
    if (DEVELOPMENT && debugFlg) return m_onStart(StartGameResType::SUCCESS, true);
    m_onStart(!Realtime::instance().IsMaster()            ? StartGameResType::NONE_MASTER
              : Realtime::instance().Players().size() < 2 ? StartGameResType::PLAYER_NUM_SHORT
                                                          : StartGameResType::SUCCESS,
              false);
}

void MatchingViewer::SetStartFlg() { m_flgStart = true; }

void MatchingViewer::EntoryDummyUser(int32_t userId, std::string name, int32_t max) {
    for (int32_t i = 0; i < max; ++i)
        if (!m_listnerPlayerInfo->IsEntory(i)) return m_listnerPlayerInfo->EntryUser(i, userId, name);
}

Routine MatchingViewer::StartViewVs() {
    m_onHideInfo();
    co_await Seconds(0.1f);
}

// --- Seats ---

void MatchingViewer::OnFrame() { UpdateSeats(); }

void MatchingViewer::UpdateForce() {
    m_flgUpdate = true;
    UpdateSeats();
}

void MatchingViewer::UpdateSeats() {
    if (m_state == State::INIT || !m_flgUpdate || m_flgStart) return;
    auto seatOf = [](const RealtimePlayerPtr& player) {
        int32_t seat = 0;
        Connect::GetPlayerCustomProperties(player, Connect::PlayerCustomPropertyKey::PLAYER_STATE, seat);
        return seat;
    };
    if (seatOf(Realtime::instance().LocalPlayer()) == 0) return;  // the master hasn't given it yet

    std::array<RealtimePlayerPtr, SEATS> sitting;
    for (const RealtimePlayerPtr& player : Realtime::instance().Players()) {
        int32_t seat = seatOf(player);
        if (seat < 1 || seat > SEATS) continue;
        RealtimePlayerPtr& place = sitting[static_cast<size_t>(seat - 1)];
        if (!place) place = player;
    }
    for (int32_t i = 0; i < SEATS; ++i) {
        const RealtimePlayerPtr& player = sitting[static_cast<size_t>(i)];
        if (!player) {
            if (m_listnerPlayerInfo->IsEntory(i)) m_listnerPlayerInfo->LeaveUser(i);
        } else if (int32_t userId = Connect::GetPlayerUserId(player);
                   !m_listnerPlayerInfo->Contains(i, userId)) {
            m_listnerPlayerInfo->EntryUser(i, userId, player->nickname);
        }
    }
}

std::optional<SeatMap> MatchingViewer::GetIndexMapFromUserId() const {
    if (!m_listnerPlayerInfo) return std::nullopt;
    return m_listnerPlayerInfo->GetIndexMapFromUserId();
}

void MatchingViewer::SetIndexMapFromUserId(const SeatMap& map) {
    if (m_listnerPlayerInfo) m_listnerPlayerInfo->SetIndexMapFromUserId(map);
}

int32_t MatchingViewer::GetIndexFromUserId(int32_t userId) const {
    return GetIndexMapFromUserId().value_or(SeatMap()).Get(userId);
}

}  // namespace game
