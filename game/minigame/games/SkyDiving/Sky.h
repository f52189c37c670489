// What he sees: the cabin with the sergeant, the open door, and behind it the
// sky, down to the enemy's island. One picture plane after the other, seen by
// the main camera in perspective.
#pragma once
#include <vector>

#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class Camera;
class UIPanel;
}  // namespace engine

namespace game::skydiving {

class Sky : public Component {
public:
    void Build(Camera& camera, float fieldOfView, Vec2 screen);
    void Reset();
    // The sergeant speaks; the balloon stays for his next words unless it closes.
    Routine Say(std::string text, float standing, bool close);
    Routine CloseTalk();
    Routine IntroJumpAnim();
    void FallFreely();  // at once what the jump ends with

    // Of the fall, 0 to 1: the island grows and turns.
    void ShowIsland(float part, float largest, float angle);
    void RiseAgain(float time);  // the parachute is open

protected:
    void OnFrame() override;  // clouds

private:
    void BuildCabin();
    void BuildClouds();
    void BuildHeights();
    void PlaceIsland(Vec3 camera);
    Vec3 FallPos() const;

    struct Cloud {
        Ref<CommonSprite> picture;
        Vec3 start;
    };
    std::vector<Cloud> m_drifting,
        m_rushing;  // past the door, and past him when he has jumped
    Ref<Camera> m_camera;
    Ref<UIPanel> panelSky, panelCabin;
    Ref<GameObject> m_cloudsOutside, m_cloudsBelow, zaded;
    Ref<CommonSprite> sky02, island, m_waves;
    Ref<GameObject> m_aircraft;  // from outside, when he has left it
    std::vector<Ref<CommonSprite>> m_glints;
    float m_age = 0.0f;
    Ref<TalkBalloon> m_talk;
    Vec2 m_screen;
    float m_rush = 0.0f;  // seconds since the clouds come up; 0: they don't
};

}  // namespace game::skydiving
