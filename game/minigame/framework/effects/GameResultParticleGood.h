// A grade whose particles are as large as the screen's scale asks.
#pragma once
#include "game/minigame/framework/effects/GameResultParticleBase.h"

namespace game {

class GameResultParticleGood : public GameResultParticleBase {
public:
    static constexpr float START_SIZE = 30.0f, RADIUS = 1.0f;
    void SetParticleScale(float scale) override;
};

}  // namespace game
