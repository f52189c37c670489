/*
 * Brings two kinds of record, another player's full data and a friend list's entry, into one form
 * for the screens. An entry fills the id, name, code and the two states; SetData() can add the
 * profile to the same object later, and overwrites those fields too.
 */
#include "game/social/ViewFriendData.h"

#include <algorithm>

namespace game {

std::shared_ptr<ViewFriendData> ViewFriendData::Create(const UserDataManager::UserDataOther* userData) {
    if (!userData) return nullptr;
    auto data = std::make_shared<ViewFriendData>();
    data->SetData(*userData);
    return data;
}

std::shared_ptr<ViewFriendData> ViewFriendData::Create(const FriendDataManager::FriendData* friendData) {
    if (!friendData) return nullptr;
    auto data = std::make_shared<ViewFriendData>();
    data->m_id = friendData->m_id;
    data->m_name = friendData->m_name();
    data->m_friendCode = friendData->m_friendCode;
    data->m_friendStatus = friendData->m_friendStatus;
    data->m_friendBlock = friendData->m_friendBlock;
    return data;
}

void ViewFriendData::SetData(const UserDataManager::UserDataOther& userData) {
    m_id = userData.m_id;
    m_name = userData.m_name();
    m_friendCode = userData.m_friendCode;
    m_friendStatus = userData.m_friendStatus;
    m_friendBlock = userData.m_friendBlock;
    m_twoNameLeft = userData.m_twoNameLeft;
    m_twoNameRight = userData.m_twoNameRight;
    m_genderId = userData.m_genderId;
    m_ageId = userData.m_ageId;
    m_areaId = userData.m_areaId;
    m_foodId = userData.m_foodId;
    m_animalId = userData.m_animalId;
    m_seasonId = userData.m_seasonId;
    // The record's answer is kept under the question's name here.
    m_questionId = userData.m_answerId;
}

// A single -1 among the seven makes this false, while 0 counts as an answer. The two halves of the
// title name aren't asked about.
bool ViewFriendData::IsSetProfileId() const {
    const int32_t ids[] = {m_genderId, m_ageId, m_areaId, m_foodId, m_animalId, m_seasonId, m_questionId};
    return std::ranges::find(ids, -1) == std::end(ids);
}

}  // namespace game
