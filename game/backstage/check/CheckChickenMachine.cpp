/*
 * Drives the room's animated figures through a shared base that keeps the name of the current
 * clip. PlayAnime turns a state into a clip name for PlayClip, which can leave a clip alone if it
 * is already current. Hiding a figure moves the name to a second field, from which activation
 * starts it again. The machine adds a count of beats: DanceInit clears it, the clip raises it
 * through AddAnimeSpeed, and FinishedDance compares it with the goal.
 */
#include "game/backstage/check/CheckChickenMachine.h"

#include <algorithm>

#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Members.h"
#include "game/core/Assets.h"

namespace game {
namespace {

constexpr std::string_view ORIGIN_PATH = "Common/Gacha/";
// The state's value is the index, so the order has to match AnimeState: GULP = 4 gives
// "chickin_machine_gulp".
constexpr std::string_view MACHINE_CLIPS[] = {"chickin_machine_idle",         "chickin_machine_mouth_open_1",
                                              "chickin_machine_mouth_open_2", "chickin_machine_mouth_close",
                                              "chickin_machine_gulp",         "chickin_machine_dance",
                                              "chickin_machine_eye_glow",     "chickin_machine_close"};
constexpr std::string_view EGG_CLIPS[] = {"gacha_egg_idle", "gacha_egg_glow"};
constexpr float FASTER = 1.2f;

}  // namespace

GameObject* CapsuleFigure::CreateFigure(GameObject* parent, std::string_view file, std::string_view name) {
    const auto origin = Assets::LoadResPrefab(ORIGIN_PATH, file);
    GameObject* figure = origin ? origin->Instantiate(parent) : nullptr;
    if (figure) figure->SetName(std::string(name));
    return figure;
}

Animator* CapsuleFigure::GetAnimator() const { return gameObject().GetComponent<Animator>(); }

// Only a view of the name is kept, so it must outlive the figure, as the literals above do.
void CapsuleFigure::PlayClip(std::string_view clip, float normalizedTime, bool flgEqualCheck) {
    Animator* animator = GetAnimator();
    if (!animator) return;
    // Names are compared, not progress: with the check on, a clip that has already ended isn't
    // started again either.
    if (!flgEqualCheck || clip != m_clip) animator->Play(clip, 0, normalizedTime);
    m_clip = m_clipTmp = clip;
}

bool CapsuleFigure::IsAnimePlaing() const {
    const Animator* animator = GetAnimator();
    if (!animator) return false;
    const Animator::StateInfo state = animator->CurrentState();
    // A looping clip counts as playing even at speed 0, while one that doesn't loop counts as over
    // when it is stopped.
    return state.loop || (animator->Speed() > 0.0f && state.normalizedTime < 1.0f);
}

float CapsuleFigure::AnimeSpeed() const { return GetAnimator() ? GetAnimator()->Speed() : 0.0f; }
void CapsuleFigure::SetAnimeSpeed(float speed) {
    if (Animator* animator = GetAnimator()) animator->SetSpeed(speed);
}

Order CapsuleFigure::SetSortingOrderBase(Order sortingOrder) {
    auto* group = gameObject().GetComponent<SortingGroup>();
    return group ? group->SetSortingOrder(sortingOrder) : sortingOrder;
}

void CapsuleFigure::OnEnabled() {
    // A clip asked for while hidden is already in m_clip, so the check has to be off or it
    // wouldn't start. PlayClip fills m_clipTmp too, hence the clearing afterwards.
    PlayClip(m_clipTmp.empty() ? Idle() : m_clipTmp, 0.0f, false);
    m_clipTmp = {};
}
void CapsuleFigure::OnDisabled() {
    m_clipTmp = m_clip;
    m_clip = {};
}

// --- The machine ---

CheckChickenMachine* CheckChickenMachine::CreateObject(GameObject* parent) {
    GameObject* figure = CreateFigure(parent, "chickin_machine", "GachaMachine");
    return figure ? figure->AddComponent<CheckChickenMachine>() : nullptr;
}

std::string_view CheckChickenMachine::Idle() const { return MACHINE_CLIPS[0]; }

void CheckChickenMachine::PlayAnime(AnimeState state, float normalizedTime, bool flgEqualCheck) {
    PlayClip(MACHINE_CLIPS[static_cast<size_t>(state)], normalizedTime, flgEqualCheck);
}

// The speed grows by multiplying, so it has to start from 1 again.
void CheckChickenMachine::DanceInit(int32_t danceMax) {
    SetAnimeSpeed(1.0f);
    m_danceCnt = 0;
    m_danceMax = danceMax;
}

void CheckChickenMachine::AddAnimeSpeed() {
    ++m_danceCnt;
    // From 1, twelve beats give about 8.9; the thirteenth would give 10.7 and is held at 10.
    SetAnimeSpeed(std::min(AnimeSpeed() * FASTER, ADD_ANIME_SPEED_MAX));
}

// The clip finds the beat by this name, so renaming it here would leave the dance without an end.
void CheckChickenMachine::Members(MemberTable& table) const {
    Component::Members(table);
    table.Operation("AddAnimeSpeed", &CheckChickenMachine::AddAnimeSpeed);
}

// --- The egg ---

CheckChickenGachaEgg* CheckChickenGachaEgg::CreateObject(GameObject* parent) {
    GameObject* figure = CreateFigure(parent, "gacha_egg", "GachaEgg");
    return figure ? figure->AddComponent<CheckChickenGachaEgg>() : nullptr;
}

std::string_view CheckChickenGachaEgg::Idle() const { return EGG_CLIPS[0]; }

void CheckChickenGachaEgg::PlayAnime(AnimeState state, float normalizedTime, bool flgEqualCheck) {
    PlayClip(EGG_CLIPS[static_cast<size_t>(state)], normalizedTime, flgEqualCheck);
}

}  // namespace game
