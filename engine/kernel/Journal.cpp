/*
 * Keeps outside input as a list of step, channel and bytes: Write appends while recording, Parse
 * rebuilds the list from Save's text, and Read hands it back in the same order.
 */
#include "engine/kernel/Journal.h"

#include "engine/base/Fields.h"

namespace engine {

static constexpr std::string_view HEAD = "zuzubell journal 2\n";

std::optional<Journal> Journal::Parse(std::string_view bytes) {
    if (!bytes.starts_with(HEAD)) return std::nullopt;
    std::optional entries = FromBytes<std::vector<Entry>>(bytes.substr(HEAD.size()));
    if (!entries) return std::nullopt;
    Journal journal;
    journal.m_replaying = true;
    journal.m_entries = std::move(*entries);
    return journal;
}

std::string Journal::Save() const { return std::string(HEAD) + ToBytes(m_entries); }

void Journal::Write(int64_t step, std::string_view channel, std::string bytes) {
    m_entries.push_back({step, std::string(channel), std::move(bytes)});
}

std::optional<std::string> Journal::Read(int64_t step, std::string_view channel) {
    if (m_next >= m_entries.size()) return std::nullopt;
    const Entry& entry = m_entries[m_next];
    if (entry.step != step || entry.channel != channel) return std::nullopt;
    // The position moves on only after a match, so asking for another step or channel leaves the
    // entry for later.
    ++m_next;
    return entry.bytes;
}

void StateHash::Add(const void* bytes, std::size_t count) {
    const auto* at = static_cast<const uint8_t*>(bytes);
    // The xor comes before the multiplication, so the order of the bytes counts too.
    for (std::size_t i = 0; i < count; ++i) m_value = (m_value ^ at[i]) * 1099511628211ull;
}

}  // namespace engine
