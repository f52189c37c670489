// What travels: a web request and its answer.
#pragma once
#include <string>

namespace engine {

struct HttpRequest {
    std::string url;  // http or https
    bool isPost = false;
    std::string contentType;  // of the body
    std::string body;
    std::string userAgent;
};

struct HttpReply {
    int status = 0;
    std::string contentType;
    std::string body;
    std::string error;  // why there is no whole answer
    void Fields(auto& with) { with(status, contentType, body, error); }

    bool HasFailed() const { return !error.empty() || status < 200 || status >= 400; }
};

}  // namespace engine
