/*
 * Fills a scroll view with rows: the service buttons, a caption with a help button, and a row for
 * each paid life article in the shop data. CreateRow makes a row under the scroll panel and
 * records it, then the row's own Init fills it. A tap goes from the row's button through a lambda
 * to one of the viewer's actions. The rows are built once, in Init, so the shop data has to be
 * there by then.
 */
#include "game/backstage/shop/ShopScrollViewer.h"

#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsType.h"
#include "game/ui/SetDepths.h"

namespace game {
namespace {

constexpr float RELEASE_TIME = 0.2f;
constexpr auto LABEL_LOOK = CommonLabel::Look{32, 200, 35, WHITE}.Outlined(BLACK, 2).Heavy().Spaced(0);

// LABEL_LOOK is constexpr, so each label is made from an altered copy and the shared look stays as
// it is.
CommonLabel* CreateLabel(GameObject& row, std::string_view text, int32_t size, int32_t width, Vec3 pos) {
    return CommonLabel::Create(row, LABEL_LOOK.Sized(size, width, size).At(pos), text);
}

// The help and buy buttons both come from here, so they share one release time.
ShopButtonBase* CreateButton(GameObject& row, std::string_view image, Vec3 pos, Action<> onClick) {
    auto* button = CommonButtonBase::CreateObject<ShopButtonBase>(&row);
    button->Init(true);
    button->m_releaseTime = RELEASE_TIME;
    button->SetBgImage(image);
    button->transform().SetLocalPosition(pos);
    button->SetClickAction(std::move(onClick));
    return button;
}

}  // namespace

void ShopScrollViewer::Init(Order scrollPanelDepth, int32_t addHeight) {
    width = DEFAULT_WIDTH;
    height = DEFAULT_HEIGHT + addHeight;
    // Picks the inherited overload with one argument, so this is no recursion.
    Init(scrollPanelDepth);
    // With an addHeight of 0 the bar is 1000 - 50 = 950 long.
    m_scrollbar->SetHeight(height - 50);
    m_scrollbar->transform().SetLocalPosition({350.0f, 0.0f});

    // These are defaults that the owner may replace after Init: the lambdas below read the member
    // when the tap comes, not now. m_onClickHelp and m_onClickBuyItem get no default and are the
    // owner's to set.
    m_onClickFundSettlement = Bind(&OpenFundSettlementPage);
    m_onClickSpecified = Bind(&OpenSpecifiedPage);
    CreateRow<ShopServiceButtonContainer>("ServiceButtonContainer")
        ->Init(m_scrollView.get(), Bind(this, [this] { m_onClickFundSettlement(); }),
               Bind(this, [this] { m_onClickSpecified(); }));
    CreateRow<CaptionBaseContainer>("LifeCaptionContainer")
        ->Init(m_scrollView.get(), "shopText_life", "ライフを回復する",
               Bind(this, [this] { m_onClickHelp(ConstantsType::HelpIndex::LIFE); }));
    using ItemType = ServerShopData::Data::ItemType;
    // Each lambda keeps a copy of the article's id and not the article, so a later tap does not
    // depend on the shop data still holding it.
    for (const auto& article : ServerShopData::instance().GetShopDataFromItemType(ItemType::LIFE_PAID))
        CreateRow<ItemBaseContainer>("ItemLifeContainer")
            ->Init(m_scrollView.get(), "life_heart", *article,
                   Bind(this, [this, id = article->m_articleId] { m_onClickBuyItem(id); }));
    SetDepth(0);
}

// Leaves the row's Init to the caller, because each kind of row takes different arguments.
template <class Row>
Row* ShopScrollViewer::CreateRow(std::string name) {
    auto* row = Util::CreateObject<Row>(&m_panelScroll->gameObject(), std::move(name));
    m_containers.push_back(row);
    return row;
}

Order ShopScrollViewer::SetSortingOrder(Order order) {
    SetScrollPanelDepth(order);
    return BaseScrollOnlyViewer::SetSortingOrder(order);
}

void ShopScrollViewer::CaptionBaseContainer::Init(ScrollView* scrollView, std::string_view caption,
                                                  std::string_view msg, Action<> onHelp) {
    Init(scrollView);
    m_spCaption = CommonSprite::Create(gameObject(), "UI", caption, {0.0f, 25.0f});
    m_labelMsg = CreateLabel(gameObject(), msg, 32, DEFAULT_WIDTH, {0.0f, -45.0f});
    // The caption picture must exist by now, as its width places the button 50 to the left of its
    // edge. A picture 300 wide gives -50 - 150 = -200.
    const float left = static_cast<float>(m_spCaption->width()) / 2.0f;
    m_buttonHelp = CreateButton(gameObject(), "helpbtn", {-50.0f - left, 25.0f}, std::move(onHelp));
}

Order ShopScrollViewer::CaptionBaseContainer::SetDepthSp(Order depth) {
    return SetDepths(depth, m_spCaption, m_buttonHelp, m_labelMsg);
}

// The article is read only during this call. A count of 5 becomes "5個" and a price of 120 becomes
// "￥120".
void ShopScrollViewer::ItemBaseContainer::Init(ScrollView* scrollView, std::string_view icon,
                                               const ServerShopData::Data& article, Action<> onBuy) {
    Init(scrollView);
    m_spItemIcon = CommonSprite::Create(gameObject(), "UI", icon, {-250.0f, 0.0f});
    m_labelNum = CreateLabel(gameObject(), Format("{0}個", article.m_count), 42, 210, {-120.0f, 0.0f});
    m_buttonBuy = CreateButton(gameObject(), "shop_board", {150.0f, 0.0f}, std::move(onBuy));
    m_buttonBuy->SetText(Format("￥{0}", article.m_price), 32, 0, 0);
}

Order ShopScrollViewer::ItemBaseContainer::SetDepthSp(Order depth) {
    return SetDepths(depth, m_spItemIcon, m_labelNum, m_buttonBuy);
}

}  // namespace game
