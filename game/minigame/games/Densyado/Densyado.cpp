/*
 * Sets up the train stop, begins its turns and brings a returning player back into one. A run is
 * described by a brake position, the distance left when the brake began, and by a value, the
 * distance left at rest; the player's braking distance separates the two. SetShareData() draws the
 * numbers, ActiveDrawn() reads them back in the same order, and speed and braking distance follow
 * from them. Grades come from the value, while the train on the screen rests where GetAdjustPos()
 * puts it.
 */
#include "game/minigame/games/Densyado/Densyado.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/viewers/UIPracticeViewer.h"
#include "game/sound/SoundManager.h"

namespace game::densyado {
namespace {

using enum ResultDialog::Type;
using State = MiniGameBaseTemplete::State;
// The borders have to rise from row to row, as GetAdjustPos() divides by the gap between
// neighbours. STOP_POS needs a row for each one here, and BORDER_GOOD counts on NICE staying at
// index 2.
constexpr MiniGameBaseTemplete::ResultStatus RESULTS[] = {
    {0.0f, 0.0f, 0.0f, State::RESULT_OVER, OVER},
    {0.4f, 1200.0f, 960.00006f, State::RESULT_PERFECT, CRAZY},
    {1.6f, 799.0f, 500.0f, State::RESULT_SUCCESS, NICE},
    {30.0f, 249.5f, 1.0f, State::RESULT_MISS, CHICKEN},
    {9999.0f, 1.0f, 1.0f, State::RESULT_MISS, CHICKEN},
};
constexpr float BORDER_GOOD = RESULTS[2].border;

// Where the best and the worst of each row come to rest on the screen.
struct Shown {
    float upper, lower;
};
constexpr Shown STOP_POS[] = {{0.0f, 0.0f}, {0.01f, 0.45f}, {1.45f, 1.95f}, {2.15f, 30.0f}, {22.0f, 45.0f}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void RavazuDu::SetStateInit() {
    _resultStatusList = RESULTS;
    _smallestRecord = 1.0f;
    m_practiceEnabled = true;
    gameObject().AddComponent<ViewRoot>();  // the cameras of other scenes don't see the station
    m_signboard = Station::Create(gameObject());
    m_train = Util::CreateObject<Train>(&gameObject(), "Train");
    BuildScreens();
    // Init() takes the console's object, so BuildScreens() has to come first.
    m_train->Init(_console->gameObject());
    BuildOverlays();
    SetRunMessage(SendKey::BRAKE_PRACTICE, SendKey::BRAKE, 3, Bind(this, [this](const MessageFields& fields) {
                      _isReceivePlayData = true;
                      _goalDistance_Receive = fields.Get(1, SEND_OVER_POS_Z);
                      _EndResultWaitSync();
                  }));
    m_recordUnit = ResultDialog::RecordUnit::M_F1;
    // One unit is 450 cm and a record step 10 cm, so a value of 2.0 is recorded as 90, which is
    // 9.0 m.
    SetPlayData2RecordVal(PLAYDATA_TO_RECORD_VALUE);
}

void RavazuDu::OnStep() {
    if (m_view != Vec2{static_cast<float>(width()), static_cast<float>(height())}) FitWindow();
    m_train->Exec();
    _console->Exec();
    _sideCameraManager->Exec();
    _averageDeltaTime.Count();
}

// ---------------------------------------------------------------------------------------------------------
// Values

float RavazuDu::GetAdjustPos(float value) const {
    // A value's place within its grade is carried over to that grade's stretch of the screen. Take
    // 1.0: it lies halfway from 0.4 to 1.6, so it is shown halfway from 1.45 to 1.95, at 1.70. Row
    // 0 has no lower neighbour, and its values come back unchanged.
    const int32_t row = GetResultListIndex(value);
    if (row <= 0 || row >= static_cast<int32_t>(std::size(RESULTS))) return value;
    const auto i = static_cast<size_t>(row);
    const float part = (value - RESULTS[i - 1].border) / (RESULTS[i].border - RESULTS[i - 1].border);
    return Lerp(STOP_POS[i].upper, STOP_POS[i].lower, part);
}

float RavazuDu::AdjustPos(float distance) {
    // REAL is a whole number of pieces, so the train jumps back to the same spot of a piece: 7.5
    // pieces away becomes 6.5.
    constexpr float REAL = MAP_PARTS_LENGTH * TRAIN_DEFAULT_LOOP_BLOCK;
    return distance <= REAL ? distance : REAL + std::fmod(distance, MAP_PARTS_LENGTH);
}

// A train whose player is away stops around the border of NICE.
void RavazuDu::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const float ratio = dice.Float(_speedRatio_Min, 1.0f);
        // Both draws are values at rest, from -0.4 to 1.84 in practice; the braking distance is
        // added to make them brake positions. At ratio 0.8 that is 12, so a value of 1.0 becomes
        // 13.0.
        const float practice = dice.Float(-0.25f * BORDER_GOOD, 1.15f * BORDER_GOOD);
        const float counted = DrawSubstitute(0.15f, 0.4f);
        const float braking = _brakingDistance_Max * ratio;
        SharePlayerValues({ratio, practice + braking, counted + braking});
    }
}

RavazuDu::Drawn RavazuDu::ActiveDrawn() const {
    return {.speedRatio = ActivePlayerValue(0, _speedRatio_Min, 1.0f),
            .brakePosPractice = ActivePlayerValue(1, 0.0f, TAP_RANGE),
            .brakePos = ActivePlayerValue(2, 0.0f, TAP_RANGE)};
}

// ---------------------------------------------------------------------------------------------------------
// A turn begins

void RavazuDu::ResetParamForPractice() {
    SetTapEnable(_isActivePlayer);

    _maxSpeed_mps = ActiveDrawn().speedRatio * _maxSpeed_kph / 3.6f;
    _speed = _maxSpeed_mps;
    _goalDistance = TRAIN_START_RANGE;
    _goalDistance_Receive = SEND_OVER_POS_Z;
    _nextSignboardRange = TRAIN_START_RANGE;
    _isReceivePlayData = _flg_ShowLedBord = false;

    m_train->pos = {0.0f, 0.0f, AdjustPos(_goalDistance)};
    m_train->ObjReset();
    m_train->_isActivePlayer = _isActivePlayer;
    m_train->SetAvaterTexture(PlayerHead());
    ResetScreens();
    _practiceViewer->Hide(true);
    StartRunning();
}

Routine RavazuDu::Briefing() {
    SoundManager::instance().PlayBgm(SoundManager::BgmType::GIRIGIRI);
    ShowStatusViewer(0.3f);
    co_await Seconds(0.2f);
    co_await ShowCutin(true, true);
    ChangeState(State::PLAY);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

// The practice's brake point and the value, as far as they are known.
void RavazuDu::PlaceForReEntry() {
    // The value is turned back into a brake position. The train has to stand there, with its
    // transform set, before the mark's place can be read off it.
    PlaceTrain(GetBrakePos(ActivePlayerPlayData2(PlayMode::PRACTICE).m_playData));
    m_train->SetTransform();
    _brakeTextPosZ = m_train->GetBrakePos();
    SetBrakeTxtActive();
    SetTapEnable(false);
}

Routine RavazuDu::ReconnectingPlayProduction() {
    PlaceForReEntry();
    return ReturnToPlay(SoundManager::BgmType::GIRIGIRI);
}

Routine RavazuDu::ReconnectingViewCutin() {
    PlaceForReEntry();
    return ReturnToCutin(SoundManager::BgmType::GIRIGIRI);
}

// As it looked after the run.
Routine RavazuDu::ReconnectingViewResult() {
    // The run begun by the reset must not go on driving the train that is placed here.
    _startRunning.Stop();
    co_await NextFrame();
    m_train->RunningSound(Train::RUNNINGSOUND_TYPE::NONE);
    PlaceForReEntry();
    const float value = PlayedValue();
    GetResult(value);
    _speed = 0.0f;
    // PlaceForReEntry() left the train at the practice's brake point; now it moves to its rest.
    // After an overrun that is the mark itself, as in Brake().
    const float stop = _result_Grade == OVER ? 0.0f : GetAdjustPos(value);
    PlaceTrain(stop);
    TrainCommonExec(stop, true, false);
    EndLastMetre(value);
    co_await NextFrame();
    if (_result_Grade == OVER) {
        m_train->Crash(true);
        _console->Break();
        co_await NextFrame();
        co_await SideCameraToDoor(0.5f);
        m_train->DoorOpen(Train::RESULT_TYPE::OVER);
        co_await Seconds(0.5f);
    } else if (_result_Grade != CHICKEN || stop < SIDE_ACTIVE_TRAIN_POS) {
        co_await SideCameraToDoor(0.5f);
        m_train->DoorOpen(_result_Grade == CRAZY  ? Train::RESULT_TYPE::PERFECT
                          : _result_Grade == NICE ? Train::RESULT_TYPE::SUCCSESS
                                                  : Train::RESULT_TYPE::MISS);
    }
    co_await FadeOutForReconnecting();
}

std::optional<Vec2> RavazuDu::Finger() {
    constexpr float RESPECT = 0.25f;  // units from the buffer
    const auto* game = GetSceneController<RavazuDu>();
    // At ratio 0.8 it taps from 12.25 on. A frame's way of some 0.1 units still leaves the value
    // between 0 and CRAZY's 0.4.
    if (!game || !game->MeasuresHere() || game->_goalDistance > game->GetBrakePos(RESPECT)) return {};
    return Vec2{375, 667};
}

}  // namespace game::densyado

namespace game {

// extern makes it visible to other files, which const alone would not.
extern constinit const MiniGame DensyadoGame{.scene = {"Densyado", MakeMiniGame<densyado::RavazuDu>},
                                             .finger = &densyado::RavazuDu::Finger};

}  // namespace game
