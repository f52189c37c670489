/*
 * Sends web requests and gathers their replies once a step. Send numbers a call and hands it to
 * the transport; Poll, run in the network phase, moves the transport on and passes each reply
 * through FromOutside under the call's number. Calls are held weakly, so the caller's pointer
 * keeps one alive.
 */
#include "engine/net/Http.h"

#include "engine/base/Fields.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Time.h"
#include "engine/net/HttpCurl.h"

namespace engine {

HttpCall::~HttpCall() {
    if (m_done) return;
    if (const auto transport = m_transport.lock()) transport->Abort(m_id);
}

Http::Http() {
    Phone::Current().On(Phase::NETWORK) += Bind(this, [this] { Poll(); });
}

Routine Answered(std::shared_ptr<HttpCall> call, float patience) {
    // Ten seconds make 600 steps.
    const int steps = static_cast<int>(patience / Time::STEP + 0.5f);
    for (int step = 0; step <= steps && !call->IsDone(); ++step) co_await NextFrame();
}

std::shared_ptr<HttpCall> Http::Send(HttpRequest request) {
    auto call = std::make_shared<HttpCall>();
    call->m_id = ++m_lastId;
    m_calls.push_back(call);
    const auto& journal = Phone::Current().Options().journal;
    // While replaying nothing is sent, and without a transport the reply can come only from
    // FromOutside.
    if (journal && journal->IsReplaying()) return call;
    if (!m_transport) m_transport = std::make_shared<HttpCurl>();
    call->m_transport = m_transport;
    m_transport->Start(call->m_id, request);
    return call;
}

std::shared_ptr<HttpCall> Http::Get(std::string url) {
    HttpRequest request;
    request.url = std::move(url);
    return Send(std::move(request));
}

void Http::Poll() {
    if (m_calls.empty()) return;
    if (m_transport) m_transport->Step();
    const std::vector<std::weak_ptr<HttpCall>> calls = std::move(m_calls);
    // The list is rebuilt from calls still waiting, in the same order; dropped ones fall out.
    m_calls.clear();
    for (const std::weak_ptr<HttpCall>& entry : calls) {
        const std::shared_ptr<HttpCall> call = entry.lock();
        if (!call) continue;
        const std::string packed = Phone::Current().FromOutside("http/" + std::to_string(call->m_id), [&] {
            HttpReply reply;
            const auto transport = call->m_transport.lock();
            return transport && transport->TakeReply(call->m_id, reply) ? ToBytes(reply) : std::string();
        });
        if (packed.empty()) {
            m_calls.push_back(call);
            continue;
        }
        // Bytes that can't be read still finish the call, with an empty reply.
        call->m_reply = FromBytes<HttpReply>(packed).value_or(HttpReply());
        call->m_done = true;
    }
}

}  // namespace engine
