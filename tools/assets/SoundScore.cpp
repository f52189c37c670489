/*
 * Turns a written score into finished sound. Reader goes through the text once, fills a Score line
 * by line and then checks the names it could not check on the way. Player walks through the
 * sections of an output and turns notes, riffs and chords into one list of BandEvents, which
 * PlayBand renders and Master and Level finish. Time is counted in sixteenths from a section's
 * start until Player::Seconds makes seconds of it and Emit makes samples. Since reading is a
 * single pass, beats, tempo and instruments must stand above the lines that rely on them, while
 * riffs and sections may follow their use.
 */
#include "tools/assets/SoundScore.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <sstream>

#include "tools/assets/Sound.h"
#include "tools/assets/SoundBand.h"

namespace workshop {

namespace {

// Root and bass are pitch classes from 0 to 11 without an octave. Equality takes in the bass and
// the tones, so a held riff note is struck again even if just the bass changes.
struct Chord {
    int root = -1;  // -1: none
    // Equal to the root unless the chord is written with a slash. Bass riffs build on this, chord
    // riffs on the root.
    int bass = 0;
    std::vector<int> tones;  // above the root, in order of importance for a full sound
    friend bool operator==(const Chord&, const Chord&) = default;
};

// Set fills the numbers from the text. Among them transpose counts semitones, late counts
// milliseconds, gate is the share of a written length that sounds, and low is the key from which
// voicings and bass lines are placed upwards.
struct Instrument {
    std::string name;
    int channel = 0;
    int program = 0;
    bool drums = false, bass = false;
    double volume = 100, pan = 64, reverb = 40, chorus = 0, transpose = 0, gate = 0.92, velocity = 96,
           low = 55, voices = 4, vibrato = 0, late = 0;
};

// `at` may be a fraction, for triplets and double strokes, and slightly negative for a grace
// stroke ahead of the first sixteenth. For drums the keys are the numbers in DRUMS. force
// multiplies the instrument's velocity.
struct Note {
    double at = 0, length = 0;  // in sixteenths from the section's start
    std::vector<int> keys;
    double force = 1;
    bool scoop = false, fall = false;
};

// Pitched instruments read `text` and drums read `kit`; a `riff` line fills the first, a `beat`
// block the second.
struct Riff {
    std::string text;                                      // a character each sixteenth
    std::vector<std::pair<std::string, std::string>> kit;  // for drums: sound and hits
    // The drum lines of a beat may differ in length. The longest decides how many bars pass, and
    // the shorter ones are silent for the remainder.
    size_t Length() const {
        size_t longest = text.size();
        for (const auto& [sound, hits] : kit) longest = std::max(longest, hits.size());
        return longest;
    }
};

// What one instrument does in one section. Notes and riffs may stand together and then both sound.
// With copyOf, the notes of the named part take the place of this part's own.
struct Part {
    int line = 0;
    double level = 1;
    std::vector<std::string> riffs;  // one a bar, the last goes on
    std::vector<Note> notes;
    std::string copyOf;
    // voices counts the copied note itself, so 1 adds no harmony.
    int transpose = 0, voices = 1;
};

// ReadChords and the `bars` line keep `chords` at bars * Bar() entries, which lets ChordAt use a
// time in sixteenths directly as an index.
struct Section {
    int bars = 0;
    double tempo = 0;
    std::vector<Chord> chords;  // one a sixteenth
    std::map<std::string, Part> parts;
};

// swing and shuffle are percentages with 50 as even time, shift and tail are seconds, and soft is
// in decibels. Reader keeps pointers to entries of riffs and sections while it adds more; std::map
// leaves its entries in place, which a vector would not.
struct Score {
    double tempo = 120, swing = 50, shuffle = 50, shift = 0;
    int beats = 4;
    double tail = 2.0;
    BandRoom room;
    double bright = 1.5, warm = 4.0, glue = 1.0, soft = 0.0;
    std::vector<Instrument> instruments;
    std::map<std::string, Riff> riffs;
    std::map<std::string, Section> sections;
    std::vector<ScoreOutput> outputs;

    // The length of a bar in sixteenths: 16 with four beats, 12 with three.
    int Bar() const { return 4 * beats; }
    const Instrument* Find(std::string_view name) const {
        for (const Instrument& instrument : instruments) {
            if (instrument.name == name) return &instrument;
        }
        return nullptr;
    }
};

// The names that a beat block may use, with the key that strikes each sound on a drum channel.
constexpr std::pair<std::string_view, int> DRUMS[] = {
    {"kick", 36},      {"kick2", 35},    {"rim", 37},    {"snare", 38},     {"clap", 39},
    {"snare2", 40},    {"tom1", 41},     {"hat", 42},    {"tom2", 43},      {"pedal", 44},
    {"tom3", 45},      {"open", 46},     {"tom4", 47},   {"tom5", 48},      {"crash", 49},
    {"tom6", 50},      {"ride", 51},     {"china", 52},  {"bell", 53},      {"tamb", 54},
    {"splash", 55},    {"cowbell", 56},  {"crash2", 57}, {"vibraslap", 58}, {"bongo1", 60},
    {"bongo2", 61},    {"conga1", 62},   {"conga2", 63}, {"conga3", 64},    {"timbale1", 65},
    {"timbale2", 66},  {"agogo1", 67},   {"agogo2", 68}, {"cabasa", 69},    {"maracas", 70},
    {"whistle1", 71},  {"whistle2", 72}, {"guiro1", 73}, {"guiro2", 74},    {"claves", 75},
    {"wood1", 76},     {"wood2", 77},    {"cuica1", 78}, {"cuica2", 79},    {"triangle1", 80},
    {"triangle2", 81}, {"shaker", 82},   {"jingle", 83}, {"belltree", 84},  {"castanets", 85},
    {"surdo1", 86},    {"surdo2", 87}};

// Voicing takes tones from the front until the instrument's voices are used up, so the order
// decides what a thin voicing loses. With four voices, "9" gives 4, 10, 2 and 7 and drops the
// root, which a bass can supply.
struct Quality {
    std::string_view name;
    // The end mark is required even after five tones: places left unwritten are filled with 0 and
    // would otherwise be read as more roots.
    std::array<int, 6> tones;  // -1 ends
};
constexpr Quality QUALITIES[] = {
    {"", {0, 4, 7, -1}},           {"m", {0, 3, 7, -1}},           {"5", {0, 7, -1}},
    {"6", {0, 4, 9, 7, -1}},       {"m6", {0, 3, 9, 7, -1}},       {"7", {0, 4, 10, 7, -1}},
    {"m7", {0, 3, 10, 7, -1}},     {"maj7", {0, 4, 11, 7, -1}},    {"mM7", {0, 3, 11, 7, -1}},
    {"9", {4, 10, 2, 7, 0, -1}},   {"m9", {3, 10, 2, 7, 0, -1}},   {"maj9", {4, 11, 2, 7, 0, -1}},
    {"69", {4, 9, 2, 7, 0, -1}},   {"13", {4, 10, 9, 2, 0, -1}},   {"7b9", {4, 10, 1, 7, 0, -1}},
    {"7#9", {4, 10, 3, 7, 0, -1}}, {"7#11", {4, 10, 6, 2, 0, -1}}, {"7#5", {4, 10, 8, 0, -1}},
    {"7b13", {4, 10, 8, 0, -1}},   {"dim", {0, 3, 6, -1}},         {"dim7", {0, 3, 6, 9, -1}},
    {"m7b5", {0, 3, 10, 6, -1}},   {"aug", {0, 4, 8, -1}},         {"sus4", {0, 5, 7, -1}},
    {"sus2", {0, 2, 7, -1}},       {"7sus4", {0, 5, 10, 7, -1}},   {"9sus4", {5, 10, 2, 7, 0, -1}},
    {"add9", {0, 4, 2, 7, -1}},    {"madd9", {0, 3, 2, 7, -1}}};

// Adding 12 before the remainder brings a pitch just below zero back into range: -1 becomes 11.
// `used` tells the caller where the rest of the text starts, be it a chord quality or an octave.
int PitchClass(std::string_view text, size_t& used) {
    const std::optional<int> pitch = ReadNote(text, used);
    return pitch ? (*pitch + 12) % 12 : -1;
}

class Reader {
public:
    // An indented line belongs to the last header above it, any other line is a header or a
    // setting. The indent must be a space, since a tab is not recognised as one.
    explicit Reader(const std::string& text) {
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) {
            ++m_line;
            // Comments go first and trailing blanks after them, so that a line holding just a
            // comment ends up empty and is skipped. Its number has been counted already, which
            // keeps error messages right.
            line = WithoutComment(std::move(line));
            while (!line.empty() && (line.back() == ' ' || line.back() == '\r')) line.pop_back();
            if (line.empty()) continue;
            const bool inner = line[0] == ' ';
            line.erase(0, line.find_first_not_of(' '));
            std::istringstream words(line);
            std::string first, rest;
            words >> first;
            std::getline(words >> std::ws, rest);
            if (inner) {
                Inner(first, rest);
            } else {
                Top(first, rest);
            }
        }
        // Runs after the last line, so outputs may name sections, and parts may name riffs, that
        // are written further down.
        Check();
    }
    Score score;

private:
    [[noreturn]] void Fail(const std::string& what) const { FailAt(m_line, what); }
    [[noreturn]] void FailAt(int line, const std::string& what) const {
        throw SoundError("line " + std::to_string(line) + ": " + what);
    }
    // The whole text must be a number. std::stod alone would accept "12x" as 12, so the count of
    // used characters is compared with the length. If it throws, used is still 0 and Fail reports
    // the line; empty text ends the same way.
    double Number(const std::string& text) const {
        size_t used = 0;
        double value = 0;
        try {
            value = std::stod(text, &used);
        } catch (const std::exception&) {
        }
        if (used == 0 || used != text.size()) Fail("no number: " + text);
        return value;
    }

    void Top(const std::string& word, const std::string& rest) {
        // Any header or setting closes the block above it. Without this, an indented line after,
        // say, a new tempo would still be added to the old section.
        m_section = nullptr;
        m_riff = nullptr;
        std::istringstream words(rest);
        std::string name;
        if (word == "tempo") {
            score.tempo = Number(rest);
        } else if (word == "swing") {
            score.swing = Number(rest);
        } else if (word == "shuffle") {
            score.shuffle = Number(rest);
        } else if (word == "shift") {
            score.shift = Number(rest);
        } else if (word == "beats") {
            score.beats = static_cast<int>(Number(rest));
        } else if (word == "tail") {
            score.tail = Number(rest);
        } else if (word == "bright") {
            score.bright = Number(rest);
        } else if (word == "warm") {
            score.warm = Number(rest);
        } else if (word == "glue") {
            score.glue = Number(rest);
        } else if (word == "soft") {
            score.soft = Number(rest);
        } else if (word == "room") {
            words >> score.room.size >> score.room.damping >> score.room.level;
        } else if (word == "inst") {
            Instrument instrument;
            words >> instrument.name;
            for (std::string setting; words >> setting;) Set(instrument, setting);
            // The channel is the instrument's position in the list, so it must be taken before the
            // push. The first instrument gets 0 and the last possible one 31.
            instrument.channel = static_cast<int>(score.instruments.size());
            if (instrument.channel >= 32) Fail("too many instruments");
            score.instruments.push_back(instrument);
        } else if (word == "riff") {
            words >> name;
            Riff& riff = score.riffs[name];
            std::getline(words, riff.text);
            // Blanks and bar lines are there for the eye and take no time; what remains is one
            // character a sixteenth.
            std::erase_if(riff.text, [](char c) { return c == ' ' || c == '|'; });
            CheckLength(riff.text);
        } else if (word == "beat") {
            // The indented lines that follow add their drums through this pointer.
            m_riff = &score.riffs[rest];
        } else if (word == "section") {
            words >> name;
            m_section = &score.sections[name];
            // The tempo known at this point is copied, so a later tempo line changes the sections
            // after it and leaves this one as it is.
            m_section->tempo = score.tempo;
            for (std::string setting; words >> setting;) {
                if (!setting.starts_with("tempo=")) Fail("unknown: " + setting);
                m_section->tempo = Number(setting.substr(6));
            }
        } else if (word == "out") {
            ScoreOutput output;
            std::string kind, colon;
            // The word after the path is read and dropped, so the colon has to stand between
            // blanks. Written against the path it would become part of it, and the first section's
            // name would be swallowed instead.
            words >> kind >> output.path >> colon;
            if (kind != "once" && kind != "intro" && kind != "loop") Fail("once, intro or loop, not " + kind);
            output.kind = kind == "once"    ? ScoreOutput::Kind::ONCE
                          : kind == "intro" ? ScoreOutput::Kind::INTRO
                                            : ScoreOutput::Kind::LOOP;
            for (std::string section; words >> section;) output.sections.push_back(section);
            output.line = m_line;
            score.outputs.push_back(output);
        } else {
            Fail("unknown: " + word);
        }
    }

    // With 16 sixteenths in a bar, 16 and 32 pass while 24 and an empty riff do not. PlayRiffs
    // relies on this when it divides the length by the bar. The beats in force at this line count.
    void CheckLength(const std::string& hits) const {
        if (hits.empty() || hits.size() % static_cast<size_t>(score.Bar()) != 0) {
            Fail("a riff of " + std::to_string(hits.size()) + " sixteenths fills no whole bars");
        }
    }

    // A setting without "=" has the value 1, so a plain `drums` selects program 1. Those which
    // take no number, such as `bass`, ignore it.
    void Set(Instrument& i, const std::string& setting) {
        const size_t equals = setting.find('=');
        const std::string key = setting.substr(0, equals);
        const double value = equals == std::string::npos ? 1 : Number(setting.substr(equals + 1));
        if (key == "gm" || key == "drums") {
            i.program = static_cast<int>(value);
            i.drums = key == "drums";
            return;
        }
        if (key == "bass") {
            i.bass = true;
            // The lower range replaces only the default, so both "low=40 bass" and "bass low=40"
            // end with 40.
            if (i.low == 55) i.low = 28;
            return;
        }
        // The names used in the text, tied to the fields of this one instrument. A new numeric
        // setting needs a field and an entry here.
        const std::pair<std::string_view, double*> fields[] = {
            {"vol", &i.volume},    {"pan", &i.pan},     {"rev", &i.reverb},   {"cho", &i.chorus},
            {"up", &i.transpose},  {"gate", &i.gate},   {"vel", &i.velocity}, {"low", &i.low},
            {"voices", &i.voices}, {"vib", &i.vibrato}, {"late", &i.late}};
        for (const auto& [name, field] : fields) {
            if (name == key) {
                *field = value;
                return;
            }
        }
        Fail("unknown: " + key);
    }

    void Inner(const std::string& word, const std::string& rest) {
        if (m_riff) {
            std::string hits = rest;
            std::erase_if(hits, [](char c) { return c == ' ' || c == '|'; });
            CheckLength(hits);
            // Drum looks the name up again while playing and would keep key 0 for an unknown one,
            // so it is refused here, where the line is known.
            if (std::none_of(std::begin(DRUMS), std::end(DRUMS),
                             [&](auto& drum) { return drum.first == word; })) {
                Fail("no such drum: " + word);
            }
            m_riff->kit.emplace_back(word, hits);
        } else if (!m_section) {
            Fail("a line that belongs to nothing");
        } else if (word == "chords") {
            ReadChords(rest);
        } else if (word == "bars") {
            m_section->bars = static_cast<int>(Number(rest));
            // New places get an empty chord, which means no harmony; that suits sections that have
            // just drums or written notes. A smaller number cuts chords already read.
            m_section->chords.resize(static_cast<size_t>(m_section->bars * score.Bar()));
        } else {
            // "lead*0.8" plays the part at 0.8 of its force. Without a star, find returns npos and
            // substr keeps the whole word.
            const size_t star = word.find('*');
            const std::string name = word.substr(0, star);
            if (!score.Find(name)) Fail("no such instrument: " + name);
            // A second line for the same instrument finds the same part, so its notes or riffs are
            // added after the earlier ones.
            Part& part = m_section->parts[name];
            part.line = m_line;
            if (star != std::string::npos) part.level = Number(word.substr(star + 1));
            std::istringstream words(rest);
            // The first character tells the three kinds of part apart: "|" starts written notes,
            // "=" copies another instrument, and anything else is a list of riffs.
            if (rest.starts_with('|')) {
                ReadNotes(part, rest);
            } else if (rest.starts_with('=')) {
                words >> part.copyOf;
                part.copyOf.erase(0, 1);
                // "=lead soli4 -12" copies the notes of lead, moves them down an octave and fills
                // them up to four voices.
                for (std::string how; words >> how;) {
                    if (how.starts_with("soli")) {
                        part.voices = static_cast<int>(Number(how.substr(4)));
                    } else {
                        part.transpose = static_cast<int>(Number(how));
                    }
                }
            } else {
                for (std::string riff; words >> riff;) part.riffs.push_back(riff);
            }
        }
    }

    // In C7/G the root is followed by "7/G". The part after the slash gives the bass, and cutting
    // there leaves "7", which must match a table entry in full. "N" returns a chord with root -1,
    // for which riffs stay silent.
    Chord ReadChord(const std::string& text) const {
        Chord chord;
        if (text == "N") return chord;
        size_t used = 0;
        chord.root = PitchClass(text, used);
        if (chord.root < 0) Fail("no chord: " + text);
        chord.bass = chord.root;
        std::string quality = text.substr(used);
        if (const size_t slash = quality.find('/'); slash != std::string::npos) {
            size_t end = 0;
            chord.bass = PitchClass(std::string_view(quality).substr(slash + 1), end);
            if (chord.bass < 0) Fail("no chord: " + text);
            quality.resize(slash);
        }
        for (const Quality& known : QUALITIES) {
            if (known.name != quality) continue;
            for (const int tone : known.tones) {
                if (tone < 0) break;
                chord.tones.push_back(tone);
            }
            return chord;
        }
        Fail("no chord: " + text);
    }

    void ReadChords(const std::string& rest) {
        std::istringstream bars(rest);
        for (std::string bar; std::getline(bars, bar, '|');) {
            std::istringstream words(bar);
            std::vector<std::string> names;
            for (std::string name; words >> name;) names.push_back(name);
            // Text before the first bar line or after the last one is no bar and must not count as
            // one.
            if (names.empty()) continue;
            const auto slots = static_cast<int>(names.size());
            // A bar of 16 sixteenths takes 1, 2, 4, 8 or 16 names. Two names get 8 entries each;
            // three are refused, though they fit a bar of 12.
            if (score.Bar() % slots != 0) Fail("chords don't divide the bar: " + bar);
            for (const std::string& name : names) {
                // "." and "%" repeat the chord before. m_chord outlives the line and even the
                // section, so a section may open with the chord that ended the one above it.
                if (name != "." && name != "%") {
                    m_chord = ReadChord(name);
                }
                m_section->chords.insert(m_section->chords.end(), static_cast<size_t>(score.Bar() / slots),
                                         m_chord);
            }
            // Adding to `bars` here, in step with the entries, lets several chord lines follow one
            // another.
            ++m_section->bars;
        }
    }

    // Octave and length stay as last written from word to word and bar to bar, but start again at
    // 5 and a quarter note on each new line.
    void ReadNotes(Part& part, const std::string& rest) {
        std::istringstream bars(rest);
        int octave = 5;
        double length = 4;
        double at = 0;
        for (const Note& note : part.notes) at = std::max(at, note.at + note.length);
        // A further line goes on at the next whole bar: notes that end at 30 in bars of 16 give
        // 32. The small subtraction keeps a rounding error from turning an exact 32 into 48.
        at = std::ceil(at / score.Bar() - 0.001) * score.Bar();
        // Rests at the end of the earlier line leave no trace in the notes, so the place it
        // reached is remembered separately.
        at = std::max(at, m_notesEnd[&part]);
        for (std::string bar; std::getline(bars, bar, '|');) {
            std::istringstream words(bar);
            const double start = at;
            bool any = false;
            for (std::string word; words >> word;) {
                any = true;
                // The length is split off before the word is looked at, so rests and holds can
                // carry one too. "C:8/3 D E" sets three notes of 2.667 sixteenths, which together
                // fill 8. The slash of a fraction is gone by the time the marks are read.
                if (const size_t colon = word.find(':'); colon != std::string::npos) {
                    const std::string time = word.substr(colon + 1);
                    const size_t slash = time.find('/');
                    length = Number(time.substr(0, slash));
                    if (slash != std::string::npos) length /= Number(time.substr(slash + 1));
                    word.resize(colon);
                }
                if (word == "-") {
                    at += length;
                    continue;
                }
                if (word == "~") {
                    if (part.notes.empty()) Fail("nothing to hold");
                    // No new note is struck, so "~" at the start of a bar ties over the bar line.
                    part.notes.back().length += length;
                    at += length;
                    continue;
                }
                if (word == "%") {  // a bar like the one before
                    // The loop adds to part.notes, which may move its storage, so it has to run
                    // over a copy.
                    const std::vector<Note> all = part.notes;
                    for (Note note : all) {
                        // Picks the notes that began in the bar before and moves them one bar on.
                        // Several "%" in a row work, since every copy is there for the next one to
                        // find.
                        if (note.at < start - score.Bar() - 0.001) continue;
                        note.at += score.Bar();
                        part.notes.push_back(note);
                    }
                    at = start + score.Bar();
                    continue;
                }
                Note note;
                note.at = at;
                note.length = length;
                // Marks are taken off the end in any order until something else appears.
                // Shortening changes note.length alone; the next note still starts a full `length`
                // later.
                while (!word.empty()) {
                    if (word.back() == '!') {
                        note.force = 1.22;
                    } else if (word.back() == ',') {
                        note.force = 0.7;
                    } else if (word.back() == '\'') {
                        note.length *= 0.45;
                    } else if (word.back() == '/') {
                        note.scoop = true;
                    } else if (word.back() == '\\') {
                        note.fall = true;
                    } else {
                        break;
                    }
                    word.pop_back();
                }
                std::istringstream keys(word);
                for (std::string key; std::getline(keys, key, '+');) {
                    size_t used = 0;
                    const int pitch = PitchClass(key, used);
                    if (pitch < 0) Fail("no note: " + word);
                    // An octave is needed just where it changes: "C4+E+G" puts all three into
                    // octave 4, and the next word starts from there.
                    if (used < key.size()) octave = static_cast<int>(Number(key.substr(used)));
                    // A pitch of 0 in octave 4 becomes key 60.
                    note.keys.push_back(12 * (octave + 1) + pitch);
                }
                part.notes.push_back(note);
                at += length;
            }
            // Thirds of a length don't add up exactly, hence the tolerance. Empty pieces around
            // the outer bar lines are let through, so a silent bar has to be written as a rest
            // such as "-:16".
            if (any && std::abs(at - start - score.Bar()) > 0.01) {
                Fail("a bar of " + std::to_string(at - start) + " sixteenths: " + bar);
            }
        }
        m_notesEnd[&part] = at;
    }

    void Check() const {
        for (const ScoreOutput& output : score.outputs) {
            for (const std::string& name : output.sections) {
                if (!score.sections.contains(name)) FailAt(output.line, "no such section: " + name);
            }
        }
        for (const auto& [name, section] : score.sections) {
            for (const auto& [instrument, part] : section.parts) {
                for (const std::string& riff : part.riffs) {
                    if (riff != "." && !score.riffs.contains(riff))
                        FailAt(part.line, "no such riff: " + riff);
                }
                if (!part.copyOf.empty() && !section.parts.contains(part.copyOf)) {
                    FailAt(part.line, "nothing to copy: " + part.copyOf);
                }
                for (const Note& note : part.notes) {
                    // Just the start of a note is tested, so the last one may ring past the
                    // section. This also refuses notes in a section without bars, which has no
                    // entry for ChordAt to return.
                    if (note.at >= section.bars * score.Bar() - 0.001) {
                        FailAt(part.line, "more bars than section " + name + " has");
                    }
                }
            }
        }
    }

    int m_line = 0;
    Section* m_section = nullptr;
    Riff* m_riff = nullptr;
    Chord m_chord;
    // The address serves as the key because a Part stays where it is in its map while others are
    // added.
    std::map<const Part*, double> m_notesEnd;
};

// Turns sections into what the band plays.
class Player {
public:
    // Sets up the channels at time 0, before a note is added.
    explicit Player(const Score& score) : m_score(score), m_chance("") {
        for (const Instrument& i : score.instruments) {
            events.push_back({0, i.drums ? BandEvent::DRUMS : BandEvent::PROGRAM, i.channel, i.program});
            // The bend reaches 12 semitones to either side. Emit divides by the same 12, so the
            // two must change together.
            events.push_back({0, BandEvent::BEND_RANGE, i.channel, 12});
            // These are the standard MIDI controls for volume, pan, reverb, chorus and expression.
            // Expression starts full because a fall lowers it and later returns it to 127.
            for (const auto& [control, value] :
                 {std::pair{7, i.volume}, {10, i.pan}, {91, i.reverb}, {93, i.chorus}, {11, 127.0}}) {
                events.push_back({0, BandEvent::CONTROL, i.channel, control, static_cast<int>(value)});
            }
        }
    }

    void Reseed(std::string_view seed) { m_chance = SoundChance(seed); }

    // Instruments play in the order of the score, not of the section. They all draw from one
    // m_chance, so another order would give the notes other small variations.
    void Play(const Section& section) {
        for (const Instrument& instrument : m_score.instruments) {
            const auto found = section.parts.find(instrument.name);
            if (found == section.parts.end()) continue;
            const Part& part = found->second;
            std::vector<Note> notes = part.notes;
            if (!part.copyOf.empty()) {
                // Takes the notes as written in the other part, before any transposing or harmony
                // of that part's own.
                notes = section.parts.at(part.copyOf).notes;
                for (Note& note : notes) Harmonise(note, section, part);
            }
            for (const Note& note : notes) Emit(section, instrument, note, part.level);
            PlayRiffs(section, instrument, part);
        }
        // A sixteenth lasts 15 / tempo seconds, so four bars of 16 at tempo 120 take 8 seconds.
        // This must follow the loop, since the section's notes are placed from the old m_start.
        m_start += section.bars * m_score.Bar() * 15.0 / section.tempo;
    }

    double end() const { return m_start; }  // in seconds
    std::vector<BandEvent> events;

private:
    // The small addition keeps a time such as 3.9999 from falling into the sixteenth before. A
    // grace stroke before the section takes its first chord, and a time at or past the end takes
    // its last.
    static const Chord& ChordAt(const Section& section, double at) {
        const auto index = static_cast<size_t>(std::max(0.0, at + 0.01));
        return section.chords[std::min(index, section.chords.size() - 1)];
    }

    double Seconds(const Section& section, double at) const {
        double swung = at;
        // Swing delays the odd sixteenths: 66 moves them by 16 / 50, that is 0.32 of a sixteenth.
        // Times between the sixteenths, such as triplets, keep their place.
        if (m_score.swing != 50 && std::abs(at - std::round(at)) < 0.001 && std::llround(at) % 2 == 1) {
            swung += (m_score.swing - 50) / 50;
        }
        if (m_score.shuffle != 50) {
            const double beat = std::floor(at / 4) * 4, part = at - beat, s = m_score.shuffle / 100;
            if (std::abs(at - std::round(at)) < 0.001) {
                // Shuffle stretches the first half of a beat and squeezes the second. With 66, the
                // places 0, 1, 2 and 3 move to 0, 1.32, 2.64 and 3.32. It is worked out from the
                // unswung time, so it replaces swing where both are set. Whole beats don't move,
                // and sections still join exactly.
                swung = beat + (part <= 2 ? part * 2 * s : 4 * s + (part - 2) * 2 * (1 - s));
            }
        }
        return m_start + swung * 15.0 / section.tempo;
    }

    // Adds voices under the first key of the note. Each lies at least three semitones below the
    // last, at the next chord tone down. Under key 72 with a seventh chord on pitch 0, four voices
    // give 72, 67, 64 and 60. Without a chord the note is just transposed.
    void Harmonise(Note& note, const Section& section, const Part& part) const {
        const Chord& chord = ChordAt(section, note.at);
        for (int& key : note.keys) key += part.transpose;
        if (chord.root < 0 || note.keys.empty()) return;
        int below = note.keys.front();
        for (int voice = 1; voice < part.voices; ++voice) {
            int key = below - 3;
            const auto belongs = [&](int k) {
                return std::any_of(chord.tones.begin(), chord.tones.end(),
                                   [&](int tone) { return (chord.root + tone - k) % 12 == 0; });
            };
            while (!belongs(key)) --key;
            note.keys.push_back(key);
            below = key;
        }
    }

    void Emit(const Section& section, const Instrument& i, const Note& note, double level) {
        // The same delay is added to start and end, so it leaves the length alone. Drums get no
        // chance delay and draw no number for it.
        const double late = i.late / 1000 + (i.drums ? 0.0 : 0.003 * m_chance.Next());
        const double from = Seconds(section, note.at) + late;
        const double until = Seconds(section, note.at + note.length) + late;
        // A quarter note at tempo 120 lasts 0.5 seconds and sounds for 0.46 with the default gate.
        // The lower limit keeps very short notes audible.
        const double length = std::max(0.03, (until - from) * i.gate);
        const auto sample = [](double seconds) { return std::llround(seconds * SOUND_RATE); };
        const double velocity = i.velocity * note.force * level * (1 + 0.05 * m_chance.Signed());
        // MIDI reads a note struck with velocity 0 as a release, so the lowest force is 1.
        const int force = std::clamp(static_cast<int>(velocity), 1, 127);
        for (const int key : note.keys) {
            // A drum's key chooses the sound, so transposing it would change the instrument that
            // is heard.
            const int k = std::clamp(key + (i.drums ? 0 : static_cast<int>(i.transpose)), 0, 127);
            // Events are added note by note and are therefore not in order of time.
            events.push_back({sample(from), BandEvent::ON, i.channel, k, force});
            events.push_back({sample(from + length), BandEvent::OFF, i.channel, k});
        }
        const auto bend = [&](double seconds, double semitones) {
            // 8192 is the middle, meaning no bend. Two semitones down gives 8192 - 1365 = 6827. A
            // bend holds for the channel and not for one key, so every gesture has to bring it
            // back to the middle.
            events.push_back({sample(seconds), BandEvent::BEND, i.channel,
                              std::clamp(8192 + static_cast<int>(semitones / 12 * 8191), 0, 16383)});
        };
        if (note.scoop) {
            // Slides up from two semitones below within 0.08 seconds. The last step is 0, so
            // nothing has to be reset.
            for (int step = 0; step <= 8; ++step) bend(from + 0.01 * step, -2.0 * (1 - step / 8.0));
        }
        if (note.fall) {
            // The fall takes the last 55 percent of the note. The pitch sinks slowly at first and
            // ends seven semitones lower, while expression drops from 127 to 47.
            const double begin = from + 0.45 * length;
            for (int step = 0; step <= 12; ++step) {
                const double part = step / 12.0;
                bend(begin + 0.55 * length * part, -7.0 * part * part);
                events.push_back({sample(begin + 0.55 * length * part), BandEvent::CONTROL, i.channel, 11,
                                  static_cast<int>(127 - 80 * part)});
            }
            // Returns pitch and expression shortly after the release, so that the jump is not
            // heard in the note itself. Without it, later notes on this channel would stay low and
            // quiet.
            bend(from + length + 0.04, 0);
            events.push_back({sample(from + length + 0.04), BandEvent::CONTROL, i.channel, 11, 127});
        }
        if (i.vibrato > 0) {
            // The control keeps its value from note to note, so each note starts by clearing it.
            // Longer notes then get half the vibrato after 0.22 seconds and the full amount after
            // 0.34, both before the 0.35 that is asked of them.
            events.push_back({sample(from), BandEvent::CONTROL, i.channel, 1, 0});
            if (length > 0.35) {
                events.push_back(
                    {sample(from + 0.22), BandEvent::CONTROL, i.channel, 1, static_cast<int>(i.vibrato / 2)});
                events.push_back(
                    {sample(from + 0.34), BandEvent::CONTROL, i.channel, 1, static_cast<int>(i.vibrato)});
            }
        }
    }

    // `k` counts the names and `bar` the bars, which drift apart because a riff may fill several.
    // With the names used up, the last one repeats until the section is full.
    void PlayRiffs(const Section& section, const Instrument& instrument, const Part& part) {
        if (part.riffs.empty()) return;
        int bar = 0;
        for (size_t k = 0; bar < section.bars; ++k) {
            const std::string& name = part.riffs[std::min(k, part.riffs.size() - 1)];
            if (name == ".") {
                ++bar;
                continue;
            }
            const Riff& riff = m_score.riffs.at(name);
            const double start = bar * m_score.Bar();
            const int bars = static_cast<int>(riff.Length()) / m_score.Bar();
            // A riff that is longer than the bars left is cut at the section's end.
            const auto room = static_cast<size_t>((section.bars - bar) * m_score.Bar());
            if (instrument.drums) {
                for (const auto& [sound, hits] : riff.kit)
                    Drum(section, instrument, sound, hits.substr(0, room), start, part.level);
            } else {
                Pitched(section, instrument, riff.text.substr(0, room), start, part.level);
            }
            // A beat without drum lines has length 0; counting it as one bar keeps the loop going
            // forward.
            bar += std::max(bars, 1);
        }
    }

    void Drum(const Section& section, const Instrument& instrument, const std::string& sound,
              const std::string& hits, double start, double level) {
        int key = 0;
        for (const auto& [name, number] : DRUMS) {
            if (name == sound) key = number;
        }
        for (size_t i = 0; i < hits.size(); ++i) {
            const double at = start + static_cast<double>(i);
            // A stroke is one sixteenth long. The extra strokes of 'r' and 'f' lie between whole
            // sixteenths, so Seconds leaves them unswung.
            const auto hit = [&](double when, double force) {
                Emit(section, instrument, {when, 1, {key}, force}, level);
            };
            switch (hits[i]) {
                case 'x': hit(at, 1.0); break;
                case 'X': hit(at, 1.25); break;
                case 'o': hit(at, 0.78); break;
                case 'g': hit(at, 0.45); break;
                case 'r':
                    hit(at, 0.75);
                    hit(at + 0.5, 0.85);
                    break;
                case 'f':
                    // The soft grace stroke comes 0.18 of a sixteenth early, so that the main
                    // stroke stays on the beat.
                    hit(at - 0.18, 0.5);
                    hit(at, 1.15);
                    break;
                default: break;
            }
        }
    }

    // The chord's tones from `low` up, with as little movement from the last ones as possible.
    std::vector<int> Voicing(const Instrument& instrument, const Chord& chord) {
        std::vector<int> pitches;
        for (const int tone : chord.tones) {
            if (static_cast<double>(pitches.size()) < instrument.voices)
                pitches.push_back((chord.root + tone) % 12);
        }
        // A reference, so the assignment at the end stores the choice for the instrument's next
        // chord, also across sections.
        std::vector<int>& last = m_voicings[instrument.name];
        std::vector<int> best;
        double least = 1e9;
        // Tries each tone as the lowest and keeps the cheapest result. With low at 55, a major
        // chord on pitch 0 first gives 55, 60, 64. One on pitch 5 then gives 57, 60, 65, at a cost
        // of 3.2, since the other two positions move much further.
        for (size_t first = 0; first < pitches.size(); ++first) {
            std::vector<int> keys;
            // The lowest key of this pitch class from low upwards: class 0 above 55 gives 60. In
            // C++ the remainder of a negative number is negative, hence the added 12 and the
            // second remainder.
            int key = static_cast<int>(instrument.low) +
                      ((pitches[first] - static_cast<int>(instrument.low)) % 12 + 12) % 12;
            keys.push_back(key);
            std::vector<int> others;
            for (size_t i = 0; i < pitches.size(); ++i) {
                // The other tones go within the octave above the lowest key, which keeps the chord
                // close together.
                if (i != first) others.push_back(key + ((pitches[i] - key) % 12 + 12) % 12);
            }
            std::sort(others.begin(), others.end());
            keys.insert(keys.end(), others.begin(), others.end());
            double distance = 0.3 * (keys.front() - instrument.low);
            if (!last.empty()) {
                // Once there is a chord before, movement decides, and the pull towards low is just
                // strong enough to settle near ties. If the last chord had fewer keys, its top one
                // stands in for those missing.
                distance = 0.1 * (keys.front() - instrument.low);
                for (size_t i = 0; i < keys.size(); ++i)
                    distance += std::abs(keys[i] - last[std::min(i, last.size() - 1)]);
            }
            // Neighbours a semitone apart cost as much as an octave of movement, so such a
            // position is taken only when the others are worse still.
            for (size_t i = 1; i < keys.size(); ++i)
                distance += keys[i] - keys[i - 1] == 1 ? 12 : 0;  // too close
            if (distance < least) {
                least = distance;
                best = keys;
            }
        }
        last = best;
        return best;
    }

    // The text is taken by value because held notes are rewritten in it below.
    void Pitched(const Section& section, const Instrument& instrument, std::string text, double start,
                 double level) {
        for (size_t i = 0; i < text.size(); ++i) {
            const char c = text[i];
            // A "-" that belongs to a note has been counted into that note's length already, so
            // the loop just passes over it.
            if (c == '.' || c == '-') continue;
            const double at = start + static_cast<double>(i);
            const Chord& chord = ChordAt(section, at);
            if (chord.root < 0) continue;
            size_t end = i + 1;
            while (end < text.size() && text[end] == '-') {
                if (ChordAt(section, start + static_cast<double>(end)) != chord) {  // follows the harmony
                    // Writing the letter into the place of the hold makes the outer loop strike it
                    // again there. "x---" with a new chord on the third sixteenth plays like
                    // "x-x-", two notes of two sixteenths.
                    text[end] = c;
                    break;
                }
                ++end;
            }
            Note note{at, static_cast<double>(end - i), {}, 1.0};
            if (instrument.bass) {
                const int low = static_cast<int>(instrument.low);
                // Puts a pitch class into the octave that starts at low: class 0 above 28 becomes
                // 36.
                const auto above = [&](int pitch) { return low + ((pitch - low) % 12 + 12) % 12; };
                const int root = above(chord.bass);
                // Gives the first of the wanted steps that the chord contains. Thus '3' is 3
                // semitones in a minor chord, 4 in a major one and 5 in a sus4, and '5' is 6 in a
                // dim chord. The second argument serves chords with none of them.
                const auto tone = [&](std::initializer_list<int> wanted, int otherwise) {
                    for (const int w : wanted) {
                        if (std::find(chord.tones.begin(), chord.tones.end(), w) != chord.tones.end())
                            return w;
                    }
                    return otherwise;
                };
                // The bass of the chord where this note ends. 'a' and 'b' lead into it from a
                // semitone below and above: for a next bass of 41 they play 40 and 42.
                const int next = above(ChordAt(section, at + note.length).bass);
                switch (c) {
                    case '1': note.keys = {root}; break;
                    case '2': note.keys = {root + 2}; break;
                    case '3': note.keys = {root + tone({3, 4, 5}, 4)}; break;
                    case '4': note.keys = {root + 5}; break;
                    case '5': note.keys = {root + tone({7, 6, 8}, 7)}; break;
                    case '6': note.keys = {root + 9}; break;
                    case '7': note.keys = {root + tone({10, 11, 9}, 10)}; break;
                    case '8':
                        note.keys = {root + 12};
                        note.force = 1.12;
                        break;
                    case '9': note.keys = {root + 14}; break;
                    // An octave lower, unless that goes below key 24: 36 becomes 24, while 35
                    // stays.
                    case '0': note.keys = {root - 12 < 24 ? root : root - 12}; break;
                    case 'x':
                        note.keys = {root + 12};
                        note.force = 0.5;
                        // A fixed short length, however many holds follow.
                        note.length = 0.3;
                        break;
                    case 'a': note.keys = {next - 1}; break;
                    case 'b': note.keys = {next + 1}; break;
                    // Riff letters depend on the kind of instrument that plays them, so they are
                    // first judged here, where no line number is at hand.
                    default: throw SoundError("a bass riff knows no " + std::string(1, c));
                }
            } else {
                // Asked for even when a single key is played, so digits and full chords in a riff
                // share one position and move together.
                const std::vector<int> keys = Voicing(instrument, chord);
                if (c == 'x' || c == 'X' || c == 'o') {
                    note.keys = keys;
                    note.force = c == 'X' ? 1.25 : c == 'o' ? 0.72 : 1.0;
                } else if (c == 'u') {
                    // The top two keys, or the one there is.
                    note.keys.assign(keys.end() - std::min<std::ptrdiff_t>(2, std::ssize(keys)), keys.end());
                    note.force = 0.85;
                } else if (c >= '1' && c <= '9') {
                    const auto step = static_cast<size_t>(c - '1');
                    // Digits climb through the voicing and go on an octave higher: with 55, 60, 64
                    // the digit 5 is step 4, the second key plus 12, which is 72.
                    note.keys = {keys[step % keys.size()] + 12 * static_cast<int>(step / keys.size())};
                } else {
                    throw SoundError("a riff knows no " + std::string(1, c));
                }
            }
            Emit(section, instrument, note, level);
        }
    }

    // Held by reference, so the score must outlive the player.
    const Score& m_score;
    SoundChance m_chance;
    // The time in seconds at which the next section starts, counted over everything played so far.
    double m_start = 0;
    std::map<std::string, std::vector<int>> m_voicings;
};

// What a mixing desk does to the whole: no rumble, some air, and a gentle hold on the loud places.
void Master(SoundBuffer& sound, const Score& score) {
    for (auto* channel : {&sound.left, &sound.right}) {
        // Made anew for each channel, because a filter carries its state from sample to sample.
        Biquad low = Biquad::HighPass(32, 0.7), air = Biquad::HighShelf(5500, score.bright);
        Biquad depth = Biquad::Peak(90, 0.5, score.warm);
        Biquad mud = Biquad::Peak(320, 0.8, -2.0);
        // Read from the inside out: the rumble goes first, before the low boost could raise it.
        for (float& x : *channel) x = static_cast<float>(air.Run(mud.Run(depth.Run(low.Run(x)))));
    }
    double level = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        const double x = 0.5 * (sound.left[i] * sound.left[i] + sound.right[i] * sound.right[i]);
        // Follows the power of both channels together, rising within about 12 milliseconds and
        // sinking over about 180. It is measured before the gain, and one gain for both sides
        // keeps the stereo picture still.
        level += (x - level) * (x > level ? 1.0 / (0.012 * SOUND_RATE) : 1.0 / (0.18 * SOUND_RATE));
        // The hold starts at 22 decibels below full power. The tiny addition keeps the logarithm
        // finite in silence.
        const double over = 10 * std::log10(level + 1e-9) + 22;
        // With glue at 1, half of the excess is taken away: 6 decibels over comes out 3 quieter.
        // With 0 nothing changes.
        const double gain = over > 0 ? std::pow(10.0, -0.5 * score.glue * over / 20) : 1.0;
        sound.left[i] = static_cast<float>(sound.left[i] * gain);
        sound.right[i] = static_cast<float>(sound.right[i] * gain);
    }
}

}  // namespace

// The whole text is read and checked for this, so a mistake anywhere in the score throws here too.
std::vector<ScoreOutput> ListScoreOutputs(const std::string& text) { return Reader(text).score.outputs; }

// Renders the one output with this path. An intro and its loop come from the same complete
// rendering, whichever is asked for, so that they agree in loudness and fit at the join.
SoundBuffer PlayScore(const std::string& text, std::string_view path) {
    const Reader reader(text);
    const Score& score = reader.score;
    const auto wanted = std::find_if(score.outputs.begin(), score.outputs.end(),
                                     [&](const ScoreOutput& o) { return o.path == path; });
    if (wanted == score.outputs.end()) throw SoundError("no " + std::string(path));
    const auto ofKind = [&](ScoreOutput::Kind kind) {
        return std::find_if(score.outputs.begin(), score.outputs.end(),
                            [&](const ScoreOutput& o) { return o.kind == kind; });
    };
    Player player(score);
    // Adds the output's events after those already there and returns the sample where it ends,
    // counted from the very beginning.
    const auto play = [&](const ScoreOutput& output) {
        player.Reseed(output.path);  // every round the same
        for (const std::string& section : output.sections) player.Play(score.sections.at(section));
        return static_cast<int64_t>(std::llround(player.end() * SOUND_RATE));
    };
    if (wanted->kind == ScoreOutput::Kind::ONCE) {
        const int64_t end = play(*wanted);
        // The extra seconds leave room for the last notes and the reverb to ring.
        SoundBuffer sound =
            PlayBand(player.events, end + static_cast<int64_t>(score.tail * SOUND_RATE), score.room);
        Master(sound, score);
        for (int64_t i = end; i < static_cast<int64_t>(sound.size()); ++i) {  // the hall falls silent
            // Falls in a straight line from just below 1 to exactly 0 at the last sample, so the
            // file ends without a click.
            const auto rest = static_cast<float>(static_cast<int64_t>(sound.size()) - 1 - i) /
                              static_cast<float>(static_cast<int64_t>(sound.size()) - end);
            sound.left[static_cast<size_t>(i)] *= rest;
            sound.right[static_cast<size_t>(i)] *= rest;
        }
        Level(sound, false);
        return sound;
    }
    // A loop is cut from its second round, so that what rings over its end is there at its start. Its own
    // last moments, and those of the intro, are blended into those of the first round, which run on into that
    // start.
    const auto intro = ofKind(ScoreOutput::Kind::INTRO), loop = ofKind(ScoreOutput::Kind::LOOP);
    if (loop == score.outputs.end()) throw SoundError("an intro without a loop");
    // The intro is played even when the loop is wanted, so its ringing reaches the first round as
    // it does in the piece. With an intro of 4 seconds and a loop of 8, the three ends lie at 4,
    // 12 and 20 seconds.
    const int64_t first = intro == score.outputs.end() ? 0 : play(*intro);
    const int64_t second = play(*loop);
    const int64_t third = play(*loop);
    const auto shift = static_cast<int64_t>(std::llround(score.shift * SOUND_RATE));
    SoundBuffer sound = PlayBand(player.events, third, score.room);
    Master(sound, score);
    Level(sound, false);
    // Comes after Level, which would otherwise work on the softened sound. A value of 6 roughly
    // halves the samples.
    const auto gain = static_cast<float>(std::pow(10.0, -score.soft / 20));
    for (auto* channel : {&sound.left, &sound.right}) {
        for (float& x : *channel) x *= gain;
    }
    const bool isLoop = wanted->kind == ScoreOutput::Kind::LOOP;
    SoundBuffer cut =
        isLoop ? sound.Cut(static_cast<size_t>(second - shift), static_cast<size_t>(second - first))
               : sound.Cut(0, static_cast<size_t>(first));
    const auto length = static_cast<int64_t>(cut.size());
    // A fortieth of a second, or the whole cut if that is shorter, which keeps the index below
    // from going negative.
    const int64_t blend = std::min<int64_t>(length, SOUND_RATE / 40);
    for (int64_t i = 0; i < blend; ++i) {
        // `from` runs up to the sample just before the loop's start in the full sound.
        const auto to = static_cast<size_t>(length - blend + i),
                   from = static_cast<size_t>(second - shift - blend + i);
        // Reaches exactly 1 at the last sample, so what follows it, the loop's first sample, is
        // its true neighbour in the rendering. This holds after the intro as well as after each
        // round.
        const float part = static_cast<float>(i + 1) / static_cast<float>(blend);
        cut.left[to] += part * (sound.left[from] - cut.left[to]);
        cut.right[to] += part * (sound.right[from] - cut.right[to]);
    }
    return cut;
}

}  // namespace workshop
