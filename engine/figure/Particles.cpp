/*
 * Turns the JSON of one particle effect into a ParticleSettings. Keys are first checked against a
 * fixed list, then the settings are read one after another, with defaults and limits applied on
 * the way. Unknown keys, shapes and unreadable colours go into the caller's list with their line,
 * and reading carries on, so one pass can report several mistakes.
 */
#include "engine/figure/Particles.h"

#include <algorithm>

#include "engine/figure/AnimationClip.h"

namespace engine {
namespace {

// A key that is read below must stand here too, or its use is reported as a mistake.
constexpr std::string_view KEYS[] = {
    "sprite",   "duration", "loop",  "play",    "delay", "rate",   "bursts", "maximum", "shape",
    "even",     "trail",    "angle", "radius",  "box",   "turn",   "life",   "speed",   "size",
    "rotation", "spin",     "color", "gravity", "drag",  "colors", "sizes",  "world",   "simulationSpeed",
    "pivot",    "frames"};
// The place of a name becomes the ParticleSettings::Shape value, so the order must follow that
// enum: "circle" gives 2.
constexpr std::string_view SHAPES[] = {"point", "cone", "circle", "box"};

// A list such as [2, 5] gives both ends. `otherwise` counts only when the value is not a list.
Range ReadRange(const Json& json, float otherwise) {
    return json.IsList() ? Range(json[0].Float(), json[1].Float()) : Range(json.Float(otherwise));
}

Vec3 ReadPoint(const Json& json) { return {json[0].Float(), json[1].Float(), json[2].Float()}; }

}  // namespace

ParticleSettings ReadParticles(const Json& json, std::vector<std::string>& problems) {
    ParticleSettings settings;
    const auto fail = [&](const Json& where, const std::string& what) {
        problems.push_back("line " + std::to_string(where.Line()) + ": " + what);
    };
    const auto readColor = [&](const Json& text, Color& into) {
        if (!ParseColor(text.Text(), into)) fail(text, "a colour is \"#RRGGBB\" or \"#RRGGBBAA\"");
    };
    for (const auto& [key, value] : json.Entries())
        if (!std::ranges::count(KEYS, key)) fail(value, "particles have no \"" + key + "\"");

    // The floor keeps the duration above zero: 0 becomes 0.01.
    settings.duration = std::max(0.01f, json["duration"].Float(settings.duration));
    settings.loop = json["loop"].Bool(true);
    settings.playOnEnable = json["play"].Bool(true);
    settings.delay = json["delay"].Float();
    settings.rate = std::clamp(json["rate"].Float(settings.rate), 0.0f, 10000.0f);
    for (const auto& [none, burst] : json["bursts"].Entries())
        settings.bursts.push_back({burst[0].Float(), std::clamp(burst[1].Int(), 0, 10000)});
    settings.maximum = std::clamp(json["maximum"].Int(settings.maximum), 1, 10000);

    const auto shape = std::ranges::find(SHAPES, json["shape"].Text("point"));
    if (shape == std::end(SHAPES)) fail(json["shape"], "a shape is point, cone, circle or box");
    settings.shape = static_cast<ParticleSettings::Shape>(shape - std::begin(SHAPES));
    settings.even = json["even"].Bool();
    settings.angle = json["angle"].Float(settings.angle);
    settings.radius = json["radius"].Float(settings.radius);
    // Guarded, because ReadPoint would overwrite the default box even without the key.
    if (json.Has("box")) settings.box = ReadPoint(json["box"]);
    const Json& turn = json["turn"];
    // A lone number turns about z only: 90 gives (0, 0, 90).
    settings.shapeAngles = turn.IsList() ? ReadPoint(turn) : Vec3(0.0f, 0.0f, turn.Float());

    // These fallbacks stand here and replace whatever ParticleSettings starts with.
    settings.lifetime = ReadRange(json["life"], 1.0f);
    settings.speed = ReadRange(json["speed"], 100.0f);
    settings.size = ReadRange(json["size"], 20.0f);
    settings.rotation = ReadRange(json["rotation"], 0.0f);
    settings.spin = ReadRange(json["spin"], 0.0f);
    if (const Json& color = json["color"]; !color.IsNothing()) {
        readColor(color.IsList() ? color[0] : color, settings.color);
        // A single colour serves as both ends; only a list brings a second one.
        settings.otherColor = settings.color;
        if (color.IsList()) readColor(color[1], settings.otherColor);
    }
    // The entry is added before its colour is parsed, so one with a bad colour is reported but
    // still keeps its place.
    for (const auto& [none, entry] : json["colors"].Entries())
        readColor(entry[1], settings.colorOverLife.emplace_back(entry[0].Float(), Color()).second);
    for (const auto& [none, entry] : json["sizes"].Entries())
        settings.sizeOverLife.push_back({entry[0].Float(), entry[1].Float()});

    const Json& gravity = json["gravity"];
    settings.gravity = gravity.IsList() ? ReadPoint(gravity) : Vec3(0.0f, gravity.Float());
    settings.drag = json["drag"].Float();
    settings.trail = json["trail"].Float();
    settings.worldSpace = json["world"].Bool();
    settings.simulationSpeed = json["simulationSpeed"].Float(1.0f);
    settings.pivot = ReadPoint(json["pivot"]).xy();
    // Columns, then rows: [4, 2] is four by two, and without the key there is one frame.
    settings.columns = std::clamp(json["frames"][0].Int(1), 1, 64);
    settings.rows = std::clamp(json["frames"][1].Int(1), 1, 64);
    return settings;
}

}  // namespace engine
