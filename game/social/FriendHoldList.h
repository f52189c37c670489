// Requests for friendship that the player has put off. They are not brought up again until the game ends.
#pragma once
#include <vector>

#include "game/social/ViewFriendData.h"

namespace game {

class FriendHoldList : public Singleton<FriendHoldList> {
public:
    bool IsFriendHold(int32_t userId) const;
    bool Add(int32_t userId);  // false when it was put off before
    void ForgetAnswered();     // what the server no longer lists as open: the sender may have withdrawn it
    void Mark(ViewFriendData& user) const;  // the server knows nothing of this

private:
    std::vector<int32_t> m_friendHoldList;
};

}  // namespace game
