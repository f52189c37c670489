// Behind rooms with a password: a colosseum in the evening sun.
#pragma once
#include "game/match/lobby/MatchingLobbyBaseBg.h"

namespace game {

class CommonSprite;
class MatchingLobbySunburst;

class MatchingLobbyPasswordBg : public MatchingLobbyBaseBg {
public:
    void Init() override;
    Order SetDepth(Order depth = 0) override;

private:
    Ref<CommonSprite> m_spBg, m_spColosseum, m_spGround;
    Ref<MatchingLobbySunburst> m_objRootBgLight;
};

}  // namespace game
