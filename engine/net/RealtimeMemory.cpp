/*
 * Simulates lines between phones and one host by putting packets into queues with a due time.
 * Send() works out from the weather and the clock when a packet arrives, and Receive() hands out
 * what is due by now, so nothing moves until somebody asks. The net, its host, its links and its
 * dialers share one State, and each line is also held by its phone's link. Silence is worked out
 * only when a line is looked at, which is why a cut or a new keep-alive calls IsDead() before it
 * changes anything.
 */
#include "engine/net/RealtimeMemory.h"

#include <algorithm>
#include <deque>
#include <limits>
#include <map>
#include <random>
#include <utility>

namespace engine {

namespace {

using Type = RealtimeLinkEvent::Type;
constexpr double RESEND = 0.5;  // a lost reliable message is there this much later
constexpr double NEVER = std::numeric_limits<double>::infinity();

struct Packet {
    double at;
    Type type;
    bool reliable;
    uint64_t number;  // newest wins among unreliable ones
    std::string data;
};

struct Line {
    enum End { PHONE, SERVER };
    std::string phone;
    uint64_t id = 0;
    std::deque<Packet> toward[2];  // reliable ones in order of sending
    uint64_t sent[2] = {0, 0};
    uint64_t newest[2] = {0, 0};
    double lastReliable[2] = {0.0, 0.0};
    double quietFrom = NEVER;  // the phone stops keeping the line alive
    double silentSince = NEVER;
    double silence = REALTIME_SILENCE;  // after which the server gives it up
    // Both start true, so a link that was never opened sends nothing and has no goodbye to say.
    bool over[2] = {true, true};        // this end has heard, or said, that the line is gone
};

}  // namespace

struct RealtimeMemoryNet::State {
    std::function<double()> clock;
    std::mt19937 random;
    Weather weather;
    std::map<std::string, bool> cuts;
    std::vector<std::shared_ptr<Line>> lines;
    uint64_t lastId = 0;
    bool hasHost = false;

    double Chance() { return random() / 4294967296.0; }

    bool IsSilent(const Line& line, double now) {
        auto cut = cuts.find(line.phone);
        return (cut != cuts.end() && cut->second) || now >= line.quietFrom;
    }

    // Keeps track of how long nothing has come through. True when that was too long.
    bool IsDead(Line& line, double now) {
        // This comes before the reset below, so that a line that was silent for too long stays
        // dead even when the phone is let back in.
        if (line.silentSince != NEVER && now - line.silentSince >= REALTIME_SILENCE) return true;
        if (!IsSilent(line, now)) {
            line.silentSince = NEVER;
        } else if (line.silentSince == NEVER) {
            // A keep-alive may have run out before anybody looked: with quietFrom 5 and a first
            // look at 8 the silence counts from 5, and the line is dead at 15.
            line.silentSince = std::min(now, line.quietFrom);
        }
        return false;
    }

    void Send(Line& line, Line::End to, Type type, std::string data, bool reliable) {
        double now = clock();
        bool lost = Chance() < weather.loss;
        IsDead(line, now);
        if (!reliable && (lost || IsSilent(line, now))) return;
        double at = now + weather.delay + Chance() * weather.jitter + (lost ? RESEND : 0.0);
        // A reliable message is never due before one that was sent earlier: if the first is lost
        // and due at 0.6, a second that would come at 0.3 is moved to 0.6, and the stable sort
        // keeps it second.
        if (reliable) at = line.lastReliable[to] = std::max(at, line.lastReliable[to]);
        line.toward[to].push_back({at, type, reliable, ++line.sent[to], std::move(data)});
    }

    void Receive(Line& line, Line::End end, uint64_t peer, std::vector<RealtimeLinkEvent>& events) {
        if (line.over[end]) return;
        double now = clock();
        const bool isDead = IsDead(line, now);
        // Each end finds out the full silence for itself. When the server gives up earlier, by its
        // own limit for this line, it leaves a CLOSED that the phone gets if it is reachable again
        // in time.
        if (isDead ||
            (end == Line::SERVER && line.silentSince != NEVER && now - line.silentSince >= line.silence)) {
            line.over[end] = true;
            if (!isDead) Send(line, Line::PHONE, Type::CLOSED, {}, true);
            events.push_back({Type::CLOSED, peer, {}});
            return;
        }
        std::deque<Packet>& packets = line.toward[end];
        if (IsSilent(line, now)) {
            std::erase_if(packets,
                          [&](const Packet& packet) { return !packet.reliable && packet.at <= now; });
            return;
        }
        std::stable_sort(packets.begin(), packets.end(),
                         [](const Packet& a, const Packet& b) { return a.at < b.at; });
        while (!packets.empty() && packets.front().at <= now && !line.over[end]) {
            Packet packet = std::move(packets.front());
            packets.pop_front();
            // Jitter can let number 7 arrive after number 8; it is then dropped. Reliable packets
            // use up numbers too but never raise newest, so they don't make an unreliable one look
            // old.
            if (!packet.reliable && packet.number < line.newest[end]) continue;
            if (!packet.reliable) line.newest[end] = packet.number;
            if (packet.type == Type::CLOSED) line.over[end] = true;
            events.push_back({packet.type, peer, std::move(packet.data)});
        }
    }
};

namespace {

using State = RealtimeMemoryNet::State;

class MemoryLink : public RealtimeLink {
public:
    MemoryLink(std::shared_ptr<State> state, std::string phone)
        : m_state(std::move(state)), m_line(std::make_shared<Line>()) {
        m_line->phone = std::move(phone);
    }
    ~MemoryLink() override { Hang(); }

    void Open() override {
        m_line->id = ++m_state->lastId;
        m_line->over[Line::PHONE] = m_line->over[Line::SERVER] = false;
        m_state->lines.push_back(m_line);
        m_state->Send(*m_line, Line::SERVER, Type::OPENED, {}, true);
        // The answer is as late as two ways take.
        m_state->Send(*m_line, Line::PHONE, m_state->hasHost ? Type::OPENED : Type::CLOSED, {}, true);
    }

    void Send(std::string data, bool reliable) override {
        if (!m_line->over[Line::PHONE])
            m_state->Send(*m_line, Line::SERVER, Type::MESSAGE, std::move(data), reliable);
    }

    void Close() override {
        // Hang() marks this end as over, so what is still under way to the phone is not delivered;
        // m_closed gives the next Receive() its one CLOSED.
        Hang();
        m_closed = true;
    }

    std::vector<RealtimeLinkEvent> Receive() override {
        std::vector<RealtimeLinkEvent> events;
        if (std::exchange(m_closed, false)) {
            events.push_back({Type::CLOSED, 0, {}});
        } else {
            m_state->Receive(*m_line, Line::PHONE, 0, events);
        }
        return events;
    }

    void KeepAliveFor(std::optional<double> seconds) override {
        // Notes a silence that has already begun before quietFrom is overwritten. If the line went
        // quiet at 5 and is woken at 20, this sets silentSince to 5, and the next look finds it
        // dead instead of alive.
        m_state->IsDead(*m_line, m_state->clock());
        m_line->quietFrom = seconds ? m_state->clock() + *seconds : NEVER;
    }

private:
    void Hang() {
        if (std::exchange(m_line->over[Line::PHONE], true)) return;
        m_state->Send(*m_line, Line::SERVER, Type::CLOSED, {}, true);
    }

    std::shared_ptr<State> m_state;
    std::shared_ptr<Line> m_line;
    bool m_closed = false;
};

class MemoryHost : public RealtimeLinkHost {
public:
    explicit MemoryHost(std::shared_ptr<State> state) : m_state(std::move(state)) { m_state->hasHost = true; }
    ~MemoryHost() override {
        m_state->hasHost = false;
        for (auto& line : m_state->lines) Hang(*line);
    }

    void Send(uint64_t peer, std::string_view data, bool reliable) override {
        Line* line = Find(peer);
        if (line && !line->over[Line::SERVER])
            m_state->Send(*line, Line::PHONE, Type::MESSAGE, std::string(data), reliable);
    }

    void Close(uint64_t peer) override {
        if (Line* line = Find(peer)) Hang(*line);
    }

    void SetSilence(uint64_t peer, double seconds) override {
        if (Line* line = Find(peer)) line->silence = seconds;
    }

    std::vector<RealtimeLinkEvent> Receive(double) override {
        std::vector<RealtimeLinkEvent> events;
        for (auto& line : m_state->lines) m_state->Receive(*line, Line::SERVER, line->id, events);
        // The phone's link may still hold the line, with packets on their way to it, so only the
        // server's list lets go of it.
        std::erase_if(m_state->lines, [](const auto& line) { return line->over[Line::SERVER]; });
        return events;
    }

private:
    Line* Find(uint64_t peer) {
        for (auto& line : m_state->lines)
            if (line->id == peer) return line.get();
        return nullptr;
    }
    void Hang(Line& line) {
        if (std::exchange(line.over[Line::SERVER], true)) return;
        m_state->Send(line, Line::PHONE, Type::CLOSED, {}, true);
    }

    std::shared_ptr<State> m_state;
};

}  // namespace

RealtimeMemoryNet::RealtimeMemoryNet(std::function<double()> clock, uint32_t seed)
    : m_state(std::make_shared<State>()) {
    m_state->clock = std::move(clock);
    m_state->random.seed(seed);
}

RealtimeMemoryNet::~RealtimeMemoryNet() = default;

std::unique_ptr<RealtimeLinkHost> RealtimeMemoryNet::OpenHost() {
    return std::make_unique<MemoryHost>(m_state);
}

RealtimeDialer RealtimeMemoryNet::Dial(std::string phone) {
    return [state = m_state, phone = std::move(phone)] { return std::make_unique<MemoryLink>(state, phone); };
}

void RealtimeMemoryNet::SetWeather(Weather weather) { m_state->weather = weather; }

void RealtimeMemoryNet::Cut(const std::string& phone, bool cut) {
    double now = m_state->clock();
    // The first look settles the time before the change, the second starts or ends the silence at
    // this very moment. Cut at 3 and let back in at 9, a line lives on; let back in at 14 it is
    // dead, after 11 seconds.
    for (auto& line : m_state->lines) m_state->IsDead(*line, now);
    m_state->cuts[phone] = cut;
    for (auto& line : m_state->lines) m_state->IsDead(*line, now);
}

}  // namespace engine
