// Draws a player's face: for new players who have none yet, and for the neighbours of the house.
#pragma once
#include <cstdint>
#include <string>

namespace services {

std::string PaintFace(std::uint32_t kind);  // a PNG; the same number gives the same face

}  // namespace services
