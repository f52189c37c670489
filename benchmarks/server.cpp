// A thousand phones that start at the same time. They hold the master data already, as on every day but the
// first. Over real connections, against a server with its file on the disk and a process of its own.
#include <arpa/inet.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "benchmarks/Measure.h"
#include "engine/base/DateTime.h"
#include "engine/net/HttpForm.h"
#include "services/game/GameServer.h"
#include "services/game/HttpFront.h"

using Clock = std::chrono::steady_clock;

namespace {

// Also the rate of the paced run below: call i is due at i / PHONES seconds, so the three seconds
// hold 3000 calls.
constexpr int PHONES = 1000;
constexpr int CALLERS = 24;
constexpr double SECONDS = 3.0;

// Serves until it is ended; tells its port through the pipe.
[[noreturn]] void Serve(const std::string& folder, int pipe) {
    services::GameServer game({folder, nullptr, nullptr});
    game.SetSetting("finished_users", "1");
    services::HttpFrontOptions options;
    // With port 0 the system picks a free one, so runs side by side don't collide. That is why the
    // number has to be sent back.
    options.port = 0;
    services::HttpFront front(options, [&](const engine::HttpRequest& request, std::string_view from) {
        return game.Answer(request, from);
    });
    // _exit and not exit: this is a forked child, and the buffers and exit handlers copied from
    // the parent must not run a second time.
    if (!front.TakePort()) _exit(1);
    front.Open();
    const int port = front.Port();
    if (write(pipe, &port, sizeof port) != sizeof port) _exit(1);
    // pause returns after a handled signal, hence the loop.
    for (;;) pause();
}

// Searches the text without parsing it: the first match counts, at whatever depth it lies. The 3
// stands for two quotes and the colon. In {"ver_def":12,"a":1} the value begins after the colon
// and ends before the comma, giving 12. A text value keeps its quotes and would be cut at a comma
// inside it. A missing key gives "0".
std::string FieldOf(const std::string& json, const std::string& key) {
    const std::size_t start = json.find("\"" + key + "\":");
    if (start == std::string::npos) return "0";
    const std::size_t value = start + key.size() + 3;
    return json.substr(value, json.find_first_of(",}", value) - value);
}

// What the server answers; it ends the connection itself.
std::string Post(int port, const std::string& path, const engine::FormBody& form) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    const int line = socket(AF_INET, SOCK_STREAM, 0);
    const std::string request =
        "POST " + path + " HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Type: " + form.contentType +
        "\r\nContent-Length: " + std::to_string(form.body.size()) + "\r\n\r\n" + form.body;
    std::string reply;
    // Any failure leaves the reply empty; FieldOf then yields "0" and the timed runs count a
    // failed call. MSG_NOSIGNAL turns a connection closed by the server into an error instead of a
    // signal that would end the benchmark.
    if (connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0 &&
        send(line, request.data(), request.size(), MSG_NOSIGNAL) == std::ssize(request)) {
        char bytes[64 << 10];
        for (ssize_t count; (count = recv(line, bytes, sizeof bytes, 0)) > 0;)
            reply.append(bytes, static_cast<std::size_t>(count));
    }
    close(line);
    return reply;
}

struct Phone {
    std::string user = "0";
    std::string device;
    std::string define = "0", tables = "0", packs = "0";  // the versions that it has

    // Changes nothing in the phone, so several callers may use the same one at once, as can happen
    // when the indices below wrap around.
    std::string Call(int port, const char* path) const {
        const engine::FormBody form = engine::EncodeForm({{"userid", user},
                                                          {"appid", device},
                                                          {"appver", "23"},
                                                          {"cver", define},
                                                          {"mstver", tables},
                                                          {"resver", packs}});
        return Post(port, std::string("/index.php/") + path, form);
    }
};

double Since(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

}  // namespace

BENCHMARK(server) {
    // The process number keeps the folders of simultaneous runs apart.
    const std::string folder =
        (std::filesystem::temp_directory_path() / ("zuzubell-bench-" + std::to_string(getpid()))).string();
    int ends[2];
    if (pipe(ends) != 0) return 1;
    // Fork before the first thread starts: the child gets only the thread that calls fork, and
    // locks held by others would stay locked in it.
    const pid_t server = fork();
    if (server == 0) Serve(folder, ends[1]);
    int port = 0;
    // Waits until the child has written its port, which it does after opening the front; no call
    // can come too early.
    if (read(ends[0], &port, sizeof port) != sizeof port) return 1;

    std::vector<Phone> phones(PHONES);
    std::atomic<int> next = 0;
    std::atomic<int> failures = 0;
    // Returns only when every caller has ended. So the phases never overlap, and what the work
    // captures by reference outlives the threads.
    const auto withCallers = [](const auto& work) {
        std::vector<std::thread> callers;
        for (int i = 0; i < CALLERS; ++i) callers.emplace_back([&work, i] { work(i); });
        for (std::thread& caller : callers) caller.join();
    };
    withCallers([&](int) {
        // Each index goes to exactly one caller, so every phone is written by one thread and needs
        // no lock.
        for (int i = next++; i < PHONES; i = next++) {
            Phone& phone = phones[static_cast<std::size_t>(i)];
            phone.device = "bench-" + std::to_string(i);
            const std::string reply = phone.Call(port, "restore");
            phone.user = FieldOf(reply, "user_id");
            phone.define = FieldOf(reply, "ver_def");
            phone.tables = FieldOf(reply, "ver_mst");
            phone.packs = FieldOf(reply, "ver_res");
        }
    });

    // As many as it can take.
    std::atomic<int> calls = 0;
    Clock::time_point start = Clock::now();
    withCallers([&](int caller) {
        // Each caller walks its own phones without a shared counter: caller 0 takes 0, 24, 48 and
        // so on, and after 42 steps 1008 % 1000 = phone 8.
        for (int i = caller; Since(start) < SECONDS; i += CALLERS) {
            const std::string reply = phones[static_cast<std::size_t>(i % PHONES)].Call(port, "boot/top");
            // The phone has sent the versions it got from restore, so an answer with master data
            // in it counts as a failure too.
            if (FieldOf(reply, "response") != "200" || reply.find("mst_data") != std::string::npos)
                ++failures;
            ++calls;
        }
    });
    // Read after the join: calls that were under way when the time ran out are in the count, and
    // so is the time they took.
    const double perSecond = calls / Since(start);

    // A thousand a second, each timed from the moment at which it was due.
    std::vector<double> waits(static_cast<std::size_t>(PHONES * SECONDS));
    // The restore run left the counter beyond PHONES, so it has to start again.
    next = 0;
    start = Clock::now();
    withCallers([&](int) {
        for (int i = next++; i < static_cast<int>(waits.size()); i = next++) {
            const double due = static_cast<double>(i) / PHONES;
            // Returns at once when the moment has passed. If all callers are busy, the call starts
            // late, and that delay goes into its wait.
            std::this_thread::sleep_until(start + std::chrono::duration<double>(due));
            const std::string reply = phones[static_cast<std::size_t>(i % PHONES)].Call(port, "boot/top");
            if (FieldOf(reply, "response") != "200") ++failures;
            // Counted from the due time, not from the sending: call 1500, due at 1.5 s and
            // answered at 1.52 s, waited 20 ms. Each slot has a single writer.
            waits[static_cast<std::size_t>(i)] = Since(start) - due;
        }
    });
    // The server never ends by itself. Waiting for its end makes sure that it writes no more files
    // while the folder is removed.
    kill(server, SIGKILL);
    waitpid(server, nullptr, 0);
    std::filesystem::remove_all(folder);

    std::sort(waits.begin(), waits.end());
    std::printf("server.boot_calls_per_s %.0f 1/s\n", perSecond);
    // Of 3000 sorted waits this is number 2970 from zero, with 29 behind it.
    std::printf("server.p99_ms %.2f ms\n", waits[waits.size() * 99 / 100] * 1000.0);
    if (failures > 0) std::fprintf(stderr, "%d calls failed\n", failures.load());
    return failures > 0 ? 1 : 0;
}
