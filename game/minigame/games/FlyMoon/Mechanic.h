// The one who pumps. He is bored, and announces disaster in the politest words.
#pragma once
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"

namespace game::flymoon {

class Mechanic : public Component {
public:
    static Mechanic* Create(GameObject& parent, Pictures& pictures);
    void SetInitPos(Vec3 pos);
    void Reset();  // back at his place, with his hands free

    // His words type themselves; then they stand for so long. Open, the balloon waits for the next words.
    Routine ShowFukidashi(std::string text, float time, Vec3 pos, float delay, bool close);
    void Push(bool push);
    void Blink(float delay);
    void Talk(float delay);
    void StopMechanicEyes();
    void StopMechanicMouth();
    Routine Leave();

private:
    Routine SwitchMechanicEyes(float delay);
    Routine SwitchMechanicMouth(float delay);
    void SetEyes(float alpha);
    void SetMouth(std::string_view picture);  // none: shut

    Ref<CommonSprite> mechanic, fukidashi;
    Ref<TalkBalloon> m_talk;
    Ref<CommonSprite> mechanicMouth[2], mechanicEyes[2];  // laid over the picture
    RoutineHandle switchMechanicMouth, switchMechanicEyes;
    Vec3 mechanicInitPos;
};

}  // namespace game::flymoon
