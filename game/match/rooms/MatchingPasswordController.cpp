/*
 * Finds or makes the room whose name is the password typed in. Once the lobby is reached,
 * SearchPassword looks that name up: a room with a free seat leads to the confirm page and on to
 * JOIN_ROOM, no such room leads through the mode page towards CREATE_ROOM. The monitor keeps the
 * password and the chosen settings between states, so later states read them from there. States
 * not handled here go on to StartPrivateState.
 */
#include "game/match/rooms/MatchingPasswordController.h"

#include "game/core/ConstantsType.h"
#include "game/record/FriendBattleSettingSaveData.h"
#include "game/record/ReturnSaveData.h"
#include "game/ui/CommonDialog2.h"

namespace game {

using Pcm = RealtimeConnectManager;

const MatchingPasswordController::ErrorTexts& MatchingPasswordController::GetErrorTexts() const {
    // Static, because JoinRoom keeps the returned reference while it is suspended and reads the
    // views afterwards.
    static constexpr ErrorTexts TEXTS{
        .roomFull = "満員の為、入室できません。\n合言葉入力画面に戻ります。",
        .roomDoesNotExist = "部屋は終了しました。\n合言葉入力画面に戻ります。",
        .roomStarted = "既にゲームが開始されているため、\n入室出来ませんでした。\n合言葉入力画面に戻ります。",
        .roomChanged = "部屋のルールが変更されたため、\n入室出来ませんでした。\n合言葉入力画面に戻ります。",
        .rematchTaken = "再戦しようとした部屋の\n合言葉が既に存在するため\n作成できませんでした。"};
    return TEXTS;
}

void MatchingPasswordController::StartState() {
    switch (m_state) {
        case State::INIT: StartRoutine(SetStateInit()); break;
        case State::INPUT_PASS: ShowInputPassword(); break;
        case State::CREATE_ROOM_SELECT_MODE:
            m_viewerMatching->SetState(MatchingViewer::State::NONE, 0.5f);
            ShowPage(MODE_PAGE, Bind(this, &MatchingPasswordController::OnModeOk),
                     Leave(MODE_PAGE, State::INPUT_PASS));
            break;
        case State::CONFIRM_JOIN_ROOM:
            m_viewerMatching->SetState(MatchingViewer::State::NONE, 0.5f);
            ShowPage(CONFIRM_PAGE, Leave(CONFIRM_PAGE, State::JOIN_ROOM),
                     Leave(CONFIRM_PAGE, State::INPUT_PASS));
            break;
        case State::CREATE_ROOM: StartRoutine(CreateRoom(m_monitor->GetInputPassword(), {})); break;
        // True makes JoinRoom compare the room with the settings that SearchPassword put into the
        // monitor, so that rules changed since then lead to a refusal.
        case State::JOIN_ROOM: StartRoutine(JoinRoom(m_monitor->GetInputPassword(), true)); break;
        default: StartPrivateState(); break;
    }
}

Routine MatchingPasswordController::SetStateInit() {
    // Set first, since CreateMonitor and EnterLobby both read the mode.
    m_gameMode = ConstantsType::GameMode::PASSWORD;
    co_await Init();
    CreateMonitor();
    m_monitor->m_onSearchPassword = Bind(this, &MatchingPasswordController::OnSearchPassword);
    m_playMiniGameDataList = ServerMiniGameMstData::instance().GetDataList();
    co_await EndInit();
    ChangeState(ReturnSaveData::instance().m_flgReturn ? State::RECONNECT : State::IN_LOBBY);
}

// --- The password ---

void MatchingPasswordController::ShowInputPassword() {
    if (m_viewerMatching->GetState() != MatchingViewer::State::IN_ROOM)
        m_viewerMatching->SetState(MatchingViewer::State::IN_ROOM, 0.5f);
    // There is no OK action and so no OK button: the search comes in through m_onSearchPassword.
    ShowPage(PASSWORD_PAGE, {}, Bind(this, &MatchingPasswordController::LeaveForMenu));
}

void MatchingPasswordController::OnSearchPassword() {
    std::string pass = m_monitor->GetInputPassword();
    HidePage(PASSWORD_PAGE);
    if (!pass.empty()) {
        StartRoutine(SearchPassword(std::move(pass)));
        return;
    }
    Tell("合言葉が入力されていません。\n入力してから検索してください。", MSG_SIZE,
         Bind(this, &MatchingPasswordController::ShowInputPassword), false);
}

Routine MatchingPasswordController::SearchPassword(std::string pass) {
    using SaveType = FriendBattleSettingSaveData::SaveType;
    FriendBattleSettingSaveData::instance().SetParam(SaveType::PASSWORD, pass, true);
    // The connection may have been lost while the page was open, and the room list is searched
    // from the lobby.
    co_await ReturnToLobby();
    if (m_result != Result::SUCCESS) co_return ShowError(EnumName(m_result));
    // The refusal is the starting value. It stands for a full room, a started one and one whose
    // settings can't be read: with 4 of 4 players next stays INPUT_PASS, with 3 of 4 in a room not
    // yet started it becomes CONFIRM_JOIN_ROOM.
    std::string msg(GetErrorTexts().roomFull);
    State next = State::INPUT_PASS;
    if (auto room = SearchRoom(pass)) {
        auto settings = Pcm::GetRoomCustomPropertiesFriendRoomData(room->properties);
        if (settings && room->playerCount < room->maxPlayers && !IsStarted(room->properties)) {
            m_monitor->SetRoomData(*settings, Monitor::MsgType::JOIN);
            msg = "パスワード\n「 " + pass + " 」\nの部屋が見つかりました。";
            next = State::CONFIRM_JOIN_ROOM;
        }
    } else {
        msg = "パスワード\n「 " + pass + " 」\nの部屋はまだありません。\n部屋を作成します。";
        next = State::CREATE_ROOM_SELECT_MODE;
    }
    Tell(std::move(msg), MSG_SIZE, Bind(this, [this, next] { ChangeState(next); }), true,
         next == State::INPUT_PASS ? 0.0f : 0.3f);
}

// --- Setting a room up ---

void MatchingPasswordController::OnModeOk() {
    AcceptMode();
    // Leave just builds the action; the last parentheses run it.
    Leave(MODE_PAGE, IsGameSelect() ? State::CREATE_ROOM_SELECT_MINIGAME : State::CREATE_ROOM_CONFIRM)();
}

}  // namespace game
