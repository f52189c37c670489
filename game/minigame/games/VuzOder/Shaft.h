// The way down, seen from the hole in the roof: a square shaft, the room's floor far below, and the spy on
// his rope, who gets smaller and smaller. Lamps go on round him ring by ring, in an even beat; red light
// climbs the walls and is at the screen's edge when he is at the floor.
#pragma once
#include <vector>

#include "game/minigame/games/VuzOder/Pictures.h"

namespace engine {
class Camera;
}

namespace game::vuzoder {

class Shaft : public Component {
public:
    static constexpr float ROOF = 3510.0f;     // above the floor, behind the camera
    static constexpr float LAST_RING = 60.0f;  // of lamps: whoever stops him with it is in time

    static Shaft* Create(GameObject& parent);
    void Show(bool on);
    void Reset(float height);

    float Height() const { return -spy3d->transform().LocalPosition().z; }  // of the spy above the floor
    void SetHeight(float height);
    // Never past the floor in one go: there is a step in which he just touches it.
    void Drop(float way);
    // Of the lamps' rings, 0 to 10. The last is just above the floor, so whoever stops him with it is in
    // time.
    int32_t RingsPassed() const;
    Routine LowerTo(float height, float time);
    void Twitch();         // an answer to who would stop him too early
    Routine DropStop3D();  // the rope stops: a jolt down, and back

private:
    void OnFrame() override;
    void BuildWalls(GameObject& shaft);
    void BuildFloor(GameObject& shaft);
    void SwingTwitch(float part);
    GameObject* BuildSpy(GameObject& shaft, std::string name, Order depth, Color color);
    void ShadowAnime();
    void Light();  // lamps above him, red light from below

    Ref<Camera> camera_3D;
    Ref<CommonSprite> floor3d, rope3d;
    float m_twitch = 1.0f;  // how much of it is over
    Ref<GameObject> spy3d, spy3d_shadow, spy3d_shadow_side;
    struct Segment {
        Ref<CommonSprite> wall;
        int32_t ring;  // from the floor up
    };
    std::vector<Segment> m_segments;
    std::vector<Ref<CommonSprite>> m_redLights, m_redEdges;  // one a wall
};

}  // namespace game::vuzoder
