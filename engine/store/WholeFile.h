// Files that are there whole or not at all: written beside the old one first.
#pragma once
#include <cstdint>
#include <span>
#include <string>

namespace engine {

bool ReplaceFile(const std::string& path, std::span<const uint8_t> bytes);  // makes missing folders

}  // namespace engine
