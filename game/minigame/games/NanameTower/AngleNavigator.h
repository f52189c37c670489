// Two arrows from the tower's foot, one along the ground and one along an angle, with its degrees: blue for
// where the tower stands, red for where it should.
#pragma once
#include "game/minigame/games/NanameTower/Tower.h"

namespace game::nanametower {

class AngleNavigator : public Component {
public:
    static AngleNavigator* Create(Tower& tower, Pictures& pictures);
    void Show(float towerAngle, bool isTarget);
    void Hide();
    // The same for 2.1 seconds, the degrees with a tick. A tower that has gone too far never shows its
    // target's angle.
    Routine Answer(float towerAngle, bool isTarget, bool isOver = false);

private:
    struct Arrows {
        Ref<GameObject> root, pivot;
        Ref<CommonLabel> label;
    };
    Arrows Build(Pictures& pictures, std::string color, std::string_view picture, Color text);

    Ref<Tower> m_tower;
    Arrows m_red, m_blue;
};

}  // namespace game::nanametower
