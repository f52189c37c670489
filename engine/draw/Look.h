// The looks that a material can have: one shader file each, all listed in one table.
#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string_view>

namespace engine {

enum class Blend : uint8_t { ALPHA, MULTIPLY, SOLID };
enum class StencilUse : uint8_t { NONE, WRITE, INSIDE };  // WRITE draws no colour

struct LookParameter {
    std::string_view name;
    float first = 0.0f;
};

inline constexpr int MAX_LOOK_VALUES = 8;
inline constexpr int MAX_EXTRA_TEXTURES = 3;

struct Look {
    std::string_view name;
    std::string_view file;  // assets/shader/<file>.glsl
    Blend blend = Blend::ALPHA;
    float add = 0.0f;      // 1: adds to what is behind it, 0: covers it
    bool doubled = false;  // the tint counts twice
    bool opaque = false;   // drawn first, and hides what is behind it in space
    bool lit = false;
    bool untextured = false;
    int queue = 3000;  // among equal sorting orders
    StencilUse stencil = StencilUse::NONE;
    std::array<LookParameter, MAX_LOOK_VALUES> values{};
    std::array<std::string_view, MAX_EXTRA_TEXTURES> textures{};  // beside "_MainTex"
    std::string_view texturedFile{};  // instead of `file` when the material has one of them
};

const Look* FindLook(std::string_view name);  // null when there is none
const Look& PlainLook();

}  // namespace engine
