// The players who fill the empty seats of an online match. All that anybody sees of them comes from their
// user ids, which are below -1, and so is the same on every phone.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/core/Constants.h"
#include "game/record/UserInfoData.h"

namespace game {

struct MatchingDummyPlayerDataManager {
    static constexpr int32_t FIRST_ID = Constants::DUMMY_USER_ID;
    static constexpr int32_t START_RANGE = 80;  // a match draws its first one below this

    static constexpr int32_t GetDummyUserId(int32_t index) { return FIRST_ID - index; }
    static constexpr bool IsDummy(int32_t userId) { return userId <= FIRST_ID; }

    static std::string GetDummyUserName(int32_t userId);
    static std::shared_ptr<const Texture> GetDunnyAvatar(int32_t userId);
    static std::shared_ptr<UserInfoData::Record> GetDummyModeRecordData(int32_t userId);
    static OrderedMap<int32_t, int32_t> GetDummyQuestionData(int32_t userId);  // no answers
    static std::string GetDummyTwoName(int32_t userId);
    static std::shared_ptr<UserInfoData> GetDummyUserInfoData(int32_t userId);
};

}  // namespace game
