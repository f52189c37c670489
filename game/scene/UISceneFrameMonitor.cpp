#include "game/scene/UISceneFrameMonitor.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Numbers.h"
#include "engine/draw/Material.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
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
constexpr int32_t MONITOR_OFFSET_Y = 37;
constexpr int32_t MONITOR_LINE_SIZE = 10;  // between two scan lines
constexpr float MONITOR_LINE_TIME = 1.0f;  // in which they move on by one
constexpr Color COLOR_SP_MONITOR_ADD{0.0f, 0.6348052f, 1.0f, 0.6f};
constexpr float MASK_ALPHA_CUTOFF = 0.3f;

constexpr int32_t MOB_STAR_X_NUM = 4;
constexpr int32_t MOB_STAR_Y_NUM = 7;
constexpr float MOB_STAR_SCALE_MIN = 0.2f;
constexpr float MOB_STAR_SCALE_MAX = 0.8f;
constexpr float MOB_STAR_SCALE_TIME_MIN = 1.0f;
constexpr float MOB_STAR_SCALE_TIME_MAX = 1.2f;
constexpr float REST_TIME = 0.2f;  // between two ways of what swings

struct Planet {
    std::string_view name, sprite;
    float duration;  // seconds a turn
    float radius;
};
constexpr Planet PLANETS[] = {{"Star1", "battle_bg_planet01", 115, 725},
                              {"Star2", "battle_bg_planet02", 95, 650},
                              {"Star3", "battle_bg_planet03", 75, 575},
                              {"Star4", "battle_bg_planet04", 65, 500}};

SpriteRenderer* AddRenderer(GameObject& object, std::shared_ptr<const Sprite> sprite) {
    auto* renderer = object.AddComponent<SpriteRenderer>();
    renderer->SetSprite(std::move(sprite));
    renderer->SetMaskInteraction(MaskInteraction::VISIBLE_INSIDE);
    return renderer;
}

SpriteRenderer* CreateRenderer(GameObject* parent, std::string name,
                               const std::shared_ptr<const Atlas>& atlas, std::string_view sprite,
                               float scale = 1.0f) {
    GameObject* object = Util::CreateGameObject(parent, std::move(name));
    object->transform().SetLocalScale(Scale(scale));
    return AddRenderer(*object, Sprite::FromAtlas(atlas, sprite));
}

MyTween* Swing(GameObject& object, float time) {
    MyTween* tween = MyTween::Add(&object, time, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    tween->SetLoopDelay(REST_TIME);
    tween->SetPingPongDelay(REST_TIME);
    return tween;
}

}  // namespace

void UISceneFrameMonitor::Init() {
    CreateFrame();

    constexpr std::string_view DIRECTORY = "Textures/Sprites/UI/";
    auto space = BaseSceneController::LoadResSpriteAtlas(DIRECTORY, "SpaceSprites");
    auto common = BaseSceneController::LoadResSpriteAtlas(DIRECTORY, "CommonUI");
    m_sprSpaceBg = CreateRenderer(&gameObject(), "Bg", common, "common_solid");
    m_sprSpaceBg->SetFill(SpriteFill::SLICED);
    m_sprSpaceBg->SetColor(SP_BG_COLOR);
    CreateEarth(space);
    CreateMobStars(space);
    for (const Planet& planet : PLANETS) {
        auto* star = Util::CreateObject<StarSpriteRenderer>(m_rootEarth.get(), std::string(planet.name));
        star->Init(Sprite::FromAtlas(space, planet.sprite), planet.duration, planet.radius);
        m_sprUniqueStars.push_back(star);
    }
    m_smMonitor = Util::CreateObject<SpriteMask>(&gameObject(), "MonitorMask");
    m_smMonitor->SetSprite(Sprite::FromAtlas(common, "common_solid"));
    m_smMonitor->SetAlphaCutoff(MASK_ALPHA_CUTOFF);
    m_smMonitor->SetCustomRange(true);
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
    MyTween::Add(&m_spMonitorNoizeEffect->gameObject(), MONITOR_LINE_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Move({0.0f, MONITOR_LINE_SIZE * SP_MONITOR_SCALE}, &MyTween::EaseLiner);
    m_spMonitorAddEffect = create(*m_panelFrame, "UIAdd", "monitor_waku_blur", UIBasicSprite::Type::SLICED);
    m_spMonitorAddEffect->SetColor(COLOR_SP_MONITOR_ADD);
}

void UISceneFrameMonitor::CreateEarth(const std::shared_ptr<const Atlas>& space) {
    m_rootEarth = Util::CreateGameObject(&gameObject(), "Root Earth");
    m_sprEarth = CreateRenderer(m_rootEarth.get(), "Earth", space, "earth_1");
    GameObject* earth = &m_sprEarth->gameObject();
    m_sprEarthOutLine = CreateRenderer(earth, "Earth Out Line", space, "earth_1_outline_white", 2.0f);
    m_sprEarthBg = CreateRenderer(earth, "Earth Bg", space, "earth_1_outline", 2.0f);
    m_sprEarthBgEffect = CreateRenderer(earth, "Earth Bg Effect", space, "bg_earth_light", 6.0f);

    m_rootRing = Util::CreateObject<EarthRings>(m_rootEarth.get(), "Root Ring");
    m_rootRing->Init(space, MaskInteraction::VISIBLE_INSIDE);
    m_rootRing->Wave();
}

void UISceneFrameMonitor::CreateMobStars(const std::shared_ptr<const Atlas>& space) {
    Random& random = Phone::Current().DecorationRandom();
    int32_t width = BaseSceneController::ViewWidth(), height = BaseSceneController::ViewHeight();
    float columnWidth = static_cast<float>(width) / (MOB_STAR_X_NUM - 1);
    float rowHeight = static_cast<float>(height) / (MOB_STAR_Y_NUM - 1);
    auto around = [&](float size) { return random.Float(-size / 2.5f, size / 2.5f); };

    m_rootMobStar = Util::CreateGameObject(&gameObject(), "Root Mob Star");
    for (int32_t row = 0; row < MOB_STAR_Y_NUM; ++row) {
        for (int32_t column = 0; column < MOB_STAR_X_NUM; ++column) {
            SpriteRenderer* star =
                CreateRenderer(m_rootMobStar.get(), "Mob Star", space, "bg_kira_1", MOB_STAR_SCALE_MAX);
            float x = static_cast<float>(width / 2) - columnWidth * static_cast<float>(column);
            float y = static_cast<float>(height / 2) - rowHeight * static_cast<float>(row);
            star->transform().SetLocalPosition({-(x + around(columnWidth)), -(y + around(rowHeight))});
            float duration = random.Float(MOB_STAR_SCALE_TIME_MIN, MOB_STAR_SCALE_TIME_MAX);
            MyTween* twinkle = Swing(star->gameObject(), duration);
            twinkle->Scale(Scale(MOB_STAR_SCALE_MIN), &MyTween::EaseSineInOut);
            twinkle->time = random.Float(0.0f, duration);
            m_sprMobStars.push_back(star);
        }
    }
}

void UISceneFrameMonitor::SetMonitorHeight(int32_t height) {
    height = std::max(height, MONITOR_HEIGHT_MIN);
    int32_t frameWidth = m_spMonitorFrame->width();
    int32_t width =
        std::min(BaseSceneController::ViewWidth(), (frameWidth - MONITOR_FRAME_WIDTH) * SP_MONITOR_SCALE);
    auto w = static_cast<float>(width), h = static_cast<float>(height);

    if (const auto& sprite = m_smMonitor->GetSprite())
        m_smMonitor->transform().SetLocalScale({w / sprite->size.x, h / sprite->size.y, 0.0f});
    m_sprSpaceBg->SetSize({w + 10.0f, h + 10.0f});
    m_panelOnSpace->SetSoftClip({}, {w + 2.0f, h + 2.0f});

    Vec3 earth{static_cast<float>(frameWidth - 450), static_cast<float>(100 - height / 2)};
    m_sprEarth->transform().SetLocalPosition(earth);
    Swing(m_sprEarth->gameObject(), 1.0f)->Move(earth + Vec3{0.0f, 10.0f}, &MyTween::EaseSineInOut);
    m_rootRing->transform().SetLocalPosition(earth);
    for (const auto& star : m_sprUniqueStars) star->SetBasePos(earth);

    int32_t halfHeight = ToInt(std::ceil(h * 0.5f));
    m_spMonitorFrame->SetImageSize(
        frameWidth, RoundToInt(static_cast<double>(h) * 0.5 + MONITOR_TOP_HEIGHT + MONITOR_BOTTOM_HEIGHT));
    m_spMonitorNoizeEffect->SetImageSize(ToInt(std::ceil(w * 0.5f)), halfHeight + 2 * MONITOR_LINE_SIZE);
    m_spMonitorAddEffect->SetImageSize(m_spMonitorAddEffect->width(), halfHeight);
}

Order UISceneFrameMonitor::SetDepth(Order depth) {
    for (const auto& sprite : {m_spMonitorNoizeEffect, m_spMonitorAddEffect, m_spMonitorFrame})
        depth = sprite->SetDepth(depth);
    return depth;
}

Order UISceneFrameMonitor::SetSortingOrder(Order sortingOrder) {
    sortingOrder = SetSortingOrderSpace(sortingOrder);
    sortingOrder = SetSortingOrderOnSpace(sortingOrder);
    return SetSortingOrderFrame(sortingOrder);
}

Order UISceneFrameMonitor::SetSortingOrderSpace(Order order) {
    m_smMonitor->SetBackOrder(order++);
    m_sprSpaceBg->SetSortingOrder(order++);
    m_sprEarthBgEffect->SetSortingOrder(order++);
    order = m_rootRing->SetSortingOrder(order);
    for (const auto& star : m_sprMobStars) star->SetSortingOrder(order++);
    for (const auto& star : m_sprUniqueStars) order = star->SetSortingOrder(order);
    m_sprEarthBg->SetSortingOrder(order++);
    m_sprEarthOutLine->SetSortingOrder(order++);
    m_sprEarth->SetSortingOrder(order++);
    m_smMonitor->SetFrontOrder(order++);
    m_smMonitor->SetSortingOrder(order++);
    return order;
}

Order UISceneFrameMonitor::SetSortingOrderOnSpace(Order sortingOrder) {
    m_panelOnSpace->SetDepth(sortingOrder);
    m_panelOnSpace->SetSortingOrder(sortingOrder);
    return sortingOrder + 1;
}

Order UISceneFrameMonitor::SetSortingOrderFrame(Order sortingOrder) {
    m_panelFrame->SetDepth(sortingOrder);
    m_panelFrame->SetSortingOrder(sortingOrder);
    return sortingOrder + 1;
}

void UISceneFrameMonitor::StarSpriteRenderer::Init(std::shared_ptr<const Sprite> sprite, float duration,
                                                   float radius) {
    m_basePos = {};
    m_duration = duration;
    m_radius = radius;
    m_randamTime = Phone::Current().DecorationRandom().Float(0.0f, TIME_RANDAM_RANGE);
    m_sprStar = AddRenderer(gameObject(), std::move(sprite));
}

Order UISceneFrameMonitor::StarSpriteRenderer::SetSortingOrder(Order order) {
    m_sprStar->SetSortingOrder(order);
    return order + 1;
}

void UISceneFrameMonitor::StarSpriteRenderer::OnFrame() {
    if (!m_sprStar) return;
    double angle = 2.0 * std::numbers::pi / static_cast<double>(m_duration) *
                   (Time::Game() + static_cast<double>(m_randamTime));
    transform().SetLocalPosition(m_basePos + Vec3{static_cast<float>(std::cos(angle)) * m_radius,
                                                  static_cast<float>(-std::sin(angle)) * m_radius});
}

}  // namespace game
