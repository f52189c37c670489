// Effects from small synthesis patches in text.
#pragma once
#include <string>
#include <vector>

#include "tools/assets/SoundBuffer.h"

namespace workshop {

struct PatchText {
    std::string name;
    std::string text;  // this patch and those that it uses
};

// Both throw SoundError with the line.
std::vector<PatchText> ListPatches(const std::string& text);
SoundBuffer PlayPatch(const std::string& text);  // at the common loudness

}  // namespace workshop
