// The rays that turn behind the lobbies of private rooms, and the light in their middle.
#pragma once
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonSprite;

class MatchingLobbySunburst : public Component {
public:
    void Init(std::string_view atlas, float alpha);  // the atlas has a picture of a ray
    Order SetDepth(Order depth = 0);                 // gives the next free one

private:
    std::vector<Ref<CommonSprite>> m_spBgLightLines, m_spBgLights;
};

}  // namespace game
