/*
 * Carries requests over the network with libcurl's multi interface, without blocking. Start sets
 * up a Transfer and adds its handle to the shared multi handle, Step moves all of them on and
 * fills in the replies that ended, and TakeReply hands a finished one out and forgets it. A handle
 * must leave the multi handle before its Transfer is destroyed: Step does that on completion,
 * Abort and the destructor for those still running.
 */
#include "engine/net/HttpCurl.h"

#include <curl/curl.h>

#include <map>

namespace engine {

namespace {

// 64 MiB; a body of exactly this size still passes.
constexpr std::size_t BIGGEST_REPLY = 64u << 20;

struct Transfer {
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    HttpRequest request;  // its body is sent from here
    HttpReply reply;
    bool done = false;

    ~Transfer() {
        // The handle goes first because it still refers to the header list.
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};

std::size_t TakeBytes(char* bytes, std::size_t size, std::size_t count, void* target) {
    std::string& body = static_cast<Transfer*>(target)->reply.body;
    // Taking fewer bytes than offered makes curl end the transfer with a write error, which Step
    // puts into the reply.
    if (body.size() + size * count > BIGGEST_REPLY) return 0;
    body.append(bytes, size * count);
    return size * count;
}

}  // namespace

struct HttpCurl::State {
    CURLM* multi = nullptr;
    // Held by pointer so that the address curl was given stays the same after the move into the
    // map.
    std::map<int, std::unique_ptr<Transfer>> transfers;

    void End(Transfer& transfer) { curl_multi_remove_handle(multi, transfer.handle); }
};

HttpCurl::HttpCurl() : m_state(std::make_unique<State>()) {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    m_state->multi = curl_multi_init();
}

HttpCurl::~HttpCurl() {
    for (auto& [id, transfer] : m_state->transfers) m_state->End(*transfer);
    m_state->transfers.clear();
    curl_multi_cleanup(m_state->multi);
}

void HttpCurl::Start(int id, const HttpRequest& request) {
    auto transfer = std::make_unique<Transfer>();
    // Copied because curl reads the body from this memory while sending, long after the caller's
    // request may be gone.
    transfer->request = request;
    CURL* handle = transfer->handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_URL, transfer->request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // giving up doesn't wait for a silent name server
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, TakeBytes);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer.get());
    curl_easy_setopt(handle, CURLOPT_PRIVATE, transfer.get());
    if (!request.userAgent.empty()) curl_easy_setopt(handle, CURLOPT_USERAGENT, request.userAgent.c_str());
    if (request.isPost) {
        curl_easy_setopt(handle, CURLOPT_POST, 1L);
        // The size is given explicitly, so a body may contain zero bytes.
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE,
                         static_cast<curl_off_t>(transfer->request.body.size()));
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, transfer->request.body.c_str());
        const std::string type = "Content-Type: " + request.contentType;
        transfer->headers = curl_slist_append(transfer->headers, type.c_str());
        transfer->headers = curl_slist_append(transfer->headers, "Expect:");  // don't ask first, just send
    }
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer->headers);
    curl_multi_add_handle(m_state->multi, handle);
    m_state->transfers[id] = std::move(transfer);
    // Gets the request going now, not at the next poll.
    Step();
}

void HttpCurl::Step() {
    int running = 0;
    curl_multi_perform(m_state->multi, &running);
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(m_state->multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURL* handle = message->easy_handle;
        const CURLcode result = message->data.result;
        Transfer* transfer = nullptr;
        // Brings back the Transfer that Start stored with the handle.
        curl_easy_getinfo(handle, CURLINFO_PRIVATE, &transfer);
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        const char* type = nullptr;
        curl_easy_getinfo(handle, CURLINFO_CONTENT_TYPE, &type);
        transfer->reply.status = static_cast<int>(status);
        // Copied into the reply, as curl's text belongs to the handle. There is none when the
        // server sent no content type.
        transfer->reply.contentType = type ? type : "";
        if (result != CURLE_OK) transfer->reply.error = curl_easy_strerror(result);
        transfer->done = true;
        // Comes last because removing the handle makes the message invalid.
        m_state->End(*transfer);
    }
}

bool HttpCurl::TakeReply(int id, HttpReply& reply) {
    const auto found = m_state->transfers.find(id);
    if (found == m_state->transfers.end() || !found->second->done) return false;
    reply = std::move(found->second->reply);
    // Erased once taken, so asking again for this id gives false.
    m_state->transfers.erase(found);
    return true;
}

void HttpCurl::Abort(int id) {
    const auto found = m_state->transfers.find(id);
    if (found == m_state->transfers.end()) return;
    // A finished transfer has already left the multi handle in Step.
    if (!found->second->done) m_state->End(*found->second);
    m_state->transfers.erase(found);
}

}  // namespace engine
