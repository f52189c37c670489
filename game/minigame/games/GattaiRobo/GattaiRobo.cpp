/*
 * Runs a game of memory and pinching: the opening shows how thick a post is, and the player then
 * sets two claws to fit it. Build makes both robot halves, Odem plays the opening, and OdemEnd
 * fixes the state in which TurnGame starts the play. Run takes the gap from the fingers or from
 * received values until it is final, then LetGo grades it and TurnBack plays the ending that
 * belongs to the grade. Idle moves the halves by the sways and by m_shot, so many scenes merely
 * set these and wait.
 */
#include "game/minigame/games/GattaiRobo/GattaiRobo.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/RestingFinger.h"
#include "game/ui/CommonLabel.h"

namespace game::gattairobo {
namespace {

constexpr std::string_view ATLAS = "AtlasGattaiRobo/";
// The origin of m_world. Places are given on the design screen, and Place subtracts this to get
// local ones.
constexpr Vec2 MIDDLE{375, 667};
constexpr float CLOSE_UP = 4.0f, DOCKING = 1.8f;  // scales of a half
constexpr float JOINT = 297.0f;                   // from the upper half's place down to the lower one's
constexpr float TILE = 512.0f, SPACE = 5 * TILE;
constexpr float POST_EDGE = 8.0f, POST_MIDDLE = 18.0f;  // half of what is drawn between the edges
constexpr int32_t BOMB_SECONDS = 9, THINKING = 180, EASE_STEPS = 20;
constexpr Vec2 BOMB_AT{375, 534};
constexpr Vec2 VISOR{0, -64};  // of the head, from its neck
constexpr float FACE = 118;
constexpr Order RAYS = 2, PLANET = 4, EFFECT = 60, LOWER = 100, UPPER = 110, BLAST = 130, WORDS = 140,
                BALLOON = 150;

// What a half is doing: the figures' number "act".
enum Act : int32_t {
    STANDS = 0,
    UNFOLDS = 10,
    HEAD_STUCK = 20,
    ARMS = 3,
    BREAKS = 4,
    POSES = 5,
    STUCK_POSE = 6
};
// Goes to the pilot's own animator under the same name "act", so these numbers have nothing to do
// with those of Act.
enum Bear : int32_t { TALKS = 1, SHOCKED = 2, SCOLDS = 3, WORRIES = 4 };

// What is seen of the robot when it is one, or ought to be.
constexpr Shot DOCKED{517, DOCKING}, LEGS{60, 2.0f}, LEGS_NEAR{10, 2.15f}, SHOULDERS{820, 1.7f},
    WHOLE{590, 1.25f}, BELOW_THE_BEAR{710, 1.15f}, WOBBLING{480, 1.15f}, LEGS_ALONE{150, 1.85f};

std::string Picture(std::string_view name) { return std::string(ATLAS) + std::string(name); }

constexpr CutinFacts CUTIN{
    .atlas = "AtlasGattaiRobo",
    .at = {20, 64},
    .width = 890,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {-18, 68}, .scale = 200 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {-24, 158}}},
    .bubble = {.words = "よし！\n合体フォーメー\nションだ！",
               .wordsSize = 36,
               .at = {-180, 80},
               .size = {400, 267}}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasGattaiRobo",
                               .pictures = {"op_zubattaisar_01", "op_zubattaisar_02"},
                               .text = "ピンチして合体パーツの\nサイズを合わせろ！",
                               .operation = ConstantsType::GameOperationType::PINCH_IN,
                               .fingerPos = {180, -10},
                               .changes = {{0.0f, 0, 0.0f}, {0.35f, 1, 0.15f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void GattaiRobo::Init() {
    CreateViewers(CUTIN, MONITOR);
    SetRecord(ValueType::CENTI_METER, true);
}

// Draws a thickness for each player, both ends included since the upper bound is exclusive. The
// second number is the fitting gap without its fraction plus at least 8, so it is more than 7 too
// wide.
std::vector<GattaiRobo::FirstData> GattaiRobo::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data;
    for (int32_t i = 0; i < players; ++i) {
        const int32_t thickness = random.Int(THINNEST, THICKEST + 1);
        data.push_back({thickness, static_cast<int32_t>(GapFor(thickness)) + 8 + random.Int(0, 12)});
    }
    return data;
}

// Sways, m_shot and m_loose are cleared before the models are made, because Idle acts on whatever
// they hold and would drag the new halves along.
void GattaiRobo::Build() {
    m_phase = Phase::SCENE;
    m_score = {};
    m_gap = OPEN;
    m_step = m_time = 0;
    m_upperY = m_lowerY = m_upperX = {};
    m_shot.reset();
    m_loose = {};
    m_world = makeGameObject(m_stage->game(), "world", Vec3(MIDDLE));
    SetSpace("space", 4);
    m_upper.model = makeModel(*m_world, "GattaiRobo/robot_up", {.order = UPPER});
    m_lower.model = makeModel(*m_world, "GattaiRobo/robot_low", {.order = LOWER});
    drawFace(*m_upper.model->FindBelow("head"), PlayerHead(),
             {.at = Vec3(VISOR), .size = {FACE, FACE}, .order = 3});
    BuildPost();
    SetClaws(52, 0);
    // Both halves wait outside the picture, 1200 to the left and to the right of the middle.
    // SlideIn starts from there when Orbit is left out.
    Place(m_upper, {-825, 147}, 0.4f);
    Place(m_lower, {1575, 1617}, CLOSE_UP);
}

// The old panel has to go first, as m_space holds just one. Idle multiplies its clock by the speed
// set here.
void GattaiRobo::SetSpace(std::string_view picture, int32_t speed) {
    m_flight = speed;
    if (m_space) m_space->gameObject().Destroy();
    m_space = drawFlatPanel(*m_world, Picture(picture), {.size = {SPACE, SPACE}});
}

// The claws' inner edges and the post's outer ones meet exactly at GapFor().
void GattaiRobo::BuildPost() {
    const float half = PostHalf();
    // The middle piece is stretched to fill what the two edges leave. For a half of 44 it is (44 -
    // 8) / 18 = 2 times as wide as drawn, while the edges keep their size.
    m_lower.model->FindBelow("post")->transform().SetLocalScale({(half - POST_EDGE) / POST_MIDDLE, 1, 1});
    m_lower.model->FindBelow("edge_l")->transform().SetLocalPosition({-half, 0, 0});
    m_lower.model->FindBelow("edge_r")->transform().SetLocalPosition({half, 0, 0});
}

// Remembers place and scale in the half, since the sways and scenes change one coordinate and read
// the other back from here.
void GattaiRobo::Place(Half& half, Vec2 at, float scale) {
    half.at = at;
    half.scale = scale;
    setObjectPos(*half.model, Vec3(at - MIDDLE));
    half.model->transform().SetLocalScale({scale, scale, 1});
}

// Puts the halves together at any zoom: the joint and the loose offset both grow with the scale.
// m_loose moves the upper half alone; it stays zero unless Topple changes it.
void GattaiRobo::PlaceRobot(const Shot& shot) {
    Place(m_upper, Vec2{MIDDLE.x, shot.y} + m_loose.off * shot.scale, shot.scale);
    m_upper.model->transform().SetLocalAngles({0, 0, m_loose.angle});
    Place(m_lower, {MIDDLE.x, shot.y + JOINT * shot.scale}, shot.scale);
}

// Moves m_shot and leaves the drawing to Idle. Without an earlier shot it starts at its goal,
// which makes a cut. Two of these at once would write over each other, so callers leave enough
// steps between them: Dock waits 43 after one that takes 24.
Routine GattaiRobo::Show(Shot to, int32_t steps) {
    const Shot from = m_shot.value_or(to);
    for (int32_t n = 1; n <= steps; ++n) {
        const float left = Brake(n, 0, steps);
        m_shot = Shot{Lerp(to.y, from.y, left), Lerp(to.scale, from.scale, left)};
        co_await NextFrame();
    }
}

void GattaiRobo::Act(const Half& half, int32_t act) {
    half.model->GetComponent<Animator>()->SetInteger("act", act);
}

// From 0, upright, to 1, lying on its side. It turns the world, so whatever hangs on it comes
// along.
void GattaiRobo::Turn(float part) { m_world->transform().SetLocalAngles({0, 0, 90 * part}); }

// Moves both claws and the rail, and keeps m_gap equal to what is seen. The gap is one claw's
// distance from the middle, so the opening is twice as wide. With `out` at 0 the claws are 130
// units drawn in, at 1 they are fully out.
void GattaiRobo::SetClaws(float gap, float out) {
    m_gap = gap;
    const float up = 130 * (1 - out);
    GameObject& rail = *m_upper.model->FindBelow("rail");  // it comes out with them
    rail.transform().SetLocalPosition({0, up - 4, 0});
    rail.transform().SetLocalScale({(gap + 18) / 150, 1, 1});
    m_upper.model->FindBelow("claw_l")->transform().SetLocalPosition({-gap, up, 0});
    m_upper.model->FindBelow("claw_r")->transform().SetLocalPosition({gap, up, 0});
}

void GattaiRobo::Shake(float height) { m_stage->setCamera({0, height}); }

// The height is meant per step that is left, not in all: with 1 and 60 steps the third step moves
// the camera by 57 * sin 90 = 57. At the last step the factor is 0, so the camera comes to rest at
// its place.
Routine GattaiRobo::Tremble(float height, int32_t steps) {
    for (int32_t n = 0; n <= steps; ++n) {
        Shake(height * static_cast<float>(steps - n) * SinDegrees(static_cast<float>(n) * 30));
        co_await NextFrame();
    }
}

// Advances by `speed` degrees a call. The remainder keeps the angle small, so it loses no
// precision however long the sway goes on.
float GattaiRobo::Sway::Next() {
    angle = std::fmod(angle + speed, 360.0f);
    return middle + width * SinDegrees(angle);
}

void GattaiRobo::Idle() {
    // The order below counts: sways come first, and a set m_shot then places both halves anew.
    // Scenes that place a half by hand, such as OverScene, therefore leave m_shot empty.
    ++m_time;
    // The offset runs from -256 to 256 and jumps back by one tile, which can't be seen in a
    // repeating picture. The panel is five tiles wide, so its edge still lies 1024 from the middle
    // at the worst moment.
    setObjectPos(m_space->gameObject(),
                 {0, std::fmod(static_cast<float>(m_time * m_flight), TILE) - TILE / 2});
    if (m_upperY.isOn) Place(m_upper, {m_upper.at.x, m_upperY.Next()}, m_upper.scale);
    if (m_upperX.isOn) Place(m_upper, {m_upperX.Next(), m_upper.at.y}, m_upper.scale);
    if (m_lowerY.isOn) Place(m_lower, {m_lower.at.x, m_lowerY.Next()}, m_lower.scale);
    if (m_shot) PlaceRobot(*m_shot);
    if (m_rays) {
        // Bit 3 of the clock changes every 8 steps, which makes the rays flicker between two sizes
        // and angles.
        const bool isLarge = (m_time & 8) != 0;
        const float scale = isLarge ? 1.2f : 1.0f;
        m_rays->transform().SetLocalScale({scale, scale, 1});
        m_rays->transform().SetLocalAngles({0, 0, isLarge ? 10.0f : 0.0f});
    }
    // Seen for 40 steps out of 60.
    if (m_hints) m_hints->SetActive(m_time % 60 < 40);
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine GattaiRobo::Odem() {
    _PlaySe(SeType::GATTAI_SE02, 0, 1.0f, 128 / 60.0f);
    // Without it the halves are still where Build put them, and SlideIn brings them in from there.
    if (hitorime()) co_await Orbit();
    co_await SlideIn();
    co_await waitCutin();
    co_await Change();
    co_await ShowPost();
    co_await Part();
    co_await ComeBack();
    StopSe(true);
    Sound(SeType::GATTAI_SE01);
}

// Sets the end of the opening outright, whatever the routines have left: the post out of sight,
// the claws open and the world on its side. The play relies on these values, and TurnBack starts
// from the same 317 and 30 of the sway.
void GattaiRobo::OdemEnd() {
    StopSe(true);
    SetSpace("space_fast", 14);
    m_lowerY.isOn = m_upperX.isOn = false;
    Place(m_lower, {375, 2467}, DOCKING);
    Place(m_upper, {375, 317}, CLOSE_UP);
    m_upperY = {317, 30, 2, 0, true};
    m_upper.model->FindBelow("jets")->SetActive(false);
    SetClaws(OPEN);
    Turn(1);
}

// The middles are the heights at which Build placed the halves.
void GattaiRobo::Hover() {
    m_upperY = {147, 40, 3.3f, 0, true};
    m_lowerY = {1617, 30, 3, 0, true};
}

// Both rise in a spiral round each other, until one is far off and the other very near. While the pilot
// speaks of it, that one keeps out of his balloon's way.
Routine GattaiRobo::Orbit() {
    constexpr float BESIDE = 1150;  // the widest screen
    // `turns` counts half turns, which pass at 8, 6 and 4 degrees a step. They take 23, 30 and 44
    // steps, so the spiral ends at n = 216 with a radius of 605. Then the radius jumps to 1200 and
    // the halves drift apart at 2 degrees a step.
    float angle = 0, radius = 120;
    int32_t turns = 0;
    // Lasts 121 steps at least, and longer while the pilot's balloon is open.
    for (int32_t n = 120; n <= 240 || m_fuki.IsOpen(0); ++n) {
        if (n == 159) BearComes(false);
        if (n == 179)
            BearSays(activePlayerInfo()->m_userName + "！\n合体しましょう！", TALKS, 80, 42, false, false);
        angle += turns < 3 ? static_cast<float>(8 - 2 * turns) : 2.0f;
        if (turns < 3) radius += 5;
        if (turns < 3 && angle >= (turns == 1 ? 360.0f : 180.0f)) {
            if (turns == 1) angle -= 360;
            ++turns;
            // During the second half turn the upper half passes behind the lower one; the sine is
            // negative then, so it is drawn smaller too.
            m_upper.model->GetComponent<SortingGroup>()->SetSortingOrder(turns == 1 ? LOWER - 10 : UPPER);
            if (turns == 3) {
                radius = 1200;
                // From here on the sways set the heights, and the loop below changes x alone.
                Hover();
            }
        }
        const float x = radius * SinDegrees(angle + 90);
        if (turns < 3) {
            const float near = (turns == 2 ? 0.5f : 0.2f) * SinDegrees(angle);
            const float y = 667 + 1400 * Brake(n, 120, 240);
            Place(m_upper, {375 + x, y}, 0.7f * (1 + near));
            Place(m_lower, {375 - x, y}, 0.7f * (1 - near));
        } else {
            Place(m_upper, {375 + 0.25f * x, m_upper.at.y}, 0.4f);  // far off one still sees it
            // Held at least 1150 from the middle, so the large half stays outside even when the
            // circle would bring it back.
            Place(m_lower, {375 + std::max(-x, BESIDE), m_lower.at.y}, CLOSE_UP);
        }
        co_await NextFrame();
    }
    m_bear->Close();
}

// Starts from wherever the halves are: at n = 0 the formula gives the old x, for instance 275 +
// (-1200 + 100) = -825. The upper half ends at 275, the lower one at 375.
Routine GattaiRobo::SlideIn() {
    const float offset = m_upper.at.x - MIDDLE.x, near = m_lower.at.x - MIDDLE.x;
    // After Orbit the sways are running already, and a new start would make the halves jump.
    if (!m_upperY.isOn) Hover();
    for (int32_t n = 0; n < 90; ++n) {
        const float left = Brake(n, 0, 89);
        Place(m_upper, {275 + (offset + 100) * left, m_upper.at.y}, 0.4f);
        Place(m_lower, {375 + near * left, m_lower.at.y}, CLOSE_UP);
        co_await NextFrame();
    }
}

Routine GattaiRobo::Change() {
    for (int32_t n = 1; n <= 40; ++n) {
        m_sweep.Draw(m_stage->ui(), 3 * n);
        // The picture changes halfway, in the middle of the sweep.
        if (n == 20) SetSpace("space_fast", 14);
        co_await NextFrame();
    }
    m_sweep.Draw(m_stage->ui(), -1);
}

Routine GattaiRobo::ShowPost() {
    ShowWatching(false);  // it would lie on the post
    // Swings about 275, where SlideIn has left the half, and starts at angle 0, so there is no
    // jump.
    m_upperX = {275, 120, 0.8f, 0, true};
    co_await Steps(80);
    Sound(SeType::GATTAI_SE03);
    co_await Steps(70);
    Sound(SeType::GATTAI_SE04);
    co_await Steps(10);
    m_words = makeGameObject(m_stage->game(), "words");
    mountText(*m_words, "この太さを覚えろ！",
              {.at = {375, 367},
               .size = 72,
               .box = {740, 128},
               .color = Color::Rgb(0xFF4040),
               .outline = 5,
               .order = WORDS});
    const float half = PostHalf();
    // Hung on the lower half, the marks share its units and its scale, so they sit exactly on the
    // post's edges and sway with it.
    Ref<GameObject> marks = makeGameObject(*m_lower.model, "marks", {0, -230});
    for (const float side : {-1.0f, 1.0f}) {
        drawZoomImage(*marks, Picture("mark"),
                      {.at = {side * half, 0}, .pivot = Pivot::RIGHT, .scale = {-side, 1}, .order = 20});
        drawZoomImage(*marks, Picture("mark_arrow"),
                      {.at = {side * (half + 28), 0}, .scale = {-side * 0.4f, 0.4f}, .order = 21});
    }
    for (int32_t n = 0; n < 120; ++n) {
        // Three blinks of 30 steps on and 10 off, with a tick at the start of each.
        if (n % 40 == 0) Sound(SeType::MINUT_WATCH);
        marks->SetActive(n % 40 < 30);
        co_await NextFrame();
    }
    marks->Destroy();
    m_words->Destroy();
}

// One flies up, the other sinks.
Routine GattaiRobo::Part() {
    for (int32_t c = 1; c <= 80; ++c) {
        const auto time = static_cast<float>(c);
        // The swing shrinks from 40 to nothing before the sway is switched off, or the half would
        // jump as it sets out. The lower one does the same over 40 steps.
        if (c <= 20) m_upperY.width = (20 - time) * 2;
        if (c <= 40) m_lowerY.width = (40 - time) * 1.5f / 2;
        if (c == 20) {
            m_upperY.isOn = false;
            Sound(SeType::GATTAI_SE01);
        }
        if (c == 40) {
            m_lowerY.isOn = false;
            StartRoutine(LeaveOutline());
        }
        // Flies off faster and faster: at step 50 it is 375 higher, at step 80 it is 1500 higher,
        // at -1353.
        if (c > 20) Place(m_upper, {m_upper.at.x, 147 - 1500 * (time - 20) * (time - 20) / 3600}, 0.4f);
        if (c > 40) Place(m_lower, {375, 1617 + 1150 * (time - 40) / 40}, CLOSE_UP);
        co_await NextFrame();
    }
    m_upperX.isOn = false;
    // Already waits below the picture in the size in which it will dock.
    Place(m_lower, {375, 2467}, DOCKING);
}

// `edge` is a copy, so changing its x for the two sides leaves the caller's alone.
void GattaiRobo::DrawOutline(GameObject& parent, float half, Drawn edge) {
    for (const float side : {-1.0f, 1.0f}) {
        edge.at.x = side * half;
        drawZoomImage(parent, Picture("memory"), edge);
    }
}

Routine GattaiRobo::LeaveOutline() {
    constexpr int32_t STEPS = 90;
    constexpr float FOOT = 155;  // of the post, above the half's place
    // Fixed in the world and not to the half, so it stays while the post sinks away. For that
    // reason the half's scale has to be multiplied in here and in the width below.
    const Vec2 at = m_lower.at - MIDDLE - Vec2{0, FOOT * CLOSE_UP};
    Ref<GameObject> outline = makeGameObject(*m_world, "outline", Vec3(at));
    DrawOutline(*outline, PostHalf() * CLOSE_UP,
                {.at = {0, -500}, .scale = {2.6f, 3.4f}, .order = LOWER - 1});
    for (int32_t n = 0; n < STEPS && outline; ++n) {
        // Fully visible for the first 45 steps, then it fades.
        sprendAlpha(*outline, 1 - Share(n, STEPS / 2, STEPS));
        co_await NextFrame();
    }
    Remove(outline);
}

// The upper half comes back as large as the post was, and everything lies down on its side.
Routine GattaiRobo::ComeBack() {
    constexpr int32_t COMES = 60, CLAWS_COME = 25;
    constexpr float SHUT = 52;
    m_upper.model->FindBelow("jets")->SetActive(false);
    // Comes down from above the picture, from -183 to 317.
    for (int32_t n = 1; n <= COMES; ++n) {
        Place(m_upper, {375, 317 - 500 * Brake(n, 0, COMES)}, CLOSE_UP);
        co_await NextFrame();
    }
    m_upperY = {317, 30, 2, 0, true};
    co_await Steps(15);
    Sound(SeType::GATTAI_SE03);
    co_await Steps(5);
    for (int32_t n = 1; n <= CLAWS_COME; ++n) {
        SetClaws(SHUT, 1 - Brake(n, 0, CLAWS_COME));
        co_await NextFrame();
    }
    Sound(SeType::GATTAI_SE04);
    // Not awaited: the world turns for 60 steps while the claws open below.
    StartRoutine(LieDown());
    co_await Steps(15);
    Sound(SeType::GATTAI_SE06);
    // Opens by one unit a step from SHUT up to OPEN, where the player starts.
    for (float gap = SHUT; gap <= OPEN; ++gap) {
        SetClaws(gap);
        co_await NextFrame();
    }
    Sound(SeType::GATTAI_SE04);
    co_await Steps(15);
}

Routine GattaiRobo::LieDown() {
    constexpr int32_t STEPS = 60;
    for (int32_t n = 1; n <= STEPS; ++n) {
        Turn(Share(n, 0, STEPS));
        co_await NextFrame();
    }
}

void GattaiRobo::ShowHints() {
    // Hints are for the person who plays on this phone and not for spectators.
    if (!m_turn.isOwn || PlaysSubstitute()) return;
    m_hints = makeGameObject(m_stage->game(), "hints", Vec3(MIDDLE));
    for (const float side : {-1.0f, 1.0f})
        drawZoomImage(*m_hints, Picture("pinch_arrow"),
                      {.at = {-60, side * 500}, .scale = {1, -side}, .order = WORDS});
    m_words = makeGameObject(m_stage->game(), "words", {640, 565});  // clear of the bomb's fuse
    CommonLabel* text = mountText(*m_words, "サイズを合わせろ！",
                                  {.size = 76,
                                   .box = {900, 120},
                                   .color = Color::Rgb(0xFF4040),
                                   .outline = 5,
                                   .order = WORDS,
                                   .vertical = true});
    // The words hang on the stage, which isn't turned with the world, so the label itself gets the
    // quarter turn.
    text->transform().SetLocalAngles({0, 0, -90});
    if (auto* hand = FingerMotionController::CreateObject(m_words.get())) {
        hand->gameObject().SetLayer(m_words->Layer());
        hand->SetBaseSortingOrder(WORDS + 1);
        setObjectPos(hand->gameObject(), {-260, 162});
        hand->SetOperationType(ConstantsType::GameOperationType::PINCH_IN, true);
    }
}

// Emptying the references matters as much as destroying: Idle and Pinch test them before use.
// Calling it twice does no harm.
void GattaiRobo::HideHints() {
    if (m_hints) m_hints->Destroy();
    if (m_words) m_words->Destroy();
    m_hints = m_words = nullptr;
}

// ---------------------------------------------------------------------------------------------------------
// The play

void GattaiRobo::TurnGame() {
    initTimeBomb(BOMB_SECONDS, BOMB_AT);
    ShowHints();
    // A finger that has been down since the opening must be lifted before it counts.
    m_mustLift = touch().isDown;
    m_hasPinched = false;
    m_spread.reset();
    m_step = 0;
    m_phase = Phase::PINCH;
}

// One step of the play. SCENE leaves everything to the routines, PINCH takes in fingers or
// received values, and EASE lets a spectator's claws close in on the final gap before they let go.
void GattaiRobo::Run() {
    if (m_phase == Phase::SCENE) return;
    ++m_step;
    if (m_phase == Phase::EASE) {
        SetClaws(chuPos(m_gap, ghostat()[0], 0.3f));
        if (m_step >= EASE_STEPS) LetGo();
        return;
    }
    if (MeasuresHere()) {
        Pinch();
    } else if (PlaysHere() && m_hasPinched) {
        // Once he has begun, leaving the measuring phase sends his gap as final, marked by the 1.
        sndParam({m_gap, 0, 1});  // what he has reached counts
    } else if (HasGlimpse()) {
        SetClaws(chuPos(m_gap, ghostat()[0], 0.3f));
    }
    if (!IsPlayed(zeroTimeBomb(), THINKING)) return;
    HideHints();
    m_step = 0;
    // A negative gap stands for time that ran out, so there is nothing to grade against the post.
    if (ghostat()[0] < 0) {
        m_phase = Phase::SCENE;
        return Perform(TimeIsUp());
    }
    closeTimeBomb();
    m_phase = Phase::EASE;
    // Where the player pinched himself, the claws already show the result and need no easing.
    // LetGo sets the phase to SCENE and so overrides EASE.
    if (m_hasPinched) LetGo();
}

// With one finger lifted it waits, and goes on from where the two touch again.
void GattaiRobo::Pinch() {
    const bool isInVain = touch().isDown && (m_mustLift || !touch().spread);  // it takes two
    if (m_words) m_words->transform().SetLocalAngles({0, 0, isInVain ? 5 * Wobble(m_step) : 0.0f});
    // The step in which the finger is lifted is used up too; measuring begins with the next touch.
    if (m_mustLift) {
        m_mustLift = touch().isDown;
        return;
    }
    if (!touch().isDown) {
        // Forgetting the spread makes the next touch start afresh instead of jumping by the
        // difference. The gap goes out as final, but the player may go on while the phase lasts.
        m_spread.reset();
        if (m_hasPinched) sndParam({m_gap, 0, 1});
        return;
    }
    const std::optional<float> spread = touch().spread;
    // It takes two measured steps in a row to count as a pinch, since one spread alone gives no
    // change.
    if (spread && m_spread && !m_hasPinched) {
        m_hasPinched = true;
        HideHints();
    }
    // A quarter of the change: fingers that come 40 closer move each claw by 10. The clamp keeps
    // the gap within its range, and whatever was pinched beyond it is not made up for later.
    if (spread && m_spread) SetClaws(std::clamp(m_gap + (*spread - *m_spread) * 0.25f, NARROWEST, WIDEST));
    m_spread = spread;
    // Every tenth step the gap goes out as a glimpse, marked by the 0, which doesn't end the turn.
    if (spread && m_step % 10 == 0) sndParam({m_gap, 0, 0});
}

void GattaiRobo::LetGo() {
    m_phase = Phase::SCENE;
    // Takes the received value exactly, so the claws seen are the ones that are graded, even if
    // easing hadn't quite arrived.
    SetClaws(ghostat()[0]);
    Sound(SeType::GATTAI_SE05);
    for (const float side : {-1.0f, 1.0f})
        makeModel(*m_upper.model, "GattaiRobo/sparks", {.at = {side * m_gap, 20}, .order = 30});
    // Must come before TurnBack, which chooses its scene by m_score.
    m_score = Grade();
    Perform(TurnBack());
}

Score GattaiRobo::createScore() {
    if (ghostat()[0] < 0) return {.inEva = Eva::TIME};
    return ScoreOf(ghostat()[0], Thickness());
}

// Values that earn a given grade. If the fit is 60.7, `fits` is 60, and the gaps are 61 for CRAZY,
// 67 for NICE, 75 for CHICKEN and 58 for OVER. Dropping the fraction before adding 1 gives a gap
// just above the fit. The default, -1, means that time ran out.
GattaiRobo::Values GattaiRobo::ValuesFor(GameResusltType grade) const {
    const float fits = std::floor(GapFor(Thickness()));
    switch (grade) {
        case GameResusltType::NONE: return {static_cast<float>(picNPCData(48, 92)), 0, 1};
        case GameResusltType::CRAZY: return {fits + 1, 0, 1};
        case GameResusltType::NICE: return {fits + 7, 0, 1};
        case GameResusltType::CHICKEN: return {fits + 15, 0, 1};
        case GameResusltType::OVER: return {fits - 2, 0, 1};
        default: return {-1, 0, 1};
    }
}

// Brings received values into the form the play expects: the flag becomes 0 or 1 and the gap is
// clamped. A negative gap means something when final; in a mere glimpse it becomes OPEN, so no
// claws are drawn at -1.
GattaiRobo::Values GattaiRobo::Kept(Values received) const {
    const float isFinal = received[2] != 0.0f ? 1.0f : 0.0f;
    if (received[0] < 0) return {isFinal != 0.0f ? -1.0f : OPEN, 0, isFinal};
    return {std::clamp(received[0], NARROWEST, OPEN), 0, isFinal};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

Routine GattaiRobo::TimeIsUp() {
    HidePlates(0.5f, false);
    LeaveMusicFor(SeType::ZUZUCURE_WIND);
    enableTimeBomb();
    co_await Seconds(15 / 60.0f);
    m_upperY.isOn = false;
    m_upper.model->SetActive(false);
    m_lower.model->SetActive(false);
    co_await Seconds(45 / 60.0f);
    co_await Until([this] { return endTimeBomb(); });
    // LetGo is not reached on this way, so the grade is settled here.
    Grade();
    closeGame();
}

Routine GattaiRobo::TurnBack() {
    for (int32_t n = 0; n < 60; ++n) {
        const float left = 1 - Share(n, 0, 59);
        Turn(left);
        // Starts at 317 with a width of 29, close to the sway of the play, and reaches 517 with no
        // width after 29 steps. Idle turns these into the height, while the line below changes the
        // scale.
        m_upperY.middle = 517 - 200 * (1 - Share(n, 0, 29));
        m_upperY.width = static_cast<float>(std::max(29 - n, 0));
        Place(m_upper, m_upper.at, DOCKING + (CLOSE_UP - DOCKING) * left);
        co_await NextFrame();
    }
    m_upperY = {517, 10, 4, 0, true};
    Place(m_upper, {375, 517}, DOCKING);
    HidePlates(0, false);
    m_upper.model->FindBelow("jets")->SetActive(true);
    // Runs beside the ending, so the remembered post is seen between the claws while the real one
    // approaches.
    StartRoutine(RememberPost());
    switch (m_score.inEva) {
        case Eva::CRAZY:
            co_await Dock();
            co_await CrazyScene();
            break;
        case Eva::NICE:
            co_await Dock();
            co_await NiceScene();
            break;
        // Does its own joining, because Topple has to be timed against it.
        case Eva::CHICKEN: co_await ChickenScene(); break;
        default: co_await OverScene();
    }
    Shake(0);
    co_await Seconds(1.0f);
    closeGame();
}

Routine GattaiRobo::RememberPost() {
    constexpr int32_t STEPS = 130, BLINK = 24;
    // Hung on the upper half, so the outline at PostHalf() and the claws at m_gap are measured in
    // the same units and can be compared by eye.
    Ref<GameObject> memory = makeGameObject(*m_upper.model, "memory", {0, 16});
    DrawOutline(*memory, PostHalf(), {.order = 20});
    for (int32_t n = 0; n < STEPS && memory; ++n) {
        memory->SetActive(n % BLINK < BLINK * 2 / 3);
        if (n % BLINK == 0) Sound(SeType::MINUT_WATCH, 0.5f);
        co_await NextFrame();
    }
    Remove(memory);
}

Routine GattaiRobo::RisePlanet() {
    constexpr int32_t STEPS = 50;
    Ref<GameObject> planet = makeGameObject(*m_world, "planet");
    drawZoomImage(*planet, Picture("planet"), {.order = PLANET});
    drawZoomMono(*planet, {.at = {0, 376},  // down to the edge of a long screen
                           .pivot = Pivot::TOP,
                           .size = {1400, 500},
                           .color = Color::Rgb(0x57D47E),
                           .order = PLANET});
    m_onlooker = drawZoomImage(*planet, Picture("onlooker_hides"), {.at = {-262, -32}, .order = PLANET + 1});
    // Goes on until the planet is destroyed, so callers start it and don't await it. Once
    // FinalBlast has made m_rays, it leaves the onlooker to Flee.
    for (int32_t n = 0; planet; ++n) {
        setObjectPos(*planet, {0, 330 + 500 * Brake(n, 0, STEPS)});
        const float shiver = 2.5f * std::sin(static_cast<float>(n) * 0.9f);
        if (m_onlooker && !m_rays) setObjectPos(m_onlooker->gameObject(), {-262 + shiver, -32});
        co_await NextFrame();
    }
}

Routine GattaiRobo::Peep(int32_t steps) {
    constexpr float HIDDEN = -180, UP = 62;
    // Made at the first peep and used again for later ones.
    if (!m_eyes) m_eyes = drawZoomImage(*m_upper.model, Picture("collar_eyes"), {.order = 3});
    for (int32_t n = 0; n <= steps && m_eyes; ++n) {
        // Up in 8 steps and down in the last 8; with 120 steps the eyes stay up from step 8 to
        // 112.
        const float part = std::min(Share(n, 0, 8), Share(steps - n, 0, 8));
        setObjectPos(m_eyes->gameObject(), {0, HIDDEN - UP * part});
        co_await NextFrame();
    }
}

// The lower half rises and docks, and its legs unfold.
Routine GattaiRobo::Join() {
    // Four pushes, each slower than the first. The last one starts 20 below where the third ended,
    // which looks like a small slip before the halves lock.
    constexpr struct {
        int32_t steps;
        float from, to;
    } RISE[] = {{60, 2267, 1207}, {60, 1207, 1127}, {40, 1127, 1067}, {30, 1087, 1052}};
    co_await Steps(60);
    for (const auto& part : RISE)
        for (int32_t n = 1; n <= part.steps; ++n) {
            Place(m_lower, {375, Lerp(part.to, part.from, Brake(n, 0, part.steps))}, DOCKING);
            co_await NextFrame();
        }
    m_upperY.isOn = false;
    m_upper.model->FindBelow("jets")->SetActive(false);
    // From here on Idle places both halves. DOCKED puts the lower one at 517 + 297 * 1.8 = 1051.6,
    // and the last push ended at 1052, so the change isn't seen.
    m_shot = DOCKED;
    DeviceVibration();
    StartRoutine(Tremble(0.5f, 60));
    co_await Steps(10);
    co_await Show(LEGS, 30);
    Act(m_lower, UNFOLDS);
    m_lower.model->FindBelow("jets")->SetActive(false);
}

Routine GattaiRobo::Dock() {
    // Runs alongside the sounds and flashes below, which count their steps against it. Awaiting it
    // later brings both back together before the camera moves on.
    RoutineHandle joining = StartRoutine(Join());
    co_await Steps(39);
    Sound(SeType::GATTAI_SE08);
    co_await Steps(40);
    makeModel(*m_world, "GattaiRobo/thunder", {.order = BLAST});
    co_await Steps(10);
    Sound(SeType::GATTAI_SE09);
    co_await Steps(70);
    makeModel(*m_world, "GattaiRobo/bright", {.at = {0, 70}, .order = BLAST});
    co_await Steps(60);
    Sound(SeType::GATTAI_SE05);
    co_await joining;
    Sound(SeType::GATTAI_SE04);
    StartRoutine(Show(LEGS_NEAR, 24));
    co_await Steps(10);
    Sound(SeType::GATTAI_SE04);
    co_await Steps(12);
    Sound(SeType::GATTAI_SE05);
    co_await Steps(21);
    StartRoutine(Show(SHOULDERS, 30));
    co_await Steps(9);
    Act(m_upper, ARMS);
    co_await Steps(5);
    Sound(SeType::GATTAI_SE04);
    co_await Steps(12);
    Sound(SeType::GATTAI_SE05);
    co_await Steps(14);
}

Routine GattaiRobo::CrazyScene() {
    Act(m_upper, UNFOLDS);
    co_await Steps(15);
    Sound(SeType::GATTAI_SE11);
    co_await Steps(44);
    Act(m_upper, POSES);
    Act(m_lower, POSES);
    co_await Steps(41);
    StartRoutine(RisePlanet());
    StartRoutine(Show(WHOLE, 40));
    co_await Steps(9);
    Sound(SeType::GATTAI_SE10);
    co_await Steps(90);
    SoundManager::instance().StopBgm(0.5f);
    StartRoutine(ShowTitle("title_crazy"));
    co_await Steps(30);
    Sound(SeType::GATTAI_SE12);
    co_await Steps(50);
    FinalBlast();
    co_await Steps(41);
}

Routine GattaiRobo::NiceScene() {
    Act(m_upper, HEAD_STUCK);
    // The pushes take 189 steps in all and go on behind the pilot's first two lines.
    StartRoutine(PushHead());
    BearComes(false);
    co_await Steps(19);
    BearSays("あれ？\n頭がでねぇ……", WORRIES, 40, 36, false, false);
    co_await Steps(120);
    BearSays("ああ！\n時間が！！", SHOCKED, 40, 42, true, false);
    co_await Steps(120);
    m_bear->Close();
    co_await Steps(11);
    StartRoutine(RisePlanet());
    StartRoutine(Show(WHOLE, 40));
    co_await Steps(19);
    Act(m_upper, STUCK_POSE);
    Act(m_lower, POSES);
    co_await Steps(50);
    Sound(SeType::GATTAI_SE10);
    co_await Steps(30);
    LeaveMusicFor(SeType::ZUZUCURE_WIND);
    StartRoutine(ShowTitle("title_nice"));
    Sound(SeType::ACHIRA_SE12);
    co_await Steps(50);
    Sound(SeType::GATTAI_SE12);
    co_await Steps(70);
    FinalBlast();
    co_await Steps(41);
    // Moves the robot down and makes it smaller before the pilot appears above it.
    StartRoutine(Show(BELOW_THE_BEAR, 20));
    co_await Steps(19);
    BearComes(true);
    co_await Steps(20);
    BearSays("オイ！！", SCOLDS, 80, 60, true, true);
    StartRoutine(Peep(120));  // who has been shouted at
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    m_bear->Close();
}

// Out of the collar, faster and faster, and now and then his eyes get there.
Routine GattaiRobo::PushHead() {
    // Steps to wait before each push.
    constexpr int32_t PAUSES[] = {4, 25, 30, 30, 20, 10, 10, 10, 10, 10, 10, 10, 10};
    for (int32_t pushes = 0; const int32_t pause : PAUSES) {
        co_await Steps(pause);
        Sound(SeType::GATTAI_SE06, 0.45f);
        // Of the 13 pushes, 0 to 4, 7 and 10 show the eyes.
        if (pushes < 4 || pushes % 3 == 1) StartRoutine(Peep());
        ++pushes;
    }
}

Routine GattaiRobo::ChickenScene() {
    // Starts together with Join and counts its own steps. The body takes off after about 435 of
    // them, shortly before the pilot cries out.
    StartRoutine(Topple());
    co_await Join();
    Sound(SeType::GATTAI_SE04);
    co_await Steps(15);
    Sound(SeType::GATTAI_SE04);
    co_await Steps(20);
    Sound(SeType::GATTAI_SE05);
    co_await Steps(15);
    StartRoutine(Show(WOBBLING, 40));
    co_await Steps(89);
    BearComes(false);
    co_await Steps(18);
    BearSays("ああ！！\n上半身が！！", WORRIES, 60, 42, false, false);
    co_await Steps(92);
    BearSays("ええ！？\nこのままいくの！？", SHOCKED, 90, 36, true, false);
    co_await Steps(21);
    StartRoutine(Show(LEGS_ALONE, 50));
    co_await Steps(19);
    Act(m_lower, POSES);
    StartRoutine(RisePlanet());
    co_await Steps(140);
    m_bear->Close();
    co_await Steps(60);
    LeaveMusicFor(SeType::ZUZUCURE_WIND);
    StartRoutine(ShowTitle("title_chicken"));
    co_await Steps(70);
    Sound(SeType::CHANBA_BELL);
    co_await Steps(50);
    FinalBlast();
    co_await Steps(60);
    BearComes(true);
    co_await Steps(20);
    BearSays("いや合体\nできてねーし！", SCOLDS, 120, 46, true, true);
    co_await Steps(80);
    Sound(SeType::NERA_SE06);
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    m_bear->Close();
}

// The claws hold nothing: the upper body wobbles on its post, and off it goes.
Routine GattaiRobo::Topple() {
    constexpr int32_t WOBBLES = 195, FALLS = 300;
    // Join sets m_shot after some 250 steps, and m_loose has no effect before that. The wobble
    // therefore shows as soon as the halves are docked.
    co_await Steps(240);
    Sound(SeType::GATTAI_SE07);
    for (int32_t n = 1; n <= WOBBLES; ++n) {
        const auto time = static_cast<float>(n);
        m_loose.angle = std::min(time * 0.125f, 20.0f) * SinDegrees(time * 6);
        // The sine covers half a circle in 40 steps, so the body hops upwards and comes back, by
        // up to 40 units. The tilt swings to both sides and grows to 20 degrees.
        m_loose.off.y = -std::min(10 + time * 0.25f, 40.0f) * SinDegrees(std::fmod(time, 40.0f) * 4.5f);
        co_await NextFrame();
    }
    Sound(SeType::ZUJULI_FLY, 1, 14 / 60.0f);
    Vec2 speed{-3, -6};
    for (int32_t n = 0; n < FALLS; ++n) {
        m_loose.off += speed;
        m_loose.angle += 0.8f;
        // Gravity: the body rises for 20 steps and then falls faster and faster. The offset is
        // multiplied by the shot's scale when drawn.
        speed.y += 0.3f;
        co_await NextFrame();
    }
}

// Head-on: the post meets two claws.
Routine GattaiRobo::OverScene() {
    co_await Steps(60);
    for (int32_t n = 0; n < 88; ++n) {
        // Zero for the first 60 steps, while the half comes up to 1267. Then it creeps on to about
        // 1220, close to where Recoil takes it over.
        const float slowly = static_cast<float>(std::max(n - 59, 0)) * 50 / 30;
        Place(m_lower, {375, 1267 + 1000 * Brake(n, 0, 59) - slowly}, DOCKING);
        co_await NextFrame();
    }
    m_upperY.isOn = false;
    PlayClimax(SeType::GATTAI_SE07, SeType::CLIMAX_WRECK);
    DeviceVibration();
    co_await Recoil();
    Act(m_upper, BREAKS);
    Act(m_lower, BREAKS);
    // Runs on through the pilot's words up to the big explosion.
    StartRoutine(BlowUp());
    co_await Steps(65);
    BearComes(false);
    co_await Steps(20);
    LeaveMusicFor(SeType::TOKAKE_SE06, 0.5f, 0.35f);
    BearSays("まじか！\n緊急脱出を－", SCOLDS, 90, 42, true, false);
    co_await Steps(145);
    PlayClimax(SeType::ACHIRA_BOMB_3, SeType::CLIMAX_BLAST);
    DeviceVibration();
    StartRoutine(Tremble(1, 50));
    makeModel(*m_world, "GattaiRobo/explosion", {.at = {0, 100}, .scale = {2, 2}, .order = BLAST + 1});
    co_await Steps(10);
    // Begins clear and ends opaque, so that Drift can exchange the robot for its pieces unseen.
    Ref<SpriteRenderer> white = makeShadow(m_stage->ui(), {1, 1, 1, 0}, BALLOON + 50);
    for (int32_t n = 0; n <= 40; ++n) {
        white->SetColor({1, 1, 1, Share(n, 0, 40)});
        co_await NextFrame();
    }
    m_bear->Close();
    co_await Drift(white);
}

Routine GattaiRobo::Recoil() {
    constexpr int32_t STEPS = 60;
    Ref<GameObject> crash = makeGameObject(m_stage->game(), "crash", Vec3(MIDDLE));
    drawZoomImage(*crash, "MiniGameEffect/blast_star", {.at = {0, 70}, .order = BLAST});
    drawZoomImage(*crash, Picture("txt_gan"), {.at = {0, -250}, .order = WORDS});
    StartRoutine(Tremble(1, STEPS));
    for (int32_t n = 1; n <= STEPS; ++n) {
        const auto time = static_cast<float>(n);
        Place(m_lower, {375, 1107 + 110 * Brake(n, 0, STEPS)}, DOCKING);
        // Thrown 200 up by step 30 and back by step 60, when it is at 315, 537, tilted by 12
        // degrees.
        Place(m_upper, {375 - 2 * std::max(time - 30, 0.0f), 517 - 200 * SinDegrees(time * 3) + time / 3},
              DOCKING);
        m_upper.model->transform().SetLocalAngles({0, 0, 0.2f * time});
        const float pulse = 1 + 0.15f * SinDegrees(time * 45);
        crash->transform().SetLocalScale({pulse, pulse, 1});
        co_await NextFrame();
    }
    crash->Destroy();
}

// Here and there, until all of it goes.
Routine GattaiRobo::BlowUp() {
    Random& chance = Chance();
    for (int32_t n = 1; n < 250; ++n) {
        if (n % 8 == 0)
            makeModel(*m_world, "GattaiRobo/explosion",
                      {.at = {chance.Float(-300, 300), chance.Float(-200, 600)},
                       .scale = {0.4f, 0.4f},
                       .order = BLAST});
        if (n % 45 == 20 || n % 27 == 9) Sound(SeType::ZUJULI_NG_EARTH);
        // Stops at step 230, where OverScene starts the Tremble of the big explosion; two shakes
        // would fight over the camera.
        if (n <= 230) Shake(10 * SinDegrees(static_cast<float>(n) * 30));
        co_await NextFrame();
    }
}

// What is left of it, in no order.
Routine GattaiRobo::Drift(Ref<SpriteRenderer> white) {
    Shake(0);
    m_upper.model->SetActive(false);
    m_lower.model->SetActive(false);
    SetSpace("space", 4);
    struct Piece {
        std::string_view picture;
        Vec2 at;
        float angle, spin;
    };
    // The head must stay second, because the face is hung on pieces[1] below.
    constexpr Piece PIECES[] = {{"chest", {40, -60}, 24, 0.2f},    {"head", {-190, -330}, -38, -0.5f},
                                {"leg", {240, 250}, 66, 0.6f},     {"leg", {-230, 330}, -120, -0.4f},
                                {"pelvis", {-20, 420}, 160, 0.3f}, {"arm", {250, -330}, 140, -0.7f},
                                {"arm", {-270, 30}, 30, 0.5f}};
    constexpr Color DARK = Color::Rgb(0x8A7C9C);
    std::vector<Ref<SpriteRenderer>> pieces;
    for (const Piece& piece : PIECES)
        pieces.push_back(drawZoomImage(*m_world, Picture(piece.picture),
                                       {.at = Vec3(piece.at),
                                        .pivot = Pivot::CENTER,
                                        .scale = {1.2f, 1.2f},
                                        .color = DARK,
                                        .order = LOWER}));
    // His face is still on the head.
    drawFace(pieces[1]->gameObject(), PlayerHead(),
             {.at = {0, 31}, .size = {FACE, FACE}, .color = DARK, .order = LOWER + 1});
    for (int32_t n = 0; n < 100; ++n) {
        white->SetColor({1, 1, 1, 1 - Share(n, 0, 30)});
        for (size_t i = 0; i < pieces.size(); ++i) {
            const float time = static_cast<float>(n);
            // The pieces move away from the middle by a thousandth of their distance a step, about
            // a tenth by the end.
            setObjectPos(pieces[i]->gameObject(), Vec3(PIECES[i].at * (1 + time * 0.001f)));
            pieces[i]->transform().SetLocalAngles({0, 0, PIECES[i].angle + PIECES[i].spin * time});
        }
        co_await NextFrame();
    }
}

// Kept in m_bear so that BearSays can change his pose and the scene can close him.
void GattaiRobo::BearComes(bool isAbove) {
    m_bear = BearStrip::cutinZovuve(
        m_stage->ui(), {.figure = "GattaiRobo/pilot", .at = {575, 60}, .isAbove = isAbove, .isCut = true});
}

void GattaiRobo::BearSays(std::string words, int32_t act, int32_t steps, int32_t size, bool shouts,
                          bool isAbove) {
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = {205, isAbove ? 417.0f : 1317.0f},
                       .frame = shouts ? BalloonFrame::TOGE : BalloonFrame::MARU,
                       .steps = steps,
                       .scale = 1.1f,
                       .size = size,
                       .isTyped = true,
                       .shakes = shouts,
                       .voice = BalloonVoice::BEAR,
                       .order = BALLOON});
    // Without the strip the words still appear, and there is just no figure to move.
    if (GameObject* bear = m_bear ? m_bear->Bear() : nullptr)
        bear->GetComponent<Animator>()->SetInteger("act", act);
}

// Takes the name by value, since the routine runs on after the caller's string is gone. The title
// shrinks from about 2.57 times its size to 1, and the square makes it slow down.
Routine GattaiRobo::ShowTitle(std::string picture) {
    Ref<SpriteRenderer> title =
        drawZoomImage(m_stage->game(), Picture(picture), {.at = {375, 1107}, .order = WORDS});
    for (int32_t left = 14; left >= 0 && title; --left) {
        const float scale = 1 + 0.008f * static_cast<float>(left * left);
        title->transform().SetLocalScale({scale, scale, 1});
        co_await NextFrame();
    }
}

// No robot poses without something blowing up behind it.
void GattaiRobo::FinalBlast() {
    // The sky turns transparent and leaves its place to the rays.
    m_space->SetColor({1, 1, 1, 0});
    m_rays = makeGameObject(*m_world, "rays");
    // One picture, mirrored into the four corners around the middle.
    for (const float x : {-1.0f, 1.0f})
        for (const float y : {-1.0f, 1.0f})
            drawZoomImage(*m_rays, Picture("rays"),
                          {.at = {x * 3, y * 3}, .scale = {x * 1.3f, y * 1.3f}, .order = RAYS});
    makeModel(*m_world, "GattaiRobo/explosion", {.scale = {2.4f, 2.4f}, .order = EFFECT});
    DeviceVibration();
    PlayClimax(SeType::ACHIRA_BOMB_3, SeType::CLIMAX_BLAST);
    StartRoutine(Tremble(1.5f, 40));
    // Comes after m_rays is set, or RisePlanet would still pull the onlooker back to his place.
    StartRoutine(Flee());
}

// Whoever couldn't look runs for his life.
Routine GattaiRobo::Flee() {
    // Without a planet there is nobody to flee.
    if (!m_onlooker) co_return;
    swapSRSprite(*m_onlooker, Picture("onlooker_runs"));
    co_await Steps(10);
    Sound(SeType::GATTAI_SQUEAL);
    for (int32_t n = 0; n < 110 && m_onlooker; ++n) {
        const auto time = static_cast<float>(n);
        // Starts at the spot where he was hiding, and the absolute value makes him bounce off the
        // ground instead of sinking into it.
        setObjectPos(m_onlooker->gameObject(),
                     {-262 + 8 * time, -32 - 30 * std::abs(std::sin(time * 0.35f))});
        co_await NextFrame();
    }
    Remove(m_onlooker);
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who remembers well, for tests

std::optional<Vec2> GattaiRobo::Finger() {
    auto* game = GetSceneController<GattaiRobo>();
    if (!game) return {};
    const bool plays = game->m_phase == Phase::PINCH && game->MeasuresHere() && game->m_step > 60;
    // Aims 2 units above the fit, to stay clear of a gap that is too narrow.
    const float goal = GapFor(game->Thickness()) + 2.0f;
    if (!plays || (game->m_hasPinched && std::abs(game->m_gap - goal) < 0.5f)) {
        // Lifting both fingers makes Pinch send the gap as final.
        game->m_secondFinger.Move({});
        return {};
    }
    // Each finger does half of the way.
    const float half = game->m_spread.value_or(800.0f) / 2 + 2 * std::clamp(goal - game->m_gap, -2.0f, 2.0f);
    // The spread changes by four times what the gap still lacks, at most by 8. Pinch takes a
    // quarter of it, so the gap moves by 2 a step at most and meets the goal without overshooting.
    // The fingers lie one above the other because the claws open that way in the turned world.
    game->m_secondFinger.Move(Vec2{375, 667 - half});
    return Vec2{375, 667 + half};
}

}  // namespace game::gattairobo

namespace game {
// `extern` is needed, since a const at namespace scope would otherwise be visible in its own
// source file alone.
extern constinit const MiniGame GattaiRoboGame{.scene = {"GattaiRobo", MakeMiniGame<gattairobo::GattaiRobo>},
                                               .finger = &gattairobo::GattaiRobo::Finger};
}  // namespace game
