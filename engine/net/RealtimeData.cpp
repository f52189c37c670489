/*
 * Keeps a small table as a vector of pairs and turns it into bytes and back. Each lookup walks
 * from the front. OnWrite() and OnRead() share one layout: the count, then for each entry its key,
 * a kind byte and the value.
 */
#include "engine/net/RealtimeData.h"

#include "engine/base/Fields.h"

namespace engine {

void RealtimeProperties::Set(std::string_view key, RealtimeValue value) {
    for (auto& [name, old] : m_entries)
        if (name == key) {
            old = std::move(value);
            return;
        }
    // A new key goes to the end, so one that is removed and set again changes its place, and
    // operator== compares in order.
    m_entries.emplace_back(key, std::move(value));
}

void RealtimeProperties::Merge(const RealtimeProperties& changes) {
    for (const auto& [key, value] : changes) Set(key, value);
}

void RealtimeProperties::Remove(std::string_view key) {
    std::erase_if(m_entries, [&](const auto& entry) { return entry.first == key; });
}

// The pointer goes into the vector, so it must not be kept across a Set() of a new key, Remove()
// or Clear().
const RealtimeValue* RealtimeProperties::Find(std::string_view key) const {
    for (const auto& [name, value] : m_entries)
        if (name == key) return &value;
    return nullptr;
}

std::optional<int32_t> RealtimeProperties::Number(std::string_view key) const {
    const RealtimeValue* value = Find(key);
    const auto* number = value ? std::get_if<int32_t>(value) : nullptr;
    return number ? std::optional(*number) : std::nullopt;
}

std::optional<std::string> RealtimeProperties::Text(std::string_view key) const {
    const RealtimeValue* value = Find(key);
    const auto* text = value ? std::get_if<std::string>(value) : nullptr;
    return text ? std::optional(*text) : std::nullopt;
}

void RealtimeProperties::OnWrite(ByteWriter& w) const {
    w.Int32(static_cast<int32_t>(m_entries.size()));
    for (const auto& [key, value] : m_entries) {
        w.Text(key);
        // The kind is the variant's index, 0 for a number and 1 for a text, so reordering
        // RealtimeValue's alternatives would break OnRead().
        w.Byte(static_cast<uint8_t>(value.index()));
        std::visit([&](const auto& plain) { WriteValue(w, plain); }, value);
    }
}

void RealtimeProperties::OnRead(ByteReader& r) {
    constexpr int32_t MOST = 64;  // tables are searched key by key
    Clear();
    int32_t left = r.Count();
    if (left > MOST) r.Fail();
    for (; left > 0 && r.Ok(); --left) {
        const std::string key = r.Text();
        switch (r.Byte()) {
            case 0: Set(key, r.Int32()); break;
            case 1: Set(key, r.Text()); break;
            default: r.Fail();
        }
    }
}

}  // namespace engine
