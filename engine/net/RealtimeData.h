// What rooms and players carry, as both the phones and the room server know it.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

class ByteReader;
class ByteWriter;

using RealtimeValue = std::variant<int32_t, std::string>;

// A small table of numbers and texts. Keeps the order in which the keys were first set.
class RealtimeProperties {
public:
    void Set(std::string_view key, RealtimeValue value);
    void Merge(const RealtimeProperties& changes);  // key by key; what isn't in `changes` stays
    void Remove(std::string_view key);
    void Clear() { m_entries.clear(); }

    const RealtimeValue* Find(std::string_view key) const;        // null when absent
    std::optional<int32_t> Number(std::string_view key) const;    // nothing when absent or a text
    std::optional<std::string> Text(std::string_view key) const;  // nothing when absent or a number

    bool empty() const { return m_entries.empty(); }
    std::size_t size() const { return m_entries.size(); }
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }
    friend bool operator==(const RealtimeProperties&, const RealtimeProperties&) = default;

    void OnWrite(ByteWriter& w) const;
    void OnRead(ByteReader& r);  // of a key that comes twice the last value

private:
    std::vector<std::pair<std::string, RealtimeValue>> m_entries;
};

// How a new room starts.
struct RealtimeRoomOptions {
    int32_t maxPlayers = 10;
    bool isOpen = true;
    bool isVisible = true;
    RealtimeProperties properties;
    std::vector<std::string> lobbyKeys;  // the properties that the lobby's room list shows
    void Fields(auto& with) { with(maxPlayers, isOpen, isVisible, properties, lobbyKeys); }
};

// A room as the lobby sees it.
struct RealtimeRoomInfo {
    std::string name;
    int32_t playerCount = 0;
    int32_t maxPlayers = 0;
    bool isOpen = true;
    bool isVisible = true;
    bool isRemoved = false;  // gone or hidden; nothing else counts then
    RealtimeProperties properties;
    void Fields(auto& with) { with(name, playerCount, maxPlayers, isOpen, isVisible, isRemoved, properties); }
    friend bool operator==(const RealtimeRoomInfo&, const RealtimeRoomInfo&) = default;
};

// Why a room could not be made or entered.
enum class RealtimeCode : int32_t {
    NONE = 0,
    REFUSED = 1,      // anything else
    NO_MATCH = 2,     // no room fits a random join
    MISSING = 32758,  // no room of that name
    FULL = 32765,
    EXISTS = 32766,  // another room has that name
};

// Why a connection ended.
enum class RealtimeCause : int32_t {
    ASKED = 0,      // by this phone
    LOST = 1,       // silence, or nobody there
    TIMED_OUT = 2,  // a request got no answer
    TOO_MANY_USERS = 3,
    OTHER_PROTOCOL = 4,   // than the room server's
    BROKE_THE_RULES = 5,  // malformed messages, or far too many
    NOT_WELCOME = 6,      // the token isn't the user's
};

enum class RealtimeTarget : int32_t {
    ALL = 0,  // the sender's own copy is there before the call returns
    OTHERS = 1,
    MASTER_CLIENT = 2,
    ALL_BUFFERED = 3,  // buffered: kept for players who enter later
    OTHERS_BUFFERED = 4,
    ALL_VIA_SERVER = 5,  // the sender's copy makes the same way as everybody's
    ALL_BUFFERED_VIA_SERVER = 6,
};

}  // namespace engine
