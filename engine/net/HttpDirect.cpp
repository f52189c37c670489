#include "engine/net/HttpDirect.h"

namespace engine {

void HttpDirect::Start(int id, const HttpRequest& request) {
    m_exchanges[id] = {request, {}, m_steps / 2, m_steps - m_steps / 2};
}

void HttpDirect::Step() {
    if (!m_connected) return;
    for (auto& [id, exchange] : m_exchanges) {
        if (exchange.stepsToServer > 0) {
            --exchange.stepsToServer;
        } else if (exchange.stepsToServer == 0) {
            exchange.reply = m_server(exchange.request);
            exchange.stepsToServer = -1;
        } else if (exchange.stepsBack > 0) {
            --exchange.stepsBack;
        }
    }
}

bool HttpDirect::TakeReply(int id, HttpReply& reply) {
    const auto found = m_exchanges.find(id);
    if (found == m_exchanges.end() || found->second.stepsToServer >= 0 || found->second.stepsBack > 0)
        return false;
    reply = std::move(found->second.reply);
    m_exchanges.erase(found);
    return true;
}

}  // namespace engine
