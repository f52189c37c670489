#include "game/user/create/CreateUserMonitorObject.h"

#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr std::string_view DIRECTORY = "Textures/Sprites/UI/";
constexpr float COMMON_SOLID_SIZE = 8.0f;
constexpr int32_t MOB_STAR_X_NUM = 5, MOB_STAR_Y_NUM = 3;
constexpr float MOB_STAR_SCALE_MIN = 0.2f, MOB_STAR_SCALE_MAX = 0.8f;
constexpr float MOB_STAR_SCALE_TIME_MIN = 1.0f, MOB_STAR_SCALE_TIME_MAX = 1.2f;

struct Planet {
    std::string_view name, sprite;
    float duration, radius;
};
constexpr Planet PLANETS[] = {{"Star1", "battle_bg_planet01", 115, 725},
                              {"Star2", "battle_bg_planet02", 95, 650},
                              {"Star3", "battle_bg_planet03", 75, 575},
                              {"Star4", "battle_bg_planet04", 65, 500}};

constexpr Vec3 Scale(float scale) { return {scale, scale, scale}; }

SpriteRenderer* CreateRenderer(GameObject& parent, std::string name, std::string_view atlas,
                               std::string_view sprite, float scale = 1.0f) {
    auto* created = Util::CreateObject<SpriteRenderer>(&parent, std::move(name));
    created->SetSprite(Sprite::FromAtlas(Assets::LoadResSpriteAtlas(DIRECTORY, atlas), sprite));
    created->SetMaskInteraction(MaskInteraction::VISIBLE_INSIDE);
    created->transform().SetLocalScale(Scale(scale));
    return created;
}

MyTween* Pulse(GameObject& object, float time, float rest, float scale) {
    MyTween* tween = MyTween::Add(&object, time, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    tween->Scale(Scale(scale), &MyTween::EaseSineInOut);
    tween->SetLoopDelay(rest);
    tween->SetPingPongDelay(rest);
    return tween;
}

}  // namespace

void CreateUserMonitorObject::Init() {
    MenuMonitorObject::Init();
    transform().SetLocalScale(Scale(0.95f));

    m_spFrameBgEffect = CommonSprite::Create(m_panelMonitor->gameObject(), "UI", "monitor_line");
    m_spFrameBgEffect->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spFrameBgEffect->SetImageSize(MONITOR_WIDTH + 5, MONITOR_HEIGHT + 5);
    m_spFrameBgEffect->SetAlpha(0.1f);
    MyTween::Add(&m_spFrameBgEffect->gameObject(), 1.0f, 0.0f, MyTween::Loop::LOOP)
        ->Move({0.0f, 10.0f}, &MyTween::EaseLiner);
    m_spChickenEffect = CommonSprite::Create(m_panelMonitor->gameObject(), "UIAdd", "monitor_chickien");
    Pulse(m_spChickenEffect->gameObject(), 0.9f, 0.1f, 1.05f);

    GameObject& space = m_panelBg->gameObject();
    m_sprSpaceBg = CreateRenderer(space, "Bg", "CommonUI", "common_solid");
    m_sprSpaceBg->SetFill(SpriteFill::SLICED);
    m_sprSpaceBg->SetSize({MONITOR_WIDTH, MONITOR_HEIGHT});
    m_sprSpaceBg->SetColor(UISceneFrameMonitor::SP_BG_COLOR);

    m_rootEarth = Util::CreateGameObject(&space, "Root Earth");
    m_rootEarth->transform().SetLocalPosition({180.0f, -120.0f});
    m_rootEarth->transform().SetLocalScale(Scale(0.6f));
    m_sprEarth = CreateRenderer(*m_rootEarth, "Earth", "SpaceSprites", "earth_1");
    GameObject& earth = m_sprEarth->gameObject();
    m_sprEarthOutLine = CreateRenderer(earth, "Earth Out Line", "SpaceSprites", "earth_1_outline_white", 2);
    m_sprEarthBg = CreateRenderer(earth, "Earth Bg", "SpaceSprites", "earth_1_outline", 2);
    m_sprEarthBgEffect = CreateRenderer(earth, "Earth Bg Effect", "SpaceSprites", "bg_earth_light", 6);

    CreateMobStars();
    for (const Planet& planet : PLANETS) {
        auto* star = Util::CreateObject<StarSpriteRenderer>(m_rootEarth.get(), std::string(planet.name));
        star->Init(Sprite::FromAtlas(Assets::LoadResSpriteAtlas(DIRECTORY, "SpaceSprites"), planet.sprite),
                   planet.duration, planet.radius);
        m_sprUniqueStars.push_back(star);
    }

    m_smMonitor = Util::CreateObject<SpriteMask>(&gameObject(), "MonitorMask");
    m_smMonitor->SetSprite(
        Sprite::FromAtlas(Assets::LoadResSpriteAtlas(DIRECTORY, "CommonUI"), "common_solid"));
    m_smMonitor->SetCustomRange(true);
    m_smMonitor->transform().SetLocalScale(
        {MONITOR_WIDTH / COMMON_SOLID_SIZE, MONITOR_HEIGHT / COMMON_SOLID_SIZE, 1.0f});
}

void CreateUserMonitorObject::CreateMobStars() {
    constexpr float COLUMN = MONITOR_WIDTH / static_cast<float>(MOB_STAR_X_NUM - 1);
    constexpr float ROW = MONITOR_HEIGHT / static_cast<float>(MOB_STAR_Y_NUM - 1);
    Random& random = Phone::Current().DecorationRandom();
    auto around = [&](float size) { return random.Float(-size / 2.5f, size / 2.5f); };
    m_rootMobStar = Util::CreateGameObject(&gameObject(), "Root Mob Star");
    for (int32_t i = 0; i < MOB_STAR_X_NUM * MOB_STAR_Y_NUM; ++i) {
        SpriteRenderer* star =
            CreateRenderer(*m_rootMobStar, "Mob Star", "SpaceSprites", "bg_kira_1", MOB_STAR_SCALE_MAX);
        star->transform().SetLocalPosition(
            {COLUMN * static_cast<float>(i % MOB_STAR_X_NUM) - MONITOR_WIDTH * 0.5f - around(COLUMN),
             ROW * static_cast<float>(i / MOB_STAR_X_NUM) - MONITOR_HEIGHT * 0.5f - around(ROW)});
        const float time = random.Float(MOB_STAR_SCALE_TIME_MIN, MOB_STAR_SCALE_TIME_MAX);
        Pulse(star->gameObject(), time, 0.2f, MOB_STAR_SCALE_MIN)->time = random.Float(0.0f, time);
        m_sprMobStars.push_back(star);
    }
}

Order CreateUserMonitorObject::SetDepthMonitor(Order depth) {
    return SetDepths(depth, m_spChickenEffect, m_spFrameBgEffect);
}

Order CreateUserMonitorObject::SetSortingOrder(Order order) {
    m_panelBg->SetSortingOrder(order++);
    m_smMonitor->SetBackOrder(order++);
    m_sprSpaceBg->SetSortingOrder(order++);
    m_sprEarthBgEffect->SetSortingOrder(order++);
    for (const auto& star : m_sprMobStars) star->SetSortingOrder(order++);
    for (const auto& star : m_sprUniqueStars) order = star->SetSortingOrder(order);
    for (const auto& part : {m_sprEarthBg, m_sprEarthOutLine, m_sprEarth}) part->SetSortingOrder(order++);
    m_smMonitor->SetFrontOrder(order++);
    m_smMonitor->SetSortingOrder(order++);
    m_panelMonitor->SetSortingOrder(order++);
    m_panelFrame->SetSortingOrder(order++);
    return order;
}

}  // namespace game
