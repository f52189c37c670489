/*
 * Creates figures from a shared template and plays their states, one clip for each animator layer.
 * `m_animeState` is the state being shown, and `m_animeStateTmp` carries it over the time the
 * figure is hidden: OnDisabled saves it there and OnEnabled plays it from the start. What differs
 * between figures comes from `Facts`.
 */
#include "game/ui/UIFigure.h"

#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Log.h"
#include "game/core/Assets.h"
#include "game/sound/SoundTable.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/Kigurumi.h"
#include "game/ui/VudirivuzAduzur.h"

namespace game {

template <class Facts>
GameObject* UIFigure<Facts>::CreateFigure(GameObject* parent) {
    // Loaded at the first use and then kept for all figures with the same Facts. A failed load
    // leaves it empty, so the next call tries again and this one gives null.
    if (!*m_origin) *m_origin = Assets::LoadResPrefab(Facts::ORIGIN_PATH, Facts::ORIGIN_FILE);
    return *m_origin ? (*m_origin)->Instantiate(parent) : nullptr;
}

template <class Facts>
Animator* UIFigure<Facts>::GetAnimator() {
    if (!m_animator) m_animator = GetComponent<Animator>();
    return m_animator.get();
}

template <class Facts>
void UIFigure<Facts>::SetAnimeState(AnimeState state, bool flgEqualCheck) {
    Animator* animator = GetAnimator();
    if (!animator) {
        if constexpr (DEVELOPMENT) LogInfo("SetAnimeState Animator none");
        return;
    }
    const auto& next = Facts::ANIME_STATE_NAMES[static_cast<size_t>(state)];
    // Read before m_animeState is overwritten below. If two states share the clip on layer 0 but
    // not on layer 1, the equality check restarts layer 1 alone.
    const auto& now = Facts::ANIME_STATE_NAMES[static_cast<size_t>(m_animeState)];
    for (size_t layer = 0; layer < next.size(); ++layer)
        if (!flgEqualCheck || next[layer] != now[layer])
            animator->Play(next[layer], static_cast<int32_t>(layer), 0.0f);
    m_animeState = m_animeStateTmp = state;
}

template <class Facts>
void UIFigure<Facts>::Play(AnimeState state, float normalizedTime) {
    // The state is recorded even when there is no animator, unlike in SetAnimeState.
    m_animeState = m_animeStateTmp = state;
    if (Animator* animator = GetAnimator())
        for (int32_t layer = 0; std::string_view clip : Facts::ANIME_STATE_NAMES[static_cast<size_t>(state)])
            animator->Play(clip, layer++, normalizedTime);
}

template <class Facts>
void UIFigure<Facts>::AnimeSpeed(float speed) {
    if (Animator* animator = GetAnimator()) animator->SetSpeed(speed);
}

template <class Facts>
void UIFigure<Facts>::OnEnabled() {
    // The check must be off: OnDisabled has reset m_animeState to the first state, and clips equal
    // to that state's would not be started.
    SetAnimeState(m_animeStateTmp, false);
    m_animeStateTmp = {};
}

template <class Facts>
void UIFigure<Facts>::OnDisabled() {
    // A state set while the figure is hidden overwrites this one and is shown at the next
    // activation instead.
    m_animeStateTmp = m_animeState;
    m_animeState = {};
}

template <class Facts>
Order UIFigure<Facts>::SetBaseSortingOrder(Order baseSortingOrder) {
    return gameObject().template GetOrAddComponent<SortingGroup>()->SetSortingOrder(baseSortingOrder);
}

template <class Facts>
void UIFigure<Facts>::MaskMode(bool inside) {
    for (SpriteRenderer* part : gameObject().template GetComponentsBelow<SpriteRenderer>(true))
        part->SetMaskInteraction(inside ? MaskInteraction::VISIBLE_INSIDE : MaskInteraction::VISIBLE_OUTSIDE);
}

// The members are defined in this file, so each Facts type needs its instantiation here or its
// users will not link.
template class UIFigure<ZovuveFacts>;
template class UIFigure<DirovuFacts>;
template class UIFigure<KigurumiFacts>;

// ---------------------------------------------------------------------------------------------------------
// The hosts' voices

constexpr std::array<SeType, 3> VudirivuzAduzur::TALK_SE_TYPE_LIST{
    SeType::TALK_DIROVU_1, SeType::TALK_DIROVU_2, SeType::TALK_DIROVU_3};
constexpr std::array<SeType, 3> CharacterZovuve::TALK_SE_TYPE_LIST{
    SeType::TALK_ZOVUVE_1, SeType::TALK_ZOVUVE_2, SeType::TALK_ZOVUVE_3};

}  // namespace game
