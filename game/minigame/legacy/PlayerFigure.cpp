#include "game/minigame/legacy/PlayerFigure.h"

#include <algorithm>
#include <string>

namespace game {

PlayerFigure::PlayerFigure(GameObject& parent, const Facts& facts, std::shared_ptr<const Texture> face,
                           Drawn how)
    : m_facts(facts) {
    const Order order = how.order;
    how.order = order + 3;  // hands before the face
    m_body = drawZoomImage(parent, std::string(facts.body) + std::string(facts.poses.front().name), how);
    GameObject& body = m_body->gameObject();
    m_face = drawFace(body, std::move(face), {.size = {facts.face, facts.face}, .order = order});
    m_hat = drawZoomImage(body, facts.hat, {.order = order + 1});
    m_mood = drawZoomImage(body, "Legacy/mood_glad", {.order = order + 2});
    Pose(facts.poses.front().name);
}

void PlayerFigure::Pose(std::string_view pose) {
    swapSRSprite(*m_body, std::string(m_facts.body) + std::string(pose));
    const auto row = std::ranges::find(m_facts.poses, pose, &HeadPose::name);
    const bool hasFace = row != m_facts.poses.end();
    for (const Ref<SpriteRenderer>& part : {m_face, m_hat, m_mood}) {
        part->gameObject().SetActive(hasFace);
        if (!hasFace) continue;
        setObjectPos(part->gameObject(), Vec3(row->at));
        part->transform().SetLocalAngles({0, 0, row->angle});
        part->transform().SetLocalScale({row->scale.x, row->scale.y, 1});
    }
    if (!hasFace) return;
    m_mood->gameObject().SetActive(!row->mood.empty());
    if (!row->mood.empty()) swapSRSprite(*m_mood, "Legacy/mood_" + std::string(row->mood));
}

void PlayerFigure::Remove() { game::Remove(m_body); }

}  // namespace game
