// Somebody with the player's own face: a body for each pose, his head below a hat, and what he feels.
//
//     constexpr HeadPose POSES[] = {{"stand", {-4, -60}, 0}, {"sad", {2, -42}, -14, "cry"}};
//     constexpr PlayerFigure::Facts BOY{"AtlasBurankoFly/boy_", "AtlasBurankoFly/cap", POSES};
//     m_boy = PlayerFigure(scene, BOY, PlayerHead(), "stand", {.order = 70});
//     m_boy.Pose("sad");
//
// The body's pictures have no head (`head=none` in the sheet); the hat's middle lies on the head's.
#pragma once
#include <memory>
#include <span>
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/legacy/Draw.h"

namespace game {

// Where a pose carries the head, from the body's pivot.
struct HeadPose {
    std::string_view name;
    Vec2 at;
    float angle = 0.0f;
    std::string_view mood = "";  // "sweat", "cry", "dizzy", "glad"
    Vec2 scale{1.0f, 1.0f};
};

class PlayerFigure {
public:
    struct Facts {
        std::string_view body, hat;       // before the pose's name; whole
        std::span<const HeadPose> poses;  // in any other he has a head of his own
        float face = 162.0f;              // its size
    };

    PlayerFigure() = default;
    // Takes four orders, from the one given on.
    PlayerFigure(GameObject& parent, const Facts& facts, std::shared_ptr<const Texture> face,
                 std::string_view pose, const Drawn& how);
    void Pose(std::string_view pose);
    void SetOrder(Order order);
    void Remove();

    explicit operator bool() const { return static_cast<bool>(m_body); }
    GameObject& gameObject() const { return m_body->gameObject(); }

private:
    Facts m_facts;
    Ref<SpriteRenderer> m_body, m_face, m_hat, m_mood;
};

}  // namespace game
