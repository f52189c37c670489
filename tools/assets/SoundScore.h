// Music from a text score: sections with chords, riffs and melodies, played by a band.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tools/assets/SoundBuffer.h"

namespace workshop {

struct ScoreOutput {
    enum class Kind { ONCE, INTRO, LOOP } kind;
    std::string path;                   // "BGM/BGM_menu"
    std::vector<std::string> sections;  // in playing order
    int line;
};

// Both throw SoundError with the line.
std::vector<ScoreOutput> ListScoreOutputs(const std::string& text);
SoundBuffer PlayScore(const std::string& text, std::string_view path);  // at the common loudness

}  // namespace workshop
