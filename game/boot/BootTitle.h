// The title: a planet with a town rises over rays of light, a television plays with both hosts on air, the
// lettering floats above it, and the player's own figure tumbles by.
//
//     BootTitle* title = Util::CreateObject<BootTitle>(panel, "BootTitle", false);
//     title->Init(panelDepth, 30);
//     title->gameObject().SetActive(true);
//     RoutineHandle show = title->StartRoutine(title->Show(1.0f));   // m_flgAnime tells when it is over
//     show.Stop();                                                   // or does not wait:
//     title->SkipShow();
//     title->StartRoutine(title->Hide());                            // into white
#pragma once
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class SpriteRenderer;
class UIPanel;
}  // namespace engine

namespace game {

class CommonSprite;

class BootTitle : public Component {
public:
    class MonitorObject;    // BootTitleMonitor.h
    class ScreenMobObject;  // BootTitleMobs.h
    class ScreebMobStar;
    class ScreenMobPlant1;
    class ScreenMobPlant2;
    class ScreenMobRocket;
    class ScreenMobKigurumi;

    void Init(int32_t panelDepth, int32_t num);  // `num` rays
    Order SetDepth(Order depth = 0);             // each gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

    void Refresh();  // back to the moment before the show
    Routine Show(float timeRate);
    void SkipShow();
    Routine Hide();
    void LeaveSky();  // after Hide(): only what is behind the television stays
    bool m_flgAnime = false;  // Show() or Hide() is at work

private:
    void InitBackground(int32_t num);
    void InitEarth();
    void InitMobs();
    void InitLettering();
    CommonSprite* AddBuilding(std::string_view spName, Vec3 pos, float angle);

    // What goes on for ever once the show is over.
    void StartLineRotation();
    void StartMonitorFloat();
    void StartTitleFloat();
    void StartTapFlash();
    void StartKigurumis(float delay);  // of the first one

    Ref<CommonSprite> m_spBg, m_spBgEffect1, m_spBgEffect2;
    Ref<GameObject> m_rootBgLine;
    std::vector<Ref<CommonSprite>> m_spBgLins;

    Ref<GameObject> m_objRootEarth, m_objEarthRot;
    Ref<SpriteRenderer> m_sprEarth, m_sprEarthShadow;
    Ref<UIPanel> m_panelOnEarth;
    Ref<CommonSprite> m_spEarthMountain, m_spEarthArena, m_spEarthSchool;

    std::vector<Ref<ScreenMobObject>> m_mobObjects;
    std::vector<Ref<ScreenMobKigurumi>> m_mobKigrumis;  // none before the player has a face

    Ref<MonitorObject> m_monitor;
    Ref<UIPanel> m_panelOnMonitor;
    Ref<CommonSprite> m_spTitle, m_spTitleIcon, m_spTitleR;
    Ref<CommonSprite> m_spTapStart, m_spOrvane;
};

}  // namespace game
