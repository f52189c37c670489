// The camera beside the platform. It follows the train's nose, drives to the door, looks closely and shakes.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game::densyado {

class CameraManager : public Component {
public:
    void Init();   // rests where it stands
    void Reset();  // back there, and still
    void Exec();   // every frame
    void SetZ(float z) { _pos.z = z; }
    void Move(float z, float time);          // softly, along the track; at once when nobody looks
    void LookClosely(float time);            // at who gets off, until it is reset
    void Shake(float strength, float time);  // opens the view
    bool isAction() const { return m_move.IsRunning() || m_shake.IsRunning(); }

private:
    Routine _Move(float z, float step);
    Routine _Shake(float strength, float step);

    Vec3 _defaultPos, _pos, _offset_Shake;
    Ref<Camera> m_camera;
    float m_wide = 0.0f, m_closeness = 0.0f, m_closing = 0.0f;  // degrees; from 0 to 1, and in a second
    RoutineHandle m_move, m_shake;
};

}  // namespace game::densyado
