// Behind the online lobby: a red morning over the mountain with the nest, which calls into the world.
#pragma once
#include <vector>

#include "game/match/lobby/MatchingLobbyBaseBg.h"

namespace engine {
class SpriteRenderer;
class UIPanel;
}  // namespace engine

namespace game {

class CommonSprite;
class EarthRings;

class MatchingLobbyOnlineBg : public MatchingLobbyBaseBg {
public:
    void Init() override;
    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrder(Order order = 0) override;
    void Show() override;
    void Hide() override;
    Vec3 GetMountainTopPos() const;  // where the rings come from

private:
    void CreateStars();
    void CreateUnderClouds();
    void SetMoveCloud(size_t index, float initTimeRate);

    Ref<UIPanel> m_panelOnRing;
    Ref<CommonSprite> m_spBg, m_spBgSolid, m_spBgFoot, m_spBgMoountain;
    std::vector<Ref<CommonSprite>> m_spClouds;
    Ref<CommonSprite> m_spUnderSolid;  // only where the mountain ends above the screen's edge, like the next
    std::vector<Ref<CommonSprite>> m_spUnderCloud;
    Ref<EarthRings> m_rings;
    std::vector<Ref<SpriteRenderer>> m_sprStars;
};

}  // namespace game
