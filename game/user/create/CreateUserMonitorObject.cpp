/*
 * Fills the monitor of the base class with a view of space, cut to the screen by a sprite mask,
 * and lays a swinging chicken and moving lines over it. Two kinds of order are kept apart:
 * SetDepthMonitor sorts the widgets inside their panel, SetSortingOrder sorts the renderers, the
 * mask and the panels. Both need the parts that Init makes.
 */
#include "game/user/create/CreateUserMonitorObject.h"

#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr std::string_view DIRECTORY = "Textures/Sprites/UI/";
constexpr float COMMON_SOLID_SIZE = 8.0f;
// The renderers of the scene get this, so that they show only where the mask is.
constexpr MaskInteraction INSIDE = MaskInteraction::VISIBLE_INSIDE;

}  // namespace

void CreateUserMonitorObject::Init() {
    // The panels used below belong to the base class, so its Init goes first.
    MenuMonitorObject::Init();
    transform().SetLocalScale(Scale(0.95f));

    m_spFrameBgEffect = CommonSprite::Create(m_panelMonitor->gameObject(), "UI", "monitor_line");
    m_spFrameBgEffect->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spFrameBgEffect->SetImageSize(MONITOR_WIDTH + 5, MONITOR_HEIGHT + 5);
    m_spFrameBgEffect->SetAlpha(0.1f);
    // Linear, so that the lines keep an even speed through each loop.
    MyTween::Add(&m_spFrameBgEffect->gameObject(), 1.0f, 0.0f, MyTween::Loop::LOOP)
        ->Move({0.0f, 10.0f}, &MyTween::EaseLiner);
    m_spChickenEffect = CommonSprite::Create(m_panelMonitor->gameObject(), "UIAdd", "monitor_chickien");
    SpaceScenery::Swing(m_spChickenEffect->gameObject(), 0.9f, 0.1f)
        ->Scale(Scale(1.05f), &MyTween::EaseSineInOut);

    GameObject* background = &m_panelBg->gameObject();
    const auto common = Assets::LoadResSpriteAtlas(DIRECTORY, "CommonUI");
    const auto space = Assets::LoadResSpriteAtlas(DIRECTORY, "SpaceSprites");
    m_sprSpaceBg = SpaceScenery::CreateRenderer(background, "Bg", common, "common_solid", INSIDE);
    m_sprSpaceBg->SetFill(SpriteFill::SLICED);
    m_sprSpaceBg->SetSize({MONITOR_WIDTH, MONITOR_HEIGHT});
    m_sprSpaceBg->SetColor(UISceneFrameMonitor::SP_BG_COLOR);

    m_rootEarth = Util::CreateGameObject(background, "Root Earth");
    m_rootEarth->transform().SetLocalPosition({180.0f, -120.0f});
    m_rootEarth->transform().SetLocalScale(Scale(0.6f));
    m_earth = SpaceScenery::CreateEarth(m_rootEarth.get(), space, INSIDE);
    m_rootMobStar = Util::CreateGameObject(&gameObject(), "Root Mob Star");
    m_sprMobStars = SpaceScenery::CreateMobStars(m_rootMobStar.get(), space, INSIDE,
                                                 {MONITOR_WIDTH, MONITOR_HEIGHT, 5, 3});
    // Under the root of the earth, so that the planets share its place and its scale of 0.6; the
    // small stars have an unscaled root of their own.
    m_sprUniqueStars = UISceneFrameMonitor::CreatePlanets(m_rootEarth.get(), space);

    m_smMonitor = Util::CreateObject<SpriteMask>(&gameObject(), "MonitorMask");
    m_smMonitor->SetSprite(Sprite::FromAtlas(common, "common_solid"));
    m_smMonitor->SetCustomRange(true);
    // Scales the solid sprite up to the screen: 500 / 8 = 62.5 across and 338 / 8 = 42.25 down.
    m_smMonitor->transform().SetLocalScale(
        {MONITOR_WIDTH / COMMON_SOLID_SIZE, MONITOR_HEIGHT / COMMON_SOLID_SIZE, 1.0f});
}

// The lines come after the chicken, so they run over it.
Order CreateUserMonitorObject::SetDepthMonitor(Order depth) {
    return SetDepths(depth, m_spChickenEffect, m_spFrameBgEffect);
}

Order CreateUserMonitorObject::SetSortingOrder(Order order) {
    m_panelBg->SetSortingOrder(order++);
    // The back and the front order enclose the whole scene. Starting at 0, the panel gets 0, the
    // back 1, the background 2, the earth's effect 3 and the small stars go on from 4. A new part
    // of the scene has to be numbered before SetFrontOrder, or it falls outside the mask's range.
    m_smMonitor->SetBackOrder(order++);
    m_sprSpaceBg->SetSortingOrder(order++);
    m_earth.bgEffect->SetSortingOrder(order++);
    for (const auto& star : m_sprMobStars) star->SetSortingOrder(order++);
    // A planet may take several orders, so it returns the next free one instead of being counted
    // by one.
    for (const auto& star : m_sprUniqueStars) order = star->SetSortingOrder(order);
    order = m_earth.SetSortingOrder(order);
    m_smMonitor->SetFrontOrder(order++);
    m_smMonitor->SetSortingOrder(order++);
    // After the mask's range, so that chicken and lines lie over the scene and the frame over
    // them.
    m_panelMonitor->SetSortingOrder(order++);
    m_panelFrame->SetSortingOrder(order++);
    return order;
}

}  // namespace game
