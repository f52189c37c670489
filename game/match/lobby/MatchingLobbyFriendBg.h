// Behind rooms of friends: a school with its running track.
#pragma once
#include <vector>

#include "game/match/lobby/MatchingLobbyBaseBg.h"

namespace game {

class CommonSprite;
class MatchingLobbySunburst;

class MatchingLobbyFriendBg : public MatchingLobbyBaseBg {
public:
    static constexpr Vec3 SP_SCHOOL_POS{0, -300};  // its foot

    void Init() override;
    Order SetDepth(Order depth = 0) override;

private:
    void CreateGrass();

    Ref<CommonSprite> m_spBg, m_spSchool, m_spGrassBg, m_spGroundL, m_spGroundR;
    Ref<MatchingLobbySunburst> m_objRootBgLight;
    std::vector<Ref<CommonSprite>> m_spGrasses, m_spTrees, m_spStars;
};

}  // namespace game
