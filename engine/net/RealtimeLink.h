// The line between phones and the room server. Two kinds: UDP (RealtimeUdp.h) and one inside the process
// that tests delay and cut (RealtimeMemory.h). Reliable messages arrive once and in order; of unreliable ones
// some are lost and none arrives after a newer one. Ten seconds of silence end a line on both sides, and so
// does more than a megabyte that waits for a phone.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

inline constexpr std::size_t REALTIME_MESSAGE_MAX = 256 * 1024 + 64;  // a text of 256 KB in its envelope
inline constexpr double REALTIME_SILENCE = 10.0;                      // seconds

struct RealtimeLinkEvent {
    enum class Type : uint8_t { OPENED, MESSAGE, CLOSED };
    Type type = Type::MESSAGE;
    uint64_t peer = 0;  // which phone; 0 on a phone itself
    std::string data;
    void Fields(auto& with) { with(type, peer, data); }
};

// A phone's end.
class RealtimeLink {
public:
    virtual ~RealtimeLink() = default;  // ends the line at once
    virtual void Open() = 0;            // OPENED or CLOSED follows
    virtual void Send(std::string data, bool reliable) = 0;
    virtual void Close() = 0;  // what was sent still arrives; CLOSED follows within a second
    virtual std::vector<RealtimeLinkEvent> Receive() = 0;
    // The line keeps itself alive on its own. With a value it falls silent that many seconds from now.
    virtual void KeepAliveFor(std::optional<double> seconds) = 0;
};

// The server's end of all lines.
class RealtimeLinkHost {
public:
    virtual ~RealtimeLinkHost() = default;
    virtual uint16_t Port() const { return 0; }
    virtual void Send(uint64_t peer, std::string_view data, bool reliable) = 0;
    virtual void Close(uint64_t peer) = 0;  // what was sent still arrives
    virtual void Flush() {}                 // sends go out now
    // This phone's line ends after less silence than others. It hears of it as soon as it can.
    virtual void SetSilence(uint64_t peer, double seconds) = 0;
    // Waits up to `wait` seconds for the first event, if the line can wait.
    virtual std::vector<RealtimeLinkEvent> Receive(double wait) = 0;
    // Or: events go to `handler` as they arrive, on several threads at once. Send(), Close() and Flush()
    // are still for one thread at a time.
    using Handler = std::function<void(std::vector<RealtimeLinkEvent>)>;
    virtual void Serve(Handler handler) {}
};

// Makes a new line for each connection.
using RealtimeDialer = std::function<std::unique_ptr<RealtimeLink>()>;

}  // namespace engine
