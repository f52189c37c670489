/*
 * Fills a scrolling wall with one box for each friend in the SUCCESS state and reports which are
 * chosen. Init takes the friends from FriendDataManager once, so a friend added later doesn't
 * appear by himself. The choice lives in the boxes, not here: GetSelectUserId reads it from them
 * anew on each call.
 */
#include "game/match/rooms/MatchingFriendPlayerViewer.h"
#include "game/core/ConstantsType.h"

namespace game {
namespace {

constexpr UserWall::Look LOOK{.width = 700,
                              .height = MatchingFriendPlayerViewer::HEIGHT,
                              .frameWidth = 750,
                              .frameHeight = 700,
                              .barHeight = 650,
                              .barX = 340.0f,
                              .rowsX = -10.0f,
                              .firstColumn = -252.0f,
                              .rowWidth = 680,
                              .rowHeight = 200};

}  // namespace

void MatchingFriendPlayerViewer::Init(Order scrollPanelDepth, int32_t addHeight,
                                      OtherUserObject::EventListner* listner) {
    // The wall comes first because the boxes are created under its m_scrollView.
    InitWall(scrollPanelDepth, LOOK, addHeight);
    for (const auto& friendData :
         FriendDataManager::instance().GetFriendDataList(ConstantsType::FriendState::SUCCESS)) {
        auto* one = Util::CreateObject<OtherUserObject>(&m_scrollView->gameObject(), "UserObject");
        one->Init(listner);
        one->SetViewFriendData(friendData);
        // Keyed by user id, so that GetSelectUserId can give the ids without asking the boxes for
        // them.
        m_userObjects.Set(friendData->m_id, one);
    }
    SetActiveObject();
    SetDepth(0);
}

std::vector<UserBox*> MatchingFriendPlayerViewer::Boxes() const {
    std::vector<UserBox*> boxes;
    for (const auto& [userId, one] : m_userObjects) boxes.push_back(one.get());
    return boxes;
}

void MatchingFriendPlayerViewer::SelectAll(bool select) {
    for (const auto& [userId, one] : m_userObjects) one->SetSelect(select, false);
}

std::vector<int32_t> MatchingFriendPlayerViewer::GetSelectUserId() const {
    std::vector<int32_t> ids;
    for (const auto& [userId, one] : m_userObjects)
        if (one->IsSelect()) ids.push_back(userId);
    return ids;
}

}  // namespace game
