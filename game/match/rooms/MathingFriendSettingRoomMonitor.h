// The television on which players set up a room of their own, or look at the one they are about to enter. It
// has a page for each step and no will of its own: the scene shows one page at a time, says what OK and back
// do there, and reads what the player has chosen.
//
//     monitor->SetHitEnable(false);
//     monitor->ShowSelectMode(0.3f);          // slides in; the taps come on when it is there
//     monitor->m_onActionOk = ...;
//     monitor->ShowButtonOk();
//
// Each page is a class with its own pair of files, beside this one.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/net/FriendRoomData.h"
#include "game/scene/UISceneFrameMonitor.h"

namespace game {

class MenuCommonBackButton;
class MenuCommonOkButton;

class MathingFriendSettingRoomMonitor : public UISceneFrameMonitor {
public:
    class InputPassViewer;
    class SelectRoomViewer;
    class SelectModeViewer;
    class SelectFriendViewer;  // only in rooms among friends
    class SelectMiniGameViewer;
    class ConfirmRoomSettingViewer;

    // What the confirmation asks; INFO asks nothing.
    ENUM(MsgType, JOIN = 0, CREATE = 1, INFO = 2);

    static constexpr Color COLOR_VIEWER_SELECT_NUM_BG = Color::Rgb(0x0E1431);
    static constexpr std::string_view SELECT_MODE_SHEET_TITLE_ROUND = "ラウンド数";
    static constexpr std::string_view SELECT_MODE_SHEET_TITLE_GAME = "問題選出";
    static constexpr std::string_view SELECT_MODE_SHEET_TITLE_PLAYER_NUM = "参加可能人数";
    static constexpr std::string_view SELECT_MODE_SHEET_TITLE_TORIMAKI = "トリマキ";

    using UISceneFrameMonitor::Init;
    void Init(bool isAmongFriends);
    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0) override;

    // --- Pages. In no time a page just stands there, and everything can be tapped. ---

    void ShowInputPassword(float time);
    void HideInputPassword(float time);
    void ShowSelectRoom(float time);
    void HideSelectRoom(float time);
    void ShowSelectMode(float time);
    void HideSelectMode(float time);
    void ShowSelectFriend(float time);
    void HideSelectFriend(float time);
    void ShowSelectMiniGame(float time);
    void HideSelectMiniGame(float time);
    void ShowConfirmRoomSetting(float time);
    void HideConfirmRoomSetting(float time);

    void ShowButtonOk();
    void HideButtonOk();
    void ShowButtonBack();
    void HideButtonBack();
    void SetHitEnable(bool enabled);  // of all that can be tapped here

    // --- What the player has chosen ---

    std::string GetInputPassword() const;
    void UpdateRoomList();
    int32_t GetRoundSelectIndex() const;
    ConstantsType::GameSelectType GetGameSelectType() const;
    int32_t GetSelectJoinMaxNum() const;
    int32_t GetSelectTorimakiIndex() const;
    void SaveSelectModeData();
    void SetSelectMaxMiniGame(int32_t count);  // how many games are to be chosen
    std::vector<int32_t> GetSelectMiniGameList() const;
    int32_t GetSelectNumMiniGame() const;
    void UnSelectAllMiniGame();
    void SaveSelectMiniGameList();
    std::vector<int32_t> GetSelectFriendUserIdList() const;

    // --- The confirmation ---

    void SetRoomData(const FriendRoomData& data, MsgType type);
    FriendRoomData GetRoomData() const;  // its games are all that there are
    void SetConfirmMessageType(MsgType type);
    int32_t GetRoomSettingRoundIndex() const;

    // For each step anew; a tap while nothing can be tapped does nothing.
    Action<std::string, FriendRoomData> m_onEnterRoom;  // of a friend, by its name
    Action<> m_onActionOk, m_onActionBack, m_onSearchPassword, m_onCreateRoom;
    void OnActionOk() { Run(m_onActionOk); }
    void OnActionBack() { Run(m_onActionBack); }
    void OnActionSearchPassword() { Run(m_onSearchPassword); }
    void OnActionCreateRoom() { Run(m_onCreateRoom); }

private:
    void Show(Component* page, float time);
    void Hide(Component* page, float time);
    void Run(Action<> action);  // a copy: the step that it begins sets new ones

    Ref<InputPassViewer> m_inputPasswordViewer;
    Ref<SelectRoomViewer> m_selectRoomViewer;
    Ref<SelectModeViewer> m_selectModeViewer;
    Ref<SelectFriendViewer> m_selectFriendViewer;
    Ref<SelectMiniGameViewer> m_selectMinigameViewer;
    Ref<ConfirmRoomSettingViewer> m_confirmRoomSettingViewer;
    Ref<MenuCommonBackButton> m_buttonBack;
    Ref<MenuCommonOkButton> m_buttonOk;
    bool m_hitEnable = true;
};

}  // namespace game
