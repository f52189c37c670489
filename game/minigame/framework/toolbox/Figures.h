// The larger pieces of a mini-game's scene, each at its place in the order in which they are drawn: panels
// for sprites and texts, and figures.
//
//     m_bear = AddFigure(stage, "SkyDiving/Prefabs/", "ch_zaded", "Zaded", 3);
//     AskFigure(*m_bear, "talk");
#pragma once
#include <string>
#include <string_view>

#include "engine/draw/Order.h"
#include "game/Game.h"

namespace engine {
class GameObject;
class UIPanel;
}  // namespace engine

namespace game {

UIPanel* AddPanel(GameObject& parent, std::string name, Order order);
// With or without states. An empty object when the figure is missing.
GameObject* AddFigure(GameObject& parent, std::string_view folder, std::string_view figure, std::string name,
                      Order order, bool active = true);
// Sets one of its requests. Without states nothing happens, here and below.
void AskFigure(GameObject& figure, std::string_view request, float speed = 1.0f);
void SetFigureSpeed(GameObject& figure, float speed);  // 0 freezes it
void Restart(GameObject& effect);                      // particles and clips that begin when they are shown

}  // namespace game
