// Samples while a sound is being made, and what is done to all of them at the end.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace workshop {

constexpr int SOUND_RATE = 44100;
constexpr double PI_ = 3.14159265358979323846;

struct SoundBuffer {
    std::vector<float> left, right;

    SoundBuffer() = default;
    explicit SoundBuffer(size_t samples) : left(samples), right(samples) {}
    size_t size() const { return left.size(); }
    void Grow(size_t samples);  // to at least so many
    SoundBuffer Cut(size_t first, size_t count) const;
};

// Chance that is the same at every build.
struct SoundChance {
    uint64_t state;
    explicit SoundChance(std::string_view seed);
    float Next();    // 0 to 1
    float Signed();  // -1 to 1
};

// Two poles and two zeros; the usual shapes.
struct Biquad {
    double b0 = 1, b1 = 0, b2 = 0, a1 = 0, a2 = 0, z1 = 0, z2 = 0;
    static Biquad LowPass(double hertz, double q);
    static Biquad HighPass(double hertz, double q);
    static Biquad BandPass(double hertz, double q);  // 1 at its middle
    static Biquad HighShelf(double hertz, double decibel);
    static Biquad Peak(double hertz, double q, double decibel);
    void Take(const Biquad& shape) {
        b0 = shape.b0, b1 = shape.b1, b2 = shape.b2, a1 = shape.a1, a2 = shape.a2;
    }
    double Run(double x) {
        const double y = b0 * x + z1;
        z1 = b1 * x - a1 * y + z2;
        z2 = b2 * x - a2 * y;
        return y;
    }
};

// How loud the loudest fifth of a second is heard, in decibels (K-weighted, as in broadcasting).
double Loudness(const SoundBuffer& sound);
double MeanLoudness(const SoundBuffer& sound);  // over its whole length: compares music
// The loudest fifth of a second of what a phone's small loudspeaker plays: nothing below 400 Hz.
double LoudnessOnPhone(SoundBuffer sound);
double PeakOf(const SoundBuffer& sound);  // 1 is full scale

constexpr double COMMON_LOUDNESS = -14.0;
constexpr double LOWEST_ON_PHONE = -26.0;  // softer effects get lost
constexpr double HIGHEST_PEAK = 0.84;      // what coding adds still fits above it

// Brings a sound to a loudness, holding its peaks down. A loop's end is then followed by its start.
void Level(SoundBuffer& sound, bool loop, double loudness = COMMON_LOUDNESS);

std::vector<uint8_t> EncodeOgg(const SoundBuffer& sound, bool stereo, float quality);
SoundBuffer DecodeOgg(const std::vector<uint8_t>& ogg, int& channels);

}  // namespace workshop
