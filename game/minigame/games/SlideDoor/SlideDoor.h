// The sliding door. A lord sleeps, a draught creeps in, and a ninja has to close his door: with one push that
// neither leaves a gap nor wakes him. Each turn begins with a practice push.
#pragma once
#include <optional>

#include "game/minigame/framework/OwnTurns.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/SlideDoor/Bear.h"
#include "game/minigame/games/SlideDoor/Room.h"
#include "game/minigame/games/SlideDoor/Rules.h"
#include "game/minigame/games/SlideDoor/SlideDoorDebug.h"

namespace game {
class Arrow;
class FingerMotionController;
class LastMetreViewer;
class TimeoutBomb;
}  // namespace game

namespace game::slidedoor {

class SlideDoorController : public OwnTurns<GamePlayData> {
public:
    // Of messages. READY and CORRECT_PLAY_FINISH are unused.
    ENUM(SendKey, READY = 0, READY_GAME = 1, PRACTICE_FINISH = 2, CORRECT_PLAY_FINISH = 3, DRAG_FUSUMA = 4,
         FLICK_FUSUMA_PRACTICEGAME = 5, FLICK_FUSUMA_GAME = 6, RESULT = 7);

    SlideDoorController();
    // Of somebody who pushes it by so many design pixels a step, and lets go.
    static std::optional<Vec2> Finger(float speed);

protected:
    void Init() override;
    void OnStep() override;
    void SetShareData() override;
    void ResetParam() override;
    void ResetForProduction() override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    void BuildUI();
    void AddDragReceivers();

    Routine SetStateStartSetAnime() override { return Before3DGameAnime(); }
    Routine StartGame() override { return PlayDoor(); }
    Routine Before3DGameAnime();
    Routine PlayDoor();  // the practice, and the push that counts
    Routine AwaitPush();
    void LeaveStageToLord();
    Routine ResultWaitDialog();
    Routine ViewResult() override;
    Verdict VerdictOf(const GamePlayData& play) const override;

    void FollowFinger();
    Routine TryAgain();
    void CallFinger();
    void EndPush();      // the finger has let go
    void Drag(float x);  // the door is in his hand, on every phone
    void LetGo();
    GamePlayData Substitute() const;
    int32_t SpeedLeaving(int32_t gap) const;         // tenths of a door unit
    std::optional<GamePlayData> ForcedPlay() const;  // only developers
    void ShowPrompt(bool on);
    void ShowHand(bool on);
    void MoveHand();
    void OnSlam();

    Ref<Room> m_room;
    Ref<Bear> zovuve;
    Ref<SlideDoorDebug> m_debug;
    Ref<TimeoutBomb> timeBomb;
    Ref<GameObject> fingerParent, m_prompt;
    Ref<FingerMotionController> m_fingerMotion;
    Ref<Arrow> m_arrow;
    Ref<LastMetreViewer> m_closeUp;  // door and post

    Grip m_grip;
    PushSpeed m_speed;
    RoutineHandle m_slidesBack;
    int32_t m_heldSteps = 0;
    float m_moved = 0.0f;  // by the finger, in design pixels
    float m_draggedTo = 0.0f, m_handWas = 0.0f;
    bool isTapEnable = false, m_isIdle = false;  // a finger that pushes nothing
    bool m_slides = false;
};

}  // namespace game::slidedoor
