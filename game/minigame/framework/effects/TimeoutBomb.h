// The bomb that counts down while a player must act: it slides in from a corner, its fuse burns, it reddens,
// flies to where it will go off, and goes off when its owner allows it.
//
//     m_bomb = TimeoutBomb::CreateObject(&panel);
//     m_bomb->Init();
//     m_bomb->SetBombDirection(TimeoutBomb::BombDir::LEFT);
//     m_bomb->SetBombPos(TimeoutBomb::BombPos::TOP_RIGHT);
//     m_bomb->SetCount(5);
//     m_bomb->StartAnimation(0.0f);
//     ... if (m_bomb->timeoutFlg) m_bomb->startExpFlg = true;  // 6 s later: bang; else it waits there
//     ... m_bomb->FinishAnimation();                           // the player was in time: away with it
#pragma once
#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonSprite;

class TimeoutBomb : public Component {
public:
    ENUM(BombPos, BOTTOM_RIGHT = 0, BOTTOM_LEFT = 1, TOP_RIGHT = 2, TOP_LEFT = 3);
    ENUM(BombDir, UP = 0, DOWN = 1, RIGHT = 2, LEFT = 3);  // to the sides it slides in vertically

    static TimeoutBomb* CreateObject(GameObject* parent);  // hidden until StartAnimation()
    void Init();

    void SetDepth(Order sortingOrder = 0);
    void SetLayer(int32_t layer);
    void SetCount(int32_t count);         // seconds, at most 9; 5 at first
    void SetFuseLength(float scaleRate);  // 1 at first; games use 0.5
    void SetBombDirection(BombDir dir);
    void SetBombPos(BombPos pos);                                   // the corner from which it comes
    void SetBombPos(Vec3 position);                                 // right there, only for now
    void SetExplosionPos(Vec3 position) { bombExpPos = position; }  // the middle of the screen at first

    void StartAnimation(float delay);  // from the beginning, also when it runs
    void FinishAnimation();            // puts it away in 0.4 s
    void StopSe();
    void ExecDelay(float delay, Action<> callback);
    bool IsCountDownFast() const { return forcedExpFlg; }

    int32_t countDown = 5;
    bool isStarted = false;
    bool isFinished = false;  // gone off or put away
    bool timeoutFlg = false;  // the time is up, and the bomb is where it goes off
    bool isPlayBoom = false;
    bool forcedExpFlg = false;  // set by the owner: three times as fast from now on
    bool startExpFlg = false;   // set by the owner, and left to him: may go off when the time is up
    bool isVibration = false;   // the phone shakes with it
    float expDelay = 0.0f;      // before it leaves for where it goes off

private:
    void Generate();
    void Reset();  // everything as before the next run
    float Speed() const { return forcedExpFlg ? 3.0f : 1.0f; }

    Routine CountDown(float delay);
    Routine FlyToExplosion();
    Routine Explode();
    Routine PutAway();
    Routine FlickerSpark();
    void ShowFuse(float left);  // 1 is all of it
    void ShowNumber(int32_t number, bool isFirst, bool withTick);

    bool _isFinishing = false;
    bool _isVertical = false;
    BombPos tmpBombPos = BombPos::BOTTOM_RIGHT;
    int32_t initFuseHeight = 0, tmpFuseHeight = 0;
    Vec3 bombExpPos, waitBombPos, startBombPos;
    RoutineHandle m_countDown;

    Ref<GameObject> m_container, m_boom;
    Ref<CommonSprite> m_bomb, m_fuse, m_number, m_spark;
};

}  // namespace game
