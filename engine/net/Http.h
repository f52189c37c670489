// Web requests. They run beside the game and are looked at once a step; nothing here ever waits.
//
//     std::shared_ptr<HttpCall> call = Http::instance().Get("https://example.org/list");
//     co_await Answered(call, 10.0f);
//     if (call->IsDone() && !call->Reply().HasFailed()) Read(call->Reply().body);
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/kernel/Phone.h"
#include "engine/kernel/Routine.h"
#include "engine/net/HttpMessage.h"

namespace engine {

// One exchange. Dropping the last pointer to it breaks it off.
class HttpCall {
public:
    ~HttpCall();
    bool IsDone() const { return m_done; }
    const HttpReply& Reply() const { return m_reply; }

private:
    friend class Http;
    int m_id = 0;
    bool m_done = false;
    HttpReply m_reply;
    std::weak_ptr<class HttpTransport> m_transport;
};

// How requests leave the phone: HttpCurl.h over the network, HttpDirect.h to a server in the same process.
class HttpTransport {
public:
    virtual ~HttpTransport() = default;
    virtual void Start(int id, const HttpRequest& request) = 0;
    virtual void Step() = 0;                               // moves all of them on
    virtual bool TakeReply(int id, HttpReply& reply) = 0;  // true once, when it is there
    virtual void Abort(int id) = 0;
};

// Until the reply is there, or this many seconds of running steps have passed, at whatever time scale.
Routine Answered(std::shared_ptr<HttpCall> call, float patience);

class Http : public Singleton<Http> {
public:
    Http();

    std::shared_ptr<HttpCall> Send(HttpRequest request);
    std::shared_ptr<HttpCall> Get(std::string url);

    // The network unless something else is set; best before the first scene.
    void SetTransport(std::shared_ptr<HttpTransport> transport) { m_transport = std::move(transport); }

private:
    void Poll();

    std::shared_ptr<HttpTransport> m_transport;
    std::vector<std::weak_ptr<HttpCall>> m_calls;  // in the order in which they were sent
    int m_lastId = 0;
};

}  // namespace engine
