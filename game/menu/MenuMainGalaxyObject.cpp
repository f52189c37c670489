/*
 * Sets up a framed disc with rings, four circling stars and 24 twinkling ones. Both kinds share
 * one list, the twinkling ones first, and SetDepth follows that order after the rings. A circling
 * star works out its place from the game time on each frame and keeps just a random offset. A
 * twinkling one overrides that step with nothing and leaves its motion to a looping tween.
 */
#include "game/menu/MenuMainGalaxyObject.h"

#include <cmath>
#include <numbers>

#include "engine/base/Numbers.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "AtlasMenuMain";
constexpr float FRAME_SCALE = 1.5f;
constexpr float BASE_SCALE = 2.0f;
constexpr Vec3 BASE_POS{0, 5};
constexpr int32_t BASE_OVERHANG = 10;
constexpr Vec3 STARS_POS{0, 40};

// How the stars go round, by type.
struct Orbit {
    std::string_view sprite;
    float x, y;          // half the ellipse's axes
    float time;          // seconds a turn
    int32_t ringHeight;  // more than the ellipse's own
    float ringY;
};
// Rows are read by StarType, so MOB takes row 0 and STAR_4 row 4.
constexpr Orbit ORBITS[] = {{"bg_kira_3", 1300, 440, 360, 0, 0},
                            {"menu_galaxy_star_1", 300, 65, 65, 30, 2},
                            {"menu_galaxy_star_2", 420, 100, 95, 40, 4},
                            {"menu_galaxy_star_3", 550, 165, 125, 40, 8},
                            {"menu_galaxy_star_4", 644, 192, 185, 80, 10}};

constexpr float MOB_STEP = 10.0f;  // degrees
constexpr float MOB_X_MIN = 80.0f, MOB_X_MAX = 650.0f, MOB_Y_MIN = 30.0f, MOB_Y_MAX = 220.0f;
constexpr float MOB_TIME = 0.8f;
constexpr float MOB_REST_TIME = 0.1f;
constexpr float MOB_DIM_SCALE = 0.3f;
constexpr float MOB_DIM_ALPHA = 0.5f;

}  // namespace

void MenuMainGalaxyObject::Init() {
    auto atlas = BaseSceneController::LoadResAtlas(ATLAS);
    m_spFrame = CommonSprite::Create(gameObject(), atlas, "menu_galaxy_waku");
    m_spFrame->transform().SetLocalScale(Scale(FRAME_SCALE));
    // Hangs on the frame and takes its scale too: 1.5 * 2 = 3 in all.
    m_spBg = CommonSprite::Create(m_spFrame->gameObject(), atlas, "menu_galaxy_base");
    m_spBg->SetImageSize(m_spBg->width() + BASE_OVERHANG, m_spBg->height() + BASE_OVERHANG);
    m_spBg->transform().SetLocalPosition(BASE_POS);
    m_spBg->transform().SetLocalScale(Scale(BASE_SCALE));

    m_rootStar = Util::CreateGameObject(&gameObject(), "Root Star");
    m_rootStar->transform().SetLocalPosition(STARS_POS);
    for (int32_t i = 0; i < STAR_MOB_NUM; ++i) {
        auto* star = Util::CreateObject<StarMobObject>(m_rootStar.get(), "Star Mob");
        star->Init(i);
        m_stars.push_back(star);
    }
    for (int32_t i = 1; i <= 4; ++i) {
        auto* star = Util::CreateObject<BaseStarObject>(m_rootStar.get(), "Star " + std::to_string(i));
        star->Init(static_cast<BaseStarObject::StarType>(i));
        m_stars.push_back(star);
    }

    // Row 0 belongs to the twinkling stars, which have no ring. The ring of row 1 is 600 wide and
    // 130 + 30 = 160 high.
    for (const Orbit& orbit : std::span(ORBITS).subspan(1)) {
        CommonSprite* ring = CommonSprite::Create(*m_rootStar, atlas, "galaxy_ring", {0.0f, orbit.ringY});
        ring->SetImageSize(RoundToInt(2.0f * orbit.x), RoundToInt(2.0f * orbit.y) + orbit.ringHeight);
        m_rings.push_back(ring);
    }
}

Order MenuMainGalaxyObject::SetDepth(Order depth) {
    return SetDepths(depth, m_spBg, m_rings, m_stars, m_spFrame);
}

void MenuMainGalaxyObject::BaseStarObject::Init(StarType type) {
    m_starType = type;
    // A head start of up to 100 seconds spreads the stars along their paths.
    m_randamTime = Chance().Float(0.0f, TIME_RANDAM_RANGE);
    m_spStar = CommonSprite::Create(gameObject(), ATLAS, ORBITS[static_cast<std::size_t>(m_starType)].sprite);
}

Order MenuMainGalaxyObject::BaseStarObject::SetDepth(Order depth) { return m_spStar->SetDepth(depth); }

void MenuMainGalaxyObject::BaseStarObject::OnFrame() {
    if (!m_spStar) return;
    const Orbit& orbit = ORBITS[static_cast<std::size_t>(m_starType)];
    // Taken from the absolute time, so slow frames cause no drift, and in double, as a float would
    // lose fine steps while the time grows.
    double angle = (Time::Game() + static_cast<double>(m_randamTime)) * 2.0 * std::numbers::pi /
                   static_cast<double>(orbit.time);
    auto cos = static_cast<float>(std::cos(angle)), sin = static_cast<float>(std::sin(angle));
    // A quarter turn, 16.25 seconds for STAR_1, leads from (300, 0) to (0, -65).
    transform().SetLocalPosition({cos * orbit.x, -sin * orbit.y});
    constexpr float HALF = SCALE_CHANGE_RANGE * 0.5f;
    // Runs from 0.7 at sin = -1, the far side, to 1 at sin = 1, the near side, with 0.85 halfway.
    transform().SetLocalScale(Scale(1.0f - HALF + HALF * sin));
}

void MenuMainGalaxyObject::StarMobObject::Init(int32_t index) {
    BaseStarObject::Init(StarType::MOB);
    float size = Chance().Float(MIN_SCALE, MAX_SCALE);
    float angle = static_cast<float>(index) * MOB_STEP;
    // Star 9 stands at 90 degrees, so its x is about 0 and its y between 30 and 220.
    transform().SetLocalPosition({CosDegrees(angle) * Chance().Float(MOB_X_MIN, MOB_X_MAX),
                                  SinDegrees(angle) * Chance().Float(MOB_Y_MIN, MOB_Y_MAX)});
    // Every other one begins dim.
    bool isBright = index % 2 != 0;
    float dimSize = size * MOB_DIM_SCALE;
    GameObject& star = m_spStar->gameObject();
    // The start values are set here, as the tween is told just its goals. A star of size 0.8 goes
    // between 0.8 and 0.24.
    star.transform().SetLocalScale(Scale(isBright ? size : dimSize));
    m_spStar->SetAlpha(isBright ? 1.0f : MOB_DIM_ALPHA);
    MyTween* twinkle = MyTween::Add(&star, MOB_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    // Even and odd stars get opposite goals, so neighbours twinkle in turn.
    twinkle->Scale(Scale(isBright ? dimSize : size), &MyTween::EaseSineInOut);
    twinkle->FadeUIWidget(isBright ? MOB_DIM_ALPHA : 1.0f, &MyTween::EaseLiner);
    twinkle->SetLoopDelay(MOB_REST_TIME);
    twinkle->SetPingPongDelay(MOB_REST_TIME);
}

}  // namespace game
