// The crane that brings the pillar: a cart with an arm of two joints, and at its end a clamp with two hands.
#pragma once
#include "game/core/MyTween.h"
#include "game/minigame/framework/effects/SmorkManager.h"
#include "game/minigame/games/ZazavuzOredu/Pictures.h"

namespace game::zazavuzoredu {

class Crane : public Component {
public:
    static Crane* Create(GameObject& field, SmorkManager& smoke);

    GameObject& objCramp() const { return *obj_Cramp; }  // what hangs in it
    Routine Drive(Vec3 pos, float time, float delay = 0.0f);
    Routine Reach(Vec3 pos, float time, MyTween::Easing easing);  // the clamp, from the cart's middle
    void Place(Vec3 pos, Vec3 cramp);
    Routine HandOpen(float time, float delay = 0.0f) { return MoveHands(60.0f, time, delay); }
    Routine HandClose(float time, float delay = 0.0f) { return MoveHands(45.0f, time, delay); }

private:
    void OnFrame() override;
    Routine MoveHands(float distance, float time, float delay);

    SmorkManager* smorkManager = nullptr;  // the controller's, which outlives all that is below it
    Ref<GameObject> obj_Cramp;
    Ref<CommonSprite> obj_Body, obj_HandL, obj_HandR, obj_ArmA, obj_ArmB;
    Vec3 beforePos;
};

}  // namespace game::zazavuzoredu
