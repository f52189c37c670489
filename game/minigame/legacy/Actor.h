// A smaller thing that lives on its own: debris, a drop, somebody who passes by. What it shows stands below
// its own object and goes with it. Made with Videz1Controller::makeAct().
//
//     class Drop : public Actor {
//         void Run() override {  // 60 times a second
//             transform().SetLocalPosition(transform().LocalPosition() - Vec3(0, m_speed));
//             if ((m_speed += 0.4f) > 20) End();
//         }
//         float m_speed = 0;
//     };
#pragma once
#include "engine/kernel/Component.h"
#include "engine/kernel/GameObject.h"
#include "game/Game.h"

namespace game {

class Actor : public Component {
public:
    virtual void Run() = 0;
    void End() { gameObject().Destroy(); }  // also from outside, also in the middle of a step
};

}  // namespace game
