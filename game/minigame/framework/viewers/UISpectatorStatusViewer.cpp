#include "game/minigame/framework/viewers/UISpectatorStatusViewer.h"

#include "game/core/Util.h"

namespace game {

UISpectatorStatusViewer* UISpectatorStatusViewer::CreateObject(GameObject* parent) {
    return Util::CreateObject<UISpectatorStatusViewer>(parent, "UISpectatorStatusViewer", false);
}

void UISpectatorStatusViewer::Init() { Build("txt_spectator", "kansentyu"); }
void UISpectatorStatusViewer::Show() { ShowAt(*m_gViewPos); }
void UISpectatorStatusViewer::OnDragged() { *m_gViewPos = transform().LocalPosition(); }
void UISpectatorStatusViewer::ViewPosReset() { *m_gViewPos = INIT_POS; }

}  // namespace game
