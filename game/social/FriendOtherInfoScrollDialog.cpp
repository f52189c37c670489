/*
 * Fills the two pages of the friend screen: friends and blocked players on one, recent opponents
 * on the other. Each UpdateUserData builds its list anew from the singleton managers, marks the
 * held requests and gives the wall the whole list with a test for who is visible. Taps go the
 * other way, from boxes, buttons and the search field to the page's public actions, which the
 * owner fills in.
 */
#include "game/social/FriendOtherInfoScrollDialog.h"

#include <algorithm>
#include <ranges>

#include "engine/base/Text.h"
#include "game/master/ServerData.h"
#include "game/record/BattlePlayerSaveData.h"
#include "game/social/FriendHoldList.h"
#include "game/social/SearchInputViewer.h"
#include "game/social/SelfInfo.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr float VIEWER_Y = -155.0f;
// With an additional height of 100 this gives 50 + 365 = 415.
constexpr float TOP_Y = 365.0f;  // of what stands over the wall, with half of the additional height
constexpr int32_t TAB_Y = 190;
constexpr auto TAB_TITLE_PARAM = CommonLabel::Look{40, 480, 40, WHITE}.Outlined(BLACK, 3).Heavy().Spaced(0);

}  // namespace

void FriendOtherInfoScrollDialog::InitWall(Order scrollPanelDepth, int32_t dialogAddH) {
    m_viewer = Util::CreateObject<FriendOtherInfoScrollViewer>(&gameObject(), "ScrollViewer");
    m_viewer->Init(scrollPanelDepth, dialogAddH);
    m_viewer->transform().SetLocalPosition({0.0f, VIEWER_Y});
    // The action is read at the tap, not here, so the owner may set it after Init. The other
    // handlers on these pages are wrapped for the same reason.
    m_viewer->m_onClickUser = Bind(this, [this](User user) { m_onClickUser(user); });
}

void FriendOtherInfoScrollDialog::SetHitEnable(bool enable) { m_viewer->SetHitEnable(enable); }

// --- Friends and blocked players ---

using FriendBlockDialog = FriendOtherInfoScrollDialog::FriendBlockDialog;

void FriendBlockDialog::Init(Order scrollPanelDepth, int32_t dialogAddH) {
    InitWall(scrollPanelDepth, dialogAddH);
    m_buttonTabFriend = CreateTab(Tab::FRIEND, -160.0f, dialogAddH / 2 + TAB_Y);
    m_buttonTabBlock = CreateTab(Tab::BLOACK, 160.0f, dialogAddH / 2 + TAB_Y);
    m_selfInfo = Util::CreateObject<SelfInfo>(&gameObject(), "SelfInfo");
    m_selfInfo->Init(Bind(this, [this] { m_onInvite(); }), Bind(this, [this] { m_onSearch(); }),
                     Bind(this, [this] { m_onClickSelf(); }));
    m_selfInfo->transform().SetLocalPosition({0.0f, static_cast<float>(dialogAddH) * 0.5f + TOP_Y});
    // Comes after the wall and both tabs are made, because it switches the tabs and fills the wall
    // at once.
    SetTab(Tab::FRIEND);
}

TabButton* FriendBlockDialog::CreateTab(Tab tab, float x, int32_t y) {
    auto* button = CommonButtonBase::CreateObject<TabButton>(&gameObject());
    button->gameObject().SetName(tab == Tab::FRIEND ? "Tab Friend" : "Tab Block");
    button->Init();
    button->SetSize(400, 80);
    button->SetText("", 32, 0.0f, 0.0f);
    button->SetTextParam(ParamType::WIDTH, 380);
    // A tab can be tapped only while the page is enabled, so enabling again changes nothing but
    // the tabs: the one just chosen goes dead and the other comes alive.
    button->SetClickAction(Bind(this, [this, tab] {
        SetTab(tab);
        SetHitEnable(true);
    }));
    button->transform().SetLocalPosition({x, static_cast<float>(y)});
    button->transform().SetLocalAngles({0.0f, 0.0f, -3.3f});
    button->transform().SetLocalScale(Scale(0.75f));
    return button;
}

void FriendBlockDialog::SetTab(Tab tab) {
    m_tab = tab;
    m_buttonTabFriend->SetSwitchButton(tab == Tab::FRIEND);
    m_buttonTabBlock->SetSwitchButton(tab == Tab::BLOACK);
    UpdateUserData();
}

void FriendBlockDialog::UpdateUserData() {
    std::vector<User> users;
    for (const auto& entry : FriendDataManager::instance().GetFriendDataList()) {
        User user = ViewFriendData::Create(entry.get());
        // Whoever is neither related nor blocked belongs on neither tab.
        if (!user->IsRelated() && !user->IsBlocking()) continue;
        FriendHoldList::instance().Mark(*user);
        users.push_back(std::move(user));
    }
    // The wall gets the players of both tabs, and the test merely hides some. A change of tab
    // therefore keeps the boxes instead of making them anew.
    m_viewer->SetUserData(
        users,
        [this](const ViewFriendData& user) {
            return m_tab == Tab::FRIEND ? user.IsRelated() : user.IsBlocking();
        },
        m_tab == Tab::FRIEND ? "まだフレンドがいません" : "ブロックしたユーザーはいません");
    const ServerData& server = ServerData::instance();
    // Counted over the whole list and not the open tab, so both labels are right at any time. A
    // player to whom both tests apply counts on both.
    const auto friends = std::ranges::count_if(users, [](const User& user) { return user->IsRelated(); });
    const auto blocked = std::ranges::count_if(users, [](const User& user) { return user->IsBlocking(); });
    SetTabText(*m_buttonTabFriend, "フレンド({0}/{1})", static_cast<int32_t>(friends), server.friendMaxNum);
    SetTabText(*m_buttonTabBlock, "ブロック({0}/{1})", static_cast<int32_t>(blocked), server.blockMaxNum);
}

void FriendBlockDialog::SetTabText(TabButton& button, std::string_view format, int32_t count, int32_t most) {
    // The count is capped for display: 52 of 50 reads 50/50.
    button.SetTextParam(ParamType::TEXT, Format(format, std::min(count, most), most));
}

void FriendBlockDialog::SetHitEnable(bool enable) {
    FriendOtherInfoScrollDialog::SetHitEnable(enable);
    m_selfInfo->SetHitEnable(enable);
    // The tab that is already on takes no taps, even while the page is enabled.
    for (const auto& tab : {m_buttonTabFriend, m_buttonTabBlock})
        tab->SetClickActionEnable(enable && !tab->IsOn());
}

Order FriendBlockDialog::SetDepth(Order depth) {
    return SetDepths(depth, m_buttonTabFriend, m_buttonTabBlock, m_viewer, m_selfInfo);
}

Order FriendBlockDialog::SetSortingOrder(Order sortingOrder) {
    // The wall takes its orders first, and the player's own panel starts from the one it returns.
    return m_selfInfo->SetSortingOrder(FriendOtherInfoScrollDialog::SetSortingOrder(sortingOrder));
}

// --- Recent opponents ---

using SearchDialog = FriendOtherInfoScrollDialog::SearchDialog;

void SearchDialog::Init(Order scrollPanelDepth, int32_t dialogAddH) {
    InitWall(scrollPanelDepth, dialogAddH);
    m_labelTabTitle = CommonLabel::Create(gameObject(), TAB_TITLE_PARAM, "最近対戦したユーザー");
    m_labelTabTitle->transform().SetLocalPosition({0.0f, static_cast<float>(dialogAddH / 2 + 185)});
    m_viewSearch = Util::CreateObject<SearchInputViewer>(&gameObject(), "SearchInputViewer");
    m_viewSearch->Init(Bind(this, [this](std::string code) { m_onSearch(std::move(code)); }));
    m_viewSearch->transform().SetLocalPosition({0.0f, static_cast<float>(dialogAddH) * 0.5f + TOP_Y});
}

void SearchDialog::UpdateUserData() {
    std::vector<User> users;
    // Walked from the back, so the last entry of the record gets the first box.
    for (const auto& recent :
         BattlePlayerSaveData::instance().GetMostBattlePlayerIdDataList() | std::views::reverse) {
        const auto profile = UserDataManager::instance().GetUserDataOther(recent.m_id);
        if (!profile) continue;
        users.push_back(ViewFriendData::Create(profile.get()));
        FriendHoldList::instance().Mark(*users.back());
    }
    m_viewer->SetUserData(
        users,
        [this](const ViewFriendData& user) {
            // A player in m_removed is hidden whatever his data says. Otherwise a blocked player
            // is hidden unless he is also related.
            return !m_removed.contains(user.m_id) && (!user.IsBlocking() || user.IsRelated());
        },
        "まだ誰とも対戦していません");
}

void SearchDialog::SetRemoved(int32_t userId, bool removed) {
    // Both arms are cast to void because insert and erase return different types, which the
    // conditional operator could not join.
    removed ? void(m_removed.insert(userId)) : void(m_removed.erase(userId));
}

void SearchDialog::SetHitEnable(bool enable) {
    FriendOtherInfoScrollDialog::SetHitEnable(enable);
    m_viewSearch->SetHitEnable(enable);
}

Order SearchDialog::SetDepth(Order depth) {
    return SetDepths(depth, m_labelTabTitle, m_viewer, m_viewSearch);
}

}  // namespace game
