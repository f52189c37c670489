// The menu's page for playing online: three ways to do so, pinned to an earth that sends out radio rings.
//
//     auto* page = Util::CreateObject<MenuOnlineViewer>(panel, "MenuOnlineViewer", false);
//     page->Init(Bind(this, &MenuController::OnClickOnlineButton), Bind(this, &MenuController::GoBack));
//     page->gameObject().SetActive(true);
//     co_await page->Show();
//     page->SetHitEnable(true);
#pragma once
#include <vector>

#include "game/menu/MenuOnlineButton.h"

namespace engine {
class Animator;
class SpriteRenderer;
class UIPanel;
}  // namespace engine

namespace game {

class EarthRings;
class MatchingLobbyLifeViewer;
class MenuCharaDeskObject;
class MenuCommonBackButton;
class MenuOnlineStarViewer;

class MenuOnlineViewer : public Component {
public:
    static constexpr Vec3 SP_EATH_POS{300, -105};

    void Init(Action<MenuOnlineButton::Type> onButtonClick, Action<> onBack);
    Order SetDepth(Order depth = 0);  // each gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

    Routine Show();
    void Hide();  // at once
    void SetHitEnable(bool enabled);
    void UpdateLifeViewer();  // the lives may have changed
    void StartEarthMove();
    void StopEarthMove();

private:
    void InitEarth();
    void InitDesk();
    void InitTitle();

    Ref<UIPanel> m_panelOnRing, m_panelOnCharacter;
    Ref<CommonSprite> m_spBg, m_spBgEffect;
    Ref<GameObject> m_rootEarth;
    Ref<Animator> m_animEarth;
    Ref<SpriteRenderer> m_sprEarth, m_sprEarthOutLine, m_sprEarthBg;
    Ref<EarthRings> m_rootRing;
    Ref<MenuOnlineStarViewer> m_viewrStars;
    Ref<MenuCharaDeskObject> m_objCharaDesk;
    Ref<CommonSprite> m_menuTitle;
    std::vector<Ref<MenuOnlineButton>> m_buttons;  // by type
    Ref<MenuCommonBackButton> m_buttonBack;
    Ref<MatchingLobbyLifeViewer> m_viewerLife;
};

}  // namespace game
