/*
 * Collects the flare's sprites in the first late frame, then sets their alpha and the ghosts'
 * places anew each frame, with the alpha reckoned from the first one so that dimming doesn't add
 * up.
 */
#include "game/effect/LensFlare.h"

#include <algorithm>

#include "engine/kernel/Members.h"

namespace game {

void LensFlare::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("brightness", &LensFlare::brightness);
}

void LensFlare::FindParts() {
    float way = 0.0f;
    for (auto* renderer : gameObject().GetComponentsBelow<SpriteRenderer>(true)) {
        bool isGhost = renderer->gameObject().Name().starts_with("ghost");
        // Ghosts get 0.6, 1.2, 1.8 and so on: with the source at x = 100 the first two move by -60
        // and -120, to 40 and -20.
        if (isGhost) way += 0.6f;
        m_parts.push_back({renderer, renderer->GetColor().a, isGhost ? way : 0.0f});
    }
}

void LensFlare::OnLateFrame() {
    if (m_parts.empty()) FindParts();
    Vec3 source = transform().LocalPosition();
    for (const Part& part : m_parts) {
        if (!part.renderer) continue;
        Color color = part.renderer->GetColor();
        color.a = part.alpha * std::clamp(brightness, 0.0f, 1.0f);
        part.renderer->SetColor(color);
        if (part.way > 0.0f)
            part.renderer->transform().SetLocalPosition({-source.x * part.way, -source.y * part.way, 0.0f});
    }
}

}  // namespace game
