// The chicken race: two wrecks roar towards a fence above the sea. One tap brakes, and the car stands a
// braking distance later; the nearer to the fence, the braver. Each turn is a practice and then the run that
// counts.
//
// The player's phone measures where he braked and tells the others, whose copies of his car brake there. The
// rival's car is the same on every phone: it would stop right at the fence.
#pragma once
#include <vector>

#include "game/minigame/framework/MiniGameBaseTemplete.h"
#include "game/minigame/framework/effects/UIEffect_Explode.h"
#include "game/minigame/framework/effects/UIEffect_Smork.h"
#include "game/minigame/framework/toolbox/AverageDeltaTime.h"
#include "game/minigame/framework/toolbox/ExCamera.h"
#include "game/minigame/framework/viewers/LastMetreViewer.h"
#include "game/minigame/games/ChickenRace/Car.h"
#include "game/minigame/games/ChickenRace/Course.h"
#include "game/minigame/games/ChickenRace/MiniMap.h"
#include "game/minigame/games/ChickenRace/PracticeResult.h"
#include "game/minigame/games/ChickenRace/SpeedMeter.h"
#include "game/minigame/games/ChickenRace/StreamLine.h"

namespace game {
class PerformancePlayingInfoViewer;
}

namespace game::chickenrace {

class ChickenRace : public MiniGameBaseTemplete {
public:
    ENUM(SendKey, STOP_PRACTICE = 0, STOP = 1);  // where the active player brakes

    static constexpr float UNIT_CM = 100.0f, UNIT_M = 0.01f;  // metres to the course's units and back
    static constexpr float CAMERA_DISTANCE_CAR = 320.0f, CAMERA_DISTANCE_BRAKE = 256.0f;
    static constexpr float OVER_THE_ROOF = 42.0f;   // higher up, the rival is seen who has passed
    static constexpr float TRACKING_START = 0.05f;  // part of the way that the camera goes in a frame
    static constexpr Vec3 DEFAULT_CAMERA_POS{110.0f, 130.0f, -470.0f};
    static constexpr Vec3 DEFAULT_CAMERA_ANGLE{20.0f, -15.0f, 0.0f};

    static constexpr float maxSpeedRandomRatio = 0.1f;          // how much players' cars differ
    static constexpr float maxSpeeds[] = {0.0f, 0.0f, 180.0f};  // km/h after each phase of the start
    static constexpr float adjustRunningSpeed = 0.45f;          // the road is shorter than it feels
    static constexpr float brakingDistance = 20.0f;             // metres, of the fastest car
    static constexpr float brakingPower = 0.999f;

    static std::optional<Vec2> Finger();  // plays it well

    // --- For the cars ---

    float AverageFrame() const { return _averageDeltaTime.average; }
    SpeedMeter& speedMeter() { return _speedMeter; }
    UIEffect_Smork& smoke() { return effect_Smork; }

protected:
    void OnStep() override;
    void OnLateStep() override;
    void _OnDestroy() override;

    void SetStateInit() override;
    void ResetParam() override;
    void ResetParamForPractice() override;
    void SetShareData() override;

    Routine Briefing() override;
    Routine Play() override;
    Routine Result() override;
    Routine Result_Perfect() override { return RivalCrashes(); }
    Routine Result_Success() override { return RivalCrashes(); }
    Routine Result_Miss() override;
    Routine Result_Over() override;
    Routine Result_Information() override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    // What the master draws for a player.
    struct Drawn {
        float speedRatio;
        float brakePosPractice, brakePos;  // metres: where a car without its player brakes
    };

    // --- Build ---
    void BuildWorld();
    void BuildOverlays();
    void ResetCarParam();

    // --- A run ---
    Routine Announce();
    Routine Accelerate();
    Routine BrakeByTap();
    Routine BrakeLikeTheOthers();
    bool FindBrakePos();  // true once it is known where the active player's car brakes
    void TakeSubstitute();
    void SendPlayData();
    void RaisePitch();
    void Play_CameraCommon(float trackingRatio);  // -1: keeps the camera's own
    void SetCamera(Vec3 pos);                     // at once, and it stays
    float GetStopPosZ(float brakePos) const { return brakePos + m_car->brakingDistance(); }
    float ValueOf(float brakePos) const { return Course::LENGTH * UNIT_M - GetStopPosZ(brakePos); }
    float GetBrakePosZ(float value) const {
        return Course::LENGTH * UNIT_M - value - m_car->brakingDistance();
    }
    Drawn ActiveDrawn() const;

    // --- Endings ---
    Routine RivalCrashes();
    Routine EndPractice();
    Routine WhileRunning(Ref<Car> car, float cameraUp = 0.0f);
    void FollowLastMetre();
    void StartRivalAgain();
    Routine CarCrash(Ref<Car> car, Vec3 targetPos, float duration, bool changePipeDepth);
    void Explode();
    Routine SinkIntoPipe(float volume);
    Routine Comment(PracticeResult::ReciteType type);

    Course m_course;
    Ref<GameObject> m_world;  // "UI Root/Game"
    Ref<Car> m_car, m_rival;
    ExCamera m_camera;
    Ref<Camera> m_view;
    UIEffect_Smork effect_Smork;
    UIEffect_Explode effect_Explode;
    StreamLine m_streamLine;
    SpeedMeter _speedMeter;
    AverageDeltaTime _averageDeltaTime;
    Ref<MiniMap> m_miniMap;
    Ref<PracticeResult> m_practiceResult;
    Ref<CommonLabel> m_machineGuide;
    Ref<LastMetreViewer> m_lastMetre;

    bool _touch = false;
    float _recieveBrakePosZ = -1.0f;  // metres; -1: not known yet
    float m_lateTime = 0.0f;          // since a known brake point can't be shown in time any more
    float _cameraDistance = CAMERA_DISTANCE_CAR;
    float m_wideness = 0.0f;  // of the view, 1 at full speed
    float m_lookUp = 0.0f;    // after a car that flies, 1 at its highest
    bool _isCarCrashing = false;
    RoutineHandle m_crash;
};

}  // namespace game::chickenrace
