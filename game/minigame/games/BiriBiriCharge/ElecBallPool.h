// Electric balls fly from the sheet up to the gauge while it is rubbed. None is made twice: there are as many
// as ever flew at once.
#pragma once
#include <vector>

#include "game/ui/CommonSprite.h"

namespace game::biribiricharge {

class ElecBallPool : public Component {
public:
    static ElecBallPool* Create(GameObject& parent);
    void Stop();  // and nothing flies any more

    bool active = false;
    Vec3 start, end;         // in this object's space
    float spread = 300.0f;   // from the gauge's middle to its hearts
    Action<bool> onArrival;  // at the right heart, or at the left one

protected:
    void OnFrame() override;

private:
    struct Ball {
        Ref<CommonSprite> picture;
        Vec3 from, bend, to;
        float time = 0.0f, part = 1.0f;  // seconds of the flight, and how much of it is over
        bool right = false;
    };
    void Launch();

    std::vector<Ball> m_balls;
    int32_t m_steps = 0;
};

}  // namespace game::biribiricharge
