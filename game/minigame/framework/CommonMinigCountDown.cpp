// The second template's count-down: every phone of a turn runs its own, with a bomb for the last seconds.
#include <algorithm>

#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"

namespace game {
namespace {

// With GiveTime(10, ...) the player's phone counts 10 seconds and an onlooker's 12, so his own
// time-out has two seconds to arrive before theirs runs out.
constexpr int32_t WATCHING_TIME = 2;  // onlookers' phones hear of him a little later

}  // namespace

void CommonMinigTempleteY::StartTimeoutWatch() { timeoutWatch.Restart(); }
void CommonMinigTempleteY::StopTimeoutWatch() { timeoutWatch.Reset(); }
bool CommonMinigTempleteY::isTimeout() const { return timeoutWatch.Milliseconds() > timeoutMiliSec(); }
bool CommonMinigTempleteY::isOperable() const { return isActivePlayer() && _isOperable; }
bool CommonMinigTempleteY::ForcedBombExp() const { return timeoutBomb->forcedExpFlg; }
void CommonMinigTempleteY::SetForcedBombExp(bool on) { timeoutBomb->forcedExpFlg = on; }
bool CommonMinigTempleteY::StartBombExp() const { return timeoutBomb->startExpFlg; }
void CommonMinigTempleteY::SetStartBombExp(bool on) { timeoutBomb->startExpFlg = on; }

// The action given here replaces that of the turn before, and EndStateStartGame(true) is added to
// it, so when time is up the game state still gets to a result even if the game's own action does
// nothing about it.
void CommonMinigTempleteY::GiveTime(int32_t seconds, Action<> onTimeUp) {
    timeoutSec = isActivePlayer() ? seconds : seconds + WATCHING_TIME;
    onInoperableAction = std::move(onTimeUp);
    onInoperableAction += Bind(this, [this] { EndStateStartGame(true); });
    StartCountDown(true);
}

void CommonMinigTempleteY::StartCountDown(bool isViewResult) {
    StopCountDown();
    m_countDown = StartRoutine(CountDown(isViewResult));
}

// Ends the routine, the bomb, the watch and a wait for the other phone's result together, and may
// be called when none of them runs. isBombEnd tells UpdateSync() that there is no bomb left to set
// off.
void CommonMinigTempleteY::StopCountDown() {
    m_countDown.Stop();
    timeoutBomb->FinishAnimation();
    timeoutWatch.Stop();
    _EndResultWaitSync();
    isBombEnd = true;
}

void CommonMinigTempleteY::ResetCountDown() {
    ResetWaitSync();
    StopCountDown();
    // Must follow StopCountDown(), which sets isBombEnd to true.
    isOperated = isBombExp = isBombStart = isBombEnd = false;
    m_pull = {};
    _isOperable = true;
    SetForcedBombExp(false);
}

Routine CommonMinigTempleteY::CountDown(bool isViewResult) {
    // Never shorter than the bomb's own count, or the bomb would have to start with part of its
    // seconds gone.
    timeoutSec = std::max(timeoutSec, COUNTDOWN_TIME);
    m_secondsLeft = timeoutSec;
    m_bombStartTime = static_cast<float>(Time::Game());
    SetStartBombExp(false);
    isBombStart = isBombEnd = false;
    StartTimeoutWatch();

    while (true) {
        if (IsQuietEnd()) {
            StopCountDown();
            co_return;
        }
        // The order matters: a forced explosion is found and carried out first, then the bomb's
        // own end is looked at, and only after both does the loop ask whether to leave. isBombExp
        // keeps Explode() to a single call.
        ForceExplosion();
        if (!isBombExp && ForcedBombExp()) {
            Explode();
            RecvCallBack_SetActive(PlayKey(m_playMode()), false);
        }
        if (!isBombExp && timeoutBomb->timeoutFlg) OnBombTimeout();
        if (isBombExp) break;
        // With timeoutSec 10, m_secondsLeft falls from 10 to 9 just after the start, and to 8 once
        // 1000 ms have passed. The bomb check comes before the decrement, so the bomb appears when
        // COUNTDOWN_TIME seconds are really left. After a long frame it catches up by one second a
        // frame.
        if (timeoutWatch.Milliseconds() > int64_t{timeoutSec - m_secondsLeft} * 1000) {
            if (m_secondsLeft <= COUNTDOWN_TIME && !isBombStart) ShowBomb();
            --m_secondsLeft;
        }
        co_await NextFrame();
    }

    if (isViewResult) HideViewer(0.0f);
    co_await Until([this] { return !timeoutBomb->gameObject().ActiveSelf(); });  // it has gone off
    // This goes through StopCountDown(), which stops this very routine, so it has to stay the last
    // step.
    if (isViewResult) ForcedResultTimeout();
}

// In some games nobody is blown up while he is still at it: the game takes the value that he has reached.
bool CommonMinigTempleteY::IsQuietEnd() const {
    // On the player's phone he must have operated and the bomb have run down; on the others it is
    // enough that his play is there and no time-out was told.
    if (isTimeoutWithExp) return false;
    if (isActivePlayer()) return isOperated && isBombStart && timeoutBomb->timeoutFlg;
    return !receiveTimeout() && ContainPlayData();
}

// What the player's own phone has told, and the last resort when it tells nothing.
void CommonMinigTempleteY::ForceExplosion() {
    if (isBombStart && static_cast<float>(Time::Game()) - m_bombStartTime > FORCED_EXP_RESULT_TIME)
        SetForcedBombExp(true);
    // While seconds remain, a time-out told by the player's phone sets off the bomb early. Later
    // than that, OnBombTimeout() deals with it.
    if (receiveTimeout() && m_secondsLeft > 0) SetForcedBombExp(true);
}

void CommonMinigTempleteY::Explode() {
    isBombExp = true;
    _isOperable = false;
    SetStartBombExp(true);
    onInoperableAction();
}

// Runs every frame from the bomb's end until it explodes. The player's phone decides alone and
// tells the others; they explode only on its word and until then wait for it, starting that wait
// once.
void CommonMinigTempleteY::OnBombTimeout() {
    if (isActivePlayer()) {
        if (isPlayerReconnected()) return;
        TimeoutDict(m_playMode()).Set(m_turn.userId, true);
        SendRPC(SendKey::TIMEOUT, {m_turn.userId, static_cast<int32_t>(m_playMode())});
        Explode();
    } else if (receiveTimeout()) {
        Explode();
        _EndResultWaitSync();
    } else if (!resultWaitSyncStart) {
        _StartResultWaitSync();
    }
}

void CommonMinigTempleteY::ShowBomb() {
    isBombStart = true;
    m_bombStartTime = static_cast<float>(Time::Game());
    timeoutBomb->isVibration = isActivePlayer();
    timeoutBomb->StartAnimation(0.0f);
    ExecDelay(1.0f, Bind(this, [this] { RecvCallBack_SetActive(SendKey::TIMEOUT, !isActivePlayer()); }));
}

void CommonMinigTempleteY::ForcedResult(Evaluation evaluation) {
    m_eval = evaluation;
    if (evaluation == Evaluation::OVER) {
        progress = PROGRESS_OVER;
    } else if (evaluation == Evaluation::TIMEOUT) {
        progress = PROGRESS_TIMEOUT;
    } else {
        progress = m_resultDialog->Threshold(evaluation);
    }
    // Switched off before saving, so that a play arriving late can't replace the forced one.
    RecvCallBack_SetActive(SendKey::PLAYDATA, false);
    SavePlayData(m_turn.userId, progress, false, PlayMode::PRODUCTION);
    ChangeState(State::VIEW_RESULT);
}

void CommonMinigTempleteY::ForcedResultTimeout() {
    StopCountDown();
    ForcedResult(Evaluation::TIMEOUT);
}

// Without a result only the routine stops, and the state remains START_GAME. With one, the game
// has ten seconds to reach the result by itself; ViewResult() cancels the delayed change when it
// gets there first.
void CommonMinigTempleteY::EndStateStartGame(bool withToResult) {
    if (_m_state != State::START_GAME) return;
    if (!withToResult) return m_stateRoutine.Stop();
    m_delayedResult.Stop();
    m_delayedResult = ExecDelay(10.0f, Bind(this, [this] { ChangeState(State::VIEW_RESULT); }));
}

}  // namespace game
