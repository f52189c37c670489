// From the meadow to the moon in one picture, 12000 high: the camera flies up along it. All places are those
// of "PanelObj", whose middle is the middle of the world.
#pragma once
#include <array>
#include <vector>

#include "game/minigame/framework/toolbox/Pictures.h"

namespace engine {
class UIPanel;
}

namespace game::flymoon {

class World : public Component {
public:
    static constexpr int32_t PANEL_GAME_SIZE_X = 2400, PANEL_GAME_SIZE_Y = 12000;
    static constexpr Vec3 CAMERA_INIT_POS{0, -4980};  // the launch site

    void Build(UIPanel& main, Pictures& pictures);
    void SetInitPos(Vec3 bottom);  // of the screen
    void Reset();                  // the clouds start anew

    // Where the balloon ends that was let go at this progress, from 0 to below the first moon landing.
    Vec3 SkyTarget(float progress, float threshold) const;
    Vec3 GalaxyTarget(float part) const;  // 0..1 of the way through the space band
    Vec3 landingPos() const;
    void ShowMoon(bool show);
    void ShowSpace(bool show) { m_space->SetActive(show); }
    void FlyBeside(Vec3 camera);         // a chick; it stays and looks down
    void RaiseDust(Vec3 ground);         // somebody fell there
    void LeaveEarthBehind(Vec3 camera);  // it rises, and gets smaller and smaller
    void ScareCow();                     // the one that would have liked to come along

    Ref<UIPanel> panelObj;
    Ref<GameObject> towerObj, airPipeObj, tableObj, moonObj, landingPosObj;
    Ref<CommonSprite> table, earth, zaded, button;

private:
    Vec3 EarthPos() const;  // as it is seen from the moon
    struct Band {
        Ref<CommonSprite> picture;
        Vec3 startPos;
    };
    struct Cloud {
        Ref<CommonSprite> picture;
        Vec3 startPos;
        float speed = 0.0f;  // a step; below 0 to the left
    };
    void BuildGround(GameObject& ground, Pictures& pictures);
    void BuildSky(GameObject& bg, GameObject& sky, Pictures& pictures);
    static void Graze(CommonSprite& cow, float scale);
    void BuildSpace(GameObject& sky, Pictures& pictures);
    void BuildClouds(GameObject& sky, Pictures& pictures);
    void BuildPlaces(Pictures& pictures);
    Routine StarFlick();
    Routine CloudMove();
    Routine FlapWings(Vec3 camera);

    Vec3 m_seaPos;  // of the first strip
    int32_t m_seaHeight = 0;
    Band bg_sky, bg_gravity, bg_galaxy;
    std::array<Ref<CommonSprite>, 25> star;
    std::array<Cloud, 40> cloud;
    Ref<CommonSprite> moon, m_tableRest, m_bird, m_cow;
    Vec3 m_cowPos;
    float m_cowScale = 1.0f;
    Ref<GameObject> m_space;
    std::array<Ref<CommonSprite>, 5> m_dust;
    RoutineHandle cloudMove, m_flight;
};

}  // namespace game::flymoon
