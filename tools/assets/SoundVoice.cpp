/*
 * Turns syllable text into samples by sending a buzzing source through four moving resonances.
 * Read() cuts the text into a list of sounds, with Consonant() adding what precedes a vowel and
 * Vowel() giving the resonances. Speak() then fits their lengths to the wanted seconds and walks
 * the list once, sample by sample. The current sound's values are approached gradually, so
 * neighbouring sounds run into each other.
 */
#include "tools/assets/SoundVoice.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <string_view>

namespace workshop {

namespace {

using Formants = std::array<double, 4>;

// Consonants and pauses bring seconds, vowels a share. Once share is above 0, seconds no longer
// decides the length. The formants are in hertz for a mouth of size 1.
struct Sound {
    double seconds = 0;  // 0: a vowel, which takes its share of what is left
    double share = 0;
    Formants formants{};
    double voiced = 1, noise = 0;
    double noiseHertz = 4000, noiseQ = 1;
};

std::optional<Formants> Vowel(char c) {
    switch (c) {
        case 'a': return Formants{820, 1250, 2600, 3600};
        case 'i': return Formants{300, 2350, 3050, 3750};
        case 'u': return Formants{340, 1150, 2350, 3400};
        case 'e': return Formants{500, 1950, 2600, 3550};
        case 'o': return Formants{500, 850, 2500, 3400};
        case 'n': return Formants{270, 1100, 2200, 3300};
        default: return std::nullopt;
    }
}

// What comes before the vowel, which has already set the formants.
bool Consonant(std::string_view c, const Formants& vowel, std::vector<Sound>& sounds) {
    const auto noise = [&](double seconds, double hertz, double q, double level, double voiced = 0) {
        sounds.push_back({seconds, 0, vowel, voiced, level, hertz, q});
    };
    const auto gap = [&](double seconds, double voiced = 0) {
        sounds.push_back({seconds, 0, vowel, voiced, 0});
    };
    const auto mouth = [&](double seconds, Formants formants, double voiced) {
        sounds.push_back({seconds, 0, formants, voiced, 0});
    };
    if (c.empty()) return true;
    // The burst of k follows the vowel's second formant: before i it lies near 2350 * 1.15 = 2700
    // Hz, before o near 980 Hz. A pair such as "ky" that has no branch of its own is split into k
    // and y, and both add their sounds.
    if (c == "k")
        gap(0.025), noise(0.016, vowel[1] * 1.15, 3, 0.9);
    else if (c == "t")
        gap(0.025), noise(0.012, 4200, 1.5, 0.9);
    else if (c == "p")
        gap(0.025), noise(0.010, 900, 1, 0.9);
    else if (c == "g")
        gap(0.02, 0.15), noise(0.010, vowel[1] * 1.1, 3, 0.5, 0.5);
    else if (c == "d")
        gap(0.02, 0.15), noise(0.008, 3800, 1.5, 0.5, 0.5);
    else if (c == "b")
        gap(0.025, 0.2), mouth(0.012, {250, 750, 2200, 3300}, 0.7);
    else if (c == "s")
        noise(0.075, 6200, 2, 0.55);
    else if (c == "sh")
        noise(0.085, 3100, 2, 0.6);
    else if (c == "ts")
        gap(0.02), noise(0.05, 6000, 2, 0.6);
    else if (c == "ch")
        gap(0.02), noise(0.05, 3300, 2, 0.7);
    else if (c == "h")
        noise(0.05, vowel[1], 1, 0.35);
    else if (c == "f")
        noise(0.06, 1800, 0.6, 0.3);
    else if (c == "z")
        noise(0.055, 5600, 2, 0.3, 0.45);
    else if (c == "j")
        noise(0.05, 3000, 2, 0.35, 0.45);
    else if (c == "m")
        mouth(0.055, {250, 900, 2100, 3300}, 0.45);
    else if (c == "n")
        mouth(0.05, {260, 1500, 2400, 3300}, 0.45);
    else if (c == "v")
        noise(0.04, 2200, 0.8, 0.15, 0.6);
    else if (c == "r")
        mouth(0.022, {330, 1300, 1700, 3200}, 0.35);
    else if (c == "w")
        mouth(0.05, {300, 650, 2200, 3300}, 0.7);
    else if (c == "y")
        mouth(0.045, {280, 2300, 3000, 3700}, 0.7);
    else if (c.size() == 2 && c[1] == 'y')
        return Consonant(c.substr(0, 1), vowel, sounds) && Consonant("y", vowel, sounds);
    else
        return false;
    return true;
}

// In "zu.be-" u gets share 1 and e share 2, so e lasts twice as long. After false the list may
// still hold the sounds read so far.
bool Read(const std::string& text, std::vector<Sound>& sounds) {
    for (size_t i = 0; i < text.size();) {
        if (text[i] == '.') {
            ++i;
        } else if (text[i] == '-') {
            if (sounds.empty()) return false;
            sounds.back().share += 1;
            ++i;
        } else if (text[i] == '_') {
            sounds.push_back({0.06, 0, {500, 1500, 2500, 3500}, 0, 0});
            ++i;
        } else {
            // All up to the next vowel or dot counts as consonant, even "-" and "_": "n-" is
            // refused, while "n.-" holds the n.
            size_t end = i;
            while (end < text.size() && std::string_view("aiueo").find(text[end]) == std::string_view::npos &&
                   text[end] != '.')
                ++end;
            if (end == text.size() || text[end] == '.') {  // only "n" stands without a vowel
                if (text.substr(i, end - i) != "n") return false;
                sounds.push_back({0, 0.7, *Vowel('n'), 0.5, 0});
                i = end;
                continue;
            }
            // The search stopped at one of the five vowels, so Vowel() has a value here.
            const Formants vowel = *Vowel(text[end]);
            if (!Consonant(std::string_view(text).substr(i, end - i), vowel, sounds)) return false;
            sounds.push_back({0, 1, vowel, 1, 0});
            i = end + 1;
        }
    }
    return !sounds.empty();
}

}  // namespace

std::vector<float> Speak(const VoiceLine& line, SoundChance& chance) {
    std::vector<Sound> sounds;
    if (!Read(line.text, sounds)) return {};
    double fixed = 0, shares = 0;
    for (const Sound& sound : sounds) fixed += sound.seconds, shares += sound.share;
    // Fixed sounds may fill at most 60% of the line. With 0.4 s of them in 0.5 s, squeeze is 0.75:
    // they shrink to 0.3 s and 0.2 s remain for the shares. The lower bound avoids dividing by
    // zero when there are only vowels.
    const double squeeze = std::min(1.0, 0.6 * line.seconds / std::max(fixed, 1e-6));
    const double unit = shares > 0 ? (line.seconds - fixed * squeeze) / shares : 0;

    const auto total = static_cast<size_t>(line.seconds * SOUND_RATE);
    std::vector<float> out(total);
    std::array<Biquad, 4> mouth;
    Biquad hiss, tilt = Biquad::LowPass(2600 * line.size, 0.6);
    Formants now = sounds.front().formants;
    double voiced = 0, noise = 0, phase = 0, last = 0, wobble = 0;
    size_t index = 0;
    double until = 0;
    const auto lengthOf = [&](const Sound& s) { return s.share > 0 ? s.share * unit : s.seconds * squeeze; };
    until = lengthOf(sounds[0]);
    constexpr double WEIGHTS[] = {1.0, 0.7, 0.42, 0.26};
    for (size_t i = 0; i < total; ++i) {
        const double t = static_cast<double>(i) / SOUND_RATE;
        while (t >= until && index + 1 < sounds.size()) until += lengthOf(sounds[++index]);
        // The last sound holds until the end, so rounding can't lead past the list.
        const Sound& sound = sounds[index];
        // The filters are retuned every 32 samples. Each time a formant covers 5.5% of the way to
        // its target, so after twelve rounds, 384 samples, about half is left.
        if (i % 32 == 0) {
            for (size_t f = 0; f < 4; ++f) {
                now[f] += (sound.formants[f] - now[f]) * (i == 0 ? 1.0 : 0.055);
                const double hertz = std::min(now[f] * line.size, 16000.0);
                // The band widens with its frequency: 115 Hz at 1000 Hz, a Q of 8.7.
                mouth[f].Take(Biquad::BandPass(hertz, hertz / (70.0 + 0.045 * hertz)));
            }
            hiss.Take(Biquad::BandPass(sound.noiseHertz * std::sqrt(line.size), sound.noiseQ));
            if (line.rough > 0) wobble += 0.4 * (line.rough * chance.Signed() - wobble);
        }
        voiced += (sound.voiced - voiced) * (sound.voiced < voiced ? 0.006 : 0.003);
        noise += (sound.noise - noise) * 0.01;
        const double hertz = line.pitch(t) * (1 + 0.5 * wobble);
        phase += hertz / SOUND_RATE;
        if (phase >= 1) phase -= std::floor(phase);
        // The throat opens slowly and shuts at once.
        const double open = phase < 0.62
                                ? std::sin(PI_ * phase / 0.62 * 0.5) * std::sin(PI_ * phase / 0.62 * 0.5)
                            : phase < 0.78 ? std::cos(PI_ * (phase - 0.62) / 0.32)
                                           : 0.0;
        // The opening reaches 1 at phase 0.62 and 0 at 0.78, without a jump at either. Its change
        // from sample to sample is the buzz, strongest where the throat shuts.
        const double pulse = open - last;
        last = open;
        const double breath = line.breath * (0.3 + open) * chance.Signed();
        const double source = tilt.Run(voiced * (pulse * 9 + 0.35 * breath));
        double value = 0;
        // Neighbouring bands get opposite signs, since between two resonances their outputs run
        // against each other and would cancel out.
        for (size_t f = 0; f < 4; ++f) value += (f % 2 ? -1 : 1) * WEIGHTS[f] * mouth[f].Run(source);
        value += 0.22 * noise * hiss.Run(chance.Signed());
        out[i] = static_cast<float>(value);
    }
    // The fade of 1/60 s at both ends avoids clicks. It takes at most a quarter of the line, so
    // the two don't overlap; below four samples the loop doesn't run and nothing is divided by
    // zero.
    const size_t edge = std::min<size_t>(total / 4, SOUND_RATE / 60);
    for (size_t i = 0; i < edge; ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(edge);
        out[i] *= part;
        out[total - 1 - i] *= part;
    }
    return out;
}

}  // namespace workshop
