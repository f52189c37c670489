// The other finger of somebody who pinches. A MiniGame's `finger` tells where the first one is; it moves this
// one, too, each time it is asked:
//
//     std::optional<Vec2> Game::Finger() {
//         ...
//         game->m_secondFinger.Move(Vec2{375, 300});
//         return Vec2{375, 900};
//     }
#pragma once
#include <optional>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace game {

class SecondFinger {
public:
    void Move(std::optional<Vec2> at);  // as in MiniGame::finger; nothing: it is lifted

private:
    std::optional<Vec2> m_at;  // on the glass
};

}  // namespace game
