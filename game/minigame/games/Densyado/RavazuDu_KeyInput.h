// Catches the tap that brakes, anywhere on the screen.
#pragma once
#include "engine/kernel/Time.h"
#include "engine/widget/TouchEvents.h"
#include "game/Game.h"

namespace game::densyado {

class RavazuDu_KeyInput : public Component {
public:
    void Reset() { flg_Touch = false, _startTime = Time::Game(); }
    float elapsedTime() const { return static_cast<float>(Time::Game() - _startTime); }  // since then

    bool flg_Touch = false;

protected:
    void OnCreated() override {
        TouchListener::Get(gameObject())->onPress = Bind(this, [this](GameObject*, bool down) {
            if (down) flg_Touch = true;
        });
    }

private:
    double _startTime = 0.0;
};

}  // namespace game::densyado
