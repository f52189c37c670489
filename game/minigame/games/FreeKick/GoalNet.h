// The goal: posts and bars, and a net that gives way where the ball pushes it and swings back.
#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Mesh;
class MeshRenderer;
class BoxShape;
}  // namespace engine

namespace game::freekick {

class GoalNet : public Component {
public:
    enum Side { TOP, BACK, LEFT, RIGHT };

    static constexpr float TOPPLES = 1.45f;  // seconds

    static GoalNet* Create(GameObject& pitch);

    void Push(Vec3 ball);  // in this step the ball is here, on the pitch
    void Settle();         // stands and hangs still
    Routine Topple();      // forward, on whoever lies before it; it ends when the bar hits the ground
    // What the ball bounces off, a little outside the net.
    BoxShape& Wall(Side side) { return *m_sides[side].wall; }

protected:
    void OnFrame() override;

private:
    struct Cloth {
        Vec3 corner, along, up, out;      // on the pitch: a corner, two edges, and away from the goal
        int columns = 0, rows = 0;        // of meshes
        std::vector<float> bulge, speed;  // of the knots, outwards
        std::shared_ptr<Mesh> mesh;
        Ref<MeshRenderer> shown;
        Ref<BoxShape> wall;
        size_t Knots() const { return static_cast<size_t>((columns + 1) * (rows + 1)); }
        Vec3 Knot(int column, int row) const;  // as it hangs
    };
    void AddFrame();
    void AddSide(Side side, Vec3 corner, Vec3 along, Vec3 up, Vec3 out);
    void Shape(Cloth& cloth);
    bool Swing(Cloth& cloth);
    void Lean(float degrees);  // on its front edge

    std::array<Cloth, 4> m_sides;
    bool m_swings = false;
};

}  // namespace game::freekick
