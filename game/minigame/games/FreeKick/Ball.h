// The ball: rolls to its spot, flies where the shot was aimed, and bounces off whatever it meets afterwards.
#pragma once
#include <functional>
#include <vector>

#include "engine/kernel/Component.h"
#include "game/Game.h"
#include "game/minigame/games/FreeKick/Shot.h"

namespace engine {
class BoxShape;
class Camera;
class TrailRenderer;
}  // namespace engine

namespace game {
class CommonSprite;
}

namespace game::freekick {

class Ball : public Component {
public:
    // As `camera` sees it, it has an outline.
    static Ball* Create(GameObject& pitch, GameObject& shadows, const Camera& camera);

    void Place(const BallPlace& place);  // out of sight, behind the camera
    Vec3 KickPos() const { return m_place.kickPos; }
    void PutAtKickPos() { MoveTo(m_place.kickPos); }
    Vec3 Pos() const { return transform().LocalPosition(); }

    Routine RollIn(float time);
    void Budge(Vec3 direction);  // a hand's breadth from its spot, and back again
    Routine Fly(Flight flight);  // from its spot
    void Bounce(Vec3 direction, float speed, float rise);
    void Stop();  // wherever it is
    void SpinInNet(float degrees) { Turn(degrees, m_axis); }

    // What it bounces off; a box that is switched off is air.
    void AddObstacle(BoxShape& box);
    bool collides = true;
    bool playsBounceSe = true;
    bool hasShadow = true;

protected:
    void OnFrame() override;
    void OnLateFrame() override;  // it has moved

private:
    struct Obstacle {
        Ref<BoxShape> box;
        bool touches = false;
    };
    Routine BudgeTo(Vec3 way);
    Routine LoseTail();
    Routine BounceOn(Vec3 direction, float speed, float rise);
    void MoveTo(Vec3 pos);
    void Turn(float degrees, Vec3 axis);
    bool FindContact(Vec3& normal);  // one that began in this step

    BallPlace m_place;
    Vec3 m_axis{1, 0, 0};                  // of its last spin
    Vec3 m_right{1, 0, 0}, m_up{0, 1, 0};  // how it is turned
    std::vector<Obstacle> m_obstacles;
    RoutineHandle m_bounce;
    Ref<CommonSprite> m_shadow;
    Ref<GameObject> m_outline;
    Ref<TrailRenderer> m_tail;  // of a shot
    Ref<const Camera> m_camera;
};

}  // namespace game::freekick
