// A train through a row of tunnels into a station, over rails whose joints shake it in pairs.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class TrainTest2 : public Component {
public:
    static void MakeScene(GameObject& root);

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Routine Quake();

    float maxSpeed = 25.0f;
    float _speed = 0.0f;
    float _quakeCount = 0.0f, _quakeCount_Next = 1000.0f;
    Ref<GameObject> _obj_Train;
};

}  // namespace game
