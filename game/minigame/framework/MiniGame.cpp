/*
 * Finds a mini-game by the name of its scene and turns places between pixels of the glass and
 * pixels of the design screen, for a finger that plays. FingerOn goes from glass to design and Put
 * goes back; both measure from the middle with the same scale.
 */
#include "game/minigame/framework/MiniGame.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/widget/UIRoot.h"

namespace game {

const MiniGame* FindMiniGame(std::string_view name) {
    for (const MiniGame* one : MiniGames())
        if (one->scene.name == name) return one;
    return nullptr;
}

namespace {

// The design screen lies in the middle of the glass, as large as it can be.
struct Glass {
    explicit Glass(const Screen& screen)
        : size(static_cast<float>(screen.width), static_cast<float>(screen.height)),
          scale(std::min(size.x / UIRoot::DESIGN.x, size.y / UIRoot::DESIGN.y)) {}

    Vec2 size;
    float scale;  // pixels a design pixel
};

}  // namespace

Vec2 FingerOn(const Camera& camera, Vec3 place) { return FingerOn(camera.WorldToScreen(place).xy()); }

Vec2 FingerOn(Vec2 pixels) {
    const Glass glass(Phone::Current().GetScreen());
    return UIRoot::DESIGN * 0.5f + (pixels - glass.size * 0.5f) / glass.scale;
}

void PlayingFinger::Move(Phone& phone, const std::function<std::optional<Vec2>()>& finger) {
    std::optional<Vec2> at;
    // The finger may look at the game, so it is asked with its own phone at work.
    phone.Do([&] { at = finger(); });
    Put(phone, at);
}

void PlayingFinger::Move(std::optional<Vec2> at) { Put(Phone::Current(), at); }

void PlayingFinger::Put(Phone& phone, std::optional<Vec2> at) {
    if (at) {
        const Glass glass(phone.GetScreen());
        at = glass.size * 0.5f + (*at - UIRoot::DESIGN * 0.5f) * glass.scale;
    }
    // The last place tells the phase: from none to one begins, a different one moves, the same one
    // sends nothing, and from one to none ends where the finger last was.
    if (at && !m_at) phone.Finger(m_id, TouchPhase::BEGAN, *at);
    if (at && m_at && *at != *m_at) phone.Finger(m_id, TouchPhase::MOVED, *at);
    if (!at && m_at) phone.Finger(m_id, TouchPhase::ENDED, *m_at);
    m_at = at;
}

}  // namespace game
