// What is seen through the windscreen on the way to the wire: a road by night, a storm, and a gate whose wire
// the lightning strikes. Everything has a place ahead and to the side, in the units of the car's way.
#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Stage.h"

namespace game::timecar {

// What covers what.
enum Layers : int {
    SKY,
    FAR_AWAY = 5,
    GROUND = 20,
    ROADSIDE = 30,  // among them the farther ones lie below
    WARP = 50,
    SCENERY = 55,
    SOMEBODY = 80,  // before the car
    DASHBOARD = 90,
    REAR_MIRROR = 97,
    CAT = 100,
    PLATE = 105,
    HINT = 120,
    FLASH = 125,
    BALLOON = 150,
};

inline std::string Picture(std::string_view name) { return "AtlasTimeCar/" + std::string(name); }

constexpr float HORIZON = 540.0f;

class Road {
public:
    void Build(Stage& stage);
    void Place(float distance);  // where the car is
    void Idle();                 // each step: clouds, lightning
    void Remove();
    void Strike();                         // from now on lightning strikes the wire, again and again
    void Calm();                           // until now
    void Widen(float by) { m_wide = by; }  // 1: as one sees at rest
    float SizeAt(float ahead) const;       // pixels a unit of the way
    bool IsBuilt() const { return static_cast<bool>(m_all); }

    static int32_t SignsAhead(float distance);      // they count down to the wire
    static constexpr int32_t RED_SIGNS = 3;         // the last ones
    static constexpr float BEFORE_WIRE = 49600.0f;  // from here one sees the wire well
    static constexpr float EYE = 260.0f;            // how high one sits
    static constexpr float NEAREST = 170.0f;        // there lies the lower end of long screens
    static constexpr float DEPTH = 0.05f;           // all of the way lies before the camera's far plane

private:
    // Stripes across the way, every other one in the second colour.
    struct Stripes {
        Ref<Strip> strip;
        float half = 0.0f;  // width; 0: all of the picture
        Color colors[2];
    };
    struct Thing {
        Ref<GameObject> picture;
        float side = 0.0f, ahead = 0.0f, size = 0.0f;
    };
    struct Leaf {
        Ref<GameObject> picture;
        float side = 0.0f, height = 0.0f, ahead = 0.0f, wind = 0.0f, spin = 0.0f;
    };
    struct Cloud {
        Ref<SpriteRenderer> lit;
        int32_t steps = 0;
    };

    void AddStripes(float half, Color first, Color second, Order order);
    void PlaceStripes(const Stripes& stripes, float distance);
    void PlaceArrow(float distance);
    void AddSigns();
    void AddLeaves();
    void BlowLeaves(float way);

    Ref<GameObject> m_all, m_town, m_gate, m_glow;
    std::array<Ref<SpriteRenderer>, 2> m_bolts;
    std::vector<Stripes> m_stripes;
    Ref<Strip> m_arrow;
    std::vector<Thing> m_things, m_signs;
    std::vector<Leaf> m_leaves;
    std::array<Cloud, 5> m_clouds;
    float m_distance = 0.0f, m_wide = 1.0f;
    int32_t m_time = 0, m_nextFlash = 10;
    bool m_isStruck = false;
};

}  // namespace game::timecar
