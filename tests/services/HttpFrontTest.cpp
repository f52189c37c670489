/*
 * Sets up an HTTP front on a loopback port and talks to it through the engine's own client, a bare
 * TCP socket or a bare TLS line. A front is built with a handler, takes its port, is opened, and
 * then tells the number to dial. Handlers write into locals of the test, which reads them after a
 * reply has come back. The last test uses no network: it drives a GameServer in a forked process,
 * kills it, and asks a second server on the same folder what is left.
 */
#include "services/game/HttpFront.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509.h>
#include <signal.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/base/Digest.h"
#include "engine/net/HttpCurl.h"
#include "engine/net/HttpForm.h"
#include "services/game/GameServer.h"
#include "tests/harness/TempFolder.h"

using engine::HttpReply;
using engine::HttpRequest;
using services::HttpFront;

namespace {

// The whole exchange happens in the calling thread: Step moves the transfer on, and TakeReply
// hands out the reply for the number given to Start, here 1. Nothing in this loop drives the
// front, so it has to answer from a thread of its own.
HttpReply Send(const HttpRequest& request) {
    engine::HttpCurl network;
    network.Start(1, request);
    HttpReply reply;
    while (!network.TakeReply(1, reply)) {
        network.Step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return reply;
}

// A bare connection, for what no phone sends.
int Dial(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    // The caller owns the descriptor and closes it. A failed connect marks the test as failed, but
    // the descriptor is returned all the same.
    const int made = socket(AF_INET, SOCK_STREAM, 0);
    EXPECT_EQ(connect(made, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    return made;
}

// A phone's end of a secured line, closed without a word.
struct Secured {
    // Members are built in the order of their declaration, so the context, the TLS object and the
    // dialled socket are there before this body joins them. The handshake accepts a self-signed
    // certificate because a new client context verifies no peer unless told to.
    explicit Secured(int port) : socket(Dial(port)) {
        SSL_set_fd(tls, socket);
        EXPECT_EQ(SSL_connect(tls), 1);
    }
    // Without SSL_shutdown the other side sees the TCP stream end but gets no closing message of
    // TLS. SSL_set_fd leaves the descriptor with the caller, so it is closed here.
    ~Secured() {
        SSL_free(tls);
        SSL_CTX_free(context);
        close(socket);
    }
    // A copy would free the same TLS objects and close the same descriptor a second time.
    Secured(const Secured&) = delete;

    SSL_CTX* context = SSL_CTX_new(TLS_client_method());
    SSL* tls = SSL_new(context);
    int socket;
};

// One that has signed itself: nobody here asks who it is.
void WriteCertificate(const std::string& certificateFile, const std::string& keyFile) {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    // Valid from now on for 3600 seconds, far longer than a test takes.
    X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    ASSERT_GT(X509_sign(certificate, key, EVP_sha256()), 0);
    // This creates the file but not its folder, which must exist before the call.
    BIO* out = BIO_new_file(certificateFile.c_str(), "w");
    EXPECT_EQ(PEM_write_bio_X509(out, certificate), 1);
    BIO_free(out);
    out = BIO_new_file(keyFile.c_str(), "w");
    // With no cipher given the key is written in the clear, so whoever loads it needs no password.
    EXPECT_EQ(PEM_write_bio_PrivateKey(out, key, nullptr, nullptr, 0, nullptr, nullptr), 1);
    BIO_free(out);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

services::HttpFrontOptions AnyPort() {
    services::HttpFrontOptions options;
    // Port 0 lets the system choose a free one, so tests don't fight over a number. The real one
    // is known after TakePort.
    options.port = 0;
    return options;
}

}  // namespace

TEST(HttpFront, CarriesFormsAndFiles) {
    std::vector<engine::FormField> received;
    HttpFront front(AnyPort(), [&](const HttpRequest& request, std::string_view from) {
        // A body that can't be decoded becomes an empty list, which the count of three fields
        // below then catches.
        received =
            engine::DecodeForm(request.contentType, request.body).value_or(std::vector<engine::FormField>());
        // The reply repeats the address and the sender as the handler saw them. The test sends
        // /a/b?c=d and expects /a/b back, so the query is not part of the url here.
        return HttpReply{200, "text/plain", request.url + " " + std::string(from), {}};
    });
    ASSERT_TRUE(front.TakePort());
    front.Open();
    const std::string site = "http://127.0.0.1:" + std::to_string(front.Port());
    // The length is given because the text begins with a zero byte, where a plain literal would
    // end. Line breaks, dashes and a byte that is not valid UTF-8 would show up careless splitting
    // or conversion.
    const std::string bytes("\0\r\n--x\xff", 7);
    // The same bytes travel once as a plain value and once as a file, and must arrive unchanged
    // both ways.
    for (const bool isFile : {false, true}) {
        const std::vector<engine::FormField> sent = {
            {"name", "ズズ & ベル=+%"}, {"empty", ""}, {"icon", bytes, isFile}};
        const engine::FormBody form = engine::EncodeForm(sent);
        const HttpReply reply = Send({site + "/a/b?c=d", true, form.contentType, form.body, "test"});
        EXPECT_EQ(reply.body, site + "/a/b 127.0.0.1");
        ASSERT_EQ(received.size(), 3u);
        EXPECT_EQ(received[0].value, sent[0].value);
        EXPECT_EQ(received[1].value, "");
        EXPECT_EQ(received[2].value, bytes);
        EXPECT_EQ(received[2].isFile, isFile);
    }
}

TEST(HttpFront, APortHasOneOwner) {
    const auto server = [](const HttpRequest&, std::string_view) {
        return HttpReply{200, "text/plain", "first", {}};
    };
    HttpFront first(AnyPort(), server);
    ASSERT_TRUE(first.TakePort());
    first.Open();
    services::HttpFrontOptions same;
    same.port = first.Port();
    HttpFront second(same, server);
    // The first front is still open on that port, so the second must be told no and not share it.
    EXPECT_FALSE(second.TakePort());
}

TEST(HttpFront, AnEndlessBodyIsNotKept) {
    std::size_t biggest = 0;
    services::HttpFrontOptions options = AnyPort();
    options.biggestBody = 100'000;
    HttpFront front(options, [&](const HttpRequest& request, std::string_view) {
        biggest = std::max(biggest, request.body.size());
        return HttpReply{200, "text/plain", "ok", {}};
    });
    ASSERT_TRUE(front.TakePort());
    front.Open();
    const std::string url = "http://127.0.0.1:" + std::to_string(front.Port()) + "/";
    // 100 MiB against a limit of 100,000 bytes. The reply doesn't matter here, only that the
    // handler was not given more than the limit.
    Send({url, true, "application/x-www-form-urlencoded", std::string(100u << 20, 'x'), {}});
    EXPECT_LE(biggest, options.biggestBody);

    // In pieces, its length isn't known before its end.
    const int foe = Dial(front.Port());
    std::string bytes = "POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n";
    // Each piece announces 0x10000, that is 65,536 bytes, so the second one already passes the
    // limit. The 128 pieces make 8 MiB, and the closing piece of length zero is left out.
    for (int piece = 0; piece < 128; ++piece) bytes += "10000\r\n" + std::string(0x10000, 'x') + "\r\n";
    // The front may hang up while this is being sent. Without MSG_NOSIGNAL the broken line could
    // raise SIGPIPE and end the test program.
    send(foe, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    close(foe);
    // An ordinary small form still gets its answer afterwards.
    EXPECT_EQ(Send({url, true, "application/x-www-form-urlencoded", "a=b", {}}).body, "ok");
    EXPECT_LE(biggest, options.biggestBody);
}

TEST(HttpFront, WhoDripsKeepsNobodyWaiting) {
    HttpFront front(AnyPort(), [](const HttpRequest&, std::string_view) {
        return HttpReply{200, "text/plain", "ok", {}};
    });
    ASSERT_TRUE(front.TakePort());
    front.Open();
    std::vector<int> foes(250);
    for (std::size_t i = 0; i < foes.size(); ++i) {
        foes[i] = Dial(front.Port());
        // Even ones send a header without the blank line that ends it, odd ones connect and say
        // nothing. That makes 125 of each, all still open when the honest request is made.
        const std::string_view drop = i % 2 == 0 ? "POST / HTTP/1.1\r\nA: b\r\n" : "";
        send(foes[i], drop.data(), drop.size(), MSG_NOSIGNAL);
    }
    const auto start = std::chrono::steady_clock::now();
    const HttpReply reply =
        Send({"http://127.0.0.1:" + std::to_string(front.Port()) + "/", false, {}, {}, {}});
    EXPECT_EQ(reply.body, "ok");
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3));
    for (const int foe : foes) close(foe);
}

// Errors of the library that speaks TLS are the thread's, and one thread serves all.
TEST(HttpFront, WhoHangsUpRudelyEndsNobodyElsesDownload) {
    const TempFolder folder;
    std::filesystem::create_directories(folder + "/keys");
    services::HttpFrontOptions options = AnyPort();
    options.certificateFile = folder + "/keys/certificate.pem";
    options.keyFile = folder + "/keys/key.pem";
    WriteCertificate(options.certificateFile, options.keyFile);
    const std::string pack(24u << 20, 'x');  // more than the lines hold
    HttpFront front(options, [&](const HttpRequest&, std::string_view) {
        return HttpReply{200, "text/plain", pack, {}};
    });
    ASSERT_TRUE(front.TakePort());
    front.Open();

    Secured slow(front.Port());
    const std::string_view request = "GET / HTTP/1.1\r\n\r\n";
    ASSERT_EQ(SSL_write(slow.tls, request.data(), static_cast<int>(request.size())),
              static_cast<int>(request.size()));
    std::size_t size = 0;
    // 16 KiB is the most that one TLS record carries.
    std::vector<char> bytes(16 << 10);
    for (int count = 0; (count = SSL_read(slow.tls, bytes.data(), static_cast<int>(bytes.size()))) > 0;) {
        // True whenever the count passes a whole MiB: from 1,040,000 bytes, 16,384 more cross
        // 1,048,576. So rude lines come and go about 24 times, spread over the whole download.
        if ((size >> 20) != ((size + static_cast<std::size_t>(count)) >> 20))
            const Secured rude(front.Port());  // gone without a goodbye
        size += static_cast<std::size_t>(count);
    }
    // What was read includes the header of the reply, so a complete download is larger than the
    // pack alone.
    EXPECT_GT(size, pack.size());
}

// The server is killed in the middle of its work and started again.
TEST(GameServer, NothingAcknowledgedIsLostWhenItIsKilled) {
    TempFolder folder;
    const auto call = [](services::GameServer& server, int phone, const std::string& path) {
        const std::string number = std::to_string(phone);
        // The userid is the same for all, so phones differ by their appid and name.
        const engine::FormBody form =
            engine::EncodeForm({{"userid", "0"}, {"appid", "phone-" + number}, {"name", "n" + number}});
        return server.Answer({"http://home/index.php/" + path, true, form.contentType, form.body, {}}).body;
    };
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const pid_t child = fork();
    if (child == 0) {
        services::GameServer server({folder, nullptr, nullptr});
        for (int phone = 0;; ++phone) {
            if (call(server, phone, "create/top").find("\"response\":200") == std::string::npos) _exit(1);
            // The number goes into the pipe after the answer has come, so a number that can be
            // read there stands for an acknowledged account. _exit skips the destructors and exit
            // handlers this process inherited from the test.
            if (write(ends[1], &phone, sizeof phone) != sizeof phone) _exit(1);
        }
    }
    // Reading finds the end of the pipe only when no writer is left, and this process would
    // otherwise remain one. If the child gives up early, the loop below ends and the count of 200
    // is missed.
    close(ends[1]);
    int acknowledged = -1;
    while (acknowledged < 200 && read(ends[0], &acknowledged, sizeof acknowledged) == sizeof acknowledged) {
    }
    kill(child, SIGKILL);
    // The old process must be gone before a new server opens the same folder.
    waitpid(child, nullptr, 0);
    // The child went on until the signal hit it, so numbers may still wait in the pipe. The last
    // one read is the highest that was acknowledged.
    while (read(ends[0], &acknowledged, sizeof acknowledged) == sizeof acknowledged) {
    }
    close(ends[0]);

    ASSERT_GE(acknowledged, 200);
    services::GameServer server({folder, nullptr, nullptr});
    for (int phone = 0; phone <= acknowledged; ++phone) {
        EXPECT_NE(call(server, phone, "restore").find("\"response\":200"), std::string::npos) << phone;
    }
    // Whom it never met begins with the first run.
    EXPECT_EQ(call(server, -1, "restore").find("\"response\":200"), std::string::npos);
}
