// Particles as object templates write them; see assets/figure/README.md.
#pragma once
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/draw/ParticleSystem.h"

namespace engine {

// What can't be read is named in `problems` and stays as it was.
ParticleSettings ReadParticles(const Json& json, std::vector<std::string>& problems);

}  // namespace engine
