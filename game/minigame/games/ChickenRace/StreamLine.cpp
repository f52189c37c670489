/*
 * Keeps a pool of line sprites that appear on an arc and rush back along z. Exec, once a frame,
 * makes as many new lines as density asks for, then moves, fades in and retires the running ones.
 * Init has to come first, as Generate copies its sprite.
 */
#include "game/minigame/games/ChickenRace/StreamLine.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/kernel/Time.h"
#include "game/core/Chance.h"

namespace game::chickenrace {
namespace {

constexpr float FROM_ANGLE = -20.0f, TO_ANGLE = 200.0f;  // none under the road
constexpr float SPEED = 150.0f;                          // a frame
constexpr float LIFE = 0.5f, FADE_IN = 2.0f, ALPHA = 0.75f;

}  // namespace

void StreamLine::Init(GameObject& parent, SpriteWidget& resource) {
    _parent = &parent;
    _resourceObj = &resource;
    _generateInterval = 1.0f;
}

void StreamLine::Exec(float startZ) {
    // The countdown carries fractions over: at density 0.25 a line comes every fourth frame; at 5
    // it falls from 1 to -4 and five come. Generate may grow _stats, so it has to run before the
    // loop below, not inside it.
    for (_generateInterval -= density; _generateInterval <= 0.0f; _generateInterval += 1.0f) Generate(startZ);
    for (LineStat& line : _stats) {
        if (!line.active) continue;
        Transform& place = line.sprite->transform();
        place.SetLocalPosition(place.LocalPosition() - Vec3(0.0f, 0.0f, SPEED * speedRatio));
        // Fading and life go by seconds, movement by frames: alpha reaches 0.75 after 0.375 s of
        // the 0.5 s.
        line.sprite->SetAlpha(std::min(line.sprite->Alpha() + FADE_IN * Time::Delta(), ALPHA));
        line.counter += Time::Delta();
        if (line.counter <= LIFE) continue;
        line.active = false;
        line.sprite->SetAlpha(0.0f);
    }
}

void StreamLine::Generate(float startZ) {
    const float angle = Chance().Float(FROM_ANGLE, TO_ANGLE);
    const double radians = static_cast<double>(angle * PI / 180.0f);
    auto idle = std::ranges::find(_stats, false, &LineStat::active);
    if (idle == _stats.end()) {
        _stats.push_back(
            {.sprite = _resourceObj->gameObject().Clone(_parent.get())->GetComponent<SpriteWidget>()});
        // push_back invalidates the old end iterator, so the new line is looked up again.
        idle = std::prev(_stats.end());
    }
    idle->active = true;
    idle->counter = 0.0f;
    SpriteWidget& sprite = *idle->sprite;
    sprite.SetAlpha(0.0f);
    sprite.transform().SetLocalPosition({GENERATE_RADIUS * static_cast<float>(Cos(radians)),
                                         GENERATE_RADIUS * static_cast<float>(Sin(radians)), startZ});
    sprite.transform().SetLocalAngles({-angle, 90.0f, 0.0f});
    sprite.gameObject().SetActive(true);
}

}  // namespace game::chickenrace
