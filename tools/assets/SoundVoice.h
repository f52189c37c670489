// Speaks syllables as a cartoon figure would: a buzzing throat behind a mouth that moves.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "tools/assets/SoundBuffer.h"

namespace workshop {

struct VoiceLine {
    std::string text;  // "zu.zu.be.ru"; "-" holds a vowel, "_" is a pause
    double seconds = 0.5;
    std::function<double(double)> pitch;  // in hertz, by seconds
    double size = 1.0;                    // of the mouth: below 1 a giant, above 1 a mouse
    double breath = 0.05;
    double rough = 0.0;  // 0 to 1
};

// Empty when the text holds something that nobody can say.
std::vector<float> Speak(const VoiceLine& line, SoundChance& chance);

}  // namespace workshop
