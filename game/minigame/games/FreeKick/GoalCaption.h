// The word for which a stadium waits, letter by letter across the whole screen.
#pragma once
#include <vector>

#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {
class CommonLabel;
class CommonSprite;
}  // namespace game

namespace game::freekick {

class GoalCaption : public Component {
public:
    static GoalCaption* Create(GameObject& ui);
    Routine Show();  // a second; then it leaves by itself
    void Hide();

private:
    Routine Leave();
    Ref<CommonSprite> m_band;
    std::vector<Ref<CommonLabel>> m_letters;
};

}  // namespace game::freekick
