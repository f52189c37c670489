// The train stop: each player drives a commuter train into the terminus. One tap brakes it, and it comes to
// rest a braking distance later; the nearer to the stop mark, the braver, and behind the mark the line ends.
// Each turn is a practice and then the run that counts.
//
// What the driver has left to the mark drives everything. His phone measures where he brakes and tells the
// others, whose trains wait in the tunnel until they know. One unit is four and a half metres.
#pragma once
#include <vector>

#include "game/minigame/framework/MiniGameBaseTemplete.h"
#include "game/minigame/framework/toolbox/AverageDeltaTime.h"
#include "game/minigame/framework/viewers/LastMetreViewer.h"
#include "game/minigame/games/Densyado/CameraManager.h"
#include "game/minigame/games/Densyado/Console.h"
#include "game/minigame/games/Densyado/RavazuDu_KeyInput.h"
#include "game/minigame/games/Densyado/Station.h"
#include "game/minigame/games/Densyado/Train.h"

namespace engine {
class TextureWidget;
}

namespace game {
class CommonLabel;
class ConcentrationLineObject;
class UIFukidashiObject;
}  // namespace game

namespace game::densyado {

class RavazuDu : public MiniGameBaseTemplete {
public:
    ENUM(SendKey, BRAKE_PRACTICE = 0, BRAKE = 1);  // where the active player brakes

    static constexpr float TRAIN_START_RANGE = 40.0f;  // where every run begins
    static constexpr float MAP_PARTS_LENGTH = Station::PIECE_LENGTH;
    static constexpr int32_t TRAIN_DEFAULT_LOOP_BLOCK = 6;
    static constexpr float TAP_RANGE = 25.0f;             // earlier taps don't count
    static constexpr float SIDE_ACTIVE_TRAIN_POS = 7.0f;  // farther away, the side view doesn't reach
    static constexpr float SEND_OVER_POS_Z = -100.0f;
    static constexpr float PLAYDATA_TO_RECORD_VALUE = 45.0f;
    static constexpr float UNIT_CM = 450.0f, RECORD_CM = 10.0f;

    static constexpr float _maxSpeed_kph = 28.0f;
    static constexpr float _speedRatio_Min = 0.8f;
    static constexpr float _brakingDistance_Max = 15.0f;
    static constexpr float _brakingPower = 0.72f;

    static std::optional<Vec2> Finger();  // plays it well

protected:
    void OnStep() override;

    void SetStateInit() override;
    void ResetParamForPractice() override;
    void SetShareData() override;

    Routine Briefing() override;
    Routine Play() override;
    Routine Result() override;
    Routine Result_Perfect() override { return Arrive(Train::RESULT_TYPE::PERFECT); }
    Routine Result_Success() override { return Arrive(Train::RESULT_TYPE::SUCCSESS); }
    Routine Result_Miss() override { return Arrive(Train::RESULT_TYPE::MISS); }
    Routine Result_Over() override;
    Routine Result_Information() override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    // What the master draws for a player.
    struct Drawn {
        float speedRatio;
        float brakePosPractice, brakePos;  // where a train without its player brakes
    };

    Drawn ActiveDrawn() const;

    // A value is what is left at rest, a brake position what was left when the brake began.
    float BrakingDistance() const { return _brakingDistance_Max * ActiveDrawn().speedRatio; }
    float GetPlayData(float brakePos) {
        return SetZeroPlayData(ConvertToFixedDecimal(brakePos) - BrakingDistance());
    }
    float GetBrakePos(float value) const { return BrakingDistance() + value; }
    // Where a value is shown: grades stand apart from each other.
    float GetAdjustPos(float value) const;
    static float AdjustPos(float distance);  // far away the train runs through the same piece again and again
    void PlaceTrain(float distance) { m_train->pos.z = AdjustPos(distance); }

    // --- Screens (Screens.cpp) ---
    void BuildScreens();
    void BuildSideView(GameObject& ui);
    void BuildLedBoard(GameObject& ui);
    void BuildOverlays();
    void FitWindow();
    void ResetScreens();
    void SetTapEnable(bool enable);
    void TrainCommonExec(float distance, bool display, bool ledBoard);
    void ShowSideView(bool show);
    void BuildLastMetre(GameObject& ui);
    void EndLastMetre(float value);
    void ShowSignboard(float distance);
    void SetBrakeTxtActive();
    Routine LedBord();

    // --- A run (Run.cpp) ---
    void StartRunning();
    Routine _StartRunning();
    Routine Announce();
    bool BrakeByTap();
    bool BrakeLikeTheOthers();  // true once the train is where the active player braked
    void TakeSubstitute();
    void SendBrake(float brakePos, float value);

    // --- Endings (Endings.cpp) ---
    Routine Brake(float value);
    Routine ShowDriverComment();
    Routine Arrive(Train::RESULT_TYPE type);
    Routine BoreEverybody();
    Routine SnailOvertakes();
    Routine PassengerYawns();
    Routine ChickComes();
    void PlaceAhead(SpriteRenderer& somebody, float side, float height, float ahead);
    Routine SideCameraToDoor(float time);
    Routine EndPractice();

    // --- Coming back ---
    void PlaceForReEntry();

    Ref<Train> m_train;
    Ref<SpriteRenderer> m_signboard, m_chick, m_snail, m_yawner;
    Ref<GameObject> m_brakeTxt;
    Ref<Camera> m_sideCamera;
    Ref<CameraManager> _sideCameraManager;
    Ref<Console> _console;
    Ref<TextureWidget> m_screen, m_subScreen;
    Ref<CommonSprite> m_sideEdges[2];
    Vec2 m_view;  // that all is fitted to
    Ref<GameObject> m_subDisplay, m_ledBoard;
    Ref<SpriteRenderer> mainScreenFadeSp;
    Ref<UIFukidashiObject> m_driverFukidashi;
    Ref<ConcentrationLineObject> m_concentrationLine;
    Ref<LastMetreViewer> m_lastMetre;  // between the side view and the console
    Ref<RavazuDu_KeyInput> m_keyInput;

    AverageDeltaTime _averageDeltaTime;
    float _speed = 0.0f, _maxSpeed_mps = 0.0f;  // units a second
    float _goalDistance = TRAIN_START_RANGE;    // to the stop mark
    float m_startDistance = TRAIN_START_RANGE;  // when the tap catcher was reset
    float _goalDistance_Receive = SEND_OVER_POS_Z;
    bool _isReceivePlayData = false;         // this phone knows where the active player braked
    float _brakeTextPosZ = SEND_OVER_POS_Z;  // where the practice's brake began, for the mark on the track
    bool _startRunningWait = false;          // the run may begin where the tunnel does
    RoutineHandle _startRunning, m_ledRoutine;
    double playStartTime = 0.0;
    bool _flg_SideCameraDisp = false, _flg_ShowLedBord = false;
    float _nextSignboardRange = TRAIN_START_RANGE;
};

}  // namespace game::densyado
