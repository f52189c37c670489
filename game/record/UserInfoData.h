// Everybody who takes part in the match or daily check at hand, and who of them can't play at the moment.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"
#include "game/record/UserRecordCommonData.h"

namespace engine {
class Texture;
}

namespace game {

struct UserInfoData {
    ENUM(DisconnectState, NONE = 0,
         THIS_TIME = 1,      // left during this mini-game
         BEFORE_TIME = 2,    // out before it; every computer player
         RE_MATCH_WAIT = 3,  // came back and waits to be let in
    );
    using Record = UserRecordCommonData::GameModeRecordData;

    UserInfoData(int32_t userId, std::string userName, std::shared_ptr<const Texture> texAvatar,
                 OrderedMap<int32_t, int32_t> questionData = {},
                 std::shared_ptr<Record> gameModeRecordData = std::make_shared<Record>(),
                 std::string twoName = {})
        : m_userId(userId),
          m_userName(std::move(userName)),
          m_texAvatar(std::move(texAvatar)),
          m_questionData(std::move(questionData)),
          m_gameModeRecordData(std::move(gameModeRecordData)),
          m_twoName(std::move(twoName)) {}

    void SetDisconnect(DisconnectState state) {
        m_prevDisconnectState = m_disconnectState;
        m_disconnectState = state;
    }
    void SetPrevDisconnect(DisconnectState state) { m_prevDisconnectState = state; }
    void SetAvatar(std::shared_ptr<const Texture> texture) {
        if (texture) m_texAvatar = std::move(texture);
    }
    void SetQuestionData(OrderedMap<int32_t, int32_t> data) { m_questionData = std::move(data); }

    int32_t m_userId;  // computer players are below -1
    std::string m_userName;
    std::shared_ptr<const Texture> m_texAvatar;
    OrderedMap<int32_t, int32_t> m_questionData;  // question to answer
    std::shared_ptr<Record> m_gameModeRecordData;
    std::string m_twoName;
    DisconnectState m_disconnectState = DisconnectState::NONE;
    DisconnectState m_prevDisconnectState = DisconnectState::NONE;
};

class UserInfoList : public Singleton<UserInfoList> {
public:
    using Entry = std::shared_ptr<UserInfoData>;

    void AddUserInfoData(Entry userInfo) { m_users.Set(userInfo->m_userId, userInfo); }
    void RemoveUserInfoData(int32_t userId) { m_users.Erase(userId); }
    void ClearUserInfoData() { m_users.Clear(); }
    Entry GetUserInfoData(int32_t userId) const { return m_users.Get(userId); }  // null when there is none
    OrderedMap<int32_t, Entry> GetUserInfoData() const { return m_users; }
    void SetDissconectUserInfoData(int32_t userId, UserInfoData::DisconnectState state);
    // Left, not let in again yet, or a computer player. Nobody waits for him; a stranger counts as there.
    bool IsAway(int32_t userId) const;

    int32_t GetCanPlayingUserNum() const;
    // `exclusionReMatch` leaves out those who wait to be let in again.
    int32_t GetCantPlayingUserNum(bool exclusionReMatch) const;
    std::vector<int32_t> GetCantPlayingUserIdList(bool exclusionReMatch) const;

private:
    OrderedMap<int32_t, Entry> m_users;
};

}  // namespace game
