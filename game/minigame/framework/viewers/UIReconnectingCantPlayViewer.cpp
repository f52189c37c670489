/*
 * Gives BlinkingBanner two names to build from and a place 200 above the origin.
 */
#include "game/minigame/framework/viewers/UIReconnectingCantPlayViewer.h"

namespace game {

void UIReconnectingCantPlayViewer::Init() { Build("cantplay", "reconnectiong_cantplay_text"); }
void UIReconnectingCantPlayViewer::Show() { ShowAt(SHOW_POS); }

}  // namespace game
