// A player as a card on a wall of players: a box, and in it the player in his costume over his name. Screens
// derive from it what a tap does and what else it shows.
//
//     box->Init(152, 142);
//     box->SetUser(userId, name, friendState, ConstantsType::GameMode::ONLINE);
#pragma once
#include <string_view>

#include "game/core/ConstantsType.h"
#include "game/social/FriendFigure.h"
#include "game/ui/UIUserNameObject.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class UserBox : public Component {
public:
    static constexpr int32_t VIEW_NUM = 4;  // side by side
    static constexpr Order SORTING_ORDERS = 3;

    void Init(int32_t width, int32_t height);  // the size of what can be touched
    void SetUser(int32_t userId, std::string_view name, ConstantsType::FriendState friendState,
                 ConstantsType::GameMode gameMode);
    void SetHitEnable(bool enabled);

    // The wall numbers all boxes step by step, so that what is alike is drawn together. Each gives the next
    // free depth.
    Order SetDepth(Order depth);
    Order SetDepthWidget(Order depth);
    virtual Order SetDepthSp(Order depth) { return m_objUsername->SetDepthSp(depth); }
    Order SetDepthLabel(Order depth) { return m_objUsername->SetDepthLabel(depth); }
    virtual void SetSortingOrder(Order order);  // of the box, what shines on it, and the figure
    virtual void SetSortingOrderScrollPanelFront(Order order) {}  // of what lies over the names

protected:
    virtual void OnClickAction() {}
    SpriteRenderer* CreateBoxSprite(GameObject& parent, std::string name, std::string_view spName);

    Ref<Widget> m_uIWidget;
    Ref<SpriteRenderer> m_srKigurumiBg;
    Ref<FriendFigure> m_kigurumi;
    Ref<UIUserNameObject> m_objUsername;
};

}  // namespace game
