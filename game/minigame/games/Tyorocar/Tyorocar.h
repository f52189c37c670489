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
}  // namespace game

namespace game::tyorocar {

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

    void OnLateFrame() override;

private:
    Course CourseOf(int32_t playerIndex) const;
    void SetCourse(int32_t playerIndex);  // and the borders that belong to it
    void ResetScene();
    Routine Threaten();
    Routine PanToStart();

    Routine Play();
    float Pull();  // how far the car would come now
    bool HasEnded();
    void ShowPull(float progress_);
    Routine Run();

    Routine ShowPracticeResult();
    void ShowHint(bool on);

    Ref<Classroom> m_room;
    Ref<Gang> m_gang;
    Ref<Arrow> arrow;
    Ref<CommonSprite> m_white, telopFukidashiObj, goalDistanceViewer;
    Ref<CommonLabel> goalDistanceLabel;
    SpeechPlate fukidashi_senpai;
    Ref<ConcentrationLineObject> concentrationLine;
    Course m_course;
    Grip m_grip;
    float m_carX = 0.0f, m_clickX = 0.0f;
    bool m_follows = false;  // the camera, the car
};

}  // namespace game::tyorocar
