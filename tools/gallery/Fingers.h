// Fingers that are told beforehand. "30-35.8,375,1160" lies on the glass from second 30 to 35.8, in pixels
// from the picture's upper left corner; with more points it glides from one to the next, each way in the same
// time.
// "+" joins fingers of several hands.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/kernel/Phone.h"

namespace gallery {
using namespace engine;

struct Finger {
    float from = 0.0f, to = 0.0f;
    std::vector<Vec2> way;
};
using Fingers = std::vector<Finger>;

Fingers ReadFingers(std::string_view text);                  // throws a sentence
void Touch(Phone& phone, const Fingers& fingers, int step);  // before each step

// What a mini-game gives for each of many fingers. It is played once on each screen; when a finger goes down,
// a process of its own plays on from there, without pictures.
struct Trial {
    std::vector<std::string> fingers;
    std::vector<Screen>
        screens;  // the fingers' pixels are those of the first; elsewhere they fit the picture
    PhoneOptions options;
    std::function<void(Phone&)> open;           // the game's page
    std::optional<Vec2> (*player)() = nullptr;  // who knows the game plays it until the finger goes down
};
void PrintResults(const Trial& trial);

}  // namespace gallery
