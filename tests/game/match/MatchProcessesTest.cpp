// Four processes on this machine play a match over real lines, and the server's record says what their
// players see. Their clocks run five times as fast as ours.
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <random>
#include <thread>

#include "engine/base/Digest.h"
#include "engine/base/Text.h"
#include "engine/net/Realtime.h"
#include "game/App.h"
#include "game/match/MatchingOnlineController.h"
#include "services/Services.h"
#include "services/base/Database.h"
#include "services/game/GameServer.h"
#include "tests/harness/MatchWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;
using State = MatchingOnlineController::State;

namespace {

constexpr int PHONES = 4;
// A minute of the game takes twelve seconds of ours.
constexpr double PACE = 5.0;

// Only the running time is stretched. The wall clock passes through unchanged, so dates on the
// phones still agree with the server's.
class FastClock : public Clock {
public:
    double RealSeconds() override { return PACE * m_clock->RealSeconds(); }
    int64_t WallTicks() override { return m_clock->WallTicks(); }

private:
    std::shared_ptr<Clock> m_clock = MakeSystemClock();
};

// One player's whole evening: logs in, waits for the others, plays, and tells the standing that he sees.
std::string PlayAsPlayer(int number, int webPort, const std::string& folder) {
    PhoneOptions options = MatchWorld::PhoneOptionsFor({.turnSeconds = 0.5f}, number, folder);
    options.clock = std::make_shared<FastClock>();
    options.settings["quiet"] = "1";
    SetServer(options, "127.0.0.1:" + std::to_string(webPort));
    Phone phone(std::move(options));
    // Looks at the condition on the phone and then lets the phone catch up, sleeping a millisecond
    // only when there was nothing to do. The limit counts rounds, not seconds; when it runs out,
    // the answer is false.
    auto until = [&](const std::function<bool()>& condition) {
        bool holds = false;
        for (int i = 0; i < 60'000 && !holds; ++i) {
            phone.Do([&] { holds = condition(); });
            if (phone.CatchUp() == 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return holds;
    };
    // Null until the scene is loaded, which is why the first wait tests the pointer before it asks
    // for the state.
    auto scene = [] { return BaseSceneController::GetSceneController<MatchingOnlineController>(); };
    if (!ServedWorld::LogIn(phone, until)) return "no login";
    phone.Do([] { MatchWorld::KnowGames(std::vector<std::string>()); });
    // One after the other, or each would open a room of his own.
    std::this_thread::sleep_for(std::chrono::milliseconds(400 * number));
    phone.Do([] { Scenes::Load("MatchingOnline"); });
    if (!until([&] { return scene() && scene()->GetState() == State::WAIT_MATCHING; })) return "no lobby";
    // All four must be in the room before anybody starts, or the match would begin without the
    // late ones.
    if (!until([] { return Realtime::instance().Players().size() == PHONES; })) return "nobody there";
    // Every process runs this, but only the master's presses the button, so the match is started
    // once.
    phone.Do([] {
        if (Realtime::instance().IsMaster())
            Scenes::FindObject("UI Root/PanelDefault/MatchingViewer")
                ->GetComponent<MatchingViewer>()
                ->StartGame(false);
    });
    if (!until([&] { return scene()->GetState() == State::VIEW_RESULT; })) return "no results";
    std::string standing;
    phone.Do([&] { standing = MatchWorld::Standing(); });
    return standing;
}

}  // namespace

TEST(MatchProcesses, FourSeeWhatTheServerKeeps) {
    const TempFolder folder;
    std::filesystem::create_directories(folder + "/server");
    // An even number from 20000 to 39998: a remainder of 12345 becomes 12344 and gives port 32344.
    const int webPort = 20'000 + static_cast<int>(std::random_device()() % 20'000) / 2 * 2;
    std::vector<int> pipes;
    // The children are forked before the server is started, as fork copies only the thread that
    // calls it.
    for (int number = 0; number < PHONES; ++number) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        if (fork() == 0) {
            std::this_thread::sleep_for(std::chrono::milliseconds(300));  // the server comes up
            const std::string standing = PlayAsPlayer(number, webPort, folder);
            // A failure's text such as "no lobby" takes the same way as a standing, so the
            // comparison at the end prints it.
            [[maybe_unused]] auto written = write(ends[1], standing.data(), standing.size());
            // Leaves without unwinding: the child neither destroys its copy of the folder object
            // nor goes on into the other tests.
            _exit(0);
        }
        // With the parent's writing end closed, a child that dies silently gives an end of file
        // instead of blocking the read for ever.
        close(ends[1]);
        pipes.push_back(ends[0]);
    }
    services::Services services({.folder = folder + "/server", .webPort = webPort});
    ASSERT_TRUE(services.Start());
    services.game().SetSetting("finished_users", "1");

    std::vector<std::string> seen;
    for (int end : pipes) {
        char text[400];
        const auto size = read(end, text, sizeof text);
        // A failed read returns -1, which would turn into a huge length; it counts as empty text.
        seen.emplace_back(text, static_cast<size_t>(std::max<ssize_t>(size, 0)));
        close(end);
    }
    // Collects the children until none is left.
    while (wait(nullptr) > 0) {
    }
    std::string kept;
    // Builds "user:score " for each human player by place, character for character as the phones
    // write their standing.
    services::Database(folder + "/server/server.sqlite")
        .Each(
            "SELECT user, match_results.score FROM match_results JOIN users ON users.id = user WHERE bot = 0 "
            "ORDER BY place",
            [&](const services::Row& row) { kept += ToText(row.Int(0)) + ":" + ToText(row.Int(1)) + " "; });
    for (const std::string& standing : seen) EXPECT_EQ(standing, kept);
    // The space after the last player gives one empty piece more, so four players make five. This
    // also fails if everybody agreed on nothing.
    EXPECT_EQ(Split(kept, " ").size(), static_cast<size_t>(PHONES + 1));
}
