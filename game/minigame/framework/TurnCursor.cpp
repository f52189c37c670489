/*
 * Keeps a place in a list of user ids that the caller hands in each time, with the data of the
 * player found there.
 */
#include "game/minigame/framework/TurnCursor.h"
#include "game/core/Constants.h"

#include <algorithm>

namespace game {

void TurnCursor::Set(const std::vector<int32_t>& userIds, int32_t place, int32_t ownUserId) {
    index = std::clamp(place, 0, std::max(0, static_cast<int32_t>(userIds.size()) - 1));
    userId = userIds.empty() ? -1 : userIds[static_cast<size_t>(index)];
    isOwn = !userIds.empty() && userId == ownUserId;
    info = UserInfoList::instance().GetUserInfoData(userId);
}

// Moves the place alone: userId, isOwn and info stay those of the last Set until it is called
// again with the new index.
bool TurnCursor::Next(const std::vector<int32_t>& userIds) {
    if (index + 1 >= static_cast<int32_t>(userIds.size())) return false;
    ++index;
    return true;
}

std::shared_ptr<UserInfoData> TurnCursor::Unknown() {
    return std::make_shared<UserInfoData>(0, std::string(Constants::NONE_SET_USER_NAME), nullptr);
}

const std::shared_ptr<UserInfoData>& TurnCursor::Info() {
    if (!info) info = Unknown();
    return info;
}

}  // namespace game
