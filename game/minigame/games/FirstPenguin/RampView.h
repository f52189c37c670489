// What the one who slides sees: the snow, the ramp's lip above the sea, and behind it the ice with the lady
// who calls for help. A perspective world of its own with a camera that follows him.
#pragma once
#include <string>
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/core/MyTween.h"
#include "game/minigame/games/FirstPenguin/Slide.h"

namespace engine {
class Camera;
class MeshRenderer;
class SortingGroup;
class SpriteRenderer;
}  // namespace engine

namespace game::firstpenguin {

class RampView : public Component {
public:
    static constexpr int32_t LAYER = 11;

    void Build(float fieldOfView);
    void Reset(bool showsHelp);
    void SetInFront(bool front);  // of the side view

    Routine DropIn(float alpha);     // he lands at the start and gathers himself
    void PlaceAtStart(float alpha);  // at once
    void ShowSlide(const Slide& slide);
    void Flap();                  // an answer to a tap that comes too early
    void PassArch(int32_t left);  // with so many beats to the jump
    void ShowSmoke(bool on);
    void PointAtTheLip();  // the arrow comes and goes
    void FadeHelp(float alpha, float time);
    void FadePenguin(float alpha, float time);

    // Away from the lip to the ice, `height` above the straight way; or down behind the lip, into the sea.
    void TakeOff();
    Routine JumpToIce(float height, float time);
    Routine FallOff(float height, float time);

    Camera& GetCamera() const { return *cubeCamera; }
    GameObject& Penguin() const { return *penguinBoyMove3d; }
    GameObject& Hero() const { return *penguinBoyAnim3d; }

protected:
    void OnLateFrame() override;

private:
    SpriteRenderer* Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos, Vec3 scale);
    SpriteRenderer* AddPlane(GameObject& parent, std::string name, std::string_view picture, Vec3 pos,
                             Vec2 size);
    void BuildBackground();
    void BuildSea();
    void BuildSlope();
    void BuildArches();
    void BuildFans();
    void BuildPenguin();
    void BuildRamp(GameObject& parent);
    void MoveFans();
    Routine Jump(Vec3 target, float height, float time);

    Ref<Camera> cubeCamera;
    Ref<GameObject> m_slope, penguinBoyMove3d, penguinBoyAnim3d, penguin_girl3D;
    Ref<GameObject> m_smoke, snowSmokeJumping3d;
    Ref<SpriteRenderer> fukidashiHelp3d, jumpArrow, effect_jumpR, effect_jumpL;
    Ref<SpriteRenderer> m_arches[ARCHES], m_lamps[2], m_whale;
    std::vector<Ref<GameObject>> m_fans;  // they cheer, and duck when he comes
    Ref<MeshRenderer> rampMesh;
    Ref<SortingGroup> penguinSortingGroup;
    std::vector<Ref<GameObject>> billboardList;  // they turn to the camera
    Order sortingOrder3d = 2000, rampSortingOrder = 0, penguinSortingOrder = 0, m_archOrder = 0;
};

}  // namespace game::firstpenguin
