// Points, colours, rectangles and matrices: plain values in single precision.
#pragma once
#include <cstdint>

namespace engine {

struct Vec2 {
    float x = 0.0f, y = 0.0f;
    friend bool operator==(const Vec2&, const Vec2&) = default;
};

struct Vec3 {
    float x = 0.0f, y = 0.0f, z = 0.0f;
    constexpr Vec3() = default;
    constexpr Vec3(float x_, float y_, float z_ = 0.0f) : x(x_), y(y_), z(z_) {}
    constexpr Vec3(Vec2 v, float z_ = 0.0f) : x(v.x), y(v.y), z(z_) {}
    constexpr Vec2 xy() const { return {x, y}; }
    friend bool operator==(const Vec3&, const Vec3&) = default;
};

struct Vec4 {
    float x = 0.0f, y = 0.0f, z = 0.0f, w = 0.0f;
    friend bool operator==(const Vec4&, const Vec4&) = default;
};

// Red, green, blue and alpha from 0 to 1.
struct Color {
    float r = 1.0f, g = 1.0f, b = 1.0f, a = 1.0f;
    static constexpr Color Rgb(uint32_t rrggbb, float alpha = 1.0f) {
        return {static_cast<float>(rrggbb >> 16 & 255) / 255.0f,
                static_cast<float>(rrggbb >> 8 & 255) / 255.0f, static_cast<float>(rrggbb & 255) / 255.0f,
                alpha};
    }
    friend bool operator==(const Color&, const Color&) = default;
};

// x, y is the lower left corner.
struct Rect {
    float x = 0.0f, y = 0.0f, width = 0.0f, height = 0.0f;
    constexpr bool Contains(Vec2 p) const {
        return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height;
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
constexpr Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
constexpr Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
constexpr Vec2 operator/(Vec2 a, float s) { return {a.x / s, a.y / s}; }
constexpr Vec2& operator+=(Vec2& a, Vec2 b) { return a = a + b; }
constexpr Vec2& operator-=(Vec2& a, Vec2 b) { return a = a - b; }

constexpr Vec3 Scale(float all) { return {all, all, all}; }  // the same on every axis
constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
constexpr Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
constexpr Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
constexpr Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
constexpr Vec3 operator/(Vec3 a, float s) { return {a.x / s, a.y / s, a.z / s}; }
constexpr Vec3& operator+=(Vec3& a, Vec3 b) { return a = a + b; }
constexpr Vec3& operator-=(Vec3& a, Vec3 b) { return a = a - b; }

constexpr Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
float Length(Vec2 v);
float Length(Vec3 v);
Vec2 Normalized(Vec2 v);  // zero stays zero
Vec3 Normalized(Vec3 v);

constexpr float Lerp(float a, float b, float t) { return a + (b - a) * t; }  // t is not clamped
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
constexpr Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

struct Ray {
    Vec3 origin, direction;  // the direction has length 1
};

// Column-major: m[column][row], so that it can be given to a shader as it is. Points are columns: M * p.
struct Mat4 {
    float m[4][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    static Mat4 Translation(Vec3 offset);
    static Mat4 Scale(Vec3 scale);
    static Mat4 Rotation(Vec3 degrees);  // applied z, x, y; left-handed, z away from the viewer
    static Mat4 Transform(Vec3 position, Vec3 degrees, Vec3 scale);
    static Mat4 Orthographic(float halfWidth, float halfHeight, float nearPlane, float farPlane);
    static Mat4 Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane);

    Vec3 Point(Vec3 p) const;      // with the perspective division, which a w of 0 leaves out
    Vec3 Direction(Vec3 d) const;  // without the translation
    Vec4 Multiply(Vec4 v) const;
    Vec3 Translation() const { return {m[3][0], m[3][1], m[3][2]}; }
    // An axis that the matrix has flattened to nothing gives 0 there, never NaN.
    Mat4 Inverse() const;
    friend bool operator==(const Mat4&, const Mat4&) = default;
};
Mat4 operator*(const Mat4& a, const Mat4& b);

}  // namespace engine
