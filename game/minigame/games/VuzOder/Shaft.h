// The way down, seen from the hole in the roof: a square shaft, the room's floor far below, and the spy on
// his rope, who gets smaller and smaller.
#pragma once
#include "game/minigame/games/VuzOder/Pictures.h"

namespace engine {
class Camera;
}

namespace game::vuzoder {

class Shaft : public Component {
public:
    static constexpr float ROOF = 3510.0f;  // above the floor, behind the camera

    static Shaft* Create(GameObject& parent);
    void Show(bool on);
    void Reset(float height);

    float Height() const { return -spy3d->transform().LocalPosition().z; }  // of the spy above the floor
    void SetHeight(float height);
    // Never past the floor in one go: there is a step in which he just touches it.
    void Drop(float way);
    Routine LowerTo(float height, float time);
    Routine DropStop3D();  // the rope stops: a jolt down, and back

private:
    void BuildWalls(GameObject& shaft);
    void BuildFloor(GameObject& shaft);
    GameObject* BuildSpy(GameObject& shaft, std::string name, Order depth, Color color);
    void ShadowAnime();

    Ref<Camera> camera_3D;
    Ref<CommonSprite> floor3d, rope3d;
    Ref<GameObject> spy3d, spy3d_shadow, spy3d_shadow_side;
};

}  // namespace game::vuzoder
