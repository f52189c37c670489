// The train: how it rides, brakes, opens its doors and hits the end of the line. It goes where the game puts
// it and adds what makes the ride feel real: rail joints, a nod when it brakes, a quake, headlight and fog in
// the tunnel. The cab's camera is on board.
#pragma once
#include "engine/base/Enum.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Light.h"
#include "engine/draw/SpriteRenderer.h"
#include "game/Game.h"
#include "game/minigame/games/Densyado/Smoke.h"

namespace engine {
class ClipPlayer;
}

namespace game::densyado {

class RavazuDu_Passenger;

class Train : public Component {
public:
    // Who gets off, and how.
    ENUM(RESULT_TYPE, PERFECT = 0, SUCCSESS = 1, MISS = 2, OVER = 3);
    ENUM(RUNNINGSOUND_TYPE, NONE = 0, RUNNING = 1, BRAKING = 2);

    static constexpr float LENGTH = 2.54f;  // from its middle to its nose
    static constexpr float TO_EYES = 2.2f;  // and to the driver's eyes

    void Init(GameObject& console);  // the driver's console shakes along
    void ObjReset();                 // before every run: whole, closed and in the dark
    void Exec();                     // every frame
    void SetTransform();

    float GetBrakePos() const { return transform().Position().z - LENGTH; }  // of its nose, in the world
    GameObject& door() const { return *m_door; }
    GameObject& driver() const { return *m_driver; }
    Camera& camera() const { return *m_camera; }
    void SetAvaterTexture(std::shared_ptr<const Texture> texture);

    void FlashLight() { m_flash = 1.0f; }  // an answer to a tap that comes too early
    void RunningSound(RUNNINGSOUND_TYPE type, float fadeTime = 0.0f);
    void Crash(bool isExp);  // into the end of the line; with explosions when it counts
    void DoorOpen(RESULT_TYPE type);

    Vec3 pos;                      // on the track, before all shaking
    float moveDistance = 0.0f;     // in this frame
    float sink = 0.0f;             // degrees that it nods: 1.5 while it brakes
    bool _isActivePlayer = false;  // this phone drives, and feels the blasts

private:
    // How something jumps over the joints of the rails.
    struct BoundStat {
        float gravity = 0.0f, boundMoment = 0.0f;
        float offset = 0.0f, moment = 0.0f;
        float moveRange = 0.0f, nextRange = 0.0f;
    };
    static void Bound(BoundStat& stat, float move);

    void Build();
    SpriteRenderer* Part(GameObject& parent, std::string_view name, Vec3 at, Order order);
    void ChangeBodyType(bool crash);
    void LightUp();
    void FlickerRoomLight();

    Routine SoundLoop(RUNNINGSOUND_TYPE type);
    Routine DriverShake();
    Routine DoorOpen_TrainQuake();
    Routine Crash_Explode();
    Routine LetPassengersOff(RESULT_TYPE type);
    Routine DoorOpen_Over();
    Routine SmokeFrom(Ref<RavazuDu_Passenger> passenger);
    void Blast(Vec3 place, int32_t number);
    void TmpGanerateSmoke(GameObject* target, Vec3 offset, Vec2 spread, float motion,
                          RavazuDu_Smork::Look look);

    Ref<GameObject> m_body, m_door, m_driver, m_console;
    Ref<GameObject> m_guests;  // stands as the train does, without the shaking: passengers, smoke, blasts
    Ref<SpriteRenderer> m_bodyPicture, m_interior, m_fog;
    Ref<SpriteRenderer> m_doors[2], m_cracks[2];
    Ref<GameObject> m_avater;
    std::shared_ptr<const Texture> m_head;  // the player's
    Ref<Camera> m_camera;
    Ref<Light> _headLight;
    Ref<ClipPlayer> _animation;
    RoutineHandle m_sound;

    Vec3 m_consoleRest, m_quake;
    float m_flash = 0.0f;
    float m_tilt = 0.0f;
    float _roomLight_Strength = 1.0f;
    int32_t _roomLight_Count = 0;
    BoundStat _bound_Body, _bound_Console;
};

}  // namespace game::densyado
