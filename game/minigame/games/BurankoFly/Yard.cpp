/*
 * Draws the scene from the swing to the wall and moves what is in it. Build has to come first,
 * since the drawing and moving methods use the stage, the place and the objects that it stores.
 * The flying boy, the ball, the shadows and the cloud are made when they are first shown and only
 * moved after that. Callers put things in place through the Show and Move methods, while each call
 * of Idle is one step for what moves by itself: the camera, a kicked ball and the kitten.
 */
#include "game/minigame/games/BurankoFly/Yard.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/base/Numbers.h"
#include "game/minigame/legacy/Draw.h"

namespace game::burankofly {
namespace {

// The 375 and 517 stand in Swing::Seat as well. If only one of the two changes, the shadow no
// longer lies under the seat and the boy isn't thrown from where he is drawn.
constexpr Vec2 PIVOT{375.0f, 517.0f};
constexpr float FLOOR_Y = 1187.0f, DOG_Y = 1010.0f, BALL_Y = 1170.0f;
constexpr float LEFT_END = -1800.0f, RIGHT_END = 6400.0f;
constexpr Vec2 COLLAR{-70.0f, 62.0f};  // from the dog's middle
constexpr float STAKE = 330.0f;        // behind his place

// What covers what.
enum Layers : int {
    // The numbers count, not the sequence of the names. The gaps leave room for sums in the code
    // below: the ropes are at BOY - 1, and the cap in the fight is at CLOUD + 2, which is 97 and
    // so still behind FRONT.
    SKY,
    THUNDERHEAD,
    CLOUDS,
    HILLS,
    HOUSES,
    TREES,
    GROUND = 10,
    MARKS = 12,
    WALL_BEHIND = 14,
    PLAYTHINGS = 16,
    SIGN = 20,
    CHAIN = 48,
    DOG_ORDER = 50,
    TRACE = 52,
    SHADOWS = 45,
    BOY = 70,
    BALL = 85,
    FRAME = 60,
    CLOUD = 95,
    FRONT = 98
};

// The y of a row is counted from HORIZON_Y to the foot of the picture, so a negative one hangs in
// the sky and a positive one stands nearer on the sand: 140 becomes 1125.
struct SceneryRow {
    std::string_view picture;
    Vec2 at;
    float scale;
    Order order;
};
constexpr SceneryRow SCENERY[] = {{"house_1", {-395, 0}, 1.0f, HOUSES}, {"tree", {-60, 10}, 1.0f, TREES},
                                  {"house_2", {330, 0}, 1.2f, HOUSES},  {"tree", {720, 10}, 0.8f, TREES},
                                  {"house_3", {1010, 0}, 1.0f, HOUSES}, {"tree", {1290, 10}, 1.1f, TREES},
                                  {"house_1", {1600, 0}, 1.2f, HOUSES}, {"tree", {1900, 10}, 0.9f, TREES},
                                  {"house_2", {2190, 0}, 1.0f, HOUSES}, {"house_3", {2640, 0}, 1.15f, HOUSES},
                                  {"tree", {2960, 10}, 1.0f, TREES},    {"house_1", {3300, 0}, 1.0f, HOUSES},
                                  {"tree", {3620, 10}, 1.1f, TREES},    {"house_2", {3950, 0}, 1.2f, HOUSES},
                                  {"tree", {4300, 10}, 0.9f, TREES},    {"house_3", {4620, 0}, 1.0f, HOUSES},
                                  {"house_1", {5080, 0}, 1.1f, HOUSES}, {"tree", {5420, 10}, 1.0f, TREES}};
constexpr SceneryRow BALLOONS[] = {{"adballoon_1", {-330, -300}, 0.8f, HOUSES - 1},
                                   {"adballoon_2", {1370, -330}, 0.9f, HOUSES - 1},
                                   {"adballoon_1", {2420, -300}, 1.0f, HOUSES - 1},
                                   {"adballoon_2", {3560, -320}, 0.8f, HOUSES - 1},
                                   {"adballoon_1", {4750, -330}, 0.9f, HOUSES - 1}};
constexpr float CLEAR = 215.0f;  // so far from a balloon a star can be seen
constexpr float THUNDERHEADS[] = {-900, 430, 1900, 3050, 4400, 5700};
constexpr float HORIZON_Y = 985.0f;
// What he flies past on the sand, as far as it doesn't stand where he may land beside the dog.
constexpr SceneryRow PLAYGROUND[] = {
    {"seesaw", {1010, 120}, 1.0f, PLAYTHINGS}, {"chalk", {1020, 670}, 1.6f, MARKS},
    {"pipes", {1560, 125}, 1.0f, PLAYTHINGS},  {"sandpit", {2060, 140}, 1.0f, PLAYTHINGS},
    {"chalk", {2540, 640}, 1.6f, MARKS},       {"pipes", {2560, 120}, 1.1f, PLAYTHINGS}};
// Each cat belongs to a plaything of the table above. The two on the pipes lie slightly farther
// right than their pipes, at 1566 to 1560 and 2562 to 2560, so the test in DrawPlayground can't
// draw such a cat without its pipes.
constexpr SceneryRow CATS[] = {{"cat_1", {1566, -208}, 1.0f, PLAYTHINGS + 1},
                               {"cat_2", {930, 7}, 1.0f, PLAYTHINGS + 1},
                               {"cat_2", {2562, -246}, 1.0f, PLAYTHINGS + 1}};
constexpr float BEFORE_THE_SIGN = 70.0f;   // the farthest to the right of the drawn place
constexpr float PLAYTHING_WIDTH = 240.0f;  // half of the widest
constexpr float METRE = 250.0f, FRONT_Y = 1900.0f, FRONT_SCALE = 2.2f;
constexpr Color CHALK{1, 1, 1, 0.85f};
constexpr float TRACE_ALPHA = 0.4f;
constexpr Vec2 PUDDLE{1840, 1530};
constexpr float PUDDLE_WIDTH = 260.0f;  // on each side of its middle one sees oneself

// The player under the boy's cap. Nobody would recognise a face full of soot.
constexpr HeadPose POSES[] = {{"stand", {0, -64}},
                              {"sit", {-6, -64}, 4},
                              {"fly", {50, -42}, 8},
                              {"land", {4, 1}, -4, "sweat", {1.05f, 0.9f}},
                              {"scared", {-6, -62}, 6, "sweat"},
                              {"ball", {-8, -60}, 4, "glad"},
                              {"cheer", {-8, -60}, 4, "glad"},
                              {"run", {-12, -64}, 8, "sweat", {-1, 1}},
                              {"flee", {14, -64}, -8, "cry"},
                              {"sad", {6, -46}, -14, "cry"},
                              {"flat", {-4, -52}, 0, "dizzy", {1.2f, 0.85f}},
                              {"bitten", {43, -40}, -10, "cry", {0.9f, 0.9f}},
                              {"bare", {0, -60}, 6, "cry"}};
constexpr PlayerFigure::Facts THE_BOY{
    .body = "AtlasBurankoFly/boy_", .hat = "AtlasBurankoFly/cap", .poses = POSES};

std::string Picture(std::string_view name) { return "AtlasBurankoFly/" + std::string(name); }

// Gives back the renderer because DrawPlayground keeps those of the cats, which MoveBoy turns
// later.
SpriteRenderer* Draw(GameObject& yard, const SceneryRow& row) {
    return drawZoomImage(yard, Picture(row.picture),
                         {.at = {row.at.x, HORIZON_Y + row.at.y},
                          .pivot = Pivot::BOTTOM,
                          .scale = {row.scale, row.scale},
                          .order = row.order});
}

}  // namespace

// Starts from an empty Yard, so that no reference or flag of an earlier build is left: a loose
// dog, a kicked ball or an old boy would otherwise carry over. Face, stage and place are stored
// before anything is drawn, since the drawing methods read them.
void Yard::Build(Stage& stage, int32_t place, std::shared_ptr<const Texture> face) {
    *this = Yard();
    m_face = std::move(face);
    m_stage = &stage;
    m_camera = StageView(stage);
    m_place = static_cast<float>(place);
    stage.setBackColor(Color::Rgb(0x2C93E0));
    DrawScenery(stage.game());
    DrawPlayground(stage.game());

    GameObject& yard = stage.game();
    drawZoomImage(yard, Picture("frame"), {.at = {375, 497}, .pivot = Pivot::TOP, .order = FRAME});
    // An empty object at the pivot. The ropes and the seated boy are its children, so a single
    // rotation in ShowSwing swings both, while the frame belongs to the yard and stands still.
    m_swing = makeGameObject(yard, "swing", Vec3(PIVOT));
    drawZoomImage(*m_swing, Picture("ropes"), {.pivot = Pivot::TOP, .order = BOY - 1});
    m_seated = PlayerFigure(*m_swing, THE_BOY, m_face, "sit", {.at = {0, 500}, .order = BOY});
    m_dog = drawZoomImage(yard, Picture("dog_sleep"), {.at = {DogX(), DOG_Y}, .order = DOG_ORDER});
    DrawChain();
    Look(SWING_VIEW);
}

void Yard::DrawScenery(GameObject& yard) {
    const float middle = (LEFT_END + RIGHT_END) * 0.5f, width = RIGHT_END - LEFT_END;
    makeGrad(yard, std::array{Color::Rgb(0x2C93E0), Color::Rgb(0x8FE3FF), Color::Rgb(0xE9FBFF)}, false,
             {.at = {middle, HORIZON_Y}, .pivot = Pivot::BOTTOM, .size = {width, 2000}, .order = SKY});
    // Heights repeat after three clouds and sizes after two, so the same pair comes back only
    // after six. The last one is at -1800 + 13 * 610 = 6130, just inside the right end.
    for (int32_t i = 0; i < 14; ++i) {
        const auto at = static_cast<float>(i);
        drawZoomImage(yard, Picture("cloud"),
                      {.at = {LEFT_END + 610.0f * at, i % 3 == 0   ? 110.0f
                                                      : i % 3 == 1 ? 330.0f
                                                                   : -160.0f},
                       .scale = {i % 2 == 0 ? 1.0f : 0.7f, i % 2 == 0 ? 1.0f : 0.7f},
                       .order = CLOUDS});
    }
    for (const float x : THUNDERHEADS)
        drawZoomImage(
            yard, "Legacy/thunderhead",
            {.at = {x, HORIZON_Y}, .pivot = Pivot::BOTTOM, .scale = {1.1f, 1.1f}, .order = THUNDERHEAD});
    // The two tables differ in length and therefore in type; as spans they can go through one
    // loop.
    for (const std::span<const SceneryRow> rows : {std::span<const SceneryRow>(BALLOONS), {SCENERY}})
        for (const SceneryRow& row : rows) Draw(yard, row);
    makeGrad(yard, std::array{Color::Rgb(0xF7DFA0), Color::Rgb(0xE8AC7A), Color::Rgb(0xC9824F)}, false,
             {.at = {middle, HORIZON_Y}, .pivot = Pivot::TOP, .size = {width, 1500}, .order = GROUND});
    for (float x = LEFT_END; x < RIGHT_END; x += 400.0f)
        drawZoomImage(yard, Picture("hedge"),
                      {.at = {x, HORIZON_Y + 30}, .pivot = Pivot::BOTTOM_LEFT, .order = GROUND + 1});
    // The remainder scatters the tufts without chance, so that each build looks the same. It takes
    // the sign of x: at -1800 it is -36, which gives a y of 1254.
    for (float x = LEFT_END; x < RIGHT_END; x += 530.0f)
        drawZoomImage(yard, Picture("grass"),
                      {.at = {x, 1290 + std::fmod(x * 0.37f, 90.0f)}, .order = GROUND + 1});

    // What stands nearer than everything is seen only from far away.
    makeGrad(yard, std::array{Color::Rgb(0x2FB65E), Color::Rgb(0x1F7D52)}, false,
             {.at = {middle, FRONT_Y}, .pivot = Pivot::TOP, .size = {width, 900}, .order = FRONT});
    // The distance grows with the scale, to 880, so that the enlarged hedges join just as the far
    // ones do.
    for (float x = LEFT_END; x < RIGHT_END; x += 400.0f * FRONT_SCALE)
        drawZoomImage(yard, Picture("hedge"),
                      {.at = {x, FRONT_Y + 20},
                       .pivot = Pivot::BOTTOM_LEFT,
                       .scale = {FRONT_SCALE, FRONT_SCALE},
                       .order = FRONT});

    // LIMIT is also what ScoreOf measures from, so the drawn line is the one that counts. The
    // offsets of the sign, the kennel and the wall below are written out: the wall's picture
    // stands at 1425, 250 beyond WALL, and wouldn't follow if WALL changed.
    drawZoomImage(yard, Picture("line"), {.at = {m_place + LIMIT, FLOOR_Y + 20}, .order = MARKS});
    drawZoomImage(yard, Picture("sign"),
                  {.at = {m_place + 225, 1100}, .pivot = Pivot::BOTTOM, .order = SIGN});
    drawZoomImage(yard, Picture("kennel"),
                  {.at = {m_place + 690, 1190}, .pivot = Pivot::BOTTOM, .order = SIGN});
    drawZoomImage(yard, Picture("wall"),
                  {.at = {m_place + 1425, 1240}, .pivot = Pivot::BOTTOM, .order = WALL_BEHIND});
}

// Between the swing and the line, so that one sees how far he flies.
void Yard::DrawPlayground(GameObject& yard) {
    // Keeps even the widest plaything clear of the sign. With the place at 1900 the end is 1730,
    // so the sandpit at 2060 and what lies beyond are left out; with 3000 it is 2830 and the whole
    // table is drawn.
    const float end = m_place + BEFORE_THE_SIGN - PLAYTHING_WIDTH;
    for (const SceneryRow& row : PLAYGROUND)
        if (row.at.x < end) Draw(yard, row);
    // The length of m_cats rules the loop, so it must not exceed that of CATS. The entry of a cat
    // that isn't drawn stays empty, which MoveBoy checks.
    for (size_t i = 0; i < m_cats.size(); ++i)
        if (CATS[i].at.x < end) m_cats[i] = Draw(yard, CATS[i]);
    drawZoomImage(yard, Picture("puddle"), {.at = PUDDLE, .scale = {1.7f, 1.7f}, .order = MARKS});
    // The negative height turns him upside down. He stays invisible until MoveBoy brings him near
    // the puddle.
    m_reflection = PlayerFigure(yard, THE_BOY, m_face, "fly",
                                {.at = PUDDLE, .scale = {0.8f, -0.42f}, .order = MARKS + 1});
    sprendAlpha(m_reflection.gameObject(), 0.0f);

    // Metres to the line: one sees them pass, and remembers where the practice has ended.
    for (int32_t metre = 1; metre <= 6; ++metre) {
        // Counted back from the line, with 250 units to a metre. ScoreOf records four for a unit,
        // so a chalk metre is 1000 in the record.
        const float x = m_place + LIMIT - METRE * static_cast<float>(metre);
        drawZoomMono(yard, {.at = {x, 1228}, .size = {12, 46}, .color = CHALK, .order = MARKS + 2});
        mountText(yard, std::to_string(metre) + "m",
                  {.at = {x, 1284},
                   .size = 70,
                   .box = {200, 90},
                   .color = CHALK,
                   .outline = 0,
                   .order = MARKS + 2});
    }
}

// ---------------------------------------------------------------------------------------------------------
// The camera

void Yard::Look(float x, float size) { m_camera.Look({x, NORMAL}, size); }

// A closer look is a lower one, too.
void Yard::Follow(float x, float size) {
    // The camera doesn't go farther left than the swing's pivot. A size 100 below NORMAL moves it
    // 100 down; a wider one leaves the height alone.
    m_camera.Follow({std::max(x, 375.0f), NORMAL + std::max(NORMAL - size, 0.0f)}, size);
}

void Yard::Idle() {
    m_camera.Step();
    if (m_kitten) WalkKitten();
    // Whatever is added below this line runs only while a kicked ball is rolling.
    if (!m_isBallKicked) return;
    m_ballAt += m_ballSpeed;
    m_ballSpeed.y += 0.3f;
    // The speed is tested too, so that a ball that is already on its way up isn't taken for one
    // that lands. On landing it keeps 98 percent of its way forward and bounces with three tenths
    // of its fall: 8 down becomes 2.4 up.
    if (m_ballAt.y >= BALL_Y && m_ballSpeed.y > 0.0f) {
        m_ballAt.y = BALL_Y;
        m_ballSpeed = {m_ballSpeed.x * 0.98f, m_ballSpeed.y * -0.3f};
    }
    ShowBall(m_ballAt, m_ballSpeed.x * -2.0f);
}

// ---------------------------------------------------------------------------------------------------------
// The swing and the boy

void Yard::PlaceShadow(Ref<SpriteRenderer>& shadow, float x, float height, float width) {
    // The width counts only when the shadow is made; later calls change nothing but its place and
    // scale.
    if (!shadow)
        shadow =
            drawZoomImage(m_stage->game(), "Legacy/shadow", {.size = {width, width / 4}, .order = SHADOWS});
    // The higher, the smaller: 1.2 on the ground, 0.7 at a height of 410, and 0.2 from 820
    // upwards.
    const float scale = std::clamp(1.2f - height / 820.0f, 0.2f, 1.2f);
    setObjectPos(shadow->gameObject(), {x, FLOOR_Y, 0});
    shadow->transform().SetLocalScale({scale, scale, 1.0f});
}

void Yard::ShowSwing(const Swing& swing) {
    // Pulled back is above 0 for Swing, but the drawn rotation runs the other way, hence the minus
    // here and in LeaveTrace.
    m_swing->transform().SetLocalAngles({0, 0, -swing.angle});
    // The flying boy uses the same shadow. Without this test the empty swing would pull it away
    // from him as it swings on.
    if (m_seated.gameObject().IsActive())
        PlaceShadow(m_boyShadow, swing.Seat().x + 20, FLOOR_Y - 100 - swing.Seat().y, 154);
}

void Yard::SeatBoy(bool isSeated) { m_seated.gameObject().SetActive(isSeated); }

// Leaves a pale copy of the swing and the boy at this pull. The one before it is destroyed, so
// there is a single trace at a time.
void Yard::LeaveTrace(float pull) {
    if (m_trace) m_trace->Destroy();
    m_trace = makeGameObject(m_stage->game(), "trace", Vec3(PIVOT));
    drawZoomImage(*m_trace, Picture("ropes"), {.pivot = Pivot::TOP, .order = TRACE});
    PlayerFigure(*m_trace, THE_BOY, m_face, "sit", {.at = {0, 500}, .order = TRACE + 1});
    m_trace->transform().SetLocalAngles({0, 0, -pull});
    sprendAlpha(*m_trace, TRACE_ALPHA);
}

void Yard::ShowBoy(std::string_view pose, Vec2 at, float angle) {
    // Only the first call makes the figure. PoseBoy and MoveBoy do nothing as long as there is
    // none, so a scene has to begin with ShowBoy.
    if (!m_boy) m_boy = PlayerFigure(m_stage->game(), THE_BOY, m_face, pose, {.order = BOY});
    PoseBoy(pose);
    MoveBoy(at, angle);
}

void Yard::PoseBoy(std::string_view pose) {
    if (m_boy) m_boy.Pose(pose);
}

void Yard::MoveBoy(Vec2 at, float angle, float scale) {
    if (!m_boy) return;
    GameObject& boy = m_boy.gameObject();
    boy.transform().SetLocalScale({scale, scale, 1});
    setObjectPos(boy, Vec3(at));
    boy.transform().SetLocalAngles({0, 0, angle});
    PlaceShadow(m_boyShadow, at.x, GROUND_Y - at.y, 154);
    // The cats look after him, and the puddle shows him to himself.
    for (const Ref<SpriteRenderer>& cat : m_cats)
        if (cat) cat->transform().SetLocalScale({objectPos(cat->gameObject()).x < at.x ? -1.0f : 1.0f, 1, 1});
    // Full above the middle of the puddle, half at 130 units to the side and nothing from 260 on;
    // on the ground he isn't mirrored at all. The reflection follows his x but keeps the height of
    // the puddle.
    const float seen =
        at.y < GROUND_Y ? std::max(1.0f - std::abs(at.x - PUDDLE.x) / PUDDLE_WIDTH, 0.0f) : 0.0f;
    sprendAlpha(m_reflection.gameObject(), 0.7f * seen);
    setObjectPos(m_reflection.gameObject(), {at.x, PUDDLE.y, 0});
}

// The shadow is an object of the yard and not a child of the boy, so it doesn't fade with him, and
// RemoveBoy has to take it away separately.
void Yard::FadeBoy(float alpha) {
    if (m_boy) sprendAlpha(m_boy.gameObject(), alpha);
}

void Yard::RemoveBoy() {
    m_boy.Remove();
    Remove(m_boyShadow);
}

// ---------------------------------------------------------------------------------------------------------
// The bulldog and the ball

void Yard::PoseDog(std::string_view pose) { swapSRSprite(*m_dog, Picture("dog_" + std::string(pose))); }

// Both values count from the dog's own place and not from the last call, so 0 and 0 put him back.
// They are kept because DrawChain needs them when BreakLoose calls it.
void Yard::MoveDog(float shift, float lift) {
    m_dogShift = shift;
    m_dogLift = lift;
    setObjectPos(m_dog->gameObject(), {DogX() + shift, DOG_Y - lift, 0});
    DrawChain();
}

// Mirrors the dog, which moves his collar to the other side, so the chain has to be drawn again.
// Nothing but a new Build ties him up.
void Yard::BreakLoose() {
    m_isLoose = true;
    m_dog->transform().SetLocalScale({-1, 1, 1});
    DrawChain();
}

// From the stake to his collar; once he is loose it drags behind him.
void Yard::DrawChain() {
    if (!m_chain)
        m_chain = drawZoomImage(m_stage->game(), Picture("chain"), {.pivot = Pivot::LEFT, .order = CHAIN});
    // On the chain the collar is 70 left of his middle and the other end 330 right of it. Loose,
    // the collar is 70 to the right and the end trails 380 behind it, on the floor.
    const Vec2 collar{DogX() + m_dogShift + (m_isLoose ? -COLLAR.x : COLLAR.x), DOG_Y - m_dogLift + COLLAR.y};
    const Vec2 end = m_isLoose ? Vec2{collar.x - 380, FLOOR_Y} : Vec2{DogX() + STAKE, FLOOR_Y - 10};
    spanImage(*m_chain, collar, end, 400);
}

void Yard::ShowBall(Vec2 at, float turn) {
    if (!m_ball) m_ball = drawZoomImage(m_stage->game(), Picture("ball"), {.order = BALL});
    // The place is remembered because KickBall and Idle go on from it. The turn is added to the
    // earlier ones, so callers pass only what the ball rolls in this step.
    m_ballAt = at;
    m_ballTurn += turn;
    setObjectPos(m_ball->gameObject(), Vec3(at));
    m_ball->transform().SetLocalAngles({0, 0, m_ballTurn});
    PlaceShadow(m_ballShadow, at.x, BALL_Y - at.y, 51);
}

void Yard::KickBall() {
    if (!m_ball) return;
    // To the right and up, since y grows downwards. From here on Idle moves the ball.
    m_ballSpeed = {5, -8};
    m_isBallKicked = true;
}

void Yard::RemoveBall() {
    Remove(m_ball);
    Remove(m_ballShadow);
    // If the flag stayed set, Idle would go on calling ShowBall, which draws a ball whenever there
    // is none.
    m_isBallKicked = false;
}

void Yard::SendKitten(float from) {
    RemoveBall();
    // Idle walks the kitten to the left as soon as it exists. Its height, FLOOR_Y + 45, is the one
    // WalkKitten hops from, so the two have to agree.
    m_kitten = drawZoomImage(m_stage->game(), Picture("kitten_1"),
                             {.at = {from, FLOOR_Y + 45}, .pivot = Pivot::BOTTOM, .order = BALL});
}

void Yard::WalkKitten() {
    constexpr float STEP = 4.2f, STRIDE = 25.0f;
    const float x = objectPos(m_kitten->gameObject()).x - STEP;
    // The hop and the picture follow from the place, so no counter is needed. At an x of 60 the
    // way is 2.4: the kitten is 7.6 above the ground in its first picture. The pictures change at
    // whole strides, when it touches the ground. The absolute value keeps this going left of 0.
    const float way = std::abs(x) / STRIDE;
    setObjectPos(m_kitten->gameObject(), {x, FLOOR_Y + 45 - 8.0f * std::abs(std::sin(way * PI)), 0});
    swapSRSprite(*m_kitten, Picture(static_cast<int32_t>(way) % 2 == 0 ? "kitten_1" : "kitten_2"));
}

void Yard::ShowCloud(std::string_view cloud, Vec2 at, float scale, float angle) {
    // The picture and what belongs to it are chosen only here. A call with another name moves the
    // old cloud, so RemoveCloud has to come before a change from one to the other.
    if (!m_cloud) {
        m_cloud = drawZoomImage(m_stage->game(), Picture(cloud), {.order = CLOUD});
        // One knows him.
        GameObject& drawn = m_cloud->gameObject();
        if (cloud == "star") drawFace(drawn, m_face, {.at = {0, 6}, .size = {56, 56}, .order = CLOUD + 1});
        if (cloud == "fight") {
            // The boy is an object of his own within the cloud, so that LeaveFight can take him
            // out while the cloud stays.
            m_fighter = makeGameObject(drawn, "boy", {-128, 84, 0});
            m_fighter->transform().SetLocalAngles({0, 0, 20});
            drawFace(*m_fighter, m_face, {.size = {178, 178}, .order = CLOUD + 1});
            for (const std::string_view worn : {"AtlasBurankoFly/cap", "Legacy/mood_dizzy"})
                drawZoomImage(*m_fighter, worn, {.scale = {1.1f, 1.1f}, .order = CLOUD + 2});
        }
    }
    setObjectPos(m_cloud->gameObject(), Vec3(at));
    m_cloud->transform().SetLocalScale({scale, scale, 1});
    m_cloud->transform().SetLocalAngles({0, 0, angle});
}

void Yard::LeaveFight() {
    if (m_fighter) m_fighter->Destroy();
}

void Yard::RemoveCloud() { Remove(m_cloud); }

// Pushes x on by way until it is at least CLEAR from each balloon. From 1300 in steps of 50 it
// passes the one at 1370 and stops at 1600. The sign of way gives the direction, and it must not
// be 0, or a covered x would never get free. The lambda is made anew for each test and so sees the
// moved x.
float Yard::FreeSky(float x, float way) const {
    while (
        std::ranges::any_of(BALLOONS, [x](const SceneryRow& row) { return std::abs(row.at.x - x) < CLEAR; }))
        x += way;
    return x;
}

}  // namespace game::burankofly
