/*
 * Turns bytes into Base64, hex, check values and digests, and draws random bytes. Base64 works in
 * groups of three bytes against four signs, and both directions rest on ALPHABET, from which the
 * decoding table is built at compile time. Malformed Base64 is reported as an empty optional,
 * whereas a failure in OpenSSL throws.
 */
#include "engine/base/Digest.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <zlib.h>

#include <array>
#include <stdexcept>

namespace engine {

namespace {

constexpr std::string_view ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// Maps a character to its six bits, or to -1 outside the alphabet. The padding sign is also -1, so
// Base64Decode has to look for it separately.
constexpr std::array<int8_t, 256> VALUES = [] {
    std::array<int8_t, 256> values{};
    values.fill(-1);
    for (size_t i = 0; i < ALPHABET.size(); ++i)
        values[static_cast<unsigned char>(ALPHABET[i])] = static_cast<int8_t>(i);
    return values;
}();

Bytes DigestOf(const EVP_MD* kind, std::span<const uint8_t> bytes) {
    // The buffer has room for the longest digest and is cut to the size that OpenSSL reports.
    Bytes result(EVP_MAX_MD_SIZE);
    unsigned int size = 0;
    if (EVP_Digest(bytes.data(), bytes.size(), result.data(), &size, kind, nullptr) != 1)
        throw std::runtime_error("no such digest on this system");
    result.resize(size);
    return result;
}

}  // namespace

std::string Base64Encode(std::span<const uint8_t> bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        size_t count = std::min<size_t>(3, bytes.size() - i);
        uint32_t group = static_cast<uint32_t>(bytes[i]) << 16;
        if (count > 1) group |= static_cast<uint32_t>(bytes[i + 1]) << 8;
        if (count > 2) group |= bytes[i + 2];
        for (size_t k = 0; k < 4; ++k)
            text.push_back(k <= count ? ALPHABET[group >> (18 - 6 * k) & 63] : '=');
    }
    return text;
}

std::optional<Bytes> Base64Decode(std::string_view text) {
    Bytes bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    int count = 0, padding = 0;
    for (char c : text) {
        if (c == '\r' || c == '\n' || c == ' ' || c == '\t') continue;
        int value = VALUES[static_cast<unsigned char>(c)];
        // Padding can only be the third or fourth sign of a group, since a byte needs two signs.
        // Once it has appeared, only more padding or white space may follow.
        if (c == '=' && count >= 2) {
            ++padding;
            value = 0;
        } else if (value < 0 || padding > 0) {
            return std::nullopt;
        }
        group = group << 6 | static_cast<uint32_t>(value);
        if (++count < 4) continue;
        // Each padding sign takes one byte off the group: "TQ==" yields one byte, 0x4D.
        for (int i = 0; i < 3 - padding; ++i) bytes.push_back(static_cast<uint8_t>(group >> (16 - 8 * i)));
        group = 0;
        count = 0;
    }
    // An unfinished group means that padding or signs are absent, as in "TQ".
    if (count != 0) return std::nullopt;
    return bytes;
}

std::string ToHex(std::span<const uint8_t> bytes) {
    constexpr std::string_view DIGITS = "0123456789abcdef";
    std::string text;
    for (uint8_t byte : bytes) text += {DIGITS[byte >> 4], DIGITS[byte & 15]};
    return text;
}

uint32_t Crc32(std::span<const uint8_t> bytes) {
    return static_cast<uint32_t>(crc32_z(0, bytes.data(), bytes.size()));
}

Bytes Md5(std::span<const uint8_t> bytes) { return DigestOf(EVP_md5(), bytes); }
Bytes Sha1(std::span<const uint8_t> bytes) { return DigestOf(EVP_sha1(), bytes); }
Bytes Sha256(std::span<const uint8_t> bytes) { return DigestOf(EVP_sha256(), bytes); }

Bytes RandomBytes(size_t count) {
    Bytes bytes(count);
    // Without this check a failure would hand out the zeros that the buffer starts with.
    if (RAND_bytes(bytes.data(), static_cast<int>(count)) != 1) throw std::runtime_error("no random bytes");
    return bytes;
}

}  // namespace engine
