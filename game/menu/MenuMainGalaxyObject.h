// The disc on which the menu's main page stands: planets that circle on their rings among twinkling stars.
#pragma once
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonSprite;

class MenuMainGalaxyObject : public Component {
public:
    static constexpr int32_t STAR_MOB_NUM = 24;

    class BaseStarObject : public Component {
    public:
        ENUM(StarType, MOB = 0, STAR_1 = 1, STAR_2 = 2, STAR_3 = 3, STAR_4 = 4);
        static constexpr float TIME_RANDAM_RANGE = 100.0f;  // seconds
        static constexpr float SCALE_CHANGE_RANGE = 0.3f;   // nearer ones are larger by as much

        void Init(StarType type);
        Order SetDepth(Order depth = 0);  // gives the next free one

    protected:
        void OnFrame() override;  // goes round

        Ref<CommonSprite> m_spStar;
        StarType m_starType = StarType::MOB;
        float m_randamTime = 0.0f;
    };
    class StarMobObject : public BaseStarObject {
    public:
        static constexpr float MIN_SCALE = 0.65f;
        static constexpr float MAX_SCALE = 1.0f;
        void Init(int32_t index);

    protected:
        void OnFrame() override {}
    };

    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one

private:
    Ref<CommonSprite> m_spFrame, m_spBg;
    Ref<GameObject> m_rootStar;
    std::vector<Ref<BaseStarObject>> m_stars;
    std::vector<Ref<CommonSprite>> m_rings;
};

}  // namespace game
