// What the figures on the screens have in common: the two hosts of the show and the players' costume. A
// figure shows one state, made of a clip on each of its layers; hidden, it remembers the state and begins it
// anew when it comes back. m_onAction hears its clips' events.
#pragma once
#include <memory>
#include <string_view>

#include "engine/draw/Order.h"
#include "engine/kernel/PerPhone.h"
#include "game/core/CommonAnimationEventListner.h"

namespace engine {
class Animator;
class ObjectTemplate;
}  // namespace engine

namespace game {

// `Facts` holds the figure's states, the names of their clips by layer, and where it lies.
template <class Facts>
class UIFigure : public CommonAnimationEventListner, public Facts {
public:
    using AnimeState = typename Facts::AnimeState;

    // With `flgEqualCheck`, layers whose clip stays the same run on.
    void SetAnimeState(AnimeState state, bool flgEqualCheck);
    void Play(AnimeState state, float normalizedTime);         // 0 is the clips' start, 1 their end
    AnimeState GetAnimeState() const { return m_animeState; }  // the first one while it is hidden
    void AnimeSpeed(float speed);                              // 0 freezes it
    Order SetBaseSortingOrder(Order baseSortingOrder);         // of the whole figure; gives the next free one
    void MaskMode(bool inside);  // seen only inside sprite masks, or only outside

protected:
    template <class T>
    static T* Create(GameObject* parent) {
        GameObject* figure = CreateFigure(parent);
        return figure ? figure->AddComponent<T>() : nullptr;
    }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static GameObject* CreateFigure(GameObject* parent);
    Animator* GetAnimator();

    static constexpr PerPhone<std::shared_ptr<const ObjectTemplate>> m_origin;
    Ref<Animator> m_animator;
    AnimeState m_animeState{};
    AnimeState m_animeStateTmp{};  // shown at the next activation
};

}  // namespace game
