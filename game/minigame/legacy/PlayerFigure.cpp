/*
 * Puts a figure together from a body sprite and, as its children, a face, a hat and a mood. Pose
 * changes the body's picture and lays the other three where the pose's row says. A figure whose
 * facts have no poses is a body only, and its other parts stay empty.
 */
#include "game/minigame/legacy/PlayerFigure.h"

#include <algorithm>
#include <string>

namespace game {

constexpr float MOOD_FACE = 162.0f;  // that the moods are drawn for

// The facts are kept as views: the names and the pose table must live as long as the figure, as
// Pose reads them again.
PlayerFigure::PlayerFigure(GameObject& parent, const Facts& facts, std::shared_ptr<const Texture> face,
                           std::string_view pose, const Drawn& how)
    : m_facts(facts) {
    m_body = drawZoomImage(parent, std::string(facts.body) + std::string(pose), how);
    if (!facts.poses.empty()) {
        GameObject& body = m_body->gameObject();
        m_face = drawFace(body, std::move(face), {.size = {facts.face, facts.face}});
        m_hat = drawZoomImage(body, facts.hat);
        m_mood = drawZoomImage(body, "Legacy/mood_glad");
    }
    SetOrder(how.order);
    Pose(pose);
}

void PlayerFigure::Pose(std::string_view pose) {
    swapSRSprite(*m_body, std::string(m_facts.body) + std::string(pose));
    if (!m_face) return;
    const auto row = std::ranges::find(m_facts.poses, pose, &HeadPose::name);
    // A pose without a row has its head in the picture, so the three parts are hidden.
    const bool hasFace = row != m_facts.poses.end();
    for (const Ref<SpriteRenderer>& part : {m_face, m_hat, m_mood}) {
        part->gameObject().SetActive(hasFace);
        if (!hasFace) continue;
        setObjectPos(part->gameObject(), Vec3(row->at));
        part->transform().SetLocalAngles({0, 0, row->angle});
        // The mood has to grow with the face: for a face of 81 it is drawn at half its size.
        const Vec2 scale = part == m_mood ? row->scale * (m_facts.face / MOOD_FACE) : row->scale;
        part->transform().SetLocalScale({scale.x, scale.y, 1});
    }
    if (!hasFace) return;
    // The loop has just switched the mood on with the others; a pose without one hides it again.
    m_mood->gameObject().SetActive(!row->mood.empty());
    if (!row->mood.empty()) swapSRSprite(*m_mood, "Legacy/mood_" + std::string(row->mood));
}

void PlayerFigure::SetOrder(Order order) {
    for (const Ref<SpriteRenderer>& part : {m_face, m_hat, m_mood, m_body}) {  // hands before the face
        if (part) part->SetSortingOrder(order);
        // Counted for a missing part, too: from 70 on the body gets 73, whether it has a face or
        // not.
        ++order;
    }
}

void PlayerFigure::Remove() { game::Remove(m_body); }

}  // namespace game
