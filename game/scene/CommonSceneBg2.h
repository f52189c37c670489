// What lies behind the menu's screens: a night sky of drifting stars and planets, a lattice, and an orange
// floor.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class CommonSprite;

class CommonSceneBg2 : public Component {
public:
    static constexpr int32_t STAR_ROW_NUM = 7;  // stars a row
    static constexpr int32_t STAR_POS_MARGIN_X = 50;

    // Drifts to the right and comes back on the left, animated or not.
    class BaseStarObject : public Component {
    public:
        ENUM(StarType, MOB = 0, STAR_1 = 1, STAR_2 = 2, STAR_3 = 3, STAR_4 = 4, SHOOTING = 5);
        static constexpr std::string_view ANIMATOR_DIR = "CreateUser/StarObj/";

        void Init(StarType type);
        Order SetDepth(Order depth = 0);  // gives the next free one
        virtual void StartAnime();
        void StopAnime();

        Action<GameObject*> m_onPosChangeY;  // it comes back on the left

    protected:
        void OnFrame() override;

        float m_speed = 0.0f;  // units a frame
        Ref<CommonSprite> m_spStar;
        Ref<Animator> m_animator;
    };
    class StarMobObject : public BaseStarObject {
    public:
        void Init(StarType type);
        void StartAnime() override;
    };
    // With a trail of sparks. No background has one by itself.
    class ShootingStar : public BaseStarObject {
    public:
        void Init();
    };

    // `basePos.y` is the line between sky and floor, from the screen's centre.
    void Init(Vec3 basePos);
    void Init(Vec3 basePos, int32_t width, int32_t height);
    Order SetDepth(Order depth = 0);  // gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0) { return sortingOrder; }
    void StartAnime();
    void StopAnime();
    void ChangePos();  // scatters the stars anew
    void OnChangePosStartObjectY(GameObject* go);

private:
    int32_t STAR_COLUMN_NUM() const;  // rows of stars
    float RowHeight() const;
    template <class Star>
    BaseStarObject* CreateStar(BaseStarObject::StarType type);

    Ref<CommonSprite> m_spBgSpace, m_spBgSpaceSolid, m_spBgFloor, m_spBgFloorSolid, m_spBgLattice,
        m_spBgLatticeShadow;
    Ref<GameObject> m_objRootStar;
    std::vector<Ref<BaseStarObject>> m_spUniqueStars, m_spMobStars;
    int32_t m_width = 0, m_height = 0;
};

}  // namespace game
