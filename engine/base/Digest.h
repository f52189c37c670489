// Base64, check values and digests.
#pragma once
#include <optional>
#include <string>

#include "engine/base/Bytes.h"

namespace engine {

std::string Base64Encode(std::span<const uint8_t> bytes);
std::optional<Bytes> Base64Decode(std::string_view text);  // with or without line ends; padding is demanded

std::string ToHex(std::span<const uint8_t> bytes);  // lower case

uint32_t Crc32(std::span<const uint8_t> bytes);
Bytes Md5(std::span<const uint8_t> bytes);
Bytes Sha1(std::span<const uint8_t> bytes);
Bytes Sha256(std::span<const uint8_t> bytes);

Bytes RandomBytes(size_t count);  // from the system: for secrets and ids, not for the game's dice

}  // namespace engine
