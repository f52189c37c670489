/*
 * Turns numbers and texts into little-endian bytes and back. All reading goes through Take, the
 * one place that checks the length and moves on; a field that doesn't fit calls Fail. Number
 * builds the integers on both sides, and floating point values pass through it as their bits.
 */
#include "engine/base/Bytes.h"

#include <bit>

namespace engine {

void ByteReader::Fail() {
    m_ok = false;
    // With nothing left, every later field of at least one byte fails as well.
    m_rest = {};
}

std::span<const uint8_t> ByteReader::Take(size_t size) {
    if (size > m_rest.size()) {
        Fail();
        static constexpr uint8_t NOWHERE = 0;  // memcpy wants an address even for no bytes
        return {&NOWHERE, 0};
    }
    auto taken = m_rest.first(size);
    m_rest = m_rest.subspan(size);
    return taken;
}

uint64_t ByteReader::Number(size_t size) {
    uint64_t value = 0;
    auto bytes = Take(size);
    // Runs over the bytes received, so a failed Take gives 0. The bytes 34 12 give 0x1234.
    for (size_t i = 0; i < bytes.size(); ++i) value |= static_cast<uint64_t>(bytes[i]) << (8 * i);
    return value;
}

uint8_t ByteReader::Byte() { return static_cast<uint8_t>(Number(1)); }
uint16_t ByteReader::UInt16() { return static_cast<uint16_t>(Number(2)); }
uint32_t ByteReader::UInt32() { return static_cast<uint32_t>(Number(4)); }
int32_t ByteReader::Int32() { return static_cast<int32_t>(UInt32()); }
int64_t ByteReader::Int64() { return static_cast<int64_t>(Number(8)); }
float ByteReader::Float() { return std::bit_cast<float>(UInt32()); }
double ByteReader::Double() { return std::bit_cast<double>(Number(8)); }

std::string ByteReader::Text() {
    uint64_t size = 0;
    for (int shift = 0;; shift += 7) {
        uint8_t byte = Byte();
        // Seven bits a byte, lowest first: AC 02 is 44 + (2 << 7) = 300. Past the end Byte gives
        // 0, which ends the loop.
        size |= static_cast<uint64_t>(byte & 0x7F) << shift;
        if (byte < 0x80) break;
        if (shift >= 28) {  // five bytes hold every 32-bit count
            Fail();
            return {};
        }
    }
    return std::string(AsText(Take(size)));
}

int32_t ByteReader::Count(size_t entrySize) {
    int32_t count = Int32();
    if (count <= 0) return 0;
    // Multiplied in 64 bits, so a huge count can't wrap round to a small one. A count of 1000 with
    // entries of 8 bytes needs 8000 bytes left.
    if (static_cast<uint64_t>(count) * entrySize <= Left()) return count;
    Fail();
    return 0;
}

void ByteWriter::Number(uint64_t value, size_t size) {
    for (size_t i = 0; i < size; ++i) m_bytes.push_back(static_cast<uint8_t>(value >> (8 * i)));
}

void ByteWriter::Float(float value) { UInt32(std::bit_cast<uint32_t>(value)); }
void ByteWriter::Double(double value) { Number(std::bit_cast<uint64_t>(value), 8); }

void ByteWriter::Text(std::string_view text) {
    size_t size = text.size();
    // The high bit says that more follows; the cast keeps the low byte. 300 is written as AC, then
    // 02.
    for (; size >= 0x80; size >>= 7) Byte(static_cast<uint8_t>(size | 0x80));
    Byte(static_cast<uint8_t>(size));
    Add(AsBytes(text));
}

}  // namespace engine
