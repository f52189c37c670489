/*
 * Fills the sky of the online page with seven planets and a grid of 80 small stars. Init creates
 * them all, and SetBasePos then gives the planets the middle they circle. A star's type is its
 * index into LOOKS, which decides whether it circles, dances or stands still. StartAnime and
 * StopAnime switch only the dances; the circling is worked out from the game clock in OnFrame,
 * whether the dances are on or off.
 */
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

// What circles keeps its tilted side towards the middle; what has no time of its own stands still.
struct Look {
    std::string_view sprite;
    float distance = 0.0f;
    // Zero also keeps OnFrame from dividing by it.
    double time = 0.0;  // seconds a turn
    float tilt = 0.0f;  // turns with its circle and doesn't dance
    // OnFrame overwrites the place of a star that circles, so this one lasts only where time is
    // zero. A negative x in the scale mirrors the picture.
    Vec3 place = {}, scale = {1.0f, 1.0f, 1.0f};
};
// The order must match the values of StarType: entry 0 is the small star, entry 5 is STAR_5.
constexpr Look LOOKS[] = {
    {"bg_kira_1"},
    {"bg_planet01", 650, 115},
    {"bg_planet02", 600, 95},
    {"bg_planet03", 550, 75},
    {"bg_planet04", 500, 65},
    {.sprite = "bg_planet05", .place = {120, 225}, .scale = {0.7f, 0.7f, 0.7f}},
    {.sprite = "bg_planet06", .place = {-285, -355}, .scale = {-1.0f, 1.0f, 1.0f}},
    {"bg_planet07", 575, 15, -77.0f},
};

}  // namespace

template <class Star>
MenuOnlineStarViewer::BaseStarObject* MenuOnlineStarViewer::CreateStar(std::string name,
                                                                       BaseStarObject::StarType type) {
    Star* star = Util::CreateObject<Star>(&gameObject(), std::move(name));
    // Init isn't virtual. Called through Star, it reaches the version of StarMobObject, which adds
    // the random size.
    star->Init(type);
    return star;
}

void MenuOnlineStarViewer::Init() {
    // SetDepth passes the planets on in this order, with 7 ahead of 5 and 6.
    for (int32_t number : {1, 2, 3, 4, 7, 5, 6})
        m_uniqueStars.push_back(CreateStar<BaseStarObject>("Star" + std::to_string(number),
                                                           static_cast<BaseStarObject::StarType>(number)));

    // One in every cell of a grid over the screen, a little beyond both sides.
    int32_t width = BaseSceneController::ViewWidth() + STAR_POS_MARGIN_X;
    int32_t height = BaseSceneController::ViewHeight();
    auto left = static_cast<float>(-(width / 2)), bottom = static_cast<float>(-(height / 2));
    // Whole-number division: a width of 800 gives columns of 100, and a height of 1334 gives rows
    // of 133, with 4 units left over at the top.
    auto columnWidth = static_cast<float>(width / STAR_ROW_NUM);
    auto rowHeight = static_cast<float>(height / STAR_COLUMN_NUM);
    for (int32_t i = 0; i < STAR_ROW_NUM * STAR_COLUMN_NUM; ++i) {
        BaseStarObject* star = CreateStar<StarMobObject>("StarMob", BaseStarObject::StarType::MOB);
        // STAR_ROW_NUM is the length of a row, so it serves both: star 19 lands in column 3 of row
        // 2.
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

void MenuOnlineStarViewer::BaseStarObject::Init(StarType type) {
    m_starType = type;
    const Look& look = LOOKS[static_cast<std::size_t>(type)];
    // Shifts the star along its circle: 30 seconds on a turn of 75 put it 0.4 of a turn ahead.
    m_randamTime = Chance().Float(0.0f, TIME_RANDAM_RANGE);
    m_spStar = CommonSprite::Create(gameObject(), "UI", look.sprite);
    m_spStar->transform().SetLocalAngles({0.0f, 0.0f, look.tilt});
    transform().SetLocalPosition(look.place);
    transform().SetLocalScale(look.scale);
    // A tilted star gets no animator, since OnFrame sets its angle itself. StartAnime and
    // StopAnime test for that.
    if (look.tilt != 0.0f) return;
    m_animator = gameObject().AddComponent<Animator>();
    m_animator->SetStates(BaseSceneController::LoadResAnimetor(ANIMATOR_DIR, "star_obj_con"));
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

void MenuOnlineStarViewer::BaseStarObject::OnFrame() {
    const Look& look = LOOKS[static_cast<std::size_t>(m_starType)];
    if (look.time == 0.0) return;
    // Taken from the clock and not added up frame by frame, so slow frames cause no drift. After a
    // quarter turn the star is straight below the middle: it goes clockwise.
    const double turns = (Time::Game() + static_cast<double>(m_randamTime)) / look.time;
    const double angle = 2.0 * std::numbers::pi * turns;
    transform().SetLocalPosition(m_basePos + Vec3{static_cast<float>(std::cos(angle)) * look.distance,
                                                  static_cast<float>(-std::sin(angle)) * look.distance});
    // The tilt sits on the sprite below this transform, so the two angles add up. At 2.25 turns
    // this gives -90 degrees.
    if (look.tilt != 0.0f)
        transform().SetLocalAngles({0.0f, 0.0f, static_cast<float>(-360.0 * (turns - std::floor(turns)))});
}

void MenuOnlineStarViewer::StarMobObject::Init(StarType type) {
    BaseStarObject::Init(type);
    // Must follow the base Init, which sets the scale from the table.
    transform().SetLocalScale(Scale(Chance().Float(MIN_SCALE, MAX_SCALE)));
}

void MenuOnlineStarViewer::StarMobObject::StartAnime() {
    // One draw picks both the clip and the alpha to start from. The small star has no tilt, so its
    // animator exists and needs no test.
    bool isDark = Chance().Bool();
    m_animator->SetEnabled(true);
    m_animator->Play(isDark ? "dance_mob_2" : "dance_mob_1");
    m_spStar->SetAlpha(isDark ? 0.0f : 1.0f);
}

}  // namespace game
