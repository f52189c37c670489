// The costume in which a player appears wherever players are figures: his face looks out of it, and its body,
// legs and wings have the colour of his seat.
//
//     m_kigurumi = Kigurumi::CreateObject(&gameObject());  // null when its template is missing
//     m_kigurumi->Init();
//     order = m_kigurumi->SetBaseSortingOrder(order);
//     m_kigurumi->SetAvatar(face);
//     m_kigurumi->SetColor(ConstantsColor::GetMatchingSkinColor(seat));
//     m_kigurumi->Play(Kigurumi::AnimeState::WINGS, 0.0f);
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/Game.h"

namespace engine {
class Animator;
class ObjectTemplate;
class SpriteRenderer;
class Texture;
}  // namespace engine

namespace game {

class Kigurumi : public Component {
public:
    ENUM(AnimeState, IDLE_1 = 0, WINGS = 1, WINGS_2 = 2, STAND = 3);
    ENUM(AnimeLayer, BASE = 0);
    static constexpr std::string_view ANIME_STATE_NAMES[] = {
        "ui_kigurumi_def", "ui_kigurumi_flapping_wings", "ui_kigurumi_flapping_wings_2", "ui_kigurumi_stand"};

    static constexpr Order AVATAR_SORTING_ORDER = 6;
    static constexpr float AVATAR_SCALE = 0.85f;
    static constexpr Vec3 AVATAR_POS{0, 5, 0};

    static Kigurumi* CreateObject(GameObject* parent);
    void Init();

    Order SetBaseSortingOrder(Order baseSortingOrder);         // gives the next free one
    void SetAvatar(std::shared_ptr<const Texture> texAvatar);  // null takes the face away
    void SetColor(Color color);                                // of the seat
    void SetColorAll(Color color);                             // of everything, the face included
    void MaskMode(bool inside);  // seen only inside sprite masks, or only outside

    // With `flgEqualCheck`, a state that is shown already runs on. Hidden, the figure remembers its state and
    // begins it anew when it comes back.
    void SetAnimeState(AnimeState state, bool flgEqualCheck);
    void Play(AnimeState state, float normalizedTime);         // 0 is the clip's start, 1 its end
    AnimeState GetAnimeState() const { return m_animeState; }  // IDLE_1 while it is hidden
    void AnimeSpeed(float speed);

    Ref<SpriteRenderer> m_srAvatar;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Animator* GetAnimator();

    static constexpr PerPhone<std::shared_ptr<const ObjectTemplate>> m_origin;
    Ref<Animator> m_animator;
    AnimeState m_animeState = AnimeState::IDLE_1;
    AnimeState m_animeStateTmp = AnimeState::IDLE_1;  // shown at the next activation
    std::vector<Ref<SpriteRenderer>> m_srChangeColors;
};

}  // namespace game
