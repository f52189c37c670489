// Where he comes down, seen from afar: into the enemy's base or the forest, with a camera of its own that
// follows him, and the sergeant's comment in the corner.
#pragma once
#include <array>
#include <memory>
#include <vector>

#include "game/minigame/framework/effects/FlyMoonSmoke.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class Camera;
class Texture;
class TextureWidget;
}  // namespace engine

namespace game::skydiving {

class Landing : public Component {
public:
    enum class Place { BASE, FOREST };

    void Build(float cameraDepth, uint32_t layers, Vec3 topLeft, Vec3 bottomRight);
    void Reset();
    void SetDiver(std::shared_ptr<const Texture> head);
    void Show(Place place);

    // He comes down at his parachute, slides, and straightens up. `progress` 1: in the very middle.
    Routine Land(Place place, float progress);
    Action<> onTouchdown;
    Routine Crash();  // head first
    void MoveIn();    // until his face can be read
    void HideInBush();
    Routine SendGuard();  // past him, behind the roof, and he sees nothing
    Routine CatLands();   // on his helmet
    Routine EnemiesAppear();
    void ShowHole();
    void RiseAngel();                              // with the cat for a mourner
    void ShowLanded(Place place, float progress);  // at once what Land() ends with

    Routine ShowZadedConnect(std::string text);
    Routine HideFukidashi();
    void HideZadedConnect();
    GameObject& CameraObject();

protected:
    void OnFrame() override;

private:
    void BuildGround(GameObject& common);
    void BuildBase();
    void BuildForest();
    void BuildConnect();
    Vec3 Target(Place place) const;
    Vec3 CameraPos() const;
    void BuildDiver();
    Routine DropCat(Vec3 place);
    void Puff();

    Ref<engine::Camera> m_camera;
    Ref<GameObject> m_view;  // what stays at its place on the screen
    Ref<GameObject> directionObj1, directionObj2, diver, zadedConnectObj, zaded_connect, m_balloonObj;
    Ref<CommonSprite> hole, impact, dirCat, enemy1, enemy2, m_bush, m_twigs, m_guard;
    Ref<GameObject> m_angel;
    std::array<Ref<TextureWidget>, 2> m_faces;  // below his helmet, and below the halo
    Ref<FlyMoonSmoke> smoke;
    std::vector<Ref<FlyMoonSmoke>> _smoke;
    std::vector<Ref<CommonSprite>> direct_cloud;
    Ref<TalkBalloon> m_talk;
    Vec3 m_topLeft, m_bottomRight, m_target;
    float m_nearness = 1.0f, m_wantedNearness = 1.0f;  // parts of a screen that fill the screen
    bool m_isFollowing = false, m_isSliding = false;
    int32_t m_steps = 0;
};

}  // namespace game::skydiving
