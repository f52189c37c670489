// What lies behind the lobby, and behind everything between two games. Each way to play has its own.
#pragma once
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "engine/widget/Widget.h"
#include "game/core/ConstantsType.h"

namespace game {

class CommonSprite;

class MatchingLobbyBaseBg : public Component {
public:
    static MatchingLobbyBaseBg* CreateObject(GameObject* parent, ConstantsType::GameMode gameMode);  // hidden

    virtual void Init() {}
    // The base draws nothing, so it uses up no number: what comes in is remembered and handed
    // back. A subclass with sprites has to store its own last value in m_depthMax, or override
    // GetDepthMax.
    virtual Order SetDepth(Order depth = 0) { return m_depthMax = depth; }
    virtual Order SetSortingOrder(Order order = 0) { return m_sortingOrderMax = order; }
    // Tells what the last SetDepth has stored, and 0 before the first call.
    virtual Order GetDepthMax() const { return m_depthMax; }
    virtual Order GetSortingOrderMax() const { return m_sortingOrderMax; }
    virtual void Show() { gameObject().SetActive(true); }
    virtual void Hide() { gameObject().SetActive(false); }

protected:
    // Keeps width and height together in CreateFill's long list of arguments.
    struct Size {
        int32_t width, height;
    };
    static CommonSprite* CreateFill(GameObject& parent, std::string_view atlas, Pivot pivot, Vec3 pos,
                                    Size size, Color color);

    Order m_depthMax = 0;
    Order m_sortingOrderMax = 0;
};

}  // namespace game
