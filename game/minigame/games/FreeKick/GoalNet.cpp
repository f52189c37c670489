/*
 * Builds a goal from six bars and four cloths of knots, each cloth with a box behind it for the
 * ball to hit. Push writes outward bulges into the knots and raises m_swings; OnFrame then moves
 * the cloths by one step a frame and rebuilds their meshes until none of them swings. Topple tilts
 * the whole object through Lean, apart from the swinging, and Settle brings both back to rest. The
 * knots are kept row by row, with one more in each direction than there are meshes.
 */
#include "game/minigame/games/FreeKick/GoalNet.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Sprite.h"
#include "engine/kernel/Time.h"
#include "engine/physics/BoxShape.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"
#include "game/minigame/games/FreeKick/Shot.h"

namespace game::freekick {
namespace {

constexpr float KNOT_SPACING = 30.0f, FRAME_THICKNESS = 13.5f;
constexpr float REACH = 150.0f;     // of the ball into the net round it
constexpr float STIFFNESS = 0.18f;  // how a knot follows its neighbours, a step
constexpr float SLACK = 0.02f;      // and how it goes back to its place
constexpr float DAMPING = 0.94f;
constexpr Order BEHIND_KEEPER = 3, BEFORE_KEEPER = 5;

}  // namespace

GoalNet* GoalNet::Create(GameObject& pitch) {
    auto* net = Util::CreateObject<GoalNet>(&pitch, "GoalNet");
    const Vec3 half = GOAL_SIZE * 0.5f;
    const float left = -half.x, right = half.x, top = GOAL_SIZE.y, front = GOAL_LINE,
                back = GOAL_LINE + GOAL_SIZE.z;
    const Vec3 across(GOAL_SIZE.x, 0, 0), up(0, top, 0), deep(0, 0, GOAL_SIZE.z);
    // Corner, the two edges and the outward direction of each side. Push measures depth along the
    // last one, so it has to be a unit vector that points away from the inside of the goal.
    net->AddSide(TOP, {left, top, front}, across, deep, {0, 1, 0});
    net->AddSide(BACK, {left, 0, back}, across, up, {0, 0, 1});
    net->AddSide(LEFT, {left, 0, front}, deep, up, {-1, 0, 0});
    net->AddSide(RIGHT, {right, 0, front}, deep, up, {1, 0, 0});
    net->AddFrame();
    net->Lean(0.0f);
    return net;
}

void GoalNet::AddFrame() {
    const float half = GOAL_SIZE.x * 0.5f, top = GOAL_SIZE.y, thick = FRAME_THICKNESS;
    const float middle = GOAL_LINE + GOAL_SIZE.z * 0.5f, back = GOAL_LINE + GOAL_SIZE.z;
    const struct {
        Vec3 place, size;
    } bars[] = {
        {{0, top, GOAL_LINE}, {GOAL_SIZE.x + thick, thick, thick}},
        {{-half, top * 0.5f, GOAL_LINE}, {thick, top, thick}},
        {{half, top * 0.5f, GOAL_LINE}, {thick, top, thick}},
        {{-half, thick * 0.5f, middle}, {thick, thick, GOAL_SIZE.z}},
        {{half, thick * 0.5f, middle}, {thick, thick, GOAL_SIZE.z}},
        {{0, thick * 0.5f, back}, {GOAL_SIZE.x + thick, thick, thick}},
    };
    for (const auto& bar : bars) {
        auto* shown = Util::CreateObject<MeshRenderer>(&gameObject(), "Frame");
        shown->SetMesh(Mesh::Cube(bar.size));
        shown->SetMaterial(Material::Create("Mesh/Lit"));
        shown->transform().SetLocalPosition(bar.place);
    }
}

// The order matters: Shape needs the counts, the bulges and the mesh, and the renderer gets a mesh
// that already has its vertices.
void GoalNet::AddSide(Side side, Vec3 corner, Vec3 along, Vec3 up, Vec3 out) {
    Cloth& cloth = m_sides[side];
    cloth.corner = corner, cloth.along = along, cloth.up = up, cloth.out = out;
    // Rounds down, and Knot then spreads the knots evenly: an edge of 100 gets 3 meshes of 33.3
    // each. An edge has to be at least KNOT_SPACING long, or Knot would divide by zero.
    cloth.columns = static_cast<int>(Length(along) / KNOT_SPACING);
    cloth.rows = static_cast<int>(Length(up) / KNOT_SPACING);
    cloth.bulge.assign(cloth.Knots(), 0.0f);
    cloth.speed.assign(cloth.Knots(), 0.0f);
    cloth.mesh = std::make_shared<Mesh>();
    for (int row = 0; row <= cloth.rows; ++row)
        for (int column = 0; column <= cloth.columns; ++column)
            cloth.mesh->uv.push_back({static_cast<float>(column), static_cast<float>(row)});
    for (int row = 0; row < cloth.rows; ++row)
        for (int column = 0; column < cloth.columns; ++column) {
            // The knots at the two ends of a mesh's side, a row apart. With 3 columns, row 1 and
            // column 2 give a = 6 and b = 10, and the triangles 6, 10, 11 and 6, 11, 7.
            const int a = row * (cloth.columns + 1) + column, b = a + cloth.columns + 1;
            for (int knot : {a, b, b + 1, a, b + 1, a + 1}) cloth.mesh->triangles.push_back(knot);
        }
    Shape(cloth);
    cloth.shown = Util::CreateObject<MeshRenderer>(&gameObject(), "Net");
    cloth.shown->SetMesh(cloth.mesh);
    cloth.shown->SetTexture(LoadTexture("Textures/FreeKick/goal_net"));

    constexpr float THICKNESS = 20.0f, OUTSIDE = 40.0f, LARGER = 1.15f;
    cloth.wall = Util::CreateObject<BoxShape>(&gameObject(), "Wall");
    cloth.wall->transform().SetLocalPosition(corner + (along + up) * 0.5f + out * OUTSIDE);
    const Vec3 size = (along + up) * LARGER + out * THICKNESS;
    // The outward direction is negative on the left side, where the thickness comes out as -20; a
    // box needs positive sizes.
    cloth.wall->size = {std::abs(size.x), std::abs(size.y), std::abs(size.z)};
}

Vec3 GoalNet::Cloth::Knot(int column, int row) const {
    return corner + along * (static_cast<float>(column) / static_cast<float>(columns)) +
           up * (static_cast<float>(row) / static_cast<float>(rows));
}

// Rebuilds the vertices in the same order in which AddSide made the texture coordinates and
// triangles, so these stay valid while the net moves.
void GoalNet::Shape(Cloth& cloth) {
    cloth.mesh->vertices.clear();
    size_t knot = 0;
    for (int row = 0; row <= cloth.rows; ++row)
        for (int column = 0; column <= cloth.columns; ++column)
            cloth.mesh->vertices.push_back(cloth.Knot(column, row) + cloth.out * cloth.bulge[knot++]);
    cloth.mesh->Changed();
}

void GoalNet::Push(Vec3 ball) {
    constexpr float DEEPEST = 110.0f;  // beyond it the ball isn't in the net any more
    for (Cloth& cloth : m_sides) {
        // How far the foremost point of the ball is beyond the resting plane of this side; zero or
        // less means that it doesn't touch it.
        const float depth = Dot(ball - cloth.corner, cloth.out) + BALL_RADIUS;
        if (depth <= 0.0f || depth > DEEPEST) continue;
        // Leaves out the outermost rows and columns, which are tied to the frame: their bulge and
        // speed stay zero.
        for (int row = 1; row < cloth.rows; ++row)
            for (int column = 1; column < cloth.columns; ++column) {
                const Vec3 way = ball - cloth.Knot(column, row);
                // The distance within the plane of the net: the part of the way along the outward
                // direction is taken off.
                const float aside = Length(way - cloth.out * Dot(way, cloth.out));
                if (aside >= REACH) continue;
                const auto knot = static_cast<size_t>(row * (cloth.columns + 1) + column);
                // Full depth right at the ball, falling in a curve to zero at REACH: 75 aside, the
                // knot still gets three quarters of the depth.
                const float pushed = depth * (1.0f - aside * aside / (REACH * REACH));
                // A push only moves a knot outwards; one that already hangs further out is left to
                // swing.
                if (cloth.bulge[knot] >= pushed) continue;
                cloth.bulge[knot] = pushed;
                // Takes away a speed back towards the goal, which would carry the knot into the
                // ball, but keeps one that leads outwards.
                cloth.speed[knot] = std::max(cloth.speed[knot], 0.0f);
                m_swings = true;
            }
    }
}

void GoalNet::Settle() {
    Lean(0.0f);
    m_swings = false;
    for (Cloth& cloth : m_sides) {
        std::ranges::fill(cloth.bulge, 0.0f);
        std::ranges::fill(cloth.speed, 0.0f);
        // With m_swings down, OnFrame no longer shapes the cloths, so the flat net has to be built
        // here.
        Shape(cloth);
    }
}

Routine GoalNet::Topple() {
    constexpr float FALLS = 0.45f, TOTTERS = TOPPLES - FALLS, LEANS = 9.0f;
    for (float t = 0.0f; t < TOTTERS; t += Time::Delta()) {
        const float share = t / TOTTERS;
        // Rocks with a growing swing: 1.8 degrees at a fifth of the time, back to 0 at two fifths,
        // 5.4 at three fifths. The odd factor 5 makes it end at the full 9 degrees, where the fall
        // takes over without a jump.
        Lean(LEANS * share * (1.0f - std::cos(share * 5.0f * PI)) * 0.5f);
        co_await NextFrame();
    }
    for (float t = 0.0f; t < FALLS; t += Time::Delta()) {
        Lean(MyTween::EaseQuadIn(LEANS, 90.0f, t / FALLS));
        co_await NextFrame();
    }
    // The loop ends before its share reaches 1, so the last angle is set exactly.
    Lean(90.0f);
}

// Turns about the line on the ground at GOAL_LINE, though the origin of the object lies elsewhere.
// The turn alone would carry that line to height GOAL_LINE * sin and depth GOAL_LINE * cos; the
// position takes back just this difference.
void GoalNet::Lean(float degrees) {
    const float sin = SinDegrees(degrees), cos = CosDegrees(degrees);
    transform().SetLocalAngles({-degrees, 0, 0});
    transform().SetLocalPosition({0, -GOAL_LINE * sin, GOAL_LINE * (1.0f - cos)});
    const bool isDown = degrees > 45.0f;  // what was its top is before whoever it has caught
    for (Side side : {TOP, BACK, LEFT, RIGHT})
        m_sides[side].shown->SetSortingOrder(isDown && side == TOP ? BEFORE_KEEPER : BEHIND_KEEPER);
}

// The flag is lowered first and raised again by any side that still moves, so a net at rest costs
// nothing until the next Push.
void GoalNet::OnFrame() {
    if (!m_swings) return;
    m_swings = false;
    for (Cloth& cloth : m_sides)
        if (Swing(cloth)) m_swings = true;
}

// Every knot is drawn to its neighbours and to its place; those at the edge are tied.
bool GoalNet::Swing(Cloth& cloth) {
    const auto width = static_cast<size_t>(cloth.columns + 1);
    bool swings = false;
    // All speeds are worked out before any knot moves, so the result doesn't depend on the order
    // of the knots.
    for (size_t row = 1; row < static_cast<size_t>(cloth.rows); ++row)
        for (size_t knot = row * width + 1; knot + 1 < (row + 1) * width; ++knot) {
            const std::vector<float>& bulge = cloth.bulge;
            const float pull =
                (bulge[knot - 1] + bulge[knot + 1] + bulge[knot - width] + bulge[knot + width]) * 0.25f -
                bulge[knot];
            // A single knot at 10 among flat neighbours gets a pull of -10 and, from rest, a speed
            // of (-1.8 - 0.2) * 0.94 = -1.88, so it moves to 8.12.
            cloth.speed[knot] = (cloth.speed[knot] + pull * STIFFNESS - bulge[knot] * SLACK) * DAMPING;
        }
    for (size_t knot = 0; knot < cloth.Knots(); ++knot) {
        cloth.bulge[knot] += cloth.speed[knot];
        swings = swings || std::abs(cloth.bulge[knot]) > 0.2f || std::abs(cloth.speed[knot]) > 0.05f;
    }
    // What is left is 0.2 at most; clearing it lets the net come to rest exactly flat.
    if (!swings) std::ranges::fill(cloth.bulge, 0.0f);
    Shape(cloth);
    return swings;
}

}  // namespace game::freekick
