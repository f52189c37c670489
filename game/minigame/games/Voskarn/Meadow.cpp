/*
 * Draws an archery scene on a stage and keeps it moving: the meadow, an archer with a bow that
 * bends, the arrow, and the two figures with the apple. Build has to come first, since it sets the
 * stage and the course that the other methods read. Those methods mostly create, replace or remove
 * pictures, while Idle, called once for each step, moves on whatever is present at the time. A
 * picture's pointer thus often serves as the switch for its animation.
 */
#include "game/minigame/games/Voskarn/Meadow.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "game/core/Chance.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/sound/SoundManager.h"

namespace game::voskarn {
namespace {

// Y grows downwards here, so the horizon at 1099 lies above the tree's foot at 1230. The two ends
// bound the sky and the ground, and the clouds wrap round between them.
constexpr float HORIZON_Y = 1099.0f, LEFT_END = -700.0f, RIGHT_END = 3600.0f;
constexpr Vec2 TREE{2600.0f, 1230.0f};
// Distances along the arrow, counted from the point about which the bow turns. The string rests at
// 118, so a draw of 50 brings the nock back to 68.
constexpr float BOW_AT = 160.0f, BOW_GRIP = 16.0f, STRING_AT = 118.0f, STRING_HALF = 174.0f,
                ARROW_LENGTH = 346.0f;
constexpr float FACE_SIZE = 128.0f;

// What covers what.
enum Layers : int {
    // The gaps between the values are used: the grass lies at GROUND + 1, and the arm that holds
    // the bow at STRING - 1.
    SKY,
    THUNDERHEAD,
    CLOUDS,
    HILLS,
    FAR_TREES,
    GROUND = 10,
    BUSHES = 12,
    TRUNK = 20,
    CROWN = 22,
    TREE_APPLES = 24,
    BEHIND_TARGET = Meadow::BEHIND_CAST + 1,
    PILLARS = 65,
    ARCHER = 70,
    FACE,
    HAT,
    PULL_ARM,
    STRING = 75,
    NOCKED,
    BOW,
    FIST,
    TARGET = 80,
    STUCK_ARROW = 88,
    APPLE = 89,
    BYSTANDER_ORDER = 90,
    ARROW = 100,
    HAND,
    HIT = 110
};

// The y of a place counts down from the horizon and is where the picture's foot stands: a bush
// with 70 stands at 1169.
struct SceneryRow {
    std::string_view picture;
    Vec2 at;
    float scale;
    Order order;
};
constexpr SceneryRow SCENERY[] = {
    {"hills", {-300, 8}, 1.0f, HILLS},          {"hills", {360, 8}, 1.2f, HILLS},
    {"hills", {1100, 8}, 0.9f, HILLS},          {"hills", {1750, 8}, 1.2f, HILLS},
    {"hills", {2500, 8}, 1.0f, HILLS},          {"hills", {3200, 8}, 1.2f, HILLS},
    {"castle", {1480, 16}, 1.0f, FAR_TREES},    {"bush_tree", {-120, 30}, 0.9f, FAR_TREES},
    {"bush_tree", {130, 34}, 0.7f, FAR_TREES},  {"bush_tree", {640, 30}, 0.8f, FAR_TREES},
    {"bush_tree", {900, 36}, 1.0f, FAR_TREES},  {"bush_tree", {1190, 30}, 0.7f, FAR_TREES},
    {"bush_tree", {1780, 30}, 0.9f, FAR_TREES}, {"bush_tree", {2110, 36}, 0.7f, FAR_TREES},
    {"bush_tree", {2900, 30}, 1.0f, FAR_TREES}, {"bush_tree", {3250, 30}, 0.8f, FAR_TREES},
    {"bush", {20, 70}, 0.9f, BUSHES},           {"bush", {760, 66}, 1.0f, BUSHES},
    {"bush", {1060, 74}, 0.8f, BUSHES},         {"bush", {1640, 70}, 1.0f, BUSHES},
    {"bush", {2050, 70}, 0.8f, BUSHES},         {"bush", {2790, 74}, 1.0f, BUSHES}};
constexpr Vec2 TREE_APPLES_AT[] = {{-300, -960}, {-150, -1120}, {40, -920},
                                   {190, -1090}, {310, -960},   {-20, -1250}};

std::string Picture(std::string_view name) { return "AtlasVoskarn/" + std::string(name); }
// Negated because y runs downwards: a way of {1, -1}, up and to the right, gives 45.
float Degrees(Vec2 way) { return -std::atan2(way.y, way.x) * 180.0f / PI; }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Scenery

void Meadow::Build(Stage& stage, const Course& course, std::shared_ptr<const Texture> face) {
    *this = Meadow();
    // The assignment above has dropped what an earlier build held. Stage, view and course must be
    // set before the drawing that follows, which reads them.
    m_stage = &stage;
    m_view = StageView(stage);
    m_course = course;
    stage.setBackColor(Color::Rgb(0x4FACFE));
    DrawScenery(stage.game());
    for (const bool isTarget : {false, true}) {
        // The pillar reaches 10 units above the height at which its figure is placed, and its foot
        // stays at 1279. For an archerY of 900 the top is 890 and the pillar is 389 high.
        const float top = (isTarget ? course.targetY : course.archerY) - 10.0f;
        makeFreeWindow(stage.game(), Picture("pillar"),
                       {.at = {isTarget ? TARGET_X : ARCHER_X, 1279},
                        .pivot = Pivot::BOTTOM,
                        .size = {260, 1279 - top},
                        .order = PILLARS});
    }
    DrawArcher(stage.game(), std::move(face));
    Cast(false);
    Look(TARGET_VIEW);
}

void Meadow::DrawScenery(GameObject& meadow) {
    const float middle = (LEFT_END + RIGHT_END) * 0.5f, width = RIGHT_END - LEFT_END;
    makeGrad(meadow, std::array{Color::Rgb(0x4FACFE), Color::Rgb(0x71D8FF), Color::Rgb(0xD9FBFF)}, false,
             {.at = {middle, HORIZON_Y + 10}, .pivot = Pivot::BOTTOM, .size = {width, 1800}, .order = SKY});
    for (const float x : {-260.0f, 720.0f, 1750.0f, 2250.0f, 3300.0f})
        drawZoomImage(meadow, "Legacy/thunderhead",
                      {.at = {x, HORIZON_Y}, .pivot = Pivot::BOTTOM, .order = THUNDERHEAD});
    Random& random = Chance();
    for (size_t i = 0; i < m_clouds.size(); ++i) {
        Cloud& cloud = m_clouds[i];
        // One cloud for every 400 units, shifted by up to about 90 either way, so that they are
        // spread over the sky without standing in an even row.
        cloud.at = {400.0f * static_cast<float>(i) + static_cast<float>(random.Int(-90, 90)),
                    static_cast<float>(random.Int(120, 700))};
        cloud.speed = 0.5f + 0.1f * static_cast<float>(random.Int(0, 10));
        const float scale = 0.7f + 0.1f * static_cast<float>(random.Int(0, 3));
        cloud.picture = drawZoomImage(meadow, Picture("cloud"),
                                      {.at = Vec3(cloud.at), .scale = {scale, scale}, .order = CLOUDS});
    }
    for (const SceneryRow& row : SCENERY)
        drawZoomImage(meadow, Picture(row.picture),
                      {.at = {row.at.x, HORIZON_Y + row.at.y},
                       .pivot = Pivot::BOTTOM,
                       .scale = {row.scale, row.scale},
                       .order = row.order});
    makeGrad(meadow, std::array{Color::Rgb(0x8BE86F), Color::Rgb(0x4FC76B), Color::Rgb(0x2FA35A)}, false,
             {.at = {middle, HORIZON_Y}, .pivot = Pivot::TOP, .size = {width, 900}, .order = GROUND});
    // The height is worked out from x and not drawn by chance, so the grass looks the same in each
    // build. At -700 it is 259, which leaves 39 after 110 is taken off twice, so the tuft stands
    // at 1254.
    for (float x = LEFT_END; x < RIGHT_END; x += 270.0f)
        drawZoomImage(meadow, Picture("grass"),
                      {.at = {x, 1215 + std::fmod(std::abs(x) * 0.37f, 110.0f)}, .order = GROUND + 1});

    // Trunk, crown and apples are children of this object, so PlaceTree shakes them all by moving
    // it alone.
    m_tree = makeGameObject(meadow, "tree", Vec3(TREE));
    drawZoomImage(*m_tree, Picture("trunk"), {.pivot = Pivot::BOTTOM, .order = TRUNK});
    drawZoomImage(*m_tree, Picture("crown"), {.at = {0, -1080}, .order = CROWN});
    for (const Vec2 at : TREE_APPLES_AT)
        drawZoomImage(*m_tree, Picture("apple"), {.at = Vec3(at), .order = TREE_APPLES});
}

void Meadow::PlaceTree() {
    const auto step = static_cast<float>(m_shake);
    // The tree swings once in 8 steps, and the swing shrinks with the steps left: at 42 the shift
    // is 4.2, at 10 it is 1.
    const float shift = std::sin(static_cast<float>(m_shake % 8) * PI / 4.0f) * step / 10.0f;
    setObjectPos(*m_tree, {TREE.x + shift, TREE.y, 0});
}

void Meadow::Idle() {
    for (Cloud& cloud : m_clouds) {
        cloud.at.x += cloud.speed;
        // A cloud that has left on the right comes in again on the left, at its old height and
        // speed.
        if (cloud.at.x > RIGHT_END) cloud.at.x = LEFT_END;
        setObjectPos(cloud.picture->gameObject(), Vec3(cloud.at));
    }
    m_view.Step();
    // The new darkness is stored in the same expression that shows it, so the next step goes on
    // from there.
    if (m_night) m_night->SetColor({0.15f, 0.05f, 0.35f, m_dark = chuPos(m_dark, 0.75f, 0.1f)});
    if (m_hat) SailHat();
    if (m_tag) m_tag->transform().SetLocalAngles({0, 0, 60 * Swinging(++m_swung, 40, 0.12f)});
    if (m_shake > 0) {
        // Counted down before the tree is placed, so the last call works with 0 and puts it back
        // exactly at TREE.
        --m_shake;
        PlaceTree();
    }
    // The picture goes when its steps run out. It is tested again below, so that one removed just
    // now is not scaled.
    if (m_hit && --m_hitSteps <= 0) Remove(m_hit);
    if (m_hit) {
        // The first step after ShowHit leaves 23 and gives a factor of 0.56, the last one drawn
        // gives 1.88. The picture also fades over its last 10 steps.
        const float size = m_hitSize * (0.5f + 0.06f * static_cast<float>(24 - m_hitSteps));
        m_hit->transform().SetLocalScale({size, size, 1});
        m_hit->SetColor({1, 1, 1, std::min(1.0f, static_cast<float>(m_hitSteps) / 10.0f)});
    }
}

void Meadow::Look(float x) { m_view.Look({x, StageView::NORMAL}); }

void Meadow::LookCloser(bool isCloser) {
    constexpr float CLOSE = 430.0f, FACE = 300.0f;  // half the height that is seen; above the soles
    if (isCloser)
        m_view.Follow({TARGET_VIEW - 40.0f, m_course.targetY - FACE}, CLOSE, 0.12f);
    else
        m_view.Follow({TARGET_VIEW, StageView::NORMAL}, StageView::NORMAL, 0.15f);
}

void Meadow::DarkenSky() {
    // Begins with an alpha of 0, so nothing is seen at first; Idle gives it its colour and darkens
    // it step by step.
    m_night = drawZoomMono(m_stage->game(), {.at = {TARGET_VIEW, StageView::NORMAL},
                                             .size = {2000, 2600},
                                             .color = {1, 1, 1, 0},
                                             .order = BEHIND_TARGET});
}

float Meadow::ViewFor(float arrowX) {
    // The view rests on the archer until the arrow is past 575, then gains 1.2 units for each unit
    // of flight. At 675 it is 120 further on, and it stops at TARGET_VIEW.
    return std::min(ARCHER_VIEW + 1.2f * std::max(arrowX - 575.0f, 0.0f), TARGET_VIEW);
}

// ---------------------------------------------------------------------------------------------------------
// The archer

void Meadow::DrawArcher(GameObject& meadow, std::shared_ptr<const Texture> face) {
    m_archer = makeGameObject(meadow, "archer", {ARCHER_X, m_course.archerY, 0});
    drawZoomImage(*m_archer, Picture("archer"), {.order = ARCHER});
    drawFace(*m_archer, std::move(face), {.at = {0, -384}, .size = {FACE_SIZE, FACE_SIZE}, .order = FACE});
    drawZoomImage(*m_archer, Picture("archer_hat"), {.at = {-4, -456}, .order = HAT});

    // The parts below are children of the bow and are placed in its own coordinates along the
    // arrow, so a single angle in PoseBow turns them together.
    m_bow = makeGameObject(*m_archer, "bow", {0, -305, 0});
    drawZoomImage(*m_bow, Picture("arm"), {.at = {10, 0}, .scale = {1.25f, 1}, .order = STRING - 1});
    m_pullArm = drawZoomImage(*m_bow, Picture("arm"), {.order = PULL_ARM});
    m_wood = drawZoomImage(*m_bow, Picture("bow"), {.order = BOW});
    for (Ref<SpriteRenderer>* part : {&m_upperString, &m_lowerString})
        *part = drawZoomMono(*m_bow, {.pivot = Pivot::LEFT, .size = {100, 5}, .order = STRING});
    m_nocked = drawZoomImage(*m_bow, Picture("arrow"), {.order = NOCKED});
    m_fist = drawZoomImage(*m_bow, Picture("fist"), {.order = FIST});
    // Sets the resting pose. It has to be last, because it reaches for the wood, both strings, the
    // arm, the arrow and the fist made above.
    PoseBow(0.0f, 180.0f);
}

void Meadow::PoseBow(float draw, float angle) {
    if (!m_bow) return;
    // An angle of 180 leaves the bow as it was drawn, aiming level to the right; 170 turns it by
    // 10.
    m_bow->transform().SetLocalAngles({0, 0, 180.0f - angle});
    const Vec2 nock{STRING_AT - draw, 0};
    // The wood bends round the hand that holds it.
    const float pulled = draw / MOST_DRAW;
    // At full draw the wood is 1.6 times as wide and 0.88 times as high, at half draw 1.3 and
    // 0.94.
    const Vec2 bend{1.0f + 0.6f * pulled, 1.0f - 0.12f * pulled};
    m_wood->transform().SetLocalScale({bend.x, bend.y, 1});
    // Scaling would carry the grip away from the hand, so the picture is shifted against it. At
    // full draw it stands at 160 - 16 * 1.6 = 134.4, which keeps the grip at 160.
    setObjectPos(m_wood->gameObject(), {BOW_AT - BOW_GRIP * bend.x, 0, 0});
    // The string's ends follow the same bend as the wood. At full draw the 42 units between bow
    // and string become 67.2, so the ends lie at 92.8 and about 153 above and below.
    const Vec2 end{BOW_AT - (BOW_AT - STRING_AT) * bend.x, STRING_HALF * bend.y};
    spanImage(*m_upperString, {end.x, -end.y}, nock, 100);
    spanImage(*m_lowerString, end, nock, 100);
    spanImage(*m_pullArm, {-24, 20}, nock + Vec2{-6, 0}, 110);
    setObjectPos(m_nocked->gameObject(), {nock.x + TIP - 8, 0, 0});
    setObjectPos(m_fist->gameObject(), Vec3(nock));
}

Vec2 Meadow::NockedArrow(float draw, Vec2 way) const {
    // The distance from the shoulder is the one at which PoseBow puts the nocked arrow from the
    // bow's middle. Both have to change together, or the arrow would jump when it is let go.
    return m_course.Shoulder() + way * (STRING_AT - draw + TIP - 8);
}

void Meadow::Nock(bool hasArrow) {
    if (m_nocked) m_nocked->gameObject().SetActive(hasArrow);
}

void Meadow::ShowTrack(Vec2 way) {
    constexpr float ARROW = 130.0f;        // from the shoulder
    constexpr Vec2 LENS{290.0f, -165.0f};  // clear of the arrow that is drawn now
    constexpr float SMALLER = 0.42f, INSIDE = 48.0f;
    constexpr Rect HEAD_PART{80, 30, 140, 100};
    RemoveTrack();
    const Vec2 shoulder = m_course.Shoulder();
    m_track = makeGameObject(m_stage->game(), "track", Vec3(shoulder));
    drawZoomImage(*m_track, Picture("arrow"),
                  {.at = Vec3(way * ARROW),
                   .angles = {0, 0, Degrees(way)},
                   .color = {1, 1, 1, 0.45f},
                   .order = STRING - 1});
    // What it came to: the apple on the butler's head, and how high it flew past.
    GameObject* lens = makeGameObject(*m_track, "lens", Vec3(LENS));
    lens->transform().SetLocalScale({1.4f, 1.4f, 1});
    drawZoomImage(*lens, Picture("lens"), {.order = HAT + 1});
    drawZoomImage(*lens, Picture("butler_stand"),
                  {.at = {0, 24 * SMALLER},
                   .pivot = Pivot::TOP,
                   .scale = {SMALLER, SMALLER},
                   .order = HAT + 2,
                   .part = HEAD_PART});
    drawZoomImage(*lens, Picture("apple"), {.scale = {SMALLER, SMALLER}, .order = HAT + 3});
    // Follows a straight line from the shoulder to the target's x, so way.x must not be 0. With
    // the shoulder at 800, a slope of -0.1 over 1000 units and the apple at 720 the height is -20,
    // which shows the arrow 8.4 above the apple. Misses of more than about 114 units stay at the
    // rim of the lens.
    const float height = shoulder.y + way.y / way.x * (TARGET_X - shoulder.x) - Apple().y;
    drawZoomImage(
        *lens, Picture("arrow"),
        {.at = {0, std::clamp(height * SMALLER, -INSIDE, INSIDE)}, .size = {112, 0}, .order = HAT + 4});
}

void Meadow::RemoveTrack() { Remove(m_track); }

void Meadow::BlowUpArcher() {
    constexpr Rect BOOTS{86, 466, 140, 50};
    Remove(m_archer);
    // Both belonged to the archer just removed. PoseBow and Nock test them and do nothing from
    // here on.
    m_bow = nullptr;
    m_nocked = nullptr;
    drawZoomImage(m_stage->game(), Picture("archer"),
                  {.at = {ARCHER_X + 6, m_course.archerY + 4},
                   .pivot = Pivot::BOTTOM,
                   .color = Color::Rgb(0x7A6A8E),
                   .order = ARCHER,
                   .part = BOOTS});
    // Once m_hat is set, Idle begins to call SailHat.
    m_hat = drawZoomImage(m_stage->game(), Picture("archer_hat"),
                          {.at = {ARCHER_X, m_course.archerY - 620}, .order = HAT});
}

void Meadow::SailHat() {
    constexpr float FALL = 5.0f, SWAY = 70.0f, ABOVE_BOOTS = 78.0f;
    // Y grows downwards, so the smaller value stops the hat 78 above the place of the boots. The
    // sway depends on the height still to fall: 542 units give about 6.5, a little more than one
    // full swing.
    const float y = std::min(objectPos(m_hat->gameObject()).y + FALL, m_course.archerY - ABOVE_BOOTS);
    const float way = (m_course.archerY - ABOVE_BOOTS - y) * 0.012f;  // none is left on the boots
    setObjectPos(m_hat->gameObject(), {ARCHER_X + SWAY * std::sin(way), y, 0});
    m_hat->transform().SetLocalAngles({0, 0, 25.0f * std::sin(way)});
}

// ---------------------------------------------------------------------------------------------------------
// The arrow

void Meadow::ShowArrow(Vec2 at, Vec2 way) { DrawArrow(at, way, ARROW_LENGTH, ARROW); }
void Meadow::StickArrow(Vec2 at, Vec2 way, float hidden) {
    // The hidden length is taken off at the tip, because DrawArrow shows the picture from the tail
    // onwards.
    DrawArrow(at, way, ARROW_LENGTH - hidden, STUCK_ARROW);
}

void Meadow::DrawArrow(Vec2 at, Vec2 way, float seen, Order order) {
    // Each call replaces the arrow in flight; one put aside by KeepArrow is not touched.
    Remove(m_arrow);
    m_arrow = makeGameObject(m_stage->game(), "arrow", Vec3(at));
    m_arrow->transform().SetLocalAngles({0, 0, Degrees(way)});
    drawZoomImage(*m_arrow, Picture("arrow"),
                  {.at = {-TIP, 0}, .pivot = Pivot::LEFT, .order = order, .part = Rect{0, 0, seen, 58}});
}

void Meadow::PierceWith(Vec2 at, Vec2 way, float x) {
    // Turns x into a length along the arrow, counted from the tail: 50 units across with a way.x
    // of 0.5 are 100 along it. The way must not be upright, as way.x divides. The limits 1 and 345
    // leave both parts at least one unit long.
    const float seen = std::clamp((x - at.x) / way.x + TIP, 1.0f, ARROW_LENGTH - 1.0f);
    DrawArrow(at, way, seen, ARROW);
    // The rest up to the tip is a second picture in a layer further back. It starts where the
    // first one ends, so the two look like one arrow going through.
    drawZoomImage(*m_arrow, Picture("arrow"),
                  {.at = {seen - TIP, 0},
                   .pivot = Pivot::LEFT,
                   .order = BEHIND_TARGET + 10,
                   .part = Rect{seen, 0, ARROW_LENGTH - seen, 58}});
}

void Meadow::ShowHit(Vec2 at, float size) {
    Remove(m_hit);
    m_hitSize = size;
    m_hit = drawZoomImage(m_stage->game(), Picture("hit"),
                          {.at = Vec3(at), .scale = Vec2{0.5f, 0.5f} * size, .order = HIT});
    // Must match the 24 from which Idle works out the size.
    m_hitSteps = 24;
}

void Meadow::KeepArrow() {
    // Only one arrow is kept, so an earlier one goes first. The current one is then handed over
    // and its pointer emptied, or the next DrawArrow would remove it.
    Remove(m_kept);
    m_kept = m_arrow;
    m_arrow = nullptr;
}

void Meadow::TagArrow() {
    constexpr float FROM_TIP = 105.0f;
    // Hung on the arrow itself, which must exist, so the tag goes wherever the arrow goes. Idle
    // swings it as long as it is there.
    m_tag = drawZoomImage(*m_arrow, Picture("tag"), {.at = {TIP - FROM_TIP, 0}, .order = STUCK_ARROW + 1});
}

void Meadow::RemoveArrow() { Remove(m_arrow); }

// ---------------------------------------------------------------------------------------------------------
// The cast

void Meadow::Cast(bool isPractice) {
    // What an earlier cast left is cleared away first, with the double and the catching arm, so
    // the roles can be changed in the middle of a game.
    for (Ref<SpriteRenderer>* picture : {&m_target, &m_bystander, &m_apple}) Remove(*picture);
    RemoveDouble();
    EndCatch();
    // The beginnings of the picture names are kept, so that PoseTarget and PoseBystander need only
    // the pose, whoever has the role.
    m_targetName = isPractice ? "butler_" : "princess_";
    m_bystanderName = isPractice ? "princess_" : "butler_";
    GameObject& meadow = m_stage->game();
    m_target = drawZoomImage(meadow, Picture(m_targetName + "stand"),
                             {.at = {TARGET_X, m_course.targetY}, .order = TARGET});
    m_bystander = drawZoomImage(meadow, Picture(m_bystanderName + "stand"),
                                {.at = Vec3(BYSTANDER), .order = BYSTANDER_ORDER});
    m_apple = drawZoomImage(meadow, Picture("apple"), {.at = Vec3(Apple()), .order = APPLE});
}

void Meadow::PoseTarget(std::string_view pose) {
    swapSRSprite(*m_target, Picture(m_targetName + std::string(pose)));
}
void Meadow::PoseBystander(std::string_view pose) {
    swapSRSprite(*m_bystander, Picture(m_bystanderName + std::string(pose)));
}

void Meadow::MoveTarget(Vec2 at, float alpha) {
    // Only the figure moves; the apple stays where Cast has put it.
    setObjectPos(m_target->gameObject(), Vec3(at));
    m_target->SetColor({1, 1, 1, alpha});
}

void Meadow::ShowDouble(Vec2 at, std::string_view pose, float alpha) {
    // Made at the first call and reused until RemoveDouble, so a caller can move it step by step
    // without making new pictures.
    if (!m_double) m_double = drawZoomImage(m_stage->game(), Picture("butler_stand"), {.order = TARGET + 1});
    swapSRSprite(*m_double, Picture("butler_" + std::string(pose)));
    setObjectPos(m_double->gameObject(), Vec3(at));
    m_double->SetColor({1, 1, 1, alpha});
}

void Meadow::RemoveDouble() { Remove(m_double); }

void Meadow::Catch(Vec2 hand) {
    // Arm and fist share one parent, so EndCatch takes both away at once. The arm is stretched
    // from a fixed point beside the target's place to wherever the hand is.
    m_catch = makeGameObject(m_stage->game(), "catch");
    SpriteRenderer* arm = drawZoomImage(*m_catch, Picture("arm_pink"), {.order = APPLE + 1});
    spanImage(*arm, {TARGET_X - 40, m_course.targetY - 196}, hand, 110);
    drawZoomImage(*m_catch, Picture("fist"), {.at = Vec3(hand), .scale = {1.1f, 1.1f}, .order = HAND});
}

void Meadow::EndCatch() { Remove(m_catch); }
void Meadow::RemoveApple() { Remove(m_apple); }

}  // namespace game::voskarn
