// Whose turn it is, and whether he plays on this phone.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "game/record/UserInfoData.h"

namespace game {

class TurnCursor {
public:
    // The place is kept within the list. An empty list gives nobody.
    void Set(const std::vector<int32_t>& userIds, int32_t place, int32_t ownUserId);
    // On to the next player; false after the last one, who stays.
    bool Next(const std::vector<int32_t>& userIds);

    static std::shared_ptr<UserInfoData> Unknown();  // stands in for somebody who isn't registered
    const std::shared_ptr<UserInfoData>& Info();     // never null

    int32_t index = 0;
    int32_t userId = -1;
    bool isOwn = false;
    std::shared_ptr<UserInfoData> info;
};

}  // namespace game
