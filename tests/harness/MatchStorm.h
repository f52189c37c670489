// One match in bad weather: at moments that follow from the seed, phones die and are started again, sleep in
// a pocket, lose their lines or hear everything late, the room's master most of all. One seed is one run.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Random.h"

class MatchWorld;

constexpr std::string_view STORM_MISTAKE = "a mistake";  // the error that a phone logs in a storm

struct StormReport {
    int stuck = 0;          // phones that are on and reach neither the results nor a dialog that leads on
    bool disagree = false;  // phones that finished saw different standings
    int finished = 0;       // phones that saw the results
    int robbed = 0;         // phones to which nothing happened, and yet they didn't
    std::vector<double> returns;  // seconds from a restart to being back in play
    std::string story;            // what happened, a line each
};

// With the scenes of real mini-games, or the tests' own. `onEvent` is called after each change, with the line
// that tells it.
StormReport PlayStorm(uint64_t seed, const std::vector<std::string>& games = {},
                      const std::function<void(MatchWorld&, const std::string&)>& onEvent = {});
// The same in a lobby that has filled.
StormReport PlayStorm(engine::Random& random, MatchWorld& match,
                      const std::function<void(MatchWorld&, const std::string&)>& onEvent = {});
