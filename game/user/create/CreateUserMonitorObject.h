// The television over the stage: the earth, with planets that circle it, under a beating chicken.
#pragma once
#include <vector>

#include "game/scene/MenuMonitorObject.h"
#include "game/scene/UISceneFrameMonitor.h"

namespace game {

class CreateUserMonitorObject : public MenuMonitorObject {
public:
    using StarSpriteRenderer = UISceneFrameMonitor::StarSpriteRenderer;
    static constexpr int32_t MONITOR_WIDTH = 500;
    static constexpr int32_t MONITOR_HEIGHT = 338;

    void Init() override;
    Order SetDepthMonitor(Order depth = 0) override;
    Order SetSortingOrder(Order order = 0) override;  // 30 of them; gives the next free one

private:
    Ref<CommonSprite> m_spFrameBgEffect, m_spChickenEffect;
    Ref<SpriteRenderer> m_sprSpaceBg;
    Ref<GameObject> m_rootEarth, m_rootMobStar;
    SpaceScenery::Earth m_earth;
    std::vector<Ref<SpriteRenderer>> m_sprMobStars;
    std::vector<Ref<StarSpriteRenderer>> m_sprUniqueStars;
    Ref<SpriteMask> m_smMonitor;
};

}  // namespace game
