#include "engine/figure/Particles.h"

#include <algorithm>

#include "engine/figure/AnimationClip.h"

namespace engine {
namespace {

Range ReadRange(const Json& json) {
    return json.IsList() ? Range(json[0].Float(), json[1].Float()) : Range(json.Float());
}

Vec3 ReadPoint(const Json& json, float otherwise = 0.0f) {
    return {json[0].Float(otherwise), json[1].Float(otherwise), json[2].Float(otherwise)};
}

}  // namespace

ParticleSettings ReadParticles(const Json& json, std::vector<std::string>& problems) {
    ParticleSettings settings;
    settings.shape = ParticleSettings::Shape::POINT;
    settings.lifetime = 1.0f;
    settings.speed = 100.0f;
    settings.size = 20.0f;
    const auto fail = [&](const Json& where, const std::string& what) {
        problems.push_back("line " + std::to_string(where.Line()) + ": " + what);
    };
    const auto color = [&](const Json& text, Color& into) {
        if (!ParseColor(text.Text(), into)) fail(text, "a colour is \"#RRGGBB\" or \"#RRGGBBAA\"");
    };
    for (const auto& [key, value] : json.Entries()) {
        if (key == "sprite") continue;
        if (key == "duration") {
            settings.duration = std::max(0.01f, value.Float());
        } else if (key == "loop") {
            settings.loop = value.Bool();
        } else if (key == "play") {
            settings.playOnEnable = value.Bool();
        } else if (key == "delay") {
            settings.delay = value.Float();
        } else if (key == "rate") {
            settings.rate = std::clamp(value.Float(), 0.0f, 10000.0f);
        } else if (key == "bursts") {
            for (const auto& [none, burst] : value.Entries())
                settings.bursts.push_back({burst[0].Float(), std::clamp(burst[1].Int(), 0, 10000)});
        } else if (key == "maximum") {
            settings.maximum = std::clamp(value.Int(), 1, 10000);
        } else if (key == "shape") {
            constexpr std::string_view SHAPES[] = {"point", "cone", "circle", "box"};
            const auto found = std::ranges::find(SHAPES, value.Text());
            if (found == std::end(SHAPES))
                fail(value, "a shape is point, cone, circle or box");
            else
                settings.shape = static_cast<ParticleSettings::Shape>(found - std::begin(SHAPES));
        } else if (key == "even") {
            settings.even = value.Bool();
        } else if (key == "trail") {
            settings.trail = value.Float();
        } else if (key == "angle") {
            settings.angle = value.Float();
        } else if (key == "radius") {
            settings.radius = value.Float();
        } else if (key == "box") {
            settings.box = ReadPoint(value);
        } else if (key == "turn") {
            settings.shapeAngles = value.IsList() ? ReadPoint(value) : Vec3(0.0f, 0.0f, value.Float());
        } else if (key == "life") {
            settings.lifetime = ReadRange(value);
        } else if (key == "speed") {
            settings.speed = ReadRange(value);
        } else if (key == "size") {
            settings.size = ReadRange(value);
        } else if (key == "rotation") {
            settings.rotation = ReadRange(value);
        } else if (key == "spin") {
            settings.spin = ReadRange(value);
        } else if (key == "color") {
            color(value.IsList() ? value[0] : value, settings.color);
            settings.otherColor = settings.color;
            if (value.IsList()) color(value[1], settings.otherColor);
        } else if (key == "gravity") {
            settings.gravity = value.IsList() ? ReadPoint(value) : Vec3(0.0f, value.Float());
        } else if (key == "drag") {
            settings.drag = value.Float();
        } else if (key == "colors") {
            for (const auto& [none, entry] : value.Entries()) {
                settings.colorOverLife.emplace_back(entry[0].Float(), Color());
                color(entry[1], settings.colorOverLife.back().second);
            }
        } else if (key == "sizes") {
            for (const auto& [none, entry] : value.Entries())
                settings.sizeOverLife.push_back({entry[0].Float(), entry[1].Float()});
        } else if (key == "world") {
            settings.worldSpace = value.Bool();
        } else if (key == "simulationSpeed") {
            settings.simulationSpeed = value.Float();
        } else if (key == "pivot") {
            settings.pivot = ReadPoint(value).xy();
        } else if (key == "frames") {
            settings.columns = std::clamp(value[0].Int(1), 1, 64);
            settings.rows = std::clamp(value[1].Int(1), 1, 64);
        } else {
            fail(value, "particles have no \"" + key + "\"");
        }
    }
    return settings;
}

}  // namespace engine
