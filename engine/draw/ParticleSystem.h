// Many small pictures that are born, fly and fade by themselves, upright before the first camera that shows
// them. All settings can be changed while it runs.
#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

namespace engine {

struct Range {
    float min = 0.0f, max = 0.0f;
    Range() = default;
    Range(float value) : min(value), max(value) {}
    Range(float min_, float max_) : min(min_), max(max_) {}
};

struct ParticleSettings {
    enum class Shape {
        POINT,   // in all directions of the plane
        CONE,    // along the emitter's z, spread by `angle` degrees, from a disc of `radius`
        CIRCLE,  // from a disc in the plane, outwards
        BOX      // upwards from anywhere in `box`
    };
    struct Burst {
        float time = 0.0f;
        int count = 0;
    };

    float duration = 5.0f;  // seconds in which it emits; then it starts over or ends
    bool loop = true;
    bool playOnEnable = true;
    float delay = 0.0f;
    float rate = 10.0f;  // particles a second
    std::vector<Burst> bursts;
    int maximum = 160;

    Shape shape = Shape::CONE;
    float angle = 25.0f, radius = 1.0f;
    Vec3 box{1.0f, 1.0f, 0.0f};
    bool even = false;  // a burst flies apart as a regular star
    Vec3 shapeAngles;   // the shape can be turned and stretched within its object
    Vec3 shapeScale{1.0f, 1.0f, 1.0f};

    Range lifetime = 5.0f, speed = 5.0f, size = 1.0f, rotation = 0.0f, spin = 0.0f;  // degrees, and a second
    Color color, otherColor;                             // anything between the two
    Vec3 gravity;                                        // units a second, each second
    float drag = 0.0f;                                   // part of the speed that is lost in a second
    std::vector<std::pair<float, Color>> colorOverLife;  // time 0..1; multiplied with the start colour
    std::vector<Vec2> sizeOverLife;                      // time 0..1, factor

    float trail = 0.0f;       // each draws its way of so many seconds behind it, thinner and thinner
    bool worldSpace = false;  // those born stay behind when the emitter moves
    float simulationSpeed = 1.0f;
    Vec2 pivot;                 // shifts every picture, in parts of its size
    float largest = 0.0f;       // greatest size in parts of the view's height; 0: any
    int columns = 1, rows = 1;  // the picture is a table of frames, shown once in a lifetime
};

class ParticleSystem : public Renderer {
public:
    ParticleSettings settings;

    void SetSprite(std::shared_ptr<const Sprite> sprite);  // a particle's larger side is its size
    const std::shared_ptr<const Sprite>& GetSprite() const { return m_sprite; }
    void SetTexture(std::shared_ptr<const Texture> texture) {
        SetSprite(Sprite::FromTexture(std::move(texture)));
    }

    // With the particle systems below this object.
    void Play();
    void Stop();   // what flies flies on
    void Clear();  // nothing flies any more
    void Pause();
    // As it is this many seconds after its start; it goes on from there if it plays.
    void Seek(float seconds);
    void Emit(int count);

    bool IsPlaying() const { return m_playing; }
    bool IsAlive() const;  // it emits or something still flies, here or below
    int Count() const { return static_cast<int>(m_particles.size()); }

    void Members(MemberTable& table) const override;

protected:
    void OnEnabled() override;
    void OnLateFrame() override;
    void Prepare() override;
    void Fill(DrawItem& item) override;

private:
    struct Particle {
        Vec3 position, velocity;
        float age, lifetime, size, rotation, spin;
        Color color;
        std::vector<Vec3> way;  // the latest last
    };
    template <class F>
    void ForAllBelow(F function);
    void Start();
    void Advance(float seconds);
    void EmitOne(float age, std::optional<float> turn = {});
    void AddTrail(std::vector<Vertex>& vertices, const Particle& particle, float width, Rect uv, Rgba tint);
    float Pick(Range range) { return m_random.Float(range.min, range.max); }

    std::vector<Particle> m_particles;
    std::shared_ptr<const Sprite> m_sprite;
    Random m_random;  // its own, so that Seek() always shows the same
    uint64_t m_seed = 0;
    float m_time = 0.0f, m_due = 0.0f;
    bool m_playing = false, m_paused = false, m_stale = true, m_wasWorld = false;
    Vec3 m_right{1.0f, 0.0f, 0.0f}, m_up{0.0f, 1.0f, 0.0f};  // of the pictures, in the particles' space
    Geometry m_geometry;
};

}  // namespace engine
