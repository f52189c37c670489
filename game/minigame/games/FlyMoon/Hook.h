// The grappling gun on the astronaut's belly: it comes out, and shoots its hook up to the moon.
#pragma once
#include "game/minigame/framework/toolbox/Pictures.h"

namespace engine {
class UIPanel;
}

namespace game::flymoon {

class Hook : public Component {
public:
    void Build(Pictures& pictures, Order astronautPanel);
    void Reset();
    // Up to `target`, a place in the world. Waits for `isAimed`, but not for ever.
    Routine HookAnimation(float time, Vec3 target, std::function<bool()> isAimed);
    void HoldOn();             // the hook is in the moon; only the rope is seen
    void ShowHand(bool show);  // his hand in front of the rope
    GameObject* HookObject() const { return &hook->gameObject(); }

private:
    void Load(float length);
    void HangRopes();

    Ref<UIPanel> gunPanel, ropePanel;
    Ref<GameObject> gunPanelObj, ropePanelObj;  // what moves inside them
    Ref<CommonSprite> shot_gun, hook, rope[3], astronaut_hand;
    Order m_behindAstronaut = 0;
    float m_ropeLength = 0.0f;
};

}  // namespace game::flymoon
