// The friend screen's two pages, each with a wall of players. What a page shows follows the friend list as
// the server last sent it:
//
//     page->m_onClickUser = ...;
//     page->UpdateUserData();  // after every reply
#pragma once
#include <set>

#include "game/social/FriendOtherInfoScrollViewer.h"
#include "game/social/TabButton.h"

namespace game {

class SearchInputViewer;
class SelfInfo;

class FriendOtherInfoScrollDialog : public Component {
public:
    class FriendBlockDialog;
    class SearchDialog;
    using User = FriendOtherInfoScrollViewer::User;

    virtual void UpdateUserData() = 0;
    virtual void SetHitEnable(bool enable);
    virtual Order SetDepth(Order depth = 0) = 0;
    virtual Order SetSortingOrder(Order sortingOrder) { return m_viewer->SetSortingOrder(sortingOrder); }
    UIPanel* PanelScroll() const { return m_viewer->m_panelScroll.get(); }

    Action<User> m_onClickUser;

protected:
    void InitWall(Order scrollPanelDepth, int32_t dialogAddH);

    Ref<FriendOtherInfoScrollViewer> m_viewer;
};

// Friends on one tab, those whom the player blocks on the other.
class FriendOtherInfoScrollDialog::FriendBlockDialog : public FriendOtherInfoScrollDialog {
public:
    ENUM(Tab, FRIEND = 0, BLOACK = 1);

    void Init(Order scrollPanelDepth, int32_t dialogAddH);
    void SetTab(Tab tab);
    void UpdateUserData() override;
    void SetHitEnable(bool enable) override;
    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder) override;

    Action<> m_onInvite, m_onSearch, m_onClickSelf;

private:
    TabButton* CreateTab(Tab tab, float x, int32_t y);
    void SetTabText(TabButton& button, std::string_view format, int32_t count, int32_t most);

    Tab m_tab = Tab::FRIEND;
    Ref<TabButton> m_buttonTabFriend, m_buttonTabBlock;
    Ref<SelfInfo> m_selfInfo;
};

// Whom the player met last in matches, and a field to look for others.
class FriendOtherInfoScrollDialog::SearchDialog : public FriendOtherInfoScrollDialog {
public:
    void Init(Order scrollPanelDepth, int32_t dialogAddH);
    void UpdateUserData() override;
    void SetRemoved(int32_t userId, bool removed);  // whom the player blocks here goes at once
    void SetHitEnable(bool enable) override;
    Order SetDepth(Order depth = 0) override;

    Action<std::string> m_onSearch;

private:
    std::set<int32_t> m_removed;
    Ref<CommonLabel> m_labelTabTitle;
    Ref<SearchInputViewer> m_viewSearch;
};

}  // namespace game
