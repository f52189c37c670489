// Lawn, lines and the stands with their spectators, as the kicker sees them.
#pragma once
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {
class CommonSprite;
class Crowd;
}  // namespace game

namespace game::freekick {

class Stadium : public Component {
public:
    static Stadium* Create(GameObject& pitch);
    void Reset();  // everybody sways, a few throw streamers
    void Cheer();  // everybody jumps

    // Lies on the lawn: what stands there at x, y is at x, z on the pitch.
    GameObject& Lawn() { return *m_lawn; }
    void ShowAim(bool on);  // the part of the goal line that makes a shot CRAZY

private:
    struct Streamer {
        Ref<CommonSprite> shown;
        Vec3 place;
    };
    void AddLawn(GameObject& pitch);
    void AddTier(int number);
    void AddAudience(GameObject& tier, Order depth);
    void Throw(Streamer& streamer);

    Ref<GameObject> m_lawn;
    Ref<CommonSprite> m_aim;
    std::vector<Ref<Crowd>> m_crowds;
    std::vector<Streamer> m_streamers;
};

}  // namespace game::freekick
