/*
 * Draws the boy as a body sprite with face, cap and mood as its children, so that they follow when
 * the body is moved, turned or removed. A pose swaps the body's picture, and a table tells where
 * the other three go. The four take four orders in a row: face, cap, mood, and the body on top.
 */
#include "game/minigame/games/BurankoFly/Boy.h"

#include <algorithm>
#include <string>

namespace game::burankofly {
namespace {

// Where each pose carries its head, from the picture's middle. Nobody recognises a face full of soot.
struct PoseRow {
    std::string_view name;
    Vec2 head;
    float angle;
    Vec2 scale;
    std::string_view mood;
};
// An empty mood hides the mood sprite. A pose without a row here is allowed, but then the body's
// picture is shown alone.
constexpr PoseRow POSES[] = {{"sit", {-10, -60}, 4, {1, 1}, ""},
                             {"fly", {46, -38}, 8, {1, 1}, ""},
                             {"land", {0, 5}, -4, {1.05f, 0.9f}, "sweat"},
                             {"stand", {-4, -60}, 0, {1, 1}, ""},
                             {"scared", {-10, -58}, 6, {1, 1}, "sweat"},
                             {"ball", {-12, -56}, 4, {1, 1}, "glad"},
                             {"cheer", {-12, -56}, 4, {1, 1}, "glad"},
                             {"run", {-16, -60}, 8, {-1, 1}, "sweat"},
                             {"flee", {10, -60}, -8, {1, 1}, "cry"},
                             {"sad", {2, -42}, -14, {1, 1}, "cry"},
                             {"flat", {-8, -48}, 0, {1.2f, 0.85f}, "dizzy"},
                             {"bitten", {39, -36}, -10, {0.9f, 0.9f}, "cry"},
                             {"bare", {-4, -56}, 6, {1, 1}, "cry"}};
constexpr float FACE = 162.0f;
constexpr Vec2 IN_CAP{4, -4};  // the face's middle, from the head's

std::string Picture(std::string_view name) { return "AtlasBurankoFly/" + std::string(name); }

}  // namespace

Boy::Boy(GameObject& parent, std::shared_ptr<const Texture> face, Vec2 at, Order order) {
    m_body = drawZoomImage(parent, Picture("boy_stand"),
                           {.at = Vec3(at), .order = order + 3});  // hands before the face
    GameObject& body = m_body->gameObject();
    m_face = drawFace(body, std::move(face), {.size = {FACE, FACE}, .order = order});
    m_cap = drawZoomImage(body, Picture("cap"), {.order = order + 1});
    m_mood = drawZoomImage(body, Picture("mood_glad"), {.order = order + 2});
}

void Boy::Pose(std::string_view pose) {
    swapSRSprite(*m_body, Picture("boy_" + std::string(pose)));
    // "burnt", for example, has no row: the search ends at std::end(POSES), and row must not be
    // read from there on.
    const auto* row = std::ranges::find(POSES, pose, &PoseRow::name);
    const bool hasFace = row != std::end(POSES);
    for (const Ref<SpriteRenderer>& part : {m_face, m_cap, m_mood}) {
        // The order of the tests matters: hasFace comes first because row points at no entry
        // without it.
        part->gameObject().SetActive(hasFace && (part != m_mood || !row->mood.empty()));
        if (!hasFace) continue;
        setObjectPos(part->gameObject(), Vec3(row->head));
        part->transform().SetLocalAngles({0, 0, row->angle});
        part->transform().SetLocalScale({row->scale.x, row->scale.y, 1});
    }
    if (!hasFace) return;
    // Replaces the place that the loop gave the face: for "sit" the cap stays at {-10, -60} and
    // the face goes to {-6, -64}.
    setObjectPos(m_face->gameObject(), Vec3(row->head + IN_CAP));
    if (!row->mood.empty()) swapSRSprite(*m_mood, Picture("mood_" + std::string(row->mood)));
}

void Boy::Remove() { game::Remove(m_body); }

}  // namespace game::burankofly
