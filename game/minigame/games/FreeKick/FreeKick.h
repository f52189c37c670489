// The free kick. The last minute of a final: one flick past wall and keeper, as close as possible inside the
// left post.
#pragma once
#include <optional>
#include <string>

#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/games/FreeKick/Ball.h"
#include "game/minigame/games/FreeKick/Commentator.h"
#include "game/minigame/games/FreeKick/GoalNet.h"
#include "game/minigame/games/FreeKick/Keeper.h"
#include "game/minigame/games/FreeKick/Stadium.h"
#include "game/minigame/games/FreeKick/Wall.h"

namespace game {
class Arrow;
class ConcentrationLineObject;
class LastMetreViewer;
}  // namespace game

namespace game::freekick {

class GoalCaption;

class FreeKickController : public CommonMinigTempleteY {
public:
    // Of somebody who flicks the ball so that the shot has this progress, at so many design pixels a step.
    static std::optional<Vec2> Finger(float target, float speed = 35.0f);

    static constexpr int32_t MAX_RECORD = 900;  // of progress 0
    // Of those for whom the computer kicks
    static constexpr float SUBSTITUTE_LOWEST = 0.84f, SUBSTITUTE_HIGHEST = 0.93f;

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
    Routine ZuzubellAnimation() override;
    Routine OverAnimation() override;
    Routine GoalComesDown();
    Routine ViewResult() override;
    void OverrideRecord(int32_t playerIndex, float progress_) override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

    void OnStep() override;

private:
    void ResetScene();
    void PlaceActivePlayersBall();
    Routine FlickCoolBorder();
    void ShowArrow();

    // --- The flick ---

    bool IsFlicked();
    void CallFinger();
    void SetFlickPos();
    std::optional<Vec3> GetIntersectionWithGround(Vec2 finger) const;
    bool TouchesBall(Vec2 finger) const;
    Vec3 CalFlickDir() const { return Normalized(touchEndWorldPos - touchStartWorldPos); }

    // --- The endings ---

    Routine CommonAnimation();
    Routine KickAnimation();
    Routine CloseShotCall();
    Routine FadeWallOut();
    Routine ShowLastMetre(float time);
    void MoveIn(Vec3 place, float distance);  // the camera, so that this place is above the booth
    Routine KeeperCatches();
    Routine HitsWall();
    Routine GoesWide();
    Routine Comment(size_t group, float firstWait, float secondWait, MyTween::Easing easing = {});
    std::string Line(size_t group, size_t index);
    void ShowEffectHit(Vec3 pos);
    void StopMusic(float fade);

    Ref<GameObject> m_pitch;  // its units are design pixels
    Ref<Stadium> m_stadium;
    Ref<GoalNet> m_net;
    Ref<Keeper> m_keeper;
    Ref<Wall> m_wall;
    Ref<Ball> m_ball;
    Ref<CommonSprite> effect_hit;
    Ref<Commentator> m_commentator;
    Ref<GoalCaption> m_caption;
    Ref<CommonLabel> aimPostLabel;
    Ref<Arrow> arrow;
    Ref<ConcentrationLineObject> concentrationLine;
    Ref<GameObject> confettiObj;
    Ref<LastMetreViewer> m_lastMetre;  // of ball and post

    // The flick at hand
    bool _isTap = false;
    int m_finger = 0;                           // that kicks
    Vec3 touchStartWorldPos, touchEndWorldPos;  // on the ground
    Vec3 touchStartScreenPos, touchEndScreenPos;
    double touchStartTime = 0.0;
    float flickAmount = 0.0f, flickSpeed = 0.0f;  // design pixels, and these a second

    Vec3 playerFlickDirection;
    bool isShootFailure = false;  // too slow
    RoutineHandle m_wallFade, m_delayed, m_nearing;
};

}  // namespace game::freekick
