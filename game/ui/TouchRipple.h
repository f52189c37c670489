// Stars and rings where a finger touches the screen, over everything that is shown.
#pragma once
#include <vector>

#include "engine/kernel/PerPhone.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class Camera;
}

namespace game {

class TouchRipple : public Component {
public:
    static TouchRipple* instance();  // made at first use; null while the phone ends

    bool active = false;     // whether every new touch makes one
    bool isViewing = false;  // one is under way

    void Show();               // where the finger is
    void Show(Vec3 worldPos);  // a running one is taken over
    void Hide();
    Order SetDepth(Order depth = 0);  // gives the next free one

protected:
    void OnFrame() override;

private:
    void Init();
    Routine RippleAnimation(Vec3 worldPos);

    static constexpr PerPhone<Ref<TouchRipple>> _instance;
    std::vector<Ref<CommonSprite>> _spStars;
    Ref<CommonSprite> _spCenter;  // not shown
    std::vector<Ref<CommonSprite>> _spCircles;
    RoutineHandle _rippleAnimation;
    Ref<GameObject> rippleObj;
    Ref<Camera> sysCamera;
};

}  // namespace game
