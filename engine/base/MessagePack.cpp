/*
 * Packs a tree of PackValue into bytes and reads such a tree back. The writer walks the tree and
 * appends to one string, choosing for each value the form by its type and size. The reader takes
 * bytes off the front of a view, so the position is simply what is left of it. Lists and maps call
 * back into Read with a greater depth. A failure anywhere comes up through all the callers as an
 * empty optional, so no half-read tree ever leaves DecodePack.
 */
#include "engine/base/MessagePack.h"

#include <bit>

namespace engine {

namespace {

// The outermost value has depth 0, so one at depth 16 is still read and one at 17 is refused. This
// bounds the recursion of the reader, whatever the bytes claim.
constexpr int DEEPEST = 16;

class PackWriter {
public:
    void Write(const PackValue& packed) {
        // The visitor passes on the exact type held, so overload resolution picks the matching
        // private Write. Entries of lists and maps are PackValues again and come back through
        // here.
        std::visit([this](const auto& value) { Write(value); }, packed.value);
    }
    std::string bytes;

private:
    void Write(std::monostate) { Byte(0xc0); }
    void Write(bool value) { Byte(value ? 0xc3 : 0xc2); }
    void Write(double value) {
        Byte(0xcb);
        Big(std::bit_cast<std::uint64_t>(value), 8);
    }
    void Write(std::int64_t value) {
        if (value >= -32 && value < 128) {
            // The low byte is the whole encoding here: 5 becomes 05, -1 becomes ff and -32 becomes
            // e0.
            Byte(static_cast<int>(value & 0xff));
        } else if (value == static_cast<std::int32_t>(value)) {
            Byte(0xd2);
            // The cast extends the sign to 64 bits, and Big takes only the lower four bytes, so
            // -100 is written as d2 ff ff ff 9c.
            Big(static_cast<std::uint64_t>(value), 4);
        } else {
            Byte(0xd3);
            Big(static_cast<std::uint64_t>(value), 8);
        }
    }
    void Write(const std::string& text) {
        // The form with a size of one byte isn't written, though the reader accepts it: a text of
        // 40 bytes starts with da 00 28.
        Head(text.size(), 0xa0, 32, 0xda);
        bytes += text;
    }
    void Write(const PackList& list) {
        Head(list.size(), 0x90, 16, 0xdc);
        for (const PackValue& value : list) Write(value);
    }
    void Write(const PackMap& map) {
        Head(map.size(), 0x80, 16, 0xde);
        for (const auto& [key, value] : map) {
            Write(key);
            Write(value);
        }
    }
    // A size below `shortOnes` fits into the first byte. The form of 32 bits follows that of 16.
    void Head(std::size_t size, int shortForm, std::size_t shortOnes, int longForm) {
        if (size < shortOnes) {
            Byte(shortForm | static_cast<int>(size));
        } else if (size < 0x10000) {
            Byte(longForm);
            Big(size, 2);
        } else {
            Byte(longForm + 1);
            Big(size, 4);
        }
    }
    // Highest byte first: 0x1234 with a size of 2 gives 12 34. Bytes of the value above `size` are
    // dropped.
    void Big(std::uint64_t value, int size) {
        while (size-- > 0) Byte(static_cast<int>(value >> (8 * size) & 0xff));
    }
    void Byte(int value) { bytes += static_cast<char>(value); }
};

class PackReader {
public:
    explicit PackReader(std::string_view bytes) : m_rest(bytes) {}
    bool IsAtEnd() const { return m_rest.empty(); }

    std::optional<PackValue> Read(int depth = 0) {
        if (m_rest.empty() || depth > DEEPEST) return std::nullopt;
        // Can't be empty, since a byte was seen to be there just above.
        const auto type = static_cast<int>(*Big(1));
        // The tests up to 0xc0 rely on their order, as each one only checks the upper end of its
        // range. The low bits then hold the value, the count or the size itself.
        if (type < 0x80) return PackValue(type);
        if (type < 0x90) return Map(type & 15, depth);
        if (type < 0xa0) return List(type & 15, depth);
        if (type < 0xc0) return Text(type & 31);
        // Undoes the single-byte negative form: 0xff is -1, 0xe0 is -32.
        if (type >= 0xe0) return PackValue(type - 256);
        switch (type) {
            case 0xc0: return PackValue();
            case 0xc2: return PackValue(false);
            case 0xc3: return PackValue(true);
            case 0xc4:
            // Binary data and text end up as the same type. When the size itself is cut off, Big
            // gives nothing and Text passes that on.
            case 0xd9: return Text(Big(1));
            case 0xc5:
            case 0xda: return Text(Big(2));
            case 0xc6:
            case 0xdb: return Text(Big(4));
            case 0xca:
                if (const auto bits = Big(4))
                    return PackValue(double{std::bit_cast<float>(static_cast<std::uint32_t>(*bits))});
                return std::nullopt;
            case 0xcb:
                if (const auto bits = Big(8)) return PackValue(std::bit_cast<double>(*bits));
                return std::nullopt;
            case 0xcc:
            case 0xcd:
            case 0xce:
            // The four codes in a row stand for 1, 2, 4 and 8 bytes: 0xcd is one past 0xcc, hence
            // 2.
            case 0xcf: return Number(1 << (type - 0xcc), false);
            case 0xd0:
            case 0xd1:
            case 0xd2:
            case 0xd3: return Number(1 << (type - 0xd0), true);
            case 0xdc: return List(Big(2), depth);
            case 0xdd: return List(Big(4), depth);
            case 0xde: return Map(Big(2), depth);
            case 0xdf: return Map(Big(4), depth);
            // Extension types land here too, and make the whole decoding fail.
            default: return std::nullopt;
        }
    }

private:
    // Checks the length before it takes anything, so m_rest is unchanged on failure.
    std::optional<std::uint64_t> Big(std::size_t size) {
        if (m_rest.size() < size) return std::nullopt;
        std::uint64_t value = 0;
        for (std::size_t i = 0; i < size; ++i) value = value << 8 | static_cast<std::uint8_t>(m_rest[i]);
        m_rest.remove_prefix(size);
        return value;
    }
    std::optional<PackValue> Number(int size, bool isSigned) {
        const auto bits = Big(static_cast<std::size_t>(size));
        if (!bits) return std::nullopt;
        // Moves the sign bit of a short number up to bit 63, so that the shift back down copies
        // it. The byte 0x80 is shifted by 56 both ways and becomes -128.
        const int unused = isSigned ? 64 - 8 * size : 0;
        return PackValue(static_cast<std::int64_t>(*bits << unused) >> unused);
    }
    std::optional<PackValue> Text(std::optional<std::uint64_t> size) {
        if (!size || *size > m_rest.size()) return std::nullopt;
        std::string text(m_rest.substr(0, *size));
        m_rest.remove_prefix(*size);
        return PackValue(std::move(text));
    }
    // Every entry takes at least a byte, so a count beyond the rest is a lie.
    std::optional<PackValue> List(std::optional<std::uint64_t> count, int depth) {
        if (!count || *count > m_rest.size()) return std::nullopt;
        PackList list;
        for (std::uint64_t i = 0; i < *count; ++i) {
            std::optional<PackValue> value = Read(depth + 1);
            if (!value) return std::nullopt;
            list.push_back(std::move(*value));
        }
        return PackValue(std::move(list));
    }
    std::optional<PackValue> Map(std::optional<std::uint64_t> count, int depth) {
        // A pair takes at least two bytes, one for its key and one for its value.
        if (!count || *count > m_rest.size() / 2) return std::nullopt;
        PackMap map;
        for (std::uint64_t i = 0; i < *count; ++i) {
            // A key is read as if it were at the deepest level: a list or map in its place fails
            // at its first entry instead of being read in full before it is refused.
            std::optional<PackValue> key = Read(DEEPEST);
            if (!key || !key->Text()) return std::nullopt;
            std::optional<PackValue> value = Read(depth + 1);
            if (!value) return std::nullopt;
            // Duplicate keys are all kept, in order; Find then answers with the first of them.
            map.emplace_back(*key->Text(), std::move(*value));
        }
        return PackValue(std::move(map));
    }

    std::string_view m_rest;
};

}  // namespace

const PackValue* PackValue::Find(std::string_view key) const {
    if (const PackMap* map = Map()) {
        for (const auto& [name, value] : *map)
            if (name == key) return &value;
    }
    return nullptr;
}

std::string EncodePack(const PackValue& value) {
    PackWriter writer;
    writer.Write(value);
    // `bytes` is a member, so without the move it would be copied.
    return std::move(writer.bytes);
}

std::optional<PackValue> DecodePack(std::string_view bytes) {
    PackReader reader(bytes);
    std::optional<PackValue> value = reader.Read();
    // Bytes left over behind the first value void the result, even if that value was sound.
    return reader.IsAtEnd() ? value : std::nullopt;
}

}  // namespace engine
