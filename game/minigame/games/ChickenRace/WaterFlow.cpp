/*
 * Moves drops along an arc and stretches a sprite between neighbours, so that they look like one
 * stream. After Init and GenerateStart, OnFrame adds a drop at the source every eleventh frame,
 * moves the drops and removes those that fell too low. GenerateStop ends the stream at once and
 * destroys the sprites.
 */
#include "game/minigame/games/ChickenRace/WaterFlow.h"

#include <algorithm>
#include <ranges>

#include "engine/base/Numbers.h"

namespace game::chickenrace {
namespace {

constexpr int32_t INTERVAL = 10;  // frames without a new drop
constexpr Vec3 START_MOVE{5.5f, 2.0f};
constexpr float DRAG = 0.01f, GRAVITY = 0.3f, LOWEST = -500.0f;
constexpr float PICTURE_ANGLE = 50.0f;  // the picture's stream runs down to the right by so much
constexpr int32_t OVERLAP = 75;

}  // namespace

void WaterFlow::Init(GameObject& parent, GameObject& resource) {
    _points.clear();
    _parent = &parent;
    _resourceObj = &resource;
}

void WaterFlow::GenerateStart(Vec3 pos, bool flip) {
    _generatePos = pos;
    _generateFlip = flip;
    _generate = true;
}

void WaterFlow::GenerateStop() {
    for (const Point& point : _points)
        if (point.sprite) point.sprite->gameObject().Destroy();
    _points.clear();
    _generate = false;
}

void WaterFlow::PointGenerate(Vec3 pos, bool flip) {
    auto* sprite = _resourceObj->Clone(_parent.get())->GetComponent<SpriteWidget>();
    sprite->transform().SetLocalPosition(pos);
    sprite->gameObject().SetActive(true);
    if (flip) sprite->SetFlip(UIBasicSprite::Flip::VERTICALLY);
    _points.push_back({sprite, pos, START_MOVE * Vec3(flip ? -1.0f : 1.0f, 1.0f), flip});
}

void WaterFlow::OnFrame() {
    if (_generate && ++_generateInterval > INTERVAL) {
        PointGenerate(_generatePos, _generateFlip);
        _generateInterval = 0;
    }
    Vec3 from = _generatePos;
    // From the newest drop to the oldest: from begins at the source and is then the end of the
    // piece before, so the pieces join up.
    for (Point& point : std::views::reverse(_points)) {
        point.move.x += point.move.x > 0.0f ? -DRAG : DRAG;
        // The upward 2.0 is down to 0.2 after six frames; from the seventh on the drop falls.
        point.move.y -= GRAVITY;
        point.pos += point.move;
        if (point.pos.y < LOWEST) {
            point.sprite->gameObject().Destroy();
            continue;
        }
        const Vec3 way = point.pos - from;
        const float angle =
            static_cast<float>(Atan2(static_cast<double>(way.y), static_cast<double>(way.x))) * 180.0f / PI;
        // Undoes the slope inside the picture: for a way straight to the right, angle 0, the
        // sprite is turned by 50. A flipped picture slopes the other way, hence the sign.
        point.sprite->transform().SetLocalAngles(
            {0.0f, 0.0f, angle + (point.flip ? -PICTURE_ANGLE : PICTURE_ANGLE)});
        point.sprite->transform().SetLocalPosition(from + way * 0.5f);
        const int32_t size = ToInt(static_cast<double>(Length(way))) + OVERLAP;
        point.sprite->SetSize(size, size);
        from = point.pos;
    }
    // Erased after the loop, since erasing inside it would invalidate the iterators. The test has
    // to match the one above, which destroyed the sprites.
    std::erase_if(_points, [](const Point& point) { return point.pos.y < LOWEST; });
}

}  // namespace game::chickenrace
