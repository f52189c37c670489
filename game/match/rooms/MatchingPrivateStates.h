// The states that password rooms and rooms among friends share by name; each scene has further ones, and
// numbers of its own. It derives from this as from MatchingStates.h.
#pragma once
#include "game/match/MatchingStates.h"
#include "game/match/rooms/MatchingPrivateController.h"

namespace game {

// Ties the states that both kinds of private room name alike to the controller's pages and
// routines. The controller doesn't know the scene's State type, so it calls virtual methods, and
// the overrides here turn them into state changes. A scene passes the states it doesn't handle
// itself to StartPrivateState, which acts on them and then calls StartMatchState.
template <Enumeration OwnState>
class MatchingPrivateStates : public MatchingStates<OwnState, MatchingPrivateController> {
    using Base = MatchingStates<OwnState, MatchingPrivateController>;

public:
    using State = OwnState;
    using Base::ChangeState;

protected:
    using Page = MatchingPrivateController::Page;

    void OnAwake() override {
        Base::OnAwake();
        ChangeState(State::INIT);
    }

    virtual State StateBeforeGames() const = 0;  // the page before that of the mini-games

    void StartPrivateState() {
        using Monitor = MathingFriendSettingRoomMonitor;
        const Page games = this->GAME_PAGE, confirm = this->CONFIRM_PAGE;
        switch (this->m_state) {
            case State::CREATE_ROOM_SELECT_MINIGAME:
                this->ShowPage(games,
                               Bind(this,
                                    [this, games] {
                                        // With too few games the page stays open under its
                                        // message, and OK can be pressed again.
                                        if (this->AcceptMiniGames())
                                            Leave(games, State::CREATE_ROOM_CONFIRM)();
                                    }),
                               Leave(games, StateBeforeGames()));
                break;
            case State::CREATE_ROOM_CONFIRM:
                // Filled in before the page appears, from the same choices that CreateRoom reads
                // again later.
                this->m_monitor->SetRoomData(this->GetFriendRoomData(), Monitor::MsgType::CREATE);
                // The way back is settled when the page opens: to the mini-games if they were
                // picked by hand, otherwise to the page before them.
                this->ShowPage(confirm, Leave(confirm, State::CREATE_ROOM),
                               Leave(confirm, this->IsGameSelect() ? State::CREATE_ROOM_SELECT_MINIGAME
                                                                   : StateBeforeGames()));
                break;
            case State::IN_LOBBY: this->StartRoutine(this->ConnectLobby()); break;
            case State::REMATCHIG: this->StartRoutine(this->Rematch()); break;
            case State::WAIT_MATCHING: this->SetStateWaitMatching(); break;
            case State::SET_GAME: this->m_monitor->gameObject().SetActive(false); break;
            case State::WAIT_RE_MINIGAME:
                this->HideMonitor();
                this->RememberRoom();
                break;
            case State::TO_MENU:
                *this->RematchingFlg = false;
                this->SetInterstitials();
                break;
            // Without a result viewer there was no result on this phone, so Rematch is told to
            // look for the lost room under its remembered name.
            case State::TO_REMATCH:
                *this->RematchingFlg = true;
                *this->ReturningFlg = !this->m_viewerResult;
                break;
            default: break;
        }
        // Reached by the states handled above too, after their own step.
        this->StartMatchState();
    }

    // What a page's button does.
    Action<> Leave(Page page, State next) {
        // Everything is captured by value, because the button is pressed long after Leave has
        // returned. The state changes once the page has gone.
        return Bind(this, [this, page, next] {
            this->HidePage(page, Bind(this, [this, next] { ChangeState(next); }));
        });
    }

    void ChangeStateInLobby() override { ChangeState(State::IN_LOBBY); }
    void ChangeStateRematching() override { ChangeState(State::REMATCHIG); }
};

}  // namespace game
