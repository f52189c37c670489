#include "engine/kernel/Journal.h"

#include <cstring>

namespace engine {
namespace {

constexpr std::string_view HEAD = "zuzubell journal 1\n";

void Put(std::string& out, uint64_t number) {
    for (int i = 0; i < 8; ++i) out += static_cast<char>(number >> (8 * i) & 255);
}
void Put(std::string& out, std::string_view text) {
    Put(out, text.size());
    out += text;
}

bool Take(std::string_view& in, uint64_t& number) {
    if (in.size() < 8) return false;
    number = 0;
    for (int i = 0; i < 8; ++i)
        number |= static_cast<uint64_t>(static_cast<uint8_t>(in[static_cast<std::size_t>(i)])) << (8 * i);
    in.remove_prefix(8);
    return true;
}
bool Take(std::string_view& in, std::string& text) {
    uint64_t size = 0;
    if (!Take(in, size) || size > in.size()) return false;
    text = in.substr(0, size);
    in.remove_prefix(size);
    return true;
}

}  // namespace

std::optional<Journal> Journal::Parse(std::string_view bytes) {
    if (!bytes.starts_with(HEAD)) return std::nullopt;
    bytes.remove_prefix(HEAD.size());
    Journal journal;
    journal.m_replaying = true;
    while (!bytes.empty()) {
        Entry entry;
        uint64_t step = 0;
        if (!Take(bytes, step) || !Take(bytes, entry.channel) || !Take(bytes, entry.bytes))
            return std::nullopt;
        entry.step = static_cast<int64_t>(step);
        journal.m_entries.push_back(std::move(entry));
    }
    return journal;
}

std::string Journal::Save() const {
    std::string out(HEAD);
    for (const Entry& entry : m_entries) {
        Put(out, static_cast<uint64_t>(entry.step));
        Put(out, entry.channel);
        Put(out, entry.bytes);
    }
    return out;
}

void Journal::Write(int64_t step, std::string_view channel, std::string bytes) {
    m_entries.push_back({step, std::string(channel), std::move(bytes)});
}

std::optional<std::string> Journal::Read(int64_t step, std::string_view channel) {
    if (m_next >= m_entries.size()) return std::nullopt;
    const Entry& entry = m_entries[m_next];
    if (entry.step != step || entry.channel != channel) return std::nullopt;
    ++m_next;
    return entry.bytes;
}

void StateHash::Add(const void* bytes, std::size_t count) {
    const auto* at = static_cast<const uint8_t*>(bytes);
    for (std::size_t i = 0; i < count; ++i) m_value = (m_value ^ at[i]) * 1099511628211ull;
}

}  // namespace engine
