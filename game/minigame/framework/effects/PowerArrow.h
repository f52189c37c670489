// A gauge in the shape of an arrow: the stronger, the longer, thinner and redder; from half power on it
// trembles.
#pragma once
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class PowerArrow : public Component {
public:
    static PowerArrow* CreateObject(GameObject* parent, std::string name, bool active);
    // `length` is what full power adds to its width. Without a size it is 100 x 120 at rest.
    void Init(float length, Vec2 initSize = {});
    void SetMaxLength(float length) { stretchMaxLen = startArrowSize.x + length; }
    void SetSortingOrder(Order order);
    void Exec(float ratio);  // every frame while it is shown; 0 to 1

private:
    SpriteRenderer* AddPart(std::string_view name, std::string_view picture, Color color, Order order);

    Ref<GameObject> sprContainer;
    Ref<SpriteRenderer> bodySpr, frameSpr;
    Vec2 startArrowSize;
    float stretchMaxLen = 0.0f;
};

}  // namespace game
