// A wall of other players, and what is open between them and this one. Those whose requests are put off come
// first, then those whom the player has asked.
#pragma once
#include <functional>

#include "engine/base/OrderedMap.h"
#include "game/social/UserWall.h"
#include "game/social/ViewFriendData.h"

namespace game {

class FriendOtherInfoScrollViewer : public UserWall {
public:
    class OtherUserObject;
    using User = std::shared_ptr<ViewFriendData>;

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t dialogAddH);
    // Exactly these, of whom only some may be shown now. Where nobody is to be seen, there is a text.
    void SetUserData(const std::vector<User>& users, const std::function<bool(const ViewFriendData&)>& shows,
                     std::string_view nobody);

    Action<User> m_onClickUser;

private:
    std::vector<UserBox*> Boxes() const override;

    OrderedMap<int32_t, Ref<OtherUserObject>> m_userObjects;  // by user id
};

class FriendOtherInfoScrollViewer::OtherUserObject : public UserBox {
public:
    void Init(FriendOtherInfoScrollViewer* wall);
    void SetViewFriendData(User data);
    const User& ViewFriendData() const { return m_viewFriendData; }

    Order SetDepthSp(Order depth) override { return m_spApplyStatus->SetDepth(UserBox::SetDepthSp(depth)); }
    void SetSortingOrder(Order order) override;
    void SetSortingOrderScrollPanelFront(Order order) override;

private:
    void OnClickAction() override { m_wall->m_onClickUser(m_viewFriendData); }
    void SetFriendEffect(bool active);  // he waits for an answer: box and name glow

    Ref<FriendOtherInfoScrollViewer> m_wall;
    Ref<CommonSprite> m_spApplyStatus;
    Ref<SpriteRenderer> m_srKigurumiBgAdd, m_srNameBgBackAdd;
    User m_viewFriendData;
    bool m_glows = false;
};

}  // namespace game
