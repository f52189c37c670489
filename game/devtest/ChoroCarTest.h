// A toy car: a finger pulls it back, and released it races down a long road until it runs out.
#pragma once
#include "engine/draw/Camera.h"
#include "game/ui/CommonLabel.h"

namespace game {

class ChoroCarTest : public Component {
public:
    static constexpr int32_t COURSE_RANGE = 100;  // pieces of road
    static void MakeScene(GameObject& root);

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Routine Play();
    Vec3 PulledTo(Vec2 touch) const;
    void Puff(std::string_view name, Vec3 offset);

    float _chargeRatio = 0.5f;
    float _energy = 0.0f;
    float _speed = 0.0f;
    float _accellarate = 0.1f;
    float _brakingPower = 0.01f;
    float _cameraSlowdownRatio = 0.1f;
    Vec2 _touchPos;
    bool _isPulled = false;  // a finger that moves; one that rests lets go
    Vec3 _cameraTargetPos;
    Ref<GameObject> _obj_Car, _obj_Camera;
    Ref<Camera> _mainCamera;
    Ref<CommonLabel> _debugText;
};

}  // namespace game
