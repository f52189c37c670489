#include "engine/figure/Skin.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"

namespace engine {
namespace {

float SquareDistance(Vec2 point, Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    const float length = Dot(way, way);
    const float t = length > 0.0f ? std::clamp(Dot(point - from, way) / length, 0.0f, 1.0f) : 0.0f;
    const Vec2 off = point - (from + way * t);
    return Dot(off, off);
}

// Whether each bone begins where the last one ends: an ear, a tail, an arm.
bool IsChain(const std::vector<SkinBone>& bones) {
    for (size_t i = 0; i + 1 < bones.size(); ++i)
        if (bones[i].tip != bones[i + 1].rest.Translation() || bones[i].tip == bones[i].rest.Translation())
            return false;
    return bones.size() > 1;
}

// Along a chain only the way along it counts, so that both edges of the sprite bend evenly. Around each joint
// one bone gives way to the next over most of the shorter one's length.
std::vector<float> ChainWeights(const std::vector<SkinBone>& bones, Vec2 point) {
    const auto origin = [&](size_t i) { return bones[i].rest.Translation().xy(); };
    std::vector<float> lengths, weights(bones.size(), 0.0f);
    for (size_t i = 0; i + 1 < bones.size(); ++i) lengths.push_back(Length(origin(i + 1) - origin(i)));
    lengths.push_back(lengths.back());
    float rest = 1.0f;
    for (size_t i = 1; i < bones.size(); ++i) {
        // Across the joint, half way between the directions of its bones.
        const Vec2 before = Normalized(origin(i) - origin(i - 1));
        const Vec2 after = i + 1 < bones.size() ? Normalized(origin(i + 1) - origin(i)) : before;
        const float along = Dot(point - origin(i), Normalized(before + after));
        const float reach = 0.8f * std::min(lengths[i - 1], lengths[i]);
        const float t = std::clamp(0.5f + 0.5f * along / reach, 0.0f, 1.0f);
        const float share = t * t * (3.0f - 2.0f * t);
        weights[i - 1] = rest * (1.0f - share);
        rest *= share;
    }
    weights.back() = rest;
    return weights;
}

// The nearest point of the line through the bones, which goes on straight at both ends.
Vec2 Center(const std::vector<SkinBone>& bones, Vec2 point) {
    Vec2 best = point;
    float nearest = -1.0f;
    for (size_t i = 0; i + 1 < bones.size(); ++i) {
        const Vec2 from = bones[i].rest.Translation().xy(), way = bones[i + 1].rest.Translation().xy() - from;
        float t = Dot(point - from, way) / Dot(way, way);
        if (i > 0) t = std::max(t, 0.0f);
        if (i + 2 < bones.size()) t = std::min(t, 1.0f);
        const Vec2 center = from + way * t, off = point - center;
        if (nearest >= 0.0f && Dot(off, off) >= nearest) continue;
        nearest = Dot(off, off);
        best = center;
    }
    return best;
}

std::vector<float> NearWeights(const std::vector<SkinBone>& bones, Vec2 point) {
    std::vector<float> weights;
    float sum = 0.0f;
    for (const SkinBone& bone : bones) {
        const float distance = SquareDistance(point, bone.rest.Translation().xy(), bone.tip.xy());
        weights.push_back(1.0f / ((distance + 1.0f) * (distance + 1.0f)));
        sum += weights.back();
    }
    for (float& weight : weights) weight /= sum;
    return weights;
}

}  // namespace

std::vector<SkinPoint> SkinShape::MakePoints(Rect drawn) const {
    std::vector<SkinPoint> points;
    const bool isChain = IsChain(bones);
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            SkinPoint point;
            point.share = {static_cast<float>(column) / static_cast<float>(columns),
                           static_cast<float>(row) / static_cast<float>(rows)};
            point.place = {drawn.x + point.share.x * drawn.width, drawn.y + point.share.y * drawn.height};
            point.weights = isChain ? ChainWeights(bones, point.place) : NearWeights(bones, point.place);
            point.center = isChain ? Center(bones, point.place) : point.place;
            points.push_back(std::move(point));
        }
    }
    return points;
}

void SkinShape::Bend(std::span<const SkinPoint> points, std::span<const Mat4> now,
                     std::vector<Vec3>& places) const {
    // Each bone's way as a turn and what is left of it. Turns are mixed as angles, so that the sprite keeps
    // its width where it bends; only the line through the bones is mixed as points.
    struct Way {
        Mat4 whole;
        float turn;
        Vec2 x, y;  // what becomes of the axes before the turn
    };
    std::vector<Way> ways;
    for (size_t i = 0; i < bones.size() && i < now.size(); ++i) {
        const Mat4 whole = now[i] * bones[i].rest.Inverse();
        const Vec2 x{whole.m[0][0], whole.m[0][1]}, y{whole.m[1][0], whole.m[1][1]};
        float turn = static_cast<float>(Atan2(x.y, x.x));
        if (!ways.empty()) turn += 2.0f * PI * std::round((ways.back().turn - turn) / (2.0f * PI));
        const auto c = static_cast<float>(Cos(turn)), s = static_cast<float>(Sin(turn));
        ways.push_back(
            {whole, turn, {x.x * c + x.y * s, x.y * c - x.x * s}, {y.x * c + y.y * s, y.y * c - y.x * s}});
    }
    places.resize(points.size());
    for (size_t p = 0; p < points.size(); ++p) {
        const SkinPoint& point = points[p];
        const Vec2 out = point.place - point.center;
        Vec3 center;
        Vec2 off;
        float turn = 0.0f;
        for (size_t i = 0; i < ways.size(); ++i) {
            const float weight = point.weights[i];
            center += ways[i].whole.Point(point.center) * weight;
            off += (ways[i].x * out.x + ways[i].y * out.y) * weight;
            turn += ways[i].turn * weight;
        }
        const auto c = static_cast<float>(Cos(turn)), s = static_cast<float>(Sin(turn));
        places[p] = center + Vec3(off.x * c - off.y * s, off.x * s + off.y * c);
    }
}

}  // namespace engine
