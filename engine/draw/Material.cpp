/*
 * Keeps the state of a material and counts its changes, so that a reader can compare Version()
 * with the one it saw last. The look decides which names the setters accept, and a name's place in
 * the look is also its place in m_values or m_textures.
 */
#include "engine/draw/Material.h"

#include <string>

#include "engine/base/Changes.h"
#include "engine/kernel/Log.h"

namespace engine {

// m_look needs a row before SetLook runs, because SetLook compares the new look with the old one.
Material::Material(std::string_view look) : m_look(&PlainLook()) { SetLook(look); }

void Material::SetLook(std::string_view name) {
    const Look* look = FindLook(name);
    if (!look) {
        LogWarning("no shader \"" + std::string(name) + "\"; drawn as plain");
        look = &PlainLook();
    }
    // A doubled look shows its texture unchanged at half tint, others at white. An untouched
    // default follows the look: white becomes 0.5 on the way to a doubled one and white again on
    // the way back.
    const Color white, half{0.5f, 0.5f, 0.5f, 0.5f};
    if (look->doubled != m_look->doubled && m_color == (m_look->doubled ? half : white))
        m_color = look->doubled ? half : white;
    m_look = look;
    for (int i = 0; i < MAX_LOOK_VALUES; ++i) m_values[i] = look->values[i].first;
    ++m_version;
}

void Material::SetColor(Color color) {
    if (Changes(m_color, color)) ++m_version;
}

void Material::SetMainTexture(std::shared_ptr<const Texture> texture) {
    if (Changes(m_mainTexture, std::move(texture))) ++m_version;
}

float Material::GetFloat(std::string_view name) const {
    // Unused places have empty names, so an empty name must not match them.
    for (int i = 0; i < MAX_LOOK_VALUES; ++i)
        if (!name.empty() && m_look->values[i].name == name) return m_values[i];
    return 0.0f;
}

void Material::SetFloat(std::string_view name, float value) {
    for (int i = 0; i < MAX_LOOK_VALUES; ++i) {
        if (name.empty() || m_look->values[i].name != name) continue;
        if (!Changes(m_values[i], value)) return;
        ++m_version;
        return;
    }
    LogWarning("the shader \"" + std::string(m_look->name) + "\" has no number " + std::string(name));
}

void Material::SetTexture(std::string_view name, std::shared_ptr<const Texture> texture) {
    if (name == "_MainTex") return SetMainTexture(std::move(texture));
    for (int i = 0; i < MAX_EXTRA_TEXTURES; ++i) {
        if (name.empty() || m_look->textures[i] != name) continue;
        m_textures[i] = std::move(texture);
        ++m_version;
        return;
    }
    LogWarning("the shader \"" + std::string(m_look->name) + "\" has no texture " + std::string(name));
}

void Material::SetQueue(int queue) {
    // Zero hands the choice back to the look's own queue.
    m_queue = queue;
    ++m_version;
}

}  // namespace engine
