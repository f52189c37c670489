/*
 * Reads, stores and sends the profile answers by way of PROFILE_ANSWERS, which ties each question
 * to a field of the user data and of the form.
 */
#include "game/user/profile/ProfileAnswers.h"

namespace game {

int32_t GetProfileAnswer(const UserDataManager::UserData& user, ServerQuestionMstData::ID question) {
    for (const ProfileAnswer& answer : PROFILE_ANSWERS)
        if (answer.question == question) return user.*answer.id;
    return -1;
}

// Turns the place in the list into the answer's id; a place without an answer stores -1.
void SetProfileAnswer(UserDataManager::UserData& user, ServerQuestionMstData::ID question, int32_t index) {
    const auto data = ServerQuestionMstData::instance().GetAnswerDataFromIndex(question, index);
    for (const ProfileAnswer& answer : PROFILE_ANSWERS)
        if (answer.question == question) user.*answer.id = data ? data->m_id : -1;
}

ConnectForm ProfileForm(const UserDataManager::UserData& user) {
    ConnectForm form;
    for (const ProfileAnswer& answer : PROFILE_ANSWERS) {
        // Looked up again, so an id the master doesn't know is sent as -1.
        const auto data = ServerQuestionMstData::instance().GetAnswerData(answer.question, user.*answer.id);
        form.Set(answer.field, data ? data->m_id : -1);
    }
    form.Set("force", 1);
    return form;
}

}  // namespace game
