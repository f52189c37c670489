/*
 * Joins a body and a box into a thing that is held, falls, or waits loose for a blow. OnContact()
 * first decides whether the blow frees it, then whether it is reported through onHit.
 */
#include "game/minigame/games/ZazavuzOredu/Piece.h"

#include "engine/physics/Body.h"
#include "engine/physics/BoxShape.h"
#include "engine/physics/Contact.h"

namespace game::zazavuzoredu {
namespace {

constexpr float FREEING_SPEED = 0.001f, LOUD_SPEED = 0.25f;  // world units a second
constexpr float IMPACT = 0.6f;                               // what frees it gives it a push, too
constexpr int SMORK_GENERATE_INTERVAL = 5;

}  // namespace

Piece* Piece::Make(GameObject& object, Vec2 size, Vec2 center, SeType se, float mass) {
    auto* piece = object.AddComponent<Piece>();
    piece->m_se = se;
    piece->m_box = object.AddComponent<BoxShape>();
    piece->m_box->SetEnabled(false);
    piece->SetSize(size, center);
    // The box must exist before SetSize() writes to it.
    piece->m_body = object.AddComponent<Body>();
    piece->m_body->mass = mass;
    piece->m_body->drag = 0.2f;
    piece->m_body->spinDrag = 0.4f;
    piece->m_body->SetHeld(true);
    return piece;
}

void Piece::SetSize(Vec2 size, Vec2 center) {
    m_box->size = {size.x, size.y, 1.0f};
    m_box->center = center;
}

void Piece::SetSolid(bool solid) { m_box->SetEnabled(solid); }
void Piece::Fall() { m_body->SetHeld(false); }

void Piece::Hold() {
    m_body->SetHeld(true);
    m_isLoose = false;
}

void Piece::OnContact(const Contact& contact) {
    if (contact.phase != Contact::Phase::BEGIN) return;
    // A mere touch without speed frees nothing. Once it falls it is no longer held, so only the
    // first blow pushes it.
    if (m_isLoose && m_body->IsHeld() && contact.speed > FREEING_SPEED) {
        Fall();
        m_body->Push(contact.normal * (IMPACT * m_body->mass));
    }
    // At speed 0.1 a piece is freed but raises no dust. OnFrame() counts the pause down past zero,
    // hence the test for more than 0.
    if (contact.speed <= LOUD_SPEED || m_pause > 0 || contact.points.empty()) return;
    m_pause = SMORK_GENERATE_INTERVAL;
    onHit(contact.points.front(), contact.speed, m_se);
}

}  // namespace game::zazavuzoredu
