// The large television in which screens show their lists and texts: a metal frame, and behind the glass the
// earth with its rings, stars and planets. Screens derive from it, put their content on PanelOnSpace(), and
// give it depths and orders.
//
//     auto* monitor = Util::CreateObject<FriendMonitor>(panel, "Monitor");
//     monitor->Init();
//     monitor->SetMonitorHeight(900);
//     depth = monitor->SetDepth(depth);
//     order = monitor->SetSortingOrder(order);
#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"
#include "game/scene/SpaceScenery.h"

namespace engine {
class Atlas;
class SpriteMask;
class UIPanel;
enum class MaskInteraction : uint8_t;
struct Sprite;
}  // namespace engine

namespace game {

class CommonSprite;
class EarthRings;

class UISceneFrameMonitor : public Component {
public:
    static constexpr int32_t DEFAULT_MONITOR_HEIGHT = 1000;  // of its window
    static constexpr int32_t MONITOR_HEIGHT_MIN = 476;
    // The menu's online page shows the same space.
    static constexpr Color SP_BG_COLOR{0.02745098f, 0.1254902f, 0.3686275f, 1.0f};

    // A planet that circles the earth.
    class StarSpriteRenderer : public Component {
    public:
        virtual void Init(std::shared_ptr<const Sprite> sprite, float duration, float radius);
        void SetBasePos(Vec3 pos) { m_basePos = pos; }
        void SetMaskInteraction(MaskInteraction interaction);  // seen only inside masks unless this says so
        Order SetSortingOrder(Order order = 0);

    protected:
        void OnFrame() override;

    private:
        static constexpr float TIME_RANDAM_RANGE = 100.0f;
        Ref<SpriteRenderer> m_sprStar;
        Vec3 m_basePos;
        float m_randamTime = 0.0f;
        float m_duration = 1.0f;  // seconds a turn
        float m_radius = 0.0f;
    };
    using Planets = std::vector<Ref<StarSpriteRenderer>>;
    static Planets CreatePlanets(GameObject* parent, const std::shared_ptr<const Atlas>& space);

    virtual void Init();
    virtual void SetMonitorHeight(int32_t height);  // of the window; may be changed at any time
    virtual void SetMonitorHeight() { SetMonitorHeight(DEFAULT_MONITOR_HEIGHT); }

    virtual Order SetDepth(Order depth = 0);  // gives the next free one
    // Space, then PanelOnSpace, then PanelFrame; each gives the next free order.
    virtual Order SetSortingOrder(Order sortingOrder = 0);
    virtual Order SetSortingOrderSpace(Order sortingOrder = 0);
    virtual Order SetSortingOrderOnSpace(Order sortingOrder = 0);
    virtual Order SetSortingOrderFrame(Order sortingOrder = 0);

    UIPanel* PanelOnSpace() const { return m_panelOnSpace.get(); }  // cut off at the window
    UIPanel* PanelFrame() const { return m_panelFrame.get(); }

protected:
    Ref<SpriteRenderer> m_sprSpaceBg;
    Ref<GameObject> m_rootEarth;
    SpaceScenery::Earth m_earth;
    Ref<SpriteMask> m_smMonitor;
    Ref<EarthRings> m_rootRing;
    Ref<GameObject> m_rootMobStar;
    std::vector<Ref<SpriteRenderer>> m_sprMobStars;
    Planets m_sprUniqueStars;
    Ref<UIPanel> m_panelOnSpace;
    Ref<CommonSprite> m_spMonitorNoizeEffect;
    Ref<UIPanel> m_panelFrame;
    Ref<CommonSprite> m_spMonitorAddEffect, m_spMonitorFrame;

    void OnFrame() override;  // the window may change

private:
    void CreateFrame();
    void CreateEarth(const std::shared_ptr<const Atlas>& space);

    int32_t m_height = 0, m_viewWidth = 0;
};

}  // namespace game
