/*
 * Makes up the data of a dummy player from nothing but a user id. GetDummyUserInfoData calls the
 * other getters and puts their results into one UserInfoData; name and picture depend on the id,
 * the rest is the same for every dummy.
 */
#include "game/match/lobby/MatchingDummyPlayerDataManager.h"

#include "game/core/Constants.h"
#include "game/master/ServerQuestionMstData.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/net/IconDataManager.h"

namespace game {

using Manager = MatchingDummyPlayerDataManager;

std::string Manager::GetDummyUserName(int32_t userId) { return Constants::DEFAULT_USER_NAME(userId, false); }

std::shared_ptr<const Texture> Manager::GetDunnyAvatar(int32_t userId) {
    return IconDataManager::instance().TemplateIcon(userId);
}

std::shared_ptr<UserInfoData::Record> Manager::GetDummyModeRecordData(int32_t) {
    return std::make_shared<UserInfoData::Record>();
}

OrderedMap<int32_t, int32_t> Manager::GetDummyQuestionData(int32_t) {
    OrderedMap<int32_t, int32_t> answers;
    // Each question gets an entry, with -1 in place of an answer, so a lookup by question finds
    // its key.
    for (auto question : EnumValues<ServerQuestionMstData::ID>())
        answers.Set(static_cast<int32_t>(question), -1);
    return answers;
}

std::string Manager::GetDummyTwoName(int32_t) {
    using Type = ServerTwoNameMstData::Data::Type;
    std::string title;
    // Joins the left and the right word stored under -1. A word that is not found is left out;
    // without both the title is empty.
    for (Type side : {Type::LEFT, Type::RIGHT})
        if (auto word = ServerTwoNameMstData::instance().GetData(side, -1)) title += word->m_text;
    return title;
}

std::shared_ptr<UserInfoData> Manager::GetDummyUserInfoData(int32_t userId) {
    auto player = std::make_shared<UserInfoData>(userId, GetDummyUserName(userId), GetDunnyAvatar(userId),
                                                 GetDummyQuestionData(userId), GetDummyModeRecordData(userId),
                                                 GetDummyTwoName(userId));
    player->SetDisconnect(UserInfoData::DisconnectState::BEFORE_TIME);
    return player;
}

}  // namespace game
