// All that came into a phone from outside, step by step, so that a run can be replayed to the same frames.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Journal {
public:
    // A new one records; one made from Save()'s text replays.
    Journal() = default;
    static std::optional<Journal> Parse(std::string_view bytes);
    std::string Save() const;

    bool IsReplaying() const { return m_replaying; }

    void Write(int64_t step, std::string_view channel, std::string bytes);
    // The next entry when it is of this step and channel.
    std::optional<std::string> Read(int64_t step, std::string_view channel);

private:
    struct Entry {
        int64_t step = 0;
        std::string channel;
        std::string bytes;
        void Fields(auto& with) { with(step, channel, bytes); }
    };
    std::vector<Entry> m_entries;
    std::size_t m_next = 0;
    bool m_replaying = false;
};

// Sums up a phone's state in one number.
class StateHash {
public:
    void Add(const void* bytes, std::size_t count);
    void Add(std::string_view text) { Add(text.data(), text.size()), Add(static_cast<int64_t>(text.size())); }
    void Add(int64_t number) { Add(&number, sizeof number); }
    void Add(float number) { Add(&number, sizeof number); }
    uint64_t Value() const { return m_value; }

private:
    uint64_t m_value = 14695981039346656037ull;
};

}  // namespace engine
