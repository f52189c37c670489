/*
 * Fills the shop with a fixed backdrop and a scrolling column of cards. Init creates the rows from
 * top to bottom: the film, one card for each paid article on sale, and the notices. CreateRow
 * numbers them for the grid and collects them in m_containers, through which taps are switched and
 * depths handed out. A tap on a card runs the action from Taps that Init bound to it. FitWidth and
 * ShowAdMovie change objects that Init makes, so they come after it.
 */
#include "game/options/shop/ShopListScrollViewer.h"

#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/ui/SetDepths.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "AtlasCreateAvatar";
constexpr float FRAME_WIDTH = 10.0f;  // of the window round the list
// Half of BG_HEIGHT: the backdrop, centred here, reaches from y = 0 up to 750.
constexpr Vec3 LIST_POS{0.0f, 375.0f};
constexpr Color BG_TOP{0.9686275f, 0.2313726f, 0.3803922f, 1.0f};
constexpr Color BG_BOTTOM{1.0f, 0.7783019f, 0.8427399f, 1.0f};

constexpr auto LABEL_PARAM_TITLE =
    CommonLabel::Look{32, 500, 32, WHITE}.Outlined(BLACK, 2).Heavy().Spaced(0, -2).At({50.0f, 20.0f});
constexpr auto LABEL_PARAM_MSG =
    CommonLabel::Look{24, 550, 24, Color{1, 0, 0}}.Outlined(WHITE, 2).Heavy().Spaced(0).At({50.0f, -20.0f});

}  // namespace

using List = ShopScreenViewer::ShopListScrollViewer;

// --- The list ---

void List::Init(Order scrollPanelDepth, Taps taps) {
    width = DEFAULT_WIDTH;
    height = DEFAULT_HEIGHT;
    CreateDecoration();
    Init(scrollPanelDepth);
    m_objScroll->transform().SetLocalPosition(LIST_POS);
    // 500 - 2 * 10 = 480 high, so rows vanish at the inner edge of the window's frame and not on
    // top of it.
    m_panelScroll->SetSoftClip({}, {DEFAULT_WIDTH, DEFAULT_HEIGHT - 2.0f * FRAME_WIDTH});
    // By number and not as text, which would put "10_" before "2_".
    m_grid->sortByNumber = true;
    m_scrollbar->SetBarType(ScrollBar::BarType::AVATAR);
    m_scrollbar->SetHeight(450);
    m_scrollbar->transform().SetLocalPosition({340.0f, 0.0f});

    // Made first, so it is number 1 and stands at the top.
    auto* movie = CreateRow<ItemBaseContainer>("ItemAdMovieContainer");
    movie->Init(m_scrollView.get(), ItemBaseContainer::AD_MOVIE, "ライフ 1個 ￥0", std::move(taps.onAdMovie));
    m_containerAdMovie = movie;
    using ItemType = ServerShopData::Data::ItemType;
    for (const auto& article : ServerShopData::instance().GetShopDataFromItemType(ItemType::LIFE_PAID)) {
        // Each card copies the buying action, since all of them need it, and keeps its own article
        // id. A count of 5 at a price of 120 reads "ライフ 5個 ￥120".
        CreateRow<ItemBaseContainer>("ItemLifeContainer")
            ->Init(m_scrollView.get(), ItemBaseContainer::LIFE,
                   Format("ライフ {0}個 ￥{1}", article->m_count, article->m_price),
                   Bind(this, [buy = taps.onBuyItem, id = article->m_articleId] { buy(id); }));
    }
    CreateRow<ShopServiceButtonContainer>("ServiceButtonContainer")
        ->Init(m_scrollView.get(), std::move(taps.onFundSettlement), std::move(taps.onSpecified));
    SetDepth(0);
}

void List::CreateDecoration() {
    // These hang on the viewer itself and not on the scroll panel, so they stay put while the rows
    // move.
    auto create = [this](std::string_view name, Vec3 pos, float angle = 0.0f) {
        CommonSprite* sprite = CommonSprite::Create(gameObject(), ATLAS, name, pos);
        sprite->transform().SetLocalAngles({0.0f, 0.0f, angle});
        return sprite;
    };
    m_spBg = create("common_solid", LIST_POS);
    m_spBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spBg->SetGradientApply(true);
    m_spBg->SetGradientionColor(BG_TOP, BG_BOTTOM);
    m_spBg->m_flgVertexAdjust = true;
    m_spBg->vlt_y = 0.8f;
    m_spBgDot = create("pattern_dot", {0.0f, 275.0f}, 3.7f);
    m_spBgDot->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spBgDot->SetAlpha(0.1f);
    m_spTopDecoLine = create("board_line_top", {0.0f, 695.0f}, 2.0f);
    m_spTitleBg = create("midasi_board", {-220.0f, 685.0f});
    m_spTitleBg->transform().SetLocalScale(Scale(0.9f));
    // A child of the title's board, so it takes on the board's place and its scale of 0.9.
    m_spTitle = CommonSprite::Create(m_spTitleBg->gameObject(), ATLAS, "shop", {10.0f, 6.0f});
    m_spTitle->transform().SetLocalAngles({0.0f, 0.0f, 3.5f});
    m_spScrollBg = create("avatar_window", LIST_POS);
    m_spScrollBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spScrollBg->SetImageSize(ShopBaseContainer::CONTAINER_WIDTH, DEFAULT_HEIGHT);
}

void List::FitWidth(int32_t viewWidth) {
    m_spBg->SetImageSize(viewWidth, BG_HEIGHT);
    // The pattern is tilted by 3.7 degrees, so it is made wider than the view to keep its slanted
    // ends outside: 800 becomes 960. The line above gets 20 more for the same reason. Multiplying
    // before dividing keeps the integer result close.
    m_spBgDot->SetImageSize(viewWidth * 12 / 10, 825);
    m_spTopDecoLine->SetImageSize(viewWidth + 20, m_spTopDecoLine->height());
}

// Rows stand in the order of their numbers.
template <class Row>
Row* List::CreateRow(std::string_view name) {
    // The number is taken before the row is stored: the film is "1_ItemAdMovieContainer", the
    // first pack "2_ItemLifeContainer".
    auto* row = Util::CreateObject<Row>(&m_panelScroll->gameObject(),
                                        Format("{0}_{1}", m_containers.size() + 1, name));
    m_containers.push_back(row);
    return row;
}

// A hidden row stays in m_containers, so the numbers of the others don't change, and it still gets
// depths and hit settings.
void List::ShowAdMovie(bool shown) { m_containerAdMovie->gameObject().SetActive(shown); }

void List::SetHitEnable(bool enabled) {
    // Cards override this to switch their button as well; the row of notices does not, so its
    // buttons stay on.
    for (const auto& row : m_containers) row->SetHitEnable(enabled);
}

Order List::SetDepthContainer(Order depth) {
    // Named from back to front, with the rows after the backdrop and the window.
    return SetDepths(depth, m_spBg, m_spBgDot, m_spTopDecoLine, m_spTitleBg, m_spTitle, m_spScrollBg,
                     m_containers);
}

// --- A card ---

void List::ItemBaseContainer::Init(ScrollView* scrollView, const Look& look, std::string_view title,
                                   Action<> onClick) {
    // Takes away the row's own board; the button's image serves as the card instead.
    Init(scrollView);
    m_buttonBase = CommonButtonBase::CreateObject<ShopButtonBase>(&gameObject());
    m_buttonBase->Init(true);
    m_buttonBase->SetBgImage("profile_board_1");
    m_buttonBase->transform().SetLocalPosition({40.0f, 0.0f});
    // Stretches the button alone. Icon and labels are children of the row, not of the button, and
    // keep their proportions.
    m_buttonBase->transform().SetLocalScale({1.2f, 1.0f, 1.0f});
    m_buttonBase->SetClickAction(std::move(onClick));
    m_spIconBg = CommonSprite::Create(gameObject(), "UI", "ale_base", {-220.0f, 0.0f});
    m_spIcon = CommonSprite::Create(m_spIconBg->gameObject(), "UI", look.icon, look.iconPos);
    m_spIcon->transform().SetLocalScale(Scale(look.iconScale));
    m_labelTitle = CommonLabel::Create(gameObject(), LABEL_PARAM_TITLE, title);
    m_labelTitle->transform().SetLocalAngles({0.0f, 0.0f, 1.0f});
    m_labelMsg = CommonLabel::Create(gameObject(), LABEL_PARAM_MSG, look.msg);
}

void List::ItemBaseContainer::SetHitEnable(bool enabled) {
    ShopBaseContainer::SetHitEnable(enabled);
    m_buttonBase->SetClickActionEnable(enabled);
}

Order List::ItemBaseContainer::SetDepthSp(Order depth) {
    return SetDepths(depth, m_buttonBase, m_spIconBg, m_spIcon, m_labelMsg, m_labelTitle);
}

}  // namespace game
