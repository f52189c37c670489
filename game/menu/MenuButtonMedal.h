// The medal at the end of a tilted button: it turns for ever, and stands upright while the button is pressed.
#pragma once
#include "game/ui/CommonSprite.h"

namespace game {

// The angle on a button tilted by `tilt` degrees in which the medal, going on as it turns, stands upright.
inline float UprightMedalAngle(const CommonSprite& medal, float tilt) {
    return (medal.transform().LocalAngles().z > 180.0f ? 720.0f : 360.0f) - tilt;
}

inline void SpinMedal(CommonSprite& medal, Vec3 pos, float tilt) {
    constexpr float SPIN_TIME = 10.0f;
    medal.ClearMyTween();
    medal.transform().SetLocalAngles({0.0f, 0.0f, -tilt});
    medal.transform().SetLocalScale(Scale(1.0f));
    medal.transform().SetLocalPosition(pos);
    MyTween::Add(&medal.gameObject(), SPIN_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Rotate({0.0f, 0.0f, UprightMedalAngle(medal, tilt) - 1.0f}, &MyTween::EaseLiner);
}

}  // namespace game
