// A sprite that bends with bones: a grid of points over it, each following the bones that are near.
#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

struct SkinBone {
    std::string name;
    Mat4 rest;  // from the bone's space into that of the sprite, as the figure was drawn
    Vec3 tip;   // where the next bone begins, in the sprite's space
};

struct SkinPoint {
    Vec2 place;                  // at rest, in the sprite's space
    Vec2 share;                  // 0..1 across the drawn part of the sprite, from the lower left
    Vec2 center;                 // the nearest point of the line through the bones, where they form one
    std::vector<float> weights;  // a number a bone, 1 together
};

struct SkinShape {
    std::vector<SkinBone> bones;
    int columns = 2, rows = 24;

    // Row after row from below, columns + 1 points each.
    std::vector<SkinPoint> MakePoints(Rect drawn) const;
    // `now` leads from each bone's present space into that of the sprite.
    void Bend(std::span<const SkinPoint> points, std::span<const Mat4> now, std::vector<Vec3>& places) const;
};

}  // namespace engine
