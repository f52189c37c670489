// One of the two cars. The game switches its modes and steps it once a frame; the car decides how fast it
// gets, where braking ends and when it stands. z is in centimetres, speeds are in km/h.
//
// A car's object has "Body_A" (from behind) and "Body_B" (in a skid), each with "TailLampL" and "TailLampR",
// "Shadow_A", "Shadow_B", two lamps of its own that draw trails, and "EffPoint", where smoke comes out.
#pragma once
#include <array>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/Game.h"

namespace engine {
class TrailRenderer;
}

namespace game::chickenrace {

class ChickenRace;

class Car : public Component {
public:
    ENUM(MODE, STANDBY = 0, ACCELL_1ST = 1, ACCELL_2ND = 2, ACCELL_3RD = 3, BRAKE = 4, STOP = 5, WAIT = 6);
    ENUM(GraphicType, DEF = 0, BRAKE = 1);

    static constexpr float SHADOW_ALPHA = 0.5f;
    static constexpr float STOP_MOVE_DISTANCE = 12.0f;  // slower than this, in cm a second, it stands
    static constexpr float DEFAULT_TRAIL_TIME = 0.7f;

    // 0 is the player's car, 1 the rival's.
    static Car* Create(GameObject& game, int32_t index, ChickenRace& parent);

    void PosReset();
    void SetAction(MODE actionMode, float duration = 0.0f, float trailTime = DEFAULT_TRAIL_TIME,
                   bool forceChange = false);
    void Exec();  // a frame

    MODE mode() const { return _mode; }
    bool isRunning() const { return _isRunning; }  // under its own power, or braking
    bool isBraking() const { return _mode == MODE::BRAKE; }
    float speed() const { return _speed; }
    float brakingDistance() const;  // metres
    float z() const { return transform().LocalPosition().z; }
    void LightLamps(bool on);  // while it runs: he wants to brake, and can't yet
    void Tremble();            // a frame, standing at the edge
    Routine HenSettles();      // on the roof of a car that stands, and lays an egg
    void SetDispShadow(bool on);
    Order depth() const;
    void AddDepth(Order add);  // of everything that belongs to it
    Order TopDepth() const;
    Vec3 EffPoint() const;

    // Set for every turn.
    std::array<float, 3> maxSpeeds{};  // a mode of acceleration
    float maxSpeed = 180.0f;
    float brakingDistanceMax = 20.0f;  // metres, at maxSpeed
    float brakingPower = 0.999f;       // part of the way left that it goes in a second
    float speedAdjust = 0.0f;          // its speed wobbles by so much
    float autoStopLength = -1.0f;      // metres: there it brakes by itself; not above 0: it doesn't
    bool speedMeterActive = false;     // feeds the speedometer

private:
    struct Body {
        Ref<GameObject> object;
        Ref<SpriteWidget> sprite, shadow;
        std::array<Ref<SpriteWidget>, 2> lamps;
    };
    struct TireMarkEffectStat {
        bool active = false;
        Ref<SpriteWidget> sprite;
    };

    void Build(int32_t index, ChickenRace& parent);
    void Accelerate();
    void Brake();
    void CarGraphicChange(GraphicType type, bool tailLamp, float trailTime);
    void SetTrails(bool shown, float time);
    Routine StopAction();
    void EndStopAction();
    void MoveBodies(float up);
    void TurnWheels();
    void Skid(bool active);
    void AccelerationSmoke();
    void BrakingSmoke();
    void Puff(Vec3 pos, Vec3 move, float rotationSpeed);

    Ref<ChickenRace> _parentClass;
    int32_t _index = 0;
    MODE _mode = MODE::STANDBY;
    bool _isRunning = false;
    float _actionDuration = 0.0f, _actionTime = 0.0f;
    float _speed = 0.0f, _speed_Base = 0.0f;
    float _speed_AdjustCou = 0.0f;
    Vec3 _brakingPos, _beforeCarPos, _defaultPos;
    int32_t _effCounter = 0;  // frames since the last smoke
    bool _firstBrakeFrame = false;
    bool _skid = false;
    int32_t _tailLampCou = 0;
    float _tireAnimeCounter = 0.0f;

    std::array<Body, 2> _bodies;  // by GraphicType
    GraphicType _graphic = GraphicType::DEF;
    std::array<Ref<SpriteWidget>, 2> _trailLamps;
    std::array<Ref<TrailRenderer>, 2> _trails;
    Ref<SpriteWidget> _tireHighLight, _wheel, m_hen, m_egg;
    Ref<GameObject> _effPoint;
    std::array<TireMarkEffectStat, 4> _tireMarks;
    std::vector<std::pair<Ref<Widget>, Order>> _defaultDepths;
    RoutineHandle _stopAction;
};

}  // namespace game::chickenrace
