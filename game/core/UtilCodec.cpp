// Field streams, byte lists and the cipher pair of Util.
#include <openssl/evp.h>

#include "engine/base/Digest.h"
#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "game/core/Util.h"

namespace game {

// The fields carry no names or types in the text, so a change in what `action` writes needs the
// same change in the reading action.
std::string Util::Serialize(const std::function<void(ByteWriter&)>& action) {
    ByteWriter writer;
    action(writer);
    return Base64Encode(writer.Written());
}

bool Util::Desirialize(std::string_view str, const std::function<void(ByteReader&)>& action) {
    std::optional<Bytes> bytes = Base64Decode(str);
    if (!bytes) return false;
    ByteReader reader(*bytes);
    // The action runs to its end even when a read fails on the way; only the check after it tells
    // whether the values count.
    action(reader);
    return reader.Ok();
}

namespace {

// Writes one value through a ByteWriter and adds its bytes at the end, so the byte lists share
// their number format with the field streams.
template <class Write>
void Append(Bytes& list, Write write) {
    ByteWriter writer;
    write(writer);
    list.insert(list.end(), writer.Written().begin(), writer.Written().end());
}

// Reads one value at the offset and moves the offset past it only on success, so a caller can
// chain reads and stop at the first empty result.
template <class Read>
auto Take(std::span<const uint8_t> data, size_t& offset, Read read) {
    // An offset beyond the end is cut to the end, because subspan must not start outside the data.
    ByteReader reader(data.subspan(std::min(offset, data.size())));
    std::optional value = read(reader);
    if (reader.Ok()) {
        // With 10 bytes and an offset of 2, reading four bytes leaves 4 of the 8, so the new
        // offset is 10 - 4 = 6.
        offset = data.size() - reader.Left();
    } else {
        value.reset();
    }
    return value;
}

}  // namespace

void Util::WriteByteFromBool(Bytes& list, bool value) { list.push_back(value ? 1 : 0); }
void Util::WriteByteFromByte(Bytes& list, uint8_t value) { list.push_back(value); }
void Util::WriteByteFromShort(Bytes& list, int16_t value) {
    // The cast keeps the bit pattern, and ReadByteToShort casts back: -1 travels as 65535 and
    // returns as -1.
    Append(list, [&](ByteWriter& w) { w.UInt16(static_cast<uint16_t>(value)); });
}
void Util::WriteByteFromInt(Bytes& list, int32_t value) {
    Append(list, [&](ByteWriter& w) { w.Int32(value); });
}
void Util::WriteByteFromLong(Bytes& list, int64_t value) {
    Append(list, [&](ByteWriter& w) { w.Int64(value); });
}
void Util::WriteByteFromFloat(Bytes& list, float value) {
    Append(list, [&](ByteWriter& w) { w.Float(value); });
}
void Util::WriteByteFromString(Bytes& list, std::string_view value) {
    Append(list, [&](ByteWriter& w) {
        // The count is in bytes, not characters. "ab" takes six bytes in all, four for the count
        // and two for the text.
        w.Int32(static_cast<int32_t>(value.size()));
        w.Add(AsBytes(value));
    });
}

std::optional<bool> Util::ReadByteToBool(std::span<const uint8_t> data, size_t& offset) {
    return Take(data, offset, [](ByteReader& r) { return r.Bool(); });
}
std::optional<uint8_t> Util::ReadByteToByte(std::span<const uint8_t> data, size_t& offset) {
    return Take(data, offset, [](ByteReader& r) { return r.Byte(); });
}
std::optional<int16_t> Util::ReadByteToShort(std::span<const uint8_t> data, size_t& offset) {
    return Take(data, offset, [](ByteReader& r) { return static_cast<int16_t>(r.UInt16()); });
}
std::optional<int32_t> Util::ReadByteToInt(std::span<const uint8_t> data, size_t& offset) {
    return Take(data, offset, [](ByteReader& r) { return r.Int32(); });
}
std::optional<int64_t> Util::ReadByteToLong(std::span<const uint8_t> data, size_t& offset) {
    return Take(data, offset, [](ByteReader& r) { return r.Int64(); });
}
std::optional<float> Util::ReadByteToFloat(std::span<const uint8_t> data, size_t& offset) {
    return Take(data, offset, [](ByteReader& r) { return r.Float(); });
}
// Count and text are read by one reader, so when the text is cut short the offset stays before the
// count.
std::optional<std::string> Util::ReadByteToString(std::span<const uint8_t> data, size_t& offset) {
    return Take(data, offset, [](ByteReader& r) {
        int32_t size = r.Count();
        return std::string(AsText(r.Take(static_cast<size_t>(size))));
    });
}
std::optional<Bytes> Util::ReadByteToBytes(std::span<const uint8_t> data, int32_t size, size_t& offset) {
    // A negative size would become a huge number in the cast to size_t below.
    if (size < 0) return std::nullopt;
    return Take(data, offset, [&](ByteReader& r) {
        auto taken = r.Take(static_cast<size_t>(size));
        return Bytes(taken.begin(), taken.end());
    });
}

std::string Util::encode_base64(std::string_view text) { return Base64Encode(AsBytes(text)); }
std::string Util::encode_base64(std::span<const uint8_t> bytes) { return Base64Encode(bytes); }
std::optional<Bytes> Util::decode_base64_tobyte(std::string_view text) { return Base64Decode(text); }
std::optional<std::string> Util::decode_base64(std::string_view text) {
    std::optional<Bytes> bytes = Base64Decode(text);
    if (!bytes) return std::nullopt;
    return std::string(AsText(*bytes));
}

namespace {

// Key size and rounds both shape the derived key. Changing either one makes texts encrypted
// earlier unreadable.
constexpr int KEY_SIZE = 32, BLOCK_SIZE = 16, ROUNDS = 1000;

// Empty when something is wrong.
std::optional<Bytes> Aes(bool encrypt, std::span<const uint8_t> input, std::string_view password,
                         std::string_view salt, std::string_view vector) {
    // Own copies, so that a setting can take the place of an empty argument and the bytes stay
    // alive for the calls below.
    std::string saltText(salt), vectorText(vector);
    if (saltText.empty()) saltText = Phone::Current().Setting("cipher.salt");
    if (vectorText.empty()) vectorText = Phone::Current().Setting("cipher.vector");
    // OpenSSL gets only a pointer to the vector and reads 16 bytes from it, so a shorter text
    // would be read past its end. The size counts bytes, so characters outside ASCII count more
    // than once.
    if (vectorText.size() != BLOCK_SIZE) {
        LogWarning("an initialisation vector has 16 characters");
        return std::nullopt;
    }
    uint8_t key[KEY_SIZE];
    // The same password, salt and rounds always lead to the same key, which is why decrypting
    // needs the same salt as encrypting.
    PKCS5_PBKDF2_HMAC_SHA1(password.data(), static_cast<int>(password.size()), AsBytes(saltText).data(),
                           static_cast<int>(saltText.size()), ROUNDS, KEY_SIZE, key);

    // The deleter frees the context on each way out, including the early return after a failure.
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                            &EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes when encrypting, so one extra block is always enough.
    Bytes output(input.size() + BLOCK_SIZE);
    int size = 0, rest = 0;
    // The steps must run in this order, and the first failure skips the rest. The final step
    // writes the padded last block or, when decrypting, checks the padding; a wrong password
    // usually fails there, though not in every case.
    bool done = EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key, AsBytes(vectorText).data(),
                                  encrypt ? 1 : 0) == 1 &&
                EVP_CipherUpdate(context.get(), output.data(), &size, input.data(),
                                 static_cast<int>(input.size())) == 1 &&
                EVP_CipherFinal_ex(context.get(), output.data() + size, &rest) == 1;
    if (!done) return std::nullopt;
    // Cuts the buffer to what was written. Encrypting 20 bytes gives 16 from the update and 16
    // from the final step, so 32 of the 36 bytes stay.
    output.resize(static_cast<size_t>(size + rest));
    return output;
}

}  // namespace

Bytes Util::EncryptToBytes(std::span<const uint8_t> plain, std::string_view password, std::string_view salt,
                           std::string_view initialVector) {
    // An empty result means failure, since padding turns even an empty input into 16 bytes.
    return Aes(true, plain, password, salt, initialVector).value_or(Bytes());
}

std::string Util::Encrypt(std::string_view plainText, std::string_view password, std::string_view salt,
                          std::string_view initialVector) {
    return Base64Encode(EncryptToBytes(AsBytes(plainText), password, salt, initialVector));
}

// Returns the bytes exactly as decrypted; zeros at the end stay, unlike in the overload for Base64
// texts.
std::optional<std::string> Util::Decrypt(std::span<const uint8_t> cipher, std::string_view password,
                                         std::string_view salt, std::string_view initialVector) {
    std::optional<Bytes> plain = Aes(false, cipher, password, salt, initialVector);
    if (!plain) return std::nullopt;
    return std::string(AsText(*plain));
}

std::optional<std::string> Util::Decrypt(std::string_view cipherText, std::string_view password,
                                         std::string_view salt, std::string_view initialVector) {
    std::optional<Bytes> cipher = Base64Decode(Replace(cipherText, " ", "+"));  // links turn + into a blank
    if (!cipher) return std::nullopt;
    std::optional<std::string> plain = Decrypt(*cipher, password, salt, initialVector);
    // Drops zero characters at the end, so a text that really ended in them comes back shorter. If
    // nothing but zeros is there, npos + 1 wraps to 0 and the text becomes empty.
    if (plain) plain->resize(plain->find_last_not_of('\0') + 1);
    return plain;
}

}  // namespace game
