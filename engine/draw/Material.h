// How something is drawn: a look with its colour, textures and numbers. Held by shared pointer; whoever wants
// to change it for himself alone takes a Copy().
#pragma once
#include <array>
#include <memory>
#include <string_view>

#include "engine/base/Vector.h"
#include "engine/draw/Look.h"
#include "engine/draw/Texture.h"

namespace engine {

class Material {
public:
    // An unknown look is a warning and draws as plain.
    explicit Material(std::string_view look = "UI/Default");
    static std::shared_ptr<Material> Create(std::string_view look) {
        return std::make_shared<Material>(look);
    }
    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

    const Look& GetLook() const { return *m_look; }
    void SetLook(std::string_view name);

    // "_Color", "_TintColor" or "_Tint": the one colour that everything drawn with it is multiplied by.
    Color GetColor() const { return m_color; }
    void SetColor(Color color);
    // Null: whatever the renderer shows.
    const std::shared_ptr<const Texture>& MainTexture() const { return m_mainTexture; }
    void SetMainTexture(std::shared_ptr<const Texture> texture);

    // By the names of the table of looks; others are a warning.
    float GetFloat(std::string_view name) const;
    void SetFloat(std::string_view name, float value);
    void SetTexture(std::string_view name, std::shared_ptr<const Texture> texture);

    // Where among equal sorting orders: 2000 solid things, 3000 translucent ones.
    int Queue() const { return m_queue ? m_queue : m_look->queue; }
    void SetQueue(int queue);

    const std::array<float, MAX_LOOK_VALUES>& Values() const { return m_values; }
    const std::array<std::shared_ptr<const Texture>, MAX_EXTRA_TEXTURES>& ExtraTextures() const {
        return m_textures;
    }
    bool HasExtraTextures() const { return m_textures[0] || m_textures[1] || m_textures[2]; }
    uint32_t Version() const { return m_version; }  // changes with every change

private:
    const Look* m_look;
    Color m_color;
    std::shared_ptr<const Texture> m_mainTexture;
    std::array<float, MAX_LOOK_VALUES> m_values{};
    std::array<std::shared_ptr<const Texture>, MAX_EXTRA_TEXTURES> m_textures;
    int m_queue = 0;
    uint32_t m_version = 1;
};

}  // namespace engine
