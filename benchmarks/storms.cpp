// Two hundred matches in bad weather, one on each core at a time. SEED=N plays one of them again, step for
// step and with its story; PICTURES=DIR then also writes what every phone shows at each event.
//
// EVENING=4 is one long evening instead: so many phones play match after match, until every open mini-game
// has had ROUNDS=10. STORMY=50 of a hundred matches have bad weather; with SEEN=1 the first phone has a
// display.
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>
#include <vector>

#include "benchmarks/Measure.h"
#include "engine/base/Text.h"
#include "engine/draw/Display.h"
#include "tests/harness/Evening.h"
#include "tests/harness/MatchStorm.h"
#include "tests/harness/MatchWorld.h"

namespace {

const int MATCHES = std::getenv("MATCHES") ? std::atoi(std::getenv("MATCHES")) : 200;

std::vector<std::string> Games() {
    const char* games = std::getenv("GAMES");  // A,B,C: real ones instead of small ones
    return games ? engine::Split(games, ",") : std::vector<std::string>();
}

void TakePictures(MatchWorld& match, const std::string& folder, int number) {
    static std::unique_ptr<engine::Display> display = engine::Display::Offscreen(750, 1334);
    for (int phone = 0; display && phone < match.options.phones; ++phone) {
        if (!match.world().IsOn(phone)) continue;
        display->Attach(match.world().phone(phone));
        match.world().phone(phone).Step();
        display->Draw();
        std::vector<uint8_t> png = engine::EncodePng(display->TakePicture());
        display->Detach();
        char name[64];
        std::snprintf(name, sizeof name, "/%03d_phone%d.png", number, phone);
        std::ofstream(folder + name, std::ios::binary)
            .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
    }
}

int PlayAgain(uint64_t seed) {
    const char* pictures = std::getenv("PICTURES");
    if (pictures) std::filesystem::create_directories(pictures);
    int number = 0;
    StormReport report = PlayStorm(seed, Games(), [&](MatchWorld& match, const std::string& line) {
        std::printf("%s\n", line.c_str());
        if (pictures) TakePictures(match, pictures, number++);
    });
    std::printf("stuck %d, disagree %d\n", report.stuck, report.disagree);
    return report.stuck > 0 || report.disagree;
}

int Number(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// One long evening of so many phones.
int PlayLong() {
    const EveningReport report =
        PlayEvening({.seed = static_cast<uint64_t>(Number("SEED", 1)),
                     .phones = Number("EVENING", 4),
                     .rounds = Number("ROUNDS", 10),
                     .storms = static_cast<float>(Number("STORMY", 50)) / 100.0f,
                     .isSeen = Number("SEEN", 0) != 0,
                     .games = Games()},
                    [](const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); });
    std::printf("evening.matches %d\n", report.matches);
    std::printf("evening.problems %zu\n", report.problems.size());
    std::printf("evening.longest_ms %.0f ms\n", report.longestStep);
    std::printf("evening.growth_mb %.2f MB\n", report.growth);
    return report.problems.empty() ? 0 : 1;
}

}  // namespace

BENCHMARK(storms) {
    if (std::getenv("EVENING")) return PlayLong();
    if (const char* seed = std::getenv("SEED")) return PlayAgain(std::strtoull(seed, nullptr, 10));

    // Each core is a process of its own: a match that crashes spoils no other.
    const int cores = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
    std::vector<FILE*> pipes;
    for (int core = 0; core < cores; ++core) {
        int ends[2];
        if (pipe(ends) != 0) return 1;
        if (fork() == 0) {
            close(ends[0]);
            FILE* out = fdopen(ends[1], "w");
            for (int seed = 1 + core; seed <= MATCHES; seed += cores) {
                StormReport report = PlayStorm(static_cast<uint64_t>(seed), Games());
                std::fprintf(out, "%d %d %d %d %zu", seed, report.stuck, report.disagree, report.robbed,
                             report.returns.size());
                for (double seconds : report.returns) std::fprintf(out, " %f", seconds);
                std::fprintf(out, "\n");
                std::fflush(out);
            }
            std::_Exit(0);
        }
        close(ends[1]);
        pipes.push_back(fdopen(ends[0], "r"));
    }
    int matches = 0, stuck = 0, disagree = 0, robbed = 0;
    std::vector<double> returns;
    for (FILE* in : pipes) {
        int seed = 0, stuckHere = 0, disagreeHere = 0, robbedHere = 0;
        std::size_t count = 0;
        while (std::fscanf(in, "%d %d %d %d %zu", &seed, &stuckHere, &disagreeHere, &robbedHere, &count) ==
               5) {
            ++matches;
            stuck += stuckHere;
            disagree += disagreeHere;
            robbed += robbedHere;
            if (stuckHere || disagreeHere || robbedHere)
                std::fprintf(stderr, "SEED=%d ./bench storms\n", seed);
            for (double seconds = 0.0; count > 0 && std::fscanf(in, "%lf", &seconds) == 1; --count)
                returns.push_back(seconds);
        }
        std::fclose(in);
    }
    while (wait(nullptr) > 0) {
    }
    std::ranges::sort(returns);
    std::printf("storms.matches %d\n", matches);
    std::printf("storms.stuck %d phones\n", stuck);
    std::printf("storms.disagree %d matches\n", disagree);
    std::printf("storms.robbed %d phones\n", robbed);
    if (!returns.empty()) std::printf("storms.return_s %.1f s\n", returns[returns.size() * 9 / 10]);
    return 0;
}
