/*
 * Keeps the ids of put-off requests in memory and lays them over friend data in which such a
 * request still reads APPLIED.
 */
#include "game/social/FriendHoldList.h"
#include "game/core/ConstantsType.h"

#include <algorithm>

namespace game {

using FriendState = ConstantsType::FriendState;

bool FriendHoldList::IsFriendHold(int32_t userId) const {
    return std::ranges::find(m_friendHoldList, userId) != m_friendHoldList.end();
}

bool FriendHoldList::Add(int32_t userId) {
    if (IsFriendHold(userId)) return false;
    m_friendHoldList.push_back(userId);
    return true;
}

// Drops players who are gone from the friend data and those whose status has moved on, for example
// to SUCCESS.
void FriendHoldList::ForgetAnswered() {
    std::erase_if(m_friendHoldList, [](int32_t userId) {
        const auto entry = FriendDataManager::instance().GetFriendData(userId);
        return !entry ||
               (entry->m_friendStatus != FriendState::APPLIED && entry->m_friendStatus != FriendState::HOLD);
    });
}

void FriendHoldList::Mark(ViewFriendData& user) const {
    if (user.m_friendStatus == FriendState::APPLIED && IsFriendHold(user.m_id))
        user.m_friendStatus = FriendState::HOLD;
}

}  // namespace game
