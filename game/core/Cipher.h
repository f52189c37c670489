// Digests of texts, and a block cipher for texts.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Bytes.h"
#include "game/Game.h"

namespace game {

class Cipher {
public:
    // Lower-case hexadecimal digits of the digest of the UTF-8 bytes.
    static std::string hash_md5(std::string_view input);
    static std::string hash_sha1(std::string_view input);
    static std::string hash_sha256(std::string_view input);
    static std::string hash_crc(std::string_view input);

    static std::string encode_base64(std::string_view text);
    static std::string encode_base64(std::span<const uint8_t> bytes);
    static std::optional<std::string> decode_base64(std::string_view text);
    static std::optional<Bytes> decode_base64_tobyte(std::string_view text);

    static Bytes padding(std::span<const uint8_t> data, size_t size);  // cut or filled up with zeros
    static std::string EscapeUriString(std::string_view input);        // leaves what addresses are made of

    // Rijndael with blocks and keys of 256 bits, each block on its own, filled up with zeros. The decrypted
    // text ends with these zeros.
    static std::string encrypt_rijndael(std::string_view input, std::string_view password);
    static std::optional<std::string> decrypt_rijndael(std::string_view input, std::string_view password);
};

// CRC-32 step by step.
class CRC32_Cipher {
public:
    void Initialize() { m_crc = 0xFFFFFFFF; }
    void HashCore(std::span<const uint8_t> bytes);
    Bytes HashFinal() const;  // the most significant byte first

private:
    uint32_t m_crc = 0xFFFFFFFF;
};

// The cipher itself, for one block of 16 or 32 bytes; the key has 32.
void RijndaelEncrypt(std::span<const uint8_t, 32> key, std::span<uint8_t> block);
void RijndaelDecrypt(std::span<const uint8_t, 32> key, std::span<uint8_t> block);

}  // namespace game
