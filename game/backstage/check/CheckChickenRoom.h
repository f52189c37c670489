// What stands round the capsule machine: its wall, the lights, and how its hosts move.
#pragma once
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
class SpriteMask;
}  // namespace engine

namespace game {

class CommonSprite;

// A wall with wires on it, and a floor.
class CheckChickenMachineBg : public Component {
public:
    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one

private:
    std::vector<Ref<CommonSprite>> m_sprites;  // in drawing order
};

// A lamp whose beam cuts through a dark overlay: the overlay's sorting order lies in the masks' range, and it
// is visible only outside of masks.
class CheckChickenLightObj : public Component {
public:
    ENUM(PosType, LEFT = 0, CENTER = 1, RIGHT = 2);

    void Init(PosType posType);
    Order SetDepth(Order depth = 0);  // gives the next free one
    void SetMaskRange(Order min, Order max);

private:
    Ref<CommonSprite> m_spLight, m_spLightEffectL, m_spLightEffectR;
    std::vector<Ref<SpriteMask>> m_masks;
};

// Moves whoever stands below it.
class CheckChickenCharaAnime : public Component {
public:
    void Init();
    void Wait();
    void Dance();

private:
    Ref<Animator> m_animator;
};

}  // namespace game
