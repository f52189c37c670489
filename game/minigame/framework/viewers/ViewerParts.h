// Small things of which the viewers are made: sprites among panels, a dark backdrop, names on boards, tilts.
#pragma once
#include <string>
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

// A sprite among the panels, from an atlas for such sprites.
SpriteRenderer* CreateRenderer(GameObject* parent, std::string name, std::string_view atlas,
                               std::string_view sprite);
std::shared_ptr<const Sprite> FindSprite(std::string_view atlas, std::string_view sprite);

// A black sheet over the whole view, clear at first.
CommonSprite* CreateBackdrop(GameObject& parent, std::string_view atlas);

inline constexpr float BOARD_SLANT = -2.0f;  // of the part of a "name_board_1" on which a name stands
// A player's name on it.
CommonLabel* CreateNameOnBoard(GameObject& board);

// For figures without a sorting group: lifts every part by as much. Gives the next free one.
Order LiftParts(GameObject& figure, Order by);

inline void Tilt(Component& part, float degrees) { part.transform().SetLocalAngles({0.0f, 0.0f, degrees}); }

// Ends the object's tween where it stands.
inline void ClearTween(Component& part) { Util::ClearMyTween(&part.gameObject()); }

// Scale(1) with a depth of its own: flat things folded up.
inline constexpr Vec3 FOLDED{1.0f, 0.0f, 1.0f};

}  // namespace game
