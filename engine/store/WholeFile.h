// Files as a whole.
#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>

namespace engine {

std::optional<std::string> ReadFile(const std::string& path);  // nothing when it can't be read
// There whole or not at all: written beside the old one first. Makes missing folders.
bool ReplaceFile(const std::string& path, std::span<const uint8_t> bytes);

}  // namespace engine
