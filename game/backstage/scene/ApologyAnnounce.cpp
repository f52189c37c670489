/*
 * Lays out a field of flowers once, then shows an apology on request. OnCreated looks up the
 * parts, scatters the flowers and resets the picture to hidden. Play makes the panel visible and
 * starts PlayAnime, which stops the other sound, plays a jingle, fades the text in and changes the
 * hosts from the first pose to the second. isPlaing is true while that routine runs. Apart from
 * the flowers, which need all their parts, a missing part is simply passed over.
 */
#include "game/backstage/scene/ApologyAnnounce.h"

#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/MyTween.h"
#include "game/sound/SoundManager.h"

namespace game {

SpriteWidget* ApologyAnnounce::Part(const char* name) const {
    GameObject* object = gameObject().Find(name);
    return object ? object->GetComponent<SpriteWidget>() : nullptr;
}

void ApologyAnnounce::OnCreated() {
    m_panel = GetComponent<UIPanel>();
    m_spText = Part("Text");
    m_spChara01 = Part("Chara01");
    m_spChara02 = Part("Chara02");
    ScatterFlowers();
    Reset();
}

// Rows from the back to the front; nearer flowers are larger.
void ApologyAnnounce::ScatterFlowers() {
    constexpr int32_t FLOWERS = 50;
    SpriteWidget* templates[] = {Part("Frower_01"), Part("Frower_02"), Part("Frower_03")};
    const SpriteWidget* grass = Part("Grass");
    for (SpriteWidget* flower : templates) {
        // All three flowers and the grass are needed, as the loop below uses them unchecked. The
        // flowers found serve only as patterns and are hidden.
        if (!flower || !grass) return;
        flower->gameObject().SetActive(false);
    }
    Random& dice = Chance();
    const float width = static_cast<float>(grass->Width());
    const float height = static_cast<float>(grass->Height());
    for (int32_t i = 0; i < FLOWERS; ++i) {
        const GameObject& source = templates[i % 3]->gameObject();
        GameObject* flower = source.Clone(source.Parent());
        const float x = dice.Float(-width / 2.0f, width / 2.0f);
        // Each flower stands about 25 units below the one before, so the last is some 1225 below
        // the first; the random part only breaks up the even rows.
        const float y = height / 2.0f - 25.0f * static_cast<float>(i) - 5.0f * dice.Float() - 100.0f;
        const Vec3 place = grass->transform().LocalPosition() + Vec3{x, y};
        // The scale grows downwards: 0.5 at y = height / 2, 0.75 at y = 0 and 1 at y = -height /
        // 2.
        const float scale = 0.75f + 0.25f * place.y / (-height / 2.0f);
        flower->transform().SetLocalPosition(place);
        flower->transform().SetLocalScale(Scale(scale));
        // Later flowers stand lower and get a higher depth, so they cover those behind them.
        flower->GetComponent<SpriteWidget>()->SetDepth(i + 1);
        flower->SetActive(true);
    }
}

void ApologyAnnounce::ShowBow(int32_t depth) {
    const auto show = [&](const Ref<SpriteWidget>& host, std::string name) {
        if (!host) return;
        // The depth is the end of the sprite's name: 2 gives "zubami_owabi_2". The size is fitted
        // afterwards, because it has to suit the new picture.
        host->SetSpriteName(name + std::to_string(depth));
        host->MakePixelPerfect();
    };
    show(m_spChara01, "zubami_owabi_");
    show(m_spChara02, "vezu_owabi_");
}

void ApologyAnnounce::Reset() {
    if (m_panel) m_panel->SetAlpha(0.0f);
    if (m_spText) m_spText->SetAlpha(0.0f);
    ShowBow(1);
}

void ApologyAnnounce::Play() {
    if (m_panel) m_panel->SetAlpha(1.0f);
    StartRoutine(PlayAnime());
}

Routine ApologyAnnounce::PlayAnime() {
    m_isPlaing = true;
    SoundManager& sound = SoundManager::instance();
    sound.StopBgm();
    sound.StopSe();
    sound.PlayJingle(SoundManager::JingleType::GIRI2_FAILD);
    // The fade takes as long as the two waits below together, so the text is fully there when
    // m_isPlaing goes back to false; the bow comes halfway.
    if (m_spText) MyTween::Add(&m_spText->gameObject(), 2.0f)->FadeUIWidget(0.0f, 1.0f);
    co_await Seconds(1.0f);
    ShowBow(2);
    co_await Seconds(1.0f);
    m_isPlaing = false;
}

}  // namespace game
