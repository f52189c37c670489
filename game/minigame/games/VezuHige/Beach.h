// The pirates' beach: a barrel on two ropes with the bear inside, a sword below it, two chests that come when
// he talks. All places are those of "PanelObj", whose middle is the middle of the screen.
#pragma once
#include <array>

#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/VezuHige/Thrust.h"

namespace engine {
class Animator;
class ObjectTemplate;
class UIPanel;
class Widget;
}  // namespace engine

namespace game::vezuhige {

inline constexpr std::string_view ATLAS = "AtlasVezuHige";

class Beach : public Component {
public:
    static constexpr Vec3 BARREL_BASE_POS{0, -380}, SWORD_INIT_POS{0, -530};
    static constexpr Vec3 SWORD_INIT_ANGLE{0, 0, 450}, SWORD_UPRIGHT{0, 0, -360};
    static constexpr Vec3 TREASURE_POS_R{260, -570}, TREASURE_POS_L{-240, -510};
    struct Ropes {
        float right, left;  // angles
    };
    static constexpr Ropes ROPE_INIT_ANGLE{255, 105}, ROPE_TIGHT{250, 110}, ROPE_RAISED_ANGLE{300, 60},
        ROPE_FALLEN{270, 90};

    static constexpr float SWORD_FALLEN_Y = -260.0f;

    ENUM(ZadedState, DEF = 0, TALK = 1, ZODADO = 2, SURPRIZED = 3);  // ZODADO: he trembles

    void Build(UIPanel& main, const ObjectTemplate* bear);
    Thrust ThrustOf(Thrust::Draw draw) const { return {m_barrelInitSize, m_swordInitSize, draw}; }

    void SetTurn(const Thrust& thrust);  // everything as before the barrel is raised
    void SetRaised();                    // as when the play begins
    void SetFallen();                    // as after the bear has flown
    void SetSword(float y) { sword->transform().SetLocalPosition({0, y}); }
    void SetRopes(Ropes angles);
    void TurnRopes(Ropes angles, float time, MyTween::Easing easing);
    Vec3 BarrelRaised() const { return {0, m_thrust.hanging}; }
    Vec3 BarrelFallen() const;
    MyTween* FadeBarrel(float alpha);  // the front half; the inside is seen through it

    void SetZaded(ZadedState state);
    void SetFear(float progress);  // of the sword: how he trembles and sweats, and what his hat does
    Routine DropHat();             // he has flown; it comes after him, and stays on the sword's point
    Routine DropMap();             // his hint

    void ShowTreasure(bool show);
    Vec3 treasureHidePosR() const;
    void ShowArrow(bool show);

    Ref<UIPanel> panelObj, panelZadedFront;
    Ref<GameObject> barrelContainer, zaded, kirari;
    Ref<CommonSprite> sword, kirariPicture, smoke;
    std::array<Ref<CommonSprite>, 2> treasure;  // right, left

protected:
    void OnFrame() override;

private:
    void BuildBackground(GameObject& bg, Pictures& pictures);
    void BuildPalmtree(GameObject& tree, Pictures pictures);
    void BuildBarrel(const ObjectTemplate* bear, Pictures& pictures);
    GameObject* BuildRope(std::string side, Pictures pictures);
    void BuildSword(Pictures& pictures);
    void BuildTreasure(Pictures& pictures);
    void TreasureAnimation(GameObject& chest);
    void Sweat();
    void SetHat(float up, float angle);
    void HideLeftovers();

    Thrust m_thrust;
    std::vector<Ref<CommonSprite>> m_strips;  // of sky, sea, sand and floor, as wide as the view
    Vec2 m_barrelInitSize, m_barrelCoverInitSize, m_swordInitSize;
    Ref<GameObject> m_ropeR, m_ropeL, m_shadow, m_arrow, m_handle;
    Ref<GameObject> m_hat;               // the bear's
    Ref<CommonSprite> m_lostHat, m_map;  // what is left of him
    std::array<Ref<CommonSprite>, 2> m_rear, m_front, m_shadows;
    Ref<CommonSprite> m_grip;
    Ref<Widget> m_barrelFade;
    Ref<Animator> m_zadedAnimator;
    ZadedState m_zadedState = ZadedState::DEF;
    std::vector<Ref<GameObject>> m_drops;
    float m_fear = 0.0f, m_time = 0.0f, m_nextDrop = 0.0f;
};

}  // namespace game::vezuhige
