// The exercise field with the grenade, the sergeant, and what is left of both.
#pragma once
#include <array>
#include <utility>
#include <vector>

#include "engine/kernel/Component.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/minigame/games/Grenade/Pin.h"

namespace engine {
class SpriteRenderer;
}

namespace game {
class Arrow;
class CommonSprite;
class FlyMoonSmoke;
}  // namespace game

namespace game::grenade {

inline constexpr std::string_view ATLAS = "AtlasGrenade";

class Camp : public Component {
public:
    enum class ZadedState { DEF, TALK, LOOK, OVER1, OVER2, CRAZY1, DUCK, YAWN };
    static constexpr Vec3 ZADED_POS{190, -405};
    static constexpr float GRENADE_FADE_ALPHA = 0.4f;

    void Build(GameObject& main);
    void Reset();
    Pin MakePin(int32_t index) const;  // in its hole
    void SetPinSize(const Pin& newPin);
    void SetPinPos(Vec3 pos);  // its end, and the ring with it
    void ShowArrow(bool on);
    void RefuseFinger();  // the ring slips out from under it, again and again
    void ChangeZadedState(ZadedState next);

    Routine ShowFukidashi(std::string txt, float waitTime, bool talks = true);
    Routine HideZadedFukidashi(float time, MyTween::Easing easing = &MyTween::EaseBackIn);

    float ToMiddle() const;  // how far the grenade's container goes for the grenade to stand there
    void FadeGrenade(float alpha, float time);
    // The fuse from close by, cut open: what is left of the pin in it glows.
    void ShowInside(float time, std::string_view face);
    void Fear(float pulled);   // the sergeant, while somebody pulls: 1 is all of the way
    Routine Glow(float time);  // redder and redder, with a face

    void ShowExplosion(size_t group, Vec3 pos);  // 0 to 4
    Routine SmokeGenerate(float delay);          // from the sergeant, until it is stopped
    void ShowCrack(size_t i, Vec3 pos);
    void Blacken(bool on);  // the sergeant
    void StepSmoke();

    Pin pin;
    Ref<GameObject> grenadeContainer, pinContainer, zaded;
    Ref<CommonSprite> grenade, safety_pin, pin_ring, pin_stick;

private:
    void BuildGround(GameObject& panel);
    void BuildBalloon(GameObject& panel);
    Routine Slip();

    Ref<CommonSprite> m_hot;   // the grenade, about to burst
    Ref<CommonSprite> m_face;  // and while it wasn't woken
    Ref<CommonSprite> m_inside, m_left, m_spark;
    Ref<Arrow> m_arrow;
    RoutineHandle m_slip;
    Ref<CommonSprite> m_fukidashi;
    Ref<TalkBalloon> m_talk;
    std::vector<Ref<GameObject>> m_explosions;
    std::array<Ref<CommonSprite>, 3> m_cracks;
    Ref<FlyMoonSmoke> m_smoke;  // the pattern
    std::vector<Ref<FlyMoonSmoke>> m_puffs;
    std::vector<std::pair<Ref<SpriteRenderer>, Color>> m_zadedParts;  // and how they are at first
    ZadedState m_zadedState = ZadedState::DEF;
};

}  // namespace game::grenade
