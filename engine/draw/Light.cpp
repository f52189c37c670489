/*
 * Computes the light that falls on a point of a surface. Lights sit in a shared list while they
 * are enabled, and At() adds their shares to a fixed ambient part. Refresh() hashes their values
 * and places, so Version() is only as recent as the last Refresh().
 */
#include "engine/draw/Light.h"

#include <algorithm>

#include "engine/kernel/GameObject.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Members.h"

namespace engine {

void Light::OnEnabled() { Lights::instance().m_lights.push_back(this); }

void Light::OnDisabled() {
    if (Lights* all = Lights::instanceOrNull()) std::erase(all->m_lights, this);
}

void Light::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("kind", &Light::kind);
    table.Field("color", &Light::color);
    table.Field("intensity", &Light::intensity);
    table.Field("range", &Light::range);
    table.Field("layers", &Light::layers);
}

Color Lights::At(int layer, Vec3 point, Vec3 normal) const {
    constexpr float AMBIENT = 0.35f;
    Color sum{AMBIENT, AMBIENT, AMBIENT, 1.0f};
    for (const Light* light : m_lights) {
        // Bit n stands for layer n: a value of 5 reaches layers 0 and 2, and -1 reaches all 32.
        // Masking the layer keeps the shift below 32.
        if (!(static_cast<uint32_t>(light->layers) >> (layer & 31) & 1)) continue;
        Vec3 toLight = light->transform().Forward() * -1.0f;
        float strength = light->intensity;
        if (light->kind == Light::Kind::LAMP) {
            const Vec3 way = light->transform().Position() - point;
            const float distance = Length(way);
            // This also keeps a range of 0 away from the division.
            if (distance >= light->range) continue;
            // At distance 5 of range 10 fade is 0.5, so a quarter of the strength is left.
            const float fade = 1.0f - distance / light->range;
            toLight = Normalized(way);
            strength *= fade * fade;
        }
        // A surface turned away gets nothing instead of negative light.
        strength *= std::max(Dot(normal, toLight), 0.0f);
        sum.r += light->color.r * strength, sum.g += light->color.g * strength,
            sum.b += light->color.b * strength;
    }
    return sum;
}

void Lights::Refresh() {
    StateHash state;
    for (const Light* light : m_lights) {
        state.Add(&light->color, sizeof light->color);
        state.Add(light->intensity), state.Add(light->range), state.Add(int64_t{light->layers});
        state.Add(&light->transform().WorldMatrix(), sizeof(Mat4));
    }
    m_version = state.Value();
}

}  // namespace engine
