/*
 * Holds the player's own profile and brings it up to date from the server's replies. The save data
 * keeps little more than the user id, so after a start the profile is bare until ReadResponse
 * fills it. That method builds the new profile apart, swaps it in and then passes the play records
 * on to UserRecordCommonData. The rest turns the profile into titles, answers and the texts that
 * other players in a room read; those texts have their readers here too, and each pair must keep
 * one order.
 */
#include "game/record/UserSaveData.h"

#include <array>

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/kernel/Log.h"
#include "game/core/Constants.h"
#include "game/core/MyJsonObject.h"
#include "game/core/PluginUtility.h"
#include "game/core/ReplyLog.h"
#include "game/core/Util.h"
#include "game/master/ServerQuestionMstData.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserRecordCommonData.h"

namespace game {

namespace {

using UserData = UserDataManager::UserData;
using Question = ServerQuestionMstData::QuestionData::ID;
using Side = ServerTwoNameMstData::Data::Type;

// Ties a question to the profile field with its answer, so that the check, the dictionary and the
// text for other players share one list.
struct Answer {
    Question question;
    int32_t UserData::* field;
};
constexpr std::array<Answer, 5> ANSWERS{{
    {Question::GENDER, &UserData::m_genderId},
    {Question::AGE, &UserData::m_ageId},
    {Question::BIRTH_PLACE, &UserData::m_areaId},
    {Question::FAVORITE_FOOD, &UserData::m_foodId},
    {Question::FAVORITE_ANIMAL, &UserData::m_animalId},
}};

// An id without a row gives an empty text, so a title may consist of one word or none.
std::string WordText(Side side, int32_t id) {
    Row<ServerTwoNameMstData::Data> word = ServerTwoNameMstData::instance().GetData(side, id);
    return word ? word->m_text : std::string();
}

}  // namespace

// NONE_SET_USER_ID stands for a player without an account; ReadResponse then starts a new profile
// instead of copying this one.
void UserSaveData::OnSetDefault() {
    m_userData = std::make_shared<UserData>(Constants::NONE_SET_USER_ID);
    m_extendsData = {{ExtendsType::TOS_VER, Constants::NONE_READ_TERMS_OF_SERVICE_VER},
                     {ExtendsType::TRANS_CNT, Constants::NONE_SET_TRANS_COUNT}};
}

// Writes the id and the extra values. Names, icon state, items and the transfer code are not
// saved.
void UserSaveData::OnWrite(ByteWriter& w) {
    w.Int32(m_id());
    WriteValue(w, m_extendsData);
}

void UserSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_userData = std::make_shared<UserData>(r.Int32());
    ReadValue(r, m_extendsData);
}

std::string UserSaveData::m_friendCodeStr() const { return UserDataManager::FriendCodeText(m_friendCode()); }

// Takes the object itself, not a copy, and ignores a profile with another id.
void UserSaveData::SetUserData(const std::shared_ptr<UserData>& userData) {
    if (userData && userData->m_id == m_id()) m_userData = userData;
}

std::optional<int32_t> UserSaveData::GetExtendsData(ExtendsType type) const {
    const int32_t* value = m_extendsData.Find(type);
    return value ? std::optional(*value) : std::nullopt;
}

// True while a refused name is newer than the last one checked: with name version 3 and checked
// version 2 it holds, and once the checked version is 3 it no longer does. IsIconNg follows the
// same rule.
bool UserSaveData::IsNameNg() const {
    return m_nameExist() && m_nameState() == Constants::NameState::NG && m_nameNgCheckVer < m_nameVer();
}

bool UserSaveData::IsIconNg() const {
    return m_iconExist && m_iconState == Constants::IconState::NG && m_iconNgCheckVer < m_iconVer;
}

bool UserSaveData::IsSetFirstQuestion() const {
    for (const Answer& answer : ANSWERS)
        if ((*m_userData).*answer.field == -1) return false;
    return true;
}

int32_t UserSaveData::GetTwoNameId(Side type) const {
    return type == Side::LEFT    ? m_userData->m_twoNameLeft
           : type == Side::RIGHT ? m_userData->m_twoNameRight
                                 : 1;
}

std::string UserSaveData::GetTwoName() const {
    return WordText(Side::LEFT, m_userData->m_twoNameLeft) +
           WordText(Side::RIGHT, m_userData->m_twoNameRight);
}

OrderedMap<int32_t, int32_t> UserSaveData::GetQuestionDictionaryData() const {
    OrderedMap<int32_t, int32_t> answers;
    for (const Answer& answer : ANSWERS) {
        int32_t id = (*m_userData).*answer.field;
        auto row = ServerQuestionMstData::instance().GetAnswerData(answer.question, id);
        // Without a row for the answer the stored id goes in as it is, -1 included, so the result
        // has an entry for each of the five questions.
        answers.Set(static_cast<int32_t>(answer.question), row ? row->m_id : id);
    }
    return answers;
}

std::string UserSaveData::m_restoreCode() const { return PluginUtility::instance().GetUniqueId(); }

// Contains the device model, so the same player gets another key on another model.
std::string UserSaveData::keychain_key_for_restore_code() const {
    return std::string(Constants::SAVE_DATA_TAG) + Device::instance().Model();
}

// The count followed by pairs of question and answer is the form in which ReadValue reads a map in
// GetQuestionDataFromPlayerPropertie. The stored ids go out directly, without the row lookup of
// GetQuestionDictionaryData.
std::string UserSaveData::GetQuestionData2PlayerPropertie() const {
    return Util::Serialize([&](ByteWriter& w) {
        w.Int32(static_cast<int32_t>(ANSWERS.size()));
        for (const Answer& answer : ANSWERS) {
            w.Int32(static_cast<int32_t>(answer.question));
            w.Int32((*m_userData).*answer.field);
        }
    });
}

std::string UserSaveData::GetTwoNameData2PlayerPropertie() const {
    return Util::Serialize([&](ByteWriter& w) {
        w.Int32(m_userData->m_twoNameLeft);
        w.Int32(m_userData->m_twoNameRight);
    });
}

OrderedMap<int32_t, int32_t> UserSaveData::GetQuestionDataFromPlayerPropertie(std::string_view data) {
    OrderedMap<int32_t, int32_t> answers;
    if (data.empty()) return answers;
    bool read = Util::Desirialize(data, [&](ByteReader& r) { ReadValue(r, answers); });
    if (read) return answers;
    LogWarning("a player's answers can't be read");
    // Answers read before the failure are dropped, so the caller gets a full map or an empty one.
    return {};
}

std::string UserSaveData::GetTwoNameDataFromPlayerPropertie(std::string_view data) {
    std::string left, right;
    return GetTwoNameDataFromPlayerPropertie(data, left, right);
}

std::string UserSaveData::GetTwoNameDataFromPlayerPropertie(std::string_view data, std::string& leftTwoName,
                                                            std::string& rightTwoName) {
    // Cleared first, so that an empty or damaged text leaves both words empty and no old title
    // behind.
    leftTwoName.clear();
    rightTwoName.clear();
    if (data.empty()) return {};
    int32_t left = -1, right = -1;
    if (!Util::Desirialize(data, [&](ByteReader& r) { left = r.Int32(), right = r.Int32(); })) {
        LogWarning("a player's title can't be read");
        return {};
    }
    leftTwoName = WordText(Side::LEFT, left);
    rightTwoName = WordText(Side::RIGHT, right);
    return leftTwoName + rightTwoName;
}

// Works on a separate profile and reads the icon fields into locals; the members change together
// once these are read.
void UserSaveData::ReadResponse(const MyJsonObject& responseData) {
    LogReply("UserSaveData", responseData);
    int32_t id = responseData.GetFieldInt("id", 0);
    if (id < 1) return;  // damaged on its way; who believed it would have to start anew
    bool isSame = m_id() != Constants::NONE_SET_USER_ID && m_id() == id;
    // For the same player a copy is the base, so what the reply leaves out is kept, and holders of
    // the old profile see no half-made change. Another id starts from an empty profile, so nothing
    // of the former player is carried over.
    auto profile = isSame ? m_userData->GetCopy() : std::make_shared<UserData>(id);

    profile->ReadProfile(responseData, *profile);
    // A missing block keeps the copied best; a block that is there overwrites all its fields, with
    // -1 or 0 for those it lacks. The next two blocks do the same.
    if (const MyJsonObject* best = responseData["rankmax_all"]) {
        profile->m_rankAllRank = best->GetFieldInt("rank", -1);
        profile->m_rankAllScore = best->GetFieldInt("score", 0);
        profile->m_rankAllSeason = best->GetFieldInt("season", -1);
    }
    if (const MyJsonObject* best = responseData["rankmax_area"]) {
        profile->m_rankAreaRank = best->GetFieldInt("rank", -1);
        profile->m_rankAreaScore = best->GetFieldInt("score", 0);
        profile->m_rankAreaSeason = best->GetFieldInt("season", -1);
        profile->m_rankAreaAreaId = best->GetFieldInt("area", -1);
    }
    if (const MyJsonObject* best = responseData["rankmax_answer"]) {
        profile->m_rankAnswerRank = best->GetFieldInt("rank", -1);
        profile->m_rankAnswerScore = best->GetFieldInt("score", 0);
        profile->m_rankAnswerSeason = best->GetFieldInt("season", -1);
        profile->m_rankAnswerAnswerId = best->GetFieldInt("answer", -1);
    }
    bool iconExist = responseData.GetFieldInt("icon_exist", 0) != 0;
    auto iconState = EnumFrom<Constants::IconState>(responseData.GetFieldInt("icon_status", 0))
                         .value_or(Constants::IconState{});
    int32_t iconVer = responseData.GetFieldInt("icon_ver", 0);

    m_userData = profile;
    m_iconExist = iconExist;
    // Without an icon the old state and version stay, which does no harm to IsIconNg, as it asks
    // for m_iconExist first.
    if (iconExist) {
        m_iconState = iconState;
        m_iconVer = iconVer;
        if (iconState == Constants::IconState::NG) AvatarSaveData::instance().ClearCaptureTex(true);
    }
    // Must follow the change of m_userData: the play records compare this id with m_id(), and on a
    // first login they would otherwise be stored as another user's.
    if (const MyJsonObject* savedata = responseData["savedata"])
        UserRecordCommonData::instance().ReadSaveDataField(id, *savedata);
}

// Leaves a profile with nothing but the id. The next ReadResponse with the same id builds on it
// and fills in the rest.
void UserSaveData::ReadResponseRestore(const MyJsonObject& responseData) {
    LogReply("UserSaveData Restore", responseData);
    int32_t id = responseData.GetFieldInt("user_id", Constants::NONE_SET_USER_ID);
    SetExtendsData(ExtendsType::TRANS_CNT, responseData.GetFieldInt("tc", 0));
    m_userData = std::make_shared<UserData>(id);
}

// A field missing from the reply sets its item to 0. OnWrite leaves these out, so they have to be
// fetched again after a start.
void UserSaveData::ReadResponseItem(const MyJsonObject& responseData) {
    LogReply("UserSaveData Item", responseData);
    m_hasLifefPay = responseData.GetFieldInt("life_pay", 0);
    m_hasLifeCase = responseData.GetFieldInt("life_case", 0);
    m_hasDiamondNum = responseData.GetFieldInt("diamond", 0);
    m_hasRetryTicketsNum = responseData.GetFieldInt("retry_ticket", 0);
}

void UserSaveData::ReadResponseTransCode(const MyJsonObject& responseData) {
    LogReply("UserSaveData TransCode", responseData);
    SetExtendsData(ExtendsType::TRANS_CNT, responseData.GetFieldInt("count", 0));
    m_transCode = responseData.GetFieldString("code");
    // Keeps the new count, which is part of the saved extra values; the code itself stays in
    // memory.
    Save();
}

}  // namespace game
