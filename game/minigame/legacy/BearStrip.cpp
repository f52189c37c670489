/*
 * Opens a strip at the left or right edge, shows a sprite or a figure on it, and shuts it again.
 * One counter, m_step, drives both ways: OnFrame raises it to STEPS while Draw cuts a taller part
 * of the picture each time, and at the last step ShowBear runs once. Close only sets the flag and
 * removes the bear; OnFrame then counts down and destroys the object.
 */
#include "game/minigame/legacy/BearStrip.h"

#include <algorithm>

#include "engine/draw/SpriteMask.h"
#include "game/minigame/legacy/Draw.h"

namespace game {
namespace {

constexpr std::string_view STRIP = "Legacy/bear_strip";
constexpr Vec2 SIZE{527.0f, 297.0f};
constexpr float ABOVE_Y = 217.0f, BELOW_Y = 1167.0f;
constexpr float LEFT_X = -125.0f, RIGHT_X = 875.0f;  // beyond the design screen, for wide ones

}  // namespace

BearStrip* BearStrip::cutinZovuve(GameObject& ui, const Look& look) {
    const Vec2 at{look.isLeft ? LEFT_X : RIGHT_X, look.isAbove ? ABOVE_Y : BELOW_Y};
    auto* strip = makeGameObject(ui, "BearStrip", Vec3(at))->AddComponent<BearStrip>();
    strip->m_look = look;
    return strip;
}

void BearStrip::Close() {
    // Closing halfway runs back from the step reached: closed at step 5, the strip is gone 5
    // frames later.
    m_isClosing = true;
    if (m_bear) m_bear->Destroy();
}

void BearStrip::OnFrame() {
    if (m_isClosing) {
        if (--m_step <= 0) return gameObject().Destroy();
        Draw();
    } else if (m_step < STEPS) {
        ++m_step;
        Draw();
        if (m_step == STEPS) ShowBear();
    }
}

// It opens from its middle: the picture isn't squeezed.
void BearStrip::Draw() {
    // At step 8 of 16 the height is 148.5 of 297, and the part begins 74.25 below the picture's
    // top.
    const float height = SIZE.y * static_cast<float>(m_step) / STEPS;
    if (m_strip) m_strip->gameObject().Destroy();
    m_strip = drawZoomImage(gameObject(), STRIP,
                            {.pivot = Pivot::RIGHT,
                             .scale = {m_look.isLeft ? -1.0f : 1.0f, 1.0f},
                             .order = m_look.order,
                             .part = Rect{0.0f, (SIZE.y - height) * 0.5f, SIZE.x, height}});
}

void BearStrip::ShowBear() {
    // The look gives x on the screen, so the strip's own x is taken off: 575 on the right side
    // becomes -300.
    const Drawn how{.at = {m_look.at.x - objectPos(gameObject()).x, m_look.at.y},
                    .scale = m_look.scale,
                    .order = m_look.order + 1};
    if (m_look.figure.empty()) {
        m_bear = &drawZoomImage(gameObject(), m_look.bear, how)->gameObject();
    } else {
        m_bear = makeModel(gameObject(), m_look.figure, how);
    }
    if (!m_look.isCut || !m_bear) return;
    setSMask(*m_bear);
    GameObject* window = makeGameObject(*m_strip->transform().gameObject().Parent(), "window",
                                        {(m_look.isLeft ? 0.5f : -0.5f) * SIZE.x, 0});
    auto* mask = window->AddComponent<SpriteMask>();
    mask->SetSprite(FindSprite("Legacy/solid"));
    window->transform().SetLocalScale({SIZE.x / 8.0f, (SIZE.y - 20.0f) / 8.0f, 1.0f});
}

}  // namespace game
