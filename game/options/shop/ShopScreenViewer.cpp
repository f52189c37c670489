/*
 * Builds the shop screen, then shows and hides it on request. Create runs Init, which makes the
 * space scene, the rocket window with its two hosts, and the panels that hold the bubble, the card
 * list and the back button. Taps on the list pass through small lambdas to the m_onClick actions,
 * and the back button leads to Hide, which reports through m_onHideEnd. Show lays the list out for
 * the current view and enables taps, and OnFrame keeps that layout fitting while the screen runs.
 */
#include "game/options/shop/ShopScreenViewer.h"

#include "engine/draw/SpriteMask.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/ViewArea.h"
#include "game/options/shop/ShopListScrollViewer.h"
#include "game/scene/EarthRings.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/SetDepths.h"
#include "game/ui/UIFukidashiObject.h"
#include "game/ui/VudirivuzAduzur.h"

namespace game {
namespace {

constexpr std::string_view DIRECTORY = "Textures/Sprites/UI/";
// With NONE a sprite ignores sprite masks, so the window's mask, which is there for the two hosts,
// does not cut the scenery.
constexpr MaskInteraction ANYWHERE = MaskInteraction::NONE;

constexpr Vec3 EARTH_POS{-100.0f, 50.0f};
constexpr float EARTH_SCALE = 0.75f;
constexpr int32_t SP_RING_NUM = 30;

constexpr Vec3 WINDOW_POS{0.0f, 170.0f}, WINDOW_POS_UP{0.0f, 190.0f};
constexpr float WINDOW_SCALE = 0.85f;
constexpr float MASK_SCALE = 1.01f;

// Sparkles round the window.
struct CharaEffect {
    Vec3 pos;
    float scale;
};
constexpr CharaEffect CHARA_EFFECTS[] = {
    {{-187.0f, -27.0f}, 1.0f}, {{11.0f, 144.0f}, 0.9f}, {{60.0f, 71.0f}, 0.8f}, {{200.0f, 54.0f}, 1.0f}};
constexpr float CHARA_EFFECT_SCALE_MIN = 0.4f;  // of its own

}  // namespace

// --- Building ---

ShopScreenViewer* ShopScreenViewer::Create(UIPanel& panel, Order sortingOrder) {
    auto* shop = Util::CreateObject<ShopScreenViewer>(&panel.gameObject(), "Shop Screen", false);
    // Init has to come first, because SetDepth and SetSortingOrder go straight through the objects
    // it builds.
    shop->Init();
    shop->SetDepth(0);
    shop->SetSortingOrder(sortingOrder);
    Util::SetLayer(&shop->gameObject(), panel.gameObject().Layer());
    return shop;
}

void ShopScreenViewer::Init() {
    CreateSpace();
    CreateRocket();
    CreatePanels();
    // These two have a default, which an owner may replace. Setting them after CreatePanels is
    // early enough, as the list's lambdas look the members up at the moment of a tap.
    m_onClickTermsOfService = Bind(&OpenFundSettlementPage);
    m_onClickSpecified = Bind(&OpenSpecifiedPage);
    m_rootRing->Wave();
}

void ShopScreenViewer::CreateSpace() {
    const auto space = Assets::LoadResSpriteAtlas(DIRECTORY, "SpaceSprites");
    m_sprSpaceBg = SpaceScenery::CreateRenderer(
        &gameObject(), "Bg", Assets::LoadResSpriteAtlas(DIRECTORY, "CommonUI"), "common_solid", ANYWHERE);
    m_sprSpaceBg->SetFill(SpriteFill::SLICED);
    m_sprSpaceBg->SetColor(UISceneFrameMonitor::SP_BG_COLOR);
    m_sprSpaceBg->SetSize({ViewArea::COVER_SIZE, ViewArea::COVER_SIZE});

    // Rings and planets hang from this root too, so moving it moves them along with the earth. The
    // small stars have a root of their own and stay where they are.
    m_rootEarth = Util::CreateGameObject(&gameObject(), "Root Earth");
    m_rootEarth->transform().SetLocalPosition(EARTH_POS);
    m_earth = SpaceScenery::CreateEarth(m_rootEarth.get(), space, ANYWHERE);
    m_earth.globe->transform().SetLocalScale(Scale(EARTH_SCALE));

    m_rootRing = Util::CreateObject<EarthRings>(m_rootEarth.get(), "Root Ring");
    m_rootRing->m_ringNum = SP_RING_NUM;
    // The root itself is not scaled, only the globe, so the first ring has to be shrunk by the
    // same 0.75 to keep its proportion to the globe.
    m_rootRing->m_scaleStart = EarthRings::SP_RING_SCALE * EARTH_SCALE;
    m_rootRing->Init(space);

    m_sprMobStars =
        SpaceScenery::CreateMobStars(Util::CreateGameObject(&gameObject(), "Root Mob Star"), space, ANYWHERE);
    m_sprUniqueStars = UISceneFrameMonitor::CreatePlanets(m_rootEarth.get(), space);
    // CreatePlanets takes no mask setting, so it is given to each planet afterwards.
    for (const auto& planet : m_sprUniqueStars) planet->SetMaskInteraction(ANYWHERE);
}

void ShopScreenViewer::CreateRocket() {
    const auto space = Assets::LoadResSpriteAtlas(DIRECTORY, "SpaceSprites");
    m_sprRocketCharaBg = SpaceScenery::CreateRenderer(&gameObject(), "Rocket Chara Bg", space,
                                                      "rocket_window", ANYWHERE, WINDOW_SCALE);
    GameObject* window = &m_sprRocketCharaBg->gameObject();
    window->transform().SetLocalPosition(WINDOW_POS);
    // Rocket, hosts, mask and sparkles are children of the window, so this one tween, from y 170
    // to 190, carries them all.
    SpaceScenery::Swing(*window, 2.0f, 0.1f)->Move(WINDOW_POS_UP, &MyTween::EaseSineInOut);

    m_sprRocket = SpaceScenery::CreateRenderer(window, "Rocket", space, "rocket", ANYWHERE);
    m_sprRocket->transform().SetLocalPosition({60.0f, -40.0f});
    m_sprRocket->transform().SetLocalAngles({0.0f, 0.0f, -30.0f});

    // Generic because the hosts are of two different classes that share these method names. It
    // returns the host so that the result can be stored directly.
    auto seat = [](auto* host, auto state, Vec3 pos, float angle, float scale) {
        host->transform().SetLocalPosition(pos);
        host->transform().SetLocalAngles({0.0f, 0.0f, angle});
        host->transform().SetLocalScale(Scale(scale));
        host->MaskMode(true);
        host->Play(state, 0.0f);
        return host;
    };
    m_zovuve = seat(CharacterZovuve::CreateObject(window), CharacterZovuve::AnimeState::SHOP, {84.0f, -55.0f},
                    -2.0f, 0.8f);
    m_dirovu = seat(VudirivuzAduzur::CreateObject(window), VudirivuzAduzur::AnimeState::SHOP,
                    {-61.0f, -88.0f}, 5.0f, 0.9f);
    m_smChara = Util::CreateObject<SpriteMask>(window, "Rocket Chara Mask");
    m_smChara->SetSprite(Sprite::FromAtlas(space, "rocket_window"));
    // The mask works on a limited range of sorting orders, whose two ends SetSortingOrder places
    // around the hosts.
    m_smChara->SetCustomRange(true);
    m_smChara->transform().SetLocalScale(Scale(MASK_SCALE));

    float start = 0.0f;
    for (const CharaEffect& effect : CHARA_EFFECTS) {
        SpriteRenderer* sparkle =
            SpaceScenery::CreateRenderer(window, "Chara Effect", space, "kira", ANYWHERE, effect.scale);
        sparkle->transform().SetLocalPosition(effect.pos);
        MyTween* swing = SpaceScenery::Swing(sparkle->gameObject(), 1.0f, 0.05f);
        // The small end is relative to the sparkle's own scale: 0.9 shrinks to 0.36, 0.8 to 0.32.
        swing->Scale(Scale(effect.scale * CHARA_EFFECT_SCALE_MIN), &MyTween::EaseSineInOut);
        swing->time = start;
        // Spreads the starting times evenly over one unit: four sparkles begin at 0, 0.25, 0.5 and
        // 0.75, so they don't twinkle in step. Another entry in the table adjusts the spacing by
        // itself.
        start += 1.0f / std::size(CHARA_EFFECTS);
        m_sprCharaEffects.push_back(sparkle);
    }
}

void ShopScreenViewer::CreatePanels() {
    m_panelOnSpace = Util::CreateObject<UIPanel>(&gameObject(), "Panel On Space");
    m_fukidashi = Util::CreateObject<UIFukidashiObject>(&m_panelOnSpace->gameObject(), "Fukidashi");
    m_fukidashi->Init(true);
    m_fukidashi->SetSize(500, 220, {100.0f, 20.0f});
    m_fukidashi->FlipArrow(UIBasicSprite::Flip::HORIZONTALLY);
    m_fukidashi->SetShadowPos({82.0f, -89.0f});
    m_fukidashi->m_labelMsg->SetParam(CommonLabel::ParamType::TEXT, FUKIDASHI_SHOP_MSG);
    m_fukidashi->transform().SetLocalPosition({20.0f, 450.0f});

    m_viewerShopList =
        Util::CreateObject<ShopListScrollViewer>(&m_panelOnSpace->gameObject(), "ShopScrollViewer");
    // Each lambda reads its member when the tap comes, so an action that the owner sets after
    // Create, or changes later, is the one that runs.
    m_viewerShopList->Init(0, {.onAdMovie = Bind(this, [this] { m_onClickAdMovie(); }),
                               .onBuyItem = Bind(this, [this](int32_t id) { m_onClickBuyItem(id); }),
                               .onFundSettlement = Bind(this, [this] { m_onClickTermsOfService(); }),
                               .onSpecified = Bind(this, [this] { m_onClickSpecified(); })});

    m_panelOnScloll = Util::CreateObject<UIPanel>(&gameObject(), "Panel On Scroll");
    m_buttonBack = CommonButtonBase::CreateObject<MenuCommonBackButton>(&m_panelOnScloll->gameObject());
    m_buttonBack->gameObject().SetName("ButtonBack");
    m_buttonBack->Init();
    m_buttonBack->SetClickAction(Bind(this, &ShopScreenViewer::Hide));
}

Order ShopScreenViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_fukidashi, m_viewerShopList, m_buttonBack);
}

// Hands out orders from back to front. A single sprite takes one, and an object with several parts
// takes the order and gives back the next free one, so a new sprite belongs at the line that
// matches its place in the picture.
Order ShopScreenViewer::SetSortingOrder(Order order) {
    m_sprSpaceBg->SetSortingOrder(order++);
    m_earth.bgEffect->SetSortingOrder(order++);
    order = m_rootRing->SetSortingOrder(order);
    for (const auto& star : m_sprMobStars) star->SetSortingOrder(order++);
    for (const auto& star : m_sprUniqueStars) order = star->SetSortingOrder(order);
    order = m_earth.SetSortingOrder(order);
    m_sprRocketCharaBg->SetSortingOrder(order++);
    // The mask's range must enclose both hosts and nothing else. If the window gets 50, the back
    // end is 51 and m_dirovu starts at 52; the front end follows m_zovuve, and the rocket comes
    // after it.
    m_smChara->SetBackOrder(order++);
    order = m_dirovu->SetBaseSortingOrder(order);
    order = m_zovuve->SetBaseSortingOrder(order);
    m_smChara->SetFrontOrder(order++);
    m_sprRocket->SetSortingOrder(order++);
    for (const auto& sparkle : m_sprCharaEffects) sparkle->SetSortingOrder(order++);
    auto raise = [&order](UIPanel& panel) { panel.SetOrder(order++); };
    raise(*m_panelOnSpace);
    // The list scrolls in a panel of its own, which needs its order between the bubble's panel and
    // the back button's, so that cards pass under the button.
    raise(*m_viewerShopList->m_panelScroll);
    raise(*m_panelOnScloll);
    return order;
}

// --- Showing ---

void ShopScreenViewer::OnFrame() {
    m_viewerShopList->FitWidth(ViewArea::ViewWidth());
    // Half the view's height below the middle, which is the bottom edge. The cast comes before the
    // division, so an odd height keeps its half: 1135 gives -567.5.
    m_viewerShopList->transform().SetLocalPosition(
        {0.0f, -static_cast<float>(ViewArea::ViewHeight()) / 2.0f});
}

void ShopScreenViewer::Show(bool withAdMovie) {
    gameObject().SetActive(true);
    transform().SetLocalPosition({});
    // Called directly so that the list already has its width and place when its scroll position is
    // reset below. The movie card is switched before that reset too, as it changes what the list
    // contains.
    OnFrame();
    m_viewerShopList->ShowAdMovie(withAdMovie);
    m_viewerShopList->ResetPositionWithScroll();
    m_buttonBack->Show(ViewArea::ViewWidth(), 0.0f, 0.0f);
    SetHitEnable(true);
}

void ShopScreenViewer::Hide() {
    // Turned off first, so a second tap can't start Hide again. Show turns it back on through
    // SetHitEnable.
    m_buttonBack->SetClickActionEnable(false);
    m_buttonBack->Hide(ViewArea::ViewWidth());
    // The owner is told while the screen is still active. A Show made inside this callback would
    // be undone by the next line.
    m_onHideEnd();
    gameObject().SetActive(false);
}

void ShopScreenViewer::SetHitEnable(bool enabled) {
    m_viewerShopList->SetHitEnable(enabled);
    m_buttonBack->SetClickActionEnable(enabled);
}

}  // namespace game
