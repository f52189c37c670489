/*
 * Computes digests as hexadecimal text and encrypts texts with Rijndael. The tables and the key
 * schedule are built from arithmetic in the field of 256 elements, and each round is made of
 * AddKey, substitution, ShiftRows and MixColumns. For texts, EachBlock turns the password into a
 * key and runs the cipher over blocks of 32 bytes, with Base64 on the outside.
 */
#include "game/core/Cipher.h"

#include <algorithm>
#include <array>
#include <bit>

#include "engine/base/Digest.h"
#include "engine/base/Text.h"
#include "game/core/Util.h"

namespace game {

std::string Cipher::hash_md5(std::string_view input) { return ToHex(Md5(AsBytes(input))); }
std::string Cipher::hash_sha1(std::string_view input) { return ToHex(Sha1(AsBytes(input))); }
std::string Cipher::hash_sha256(std::string_view input) { return ToHex(Sha256(AsBytes(input))); }
std::string Cipher::hash_crc(std::string_view input) {
    CRC32_Cipher crc;
    // A new CRC32_Cipher already has its start value, so Initialize is only needed to use one
    // again. Empty input gives "00000000".
    crc.HashCore(AsBytes(input));
    return ToHex(crc.HashFinal());
}

std::string Cipher::encode_base64(std::string_view text) { return Util::encode_base64(text); }
std::string Cipher::encode_base64(std::span<const uint8_t> bytes) { return Util::encode_base64(bytes); }
std::optional<std::string> Cipher::decode_base64(std::string_view text) { return Util::decode_base64(text); }
std::optional<Bytes> Cipher::decode_base64_tobyte(std::string_view text) {
    return Util::decode_base64_tobyte(text);
}

Bytes Cipher::padding(std::span<const uint8_t> data, size_t size) {
    // The smaller of the two sizes keeps the end iterator within `data`; the resize then adds the
    // zeros.
    Bytes block(data.begin(), data.begin() + static_cast<std::ptrdiff_t>(std::min(size, data.size())));
    block.resize(size);
    return block;
}

// Works byte by byte, so a character of several UTF-8 bytes is passed on in pieces.
std::string Cipher::EscapeUriString(std::string_view input) {
    constexpr std::string_view KEPT = "-_.~!*'();:@&=+$,/?#[]";
    std::string escaped;
    for (char c : input)
        escaped += KEPT.find(c) != KEPT.npos ? std::string(1, c) : Util::EscapeDataString({&c, 1});
    return escaped;
}

// Continues from the current state: two calls give the same as one with the joined bytes. Bits are
// taken lowest first, which is why the polynomial stands in reversed form.
void CRC32_Cipher::HashCore(std::span<const uint8_t> bytes) {
    for (uint8_t byte : bytes) {
        m_crc ^= byte;
        for (int bit = 0; bit < 8; ++bit) m_crc = m_crc >> 1 ^ (m_crc & 1 ? 0xEDB88320u : 0u);
    }
}

// Leaves the state alone, so more bytes may follow after a look at the value.
Bytes CRC32_Cipher::HashFinal() const {
    uint32_t crc = ~m_crc;
    Bytes bytes;
    for (int shift = 24; shift >= 0; shift -= 8) bytes.push_back(static_cast<uint8_t>(crc >> shift));
    return bytes;
}

namespace {

// Multiplies by two in the field; a bit pushed out at the top is folded back with 0x1B. 0x80
// becomes 0x1B.
constexpr uint8_t Double(uint8_t x) { return static_cast<uint8_t>(x << 1 ^ (x & 0x80 ? 0x1B : 0)); }

// Adds up doublings of `a` by XOR, one for each set bit of `b`: 0x80 times 3 is 0x80 ^ 0x1B =
// 0x9B.
constexpr uint8_t Multiply(uint8_t a, uint8_t b) {
    uint8_t product = 0;
    for (; b; b >>= 1, a = Double(a))
        if (b & 1) product ^= a;
    return product;
}

struct Boxes {
    std::array<uint8_t, 256> forward{}, back{};
    constexpr Boxes() {
        uint8_t p = 1, q = 1;  // q is the inverse of p all along
        do {
            // Multiplies p by 3 while the next lines divide q by 3. Powers of 3 reach each value
            // but zero, so the loop ends when p is 1 again. First pass: p = 3, q = 0xF6,
            // forward[3] = 0x7B.
            p = static_cast<uint8_t>(p ^ Double(p));
            q ^= static_cast<uint8_t>(q << 1);
            q ^= static_cast<uint8_t>(q << 2);
            q ^= static_cast<uint8_t>(q << 4);
            if (q & 0x80) q ^= 0x09;
            forward[p] = static_cast<uint8_t>(q ^ std::rotl(q, 1) ^ std::rotl(q, 2) ^ std::rotl(q, 3) ^
                                              std::rotl(q, 4) ^ 0x63);
        } while (p != 1);
        // Zero has no inverse and is never reached by the loop. It must be set before `back` is
        // filled.
        forward[0] = 0x63;
        for (size_t i = 0; i < 256; ++i) back[forward[i]] = static_cast<uint8_t>(i);
    }
};
constexpr Boxes BOX;
constexpr size_t ROUNDS = 14;

// Yields one round key more than there are rounds: 240 bytes for blocks of 16, 480 for blocks of
// 32.
Bytes ExpandKey(std::span<const uint8_t, 32> key, size_t blockSize) {
    Bytes keys(key.begin(), key.end());
    uint8_t constant = 1;
    while (keys.size() < blockSize * (ROUNDS + 1)) {
        // Index of the word about to be made. Words 8, 16, 24 and so on are rotated, substituted
        // and mixed with the constant; words 12, 20, 28 are only substituted.
        size_t word = keys.size() / 4;
        std::array<uint8_t, 4> next;
        std::copy_n(keys.end() - 4, 4, next.begin());
        if (word % 8 == 0) std::rotate(next.begin(), next.begin() + 1, next.end());
        if (word % 4 == 0)
            for (uint8_t& byte : next) byte = BOX.forward[byte];
        if (word % 8 == 0) next[0] ^= constant, constant = Double(constant);
        // The size grows with each byte, so the index keeps pointing exactly eight words back.
        for (size_t i = 0; i < 4; ++i) keys.push_back(keys[keys.size() - 32] ^ next[i]);
    }
    return keys;
}

// XOR undoes itself, so both directions use this function.
void AddKey(std::span<uint8_t> block, const Bytes& keys, size_t round) {
    for (size_t i = 0; i < block.size(); ++i) block[i] ^= keys[round * block.size() + i];
}

// Row r of the columns moves left by an amount that depends on the block's size.
void ShiftRows(std::span<uint8_t> block, bool back) {
    size_t columns = block.size() / 4;
    Bytes old(block.begin(), block.end());
    for (size_t row = 1; row < 4; ++row) {
        // With 4 columns the rows move by 1, 2, 3; with 8 columns by 1, 3, 4.
        size_t shift = columns == 8 && row > 1 ? row + 1 : row;
        // Going on by the rest completes the circle: with 8 columns, row 2 moves by 3 and back by
        // 5.
        if (back) shift = columns - shift;
        for (size_t c = 0; c < columns; ++c) block[4 * c + row] = old[4 * ((c + shift) % columns) + row];
    }
}

void MixColumns(std::span<uint8_t> block, const std::array<uint8_t, 4>& factors) {
    for (size_t c = 0; c < block.size(); c += 4) {
        std::array<uint8_t, 4> old;
        std::copy_n(block.begin() + static_cast<std::ptrdiff_t>(c), 4, old.begin());
        for (size_t row = 0; row < 4; ++row) {
            block[c + row] = 0;
            // The factors turn one place per row: 2, 3, 1, 1 becomes 1, 2, 3, 1 in row 1.
            for (size_t i = 0; i < 4; ++i) block[c + row] ^= Multiply(old[i], factors[(i + 4 - row) % 4]);
        }
    }
}

}  // namespace

void RijndaelEncrypt(std::span<const uint8_t, 32> key, std::span<uint8_t> block) {
    Bytes keys = ExpandKey(key, block.size());
    AddKey(block, keys, 0);
    for (size_t round = 1; round <= ROUNDS; ++round) {
        for (uint8_t& byte : block) byte = BOX.forward[byte];
        ShiftRows(block, false);
        // The last round goes without mixing; RijndaelDecrypt leaves it out in the same round.
        if (round < ROUNDS) MixColumns(block, {2, 3, 1, 1});
        AddKey(block, keys, round);
    }
}

// Undoes the steps of RijndaelEncrypt in reverse order, with the round keys from last to first.
void RijndaelDecrypt(std::span<const uint8_t, 32> key, std::span<uint8_t> block) {
    Bytes keys = ExpandKey(key, block.size());
    for (size_t round = ROUNDS; round >= 1; --round) {
        AddKey(block, keys, round);
        if (round < ROUNDS) MixColumns(block, {14, 11, 13, 9});
        ShiftRows(block, true);
        for (uint8_t& byte : block) byte = BOX.back[byte];
    }
    AddKey(block, keys, 0);
}

namespace {

constexpr size_t BLOCK = 32;

template <class Work>
void EachBlock(Bytes& bytes, std::string_view password, Work work) {
    // The digest has 32 hexadecimal digits, and these characters themselves are the 32 key bytes.
    Bytes key = Cipher::padding(AsBytes(Cipher::hash_md5(password)), 32);
    // The size must be a multiple of BLOCK, or the last subspan would reach past the end. Both
    // callers see to that.
    for (size_t i = 0; i < bytes.size(); i += BLOCK)
        work(std::span<const uint8_t, 32>(key.data(), 32), std::span(bytes).subspan(i, BLOCK));
}

}  // namespace

std::string Cipher::encrypt_rijndael(std::string_view input, std::string_view password) {
    // Rounds up to whole blocks: 1 byte gives 32, 32 stay 32, 33 give 64.
    Bytes bytes = padding(AsBytes(input), (input.size() + BLOCK - 1) / BLOCK * BLOCK);
    EachBlock(bytes, password, RijndaelEncrypt);
    // The "+", "/" and "=" of Base64 are kept by EscapeUriString, so decrypt_rijndael can decode
    // without unescaping.
    return EscapeUriString(Base64Encode(bytes));
}

std::optional<std::string> Cipher::decrypt_rijndael(std::string_view input, std::string_view password) {
    std::optional<Bytes> bytes = Base64Decode(input);
    // Null means bad Base64 or an incomplete block; neither test concerns the password.
    if (!bytes || bytes->size() % BLOCK != 0) return std::nullopt;
    EachBlock(*bytes, password, RijndaelDecrypt);
    return std::string(AsText(*bytes));
}

}  // namespace game
