// The speedometer in the corner: a needle and the speed in digits. The game writes its fields every frame.
#pragma once
#include "engine/widget/TextWidget.h"
#include "game/Game.h"

namespace game::chickenrace {

class SpeedMeter {
public:
    static constexpr float DEFAULT_INTERPOLATION_SPEED = 0.1f;
    static constexpr float MIN_ANGLE = 145.0f, MAX_ANGLE = -60.0f;

    void Init(GameObject& root);  // builds it there
    void Reset();                 // hidden, at rest
    void Exec();                  // a frame

    float speed = 0.0f;     // km/h
    float rpmRatio = 0.0f;  // where the needle should be, 0 to 1
    bool active = false;
    bool useNeedleIdling = true;      // it trembles
    float interpolationSpeed = 0.0f;  // part of its way that the needle goes in a frame

private:
    Ref<GameObject> _obj_Root, _obj_Needle;
    Ref<TextWidget> _text;
};

}  // namespace game::chickenrace
