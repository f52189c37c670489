// The way of the train: a tunnel, the terminus with its platform, and the end of the line. z runs from the
// stop mark against the direction of travel, so that a train's z is what it has left; the platform is at
// positive x, on the driver's left.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "game/Game.h"

namespace game::densyado {

struct Station {
    static constexpr float PLATFORM_HEIGHT = 0.42f;
    static constexpr float MOUTH = 18.0f;        // where the tunnel ends
    static constexpr float BUFFER = -2.72f;      // just before the nose of a train that stands at 0
    static constexpr float PIECE_LENGTH = 5.0f;  // the tunnel looks the same again after it

    static SpriteRenderer* Create(GameObject& parent);  // gives the board that counts down, hidden
};

}  // namespace game::densyado
