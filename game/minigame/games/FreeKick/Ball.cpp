/*
 * Moves the ball of a free kick. Place sets the start and kick points that the other movements
 * rely on, so it comes first. RollIn, Fly and the budge follow fixed curves over time, whereas a
 * bounce is stepped by hand with gravity, drag and contacts against the registered boxes. Fly ends
 * exactly at its target and leaves the ball there, ready for Bounce to carry on. Bounce and Budge
 * share one handle, so that either replaces the other. The frame hooks read the position that
 * results and set shadow and outline by it.
 */
#include "game/minigame/games/FreeKick/Ball.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/physics/BoxShape.h"
#include "game/core/Util.h"
#include "game/minigame/games/FreeKick/Pictures.h"
#include "game/sound/SoundManager.h"

namespace game::freekick {
namespace {

constexpr float GRAVITY = 0.65f, BOUNCE = 0.5f, OFF_OTHERS = 0.8f, DRAG = 0.98f;  // a step
// The units differ: FLIGHT_SPIN and SLOWEST_SPIN are degrees a frame, BOUNCE_SPIN is degrees a
// second and gets multiplied by Time::Delta.
constexpr float FLIGHT_SPIN = 160.0f, BOUNCE_SPIN = 1200.0f, SLOWEST_SPIN = 3.5f;
constexpr float SHADOW_HEIGHT = 780.0f;  // above it there is none
constexpr float OUTLINE = 1.18f;         // of its radius: a dark ball behind it
constexpr float TAIL_TIME = 0.3f;
constexpr Order BEFORE_THE_NET = 4;
constexpr Color INK = Color::Rgb(0x2B1740), FIRE = Color::Rgb(0xFFD93B);

// To the right of a way along the ground, which is the axis of a ball that rolls there.
Vec3 AxisOf(Vec3 way) { return Normalized(Vec3(way.z, 0, -way.x)); }

// Rotates about an axis that must have length 1. Up (0, 1, 0) turned by 90 degrees about (1, 0, 0)
// gives (0, 0, 1), so a ball rolling towards +z tips forwards.
Vec3 Turned(Vec3 v, Vec3 axis, float degrees) {
    const float c = CosDegrees(degrees), s = SinDegrees(degrees);
    return v * c + Cross(axis, v) * s + axis * (Dot(axis, v) * (1.0f - c));
}

}  // namespace

Ball* Ball::Create(GameObject& pitch, GameObject& shadows, const Camera& camera) {
    auto* ball = Util::CreateObject<Ball>(&pitch, "Ball");
    auto* shown = ball->gameObject().AddComponent<MeshRenderer>();
    shown->SetMesh(Mesh::Ball(BALL_RADIUS, 16));
    shown->SetMaterial(Material::Create("Mesh/Lit"));
    shown->SetTexture(LoadTexture("Textures/FreeKick/soccer_ball"));
    ball->m_shadow = AddShadow(shadows, "ballShadow", {54, 54});

    // A child of the pitch and not of the ball, so it has to be moved after the ball in
    // OnLateFrame.
    auto* outline = Util::CreateObject<MeshRenderer>(&pitch, "BallOutline");
    outline->SetMesh(Mesh::Ball(BALL_RADIUS * OUTLINE, 16));
    outline->SetMaterial(Material::Create("Unlit/Texture"));
    outline->SetColor(INK);
    ball->m_outline = &outline->gameObject();
    ball->m_camera = &camera;

    const float pixel = pitch.transform().LossyScale().x;  // trails are as wide as the world has it
    ball->m_tail = ball->gameObject().AddComponent<TrailRenderer>();
    ball->m_tail->SetTime(TAIL_TIME);
    ball->m_tail->SetWidth(2.2f * BALL_RADIUS * pixel, 0.0f);
    ball->m_tail->SetColors(FIRE, Color::Rgb(0xFF3B6B, 0.0f));
    ball->m_tail->SetMinDistance(10.0f * pixel);
    ball->m_tail->SetSortingOrder(BEFORE_THE_NET);
    return ball;
}

void Ball::Place(const BallPlace& place) {
    Stop();
    m_tail->SetEnabled(false);
    m_place = place;
    transform().SetLocalScale(Scale(1.0f));  // the keeper may have held it
    MoveTo(place.initPos);
}

void Ball::MoveTo(Vec3 pos) { transform().SetLocalPosition(pos); }

void Ball::Turn(float degrees, Vec3 axis) {
    m_axis = axis;
    // The two axes carry the rotation from frame to frame; without normalizing, rounding errors
    // would add up and distort it.
    m_right = Normalized(Turned(m_right, axis, degrees));
    m_up = Normalized(Turned(m_up, axis, degrees));
    const Vec3 forward = Cross(m_right, m_up);
    constexpr float TO_DEGREES = 180.0f / PI;
    // The clamp keeps asin from returning NaN when rounding pushes forward.y just past 1.
    transform().SetLocalAngles({-std::asin(std::clamp(forward.y, -1.0f, 1.0f)) * TO_DEGREES,
                                std::atan2(forward.x, forward.z) * TO_DEGREES,
                                std::atan2(m_right.y, m_up.y) * TO_DEGREES});
}

Routine Ball::RollIn(float time) {
    Sound(SeType::CHANBA_ZA, 1.3f, 0.2f);
    const Vec3 way = m_place.kickPos - m_place.initPos;
    for (float t = Time::Delta(); t <= time; t += Time::Delta()) {
        const float angle = 90.0f * t / time;
        Turn(40.0f * CosDegrees(angle), AxisOf(way));
        // A quarter sine, quick at first and then slowing down: at half the time the ball has done
        // 71% of the way, and its spin has dropped from 40 to 28 degrees a frame.
        MoveTo(m_place.initPos + way * SinDegrees(angle));
        co_await NextFrame();
    }
    PutAtKickPos();
}

void Ball::Budge(Vec3 direction) {
    constexpr float HAND = 75.0f;
    Stop();
    m_bounce = StartRoutine(BudgeTo(direction * HAND));
}

Routine Ball::BudgeTo(Vec3 way) {
    constexpr float TIME = 0.4f;
    Sound(SeType::CHANBA_BOUND, 0.8f);
    Vec3 at = Pos();
    for (float t = Time::Delta(); t < TIME; t += Time::Delta()) {
        // Half a sine wave: out to the full way after 0.2 s, back at the spot after 0.4 s.
        const Vec3 next = KickPos() + way * SinDegrees(180.0f * t / TIME);
        // Distance divided by radius is the angle of a ball that doesn't slip. The dot product
        // turns negative on the way back, which reverses the spin.
        Turn(Dot(next - at, Normalized(way)) / BALL_RADIUS * 180.0f / PI, AxisOf(way));
        MoveTo(at = next);
        co_await NextFrame();
    }
    PutAtKickPos();
}

Routine Ball::Fly(Flight flight) {
    Stop();
    PutAtKickPos();
    const Vec3 start = Pos(), way = flight.target - start;
    m_tail->SetEnabled(true);
    for (float t = Time::Delta(); t <= flight.time; t += Time::Delta()) {
        const float part = t / flight.time;
        // A straight line with a sine on top, highest by flight.arc at half time and 0 at both
        // ends.
        MoveTo(start + way * part + Vec3(0, flight.arc * SinDegrees(180.0f * part), 0));
        Turn(FLIGHT_SPIN, AxisOf(way));
        co_await NextFrame();
    }
    MoveTo(flight.target);
    // Runs on its own, so that Fly returns on arrival while the trail can still run out.
    StartRoutine(LoseTail());
}

Routine Ball::LoseTail() {
    co_await Seconds(TAIL_TIME);
    m_tail->SetEnabled(false);
}

void Ball::Bounce(Vec3 direction, float speed, float rise) {
    Stop();
    m_bounce = StartRoutine(BounceOn(direction, speed, rise));
}
// Ends a bounce or a budge only; RollIn and Fly aren't held by this handle.
void Ball::Stop() { m_bounce.Stop(); }

// Speeds are units a step.
Routine Ball::BounceOn(Vec3 direction, float speed, float rise) {
    playsBounceSe = true;
    Vec3 normal;
    FindContact(normal);  // what it touches already is what it comes from
    Vec3 move = direction * speed, lastMove = move;
    float silence = 0.0f;
    bool rolls = false;
    while (true) {
        const Vec3 before = Pos();
        // Below 0.1 units a step (0.01 squared) it counts as resting. A move of 10 gets there
        // after about 228 steps.
        move = Dot(move, move) > 0.01f ? move * DRAG : Vec3();
        const bool rests = move == Vec3();
        if (before.y < m_place.kickPos.y) move.y = 0.0f;
        // Past z -10 the forward part becomes a creep, whatever its size or sign. Its square,
        // 0.0025, is below the limit above, so the ball can still come to rest.
        if (before.z > -10.0f && !rests) move.z = 0.05f;
        rise = rolls ? 0.0f : rise - GRAVITY;
        Vec3 pos = before + Vec3(move.x, move.y + rise, move.z);
        // Once set it stays set. A landing at -0.9 leaves a rise of 0.45, the next step makes it
        // -0.2 below the ground height, and from then on the ball rolls.
        if (std::abs(rise) < 0.5f && pos.y < m_place.kickPos.y) rolls = true;
        silence += Time::Delta();
        if (rise < 0.0f && pos.y <= m_place.kickPos.y) {
            rise = -rise * BOUNCE;
            if (silence > 0.25f && playsBounceSe) {
                Sound(SeType::CHANBA_BOUND);
                silence = 0.0f;
            }
        }
        pos.y = std::max(pos.y, m_place.kickPos.y);
        MoveTo(pos);
        if (!rests && FindContact(normal)) {
            const Vec3 way = pos - before;
            speed *= OFF_OTHERS;
            // Mirrors the way at the surface: (3, 0, 4) against the normal (0, 0, -1) becomes (3,
            // 0, -4). The absolute value makes the result point away from the surface, whichever
            // way the ball came. The length comes from speed, which shrinks with each contact: 10,
            // 8, 6.4.
            move = Normalized(way + normal * (2.0f * std::abs(Dot(way, normal)))) * speed;
            lastMove = move;
        }
        if (move.x != 0.0f || move.z != 0.0f) m_axis = AxisOf(move);
        if (rolls) {
            Turn(Length(pos - before) / BALL_RADIUS * 180.0f / PI, m_axis);
        } else {
            // The share of squared speed left since the last contact. At half the speed it is
            // 0.25, and the spin falls to sin 22.5, or 38%. The floor of 0.01 prevents a division
            // by zero.
            const float left = Dot(move, move) / std::max(Dot(lastMove, lastMove), 0.01f);
            Turn(std::clamp(BOUNCE_SPIN * Time::Delta() * SinDegrees(90.0f * std::min(left, 1.0f)),
                            SLOWEST_SPIN, BOUNCE_SPIN),
                 m_axis);
        }
        if (rolls && rests) co_return;
        co_await NextFrame();
    }
}

void Ball::AddObstacle(BoxShape& box) { m_obstacles.push_back({&box}); }

bool Ball::FindContact(Vec3& normal) {
    const Vec3 place = transform().Position();
    const float radius = 1.1f * BALL_RADIUS * transform().LossyScale().x;
    bool isNew = false;
    // Goes through all boxes without stopping early, because each flag must be up to date for the
    // next step. If two contacts begin together, the later box gives the normal.
    for (Obstacle& obstacle : m_obstacles) {
        const bool couldTouch = collides && obstacle.box && obstacle.box->IsActiveAndEnabled();
        const BoxShape::Surface surface = couldTouch ? obstacle.box->Nearest(place) : BoxShape::Surface();
        const bool touches = couldTouch && surface.distance < radius;
        if (touches && !obstacle.touches) normal = surface.normal, isNew = true;
        obstacle.touches = touches;
    }
    return isNew;
}

void Ball::OnFrame() {
    const Vec3 pos = Pos();
    // 1 on the ground, 0 from 780 above it; halfway up, the shadow has half its size and an alpha
    // of 0.3.
    const float part = std::clamp(1.0f - (pos.y - BALL_RADIUS) / SHADOW_HEIGHT, 0.0f, 1.0f);
    m_shadow->transform().SetLocalPosition({pos.x, pos.z});
    m_shadow->transform().SetLocalScale(Scale(part));
    m_shadow->SetAlpha(hasShadow ? 0.6f * part : 0.0f);
}

void Ball::OnLateFrame() {
    const Vec3 place = transform().Position(), eye = m_camera->transform().Position();
    m_outline->transform().SetPosition(place + Normalized(place - eye) *
                                                   (0.7f * BALL_RADIUS * transform().LossyScale().x));
}

}  // namespace game::freekick
