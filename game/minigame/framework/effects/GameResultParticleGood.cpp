/*
 * Sizes the particle systems below the object from fixed base values, so repeated calls don't
 * multiply: a scale of 2 gives size 60 and radius 2.
 */
#include "game/minigame/framework/effects/GameResultParticleGood.h"

#include "engine/draw/ParticleSystem.h"

namespace game {

void GameResultParticleGood::SetParticleScale(float scale) {
    for (ParticleSystem* particles : gameObject().GetComponentsBelow<ParticleSystem>(true)) {
        particles->settings.size = START_SIZE * scale;
        particles->settings.radius = RADIUS * scale;
    }
}

}  // namespace game
