// Web requests straight into a server in the same process. On a clock that runs faster than the world's, an
// answer over the network would always come too late; these come after a few steps.
#pragma once
#include <functional>
#include <map>

#include "engine/net/Http.h"

namespace engine {

class HttpDirect : public HttpTransport {
public:
    using Server = std::function<HttpReply(const HttpRequest&)>;

    explicit HttpDirect(Server server) : m_server(std::move(server)) {}

    // No request gets through and no answer back, as when a phone has lost its network.
    void SetConnected(bool connected) { m_connected = connected; }

    void Start(int id, const HttpRequest& request) override;
    void Step() override;
    bool TakeReply(int id, HttpReply& reply) override;
    void Abort(int id) override { m_exchanges.erase(id); }

private:
    struct Exchange {
        HttpRequest request;
        HttpReply reply;
        int steps;  // under way
    };
    Server m_server;
    bool m_connected = true;
    std::map<int, Exchange> m_exchanges;
};

}  // namespace engine
