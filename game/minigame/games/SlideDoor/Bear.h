// The ninja who guards the lord's sleep: she jumps in, says what she thinks of a push, and is gone in a puff
// of smoke.
#pragma once
#include <string>
#include <vector>

#include "engine/kernel/Component.h"
#include "game/minigame/games/SlideDoor/Rules.h"

namespace game {
class TalkBalloon;
}

namespace game::slidedoor {

class Bear : public Component {
public:
    static Bear* Create(GameObject& ui);
    void Refresh();

    Routine Greet();
    Routine Judge(GameResusltType practice);
    Routine Disappear();
    void Stand();  // there already, silent

private:
    Routine Appear(std::vector<std::string> lines);

    Ref<GameObject> m_figure, m_smoke;
    Ref<TalkBalloon> m_talk;
};

}  // namespace game::slidedoor
