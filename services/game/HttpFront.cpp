#include "services/game/HttpFront.h"

#include <httplib.h>

#include <chrono>
#include <stdexcept>
#include <thread>

#include "engine/net/HttpForm.h"

namespace services {

using engine::HttpReply;
using engine::HttpRequest;

namespace {

constexpr int THREADS = 64;          // one serves a phone at a time, and slow phones keep theirs for long
constexpr int PATIENCE_SECONDS = 5;  // with the next piece
constexpr int BODY_SECONDS = 15;     // phones give up after ten
constexpr int WAITING_PHONES = 1024;

bool IsHost(std::string_view host) {
    return !host.empty() && host.size() < 256 &&
           host.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789.-:[]") ==
               std::string_view::npos;
}

// The library takes multipart bodies apart by itself. Its own limit looks only at the length that is
// announced: a body may come in pieces without one, or grow while it is unpacked.
bool ReadBody(const httplib::Request& request, const httplib::ContentReader& read, std::size_t most,
              HttpRequest& result) {
    using Clock = std::chrono::steady_clock;
    const Clock::time_point end = Clock::now() + std::chrono::seconds(BODY_SECONDS);
    std::size_t left = most;
    const auto fits = [&left, end](std::size_t size) {
        if (size > left || Clock::now() > end) return false;
        left -= size;
        return true;
    };
    if (!request.is_multipart_form_data()) {
        result.contentType = request.get_header_value("Content-Type");
        return read([&](const char* bytes, std::size_t size) {
            if (!fits(size)) return false;
            result.body.append(bytes, size);
            return true;
        });
    }
    std::vector<engine::FormField> fields;
    const bool whole = read(
        [&](const httplib::MultipartFormData& part) {
            fields.push_back({part.name, {}, !part.filename.empty()});
            return fields.size() < 256 && fits(part.name.size());
        },
        [&](const char* bytes, std::size_t size) {
            if (!fits(size)) return false;
            fields.back().value.append(bytes, size);
            return true;
        });
    engine::FormBody form = engine::EncodeForm(fields);
    result.contentType = std::move(form.contentType);
    result.body = std::move(form.body);
    return whole;
}

}  // namespace

struct HttpFront::State {
    HttpFrontOptions options;
    Server answer;
    std::unique_ptr<httplib::Server> server;
    std::thread thread;
    socket_t socket = INVALID_SOCKET;
    int port = 0;

    void Handle(const httplib::Request& request, const httplib::ContentReader* read,
                httplib::Response& response) {
        HttpRequest asked;
        const std::string host = request.get_header_value("Host");
        const std::string scheme = options.certificateFile.empty() ? "http://" : "https://";
        asked.url = scheme + (IsHost(host) ? host : "127.0.0.1:" + std::to_string(port)) + request.path;
        asked.isPost = read != nullptr;
        if (read && !ReadBody(request, *read, options.biggestBody, asked)) {
            // Too big or cut off. A body without fields gets the answer that a senseless call gets.
            asked.body.clear();
            asked.contentType.clear();
        }
        // Nobody here needs parts of a file, and a list of a thousand parts would make a reply of gigabytes.
        const_cast<httplib::Request&>(request).ranges.clear();
        HttpReply reply = answer(asked, request.remote_addr);
        response.status = reply.status;
        response.set_content(std::move(reply.body), reply.contentType);
    }
};

HttpFront::HttpFront(HttpFrontOptions options, Server server) : m_state(std::make_unique<State>()) {
    State& state = *m_state;
    state.options = std::move(options);
    state.answer = std::move(server);
    if (state.options.certificateFile.empty()) {
        state.server = std::make_unique<httplib::Server>();
    } else {
        state.server = std::make_unique<httplib::SSLServer>(state.options.certificateFile.c_str(),
                                                            state.options.keyFile.c_str());
        if (!state.server->is_valid()) throw std::runtime_error("certificate or key can't be used");
    }
    httplib::Server& http = *state.server;
    http.new_task_queue = [] { return new httplib::ThreadPool(THREADS); };
    // The library would share the port with another copy, and each would get some of the calls.
    http.set_socket_options([&state](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        state.socket = socket;
    });
    http.set_tcp_nodelay(true);
    http.set_keep_alive_max_count(1);  // a phone that stays connected would keep its thread
    http.set_read_timeout(PATIENCE_SECONDS);
    http.set_write_timeout(PATIENCE_SECONDS);
    http.set_payload_max_length(state.options.biggestBody);
    http.Post(".*", [&state](const httplib::Request& request, httplib::Response& response,
                             const httplib::ContentReader& read) { state.Handle(request, &read, response); });
    http.Get(".*", [&state](const httplib::Request& request, httplib::Response& response) {
        state.Handle(request, nullptr, response);
    });
}

HttpFront::~HttpFront() {
    m_state->server->stop();
    if (m_state->thread.joinable()) m_state->thread.join();
}

bool HttpFront::TakePort() {
    State& state = *m_state;
    if (state.options.port == 0) {
        state.port = state.server->bind_to_any_port(state.options.address);
        return state.port > 0;
    }
    state.port = state.options.port;
    return state.server->bind_to_port(state.options.address, state.port);
}

void HttpFront::Open() {
    State& state = *m_state;
    listen(state.socket,
           WAITING_PHONES);  // the library lets five wait; a phone beyond tries again after a second
    state.thread = std::thread([&state] { state.server->listen_after_bind(); });
    while (!state.server->is_running()) std::this_thread::yield();
}

int HttpFront::Port() const { return m_state->port; }

}  // namespace services
