/*
 * Turns JSON text into animation clips and samples them at a given time. Parse hands the parsed
 * text to Read, which builds a track for each entry of "move" through ReadTrack and ReadValue,
 * adds the events and settles the length. Reading goes on past damage and gathers messages; Parse
 * gives back no clip once there is one. Sampling relies on what reading ensures: a track has at
 * least one key, its keys are in order of time, and the length is above zero.
 */
#include "engine/figure/AnimationClip.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/base/Json.h"
#include "engine/base/Numbers.h"

namespace engine {
namespace {

// A clip whose only keys lie at time 0 still gets this length, so dividing by the length works.
constexpr float SHORTEST = 1.0f / 60.0f;
constexpr float LONGEST = 3600.0f;

struct Name {
    std::string_view name;
    int value;
};
// The numbers are cast straight to ClipEase, so they must follow the order of that enum.
constexpr Name EASES[] = {{"smooth", 0}, {"linear", 1}, {"hold", 2}, {"in", 3}, {"out", 4}, {"back", 5}};
// Cast to ClipProperty in the same way. FIELD has no entry, as ReadTrack chooses it by the form of
// the track's name.
constexpr Name PROPERTIES[] = {{"at", 0},    {"angle", 1},  {"scale", 2},  {"color", 3},
                               {"alpha", 4}, {"sprite", 5}, {"active", 6}, {"order", 7}};

int Find(std::span<const Name> names, std::string_view name) {
    for (const Name& entry : names)
        if (entry.name == name) return entry.value;
    return -1;
}

// Takes t from 0 to 1 to the share of the way to the next key. BACK overshoots: at t = 0.5, rest
// is -0.5 and the result about 1.09, before it settles at 1. HOLD stays at 0, so the value jumps
// when the next key is reached.
float Ease(ClipEase ease, float t) {
    switch (ease) {
        case ClipEase::SMOOTH: return t * t * (3.0f - 2.0f * t);
        case ClipEase::LINEAR: return t;
        case ClipEase::HOLD: return 0.0f;
        case ClipEase::IN: return t * t;
        case ClipEase::OUT: return t * (2.0f - t);
        case ClipEase::BACK: {
            const float rest = t - 1.0f;
            return 1.0f + rest * rest * (2.70158f * rest + 1.70158f);
        }
    }
    return t;
}

// Index of the last key at or before the time, or 0 when the time lies before the first key. Of
// keys with equal times the last one counts: with keys at 0, 1, 1 and 2, time 1 gives index 2.
size_t KeyBefore(const std::vector<ClipKey>& keys, float time) {
    const auto after = std::upper_bound(keys.begin(), keys.end(), time,
                                        [](float t, const ClipKey& key) { return t < key.time; });
    return after == keys.begin() ? 0 : static_cast<size_t>(after - keys.begin()) - 1;
}

std::string Where(const Json& json) { return "line " + std::to_string(json.Line()) + ": "; }

// The values of a key from `first` on, or a bare value.
bool ReadValue(const Json& json, size_t first, ClipTrack& track, ClipKey& key) {
    const Json& value = json.IsList() ? json[first] : json;
    // The min keeps the unsigned subtraction from wrapping when the list is shorter than `first`.
    const size_t count = json.IsList() ? json.Size() - std::min(json.Size(), first) : 1;
    float numbers[4] = {};
    size_t given = 0;
    while (given < 4 && given < count && (json.IsList() ? json[first + given] : json).IsNumber()) {
        numbers[given] = (json.IsList() ? json[first + given] : json).Float();
        ++given;
    }
    size_t used = given;
    key.value = {numbers[0], numbers[1], numbers[2], numbers[3]};
    switch (track.property) {
        case ClipProperty::AT:
            if (given < 2 || given > 3) return false;
            break;
        case ClipProperty::ANGLE:
            if (given == 1) key.value = {0.0f, 0.0f, numbers[0], 0.0f};
            if (given != 1 && given != 3) return false;
            break;
        case ClipProperty::SCALE:
            // One number scales x and y alike; z is 1 unless it is given.
            if (given == 1) key.value = {numbers[0], numbers[0], 1.0f, 0.0f};
            if (given == 2) key.value.z = 1.0f;
            if (given < 1 || given > 3) return false;
            break;
        case ClipProperty::COLOR: {
            Color color;
            if (!value.IsText() || !ParseColor(value.Text(), color)) return false;
            key.value = {color.r, color.g, color.b, color.a};
            used = 1;
            break;
        }
        case ClipProperty::ALPHA:
        case ClipProperty::ORDER:
            if (given != 1) return false;
            break;
        case ClipProperty::SPRITE:
            if (!value.IsText()) return false;
            key.text = value.Text();
            used = 1;
            break;
        case ClipProperty::ACTIVE:
            if (!value.IsBool()) return false;
            key.value.x = value.Bool() ? 1.0f : 0.0f;
            used = 1;
            break;
        case ClipProperty::FIELD:
            if (value.IsBool()) {
                key.value.x = value.Bool() ? 1.0f : 0.0f;
                used = 1;
            } else if (given < 1) {
                return false;
            }
            break;
    }
    if (used == count) return true;
    // With `first` 1, [0.5, 10, 20, "linear"] has count 3 and used 2, so entry 3 is looked up as
    // the ease. An unknown name gives -1; the max keeps the cast within the enum, and the return
    // refuses the value.
    const int ease = Find(EASES, json[first + used].Text());
    key.ease = static_cast<ClipEase>(std::max(0, ease));
    return ease >= 0 && used + 1 == count;
}

bool ReadTrack(const std::string& name, const Json& json, ClipTrack& track) {
    // Parts' names may hold dots of their own only before the last one or two.
    const size_t dot = name.rfind('.');
    if (dot == std::string::npos) return false;
    track.part = name.substr(0, dot);
    const std::string property = name.substr(dot + 1);
    const int known = Find(PROPERTIES, property);
    const size_t second = track.part.rfind('.');
    // "arm.angle" is a property of the part "arm"; "arm.Light.color" has a second dot, so it is
    // the field "color" of "Light", although "color" is a known property.
    if (known >= 0 && second == std::string::npos) {
        track.property = static_cast<ClipProperty>(known);
    } else {
        if (second == std::string::npos) return false;
        track.property = ClipProperty::FIELD;
        track.field = property;
        track.component = track.part.substr(second + 1);
        track.part.resize(second);
    }
    // A list of lists holds timed keys; anything else is one constant value, kept as a single key
    // at time 0.
    if (json.IsList() && json[0].IsList()) {
        for (const auto& [none, entry] : json.Entries()) {
            ClipKey key;
            if (!entry[0].IsNumber() || !ReadValue(entry, 1, track, key)) return false;
            key.time = entry[0].Float();
            // Written as a negated range so that NaN is refused too.
            if (!(key.time >= 0.0f && key.time <= LONGEST)) return false;
            // Equal times are allowed and make a sudden jump.
            if (!track.keys.empty() && key.time < track.keys.back().time) return false;
            track.keys.push_back(std::move(key));
        }
        return true;
    }
    ClipKey key;
    if (!ReadValue(json, 0, track, key)) return false;
    track.keys.push_back(std::move(key));
    return true;
}

}  // namespace

bool ParseColor(std::string_view text, Color& color) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    float channels[4] = {0.0f, 0.0f, 0.0f, 1.0f};
    // "#FF8000" runs for i = 0 to 2 and gives 1, about 0.502 and 0, while alpha keeps its 1. Nine
    // characters add a fourth round.
    for (size_t i = 0; i * 2 + 2 < text.size(); ++i) {
        int value = 0;
        for (char c : text.substr(1 + i * 2, 2)) {
            const int digit = HexDigit(static_cast<unsigned char>(c));
            if (digit < 0) return false;
            value = value * 16 + digit;
        }
        channels[i] = static_cast<float>(value) / 255.0f;
    }
    color = {channels[0], channels[1], channels[2], channels[3]};
    return true;
}

Vec4 ClipTrack::At(float time) const {
    const size_t index = KeyBefore(keys, time);
    const ClipKey& from = keys[index];
    // Past this line the next key is later than `time` and this one earlier, so the divisor below
    // is above 0.
    if (index + 1 == keys.size() || time <= from.time || IsStepped()) return from.value;
    const ClipKey& to = keys[index + 1];
    const float t = Ease(from.ease, (time - from.time) / (to.time - from.time));
    return {Lerp(from.value.x, to.value.x, t), Lerp(from.value.y, to.value.y, t),
            Lerp(from.value.z, to.value.z, t), Lerp(from.value.w, to.value.w, t)};
}

const std::string& ClipTrack::TextAt(float time) const { return keys[KeyBefore(keys, time)].text; }

float AnimationClip::Wrap(double seconds) const {
    // Negated so that NaN ends up at 0 along with negative times.
    if (!(seconds > 0.0)) return 0.0f;
    if (!loop) return std::min(static_cast<float>(seconds), length);
    // With length 2, 5 seconds give 1 and exactly 2 give 0.
    return static_cast<float>(std::fmod(seconds, static_cast<double>(length)));
}

std::shared_ptr<const AnimationClip> AnimationClip::Parse(std::string name, std::string_view text,
                                                          std::vector<std::string>* problems) {
    std::vector<std::string> found;
    std::string error;
    const std::optional<Json> json = Json::Parse(text, &error, true);
    std::shared_ptr<const AnimationClip> clip;
    if (json) {
        clip = Read(std::move(name), *json, nullptr, found);
    } else {
        found.push_back(error);
    }
    if (problems) problems->insert(problems->end(), found.begin(), found.end());
    return found.empty() ? clip : nullptr;
}

// Returns a clip even when something was damaged; the caller has to look at `problems`.
std::shared_ptr<const AnimationClip> AnimationClip::Read(std::string name, const Json& json,
                                                         const AnimationClip* like,
                                                         std::vector<std::string>& problems) {
    auto clip = std::make_shared<AnimationClip>();
    clip->name = std::move(name);
    clip->loop = json["loop"].Bool();
    for (const auto& [key, value] : json.Entries())
        if (key != "length" && key != "loop" && key != "like" && key != "move" && key != "events")
            problems.push_back(Where(value) + "a clip has no \"" + key + "\"");
    float last = 0.0f;
    for (const auto& [key, value] : json["move"].Entries()) {
        ClipTrack track;
        if (!ReadTrack(key, value, track)) {
            problems.push_back(Where(value) + "\"" + key + "\" can't be read");
            continue;
        }
        last = std::max(last, track.keys.back().time);
        clip->tracks.push_back(std::move(track));
    }
    for (const auto& [none, value] : json["events"].Entries()) {
        ClipEvent event;
        event.time = value[0].Float(-1.0f);
        const bool named = value[1].IsText();
        event.operation = named ? value[1].Text() : std::string(EVENT_OPERATION);
        event.number = named ? value[2].Int() : value[1].Int();
        if (event.time < 0.0f || (!named && !value[1].IsNumber()))
            problems.push_back(Where(value) + "an event is [time, number] or [time, \"Operation\", number]");
        last = std::max(last, event.time);
        clip->events.push_back(std::move(event));
    }
    if (like) {
        // Its own tracks win; of the other clip only those come along that move something this one
        // doesn't.
        for (const ClipTrack& track : like->tracks) {
            const auto moves = [&](const ClipTrack& own) { return own.Moves(track); };
            if (std::none_of(clip->tracks.begin(), clip->tracks.end(), moves)) clip->tracks.push_back(track);
        }
        // Events are taken over all or none: an entry of its own replaces the whole list.
        if (!json.Has("events")) clip->events = like->events;
        last = std::max(last, like->length);
    }
    // Stable, so events at the same time keep the order in which they were written.
    std::stable_sort(clip->events.begin(), clip->events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
    clip->length = std::clamp(json["length"].Float(last), SHORTEST, LONGEST);
    // With `like`, `last` includes the other clip's length, so a shorter version of it would be
    // reported here; hence the check is left to clips that stand alone.
    if (json["length"].IsNumber() && last > clip->length + 0.0005f && !like)
        problems.push_back(Where(json["length"]) + "\"" + clip->name +
                           "\" has keys or events behind its end");
    return clip;
}

}  // namespace engine
