/*
 * Holds the tools that work on samples: filters, measures of loudness, a limiter and the way to
 * and from Ogg Vorbis. The filters serve synthesis as well as measuring, where HeardEnergy weights
 * the samples before Loudness or MeanLoudness sums them up. Level ties measure and limiter
 * together, repeating both until the loudness is close or the rounds are used up. The left and
 * right channel have to be equally long, as the size is taken from the left one.
 */
#include "tools/assets/SoundBuffer.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <deque>
#include <stdexcept>

#include "engine/sound/AudioClip.h"

namespace workshop {

void SoundBuffer::Grow(size_t samples) {
    if (samples > left.size()) {
        left.resize(samples);
        right.resize(samples);
    }
}

// The result is always `count` long; what lies beyond the end of this buffer stays silent.
SoundBuffer SoundBuffer::Cut(size_t first, size_t count) const {
    SoundBuffer part(count);
    for (size_t i = 0; i < count && first + i < size(); ++i) {
        part.left[i] = left[first + i];
        part.right[i] = right[first + i];
    }
    return part;
}

SoundChance::SoundChance(std::string_view seed) : state(0xcbf29ce484222325u) {
    for (const char c : seed) state = (state ^ static_cast<uint8_t>(c)) * 0x100000001b3u;
}

float SoundChance::Next() {
    state = state * 6364136223846793005u + 1442695040888963407u;
    return static_cast<float>(state >> 40) / static_cast<float>(1 << 24);
}

float SoundChance::Signed() { return 2.0f * Next() - 1.0f; }

namespace {

// Values that the filter formulas share. The members are set in the order they are declared, each
// from the one before. The frequency is kept between 10 and 21609 Hz and q at 0.05 or more, so
// that no contour can bring a filter to half the sample rate or divide by zero.
struct Shape {
    double w, c, alpha;
    Shape(double hertz, double q)
        : w(2 * PI_ * std::clamp(hertz, 10.0, 0.49 * SOUND_RATE) / SOUND_RATE),
          c(std::cos(w)),
          alpha(std::sin(w) / (2 * std::max(q, 0.05))) {}
};

// Run() expects a0 to be 1, so the others are divided by it.
Biquad Make(double b0, double b1, double b2, double a0, double a1, double a2) {
    return {b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0};
}

}  // namespace

Biquad Biquad::LowPass(double hertz, double q) {
    const Shape s(hertz, q);
    return Make((1 - s.c) / 2, 1 - s.c, (1 - s.c) / 2, 1 + s.alpha, -2 * s.c, 1 - s.alpha);
}
Biquad Biquad::HighPass(double hertz, double q) {
    const Shape s(hertz, q);
    return Make((1 + s.c) / 2, -1 - s.c, (1 + s.c) / 2, 1 + s.alpha, -2 * s.c, 1 - s.alpha);
}
Biquad Biquad::BandPass(double hertz, double q) {
    const Shape s(hertz, q);
    return Make(s.alpha, 0, -s.alpha, 1 + s.alpha, -2 * s.c, 1 - s.alpha);
}
Biquad Biquad::Peak(double hertz, double q, double decibel) {
    const Shape s(hertz, q);
    // Over 40 and not 20, since `a` counts twice at the middle, above and below the line: 6 dB
    // give a = 1.41 and a gain of a * a = 2.
    const double a = std::pow(10.0, decibel / 40);
    return Make(1 + s.alpha * a, -2 * s.c, 1 - s.alpha * a, 1 + s.alpha / a, -2 * s.c, 1 - s.alpha / a);
}
Biquad Biquad::HighShelf(double hertz, double decibel) {
    const Shape s(hertz, 0.7071);
    const double a = std::pow(10.0, decibel / 40), r = 2 * std::sqrt(a) * s.alpha;
    return Make(a * (a + 1 + (a - 1) * s.c + r), -2 * a * (a - 1 + (a + 1) * s.c),
                a * (a + 1 + (a - 1) * s.c - r), a + 1 - (a - 1) * s.c + r, 2 * (a - 1 - (a + 1) * s.c),
                a + 1 - (a - 1) * s.c - r);
}

namespace {

// What the ear hears of each sample, both channels together; at least so many.
std::vector<double> HeardEnergy(const SoundBuffer& sound, size_t least) {
    std::vector<double> energy(std::max(sound.size(), least));
    // The channels' energies are added, not averaged: the same signal on both is heard 3 dB louder
    // than on one. Each channel has filters of its own, as they carry state.
    for (const auto* channel : {&sound.left, &sound.right}) {
        Biquad head = Biquad::HighShelf(1500, 4.0), low = Biquad::HighPass(38, 0.5);
        for (size_t i = 0; i < channel->size(); ++i) {
            const double x = low.Run(head.Run((*channel)[i]));
            energy[i] += x * x;
        }
    }
    return energy;
}

// The floor keeps zero out of the logarithm; silence comes out as -120.691.
double Decibel(double energy) { return -0.691 + 10 * std::log10(std::max(energy, 1e-12)); }

}  // namespace

double Loudness(const SoundBuffer& sound) {
    constexpr size_t WINDOW = SOUND_RATE / 5, HOP = SOUND_RATE / 50;
    const std::vector<double> energy = HeardEnergy(sound, WINDOW);
    double loudest = 0;
    // Windows start every 882 samples, and the last one may reach past the end. With 9000 samples
    // the second runs from 882 to 8999 but is still divided by 8820, as if silence followed.
    for (size_t start = 0; start + WINDOW <= energy.size() + HOP - 1; start += HOP) {
        double sum = 0;
        for (size_t i = start; i < std::min(start + WINDOW, energy.size()); ++i) sum += energy[i];
        loudest = std::max(loudest, sum / WINDOW);
    }
    return Decibel(loudest);
}

double MeanLoudness(const SoundBuffer& sound) {
    double sum = 0;
    for (const double x : HeardEnergy(sound, 1)) sum += x;
    return Decibel(sum / static_cast<double>(std::max<size_t>(sound.size(), 1)));
}

double LoudnessOnPhone(SoundBuffer sound) {
    for (auto* channel : {&sound.left, &sound.right}) {
        // These two q values make a pair of second-order filters one fourth-order Butterworth high
        // pass, 24 dB an octave.
        Biquad first = Biquad::HighPass(400, 0.5412), second = Biquad::HighPass(400, 1.3066);
        for (float& x : *channel) x = static_cast<float>(second.Run(first.Run(x)));
    }
    return Loudness(sound);
}

double PeakOf(const SoundBuffer& sound) {
    double peak = 0;
    for (const float x : sound.left) peak = std::max(peak, static_cast<double>(std::abs(x)));
    for (const float x : sound.right) peak = std::max(peak, static_cast<double>(std::abs(x)));
    return peak;
}

namespace {

// Gain that keeps every sample below the highest peak, smoothed over a few milliseconds on both sides.
void Limit(SoundBuffer& sound, double gain, bool loop) {
    constexpr int REACH = 96;
    const int n = static_cast<int>(sound.size());
    // Indices may run past both ends: a loop goes on at its other end, anything else repeats its
    // first or last value.
    const auto at = [&](int i) { return loop ? (i % n + n) % n : std::clamp(i, 0, n - 1); };
    std::vector<double> need(static_cast<size_t>(n));
    for (int i = 0; i < n; ++i) {
        const auto k = static_cast<size_t>(i);
        const double peak = gain * std::max(std::abs(sound.left[k]), std::abs(sound.right[k]));
        need[k] = peak > HIGHEST_PEAK ? HIGHEST_PEAK / peak : 1.0;
    }
    std::vector<double> lowest(static_cast<size_t>(n));  // within REACH on both sides
    std::deque<int> window;
    // Minimum over a sliding window in one pass. The window holds indices whose needs rise from
    // front to back, so the front is the lowest; a value that is no lower than a newer one can
    // never count again. Indices are kept unwrapped, so that their age can be compared.
    for (int i = -REACH; i < n + REACH; ++i) {
        while (!window.empty() &&
               need[static_cast<size_t>(at(window.back()))] >= need[static_cast<size_t>(at(i))]) {
            window.pop_back();
        }
        window.push_back(i);
        const int middle = i - REACH;
        if (middle < 0) continue;
        while (window.front() < middle - REACH) window.pop_front();
        if (middle < n) lowest[static_cast<size_t>(middle)] = need[static_cast<size_t>(at(window.front()))];
    }
    double sum = 0;
    // 192 values to start with; each step below adds the 193rd, takes the mean and drops the
    // oldest. Every value in the mean already allows for the peak at i, so the mean does too.
    for (int i = -REACH; i < REACH; ++i) sum += lowest[static_cast<size_t>(at(i))];
    for (int i = 0; i < n; ++i) {
        sum += lowest[static_cast<size_t>(at(i + REACH))];
        const double g = gain * sum / (2 * REACH + 1);
        sum -= lowest[static_cast<size_t>(at(i - REACH))];
        sound.left[static_cast<size_t>(i)] = static_cast<float>(sound.left[static_cast<size_t>(i)] * g);
        sound.right[static_cast<size_t>(i)] = static_cast<float>(sound.right[static_cast<size_t>(i)] * g);
    }
}

}  // namespace

void Level(SoundBuffer& sound, bool loop, double loudness) {
    if (!sound.size() || PeakOf(sound) < 1e-6) return;
    // Limiting takes loudness away again, so the result is measured anew and the rest made up for.
    // The first round always limits, so peaks are held even when the loudness already fits.
    for (int round = 0; round < 12; ++round) {
        const double missing = loudness - Loudness(sound);
        if (round > 0 && std::abs(missing) < 0.15) break;
        // Sounds of a few peaks only would be crushed: they may stay a little softer.
        const double most = round == 0 ? 60.0 : 3.0;
        Limit(sound, std::pow(10.0, std::min(missing, most) / 20), loop);
    }
}

std::vector<uint8_t> EncodeOgg(const SoundBuffer& sound, bool stereo, float quality) {
    vorbis_info info;
    vorbis_info_init(&info);
    const int channels = stereo ? 2 : 1;
    if (vorbis_encode_init_vbr(&info, channels, SOUND_RATE, quality) != 0) throw std::runtime_error("vorbis");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state dsp;
    vorbis_analysis_init(&dsp, &info);
    vorbis_block block;
    vorbis_block_init(&dsp, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::vector<uint8_t> file;
    ogg_page page;
    const auto write = [&] {
        file.insert(file.end(), page.header, page.header + page.header_len);
        file.insert(file.end(), page.body, page.body + page.body_len);
    };
    ogg_packet first, second, third;
    vorbis_analysis_headerout(&dsp, &comment, &first, &second, &third);
    // The header packets are flushed to pages of their own, as sound data has to start on a fresh
    // page.
    for (ogg_packet* packet : {&first, &second, &third}) ogg_stream_packetin(&stream, packet);
    while (ogg_stream_flush(&stream, &page)) write();

    const auto drain = [&] {
        while (vorbis_analysis_blockout(&dsp, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&dsp, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) write();
            }
        }
    };
    constexpr size_t PART = 4096;
    for (size_t start = 0; start < sound.size(); start += PART) {
        const size_t count = std::min(PART, sound.size() - start);
        float** target = vorbis_analysis_buffer(&dsp, PART);
        for (size_t i = 0; i < count; ++i) {
            const float left = sound.left[start + i], right = sound.right[start + i];
            target[0][i] = stereo ? left : 0.5f * (left + right);
            if (stereo) target[1][i] = right;
        }
        vorbis_analysis_wrote(&dsp, static_cast<int>(count));
        drain();
    }
    // No samples means the end: the encoder gives out what it holds back and marks the last
    // packet.
    vorbis_analysis_wrote(&dsp, 0);
    drain();
    while (ogg_stream_flush(&stream, &page)) write();

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&dsp);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

SoundBuffer DecodeOgg(const std::vector<uint8_t>& ogg, int& channels) {
    const auto clip = engine::AudioClip::FromFile("", ogg);
    if (!clip) throw std::runtime_error("not an Ogg Vorbis file");
    channels = clip->channels();
    const std::vector<int16_t> samples = clip->ReadAll();
    SoundBuffer sound(static_cast<size_t>(clip->samples()));
    for (size_t i = 0; i < sound.size(); ++i) {
        // Samples of the channels alternate in the clip; a single channel goes to both sides.
        sound.left[i] = static_cast<float>(samples[i * static_cast<size_t>(channels)]) / 32768.0f;
        sound.right[i] = channels == 2 ? static_cast<float>(samples[2 * i + 1]) / 32768.0f : sound.left[i];
    }
    return sound;
}

}  // namespace workshop
