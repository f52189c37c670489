// The shop's cards: a life for a film, the paid packs of the catalogue, and the notices that the law asks
// for.
#pragma once
#include <vector>

#include "game/master/ServerShopData.h"
#include "game/options/shop/ShopScreenViewer.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

class ShopScreenViewer::ShopListScrollViewer : public BaseScrollOnlyViewer {
public:
    static constexpr int32_t DEFAULT_WIDTH = 740;
    static constexpr int32_t DEFAULT_HEIGHT = 500;
    static constexpr int32_t BG_HEIGHT = 750;

    class ItemBaseContainer;
    struct Taps {
        Action<> onAdMovie;
        Action<int32_t> onBuyItem;
        Action<> onFundSettlement, onSpecified;
    };

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, Taps taps);  // its lower edge is this object's place
    void FitWidth(int32_t viewWidth);              // what lies behind it reaches from edge to edge
    void ShowAdMovie(bool shown);                  // then place the rows anew
    void SetHitEnable(bool enabled);               // of the cards; the notices can always be read

    Order SetDepthContainer(Order depth = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(DEFAULT_WIDTH, ShopBaseContainer::CONTAINER_HEIGHT); }

private:
    void CreateDecoration();
    template <class Row>
    Row* CreateRow(std::string_view name);

    std::vector<Ref<ShopBaseContainer>> m_containers;
    Ref<ShopBaseContainer> m_containerAdMovie;
    Ref<CommonSprite> m_spBg, m_spBgDot, m_spTopDecoLine, m_spTitleBg, m_spTitle, m_spScrollBg;
};

// One card: an icon, what it is, and what it does.
class ShopScreenViewer::ShopListScrollViewer::ItemBaseContainer : public ShopBaseContainer {
public:
    struct Look {
        std::string_view icon;
        float iconScale;
        Vec3 iconPos;
        std::string_view msg;
    };
    static constexpr Look AD_MOVIE{"menu_button_present", 0.8f, {-2.0f, 5.0f}, "動画視聴でライフを回復する"};
    static constexpr Look LIFE{"heart_+_icon", 1.0f, {}, "ライフを回復する"};

    using ShopBaseContainer::Init;
    void Init(ScrollView* scrollView, const Look& look, std::string_view title, Action<> onClick);
    void SetHitEnable(bool enabled) override;
    Order SetDepthSp(Order depth = 0) override;

private:
    Ref<ShopButtonBase> m_buttonBase;
    Ref<CommonSprite> m_spIconBg, m_spIcon;
    Ref<CommonLabel> m_labelTitle, m_labelMsg;
};

}  // namespace game
