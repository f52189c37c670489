#include "engine/figure/Skin.h"

#include <algorithm>

namespace engine {
namespace {

float SquareDistance(Vec2 point, Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    const float length = Dot(way, way);
    const float t = length > 0.0f ? std::clamp(Dot(point - from, way) / length, 0.0f, 1.0f) : 0.0f;
    const Vec2 off = point - (from + way * t);
    return Dot(off, off);
}

}  // namespace

std::vector<SkinPoint> SkinShape::MakePoints(Rect drawn) const {
    std::vector<SkinPoint> points;
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            SkinPoint point;
            point.share = {static_cast<float>(column) / static_cast<float>(columns),
                           static_cast<float>(row) / static_cast<float>(rows)};
            point.place = {drawn.x + point.share.x * drawn.width, drawn.y + point.share.y * drawn.height};
            float sum = 0.0f;
            for (const SkinBone& bone : bones) {
                const float distance =
                    SquareDistance(point.place, bone.rest.Translation().xy(), bone.tip.xy());
                point.weights.push_back(1.0f / ((distance + 1.0f) * (distance + 1.0f)));
                sum += point.weights.back();
            }
            for (float& weight : point.weights) weight /= sum;
            points.push_back(std::move(point));
        }
    }
    return points;
}

void SkinShape::Bend(std::span<const SkinPoint> points, std::span<const Mat4> now,
                     std::vector<Vec3>& places) const {
    std::vector<Mat4> ways;
    for (size_t i = 0; i < bones.size() && i < now.size(); ++i)
        ways.push_back(now[i] * bones[i].rest.Inverse());
    places.resize(points.size());
    for (size_t p = 0; p < points.size(); ++p) {
        Vec3 place;
        for (size_t i = 0; i < ways.size(); ++i)
            place += ways[i].Point(points[p].place) * points[p].weights[i];
        places[p] = place;
    }
}

}  // namespace engine
