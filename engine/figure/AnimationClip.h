// What moves in a figure over some time, and the events on the way. Read from text; see
// assets/figure/README.md.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class Json;

enum class ClipProperty : uint8_t { AT, ANGLE, SCALE, COLOR, ALPHA, SPRITE, ACTIVE, ORDER, FIELD };
enum class ClipEase : uint8_t { SMOOTH, LINEAR, HOLD, IN, OUT, BACK };

struct ClipKey {
    float time = 0.0f;
    Vec4 value;  // as many of its numbers as the property has
    std::string text;
    ClipEase ease = ClipEase::SMOOTH;
};

// One property of one part. Keys are in the order of time; there is at least one.
struct ClipTrack {
    std::string part;       // name or path below the root; empty for the root
    std::string component;  // of a FIELD
    std::string field;
    ClipProperty property = ClipProperty::AT;
    std::vector<ClipKey> keys;

    Vec4 At(float time) const;
    const std::string& TextAt(float time) const;
    bool IsStepped() const { return property >= ClipProperty::SPRITE && property <= ClipProperty::ORDER; }
    bool Moves(const ClipTrack& other) const {
        return part == other.part && property == other.property && component == other.component &&
               field == other.field;
    }
};

struct ClipEvent {
    float time = 0.0f;
    std::string operation;
    int32_t number = 0;
};

struct AnimationClip {
    std::string name;
    float length = 0.0f;  // above 0
    bool loop = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;

    // Null when the text is damaged; `problems` then says where.
    static std::shared_ptr<const AnimationClip> Parse(std::string name, std::string_view text,
                                                      std::vector<std::string>* problems = nullptr);
    // `like` is the clip that it takes over from, if any.
    static std::shared_ptr<const AnimationClip> Read(std::string name, const Json& json,
                                                     const AnimationClip* like,
                                                     std::vector<std::string>& problems);

    // Seconds since the start to a time within the clip: loops begin anew, others stay at their end.
    float Wrap(double seconds) const;
};

// What the event of a bare number calls.
inline constexpr std::string_view EVENT_OPERATION = "OnEventAction";

// "#RRGGBB" or "#RRGGBBAA"; false for anything else.
bool ParseColor(std::string_view text, Color& color);

}  // namespace engine
