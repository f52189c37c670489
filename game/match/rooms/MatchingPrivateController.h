// What password rooms and rooms among friends have in common: the pages on which a room is set up, the ways
// into it, and a rematch with the same people. Each scene says which page follows which:
//
//     case State::CONFIRM_JOIN_ROOM:
//         ShowPage(CONFIRM_PAGE, onOk, Leave(CONFIRM_PAGE, State::SELECT_ROOM));
//
// Players leave for another app to look a password up, or to tell it to their friends. The connection, which
// that may cost, comes back by itself, and so does the room in which they waited.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/kernel/PerPhone.h"
#include "game/core/ConstantsType.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"

namespace game {

class CommonSceneBg2;

class MatchingPrivateController : public MatchingBaseController {
protected:
    using Monitor = MathingFriendSettingRoomMonitor;

    // --- Each scene's own ---

    struct ErrorTexts {
        std::string_view roomFull, roomDoesNotExist, roomStarted, roomChanged, rematchTaken;
    };
    virtual const ErrorTexts& GetErrorTexts() const = 0;
    virtual std::string GetRematchRoomName() const = 0;
    virtual bool IsSelecting() const = 0;  // some page is open
    virtual void ChangeStateInLobby() = 0;
    virtual void ChangeStateFirstPage() = 0;  // that of the password, or the list of rooms
    virtual void ChangeStateRematching() = 0;

    // --- The screen ---

    void CreateMonitor();
    void ShowMonitor();  // with the background, after they were hidden
    void HideMonitor();

    struct Page {
        void (Monitor::*show)(float time);
        void (Monitor::*hide)(float time);
        float hideTime;
    };
    static constexpr float PAGE_SHOW_TIME = 0.3f;
    static constexpr float PAGE_HIDE_TIME = 0.1f;
    static constexpr Page PASSWORD_PAGE{&Monitor::ShowInputPassword, &Monitor::HideInputPassword, 0.3f};
    static constexpr Page ROOM_PAGE{&Monitor::ShowSelectRoom, &Monitor::HideSelectRoom, PAGE_HIDE_TIME};
    static constexpr Page MODE_PAGE{&Monitor::ShowSelectMode, &Monitor::HideSelectMode, PAGE_HIDE_TIME};
    static constexpr Page FRIEND_PAGE{&Monitor::ShowSelectFriend, &Monitor::HideSelectFriend, PAGE_HIDE_TIME};
    static constexpr Page GAME_PAGE{&Monitor::ShowSelectMiniGame, &Monitor::HideSelectMiniGame,
                                    PAGE_HIDE_TIME};
    static constexpr Page CONFIRM_PAGE{&Monitor::ShowConfirmRoomSetting, &Monitor::HideConfirmRoomSetting,
                                       PAGE_HIDE_TIME};
    void ShowPage(Page page, Action<> onOk, Action<> onBack);  // without an action there is no button
    void HidePage(Page page, Action<> next = {});
    void ShowPageMessage(std::string msg, Vec2 size);  // the page stays as it is
    void LeaveForMenu();

    // --- The settings ---

    FriendRoomData GetFriendRoomData();  // as chosen now
    int32_t RoundNum() const;
    int32_t GamesToPick() const;  // one a round, but no more than are open
    bool IsGameSelect() const {
        return m_monitor->GetGameSelectType() == ConstantsType::GameSelectType::SELECT;
    }
    void AcceptMode();
    bool AcceptMiniGames();  // false, with a message, when there are too few

    // --- The ways into a room. Each ends in the lobby, in a message that leads back, or in the connection
    // error dialog. ---

    std::optional<RealtimeRoomInfo> SearchRoom(std::string_view name) const;
    static bool IsStarted(const RealtimeProperties& room);
    Routine ConnectLobby();   // and to the first page, or to the rematch
    Routine ReturnToLobby();  // where this phone should be already; m_result tells
    Routine CreateRoom(std::string name, std::vector<int32_t> permitionUserIds);  // with the chosen settings
    Routine JoinRoom(std::string name, bool checkSettings);  // with the flag, only if it is as shown
    Routine Rematch();  // the first one back makes the room, the others find it
    bool CanReturnToLobby() const override { return IsWaitMatching(); }
    void SetStateWaitMatching();
    bool RememberRoom();  // for a rematch; false when its settings can't be read
    void SetInterstitials();

    // Of the last room of its kind, through the scene change that a rematch begins with.
    static constexpr PerPhone<bool> RematchingFlg;
    static constexpr PerPhone<bool> ReturningFlg;  // there was no match: this phone has lost the room
    static constexpr PerPhone<std::string> RematchingRoomName;
    static constexpr PerPhone<std::vector<int32_t>> RematchingPermitionUserIds;
    static constexpr PerPhone<FriendRoomData> RematchingRoomData;

    Ref<CommonSceneBg2> m_bg;
    Ref<Monitor> m_monitor;

private:
    void ShowRoomInfo();
    Routine ShowingPage(Page page, Action<> onOk, Action<> onBack);
    Routine HidingPage(Page page, Action<> next);
    void ShowRefusal(std::string_view msg, Vec2 size, bool withFade, float delay);
    void ShowFirstPage();
    void StartMatching();
    Routine KeepLobby();
    Routine EnterLobby();
    Routine Join(std::string name);
    Routine Make(std::string name, FriendRoomData settings, std::vector<int32_t> permitionUserIds);
    bool HasRoomId() const;
    bool IsInStartedRoom() const;
    void EnterRoom();

    RoutineHandle m_enterLobby;
};

}  // namespace game
