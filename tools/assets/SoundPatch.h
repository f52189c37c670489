// Effects from small synthesis patches in text.
#pragma once
#include <string>
#include <vector>

#include "tools/assets/SoundBuffer.h"

namespace workshop {

struct PatchText {
    std::string name;
    std::string text;  // this patch and those that it uses
    double soft = 0;   // decibels below the common loudness
};

// Both throw SoundError with the line.
// `shared` holds further patches to use.
std::vector<PatchText> ListPatches(const std::string& text, const std::string& shared);
SoundBuffer PlayPatch(const std::string& text);  // at its loudness

}  // namespace workshop
