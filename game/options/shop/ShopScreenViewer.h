// The shop, over the whole screen: the earth, the hosts in their rocket, and a list of cards. It only shows
// and reports; whoever owns it decides what a tap leads to.
//
//     m_screenShop = ShopScreenViewer::Create(*GetUIPanel(), order);  // hidden
//     m_screenShop->m_onClickAdMovie = Bind(this, &Menu::OfferMovie);
//
//     m_screenShop->m_onHideEnd = ...;   // the back button closes it
//     m_screenShop->Show(true);          // with the card that gives a life for a film
#pragma once
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "game/options/shop/ShopRows.h"
#include "game/scene/UISceneFrameMonitor.h"

namespace game {

class CharacterZovuve;
class MenuCommonBackButton;
class UIFukidashiObject;
class VudirivuzAduzur;

class ShopScreenViewer : public Component {
public:
    class ShopListScrollViewer;

    static constexpr std::string_view FUKIDASHI_SHOP_MSG =
        "ズズとvudの\r\n活動資金のためにも\r\nいっぱい購入してくれると\r\nとても助かるゾ！";

    static ShopScreenViewer* Create(UIPanel& panel, Order sortingOrder);
    void Init();
    Order SetDepth(Order depth = 0);                // gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);  // takes 80
    void Show(bool withAdMovie);
    void Hide();
    void SetHitEnable(bool enabled);  // of the cards and the way back

    Action<> m_onHideEnd;
    Action<> m_onClickAdMovie;
    Action<int32_t> m_onClickBuyItem;  // the article's id
    Action<> m_onClickTermsOfService;  // these two open the pages that the law asks for
    Action<> m_onClickSpecified;

private:
    void OnFrame() override;  // the window may change
    void CreateSpace();
    void CreateRocket();
    void CreatePanels();

    Ref<SpriteRenderer> m_sprSpaceBg;
    Ref<GameObject> m_rootEarth;
    SpaceScenery::Earth m_earth;
    Ref<EarthRings> m_rootRing;
    std::vector<Ref<SpriteRenderer>> m_sprMobStars;
    std::vector<Ref<UISceneFrameMonitor::StarSpriteRenderer>> m_sprUniqueStars;
    Ref<SpriteRenderer> m_sprRocketCharaBg, m_sprRocket;
    Ref<CharacterZovuve> m_zovuve;
    Ref<VudirivuzAduzur> m_dirovu;
    Ref<SpriteMask> m_smChara;
    std::vector<Ref<SpriteRenderer>> m_sprCharaEffects;
    Ref<UIPanel> m_panelOnSpace, m_panelOnScloll;
    Ref<UIFukidashiObject> m_fukidashi;
    Ref<ShopListScrollViewer> m_viewerShopList;
    Ref<MenuCommonBackButton> m_buttonBack;
};

}  // namespace game
