/*
 * Shows the strength of a push as the size of a bubble. Begin, Add and End follow one push and set
 * m_size and m_rest; OnFrame lets the bubble linger and then sink, and Draw alone turns these
 * values into what is seen.
 */
#include "game/minigame/games/SlideDoor/Snore.h"

#include <algorithm>
#include <cmath>

#include "engine/kernel/Time.h"
#include "game/core/Util.h"
#include "game/minigame/games/SlideDoor/Viewers.h"

namespace game::slidedoor {
namespace {

// Sizes of the bubble: the ring's two edges, and where it stops to grow.
constexpr float INNER = 0.8f, OUTER = 1.2f, FULL = 1.5f;
constexpr float RESTS = 0.9f, SINKS = 5.0f;  // seconds that it stays, sizes a second
constexpr Vec3 FROM_NOSE{80, 80};

}  // namespace

Snore* Snore::Create(GameObject& panel, GameObject& lord) {
    auto* snore = panel.AddComponent<Snore>();
    snore->m_breath = lord.Find("head/bubble");
    snore->m_eye = lord.Find("head/eye");
    Pictures pictures{ATLAS};
    snore->m_bubble = Util::CreateGameObject(&panel, "bubble");
    pictures.Add(*snore->m_bubble, "picture", "snore_bubble", FROM_NOSE);
    snore->m_ring = pictures.Add(panel, "ring", "snore_ring", FROM_NOSE);
    snore->Reset();
    return snore;
}

void Snore::Reset() {
    m_isAwaited = m_isHeld = false;
    m_size = m_rest = 0.0f;
    Draw();
}

void Snore::Begin() {
    m_speed.Clear();
    m_isHeld = true;
    m_size = 0.0f;
}

void Snore::Add(float way, float doorX) {
    m_speed.Add(way);
    const float promise = m_speed.Promise(doorX), small = 1.0f + promise;
    // A promise of -0.5 gives 0.8 * 0.25 = 0.2, 0 gives the ring's inner edge, 0.5 gives 1.0 and 1
    // the outer edge; from 1.75 on the size stays at 1.5.
    m_size = promise < 0.0f ? INNER * small * small : std::min(std::lerp(INNER, OUTER, promise), FULL);
}

void Snore::End() {
    // Only a push under way starts the 0.9 seconds, so a second End does not prolong them.
    if (m_isHeld) m_rest = RESTS;
    m_isHeld = false;
}

void Snore::OnFrame() {
    const float time = Time::Delta();
    m_rest = std::max(0.0f, m_rest - time);
    if (!m_isHeld && m_rest == 0.0f) m_size = std::max(0.0f, m_size - SINKS * time);
    Draw();
}

void Snore::Draw() {
    m_ring->gameObject().SetActive(m_isAwaited || m_rest > 0.0f);
    m_bubble->SetActive(m_size > 0.0f);
    // The exact comparison works because OnFrame clamps the sinking size to 0.
    m_breath->SetActive(m_size == 0.0f);
    m_eye->SetActive(m_size >= OUTER);
    const float trembles = m_size > INNER ? 0.03f * static_cast<float>(std::sin(60.0 * Time::Game())) : 0.0f;
    m_bubble->transform().SetLocalScale({m_size + trembles, m_size - trembles, 1});
}

}  // namespace game::slidedoor
