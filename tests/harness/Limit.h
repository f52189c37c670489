// While it is there, this process gets no more of something: with RLIMIT_FSIZE no file can grow, as on a full
// disk, with RLIMIT_NOFILE none can be opened.
#pragma once
#include <signal.h>
#include <sys/resource.h>

class Limit {
public:
    explicit Limit(__rlimit_resource resource) : m_resource(resource) {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(m_resource, &m_before);
        const rlimit none{0, m_before.rlim_max};
        setrlimit(m_resource, &none);
    }
    ~Limit() {
        setrlimit(m_resource, &m_before);
        signal(SIGXFSZ, SIG_DFL);
    }
    Limit(const Limit&) = delete;
    Limit& operator=(const Limit&) = delete;

private:
    __rlimit_resource m_resource;
    rlimit m_before{};
};
