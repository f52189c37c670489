// The shop's articles as a plain list: the notices that the law asks for, what a life is, and a row a pack.
#pragma once
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/master/ServerShopData.h"
#include "game/options/shop/ShopRows.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

class ShopScrollViewer : public BaseScrollOnlyViewer {
public:
    static constexpr int32_t DEFAULT_WIDTH = 740;
    static constexpr int32_t DEFAULT_HEIGHT = 1000;
    class CaptionBaseContainer;
    class ItemBaseContainer;

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t addHeight);
    Order SetSortingOrder(Order order = 0) override;  // the panel's depth, too
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(DEFAULT_WIDTH, ShopBaseContainer::CONTAINER_HEIGHT); }

    Action<> m_onClickFundSettlement, m_onClickSpecified;  // these two open their pages
    Action<ConstantsType::HelpIndex> m_onClickHelp;
    Action<int32_t> m_onClickBuyItem;  // the article's id

private:
    template <class Row>
    Row* CreateRow(std::string name);
    std::vector<Ref<ShopBaseContainer>> m_containers;
};

// Says what the rows below it are.
class ShopScrollViewer::CaptionBaseContainer : public ShopBaseContainer {
public:
    using ShopBaseContainer::Init;
    void Init(ScrollView* scrollView, std::string_view caption, std::string_view msg, Action<> onHelp);
    Order SetDepthSp(Order depth = 0) override;

private:
    Ref<CommonSprite> m_spCaption;
    Ref<CommonLabel> m_labelMsg;
    Ref<ShopButtonBase> m_buttonHelp;
};

class ShopScrollViewer::ItemBaseContainer : public ShopBaseContainer {
public:
    using ShopBaseContainer::Init;
    void Init(ScrollView* scrollView, std::string_view icon, const ServerShopData::Data& article,
              Action<> onBuy);
    Order SetDepthSp(Order depth = 0) override;

private:
    Ref<CommonSprite> m_spItemIcon;
    Ref<CommonLabel> m_labelNum;
    Ref<ShopButtonBase> m_buttonBuy;
};

}  // namespace game
