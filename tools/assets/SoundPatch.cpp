/*
 * Turns patches, texts in which a sound is a list of layers, into samples. ListPatches splits a
 * source into texts that stand alone, each with a "play" line and the bodies of all sounds it
 * uses. PlayPatch reads one back: PatchReader makes a Patch of its words, Synth plays each layer
 * as a source that is shaped and mixed in, then adds echo and room and cuts the end, and Level
 * sets the loudness last. Chance is seeded from the sound's name, so its draws repeat at every
 * build.
 */
#include "tools/assets/SoundPatch.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <set>
#include <sstream>

#include "tools/assets/Sound.h"
#include "tools/assets/SoundBand.h"
#include "tools/assets/SoundVoice.h"

namespace workshop {

namespace {

// A value that moves: "880>1320" glides, "C5|E5|G5" steps, "1>0.2@0.1>0" says when.
class Contour {
public:
    Contour(double value = 0) : m_points{{0, value, false}} {}
    static bool Parse(const std::string& text, Contour& contour) {
        contour.m_points.clear();
        size_t at = 0;
        bool steps = false;
        // The size itself is let in, so an empty text or one ending in a separator yields an empty
        // word, which Value refuses.
        while (at <= text.size()) {
            const size_t end = std::min(text.find_first_of(">|", at), text.size());
            std::string word = text.substr(at, end - at);
            Point point{-1, 0, end < text.size() && text[end] == '>'};
            steps = steps || (end < text.size() && text[end] == '|');
            if (const size_t time = word.find('@'); time != std::string::npos) {
                if (!Value(word.substr(time + 1), point.at)) return false;
                word.resize(time);
            }
            if (!Value(word, point.value)) return false;
            contour.m_points.push_back(point);
            at = end + 1;
        }
        const auto count = static_cast<double>(contour.m_points.size());
        for (size_t i = 0; i < contour.m_points.size(); ++i) {
            if (contour.m_points[i].at < 0) {  // a part of the length, kept negative until that is known
                contour.m_points[i].at = -static_cast<double>(i) / (steps ? count : std::max(1.0, count - 1));
            }
        }
        return true;
    }
    static bool Value(const std::string& text, double& value) {
        size_t used = 0;
        // A note needs its octave and becomes hertz, with A4 at 440: "C5" is 440 * 2^(-9/12 + 1) =
        // 523.25. Anything else has to be a number up to its last character.
        if (const std::optional<int> pitch = ReadNote(text, used)) {
            double octave = 0;
            if (!Value(text.substr(used), octave)) return false;
            value = 440 * std::pow(2.0, (*pitch - 9) / 12.0 + octave - 4);
            return true;
        }
        try {
            value = std::stod(text, &used);
        } catch (const std::exception&) {
            return false;
        }
        return used == text.size();
    }
    // Value at `t` seconds of a sound `length` seconds long. With `ratio` a glide moves in equal
    // steps of pitch: "880>1320" is at 880 * 1.5^0.5 = 1078 halfway, without it at 1100. The last
    // value holds to the end.
    double At(double t, double length, bool ratio = false) const {
        size_t i = 0;
        const auto time = [&](const Point& p) { return p.at < 0 ? -p.at * length : p.at; };
        while (i + 1 < m_points.size() && time(m_points[i + 1]) <= t) ++i;
        const Point& from = m_points[i];
        if (!from.glides || i + 1 == m_points.size()) return from.value;
        const Point& to = m_points[i + 1];
        const double span = time(to) - time(from);
        const double part = span > 0 ? std::clamp((t - time(from)) / span, 0.0, 1.0) : 1.0;
        if (ratio && from.value > 0 && to.value > 0)
            return from.value * std::pow(to.value / from.value, part);
        return from.value + (to.value - from.value) * part;
    }
    bool IsZero() const { return m_points.size() == 1 && m_points[0].value == 0; }

private:
    struct Point {
        double at = 0, value = 0;
        bool glides = false;
    };
    std::vector<Point> m_points;
};

// Settings of one line of a patch, with what holds when they aren't written. Times are in seconds,
// `f` in hertz, `det` and `semi` in semitones, and `pan` runs from -1 to 1. A contour left at 0,
// such as `lp` or `ring`, switches its step off.
struct Layer {
    std::string kind, say, name;
    int line = 0;
    double at = 0, t = 0.2, a = 0.003, d = 0, r = 0.012, pan = 0, q = 0.7, n = 1, det = 0, jit = 0, drv = 0,
           crush = 0, b = 0.5, size = 1, breath = 0.05, rough = 0, p = 0, v = 100, semi = 0, rate = 1,
           kit = 0;
    Contour f{440}, g{1}, lp, hp, bp, i, ratio{1}, w{0.5}, ring;
    // Semitones and hertz for `vib`, depth and hertz for `trem`.
    std::array<double, 2> vib{}, trem{};
    // How many copies, then from one copy to the next: seconds later, semitones higher, factor on
    // the gain.
    std::array<double, 4> rep{1, 0.1, 0, 1};
};

struct Patch {
    std::string name;
    std::vector<Layer> layers;
    std::array<double, 3> echo{};  // seconds, what comes back, how much of it is heard
    std::array<double, 2> room{};  // seconds, how much
    // `length` is in seconds, 0 to cut at silence; `loop` is how many seconds of the end are
    // blended into the start; `soft` is in decibels.
    double length = 0, loop = 0, soft = 0;
};

using Patches = std::map<std::string, Patch>;

class PatchReader {
public:
    Patches Read(const std::string& text) {
        Patches patches;
        Patch* patch = nullptr;
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) {
            ++m_line;
            std::istringstream words(WithoutComment(line));
            std::string word;
            if (!(words >> word)) continue;
            if (word == "line") {
                words >> m_line;
                --m_line;
            } else if (word == "sound") {
                std::string name;
                words >> name;
                // The pointer stays good while more sounds are added, since a map doesn't move its
                // elements. A new entry has an empty name, which tells it from a repeated one.
                patch = &patches[name];
                if (!patch->name.empty()) Fail("made twice: " + name);
                patch->name = name;
            } else if (!patch) {
                Fail("a line that belongs to no sound");
            } else if (word == "echo") {
                words >> patch->echo[0] >> patch->echo[1] >> patch->echo[2];
            } else if (word == "room") {
                words >> patch->room[0] >> patch->room[1];
            } else if (word == "length") {
                words >> patch->length;
            } else if (word == "loop") {
                words >> patch->loop;
            } else if (word == "soft") {
                words >> patch->soft;
            } else {
                Layer layer;
                // Any other word is taken as a kind; Source complains of an unknown one when it is
                // played, which is why the layer remembers its line.
                layer.kind = word;
                layer.line = m_line;
                if (word == "use") words >> layer.name;
                for (std::string setting; words >> setting;) Set(layer, setting);
                patch->layers.push_back(layer);
            }
        }
        return patches;
    }

    [[noreturn]] void Fail(const std::string& what) const { FailAt(m_line, what); }
    [[noreturn]] void FailAt(int line, const std::string& what) const {
        throw SoundError("line " + std::to_string(line) + ": " + what);
    }

private:
    void Set(Layer& l, const std::string& setting) {
        const size_t equals = setting.find('=');
        if (equals == std::string::npos) Fail("no value: " + setting);
        const std::string key = setting.substr(0, equals), value = setting.substr(equals + 1);
        if (key == "say") {
            l.say = value;
            return;
        }
        const std::pair<std::string_view, Contour*> contours[] = {
            {"f", &l.f}, {"g", &l.g},         {"lp", &l.lp}, {"hp", &l.hp},    {"bp", &l.bp},
            {"i", &l.i}, {"ratio", &l.ratio}, {"w", &l.w},   {"ring", &l.ring}};
        for (const auto& [name, contour] : contours) {
            if (name != key) continue;
            if (!Contour::Parse(value, *contour)) Fail("no value: " + setting);
            return;
        }
        const std::pair<std::string_view, std::pair<double*, size_t>> lists[] = {
            {"vib", {l.vib.data(), 2}}, {"trem", {l.trem.data(), 2}}, {"rep", {l.rep.data(), 4}}};
        for (const auto& [name, list] : lists) {
            if (name != key) continue;
            std::istringstream parts(value);
            size_t i = 0;
            for (std::string part; std::getline(parts, part, '/'); ++i) {
                // More parts than the list has are refused; with fewer the rest keep their
                // defaults, so "rep=3" still has 0.1 seconds between copies.
                if (i >= list.second || !Contour::Value(part, list.first[i])) Fail("no value: " + setting);
            }
            return;
        }
        const std::pair<std::string_view, double*> numbers[] = {
            {"at", &l.at},       {"t", &l.t},         {"a", &l.a}, {"d", &l.d},       {"r", &l.r},
            {"pan", &l.pan},     {"q", &l.q},         {"n", &l.n}, {"det", &l.det},   {"jit", &l.jit},
            {"drv", &l.drv},     {"crush", &l.crush}, {"b", &l.b}, {"size", &l.size}, {"breath", &l.breath},
            {"rough", &l.rough}, {"p", &l.p},         {"v", &l.v}, {"semi", &l.semi}, {"rate", &l.rate},
            {"kit", &l.kit}};
        for (const auto& [name, number] : numbers) {
            if (name != key) continue;
            if (!Contour::Value(value, *number)) Fail("no value: " + setting);
            return;
        }
        Fail("unknown: " + setting);
    }

    int m_line = 0;
};

// What a struck body sounds of: `ratios` are multiples of the layer's frequency, each with its
// level. A ratio of 0 marks an unused place.
struct Partials {
    std::string_view kind;
    std::array<double, 8> ratios, levels;
    double damping;  // how much sooner the high ones end
};
constexpr Partials PARTIALS[] = {
    {"bell", {0.5, 1, 1.183, 1.506, 2, 2.514, 2.662, 4.1}, {0.5, 1, 0.6, 0.5, 0.7, 0.35, 0.25, 0.2}, 0.7},
    {"metal", {1, 1.47, 2.09, 2.56, 3.39, 4.08, 5.21, 6.33}, {1, 0.8, 0.7, 0.6, 0.5, 0.45, 0.35, 0.3}, 0.35},
    {"glass", {1, 2.32, 4.25, 6.63, 9.38, 0, 0, 0}, {1, 0.5, 0.35, 0.2, 0.1, 0, 0, 0}, 0.8},
    {"wood", {1, 2.57, 4.95, 7.1, 0, 0, 0, 0}, {1, 0.4, 0.2, 0.1, 0, 0, 0, 0}, 1.3},
    {"skin", {1, 1.59, 2.14, 2.3, 2.65, 2.92, 0, 0}, {1, 0.6, 0.4, 0.3, 0.2, 0.15, 0, 0}, 0.9}};

class Synth {
public:
    Synth(const PatchReader& reader, const Patches& patches) : m_reader(reader), m_patches(patches) {}

    SoundBuffer Play(const Patch& patch) {
        // All layers draw from this one sequence in turn, so a change in how much one of them
        // draws also changes the noise and jitter of those after it.
        SoundChance chance(patch.name);
        SoundBuffer sound;
        for (const Layer& layer : patch.layers) {
            for (int copy = 0; copy < static_cast<int>(layer.rep[0]); ++copy) {
                const double gain = std::pow(layer.rep[3], copy), semitones = layer.rep[2] * copy;
                for (int k = 0; k < static_cast<int>(layer.n); ++k) {
                    // The first of the `n` voices gets no jitter and draws no chance for it.
                    const double at =
                        std::max(0.0, layer.at + layer.rep[1] * copy + layer.jit * (k ? chance.Next() : 0));
                    // Voices are spread evenly: three with det=0.1 get -0.1, 0 and 0.1 semitones.
                    // Only from three on are they also spread between the sides.
                    const double det = layer.det * (layer.n > 1 ? 2.0 * k / (layer.n - 1) - 1 : 0);
                    const double spread = layer.n > 2 ? 0.7 * (2.0 * k / (layer.n - 1) - 1) : 0;
                    // Dividing by the root of `n` keeps the power about equal, as voices out of
                    // step add up in power.
                    Add(sound, layer, at, std::pow(2.0, (semitones + det + layer.semi) / 12),
                        gain / std::sqrt(layer.n), std::clamp(layer.pan + spread, -1.0, 1.0), chance);
                }
            }
        }
        // Echo comes first so that the room answers the echoes too; the end is cut only when both
        // have added their tails.
        Echo(sound, patch);
        Room(sound, patch);
        Finish(sound, patch);
        return sound;
    }

private:
    void Add(SoundBuffer& sound, const Layer& l, double at, double pitch, double gain, double pan,
             SoundChance& chance) {
        SoundBuffer part;
        if (l.kind == "use") {
            const auto found = m_patches.find(l.name);
            if (found == m_patches.end()) m_reader.FailAt(l.line, "no such sound: " + l.name);
            // Played whole, with its own echo, room and cut end. The recursion has no limit of its
            // own and relies on ListPatches having refused sounds that use themselves.
            const SoundBuffer other = Play(found->second);
            part = SoundBuffer(static_cast<size_t>(static_cast<double>(other.size()) / pitch));
            for (size_t i = 0; i < part.size(); ++i) {
                const double place = static_cast<double>(i) * pitch;
                const auto k = static_cast<size_t>(place);
                const auto rest = static_cast<float>(place - static_cast<double>(k));
                const size_t next = std::min(k + 1, other.size() - 1);
                part.left[i] = other.left[k] + rest * (other.left[next] - other.left[k]);
                part.right[i] = other.right[k] + rest * (other.right[next] - other.right[k]);
            }
            const double peak = std::max(PeakOf(part), 1e-6);
            for (size_t i = 0; i < part.size(); ++i) {
                part.left[i] = static_cast<float>(part.left[i] / peak);
                part.right[i] = static_cast<float>(part.right[i] / peak);
            }
        } else if (l.kind == "gm" || l.kind == "perc") {
            part = Band(l, pitch);
        } else {
            part.left = Source(l, pitch, chance);
            part.right = part.left;
        }
        // Has to be asked before the left side is shaped. Sides that are alike are shaped once and
        // copied.
        const bool same = part.left == part.right;
        Shape(part.left, l);
        if (same) {
            part.right = part.left;
        } else {
            Shape(part.right, l);
        }
        const auto start = static_cast<size_t>(at * SOUND_RATE);
        sound.Grow(start + part.size());
        const double left = gain * std::min(1.0, 1 - pan), right = gain * std::min(1.0, 1 + pan);
        for (size_t i = 0; i < part.size(); ++i) {
            sound.left[start + i] += static_cast<float>(left * part.left[i]);
            sound.right[start + i] += static_cast<float>(right * part.right[i]);
        }
    }

    static SoundBuffer Band(const Layer& l, double pitch) {
        const auto length = static_cast<int64_t>(l.t * SOUND_RATE);
        std::vector<BandEvent> events;
        const bool drums = l.kind == "perc";
        const double hertz = l.f.At(0, l.t, true) * pitch;
        const double exact = 69 + 12 * std::log2(hertz / 440);
        // `p` is the drum's key for "perc" and the program for "gm", where the key is the one
        // nearest to the starting pitch.
        const int key = drums ? static_cast<int>(l.p) : static_cast<int>(std::lround(exact));
        events.push_back(
            {0, drums ? BandEvent::DRUMS : BandEvent::PROGRAM, 0, static_cast<int>(drums ? l.kit : l.p)});
        events.push_back({0, BandEvent::BEND_RANGE, 0, 24});
        events.push_back({0, BandEvent::CONTROL, 0, 91, 0});
        events.push_back({0, BandEvent::CONTROL, 0, 93, 0});
        // The pitch follows its contour by bends, renewed every 256 samples. They are measured
        // from the chosen key: 450 Hz is 0.389 semitones above key 69, so the bend is 8192 + 132 =
        // 8324. The range of 24 semitones set above makes 8191 steps.
        for (int64_t at = 0; at < length; at += 256) {
            const double now = l.f.At(static_cast<double>(at) / SOUND_RATE, l.t, true) * pitch;
            const double semitones = drums ? 12 * std::log2(pitch) : 69 + 12 * std::log2(now / 440) - key;
            events.push_back({at, BandEvent::BEND, 0,
                              std::clamp(8192 + static_cast<int>(semitones / 24 * 8191), 0, 16383)});
        }
        // No OFF follows: the note is held to the end of the buffer, and Shape fades it out.
        // PlayBand sorts the bend before it, so it starts in tune.
        events.push_back({0, BandEvent::ON, 0, std::clamp(key, 0, 127), static_cast<int>(l.v)});
        SoundBuffer sound = PlayBand(events, length);
        const double peak = std::max(PeakOf(sound), 1e-6);
        for (auto* channel : {&sound.left, &sound.right}) {
            for (float& x : *channel) x = static_cast<float>(x / peak);
        }
        return sound;
    }

    std::vector<float> Source(const Layer& l, double pitch, SoundChance& chance) const {
        const auto count = static_cast<size_t>(l.t * SOUND_RATE);
        std::vector<float> out(count);
        const auto hertz = [&](double t) {
            const double vibrato =
                l.vib[0] ? std::pow(2.0, l.vib[0] * std::sin(2 * PI_ * l.vib[1] * t) / 12) : 1.0;
            return l.f.At(t, l.t, true) * pitch * vibrato;
        };
        if (l.kind == "voice") {
            const VoiceLine line{l.say, l.t, hertz, l.size, l.breath, l.rough};
            out = Speak(line, chance);
            if (out.empty()) m_reader.FailAt(l.line, "nobody can say " + l.say);
            float peak = 1e-6f;
            for (const float x : out) peak = std::max(peak, std::abs(x));
            for (float& x : out) x /= peak;
            return out;
        }
        if (l.kind == "noise" || l.kind == "pink" || l.kind == "crackle") {
            double b0 = 0, b1 = 0, b2 = 0;
            for (size_t i = 0; i < count; ++i) {
                const double white = chance.Signed();
                if (l.kind == "noise") {
                    out[i] = static_cast<float>(white);
                } else if (l.kind == "pink") {
                    b0 = 0.99765 * b0 + white * 0.0990460;
                    b1 = 0.96300 * b1 + white * 0.2965164;
                    b2 = 0.57000 * b2 + white * 1.0526913;
                    out[i] = static_cast<float>(0.25 * (b0 + b1 + b2 + white * 0.1848));
                } else {  // clicks, f of them a second
                    // Used as the chance of a click at this sample: f=441 gives 0.01, so about 441
                    // clicks a second.
                    const double density = hertz(static_cast<double>(i) / SOUND_RATE) / SOUND_RATE;
                    out[i] = chance.Next() < density ? static_cast<float>(2 * white) : 0.0f;
                }
            }
            return out;
        }
        if (l.kind == "pluck") {
            // A ring of noise, one period long, is read round and round while each cell is mixed
            // with its neighbour, so high tones fade first. Its length is fixed at the start:
            // neither glide nor vibrato moves this pitch. At b=1 the noise stays raw; a lower `b`
            // smooths it and mixes more of the neighbour in.
            const double period = SOUND_RATE / hertz(0);
            std::vector<double> string(std::max<size_t>(2, static_cast<size_t>(period)));
            double smooth = 0;
            for (double& x : string) x = smooth += (0.2 + 0.8 * l.b) * (chance.Signed() - smooth);
            for (size_t i = 0; i < count; ++i) {
                const size_t k = i % string.size();
                const double next = string[(k + 1) % string.size()];
                out[i] = static_cast<float>(string[k]);
                string[k] = 0.996 * ((0.5 + 0.45 * l.b) * string[k] + (0.5 - 0.45 * l.b) * next);
            }
            return out;
        }
        for (const Partials& partials : PARTIALS) {
            if (partials.kind != l.kind) continue;
            std::array<double, 8> phases{};
            for (double& phase : phases) phase = chance.Next();
            for (size_t i = 0; i < count; ++i) {
                const double t = static_cast<double>(i) / SOUND_RATE, base = hertz(t);
                double value = 0;
                for (size_t k = 0; k < 8; ++k) {
                    // Partials above 19845 Hz are left out, as they come near half the sample
                    // rate, beyond which they would fold back as false tones.
                    if (partials.ratios[k] == 0 || base * partials.ratios[k] > 0.45 * SOUND_RATE) continue;
                    phases[k] += base * partials.ratios[k] / SOUND_RATE;
                    // Only what goes beyond the decay Shape gives to all: a ratio of 1 isn't faded
                    // here, while one of 2 in "bell" with d=1 is down to exp(-2.415) = 0.09 after
                    // a second.
                    const double fade = std::exp(-t * 3.45 * partials.damping * (partials.ratios[k] - 1) /
                                                 std::max(l.d, 0.05));
                    value += partials.levels[k] * fade * std::sin(2 * PI_ * phases[k]);
                }
                out[i] = static_cast<float>(0.35 * value);
            }
            return out;
        }
        if (l.kind != "sin" && l.kind != "tri" && l.kind != "saw" && l.kind != "sqr") {
            m_reader.FailAt(l.line, "unknown: " + l.kind);
        }
        double phase = 0, second = 0;
        // `x` is the phase, `step` its advance per sample; only the samples next to the jump are
        // changed. A saw at x = 0 would be -1, but the -1 from here is taken off, which gives 0,
        // halfway through the jump. A bare edge would fold into more false tones.
        const auto blep = [](double x, double step) {  // rounds the corner of a jump
            if (x < step) return x /= step, x + x - x * x - 1;
            if (x > 1 - step) return x = (x - 1) / step, x * x + x + x + 1;
            return 0.0;
        };
        for (size_t i = 0; i < count; ++i) {
            const double t = static_cast<double>(i) / SOUND_RATE;
            const double step = std::min(hertz(t) / SOUND_RATE, 0.45);
            phase += step;
            phase -= std::floor(phase);
            second += step * l.ratio.At(t, l.t);
            second -= std::floor(second);
            double x = phase;
            if (!l.i.IsZero()) {
                // `i` is in radians, hence the division to get a phase. The result can leave 0 to
                // 1 on either side, so it is wrapped again before the shapes use it.
                x += l.i.At(t, l.t) * std::sin(2 * PI_ * second) / (2 * PI_);
                x -= std::floor(x);
            }
            double value = 0;
            if (l.kind == "sin") {
                value = std::sin(2 * PI_ * x);
            } else if (l.kind == "tri") {
                value = 1 - 4 * std::abs(std::fmod(x + 0.25, 1.0) - 0.5);
            } else if (l.kind == "saw") {
                value = 2 * x - 1 - blep(x, step);
            } else {
                const double width = std::clamp(l.w.At(t, l.t), 0.02, 0.98);
                // One jump up at 0 and one down at `width`, each rounded. The last part takes out
                // the constant offset: a width of 0.25 has a mean of -0.5, and 1 - 0.5 = 0.5 is
                // added.
                value = (x < width ? 1 : -1) + blep(x, step) - blep(std::fmod(x + 1 - width, 1.0), step) + 1 -
                        2 * width;
            }
            out[i] = static_cast<float>(value);
        }
        return out;
    }

    // Order matters: crush, ring and drive make new overtones, which the filters after them can
    // then tame, and the envelope comes last so that it doesn't change how hard the drive is hit.
    // The state is local, so each side starts afresh.
    static void Shape(std::vector<float>& x, const Layer& l) {
        const double length = static_cast<double>(x.size()) / SOUND_RATE;
        struct Filter {
            const Contour& contour;
            Biquad (*make)(double, double);
            Biquad first, second;
        };
        std::array<Filter, 3> filters{{{l.lp, Biquad::LowPass, {}, {}},
                                       {l.hp, Biquad::HighPass, {}, {}},
                                       {l.bp, Biquad::BandPass, {}, {}}}};
        double held = 0, hold = 0, ringPhase = 0;
        for (size_t i = 0; i < x.size(); ++i) {
            const double t = static_cast<double>(i) / SOUND_RATE;
            double y = x[i];
            if (l.crush > 0) {
                hold += l.crush / SOUND_RATE;
                // A new value is taken `crush` times a second and held between: at 11025 every
                // fourth sample counts. It is rounded to twelfths.
                if (hold >= 1 || i == 0) held = std::round(y * 12) / 12, hold -= std::floor(hold);
                y = held;
            }
            if (!l.ring.IsZero()) {
                ringPhase += l.ring.At(t, length, true) / SOUND_RATE;
                y *= std::sin(2 * PI_ * ringPhase);
            }
            if (l.drv > 0) y = std::tanh(l.drv * y) / std::tanh(l.drv);
            for (Filter& filter : filters) {
                if (filter.contour.IsZero()) continue;
                // The coefficients follow a moving contour every 32 samples. Take() leaves the
                // filter's memory alone, so the sound runs on across a change.
                if (i % 32 == 0) {
                    const Biquad shape = filter.make(filter.contour.At(t, length, true), l.q);
                    filter.first.Take(shape);
                    filter.second.Take(shape);
                }
                y = filter.first.Run(y);
                if (filter.make == Biquad::BandPass) y *= 1.6;
            }
            double gain = l.g.At(t, length);
            if (t < l.a) gain *= t / l.a;
            // exp(-3.45) is 0.032, so `d` is the time to fall by 30 dB once the attack is over.
            if (l.d > 0) gain *= std::exp(-3.45 * std::max(0.0, t - l.a) / l.d);
            if (length - t < l.r) gain *= (length - t) / l.r;
            if (l.trem[0] > 0) gain *= 1 - l.trem[0] * (0.5 + 0.5 * std::cos(2 * PI_ * l.trem[1] * t));
            x[i] = static_cast<float>(y * gain);
        }
    }

    static void Echo(SoundBuffer& sound, const Patch& patch) {
        const auto [seconds, feedback, level] = patch.echo;
        if (seconds <= 0) return;
        const auto delay = static_cast<size_t>(seconds * SOUND_RATE);
        // Enough repeats to fall to about a fiftieth: feedback 0.5 gives log(0.02) / log(0.5) =
        // 5.6, so 5 + 1 = 6. Never more than 13.
        const int times =
            feedback > 0.01
                ? static_cast<int>(std::min(12.0, std::log(0.02) / std::log(std::min(feedback, 0.9)))) + 1
                : 1;
        const SoundBuffer dry = sound;
        sound.Grow(dry.size() + delay * static_cast<size_t>(times));
        double gain = level;
        for (int k = 1; k <= times; ++k, gain *= feedback) {
            for (size_t i = 0; i < dry.size(); ++i) {  // from side to side
                const size_t to = i + delay * static_cast<size_t>(k);
                sound.left[to] += static_cast<float>(gain * (k % 2 ? 0.6 : 1.0) * dry.left[i]);
                sound.right[to] += static_cast<float>(gain * (k % 2 ? 1.0 : 0.6) * dry.right[i]);
            }
        }
    }

    static void Room(SoundBuffer& sound, const Patch& patch) {
        const auto [seconds, level] = patch.room;
        if (seconds <= 0) return;
        const SoundBuffer dry = sound;
        sound.Grow(dry.size() + static_cast<size_t>(seconds * SOUND_RATE));
        int side = 0;
        for (auto* channel : {&sound.left, &sound.right}) {
            const std::vector<float>& source = side ? dry.right : dry.left;
            std::vector<double> wet(sound.size());
            // Six feedback delays of different lengths side by side, so their repeats rarely meet.
            // The right side's are 23 samples longer, which makes the sides differ.
            for (const int base : {1557, 1617, 1491, 1422, 1277, 1356}) {
                const auto delay = static_cast<size_t>(base + 23 * side);
                // Chosen so that each line falls by 60 dB in `seconds`: 1557 samples and one
                // second give 0.78 per round. The damping makes high tones fade sooner.
                const double feedback =
                    std::pow(10.0, -3.0 * static_cast<double>(delay) / SOUND_RATE / seconds);
                std::vector<double> line(delay);
                double damped = 0;
                for (size_t i = 0; i < wet.size(); ++i) {
                    double& cell = line[i % delay];
                    wet[i] += cell / 6;
                    damped += 0.7 * (cell - damped);
                    cell = (i < source.size() ? source[i] : 0) + feedback * damped;
                }
            }
            for (const size_t delay : {225u, 556u, 441u, 341u}) {
                std::vector<double> line(delay);
                for (size_t i = 0; i < wet.size(); ++i) {
                    double& cell = line[i % delay];
                    const double out = cell - 0.5 * wet[i];
                    cell = wet[i] + 0.5 * cell;
                    wet[i] = out;
                }
            }
            for (size_t i = 0; i < wet.size(); ++i) (*channel)[i] += static_cast<float>(level * 2 * wet[i]);
            ++side;
        }
    }

    static void Finish(SoundBuffer& sound, const Patch& patch) {
        const double peak = PeakOf(sound);
        if (patch.loop > 0) {  // what goes beyond the end is laid over the start
            const auto blend = static_cast<size_t>(patch.loop * SOUND_RATE);
            if (sound.size() < 2 * blend) return;
            const size_t length = sound.size() - blend;
            // At i = 0 only the sample after the new end is heard, so the loop's last sample runs
            // on into its first. Sine and cosine keep the sum of the powers at 1.
            for (size_t i = 0; i < blend; ++i) {
                const double part = static_cast<double>(i) / static_cast<double>(blend);
                const auto in = static_cast<float>(std::sin(0.5 * PI_ * part));
                const auto out = static_cast<float>(std::cos(0.5 * PI_ * part));
                sound.left[i] = in * sound.left[i] + out * sound.left[length + i];
                sound.right[i] = in * sound.right[i] + out * sound.right[length + i];
            }
            sound = sound.Cut(0, length);
            return;
        }
        size_t end = sound.size();
        // Below 0.002 of the peak, 54 dB down, counts as silence. The first sample is never cut.
        while (end > 1 && std::abs(sound.left[end - 1]) < 0.002 * peak &&
               std::abs(sound.right[end - 1]) < 0.002 * peak)
            --end;
        if (patch.length > 0) end = static_cast<size_t>(patch.length * SOUND_RATE);
        // A set length can go past the sound; the fade then belongs where the samples end and not
        // in the silence added.
        const size_t had = std::min(end, sound.size());
        sound = sound.Cut(0, end);
        const size_t fade = std::min<size_t>(had / 4, 300);
        for (size_t i = 0; i < fade; ++i) {
            const float part = static_cast<float>(i) / static_cast<float>(fade);
            sound.left[had - 1 - i] *= part;
            sound.right[had - 1 - i] *= part;
        }
    }

    const PatchReader& m_reader;
    const Patches& m_patches;
};

}  // namespace

std::vector<PatchText> ListPatches(const std::string& text, const std::string& shared) {
    const Patches patches = PatchReader().Read(text);  // complains about what is broken anywhere in the file
    std::map<std::string, std::pair<std::string, std::vector<std::string>>> bodies;  // text, uses
    std::vector<std::string> order;
    // Keeps the lines of each sound as they are, behind the number they had in the source. A name
    // that comes again replaces the earlier body, so a file's own sound wins over a shared one.
    const auto split = [&](const std::string& source) {
        std::istringstream lines(source);
        std::string name;
        int number = 0;
        for (std::string line; std::getline(lines, line);) {
            ++number;
            std::istringstream words(line);
            std::string first, second;
            words >> first >> second;
            if (first == "sound") {
                name = second;
                order.push_back(name);
                bodies[name] = {"line " + std::to_string(number) + "\n", {}};
            }
            if (name.empty()) continue;
            bodies[name].first += line + "\n";
            if (first == "use") bodies[name].second.push_back(second);
        }
    };
    split(shared);
    // Shared sounds are there to be found, not to be listed for this file.
    order.clear();
    split(text);
    std::vector<PatchText> list;
    for (const std::string& name : order) {
        if (name.starts_with('_')) continue;  // only there to be used
        PatchText patch{name, "play " + name + "\n", patches.at(name).soft};
        std::set<std::string> done;
        const std::function<void(const std::string&, int)> add = [&](const std::string& wanted, int depth) {
            const auto found = bodies.find(wanted);
            if (found == bodies.end()) throw SoundError(name + " uses what isn't there: " + wanted);
            if (depth > 8) throw SoundError(name + " uses itself");
            // A body used twice goes in once, as PatchReader refuses a repeated name. The uses are
            // followed even so, which lets a circle run up to the depth limit; a chain of more
            // than eight uses is refused with it.
            if (done.insert(wanted).second) patch.text += found->second.first;
            for (const std::string& used : found->second.second) add(used, depth + 1);
        };
        add(name, 0);
        list.push_back(std::move(patch));
    }
    return list;
}

SoundBuffer PlayPatch(const std::string& text) {
    const size_t end = text.find('\n');
    const std::string name = text.substr(5, end - 5);
    PatchReader reader;
    const Patches patches = reader.Read(text.substr(end + 1));
    const Patch& patch = patches.at(name);
    SoundBuffer sound = Synth(reader, patches).Play(patch);
    // A negative `soft` raises the goal: -3 asks for -11 dB, and the limiter holds the peaks. A
    // positive one is applied below as plain gain, so the sound is limited as at the common
    // loudness and then turned down: 6 gives a factor of 0.5.
    Level(sound, patch.loop > 0, COMMON_LOUDNESS - std::min(patch.soft, 0.0));
    const auto gain = static_cast<float>(std::pow(10.0, -std::max(patch.soft, 0.0) / 20));
    for (auto* channel : {&sound.left, &sound.right}) {
        for (float& x : *channel) x *= gain;
    }
    return sound;
}

}  // namespace workshop
