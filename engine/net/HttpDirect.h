// Web requests straight into a server in the same process. On a clock that runs faster than the world's, an
// answer over the network would always come too late; these come after a number of steps.
#pragma once
#include <functional>
#include <map>

#include "engine/net/Http.h"

namespace engine {

class HttpDirect : public HttpTransport {
public:
    using Server = std::function<HttpReply(const HttpRequest&)>;

    // The server is asked when the request has travelled half of the steps.
    explicit HttpDirect(Server server, int steps = 2) : m_server(std::move(server)), m_steps(steps) {}

    void SetSteps(int steps) { m_steps = steps; }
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
        int stepsToServer;
        int stepsBack;
    };
    Server m_server;
    int m_steps;
    bool m_connected = true;
    std::map<int, Exchange> m_exchanges;
};

}  // namespace engine
