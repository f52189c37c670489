/*
 * Lays a board over a television's frame and the title picture on that board, both taken from the
 * subclass's GetTitle(). Init() makes the two sprites, and later depth and height changes carry
 * them along.
 */
#include "game/social/TitleMonitor.h"

#include "engine/widget/UIPanel.h"
#include "game/ui/CommonSprite.h"

namespace game {

void TitleMonitor::Init() {
    UISceneFrameMonitor::Init();
    const Title& title = GetTitle();
    m_spTitleBg = CommonSprite::Create(m_panelFrame->gameObject(), "UI", "midasi_board_2");
    m_spTitle = CommonSprite::Create(m_spTitleBg->gameObject(), "UI", title.picture, title.pos);
    m_spTitle->transform().SetLocalScale(Scale(title.scale));
}

Order TitleMonitor::SetDepth(Order depth) {
    return SetDepths(UISceneFrameMonitor::SetDepth(depth), m_spTitleBg, m_spTitle);
}

void TitleMonitor::SetMonitorHeight(int32_t height) {
    UISceneFrameMonitor::SetMonitorHeight(height);
    if (!m_spTitleBg) return;
    // A height of 600, a board of 80 and above 10 give 270.
    const int32_t y = (height - m_spTitleBg->height()) / 2 + GetTitle().above;
    m_spTitleBg->transform().SetLocalPosition({0.0f, static_cast<float>(y)});
}

}  // namespace game
