// The sky of the menu's online page: planets that circle the earth, and small stars that twinkle.
#pragma once
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class CommonSprite;

class MenuOnlineStarViewer : public Component {
public:
    static constexpr int32_t STAR_ROW_NUM = 8;      // small stars in a row
    static constexpr int32_t STAR_COLUMN_NUM = 10;  // rows
    static constexpr int32_t STAR_POS_MARGIN_X = 50;

    class BaseStarObject : public Component {
    public:
        ENUM(StarType, MOB = 0, STAR_1 = 1, STAR_2 = 2, STAR_3 = 3, STAR_4 = 4, STAR_5 = 5, STAR_6 = 6,
             STAR_7 = 7);
        static constexpr std::string_view ANIMATOR_DIR = "CreateUser/StarObj/";
        static constexpr float TIME_RANDAM_RANGE = 100.0f;  // seconds

        void Init(StarType type);
        Order SetDepth(Order depth = 0);  // gives the next free one
        virtual void StartAnime();
        void StopAnime();

        Vec3 m_basePos;  // the middle of its circle

    protected:
        void OnFrame() override;

        Ref<CommonSprite> m_spStar;
        Ref<Animator> m_animator;  // those that only turn have none
        StarType m_starType = StarType::MOB;
        float m_randamTime = 0.0f;
    };
    class StarMobObject : public BaseStarObject {
    public:
        static constexpr float MIN_SCALE = 0.1f;
        static constexpr float MAX_SCALE = 0.65f;
        void Init(StarType type);
        void StartAnime() override;
    };

    void Init();
    void SetBasePos(Vec3 pos);        // the middle of the planets' circles
    Order SetDepth(Order depth = 0);  // gives the next free one
    void StartAnime();
    void StopAnime();

private:
    template <class Star>
    BaseStarObject* CreateStar(std::string name, BaseStarObject::StarType type);

    std::vector<Ref<BaseStarObject>> m_uniqueStars, m_mobStars;
};

}  // namespace game
