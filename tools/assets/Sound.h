// Builds what the game plays: music and jingles from scores (assets/music/*.score), effects from synthesis
// patches (assets/sound/*.patch). assets/sound/README.md says how both are written.
#pragma once
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "tools/assets/Workshop.h"

namespace workshop {

// One sound of the packs. `text` decides the result: as long as it is the same, nothing needs to be built.
struct SoundJob {
    std::string path;  // "BGM/BGM_menu"
    std::filesystem::path file;
    std::string text;
    double soft = 0;  // decibels below the common loudness
};

// What is wrong in a source, with its file and line.
struct SoundError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What scores and patches write alike: comments, and notes as semitones above C ("F#"; `used` signs long).
std::string WithoutComment(std::string line);
std::optional<int> ReadNote(std::string_view text, size_t& used);

std::vector<SoundJob> ListSounds(Workshop& workshop);
std::string SoundKey(const SoundJob& job);
Bytes BuildSound(const SoundJob& job);  // an Ogg Vorbis file; throws SoundError

// Level, peak and spectrogram of all sounds whose path contains `only`, in one picture; the figures as a
// table on the standard output. False when one is off the common loudness or clips.
bool DrawSoundSheet(Workshop& workshop, const std::string& out, const std::string& only);

}  // namespace workshop
