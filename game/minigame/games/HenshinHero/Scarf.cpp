/*
 * Turns the finger's speed and the worth of letting go into the angle, colour and waving of a
 * strip of cloth. Blow, Follow and Wave return early until Draw has made the holder. Blow sets the
 * goal and the look, Follow keeps the cloth at the neck, and Wave moves it towards the goal, one
 * step a call.
 */
#include "game/minigame/games/HenshinHero/Scarf.h"

#include <algorithm>
#include <cmath>

#include "game/minigame/games/HenshinHero/City.h"
#include "game/minigame/legacy/Motion.h"

namespace game::henshinhero {
namespace {

constexpr int32_t PIECES = 8;
constexpr float LENGTH = 230.0f, HANGS = 74.0f, HIGHEST_LIFT = 1.45f;

Color ColorOf(Eva worth) {
    switch (worth) {
        case Eva::CRAZY: return Color::Rgb(0xFFD93B);
        case Eva::NICE: return Color::Rgb(0xFFF7E8);
        case Eva::OVER: return Color::Rgb(0xFF3B6B);
        default: return Color::Rgb(0x8FE3FF);
    }
}

}  // namespace

// The reset puts m_worth back to NONE, so the Blow at the end sees a change, colours the cloth and
// hides the tip.
void Scarf::Draw(GameObject& view, Order order) {
    Remove();
    *this = Scarf();
    m_holder = makeGameObject(view, "scarf");
    m_cloth = drawZaku(*m_holder, Picture("scarf"), PIECES, true, {.order = order});
    m_tip = drawZoomImage(m_cloth->gameObject(), Picture("hit"), {.at = {-LENGTH, 0}, .order = order + 1});
    Blow(0.0f, Eva::CHICKEN);
}

void Scarf::Blow(float speed, Eva worth) {
    if (!m_holder) return;
    m_goal = std::min(speed / BEST_FLICK, HIGHEST_LIFT);
    if (worth == m_worth) return;
    m_worth = worth;
    for (Strip::Section& section : m_cloth->sections) section.color = ColorOf(worth);
    const bool isStar = worth == Eva::CRAZY;
    swapSRSprite(*m_tip, Picture(isStar ? "hit" : "flame"));
    m_tip->gameObject().SetActive(isStar || worth == Eva::OVER);
}

void Scarf::Follow(Vec2 neck, float scale) {
    if (!m_holder) return;
    setObjectPos(*m_holder, Vec3(neck));
    m_holder->transform().SetLocalScale({scale, scale, 1.0f});
}

void Scarf::Wave() {
    if (!m_holder) return;
    const auto step = static_cast<float>(++m_step);
    m_lift = chuPos(m_lift, m_goal, 0.35f);
    // Lift 0 hangs at 74 degrees and 1 lies at 0; the highest goal, 1.45, tips it about 33 degrees
    // beyond.
    m_cloth->transform().SetLocalAngles({0, 0, HANGS * (1.0f - m_lift)});
    // Straight when it is right, in waves below, and flapping above.
    const float swing = 5.0f + 22.0f * std::abs(1.0f - m_lift), pace = m_goal > 1.1f ? 0.9f : 0.16f;
    for (size_t i = 0; i < m_cloth->sections.size(); ++i) {
        Strip::Section& section = m_cloth->sections[i];
        // Half the width is taken before both edges are overwritten, so the cloth keeps its width
        // step after step. Section 0 swings fully, section 7 by an eighth.
        const float along = 1.0f - static_cast<float>(i) / PIECES, half = (section.to - section.from) * 0.5f;
        const float middle = swing * along * std::sin(step * pace - along * 5.0f);
        section.from = middle - half, section.to = middle + half;
    }
    m_cloth->Changed();
    const float size = (m_worth == Eva::CRAZY ? 0.45f : 0.6f) * (1.0f + 0.2f * std::sin(step * 0.5f));
    m_tip->transform().SetLocalScale({size, size, 1.0f});
    m_tip->transform().SetLocalAngles({0, 0, m_worth == Eva::CRAZY ? step * 5.0f : 0.0f});
}

}  // namespace game::henshinhero
