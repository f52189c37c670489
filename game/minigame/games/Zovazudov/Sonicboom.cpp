/*
 * Keeps a pool of ring sprites: Generate wakes an idle one or adds one, Exec grows and fades it
 * until its ratio reaches 1, and Reset idles them all without freeing them.
 */
#include "game/minigame/games/Zovazudov/Sonicboom.h"

#include <algorithm>
#include <cmath>

#include "engine/kernel/Time.h"
#include "game/core/Util.h"

namespace game::zovazudov {
namespace {

constexpr float EFFECT_TIME = 0.5f, LARGEST = 2.0f;

}  // namespace

Sonicboom* Sonicboom::Create(GameObject& parent, Pictures& pictures) {
    auto* boom = Util::CreateObject<Sonicboom>(&parent, "Sonicboom");
    boom->m_pictures = pictures;
    ++pictures.depth;
    return boom;
}

void Sonicboom::Generate(Vec3 pos) {
    auto idle = std::ranges::find_if(m_rings, [](const Ring& ring) { return ring.ratio >= 1.0f; });
    if (idle == m_rings.end()) {
        // Add works on a copy, so m_pictures keeps its depth for the next ring.
        Pictures pictures = m_pictures;
        idle = m_rings.insert(idle, {pictures.Add(gameObject(), "Ring", "sonicboom"), 0.0f});
    }
    idle->ratio = 0.0f;
    idle->sprite->transform().SetLocalPosition(pos);
    idle->sprite->transform().SetLocalScale({});
    idle->sprite->gameObject().SetActive(true);
}

void Sonicboom::Exec(float timeScale) {
    for (Ring& ring : m_rings) {
        if (ring.ratio >= 1.0f) continue;
        ring.ratio += Time::Delta() * timeScale / EFFECT_TIME;
        // Growth is fast at first: ratio 0 gives scale 0, 0.5 already 1.94, and 1 gives 2. A
        // timeScale of 0 freezes it.
        const float scale = LARGEST * (std::pow(ring.ratio - 1.0f, 5.0f) + 1.0f);
        ring.sprite->transform().SetLocalScale({scale, scale, scale});
        ring.sprite->SetAlpha(1.0f - ring.ratio);
        ring.sprite->gameObject().SetActive(ring.ratio < 1.0f);
    }
}

void Sonicboom::Reset() {
    for (Ring& ring : m_rings) {
        ring.ratio = 1.0f;
        ring.sprite->gameObject().SetActive(false);
    }
}

}  // namespace game::zovazudov
