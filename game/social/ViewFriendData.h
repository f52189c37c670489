// Another player as the friend screen shows him: on a wall, on a card.
#pragma once
#include <memory>
#include <string>

#include "game/core/ConstantsType.h"
#include "game/record/FriendDataManager.h"
#include "game/record/UserDataManager.h"

namespace game {

struct ViewFriendData {
    using FriendState = ConstantsType::FriendState;
    using BlockState = ConstantsType::BlockState;

    // Null for null. A friend list's entry brings no profile: all answers are -1 until SetData().
    static std::shared_ptr<ViewFriendData> Create(const UserDataManager::UserDataOther* userData);
    static std::shared_ptr<ViewFriendData> Create(const FriendDataManager::FriendData* friendData);
    void SetData(const UserDataManager::UserDataOther& userData);
    bool IsSetProfileId() const;  // every answer is there

    static bool IsBlocking(BlockState state) {
        return FriendDataManager::FriendData::IsBlocking(state);
    }
    bool IsBlocking() const { return IsBlocking(m_friendBlock); }             // this player blocks him
    bool IsRelated() const { return m_friendStatus > FriendState::CANCELD; }  // friends, or a request is open
    // His request waits for an answer, put off or not.
    bool IsWaiting() const {
        return m_friendStatus == FriendState::APPLIED || m_friendStatus == FriendState::HOLD;
    }

    int32_t m_id = 0;
    std::string m_name;
    int32_t m_friendCode = 0;
    FriendState m_friendStatus = FriendState::NONE;
    BlockState m_friendBlock = BlockState::NONE;
    int32_t m_twoNameLeft = -1, m_twoNameRight = -1;
    int32_t m_genderId = -1, m_ageId = -1, m_areaId = -1, m_foodId = -1, m_animalId = -1;
    int32_t m_seasonId = -1, m_questionId = -1;  // the season's question, and the answer to it
};

}  // namespace game
