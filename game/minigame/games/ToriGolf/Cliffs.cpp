/*
 * Draws the scene of a turn and keeps it moving. Build starts from an empty state and sets up sky,
 * cliffs, pin, golfer, bird and ball; after that the callers set poses, goals and places, and Idle
 * carries them out a little each step. The clouds, the waving flag, the hovering bird and the
 * trail share the step count that Idle advances. Nothing here decides how a shot ends: the ball is
 * shown where ShowBall is told to put it.
 */
#include "game/minigame/games/ToriGolf/Cliffs.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Numbers.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"

namespace game::torigolf {
namespace {

constexpr float LEFT_END = -3600.0f, RIGHT_END = 7600.0f;  // what the widest view shows
constexpr float GRASS_Y = 912.0f, SHADOW_Y = 966.5f, POLE_FOOT = 971.0f;
constexpr Vec2 GOLFER{-261.0f, 833.0f};
constexpr float TILE = 496.0f, TILE_HEIGHT = 250.0f;  // of a cloud layer
constexpr float ROCK = 400.0f;                        // width of a piece of cliff
constexpr size_t TRAIL = 18;

// What covers what.
enum Layers : int {
    // The gaps leave room for neighbours: the cup takes POLE - 1, the bird's body BIRD + 1, and
    // the cloud rows fill 2 to 4 and 81 to 85. The front clouds lie above ball and bird, so both
    // vanish into them when they fall.
    SKY,
    FAR = 1,
    CLOUDS_BEHIND = 2,
    ROCKS = 10,
    IN_ROCKS = 12,
    POLE = 15,
    FLAG = 16,
    GOLFER_ORDER = 63,
    BIRD = 72,
    SHADOW = 76,
    DOTS = 76,
    BALL = 77,
    POP = 80,
    CLOUDS_BEFORE = 81
};

// The sea of clouds: the nearer, the larger and the faster.
struct LayerRow {
    float y, scale, rate;
    Order order;
    uint32_t color;
};
constexpr LayerRow LAYERS[] = {
    {862, 0.7f, 1.0f / 6.0f, CLOUDS_BEHIND, 0xB9D8FF}, {1020, 0.9f, 0.25f, CLOUDS_BEHIND + 1, 0xCBE2FF},
    {1188, 1.0f, 0.5f, CLOUDS_BEHIND + 2, 0xDCEBFF},   {1415, 1.5f, 1.25f, CLOUDS_BEFORE, 0xE9F2FF},
    {1772, 2.5f, 2.25f, CLOUDS_BEFORE + 1, 0xF3F7FF},  {2224, 4.0f, 4.0f, CLOUDS_BEFORE + 2, 0xF8FAFF},
    {2956, 7.0f, 7.0f, CLOUDS_BEFORE + 3, 0xFCFDFF},   {3909, 12.0f, 12.0f, CLOUDS_BEFORE + 4, 0xFFFFFF}};

struct FarRow {
    std::string_view picture;
    Vec2 at;  // of its middle
    float scale;
};
constexpr FarRow FAR_THINGS[] = {
    {"cloud", {-560, 330}, 1.2f},   {"cloud", {-190, 500}, 0.8f},   {"island", {-30, 640}, 0.8f},
    {"cloud", {150, 250}, 0.9f},    {"balloon", {420, 420}, 1.0f},  {"cloud", {640, 130}, 1.4f},
    {"island", {830, 700}, 1.1f},   {"cloud", {1130, 380}, 1.0f},   {"cloud", {1560, 210}, 1.3f},
    {"island", {1500, 640}, 0.7f},  {"cloud", {1990, 400}, 0.9f},   {"balloon", {2180, 260}, 1.2f},
    {"cloud", {2440, 180}, 1.5f},   {"island", {2330, 690}, 1.0f},  {"cloud", {2880, 340}, 1.1f},
    {"cloud", {3330, 160}, 1.3f},   {"island", {3180, 660}, 0.9f},  {"cloud", {3900, 380}, 1.5f},
    {"island", {-900, 690}, 1.1f},  {"cloud", {-1300, 260}, 1.6f},  {"cloud", {-320, -260}, 1.8f},
    {"cloud", {800, -420}, 2.2f},   {"cloud", {2000, -300}, 2.0f},  {"cloud", {3100, -480}, 2.3f},
    {"cloud", {4300, -240}, 2.0f},  {"cloud", {-1500, -700}, 2.6f}, {"cloud", {1450, -1050}, 3.0f},
    {"cloud", {3700, -1250}, 3.2f}, {"cloud", {-300, -1500}, 3.4f}};

// The player as a tiger.
constexpr HeadPose POSES[] = {{"stand", {-10, -62}, -4},
                              {"back", {-2, -60}, 4},
                              {"hit", {-14, -62}, -6},
                              {"end", {-10, -62}, -6, "glad"},
                              {"sad", {-14, -52}, -10, "cry"}};
constexpr PlayerFigure::Facts THE_GOLFER{
    .body = "AtlasToriGolf/golfer_", .hat = "AtlasToriGolf/hood", .poses = POSES, .face = 150.0f};

constexpr Color DEEP = Color::Rgb(0xA9C8F4);  // the lower end of their picture

Color Tinted(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b}; }
std::string Picture(std::string_view name) { return "AtlasToriGolf/" + std::string(name); }

}  // namespace

// Replacing the whole object first drops the layers, trail and references of the turn before;
// otherwise DrawSky would add its layers to the old ones. The stage, camera and course must be set
// before the drawing below, which reads them.
void Cliffs::Build(Stage& stage, const Course& course, std::shared_ptr<const Texture> face) {
    *this = Cliffs();
    m_stage = &stage;
    camera = StageView(stage);
    m_course = course;
    stage.setBackColor(Color::Rgb(0x2C93E0));
    GameObject& scene = stage.game();
    DrawSky(scene);
    DrawCliff(scene, LEFT_END, TEE_END);
    DrawCliff(scene, course.green, course.edge);

    DrawFinds(scene);

    drawZoomImage(scene, Picture("cup"), {.at = {course.pin, SHADOW_Y}, .order = POLE - 1});
    drawZoomImage(scene, Picture("pole"),
                  {.at = {course.pin, POLE_FOOT}, .pivot = Pivot::BOTTOM, .order = POLE});
    m_flag = drawZoomImage(scene, Picture("flag_1"),
                           {.at = {course.pin + 6.0f * course.FlagSide(), POLE_FOOT - 420.0f},
                            .pivot = Pivot::LEFT,
                            .scale = {course.FlagSide(), 1},
                            .order = FLAG});

    drawZoomImage(scene, "Legacy/shadow",
                  {.at = {GOLFER.x, SHADOW_Y}, .size = {190, 38}, .order = GOLFER_ORDER - 1});
    m_golfer =
        PlayerFigure(scene, THE_GOLFER, std::move(face), "stand", {.at = GOLFER, .order = GOLFER_ORDER});

    m_bird = makeGameObject(scene, "bird");
    m_wings = drawZoomImage(*m_bird, Picture("wings"), {.at = {0, 6}, .order = BIRD});
    m_birdBody = drawZoomImage(*m_bird, Picture("bird_watch"), {.order = BIRD + 1});
    PutBird(course.bird);

    // ShowBall walks through all the places of the trail, so they must exist before its first
    // call. That call also needs the mole, which DrawFinds has drawn, and it creates the ball
    // itself.
    m_trail.resize(TRAIL);
    ShowBall(TEE, 0.0f, false);
}

void Cliffs::DrawSky(GameObject& view) {
    const float middle = (LEFT_END + RIGHT_END) * 0.5f, width = RIGHT_END - LEFT_END;
    makeGrad(view,
             std::array{Color::Rgb(0x2D1197), Color::Rgb(0x085FAC), Color::Rgb(0x2C93E0),
                        Color::Rgb(0x8FE3FF), Color::Rgb(0xFFF3D6)},
             false, {.at = {middle, 950}, .pivot = Pivot::BOTTOM, .size = {width, 5000}, .order = SKY},
             std::array{0.0f, 0.45f, 0.75f, 0.92f, 1.0f});
    for (const FarRow& row : FAR_THINGS)
        drawZoomImage(view, Picture(row.picture),
                      {.at = row.at, .scale = {row.scale, row.scale}, .order = FAR});
    for (const LayerRow& row : LAYERS) {
        const Color color = Color::Rgb(row.color);
        GameObject* clouds = makeGameObject(view, "clouds", {middle, row.y, 0});
        const float tile = TILE * row.scale, half = TILE_HEIGHT * row.scale * 0.5f;
        // Two tiles more than the view is wide, as Idle shifts the row by up to one tile to either
        // side. At scale 0.7 a tile is 347.2 wide, so 32.3 + 2 is rounded up to 35 tiles.
        drawFlatPanel(*clouds, Picture("sea"),
                      {.size = {std::ceil(width / tile + 2.0f) * TILE, TILE_HEIGHT},
                       .scale = {row.scale, row.scale},
                       .color = color,
                       .order = row.order});
        // Fills the space below the row of clouds in its colour, darkened by DEEP. It overlaps the
        // picture by 2 so that no gap shows, and as a child it moves along.
        drawZoomMono(*clouds, {.at = {0, half - 2.0f},
                               .pivot = Pivot::TOP,
                               .size = {width + 2.0f * tile, 315.0f * row.scale},
                               .color = Tinted(color, DEEP),
                               .order = row.order});
        m_layers.push_back({clouds, middle, row.y, tile, row.rate});
    }
}

// From edge to edge; what would lie beyond the widest view has none.
void Cliffs::DrawCliff(GameObject& view, float left, float right) {
    // A side of -1 mirrors the picture, so one drawing serves for both edges. It starts 60 inside
    // the cliff, where the plain pieces end.
    const auto end = [&](float x, float side) {
        drawZoomImage(view, Picture("cliff_edge"),
                      {.at = {x, GRASS_Y}, .pivot = Pivot::TOP_LEFT, .scale = {side, 1}, .order = ROCKS});
    };
    if (left > LEFT_END) end(left + 60.0f, -1.0f);
    end(right - 60.0f, 1.0f);
    const float from = left > LEFT_END ? left + 60.0f : left, to = right - 60.0f;
    // Rounds to whole pieces and stretches them a little to fit. The far cliff has 711 between its
    // edges: 1.78 pieces become 2, each 355.5 wide.
    const float pieces = std::round((to - from) / ROCK), width = (to - from) / pieces;
    for (float piece = 0.0f; piece < pieces; ++piece)
        drawZoomImage(view, Picture("cliff"),
                      {.at = {from + piece * width, GRASS_Y},
                       .pivot = Pivot::TOP_LEFT,
                       .scale = {width / ROCK, 1},
                       .order = ROCKS});
}

// What lies in the earth, and who lives there.
void Cliffs::DrawFinds(GameObject& view) {
    const struct {
        std::string_view picture;
        Vec2 at;
        float angle;
    } finds[] = {{"skull", {-330, 1160}, 12},
                 {"ammonite", {-70, 1120}, 0},
                 {"skull", {m_course.pin - 110, 1195}, -10},
                 {"ammonite", {m_course.pin - 560, 1180}, 20},
                 {"ammonite", {m_course.pin - 610, 1270}, 80}};
    for (const auto& find : finds)
        drawZoomImage(view, Picture(find.picture),
                      {.at = find.at, .angles = {0, 0, find.angle}, .order = IN_ROCKS});
    m_mole = drawZoomImage(view, Picture("mole"), {.order = IN_ROCKS});
    m_moleLook = drawZoomImage(m_mole->gameObject(), Picture("mole_look"), {.order = IN_ROCKS + 1});
    SendMole(m_course.pin - 360);
}

void Cliffs::SendMole(float x) {
    constexpr float DEPTH = 1112.0f, FROM_EDGE = 190.0f;
    // Keeps the mole inside the far cliff whatever place is asked for, since he would otherwise
    // show in the open air beside it.
    setObjectPos(m_mole->gameObject(),
                 {std::clamp(x, m_course.green + FROM_EDGE, m_course.edge - FROM_EDGE), DEPTH, 0});
}

void Cliffs::Idle() {
    ++m_step;
    camera.Step();

    for (const Layer& layer : m_layers) {
        // Taken from the step count instead of being added up, so no error gathers. The remainder
        // keeps the wind's sign, and the jump back by one full tile cannot be seen because the
        // picture repeats.
        const float way = static_cast<float>(m_step) * m_course.wind * layer.rate * 0.5f;
        setObjectPos(*layer.clouds, {layer.x + std::fmod(way, layer.period), layer.y, 0});
    }
    if (m_isFlagWaving) {
        constexpr std::string_view WAVES[] = {"flag_1", "flag_2", "flag_3"};
        // Each picture lasts 30 of these units. Wind 9 adds 12 a step and changes the picture
        // after 2 or 3 steps, wind 1 adds 4 and takes 7 or 8.
        const auto way = static_cast<float>(m_step) * (std::abs(m_course.wind) + 3.0f);
        swapSRSprite(*m_flag, Picture(WAVES[static_cast<size_t>(std::fmod(way, 90.0f) / 30.0f)]));
    }
    MoveBird();
    // The pop comes last because of this return; whatever must move in each step belongs above it.
    if (!m_pop) return;
    const float grown = std::min(static_cast<float>(++m_popStep) / 7.0f, 1.0f);
    // Grows for six steps to about 1.07 of its size, then falls back to 1 and breathes by 3
    // percent.
    const float scale =
        m_popScale * (grown < 1.0f ? grown * 1.25f : 1.0f + 0.03f * std::sin(m_popStep * 0.25f));
    m_pop->transform().SetLocalScale({scale, scale, 1});
}

// ---------------------------------------------------------------------------------------------------------
// Who and what stands there

void Cliffs::PoseGolfer(std::string_view pose) { m_golfer.Pose(pose); }

void Cliffs::ShowBall(Vec2 at, float turn, bool withTrail) {
    GameObject& view = m_stage->game();
    if (!m_ball) {
        m_ballShadow = drawZoomImage(view, "Legacy/shadow", {.size = {44, 14}, .order = SHADOW});
        m_ball = drawZoomImage(view, Picture("ball"), {.order = BALL});
    }
    // From far away it would be a speck.
    const float scale = 1.0f + 0.9f * (std::max(camera.Size() / NORMAL, 1.0f) - 1.0f);
    // The larger the ball is drawn, the higher its middle, so that it still stands on the grass.
    // At three times the normal view the scale is 2.8 and the lift 31.5.
    setObjectPos(m_ball->gameObject(), {at.x, at.y - 17.5f * (scale - 1.0f), 0});
    m_ball->transform().SetLocalAngles({0, 0, turn});
    m_ball->transform().SetLocalScale({scale, scale, 1});
    const bool isOverGround = at.x < TEE_END || m_course.IsOnGreen(at.x);
    const Vec3 mole = objectPos(m_mole->gameObject());
    setObjectPos(m_moleLook->gameObject(), Vec3(Gaze(at - Vec2{mole.x, mole.y}, 8.0f)));
    const float height = GROUND_Y - at.y;
    // Full up to a height of 20, half at 220 and gone at 420. Over the chasm and below the ground
    // there is none.
    const float size = !isOverGround || height < 0.0f || height > 420.0f ? 0.0f
                       : height < 20.0f                                  ? 1.0f
                                                                         : 1.0f - (height - 20.0f) / 400.0f;
    setObjectPos(m_ballShadow->gameObject(), {at.x, SHADOW_Y, 0});
    m_ballShadow->transform().SetLocalScale({size * scale, size * scale, 1});

    for (size_t age = 0; age < TRAIL; ++age) {
        // The trail is a ring with the newest dot at m_nextDot. TRAIL is added before the age is
        // taken off because the index is unsigned and must not fall below zero.
        const Ref<SpriteRenderer>& dot = m_trail[(m_nextDot + TRAIL - age) % TRAIL];
        if (dot) dot->SetColor({1, 1, 1, 0.75f * (1.0f - static_cast<float>(age) / TRAIL)});
    }
    if (!withTrail || m_step % 2 != 0) return;
    // The next place in the ring holds the oldest dot, which is moved here instead of drawing
    // another. A dot is laid in every second step of Idle's count.
    m_nextDot = (m_nextDot + 1) % TRAIL;
    Ref<SpriteRenderer>& dot = m_trail[m_nextDot];
    if (!dot) dot = drawZoomImage(view, Picture("dot"), {.order = DOTS});
    setObjectPos(dot->gameObject(), Vec3(at));
    dot->transform().SetLocalScale({scale, scale, 1});
}

// The ball must exist already; Build sees to that with its call of ShowBall.
void Cliffs::HideBall(bool isHidden) { m_ball->gameObject().SetActive(!isHidden); }

void Cliffs::RemoveTrail() {
    for (Ref<SpriteRenderer>& dot : m_trail) Remove(dot);
}

void Cliffs::PoseFlag(std::string_view pose) {
    // For "wave" no picture is set here: Idle chooses it from its next step on. Another pose stops
    // the waving, or Idle would paint over it.
    m_isFlagWaving = pose == "wave";
    if (!m_isFlagWaving) swapSRSprite(*m_flag, Picture("flag_" + std::string(pose)));
}

// Sets body, wings and tint together, so nothing of the pose before remains. Without wings the
// bird also stops hovering, as MoveBird asks whether they are shown.
void Cliffs::PoseBird(std::string_view pose, bool hasWings) {
    swapSRSprite(*m_birdBody, Picture("bird_" + std::string(pose)));
    m_wings->gameObject().SetActive(hasWings);
    swapSRSprite(*m_wings, Picture(pose == "angel" ? "wings_angel" : "wings"));
    m_wings->SetColor(pose == "burnt" ? Color::Rgb(0x5A4A6E) : Color());
}

// Also ends a fall and sets the bird upright, so a bird that was felled can be used again at once.
void Cliffs::SendBird(Vec2 to, float part) {
    m_birdGoal = to;
    m_birdPart = part;
    m_isBirdFalling = false;
    m_birdTurn = 0.0f;
}

void Cliffs::PutBird(Vec2 at) {
    m_birdAt = at;
    // The goal has to move too, or the bird would glide back to its old one in the next step.
    SendBird(at);
    MoveBird();
}

void Cliffs::SizeBird(float size, bool atOnce) {
    m_birdSize = size;
    if (atOnce) m_birdScale = size;
}

void Cliffs::FellBird() {
    m_isBirdFalling = true;
    // It is thrown up a little first; MoveBird then pulls it down faster and faster, up to 14 a
    // step.
    m_birdSpeed = {2.0f, -5.0f};
}

void Cliffs::MoveBird() {
    const auto step = static_cast<float>(m_step);
    if (m_isBirdFalling) {
        m_birdAt += m_birdSpeed;
        m_birdSpeed.y = std::min(m_birdSpeed.y + 0.3f, 14.0f);
        m_birdTurn -= 8.0f;
    } else {
        m_birdAt = {chuPos(m_birdAt.x, m_birdGoal.x, m_birdPart),
                    chuPos(m_birdAt.y, m_birdGoal.y, m_birdPart)};
    }
    m_birdScale = chuPos(m_birdScale, m_birdSize, 0.08f);
    m_bird->transform().SetLocalScale({m_birdScale, m_birdScale, 1});
    const bool flies = m_wings->gameObject().IsActive() && !m_isBirdFalling;
    // The hover, 14 up and down in 40 steps, goes into the shown place and not into m_birdAt. So
    // Bird() gives a steady place, and the swing does not build up.
    setObjectPos(*m_bird, {m_birdAt.x, m_birdAt.y + (flies ? 14.0f * std::sin(step * PI / 20.0f) : 0.0f), 0});
    m_bird->transform().SetLocalAngles({0, 0, m_birdTurn});
    m_wings->transform().SetLocalScale({1, flies ? 0.7f + 0.3f * std::cos(step * PI / 8.0f) : 1.0f, 1});
}

void Cliffs::Pop(std::string_view picture, Vec2 at, float scale) {
    RemovePop();
    // Starts at size zero; Idle makes it grow. Before the next Idle nothing of it can be seen.
    m_pop = drawZoomImage(m_stage->game(), Picture(picture), {.at = at, .scale = {0, 0}, .order = POP});
    m_popScale = scale;
    m_popStep = 0;
}

void Cliffs::RemovePop() { Remove(m_pop); }

}  // namespace game::torigolf
