// The toy car as it was at first: on the cliff road of the chicken race. Pull it back, let go, and it should
// stop right before the fence, beside a rival who does as well as he thinks fit. Each turn begins with a
// practice. Matches play the newer game; this one is a scene for developers, "TyorocarOlder".
#pragma once
#include <optional>

#include "game/backstage/Tyorocar/Pull.h"
#include "game/backstage/net/RealtimeGameManagerCommon.h"
#include "game/minigame/framework/MiniGameBaseTemplete.h"
#include "game/minigame/framework/effects/UIEffect_Explode.h"
#include "game/minigame/framework/effects/UIEffect_Smork.h"
#include "game/minigame/framework/toolbox/AverageDeltaTime.h"
#include "game/minigame/framework/toolbox/ExCamera.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/ChickenRace/Course.h"
#include "game/minigame/games/ChickenRace/MiniMap.h"
#include "game/minigame/games/ChickenRace/PracticeResult.h"

namespace game {
class Arrow;
class TimeoutBomb;
struct MiniGame;
}  // namespace game

namespace game::tyorocarolder {

class Tyorocar : public MiniGameBaseTemplete {
public:
    static const MiniGame GAME;

    ENUM(SendKey, CAR_DRAGGING = 0, TIMEOUT = 2);  // of the active player, to the others

    // Of somebody who pulls the car back until it would stop so many metres before the fence.
    static std::optional<Vec2> Finger(float metres);

protected:
    void OnStep() override;
    void OnLateStep() override;
    void _OnDestroy() override;

    void SetStateInit() override;
    void SetShareData() override;
    void ResetParam() override;
    void ResetParamForPractice() override;

    Routine Briefing() override;
    Routine Play() override;
    Routine Timeout() override;
    Routine Result() override;
    Routine Result_Perfect() override;
    Routine Result_Success() override;
    Routine Result_Over() override;
    Routine Result_Information() override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    static constexpr Vec3 PULL_CAMERA{30.0f, 380.0f, -1400.0f};  // from above

    void BuildWorld();
    void BuildOverlays();
    GameObject* AddCar(std::string name, std::string_view picture);
    void AddMessages();
    RealtimeGameManagerCommon& pgmc();  // the game's messages, for texts that are built item by item
    void SetCamera(Vec3 pos);           // at once, and it stays
    static Vec3 BehindCar(float z) { return {30.0f, 215.0f, z - 540.0f}; }
    static void SetDepth(GameObject& car, Order depth);

    Routine PullBack();
    float PlaceUnderFinger() const;
    bool HasLetGo(float pull);
    float ValueOf(float pull) const;  // metres to the fence, below 0 beyond it
    float PlayedPull() const;
    float PlayedStop() const;
    void PlaceCar(float z);
    void ShowHint(bool on);
    Routine Drive();
    void StartRivalAgain();
    bool StepRival();  // false when he stands, or is over the fence
    void Puff(const GameObject& car, Vec3 move);

    Routine CarCrash(Ref<GameObject> car, Vec3 target);
    Routine Recite(chickenrace::PracticeResult::ReciteType type, std::string text);

    chickenrace::Course m_course;
    Pull m_pull;
    Ref<RealtimeGameManagerCommon> _pgmc;
    Ref<GameObject> m_world, m_car, m_rival;
    Ref<Camera> m_view;
    ExCamera m_camera;
    AverageDeltaTime m_frames;
    UIEffect_Smork effect_Smork;
    UIEffect_Explode effect_Explode;
    Ref<chickenrace::MiniMap> m_miniMap;
    Ref<chickenrace::PracticeResult> practiceResult;
    Ref<Arrow> m_arrow;
    Ref<TimeoutBomb> _timeoutBomb;
    Grip m_grip;
    Run m_run, m_rivalRun;
    float recieveCarPosZ = 0.0f, m_sentZ = 0.0f;
    float _timeoutCount = 0.0f;  // seconds left
    bool _timeout = false, m_isPulling = false;
};

}  // namespace game::tyorocarolder
