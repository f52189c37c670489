// The arrow that shows where to swipe or look. Made hidden, set up, and switched on with its object.
//
//     m_arrow = Arrow::CreateObject(&field, false);
//     m_arrow->Init();
//     m_arrow->SetDirection(Arrow::Dir::UP, true);
#pragma once
#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class Arrow : public Component {
public:
    ENUM(Dir, UP = 0, DOWN = 1, RIGHT = 2, LEFT = 3);

    static Arrow* CreateObject(GameObject* parent, bool active);
    void Init();

    // `adjustPivot` sets it back by 25 units, so that it turns about its tip; otherwise it stays where it is.
    void SetDirection(Dir dir, bool adjustPivot);
    void AdjustPivot();
    void SetSpeed(float speed);
    void SetSortingOrder(Order sortingOrder);
    void SetLayer(int32_t layer);

    Ref<Animator> arrowAnim;

private:
    void Generate();

    Dir tmpDir = Dir::LEFT;
};

}  // namespace game
