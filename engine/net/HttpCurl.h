// Web requests over the network, any number at a time. Certificates are checked where the address says https.
#pragma once
#include "engine/net/Http.h"

namespace engine {

class HttpCurl : public HttpTransport {
public:
    HttpCurl();
    ~HttpCurl() override;

    void Start(int id, const HttpRequest& request) override;
    void Step() override;
    bool TakeReply(int id, HttpReply& reply) override;
    void Abort(int id) override;

private:
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
