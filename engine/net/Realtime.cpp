/*
 * Ties RealtimeClient to the current phone: Dial chooses between a UDP link and a silent one, the
 * link's events are read through the phone's FromOutside, and Dispatch runs in the network phase.
 */
#include "engine/net/Realtime.h"

#include "engine/base/Text.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Time.h"
#include "engine/net/Http.h"
#include "engine/net/Ports.h"
#include "engine/net/RealtimeUdp.h"

namespace engine {
namespace {

// While a run is replayed all events come from the journal.
class SilentLink : public RealtimeLink {
    void Open() override {}
    void Send(std::string, bool) override {}
    void Close() override {}
    std::vector<RealtimeLinkEvent> Receive() override { return {}; }
    void KeepAliveFor(std::optional<double>) override {}
};

std::unique_ptr<RealtimeLink> Dial() {
    Phone& phone = Phone::Current();
    const auto& journal = phone.Options().journal;
    if (journal && journal->IsReplaying()) return std::make_unique<SilentLink>();
    // Without a number in the setting this is 8480 + 1 = 8481.
    int32_t port = ParseInt(phone.Setting("rooms.port")).value_or(RoomPort(WEB_PORT));
    // DialUdp gives a dialer, called here at once, so each connection reads the settings anew.
    return DialUdp(phone.Setting("rooms.host", "127.0.0.1"), static_cast<uint16_t>(port))();
}

}  // namespace

Realtime::Realtime()
    : RealtimeClient(Dial, Time::Real, [](const std::function<std::string()>& read) {
          return Phone::Current().FromOutside("realtime", read);
      }) {
    Http::instance();  // has its turn first
    Phone::Current().On(Phase::NETWORK) += Bind(this, [this] { Dispatch(); });
}

}  // namespace engine
