// The leaning tower. A goddess finds that it stands straight, and tourists sulk at its foot. Hold the tower,
// circle its foot with the finger until it leans as far as it may, and let go. A degree too much, and it
// falls.
#pragma once
#include <optional>

#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/NanameTower/Pictures.h"
#include "game/minigame/games/NanameTower/Rules.h"

namespace game {
class Arrow;
class GameObjectRewinder;
}  // namespace game

namespace game::nanametower {

class AngleNavigator;
class Crowd;
class Hostess;
class Scenery;
class Tower;

class NanameTowerController : public CommonMinigTempleteY {
public:
    // Of somebody who lets go when the tower has come so far.
    static std::optional<Vec2> Finger(float until);

    static constexpr float THRESHOLD_COOL_PERFECT = 0.9955f;  // from here on it is exactly the target
    static constexpr float PLAY_THRETHOLD = 0.02f;            // a pull that ends earlier was none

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
    Routine ViewResult() override;
    void OverrideRecord(int32_t playerIndex, float progress_) override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    // Sounds that loop.
    static constexpr SeType CREAKING = SeType::GIRISIEN_SE01, PULLING = SeType::GIRISIEN_SE02,
                            APPLAUSE = SeType::GIRI2_CRAZY_APPLAUSE_2;

    // --- Rules ---

    Target TargetOf(int32_t playerIndex) const;
    Target CurrentTarget() const { return TargetOf(playNumIdx()); }
    void SetEvalThreshold(int32_t playerIndex);
    std::string ReplaceTxt(std::string_view text) const;  // puts the target in

    // --- The scene ---

    void BuildAids();
    void AdjustCamera(float towerAngle);
    void ShowTowerAngle(float towerAngle);  // tower, earth and camera
    void SetNaviPanelPos(bool isShown, float time);
    void ShowAids(bool show);
    void StopPlaySounds();

    // --- The play ---

    bool IsTapRelease();  // the finger: true while it holds the tower
    void CallFinger();    // to the tower, when it goes down beside it
    float CalAngleWithHorizon() const;
    void TrackTouchPhase();
    void SwitchChibiPlayingWalk(bool isMoving);
    void OnTimeUp();
    Routine TimeupAnimation();

    // --- The endings ---

    Routine CommonAnimation();
    Routine Tremble();
    Routine DropDome();
    Routine TakePhotos();
    Routine SayVerdict();
    Vec3 KickOffset() const;
    Routine MoveToCrazyCamera(float time, float delay);
    Routine MoveCamera(Vec3 pos, float size, float time);
    void CollapseTower(float redTime);
    void OnFirstHit(float speed);

    Ref<GameObjectRewinder> m_rewinder;
    Ref<Scenery> m_scenery;
    Ref<Tower> m_tower;
    Ref<AngleNavigator> m_navigator;
    Ref<Crowd> m_crowd;
    Ref<Hostess> m_hostess;
    Ref<Arrow> m_arrow;
    RoutineHandle m_wobble;
    Ref<CommonSprite> m_dome;   // comes towards us out of the dust
    Ref<CommonSprite> m_flash;  // of a tourist's camera
    Ref<CommonSprite> angleNavigator_side;
    Ref<CommonLabel> angleNavigatorLabel_side;
    Ref<GameObject> fukidashiTelopObj;
    std::vector<Pictures::Red> red_fill;

    Grip m_grip;
    float currentTowerAngle = 0.0f;
    float startTapAngle = 0.0f;      // the finger's direction from the foot when it grabbed
    bool m_isHeld = false;           // by the finger, now
    bool _isEnabledRelease = false;  // letting go ends the play
    bool m_isMoving = false;         // the finger, wherever it is
    Vec2 m_moved;                    // pixels since it counted as moving last
    float m_restTime = 0.0f;         // seconds since then
    bool m_isCrowdWalking = false;
    bool isRunningTimeupAnimation = false;
};

}  // namespace game::nanametower
