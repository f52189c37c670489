// Little-endian fields in a row of bytes.
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Bytes = std::vector<uint8_t>;

inline std::span<const uint8_t> AsBytes(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}
inline std::string_view AsText(std::span<const uint8_t> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// Never reads past the end. The first field that does not fit makes the reader fail for good: from then on
// everything reads as 0, and Ok() is false. Check it once, at the end, before the values are used.
class ByteReader {
public:
    explicit ByteReader(std::span<const uint8_t> bytes) : m_rest(bytes) {}

    bool Ok() const { return m_ok; }
    size_t Left() const { return m_rest.size(); }
    void Fail();

    uint8_t Byte();
    bool Bool() { return Byte() != 0; }
    uint16_t UInt16();
    int32_t Int32();
    uint32_t UInt32();
    int64_t Int64();
    float Float();
    double Double();
    std::string Text();                          // its byte count as LEB128, then UTF-8
    std::span<const uint8_t> Take(size_t size);  // a view of the next bytes
    // An int32 count of entries that take at least `entrySize` bytes each; fails when so many cannot follow.
    // A negative count is 0.
    int32_t Count(size_t entrySize = 1);

private:
    uint64_t Number(size_t size);

    std::span<const uint8_t> m_rest;
    bool m_ok = true;
};

class ByteWriter {
public:
    void Byte(uint8_t value) { m_bytes.push_back(value); }
    void Bool(bool value) { Byte(value ? 1 : 0); }
    void UInt16(uint16_t value) { Number(value, 2); }
    void Int32(int32_t value) { Number(static_cast<uint32_t>(value), 4); }
    void UInt32(uint32_t value) { Number(value, 4); }
    void Int64(int64_t value) { Number(static_cast<uint64_t>(value), 8); }
    void Float(float value);
    void Double(double value);
    void Text(std::string_view text);
    void Add(std::span<const uint8_t> bytes) { m_bytes.insert(m_bytes.end(), bytes.begin(), bytes.end()); }

    const Bytes& Written() const { return m_bytes; }
    Bytes Take() { return std::move(m_bytes); }

private:
    void Number(uint64_t value, size_t size);

    Bytes m_bytes;
};

}  // namespace engine
