// A guard behind a door in the wall, who wonders.
#pragma once
#include <vector>

#include "game/minigame/games/VuzOder/Pictures.h"

namespace game {
class TalkBalloon;
}

namespace game::vuzoder {

class Guard : public Component {
public:
    static Guard* Create(GameObject& room, GameObject& front);  // his balloon stands in front of the spy
    void StandAt(Vec3 pos);                                     // one sees nothing but a joint in the wall
    void Reset();

    void LightUp();      // the lamp over the joint
    Routine OpenDoor();  // it appears, somebody knocks, it slides up
    Routine Ask();
    void ShowOpen();  // as after all that

private:
    Ref<GameObject> m_inside;
    Ref<CommonSprite> guard_door, guard_fukidashi, m_seam;
    Ref<TalkBalloon> m_talk;
};

}  // namespace game::vuzoder
