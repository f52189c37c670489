// The lowest floor, seen from the side: walls up to the roof, the floor, and all who have to do with the spy.
#pragma once
#include "game/minigame/games/VuzOder/Alarm.h"
#include "game/minigame/games/VuzOder/Computer.h"
#include "game/minigame/games/VuzOder/Guard.h"
#include "game/minigame/games/VuzOder/Spy.h"

namespace game {
class GameObjectRewinder;
}

namespace game::vuzoder {

class Room : public Component {
public:
    static Room* Create(GameObject& parent);
    void Reset();

    Ref<Computer> computer;
    Ref<Spy> spy;
    Ref<Guard> guard;
    Ref<Alarm> alarm;

private:
    void BuildWalls(GameObject& room);

    Ref<GameObjectRewinder> m_rewinder;
};

}  // namespace game::vuzoder
