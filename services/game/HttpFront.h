// The door to the network for a server that answers web requests: http, or https given a certificate and key.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/net/HttpMessage.h"
#include "engine/net/Ports.h"

namespace services {

struct HttpFrontOptions {
    std::string address = "127.0.0.1";  // "0.0.0.0" lets other machines in
    int port = engine::WEB_PORT;        // 0: any free one
    std::string certificateFile;
    std::string keyFile;
    std::size_t biggestBody = 2u << 20;
};

class HttpFront {
public:
    using Server = std::function<engine::HttpReply(const engine::HttpRequest&, std::string_view from)>;

    HttpFront(HttpFrontOptions options, Server server);  // throws when certificate or key are no good
    ~HttpFront();                                        // sends the answers that it has begun

    bool TakePort();  // false when somebody has it
    void Open();      // from now on answers come, from a thread of its own
    int Port() const;

private:
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace services
