/*
 * Answers GET and POST requests, over TLS when a certificate is set, from one thread that polls a
 * wake-up descriptor, the listening socket and the socket of each visit. A connection carries one
 * request: its bytes are gathered until head and body are there, the server function is called on
 * the same thread, the reply is written, and what still arrives is thrown away until the other
 * side closes or its time is up. While the thread runs, the visits and their buffers belong to it
 * alone; the destructor reaches it through an atomic flag and an eventfd. TakePort() has to
 * succeed before Open(), because the loop polls the listener made there.
 */
#include "services/game/HttpFront.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <optional>
#include <stdexcept>
#include <thread>
#include <vector>

#include "engine/base/Text.h"

namespace services {

using engine::HttpReply;
using engine::HttpRequest;
using Clock = std::chrono::steady_clock;
using std::chrono::seconds;

namespace {

// A visit has an end of its own at every stage, however steadily its bytes drip.
constexpr seconds HEAD_TIME{5};
// Counted from the connection, not from the end of the head: a head that took 4 seconds leaves 11
// for the body.
constexpr seconds REQUEST_TIME{15};  // phones give up after ten
constexpr seconds REPLY_TIME{60};    // packs on a slow line
constexpr seconds GOODBYE_TIME{2};
constexpr std::size_t BIGGEST_HEAD = 16 << 10;
// Beyond these the oldest visit ends: phones are gone in a moment, who stays on is no phone.
constexpr std::size_t VISITS = 800;
// One address gets at most a quarter of the places, 200 of 800, and then its own oldest visit
// makes room, not somebody else's.
constexpr std::size_t VISITS_OF_ONE_ADDRESS = 200;
constexpr std::size_t BYTES_HELD = 256u << 20;  // of all visits; beyond, the greediest one ends

struct Head {
    bool isPost = false;
    std::string path, host, contentType;
    std::optional<std::size_t> bodySize;  // nothing: it comes in pieces, and phones send none such
};

// Takes the head without its closing blank line. "GET /a?b=1 HTTP/1.1" has its spaces at 3 and 10,
// so the target is "/a?b=1" and the path "/a". A request line with fewer than two spaces, another
// method or a path without a leading slash gives nothing, and Read() then ends the visit without a
// reply.
std::optional<Head> ReadHead(std::string_view text) {
    Head head;
    std::string_view line = text.substr(0, text.find("\r\n"));
    const std::size_t target = line.find(' ');
    const std::size_t version = line.rfind(' ');
    const std::string_view method = line.substr(0, target);
    if (target == std::string_view::npos || version <= target || (method != "GET" && method != "POST"))
        return std::nullopt;
    head.isPost = method == "POST";
    head.path = line.substr(target + 1, version - target - 1);
    head.path = head.path.substr(0, head.path.find('?'));
    if (!head.path.starts_with('/')) return std::nullopt;
    // Without a Content-Length the body counts as empty, so a plain GET is answered as soon as its
    // head is there.
    head.bodySize = 0;
    while (text.size() > line.size() + 2) {
        text.remove_prefix(line.size() + 2);
        line = text.substr(0, text.find("\r\n"));
        const std::size_t colon = line.find(':');
        if (colon == std::string_view::npos) continue;
        const std::string name = engine::ToUpper(std::string(line.substr(0, colon)));
        const std::string value(engine::Trim(line.substr(colon + 1)));
        if (name == "HOST") head.host = value;
        if (name == "CONTENT-TYPE") head.contentType = value;
        // Wins over Content-Length in either order: a size read before is dropped here, and one
        // that follows is ignored because the optional is empty by then.
        if (name == "TRANSFER-ENCODING") head.bodySize.reset();
        if (name == "CONTENT-LENGTH" && head.bodySize) {
            // At most 15 digits, so std::stoull() can neither throw nor overflow. A sign, a space
            // inside or an empty value refuses the whole head.
            const bool isNumber = !value.empty() && value.size() < 16 &&
                                  value.find_first_not_of("0123456789") == std::string::npos;
            if (!isNumber) return std::nullopt;
            head.bodySize = std::stoull(value);
        }
    }
    return head;
}

bool IsHost(std::string_view host) {
    return !host.empty() && host.size() < 256 &&
           host.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789.-:[]") ==
               std::string_view::npos;
}

// One connection, which is one request and its reply.
struct Visit {
    enum class Stage { READING, WRITING, LEAVING };

    Visit(int socket_, std::string from_, SSL_CTX* security) : socket(socket_), from(std::move(from_)) {
        if (!security) return;
        tls = SSL_new(security);
        SSL_set_fd(tls, socket);
        SSL_set_accept_state(tls);
    }
    // The visit owns its socket. SSL_set_fd() doesn't hand the descriptor over, so SSL_free(),
    // which takes null for a plain visit, leaves it open and it is closed here.
    ~Visit() {
        SSL_free(tls);
        close(socket);
    }
    Visit(const Visit&) = delete;
    Visit& operator=(const Visit&) = delete;

    // How many bytes went; 0 when the line has to be waited for, and then `waitsFor` tells for what. Below 0:
    // it has ended.
    long Read(char* bytes, std::size_t most) {
        waitsFor = POLLIN;
        if (tls) return Settle([&] { return SSL_read(tls, bytes, static_cast<int>(most)); });
        const long count = recv(socket, bytes, most, 0);
        return count > 0 ? count : count < 0 && errno == EAGAIN ? 0 : -1;
    }
    long Write(std::string_view bytes) {
        waitsFor = POLLOUT;
        if (tls) {
            // SSL_write() takes an int, so a reply goes in pieces of at most 1 MiB; the loop in
            // the front's Write() brings the rest.
            const int most = static_cast<int>(std::min<std::size_t>(bytes.size(), 1 << 20));
            return Settle([&] { return SSL_write(tls, bytes.data(), most); });
        }
        const long count = send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        return count > 0 ? count : count < 0 && errno == EAGAIN ? 0 : -1;
    }
    // Capacity and not size, since that is the memory really taken. What OpenSSL holds for the
    // visit isn't counted.
    std::size_t Held() const { return in.capacity() + out.capacity(); }

    int socket;
    std::string from;
    SSL* tls = nullptr;
    Stage stage = Stage::READING;
    short waitsFor = POLLIN;
    Clock::time_point start = Clock::now();
    Clock::time_point end = start + HEAD_TIME;
    std::string in;
    std::optional<Head> head;
    std::size_t headSize = 0;
    std::string out;
    std::size_t written = 0;

private:
    // Turns an OpenSSL result into the convention of Read() and Write(). A TLS read may have to
    // send first and a write may have to receive, above all in the handshake, which runs inside
    // the first SSL_read(). So `waitsFor` follows the reason given and not the direction of the
    // call; polling for the wrong one would stall the visit.
    long Settle(auto&& act) {
        ERR_clear_error();  // of another visit, for which SSL_get_error() would blame this one
        const int count = act();
        if (count > 0) return count;
        const int reason = SSL_get_error(tls, count);
        if (reason == SSL_ERROR_WANT_READ) waitsFor = POLLIN;
        if (reason == SSL_ERROR_WANT_WRITE) waitsFor = POLLOUT;
        return reason == SSL_ERROR_WANT_READ || reason == SSL_ERROR_WANT_WRITE ? 0 : -1;
    }
};

}  // namespace

// One thread looks after all visits and never waits for any of them. The server behind it does one thing at a
// time anyway.
struct HttpFront::State {
    HttpFrontOptions options;
    Server answer;
    SSL_CTX* security = nullptr;
    int listener = -1;
    int port = 0;
    int wake = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
    // The one field that two threads touch while the loop runs. The others are set before the
    // thread starts.
    std::atomic<bool> stop = false;
    std::thread thread;
    std::vector<std::unique_ptr<Visit>> visits;  // oldest first

    // Runs after the thread has been joined, or without one when the constructor throws over the
    // certificate.
    ~State() {
        visits.clear();
        if (listener >= 0) close(listener);
        close(wake);
        SSL_CTX_free(security);
    }

    void Run() {
        std::vector<pollfd> waits;
        std::optional<Clock::time_point> last;
        for (;;) {
            if (stop) {
                if (!last) last = Clock::now() + GOODBYE_TIME;
                // A visit that is still reading has no answer yet, and one that is leaving has had
                // it. Only those in between are worth the wait, and for no longer than
                // GOODBYE_TIME in all.
                std::erase_if(visits,
                              [](const auto& visit) { return visit->stage != Visit::Stage::WRITING; });
                if (visits.empty() || Clock::now() > *last) return;
            }
            waits.clear();
            // The eventfd is never read, so it stays readable after the destructor's write. Still
            // asking for POLLIN would make each poll() return at once and the loop spin.
            waits.push_back({wake, static_cast<short>(stop ? 0 : POLLIN), 0});
            waits.push_back({listener, static_cast<short>(stop ? 0 : POLLIN), 0});
            for (const auto& visit : visits) waits.push_back({visit->socket, visit->waitsFor, 0});
            constexpr int LOOK_MS = 250;  // at visits whose time is over
            poll(waits.data(), waits.size(), LOOK_MS);
            const Clock::time_point now = Clock::now();
            // waits[i + 2] belongs to visits[i], as the first two entries are the wake-up and the
            // listener. Visits that are over are therefore only emptied here and taken out after
            // the loop. LetIn() comes last for the same reason: it adds and removes visits.
            for (std::size_t i = 0; i < visits.size(); ++i) {
                const bool goesOn = !waits[i + 2].revents || GoOn(*visits[i]);
                if (!goesOn || now >= visits[i]->end) visits[i].reset();
            }
            std::erase(visits, nullptr);
            EndTheGreediest();
            if (waits[1].revents) LetIn();
        }
    }

    void LetIn() {
        for (;;) {
            sockaddr_in address{};
            socklen_t size = sizeof address;
            const int socket =
                accept4(listener, reinterpret_cast<sockaddr*>(&address), &size, SOCK_NONBLOCK | SOCK_CLOEXEC);
            if (socket < 0) {
                // No descriptor is left for the newcomer. Closing the oldest visit frees one, and
                // as the newcomer stays in the listener's queue, the next turn of the loop lets it
                // in.
                const bool isFull = errno == EMFILE || errno == ENFILE;
                if (isFull && !visits.empty()) visits.erase(visits.begin());
                return;
            }
            const int yes = 1;
            setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
            char from[INET_ADDRSTRLEN] = {};
            inet_ntop(AF_INET, &address.sin_addr, from, sizeof from);
            const auto isSame = [&](const auto& visit) { return visit->from == from; };
            // One out and one in leaves the total as it was, so the overall limit needs no look in
            // this case.
            if (std::count_if(visits.begin(), visits.end(), isSame) >=
                static_cast<std::ptrdiff_t>(VISITS_OF_ONE_ADDRESS)) {
                visits.erase(std::find_if(visits.begin(), visits.end(), isSame));
            } else if (visits.size() >= VISITS) {
                visits.erase(visits.begin());
            }
            visits.push_back(std::make_unique<Visit>(socket, from, security));
        }
    }

    // Ends at most one visit a turn. If the rest still hold too much, the next turn takes the next
    // one.
    void EndTheGreediest() {
        std::size_t held = 0;
        for (const auto& visit : visits) held += visit->Held();
        if (held <= BYTES_HELD) return;
        visits.erase(std::max_element(visits.begin(), visits.end(),
                                      [](const auto& a, const auto& b) { return a->Held() < b->Held(); }));
    }

    // False when the visit is over.
    bool GoOn(Visit& visit) {
        // Falls through on purpose: once Read() has the whole request, the stage is WRITING and
        // the reply is tried at once, without another poll().
        if (visit.stage == Visit::Stage::READING && !Read(visit)) return false;
        if (visit.stage == Visit::Stage::WRITING) return Write(visit);
        if (visit.stage == Visit::Stage::LEAVING) return Leave(visit);
        return true;
    }

    bool Read(Visit& visit) {
        char bytes[64 << 10];
        for (;;) {
            const long count = visit.Read(bytes, sizeof bytes);
            if (count <= 0) return count == 0;
            visit.in.append(bytes, static_cast<std::size_t>(count));
            if (!visit.head) {
                const std::size_t end = visit.in.find("\r\n\r\n");
                // One read can bring 64 KiB, so the blank line may be found beyond the limit of 16
                // KiB; that is why the next line checks the position as well as a missing end.
                if (end == std::string::npos && visit.in.size() < BIGGEST_HEAD) continue;
                if (end == std::string::npos || end > BIGGEST_HEAD) return false;
                visit.head = ReadHead(std::string_view(visit.in).substr(0, end));
                if (!visit.head) return false;
                visit.headSize = end + 4;
                visit.end = visit.start + REQUEST_TIME;
            }
            // A body that is too big isn't waited for: it gets the answer that a senseless call gets.
            const auto size = visit.head->bodySize;
            // The comparison with biggestBody comes before the sum in the next line, so a huge
            // Content-Length can't overflow it. With the default of 2 MiB, a request that
            // announces 3 MiB is answered right after its head, with an empty body and no content
            // type.
            const bool isTaken = size && *size <= options.biggestBody;
            if (isTaken && visit.in.size() < visit.headSize + *size) continue;
            Answer(visit, isTaken ? visit.in.substr(visit.headSize, *size) : std::string());
            return true;
        }
    }

    // Calls the server in the middle of the loop, so all other visits stand still until it
    // returns. The time for the reply starts only afterwards.
    void Answer(Visit& visit, std::string body) {
        const Head& head = *visit.head;
        HttpRequest request;
        const std::string scheme = security ? "https://" : "http://";
        request.url =
            scheme + (IsHost(head.host) ? head.host : "127.0.0.1:" + std::to_string(port)) + head.path;
        request.isPost = head.isPost;
        if (!body.empty()) request.contentType = head.contentType;
        request.body = std::move(body);
        const HttpReply reply = answer(request, visit.from);
        // The reason phrase is left out, but the space after the status has to stay: the status
        // line demands it.
        visit.out = "HTTP/1.1 " + std::to_string(reply.status) + " \r\nContent-Type: " + reply.contentType +
                    "\r\nContent-Length: " + std::to_string(reply.body.size()) +
                    "\r\nConnection: close\r\n\r\n" + reply.body;
        visit.in = {};
        visit.stage = Visit::Stage::WRITING;
        visit.end = Clock::now() + REPLY_TIME;
    }

    bool Write(Visit& visit) {
        while (visit.written < visit.out.size()) {
            const long count = visit.Write(std::string_view(visit.out).substr(visit.written));
            if (count <= 0) return count == 0;
            visit.written += static_cast<std::size_t>(count);
        }
        // Closing at once would take the reply from somebody who is still sending.
        if (visit.tls) SSL_shutdown(visit.tls);
        shutdown(visit.socket, SHUT_WR);
        visit.out = {};
        // Write() left POLLOUT here, which would be ready all the time and keep the loop busy.
        visit.waitsFor = POLLIN;
        visit.stage = Visit::Stage::LEAVING;
        visit.end = Clock::now() + GOODBYE_TIME;
        return true;
    }

    // Closing a socket with unread bytes makes TCP send a reset, which can wipe out a reply not
    // yet read at the other end. So they are read away, raw even under TLS, since nobody looks at
    // them. True means that more may come; an end or an error finishes the visit.
    static bool Leave(const Visit& visit) {
        char bytes[64 << 10];
        long count = 0;
        while ((count = recv(visit.socket, bytes, sizeof bytes, 0)) > 0) {
        }
        return count < 0 && errno == EAGAIN;
    }
};

HttpFront::HttpFront(HttpFrontOptions options, Server server) : m_state(std::make_unique<State>()) {
    State& state = *m_state;
    state.options = std::move(options);
    state.answer = std::move(server);
    // Plain sends pass MSG_NOSIGNAL, but SSL_write() has no such flag. This holds for the whole
    // process.
    std::signal(SIGPIPE, SIG_IGN);  // a phone that hangs up must not end the program
    const std::string& certificate = state.options.certificateFile;
    if (certificate.empty()) return;
    state.security = SSL_CTX_new(TLS_server_method());
    SSL_CTX_set_min_proto_version(state.security, TLS1_2_VERSION);
    // Partial writes let SSL_write() report what has gone so far, so `written` moves on; the other
    // mode lets a retry come from another address.
    SSL_CTX_set_mode(state.security, SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    if (SSL_CTX_use_certificate_chain_file(state.security, certificate.c_str()) != 1 ||
        SSL_CTX_use_PrivateKey_file(state.security, state.options.keyFile.c_str(), SSL_FILETYPE_PEM) != 1) {
        throw std::runtime_error("certificate or key can't be used");
    }
}

HttpFront::~HttpFront() {
    State& state = *m_state;
    // Set before the wake-up, so that the woken thread finds it. A front that was never opened has
    // no thread to join.
    state.stop = true;
    const std::uint64_t one = 1;
    [[maybe_unused]] const auto written = write(state.wake, &one, sizeof one);
    if (state.thread.joinable()) state.thread.join();
}

bool HttpFront::TakePort() {
    State& state = *m_state;
    constexpr int WAITING_PHONES = 1024;
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(state.options.port));
    state.listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const int yes = 1;
    setsockopt(state.listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    socklen_t size = sizeof address;
    if (inet_pton(AF_INET, state.options.address.c_str(), &address.sin_addr) != 1 ||
        bind(state.listener, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
        listen(state.listener, WAITING_PHONES) != 0 ||
        getsockname(state.listener, reinterpret_cast<sockaddr*>(&address), &size) != 0) {
        return false;
    }
    // With port 0 the system picks one, and only getsockname() tells which.
    state.port = ntohs(address.sin_port);
    return true;
}

void HttpFront::Open() {
    // The server function runs on this thread, one call at a time.
    m_state->thread = std::thread([this] { m_state->Run(); });
}

int HttpFront::Port() const { return m_state->port; }

}  // namespace services
