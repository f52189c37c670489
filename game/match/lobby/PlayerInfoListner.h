// The seats on the screen: what eggs and the school yard have in common. A seat is a PlayerInfo of their own.
#pragma once
#include <vector>

#include "game/core/Util.h"
#include "game/match/lobby/MatchingLobbySeat.h"
#include "game/match/lobby/MatchingViewer.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class MatchingViewer::PlayerInfoListner : public Component {
public:
    // An index without a seat is nobody's.
    bool IsEntory(int32_t index) const { return At(index) && At(index)->IsEntory(); }
    bool Contains(int32_t index, int32_t userId) const { return At(index) && At(index)->UserId() == userId; }
    virtual void EntryUser(int32_t index, int32_t userId, const std::string& nickName);
    void LeaveUser(int32_t index);
    virtual void Clear();  // for another room
    SeatMap GetIndexMapFromUserId() const;
    void SetIndexMapFromUserId(const SeatMap& map);     // nobody is drawn
    virtual Order SetSortingOrder(Order sortingOrder);  // these two give the next free one
    virtual Order SetDepth(Order depth) = 0;
    virtual void SetActive(bool active) { gameObject().SetActive(active); }
    virtual void SetHitEnable(bool enabled) {}
    virtual void OnUpdateMasterClient() {}

protected:
    void CreatePanel();
    template <class Seat>
    void CreateSeats(int32_t count) {
        for (int32_t i = 0; i < count; ++i) {
            Seat* seat = Util::CreateObject<Seat>(&m_panelOnKigurumi->gameObject(), "PlayerInfo");
            seat->Init(i);
            m_playerInfos.push_back(seat);
        }
    }

    Ref<UIPanel> m_panelOnKigurumi;  // over the figures
    std::vector<Ref<MatchingLobbySeat>> m_playerInfos;

private:
    MatchingLobbySeat* At(int32_t index) const;
};

}  // namespace game
