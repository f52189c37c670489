/*
 * Plays rooms over real UDP on the loopback address, with lines that delay, lose or cut what
 * passes through them. UdpTable joins one room server to several phones, each behind a BadLine of
 * its own, and the tests move time on through the table's Until and Pass. Two tests do without it:
 * one puts four phones into processes of their own and compares their reports, the other throws
 * random datagrams at the server's port. Time is measured with a steady clock, while the wall
 * clock can be shifted by a test.
 */
#include <gtest/gtest.h>
#include <sys/time.h>
#include <sys/wait.h>

#include <random>

#include "tests/services/BadLine.h"
#include "tests/services/RoomTable.h"

using namespace engine;

// The wall clock, for this program and its libraries. Tests set it.
static std::atomic<int> s_clockSetBy = 0;  // seconds
// Defined in the program itself, this takes the place of the C library's function for callers that
// link to it dynamically as well. The shift is atomic because network threads may ask while a test
// changes it.
extern "C" int gettimeofday(timeval* time, void*) noexcept {
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    *time = {now.tv_sec + s_clockSetBy, now.tv_nsec / 1000};
    return 0;
}

namespace {

// Taken from the steady clock, so limits and waits in the tests keep their length when
// s_clockSetBy changes.
double RealNow() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Every phone has a line of its own; all are equally bad.
class UdpTable : public RoomTable {
public:
    UdpTable(double delay, double loss, double silence)
        : m_delay(delay),
          m_loss(loss),
          m_silence(silence),
          server({}, OpenUdpHost({.localOnly = true, .threads = 2, .silence = silence})) {}
    // The players live in the base class, whose members outlast those of this one. They are
    // cleared here so that the clients end while their lines and the server still exist.
    ~UdpTable() override { players.clear(); }
    void Step() override {
        server.Step(RealNow(), 0.003);
        for (auto& player : players) player->client.Dispatch();
    }
    double Now() override { return RealNow(); }
    RoomPlayer& Sit(int userId) override {
        // The phone dials its line and not the server, which is what lets Cut silence one phone by
        // its userId.
        auto& line = m_lines[userId] = std::make_unique<BadLine>(server.Port(), m_delay, m_loss);
        players.push_back(
            std::make_unique<RoomPlayer>(userId, DialUdp("127.0.0.1", line->Port(), m_silence), RealNow));
        // The vector holds pointers, so this reference stays good when more players sit down.
        return *players.back();
    }
    void Cut(int userId, bool cut) override { m_lines[userId]->Cut(cut); }

private:
    double m_delay;
    double m_loss;
    double m_silence;
    std::map<int, std::unique_ptr<BadLine>> m_lines;

public:
    services::RoomServer server;
};

}  // namespace

// Silence ends a line after 4 s here, so that a long cut is a matter of seconds.
TEST(RoomNetwork, BadLinesLoseNothingAndDeadOnesEnd) {
    UdpTable table(0.15, 0.05, 4.0);
    RealtimeRoomOptions options = RoomFor(4);
    for (int id : {1, 2, 3, 4}) table.Sit(id).Connect();
    for (auto& player : table.players) ASSERT_TRUE(table.Until([&] { return player->Has("lobby"); }));
    for (auto& player : table.players) {
        player->onEvent = [&](const std::string& event) {
            // Whoever finds no room to join opens one. The handler refers to the player's place in
            // table.players, so that vector must not grow from here on.
            if (event == "random failed") player->client.CreateRoom("", options);
        };
        player->client.JoinRandomRoom({}, 4);
    }
    for (auto& player : table.players)
        ASSERT_TRUE(table.Until([&] { return player->client.Players().size() == 4; }));
    // Kept as a copy, because the master will lose his room before he needs its name again.
    std::string room = table.players[0]->client.Room()->name;

    // In each round every player sends one call, and the round number is its key.
    auto everybodyTalks = [&](int from, int to, int bytes) {
        for (int round = from; round < to; ++round) {
            for (auto& player : table.players)
                player->client.SendCall(RealtimeTarget::ALL_VIA_SERVER, 1, round, std::string(bytes, 'x'));
            table.Pass(0.01);
        }
    };
    auto allHeard = [&](int rounds) {
        return table.Until([&] {
            return std::ranges::all_of(table.players, [&](auto& player) {
                // ALL_VIA_SERVER also reaches the sender, so each round brings four calls to
                // everyone: after 61 rounds a player must have heard 244.
                return std::ranges::count_if(player->events, [](auto& event) {
                           return event.starts_with("call");
                       }) == rounds * 4;
            });
        });
    };
    auto calls = [&](int player) {
        std::vector<std::string> heard;
        for (const std::string& event : table.players[player]->events)
            if (event.starts_with("call")) heard.push_back(event);
        return heard;
    };
    everybodyTalks(0, 30, 200);
    // Player 3 is cut off for 30 rounds of at least 0.01 s and another 0.5 s, well below the 4 s
    // that end a line. What was sent meanwhile has to be made up for.
    table.Cut(3, true);
    everybodyTalks(30, 60, 200);
    table.Pass(0.5);
    table.Cut(3, false);
    // One round of 30,000 bytes per call, many times what an Ethernet packet holds.
    everybodyTalks(60, 61, 30'000);
    ASSERT_TRUE(allHeard(61));
    // Compares the lists in their order, so the calls must not only all arrive but arrive in the
    // same sequence everywhere.
    for (int i : {1, 2, 3}) EXPECT_EQ(calls(0), calls(i));

    auto master = std::ranges::find_if(table.players, [](auto& player) { return player->client.IsMaster(); });
    RoomPlayer& lost = **master;
    // Players sat down as 1 to 4, so the id is the place in the list plus one.
    int id = static_cast<int>(master - table.players.begin()) + 1;
    lost.client.SetRoomVisible(false);
    // The change must reach the server before the line is cut. From then on the room is hidden,
    // and the return below works by its name.
    table.Pass(0.5);
    table.Cut(id, true);
    ASSERT_TRUE(table.Until([&] { return lost.Has("disconnected 1"); }, 10.0));
    for (auto& player : table.players)
        if (player.get() != &lost)
            ASSERT_TRUE(table.Until([&] { return player->client.Players().size() == 3; }, 10.0));
    table.Cut(id, false);
    // Old events would satisfy the waits for "lobby" and "joined" at once.
    lost.events.clear();
    lost.Connect();
    ASSERT_TRUE(table.Until([&] { return lost.Has("lobby"); }));
    lost.client.JoinRoom(room);
    ASSERT_TRUE(table.Until([&] { return lost.Has("joined"); }));
    EXPECT_EQ(lost.client.Players().size(), 4u);
    // The role passed to another while he was away, and coming back doesn't return it.
    EXPECT_FALSE(lost.client.IsMaster());
}

// Only he counts down, so all others stand still as long as he is there.
TEST(RoomNetwork, ALobbySoonGivesUpItsMasterWhoHearsOfItWhenHeIsBack) {
    UdpTable table(0.15, 0.05, REALTIME_SILENCE);
    table.Meet(2);
    RoomPlayer &master = *table.players[0], &other = *table.players[1];
    table.Cut(1, true);
    // A gap of 2 s is forgiven. The second after it gives a handover, had there been one, time to
    // reach the other player before the check.
    table.Pass(2.0);
    table.Cut(1, false);
    table.Pass(1.0);
    EXPECT_FALSE(other.client.IsMaster());
    table.Cut(1, true);
    // This time the line stays cut until the other has become master, for which he gets 6 s.
    EXPECT_TRUE(table.Until([&] { return other.client.IsMaster(); }, 6.0));
    table.Cut(1, false);
    EXPECT_TRUE(table.Until([&] { return master.Has("disconnected 1"); }, 2.0));
}

TEST(RoomNetwork, NobodyIsLostWhenTheClockIsSet) {
    UdpTable table(0.0, 0.0, REALTIME_SILENCE);
    for (int id = 1; id <= 10; ++id) table.InLobby(id);
    // Each entry moves the wall clock by a minute, forwards or back. The last one is 0, so the
    // tests that follow find it unshifted. The lines here neither delay nor lose, which leaves the
    // clock as the thing under test.
    for (int seconds : {60, 0, -60, 0, 60, 0, -60, 0, 60, 0}) {
        s_clockSetBy = seconds;
        table.Pass(0.1);
    }
    for (auto& player : table.players) EXPECT_TRUE(player->client.IsConnected());
}

TEST(RoomNetwork, WhatWaitsForADeadPhoneHasALimit) {
    UdpTable table(0.0, 0.0, 10.0);
    table.Meet(2);
    RoomPlayer& talker = *table.players[0];
    table.Cut(2, true);
    // Six calls of 200,000 bytes make 1.2 million bytes for a phone that confirms nothing.
    for (int i = 0; i < 6; ++i)
        talker.client.SendCall(RealtimeTarget::OTHERS, 1, i, std::string(200'000, 'x'));
    // The wait of 5 s is shorter than the 10 s of silence that end a line, so the phone must have
    // been dropped for what had piled up.
    EXPECT_TRUE(table.Until([&] { return talker.client.Players().size() == 1; }, 5.0));
}

// A phone in a process of its own: finds the others, talks, leaves, and reports what it was told.
static std::string PlayAlone(int userId, std::uint16_t port) {
    // One limit of 20 s for all waits together. When it has passed, the waits fall through and the
    // report comes out different, which the parent notices.
    const double end = RealNow() + 20.0;
    RoomPlayer player(userId, DialUdp("127.0.0.1", port), RealNow);
    auto until = [&](const std::function<bool()>& condition) {
        while (RealNow() < end && !condition()) {
            player.client.Dispatch();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    };
    auto heard = [&](int key) {
        return std::ranges::count_if(player.events, [&](const std::string& event) {
            // The space after the key keeps key 1 from also counting 10 to 19.
            return event.starts_with("call 1 " + std::to_string(key) + " ");
        });
    };
    player.onEvent = [&](const std::string& event) {
        if (event == "random failed") player.client.CreateRoom("", RoomFor(4));
    };
    player.Connect();
    until([&] { return player.Has("lobby"); });
    player.client.JoinRandomRoom({}, 4);
    until([&] { return player.client.Players().size() == 4; });
    for (int key = 1; key <= 20; ++key) {
        player.client.SendCall(RealtimeTarget::ALL_VIA_SERVER, 1, key, "hello");
        // Nobody goes on to the next key before hearing all four calls of this one, so the
        // processes stay in step.
        until([&] { return heard(key) == 4; });
    }
    // The first master goes first; the others see the same end. A slow one may have become the next already.
    if (player.client.LocalPlayer()->number == 1) return "master";
    until([&] { return player.client.Players().size() <= 3 && heard(20) == 4; });
    std::string told;
    for (const std::string& event : player.events) {
        if (event.starts_with("call") || event.starts_with("out")) told += event + "\n";
        // The report ends with the first departure, since the order of later ones depends on how
        // fast each process is.
        if (event.starts_with("out")) break;  // one that was faster than this one may be gone already, too
    }
    return told;
}

TEST(RoomNetwork, FourProcessesSeeTheSameEvents) {
    // The children come first: a process with threads is no good parent.
    int ports[4][2], reports[4][2];
    std::vector<pid_t> children;
    for (int i = 0; i < 4; ++i) {
        ASSERT_EQ(pipe(ports[i]), 0);
        ASSERT_EQ(pipe(reports[i]), 0);
        pid_t child = fork();
        if (child == 0) {
            std::uint16_t port = 0;
            std::string report;
            // Waits here until the parent has started the server and sends its port.
            if (read(ports[i][0], &port, sizeof port) == sizeof port) report = PlayAlone(i + 1, port);
            [[maybe_unused]] auto written = write(reports[i][1], report.data(), report.size());
            _exit(0);
        }
        // Closed before the next fork, so that the child is the only writer and its exit ends the
        // report. A copy left open here would keep the reading below from ever finding the end.
        close(reports[i][1]);
        children.push_back(child);
    }
    services::RoomServer server({.localOnly = true, .threads = 2});
    ASSERT_TRUE(server.Start());
    std::uint16_t port = server.Port();
    for (auto& pipe : ports) ASSERT_EQ(write(pipe[1], &port, sizeof port), static_cast<ssize_t>(sizeof port));
    std::map<std::string, int> told;
    for (int i = 0; i < 4; ++i) {
        std::string report;
        char buffer[4096];
        for (ssize_t count; (count = read(reports[i][0], buffer, sizeof buffer)) > 0;)
            report.append(buffer, count);
        // Equal reports fall on the same key: one "master" and one text told three times make two
        // entries.
        ++told[report];
        for (int end : {ports[i][0], ports[i][1], reports[i][0]}) close(end);
        waitpid(children[i], nullptr, 0);
    }
    EXPECT_EQ(told["master"], 1);
    ASSERT_EQ(told.size(), 2u);
    EXPECT_EQ(told.rbegin()->second + told.begin()->second, 4);
    std::string same = told.begin()->first == "master" ? told.rbegin()->first : told.begin()->first;
    // 20 keys with four calls each are 80 lines, and the departure of player 1 is the 81st.
    EXPECT_EQ(std::ranges::count(same, '\n'), 81);
    EXPECT_NE(same.find("\nout 1:"), std::string::npos) << same;
}

// Bytes that no phone would send, from strangers, while two talk.
TEST(RoomNetwork, NoiseOnThePortHarmsNobody) {
    services::RoomServer server({.localOnly = true});
    ASSERT_TRUE(server.Start());
    RoomPlayer one(1, DialUdp("127.0.0.1", server.Port()), RealNow);
    RoomPlayer two(2, DialUdp("127.0.0.1", server.Port()), RealNow);
    auto until = [&](const std::function<bool()>& condition) {
        for (double end = RealNow() + 10.0; RealNow() < end && !condition();) {
            one.client.Dispatch();
            two.client.Dispatch();
        }
        return condition();
    };
    one.Connect();
    two.Connect();
    ASSERT_TRUE(until([&] { return one.Has("lobby") && two.Has("lobby"); }));
    one.client.CreateRoom("den", RoomFor(2));
    ASSERT_TRUE(until([&] { return one.Has("joined"); }));
    two.client.JoinRoom("den");
    ASSERT_TRUE(until([&] { return two.Has("joined"); }));

    int stranger = socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(server.Port());
    // A fixed seed gives the same noise on every run.
    std::mt19937 random(3);
    for (int round = 1; round <= 100; ++round) {
        for (int i = 0; i < 50; ++i) {
            std::string bytes(random() % 200, 0);
            for (char& byte : bytes) byte = static_cast<char>(random());
            if (bytes.size() > 4) {  // aims at the first two lines, as if it were one of the two phones
                // Only the upper four bits are filled: a 5 becomes 0x50.
                bytes[0] = static_cast<char>(random() % 16 << 4);
                bytes[1] = static_cast<char>(random() % 2);
            }
            sendto(stranger, bytes.data(), bytes.size(), 0, reinterpret_cast<sockaddr*>(&address),
                   sizeof address);
        }
        // One real call goes out among every 50 datagrams of noise, 100 calls among 5,000.
        one.client.SendCall(RealtimeTarget::OTHERS, 1, round, "");
        one.client.Dispatch();
    }
    close(stranger);
    // The text of the call is empty, hence the two spaces after the key.
    EXPECT_TRUE(until([&] { return two.Has("call 1 100  from 1:P1 master"); }));
    // Exactly 100: none lost, none doubled and none made up from the noise.
    EXPECT_EQ(std::ranges::count_if(two.events, [](auto& event) { return event.starts_with("call"); }), 100);
}
