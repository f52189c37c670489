// The messages between phones and the room server: a type byte, then the fields in the order of Fields().
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/net/RealtimeData.h"

namespace engine::wire {

inline constexpr int32_t PROTOCOL = 2;

enum class Type : uint8_t {
    NONE = 0,
    // from a phone
    HELLO,
    JOIN_LOBBY,
    CREATE_ROOM,
    JOIN_ROOM,
    JOIN_RANDOM,
    LEAVE_ROOM,
    CHANGE_ROOM,
    CHANGE_PLAYER,
    CALL,
    CLEAR_BUFFER,
    STREAM,  // both ways
    // from the server
    WELCOME = 32,
    REFUSED,
    ROOM_LIST,
    LOBBY_JOINED,
    ROOM_JOINED,
    ROOM_FAILED,
    ROOM_LEFT,
    PLAYER_ENTERED,
    PLAYER_LEFT,
    ROOM_CHANGED,
    PLAYER_CHANGED,
    CALLED,
};

// These bytes stay as they are in every protocol, so that a phone and a server with different ones still
// understand that much: the number, then texts with their size in four bytes.
struct Hello {
    static constexpr Type TYPE = Type::HELLO;
    int32_t protocol = PROTOCOL;
    std::string gameVersion;
    int32_t userId = 0;
    std::string token;
    void OnWrite(ByteWriter& w) const;
    void OnRead(ByteReader& r);
};

struct JoinLobby {
    static constexpr Type TYPE = Type::JOIN_LOBBY;
    std::string name;
    void Fields(auto& with) { with(name); }
};

// Who enters a room: travels with every way in.
struct Visitor {
    std::string nickname;
    RealtimeProperties properties;
    void Fields(auto& with) { with(nickname, properties); }
};

struct CreateRoom {
    static constexpr Type TYPE = Type::CREATE_ROOM;
    std::string name;  // the server chooses one when empty
    RealtimeRoomOptions options;
    Visitor visitor;
    void Fields(auto& with) { with(name, options, visitor); }
};

struct JoinRoom {
    static constexpr Type TYPE = Type::JOIN_ROOM;
    std::string name;
    Visitor visitor;
    void Fields(auto& with) { with(name, visitor); }
};

struct JoinRandom {
    static constexpr Type TYPE = Type::JOIN_RANDOM;
    int32_t maxPlayers = 0;
    RealtimeProperties expected;
    Visitor visitor;
    void Fields(auto& with) { with(maxPlayers, expected, visitor); }
};

struct LeaveRoom {
    static constexpr Type TYPE = Type::LEAVE_ROOM;
    void Fields(auto& with) {}
};

// From the master, and on to everybody else. The settings are always whole, the properties only the changes.
struct RoomSettings {
    int32_t maxPlayers = 0;
    bool isOpen = true;
    bool isVisible = true;
    RealtimeProperties changes;
    void Fields(auto& with) { with(maxPlayers, isOpen, isVisible, changes); }
};
struct ChangeRoom : RoomSettings {
    static constexpr Type TYPE = Type::CHANGE_ROOM;
};
struct RoomChanged : RoomSettings {
    static constexpr Type TYPE = Type::ROOM_CHANGED;
};

struct PlayerChange {
    int32_t number = 0;
    std::string nickname;
    RealtimeProperties changes;
    void Fields(auto& with) { with(number, nickname, changes); }
};
struct ChangePlayer : PlayerChange {
    static constexpr Type TYPE = Type::CHANGE_PLAYER;
};
struct PlayerChanged : PlayerChange {
    static constexpr Type TYPE = Type::PLAYER_CHANGED;
};

struct Call {
    static constexpr Type TYPE = Type::CALL;
    RealtimeTarget target = RealtimeTarget::ALL;
    int32_t channel = 0;
    int32_t key = 0;
    std::string text;
    void Fields(auto& with) { with(target, channel, key, text); }
};

struct ClearBuffer {
    static constexpr Type TYPE = Type::CLEAR_BUFFER;
    void Fields(auto& with) {}
};

// What the master's observed components wrote.
struct Stream {
    static constexpr Type TYPE = Type::STREAM;
    struct Part {
        std::string name;
        std::vector<float> values;
        void Fields(auto& with) { with(name, values); }
    };
    std::vector<Part> parts;
    void Fields(auto& with) { with(parts); }
};

struct Welcome {
    static constexpr Type TYPE = Type::WELCOME;
    void Fields(auto& with) {}
};

struct Refused {
    static constexpr Type TYPE = Type::REFUSED;
    RealtimeCause cause = RealtimeCause::NOT_WELCOME;
    void Fields(auto& with) { with(cause); }
};

struct RoomList {
    static constexpr Type TYPE = Type::ROOM_LIST;
    std::vector<RealtimeRoomInfo> rooms;
    void Fields(auto& with) { with(rooms); }
};

struct LobbyJoined {
    static constexpr Type TYPE = Type::LOBBY_JOINED;
    void Fields(auto& with) {}
};

struct Player {
    int32_t number = 0;
    std::string nickname;
    RealtimeProperties properties;
    void Fields(auto& with) { with(number, nickname, properties); }
};

struct RoomJoined {
    static constexpr Type TYPE = Type::ROOM_JOINED;
    bool created = false;
    std::string name;
    RealtimeRoomOptions options;
    int32_t myNumber = 0;
    int32_t master = 0;
    std::vector<Player> players;
    void Fields(auto& with) { with(created, name, options, myNumber, master, players); }
};

struct RoomFailed {
    static constexpr Type TYPE = Type::ROOM_FAILED;
    RealtimeCode code = RealtimeCode::REFUSED;
    void Fields(auto& with) { with(code); }
};

struct RoomLeft {
    static constexpr Type TYPE = Type::ROOM_LEFT;
    void Fields(auto& with) {}
};

struct PlayerEntered {
    static constexpr Type TYPE = Type::PLAYER_ENTERED;
    Player player;
    void Fields(auto& with) { with(player); }
};

struct PlayerLeft {
    static constexpr Type TYPE = Type::PLAYER_LEFT;
    int32_t number = 0;
    int32_t master = 0;  // from now on
    void Fields(auto& with) { with(number, master); }
};

struct Called {
    static constexpr Type TYPE = Type::CALLED;
    int32_t sender = 0;
    int32_t channel = 0;
    int32_t key = 0;
    std::string text;
    void Fields(auto& with) { with(sender, channel, key, text); }
};

template <class Message>
std::string Pack(const Message& message) {
    return ToBytes(static_cast<uint8_t>(Message::TYPE), message);
}

inline Type TypeOf(std::string_view bytes) {
    return bytes.empty() ? Type::NONE : static_cast<Type>(bytes.front());
}

// Nothing unless the bytes are one whole message of this type.
template <class Message>
std::optional<Message> Unpack(std::string_view bytes) {
    if (TypeOf(bytes) != Message::TYPE) return std::nullopt;
    return FromBytes<Message>(bytes.substr(1));
}

}  // namespace engine::wire
