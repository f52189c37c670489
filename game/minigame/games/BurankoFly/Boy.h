// The boy on the swing: a body for each pose, and under the cap the player's own face with what he feels.
#pragma once
#include <memory>
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/legacy/Draw.h"

namespace game::burankofly {

class Boy {
public:
    static constexpr Order PARTS = 4;  // that he takes from the order given on

    Boy() = default;
    Boy(GameObject& parent, std::shared_ptr<const Texture> face, Vec2 at, Order order);
    void Pose(std::string_view pose);  // "sit", "fly", "land" and so on
    void Remove();

    explicit operator bool() const { return static_cast<bool>(m_body); }
    GameObject& gameObject() const { return m_body->gameObject(); }

private:
    Ref<SpriteRenderer> m_body, m_face, m_cap, m_mood;
};

}  // namespace game::burankofly
