#include "game/ui/Kigurumi.h"

#include "engine/draw/SortingGroup.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Log.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"

namespace game {
namespace {

constexpr std::string_view ORIGIN_PATH = "Common/Kigurumi/";
constexpr std::string_view ORIGIN_FILE = "ui_kigurumi";
constexpr std::string_view CHANGE_CAOLOR_TAGET_OBJECT_NAMES[] = {
    "change_color_body", "leg_r/change_color_leg_r", "leg_l/change_color_leg_l",
    "line_wing_r/change_color_wing_r", "line_wing_l/change_color_wing_l"};

std::string_view ClipOf(Kigurumi::AnimeState state) {
    return Kigurumi::ANIME_STATE_NAMES[static_cast<std::size_t>(state)];
}

}  // namespace

Kigurumi* Kigurumi::CreateObject(GameObject* parent) {
    if (!*m_origin) *m_origin = Assets::LoadResPrefab(ORIGIN_PATH, ORIGIN_FILE);
    return *m_origin ? (*m_origin)->Instantiate(parent)->AddComponent<Kigurumi>() : nullptr;
}

void Kigurumi::Init() {
    m_srAvatar = Util::CreateObject<SpriteRenderer>(&gameObject(), "Avatar");
    m_srAvatar->SetSortingOrder(AVATAR_SORTING_ORDER);
    m_srAvatar->transform().SetLocalPosition(AVATAR_POS);
    m_srAvatar->transform().SetLocalScale(Scale(AVATAR_SCALE));
    for (std::string_view path : CHANGE_CAOLOR_TAGET_OBJECT_NAMES)
        if (GameObject* part = gameObject().Find(path))
            m_srChangeColors.push_back(part->GetComponent<SpriteRenderer>());
}

Order Kigurumi::SetBaseSortingOrder(Order baseSortingOrder) {
    auto* group = GetComponent<SortingGroup>();
    return group ? group->SetSortingOrder(baseSortingOrder) : baseSortingOrder;
}

void Kigurumi::SetAvatar(std::shared_ptr<const Texture> texAvatar) {
    m_srAvatar->SetSprite(texAvatar ? Sprite::FromTexture(std::move(texAvatar)) : nullptr);
}

void Kigurumi::SetColor(Color color) {
    for (const Ref<SpriteRenderer>& part : m_srChangeColors) part->SetColor(color);
}

void Kigurumi::SetColorAll(Color color) {
    for (SpriteRenderer* part : gameObject().GetComponentsBelow<SpriteRenderer>(true)) part->SetColor(color);
}

void Kigurumi::MaskMode(bool inside) {
    for (SpriteRenderer* part : gameObject().GetComponentsBelow<SpriteRenderer>(true))
        part->SetMaskInteraction(inside ? MaskInteraction::VISIBLE_INSIDE : MaskInteraction::VISIBLE_OUTSIDE);
}

Animator* Kigurumi::GetAnimator() {
    if (!m_animator) m_animator = GetComponent<Animator>();
    return m_animator.get();
}

void Kigurumi::SetAnimeState(AnimeState state, bool flgEqualCheck) {
    Animator* animator = GetAnimator();
    if (!animator) {
        if constexpr (DEVELOPMENT) LogInfo("SetAnimeState Animator none");
        return;
    }
    if (!flgEqualCheck || state != m_animeState) animator->Play(ClipOf(state), 0, 0.0f);
    m_animeState = m_animeStateTmp = state;
}

void Kigurumi::Play(AnimeState state, float normalizedTime) {
    m_animeState = m_animeStateTmp = state;
    if (Animator* animator = GetAnimator()) animator->Play(ClipOf(state), 0, normalizedTime);
}

void Kigurumi::AnimeSpeed(float speed) {
    if (Animator* animator = GetAnimator()) animator->SetSpeed(speed);
}

void Kigurumi::OnEnabled() {
    SetAnimeState(m_animeStateTmp, false);
    m_animeStateTmp = AnimeState::IDLE_1;
}

void Kigurumi::OnDisabled() {
    m_animeStateTmp = m_animeState;
    m_animeState = AnimeState::IDLE_1;
}

}  // namespace game
