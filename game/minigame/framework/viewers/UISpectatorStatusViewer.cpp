/*
 * Shows a banner that counts how often it has been seen and, once that is twice, rests in the
 * corner instead. The count and the dragged place are static and kept per phone, so a new viewer
 * carries on where the last one stopped, until ViewPosReset(). A dragged place goes before both
 * default places.
 */
#include "game/minigame/framework/viewers/UISpectatorStatusViewer.h"

#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"

namespace game {

UISpectatorStatusViewer* UISpectatorStatusViewer::CreateObject(GameObject* parent) {
    return Util::CreateObject<UISpectatorStatusViewer>(parent, "UISpectatorStatusViewer", false);
}

void UISpectatorStatusViewer::Init() { Build("txt_spectator", "kansentyu"); }

void UISpectatorStatusViewer::Show() {
    if (*m_gBlinks >= BLINKS) return Rest();
    m_isResting = false;
    ShowAt(m_gViewPos->value_or(INIT_POS));
}

bool UISpectatorStatusViewer::OnSeen() { return ++*m_gBlinks >= BLINKS; }

void UISpectatorStatusViewer::Rest() {
    m_isResting = true;
    RestAt(m_gViewPos->value_or(Corner()));
}

void UISpectatorStatusViewer::OnDragged() { *m_gViewPos = transform().LocalPosition(); }

void UISpectatorStatusViewer::ViewPosReset() {
    m_gViewPos->reset();
    *m_gBlinks = 0;
}

// The window may change its shape.
void UISpectatorStatusViewer::OnLateFrame() {
    if (m_isResting && !*m_gViewPos) transform().SetLocalPosition(Corner());
}

Vec3 UISpectatorStatusViewer::Corner() const {
    constexpr float GAP = 12.0f;
    const Vec2 size = RestSize();
    // On a view 640 wide a banner 100 wide rests at -320 + 50 + 12 = -258, which leaves a gap of
    // 12 to the edge.
    return {static_cast<float>(BaseSceneController::ViewWidth()) * -0.5f + size.x * 0.5f + GAP,
            -BaseSceneController::SafeAreaBottomHeight(0.5f) + size.y * 0.5f + GAP};
}

}  // namespace game
