#include "game/menu/MenuOnlineStarViewer.h"

#include <cmath>
#include <numbers>

#include "engine/figure/Animator.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr Vec3 STAR_5_POS{120, 225};
constexpr float STAR_5_SCALE = 0.7f;
constexpr Vec3 STAR_6_POS{-285, -355};
constexpr float STAR_7_TILT = -77.0f;

struct Look {
    std::string_view sprite;
    std::string_view states;
    float distance;
    double time;  // seconds a turn
};
constexpr Look LOOKS[] = {
    {"bg_kira_1", "star_obj_con", 0, 1},       {"bg_planet01", "star_obj_con", 650, 115},
    {"bg_planet02", "star_obj_con", 600, 95},  {"bg_planet03", "star_obj_con", 550, 75},
    {"bg_planet04", "star_obj_con", 500, 65},  {"bg_planet05", "star_obj_con", 400, 35},
    {"bg_planet06", "star_obj_con", 450, 125}, {"bg_planet07", "", 575, 15},
};

}  // namespace

template <class Star>
MenuOnlineStarViewer::BaseStarObject* MenuOnlineStarViewer::CreateStar(std::string_view name) {
    Star* star = Util::CreateObject<Star>(&gameObject(), std::string(name));
    star->Init();
    return star;
}

void MenuOnlineStarViewer::Init() {
    m_uniqueStars = {CreateStar<Star1Object>("Star1"), CreateStar<Star2Object>("Star2"),
                     CreateStar<Star3Object>("Star3"), CreateStar<Star4Object>("Star4"),
                     CreateStar<Star7Object>("Star7"), CreateStar<Star5Object>("Star5"),
                     CreateStar<Star6Object>("Star6")};

    // One in every cell of a grid over the screen, a little beyond both sides.
    int32_t width = BaseSceneController::ViewWidth() + STAR_POS_MARGIN_X;
    int32_t height = BaseSceneController::ViewHeight();
    auto left = static_cast<float>(-(width / 2)), bottom = static_cast<float>(-(height / 2));
    auto columnWidth = static_cast<float>(width / STAR_ROW_NUM);
    auto rowHeight = static_cast<float>(height / STAR_COLUMN_NUM);
    for (int32_t i = 0; i < STAR_ROW_NUM * STAR_COLUMN_NUM; ++i) {
        BaseStarObject* star = CreateStar<StarMobObject>("StarMob");
        auto column = static_cast<float>(i % STAR_ROW_NUM), row = static_cast<float>(i / STAR_ROW_NUM);
        float x = left + columnWidth * column + Chance().Float(0.0f, columnWidth);
        star->transform().SetLocalPosition({x, bottom + rowHeight * row + Chance().Float(0.0f, rowHeight)});
        m_mobStars.push_back(star);
    }
}

void MenuOnlineStarViewer::SetBasePos(Vec3 pos) {
    for (const auto& star : m_uniqueStars) star->m_basePos = pos;
}

Order MenuOnlineStarViewer::SetDepth(Order depth) { return SetDepths(depth, m_mobStars, m_uniqueStars); }

void MenuOnlineStarViewer::StartAnime() {
    for (const auto& star : m_mobStars) star->StartAnime();
    for (const auto& star : m_uniqueStars) star->StartAnime();
}
void MenuOnlineStarViewer::StopAnime() {
    for (const auto& star : m_mobStars) star->StopAnime();
    for (const auto& star : m_uniqueStars) star->StopAnime();
}

void MenuOnlineStarViewer::BaseStarObject::Init() {
    const Look& look = LOOKS[static_cast<std::size_t>(m_starType)];
    m_randamTime = Chance().Float(0.0f, TIME_RANDAM_RANGE);
    m_spStar = CommonSprite::Create(gameObject(), "UI", look.sprite);
    if (look.states.empty()) return;
    m_animator = gameObject().AddComponent<Animator>();
    m_animator->SetStates(BaseSceneController::LoadResAnimetor(ANIMATOR_DIR, look.states));
    m_animator->SetEnabled(false);
}

Order MenuOnlineStarViewer::BaseStarObject::SetDepth(Order depth) { return m_spStar->SetDepth(depth); }

void MenuOnlineStarViewer::BaseStarObject::StartAnime() {
    if (!m_animator) return;
    m_animator->SetEnabled(true);
    m_animator->Play("dance_other");
}
void MenuOnlineStarViewer::BaseStarObject::StopAnime() {
    if (m_animator) m_animator->SetEnabled(false);
}

double MenuOnlineStarViewer::BaseStarObject::Angle() const {
    return 2.0 * std::numbers::pi / LOOKS[static_cast<std::size_t>(m_starType)].time *
           (Time::Game() + static_cast<double>(m_randamTime));
}

void MenuOnlineStarViewer::BaseStarObject::OnFrame() {
    double angle = Angle();
    float distance = LOOKS[static_cast<std::size_t>(m_starType)].distance;
    transform().SetLocalPosition(m_basePos + Vec3{static_cast<float>(std::cos(angle)) * distance,
                                                  static_cast<float>(-std::sin(angle)) * distance});
}

void MenuOnlineStarViewer::StarMobObject::Init() {
    m_starType = StarType::MOB;
    BaseStarObject::Init();
    float scale = Chance().Float(MIN_SCALE, MAX_SCALE);
    transform().SetLocalScale(Scale(scale));
}

void MenuOnlineStarViewer::StarMobObject::StartAnime() {
    bool isDark = Chance().Bool();
    m_animator->SetEnabled(true);
    m_animator->Play(isDark ? "dance_mob_2" : "dance_mob_1");
    m_spStar->SetAlpha(isDark ? 0.0f : 1.0f);
}

void MenuOnlineStarViewer::Star5Object::Init() {
    m_starType = StarType::STAR_5;
    BaseStarObject::Init();
    transform().SetLocalPosition(STAR_5_POS);
    transform().SetLocalScale({STAR_5_SCALE, STAR_5_SCALE, STAR_5_SCALE});
}
void MenuOnlineStarViewer::Star6Object::Init() {
    m_starType = StarType::STAR_6;
    BaseStarObject::Init();
    transform().SetLocalPosition(STAR_6_POS);
    transform().SetLocalScale({-1.0f, 1.0f, 1.0f});
}
void MenuOnlineStarViewer::Star7Object::Init() {
    m_starType = StarType::STAR_7;
    BaseStarObject::Init();
    m_spStar->transform().SetLocalAngles({0.0f, 0.0f, STAR_7_TILT});
}
void MenuOnlineStarViewer::Star7Object::OnFrame() {
    BaseStarObject::OnFrame();
    double turns = Angle() / (2.0 * std::numbers::pi);
    transform().SetLocalAngles({0.0f, 0.0f, static_cast<float>(-360.0 * (turns - std::floor(turns)))});
}

}  // namespace game
