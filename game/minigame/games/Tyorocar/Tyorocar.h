// The toy car. Pull it back on a row of school desks and let go: it should stop just before the last edge,
// where the most dreaded senior sleeps. Each turn begins with a practice run.
#pragma once
#include <optional>

#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/Tyorocar/Classroom.h"
#include "game/minigame/games/Tyorocar/Gang.h"

namespace game {
class Arrow;
class ConcentrationLineObject;
class PowerArrow;
}  // namespace game

namespace game::tyorocar {

class StartTxt;

class TTyorocarController : public CommonMinigTempleteY {
public:
    // Of somebody who pulls the car back until it would stop there.
    static std::optional<Vec2> Finger(float target);

protected:
    void SetStateInit() override;
    void InitObj() override;
    void InitUI() override;
    void SetShareData() override;
    void GetShareData() override;
    void ResetParam() override;

    Routine StartSetAnime() override;
    Routine StartGame() override;
    Routine CoolAnimation() override;
    Routine GoodAnimation() override;
    Routine ZuzubellAnimation() override { return GoodAnimation(); }
    Routine OverAnimation() override;
    void OverrideRecord(int32_t playerIndex, float progress_) override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

    void OnLateStep() override;

private:
    static constexpr SeType SNORE = SeType::TSUPPARI_SE01;
    static constexpr float ZOOM_IN_CAMERA_SIZE = 1.5f;

    Course CourseOf(int32_t playerIndex) const;
    void SetCourse(int32_t playerIndex);  // and the borders that belong to it
    void ResetScene();
    Routine Threaten();
    Routine PanToStart();

    Routine Play();
    bool Pull();  // true while the finger holds the car
    void ShowPull(float progress_);
    Routine Run();
    void Snore();  // the louder the nearer the camera is to him

    Routine LookBack();
    Routine ShowPracticeResult();
    void EndRun();
    Routine LetBoasterTry();
    Routine HearBoaster();
    void ShowHint(bool on);
    void ShowPower(bool on);

    Ref<Classroom> m_room;
    Ref<Gang> m_gang;
    Ref<Arrow> arrow;
    Ref<PowerArrow> powerArrow;
    Ref<StartTxt> startTxt;
    Ref<GameObject> telopFukidashiObj;
    Ref<CommonSprite> m_white, goalDistanceViewer;
    Ref<CommonLabel> goalDistanceLabel;
    SpeechPlate fukidashi_senpai;
    Ref<ConcentrationLineObject> concentrationLine;
    Course m_course;
    Grip m_grip;
    RoutineHandle m_play;
    float m_pulled = 0.0f, m_grabX = 0.0f;  // the finger where the pull would be 0
    float m_carX = 0.0f, m_clickX = 0.0f;
    bool m_follows = false;  // the camera, the car
};

}  // namespace game::tyorocar
