#include "game/match/rooms/MatchingFriendPlayerViewer.h"

#include "engine/widget/UIPanel.h"
#include "game/match/rooms/ListMask.h"

namespace game {

void MatchingFriendPlayerViewer::Init(Order scrollPanelDepth, int32_t addHeight,
                                      OtherUserObject::EventListner* listner) {
    width = WIDTH;
    height = HEIGHT + addHeight;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_panelScroll->transform().SetLocalPosition({-10.0f, 0.0f});
    m_scrollbar->transform().SetLocalPosition({340.0f, 0.0f});
    m_spBg = CommonSprite::Create(*m_objScroll, "UI", "friend_window_base");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spBg->SetImageSize(WIDTH + 50, height + 50);
    m_smContainer = CreateListMask(*m_objScroll, width, height);

    for (const auto& friendData :
         FriendDataManager::instance().GetFriendDataList(Constants::FriendState::SUCCESS)) {
        auto* one = Util::CreateObject<OtherUserObject>(&m_scrollView->gameObject(), "UserObject");
        one->Init(listner);
        one->SetViewFriendData(friendData);
        m_userObjects.Set(friendData->m_id, one);
    }
    SetActiveObject();
    SetDepth(0);
}

void MatchingFriendPlayerViewer::SetActiveObject() {
    constexpr float COLUMN_WIDTH = 168.0f, FIRST_COLUMN = -252.0f;
    size_t count = 0;
    for (const auto& [userId, one] : m_userObjects) {
        if (!one->gameObject().ActiveSelf()) continue;
        const size_t row = count / MatchingFriendPlayerContainer::VIEW_NUM;
        const size_t column = count++ % MatchingFriendPlayerContainer::VIEW_NUM;
        if (row == m_containers.size()) {
            auto* container =
                Util::CreateObject<MatchingFriendPlayerContainer>(&m_scrollView->gameObject(), "container");
            container->Init(m_scrollView.get());
            m_containers.push_back(container);
        }
        m_containers[row]->gameObject().SetActive(true);
        one->gameObject().SetParent(&m_containers[row]->gameObject(), Keep::LOCAL);
        one->transform().SetLocalPosition({FIRST_COLUMN + COLUMN_WIDTH * static_cast<float>(column), 0.0f});
    }
    const size_t rows =
        (count + MatchingFriendPlayerContainer::VIEW_NUM - 1) / MatchingFriendPlayerContainer::VIEW_NUM;
    for (size_t row = rows; row < m_containers.size(); ++row)
        m_containers[row]->gameObject().SetActive(false);
    ResetPositionWithScroll();
}

// --- The choice ---

void MatchingFriendPlayerViewer::SelectAll(bool select) {
    for (const auto& [userId, one] : m_userObjects) one->SetSelect(select, false);
}

std::vector<int32_t> MatchingFriendPlayerViewer::GetSelectUserId() const {
    std::vector<int32_t> ids;
    for (const auto& [userId, one] : m_userObjects)
        if (one->IsSelect()) ids.push_back(userId);
    return ids;
}

void MatchingFriendPlayerViewer::SetHitEnable(bool enabled) {
    for (const auto& row : m_containers) row->SetHitEnable(enabled);
    for (const auto& [userId, one] : m_userObjects) one->SetHitEnable(enabled);
}

// --- Places in the picture ---

Order MatchingFriendPlayerViewer::SetDepth(Order depth) {
    return BaseScrollOnlyViewer::SetDepth(m_spBg->SetDepth(depth));
}

// What is alike in all of them is drawn together.
Order MatchingFriendPlayerViewer::SetDepthContainer(Order depth) {
    using Step = Order (OtherUserObject::*)(Order);
    depth = SetDepths(depth, m_containers);
    for (Step step : {&OtherUserObject::SetDepthWidget, &OtherUserObject::SetDepthNameSp,
                      &OtherUserObject::SetDepthNameLabel})
        for (const auto& [userId, one] : m_userObjects) depth = (one.get()->*step)(depth);
    return depth;
}

// The names lie over the figures.
Order MatchingFriendPlayerViewer::SetSortingOrder(Order sortingOrder) {
    const Order figures = m_smContainer->SetBackOrder(sortingOrder);
    for (const auto& [userId, one] : m_userObjects) one->SetSortingOrder(figures);  // they never meet
    return BaseScrollOnlyViewer::SetSortingOrder(m_smContainer->SetFrontOrder(figures + 2));
}

}  // namespace game
