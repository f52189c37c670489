/*
 * Lengths, normalizing, building, applying and inverting the column-major matrices. The builders
 * start from the identity that a new Mat4 holds and write only the cells that differ. Points and
 * directions both go through Multiply, with w as 1 or 0, so that a translation moves points alone.
 * Inverse has two ways: matrices with a projection go straight to the elimination in InvertFull,
 * while affine ones first get their flattened axes filled in.
 */
#include "engine/base/Vector.h"

#include <cmath>

#include "engine/base/Numbers.h"

namespace engine {

float Length(Vec2 v) { return std::sqrt(Dot(v, v)); }
float Length(Vec3 v) { return std::sqrt(Dot(v, v)); }

Vec2 Normalized(Vec2 v) {
    float length = Length(v);
    // The comparison also catches NaN, and lengths so small that their squares underflow: (1e-30,
    // 0) gives zero instead of a division by 0.
    return length > 0.0f ? v / length : Vec2{};
}

Vec3 Normalized(Vec3 v) {
    float length = Length(v);
    return length > 0.0f ? v / length : Vec3{};
}

Mat4 Mat4::Translation(Vec3 offset) {
    Mat4 r;
    r.m[3][0] = offset.x, r.m[3][1] = offset.y, r.m[3][2] = offset.z;
    return r;
}

Mat4 Mat4::Scale(Vec3 scale) {
    Mat4 r;
    r.m[0][0] = scale.x, r.m[1][1] = scale.y, r.m[2][2] = scale.z;
    return r;
}

Mat4 Mat4::Rotation(Vec3 degrees) {
    float sx = SinDegrees(degrees.x), cx = CosDegrees(degrees.x);
    float sy = SinDegrees(degrees.y), cy = CosDegrees(degrees.y);
    float sz = SinDegrees(degrees.z), cz = CosDegrees(degrees.z);
    // With z = 90 the x axis turns to +y; with y = 90 the z axis turns to +x; with x = 90 the z
    // axis turns to -y.
    Mat4 r;  // Ry * Rx * Rz
    r.m[0][0] = cy * cz + sy * sx * sz, r.m[1][0] = -cy * sz + sy * sx * cz, r.m[2][0] = sy * cx;
    r.m[0][1] = cx * sz, r.m[1][1] = cx * cz, r.m[2][1] = -sx;
    r.m[0][2] = -sy * cz + cy * sx * sz, r.m[1][2] = sy * sz + cy * sx * cz, r.m[2][2] = cy * cx;
    return r;
}

Mat4 Mat4::Transform(Vec3 position, Vec3 degrees, Vec3 scale) {
    Mat4 r;
    if (degrees != Vec3()) r = Rotation(degrees);
    float s[3] = {scale.x, scale.y, scale.z};
    // Scaling the columns equals Rotation * Scale without a matrix product. The scale thus acts
    // first, along the object's own axes, and the position isn't scaled.
    for (int c = 0; c < 3; ++c)
        for (int row = 0; row < 3; ++row) r.m[c][row] *= s[c];
    r.m[3][0] = position.x, r.m[3][1] = position.y, r.m[3][2] = position.z;
    return r;
}

Mat4 Mat4::Orthographic(float halfWidth, float halfHeight, float nearPlane, float farPlane) {
    Mat4 r;
    r.m[0][0] = 1.0f / halfWidth;
    r.m[1][1] = 1.0f / halfHeight;
    // Depth runs from -1 at the near plane to 1 at the far one: planes 1 and 3 give z * 1 - 2, so
    // 1 becomes -1 and 3 becomes 1.
    r.m[2][2] = 2.0f / (farPlane - nearPlane);
    r.m[3][2] = -(farPlane + nearPlane) / (farPlane - nearPlane);
    return r;
}

Mat4 Mat4::Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane) {
    float f = CosDegrees(verticalDegrees * 0.5f) / SinDegrees(verticalDegrees * 0.5f);
    Mat4 r;
    r.m[0][0] = f / aspect;
    r.m[1][1] = f;
    r.m[2][2] = (farPlane + nearPlane) / (farPlane - nearPlane);
    // w becomes the point's z, and the division by it makes far things small. The identity's 1 in
    // m[3][3] has to go, or w would be z + 1. With planes 1 and 3, z = 3 gives (2 * 3 - 3) / 3 =
    // 1.
    r.m[2][3] = 1.0f;
    r.m[3][2] = -2.0f * farPlane * nearPlane / (farPlane - nearPlane);
    r.m[3][3] = 0.0f;
    return r;
}

Vec4 Mat4::Multiply(Vec4 v) const {
    return {m[0][0] * v.x + m[1][0] * v.y + m[2][0] * v.z + m[3][0] * v.w,
            m[0][1] * v.x + m[1][1] * v.y + m[2][1] * v.z + m[3][1] * v.w,
            m[0][2] * v.x + m[1][2] * v.y + m[2][2] * v.z + m[3][2] * v.w,
            m[0][3] * v.x + m[1][3] * v.y + m[2][3] * v.z + m[3][3] * v.w};
}

Vec3 Mat4::Point(Vec3 p) const {
    Vec4 r = Multiply({p.x, p.y, p.z, 1.0f});
    if (r.w == 1.0f || r.w == 0.0f) return {r.x, r.y, r.z};
    return {r.x / r.w, r.y / r.w, r.z / r.w};
}

Vec3 Mat4::Direction(Vec3 d) const {
    Vec4 r = Multiply({d.x, d.y, d.z, 0.0f});
    return {r.x, r.y, r.z};
}

// Column c of the result is a applied to column c of b, so a * b applies b first and then a.
Mat4 operator*(const Mat4& a, const Mat4& b) {
    Mat4 r;
    for (int c = 0; c < 4; ++c)
        for (int row = 0; row < 4; ++row)
            r.m[c][row] = a.m[0][row] * b.m[c][0] + a.m[1][row] * b.m[c][1] + a.m[2][row] * b.m[c][2] +
                          a.m[3][row] * b.m[c][3];
    return r;
}

namespace {

bool IsAffine(const Mat4& a) {
    return a.m[0][3] == 0.0f && a.m[1][3] == 0.0f && a.m[2][3] == 0.0f && a.m[3][3] == 1.0f;
}

// Gauss-Jordan; false when the matrix has no inverse.
bool InvertFull(const Mat4& a, Mat4& out) {
    // Rows first here, unlike Mat4: the matrix on the left, the identity on the right. Steps that
    // turn the left half into the identity turn the right half into the inverse.
    double w[4][8] = {};
    for (int r = 0; r < 4; ++r) {
        for (int c = 0; c < 4; ++c) w[r][c] = a.m[c][r];
        w[r][4 + r] = 1.0;
    }
    for (int i = 0; i < 4; ++i) {
        // The largest remaining value of the column becomes the divisor. This keeps rounding
        // errors small and copes with a 0 on the diagonal.
        int pivot = i;
        for (int r = i + 1; r < 4; ++r)
            if (std::abs(w[r][i]) > std::abs(w[pivot][i])) pivot = r;
        if (std::abs(w[pivot][i]) < 1e-30) return false;
        for (int c = 0; c < 8; ++c) std::swap(w[i][c], w[pivot][c]);
        // Copied first, since the loop overwrites w[i][i] with 1 while the rest of the row still
        // needs the old value.
        double d = w[i][i];
        for (int c = 0; c < 8; ++c) w[i][c] /= d;
        for (int r = 0; r < 4; ++r) {
            double f = r == i ? 0.0 : w[r][i];
            if (f != 0.0)
                for (int c = 0; c < 8; ++c) w[r][c] -= f * w[i][c];
        }
    }
    for (int r = 0; r < 4; ++r)
        for (int c = 0; c < 4; ++c) out.m[c][r] = static_cast<float>(w[r][4 + c]);
    return true;
}

}  // namespace

Mat4 Mat4::Inverse() const {
    Mat4 out;
    if (!IsAffine(*this)) return InvertFull(*this, out) ? out : Mat4();
    // A flattened axis is replaced by the direction that the other two leave free, inverted, and its row
    // zeroed.
    Vec3 axis[3];
    bool flat[3];
    for (int i = 0; i < 3; ++i) {
        axis[i] = {m[i][0], m[i][1], m[i][2]};
        // This is a squared length, so axes shorter than about 1e-15 count as flat. The flags are
        // kept because the axes themselves are overwritten below.
        flat[i] = Dot(axis[i], axis[i]) < 1e-30f;
    }
    const Vec3 units[3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    for (int i = 0; i < 3; ++i) {
        if (!flat[i]) continue;
        // References, so an axis filled in an earlier round counts as standing here. With scale
        // (0, 0, 2), the x axis is made from z alone, then y from z and the new x.
        const Vec3 &a = axis[(i + 1) % 3], &b = axis[(i + 2) % 3];
        bool aStands = Dot(a, a) >= 1e-30f, bStands = Dot(b, b) >= 1e-30f;
        if (aStands && bStands) {
            axis[i] = Normalized(Cross(Normalized(a), Normalized(b)));
        } else if (aStands || bStands) {
            Vec3 n = Normalized(aStands ? a : b);
            // A unit far enough from n for a usable cross product: if |n.x| is at least 0.6, |n.y|
            // is at most 0.8.
            const Vec3& unit = std::abs(n.x) < 0.6f ? units[0] : units[1];
            axis[i] = Normalized(Cross(n, unit));
        } else {
            axis[i] = units[i];
        }
    }
    Mat4 filled;
    for (int i = 0; i < 3; ++i)
        filled.m[i][0] = axis[i].x, filled.m[i][1] = axis[i].y, filled.m[i][2] = axis[i].z;
    filled.m[3][0] = m[3][0], filled.m[3][1] = m[3][1], filled.m[3][2] = m[3][2];
    if (!InvertFull(filled, out)) return Mat4();
    // Row i yields coordinate i of the result, its translation included. For scale (2, 0, 1), the
    // point (4, 5, 6) comes back as (2, 0, 6).
    for (int i = 0; i < 3; ++i)
        if (flat[i])
            for (int c = 0; c < 4; ++c) out.m[c][i] = 0.0f;
    return out;
}

}  // namespace engine
