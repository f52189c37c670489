// The player's own profile. The phone keeps only his id, the accepted terms and the count of account
// transfers; the server tells the rest after every start.
#pragma once
#include <optional>

#include "game/core/BaseSaveData.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/record/UserDataManager.h"

namespace game {

class UserSaveData : public Record<UserSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "UserSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "3";
    ENUM(ExtendsType, EMPTY = 0, TOS_VER = 1, TRANS_CNT = 2);

    int32_t m_id() const { return m_userData->m_id; }            // -1 while this phone has no user
    std::string m_name() const { return m_userData->m_name(); }  // what is shown
    const std::string& _m_name() const { return m_userData->_m_name; }
    int32_t m_status() const { return m_userData->m_status; }
    int32_t m_friendCode() const { return m_userData->m_friendCode; }
    std::string m_friendCodeStr() const;  // "123 456 789"
    bool m_nameExist() const { return m_userData->m_nameExist; }
    ConstantsType::NameState m_nameState() const { return m_userData->m_nameState; }
    int32_t m_nameVer() const { return m_userData->m_nameVer; }
    int32_t m_transCount() const { return GetExtendsData(ExtendsType::TRANS_CNT).value_or(0); }

    std::shared_ptr<UserDataManager::UserData> GetUserData() const { return m_userData->GetCopy(); }
    void SetUserData(const std::shared_ptr<UserDataManager::UserData>& userData);  // of the same user only
    void SetExtendsData(ExtendsType type, int32_t val) { m_extendsData.Set(type, val); }
    std::optional<int32_t> GetExtendsData(ExtendsType type) const;

    bool IsNameNg() const;  // refused, and the player has not been told yet
    bool IsIconNg() const;
    bool IsSetFirstQuestion() const;  // all five answers are there
    int32_t GetTwoNameId(ServerTwoNameMstData::Data::Type type) const;
    std::string GetTwoName() const;                                  // the title
    OrderedMap<int32_t, int32_t> GetQuestionDictionaryData() const;  // question to answer, defaults filled in

    // By these the server knows the phone: secrets.
    std::string m_restoreCode() const;
    std::string keychain_key_for_restore_code() const;

    // What the other players of a room see. Damaged texts give empty results.
    std::string GetQuestionData2PlayerPropertie() const;
    std::string GetTwoNameData2PlayerPropertie() const;
    static OrderedMap<int32_t, int32_t> GetQuestionDataFromPlayerPropertie(std::string_view data);
    static std::string GetTwoNameDataFromPlayerPropertie(std::string_view data);
    static std::string GetTwoNameDataFromPlayerPropertie(std::string_view data, std::string& leftTwoName,
                                                         std::string& rightTwoName);

    // Blocks of the server's replies.
    void ReadResponse(const MyJsonObject& responseData);           // "user_data"
    void ReadResponseRestore(const MyJsonObject& responseData);    // "restore"
    void ReadResponseItem(const MyJsonObject& responseData);       // "user_item"
    void ReadResponseTransCode(const MyJsonObject& responseData);  // "transcode"; saves

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

    bool m_iconExist = false;
    ConstantsType::IconState m_iconState{};
    int32_t m_iconVer = 0;
    int32_t m_iconNgCheckVer = 0;  // up to here the player knows that it was refused
    int32_t m_nameNgCheckVer = 0;
    // Whether the menu tells of a refusal: once a start of the game, and again after a change.
    bool m_showNgIconNotification = true;
    bool m_showNgNameNotification = true;
    std::string m_transCode;  // moves the account to another phone: a secret
    int32_t m_hasLifefPay = 0;
    int32_t m_hasLifeCase = 0;
    int32_t m_hasDiamondNum = 0;
    int32_t m_hasRetryTicketsNum = 0;

private:
    std::shared_ptr<UserDataManager::UserData> m_userData = std::make_shared<UserDataManager::UserData>(-1);
    OrderedMap<ExtendsType, int32_t> m_extendsData;
};

}  // namespace game
