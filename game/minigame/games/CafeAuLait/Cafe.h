// The café: a customer behind the table, the machine and the player's cup on it, and the button that pours.
// All places are those of "PanelObj", whose middle is the middle of the screen.
#pragma once
#include <array>

#include "game/minigame/games/CafeAuLait/Clerk.h"
#include "game/minigame/games/CafeAuLait/Customer.h"

namespace engine {
class ObjectTemplate;
class ParticleSystem;
class UIPanel;
class Widget;
}  // namespace engine

namespace game {
class ConcentrationLineObject;
}

namespace game::cafeaulait {

class Cafe : public Component {
public:
    static constexpr Vec3 BUTTON_POUR_POS{0, -480};
    static constexpr size_t SPILLED_CAFE_NUM = 4;
    static constexpr Vec3 ZOOM_POS{-195, 195};  // where the camera looks for an ending
    static constexpr float ZOOM_CAMERA_SIZE = 0.65f;

    void Build(UIPanel& main, const ObjectTemplate* splash);
    void Reset(bool isMilk, float startBulk);
    void SetOrder(float target);  // what the sketch book shows, and a slip of that colour on the glass

    // --- The cup ---

    void SetCafeBulk(float bulk);  // in units of the cup's height
    float CafeBulk() const { return m_bulk; }
    void SetConcentration(float part);  // what has been poured lies over what was there
    void SetPouring(bool on);           // the stream, and the button's picture
    Color MixedColor() const;
    void DrinkPose();  // in the customer's hand
    void ThrowCup(float time);
    void RefuseFinger();                   // the button gives way under it and comes back, again and again
    Routine SpilledCafeAnim(float speed);  // over the edge, the table and down

    // --- What else happens ---

    void ShowArrow(bool show);
    void ShowAnswer(std::string_view answer);  // ordered; nothing hides both
    void ShowMade(std::string_view made);      // poured
    Routine EmitCafeAnim(float time);          // he spits it out
    Routine FlashRed();
    void HideLight();
    void ShowLines(bool show);

    Ref<UIPanel> panelObj;
    Ref<Customer> customer;
    Ref<Clerk> clerk;
    Ref<Widget> cup;  // all of it
    Ref<CommonSprite> button_pour;

private:
    void BuildCup(Pictures& pictures);
    void BuildSpill(Pictures& pictures);
    void BuildIndicators(Pictures& pictures);
    void SetCoffeePourSize();
    Color MixOf(float part) const;
    Routine Run(size_t piece, float time);
    void ShowButton(bool pressed);
    Routine Dip();

    bool m_isMilk = false;
    float m_bulk = 0.0f, m_concentration = 0.0f;
    Ref<UIPanel> panelClipCafe;
    Ref<CommonSprite> milk, coffee, coffee_pour, m_slip, m_surface, emitCafe, m_jet, light;
    struct Spill {
        Ref<UIPanel> panel;
        Ref<CommonSprite> picture;
    };
    std::array<Spill, SPILLED_CAFE_NUM> m_spill;
    Ref<GameObject> m_arrow;
    struct Indicator {
        Ref<GameObject> object;
        Ref<CommonLabel> label;
    };
    Indicator m_answer, m_made;
    RoutineHandle m_dip;
    Ref<GameObject> m_splash;
    Ref<ConcentrationLineObject> concentrationLine;
};

}  // namespace game::cafeaulait
