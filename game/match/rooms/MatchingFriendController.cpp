/*
 * Runs the screens of a match among friends as a state machine: StartState starts the page or
 * routine that belongs to the current state, and the page's buttons lead to the next one. From the
 * room list a player either picks a room, confirms and joins it, or goes through mode and friend
 * choice to set up his own. States without a case here go to StartPrivateState. The chosen room's
 * name travels in m_targetRoomName from OnJoinRoom to the IN_ROOM state.
 */
#include "game/match/rooms/MatchingFriendController.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/record/FriendDataManager.h"
#include "game/record/ReturnSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonDialog2.h"

namespace game {

const MatchingFriendController::ErrorTexts& MatchingFriendController::GetErrorTexts() const {
    static constexpr ErrorTexts TEXTS{
        .roomFull = "満員の為、入室できません。\n部屋選択画面に戻ります。",
        .roomDoesNotExist = "部屋は終了しました。\n部屋選択画面に戻ります。",
        .roomStarted = "既にゲームが開始されているため、\n入室出来ませんでした。\n部屋選択画面に戻ります。",
        .roomChanged = "",
        .rematchTaken = "再戦しようとした部屋が\n既に存在するため\n作成できませんでした。"};
    return TEXTS;
}

// All players of the old room have the same list, and so find each other.
std::string MatchingFriendController::GetRematchRoomName() const {
    std::string name;
    // Ids 12, 7 and 30 give "12-7-30-". The separator keeps 1, 23 apart from 12, 3. The order of
    // the ids counts: the same players listed otherwise would get another name.
    for (int32_t userId : *RematchingPermitionUserIds)
        name += ToText(userId) + std::string(REMATCHING_ROOM_NAME_ID_SEP);
    return name;
}

void MatchingFriendController::StartState() {
    switch (m_state) {
        case State::INIT: StartRoutine(SetStateInit()); break;
        case State::SELECT_ROOM: ShowSelectRoom(); break;
        case State::CREATE_ROOM_SELECT_MODE:
            ShowPage(MODE_PAGE,
                     Bind(this,
                          [this] {
                              // The mode is accepted before the page is left for the next state.
                              // Leave builds an action, and the second pair of brackets runs it.
                              AcceptMode();
                              Leave(MODE_PAGE, State::CREATE_ROOM_SELECT_FRIEND)();
                          }),
                     Leave(MODE_PAGE, State::SELECT_ROOM));
            break;
        case State::CREATE_ROOM_SELECT_FRIEND:
            ShowPage(FRIEND_PAGE, Bind(this, &MatchingFriendController::OnFriendOk),
                     Leave(FRIEND_PAGE, State::CREATE_ROOM_SELECT_MODE));
            break;
        case State::CONFIRM_JOIN_ROOM:
            ShowPage(CONFIRM_PAGE, Leave(CONFIRM_PAGE, State::IN_ROOM),
                     Leave(CONFIRM_PAGE, State::SELECT_ROOM));
            break;
        case State::CREATE_ROOM: StartRoutine(CreateRoom("", GetPermitionUserIds())); break;
        // OnJoinRoom stored the name when the player picked the room; joining waits until he has
        // confirmed.
        case State::IN_ROOM: StartRoutine(JoinRoom(m_targetRoomName, false)); break;
        case State::TO_FRIEND:
            *RematchingFlg = false;
            StartRoutine(StartToFriend());
            break;
        default: StartPrivateState(); break;
    }
}

Routine MatchingFriendController::SetStateInit() {
    m_gameMode = ConstantsType::GameMode::FRIEND;
    co_await Init();
    // The friend list has to be fetched before the count below is taken, or a player with friends
    // could be sent to the dialog.
    co_await Connect(ConnectType::FRIEND_GET_LIST, {}, true, 1);
    CreateMonitor();
    m_monitor->m_onEnterRoom = Bind(this, &MatchingFriendController::OnJoinRoom);
    m_monitor->m_onCreateRoom = Bind(this, [this] { HideSelectRoom(State::CREATE_ROOM_SELECT_MODE); });
    co_await EndInit();
    // A set return flag comes before the check for friends. Without friends no further state is
    // started here until a button of the dialog is pressed.
    if (ReturnSaveData::instance().m_flgReturn) {
        ChangeState(State::RECONNECT);
    } else if (FriendDataManager::instance().GetFriendCntFromState(ConstantsType::FriendState::SUCCESS) ==
               0) {
        ShowNoFriendDialog();
    } else {
        ChangeState(State::IN_LOBBY);
    }
}

// --- Nobody to play with ---

void MatchingFriendController::ShowNoFriendDialog() {
    UIPanel* panel = GetUIPanel(Constants::PANEL_NAME_SYSTEM);
    auto* dialog = Util::CreateObject<CommonDialog2>(&panel->gameObject(), "Dialog", false);
    dialog->Init();
    dialog->SetSize(700, 400);
    dialog->SetMessage("登録されているフレンドがいません\nフレンドを招待しますか？");
    auto addButton = [&](const std::string& key, std::string_view text, Vec3 pos, float angle,
                         Action<> action) {
        auto* button = CommonButtonBase::CreateObject<CommonButton2>(&dialog->gameObject());
        button->Init();
        button->SetText(text, 32, 0, 0);
        button->transform().SetLocalPosition(pos);
        button->transform().SetLocalAngles({0.0f, 0.0f, angle});
        button->SetClickAction(Bind(this, [dialog = Ref(dialog), action = std::move(action)] {
            // Locks the buttons first, so that a second press can't start another action.
            dialog->SetClickActionEnableAll(false);
            action();
        }));
        dialog->AddButton(key, button);
    };
    addButton("invite", "招待する", {160.0f, -140.0f}, -9.2f,
              Bind(this, [this] { ChangeState(State::TO_FRIEND); }));
    addButton("back", "戻る", {-140.0f, -160.0f}, 5.6f, Bind(this, &MatchingFriendController::LeaveForMenu));
    dialog->SetLayer(ConstantsLayerName::L_DIALOG_ID);
    dialog->SetDepth(1);  // over the veil
    FadeSystem(Constants::FADE_SP_ALPHA, 0.1f);
    dialog->Show(0.3f);
}

Routine MatchingFriendController::StartToFriend() {
    m_monitor->SetHitEnable(false);
    co_await LeaveRoom(ScreenWipeEffect::WipeType::ROCKET_UP);
    // Despite its name this tells whether the friend scene exists, not whether the player has
    // friends; without that scene the menu is loaded.
    const bool hasFriends = Scenes::Exists(ConstantsSceneName::FRIEND);
    LoadScene(std::string(hasFriends ? ConstantsSceneName::FRIEND : ConstantsSceneName::MENU));
}

// --- The rooms of others ---

void MatchingFriendController::ShowSelectRoom() {
    // Skipped when the viewer is already in this state, so the change isn't started again.
    if (m_viewerMatching->GetState() != MatchingViewer::State::IN_ROOM)
        m_viewerMatching->SetState(MatchingViewer::State::IN_ROOM, 0.5f);
    m_monitor->UpdateRoomList();
    // There is no OK action: the player goes on through m_onEnterRoom and m_onCreateRoom, which
    // SetStateInit has set.
    ShowPage(ROOM_PAGE, {}, Bind(this, &MatchingFriendController::LeaveForMenu));
}

void MatchingFriendController::HideSelectRoom(State next) {
    m_viewerMatching->SetState(MatchingViewer::State::NONE, 0.5f);
    Leave(ROOM_PAGE, next)();
}

void MatchingFriendController::OnJoinRoom(std::string roomName, const FriendRoomData& data) {
    m_targetRoomName = std::move(roomName);
    m_monitor->SetRoomData(data, Monitor::MsgType::JOIN);
    HideSelectRoom(State::CONFIRM_JOIN_ROOM);
}

// --- Setting a room up ---

void MatchingFriendController::OnFriendOk() {
    if (m_monitor->GetSelectFriendUserIdList().empty())
        return ShowPageMessage("1人以上選択してください。", MSG_SIZE);
    Leave(FRIEND_PAGE, IsGameSelect() ? State::CREATE_ROOM_SELECT_MINIGAME : State::CREATE_ROOM_CONFIRM)();
}

std::vector<int32_t> MatchingFriendController::GetPermitionUserIds() const {
    std::vector<int32_t> userIds = m_monitor->GetSelectFriendUserIdList();
    const int32_t self = UserSaveData::instance().m_id();
    // The maker belongs on the list too, since MatchingFriendRoomViewer drops rooms that don't
    // name the reader's own id. With 5 and 9 chosen by player 3 the list becomes 5, 9, 3; an own
    // id already there isn't added twice.
    if (std::ranges::count(userIds, self) == 0) userIds.push_back(self);
    return userIds;
}

}  // namespace game
