/*
 * Builds the board out of tabs, part sets and genre strip, and keeps them in step. Init makes both
 * scroll lists, hands each its callback from the owner and then adds the tabs. SetTabType carries
 * out a tab change for taps, for the first display and when touches are let back in: it filters
 * the list of sets and restacks the tabs from the depth that SetDepth stored. Init has to run
 * before the other methods, which use what it made.
 */
#include "game/user/avatar/CreateAvatarSelectViewer.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "AtlasCreateAvatar";
constexpr Color BOARD_TOP{0.9686275f, 0.2313726f, 0.3803922f, 1.0f};
constexpr Color BOARD_BOTTOM{1.0f, 0.7783019f, 0.8427399f, 1.0f};
constexpr float TAP_WAIT = 0.05f;

}  // namespace

// --- A tab ---

void CreateAvatarSelectViewer::SwitchTab::Init() {
    CommonButtonBase::Init();
    *isClicked = false;
    m_waitHitContinueSeconds = TAP_WAIT;
    SetBgAtlas(Assets::LoadResAtlas(ATLAS), TAB_BG_NAME[1]);
    m_spText = CommonSprite::Create(gameObject(), ATLAS, TAB_TEXT_NAME[0]);
    m_spAdds.push_back(m_spText);
    // Pressing shows the tab as chosen at once. The tabs share one isClicked: the press clears it,
    // SetTabType sets it, and the release reads it to learn whether a switch took place.
    SetPressAction(Bind(this, [this] {
        *isClicked = false;
        SetSpBg(TAB_BG_NAME[0]);
    }));
    SetDepth(0);
}

void CreateAvatarSelectViewer::SwitchTab::OnButtonRelease(GameObject* go) {
    // A press that ended without a switch gets the plain background back. After a switch
    // SetTabType has picked the image, and it must stay.
    if (!*isClicked) SetSpBg(TAB_BG_NAME[1]);
}

// --- The board ---

void CreateAvatarSelectViewer::Init(Action<Genre, int32_t> onSelectGenre,
                                    Action<Genre, int32_t, int32_t> onSelectSet) {
    m_panelBg = gameObject().AddComponent<UIPanel>();
    m_panelBg->SetDepth(1);
    m_scrollViewerSelectParts = CreateAvatarSelectPartsScrolleViewer::CreateObject(&gameObject());
    m_scrollViewerSelectParts->Init(2, std::move(onSelectSet), TabType::ALL);
    m_scrollViewerSelectGenre = CreateAvatarSelectGenreScrollViewer::CreateObject(&gameObject());
    m_scrollViewerSelectGenre->Init(3, std::move(onSelectGenre));

    m_spBg = CommonSprite::CreatePlate(gameObject(), ATLAS, "common_solid", 0, 0);
    m_spBg->SetGradientApply(true);
    m_spBg->SetGradientionColor(BOARD_TOP, BOARD_BOTTOM);
    m_spBg->m_flgVertexAdjust = true;
    m_spBg->vlt_y = 0.8f;
    m_spBgDot = CommonSprite::Create(gameObject(), ATLAS, "pattern_dot", {0, -60});
    m_spBgDot->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spBgDot->SetAlpha(0.1f);
    m_spTopDecoLine = CommonSprite::Create(gameObject(), ATLAS, "board_line_top");
    m_spTopDecoLine->transform().SetLocalAngles({0, 0, 4});
    for (const TabType type : EnumValues<TabType>()) m_tabs[static_cast<std::size_t>(type)] = CreateTab(type);
    // Comes last because SetTabType touches the three tabs and the list of sets.
    SetTabType(TabType::ALL);
}

void CreateAvatarSelectViewer::SetSize(int32_t dialogW, int32_t dialogH, int32_t dialogAddW,
                                       int32_t dialogAddH) {
    const int32_t width = dialogW + dialogAddW, height = dialogH + dialogAddH;
    const auto place = [](Component& part, int32_t x, int32_t y) {
        part.transform().SetLocalPosition({static_cast<float>(x), static_cast<float>(y)});
    };
    // The list of sets takes the plain width and the addition apart, while the genre strip below
    // gets their sum.
    m_scrollViewerSelectParts->SetSize(dialogW - 30, dialogAddW, dialogAddH);
    place(*m_scrollViewerSelectParts, 0, (dialogH - CreateAvatarSelectPartsScrolleViewer::HEIGHT) / 2 - 150);
    m_scrollViewerSelectGenre->SetWidth(width - 30);
    place(*m_scrollViewerSelectGenre, 0, -((height - 100) / 2 - 30));
    m_spBg->SetImageSize(width, height);
    m_spBgDot->SetImageSize(width, height);
    // With a width of 720 and a tab 200 wide, side is 260 and the tabs land at x -290, -117 and
    // 50.
    const int32_t side = (width - m_tabs[0]->m_spBg->width()) / 2, top = height / 2;
    m_spTopDecoLine->SetImageSize(width + 10, m_spTopDecoLine->height());
    place(*m_spTopDecoLine, 0, top - 60);
    place(*m_tabs[0], -(side + 30), top - 100);
    place(*m_tabs[1], -(side - 143), top - 95);
    place(*m_tabs[2], -(side - 310), top - 85);
}

CreateAvatarSelectViewer::SwitchTab* CreateAvatarSelectViewer::CreateTab(TabType type) {
    auto* tab = CommonButtonBase::CreateObject<SwitchTab>(&gameObject());
    tab->gameObject().SetName("Tab " + std::string(EnumName(type)));
    tab->Init();
    tab->m_spText->SetImage(TAB_TEXT_NAME[static_cast<std::size_t>(type)]);
    tab->SetClickAction(Bind(this, [this, type] { SetTabType(type); }));
    return tab;
}

void CreateAvatarSelectViewer::Show(float time) {
    gameObject().SetActive(true);
    m_scrollViewerSelectGenre->ResetPositionWithScroll();
    m_scrollViewerSelectParts->ResetPositionWithScroll();
}

void CreateAvatarSelectViewer::SetTabType(TabType tabType) {
    m_tabType = tabType;
    *SwitchTab::isClicked = true;
    for (const TabType type : EnumValues<TabType>()) {
        SwitchTab& tab = *m_tabs[static_cast<std::size_t>(type)];
        tab.SetClickActionEnable(type != tabType);
        // The comparison serves as index: false is 0, the image on show, and true is 1.
        tab.SetSpBg(TAB_BG_NAME[type != tabType]);
    }
    m_scrollViewerSelectParts->ChangeTabType(tabType);
    SetDepthTab(m_depthTabBase);
}

void CreateAvatarSelectViewer::SetHitEnable(bool enable) {
    if (enable) {
        // Goes through SetTabType so that the tab on show stays dead to taps while the other two
        // wake up.
        SetTabType(m_tabType);
    } else {
        for (const auto& tab : m_tabs) tab->SetClickActionEnable(false);
    }
    m_scrollViewerSelectGenre->SetHitEnable(enable);
    m_scrollViewerSelectParts->SetHitEnable(enable);
}

// The tab on show lies on top.
Order CreateAvatarSelectViewer::SetDepthTab(Order depth) {
    // Depths are dealt in this order, so the last one ends up highest. For HAS, which is 1, tab 2
    // lies lowest, then 0, then 1.
    constexpr std::size_t ORDERS[][3] = {{2, 1, 0}, {2, 0, 1}, {0, 1, 2}};
    for (const std::size_t tab : ORDERS[static_cast<std::size_t>(m_tabType)])
        depth = m_tabs[tab]->SetDepth(depth);
    return depth;
}

Order CreateAvatarSelectViewer::SetDepth(Order depth) {
    depth = SetDepths(depth, m_spBg, m_spBgDot, m_spTopDecoLine);
    // Kept because SetTabType deals the tab depths again later, from this same base.
    m_depthTabBase = depth;
    depth = SetDepthTab(depth);
    return SetDepths(depth, m_scrollViewerSelectParts, m_scrollViewerSelectGenre);
}

Order CreateAvatarSelectViewer::SetSortingOrder(Order order) {
    m_panelBg->SetOrder(order);
    m_scrollViewerSelectGenre->SetSortingOrder(m_scrollViewerSelectParts->SetSortingOrder(order + 1));
    // The caller gets past a fixed block of five orders: the board's panel takes the first, the
    // two lists share the rest.
    return order + 5;
}

}  // namespace game
