// The five answers of a profile: where the record keeps each, and what the server calls it.
#pragma once
#include <string_view>

#include "game/master/ServerQuestionMstData.h"
#include "game/net/ConnectForm.h"
#include "game/record/UserDataManager.h"

namespace game {

struct ProfileAnswer {
    ServerQuestionMstData::ID question;
    int32_t UserDataManager::UserData::* id;
    const char* field;
};
inline constexpr ProfileAnswer PROFILE_ANSWERS[] = {
    {ServerQuestionMstData::ID::GENDER, &UserDataManager::UserData::m_genderId, "gender"},
    {ServerQuestionMstData::ID::AGE, &UserDataManager::UserData::m_ageId, "age"},
    {ServerQuestionMstData::ID::BIRTH_PLACE, &UserDataManager::UserData::m_areaId, "area"},
    {ServerQuestionMstData::ID::FAVORITE_FOOD, &UserDataManager::UserData::m_foodId, "food"},
    {ServerQuestionMstData::ID::FAVORITE_ANIMAL, &UserDataManager::UserData::m_animalId, "animal"},
};

// -1 for other questions.
int32_t GetProfileAnswer(const UserDataManager::UserData& user, ServerQuestionMstData::ID question);
// The answer at this place of the question's list; the first one where there is no such place, -1 where there
// is no answer at all.
void SetProfileAnswer(UserDataManager::UserData& user, ServerQuestionMstData::ID question, int32_t index);
// Tells the server all five.
ConnectForm ProfileForm(const UserDataManager::UserData& user);

}  // namespace game
