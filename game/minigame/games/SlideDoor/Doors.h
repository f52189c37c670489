// The four doors between the player and the lord's room, seen from very near. One of them stands open; it is
// the one to push. Places are counted from where a run begins.
#pragma once
#include <algorithm>

#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/SlideDoor/Rules.h"

namespace game::slidedoor {

class Doors : public Component {
public:
    static constexpr float STEP_TIME = 0.03f;  // of a door that slides

    static Doors* Create(GameObject& panel3D);

    void Move(float x) { SetX(std::clamp(x, MOVE_LIMIT_L, MOVE_LIMIT_R)); }  // a finger drags it
    void SetX(float x);
    float X() const;

    Routine BringIn(bool isPractice);
    Routine SlideBack();                                          // after a push that was none
    Routine Slide(Glide door, bool isPractice, Action<> onSlam);  // until it rests
    Routine PracticeRefresh();
    void Fade(size_t door, float alpha, float time);
    void Hide();
    void ShowGuides(bool on);              // how far it can be dragged
    void ShowGhost(float x, float alpha);  // of a door that slides as it should

private:
    Routine KnockBack(float speed);

    struct Door {
        Ref<CommonSprite> panel, edge;
    };
    Door m_doors[4];  // from the left; the second one moves
    Ref<CommonSprite> guideLine_R, guidePlayArea, m_ghost;
};

}  // namespace game::slidedoor
