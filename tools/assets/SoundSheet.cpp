/*
 * Draws a contact sheet of the game's sounds as a PNG and prints a table of their measurements.
 * DrawSoundSheet lists the jobs, keeps those whose path contains a given text, then builds,
 * decodes and measures them in parallel into one Measured per job. Cairo drawing starts only after
 * that, in a plain loop that gives each sound a cell, where Paint uses Transform to turn slices of
 * the left channel into a spectrum. The result is false when something failed or a level is off.
 */
#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <complex>
#include <cstdio>

#include "tools/assets/Sound.h"
#include "tools/assets/SoundBuffer.h"

namespace workshop {

namespace {

constexpr int CELL_WIDTH = 300, CELL_HEIGHT = 130, PICTURE_HEIGHT = 96, COLUMNS = 6;

// Filled by one parallel job, then only read while drawing. The peak is linear, with 1 as full
// scale, and becomes decibels only for display.
struct Measured {
    std::string path;
    SoundBuffer sound;
    int channels = 1;
    size_t bytes = 0;
    double loudness = 0, onPhone = 0, mean = 0, peak = 0, seam = 0, soft = 0;
};

// In-place radix-2 Fourier transform, unscaled. The size must be a power of two, as both the index
// reversal and the doubling lengths rely on halving it evenly.
void Transform(std::vector<std::complex<double>>& x) {
    const size_t n = x.size();
    // Puts the values in bit-reversed order, with j counting as i does but from the top bit down.
    // For n = 8, i = 1 meets j = 4 and i = 3 meets j = 6; the i < j test keeps a pair from being
    // swapped back.
    for (size_t i = 1, j = 0; i < n; ++i) {
        size_t bit = n >> 1;
        for (; j & bit; bit >>= 1) j ^= bit;
        j ^= bit;
        if (i < j) std::swap(x[i], x[j]);
    }
    for (size_t length = 2; length <= n; length *= 2) {
        const auto turn = std::polar(1.0, -2 * PI_ / static_cast<double>(length));
        for (size_t i = 0; i < n; i += length) {
            std::complex<double> w = 1;
            for (size_t k = 0; k < length / 2; ++k, w *= turn) {
                const auto a = x[i + k], b = x[i + k + length / 2] * w;
                x[i + k] = a + b;
                x[i + k + length / 2] = a - b;
            }
        }
    }
}

// The wave above, what it is made of below: 40 Hz to 16 kHz, each octave of equal height.
void Paint(cairo_t* cairo, const Measured& m, double x, double y) {
    constexpr size_t WINDOW = 2048;
    const int width = CELL_WIDTH - 10;
    cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, PICTURE_HEIGHT);
    auto* pixels = reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(picture));
    // Cairo gives the stride in bytes, while pixels are indexed as 32-bit values.
    const int stride = cairo_image_surface_get_stride(picture) / 4;
    const double perColumn = static_cast<double>(m.sound.size()) / width;
    for (int column = 0; column < width; ++column) {
        std::vector<std::complex<double>> part(WINDOW);
        const auto middle = static_cast<int64_t>((column + 0.5) * perColumn);
        float low = 0, high = 0;
        for (auto i = static_cast<int64_t>(column * perColumn);
             i < static_cast<int64_t>((column + 1) * perColumn); ++i) {
            low = std::min(low, m.sound.left[static_cast<size_t>(i)]);
            high = std::max(high, m.sound.left[static_cast<size_t>(i)]);
        }
        // The window is centred on the column and may reach past either end of the sound; those
        // places stay zero. The raised cosine fades both edges so that the cut adds no false
        // frequencies.
        for (size_t i = 0; i < WINDOW; ++i) {
            const int64_t k = middle - static_cast<int64_t>(WINDOW / 2) + static_cast<int64_t>(i);
            if (k < 0 || k >= static_cast<int64_t>(m.sound.size())) continue;
            part[i] = m.sound.left[static_cast<size_t>(k)] *
                      (0.5 - 0.5 * std::cos(2 * PI_ * static_cast<double>(i) / WINDOW));
        }
        Transform(part);
        for (int row = 0; row < PICTURE_HEIGHT; ++row) {
            const double share = 1 - (row + 0.5) / PICTURE_HEIGHT;
            const double hertz = 40 * std::pow(400.0, share);
            const auto bin = static_cast<size_t>(hertz * WINDOW / SOUND_RATE);
            // A full-scale sine comes out near WINDOW / 4 under this window, so it counts as 0 dB.
            // The range from -80 to 0 dB maps to 0 to 1, so -40 dB gives 0.5; the 1e-9 keeps
            // silence away from log of zero.
            const double level =
                std::clamp((20 * std::log10(std::abs(part[bin]) / (WINDOW / 4) + 1e-9) + 80) / 80, 0.0, 1.0);
            const auto red = static_cast<uint32_t>(255 * std::clamp(2 * level - 0.5, 0.0, 1.0));
            const auto green = static_cast<uint32_t>(255 * std::clamp(2.4 * level - 1.4, 0.0, 1.0));
            const auto blue =
                static_cast<uint32_t>(255 * std::clamp(level < 0.5 ? 1.4 * level : 1.2 - level, 0.0, 1.0));
            pixels[row * stride + column] = red << 16 | green << 8 | blue;
        }
        // The wave takes the top 36 rows, over the spectrum: 1 lands on row 0, 0 on row 18, and -1
        // is clamped from 36 to 35.
        const auto place = [&](float v) { return std::clamp(static_cast<int>(18 - 18 * v), 0, 35); };
        for (int row = place(high); row <= place(low); ++row) pixels[row * stride + column] = 0x8fe3ff;
    }
    // Cairo must be told that the pixels were changed directly before it uses the surface again.
    cairo_surface_mark_dirty(picture);
    cairo_set_source_surface(cairo, picture, x, y + 30);
    cairo_paint(cairo);
    cairo_surface_destroy(picture);
}

}  // namespace

bool DrawSoundSheet(Workshop& workshop, const std::string& out, const std::string& only) {
    std::vector<SoundJob> jobs = ListSounds(workshop);
    if (workshop.HasFailed()) return false;
    std::erase_if(jobs, [&](const SoundJob& job) { return job.path.find(only) == std::string::npos; });
    // Sized beforehand so that each job writes only its own slot, without a lock, and the sheet
    // keeps the order of the list.
    std::vector<Measured> all(jobs.size());
    workshop.Parallel(jobs.size(), [&](size_t i) {
        try {
            const Bytes ogg = workshop.Once(SoundKey(jobs[i]), [&] { return BuildSound(jobs[i]); });
            Measured& m = all[i];
            m.path = jobs[i].path;
            m.soft = jobs[i].soft;
            m.bytes = ogg.size();
            // Measures the decoded Ogg, so the figures include what encoding did to the sound.
            m.sound = DecodeOgg(ogg, m.channels);
            m.loudness = Loudness(m.sound);
            m.mean = MeanLoudness(m.sound);
            m.onPhone = LoudnessOnPhone(m.sound);
            m.peak = PeakOf(m.sound);
            // The jump from the last sample to the first, heard as a click if the sound repeats.
            m.seam = std::abs(m.sound.left.front() - m.sound.left.back());
        } catch (const std::exception& error) {
            workshop.Fail(jobs[i].file, error.what());
        }
    });
    if (workshop.HasFailed()) return false;

    // Rounds up, so 13 sounds take 3 rows.
    const int rows = (static_cast<int>(all.size()) + COLUMNS - 1) / COLUMNS;
    cairo_surface_t* surface =
        cairo_image_surface_create(CAIRO_FORMAT_RGB24, COLUMNS * CELL_WIDTH, std::max(1, rows) * CELL_HEIGHT);
    cairo_t* cairo = cairo_create(surface);
    cairo_select_font_face(cairo, "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(cairo, 11);
    bool good = true;
    size_t total = 0;
    std::printf("%-36s %8s %3s %8s %7s %7s %7s %7s %7s\n", "sound", "seconds", "ch", "bytes", "loud", "mean",
                "phone", "peak", "seam");
    for (size_t i = 0; i < all.size(); ++i) {
        const Measured& m = all[i];
        total += m.bytes;
        const double peak = 20 * std::log10(std::max(m.peak, 1e-6));
        // A deliberately softer sound is judged with its allowance added back: with soft at 6,
        // measuring 6 dB under the common loudness is exactly on target.
        const bool fits = std::abs(m.loudness + m.soft - COMMON_LOUDNESS) <= 2 && m.peak < 1;
        // Only marks the table; unlike fits, it doesn't change the result.
        const bool heard = m.onPhone + m.soft >= LOWEST_ON_PHONE;
        good = good && fits;
        std::printf("%-36s %8.3f %3d %8zu %7.1f %7.1f %7.1f %7.1f %7.3f%s%s\n", m.path.c_str(),
                    static_cast<double>(m.sound.size()) / SOUND_RATE, m.channels, m.bytes, m.loudness, m.mean,
                    m.onPhone, peak, m.seam, fits ? "" : "  <-- level",
                    heard ? "" : "  <-- too deep for a phone");
        const double x = static_cast<double>(i % COLUMNS) * CELL_WIDTH + 5;
        const double y = static_cast<double>(i / COLUMNS) * CELL_HEIGHT;
        Paint(cairo, m, x, y);
        char line[160];
        std::snprintf(line, sizeof line, "%.2f s   %.1f dB   peak %.1f",
                      static_cast<double>(m.sound.size()) / SOUND_RATE, m.loudness, peak);
        cairo_set_source_rgb(cairo, fits ? 1 : 1, fits ? 1 : 0.3, fits ? 1 : 0.4);
        cairo_move_to(cairo, x, y + 13);
        cairo_show_text(cairo, m.path.c_str());
        cairo_move_to(cairo, x, y + 26);
        cairo_show_text(cairo, line);
    }
    std::printf("%zu sounds, %.1f MB\n", all.size(), static_cast<double>(total) / 1e6);
    cairo_destroy(cairo);
    if (cairo_surface_write_to_png(surface, out.c_str()) != CAIRO_STATUS_SUCCESS)
        workshop.Fail(out, "can't be written");
    cairo_surface_destroy(surface);
    return good && !workshop.HasFailed();
}

}  // namespace workshop
