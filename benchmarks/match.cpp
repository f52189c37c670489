// A whole match of four phones, from the lobby to the results, on a clock that runs as fast as it can. Every
// screen is tapped now and then, as players do. GAMES=A,B,C chooses the mini-games.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <vector>

#include "benchmarks/Measure.h"
#include "engine/base/Text.h"
#include "game/minigame/framework/MiniGame.h"
#include "tests/harness/MatchWorld.h"

using State = MatchWorld::State;

BENCHMARK(match) {
    MatchWorld::Options options;
    if (const char* games = std::getenv("GAMES")) {
        options.games = engine::Split(games, ",");
    } else {
        for (const game::MiniGame* game : game::MiniGames()) options.games.emplace_back(game->scene.name);
    }
    if (options.games.empty())
        std::fprintf(stderr, "there are no mini-games yet; these are the tests' own\n");
    MatchWorld match(options);

    std::vector<double> steps;
    bool isPlaying = false;
    // This takes the place of the world's own stepping, so the phone has to be stepped even when
    // the time isn't kept. Only steps during a mini-game are.
    match.world().stepPhone = [&](engine::Phone& phone) {
        const double before = ProcessorMilliseconds();
        phone.Step();
        if (isPlaying) steps.push_back(ProcessorMilliseconds() - before);
    };
    auto isOver = [&] {
        for (int phone = 0; phone < options.phones; ++phone)
            if (!match.IsOver(phone)) return false;
        return true;
    };
    const double start = ProcessorMilliseconds(), gameStart = match.world().clock().RealSeconds();
    bool plays = match.EnterLobby() && match.Start();
    // A round passes 0.7 seconds of the match's clock, so 1200 rounds give up after 840 seconds.
    // Taps go around the phones: with four, each is tapped every 2.8 seconds.
    for (int second = 0; plays && second < 1200 && !isOver(); ++second) {
        isPlaying = match.StateOf(0) == State::START_GAME;
        match.world().Tap({375, 500}, second % options.phones);
        match.world().Pass(0.7f);
    }
    const double seconds = match.world().clock().RealSeconds() - gameStart;
    const double took = (ProcessorMilliseconds() - start) / 1000.0;
    // The first and the last phone must agree on a standing that isn't empty. Otherwise the times
    // would describe a broken match.
    if (!plays || !isOver() || match.Standing(0).empty() || match.Standing(0) != match.Standing(3)) {
        std::fprintf(stderr, "the match had no common end\n");
        return 1;
    }
    std::ranges::sort(steps);
    std::printf("match.speedup %.0f times\n", seconds / took);
    // The 99th percentile: of 1000 sorted steps, the one at index 990.
    std::printf("match.step_ms %.3f ms\n", steps.empty() ? 0.0 : steps[steps.size() * 99 / 100]);
    return 0;
}
