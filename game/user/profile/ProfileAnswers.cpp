#include "game/user/profile/ProfileAnswers.h"

#include "game/net/ConnectWebRequestObject.h"

namespace game {

int32_t GetProfileAnswer(const UserDataManager::UserData& user, ServerQuestionMstData::ID question) {
    for (const ProfileAnswer& answer : PROFILE_ANSWERS)
        if (answer.question == question) return user.*answer.id;
    return -1;
}

void SetProfileAnswer(UserDataManager::UserData& user, ServerQuestionMstData::ID question, int32_t index) {
    const auto data = ServerQuestionMstData::instance().GetAnswerDataFromIndex(question, index);
    for (const ProfileAnswer& answer : PROFILE_ANSWERS)
        if (answer.question == question) user.*answer.id = data ? data->m_id : -1;
}

void InitChangeProfile(ConnectWebRequestObject& connect, const UserDataManager::UserData& user) {
    connect.Init(ConnectWebRequestObject::ConnectType::CHANGE_PROFILE);
    for (const ProfileAnswer& answer : PROFILE_ANSWERS) {
        const auto data = ServerQuestionMstData::instance().GetAnswerData(answer.question, user.*answer.id);
        connect.SetTypeFormData(answer.field, data ? data->m_id : -1);
    }
    connect.SetTypeFormData("force", 1);
}

}  // namespace game
