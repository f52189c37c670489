// The figures of the capsule machine's room. Each shows one clip; hidden, it remembers it and begins it anew
// when it comes back.
//
//     m_machine = CheckChickenMachine::CreateObject(&gameObject());  // null without its template
//     m_machine->PlayAnime(CheckChickenMachine::AnimeState::GULP);
//     co_await Until([this] { return !m_machine->IsAnimePlaing(); });
#pragma once
#include <string_view>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class CapsuleFigure : public Component {
public:
    bool IsAnimePlaing() const;  // a clip that doesn't loop ends
    float AnimeSpeed() const;
    void SetAnimeSpeed(float speed);
    Order SetSortingOrderBase(Order sortingOrder);  // gives the next free one

protected:
    static GameObject* CreateFigure(GameObject* parent, std::string_view file, std::string_view name);
    // With `flgEqualCheck` a clip that plays already goes on.
    void PlayClip(std::string_view clip, float normalizedTime, bool flgEqualCheck);
    virtual std::string_view Idle() const = 0;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Animator* GetAnimator() const;
    std::string_view m_clip, m_clipTmp;  // now, and at the next activation; empty: Idle()
};

// A chicken as large as a room. It counts the beats of its dance and gets faster with each.
class CheckChickenMachine : public CapsuleFigure {
public:
    ENUM(AnimeState, IDLE = 0, MOUTH_OPEN_1 = 1, MOUTH_OPEN_2 = 2, MOUTH_CLOSE = 3, GULP = 4, DANCE = 5,
         EYE_GLOW = 6, CLOSE = 7);
    static constexpr float ADD_ANIME_SPEED_MAX = 10.0f;

    static CheckChickenMachine* CreateObject(GameObject* parent);
    void PlayAnime(AnimeState state, float normalizedTime = 0.0f, bool flgEqualCheck = true);
    void DanceInit(int32_t danceMax);
    bool FinishedDance() const { return m_danceCnt >= m_danceMax; }
    void AddAnimeSpeed();  // a beat; its clip calls it

    void Members(MemberTable& table) const override;

protected:
    std::string_view Idle() const override;

private:
    int32_t m_danceCnt = 0, m_danceMax = 0;
};

class CheckChickenGachaEgg : public CapsuleFigure {
public:
    ENUM(AnimeState, IDLE = 0, GLOW = 1);

    static CheckChickenGachaEgg* CreateObject(GameObject* parent);
    void PlayAnime(AnimeState state, float normalizedTime = 0.0f, bool flgEqualCheck = true);

protected:
    std::string_view Idle() const override;
};

}  // namespace game
