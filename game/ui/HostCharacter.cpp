/*
 * Creates figures from a template and plays their animations, with paths and animation names
 * supplied by the Facts type. A state names one animation for each layer. m_animeState holds the
 * state being played, and m_animeStateTmp carries it over a time when the object is disabled:
 * OnDisabled saves it there and OnEnabled starts it again from the beginning.
 */
#include "game/ui/HostCharacter.h"

#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Log.h"
#include "game/core/Assets.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/VudirivuzAduzur.h"

namespace game {

template <class Facts>
GameObject* HostCharacter<Facts>::CreateFigure(GameObject* parent) {
    // The template is kept after the first load; while there is none, each call tries to load it
    // again and returns null if that fails.
    if (!*m_origin) *m_origin = Assets::LoadResPrefab(Facts::ORIGIN_PATH, Facts::ORIGIN_FILE);
    return *m_origin ? (*m_origin)->Instantiate(parent) : nullptr;
}

template <class Facts>
Animator* HostCharacter<Facts>::GetAnimator() {
    if (!m_animator) m_animator = GetComponent<Animator>();
    return m_animator.get();
}

template <class Facts>
void HostCharacter<Facts>::PlayLayer(AnimeState state, AnimeLayer layer, float normalizedTime) {
    const auto number = static_cast<int32_t>(layer);
    // The layer's number picks both the name in the table and the animator's layer, so the enum
    // values must match the order of the table.
    GetAnimator()->Play(Facts::ANIME_STATE_NAMES[static_cast<size_t>(state)][static_cast<size_t>(number)],
                        number, normalizedTime);
}

template <class Facts>
void HostCharacter<Facts>::SetAnimeState(AnimeState state, bool flgEqualCheck) {
    if (!GetAnimator()) {
        if constexpr (DEVELOPMENT) LogInfo("SetAnimeState Animator none");
        return;
    }
    const auto& next = Facts::ANIME_STATE_NAMES[static_cast<size_t>(state)];
    const auto& now = Facts::ANIME_STATE_NAMES[static_cast<size_t>(m_animeState)];
    for (AnimeLayer layer : EnumValues<AnimeLayer>()) {
        const auto place = static_cast<size_t>(layer);
        // Names are compared, not states: a layer whose animation is the same in both states runs
        // on without a restart.
        if (!flgEqualCheck || next[place] != now[place]) PlayLayer(state, layer, 0.0f);
    }
    m_animeState = m_animeStateTmp = state;
}

template <class Facts>
void HostCharacter<Facts>::Play(AnimeState state, float normalizedTime) {
    m_animeState = m_animeStateTmp = state;
    for (AnimeLayer layer : EnumValues<AnimeLayer>()) PlayLayer(state, layer, normalizedTime);
}

template <class Facts>
void HostCharacter<Facts>::AnimeSpeed(float speed) {
    GetAnimator()->SetSpeed(speed);
}

template <class Facts>
void HostCharacter<Facts>::OnEnabled() {
    // The check is off because OnDisabled reset m_animeState, so a comparison with it could skip
    // layers that must be started.
    SetAnimeState(m_animeStateTmp, false);
    m_animeStateTmp = {};
}

template <class Facts>
void HostCharacter<Facts>::OnDisabled() {
    m_animeStateTmp = m_animeState;
    m_animeState = {};
}

template <class Facts>
Order HostCharacter<Facts>::SetBaseSortingOrder(Order baseSortingOrder) {
    return gameObject().template GetOrAddComponent<SortingGroup>()->SetSortingOrder(baseSortingOrder);
}

template <class Facts>
void HostCharacter<Facts>::MaskMode(bool inside) {
    for (SpriteRenderer* part : gameObject().template GetComponentsBelow<SpriteRenderer>(true))
        part->SetMaskInteraction(inside ? MaskInteraction::VISIBLE_INSIDE : MaskInteraction::VISIBLE_OUTSIDE);
}

// The template bodies are in this source file, so a further Facts type needs its own line here, or
// its users will not link.
template class HostCharacter<ZovuveFacts>;
template class HostCharacter<DirovuFacts>;

}  // namespace game
