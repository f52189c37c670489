// A train comes out of a tunnel, past a board of running letters; what stands in it hops over the joints of
// the rails.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class TrainTest : public Component {
public:
    static void MakeScene(GameObject& root);

    // Thrown up it falls back to where it stood.
    struct ObjHopper {
        float drag = 0.01f;
        Ref<GameObject> _obj;
        Vec3 _defaultPos, _moveVect;

        void Init(GameObject* obj);
        void AddMoment(Vec3 vector) { _moveVect = vector; }
        void Exec();
    };

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    // Hops come in pairs, like the axles of a bogie.
    struct HopCount {
        float way = 0.0f, next = 5.0f;
        bool Pass(float speed);
    };
    Routine RunLedBoard();

    float maxSpeed = 0.1f;
    float _speed = 0.0f;
    Ref<GameObject> _obj_Train, _obj_SideCamera;
    Vec3 _train_StartPos{0.0f, 0.0f, -115.0f};
    ObjHopper _hopper_Train, _hopper_Console;
    HopCount _hopCount_Train, _hopCount_Console{1.0f};
    bool _showLedBord = false;
};

}  // namespace game
