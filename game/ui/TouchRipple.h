// Stars and rings where a finger touches the screen, over everything that is shown.
#pragma once
#include <vector>

#include "game/ui/CommonSprite.h"
#include "game/ui/UIRootSystem.h"

namespace engine {
class Camera;
}

namespace game {

class TouchRipple : public SystemComponent<TouchRipple> {
public:
    static constexpr std::string_view OBJECT_NAME = "TouchRipple";

    bool active = false;     // whether every new touch makes one
    bool isViewing = false;  // one is under way

    void Show();               // where the finger is
    void Show(Vec3 worldPos);  // a running one is taken over
    void Hide();
    Order SetDepth(Order depth = 0);  // gives the next free one

protected:
    void OnFrame() override;

private:
    void OnMade() override;
    Routine RippleAnimation(Vec3 worldPos);

    std::vector<Ref<CommonSprite>> _spStars;
    Ref<CommonSprite> _spCenter;  // not shown
    std::vector<Ref<CommonSprite>> _spCircles;
    RoutineHandle _rippleAnimation;
    Ref<GameObject> rippleObj;
    Ref<Camera> sysCamera;
};

}  // namespace game
