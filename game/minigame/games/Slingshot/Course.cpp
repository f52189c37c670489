/*
 * Draws the slingshot's world: scenery, castle, sling, figures and a small map. Build has to come
 * first, since it sets the stage, the face and the place that the other methods draw with. Most of
 * these take a place in course units, make their picture when it is first needed and only move it
 * afterwards. What moves by itself, such as clouds, arms, the loose pad and the landing mark,
 * advances in Idle, which expects one call a step. ResetSling makes the sling ready for another
 * shot and leaves the scenery alone.
 */
#include "game/minigame/games/Slingshot/Course.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "game/core/Chance.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"

namespace game::slingshot {
namespace {

// In course units, which Paper converts for drawing. Sky and ground are 12300 wide around a middle
// of 5050.
constexpr float LEFT_END = -1100.0f, RIGHT_END = 11200.0f;
// The sky reaches from HORIZON to SPACE, 5040 high. Hills, trees, bushes and ground hang on
// HORIZON too, so they move with it.
constexpr float HORIZON = -440.0f, SPACE = 4600.0f;
// The order counts: DrawBands puts the band of the first prong behind the flyer and that of the
// second in front.
constexpr Vec2 PRONGS[] = {REST + Vec2{190, 30}, REST + Vec2{110, 30}};
constexpr float MAP_Y = 1167.0f, MAP_SCALE = 0.1f;

// What covers what.
enum Layers : int {
    // Some gaps are taken: GROUND + 1 by the ground's pictures, FORK + 1 by the face in the star,
    // STONE + 1 by the bushes at the castle, FLYER - 2 and FLYER - 1 by wind, halo and trace, ARMS
    // + 1 by the palm, DUST + 1 by the shoe. A new layer has to keep clear of them.
    SKY,
    STARS,
    ALOFT,
    HILLS,
    GROUND = 4,
    TREES = 6,
    BUSHES = 7,
    BACK_BAND = 8,
    CLOUDS = 9,
    FORK = 10,
    BEHIND = 11,  // and three more
    BALCONY = 14,
    STONE = 15,
    ROMEO = 20,
    FLYER = 66,  // and three more
    FRONT_BAND = 71,
    PAD = 72,
    ARMS = 73,
    DUST = 75
};

struct SceneryRow {
    // Width and height are scales, not sizes: the course multiplies them by 1.5 and the map by
    // 0.15, a tenth as MAP_SCALE demands. The lift is subtracted from HORIZON, so a larger one
    // sets the hill lower.
    float x, lift, width, height;
};
constexpr SceneryRow HILL_ROWS[] = {{-500, 0, 1, 0.8f},    {900, 5, 0.6f, 0.5f},  {1640, 0, 1, 0.9f},
                                    {2000, 0, 0.7f, 0.7f}, {3050, 0, 1.1f, 0.8f}, {4000, 5, 0.8f, 0.6f},
                                    {4900, 0, 1, 1},       {6100, 0, 0.9f, 0.7f}, {7500, 5, 1.1f, 0.9f},
                                    {8800, 10, 1, 1}};
// At their spacings of 430 and 240 the last tree stands near 9290 and the last bush near 9140.
constexpr int32_t TREE_COUNT = 24, BUSH_COUNT = 42;

// Who is up there already: every flight passes somebody.
struct AloftRow {
    std::string_view picture;
    float x, y, scale;
};
constexpr AloftRow ALOFT_ROWS[] = {
    {"gulls", 1700, 1000, 1},      {"cloud", 2050, 1500, 1.3f},   {"balloon", 2450, 900, 0.8f},
    {"gulls", 2750, 1650, 1.1f},   {"cloud", 3250, 1250, 1.2f},   {"balloon", 3650, 1720, 1},
    {"moon", 4150, 2420, 1.3f},    {"gulls", 4350, 1250, 1.1f},   {"cloud", 4800, 1800, 1.4f},
    {"balloon", 5350, 1380, 0.9f}, {"gulls", 5900, 1000, 1},      {"cloud", 6300, 1650, 1.3f},
    {"gulls", 7000, 1300, 1.1f},   {"balloon", 7900, 1100, 0.8f}, {"cloud", 8500, 1500, 1.2f},
    {"gulls", 9100, 1050, 1},      {"balloon", 9900, 1500, 1}};

// The player as Juliet, and the butler as himself.
constexpr HeadPose POSES[] = {{"stand", {0, -40}},
                              {"sling", {0, -40}},
                              {"fly_1", {0, -40}},
                              {"fly_2", {0, -40}},
                              {"happy", {0, -40}, 0, "glad"},
                              {"reach", {0, -40}, 0, "glad"},
                              {"shock", {0, -40}, 0, "sweat"},
                              {"couple", {-71, -20}, 4, "glad"}};
constexpr PlayerFigure::Facts JULIET{
    .body = "AtlasSlingshot/juliet_", .hat = "AtlasSlingshot/wig", .poses = POSES, .face = 108.0f};
constexpr PlayerFigure::Facts BUTLER{.body = "AtlasSlingshot/butler_"};

// For bare names only. The body and hat in a figure's facts carry the atlas already and must not
// pass through here.
std::string Picture(std::string_view name) { return "AtlasSlingshot/" + std::string(name); }
// On the small map. It has no room for the height of a flight, so what is above the castle lies closer.
Vec3 MapPlace(Vec2 at) {
    constexpr float TOWERS = 250.0f, ROOM = 70.0f;
    // Up to 250 the height is simply scaled; what is above is squeezed into less than 70. A height
    // of 1250 gives -50 - 25 - 70 * 1000 / 2000 = -110, and no height gets beyond -145.
    const float above = std::max(at.y - TOWERS, 0.0f);
    return {at.x * MAP_SCALE - 32.5f,
            -50.0f - std::min(at.y, TOWERS) * MAP_SCALE - ROOM * above / (above + 1000.0f), 0.0f};
}

}  // namespace

void Course::Build(Stage& stage, int32_t place, std::shared_ptr<const Texture> face) {
    *this = Course();
    m_face = std::move(face);
    m_stage = &stage;
    m_camera = StageView(stage);
    m_place = static_cast<float>(place);
    stage.setBackColor(Color::Rgb(0x2D1197));
    GameObject& course = stage.game();
    DrawScenery(course);

    drawZoomImage(course, Picture("sling_base"),
                  {.at = {1500, 1207}, .pivot = Pivot::BOTTOM, .order = STONE});
    drawZoomImage(course, Picture("sling_fork"), {.at = {1500, 757}, .order = FORK});
    const float castle = m_place + CASTLE;
    drawZoomImage(course, Picture("castle"),
                  {.at = Paper({castle + 219, CASTLE_Y}), .pivot = Pivot::BOTTOM, .order = STONE});
    drawZoomImage(course, Picture("balcony"),
                  {.at = Paper({castle - 850, CASTLE_Y + 60}), .pivot = Pivot::BOTTOM, .order = BALCONY});
    // Thirteen bushes, 200 apart, from 1330 before the castle's place to 1070 behind it. The sine
    // varies their scale between 1.3 and 2.1, alike in each build.
    for (int32_t i = 0; i < 13; ++i) {  // at the castle's foot
        const auto at = static_cast<float>(i);
        const float scale = 1.7f + 0.4f * std::sin(at * 2.1f);
        drawZoomImage(course, Picture("bush"),
                      {.at = Paper({castle - 1330 + 200 * at, CASTLE_Y - 30}),
                       .pivot = Pivot::BOTTOM,
                       .scale = {scale, scale},
                       .order = STONE + 1});
    }
    m_romeo = drawZoomImage(course, Picture("romeo_stand"), {.at = Paper(Romeo()), .order = ROMEO});
    // Draws the bands and the pad for the first time; the removals in it find nothing yet.
    ResetSling();
    DrawMap();
    Look(SLING_VIEW);
}

void Course::DrawScenery(GameObject& course) {
    const float middle = (LEFT_END + RIGHT_END) * 0.5f, width = RIGHT_END - LEFT_END;
    makeGrad(course,
             std::array{Color::Rgb(0x2D1197), Color::Rgb(0x085FAC), Color::Rgb(0x2C93E0),
                        Color::Rgb(0x8FE3FF), Color::Rgb(0xFFF3D6)},
             false,
             {.at = Paper({middle, HORIZON}),
              .pivot = Pivot::BOTTOM,
              .size = {width, SPACE - HORIZON},
              .order = SKY},
             std::array{0.0f, 0.325f, 0.55f, 0.775f, 1.0f});
    drawFlatPanel(
        course, Picture("stars"),
        {.at = Paper({middle, 2250}), .pivot = Pivot::BOTTOM, .size = {width, SPACE - 2250}, .order = STARS});
    for (const AloftRow& row : ALOFT_ROWS)
        drawZoomImage(course, Picture(row.picture),
                      {.at = Paper({row.x, row.y}), .scale = {row.scale, row.scale}, .order = ALOFT});
    for (const SceneryRow& row : HILL_ROWS)
        drawZoomImage(course, Picture("hill"),
                      {.at = Paper({row.x, HORIZON - row.lift}),
                       .pivot = Pivot::BOTTOM,
                       .scale = {row.width * 1.5f, row.height * 1.5f},
                       .order = HILLS});
    makeGrad(course, std::array{Color::Rgb(0x8BE36B), Color::Rgb(0x4CC46A), Color::Rgb(0x1F7D52)}, false,
             {.at = Paper({middle, HORIZON}), .pivot = Pivot::TOP, .size = {width, 1500}, .order = GROUND});
    // The pictures hang by their left corner, so the row starts exactly at LEFT_END; the last of
    // its 31 begins at 10900 and has to reach RIGHT_END.
    for (float x = LEFT_END; x < RIGHT_END; x += 400.0f)
        drawZoomImage(course, Picture("ground"),
                      {.at = Paper({x, HORIZON + 12}), .pivot = Pivot::TOP_LEFT, .order = GROUND + 1});
    for (int32_t i = 0; i < TREE_COUNT; ++i) {
        const auto at = static_cast<float>(i);
        // Sines of the index instead of chance: the wood looks irregular, yet it is the same
        // whenever it is built.
        const float scale = 1.3f + 0.35f * std::sin(at * 2.3f);
        drawZoomImage(course, Picture("tree"),
                      {.at = Paper({-600 + 430 * at + 120 * std::sin(at * 1.7f), HORIZON - 10}),
                       .pivot = Pivot::BOTTOM,
                       .scale = {scale, scale},
                       .order = TREES});
    }
    for (int32_t i = 0; i < BUSH_COUNT; ++i) {
        const auto at = static_cast<float>(i);
        const float scale = 1.1f + 0.4f * std::sin(at * 1.9f);
        drawZoomImage(course, Picture("bush"),
                      {.at = Paper({-700 + 240 * at + 70 * std::sin(at * 2.9f), HORIZON - 22}),
                       .pivot = Pivot::BOTTOM,
                       .scale = {scale, scale},
                       .order = BUSHES});
    }
    // Only the clouds are left to chance. They start in stretches of 880, each shifted by up to
    // 300, between 400 and 800 high, and drift 0.5 to 1.5 a step.
    Random& chance = Chance();
    for (size_t i = 0; i < m_clouds.size(); ++i) {
        Cloud& cloud = m_clouds[i];
        cloud.at = {880.0f * static_cast<float>(i) + chance.Float(0, 300) - 375.0f,
                    800.0f - chance.Float(0, 400)};
        cloud.speed = 0.5f + chance.Float(0, 1);
        cloud.picture = drawZoomImage(course, Picture("cloud"),
                                      {.at = Paper(cloud.at), .pivot = Pivot::BOTTOM, .order = CLOUDS});
    }
}

void Course::Idle() {
    // Also the clock for the beating wings in Flap and the trembling hands in StretchArm; both
    // stand still without Idle.
    ++m_step;
    for (const bool isRomeo : {false, true}) StretchArm(isRomeo);
    for (Cloud& cloud : m_clouds) {
        cloud.at.x += cloud.speed;
        // Comes in again at the left, 8900 back, so the same few clouds serve for good.
        if (cloud.at.x > 8425.0f) cloud.at.x = -475.0f;
        setObjectPos(cloud.picture->gameObject(), Paper(cloud.at));
    }
    // The pad moves first and changes its speed afterwards: a hundredth of the sideways speed is
    // lost and 0.4 of the upward one, each step. It is removed at -520, which is below the horizon
    // at -440.
    if (m_isPadLoose) {
        m_padAt += m_padSpeed;
        m_padSpeed = {m_padSpeed.x * 0.99f, m_padSpeed.y - 0.4f};
        m_padAngle -= 20.0f;
        setObjectPos(m_pad->gameObject(), Paper(m_padAt));
        m_pad->transform().SetLocalAngles({0, 0, m_padAngle});
        if (m_padAt.y < -520.0f) {
            Remove(m_pad);
            m_isPadLoose = false;
        }
    }
    if (m_landing && m_pulse > 0) {
        // Counts down from 29, so the mark starts at 1 + 1.5 * (84.1 - 29) / 60 = 2.38 times its
        // size, passes 1 at 10, dips to 0.94 at 5 and ends at exactly 1.
        const auto rest = static_cast<float>(--m_pulse);
        const float scale = 1.0f + 1.5f * (0.1f * rest * rest - rest) / 60.0f;
        m_landing->transform().SetLocalScale({scale, scale, 1});
    }
    m_camera.Step();
    setObjectPos(*m_map, {0, MAP_Y + m_stage->margins().y, 0});  // at the lower edge, however it is turned
}

// ---------------------------------------------------------------------------------------------------------
// The figures

const PlayerFigure::Facts& Course::Flyer() const { return m_isButler ? BUTLER : JULIET; }

// Whether Juliet or the butler flies is settled when the figure is made. A change of m_isButler
// therefore shows only after RemoveFlyer or ResetSling. Wind, halo and the larger scale that Flap
// left are undone here.
void Course::ShowFlyer(std::string_view pose, Vec2 at, float angle) {
    if (m_flyer)
        m_flyer.Pose(pose);
    else
        m_flyer = PlayerFigure(m_stage->game(), Flyer(), m_face, pose, {.order = FLYER});
    Remove(m_wind);
    Remove(m_halo);
    m_flyer.gameObject().transform().SetLocalScale({1, 1, 1});
    MoveFlyer(at, angle);
}

void Course::MoveFlyer(Vec2 at, float angle) {
    if (!m_flyer) return;
    setObjectPos(m_flyer.gameObject(), Paper(at));
    m_flyer.gameObject().transform().SetLocalAngles({0, 0, angle});
}

// Larger than on the ground, or she would be lost in the sky.
void Course::Flap() {
    constexpr float LARGE = 1.3f;
    constexpr int32_t EVERY = 5;
    // Needs a figure from ShowFlyer; there is no check here as there is in MoveFlyer.
    GameObject& flyer = m_flyer.gameObject();
    if (!m_wind) {
        m_wind =
            drawZoomImage(flyer, Picture("wind"), {.at = {0, 80}, .pivot = Pivot::TOP, .order = FLYER - 2});
        m_halo = drawZoomImage(flyer, std::string(Flyer().body) + "halo", {.order = FLYER - 1});
    }
    // Steps 0 to 4 show the first picture and 5 to 9 the second, so a full beat takes ten steps.
    // The wind is mirrored and flattened with it.
    const bool isUp = m_step / EVERY % 2 == 0;
    m_flyer.Pose(isUp ? "fly_1" : "fly_2");
    flyer.transform().SetLocalScale({LARGE, LARGE, 1});
    m_wind->transform().SetLocalScale({isUp ? 1.0f : -1.0f, isUp ? 1.0f : 0.8f, 1});
}

void Course::OrderFlyer(bool isInFront) {
    // At BEHIND the flyer is still in front of the fork, but the castle, drawn at STONE, covers
    // it.
    if (m_flyer) m_flyer.SetOrder(isInFront ? FLYER : BEHIND);
}

void Course::RemoveFlyer() { m_flyer.Remove(); }
void Course::RemoveRomeo() { Remove(m_romeo); }

// Does nothing once Romeo has been removed; only Build brings him back.
void Course::PoseRomeo(std::string_view pose) {
    if (m_romeo) swapSRSprite(*m_romeo, Picture("romeo_" + std::string(pose)));
}

void Course::MoveRomeo(Vec2 at, float angle) {
    if (!m_romeo) return;
    setObjectPos(m_romeo->gameObject(), Paper(at));
    m_romeo->transform().SetLocalAngles({0, 0, angle});
}

// Sets the goal only. StretchArm follows it from Idle, and a goal of 0 draws the arm in.
void Course::ReachOut(bool isRomeo, float part) { m_arms[isRomeo ? 1 : 0].goal = part; }

void Course::StretchArm(bool isRomeo) {
    constexpr float GAP = 62.0f, TREMBLES = 7.0f;  // from the hand to the middle; up and down
    constexpr Vec2 SHOULDER{20, 18};
    Arm& arm = m_arms[isRomeo ? 1 : 0];
    arm.part = chuPos(arm.part, arm.goal, 0.12f);
    // An arm on its way back vanishes below 0.05, so no stump stays at the shoulder. It vanishes
    // too as soon as either of the two is gone, since its length depends on both.
    if (!m_flyer || !m_romeo || (arm.goal == 0.0f && arm.part < 0.05f)) {
        Remove(arm.sleeve);
        Remove(arm.hand);
        return;
    }
    // Juliet reaches to the right and Romeo to the left, which takes for granted that she is on
    // his left.
    const float side = isRomeo ? -1.0f : 1.0f;
    if (!arm.sleeve) {
        arm.sleeve = drawZoomImage(m_stage->game(), Picture(isRomeo ? "sleeve_romeo" : "sleeve_juliet"),
                                   {.pivot = Pivot::LEFT, .order = ARMS});
        arm.hand = drawZoomImage(m_stage->game(), Picture("palm"), {.scale = {side, 1}, .order = ARMS + 1});
    }
    // These places are read from drawn objects, so unlike course units they do not go through
    // Paper again.
    const Vec3 own = objectPos(isRomeo ? m_romeo->gameObject() : m_flyer.gameObject());
    const Vec3 other = objectPos(isRomeo ? m_flyer.gameObject() : m_romeo->gameObject());
    const Vec2 shoulder{own.x + SHOULDER.x * side, own.y + SHOULDER.y};
    // Each arm covers half the distance less the shoulder and the gap: at 400 apart, 200 - 20 - 62
    // = 118. Stretched in full, each hand stops 62 short of the middle. The floor of 10 keeps the
    // sleeve from turning inside out when they are close.
    const float length = std::max(std::abs(other.x - own.x) * 0.5f - SHOULDER.x - GAP, 10.0f);
    const Vec2 hand = shoulder + Vec2{side * length * arm.part,
                                      TREMBLES * std::sin(static_cast<float>(m_step) * 0.8f) * arm.part};
    spanImage(*arm.sleeve, shoulder, hand, 120);
    setObjectPos(arm.hand->gameObject(), Vec3(hand));
}

void Course::ShowHeart(Vec2 at, bool isBroken, float scale) {
    const std::string picture = Picture(isBroken ? "heart_broken" : "heart_whole");
    if (!m_heart) m_heart = drawZoomImage(m_stage->game(), picture, {.order = DUST});
    // Swapped at each call, so that a whole heart already on show can break.
    swapSRSprite(*m_heart, picture);
    setObjectPos(m_heart->gameObject(), Paper(at));
    m_heart->transform().SetLocalScale({scale, scale, 1});
}

void Course::ShowCouple(Vec2 at, float scale) {
    // Juliet, whoever has been flying.
    if (!m_couple) m_couple = PlayerFigure(m_stage->game(), JULIET, m_face, "couple", {.order = FLYER});
    setObjectPos(m_couple.gameObject(), Paper(at));
    // What is gained in width is lost in height: 1.2 wide is 0.8 high, and 1 is undistorted. The
    // scale has to stay below 2.
    m_couple.gameObject().transform().SetLocalScale({scale, 2.0f - scale, 1});
}

// ---------------------------------------------------------------------------------------------------------
// The sling

void Course::DrawBands(Vec2 flyer) {
    const Vec2 pad = flyer - Vec2{30, 20};
    // Measured from a point 150 to the right of REST. The bands thin beyond 140: at 280 they have
    // half their width, and from about 311 on they keep 0.45 of it.
    const float stretch = std::hypot(flyer.x - REST.x - 150, flyer.y - REST.y);
    for (size_t i = 0; i < m_bands.size(); ++i) {
        const Vec2 way = pad - PRONGS[i];
        if (!m_bands[i])
            m_bands[i] = drawZoomMono(
                m_stage->game(),
                {.size = {16, 64}, .color = Color::Rgb(0x8C2800), .order = i == 0 ? BACK_BAND : FRONT_BAND});
        // A band is a bar 64 long, centred between prong and pad. Its length is therefore scaled
        // by the distance over 64, and the 90 degrees are taken off because the bar stands upright
        // when it is not turned.
        setObjectPos(m_bands[i]->gameObject(), Paper((pad + PRONGS[i]) * 0.5f));
        m_bands[i]->transform().SetLocalScale({stretch > 140.0f ? std::max(140.0f / stretch, 0.45f) : 1.0f,
                                               std::hypot(way.x, way.y) / 64.0f, 1});
        m_bands[i]->transform().SetLocalAngles({0, 0, std::atan2(way.y, way.x) * 180.0f / PI - 90.0f});
    }
    if (!m_pad) m_pad = drawZoomImage(m_stage->game(), Picture("pad"), {.order = PAD});
    setObjectPos(m_pad->gameObject(), Paper(pad));
    // Kept for LetGo, after which Idle moves the pad on from here.
    m_padAt = pad;
}

// The pad itself stays and flies on in Idle, so DrawBands must have made it before.
void Course::LetGo(Vec2 speed) {
    for (Ref<SpriteRenderer>& band : m_bands) Remove(band);
    m_padSpeed = speed;
    m_padAngle = 0.0f;
    m_isPadLoose = true;
}

// Heart, couple, star, shoe, trace and the marks on the map are not touched; they have to be dealt
// with on their own.
void Course::ResetSling() {
    for (Ref<SpriteRenderer>& band : m_bands) Remove(band);
    Remove(m_pad);
    m_flyer.Remove();
    Remove(m_hole);
    Remove(m_stuck);
    Remove(m_dust);
    m_isPadLoose = false;
    // The pad comes to lie at REST + (50, 0). The stretch is about 73 there, so the bands have
    // their full width.
    DrawBands(REST + Vec2{80, 20});
    Look(SLING_VIEW);
}

// ---------------------------------------------------------------------------------------------------------
// What is left of somebody

void Course::LeaveTrace(Vec2 at) {
    // There is one trace at a time; a new one takes the place of the last.
    Remove(m_trace);
    m_trace = drawZoomImage(m_stage->game(), Picture("butler_sling"),
                            {.at = Paper(at), .color = {1, 1, 1, 0.4f}, .order = FLYER - 1});
}

void Course::ShowStuck(std::string_view who, Vec2 at, bool isInWall, float wriggle) {
    // A given name needs its underscore, since "stuck" is simply appended: "butler_" becomes
    // "AtlasSlingshot/butler_stuck". With no name it is whoever flies.
    const std::string stuck = who.empty() ? std::string(Flyer().body) : Picture(who);
    // Name and place count only in the first call; later ones just turn the body, until ResetSling
    // clears both pictures. The wall has to be given each time, as the angle is reckoned afresh.
    if (!m_hole) {
        m_hole = drawZoomImage(m_stage->game(), Picture("hole"),
                               {.at = Paper(at), .angles = {0, 0, isInWall ? 90.0f : 0.0f}, .order = FLYER});
        m_stuck = drawZoomImage(m_stage->game(), stuck + "stuck",
                                {.at = Paper(at), .pivot = Pivot::BOTTOM, .order = FLYER + 1});
    }
    m_stuck->transform().SetLocalAngles({0, 0, (isInWall ? 90.0f : 0.0f) + wriggle});
}

void Course::ShowShoe(Vec2 at, float angle) {
    if (!m_shoe) {
        m_shoe = drawZoomImage(m_stage->game(), Picture("shoe"), {.scale = {1.2f, 1.2f}, .order = DUST + 1});
        // Changes the body that ShowStuck made, so that has to come first. RemoveShoe does not put
        // the shoe back on her.
        swapSRSprite(*m_stuck, Picture("juliet_barefoot"));
    }
    setObjectPos(m_shoe->gameObject(), Paper(at));
    m_shoe->transform().SetLocalAngles({0, 0, angle});
}

void Course::RemoveShoe() { Remove(m_shoe); }

void Course::ShowDust(Vec2 at, int32_t step) {
    // The caller counts the steps; it has to go on to 40, or the dust stays.
    if (step >= 40) return Remove(m_dust);
    if (!m_dust) m_dust = drawZoomImage(m_stage->game(), Picture("dust"), {.order = DUST});
    // The root makes the cloud burst out and then slow down: at step 10 it is already 1.4, halfway
    // from 0.6 to 2.2. It is opaque until step 20 and fades from there, to a half at step 30.
    const float part = static_cast<float>(step) / 40.0f, scale = 0.6f + 1.6f * std::sqrt(part);
    setObjectPos(m_dust->gameObject(), Paper(at));
    m_dust->transform().SetLocalScale({scale, scale, 1});
    m_dust->SetColor({1, 1, 1, std::min(1.0f, 2.0f - 2.0f * part)});
}

void Course::ShowStar(Vec2 at, float scale, float angle) {
    if (!m_star) {  // one knows her
        m_star = drawZoomImage(m_stage->game(), Picture("star"), {.order = FORK});
        // The face is a child of the star, so it moves, turns and grows with it.
        drawFace(m_star->gameObject(), m_face, {.at = {0, 6}, .size = {58, 58}, .order = FORK + 1});
    }
    setObjectPos(m_star->gameObject(), Paper(at));
    m_star->transform().SetLocalScale({scale, scale, 1});
    m_star->transform().SetLocalAngles({0, 0, angle});
}

// ---------------------------------------------------------------------------------------------------------
// The small map

void Course::DrawMap() {
    // The map hangs on the interface, not on the course, so the camera leaves it where it is. Its
    // orders run from -66 for the backing to -53 for the flyer's marker, and a new piece has to
    // fit in between.
    m_map = makeGameObject(m_stage->ui(), "map");
    drawZoomMono(*m_map,
                 {.at = {375, -70}, .size = {1400, 148}, .color = Color::Rgb(0x2B1740), .order = -66});
    makeGrad(*m_map, std::array{Color::Rgb(0x2C93E0), Color::Rgb(0x8FE3FF)}, false,
             {.at = {375, -2}, .pivot = Pivot::BOTTOM, .size = {1400, 136}, .order = -65});
    drawZoomMono(*m_map, {.at = {375, -6},
                          .pivot = Pivot::TOP,
                          .size = {1400, 200},
                          .color = Color::Rgb(0x4CC46A),
                          .order = -59});
    drawFlatPanel(*m_map, Picture("road"),
                  {.at = {375, 4}, .pivot = Pivot::TOP, .size = {1600, 150}, .order = -58});
    drawZoomImage(*m_map, Picture("coach"), {.at = {590, 76}, .order = -57});
    // Small enough for Romeo to stand beside the bomb, not behind it.
    m_land = makeGameObject(*m_map, "land");
    m_land->transform().SetLocalScale({0.82f, 0.82f, 1});
    for (const SceneryRow& row : HILL_ROWS)
        drawZoomImage(*m_land, Picture("hill"),
                      {.at = {row.x * MAP_SCALE, -5},
                       .pivot = Pivot::BOTTOM,
                       .scale = {row.width * 0.15f, row.height * 0.15f},
                       .order = -62});
    // The castle uses the same scale and shift of -32.5 as MapPlace; if one changes, the other
    // must too, or a marker would miss the castle. The sling has a shift of its own.
    const float sling = REST.x * MAP_SCALE - 20.0f, castle = (m_place + CASTLE) * MAP_SCALE - 32.5f;
    const auto stand = [this](std::string_view picture, Vec2 at, Order order, float scale = 0.1f) {
        drawZoomImage(*m_land, Picture(picture),
                      {.at = Vec3(at), .pivot = Pivot::BOTTOM, .scale = {scale, scale}, .order = order});
    };
    stand("sling_base", {sling, 0}, -55);
    stand("sling_fork", {sling, -28}, -56);
    stand("balcony", {castle - 85, 0}, -56);
    stand("castle", {castle + 22, 0}, -55);
    // Nearly twice the scale of the buildings, at which he would hardly be seen.
    stand("romeo_stand", {m_place * MAP_SCALE - 32.5f, -64}, -54, 0.18f);
    ShowMap(false);
}

void Course::ShowMap(bool isShown) { m_map->SetActive(isShown); }

void Course::MarkFlyer(Vec2 at, float angle) {
    // Like the flyer, the marker keeps the person it was made with until RemoveMarker. It is a
    // child of m_land, so the scale of 0.82 applies to it as to the castle.
    if (!m_marker)
        m_marker = PlayerFigure(*m_land, Flyer(), m_face, "fly_1", {.scale = {0.25f, 0.25f}, .order = -53});
    setObjectPos(m_marker.gameObject(), MapPlace(at));
    m_marker.gameObject().transform().SetLocalAngles({0, 0, angle});
}

void Course::MarkLanding(Vec2 at) {
    Remove(m_landing);
    m_landing =
        drawZoomImage(*m_land, Picture("butler_stand"),
                      {.at = MapPlace(at), .size = {52, 40}, .order = -54, .part = Rect{20, 0, 140, 108}});
    // Starts the pulse, which Idle plays over the next 30 steps.
    m_pulse = 30;
}

void Course::RemoveMarker() { m_marker.Remove(); }

}  // namespace game::slingshot
