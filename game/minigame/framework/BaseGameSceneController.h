// The base of every mini-game's controller: all that a host (a match, the daily check) and a mini-game know
// of each other. The host adds the game's scene on top of its own and then, in this order:
//
//     auto* game = BaseSceneController::GetGameSceneController();  // null until it is there
//     game->SetMiniGameId(id);
//     game->m_crazyScoreRate = 2.0f;           // only in the last game of a match that asks for it
//     game->OnSetUser(userIds);                // in turn order; the registry below knows them all
//     game->m_onFinishGame = Bind(this, ...);  // and the other callbacks
//     game->CreateInitShareData();             // the room's master, who sends it to everybody:
//     game->SetInitShareSendData(text);        // on every phone
//     while (!game->OnStartGame()) co_await NextFrame();
//
// After m_onFinishGame it reads GetUserGameDatas(). A phone that comes back during the game gets the two
// texts of OnGetReConnectDataCommon() and OnGetReConnectData() instead of the share data, waits for
// m_flgReadyRecoonect and calls OnStartReConnect().
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/core/ConstantsType.h"
#include "game/record/UserGameData.h"
#include "game/record/UserInfoData.h"
#include "game/scene/BaseSceneController.h"

namespace game {

class BaseGameSceneController : public BaseSceneController {
public:
    using UserInfoData = game::UserInfoData;
    using UserGameData = game::UserGameData;
    using DisconnectState = UserInfoData::DisconnectState;
    using UserInfoPtr = std::shared_ptr<UserInfoData>;

    static constexpr int32_t NONE_USER_ID = -1;

    // --- What the host calls ---

    void SetMiniGameId(int32_t minigameId) { m_minigameId = minigameId; }
    virtual void OnSetUser(const std::vector<int32_t>& userIds);

    // Values that the master draws for all phones: chance, and the plays of those who can't play themselves.
    virtual void CreateInitShareData();  // nothing on other phones; games append to m_initShareDataList
    void ClearInitShareData();           // nothing on other phones
    std::string GetInitShareSendData() const;
    void SetInitShareSendData(std::string_view text);  // a damaged text changes nothing

    virtual bool OnStartGame() { return false; }  // every frame, until the first turn is under way

    // --- Coming back into a running game ---

    virtual std::string OnGetReConnectDataCommon();
    virtual void OnSetReConnectDataCommon(std::string_view text);
    virtual std::string OnGetReConnectData() { return {}; }  // the game's own
    virtual void OnSetReConnectData(std::string_view text) {}
    virtual void OnStartReConnect() {}

    // --- Players and results ---

    std::vector<int32_t> GetUserIds() const { return m_userIds; }
    using UserGameDatas = OrderedMap<int32_t, std::shared_ptr<UserGameData>>;
    std::shared_ptr<UserGameData> GetUserGameData(int32_t userId) const {
        return m_userGameDatas.Get(userId);  // null when he doesn't play
    }
    const UserGameDatas& GetUserGameDatas() const { return m_userGameDatas; }  // the records themselves

    // --- Everybody in the match, whether he plays this game or not. The hosts keep it. ---

    static void AddUserInfoData(UserInfoPtr userInfo);
    static void RemoveUserInfoData(int32_t userId);
    static void ClearUserInfoData();
    static UserInfoPtr GetUserInfoData(int32_t userId);  // null when there is none
    static OrderedMap<int32_t, UserInfoPtr> GetUserInfoData();
    static void SetDissconectUserInfoData(int32_t userId, DisconnectState state);
    static int32_t GetCanPlayingUserNum();
    // `exclusionReMatch` leaves out those who wait to be let in again.
    static int32_t GetCantPlayingUserNum(bool exclusionReMatch);
    static std::vector<int32_t> GetCantPlayingUserIdList(bool exclusionReMatch);

    // --- The host's wait dialog, for as long as a result from another phone is missing ---

    void StartResultWaitSync(float waitTime);  // at most this many seconds
    void EndResultWaitSync();

    int32_t m_minigameId = -1;      // also the number of the game's message channel
    float m_crazyScoreRate = 1.0f;  // multiplies the points of CRAZY plays
    bool m_flgReady = false;        // the game's own
    // What a returning phone was sent has been applied. A game whose data are damaged leaves it off.
    bool m_flgReadyRecoonect = false;
    std::optional<std::vector<int32_t>> m_initShareDataList;

    // The host's; each may be empty.
    Action<> m_onSendReconnectiongData;  // a point was reached at which others can come back
    Action<> m_onFinishGame;             // the records are final
    Action<> m_onShowWaitDialog, m_onHideWaitDialog;
    Action<> m_onShowWaitScreen, m_onHideWaitScreen;

    bool m_flgResultWaitSync = false;                // the wait dialog is up
    bool m_flgResultWaitSyncShowConnecting = false;  // and has been for 3 seconds

    // Only developers: the grade that every play gets. NONE measures.
    ConstantsType::GameResusltType m_debResultControllType = ConstantsType::GameResusltType::NONE;

protected:
    void OnAwake() override;
    virtual void OnSetInitShareSendData() {}  // the shared values have arrived

    // A shared value, kept within what is drawn for it; the lower end when the list is too short. The list
    // comes from another phone: read it only through this.
    int32_t GetShareValue(size_t place, int32_t lowest, int32_t highest) const;

    std::vector<int32_t> m_userIds;  // in turn order
    UserGameDatas m_userGameDatas;

private:
    Routine ResultWait(float waitTime);

    RoutineHandle m_resultWait;
    double m_swResultWaitSync = 0.0;  // when the wait began, in real time
};

}  // namespace game
