// A run of the train stop, from the tunnel to the brake: on the phone of the one who drives, and on all
// others.
#include <algorithm>
#include <utility>

#include "game/minigame/games/Densyado/Densyado.h"

namespace game::densyado {
namespace {

constexpr float FADE_TIME = 0.6f;
constexpr float HOLDING_RANGE = 35.0f;  // onlookers' trains wait behind it
constexpr float WATCHING_TIME = 8.0f;   // by then the driver has braked or passed the mark

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Through the tunnel, while cut-in and monitor are shown

void RavazuDu::StartRunning() {
    _startRunning.Stop();
    _startRunning = StartRoutine(_StartRunning());
}

// Again and again the same piece. It is left only where it begins anew, so that the run goes on without a
// jump.
Routine RavazuDu::_StartRunning() {
    const float start = _goalDistance;
    m_train->RunningSound(Train::RUNNINGSOUND_TYPE::RUNNING);
    _startRunningWait = false;
    while (true) {
        _goalDistance -= _speed * Time::Delta();
        const float before = m_train->pos.z;
        PlaceTrain(_goalDistance);
        if (before < m_train->pos.z) {
            _goalDistance = start;
            if (_startRunningWait) break;
        }
        TrainCommonExec(_goalDistance, false, false);
        co_await NextFrame();
    }
    _startRunningWait = false;
}

// ---------------------------------------------------------------------------------------------------------
// To the mark

Routine RavazuDu::Play() {
    SetBrakeTxtActive();
    co_await Announce();
    playStartTime = Time::Game();
    _startRunningWait = true;
    co_await Until([this] { return !_startRunningWait; });

    m_keyInput->Reset();
    m_startDistance = _goalDistance;
    _isReceivePlayData = false;
    const bool drives = MeasuresHere();
    if (!_isActivePlayer) ReceiveRunMessage();
    while (true) {
        if (_goalDistance > TAP_RANGE && std::exchange(m_keyInput->flg_Touch, false) && drives) {
            m_train->FlashLight();
            Sound(SeType::COMMON_CANCEL);
        }
        _goalDistance -= _speed * Time::Delta();
        if (_goalDistance < 0.0f) {
            _brakeTextPosZ = SEND_OVER_POS_Z;
            if (drives)
                SendBrake(SEND_OVER_POS_Z, SEND_OVER_POS_Z);
            else if (!IsReceivePlayData())
                SaveGamePlayData(_activePlayer_UserId, SEND_OVER_POS_Z, m_playMode(), false);
            break;
        }
        if (drives ? BrakeByTap() : BrakeLikeTheOthers()) {
            PlaceTrain(_goalDistance);
            m_train->SetTransform();
            if (drives || IsPractice()) _brakeTextPosZ = m_train->GetBrakePos();
            if (drives) SendBrake(_goalDistance, GetPlayData(_goalDistance));
            break;
        }
        PlaceTrain(_goalDistance);
        TrainCommonExec(_goalDistance, true, true);
        m_keyInput->flg_Touch = false;
        co_await NextFrame();
    }
    if (!IsPractice()) HideStatusViewer(0.0f);
    ChangeState(State::RESULT);
}

// Which run it is.
Routine RavazuDu::Announce() {
    if (IsPractice()) {
        co_await Seconds(0.3f);
        co_await AnnounceRun();
    } else {
        FadeOut(WHITE, FADE_TIME, EaseType::SineInOut);
        co_await Seconds(0.3f);
        co_await AnnounceRun(1.0f);
    }
}

// The moment of the tap counts, not where the last picture showed the train.
bool RavazuDu::BrakeByTap() {
    if (debSetResultControllType()) {
        const float target = GetBrakePos(DebPlayData(0.0f));
        if (_goalDistance > target) return false;
        _goalDistance = target;
    } else {
        if (!m_keyInput->flg_Touch) return false;
        _goalDistance = m_startDistance - _speed * m_keyInput->elapsedTime();
    }
    DeviceVibration();
    return true;
}

void RavazuDu::SendBrake(float brakePos, float value) {
    SendGamePlayData(_activePlayer_UserId, value, false);  // first, as in the chicken race
    SendRunMessage({ConvertToFixedDecimal(brakePos), ConvertToFixedDecimal(_brakeTextPosZ)});
}

bool RavazuDu::BrakeLikeTheOthers() {
    if (_isReceivePlayData) {
        if (_goalDistance >= _goalDistance_Receive) return false;
        _goalDistance = _goalDistance_Receive;
        _EndResultWaitSync();
        return true;
    }
    if (IsReceivePlayData()) {
        _isReceivePlayData = true;
        _goalDistance_Receive = GetBrakePos(ActivePlayerPlayData().m_playData);
        _EndResultWaitSync();
        return false;
    }
    if (_goalDistance < HOLDING_RANGE) _goalDistance += MAP_PARTS_LENGTH;  // the tunnel looks the same there
    if (!resultWaitSyncStart && m_keyInput->elapsedTime() > WATCHING_TIME)
        _StartResultWaitSync(SYNC_WAIT_START_DELAY);
    if (PlaysSubstitute() || WaitResultSyncTimeout()) TakeSubstitute();
    return false;
}

// All phones find the same value. Who is silent for too long goes past the mark.
void RavazuDu::TakeSubstitute() {
    const Drawn drawn = ActiveDrawn();
    const float beyond = (drawn.speedRatio - _speedRatio_Min) / (1.0f - _speedRatio_Min);  // up to 1
    _goalDistance_Receive = PlaysSubstitute()
                                ? SubstitutePlay(IsPractice() ? drawn.brakePosPractice : drawn.brakePos,
                                                 GetBrakePos(THRESHOLD_OVER - beyond - 0.1f))
                                : GetBrakePos(THRESHOLD_OVER - beyond);
    _isReceivePlayData = true;
    _EndResultWaitSync();
    SaveGamePlayData(_activePlayer_UserId, GetPlayData(_goalDistance_Receive), m_playMode(), false);
}

}  // namespace game::densyado
