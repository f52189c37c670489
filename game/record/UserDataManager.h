// Profiles: the record of one user, and the cache of those that the server has sent. Lives in memory only.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/kernel/Phone.h"
#include "game/core/ConstantsType.h"

namespace game {

class MyJsonObject;

class UserDataManager : public Singleton<UserDataManager> {
public:
    // What others see of a name: a nickname while it is missing or refused.
    static std::string ShownName(int32_t userId, const std::string& name, ConstantsType::NameState state);

    static constexpr int32_t FRIEND_CODE_LENGTH = 9;
    static std::string FriendCodeText(int32_t friendCode);  // "123 456 789"; zeros for none

    class UserData {
    public:
        explicit UserData(int32_t id) : m_id(id) {}
        virtual ~UserData() = default;

        std::string m_name() const { return ShownName(m_id, _m_name, m_nameState); }
        virtual std::shared_ptr<UserData> GetCopy() const;  // without a friend's state
        bool EqualTwoName(const UserData& userData) const;
        bool EqualProfile(const UserData& userData) const;  // the five answers
        // What the server tells of every user; `unsaid` has the title, answers and season that it leaves out.
        void ReadProfile(const MyJsonObject& reply, const UserData& unsaid);
        void SetUserData(std::string name, int32_t status, int32_t friendCode, bool nameExist,
                         ConstantsType::NameState nameState, int32_t nameVer, std::string nickName);

        int32_t m_id;
        std::string _m_name;  // as stored
        int32_t m_status = 0;
        int32_t m_friendCode = 0;
        bool m_nameExist = false;
        ConstantsType::NameState m_nameState{};  // 0 until the server has told it
        int32_t m_nameVer = 0;
        std::string m_nickName;
        int32_t m_twoNameLeft = -1;  // title words
        int32_t m_twoNameRight = -1;
        int32_t m_genderId = -1;  // answers
        int32_t m_ageId = -1;
        int32_t m_areaId = -1;
        int32_t m_foodId = -1;
        int32_t m_animalId = -1;
        int32_t m_seasonId = -1;  // of the seasonal question, and the answer to it
        int32_t m_answerId = -1;
        int32_t m_rankAllRank = -1;  // best places, with score and season
        int32_t m_rankAllScore = 0;
        int32_t m_rankAllSeason = -1;
        int32_t m_rankAreaRank = -1;
        int32_t m_rankAreaScore = 0;
        int32_t m_rankAreaSeason = -1;
        int32_t m_rankAreaAreaId = -1;
        int32_t m_rankAnswerRank = -1;
        int32_t m_rankAnswerScore = 0;
        int32_t m_rankAnswerSeason = -1;
        int32_t m_rankAnswerAnswerId = -1;
    };

    class UserDataOther : public UserData {
    public:
        using UserData::UserData;

        void SetUserDataFriendState(ConstantsType::FriendState friendStatus,
                                    ConstantsType::BlockState friendBlock) {
            m_friendStatus = friendStatus;
            m_friendBlock = friendBlock;
        }
        std::shared_ptr<UserDataOther> GetCopyOther() const { return std::make_shared<UserDataOther>(*this); }

        ConstantsType::FriendState m_friendStatus = ConstantsType::FriendState::NONE;
        ConstantsType::BlockState m_friendBlock = ConstantsType::BlockState::NONE;
    };

    // The player's own id gives a fresh copy of his profile, others the cached record itself; null for a
    // stranger.
    std::shared_ptr<UserData> GetUserData(int32_t userId) const;
    std::shared_ptr<UserDataOther> GetUserDataOther(int32_t userId) const;  // never the player's own
    void SetUserData(std::shared_ptr<UserData> userData);

    void ReadResponse(const MyJsonObject& responseData);  // one element of "target_user"

    std::shared_ptr<UserDataOther> m_lastConnectParseUserData;

private:
    OrderedMap<int32_t, std::shared_ptr<UserData>> m_userDatas;
};

}  // namespace game
