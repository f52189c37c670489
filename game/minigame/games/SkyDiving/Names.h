/*
 * Holds the name of the atlas with the sky dive's pictures.
 */
#pragma once
#include <string_view>

namespace game::skydiving {

inline constexpr std::string_view ATLAS = "AtlasSkyDiving";

}  // namespace game::skydiving
