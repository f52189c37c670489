// What comes of asking a player for friendship, of ending it, or of never wanting to meet him again.
#pragma once
#include <string>
#include <string_view>

#include "game/core/ConstantsType.h"
#include "game/net/ConnectWebRequestObject.h"

namespace game {

struct FriendRequest {
    struct Relation {
        ConstantsType::FriendState friendState = ConstantsType::FriendState::NONE;
        ConstantsType::BlockState block = ConstantsType::BlockState::NONE;
    };

    // After the server has answered: how the two stand now, which is then known everywhere.
    static Relation TakeOutcome(ConnectWebRequestObject::ConnectType type, Relation before, int32_t userId);
    static std::string_view OutcomeText(Relation before, Relation now);  // empty when there is nothing to say
    // `otherwise` is for codes that have nothing to do with friends. Developers see the code, too.
    static std::string ErrorText(ConnectWebRequestObject::ResponseCode code, std::string_view otherwise);
};

}  // namespace game
