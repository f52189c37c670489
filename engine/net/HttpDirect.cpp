/*
 * Answers requests by calling a server function in the same process, with steps counted in place
 * of network time.
 */
#include "engine/net/HttpDirect.h"

namespace engine {

static constexpr int AT_SERVER = 2, BACK = 3;  // steps after the start

void HttpDirect::Start(int id, const HttpRequest& request) {
    m_exchanges[id] = {request, {}, 0};
}

void HttpDirect::Step() {
    // While disconnected the counts stand still, so exchanges go on from where they were.
    if (!m_connected) return;
    for (auto& [id, exchange] : m_exchanges) {
        if (++exchange.steps == AT_SERVER) exchange.reply = m_server(exchange.request);
    }
}

bool HttpDirect::TakeReply(int id, HttpReply& reply) {
    const auto found = m_exchanges.find(id);
    if (found == m_exchanges.end() || found->second.steps < BACK) return false;
    reply = std::move(found->second.reply);
    m_exchanges.erase(found);
    return true;
}

}  // namespace engine
