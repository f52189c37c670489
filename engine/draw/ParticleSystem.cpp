/*
 * Simulates particles on the CPU and turns them into camera-facing quads. OnLateFrame() moves time
 * on through Advance(), which ages and moves what flies and then emits bursts and the steady
 * stream through EmitOne(). Prepare() rebuilds the vertices only when m_stale is set or the view
 * has turned, and Fill() hands them on with the texture. Positions are in the emitter's space or,
 * with worldSpace, in the world's, and Prepare() and Fill() must agree on which. Randomness comes
 * from m_random, which Start() seeds anew, so the order of draws decides what a seed shows.
 */
#include "engine/draw/ParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"

namespace engine {
namespace {

constexpr int MOST_PARTICLES = 10000;
// STEP is both the stride of Seek() and the time that one trail position stands for in Advance().
constexpr float STEP = 1.0f / 60.0f, LONGEST_TRAIL = 2.0f;

// Keys must be sorted by time and not empty; the callers check for the latter. Before the first
// key and after the last the end values hold, between two it blends: keys (0, 0), (0.5, 1), (1, 0)
// at 0.25 give 0.5.
template <class List, class Get>
auto ValueAt(const List& keys, float time, Get get) {
    size_t next = 0;
    while (next < keys.size() && get(keys[next]).first < time) ++next;
    if (next == 0) return get(keys.front()).second;
    if (next == keys.size()) return get(keys.back()).second;
    const auto a = get(keys[next - 1]), b = get(keys[next]);
    // The lower bound keeps two keys of the same time from dividing by zero.
    return Lerp(a.second, b.second, (time - a.first) / std::max(b.first - a.first, 1e-6f));
}

}  // namespace

// The vertices hold the sprite's uv and proportions, so they are rebuilt as well as the change
// being marked.
void ParticleSystem::SetSprite(std::shared_ptr<const Sprite> sprite) {
    m_sprite = std::move(sprite);
    m_stale = true;
    MarkChanged();
}

template <class F>
void ParticleSystem::ForAllBelow(F function) {
    for (ParticleSystem* system : gameObject().GetComponentsBelow<ParticleSystem>(true)) function(*system);
}

void ParticleSystem::Start() {
    // Zero means that no seed has been drawn yet, so the lowest bit is set to keep a drawn one
    // from being zero. It then stays, and each later start repeats the same sequence.
    if (m_seed == 0) m_seed = Phone::Current().DecorationRandom().Next() | 1u;
    m_random.Seed(m_seed);
    // Time below zero is the delay still to wait.
    m_time = -settings.delay;
    m_due = 0.0f;
    m_playing = true;
    m_paused = false;
}

// A paused system only goes on from where it was; one that already plays is left alone. Particles
// still flying from before survive a new start.
void ParticleSystem::Play() {
    ForAllBelow([](ParticleSystem& system) {
        if (system.m_paused) {
            system.m_paused = false;
        } else if (!system.m_playing) {
            system.Start();
        }
    });
}

void ParticleSystem::Stop() {
    ForAllBelow([](ParticleSystem& system) { system.m_playing = system.m_paused = false; });
}

void ParticleSystem::Clear() {
    ForAllBelow([](ParticleSystem& system) {
        system.m_particles.clear();
        system.m_stale = true;
    });
}

void ParticleSystem::Pause() {
    ForAllBelow([](ParticleSystem& system) { system.m_paused = true; });
}

// Replays from the start in fixed steps, at most 60 seconds, so the cost grows with the time
// sought. Start() sets both flags, hence they are saved first: a stopped system stays stopped, and
// one that ended during the replay stays ended.
void ParticleSystem::Seek(float seconds) {
    ForAllBelow([seconds](ParticleSystem& system) {
        const bool played = system.m_playing, paused = system.m_paused;
        system.m_particles.clear();
        system.Start();
        for (float left = std::clamp(seconds, 0.0f, 60.0f); left > 0.0f; left -= STEP)
            system.Advance(std::min(left, STEP));
        system.m_playing = system.m_playing && played;
        system.m_paused = paused;
    });
}

// Emits from this system alone, playing or not, since OnLateFrame() goes on while anything flies.
// An even burst spaces its angles regularly from a random first one: 5 particles stand 72 degrees
// apart.
void ParticleSystem::Emit(int count) {
    const float first = settings.even ? m_random.Float(0.0f, 360.0f) : 0.0f;
    for (int i = 0; i < std::min(count, MOST_PARTICLES); ++i) {
        if (settings.even)
            EmitOne(0.0f, first + 360.0f * static_cast<float>(i) / static_cast<float>(count));
        else
            EmitOne(0.0f);
    }
}

bool ParticleSystem::IsAlive() const {
    for (const ParticleSystem* system : gameObject().GetComponentsBelow<ParticleSystem>())
        if (system->m_playing || !system->m_particles.empty()) return true;
    return false;
}

void ParticleSystem::OnEnabled() {
    Renderer::OnEnabled();
    m_particles.clear();
    m_playing = m_paused = false;
    m_stale = true;
    if (settings.playOnEnable) Start();
}

// `age` is how long ago the particle should have been born; it is moved ahead by that much. At the
// maximum nothing is born and no random number is drawn.
void ParticleSystem::EmitOne(float age, std::optional<float> wished) {
    const ParticleSettings& s = settings;
    if (Count() >= std::min(s.maximum, MOST_PARTICLES)) return;
    Particle p{};
    Vec3 direction;
    // The square root spreads the births evenly over the disc's area; without it they would crowd
    // at the centre.
    const float turn = wished ? *wished : m_random.Float(0.0f, 360.0f), away = std::sqrt(m_random.Float());
    const Vec3 round(CosDegrees(turn), SinDegrees(turn), 0.0f);
    switch (s.shape) {
        case ParticleSettings::Shape::POINT: direction = round; break;
        case ParticleSettings::Shape::CONE:
            p.position = round * (away * s.radius);
            // The same `away` sets place and tilt, so the middle flies straight and the rim leans
            // most. With a radius of 1 and an angle of 25, an `away` of 0.5 starts half way out
            // and leans 12.5 degrees.
            direction = round * SinDegrees(s.angle * away) + Vec3(0.0f, 0.0f, CosDegrees(s.angle * away));
            break;
        case ParticleSettings::Shape::CIRCLE:
            p.position = round * (away * s.radius);
            direction = round;
            break;
        case ParticleSettings::Shape::BOX:
            p.position =
                Vec3(m_random.Float(-0.5f, 0.5f), m_random.Float(-0.5f, 0.5f), m_random.Float(-0.5f, 0.5f)) *
                s.box;
            direction = {0.0f, 1.0f, 0.0f};
            break;
    }
    const Mat4 shape = Mat4::Transform({}, s.shapeAngles, s.shapeScale);
    p.position = shape.Point(p.position);
    // Normalizing after the shape's transform lets stretching bend the direction but not change
    // the speed.
    p.velocity = Normalized(shape.Direction(direction)) * Pick(s.speed);
    // Prepare() divides by the lifetime, so it must not be zero.
    p.lifetime = std::max(Pick(s.lifetime), 1e-3f);
    p.size = Pick(s.size), p.rotation = Pick(s.rotation), p.spin = Pick(s.spin);
    p.color = Lerp(s.color, s.otherColor, s.color == s.otherColor ? 0.0f : m_random.Float());
    if (s.worldSpace) {
        // Speeds and sizes are those of the emitter's space, also out there.
        const Mat4& world = transform().WorldMatrix();
        p.position = world.Point(p.position);
        p.velocity = world.Direction(p.velocity);
        p.size *= Length(world.Direction({1.0f, 0.0f, 0.0f}));
    }
    p.position += p.velocity * age;
    p.age = age;
    m_particles.push_back(std::move(p));
}

void ParticleSystem::Advance(float seconds) {
    const ParticleSettings& s = settings;
    // Held at zero so that a strong drag or a long step stops a particle instead of turning it
    // back.
    const float slower = std::max(1.0f - s.drag * seconds, 0.0f);
    const auto marks = static_cast<size_t>(std::clamp(s.trail, 0.0f, LONGEST_TRAIL) / STEP);
    for (Particle& p : m_particles) {
        // Noted before the move, so the way ends one step behind the particle and AddTrail() adds
        // the present position itself.
        if (marks > 0) p.way.push_back(p.position);
        if (p.way.size() > marks) p.way.erase(p.way.begin());
        p.age += seconds;
        p.velocity = (p.velocity + s.gravity * seconds) * slower;
        p.position += p.velocity * seconds;
        p.rotation += p.spin * seconds;
    }
    // The dead go before anything is emitted, which makes room below the maximum for the new.
    std::erase_if(m_particles, [](const Particle& p) { return p.age >= p.lifetime; });

    if (m_playing) {
        const float before = m_time;
        m_time += seconds;
        if (m_time > 0.0f) {
            // The window includes its start but not its end, so two successive steps cannot both
            // fire a burst that lies on their border.
            for (const ParticleSettings::Burst& burst : s.bursts)
                if (burst.time >= std::max(before, 0.0f) && burst.time < m_time) Emit(burst.count);
            // Only the part of the step after the delay counts. Fractions carry over: at a rate of
            // 10 and 60 steps a second, each adds about 0.17.
            m_due += std::max(s.rate, 0.0f) * std::min(seconds, m_time);
            for (int most = MOST_PARTICLES; m_due >= 1.0f && most > 0; --most) {
                m_due -= 1.0f;
                // What is still due tells how long ago this one was born, which spreads a step's
                // births along the path. At a rate of 120 and a step of 1/60, the first is 1/120
                // second old and the second new. What is due is used up even when the maximum
                // refuses the particle, so no backlog grows.
                EmitOne(std::min(m_due / std::max(s.rate, 1e-3f), seconds));
            }
        }
        if (m_time >= s.duration) {
            if (s.loop && s.duration > 0.0f) {
                // Subtracting keeps the overshoot: 5.01 of 5 seconds goes on at 0.01. A loop
                // without a duration takes neither branch and simply emits on.
                m_time -= s.duration;
            } else if (!s.loop) {
                m_playing = false;
            }
        }
    }
    m_stale = true;
}

void ParticleSystem::OnLateFrame() {
    if (m_paused || (!m_playing && m_particles.empty())) return;
    // The limit keeps a long frame from becoming one huge step; a negative speed stands still.
    Advance(std::clamp(Time::Delta() * settings.simulationSpeed, 0.0f, 0.5f));
}

void ParticleSystem::Prepare() {
    const ParticleSettings& s = settings;
    if (s.worldSpace != m_wasWorld) {
        m_wasWorld = s.worldSpace;
        // Fill() adds the geometry differently in the two spaces.
        MarkChanged();
    }
    const Camera* viewer = Viewer();
    if (viewer) {
        const Eye eye = viewer->GetEye();
        const Vec3 angles = s.worldSpace ? Vec3() : transform().Angles();
        // The camera's axes are turned into the particles' space, because Fill() later applies the
        // emitter's transform to the local ones.
        const Mat4 turn = angles == Vec3() ? Mat4() : Mat4::Rotation(angles).Inverse();
        const Vec3 right = turn.Direction(eye.right), up = turn.Direction(eye.up);
        m_stale = m_stale || right != m_right || up != m_up;
        m_right = right, m_up = up;
    }
    if (!m_stale) return;
    m_stale = false;

    float largest = 1e30f;
    if (s.largest > 0.0f && viewer && viewer->IsOrthographic()) {
        const float unit = s.worldSpace ? 1.0f : Length(transform().WorldMatrix().Direction({1, 0, 0}));
        // The limit is converted to the particles' units: a Size() of 5 and a `largest` of 0.5
        // allow 5 units, or 2.5 under an emitter scaled by 2.
        largest = viewer->Size() * 2.0f * s.largest / std::max(unit, 1e-9f);
    }
    Rect picture{0.0f, 0.0f, 1.0f, 1.0f};
    Vec2 shape{1.0f, 1.0f};
    if (m_sprite) {
        picture = m_sprite->uv;
        const Rect drawn = m_sprite->drawn;
        // Scales the larger side to 1: 200 by 100 becomes 1 by 0.5.
        shape = Vec2{drawn.width, drawn.height} / std::max({drawn.width, drawn.height, 1e-3f});
    }
    std::vector<Vertex>& vertices = m_geometry.Edit();
    vertices.clear();
    const int frames = std::max(s.columns * s.rows, 1);
    for (const Particle& p : m_particles) {
        const float life = std::min(p.age / p.lifetime, 1.0f);
        float size = p.size;
        if (!s.sizeOverLife.empty())
            size *= ValueAt(s.sizeOverLife, life, [](Vec2 key) { return std::pair(key.x, key.y); });
        size = std::min(size, largest);
        Color color = p.color;
        if (!s.colorOverLife.empty())
            color = color * ValueAt(s.colorOverLife, life, [](auto& key) { return key; });
        const Rgba tint(color);

        Rect uv = picture;
        if (frames > 1) {
            // The limit matters at the very end of life, where the product equals the number of
            // frames.
            const int frame = std::min(static_cast<int>(life * static_cast<float>(frames)), frames - 1);
            uv.width /= static_cast<float>(s.columns), uv.height /= static_cast<float>(s.rows);
            uv.x += uv.width * static_cast<float>(frame % s.columns);
            // Frames run from the row with the greatest v downwards: in 4 columns and 2 rows,
            // frame 4 is the first of the row with the lowest v.
            uv.y += uv.height * static_cast<float>(s.rows - 1 - frame / s.columns);
        }
        if (!p.way.empty()) AddTrail(vertices, p, size * shape.y, uv, tint);
        const float sin = p.rotation != 0.0f ? SinDegrees(p.rotation) : 0.0f;
        const float cos = p.rotation != 0.0f ? CosDegrees(p.rotation) : 1.0f;
        // The pivot is added before the rotation, so the shifted picture still turns about the
        // particle's position.
        const Vec2 half = shape * (size * 0.5f), shift = s.pivot * size;
        auto corner = [&](float x, float y, float u, float v) {
            const Vec2 at{x * half.x + shift.x, y * half.y + shift.y};
            vertices.push_back(
                {p.position + m_right * (at.x * cos - at.y * sin) + m_up * (at.x * sin + at.y * cos),
                 {uv.x + uv.width * u, uv.y + uv.height * v},
                 tint});
        };
        corner(-1, -1, 0, 0), corner(-1, 1, 0, 1), corner(1, 1, 1, 1), corner(1, -1, 1, 0);
    }
}

// A band that shows the picture's middle from its lower to its upper edge, all along.
void ParticleSystem::AddTrail(std::vector<Vertex>& vertices, const Particle& p, float width, Rect uv,
                              Rgba tint) {
    const float u = uv.x + uv.width * 0.5f;
    // Both edges start in one point, so the tail is pointed. The way must not be empty.
    Vertex lower{p.way.front(), {u, uv.y}, tint}, upper{p.way.front(), {u, uv.y + uv.height}, tint};
    for (size_t i = 1; i <= p.way.size(); ++i) {
        const Vec3 at = i < p.way.size() ? p.way[i] : p.position, step = at - p.way[i - 1];
        const Vec2 along = Normalized(Vec2{Dot(step, m_right), Dot(step, m_up)});
        // At right angles to the movement as the camera sees it, and wider towards the particle:
        // with 4 positions the half width grows by quarters to its full value.
        const Vec3 aside = (m_up * along.x - m_right * along.y) *
                           (0.5f * width * static_cast<float>(i) / static_cast<float>(p.way.size()));
        vertices.push_back(lower), vertices.push_back(upper);
        // The new edge closes this piece and opens the next, so the band has no gaps.
        lower.position = at - aside, upper.position = at + aside;
        vertices.push_back(upper), vertices.push_back(lower);
    }
}

void ParticleSystem::Fill(DrawItem& item) {
    const std::shared_ptr<const Texture> texture = m_sprite ? m_sprite->texture : nullptr;
    if (settings.worldSpace) {
        // These positions were brought into the world at birth, so the emitter's transform must
        // not be applied again.
        item.AddInWorld(m_geometry, texture, GetMaterial());
    } else {
        item.Add(m_geometry, transform(), texture, GetMaterial());
    }
}

void ParticleSystem::Members(MemberTable& table) const {
    Renderer::Members(table);
    table.Field("settings", &ParticleSystem::settings);
    table.Field("rate", &ParticleSystem::settings, &ParticleSettings::rate);
    table.Field("simulationSpeed", &ParticleSystem::settings, &ParticleSettings::simulationSpeed);
    table.Property("sprite", &ParticleSystem::GetSprite, &ParticleSystem::SetSprite);
    table.Operation("Play", &ParticleSystem::Play);
    table.Operation("Stop", &ParticleSystem::Stop);
}

}  // namespace engine
