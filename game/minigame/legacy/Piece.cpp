/*
 * Moves a sprite by its own speed, gravity and spin, one step per Run, until its steps are used up
 * or it has left the picture. Init comes first, since Run colours the sprite that Init draws.
 */
#include "game/minigame/legacy/Piece.h"

#include <algorithm>

#include "game/minigame/legacy/Motion.h"
#include "game/sound/SoundManager.h"

namespace game {

constexpr float ABOVE = -600.0f, BELOW = 1700.0f;  // out of the longest picture
constexpr int32_t FADES = 10;                      // steps

void Piece::Init(std::string_view picture, const Drawn& how, const Way& way, int32_t steps) {
    m_at = how.at;
    m_way = way;
    m_left = steps;
    setObjectPos(gameObject(), m_at);
    Drawn drawn = how;
    // The object itself already stands at `at`; left in, the place would count twice.
    drawn.at = {};
    m_picture = drawZoomImage(gameObject(), picture, drawn);
}

void Piece::PopUp(float size) {
    m_scale = 0.0f;
    m_goalScale = size;
    transform().SetLocalScale({0, 0, 1});
}

void Piece::Run() {
    // Three tenths of what is missing, each step: from 0 towards 1 it goes 0.3, 0.51, 0.657.
    m_scale = chuPos(m_scale, m_goalScale, 0.3f);
    transform().SetLocalScale({m_scale, m_scale, 1});
    m_at += Vec3(m_way.speed);
    m_way.speed.y += m_way.gravity;
    m_angle += m_way.spin;
    if (m_floorY && m_at.y > *m_floorY) {
        // Forgotten at the first touch, so the piece then falls through the floor and out below.
        m_floorY.reset();
        m_way.speed.y *= -0.3f;
        Sound(SeType::GPIN_SE10);
    }
    setObjectPos(gameObject(), m_at);
    transform().SetLocalAngles({0, 0, m_angle});
    if (m_left > 0) {
        // Full until fewer than 10 steps are left; with 4 left it is 0.4. A piece with counted
        // steps ends by them alone, even outside of the picture.
        m_picture->SetColor({1, 1, 1, std::min(static_cast<float>(--m_left) / FADES, 1.0f)});
        if (m_left == 0) End();
    } else if (m_at.y > BELOW || m_at.y < ABOVE) {
        End();
    }
}

}  // namespace game
