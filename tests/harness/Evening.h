// Match after match in one and the same set of phones, with real mini-games and players who know how they are
// played, until every game has had its rounds. What a game or a match leaves behind spoils the next ones.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

struct EveningOptions {
    uint64_t seed = 1;
    int phones = 4;       // at most: they share a room
    int rounds = 1;       // of every game
    float storms = 0.0f;  // the part of the matches with bad weather: MatchStorm.h
    bool isSeen = false;  // the first phone has a display: its textures and the time for them count
    std::vector<std::string> games = {};  // scenes; none: all that are open
};

struct EveningReport {
    int matches = 0;
    std::vector<std::string> problems;  // whatever should not have happened, each with its match
    double longestStep = 0.0;           // of a phone that plays, in milliseconds of the processor
    std::string longestIn;
    double growth = 0.0;  // megabytes a match, once every game has been played
};

// `onEvent` is called with a line for each match and each problem.
EveningReport PlayEvening(const EveningOptions& options,
                          const std::function<void(const std::string&)>& onEvent = {});
