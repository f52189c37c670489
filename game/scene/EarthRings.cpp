/*
 * Sends ring sprites from a fixed pool out in waves that grow and then fade. Init() fills the pool
 * and has to come first, since Wave() indexes it. Wave() takes the rings in turn and hangs the
 * next wave on the start of its own last ring, so they keep coming until Stop() clears the tweens.
 */
#include "game/scene/EarthRings.h"

#include "engine/draw/SpriteRenderer.h"
#include "game/core/Chance.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"

namespace game {
namespace {

constexpr float FADE_TIME = 0.3f;

}  // namespace

void EarthRings::Init(const std::shared_ptr<const Atlas>& space) { Init(space, MaskInteraction::NONE); }

void EarthRings::Init(const std::shared_ptr<const Atlas>& space, MaskInteraction interaction) {
    auto material = Material::Create("Mobile/Particles/Additive");
    for (int32_t i = 0; i < m_ringNum; ++i) {
        auto* ring = Util::CreateObject<SpriteRenderer>(&gameObject(), "Ring", false);
        ring->SetSprite(Sprite::FromAtlas(space, i % 2 == 0 ? "earth_foop_1" : "earth_foop_2"));
        ring->SetMaterial(material);
        ring->SetMaskInteraction(interaction);
        ring->transform().SetLocalScale(Scale(m_scaleStart));
        m_sprRings.push_back(ring);
    }
}

Order EarthRings::SetSortingOrder(Order sortingOrder) {
    for (const auto& ring : m_sprRings) sortingOrder = ring->SetSortingOrder(sortingOrder);
    return sortingOrder;
}

void EarthRings::Wave() {
    Random& random = Chance();
    int32_t count = random.Int(3, 5);
    float delay = 0.0f;
    for (int32_t i = 0; i < count; ++i) {
        SpriteRenderer* ring = m_sprRings[static_cast<std::size_t>(m_indexRing)].get();
        // Wraps round the pool: with 20 rings, 19 is followed by 0.
        m_indexRing = (m_indexRing + 1) % m_ringNum;
        GameObject* object = &ring->gameObject();
        float duration = random.Float(3.0f, 10.0f);
        // The delays add up from 0: steps of 2.0 and 1.5 let the third ring start at 3.5.
        if (i > 0) delay += random.Float(1.5f, 2.5f);

        object->SetActive(true);
        // The pool may have come round to a ring that is still growing or fading; its old tween
        // would fight the new one.
        Util::ClearMyTween(object);
        object->transform().SetLocalScale(Scale(m_scaleStart));
        ring->SetColor(m_colors[random.Bool() ? 0 : 1]);
        MyTween* tween = MyTween::Add(object, duration, delay);
        tween->Scale(Scale(SP_RING_SCALE_UP), &MyTween::EaseLiner);
        // The next wave's first ring has no delay, so it sets out together with this wave's last.
        if (i == count - 1) tween->OnStart = Bind(this, &EarthRings::Wave);
        tween->OnFinish = Bind(ring, [object] {
            MyTween* fade = MyTween::Add(object, FADE_TIME);
            fade->FadeOut()->Scale(Scale(SP_RING_SCALE_UP_2), &MyTween::EaseLiner);
            fade->OnFinish = Bind(object, [object] { object->SetActive(false); });
        });
    }
}

void EarthRings::Stop() {
    for (const auto& ring : m_sprRings) {
        // The waiting OnStart goes with the tweens, so no further wave follows.
        Util::ClearMyTween(&ring->gameObject());
        ring->transform().SetLocalScale(Scale(m_scaleStart));
        ring->gameObject().SetActive(false);
    }
}

}  // namespace game
