// The gallery's pages are scenes. A module adds a file with its pages here and a line to AllPages().
#pragma once
#include <span>
#include <vector>

#include "engine/kernel/Scene.h"

namespace gallery {

std::span<const engine::SceneEntry> DrawPages();

inline std::vector<std::span<const engine::SceneEntry>> AllPages() { return {DrawPages()}; }

}  // namespace gallery
