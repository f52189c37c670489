// What lies behind the lobby, and behind everything between two games. Each way to play has its own.
#pragma once
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class MatchingLobbyBaseBg : public Component {
public:
    virtual void Init() {}
    virtual Order SetDepth(Order depth = 0) { return m_depthMax = depth; }
    virtual Order SetSortingOrder(Order order = 0) { return m_sortingOrderMax = order; }
    virtual Order GetDepthMax() const { return m_depthMax; }
    virtual Order GetSortingOrderMax() const { return m_sortingOrderMax; }
    virtual void Show() { gameObject().SetActive(true); }
    virtual void Hide() { gameObject().SetActive(false); }

protected:
    Order m_depthMax = 0;
    Order m_sortingOrderMax = 0;
};

}  // namespace game
