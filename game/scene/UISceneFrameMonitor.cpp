/*
 * Builds a monitor from two layers: sprites of space, cut out by a sprite mask, and widget panels
 * above them for the scan lines and the frame. Init makes all parts once, and SetMonitorHeight
 * then places and sizes them for the window, again whenever the width of the view changes. The
 * orders are given from back to front, and the mask works only on the range of orders that
 * SetSortingOrderSpace gives it. Init has to come first, since the other methods use the parts
 * without asking whether they exist.
 */
#include "game/scene/UISceneFrameMonitor.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Numbers.h"
#include "engine/draw/Material.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/EarthRings.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

// The frame and what lies on it are drawn at this scale; the next four are units of its sprite.
constexpr int32_t SP_MONITOR_SCALE = 2;
constexpr int32_t MONITOR_TOP_HEIGHT = 248;  // of the frame, above the window
constexpr int32_t MONITOR_BOTTOM_HEIGHT = 174;
constexpr int32_t MONITOR_FRAME_WIDTH = 256;  // left and right of the window together
// Half the difference between top and bottom, (248 - 174) / 2, which puts the middle of the
// window, not of the frame, at the origin.
constexpr int32_t MONITOR_OFFSET_Y = 37;
constexpr int32_t MONITOR_LINE_SIZE = 10;  // between two scan lines
constexpr float MONITOR_LINE_TIME = 1.0f;  // in which they move on by one
constexpr Color COLOR_SP_MONITOR_ADD{0.0f, 0.6348052f, 1.0f, 0.6f};
constexpr float MASK_ALPHA_CUTOFF = 0.3f;

constexpr float REST_TIME = 0.2f;  // between two ways of the earth
constexpr MaskInteraction INSIDE = MaskInteraction::VISIBLE_INSIDE;

}  // namespace

void UISceneFrameMonitor::Init() {
    // The frame comes first because SetMonitorHeight below reads its width.
    CreateFrame();

    constexpr std::string_view DIRECTORY = "Textures/Sprites/UI/";
    auto space = BaseSceneController::LoadResSpriteAtlas(DIRECTORY, "SpaceSprites");
    auto common = BaseSceneController::LoadResSpriteAtlas(DIRECTORY, "CommonUI");
    m_sprSpaceBg = SpaceScenery::CreateRenderer(&gameObject(), "Bg", common, "common_solid", INSIDE);
    m_sprSpaceBg->SetFill(SpriteFill::SLICED);
    m_sprSpaceBg->SetColor(SP_BG_COLOR);
    // Makes m_rootEarth, below which the planets are hung.
    CreateEarth(space);
    m_rootMobStar = Util::CreateGameObject(&gameObject(), "Root Mob Star");
    m_sprMobStars = SpaceScenery::CreateMobStars(m_rootMobStar.get(), space, INSIDE);
    m_sprUniqueStars = CreatePlanets(m_rootEarth.get(), space);
    m_smMonitor = Util::CreateObject<SpriteMask>(&gameObject(), "MonitorMask");
    m_smMonitor->SetSprite(Sprite::FromAtlas(common, "common_solid"));
    m_smMonitor->SetAlphaCutoff(MASK_ALPHA_CUTOFF);
    // The mask then cuts only what lies between its back and front order, which
    // SetSortingOrderSpace sets.
    m_smMonitor->SetCustomRange(true);
    // Virtual, so an override in a derived class runs here already, before that class has done
    // anything after this Init.
    SetMonitorHeight();
}

void UISceneFrameMonitor::CreateFrame() {
    m_panelOnSpace = Util::CreateObject<UIPanel>(&gameObject(), "Panel On Space");
    m_panelFrame = Util::CreateObject<UIPanel>(&gameObject(), "Panel Frame");
    for (const auto& panel : {m_panelOnSpace, m_panelFrame})
        panel->gameObject().SetLayer(gameObject().Layer());

    auto create = [](UIPanel& panel, std::string_view atlas, std::string_view name,
                     UIBasicSprite::Type type) {
        CommonSprite* sprite = CommonSprite::Create(panel.gameObject(), atlas, name);
        sprite->SetSpriteType(type);
        sprite->transform().SetLocalScale(Scale(SP_MONITOR_SCALE));
        return sprite;
    };
    m_spMonitorFrame = create(*m_panelFrame, "UI", "mein_monitor", UIBasicSprite::Type::SLICED);
    m_spMonitorFrame->transform().SetLocalPosition({0.0f, MONITOR_OFFSET_Y * SP_MONITOR_SCALE});
    m_spMonitorNoizeEffect = create(*m_panelOnSpace, "UI", "monitor_line", UIBasicSprite::Type::TILED);
    m_spMonitorNoizeEffect->SetAlpha(0.1f);
    // Each round moves the lines up by 10 units at scale 2, which is 20, and jumps back. As this
    // is the distance between two lines, the jump cannot be seen.
    MyTween::Add(&m_spMonitorNoizeEffect->gameObject(), MONITOR_LINE_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Move({0.0f, MONITOR_LINE_SIZE * SP_MONITOR_SCALE}, &MyTween::EaseLiner);
    m_spMonitorAddEffect = create(*m_panelFrame, "UIAdd", "monitor_waku_blur", UIBasicSprite::Type::SLICED);
    m_spMonitorAddEffect->SetColor(COLOR_SP_MONITOR_ADD);
}

UISceneFrameMonitor::Planets UISceneFrameMonitor::CreatePlanets(GameObject* parent,
                                                                const std::shared_ptr<const Atlas>& space) {
    Planets planets;
    for (const SpaceScenery::Planet& planet : SpaceScenery::PLANETS) {
        auto* star = Util::CreateObject<StarSpriteRenderer>(parent, std::string(planet.name));
        star->Init(Sprite::FromAtlas(space, planet.sprite), planet.duration, planet.radius);
        planets.push_back(star);
    }
    return planets;
}

void UISceneFrameMonitor::CreateEarth(const std::shared_ptr<const Atlas>& space) {
    m_rootEarth = Util::CreateGameObject(&gameObject(), "Root Earth");
    m_earth = SpaceScenery::CreateEarth(m_rootEarth.get(), space, INSIDE);

    // The rings hang beside the globe, not below it, so they do not take part in its swinging.
    m_rootRing = Util::CreateObject<EarthRings>(m_rootEarth.get(), "Root Ring");
    m_rootRing->Init(space, MaskInteraction::VISIBLE_INSIDE);
    m_rootRing->Wave();
}

// Heights below MONITOR_HEIGHT_MIN are raised to it. The raised height and the width of the view
// are kept, so that OnFrame can lay everything out again.
void UISceneFrameMonitor::SetMonitorHeight(int32_t height) {
    height = std::max(height, MONITOR_HEIGHT_MIN);
    m_height = height;
    m_viewWidth = BaseSceneController::ViewWidth();
    int32_t frameWidth = m_spMonitorFrame->width();
    // The window is as wide as the frame leaves it, but no wider than the view: a frame of 600
    // gives (600 - 256) * 2 = 688.
    int32_t width = std::min(m_viewWidth, (frameWidth - MONITOR_FRAME_WIDTH) * SP_MONITOR_SCALE);
    auto w = static_cast<float>(width), h = static_cast<float>(height);

    // Stretches the mask's sprite to exactly the window, whatever size the sprite has.
    if (const auto& sprite = m_smMonitor->GetSprite())
        m_smMonitor->transform().SetLocalScale({w / sprite->size.x, h / sprite->size.y, 0.0f});
    // Stands out by 5 on each side, so that no gap shows at the edge of the mask, which cuts off
    // the rest.
    m_sprSpaceBg->SetSize({w + 10.0f, h + 10.0f});
    m_panelOnSpace->SetSoftClip({}, {w + 2.0f, h + 2.0f});

    // Measured from the middle of the window: at a height of 1000 the earth lies at y = -400, 100
    // above the lower edge.
    Vec3 earth{static_cast<float>(frameWidth - 450), static_cast<float>(100 - height / 2)};
    m_earth.globe->transform().SetLocalPosition(earth);
    // The swing starts from where the globe is, so its position has to be set before.
    SpaceScenery::Swing(m_earth.globe->gameObject(), 1.0f, REST_TIME)
        ->Move(earth + Vec3{0.0f, 10.0f}, &MyTween::EaseSineInOut);
    m_rootRing->transform().SetLocalPosition(earth);
    // The planets circle the resting place, not the swinging globe.
    for (const auto& star : m_sprUniqueStars) star->SetBasePos(earth);

    // Half, because the images are drawn at twice their size.
    int32_t halfHeight = ToInt(std::ceil(h * 0.5f));
    // A height of 1000 gives 500 + 248 + 174 = 922 units, drawn 1844 high.
    m_spMonitorFrame->SetImageSize(
        frameWidth, RoundToInt(static_cast<double>(h) * 0.5 + MONITOR_TOP_HEIGHT + MONITOR_BOTTOM_HEIGHT));
    // Two lines higher than the window, one above and one below, so the lower edge stays covered
    // while the lines move up.
    m_spMonitorNoizeEffect->SetImageSize(ToInt(std::ceil(w * 0.5f)), halfHeight + 2 * MONITOR_LINE_SIZE);
    m_spMonitorAddEffect->SetImageSize(m_spMonitorAddEffect->width(), halfHeight);
}

void UISceneFrameMonitor::OnFrame() {
    if (m_viewWidth != BaseSceneController::ViewWidth()) SetMonitorHeight(m_height);
}

Order UISceneFrameMonitor::SetDepth(Order depth) {
    return SetDepths(depth, m_spMonitorNoizeEffect, m_spMonitorAddEffect, m_spMonitorFrame);
}

Order UISceneFrameMonitor::SetSortingOrder(Order sortingOrder) {
    sortingOrder = SetSortingOrderSpace(sortingOrder);
    sortingOrder = SetSortingOrderOnSpace(sortingOrder);
    return SetSortingOrderFrame(sortingOrder);
}

Order UISceneFrameMonitor::SetSortingOrderSpace(Order order) {
    // Back order first and front order last: whatever the mask should cut has to get its order
    // between the two. The earth comes after the planets, so they pass behind it.
    m_smMonitor->SetBackOrder(order++);
    m_sprSpaceBg->SetSortingOrder(order++);
    m_earth.bgEffect->SetSortingOrder(order++);
    order = m_rootRing->SetSortingOrder(order);
    for (const auto& star : m_sprMobStars) star->SetSortingOrder(order++);
    for (const auto& star : m_sprUniqueStars) order = star->SetSortingOrder(order);
    order = m_earth.SetSortingOrder(order);
    m_smMonitor->SetFrontOrder(order++);
    m_smMonitor->SetSortingOrder(order++);
    return order;
}

Order UISceneFrameMonitor::SetSortingOrderOnSpace(Order sortingOrder) {
    return m_panelOnSpace->SetOrder(sortingOrder);
}

Order UISceneFrameMonitor::SetSortingOrderFrame(Order sortingOrder) {
    return m_panelFrame->SetOrder(sortingOrder);
}

void UISceneFrameMonitor::StarSpriteRenderer::Init(std::shared_ptr<const Sprite> sprite, float duration,
                                                   float radius) {
    m_basePos = {};
    m_duration = duration;
    m_radius = radius;
    // Shifts each planet by up to 100 seconds, so that they do not all start in one line.
    m_randamTime = Chance().Float(0.0f, TIME_RANDAM_RANGE);
    m_sprStar = gameObject().AddComponent<SpriteRenderer>();
    m_sprStar->SetSprite(std::move(sprite));
    SetMaskInteraction(INSIDE);
}

void UISceneFrameMonitor::StarSpriteRenderer::SetMaskInteraction(MaskInteraction interaction) {
    m_sprStar->SetMaskInteraction(interaction);
}

Order UISceneFrameMonitor::StarSpriteRenderer::SetSortingOrder(Order order) {
    m_sprStar->SetSortingOrder(order);
    return order + 1;
}

void UISceneFrameMonitor::StarSpriteRenderer::OnFrame() {
    if (!m_sprStar) return;
    // Taken from the clock anew each frame, not added up, so no error grows. With 65 seconds a
    // turn and a radius of 500, the planet stands at (500, 0) from its base at angle 0 and at (0,
    // -500) after 16.25 seconds.
    double angle = 2.0 * std::numbers::pi / static_cast<double>(m_duration) *
                   (Time::Game() + static_cast<double>(m_randamTime));
    transform().SetLocalPosition(m_basePos + Vec3{static_cast<float>(std::cos(angle)) * m_radius,
                                                  static_cast<float>(-std::sin(angle)) * m_radius});
}

}  // namespace game
