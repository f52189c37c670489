/*
 * Answers who in the list can play, judged solely by each entry's disconnect state.
 */
#include "game/record/UserInfoData.h"

namespace game {

using DisconnectState = UserInfoData::DisconnectState;

// An unknown id is ignored. SetDisconnect also moves the old state to m_prevDisconnectState, so
// setting the same state twice makes both equal.
void UserInfoList::SetDissconectUserInfoData(int32_t userId, DisconnectState state) {
    if (Entry user = GetUserInfoData(userId)) user->SetDisconnect(state);
}

bool UserInfoList::IsAway(int32_t userId) const {
    const Entry user = GetUserInfoData(userId);
    return user && user->m_disconnectState != DisconnectState::NONE;
}

// Those waiting to be let in count as unable here: of five users, one THIS_TIME and one
// RE_MATCH_WAIT leave three.
int32_t UserInfoList::GetCanPlayingUserNum() const {
    return static_cast<int32_t>(m_users.Size()) - GetCantPlayingUserNum(false);
}

int32_t UserInfoList::GetCantPlayingUserNum(bool exclusionReMatch) const {
    return static_cast<int32_t>(GetCantPlayingUserIdList(exclusionReMatch).size());
}

std::vector<int32_t> UserInfoList::GetCantPlayingUserIdList(bool exclusionReMatch) const {
    std::vector<int32_t> ids;
    for (const auto& [id, user] : m_users) {
        DisconnectState state = user->m_disconnectState;
        if (state == DisconnectState::NONE) continue;
        if (!exclusionReMatch || state != DisconnectState::RE_MATCH_WAIT) ids.push_back(id);
    }
    return ids;
}

}  // namespace game
