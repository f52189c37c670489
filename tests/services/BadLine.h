// A stretch of bad network on loopback: what a phone sends to port() reaches the server late, or never.
#pragma once
#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdint>
#include <deque>
#include <random>
#include <string>
#include <thread>

// Carries datagrams between one phone and a server on loopback, holding them back by m_delay
// seconds and losing a share m_loss of them. What arrives at m_phoneSide leaves for the server
// from m_serverSide, and the answers go back to the address the phone last sent from. Run() does
// all this on its own thread and alone touches the queue; while it runs, other threads steer it
// only through the atomics m_stop and m_cut.
class BadLine {
public:
    BadLine(std::uint16_t serverPort, double delay, double loss)
        : m_delay(delay), m_loss(loss), m_phoneSide(Open()), m_serverSide(Open()) {
        m_server = Loopback(serverPort);
        socklen_t size = sizeof m_own;
        getsockname(m_phoneSide, reinterpret_cast<sockaddr*>(&m_own), &size);
        // Started last, as Run() uses the sockets and m_server at once.
        m_thread = std::thread([this] { Run(); });
    }
    ~BadLine() {
        m_stop = true;
        // The thread has to end before its sockets are closed. It sees m_stop soon, since poll()
        // waits a millisecond at most.
        m_thread.join();
        close(m_phoneSide);
        close(m_serverSide);
    }
    std::uint16_t Port() const { return ntohs(m_own.sin_port); }
    void Cut(bool cut) { m_cut = cut; }

private:
    struct Packet {
        double due;
        bool toServer;
        std::string bytes;
    };
    static sockaddr_in Loopback(std::uint16_t port) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(port);
        return address;
    }
    static int Open() {
        // Non-blocking, or the reading loop in Run() would hang once a socket is empty.
        int made = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK, 0);
        // Port 0 lets the system choose a free one, which the constructor reads back with
        // getsockname().
        sockaddr_in any = Loopback(0);
        bind(made, reinterpret_cast<sockaddr*>(&any), sizeof any);
        return made;
    }
    static double Now() {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    }
    void Run() {
        // A fixed seed gives the same row of random numbers in each run.
        std::mt19937 random(1);
        std::string buffer(65536, 0);
        while (!m_stop) {
            pollfd waits[] = {{m_phoneSide, POLLIN, 0}, {m_serverSide, POLLIN, 0}};
            // The short limit lets waiting packets leave on time even when nothing new arrives.
            poll(waits, 2, 1);
            for (int side : {m_phoneSide, m_serverSide}) {
                sockaddr_in from{};
                socklen_t size = sizeof from;
                for (ssize_t count; (count = recvfrom(side, buffer.data(), buffer.size(), 0,
                                                      reinterpret_cast<sockaddr*>(&from), &size)) >= 0;) {
                    if (side == m_phoneSide) m_phone = from;
                    // The quotient is at least 0 and below 1, so a loss of 0 drops nothing and 1
                    // drops everything. A cut stops what arrives from now on; packets already
                    // queued still leave.
                    if (m_cut || random() / 4294967296.0 < m_loss) continue;
                    m_packets.push_back({Now() + m_delay, side == m_phoneSide, buffer.substr(0, count)});
                }
            }
            // All packets wait equally long, so the queue is in order of `due` and looking at its
            // front is enough.
            for (; !m_packets.empty() && m_packets.front().due <= Now(); m_packets.pop_front()) {
                const Packet& packet = m_packets.front();
                const sockaddr_in& to = packet.toServer ? m_server : m_phone;
                sendto(packet.toServer ? m_serverSide : m_phoneSide, packet.bytes.data(), packet.bytes.size(),
                       0, reinterpret_cast<const sockaddr*>(&to), sizeof to);
            }
        }
    }

    double m_delay;
    double m_loss;
    int m_phoneSide;
    int m_serverSide;
    sockaddr_in m_server{};
    sockaddr_in m_phone{};
    sockaddr_in m_own{};
    std::deque<Packet> m_packets;
    std::atomic<bool> m_stop = false;
    std::atomic<bool> m_cut = false;
    std::thread m_thread;
};
