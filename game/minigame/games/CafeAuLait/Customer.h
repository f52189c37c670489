// The customer: a stone face, cut into parts that lie over each other. A pose is a set of parts.
#pragma once
#include <array>
#include <memory>

#include "game/minigame/framework/toolbox/Pictures.h"

namespace engine {
class Texture;
class TextureWidget;
}  // namespace engine

namespace game::cafeaulait {

inline constexpr std::string_view ATLAS = "AtlasCafeAuLait";

// A face of stone, but for what an eyelid tells.
struct Face {
    Vec2 gaze;                        // how far his pupils are from the middle
    float lidLeft = 0, lidRight = 0;  // 1 is shut
    float brows = 0;                  // higher than usual
    float pupils = 1;                 // their size
    float tongue = 0;                 // 1 is all of it
    float lean = 0;                   // over the table; below 0 he shrinks back
};
inline constexpr Face STONE{}, AT_ORDER{.gaze = {-5, -4}, .brows = 2}, AT_CUP{.gaze = {5, -4}, .brows = 2},
    TASTES{.lidLeft = 1, .lidRight = 1, .brows = 5}, WINKS{.lidLeft = 1, .brows = 7},
    BORED{.gaze = {0, -3}, .lidLeft = 0.5f, .lidRight = 0.5f, .brows = 6};

class Customer : public Component {
public:
    ENUM(CustomerParts, FANCY = 0, NORMAL = 1, NORMAL_ARM = 2, THUMBSUP_EFFECT = 3, LFET = 4,
         FUMBLEPOCKET = 5, SUNGLASS = 6, SUNGLASS_ARM = 7, NEURALYZER_2 = 8, NEURALYZER_1 = 9,
         NEURALYZER_ARM = 10, SHOCK_FACE = 12, SHOCK_EFFECT = 13, SKETCHBOOK_ARM_R = 14,
         SKETCHBOOK_ARM_L = 15, SKETCHBOOK = 16, SKETCHBOOK_GLASS = 17, SKETCHBOOK_HAND_R = 18,
         SKETCHBOOK_HAND_L = 19, COFFEE_HAND_L = 20, COFFEE_ARM_L = 21, COFFEE_STRAW = 22, TROPHY_ARM_L1 = 23,
         TROPHY_ARM_R = 24, TROPHY_ARM_L2 = 25, TROPHY_WRIST_L = 26, TROPHY = 27, TROPHY_HAND_L = 28,
         TROPHY_EFFECT_R = 29, TROPHY_EFFECT_L = 30, CRY_FACE = 31, THUMBSUP = 32, CRY_EFFECT_R1 = 33,
         CRY_EFFECT_L1 = 34, CRY_EFFECT_R2 = 35, CRY_EFFECT_L2 = 36, CRY_R1 = 37, CRY_L1 = 38, CRY_R2 = 39,
         CRY_L2 = 40);
    ENUM(CustomerState, INIT = 0, DEF = 1, SKETCHBOOK = 2, DRINK = 3, COOL1 = 4, COOL2 = 5, GOOD = 6,
         ZUZUBELL = 7, OVER1 = 8, OVER2 = 9, OVER3 = 10);

    static constexpr Vec3 CUSTOMER_HIDE_POS{-800, -100}, CUSTOMER_SHOW_POS{-215, -100};
    static constexpr float CUSTOMER_SCALE = 0.8f;

    static Customer* Create(GameObject& parent, Pictures& pictures);
    void LiftTrophy(Pictures& pictures);  // in front of the table that has been made since

    void Reset(bool isShown);
    void SetState(CustomerState state);
    Routine SwitchCustomerState(CustomerState state);  // fades
    void SetOrderConcentration(Color base, Color poured, float target);

    // --- His face ---

    void SetFace(const Face& face) { m_wanted = face; }
    void WatchPour(float progress);  // he wants it more and more; beyond 1 he is afraid of it
    void Sip(bool on);               // at the straw; foam stays on his lip
    void SetClerk(std::shared_ptr<const Texture> face);  // for whom there is a trophy

    // --- What he does ---

    void ThrowSketchbook(float time);
    Routine ShockFaceAnim(float time);  // shaken by what he has drunk
    Routine SetDownTrophy();
    void SetTrophyDown();  // at once
    void StartTears();
    void ThumbsUp(float time);
    Routine NeuralyzerAnim();

    CommonSprite& Part(CustomerParts part) const { return *customerParts[static_cast<size_t>(part)]; }

    Ref<GameObject> customerPivotObj;

protected:
    void OnLateFrame() override;

private:
    Routine SwitchCryEffect();
    Routine CryAnim();
    void FitTrophyArm();
    void BuildFace(Pictures& pictures);
    void ShowFace();

    std::array<Ref<CommonSprite>, 41> customerParts;
    Ref<CommonSprite> orderMilk, orderCoffee;
    RoutineHandle switchCryEffect, cryAnim;
    Face m_face, m_wanted;
    std::array<Ref<CommonSprite>, 2> m_pupils;
    Ref<CommonSprite> m_lidLeft, m_lidRight, m_brows, m_tongue, m_sweat, m_foam, m_sip;
    Ref<TextureWidget> m_clerk;
    float m_age = 0.0f;
};

}  // namespace game::cafeaulait
