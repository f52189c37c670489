/*
 * Turns server replies about other users into profiles and caches them by user id, and forms the
 * names and friend codes to be shown. ReadResponse fills a working copy through ReadProfile, moves
 * it into the shared cached record and passes the friend state on to FriendDataManager. The
 * player's own profile stays with UserSaveData: GetUserData fetches it from there and ReadResponse
 * ignores replies about him.
 */
#include "game/record/UserDataManager.h"

#include "engine/base/Text.h"
#include "game/core/Constants.h"
#include "game/core/MyJsonObject.h"
#include "game/core/ReplyLog.h"
#include "game/record/FriendDataManager.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"

namespace game {

std::string UserDataManager::FriendCodeText(int32_t friendCode) {
    std::string digits = ToText(friendCode);
    // Anything shorter than nine digits is shown as zeros, so 0 and 12345 both give "000 000 000".
    // This also keeps the cuts below within the text; digits past the ninth would stay in the last
    // group.
    if (digits.size() < FRIEND_CODE_LENGTH) digits = "000000000";
    return digits.substr(0, 3) + " " + digits.substr(3, 3) + " " + digits.substr(6);
}

std::string UserDataManager::ShownName(int32_t userId, const std::string& name, Constants::NameState state) {
    const bool isRefused = state == Constants::NameState::NG || state == Constants::NameState::LITTLE_NG;
    return isRefused || name.empty() ? Constants::DEFAULT_USER_NAME(userId, true) : name;
}

std::shared_ptr<UserDataManager::UserData> UserDataManager::UserData::GetCopy() const {
    return std::make_shared<UserData>(*this);
}

bool UserDataManager::UserData::EqualTwoName(const UserData& userData) const {
    return m_twoNameLeft == userData.m_twoNameLeft && m_twoNameRight == userData.m_twoNameRight;
}

// The season and its answer are not compared, so profiles that differ only there count as equal.
bool UserDataManager::UserData::EqualProfile(const UserData& userData) const {
    return m_genderId == userData.m_genderId && m_ageId == userData.m_ageId &&
           m_areaId == userData.m_areaId && m_foodId == userData.m_foodId &&
           m_animalId == userData.m_animalId;
}

void UserDataManager::UserData::SetUserData(std::string name, int32_t status, int32_t friendCode,
                                            bool nameExist, Constants::NameState nameState, int32_t nameVer,
                                            std::string nickName) {
    _m_name = std::move(name);
    m_status = status;
    m_friendCode = friendCode;
    m_nameExist = nameExist;
    m_nameState = nameState;
    m_nameVer = nameVer;
    m_nickName = std::move(nickName);
}

std::shared_ptr<UserDataManager::UserData> UserDataManager::GetUserData(int32_t userId) const {
    if (userId == UserSaveData::instance().m_id()) return UserSaveData::instance().GetUserData();
    return m_userDatas.Get(userId);
}

// Null for an unknown id, and also when a plain UserData was put in through SetUserData, since the
// cast then fails.
std::shared_ptr<UserDataManager::UserDataOther> UserDataManager::GetUserDataOther(int32_t userId) const {
    return std::dynamic_pointer_cast<UserDataOther>(m_userDatas.Get(userId));
}

// Null is ignored. The cache shares the object with the caller, so later changes to it show in the
// cache.
void UserDataManager::SetUserData(std::shared_ptr<UserData> userData) {
    if (userData) m_userDatas.Set(userData->m_id, userData);
}

void UserDataManager::UserData::ReadProfile(const MyJsonObject& reply, const UserData& unsaid) {
    struct Field {
        std::string_view key;
        int32_t UserData::* field;
    };
    // Pairs each key of the reply with the member it fills, so one loop reads them all; a further
    // number with the same fallback needs only a row here.
    constexpr Field FIELDS[] = {
        {"twoname_1", &UserData::m_twoNameLeft}, {"twoname_2", &UserData::m_twoNameRight},
        {"gender", &UserData::m_genderId},       {"age", &UserData::m_ageId},
        {"area", &UserData::m_areaId},           {"food", &UserData::m_foodId},
        {"animal", &UserData::m_animalId},       {"season", &UserData::m_seasonId},
        {"answer", &UserData::m_answerId},
    };
    for (const Field& field : FIELDS) this->*field.field = reply.GetFieldInt(field.key, unsaid.*field.field);
    // These fall back to 0 or empty text, not to `unsaid`. The reply's nickname isn't read here,
    // so the present one is handed back in to survive the call.
    SetUserData(
        reply.GetFieldString("name"), reply.GetFieldInt("status", 0), reply.GetFieldInt("friend_id", 0),
        reply.GetFieldInt("name_exist", 0) != 0,
        EnumFrom<Constants::NameState>(reply.GetFieldInt("name_status", 0)).value_or(Constants::NameState{}),
        reply.GetFieldInt("name_ver", 0), m_nickName);
}

void UserDataManager::ReadResponse(const MyJsonObject& responseData) {
    LogReply("UserData", responseData);
    int32_t id = responseData.GetFieldInt("uid", 0);
    if (id == UserSaveData::instance().m_id()) return;

    // Whoever holds the cached record sees the new values, but only when all of them could be read.
    std::shared_ptr<UserDataOther> cached = GetUserDataOther(id);
    // Starting from the cached record keeps what ReadProfile doesn't touch, such as the best
    // places.
    UserDataOther data = cached ? *cached : UserDataOther(id);
    // The fallback is a fresh UserData, not the cached one: if the reply leaves out "area",
    // m_areaId becomes -1 even when it was 4 before.
    data.ReadProfile(responseData, UserData(id));
    data.m_nickName = "todo";
    data.SetUserDataFriendState(EnumFrom<Constants::FriendState>(responseData.GetFieldInt("friend_status", 0))
                                    .value_or(Constants::FriendState::NONE),
                                EnumFrom<Constants::BlockState>(responseData.GetFieldInt("friend_block", 0))
                                    .value_or(Constants::BlockState::NONE));
    if (!cached) cached = std::make_shared<UserDataOther>(id);
    *cached = data;

    // Records come along only in some replies; without "savedata" the known ones are left alone.
    if (const MyJsonObject* savedata = responseData["savedata"])
        UserRecordCommonData::instance().ReadSaveDataField(id, *savedata);
    m_userDatas.Set(id, cached);
    m_lastConnectParseUserData = cached;
    // Only a user who already has an entry there is updated; no entry is made for others.
    if (auto entry = FriendDataManager::instanse().GetFriendData(id))
        entry->SetFriendState(data.m_friendStatus, data.m_friendBlock);
}

}  // namespace game
